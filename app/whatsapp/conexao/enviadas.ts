import { readFileSync } from 'node:fs';
import { gravarInteiroAosPoucos } from '../../base/arquivos.ts';
import { ehRegistro, type Registro, registroDe, textoDe } from '../../base/valores.ts';
import type { ContadorDeReenvio } from './cliente.ts';

const LIMITE = 300;
const DIAS = 7;
const VALIDADE_MS = DIAS * 24 * 60 * 60 * 1000;
const MS_ATE_GRAVAR = 2000;
const CONTAGENS = 2000;

interface Opcoes {
  /** Without one the store lives in memory only. */
  arquivo?: string;
  codificar(conteudo: unknown): Uint8Array;
  decodificar(bytes: Uint8Array): unknown;
  agora?: () => number;
  limite?: number;
}

/** What the shop sent and WhatsApp has not confirmed. */
export interface SemResposta {
  id: string;
  jid: string;
  quando: number;
  /** The customer's message that it answers. */
  responde?: string | undefined;
}

export interface SentMessageStore {
  /** With `espera` it counts as unanswered, and the result is done when that would outlive the program. */
  guardar(enviada: unknown, espera?: Pick<SemResposta, 'responde'>): Promise<void>;
  pegar(chave: { id?: string | null } | undefined): unknown;
  /** WhatsApp has it, or has refused it. True when that is new here. */
  respondida(id: string): boolean;
  semResposta(): SemResposta[];
  quantas(): number;
}

interface Guardada {
  b: string;
  t: number;
  /** Whom it is for, until WhatsApp has answered. */
  para?: string;
  responde?: string | undefined;
}

/**
 * What the shop sent in the last days, kept before it leaves: what a line that broke has swallowed goes out again over
 * the next one, after a restart too. And a phone that could not open a message asks for it again, often after the
 * program was closed; without an answer it shows "waiting for this message" for ever. Nothing here fails a send.
 */
export function criarGuardaDasEnviadas({
  arquivo = '',
  codificar,
  decodificar,
  agora = Date.now,
  limite = LIMITE,
}: Opcoes): SentMessageStore {
  const guardadas = lerGuardadas(arquivo);
  let relogio: NodeJS.Timeout | undefined;
  let emCurso = Promise.resolve();
  let seguinte: Promise<void> | undefined;

  function podar(): void {
    const validas = agora() - VALIDADE_MS;
    for (const [id, { t }] of guardadas) if (t < validas) guardadas.delete(id);
    for (const id of guardadas.keys()) {
      if (guardadas.size <= limite) break;
      guardadas.delete(id);
    }
  }

  function gravarEmBreve(): void {
    if (!arquivo || relogio) return;
    relogio = setTimeout(gravar, MS_ATE_GRAVAR);
    relogio.unref();
  }

  /** Whatever is kept while one write is under way goes into the next. */
  function gravar(): Promise<void> {
    if (!arquivo) return Promise.resolve();
    seguinte ??= emCurso.then(() => {
      clearTimeout(relogio);
      relogio = undefined;
      seguinte = undefined;
      const texto = JSON.stringify(Object.fromEntries(guardadas));
      emCurso = gravarInteiroAosPoucos(arquivo, texto, { provisorio: `${arquivo}.novo` }).catch(() => {});
      return emCurso;
    });
    return seguinte;
  }

  return {
    async guardar(enviada, espera) {
      const { key, message } = registroDe(enviada);
      const { id: dela, remoteJid } = registroDe(key);
      const id = textoDe(dela);
      if (!id || !message) return;
      try {
        const b = Buffer.from(codificar(message)).toString('base64');
        guardadas.delete(id);
        guardadas.set(id, { b, t: agora(), ...(espera && { para: textoDe(remoteJid), ...espera }) });
      } catch {
        return;
      }
      podar();
      if (espera) await gravar();
      else gravarEmBreve();
    },
    pegar(chave) {
      const guardada = guardadas.get(chave?.id ?? '');
      try {
        return guardada && decodificar(Buffer.from(guardada.b, 'base64'));
      } catch {
        return undefined;
      }
    },
    respondida(id) {
      const guardada = guardadas.get(id);
      if (!guardada?.para) return false;
      delete guardada.para;
      delete guardada.responde;
      gravarEmBreve();
      return true;
    },
    semResposta: () =>
      [...guardadas].flatMap(([id, { para, t, responde }]) =>
        para ? { id, jid: para, quando: t, responde } : [],
      ),
    quantas: () => guardadas.size,
  };
}

export function criarContadorDeReenvio(): ContadorDeReenvio {
  const contagens = new Map<string, unknown>();
  return {
    get: <T>(chave: string) => contagens.get(chave) as T | undefined,
    set(chave, valor) {
      contagens.set(chave, valor);
      const [maisAntiga] = contagens.keys();
      if (contagens.size > CONTAGENS && maisAntiga !== undefined) contagens.delete(maisAntiga);
    },
    del(chave) {
      contagens.delete(chave);
    },
    flushAll: () => contagens.clear(),
  };
}

function lerGuardadas(arquivo: string): Map<string, Guardada> {
  try {
    const lidas = arquivo ? registroDe(JSON.parse(readFileSync(arquivo, 'utf8'))) : {};
    return new Map(Object.entries(lidas).flatMap(([id, valor]) => (ehGuardada(valor) ? [[id, valor]] : [])));
  } catch {
    return new Map();
  }
}

const ehGuardada = (valor: unknown): valor is Guardada & Registro =>
  ehRegistro(valor) &&
  typeof valor.b === 'string' &&
  Number.isFinite(valor.t) &&
  [valor.para, valor.responde].every((texto) => texto === undefined || typeof texto === 'string');
