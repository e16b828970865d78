/*
 * Turns the raw text of the AI's answer into a typed reply. The text is parsed once, then each
 * entry of `acoes` and `conta` goes through its own checker together with the numbered list. An
 * action that fails its check is kept raw in `caidas`, and one entry there is enough for the later
 * checks to hold back a payment.
 */
import { ehRegistro, type Registro, textoDe } from '../../../base/valores.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import type { NumberedCatalogue, VoiceTurnReply } from '../tipos.ts';
import { acaoConferida, linhaDaConta } from './acao.ts';

const LETRAS_OUVIDAS = 300;
/** Nobody at a counter listens to more. */
const TAMANHO_DA_FALA = 400;
const ACOES_NO_MAXIMO = 20;
const LINHAS_NO_MAXIMO = 30;

const emUmaLinha = (texto: string): string => texto.replace(/\s+/g, ' ').trim();
const listaDe = (valor: unknown): unknown[] => (Array.isArray(valor) ? valor : []);

/** The AI's answer with its actions checked; null when it holds none. */
export function lerResposta(cru: string, lista: Pick<NumberedCatalogue, 'porNumero'>): VoiceTurnReply | null {
  const resposta = lerJson(cru);
  if (!resposta) return null;
  const acoes: VoiceAction[] = [];
  const caidas: unknown[] = [];
  const pedidas = listaDe(resposta.acoes);
  for (const crua of pedidas.slice(0, ACOES_NO_MAXIMO)) {
    const acao = acaoConferida(crua, lista);
    if (acao) acoes.push(acao);
    else caidas.push(crua);
  }
  const fala = emUmaLinha(textoDe(resposta.fala).replace(/[*_#`~]/g, ''));
  // What was heard is cut at its limit, but a sentence that is too long becomes empty, since half
  // of one could mislead.
  return {
    ouvi: emUmaLinha(textoDe(resposta.ouvi)).slice(0, LETRAS_OUVIDAS),
    fala: fala.length > TAMANHO_DA_FALA ? '' : fala,
    acoes,
    caidas,
    conta: listaDe(resposta.conta)
      .slice(0, LINHAS_NO_MAXIMO)
      .map((linha) => linhaDaConta(linha, lista))
      .filter((linha) => linha !== null),
    ...(pedidas.length > ACOES_NO_MAXIMO && {
      naoDito: 'Só consigo fazer vinte coisas de cada vez. Fala de novo o que faltou?',
    }),
  };
}

/** Models put a fence or a word of their own around it. */
function lerJson(cru: string): Registro | null {
  try {
    // Without any brace this is slice(-1, 0), an empty string, which fails to parse and so gives
    // null.
    const lido: unknown = JSON.parse(cru.slice(cru.indexOf('{'), cru.lastIndexOf('}') + 1));
    return ehRegistro(lido) ? lido : null;
  } catch {
    return null;
  }
}
