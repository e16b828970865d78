/** What a phone's camera and microphone bring. */
import { GravadorDeVoz } from '../../../../app/paginas/whatsapp/captura/gravadorDeVoz.ts';
import { verCodigo } from '../../../whatsapp/camera.ts';

const PRODUTOS = [
  ['🧀', 'pão de queijo'],
  ['🍕', 'pizza de calabresa'],
  ['🥤', 'coca-cola lata'],
  ['🍔', 'x-salada'],
  ['🍰', 'bolo de morango'],
  ['🥟', 'pastel de feira'],
] as const;

/** Holds the camera in front of the computer's screen: the text of the first QR code on it. */
export function verCodigoNaTela(): string | undefined {
  for (const quadro of document.querySelectorAll<HTMLCanvasElement>('canvas.quadro')) {
    // The canvas takes the size of its pictures without saying so.
    const { clientWidth: width, clientHeight: height } = quadro;
    const copia = new OffscreenCanvas(width, height).getContext('2d');
    copia?.drawImage(quadro, 0, 0, width, height);
    const codigo = copia && verCodigo(copia.getImageData(0, 0, width, height));
    if (codigo) return codigo;
  }
  return undefined;
}

/** A photo of something from the shop's window, another one each time. */
export async function fotografar(): Promise<{ bytes: string; conteudo: string }> {
  const [figura, conteudo] = PRODUTOS[Math.floor(Math.random() * PRODUTOS.length)] ?? PRODUTOS[0];
  const tela = new OffscreenCanvas(480, 360);
  const desenho = tela.getContext('2d');
  if (!desenho) throw new Error('este navegador não desenha');
  const luz = desenho.createLinearGradient(0, 0, 480, 360);
  luz.addColorStop(0, '#e9c9a0');
  luz.addColorStop(1, '#8c5a33');
  desenho.fillStyle = luz;
  desenho.fillRect(0, 0, 480, 360);
  desenho.font = '190px "Noto Color Emoji", "Segoe UI Emoji", sans-serif';
  desenho.textAlign = 'center';
  desenho.textBaseline = 'middle';
  desenho.fillText(figura, 240, 190);
  const jpeg = await tela.convertToBlob({ type: 'image/jpeg', quality: 0.8 });
  return { bytes: emBase64(new Uint8Array(await jpeg.arrayBuffer())), conteudo };
}

export interface Voz {
  bytes: string;
  segundos: number;
}

/** Records until the function that it answers is called. Where nobody can speak, somebody hums. */
export async function gravarVoz(): Promise<() => Promise<Voz | null>> {
  const fluxo = await navigator.mediaDevices.getUserMedia({ audio: true }).catch(cantarolar);
  const gravacao = await GravadorDeVoz.iniciar(fluxo);
  return async () => {
    const nota = await gravacao.parar();
    return nota && { bytes: emBase64(nota.bytes), segundos: nota.segundos };
  };
}

function cantarolar(): MediaStream {
  const contexto = new AudioContext();
  const voz = contexto.createOscillator();
  for (const [vez, tom] of [220, 262, 294, 262, 330, 294, 262, 220].entries()) {
    voz.frequency.setValueAtTime(tom, contexto.currentTime + vez * 0.3);
  }
  const saida = contexto.createMediaStreamDestination();
  voz.connect(saida);
  voz.start();
  return saida.stream;
}

function emBase64(bytes: Uint8Array): string {
  let texto = '';
  for (const byte of bytes) texto += String.fromCharCode(byte);
  return btoa(texto);
}
