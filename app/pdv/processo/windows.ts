import { rodarComando } from '../../base/comandos.ts';

export const IMAGEM = 'NUVRA_PDV.exe';

/**
 * Whether the process is a running point of sale. Ids are used again by any program, so this is asked before every
 * stop; `null` when Windows did not say, from which nothing may be concluded.
 */
export async function ehOCaixa(processo: number): Promise<boolean | null> {
  const filtros = ['/FI', `PID eq ${processo}`, '/FI', `IMAGENAME eq ${IMAGEM}`];
  const dito = await rodarComando('tasklist.exe', [...filtros, '/NH', '/FO', 'CSV']);
  // Without a match it says so in the language of Windows, and never names the program.
  return dito?.trim() ? dito.toUpperCase().includes(IMAGEM.toUpperCase()) : null;
}

/** The name of a program that runs; empty when Windows did not say. */
export async function nomeDoPrograma(processo: number): Promise<string> {
  const dito = await rodarComando('tasklist.exe', ['/FI', `PID eq ${processo}`, '/NH', '/FO', 'CSV']);
  return /^"([^"]+)"/m.exec(dito ?? '')?.[1] ?? '';
}

/** Ends the process with all that it started: the till's server is a child of the program that we start. */
export const derrubarAArvore = async (processo: number): Promise<boolean> =>
  (await rodarComando('taskkill.exe', ['/PID', String(processo), '/T', '/F'])) !== null;

export const quemEstaNaPorta = async (porta: number): Promise<number> =>
  pidDaPorta((await rodarComando('netstat.exe', ['-ano'])) ?? '', porta);

/** The process that holds a local port, by the lines of `netstat -ano`; 0 when there is none. */
export function pidDaPorta(texto: string, porta: number): number {
  let outro = 0;
  for (const linha of texto.split('\n')) {
    const campos = linha.trim().split(/\s+/);
    const processo = Number.parseInt(campos.at(-1) ?? '', 10);
    if (campos.length < 3 || !campos[1]?.endsWith(`:${porta}`) || !(processo > 0)) continue;
    // Some languages translate the word, so any other line of the port serves when no line has it.
    if (campos.includes('LISTENING') || campos.includes('LISTEN')) return processo;
    outro ||= processo;
  }
  return outro;
}
