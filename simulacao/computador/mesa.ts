/*
 * Keeps the state of the simulated screen and gives it out as one detached snapshot. Windows lie
 * in a map by id, while a separate list of ids holds their order from back to front; whatever puts
 * a window in front sorts that list again, so those that stay on top end last. When the window
 * with the focus is removed or leaves the screen, the focus passes to the next window that may
 * take it. Changes made through the methods for windows, focus, sound and copied text end in
 * mudou, which tells the listeners.
 */
import { Avisos } from './avisos.ts';
import type { JanelaDoPrograma } from './protocolo.ts';
import type { AreaDeTrabalho, Bandeja, Tela } from './tipos.ts';

interface JanelaNaMesa extends JanelaDoPrograma {
  programa: number;
}

/** The screen: the windows in their order, which of them has the focus, and what lies around them. */
export class Mesa {
  telas: Tela[];
  focada: number | null = null;
  readonly bandejas = new Map<number, Bandeja>();
  readonly navegador: string[] = [];
  readonly avisos = new Avisos(() => this.mudou());
  copiado: AreaDeTrabalho['copiado'] = null;
  /** The views whose pages can be heard. */
  readonly #sonoras = new Set<number>();
  readonly #janelas = new Map<number, JanelaNaMesa>();
  readonly #ouvintes = new Set<() => void>();
  readonly #aoFocar: () => void;
  /** From the back to the front. */
  #ordem: number[] = [];
  #avisando = false;

  constructor(telas: Tela[], aoFocar: () => void) {
    this.telas = telas;
    this.#aoFocar = aoFocar;
  }

  aoMudar(ouvinte: () => void): () => void {
    this.#ouvintes.add(ouvinte);
    return () => this.#ouvintes.delete(ouvinte);
  }

  /** Several changes of one moment are told once. */
  mudou(): void {
    if (this.#avisando) return;
    this.#avisando = true;
    queueMicrotask(() => {
      // The flag drops before the listeners run, so a change that one of them makes is told in a
      // further round.
      this.#avisando = false;
      for (const ouvinte of [...this.#ouvintes]) ouvinte();
    });
  }

  area(): AreaDeTrabalho {
    const janelas = this.#ordem.flatMap((id) => this.#janelas.get(id) ?? []);
    // The copy is deep, so a reader can't change the screen through it. The fields focavel and
    // acordada stay behind; focada and toca are worked out here.
    return structuredClone({
      telas: this.telas,
      janelas: janelas.map(({ focavel: _, vistas, ...janela }) => ({
        ...janela,
        focada: janela.id === this.focada,
        vistas: vistas.map(({ acordada: __, ...vista }) => ({ ...vista, toca: this.#sonoras.has(vista.id) })),
      })),
      bandejas: [...this.bandejas.values()],
      notificacoes: [...this.avisos.notificacoes.values()],
      caixas: [...this.avisos.caixas.values()],
      navegador: this.navegador,
      copiado: this.copiado,
    });
  }

  ouvir(vista: number, toca: boolean): void {
    if (toca) this.#sonoras.add(vista);
    else this.#sonoras.delete(vista);
    this.mudou();
  }

  copiar(texto: string): void {
    // The number grows with each copy, so the same text copied twice still shows as a change: 1,
    // then 2.
    this.copiado = { numero: (this.copiado?.numero ?? 0) + 1, texto };
    this.mudou();
  }

  janela(id: number): JanelaNaMesa | undefined {
    return this.#janelas.get(id);
  }

  janelaDaVista(vista: number): JanelaNaMesa | undefined {
    return [...this.#janelas.values()].find(({ vistas }) => vistas.some(({ id }) => id === vista));
  }

  porJanela(janela: JanelaNaMesa): void {
    // The old and the new object are compared, so a changed window must come as a new object; one
    // altered in place would equal itself here.
    const antes = this.#janelas.get(janela.id);
    this.#janelas.set(janela.id, janela);
    if (!antes || (naTela(janela) && !naTela(antes))) this.#porNaFrente(janela.id);
    else if (janela.sempreNoTopo !== antes.sempreNoTopo) this.#arrumarPilha();
    if (!naTela(janela) && this.focada === janela.id) this.#focarAProxima();
    this.mudou();
  }

  tirarJanela(id: number): void {
    this.#janelas.delete(id);
    this.#ordem = this.#ordem.filter((outra) => outra !== id);
    if (this.focada === id) this.#focarAProxima();
    this.mudou();
  }

  focar(id: number | null): void {
    // An unknown id counts as null and takes the focus away, while a window that is hidden or
    // can't take the focus leaves it where it was.
    const janela = id === null ? undefined : this.#janelas.get(id);
    if (janela && (!naTela(janela) || !janela.focavel)) return;
    if (janela) this.#porNaFrente(janela.id);
    this.#definirFoco(janela?.id ?? null);
  }

  tirarTudoDe(programa: number): void {
    for (const janela of [...this.#janelas.values()]) {
      if (janela.programa === programa) this.tirarJanela(janela.id);
    }
    for (const bandeja of [...this.bandejas.values()]) {
      if (bandeja.programa === programa) this.bandejas.delete(bandeja.id);
    }
    this.avisos.tirarTudoDe(programa);
  }

  /** Ornaments that are kept out of the taskbar do not get the focus by themselves. */
  #focarAProxima(): void {
    const proxima = this.#ordem.findLast((id) => {
      const janela = this.#janelas.get(id);
      return janela && naTela(janela) && janela.focavel && janela.naBarraDeTarefas;
    });
    this.#definirFoco(proxima ?? null);
  }

  #definirFoco(id: number | null): void {
    if (this.focada === id) return;
    // Set before the callback runs, so that it already finds the new focus.
    this.focada = id;
    this.#aoFocar();
    this.mudou();
  }

  #porNaFrente(id: number): void {
    this.#ordem = [...this.#ordem.filter((outra) => outra !== id), id];
    this.#arrumarPilha();
  }

  /** Windows that stay on top lie above all others, in their own order. */
  #arrumarPilha(): void {
    const noTopo = (id: number) => Number(this.#janelas.get(id)?.sempreNoTopo ?? false);
    // The sort is stable: with 3 staying on top, bringing 1 forward in [1, 2, 3] gives [2, 3, 1]
    // and then [2, 1, 3].
    this.#ordem.sort((a, b) => noTopo(a) - noTopo(b));
  }
}

const naTela = ({ visivel, minimizada }: JanelaDoPrograma) => visivel && !minimizada;
