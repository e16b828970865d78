import { ehNumero, type Frase, LIGAM } from '../../../lingua/desfechos/medidas.ts';
import { unidadeDe } from '../../unidades.ts';
import type { NoBalcao } from '../decidir.ts';
import type { Duvida } from '../naVenda/venda.ts';
import { type Ordem, perguntarQual } from '../ordem.ts';
import { dizONumero } from './contas.ts';
import { ditosDeCada } from './indice.ts';

/** Who says little means what little he says; in a longer sentence one word may be there by chance. */
const CURTA = 4;
/** So many goods with a word in common say nothing. */
const CABEM = 6;

/**
 * "Uma barra", "dez sacos de cinco", "trocar o óleo", in which nothing was read as goods: those whose names hold most of the
 * words, as a question.
 */
export function peloQueSeDisse({ normais, classes, numeros }: Frase, { prateleira }: NoBalcao): Ordem | null {
  const nomeiam = normais.filter(
    (uma, i) => /^[a-z]{3}/.test(uma) && !LIGAM.test(classes[i] ?? '') && !ehNumero(uma),
  );
  const deCada = ditosDeCada([...nomeiam, ...numeros.map(String)], prateleira.aVenda);
  const mais = Math.max(0, ...deCada.values());
  const produtos = [...deCada]
    .filter(([, quantos]) => quantos === mais)
    .flatMap(([id]) => prateleira.porId.get(id) ?? []);
  const [unico, outro] = produtos;
  if (!unico || produtos.length > CABEM || mais < (normais.length > CURTA ? 2 : 1)) return null;
  const duvida: Duvida = {
    // "O de vinte" names nothing else.
    termo: nomeiam.join(' ') || normais.join(' ').replace(/^[oa]s? /, ''),
    quantidade:
      numeros.find((um) => Number.isInteger(um) && produtos.every((produto) => !dizONumero(produto, um))) ??
      1,
    unidade: outro ? null : unidadeDe(unico),
    palpite: !outro,
    opcoes: produtos.map(({ id, nome, preco }) => ({ produto: id, nome, preco })),
  };
  return {
    ...{ acoes: [], falas: [perguntarQual(duvida)] },
    pergunta: { tipo: 'qual', duvidas: [duvida], depois: [] },
  };
}
