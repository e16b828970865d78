import { POSICOES, type Posicao } from '../paginas/visor/contrato.ts';

interface Tamanho {
  width: number;
  height: number;
}

export interface Tela {
  id: string;
  bounds: Tamanho & { x: number; y: number };
  size?: Tamanho;
  /** A laptop's own. */
  internal?: boolean;
  /** The one with the till on it. */
  principal: boolean;
}

export interface ScreenEntry {
  id: string;
  nome: string;
  principal: boolean;
}

/**
 * Where the customer's screen may open: never over the till, which it would cover whole without taking a click. Nor does
 * it move to another screen when the chosen one is away.
 */
export const escolherATela = (telas: readonly Tela[], escolhida: string): Tela | undefined =>
  telas.find(({ id, principal }) => !principal && (escolhida === '' || id === escolhida));

export const nomeDasTelas = (telas: readonly Tela[]): ScreenEntry[] =>
  telas.map((tela, indice) => {
    const { id, size, internal, principal } = tela;
    const tamanho = size ? `${size.width}×${size.height}` : '?';
    const marcas = [
      telaEmPe(tela) && ' (em pé)',
      principal && ' (a do caixa)',
      internal && ' (do notebook)',
    ].filter(Boolean);
    return { id, nome: `Tela ${indice + 1} — ${tamanho}${marcas.join('')}`, principal };
  });

export const posicaoValida = (posicao: unknown): Posicao => POSICOES.find((uma) => uma === posicao) ?? 'auto';

function telaEmPe({ size, bounds }: Tela): boolean {
  const { width, height } = size ?? bounds;
  return width > 0 && height > width;
}

export function orientacaoDe(posicao: Posicao, tela: Tela | undefined): 'deitado' | 'em_pe' {
  if (posicao !== 'auto') return posicao;
  return tela && telaEmPe(tela) ? 'em_pe' : 'deitado';
}
