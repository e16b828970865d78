/*
 * Paints up to eight offers on a canvas, one after the other, while a `MediaRecorder` records its
 * stream, and returns the file's bytes. A timer redraws the canvas from the elapsed time and stops
 * the recorder after the last offer. Recording runs in real time: eight offers take about 9.6
 * seconds.
 */
import type { Produto } from '../mercadorias.ts';
import { dinheiro } from '../valores.ts';

export interface Cartaz {
  loja: string;
  titulo: string;
  produtos: readonly Produto[];
}

/** Televisions play H.264. Left to choose, the browser puts something newer into the same kind of file. */
const FORMATO = 'video/mp4;codecs=avc1.42E01F';
const QUADROS_POR_SEGUNDO = 15;
const MS_POR_PRODUTO = 1200;
const MAIS_PRODUTOS = 8;
const [LARGURA, ALTURA] = [1280, 720];

/** The offers one after the other, recorded for a screen that lies or stands. */
export async function gravarVideo(cartaz: Cartaz, formato: 'em_pe' | 'deitado'): Promise<Uint8Array> {
  const tela = document.createElement('canvas');
  const deitado = formato === 'deitado';
  [tela.width, tela.height] = deitado ? [LARGURA, ALTURA] : [ALTURA, LARGURA];
  const lapis = tela.getContext('2d');
  if (!lapis) throw new Error('este navegador não desenha vídeos');
  const gravador = new MediaRecorder(tela.captureStream(QUADROS_POR_SEGUNDO), {
    mimeType: FORMATO,
    videoBitsPerSecond: 2_000_000,
  });
  const pedacos: Blob[] = [];
  gravador.ondataavailable = ({ data }) => pedacos.push(data);
  // Resolves after the last piece has arrived, because the recorder hands over its data before it
  // fires `stop`.
  const fim = new Promise((pronto) => {
    gravador.onstop = pronto;
  });

  const produtos = cartaz.produtos.slice(0, MAIS_PRODUTOS);
  const inicio = performance.now();
  // A picture that does not change is not recorded.
  const desenhos = setInterval(() => {
    // Counts in products, not in frames: with four offers, 3000 ms give 2.5, so the third is shown
    // and the bar stands at 0.625. A late timer skips ahead without lengthening the video.
    const passou = (performance.now() - inicio) / MS_POR_PRODUTO;
    // The tick that ends the video has already passed the last index, so it is held at the last
    // product.
    const produto = produtos[Math.min(Math.floor(passou), produtos.length - 1)];
    desenhar(lapis, cartaz, produto, passou / produtos.length);
    if (passou >= produtos.length) gravador.stop();
  }, 1000 / QUADROS_POR_SEGUNDO);
  desenhar(lapis, cartaz, produtos[0], 0);
  gravador.start();
  await fim;
  clearInterval(desenhos);
  return new Blob(pedacos).bytes();
}

function desenhar(
  lapis: CanvasRenderingContext2D,
  { loja, titulo }: Cartaz,
  produto: Produto | undefined,
  andamento: number,
): void {
  const { width, height } = lapis.canvas;
  // Letters are sized by the shorter side, 720 in both formats, so a title at 0.1 is 72 pixels
  // high whether the screen lies or stands.
  const lado = Math.min(width, height);
  const escrever = (texto: string, y: number, tamanho: number, cor: string) => {
    lapis.font = `700 ${lado * tamanho}px "Segoe UI", "Liberation Sans", sans-serif`;
    lapis.fillStyle = cor;
    // The last argument squeezes a long text into 90% of the width instead of letting it run off.
    lapis.fillText(texto, width / 2, height * y, width * 0.9);
  };
  lapis.textAlign = 'center';
  lapis.fillStyle = '#b93d0c';
  lapis.fillRect(0, 0, width, height);
  lapis.fillStyle = '#fff';
  lapis.fillRect(width * 0.06, height * 0.24, width * 0.88, height * 0.62);
  lapis.fillRect(0, height - 10, width * andamento, 10);
  escrever(titulo, 0.16, 0.1, '#fff');
  if (produto) {
    escrever(produto.figura, 0.46, 0.2, '#000');
    escrever(produto.nome, 0.62, 0.08, '#1f1b16');
    escrever(dinheiro(produto.preco), 0.79, 0.14, '#b93d0c');
  }
  escrever(loja, 0.94, 0.05, '#fff');
}
