import { palavrasDoNome, parecem } from '../lingua/desfechos/medidas.ts';
import { frases, simplificar } from '../lingua/frases.ts';
import { numeroEm } from '../lingua/numeros.ts';
import { ADICIONAL } from './balcao/coisas/adicionais.ts';
import { ehSoPergunta, type NoBalcao } from './balcao/decidir.ts';
import type { Desfecho } from './balcao/desfechos.ts';
import { daOValor, valoresDitos } from './balcao/dinheiro/valorDito.ts';
import { esvazia } from './balcao/naVenda/mudancas.ts';
import type { Ordem } from './balcao/ordem.ts';
import type { Pergunta } from './balcao/pergunta.ts';

/** How sure the till has to be before it does something by itself. */

/**
 * How much worse it is when something is done that nobody has said than when it has to be said again. Found with thousands of
 * sentences that nothing had been learnt from.
 */
const PESO = 16;
/** "Troca a skol por brahma", "tira o gelo": whoever says that the sale is to change looks at it. */
const PESO_DA_MUDANCA = 6;
const MANDA_MUDAR = /\b(?:tir|troc|troqu|cancel|mud)\w+\b|\b(?:em vez|no lugar)\b/;
/** What was only told or shown needs no taking back, and whoever has just told which one is not asked once more. */
const PESO_DE_NADA = 1;
/** The payment is opened on the screen, and taken there. */
const PESO_DO_PAGAMENTO = 2;
/** "Não cobra ainda", "passou o cartão?", "vocês aceitam débito", "estorna o pix". */
const PESO_DO_QUE_NAO_SE_PAGA = 60;
const NAO_SE_PAGA = /\bn(?:ão|em)\b|\b(?:ainda|depois|(?:aceit|cancel|estorn)\w+)\b|\?/i;

const soMostra = (ordem: Ordem): boolean =>
  ehSoPergunta(ordem) || (!ordem.pergunta && ordem.acoes.every(({ tipo }) => tipo === 'ir_para'));

/** Of all readings of a sentence. */
const MUITAS = 0.6;

export const bemLido = ({ parte }: Desfecho): boolean => parte > MUITAS;

export function pesoDoErrado(
  { ordem, leitura }: Desfecho,
  { pergunta, dita }: { pergunta: Pergunta | null; dita: string },
): number {
  if (soMostra(ordem) || (pergunta && leitura.atos.some(({ ato }) => ato === 'escolhe'))) return PESO_DE_NADA;
  const cobra = ordem.acoes.filter(({ tipo }) => tipo === 'cobrar');
  if (cobra.length > 0 && NAO_SE_PAGA.test(dita)) return PESO_DO_QUE_NAO_SE_PAGA;
  if (cobra.length > 0 && cobra.length === ordem.acoes.length) return PESO_DO_PAGAMENTO;
  const soMuda = ordem.acoes.every(({ tipo }) => tipo === 'tirar' || tipo === 'trocar');
  return soMuda && MANDA_MUDAR.test(simplificar(dita)) ? PESO_DA_MUDANCA : PESO;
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
