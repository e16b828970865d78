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
  teclado.acertar(mesa.focada);
  for (const { id, fio } of programas.vivos.values()) {
    fio.avisar('foco', mesa.focada, pedidosDeFoco.get(id) ?? 0);
  }
}

/** The person touches a view: its window comes to the front and the view gets the keyboard. */
export function tocar({ mesa, teclado }: Maquina, vista: number): void {
  const janela = mesa.janelaDaVista(vista);
  if (!janela) return;
  teclado.preferir(janela.id, vista);
  mesa.focar(janela.id);
  teclado.acertar(mesa.focada);
}

/** Which page hears the keys: the preferred view of the window in front. */
export class Teclado {
  readonly #preferida = new Map<number, number>();
  readonly #vistas: Maquina['vistas'];
  #dono: VistaViva | undefined;
  #trocas: Promise<void> = Promise.resolve();

  constructor(vistas: Maquina['vistas']) {
    this.#vistas = vistas;
  }

  get dono(): VistaViva | undefined {
    return this.#dono;
  }

  preferir(janela: number, vista: number): void {
    this.#preferida.set(janela, vista);
  }

  acertar(focada: number | null): void {
    const novo = focada === null ? undefined : this.#vistas.get(this.#preferida.get(focada) ?? 0)?.viva;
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
