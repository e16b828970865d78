import { conjunto } from '../../frases.ts';
import type { NameOrderReading } from '../tipos.ts';
import {
  depoisDaAbertura,
  normal,
  PERGUNTA_NO_MEIO,
  SE_TIVER,
  semAbertura,
  semPalavrasSoltas,
  semSaudacao,
} from './falas.ts';

/** "2 coxinha", "mais duas coxinhas", "1,5 kg de picanha". */
const COMECA_CONTANDO =
  /^(?:mais +)?(?:[\d·]+ *x? *|(?:uma?|dois|duas|tres|quatro|cinco|seis|sete|oito|nove|dez|meia duzia) +)[a-z]/;

/** Whether a message reads like an order, before anybody looks into the catalogue. */
export function pareceUmPedido(
  mensagem: string,
  { dentroDoPedido = false }: { dentroDoPedido?: boolean } = {},
): boolean {
  const texto = normal(mensagem);
  // "Põe 2 coca e tem babalu?" orders, although it ends with a question.
  const partes = texto
    .split(/[,;\n]+| e (?=(?:tem|teria|quanto|qual)\b)/)
    .flatMap((parte) => parte.trim() || []);
  if (partes.length >= 2 && partes.some(pedeAlgo)) return true;
  if (mensagem.trimEnd().endsWith('?')) return false;
  if (depoisDaAbertura(texto) !== null && semAbertura(mensagem) !== '') return true;
  if (COMECA_CONTANDO.test(semSaudacao(texto))) return true;
  // Inside an order a bare name is one more item.
  return dentroDoPedido && /[a-z]{3}/.test(texto);
}

/** "Quero mais" says nothing of what. */
const NAO_DIZ_O_QUE = conjunto('mais coisa coisas alguma algo outra outro outras outros e');

function pedeAlgo(parte: string): boolean {
  const dito = parte.replace(SE_TIVER, '');
  const pedido = depoisDaAbertura(dito);
  if (pedido === null || /\bsaber\b/.test(dito) || PERGUNTA_NO_MEIO.test(dito)) return false;
  return (
    dito !== parte ||
    semPalavrasSoltas(pedido)
      .split(' ')
      .some((palavra) => palavra !== '' && !NAO_DIZ_O_QUE.has(palavra))
  );
}

/** Outside an order a guess is no reason to open one: "quero saber do horário" is no question about a "sabre". */
export const entendeuAlgo = (
  leitura: NameOrderReading | null,
  { paraAbrir = false }: { paraAbrir?: boolean } = {},
): boolean =>
  leitura !== null &&
  (leitura.itens.length > 0 || leitura.duvidas.some(({ palpite }) => !paraAbrir || !palpite));
