import type { Quantia } from '../../lingua/quantia.ts';
import { contar } from '../../produtos/lerPedido/quantas.ts';
import type { BotCatalogItem } from '../../produtos/tipos.ts';
import type { Prateleira } from './prateleira.ts';

/** How many of which products somebody at the till means. */
interface Quantos {
  achados: readonly BotCatalogItem[];
  /** Pieces, kilos or metres. */
  quantidade: number;
  /** `peso`: nobody has said how much of what the scales sell. `certo`: it was reckoned, and not said. */
  falta?: 'peso' | 'certo';
}

const EM_PACOTES = /\b(?:pacot\w+|pct|caix\w+|cx|fardos?|cartelas?|sac\w+|kits?)\b/i;
const POR_METRO = /\b(?:metros?|mts?|m[23])\b/i;
/** "VIES MT", and no "BARBANTE 100 MT". */
export const cortaSe = ({ nome }: BotCatalogItem): boolean => /(?<!\d\s*)\b(?:metro|mt)$/i.test(nome);

/** Null for half of something that is sold whole. */
export function quantos(
  quantia: Quantia | null,
  achados: readonly BotCatalogItem[],
  { porId }: Pick<Prateleira, 'porId'>,
  dita = '',
): Quantos | null {
  const pesados = achados.filter(({ id }) => porId.get(id)?.vendido_por_peso);
  if (pesados.length > 0 && (pesados.length === achados.length || quantia?.medida === 'quilos'))
    return pesar(quantia, pesados);
  // "Seis pães de queijo", sold by the piece and by the kilo.
  const avulsos = achados.filter((um) => !pesados.includes(um));
  if (pesados.length > 0 && quantia?.contada && avulsos.length > 0)
    return quantos(quantia, avulsos, { porId }, dita);
  if (quantia?.medida === 'metros') {
    const cortados = achados.filter(({ nome }) => POR_METRO.test(nome));
    if (cortados.length > 0) return { achados: cortados, quantidade: quantia.valor };
  }
  // "Meio de renda".
  if (quantia?.medida === 'unidades' && !Number.isInteger(quantia.valor) && achados.every(cortaSe))
    return { achados, quantidade: quantia.valor };
  const contados = contar(quantia, achados);
  if (!contados || contados.pesar) return null;
  // "Dez pacotes de guardanapo" are no ten napkins.
  if (contados.palpite && quantia?.medida === 'unidades' && EM_PACOTES.test(dita))
    return { achados, quantidade: quantia.valor };
  return {
    achados: contados.achados,
    quantidade: contados.quantidade,
    ...(contados.palpite && { falta: 'certo' }),
  };
}

/** In grams, as people ask for weights. */
const REDONDO = 50;

function pesar(quantia: Quantia | null, achados: readonly BotCatalogItem[]): Quantos {
  const { valor = 1, medida = 'unidades' } = quantia ?? {};
  if (medida === 'quilos' || (medida === 'unidades' && !Number.isInteger(valor)))
    return { achados, quantidade: valor };
  const [unico, outro] = achados;
  if (medida === 'reais' && unico && !outro && unico.preco > 0) {
    const quantidade = Math.round((valor / unico.preco) * 1000) / 1000;
    // "Vinte e um reais de amêndoa", at 84 a kilo, is the quarter of a kilo that was meant.
    const gramas = (valor / unico.preco) * 1000;
    const redondo = Math.abs(gramas - Math.round(gramas / REDONDO) * REDONDO) < 0.01;
    return { achados, quantidade, ...(!redondo && { falta: 'certo' }) };
  }
  // Ten loaves are no ten kilos.
  return { achados, quantidade: 1, falta: 'peso' };
}
