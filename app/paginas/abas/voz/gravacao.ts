const TIPO = 'audio/webm;codecs=opus';
const MEDIDA_MS = 50;
const PEDACO_MS = 250;

export interface Som {
  bytes: Uint8Array;
  tipo: string;
}

export interface Gravacao {
  /** What was recorded, once it ended; null when it was thrown away, "sumiu" when the microphone was unplugged. */
  som: Promise<Som | null | 'sumiu'>;
  mandar(): void;
  descartar(): void;
}

/** Records until somebody ends it. `aoMedir` hears how loud it is, twenty times a second. */
export async function gravar(aoMedir: (nivel: number) => void): Promise<Gravacao> {
  const fluxo = await navigator.mediaDevices.getUserMedia({
    audio: { echoCancellation: true, noiseSuppression: true },
  });
  let pararDeMedir = () => {};
  const soltar = () => {
    pararDeMedir();
    for (const trilha of fluxo.getTracks()) trilha.stop();
  };
  try {
    const gravador = new MediaRecorder(fluxo, MediaRecorder.isTypeSupported(TIPO) ? { mimeType: TIPO } : {});
    const pedacos: Blob[] = [];
    gravador.ondataavailable = ({ data }) => pedacos.push(data);
    let descartada = false;
    pararDeMedir = medir(fluxo, aoMedir);
    const som = new Promise<Awaited<Gravacao['som']>>((pronto) => {
      // Not told to whoever stops a track himself.
      for (const trilha of fluxo.getTracks()) trilha.onended = () => pronto('sumiu');
      gravador.onstop = async () => {
        soltar();
        const bytes = new Uint8Array(await new Blob(pedacos).arrayBuffer());
        pronto(descartada ? null : { bytes, tipo: gravador.mimeType });
      };
    });
    gravador.start(PEDACO_MS);
    const mandar = () => {
      if (gravador.state !== 'inactive') gravador.stop();
    };
    return {
      som,
      mandar,
      descartar() {
        descartada = true;
        mandar();
      },
    };
  } catch (erro) {
    soltar();
    throw erro;
  }
}

/** Where no loudspeaker is plugged in, a context that wants one stands still, and nobody would be heard. */
const SEM_ALTO_FALANTE: AudioContextOptions & { sinkId: object } = { sinkId: { type: 'none' } };

function medir(fluxo: MediaStream, aoMedir: (nivel: number) => void): () => void {
  const contexto = new AudioContext(SEM_ALTO_FALANTE);
  const medidor = new AnalyserNode(contexto, { fftSize: 1024 });
  contexto.createMediaStreamSource(fluxo).connect(medidor);
  const amostras = new Float32Array(medidor.fftSize);
  const relogio = setInterval(() => {
    medidor.getFloatTimeDomainData(amostras);
    aoMedir(Math.sqrt(amostras.reduce((soma, valor) => soma + valor * valor, 0) / amostras.length));
  }, MEDIDA_MS);
  return () => {
    clearInterval(relogio);
    // Left open, it goes on computing silence all day.
    void contexto.close();
  };
}
