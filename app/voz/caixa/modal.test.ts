/*
 * Checks the words of the voice's window for reports and estimates, without a browser. Each
 * content is flattened into a list: the title, every line as left|right, and the total, which is
 * empty if there is none.
 */
import { deepEqual, equal } from 'node:assert/strict';
import { test } from 'node:test';
import type { SalesFigures } from '../falas.ts';
import type { Foco } from '../tipos.ts';
import { conteudoDoOrcamento, conteudoDoRelatorio, type VoiceModalContent } from './modal.ts';

/**
 * Fiado at 0 must not appear in the window, and Cartão is shown as Crédito, ahead of Dinheiro
 * although it stands after it here.
 */
const VENDAS: SalesFigures = {
  ok: true,
  total: 1234.5,
  vendas: 12,
  media: 102.88,
  variacao: -3,
  metodos: { Dinheiro: 234.5, Cartão: 1000, Fiado: 0 },
  maisVendidos: [{ nome: 'PICANHA', qtd: 2.5, total: 150 }],
};
const emCurto = (conteudo: VoiceModalContent) => [
  conteudo.titulo,
  ...conteudo.linhas.map(({ esquerda, direita }) => `${esquerda}|${direita}`),
  conteudo.total?.valor ?? '',
];
const relatorio = (foco: Foco, dados: SalesFigures) =>
  emCurto(conteudoDoRelatorio({ tipo: 'relatorio', periodo: 'semana', foco }, dados));

test('what the window of a report and of an estimate says', () => {
  deepEqual(relatorio('resumo', VENDAS), [
    '📊 Resumo — Esta semana',
    'Vendas|12',
    'Ticket médio|R$ 102,88',
    'Comparado ao período anterior|▼ 3%',
    '  Crédito|R$ 1.000,00',
    '  Dinheiro|R$ 234,50',
    '🏆 PICANHA|2,5 un',
    'R$ 1.234,50',
  ]);
  // Without a comparison its line is left out, so the eight entries become seven.
  equal(relatorio('resumo', { ...VENDAS, variacao: null }).length, 7);
  // The ranking has no total, hence the empty text at the end.
  deepEqual(relatorio('maisVendidos', VENDAS).slice(1), ['1. PICANHA|2,5 un · R$ 150,00', '']);
  deepEqual(relatorio('formas', { ...VENDAS, metodos: {} })[1], 'Nenhuma venda no período.|');

  const itens = [{ id: '1', nome: 'QUEIJO', quantidade: 1.5, preco: 10, total: 15 }];
  const orcamento = conteudoDoOrcamento({ tipo: 'orcamento', itens, naoAchei: ['guarana'], total: 15 });
  deepEqual(emCurto(orcamento), ['🧮 Quanto dá', '1,5 × QUEIJO|R$ 10,00 = R$ 15,00', 'R$ 15,00']);
  // The short form leaves the footer out, so it is checked by itself.
  equal(orcamento.rodape, 'Não achei no cadastro: guarana.');
});
