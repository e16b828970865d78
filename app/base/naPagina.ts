type Json =
  string | number | boolean | null | undefined | readonly Json[] | { readonly [chave: string]: Json };

/**
 * The text that runs `funcao` inside a page that is not ours. The function must stand on its own: it travels
 * as text, so nothing outside its body exists there. Arguments travel as JSON and can never become code.
 */
export const paraAPagina = <A extends readonly Json[]>(funcao: (...args: A) => unknown, ...args: A): string =>
  `(${funcao})(${args.map(emTexto).join(', ')})`;

/** For several functions that share what `apoio` makes: it travels along, and comes as their first argument. */
export const paraAPaginaCom = <Apoio, A extends readonly Json[]>(
  apoio: () => Apoio,
  funcao: (apoio: Apoio, ...args: A) => unknown,
  ...args: A
): string => `(${funcao})(${[`(${apoio})()`, ...args.map(emTexto)].join(', ')})`;

const emTexto = (valor: Json): string => JSON.stringify(valor) ?? 'undefined';
