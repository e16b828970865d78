/** How PowerShell reads a script, as far as what comes out of it hangs on that. */

/** Names in lower case: PowerShell does not tell cases apart. */
export type Variaveis = Map<string, string>;

/** A text in double quotes: variables give their values, and a backtick keeps the next character as it is. */
export function expandir(texto: string, variaveis: Variaveis): string {
  return texto.replace(/`(.)|\$\(|\$(\w+)/gs, (trecho, literal?: string, nome?: string) => {
    if (trecho === '$(') throw new Error('the simulated PowerShell runs no $(…) inside a text');
    return literal ?? variaveis.get(nome?.toLowerCase() ?? '') ?? '';
  });
}

/** The script's here-string as it reaches whoever gets it. */
export function hereString(script: string, variaveis: Variaveis): string {
  const [, aspas, texto = ''] = /@(["'])\r?\n(.*?)\r?\n\1@/s.exec(script) ?? [];
  return aspas === '"' ? expandir(texto, variaveis) : texto;
}

/** The body of the `catch` into which an error at `posicao` falls. */
export function apanhador(script: string, posicao: number): string | undefined {
  const codigo = semTextos(script);
  let achado: string | undefined;
  for (const { index } of codigo.matchAll(/\btry\s*\{/g)) {
    const fim = fimDoBloco(codigo, index);
    const abertura = /^\s*catch\s*\{/.exec(codigo.slice(fim))?.[0];
    // A later block that still holds the position is an inner one.
    if (abertura && index < posicao && posicao < fim)
      achado = script.slice(fim + abertura.length, fimDoBloco(codigo, fim) - 1);
  }
  return achado;
}

/** Texts and comments blanked out, every other character in its place. */
const semTextos = (script: string): string =>
  script.replace(/@(["'])\r?\n.*?\r?\n\1@|"(?:`.|[^"`])*"|'[^']*'|#[^\n]*/gs, (trecho) =>
    ' '.repeat(trecho.length),
  );

/** Where the next block from `inicio` on is closed. */
export function fimDoBloco(codigo: string, inicio: number): number {
  let fundo = 0;
  for (const { 0: chave, index } of codigo.slice(inicio).matchAll(/[{}]/g)) {
    fundo += chave === '{' ? 1 : -1;
    if (fundo === 0) return inicio + index + 1;
  }
  throw new Error("Missing closing '}' in statement block or type definition.");
}
