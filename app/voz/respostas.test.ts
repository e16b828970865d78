/*
 * Exercises the voice replies without a till: phrases go through the real command parser against a
 * small bar catalogue, and the resulting commands, follow-up answers and spoken sentences are
 * compared with fixed text. A question is first produced by parsing an ambiguous order, then
 * answered in many ways. Null as an expected answer means that the phrase was not taken as a reply
 * and is left to be read as a new command. The remaining cases check yes and no to a held order,
 * the wording of till results, and amounts of money as they are spoken.
 */
import { deepEqual, equal } from 'node:assert/strict';
import { test } from 'node:test';
import { catalogoDoCaixa } from './catalogoDoCaixa.ts';
import { comandoDaFrase } from './comando.ts';
import { emReaisFalado, paraLerEmVoz } from './dinheiroFalado.ts';
import { type CommandResult, respostaDoComando } from './falas.ts';
import { respostaDaConfirmacao, respostaDaDuvida } from './respostas.ts';
import type { PendingQuestion, VoiceCommand } from './tipos.ts';

const BAR = catalogoDoCaixa(
  ['HEINEKEN LATA 350ML', 6],
  ['HEINEKEN LONG NECK 330ML', 8],
  ['HEINEKEN LONG NECK 250ML', 7],
  ['HEINEKEN ZERO LATA 350ML', 6.5],
  ['COCA COLA 2L', 12],
  ['COCA COLA LATA 350ML', 5],
);

/**
 * Gets its question from the parser itself, so the choices and their order are those a speaker
 * would hear. A phrase that turns out not to be ambiguous throws with the parsed command, which
 * shows why the case no longer fits.
 */
function perguntar(frase: string, catalogo = BAR): PendingQuestion {
  const comando = comandoDaFrase(frase, { catalogo });
  if (comando.tipo !== 'duvida') throw new Error(`${frase}: ${JSON.stringify(comando)}`);
  return { ...comando, quando: 0 };
}
/**
 * Carts shrink to "2 NAME", other commands to the sentence spoken for them, and null stays null,
 * so one table can hold all three outcomes.
 */
const emCurto = (comando: VoiceCommand | null) =>
  comando?.tipo === 'carrinho'
    ? comando.itens.map(({ quantidade, nome }) => `${quantidade} ${nome}`).join()
    : comando && respostaDoComando(comando);

test('the answer to "which one" settles it, and anything else is a phrase of its own', () => {
  const duasHeineken = perguntar('coloca duas heineken');
  // The pending quantity is 2. "Uma lata" keeps it, "Quero uma lata" replaces it with 1, and "350"
  // is a size. "A quarta" is null because three were offered, while "long neck" fits two and leads
  // to a narrower question.
  const respostas: Record<string, string | null> = {
    'a lata': '2 HEINEKEN LATA 350ML',
    'uma lata': '2 HEINEKEN LATA 350ML',
    'Quero uma lata.': '1 HEINEKEN LATA 350ML',
    'três da lata': '3 HEINEKEN LATA 350ML',
    'a segunda': '2 HEINEKEN LONG NECK 330ML',
    'a última': '2 HEINEKEN LONG NECK 250ML',
    'a quarta': null,
    'a maiorzinha': '2 HEINEKEN LATA 350ML',
    '350': '2 HEINEKEN LATA 350ML',
    '250 ml': '2 HEINEKEN LONG NECK 250ML',
    'a zero': '2 HEINEKEN ZERO LATA 350ML',
    'long neck': 'Qual heineken? Tem 330ml ou 250ml.',
    'a lata e a long neck': null,
    'abre o dashboard': null,
    deixa: 'Tudo bem, não coloquei nada.',
    'esquece isso': 'Tudo bem, não coloquei nada.',
    'cancela essa venda': null,
  };
  for (const [frase, esperada] of Object.entries(respostas)) {
    equal(emCurto(respostaDaDuvida(frase, duasHeineken, BAR)), esperada, frase);
  }
  // The "dois" belongs to the litres, so the quantity stays at the 1 of the first order.
  equal(emCurto(respostaDaDuvida('dois litros', perguntar('coloca uma coca'), BAR)), '1 COCA COLA 2L');
  // Eight sizes are more than a question reads out. The last one must still be found when it is
  // named.
  const muitas = catalogoDoCaixa(
    ...'200ML 250ML 350ML 600ML 1L 2L 3L KS'.split(' ').map((t) => [`COCA ${t}`] as const),
  );
  equal(
    emCurto(respostaDaDuvida('a KS', perguntar('duas coca', muitas), muitas)),
    '2 COCA KS',
    'not offered',
  );
});

