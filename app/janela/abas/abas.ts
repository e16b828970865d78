export type IdDaAba = 'inicio' | 'pdv' | 'vitrine' | 'whatsapp' | 'encarte' | 'loja' | 'config';

interface Aba {
  rotulo: string;
  /** Without the variation selector, which would make Windows draw its coloured emoji. */
  icone: string;
  /** The page folder whose `ponte.ts` the tab's page receives. */
  ponte?: string;
  /** One of the program's own pages, which draws the data of the account. */
  arquivo?: string;
  /** Its page has nothing to do while another tab is in front, and may be slowed down. */
  descansa?: boolean;
}

export const ABAS: Readonly<Record<IdDaAba, Aba>> = {
  inicio: { rotulo: 'Meus programas', icone: '✨', ponte: 'inicio', descansa: true },
  pdv: { rotulo: 'NuvraPDV', icone: '🧾' },
  vitrine: { rotulo: 'Vitrine', icone: '🛍', ponte: 'vitrine' },
  whatsapp: { rotulo: 'WhatsApp', icone: '💬', arquivo: 'em-preparo' },
  encarte: { rotulo: 'Encarte', icone: '🏷' },
  loja: { rotulo: 'Ver loja', icone: '👀', descansa: true },
  config: { rotulo: 'Configurações', icone: '⚙', arquivo: 'em-preparo', descansa: true },
};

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
