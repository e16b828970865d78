/**
 * Customers write in one breath: "oi", "quero duas coxinhas", "e uma coca". What only shows how the order stands is told
 * once, behind the last of it.
 */
export function criarFolego() {
  const esperam = new Map<string, number>();
  const deve = new Map<string, string>();
  const somar = (telefone: string, quantas: number) => {
    const agora = (esperam.get(telefone) ?? 0) + quantas;
    if (agora > 0) esperam.set(telefone, agora);
    else esperam.delete(telefone);
  };
  return {
    /** She wrote this while something before it is still being answered. */
    chegou: (telefone: string): void => somar(telefone, 1),
    ehAVez: (telefone: string): void => somar(telefone, -1),
    escreveMais: (telefone: string): boolean => esperam.has(telefone),
    guardar: (telefone: string, texto: string): void => void deve.set(telefone, texto),
    /** What she has not been told yet; it is owed once. */
    pagar(telefone: string): string {
      const devido = deve.get(telefone) ?? '';
      deve.delete(telefone);
      return devido;
    },
  };
}

export type Folego = ReturnType<typeof criarFolego>;

/** The answer to her last words, behind a cart that she has not seen and does not see in it. */
export const comODevido = (devido: string, texto: string): string =>
  MOSTRA_O_CARRINHO.test(devido) && !MOSTRA_O_CARRINHO.test(texto) ? `${devido}\n\n${texto}` : texto;

const MOSTRA_O_CARRINHO = /^\*Total: /m;
