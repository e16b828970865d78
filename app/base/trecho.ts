/** Both ends belong to it. */
interface Trecho {
  inicio: number;
  fim: number;
}

/**
 * The part of a file that a header `Range` asks for. 'fora' lies beyond the end; what is 'estranho' is no single part,
 * and each server has its own answer to that.
 */
export function trechoPedido(
  cabecalho: string | undefined,
  tamanho: number,
): Trecho | 'inteiro' | 'fora' | 'estranho' {
  if (!cabecalho) return 'inteiro';
  const [, de = '', ate = ''] = /^bytes=(\d*)-(\d*)$/.exec(cabecalho.trim()) ?? [];
  if (!de && !ate) return 'estranho';
  const ultimo = tamanho - 1;
  const trecho = de
    ? { inicio: Number(de), fim: ate ? Math.min(Number(ate), ultimo) : ultimo }
    : { inicio: Math.max(0, tamanho - Number(ate)), fim: ultimo };
  return trecho.inicio > trecho.fim ? 'fora' : trecho;
}
