const PREFIXO_VITRINE = 'acao-produto-na-vitrine-';
const PREFIXO_CAIXA = 'acao-produto-no-caixa-';

/** A product that its page has just saved, and the other program into which it is to go. */
export interface ProductSentinel {
  destino: 'vitrine' | 'caixa';
  /** Its code in the till, or its id on the web store: whichever the product comes from. */
  id: string;
}

const MAIOR_ID = 64;

/** Reads what a page ordered by navigating to a file name. Null when it names no product. */
export function produtoDaSentinela(ordem: string): ProductSentinel | null {
  for (const [prefixo, destino] of [
    [PREFIXO_VITRINE, 'vitrine'],
    [PREFIXO_CAIXA, 'caixa'],
  ] as const) {
    if (!ordem.startsWith(prefixo)) continue;
    const id = decodificar(ordem.slice(prefixo.length)).trim();
    return id && id.length <= MAIOR_ID ? { destino, id } : null;
  }
  return null;
}

function decodificar(texto: string): string {
  try {
    return decodeURIComponent(texto);
  } catch {
    return '';
  }
}