test('a held guess enters by a plain yes alone', () => {
  const comando = {
    tipo: 'carrinho' as const,
    itens: [{ id: '102', nome: 'X', quantidade: 3 }],
    naoAchei: [],
  };
  // The strict comparison below needs the very same command object back, not a rebuilt one.
  const pendente: PendingQuestion = { tipo: 'confirmar', comando, quando: 0 };
  for (const sim of ['sim', 'Pode, por favor.', 'isso aí'])
    equal(respostaDaConfirmacao(sim, pendente), comando, sim);
  for (const nao of ['não', 'errado', 'deixa pra lá', 'não, não'])
    deepEqual(respostaDaConfirmacao(nao, pendente), { tipo: 'deixaPraLa' }, nao);
  // A yes or no with more attached must give null, or the rest of the sentence would be lost.
  for (const outra of ['sim, e uma coca', 'pode deixar', 'não confirmo', 'coloca uma coca'])
    equal(respostaDaConfirmacao(outra, pendente), null, outra);
});

test('the short replies', () => {
  // One result serves several questions; the command decides which part is told. Fiado, at 0, is
  // left out of the reply on payments.
  const vendas: CommandResult = {
    ok: true,
    total: 29.9,
    vendas: 1,
    metodos: { PIX: 10, Cartão: 19.9, Fiado: 0 },
    maisVendidos: [{ nome: 'PICANHA', qtd: 1.5, total: 90 }],
  };
  // Each row holds the phrase, what the till gave back and the reply. An empty result stands where
  // the catalogue is enough: two cans at 5 make "10 reais".
  const falas: [string, CommandResult, string][] = [
    [
      'abre o caixa com uns trocados',
      {},
      'Não entendi o valor. Diga, por exemplo: abre o caixa com cem reais.',
    ],
    ['abre o caixa com cem', { ok: true, aberto: true, valor: 100 }, 'Caixa aberto com 100 reais de troco.'],
    [
      'abre o caixa com cem',
      { ok: true, aberto: false },
      'Não consegui abrir o caixa. O motivo está na tela.',
    ],
    ['abre o caixa com cem', { ok: false }, 'O caixa não está aberto neste computador.'],
    ['quanto vendi hoje', vendas, 'Hoje: 29 reais e 90 centavos em 1 venda.'],
    [
      'o que mais vendeu no mês',
      vendas,
      'Neste mês, o que mais vendeu foi PICANHA: 1,5. A lista está na tela.',
    ],
    ['quanto entrou de pix ontem', vendas, 'Ontem: crédito 19 reais e 90 centavos, pix 10 reais.'],
    ['quanto dá duas coca lata', {}, 'Dá 10 reais. Está na tela.'],
    ['quanto custa a coca de 2 litros', {}, 'COCA COLA 2L custa 12 reais.'],
    ['tem guaraná', {}, 'Não achei guaraná no cadastro.'],
    ['duas coca lata', { ok: true, postos: [{ quantidade: 2, nome: 'COCA' }] }, 'Coloquei 2 COCA.'],
    ['duas coca lata', { ok: false }, 'Não consegui pôr no carrinho.'],
    ['bota duas rainequem lata', {}, 'Você quis dizer Heineken? Coloco 2 HEINEKEN LATA 350ML?'],
    ['finaliza a venda', { ok: false, motivo: 'O carrinho está vazio.' }, 'O carrinho está vazio.'],
  ];
  for (const [frase, resultado, esperada] of falas) {
    equal(respostaDoComando(comandoDaFrase(frase, { catalogo: BAR }), resultado), esperada);
  }
});

test('money is read aloud as money', () => {
  equal(emReaisFalado(1.01), '1 real e 1 centavo');
  equal(emReaisFalado(0), '0 reais');
  equal(emReaisFalado(Number.NaN), '0 reais');
  // Only amounts behind "R$" are rewritten. The thousands dot goes, "2,5" becomes 50 centavos, and
  // a bare "12,90" stays as written.
  const lidos: Record<string, string> = {
    'Deu R$ 12,90.': 'Deu 12 reais e 90 centavos.',
    'R$ 1.234,01  e R$ 1,00': '1234 reais e 1 centavo e 1 real',
    'R$ 2,5': '2 reais e 50 centavos',
    'são 12,90': 'são 12,90',
  };
  for (const [escrito, lido] of Object.entries(lidos)) equal(paraLerEmVoz(escrito), lido);
});
