import { readFileSync } from 'node:fs';
import { gravarInteiroAosPoucos } from '../../base/arquivos.ts';
import { ehRegistro, registroDe, textoDe } from '../../base/valores.ts';
import type { ContadorDeReenvio } from './cliente.ts';

export const LIMITE = 300;
export const DIAS = 7;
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

export interface SentMessageStore {
  guardar(enviada: unknown): void;
  pegar(chave: { id?: string | null } | undefined): unknown;
  quantas(): number;
}

/**
 * What the shop sent in the last days. A phone that could not open a message asks for it again, often after the
 * program was closed; without an answer it shows "waiting for this message" for ever. An extra: nothing here fails a
 * send.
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
    relogio = setTimeout(() => {
      relogio = undefined;
      const texto = JSON.stringify(Object.fromEntries(guardadas));
      gravarInteiroAosPoucos(arquivo, texto, { provisorio: `${arquivo}.novo` }).catch(() => {});
    }, MS_ATE_GRAVAR);
    relogio.unref();
  }

  return {
    guardar(enviada) {
      const { key, message } = registroDe(enviada);
      const id = textoDe(registroDe(key).id);
      if (!id || !message) return;
      try {
        const b = Buffer.from(codificar(message)).toString('base64');
        guardadas.delete(id);
        guardadas.set(id, { b, t: agora() });
      } catch {
        return;
      }
      podar();
      gravarEmBreve();
    },
    pegar(chave) {
      const guardada = guardadas.get(chave?.id ?? '');
      try {
        return guardada && decodificar(Buffer.from(guardada.b, 'base64'));
      } catch {
        return undefined;
      }
    },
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

function lerGuardadas(arquivo: string): Map<string, { b: string; t: number }> {
  try {
    const lidas = arquivo ? registroDe(JSON.parse(readFileSync(arquivo, 'utf8'))) : {};
    return new Map(
      Object.entries(lidas).flatMap(([id, valor]) =>
        ehRegistro(valor) &&
        typeof valor.b === 'string' &&
        typeof valor.t === 'number' &&
        Number.isFinite(valor.t)
          ? [[id, { b: valor.b, t: valor.t }] as const]
          : [],
      ),
    );
  } catch {
    return new Map();
  }
}
