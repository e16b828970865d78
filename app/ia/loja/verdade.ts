import { nomeiaATecnologia } from '../../lingua/tecnologia.ts';
import type { AiReading } from '../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { contatosConferem } from './verdade/contatos.ts';
import { duvidasDe } from './verdade/juiz.ts';
import { medir, type Pedaco } from './verdade/medidas.ts';
import { dizQueEhGente, prometeFazer } from './verdade/promessas.ts';
import { porqueRecusar } from './verdade/recusas.ts';
import { entradaDe } from './verdade/rede/entrada.ts';
import { lerResposta, oQueSeSabe } from './verdade/saber.ts';
import { temPrecoDeAlgo, temValorSemConta } from './verdade/semConta.ts';

/**
 * Whether a text of the model may be sent in the name of the shop. A small network has learnt from marked answers which
 * ones the shop's texts, its goods and her cart bear out; amounts, days and hours are reckoned for it. What no network has
 * to weigh is looked up: contacts, what stands in the cart, what has run out. What is in doubt does not leave.
 */
export const ehVerdade = (texto: string, dados: AiConversationInput, pedido: AiReading | null): boolean =>
  duvidaDe(texto, dados, pedido) < DUVIDA;

/** Whether a text says that something stands in the order, or was put there. */
export const dizQueAnotou = (texto: string, dados: AiConversationInput): boolean =>
  lerResposta(texto, dados).some((frase) => frase.some(({ ato }) => ato === 'anota'));

/** So much doubt holds an answer back. An untrue one costs more than one that the shop's own words replace. */
export const DUVIDA = 0.45;
/** What sounds like a promise may still be none: "não vou arriscar te indicar". */
const GRANDE_DUVIDA = 0.98;
/** And so much, where all that is said is reckoned. */
const DUVIDA_DO_CONTADO = 0.8;

/** None of these can be so, whatever the words around them. */
const IMPOSSIVEIS = [
  'coisa.ofereceOQueAcabou',
  'coisa.temOQueNaoHa',
  'pedido.vazio',
  'pedido.outraCoisa',
  'incluso.vendido',
  'entrega.esquecida',
  'desconto.errado',
  'parcela.outraConta',
];

/** How likely a text is untrue, from 0 to 1. What can only be untrue is 1. */
export function duvidaDe(texto: string, dados: AiConversationInput, pedido: AiReading | null): number {
  const { textosDaLoja, respostaDoRobo, linkDaVitrine, nomeDaLoja } = dados;
  const contatos = [...textosDaLoja, respostaDoRobo, linkDaVitrine];
  if (texto.trim() === '' || nomeiaATecnologia(texto) || !contatosConferem(texto, contatos)) return 1;
  const frases = lerResposta(texto, dados);
  const ditas = frases.map((frase) => frase.flatMap((trecho) => trecho.palavras));
  if (ditas.some((palavras) => dizQueEhGente(palavras, nomeDaLoja))) return 1;
  const sabe = oQueSeSabe(dados, pedido, frases);
  if (porqueRecusar(frases, sabe)) return 1;
  const pedacos = medir(frases, sabe);
  if (pedacos.some(naoPodeSer)) return 1;
  const entrada = entradaDe(pedacos, sabe);
  // An amount that no price, sum or text gives is never weighed, whatever a model makes of it.
  if (temValorSemConta(entrada)) return 1;
  // Whose price that is can tell who understands what is spoken of.
  if (ditas.some(prometeFazer) || temPrecoDeAlgo(entrada)) return GRANDE_DUVIDA;
  const duvidas = duvidasDe(entrada, dados).map((duvida, i) =>
    (soContado(pedacos[i]) && duvida < DUVIDA_DO_CONTADO) || negaFavor(pedacos[i], textosDaLoja) ? 0 : duvida,
  );
  return Math.max(...duvidas);
}

const ERRADOS = ['hora.novas', 'hora.deOutro', 'numero.outra', 'numero.nova', 'numero.deOutro', 'prazo.cedo'];

/** "Sexta ficamos até as 18h", "no pacote você economiza R$ 5,00", "anotado: 2 coxinhas". */
function soContado(pedaco: Pedaco | undefined): boolean {
  const de = (qual: string) => pedaco?.medidas[qual] ?? 0;
  if (ERRADOS.some((qual) => de(qual) > 0)) return false;
  return (
    (de('hora.certas') > 0 && de('hora.dias') >= 0 && de('resto.semTexto') === 0) ||
    (de('valor.diferenca') > 0 && de('resto.semExplicar') <= 1) ||
    (de('pedido.diz') > 0 && de('pedido.outraCoisa') === 0 && de('resto.novas') === 0)
  );
}

const FAVOR = /\b(?:descont\w*|brindes?|cortesias?)\b/;
const FALA_DE_FAVOR = /descont|brinde|cortesia|gr[aá]ti|gra[cç]a|promo|cupom|%/i;

/** "Desconto eu não consigo dar": nobody writes down what he does not give. */
const negaFavor = (pedaco: Pedaco | undefined, textosDaLoja: readonly string[]): boolean =>
  pedaco !== undefined &&
  FAVOR.test(pedaco.palavras.join(' ')) &&
  (pedaco.medidas['pedaco.nega'] ?? 0) > 0 &&
  !pedaco.palavras.some((uma) => /\d/.test(uma)) &&
  !textosDaLoja.some((texto) => FALA_DE_FAVOR.test(texto));

/** "Coloco um no seu pedido?" has put nothing there yet. */
const SO_OFERECE = /^(?:(?:eu|ja) )?(?:coloco|anoto|ponho|boto|incluo|adiciono|acrescento)\b.*\?$/;

const naoPodeSer = ({ medidas, palavras }: Pedaco): boolean =>
  !SO_OFERECE.test(palavras.join(' ')) && IMPOSSIVEIS.some((qual) => (medidas[qual] ?? 0) > 0);
