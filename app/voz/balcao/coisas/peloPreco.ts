import { valorFalado } from '../../../lingua/valor.ts';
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

const AO_LADO = /^ (?:(?:que )?(?:de|a|por|eh|custa) )?((?:\S+ ){1,5}?(?:reais|real))\b/;

/** "Um fone de quinze reais", of which the price was read as no part of its name. */
export function peloPrecoAoLado(
  termo: string,
  normal: string,
  aVenda: readonly BotCatalogItem[],
): BotCatalogItem | undefined {
  const lugar = termo === '' ? -1 : normal.indexOf(termo);
  const [, dito = ''] = lugar < 0 ? [] : (AO_LADO.exec(normal.slice(lugar + termo.length)) ?? []);
  const reais = dito === '' ? null : valorFalado(dito);
  return reais ? peloPreco(`${termo} de ${String(reais).replace('.', ',')} reais`, aVenda) : undefined;
}
