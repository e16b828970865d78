/*
 * Checks the functions that offer other readings of an order already understood. A phrase is split
 * into words and read against the shelf, then handed over with a hand-built order and the sale,
 * and the proposals come back as orders that are shortened to text for comparing. Both tests share
 * one shelf and one sale of four tyres, so changing either shifts the expected numbers.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { lerFrase } from '../../lingua/desfechos/medidas.ts';
import { separarPalavras } from '../../lingua/marcador/palavras.ts';
import { catalogoDoCaixa } from '../catalogoDoCaixa.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import type { NoBalcao } from './decidir.ts';
import { noFiado } from './doDinheiro.ts';
import { noLugarDaLinha } from './noLugar.ts';
import type { Ordem } from './ordem.ts';
import { contadosDoOutroJeito, soOQueFalta, tantasQuantasHa, trocaContada } from './outrasContas.ts';
import { criarPrateleira } from './prateleira.ts';
import { quantoFica } from './quantoFica.ts';

const prateleira = criarPrateleira()(
  catalogoDoCaixa(
    ['PNEU 175', 300],
    ['BALANCEAMENTO', 20],
    ['BICO', 5],
    ['CARTAO 1000', 90],
    ['KIT PNEU', 900],
  ),
);
/**
 * Fails with the name itself when the shelf has no such product, so a misspelt case stops here and
 * not further on.
 */
const chamado = (nome: string) => {
  const produto = prateleira.produtos.find((um) => um.nome === nome);
  assert.ok(produto, nome);
  return produto;
};
const por = (quantidade: number, nome: string): VoiceAction => ({
  ...{ tipo: 'colocar', quantidade, produto: chamado(nome) },
});
const pneu = { ...chamado('PNEU 175'), quantidade: 4 };
/**
 * With nothing in entraram, tantasQuantasHa falls back to the last line of the sale, the four
 * tyres.
 */
const balcao: NoBalcao = { prateleira, linhas: [pneu], entraram: [], perguntados: [] };

/**
 * A star stands for a null quantity, the whole line; types without a branch here show only their
 * name, so their other fields are not compared.
 */
const emCurto = (acao: VoiceAction): string => {
  if (acao.tipo === 'colocar') return `+${acao.quantidade} ${acao.produto.nome}`;
  if (acao.tipo === 'tirar') return `-${acao.quantidade ?? '*'} ${acao.produto.nome}`;
  return acao.tipo === 'orcamento' ? `dá ${acao.total}` : acao.tipo;
};

it('takes what was understood in the other numbers and places that a sale of four tyres makes likely', () => {
  const troca: VoiceAction = { tipo: 'trocar', sai: pneu, entra: chamado('KIT PNEU') };
  // "Leva o kit" swaps four tyres for one kit, since no number was said; "nos pneus" drops the
  // tyre, already in the sale, and keeps the balancing.
  for (const [dita, acoes, esperado] of [
    ['balanceia os quatro', [por(1, 'BALANCEAMENTO')], '+4 BALANCEAMENTO'],
    ['com balanceamento e bico', [por(1, 'BALANCEAMENTO'), por(1, 'BICO')], '+4 BALANCEAMENTO | +4 BICO'],
    ['mil cartões', [por(1000, 'CARTAO 1000')], '+1 CARTAO 1000'],
    ['leva o kit', [troca], '-* PNEU 175 | +1 KIT PNEU'],
    ['o kit sai mais em conta, troca', [por(1, 'KIT PNEU')], '-* PNEU 175 | +1 KIT PNEU'],
    ['nos pneus fiz balanceamento', [por(1, 'PNEU 175'), por(1, 'BALANCEAMENTO')], '+1 BALANCEAMENTO'],
    ['dois bicos, anota', [por(2, 'BICO')], '+2 BICO | cobrar'],
  ] as const) {
    const ordem: Ordem = { acoes, falas: [], pergunta: null };
    const frase = lerFrase(separarPalavras(dita), prateleira.palavras);
    const outras = [
      ...tantasQuantasHa(ordem, frase, balcao),
      ...contadosDoOutroJeito(ordem, frase),
      ...trocaContada(ordem, frase, balcao),
      ...noLugarDaLinha(ordem, frase, balcao),
      ...soOQueFalta(ordem, balcao),
      ...noFiado(ordem, frase),
    ].map((outra) => outra.acoes.map(emCurto).join(' | '));
    // The expected reading only has to be among the proposals, whichever function made it.
    assert.ok(outras.includes(esperado), `${dita}: ${outras.join('; ')}`);
  }
});

it('tells what the sale would come to with one thing more, or without one', () => {
  const { id, nome, preco } = chamado('BICO');
  const perguntado = { acoes: [], falas: [], pergunta: null, perguntados: [{ produto: id, nome, preco }] };
  const comBico = { ...balcao, linhas: [pneu, { ...chamado('BICO'), quantidade: 1 }] };
  // Four tyres at 300 make 1200, and the BICO adds 5; merely asking whether there is one gives no
  // total.
  for (const [dita, vendendo, esperado] of [
    ['quanto fica com o bico', balcao, ['dá 1205']],
    ['quanto fica sem o bico', comBico, ['dá 1200']],
    ['tem bico', balcao, []],
  ] as const) {
    const frase = lerFrase(separarPalavras(dita), prateleira.palavras);
    const contas = quantoFica(perguntado, frase, vendendo).flatMap(({ acoes }) => acoes.map(emCurto));
    assert.deepEqual(contas, esperado, dita);
  }
});
