import { BYTES_DA_VISTA, type Estado, type Pedido } from '../contrato.ts';

/** How often the page looks for a counter that went away, in ms. */
const NOVA_TENTATIVA = 700;

type AoQuadro = (quadro: Blob) => void;

const quadros = new Map<number, AoQuadro>();
const soquete = new WebSocket(`ws://${location.host}`);
soquete.binaryType = 'arraybuffer';

export function pedir(pedido: Pedido): void {
  if (soquete.readyState === WebSocket.OPEN) soquete.send(JSON.stringify(pedido));
}

/** Calls back with every state of the counter, and with null when it is gone. */
export function acompanhar(aoEstado: (estado: Estado | null) => void): void {
  soquete.onmessage = ({ data }: MessageEvent<string | ArrayBuffer>) => {
    if (typeof data === 'string') return aoEstado(JSON.parse(data));
    quadros.get(new DataView(data).getUint32(0, true))?.(new Blob([data.slice(BYTES_DA_VISTA)]));
  };
  soquete.onclose = () => {
    aoEstado(null);
    // The counter that comes back is another run, perhaps of newer source: it brings its own page.
    setInterval(async () => {
      const voltou = await fetch('/').catch(() => null);
      if (voltou?.ok) location.reload();
    }, NOVA_TENTATIVA);
  };
}

/** The pictures of a view for as long as it is drawn. */
export function receberQuadros(vista: number, aoQuadro: AoQuadro): () => void {
  quadros.set(vista, aoQuadro);
  pedirQuadros();
  return () => {
    quadros.delete(vista);
    pedirQuadros();
  };
}

/** Pictures for a tab that nobody sees would only keep the machine busy. */
const pedirQuadros = () => pedir({ tipo: 'olhar', vistas: document.hidden ? [] : [...quadros.keys()] });
document.addEventListener('visibilitychange', pedirQuadros);
