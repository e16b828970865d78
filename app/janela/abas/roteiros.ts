import { setTimeout as pausa } from 'node:timers/promises';
import { paraAPagina } from '../../base/naPagina.ts';
import { comLimite } from '../../base/prazo.ts';

export type TipoDeRecado = 'info' | 'success' | 'warning' | 'error';

/** A page that is the work of another program, reached only by scripts that run inside it. */
export interface PaginaAlheia {
  /** Empty while it has loaded nothing; null once it is gone. */
  endereco(): string | null;
  executar(codigo: string): Promise<unknown>;
}

// What those pages offer; an older version of them may lack any.
declare const trocarTab: unknown;
declare const state: unknown;
declare const showToast: (texto: string, tipo: TipoDeRecado) => void;
declare const marcarCardapioNaVitrine: (valor: boolean | null) => void;
declare const __mapaDoRazidi: unknown;
declare const __recadoDoRazidi: (texto: string, tipo: TipoDeRecado) => void;

export const CAIXA_PRONTO = paraAPagina(
  () => typeof trocarTab === 'function' && typeof state !== 'undefined',
);
export const VITRINE_PRONTA = paraAPagina(() => typeof __mapaDoRazidi !== 'undefined' && !!__mapaDoRazidi);

export const recadoNoCaixa = (texto: string, tipo: TipoDeRecado) =>
  paraAPagina(
    (texto, tipo) => {
      if (typeof showToast === 'function') showToast(texto, tipo);
    },
    texto,
    tipo,
  );

export const recadoNoPainel = (texto: string, tipo: TipoDeRecado) =>
  paraAPagina(
    (texto, tipo) => {
      if (typeof __recadoDoRazidi === 'function') __recadoDoRazidi(texto, tipo);
    },
    texto,
    tipo,
  );

/** The till's switch "today's menu is on the web store"; null puts it back where it was. */
export const marcaDoCardapio = (ligado: boolean | null) =>
  paraAPagina((ligado) => {
    if (typeof marcarCardapioNaVitrine === 'function') marcarCardapioNaVitrine(ligado);
  }, ligado);

/** Changes the panel's screen without loading it again: the panel reads the fragment and clears it. */
export const fragmento = (nome: string) =>
  paraAPagina((nome) => {
    location.hash = nome;
  }, nome);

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
