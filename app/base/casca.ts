import { join } from 'node:path';
import { app, shell, type WebPreferences } from 'electron';
import { abreNoNavegador } from './enderecos.ts';

/** The file of one of the program's own pages, for `loadFile`. */
export const paginaLocal = (nome: string): string => join(app.getAppPath(), 'paginas', nome, 'index.html');

interface Pedido {
  /** The page whose `ponte.ts` becomes the preload; without it the page gets no bridge. */
  ponte?: string | undefined;
  /** Rings without a gesture and keeps its clocks at full rate while hidden. */
  semprePronta?: boolean;
}

/** Every page of the program is made with these preferences: isolated, sandboxed and without Node. */
export function preferencias({ ponte, semprePronta = false }: Pedido = {}): WebPreferences {
  return {
    sandbox: true,
    contextIsolation: true,
    nodeIntegration: false,
    // The hidden panel loads again by itself; what the barcode reader types belongs to the tab in front.
    focusOnNavigation: false,
    backgroundThrottling: !semprePronta,
    ...(semprePronta && { autoplayPolicy: 'no-user-gesture-required' }),
    ...(ponte && { preload: join(app.getAppPath(), 'paginas', ponte, 'ponte.js') }),
  };
}

/** Opens the address outside the program when that is where it belongs; anything else is dropped. */
export function abrirNoNavegador(endereco: string): void {
  if (abreNoNavegador(endereco)) shell.openExternal(endereco).catch(() => {});
}
