import { parecem, simples } from '../../../lingua/desfechos/medidas.ts';
import type { Quantia } from '../../../lingua/quantia.ts';
import { contar } from '../../../produtos/lerPedido/quantas.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { ehCombustivel, emQualquerMedida, semMigalhas, unidadeDe } from '../../unidades.ts';
import { dizONumero } from './contas.ts';
import type { Prateleira } from './prateleira.ts';

/** How many of which products somebody at the till means. */
interface Quantos {
  achados: readonly BotCatalogItem[];
  /** Pieces, or what it is sold in. */
  quantidade: number;
  /** `peso`: nobody has said how much of what is weighed or cut. `certo`: it was reckoned, and not said. */
  falta?: 'peso' | 'certo';
}

const EM_PACOTES = /\b(?:pacot\w+|pct|caix\w+|cx|fardos?|cartelas?|sac\w+|kits?)\b/i;

/** Null for half of something that is sold whole. */
export function quantos(
  quantia: Quantia | null,
  achados: readonly BotCatalogItem[],
  { porId }: Pick<Prateleira, 'porId'>,
  dita = '',
): Quantos | null {
  const medidaDe = ({ id }: BotCatalogItem) => {
    const produto = porId.get(id);
    return produto && unidadeDe(produto)?.medida;
  };
  const medidos = achados.filter(medidaDe);
  const emOutra = ({ id }: BotCatalogItem) => {
    const produto = porId.get(id);
    return (
      /^(?:metros|litros)$/.test(quantia?.medida ?? '') && produto !== undefined && emQualquerMedida(produto)
    );
  };
  const daMedida = medidos.filter((um) => medidaDe(um) === quantia?.medida);
  const doJeitoDito = daMedida.length > 0 ? daMedida : medidos.filter(emOutra);
  if (quantia && quantia.medida !== 'unidades' && doJeitoDito.length > 0)
    return { achados: doJeitoDito, quantidade: quantia.valor };
  // "Doze reais de carvão", sold in sacks and by the kilo.
  if (quantia?.medida === 'reais' && medidos.length > 0 && medidos.length < achados.length)
    return medir(quantia, medidos, true);
  // "Duas horas e meia de mão de obra", of which some is sold by the job.
  if (quantia?.medida === 'unidades' && !Number.isInteger(quantia.valor) && medidos.length > 0)
    return { achados: medidos, quantidade: quantia.valor };
  // "Seis pães de queijo", sold by the piece and by the kilo.
  const avulsos = achados.filter((um) => !medidos.includes(um));
  if (medidos.length > 0 && quantia?.contada && avulsos.length > 0)
    return quantos(quantia, avulsos, { porId }, dita);
  if (medidos.length > 0 && avulsos.length === 0)
    return medir(
      quantia,
      achados,
      achados.some((um) => medidaDe(um) === 'quilos'),
    );
  const pagos = quantia?.medida === 'reais' ? peloDinheiro(quantia.valor, achados) : null;
  if (pagos) return pagos;
  const contados = contar(quantia, achados);
  if (!contados || contados.pesar) return null;
  // "Dez pacotes de guardanapo" are no ten napkins.
  if (contados.palpite && quantia?.medida === 'unidades' && EM_PACOTES.test(dita))
    return { achados, quantidade: quantia.valor };
  const dentro = quantia?.medida === 'unidades' && contados.achados.every((um) => contem(um, dita));
  return {
    achados: contados.achados,
    quantidade: contados.quantidade,
    ...((contados.palpite || dentro) && { falta: 'certo' }),
  };
}

/**
 * "Vinte reais de recarga" is the one that costs so much, or is called so, and "dezesseis reais de rosa", of roses at eight,
 * are two. Null where it comes out even for none of them, or for several.
 */
function peloDinheiro(reais: number, achados: readonly BotCatalogItem[]): Quantos | null {
  const custam = achados.filter(({ preco }) => preco === reais);
  const [um, outro] = custam.length > 0 ? custam : achados.filter((produto) => dizONumero(produto, reais));
  if (um && !outro) return { achados: [um], quantidade: 1 };
  const justos = achados.filter(({ preco }) => preco > 0 && saiExato(reais / preco));
  const [justo, maisUm] = justos;
  return justo && !maisUm ? { achados: justos, quantidade: Math.round(reais / justo.preco) } : null;
}

const saiExato = (vezes: number): boolean => vezes >= 1 && Math.abs(vezes - Math.round(vezes)) < 1e-6;

/** "Uma resma" is not yet the "CX C/10 RESMAS" that is sold. */
function contem({ nome }: BotCatalogItem, dita: string): boolean {
  const [, dentro = ''] = /\b(?:com|c\/) ?\d+ ([a-z]{4,})/.exec(simples(nome)) ?? [];
  const [, primeira = ''] = /^(?:\S+ )?([a-z]{4,})/.exec(simples(dita)) ?? [];
  return dentro !== '' && primeira !== '' && parecem(dentro, primeira);
}

/** In grams, as people ask for weights. */
const REDONDO = 50;

/** Of what is weighed, cut or poured. */
function medir(quantia: Quantia | null, achados: readonly BotCatalogItem[], emQuilos: boolean): Quantos {
  const { valor = 1, medida = 'unidades' } = quantia ?? {};
  // Ten loaves are no ten kilos, and three of cloth are three metres.
  if (quantia && medida === 'unidades' && (!emQuilos || !Number.isInteger(valor)))
    return { achados, quantidade: valor };
  const [unico, outro] = achados;
  if (medida === 'reais' && unico && !outro && unico.preco > 0) {
    const quantidade = semMigalhas(valor / unico.preco);
    // "Vinte e um reais de amêndoa", at 84 a kilo, is the quarter of a kilo that was meant.
    const gramas = (valor / unico.preco) * 1000;
    const redondo = ehCombustivel(unico) || Math.abs(gramas - Math.round(gramas / REDONDO) * REDONDO) < 0.01;
    return { achados, quantidade, ...(!redondo && { falta: 'certo' }) };
  }
  return { achados, quantidade: 1, falta: 'peso' };
}
