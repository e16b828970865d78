type Json =
  string | number | boolean | null | undefined | readonly Json[] | { readonly [chave: string]: Json };

/**
 * The text that runs `funcao` inside a page that is not ours. The function must stand on its own: it travels
 * as text, so nothing outside its body exists there. Arguments travel as JSON and can never become code.
 */
export function paraAPagina<A extends readonly Json[]>(funcao: (...args: A) => unknown, ...args: A): string {
  return `(${funcao})(${args.map((valor) => JSON.stringify(valor) ?? 'undefined').join(', ')})`;
}
