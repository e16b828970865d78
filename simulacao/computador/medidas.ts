import type { Janela, Tela } from './tipos.ts';

/** What the title bar takes of a window's height: nothing without a frame or on the full screen. */
export const alturaDoTitulo = ({ moldura, telaCheia }: Pick<Janela, 'moldura' | 'telaCheia'>): number =>
  moldura && !telaCheia ? 32 : 0;

/** All monitors together. The main one stands at the origin, the others to its right. */
export const tamanhoDasTelas = (telas: readonly Tela[]): { largura: number; altura: number } => ({
  largura: Math.max(...telas.map(({ x, largura }) => x + largura)),
  altura: Math.max(...telas.map(({ y, altura }) => y + altura)),
});
