import { abrirProcura } from '../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../produtos/tipos.ts';

const COM_PRECO = /^(.+?) (?:de|a) (\d+(?:,\d+)?)( reais)?$/;

/** "O crepe de vinte", of which no name tells a size of twenty: the only one that costs so much. */
export function peloPreco(termo: string, aVenda: readonly BotCatalogItem[]): BotCatalogItem | undefined {
  const [, nome = '', valor = '', reais] = COM_PRECO.exec(termo) ?? [];
  const procurar = abrirProcura(aVenda);
  if (nome === '' || procurar(nome).como !== 'certo') return undefined;
  const chamados = new Set([...procurar(nome).achados, ...procurar.daEspecie(nome)]);
  const medida = new RegExp(`(?<!\\d)${valor}(?!\\d)`);
  if (!reais && [...chamados].some((um) => medida.test(um.nome))) return undefined;
  const [unico, outro] = [...chamados].filter(({ preco }) => preco === Number(valor.replace(',', '.')));
  return outro ? undefined : unico;
}
