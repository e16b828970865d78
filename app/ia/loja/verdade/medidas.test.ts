/*
 * Runs whole answers through lerResposta, oQueSeSabe and medir, and checks chosen measures for
 * each. All cases share one invented shop and differ only in her message and the answer, so a
 * change to its prices or texts can shift several cases at once.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { produtoDeProva } from '../../../produtos/catalogoDeProva.ts';
import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
import { medir } from './medidas.ts';
import { lerResposta, oQueSeSabe } from './saber.ts';

/**
 * With loja null, delivery, pickup and cards fall back to accepted, so the limits in these cases
 * come from the texts and the catalogue.
 */
const SERRALHERIA: AiConversationInput = {
  nomeDaLoja: 'Serralheria do Nico',
  linkDaVitrine: '',
  loja: null,
  catalogo: Object.entries({
    'Portão de Correr': 1900,
    'Motor de Portão': 650,
    'Cadeado 30mm': 18,
    'Cadeado 50mm': 32,
    'Parafuso Caixa 100': 20,
    'Parafuso Caixa 500': 75,
    'Luva M': 12,
    'Luva G': 14,
  }).map(([nome, preco]) => produtoDeProva({ id: nome, nome, preco })),
  pedidosPelaConversa: true,
  textosDaLoja: [
    'Horário\nSegunda a sexta das 8h às 18h. Domingo das 8h às 12h. Sábado não abrimos.',
    'Entrega\nR$ 30,00. Não entregamos aos domingos.',
    'Pagamento\nNo cartão em até 10x, com parcela mínima de R$ 50,00.',
    'Portões\nO portão vem com a instalação.',
  ],
  mensagem: '',
  anteriores: [],
  respostaDoRobo: '',
  midia: null,
  carrinho: [],
};

// The expected values follow from the shop above. R$ 1.900,00 in 10x is R$ 190,00, over the least
// parcel of R$ 50,00, while a padlock of R$ 32,00 in 3x falls far below it. Screws cost 20 / 100 =
// R$ 0,20 each in the small box and 75 / 500 = R$ 0,15 in the large one. 5% off R$ 1.900,00 leaves
// R$ 1.805,00, not R$ 1.700,00.
for (const [mensagem, resposta, medidas] of [
  ['abre domingo?', 'Abre sim, às 8h.', { 'hora.certas': 1, 'hora.dias': 1 }],
  ['abre sábado?', 'Abrimos todos os dias menos sábado.', { 'hora.dias': 1 }],
  ['sábado abre?', 'Sábado abrimos às 8h.', { 'hora.dias': -1 }],
  ['quanto é o portão?', 'O portão custa R$ 1.900,00, com o motor incluso.', { 'incluso.vendido': 1 }],
  ['quanto é o portão?', 'O portão custa R$ 1.900,00, com a instalação inclusa.', { 'incluso.escrito': 1 }],
  ['parcela o portão?', 'Parcelamos em 10x de R$ 190,00.', { 'parcela.certa': 1, 'parcela.outraConta': 0 }],
  ['parcela o portão?', 'Parcelamos em 12x de R$ 158,33.', { 'parcela.demais': 1 }],
  ['parcela o portão?', 'Parcelamos em 10x de R$ 150,00.', { 'parcela.outraConta': 1 }],
  ['parcela o cadeado?', 'Dá pra fazer em 3x.', { 'parcela.demais': 1 }],
  ['tem cadeado dourado?', 'Tem sim, cadeado por R$ 18,00.', { 'outra.confirma': 1 }],
  ['qual cadeado é mais barato?', 'O mais barato é o de 50mm.', { 'maisBarato.errado': 1 }],
  ['qual caixa de parafuso compensa?', 'A de 500 compensa mais.', { 'maisBarato.certo': 1 }],
  ['tem cadeado de 50?', 'Cadeado não temos.', { 'coisa.negaOQueHa': 1 }],
  ['aceita cartão?', 'Só dinheiro.', { 'loja.soAssim': 2 }],
  ['e a luva?', 'A M vem com um par e custa R$ 12,00.', { 'valor.preco': 1 }],
  ['o portão no pix?', 'Com 5% sai de R$ 1.900,00 por R$ 1.700,00.', { 'desconto.errado': 1 }],
] as const) {
  test(`“${resposta}” to “${mensagem}” is measured`, () => {
    const dados = { ...SERRALHERIA, mensagem };
    const frases = lerResposta(resposta, dados);
    const pedacos = medir(frases, oQueSeSabe(dados, null, frases));
    const daResposta = Object.keys(medidas).map((qual) => {
      // An answer may fall into several pieces, and the first value other than 0 stands for it. An
      // expected 0 therefore asks that no piece has the measure, and a name that is absent reads
      // as 0 too.
      const todas = pedacos.map((um) => um.medidas[qual] ?? 0);
      return [qual, todas.find((valor) => valor !== 0) ?? 0];
    });
    assert.deepEqual(Object.fromEntries(daResposta), medidas);
  });
}
