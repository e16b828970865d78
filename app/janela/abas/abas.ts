/**
 * The tabs as the bar shows them, from left to right. The icons go without the variation selector, which would make
 * Windows colour them.
 */
export const ABAS = {
  inicio: { rotulo: 'Meus programas', icone: '✨' },
  pdv: { rotulo: 'NuvraPDV', icone: '🧾' },
  os: { rotulo: 'Nuvra OS Assistência', icone: '🛠' },
  vitrine: { rotulo: 'Vitrine', icone: '🛍' },
  loja: { rotulo: 'Ver loja', icone: '👀' },
  config: { rotulo: 'Configurações', icone: '⚙' },
  whatsapp: { rotulo: 'WhatsApp', icone: '💬' },
  encarte: { rotulo: 'Encarte', icone: '🏷' },
} as const;

export type IdDaAba = keyof typeof ABAS;

export const ehAba = (id: string): id is IdDaAba => Object.hasOwn(ABAS, id);

/** The panel's help needs the panel's page, so it is a place in the Vitrine and no tab of its own. */
export const ATALHO_DA_AJUDA = 'ajuda';

interface Lembrada {
  ultimaAba?: string | undefined;
  versaoVista?: string | undefined;
  versaoAtual?: string;
}

/** The start page comes first once per version, which is when it has news; then the tab that was left open. */
export function abaInicial({ ultimaAba = '', versaoVista, versaoAtual }: Lembrada): IdDaAba {
  if (versaoAtual && versaoVista !== versaoAtual) return 'inicio';
  return ehAba(ultimaAba) ? ultimaAba : 'vitrine';
}

/** The bar page's stylesheet draws itself exactly this high. */
const ALTURA_DA_BARRA = 44;

export function medidas(largura: number, altura: number) {
  return {
    barra: { x: 0, y: 0, width: largura, height: ALTURA_DA_BARRA },
    // While a window is restored, Windows may report it lower than the bar, and a view never comes back from a
    // negative height.
    conteudo: {
      x: 0,
      y: ALTURA_DA_BARRA,
      width: largura,
      height: Math.max(0, altura - ALTURA_DA_BARRA),
    },
  };
}
