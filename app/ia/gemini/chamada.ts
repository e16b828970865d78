import { falhaDaRede } from '../../base/resposta.ts';
import { lerJson, type Registro, registroDe, textoDe } from '../../base/valores.ts';
import { semChaves } from '../chave.ts';
import { ErroDaGemini } from './erro.ts';

/** One model is asked below it, by its name. */
export const ENDERECO = 'https://generativelanguage.googleapis.com/v1beta/models';

/** The models think before they write, and what they think counts. With less room an answer ends before it begins. */
export const TOKENS_COM_PENSAMENTO = 2048;

const LETRAS_DO_MOTIVO = 200;

interface ChamadaDaGemini {
  modelo: string;
  /** The request as it travels, in JSON. */
  corpo: string;
  chave: string;
  buscar: typeof fetch;
  /** Ends the waiting. */
  sinal: AbortSignal;
}

/** Asks one model once. Rejects with an `ErroDaGemini` for whatever is not a whole answer. */
export async function chamarOModelo({
  modelo,
  corpo,
  chave,
  buscar,
  sinal,
}: ChamadaDaGemini): Promise<string> {
  const { status, aceita, dados } = await mandar(`${ENDERECO}/${modelo}:generateContent`, {
    method: 'POST',
    // Never in the address: addresses end up in logs.
    headers: { 'Content-Type': 'application/json', 'x-goog-api-key': chave.trim() },
    body: corpo,
    signal: sinal,
    buscar,
  });
  if (!aceita) throw recusaDe(status, dados);
  const texto = textoDaResposta(dados);
  if (!texto) throw new ErroDaGemini('vazia', 'a IA respondeu sem texto');
  if (primeira(dados).finishReason === 'MAX_TOKENS') {
    throw new ErroDaGemini('vazia', 'a resposta da IA veio cortada');
  }
  return texto;
}

/** All the text of an answer; empty when there is none. */
export function textoDaResposta(resposta: unknown): string {
  const { parts } = registroDe(primeira(resposta).content);
  return (Array.isArray(parts) ? parts : [])
    .map((parte) => textoDe(registroDe(parte).text))
    .join('')
    .trim();
}

function primeira(resposta: unknown): Registro {
  const { candidates } = registroDe(resposta);
  return registroDe(Array.isArray(candidates) ? candidates[0] : undefined);
}

async function mandar(endereco: string, { buscar, ...opcoes }: RequestInit & { buscar: typeof fetch }) {
  try {
    const resposta = await buscar(endereco, opcoes);
    const corpo = await resposta.text();
    // What is no JSON came from a proxy, and counts as an empty answer.
    return { status: resposta.status, aceita: resposta.ok, dados: lerJson(corpo) };
  } catch (erro) {
    const motivo = opcoes.signal?.aborted ? 'a IA demorou demais' : falhaDaRede(erro, 0);
    throw new ErroDaGemini('rede', `não consegui falar com a IA: ${motivo}`);
  }
}

function recusaDe(status: number, dados: unknown): ErroDaGemini {
  const mensagem = textoDe(registroDe(registroDe(dados).error).message);
  const daChave = status === 401 || status === 403 || (status === 400 && /api[ _]key/i.test(mensagem));
  if (daChave) return new ErroDaGemini('chave', 'a chave não vale');
  if (status === 429) return new ErroDaGemini('cota', 'a cota grátis da chave acabou por agora');
  // Google's own words may quote the key that it was asked with.
  const motivo = semChaves(mensagem || `HTTP ${status}`).slice(0, LETRAS_DO_MOTIVO);
  return new ErroDaGemini(status === 404 ? 'modelo' : 'rede', motivo);
}
