/*
 * Sets up a shop for tests of the voice code and writes actions in shorthand, so that an expected
 * result fits in a short string. The goods become a catalogue and then a shelf, and everything
 * that the shop returns works on that one shelf. Phrases are therefore read with the same products
 * that the sale and the actions refer to.
 */
import assert from 'node:assert/strict';
import { type Frase, lerFrase } from '../lingua/desfechos/medidas.ts';
import { separarPalavras } from '../lingua/marcador/palavras.ts';
import { criarPrateleira } from './balcao/coisas/prateleira.ts';
import type { NoBalcao } from './balcao/decidir.ts';
import { noBalcao } from './balcao/lembrado.ts';
import type { Ordem } from './balcao/ordem.ts';
import { catalogoDoCaixa } from './catalogoDoCaixa.ts';
import type { VoiceAction } from './maos/tipos.ts';
import type { TillProduct } from './tipos.ts';

/** For tests: a shop with these goods, and what stands in its sale. */
export function abrirLojaDeProva(...produtos: Parameters<typeof catalogoDoCaixa>) {
  const prateleira = criarPrateleira()(catalogoDoCaixa(...produtos));
  // Finds a product by its exact name. A misspelt name fails the test at once with that name as
  // the message, instead of passing undefined on.
  const chamado = (nome: string): TillProduct => {
    const produto = prateleira.produtos.find((um) => um.nome === nome);
    assert.ok(produto, nome);
    return produto;
  };
  return {
    chamado,
    ler: (dita: string): Frase => lerFrase(separarPalavras(dita), prateleira.palavras),
    // Each line takes its id from the shelf, so a sale can hold only goods with which the shop was
    // opened.
    vendendo: (...linhas: (readonly [quantidade: number, nome: string])[]): NoBalcao =>
      noBalcao(
        prateleira,
        linhas.map(([quantidade, nome]) => ({ id: chamado(nome).id, nome, quantidade })),
      ),
    por: (quantidade: number, nome: string): VoiceAction => ({
      ...{ tipo: 'colocar', quantidade, produto: chamado(nome) },
    }),
  };
}

export function emCurto(acao: VoiceAction): string {
  switch (acao.tipo) {
    case 'colocar':
      return `+${acao.quantidade} ${acao.produto.nome}`;
    case 'tirar':
      // A null quantity, which stands for all of it, is written as "*".
      return `-${acao.quantidade ?? '*'} ${acao.produto.nome}`;
    case 'trocar':
      return `${acao.sai.nome} > ${acao.entra.nome}`;
    case 'cobrar':
      // "cobrar pix 50" has both parts. Without a method the space after "cobrar" remains, and
      // expected strings have to include it.
      return `cobrar ${acao.forma ?? ''}${acao.recebido === null ? '' : ` ${acao.recebido}`}`;
    case 'abrir_caixa':
      return `abrir ${acao.valor}`;
    case 'orcamento':
      return `dá ${acao.total}`;
    case 'total':
      return acao.por > 1 ? `total por ${acao.por}` : 'total';
    case 'ficaria':
      // Changes within one way are joined by spaces and the ways by "ou". Only a gain needs its
      // sign added, since a negative number brings its own.
      return acao.jeitos
        .map((mudam) => mudam.map(({ muda, nome }) => `${muda > 0 ? '+' : ''}${muda} ${nome}`).join(' '))
        .join(' ou ');
    default:
      return acao.tipo;
  }
}

/** What is done at once, and what a yes would bring about. */
export const emResumo = ({ acoes, pergunta }: Ordem): string =>
  [...acoes, ...(pergunta?.tipo === 'certo' ? pergunta.acoes : [])].map(emCurto).join(' | ');
