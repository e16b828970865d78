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

const POR_METRO = /\b(?:metros?|mts?|m3)\b/i;

/** Null for half of something that is sold whole. */
export function quantos(
  quantia: Quantia | null,
  achados: readonly BotCatalogItem[],
  { porId }: Pick<Prateleira, 'porId'>,
): Quantos | null {
  const pesados = achados.filter(({ id }) => porId.get(id)?.vendido_por_peso);
  if (pesados.length > 0 && (pesados.length === achados.length || quantia?.medida === 'quilos'))
    return pesar(quantia, pesados);
  if (quantia?.medida === 'metros') {
    const cortados = achados.filter(({ nome }) => POR_METRO.test(nome));
    if (cortados.length > 0) return { achados: cortados, quantidade: quantia.valor };
  }
  const contados = contar(quantia, achados);
  return (
    contados && {
      achados: contados.achados,
      quantidade: contados.quantidade,
      ...(contados.palpite && { falta: 'certo' }),
    }
  );
}

function pesar(quantia: Quantia | null, achados: readonly BotCatalogItem[]): Quantos {
  const { valor = 1, medida = 'unidades' } = quantia ?? {};
  if (medida === 'quilos' || (medida === 'unidades' && !Number.isInteger(valor)))
    return { achados, quantidade: valor };
  const [unico, outro] = achados;
  if (medida === 'reais' && unico && !outro && unico.preco > 0)
    return { achados, quantidade: Math.round((valor / unico.preco) * 1000) / 1000, falta: 'certo' };
  // Ten loaves are no ten kilos.
  return { achados, quantidade: 1, falta: 'peso' };
}
