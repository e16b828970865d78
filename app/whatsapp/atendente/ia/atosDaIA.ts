import { simplificar } from '../../../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../../../lingua/leitura.ts';
import { lerQuantia } from '../../../lingua/quantia.ts';
import type { AcaoDaIA, AiReading, AiSuggestion } from './tipos.ts';

const ATO_DA_ACAO: Partial<Record<AcaoDaIA, string>> = {
  perguntar: 'pergunta',
  adicionar: 'quer',
  remover: 'tira',
  quantidade: 'corrige',
  ver_carrinho: 'total',
  fechar: 'fecha',
};

interface Lido {
  /** As the rules have read the message. */
  atos: readonly Ato[];
  /** What they did not find. */
  naoAchei: readonly string[];
  /** Names that a message may only point at. */
  conhecidos: readonly string[];
}

/**
 * A message with what an AI read in it. That says which goods are meant where the rules did not know; all else, and every
 * number, stays as it was written. Null where it adds nothing.
 */
export function atosDaIA({ acao, itens }: AiReading, { atos, naoAchei, conhecidos }: Lido): Ato[] | null {
  const ato = ATO_DA_ACAO[acao];
  if (!ato) return null;
  const escritas = atos.flatMap(({ coisas }) => coisas);
  const achadas = escritas.filter(({ termo, dita }) => termo !== '' && !naoAchei.includes(dita));
  const ditas = raizesDe(atos.map(({ normal }) => normal).join(' '));
  const novos = itens.filter(({ termo }) => {
    const raizes = raizesDe(termo);
    const jaTem = achadas.some((uma) => raizesDe(uma.termo).some((raiz) => raizes.includes(raiz)));
    // An AI also remembers what was ordered an hour ago.
    return !jaTem && (conhecidos.includes(simplificar(termo)) || raizes.some((raiz) => ditas.includes(raiz)));
  });
  if (novos.length === 0 && (itens.length > 0 || achadas.length > 0)) return null;
  const perdidas = escritas.filter((uma) => !achadas.includes(uma));
  const coisas = novos.map((item, i) => comAQuantiaDela(item, perdidas, i));
  const dito = novos.map(({ termo }) => termo).join(' ');
  const ficam = atos
    .map((um) => ({ ...um, coisas: um.coisas.filter((coisa) => achadas.includes(coisa)) }))
    .filter((um) => um.coisas.length > 0 || (um.ato !== 'quer' && um.ato !== ato));
  return [...ficam, { ato, dito, normal: simplificar(dito), coisas, valores: [], certeza: 1 }];
}

/** The number that she wrote before a thing is hers. */
function comAQuantiaDela(
  { termo, quantidade }: AiSuggestion,
  perdidas: readonly Coisa[],
  lugar: number,
): Coisa {
  const raizes = raizesDe(termo);
  const escrita =
    perdidas.find((uma) => raizesDe(uma.termo).some((raiz) => raizes.includes(raiz))) ?? perdidas[lugar];
  const quantia = escrita?.quantia ?? lerQuantia([String(quantidade)]);
  return { ...(escrita ?? SEM_NOME), dita: termo, termo, quantia, certeza: 1 };
}

const raizesDe = (texto: string): string[] =>
  simplificar(texto)
    .split(' ')
    .filter((palavra) => palavra.length >= 3)
    .map((palavra) => palavra.replace(/s$/, ''));
