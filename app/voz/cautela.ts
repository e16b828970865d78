import { numerosDitos } from '../lingua/desfechos/medidas.ts';
import { simplificar } from '../lingua/frases.ts';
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
/** "Ele paga depois", "vocês aceitam débito". */
const PESO_DO_QUE_NAO_SE_PAGA = 60;
const NAO_SE_PAGA = /\bn(?:ão|em)\b|\b(?:ainda|depois|(?:aceit|cancel|estorn)\w+)\b/i;

/** "Quer um café?", "vai pagar no pix?": said to a customer, and done only after a yes. "Pode fechar?", "me vê um café, tá?" are not. */
const PESO_DO_QUE_SE_PERGUNTA = 10_000;
const PERGUNTA_AO_CLIENTE =
  /^(?!.*\bquanto\b)(?!\s*pode\b)(?!.*(?:\bn[ée]|\bt[áa]|viu|ok|certo|favor|beleza)\s*\?\s*$).*\?\s*$/i;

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
  if (PERGUNTA_AO_CLIENTE.test(dita)) return PESO_DO_QUE_SE_PERGUNTA;
  const cobra = ordem.acoes.filter(({ tipo }) => tipo === 'cobrar');
  if (cobra.length > 0 && NAO_SE_PAGA.test(dita)) return PESO_DO_QUE_NAO_SE_PAGA;
  if (cobra.length > 0 && cobra.length === ordem.acoes.length) return PESO_DO_PAGAMENTO;
  const soMuda = ordem.acoes.every(({ tipo }) => tipo === 'tirar' || tipo === 'trocar');
  return soMuda && MANDA_MUDAR.test(simplificar(dita)) ? PESO_DA_MUDANCA : PESO;
}

/** "Tira a coca", and it is all there is. */
const chamaAUnica = ({ linhas: [unica, outra] }: NoBalcao, simples: string): boolean =>
  !outra &&
  simplificar(unica?.nome ?? '')
    .split(' ')
    .some((palavra) => palavra.length > 2 && ` ${simples} `.includes(` ${palavra}`));

/** "Quando ela voltar cobra no débito", "se não quiser a coca tira". */
const DEPENDE =
  /\b(?:se|quando|assim que|depois que|caso)(?: (?!(?:da|pode|vai|tem)\b)\w+){0,3} (?:quiser|quiserem|vier|vierem|puder|voltar|chegar|terminar|acabar|pedir|aceitar|gostar)\b/;

/**
 * What leaves nothing of a sale, what money comes to on the scales, and what is charged or dropped when something else has
 * happened is done only after a yes.
 */
export const esperaOSim = (desfecho: Desfecho, balcao: NoBalcao, simples: string): boolean =>
  (desfecho.ordem.acoes.some(({ tipo }) => tipo === 'cobrar' || tipo === 'tirar') && DEPENDE.test(simples)) ||
  (desfecho.ordem.acoes.some(({ tipo }) => tipo === 'tirar') && DE_GRACA.test(simples)) ||
  (esvazia(desfecho.ordem.acoes, balcao) && !chamaAUnica(balcao, simples)) ||
  pesaDinheiro(desfecho, simples) ||
  faltaOTamanho(desfecho, balcao, simples);

/** "O cappuccino é cortesia": whether it leaves the sale, or only costs nothing. */
const DE_GRACA = /\b(?:cortesia|brinde|de graca|por (?:minha conta|conta da casa))\b/;

/** In no size: "um carvão", of which there are bags of three and of five kilos. */
const semTamanho = (nome: string): string =>
  simplificar(nome)
    .replace(/\b[a-z]*\d[\d.,]*[a-z]*\b/g, ' ')
    .replace(/ +/g, ' ')
    .trim();
const DIZ_O_TAMANHO =
  /\b(?:grand\w+|pequen\w+|medi[oa]\w*|mai(?:or|s barat)\w*|menor\w*|litr\w+|lat[ao]\w*|garraf\w*|meio|meia|mini|igua\w+|mesm\w+|dess[ae]s?|del[ae]s?|outr\w+|mais|p|m|g|gg|pp)\b/;

/** Of two that differ in their size alone none was meant more than the other. */
function faltaOTamanho(
  { ordem: { acoes } }: Desfecho,
  { prateleira, linhas }: NoBalcao,
  simples: string,
): boolean {
  const [acao, outra] = acoes.filter(({ tipo }) => tipo === 'colocar');
  if (acao?.tipo !== 'colocar' || outra || DIZ_O_TAMANHO.test(simples)) return false;
  const { id, nome } = acao.produto;
  const noNome = nome.match(/\d+/g)?.map(Number) ?? [];
  const sem = semTamanho(nome);
  return (
    ![...numerosDitos(simples.split(' ')).values()].some(({ valor }) => noNome.includes(valor)) &&
    linhas.every((linha) => semTamanho(linha.nome) !== sem) &&
    prateleira.produtos.some((uma) => uma.id !== id && semTamanho(uma.nome) === sem)
  );
}

/** "Um e duzentos de picanha": no cents come to a hundred. */
const MEDIDA =
  /\b(?:(?:quilos?|kilos?|kg|gramas?|metros?|litros?|horas?|mei[ao])|(?:um|uma|dois|duas|tres|quatro|cinco|seis|sete|oito|nove|dez|\d+) e (?:cem|cento|duzent[oa]s|trezent[oa]s|(?:quatro|sete|oito|nove)cent[oa]s|quinhent[oa]s|seiscent[oa]s|[1-9]\d\d))\b/;

/**
 * "Dez reais de pão", "um e cinquenta o limão": what so much money buys nobody has said, and it may have been a price that was
 * told.
 */
function pesaDinheiro({ ordem: { acoes } }: Desfecho, simples: string): boolean {
  const compras = valoresDitos(simples.split(' ')).filter(({ compra }) => compra);
  return acoes.some(
    (acao) =>
      acao.tipo === 'colocar' &&
      (/\breais d[eoa]s? /.test(simples) ||
        compras.some(({ valor }) => daOValor(valor, acao.quantidade, acao.produto)) ||
        (!Number.isInteger(acao.quantidade) &&
          (/\breais\b/.test(simples) || (acao.quantidade > 1 && !MEDIDA.test(simples))))),
  );
}
