import { readFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import { falhaDaRede } from './resposta.ts';
import { ehRegistro, type Registro, registroDe, textoDe } from './valores.ts';

/** How to reach one of the maker's programs on this computer, as it says itself in its link file. */
export interface PdvLink {
  chave: string;
  porta: number;
}

export interface Onde {
  plataforma?: string;
  ambiente?: NodeJS.ProcessEnv;
  casa?: string;
}

/** The very folder that the program chooses for its data: another one would hide it without a word. */
export function pastaDoPrograma(
  noWindows: string,
  nosOutros: string,
  { plataforma = process.platform, ambiente = process.env, casa = homedir() }: Onde = {},
): string {
  return plataforma === 'win32' ? join(ambiente.APPDATA || casa, noWindows) : join(casa, nosOutros);
}

/** Null when there is no such program here, or its file says nothing usable. Never throws. */
export function lerArquivoDeLigacao(arquivo: string, portaDeSempre: number): PdvLink | null {
  try {
    const lido = registroDe(JSON.parse(readFileSync(arquivo, 'utf8')));
    const chave = textoDe(lido.chave);
    const porta = Number(lido.porta || portaDeSempre);
    return chave && Number.isFinite(porta) && porta > 0 ? { chave, porta } : null;
  } catch {
    return null;
  }
}

interface Pergunta {
  /** Path of one of the program's local routes. */
  rota: string;
  campos?: object;
  /** After how long without the whole answer it counts as none. */
  segundos: number;
  buscar?: typeof fetch | undefined;
}

interface RespostaDoPrograma {
  status: number;
  /** The status was a success. */
  aceita: boolean;
  /** Undefined when the body was no JSON object; null when it was JSON's own null. */
  corpo: Registro | null | undefined;
}

/**
 * One question to a program on this computer, with the key of its link file. Rejects, with a reason fit to be
 * shown, when no answer came: that is never a no.
 */
export async function perguntarAoPrograma(
  { chave, porta }: PdvLink,
  { rota, campos, segundos, buscar = fetch }: Pergunta,
): Promise<RespostaDoPrograma> {
  try {
    const resposta = await buscar(`http://127.0.0.1:${porta}${rota}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ ...campos, chave }),
      signal: AbortSignal.timeout(segundos * 1000),
    });
    return { status: resposta.status, aceita: resposta.ok, corpo: lerCorpo(await resposta.text()) };
  } catch (erro) {
    throw new Error(falhaDaRede(erro, segundos));
  }
}

function lerCorpo(corpo: string): Registro | null | undefined {
  try {
    const lido: unknown = JSON.parse(corpo);
    return lido === null || ehRegistro(lido) ? lido : undefined;
  } catch {
    return undefined;
  }
}
