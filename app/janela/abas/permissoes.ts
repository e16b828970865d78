/** The microphone, the camera, and a clip of the screen with the sound that the program plays. */
export type Gravacao = 'audio' | 'video' | 'tela';

const DE_TODAS = new Set(['notifications', 'mediaKeySystem', 'geolocation', 'clipboard-sanitized-write']);

interface Pergunta {
  /** What the pages of the asking tab may record. */
  grava: readonly Gravacao[];
  /** The asking page is the tab's own: a foreign one in the same tab records nothing. */
  emCasa: boolean;
  permissao: string;
  /** The kinds of a "media" request; Electron leaves a kind that it does not know empty. */
  tipos?: readonly ('audio' | 'video' | '')[] | undefined;
}

/**
 * Reading the clipboard is refused like all that is not listed: a page that reads what the shopkeeper copied takes
 * passwords and PIX keys with it.
 */
export function podePermitir({ grava, emCasa, permissao, tipos = [] }: Pergunta): boolean {
  // This only lets a page ask: the handler for screen captures then judges its address.
  if (permissao === 'display-capture') return emCasa && grava.includes('tela');
  if (permissao !== 'media') return DE_TODAS.has(permissao);
  // One kind at a time: a request that does not say what it wants could open the camera with the microphone.
  const [tipo, ...outros] = new Set(tipos.filter((nome) => nome !== ''));
  return emCasa && tipo !== undefined && outros.length === 0 && grava.includes(tipo);
}
