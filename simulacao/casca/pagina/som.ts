/**
 * Tells when a page becomes audible or falls silent by watching two sources: media elements
 * started with `play`, and audio contexts whose nodes reach the speakers. The wrapped methods fill
 * the two collections and start one shared timer, whose `olhar` samples them and reports only
 * changes.
 */
const OLHADA_MS = 200;
/** Rings have pauses; this long after the last sound they are over. */
const SILENCIO_MS = 3000;
const QUASE_NADA = 0.001;

/** Calls back when the page begins to be heard, and when it has fallen silent. */
export function escutarOSom(contar: (toca: boolean) => void): void {
  const ouvidos = new Map<BaseAudioContext, AnalyserNode>();
  const tocadores = new Set<HTMLMediaElement>();
  let relogio: ReturnType<typeof setInterval> | undefined;
  let ultimoSom = 0;
  let toca = false;

  const olhar = () => {
    for (const tocador of tocadores) if (tocador.paused) tocadores.delete(tocador);
    const soa = [...tocadores].some(seOuve) || [...ouvidos.values()].some(temSinal);
    if (soa) ultimoSom = Date.now();
    // With the last sound at 10000 ms, a look at 12800 changes nothing, and one at 13000 reports
    // silence.
    if (toca !== Date.now() - ultimoSom < SILENCIO_MS) {
      toca = !toca;
      contar(toca);
    }
    if (toca || tocadores.size > 0 || ouvidos.size > 0) return;
    clearInterval(relogio);
    relogio = undefined;
  };
  const vigiar = () => {
    relogio ??= setInterval(olhar, OLHADA_MS);
  };

  const tocar = HTMLMediaElement.prototype.play;
  HTMLMediaElement.prototype.play = function () {
    // If the browser refuses to play, the element stays paused and the next look drops it.
    tocadores.add(this);
    vigiar();
    return tocar.call(this);
  };

  const { connect, disconnect } = AudioNode.prototype as unknown as Record<
    'connect' | 'disconnect',
    (this: AudioNode, ...args: unknown[]) => unknown
  >;
  Object.assign(AudioNode.prototype, {
    connect(this: AudioNode, ...args: unknown[]) {
      if (args[0] instanceof AudioDestinationNode && this.context instanceof AudioContext) {
        // One analyser serves the whole context. At 48 kHz, 16384 samples span about 341 ms, more
        // than the 200 ms between looks, so short sounds are not missed.
        const ouvido = ouvidos.get(this.context) ?? new AnalyserNode(this.context, { fftSize: 16_384 });
        ouvidos.set(this.context, ouvido);
        connect.call(this, ouvido);
        vigiar();
      }
      return connect.apply(this, args);
    },
    disconnect(this: AudioNode, ...args: unknown[]) {
      const ouvido = ouvidos.get(this.context);
      // The tap must go along with the speakers, or a node that is no longer audible would still
      // count as sound.
      if (ouvido && args[0] instanceof AudioDestinationNode) disconnect.call(this, ouvido);
      return disconnect.apply(this, args);
    },
  });
}

const seOuve = ({ muted, volume, readyState, ended }: HTMLMediaElement) =>
  !muted && !ended && volume > 0 && readyState >= HTMLMediaElement.HAVE_CURRENT_DATA;

function temSinal(ouvido: AnalyserNode): boolean {
  if (ouvido.context.state !== 'running') return false;
  const onda = new Float32Array(ouvido.fftSize);
  ouvido.getFloatTimeDomainData(onda);
  return onda.some((altura) => Math.abs(altura) > QUASE_NADA);
}
