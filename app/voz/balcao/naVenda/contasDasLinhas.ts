import { type Frase, numerosDitos, palavrasDoNome, parecem } from '../../../lingua/desfechos/medidas.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import { semMigalhas } from '../../unidades.ts';
import type { Prateleira } from '../coisas/prateleira.ts';
import type { NoBalcao } from '../decidir.ts';
import { tirar } from '../ordem.ts';
import type { LinhaDaVenda } from './venda.ts';

/** What a sentence says of one line of the sale: how many there are, or how many more or fewer. */
interface ContaDaLinha {
  linha: LinhaDaVenda;
  fica: number;
  /** The number itself: "sobrou uma caixa" may also mean that one goes. */
  dita: number;
}

/**
 * "Foram dois óleos e três filtros", "uma gérbera a menos, dois girassóis a mais": several lines, each with its number.
 * `comAntes`: "acrescenta uma cerveja, abate uma água" tells it before.
 */
export function contasDasLinhas(frase: Frase, { linhas }: NoBalcao, comAntes = false): ContaDaLinha[] {
  if (linhas.length < 2) return [];
  const contas = emContas(frase).map((conta) => ({
    ...conta,
    linhas: linhasChamadas(conta.palavras, linhas),
  }));
  const certas = contas.flatMap(({ linhas: [linha, outra] }) => (linha && !outra ? linha : []));
  const lidas = contas.flatMap(({ valor, palavras, antes: sinalAntes, linhas: chamadas }): ContaDaLinha[] => {
    // "Um controle e uma pilha", of a copy of a control and a battery for it.
    const livres = chamadas.length > 1 ? chamadas.filter((uma) => !certas.includes(uma)) : chamadas;
    const [linha, outra] = livres;
    if (!linha || outra) return [];
    const [, sinalDepois] = / a (mais|menos)\b/.exec(` ${palavras.join(' ')}`) ?? [];
    const sinal = sinalDepois ?? (comAntes && valor > 0 ? sinalAntes : null);
    const antes = sinal ? linha.quantidade : 0;
    return [{ linha, dita: valor, fica: Math.max(0, antes + (sinal === 'menos' ? -valor : valor)) }];
  });
  return new Set(lidas.map(({ linha }) => linha)).size === lidas.length && lidas.length > 1 ? lidas : [];
}

/** What has to come or go so that there are as many as were said. */
export const acertar = (
  contas: readonly Pick<ContaDaLinha, 'linha' | 'fica'>[],
  { porId }: Prateleira,
): VoiceAction[] =>
  contas.flatMap(({ linha, fica }): VoiceAction[] => {
    const produto = porId.get(linha.id);
    const muda = semMigalhas(fica - linha.quantidade);
    if (muda < 0) return [tirar(linha, -muda)];
    return muda > 0 && produto ? [{ tipo: 'colocar', produto, quantidade: muda }] : [];
  });

function sinalEm(palavra = '', classe = ''): 'mais' | 'menos' | null {
  if (/^(?:mais|outr[oa]s?)$/.test(palavra) || classe === 'vpoe') return 'mais';
  // "Deixa dois" takes none away.
  return /^(?:menos|abat\w+|descont\w+)$/.test(palavra) || (classe === 'vtira' && !/^deix/.test(palavra))
    ? 'menos'
    : null;
}

const NENHUMA = /^(?:nenhuma?|sem|nada)$/;

interface Conta {
  valor: number;
  palavras: string[];
  antes: ReturnType<typeof sinalEm>;
}

/** The sentence in pieces, each with the number that it begins with: "três cocos e nenhuma água". */
function emContas({ normais, classes }: Frase): Conta[] {
  const numeros = numerosDitos(normais);
  const contas: Conta[] = [];
  for (let i = 0; i < normais.length; ) {
    const palavra = normais[i] ?? '';
    const lido = NENHUMA.test(palavra) ? { valor: 0, ate: i + 1 } : numeros.get(i);
    // "Meia" may be a sock.
    if (lido && Number.isInteger(lido.valor))
      contas.push({ valor: lido.valor, palavras: [], antes: sinalEm(normais[i - 1], classes[i - 1]) });
    else contas.at(-1)?.palavras.push(palavra);
    i = lido?.ate ?? i + 1;
  }
  return contas;
}

/** The lines that the words name best: several where they tell no more. */
function linhasChamadas(palavras: readonly string[], linhas: readonly LinhaDaVenda[]): LinhaDaVenda[] {
  const ditas = linhas.map(({ nome }) => {
    const doNome = palavrasDoNome(nome);
    const suas = palavras.filter(
      (dita) => /^[a-z]{3}/.test(dita) && doNome.some((uma) => parecem(uma, dita)),
    );
    // "Três óleos" are no filters for it.
    return suas.length + Number(suas.some((dita) => parecem(doNome[0] ?? '', dita)));
  });
  const mais = Math.max(0, ...ditas);
  return mais > 0 ? linhas.filter((_, i) => ditas[i] === mais) : [];
}
