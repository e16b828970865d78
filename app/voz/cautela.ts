import { type Medidas, palavrasDoNome, parecem } from '../lingua/desfechos/medidas.ts';
import { frases, simplificar } from '../lingua/frases.ts';
import { numeroEm } from '../lingua/numeros.ts';
import { ADICIONAL } from './balcao/coisas/adicionais.ts';
import { ehSoPergunta, type NoBalcao } from './balcao/decidir.ts';
import type { Desfecho } from './balcao/desfechos.ts';
import { daOValor, valoresDitos } from './balcao/dinheiro/valorDito.ts';
import { esvazia } from './balcao/naVenda/mudancas.ts';
import type { Ordem } from './balcao/ordem.ts';
import type { Pergunta } from './balcao/pergunta.ts';
import type { VoiceAction } from './maos/tipos.ts';

/** How sure the till has to be before it does something by itself. */

/** What was only told or shown needs no taking back. */
const PESO_DO_QUE_SO_MOSTRA = 1;
/** Whoever has just told which one is not asked once more. */
const PESO_DA_RESPOSTA = 1;

const soMostra = (ordem: Ordem): boolean =>
  ehSoPergunta(ordem) || (!ordem.pergunta && ordem.acoes.every(({ tipo }) => tipo === 'ir_para'));

const MAIS = /^(?:mais|outr[oa]s?|tambem|repete|nov[oa]|dobra|completa)$/;
/** "Não cobra ainda", "passou o cartão?", "vocês aceitam débito", "estorna o pix". */
const AINDA_NAO = /\bn(?:ão|em)\b|\b(?:ainda|depois|(?:aceit|cancel|estorn)\w+)\b|\?/i;
/** Of all readings of a sentence. */
const POUCAS = 0.2;
const MUITAS = 0.6;

export const bemLido = ({ parte }: Desfecho): boolean => parte > MUITAS;

const faz =
  (...quais: VoiceAction['tipo'][]) =>
  ({ ordem: { acoes } }: Desfecho): boolean =>
    acoes.some(({ tipo }) => quais.includes(tipo));

/**
 * How much more it costs to take back what nobody said than to say it again: the first that holds.
 * Found with thousands of sentences that nothing had been learnt from.
 */
const PESOS: readonly (readonly [
  peso: number,
  vale: (desfecho: Desfecho, balcao: NoBalcao, dita: string) => boolean,
])[] = [
  // The payment is opened on the screen, and taken there.
  [
    0.6,
    ({ ordem: { acoes } }, _, dita) =>
      acoes.length > 0 && acoes.every(({ tipo }) => tipo === 'cobrar') && !AINDA_NAO.test(dita),
  ],
  // "Três leggings", with two in the sale: three more, or one?
  [
    5,
    ({ ordem: { acoes }, leitura }, { linhas }) =>
      !leitura.palavras.some(({ normal }, i) => MAIS.test(normal) || (i === 0 && normal === 'e')) &&
      acoes.some((acao) => acao.tipo === 'colocar' && linhas.some(({ id }) => id === acao.produto.id)),
  ],
  // "A coleira já tá no pescoço dele", "dois espetinhos pra mesa 2": the reader itself hears something else.
  [20, ({ parte }) => parte < POUCAS],
  // "Essa madrugada entrou um cara e levou quatro cervejas".
  [25, ({ leitura }) => leitura.palavras.some(({ chances }) => (chances.get('conversa') ?? 0) > 0.5)],
  // "Você quis dizer mandioca frita?": what only may be it has to be surer.
  [7, ({ origem, qual }) => origem === 'aceita' && !qual],
  [8, ({ parte }) => parte < MUITAS],
  // "Uma capa": of one thing alone nothing else in the sentence tells what it is.
  [7, ({ ordem: { acoes } }) => acoes.filter(({ tipo }) => tipo === 'colocar').length === 1],
  [12, faz('tirar')],
  [7, faz('trocar')],
  [2.4, () => true],
];

/** And what makes that more likely, each by itself: how many times more it costs. */
const SUSPEITAS: readonly (readonly [vezes: number, tem: (medidas: Medidas) => boolean])[] = [
  // "Três açaís de quinhentos", for which water of 500 ml would enter: what a thing is called first was not said.
  [1.7, ({ semCabeca = 0 }) => semCabeca > 0],
  // And it is that of something else.
  [2, ({ semCabeca = 0, cabecaDeOutro = 0 }) => semCabeca > 1 || cabecaDeOutro > 0],
  // "Duas velas de número", of which one would enter.
  [3.5, ({ contasDeOutra = 0 }) => contasDeOutra > 0],
  // A word that stands in the shop's goods, and in nothing that would be done.
  [3.5, ({ daLojaSemExplicacao = 0 }) => daLojaSemExplicacao > 0],
  // Of several things any may be another one.
  [1.7, ({ colocar = 0 }) => colocar > 1],
];

/** How much worse it is when this is done and nobody has said it than when it has to be said again. */
export function pesoDoErrado(
  desfecho: Desfecho,
  medidas: Medidas,
  { balcao, pergunta, dita }: { balcao: NoBalcao; pergunta: Pergunta | null; dita: string },
): number {
  if (soMostra(desfecho.ordem)) return PESO_DO_QUE_SO_MOSTRA;
  if (pergunta && desfecho.leitura.atos.some(({ ato }) => ato === 'escolhe')) return PESO_DA_RESPOSTA;
  const peso = PESOS.find(([, vale]) => vale(desfecho, balcao, dita))?.[0] ?? 0;
  return SUSPEITAS.reduce((ate, [vezes, tem]) => (tem(medidas) ? ate * vezes : ate), peso);
}

