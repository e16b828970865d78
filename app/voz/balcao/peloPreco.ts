import { numeroEm } from '../../lingua/numeros.ts';
import type { Procura } from '../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../produtos/tipos.ts';
import { comAlgarismos } from './algarismos.ts';

const DE_QUANTO = /^(.+) de (\S+(?: e \S+)*)(?: reais)?$/;

/** "O filé de cento e dezoito": the one of that kind that costs so much. */
export function peloPreco(termo: string, procurar: Procura<BotCatalogItem>): BotCatalogItem | null {
  const [, especie = '', dito = ''] = DE_QUANTO.exec(termo) ?? [];
  const palavras = dito.split(' ');
  const lido = numeroEm(palavras, 0);
  if (!lido || lido.palavras < palavras.length) return null;
  const { como, achados } = procurar(comAlgarismos(especie));
  const [um, outro] = como === 'nada' ? [] : achados.filter(({ preco }) => preco === lido.valor);
  return um && !outro ? um : null;
}
