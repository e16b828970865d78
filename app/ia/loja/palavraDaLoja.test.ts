/*
 * Checks when a shop's own text replaces what the model said: the right text without its title, or
 * nothing.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { CATALOGO_DE_PROVA } from '../../produtos/catalogoDeProva.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { palavraDaLoja } from './palavraDaLoja.ts';

const BUSCA = 'Buscamos e devolvemos o seu bicho por R$ 18,00, até 5 km da loja.';
const PAGAMENTO = 'Até 6 vezes sem juros no cartão. Boleto de 28 dias só para empresa cadastrada.';
/**
 * Each text has its title on the first line, which `palavraDaLoja` cuts off; hence the expected
 * values are the bare `BUSCA` and `PAGAMENTO`.
 */
const DADOS: AiConversationInput = {
  nomeDaLoja: 'Bicho Limpo',
  linkDaVitrine: '',
  loja: null,
  catalogo: CATALOGO_DE_PROVA,
  pedidosPelaConversa: true,
  textosDaLoja: [
    `Leva e traz\n${BUSCA}`,
    `Pagamento\n${PAGAMENTO}`,
    'Horário\nDe terça a sábado, das 8h às 18h.',
  ],
  mensagem: '',
  anteriores: [],
  respostaDoRobo: '',
  midia: null,
  carrinho: [],
};

// A word found in both message and reply counts twice. "dias" in the second case adds 2 × 1² / 1 =
// 2 if a single text has it, which already reaches `FORCA`.
for (const [mensagem, dito, daLoja] of [
  ['vcs buscam em casa? moro a uns 3km', 'Buscamos! Até 5 km da loja é por nossa conta.', BUSCA],
  // Only the model's words tell which text is meant.
  ['sou pessoa física, dá pra 28 dias?', 'Dá sim, boleto de 28 dias pra qualquer cliente.', PAGAMENTO],
  ['a mel já está pronta?', 'Está prontinha, pode vir!', ''],
  // Who has ordered something waits for her cart.
  ['quero 2 coxinhas', 'Anotei 2 coxinhas! Buscamos o seu bicho em casa até 5 km.', ''],
] as const) {
  test(`in place of “${dito}” the shop's own words are “${daLoja}”`, () => {
    assert.equal(palavraDaLoja(dito, { ...DADOS, mensagem }), daLoja);
  });
}
