/*
 * Turns an untyped request body into a complete product. Missing optional fields get defaults
 * instead of being refused or filled in from an earlier copy; only a missing code or name stops
 * it, with a 422.
 */
import { Recusa } from '../fabricante/recusa.ts';
import type { Corpo } from '../fabricante/rotas.ts';
import type { Produto } from './livro.ts';

/**
 * Text that is no number becomes 0, since NaN is falsy.
 */
const numero = (valor: unknown): number => Number(valor) || 0;
const escrito = (valor: unknown): string => (typeof valor === 'string' ? valor.trim() : '');

/** A product as it is stored: whole, so that whoever sends half of it loses the other half. */
export function lerProduto(corpo: Corpo): Produto {
  // A code sent as a number, such as 789, is no string for `escrito`, so the second half turns it
  // into "789".
  const codigo = escrito(corpo.codigo) || String(corpo.codigo ?? '');
  const nome = escrito(corpo.nome);
  if (!codigo || !nome) throw new Recusa(422, 'o produto precisa de código e nome');
  const { codigos_extras, unidades_por_caixa } = corpo;
  return {
    codigo,
    nome,
    preco: numero(corpo.preco),
    estoque: numero(corpo.estoque),
    figura: escrito(corpo.figura) || '📦',
    custo: numero(corpo.custo),
    vendido_por_peso: corpo.vendido_por_peso === true,
    unidade: escrito(corpo.unidade) || 'UN',
    categoria: escrito(corpo.categoria) || 'Geral',
    imagem_url: escrito(corpo.imagem_url),
    ncm: escrito(corpo.ncm),
    cfop: escrito(corpo.cfop),
    csosn: escrito(corpo.csosn),
    autoatendimento: corpo.autoatendimento === true,
    codigos_extras: Array.isArray(codigos_extras) ? codigos_extras.map(String) : [],
    unidades_por_caixa: numero(unidades_por_caixa) || null,
    acrescimo_cartao: numero(corpo.acrescimo_cartao),
    solto_de: escrito(corpo.solto_de),
    solto_por_pacote: numero(corpo.solto_por_pacote),
  };
}
