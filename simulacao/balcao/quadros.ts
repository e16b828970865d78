import type { WebSocket } from 'ws';
import type { Computador } from '../computador/tipos.ts';
import { BYTES_DA_VISTA } from './contrato.ts';

/** Sends a page the pictures of the views it has on screen. Answers the function that says which ones. */
export function enviarQuadros(pagina: WebSocket, olhar: Computador['olhar']): (vistas: number[]) => void {
  const olhadas = new Map<number, () => void>();

  return (vistas) => {
    for (const [vista, parar] of olhadas) {
      if (vistas.includes(vista)) continue;
      parar();
      olhadas.delete(vista);
    }
    for (const vista of vistas) {
      if (!olhadas.has(vista)) olhadas.set(vista, olhar(vista, soOUltimo(pagina, vista)));
    }
  };
}

/** While a picture is on its way to a slow page, only the newest of those that follow is worth sending. */
function soOUltimo(pagina: WebSocket, vista: number): (quadro: Buffer) => void {
  let aCaminho = false;
  let seguinte: Buffer | null = null;

  return function enviar(quadro) {
    if (aCaminho) {
      seguinte = quadro;
      return;
    }
    aCaminho = true;
    const cabeca = Buffer.alloc(BYTES_DA_VISTA);
    cabeca.writeUInt32LE(vista);
    pagina.send(Buffer.concat([cabeca, quadro]), () => {
      aCaminho = false;
      const novo = seguinte;
      seguinte = null;
      if (novo) enviar(novo);
    });
  };
}
