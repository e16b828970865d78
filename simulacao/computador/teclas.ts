/** "CmdOrCtrl+Shift+X" and "Shift+Control+x" are the same keys. */
export function mesmaTecla(uma: string | undefined, outra: string): boolean {
  // An absent accelerator matches nothing.
  return uma !== undefined && normal(uma) === normal(outra);
}

/**
 * Sorting makes the order irrelevant: both spellings in the example above become
 * "control+shift+x".
 */
const normal = (teclas: string): string =>
  teclas
    .toLowerCase()
    .split('+')
    .map((tecla) => (/^(ctrl|commandorcontrol|cmdorctrl)$/.test(tecla) ? 'control' : tecla))
    .sort()
    .join('+');
