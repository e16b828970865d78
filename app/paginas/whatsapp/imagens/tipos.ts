/**
 * What the page itself draws or plays. The type is the word of whoever sent the file, and a drawing or a document
 * that carries scripts must never be opened here: everything else is only saved.
 */
const ABREM_AQUI = {
  imagem: ['image/jpeg', 'image/png', 'image/webp', 'image/gif', 'image/bmp', 'image/avif'],
  audio: ['audio/ogg', 'audio/mpeg', 'audio/mp4', 'audio/aac', 'audio/amr', 'audio/wav', 'audio/webm'],
  video: ['video/mp4', 'video/3gpp', 'video/webm', 'video/quicktime'],
} as const;

export type TipoQueAbre = keyof typeof ABREM_AQUI;

/** The type to open the file as; null when it is not of that kind. */
export function abreComo(tipo: TipoQueAbre, mime: string): string | null {
  const limpo = mime.split(';', 1)[0]?.trim().toLowerCase() ?? '';
  if (limpo === 'image/jpg') return tipo === 'imagem' ? 'image/jpeg' : null;
  return (ABREM_AQUI[tipo] as readonly string[]).includes(limpo) ? limpo : null;
}
