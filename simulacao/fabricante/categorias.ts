/** Under which customers look for a store. */
export const CATEGORIAS = {
  lanchonete: 'Lanchonete',
  restaurante: 'Restaurante',
  padaria: 'Padaria',
  mercado: 'Mercado',
  bebidas: 'Adega e bebidas',
  servicos: 'Serviços',
} as const;
export type Categoria = keyof typeof CATEGORIAS;

/**
 * Own keys alone count: "bebidas" passes, while "toString", which the object merely inherits, does
 * not.
 */
export const ehCategoria = (escrita: string): escrita is Categoria => Object.hasOwn(CATEGORIAS, escrita);
