import { baixarJson } from '../base/baixar.ts';
import { registroDe, SHA256, textoDe } from '../base/valores.ts';

/** What the maker's storage says of the newest engine. */
export interface EngineDescription {
  versao: string;
  sha256: string;
  /** Of the ZIP archive. */
  url: string;
}

const PRAZO_MS = 15_000;

/** Null unless the description is usable as a whole. */
export function motorPublicadoValido(lido: unknown): EngineDescription | null {
  const { versao, sha256, url } = registroDe(lido);
  const publicado = { versao: textoDe(versao || ''), sha256: textoDe(sha256), url: textoDe(url) };
  const vale = publicado.versao && SHA256.test(publicado.sha256) && publicado.url.startsWith('https://');
  return vale ? publicado : null;
}

/** Nothing between the storage and this computer may answer from memory. */
export const enderecoDaDescricao = (armazem: string): string => `${armazem}/motor.json?t=${Date.now()}`;

/** How many bytes an installation downloads; 0 when nobody tells. */
export async function medirOMotor(armazem: string): Promise<number> {
  const publicado = motorPublicadoValido(await baixarJson(enderecoDaDescricao(armazem)));
  if (!publicado) return 0;
  try {
    const resposta = await fetch(publicado.url, { method: 'HEAD', signal: AbortSignal.timeout(PRAZO_MS) });
    return resposta.ok ? Number(resposta.headers.get('content-length')) || 0 : 0;
  } catch {
    return 0;
  }
}
