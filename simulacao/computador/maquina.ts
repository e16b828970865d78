import type { Fio } from './fio.ts';
import type { Mesa } from './mesa.ts';
import type { Navegador } from './navegador/navegador.ts';
import type { Programas } from './programas.ts';
import type { NoPrograma, PreferenciasDaVista } from './protocolo.ts';
import type { RoteirosDaPagina } from './roteiros.ts';
import type { VistaViva } from './vista/vista.ts';

/** The parts of a computer that is on. */
export interface Maquina {
  pasta: string;
  mesa: Mesa;
  navegador: Navegador;
  programas: Programas;
  roteiros: RoteirosDaPagina;
  vistas: Map<number, { viva: VistaViva; programa: number; preferencias: PreferenciasDaVista }>;
  teclado: Teclado;
  /** Accelerators that each program holds everywhere. */
  atalhos: Map<number, string[]>;
  /** Programs that keep the computer from falling asleep. */
  acordam: Set<number>;
  /** How many changes of focus each program has made by itself. */
  pedidosDeFoco: Map<number, number>;
}

export const fioDe = ({ programas }: Maquina, programa: number): Fio<NoPrograma> | undefined =>
  programas.vivos.get(programa)?.fio;

/** Numbers of what the computer itself puts on the screen; programs count from a million up. */
let contador = 0;
export const novoId = (): number => ++contador;

export function contarFoco(maquina: Maquina): void {
  const { mesa, programas, pedidosDeFoco, teclado } = maquina;
  teclado.seguir(mesa.focada);
  for (const { id, fio } of programas.vivos.values()) {
    fio.avisar('foco', mesa.focada, pedidosDeFoco.get(id) ?? 0);
  }
}

/** The person touches a view: its window comes to the front and the view gets the keyboard. */
export function tocar(maquina: Maquina, vista: number): void {
  const janela = maquina.mesa.janelaDaVista(vista);
  if (janela) maquina.mesa.focar(janela.id);
  darOTeclado(maquina, vista);
}

/** In a window that is hidden or behind another one, nothing can have the focus. */
export function darOTeclado({ mesa, teclado }: Maquina, vista: number): void {
  const janela = mesa.janelaDaVista(vista);
  if (janela && janela.id === mesa.focada) teclado.dar(vista);
}

/**
 * Which page hears the keys: the one in the window in front that was touched, or got the focus from its program,
 * since that window came to the front. Windows gives a window its focus back, but not a page in it.
 */
export class Teclado {
  readonly #vistas: Maquina['vistas'];
  #janela: number | null = null;
  #dono: VistaViva | undefined;
  #trocas: Promise<void> = Promise.resolve();

  constructor(vistas: Maquina['vistas']) {
    this.#vistas = vistas;
  }

  get dono(): VistaViva | undefined {
    return this.#dono;
  }

  seguir(janela: number | null): void {
    if (janela !== this.#janela) this.dar(null);
    this.#janela = janela;
  }

  dar(vista: number | null): void {
    const novo = vista === null ? undefined : this.#vistas.get(vista)?.viva;
    if (novo === this.#dono) return;
    const antes = this.#dono;
    this.#dono = novo;
    this.#trocas = this.#trocas
      .then(async () => {
        await antes?.desfocar();
        await novo?.focar();
      })
      .catch(() => {});
  }

  /** Resolves when the page that should hear the keys does. */
  pronto(): Promise<void> {
    return this.#trocas;
  }
}
