import type { Frase } from '../../../lingua/desfechos/medidas.ts';
import { lerQuantia } from '../../../lingua/quantia.ts';
import { linhaDa } from '../../maos/acoes.ts';
import type { FormaDePagar, VoiceAction } from '../../maos/tipos.ts';
import { formaDe, type NoBalcao } from '../decidir.ts';
import { fazer, type Ordem } from '../ordem.ts';
import { orcamentoDe, vendaComPrecos } from '../perguntas/orcamento.ts';

/** What a sentence may say of money: reais handed over, taken off or what all is left for, and how it is paid. */

export const REAIS = /^(?:reais|real|contos?|pilas?)$/;

const NUMEROS = 2;

/** What moves money waits for a yes. */
function perguntado(acao: VoiceAction, ...depois: VoiceAction[]): Ordem {
  const texto = linhaDa(acao).antes?.(acao, [acao]) ?? '';
  return { acoes: [], falas: [texto], pergunta: { tipo: 'certo', acoes: [acao, ...depois] } };
}

const NOTAS = new Set([2, 5, 10, 20, 50, 100, 200]);

/** "Duas de cinquenta e uma de dez" are 110 reais; 0 where no notes are counted. */
export function notasDitas(normais: readonly string[]): number {
  const texto = normais.join(' ');
  let soma = 0;
  for (const [, quantas = '', valor = ''] of texto.matchAll(/\b(\w+) (?:not\w+ )?de (?=(\w+))/g)) {
    const nota = lerQuantia([valor])?.valor ?? 0;
    const vezes = lerQuantia([quantas]);
    if (NOTAS.has(nota) && vezes?.medida === 'unidades') soma += nota * vezes.valor;
  }
  return soma;
}

export function doDinheiro(frase: Frase, balcao: NoBalcao): Ordem[] {
  const { normais, numeros } = frase;
  if (balcao.linhas.length === 0) return [];
  const notas = notasDitas(normais);
  const recebidos = [...new Set([...(notas ? [notas] : []), ...numeros.slice(0, NUMEROS)])].filter(
    (um) => um >= 2 && Number.isInteger(um),
  );
  return [
    fazer({ tipo: 'total', por: 1 }),
    // "Os pintinhos tão na caixa, fecha logo".
    fazer({ tipo: 'cobrar', forma: formaTalvez(normais.join(' ')), recebido: null }),
    ...porMenos(fazer(), frase, balcao),
    ...recebidos.flatMap((valor) => [
      fazer({ tipo: 'cobrar', forma: 'Dinheiro', recebido: valor }),
      perguntado({ tipo: 'desconto', valor }),
      perguntado({ tipo: 'acrescimo', valor }),
    ]),
  ];
}

const CONTADAS = String.raw`(?:\d+x?|dois|duas|tres|quatro|cinco|seis|sete|oito|nove|dez|onze|doze)\b`;
/** "Passa em três", "quatro vezes"; not "às vezes". */
const EM_PARTES = new RegExp(String.raw`\b(?:pass|divid)\w+ em ${CONTADAS}|\b${CONTADAS} vezes\b`);
/** "Anota, dona Ivete", and not "anota mais uma coca". */
const ANOTA = new RegExp(
  String.raw`\banot\w+\b(?! (?:ai )?(?:(?:mais|outr[oa]s?|uma?|mei[oa]|[oa]s?)\b|${CONTADAS}))`,
);
/** "Não é pix, é dinheiro". */
const NEGADA = /\bnao (?:eh|era|foi|vai ser|quer\w*) (?:(?:mais|n[oa]|em|o|a) )*\w+/g;

/** What is paid in parts goes on a card, and what is written down is paid later. */
function formaTalvez(dito: string): FormaDePagar | null {
  const forma = formaDe(dito.replace(NEGADA, ''));
  if (forma) return forma;
  if (EM_PARTES.test(dito)) return 'Cartão';
  return ANOTA.test(dito) ? 'Fiado' : null;
}

/** Nobody takes off more, unasked. */
const MENOR_PARTE = 0.75;

/** "Três fones, cem conto", "trinta e cinco pelos três": a little less than it comes to is what all is left for. */
export function porMenos({ acoes, falas, pergunta }: Ordem, { numeros }: Frase, balcao: NoBalcao): Ordem[] {
  if (pergunta || falas.length > 0 || numeros.length === 0) return [];
  const antes = acoes.filter(({ tipo }) => tipo !== 'cobrar');
  const entram = antes.flatMap((acao) =>
    acao.tipo === 'colocar' ? { ...acao.produto, quantidade: acao.quantidade } : [],
  );
  const naVenda = vendaComPrecos(balcao);
  if (!naVenda || entram.length < antes.length) return [];
  const { total } = orcamentoDe([...naVenda, ...entram]);
  const valor = numeros.find((um) => um < total && um >= total * MENOR_PARTE);
  if (!valor) return [];
  // "Cento e quarenta nas cinco" may have been read as what is handed over.
  const cobrar = acoes.filter((acao) => acao.tipo === 'cobrar' && acao.recebido !== valor);
  const deixa = perguntado({ tipo: 'fazer_por', valor }, ...cobrar);
  return [{ ...deixa, acoes: antes }];
}

/** "Conta do Tião", and no "fecha a conta", which is paid at once. */
const NO_FIADO =
  /\b(?:fiad[oa]|pendur\w+|cadern\w+|prazo)\b|(?<!\bfech\w+ (?:a )?)\bconta\b|\b(?:anota|marca)$/;

/** "Uma lavanda, anota", of nobody whom the reader knows: the name is asked for on the screen. */
export const noFiado = ({ acoes, falas, pergunta }: Ordem, { normais }: Frase): Ordem[] =>
  acoes.length > 0 &&
  acoes.every(({ tipo }) => tipo === 'colocar') &&
  !pergunta &&
  falas.length === 0 &&
  NO_FIADO.test(normais.join(' '))
    ? [fazer(...acoes, { tipo: 'cobrar', forma: 'Fiado', recebido: null })]
    : [];
