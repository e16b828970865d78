import type { Coisa } from '../../lingua/leitura.ts';
import { type LeitorDoBalcao, type LeituraDoBalcao, lerBalcao } from '../../lingua/lerBalcao.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import type { AtoDito, NoBalcao } from './decidir.ts';
import { NAO_ENTENDI, type Ordem, ordenar } from './ordem.ts';
import { comoSeLe, type Pergunta } from './pergunta.ts';
import { responder } from './responder.ts';
import { semSoletrar } from './soletradas.ts';

/** What a sentence would come to, if it was meant in one of the ways in which it can be read. */
export interface Desfecho {
  ordem: Ordem;
  leitura: LeituraDoBalcao;
  releitura: Releitura;
  /** 1 where guesses by the sound, or by a part of the name, are taken for what was meant. */
  aceitos: number;
  /** How likely the readings are that come to it, as a part of all. */
  parte: number;
}

/**
 * The reader does not see the sale: "a tinta é gelo e não branca" puts a line right where a white one stands in it, and
 * "barril de trinta litros e o aluguel da chopeira" is an order where both are sold.
 */
const COM_COMECO = { nenhuma: '', corrigindo: 'na verdade', pedindo: 'coloca' } as const;

/** How the sentence had to be turned for a reading. `tamanho`: "sapatilha trinta e seis" is one of that size. */
type Releitura = keyof typeof COM_COMECO | 'tamanho';

/** From so many on a number behind a name may be its size. */
const TAMANHO = 13;

function comTamanhos(ato: AtoDito): AtoDito {
  const ehTamanho = ({ quantia, conta, termo }: Coisa) =>
    termo !== '' && conta === '' && quantia?.medida === 'unidades' && quantia.valor >= TAMANHO;
  return ato.coisas.some(ehTamanho)
    ? { ...ato, coisas: ato.coisas.map((uma) => (ehTamanho(uma) ? { ...uma, quantia: null } : uma)) }
    : ato;
}

interface Entendida extends LeituraDoBalcao {
  releitura: Releitura;
  /** How likely it is, and all that differ from it in nothing that matters. */
  peso: number;
}

/** What the acts come to depends on nothing else. */
const emCurto = ({ atos }: LeituraDoBalcao): string =>
  JSON.stringify(
    atos.map(({ ato, coisas, valores }) => [
      ato,
      valores,
      coisas.map(({ dita, conta, quantia, mais, so, delas, jeitos }) => [
        ...[dita, conta, quantia?.valor, mais, so, delas, jeitos],
      ]),
    ]),
  );

function leiturasDe(
  dita: string,
  { prateleira }: NoBalcao,
  pergunta: Pergunta | null,
  ler: LeitorDoBalcao,
): Entendida[] {
  const lidas = new Map<string, Entendida>();
  const por = (leitura: Entendida) => {
    const ja = lidas.get(emCurto(leitura));
    if (ja) ja.peso += leitura.peso;
    else lidas.set(emCurto(leitura), leitura);
  };
  for (const [releitura, antes] of Object.entries(COM_COMECO) as [keyof typeof COM_COMECO, string][]) {
    const aMais = antes.split(' ').filter(Boolean).length;
    for (const lida of ler(`${antes} ${dita}`.trim(), comoSeLe(pergunta), prateleira.palavras)) {
      // "Na verdade" is to be no name.
      if (lida.palavras.slice(0, aMais).some(({ papel }) => papel !== 'resto')) continue;
      const peso = releitura === 'nenhuma' ? Math.exp(-lida.atras) : 0;
      const leitura = { ...lida, palavras: lida.palavras.slice(aMais), releitura, peso };
      por(leitura);
      const atos = lida.atos.map(comTamanhos);
      if (atos.some((ato, i) => ato !== lida.atos[i]))
        por({ ...leitura, atos, releitura: 'tamanho', peso: 0 });
    }
  }
  return [...lidas.values()];
}

const NADA: Ordem = { acoes: [], falas: [NAO_ENTENDI], pergunta: null };

/** Every outcome once, that of the likeliest reading first; and that nothing was meant for the till. */
export function desfechosDe(
  dita: string,
  balcao: NoBalcao,
  pergunta: Pergunta | null,
  ler = lerBalcao,
): Desfecho[] {
  const leituras = leiturasDe(semSoletrar(dita), balcao, pergunta, ler);
  const tudo = leituras.reduce((soma, { peso }) => soma + peso, 0);
  const desfechos = new Map<string, Desfecho>();
  const por = (ordem: Ordem, { releitura, peso, ...leitura }: Entendida, aceitos: number) => {
    const ja = desfechos.get(emTexto(ordem));
    if (ja) ja.parte += peso / tudo;
    else desfechos.set(emTexto(ordem), { ordem, leitura, releitura, aceitos, parte: peso / tudo });
  };
  for (const leitura of leituras) {
    const { atos } = leitura;
    const ordem = (pergunta && responder(atos, pergunta, balcao)) ?? ordenar(atos, balcao, pergunta);
    por(ordem, leitura, 0);
    const aceita = comOsPalpites(ordem, balcao);
    if (aceita) por(aceita, leitura, 1);
  }
  const [primeira] = leituras;
  if (primeira) por(NADA, { ...primeira, peso: 0 }, 0);
  return [...desfechos.values()];
}

/** "Você quis dizer 4 balanceamentos?", taken for a yes; null where there is more to ask. */
function comOsPalpites({ acoes, falas, pergunta }: Ordem, { prateleira }: NoBalcao): Ordem | null {
  if (pergunta?.tipo !== 'qual') return null;
  const entram = pergunta.duvidas.flatMap(
    ({ opcoes: [unica, outra], aGranel, quantidade }): VoiceAction[] => {
      const produto = prateleira.porId.get(unica?.produto ?? '');
      return produto && !outra && !aGranel ? [{ tipo: 'colocar', produto, quantidade }] : [];
    },
  );
  if (entram.length < pergunta.duvidas.length) return null;
  return { acoes: [...acoes, ...entram, ...pergunta.depois], falas: falas.slice(0, -1), pergunta: null };
}

const emTexto = ({ acoes, falas }: Ordem): string =>
  JSON.stringify([
    acoes.map((acao) => (acao.tipo === 'colocar' ? [acao.produto.id, acao.quantidade] : acao)),
    falas,
  ]);
