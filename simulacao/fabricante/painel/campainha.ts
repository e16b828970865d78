/** Whether this computer rings lives in the page's storage; the desktop program's tray reads and writes it too. */
const CHAVE = 'avisar_pedido_novo_neste_pc';
const INTERVALO_MS = 2500;

export const esteComputadorToca = (): boolean => localStorage.getItem(CHAVE) !== 'nao';

export function definirSeEsteComputadorToca(toca: boolean): void {
  localStorage.setItem(CHAVE, toca ? 'sim' : 'nao');
}

let som: AudioContext | undefined;
let relogio: ReturnType<typeof setInterval> | undefined;

let esperandoOClique = false;

/** One ring: two notes, twice. A browser holds it back until the first click on the page. */
export async function tocarUmaVez(): Promise<void> {
  som ??= new AudioContext();
  if (esperandoOClique) return;
  esperandoOClique = true;
  await som.resume();
  esperandoOClique = false;
  for (const [atraso, tom] of [
    [0, 880],
    [0.16, 1175],
    [0.5, 880],
    [0.66, 1175],
  ] as const) {
    const inicio = som.currentTime + atraso;
    const nota = new OscillatorNode(som, { type: 'triangle', frequency: tom });
    const volume = new GainNode(som, { gain: 0 });
    volume.gain.setValueAtTime(0.6, inicio);
    volume.gain.exponentialRampToValueAtTime(0.001, inicio + 0.3);
    nota.connect(volume).connect(som.destination);
    nota.start(inicio);
    nota.stop(inicio + 0.3);
  }
}

/** Rings again and again for as long as `toca` stays true. */
export function tocar(toca: boolean): void {
  if (toca === (relogio !== undefined)) return;
  clearInterval(relogio);
  relogio = undefined;
  if (!toca) return;
  tocarUmaVez();
  relogio = setInterval(tocarUmaVez, INTERVALO_MS);
}
