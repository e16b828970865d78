import type { IdDaAba } from './abas.ts';

/** "barra" is the tab bar; null any page outside the tabs. */
export type QuemPede = IdDaAba | 'barra' | null;

type Tipo = 'audio' | 'video';

const DE_TODAS = new Set(['notifications', 'mediaKeySystem', 'geolocation', 'clipboard-sanitized-write']);

const GRAVAM: Record<Tipo, readonly QuemPede[]> = {
  // Spoken commands, the shop's own order ring, voice messages.
  audio: ['barra', 'vitrine', 'whatsapp'],
  // The barcode reader, photos for customers.
  video: ['pdv', 'whatsapp'],
};

/** The panel records clips. This only lets it ask: the handler for screen captures then judges its address. */
const DA_TELA: readonly QuemPede[] = ['vitrine', 'encarte'];

interface PedidoDePermissao {
  aba: QuemPede;
  permissao: string;
  /** The kinds of a "media" request; Electron leaves a kind that it does not know empty. */
  tipos?: readonly (Tipo | '')[] | undefined;
}

/**
 * Reading the clipboard is refused like all that is not listed: a page that reads what the shopkeeper copied takes
 * passwords and PIX keys with it.
 */
export function podePermitir({ aba, permissao, tipos = [] }: PedidoDePermissao): boolean {
  if (permissao === 'display-capture') return DA_TELA.includes(aba);
  if (permissao !== 'media') return DE_TODAS.has(permissao);
  // One kind at a time: a request that does not say what it wants could open the camera with the microphone.
  const [tipo, ...outros] = new Set(tipos.filter((nome) => nome !== ''));
  return tipo !== undefined && outros.length === 0 && GRAVAM[tipo].includes(aba);
}
