import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { dizONumero } from './contas.ts';

const COM_PRECO = /^(.+?) (?:de|a) (\d+(?:,\d+)?)( reais)?$/;

/** "O crepe de vinte", of which no name tells a size of twenty: the only one that costs so much. */
export function peloPreco(termo: string, aVenda: readonly BotCatalogItem[]): BotCatalogItem | undefined {
  const [, nome, escrito = '', reais] = COM_PRECO.exec(termo) ?? [];
  if (!nome) return undefined;
  const procurar = abrirProcura(aVenda);
  const { como, achados } = procurar(nome);
  const valor = Number(escrito.replace(',', '.'));
  const chamados = como === 'certo' ? [...new Set([...achados, ...procurar.daEspecie(nome)])] : [];
  if (!reais && chamados.some((um) => dizONumero(um, valor))) return undefined;
  const [unico, outro] = chamados.filter(({ preco }) => preco === valor);
  return outro ? undefined : unico;
}
