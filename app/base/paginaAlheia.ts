import { setTimeout as pausa } from 'node:timers/promises';
import { paraAPagina } from './naPagina.ts';
import { comLimite } from './prazo.ts';

/** The kinds of notice that the pages of the maker's other programs know how to draw. */
export type TipoDeRecado = 'info' | 'success' | 'warning' | 'error';

// What the pages of the maker's programs on this computer offer; an older one may lack it.
declare const showToast: (texto: string, tipo: TipoDeRecado) => void;

/** Shows a notice in the page of one of those programs. */
export const recadoNoPrograma = (texto: string, tipo: TipoDeRecado): string =>
  paraAPagina(
    (texto, tipo) => {
      if (typeof showToast === 'function') showToast(texto, tipo);
    },
    texto,
    tipo,
  );

/** A page that is the work of another program, reached only by scripts that run inside it. */
export interface PaginaAlheia {
  /** Empty while it has loaded nothing; null once it is gone. */
  endereco(): string | null;
  executar(codigo: string): Promise<unknown>;
}

const PRAZOS = { pronta: 15_000, resposta: 12_000, entreTestes: 300 };

/**
 * Runs the script once the page says that it is ready, and answers its result: null when the page was not ready in
 * time, is gone or the script failed; `PRAZO_ESTOURADO` when the script still runs and must not be run again.
 */
export async function rodarQuandoPronta(
  pagina: PaginaAlheia,
  pronta: string,
  codigo: string,
  prazos = PRAZOS,
): Promise<unknown> {
  const limite = Date.now() + prazos.pronta;
  for (let resta = prazos.pronta; resta > 0; resta = limite - Date.now()) {
    const endereco = pagina.endereco();
    if (endereco === null) return null;
    // A script given to a page that has loaded nothing would wait for a load that may never come.
    const teste = endereco && (await comLimite(semFalhar(pagina.executar(pronta)), resta));
    if (teste === true) return comLimite(semFalhar(pagina.executar(codigo)), prazos.resposta);
    await pausa(prazos.entreTestes);
  }
  return null;
}

const semFalhar = (trabalho: Promise<unknown>): Promise<unknown> => trabalho.catch(() => null);