/** "Mais três", with one in the sale, are three more, and never three in all. */
function contaAoTodo({ ordem: { acoes }, leitura }: Desfecho, { linhas }: NoBalcao): boolean {
  const normais = leitura.palavras.map(({ normal }) => normal);
  const aMais = normais.flatMap((uma, i) => (uma === 'mais' ? (numeroEm(normais, i + 1)?.valor ?? []) : []));
  return acoes.some((acao) => {
    if (acao.tipo !== 'colocar' || aMais.includes(acao.quantidade)) return false;
    const tinha = linhas.find(({ id }) => id === acao.produto.id)?.quantidade ?? 0;
    return tinha > 0 && aMais.includes(tinha + acao.quantidade);
  });
}

const PRA_CADA = /\b(?:pra|para) cada(?: uma?)?$/;

/** "Uma coca pra cada", with two dishes in the sale, is no single one. */
const contaSoUm = ({ ordem: { acoes } }: Desfecho, { linhas }: NoBalcao, simples: string): boolean =>
  PRA_CADA.test(simples) &&
  linhas.reduce((soma, { quantidade }) => soma + quantidade, 0) > 1 &&
  acoes.some((acao) => acao.tipo === 'colocar' && acao.quantidade === 1);

const MANDA_TIRAR = /\b(?:tir\w+|troc\w+|cancel\w+|menos|sem|lugar)\b/;

/** "Uma delas é com borda": what comes on top of a thing takes nothing away. */
const tiraPeloAdicional = ({ ordem: { acoes } }: Desfecho, simples: string): boolean =>
  !MANDA_TIRAR.test(simples) &&
  acoes.some(({ tipo }) => tipo === 'tirar') &&
  acoes.some((acao) => acao.tipo === 'colocar' && ADICIONAL.test(acao.produto.nome));

const O_PROXIMO = /\b(?:proxim[oa]|seguinte|em seguida)\b/;

/** "Fecha no pix, e o próximo quer um café": whoever pays now does not pay for that. */
function cobraDoProximo({ ordem: { acoes } }: Desfecho, { linhas }: NoBalcao, simples: string): boolean {
  const [antes = '', ...depois] = simples.split(O_PROXIMO);
  if (linhas.length === 0 || depois.length === 0 || acoes.every(({ tipo }) => tipo !== 'cobrar'))
    return false;
  const ditas = antes.split(' ');
  return acoes.some(
    (acao) =>
      acao.tipo === 'colocar' &&
      !palavrasDoNome(acao.produto.nome).some((uma) => ditas.some((dita) => parecem(uma, dita))),
  );
}

const PEDE_TEMPO = frases(
  'um segundo, um segundinho, um minuto, um minutinho, um instante, um instantinho, um momento, um momentinho',
  'so, ai, espera, pera, perai, aguarda, me da, por favor, ja volto',
);

/** "Só um segundo" is no single one of anything. */
const soPedeTempo = ({ ordem }: Desfecho, simples: string): boolean =>
  (ordem.acoes.length > 0 || ordem.pergunta !== null) && PEDE_TEMPO.formam(simples);

/** Whatever speaks for it, this cannot have been meant. */
export const naoPodeSer = (desfecho: Desfecho, balcao: NoBalcao, simples: string): boolean =>
  contaAoTodo(desfecho, balcao) ||
  contaSoUm(desfecho, balcao, simples) ||
  tiraPeloAdicional(desfecho, simples) ||
  soPedeTempo(desfecho, simples) ||
  cobraDoProximo(desfecho, balcao, simples);

/** "Tira a coca", and it is all there is. */
const chamaAUnica = ({ linhas: [unica, outra] }: NoBalcao, simples: string): boolean =>
  !outra &&
  simplificar(unica?.nome ?? '')
    .split(' ')
    .some((palavra) => palavra.length > 2 && ` ${simples} `.includes(` ${palavra}`));

/** What leaves nothing of a sale, and what money comes to on the scales, is done only after a yes. */
export const esperaOSim = (desfecho: Desfecho, balcao: NoBalcao, simples: string): boolean =>
  (esvazia(desfecho.ordem.acoes, balcao) && !chamaAUnica(balcao, simples)) || pesaDinheiro(desfecho, simples);

const MEDIDA = /\b(?:quilos?|kilos?|kg|gramas?|metros?|litros?|horas?|mei[ao])\b/;

/**
 * "Dez reais de pão", "um e cinquenta o limão": what so much money buys nobody has said, and it may have been a price that was
 * told.
 */
function pesaDinheiro({ ordem: { acoes } }: Desfecho, simples: string): boolean {
  const compras = valoresDitos(simples.split(' ')).filter(({ compra }) => compra);
  return acoes.some(
    (acao) =>
      acao.tipo === 'colocar' &&
      (compras.some(({ valor }) => daOValor(valor, acao.quantidade, acao.produto)) ||
        (!Number.isInteger(acao.quantidade) &&
          (/\breais\b/.test(simples) || (acao.quantidade > 1 && !MEDIDA.test(simples))))),
  );
}
