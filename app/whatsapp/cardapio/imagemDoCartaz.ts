import { setTimeout as esperar } from 'node:timers/promises';
import { paraAPagina } from '../../base/naPagina.ts';
import { comLimite, PRAZO_ESTOURADO } from '../../base/prazo.ts';
import type { MenuDish } from '../pedido/tipos.ts';
import { htmlDoCartaz } from './cartazDoCardapio.ts';
import { fotosDosPratos } from './fotosDosPratos.ts';

/** A page that nobody sees, as large as the poster. */
export interface JanelaDoCartaz {
  carregar(endereco: string): Promise<unknown>;
  executar(codigo: string): Promise<unknown>;
  /** As PNG; empty while nothing has been painted. */
  fotografar(): Promise<Uint8Array>;
  /** Also for a window that is gone already. */
  destruir(): void;
}

interface Opcoes {
  criarJanela(): JanelaDoCartaz;
  esperaTotal?: number;
}

/** Null when no poster could be made, for whatever reason: the menu then goes as text. */
export type DesenharOCartaz = (pratos: readonly MenuDish[], nomeDaLoja: string) => Promise<Uint8Array | null>;

const ESPERA_TOTAL_MS = 20_000;
const MS_ENTRE_FOTOGRAFIAS = 100;

/** Draws the menu's poster in a window of its own, which is gone afterwards whatever happens. Never throws. */
export async function imagemDoCartaz(
  pratos: readonly MenuDish[],
  nomeDaLoja: string,
  { criarJanela, esperaTotal = ESPERA_TOTAL_MS }: Opcoes,
): Promise<Uint8Array | null> {
  if (pratos.length === 0) return null;
  const fim = new AbortController();
  let janela: JanelaDoCartaz | undefined;
  try {
    janela = criarJanela();
    const html = htmlDoCartaz(pratos, { nomeDaLoja });
    const desenho = desenhar(janela, html, fotosDosPratos(pratos), fim.signal);
    const imagem = await comLimite(desenho, esperaTotal);
    return imagem === PRAZO_ESTOURADO ? null : imagem;
  } catch {
    return null;
  } finally {
    fim.abort();
    janela?.destruir();
  }
}

async function desenhar(
  janela: JanelaDoCartaz,
  html: string,
  fotos: Promise<string[]>,
  fim: AbortSignal,
): Promise<Uint8Array> {
  await janela.carregar(`data:text/html;charset=utf-8,${encodeURIComponent(html)}`);
  await janela.executar(paraAPagina(porAsFotos, await fotos));
  for (;;) {
    const imagem = await janela.fotografar();
    if (imagem.length > 0) return imagem;
    await esperar(MS_ENTRE_FOTOGRAFIAS, undefined, { signal: fim });
  }
}

/** Runs in the poster's page: lays each photo over its dish's number, and answers when all is painted. */
async function porAsFotos(fotos: readonly string[]): Promise<void> {
  const lugares = document.querySelectorAll('.foto');
  await Promise.all(
    fotos.map(async (endereco, i) => {
      const foto = new Image();
      foto.src = endereco;
      // What is no picture leaves the number uncovered.
      await foto.decode().then(
        () => lugares[i]?.append(foto),
        () => {},
      );
    }),
  );
  // The second frame begins when the first has been drawn. A window that nobody sees may draw none for a while.
  await new Promise((resolve) => {
    requestAnimationFrame(() => requestAnimationFrame(resolve));
    setTimeout(resolve, 1000);
  });
}
