import { parse } from 'node:path/win32';

/** What Windows takes for a device whatever its ending: "nul.txt" saves into nothing. */
const APARELHO = /^(con|prn|aux|nul|com\d|lpt\d)(?=\.|$)/i;

/** A file name to propose for saving. It came with the message, so it is whatever the sender wanted it to be. */
export function nomeParaSalvar(...nomes: string[]): string {
  return nomes.map(limpar).find((nome) => nome !== '') ?? 'arquivo';
}

function limpar(nome: string): string {
  const { name, ext } = parse(nome);
  return (
    (name.slice(0, 100) + ext.slice(0, 20))
      // Beside what Windows refuses: marks that turn the writing around, and show "fotogpj.exe" as a picture.
      .replace(/[\p{Cc}\p{Bidi_Control}<>:"|?*]/gu, '')
      .replace(/[. ]+$/, '')
      .trimStart()
      .replace(APARELHO, '_$&')
  );
}
