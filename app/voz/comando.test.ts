/*
 * Runs Portuguese counter phrases through comandoDaFrase and compares the command that comes out.
 * The tables map a phrase to the fields that matter, and entende walks them with a partial
 * comparison, so a table can leave out what it does not test. Where the absence of a field is the
 * point, as with payments that must carry no amount, the tests use deepEqual on the whole command.
 * Phrases that need products share BAR; those run without a catalogue exercise the rules that work
 * before the till's page is there.
 */
import { deepEqual, equal, partialDeepStrictEqual } from 'node:assert/strict';
import { test } from 'node:test';
import { catalogoDoCaixa } from './catalogoDoCaixa.ts';
import { comandoDaFrase } from './comando.ts';
import type { TillProduct } from './tipos.ts';

/**
 * Each row gives a name and a price. The rows give no stock, yet the stock question below expects
 * 10, so that figure comes from catalogoDoCaixa. The Heinekens overlap by name, package and size:
 * a change of a row can turn a sure sale into a question, or alter the sums and the cheapest
 * product expected below.
 */
const BAR = catalogoDoCaixa(
  ['SKOL LATA 350ML', 4.5],
  ['AGUA MINERAL 500ML', 3.5],
  ['HEINEKEN LATA 350ML', 6],
  ['HEINEKEN ZERO LATA 350ML', 6.5],
  ['HEINEKEN LONG NECK 330ML', 8],
  ['HEINEKEN LONG NECK 250ML', 7],
  ['COCA COLA 2L', 12],
  ['LIMPA VIDRO 500ML', 9],
  ['GELO 5KG', 10],
);
/**
 * Cart lines are compared by name through this lookup. An id that is not in BAR gives undefined,
 * which cannot match an expected name.
 */
const nomeDe = (id: string) => BAR.find((produto) => produto.id === id)?.nome;

/**
 * With the default empty catalogue the rules that look up products are skipped, and so is the
 * second reading by sound.
 */
const entende = (frases: Record<string, object>, catalogo: readonly TillProduct[] = []) => {
  for (const [frase, esperado] of Object.entries(frases)) {
    const comando = comandoDaFrase(frase, { catalogo });
    // Fields left out of the expected object are not checked. The message prints the whole
    // command, because the difference alone would not show which rule had answered.
    partialDeepStrictEqual(comando, esperado, `${frase}: ${JSON.stringify(comando)}`);
  }
};

// Null and zero differ: "com zero" opens with 0, while words that are no amount give null and are
// kept in naoEntendiOValor. "Oitenta e cinquenta" is 80.5, fifty being cents, but "duzentos e
// cinquenta" adds up to 250. The point in "1.500" groups thousands. "Agora" after "caixa" does not
// fit the opening pattern, so that phrase falls through to the tab.
test('the till opens with the money that was said, and an amount that nobody understood is asked for again', () => {
  entende({
    'abre o caixa': { tipo: 'abrirCaixa', valor: null },
    'Abre o caixa com cem reais.': { valor: 100 },
    'abre o caixa com duzentos e cinquenta, por favor': { valor: 250 },
    'abre o caixa com oitenta e cinquenta': { valor: 80.5 },
    'abre o caixa com 80,50': { valor: 80.5 },
    'Abre o caixa com R$ 80,50.': { valor: 80.5 },
    'e aí, agora abre o caixa com 1.500': { valor: 1500 },
    'abre o caixa com zero': { valor: 0 },
    'abre o caixa com uns trocados': { valor: null, naoEntendiOValor: 'uns trocados' },
    'abre o caixa com 50 reais 50': { valor: null },
    'abre o caixa agora': { tipo: 'aba', onde: 'caixa', aba: 'caixa' },
    'fecha o caixa': { tipo: 'fecharCaixa' },
  });
});

// The comma decides between "não, tira a skol", which removes, and "não tira a skol", which must
// change nothing. Terms stay as they were said: "de 2 litros" is not completed with the coca that
// leaves. A quantity of null means that none was said, which is not the same as the 0 that is
// refused.
test('what leaves the cart and what takes its place', () => {
  entende(
    {
      'troca a coca lata pela de 2 litros': { tipo: 'trocar', sai: 'coca lata', entra: 'de 2 litros' },
      'em vez da brahma, coloca skol': { tipo: 'trocar', sai: 'brahma', entra: 'skol' },
      'tira duas coca': { tipo: 'tirar', termo: 'coca', quantidade: 2 },
      'tira a skol do carrinho': { tipo: 'tirar', termo: 'skol', quantidade: null },
      'cancela a skol': { tipo: 'tirar', termo: 'skol' },
      'não, tira a skol': { tipo: 'tirar', termo: 'skol', quantidade: null },
      'não tira a skol': { tipo: 'naoEntendi' },
      'tira tudo': { tipo: 'naoEntendi' },
      'tira 0 skol': { tipo: 'naoEntendi' },
    },
    BAR,
  );
});

// BAR holds LIMPA VIDRO, so "limpa" is a product word after "coloca um", yet "limpa o carrinho"
// must still be refused. A refused word also overrides a payment in the same phrase: "fecha no pix
// com 10% de desconto" must not open PIX at the full price.
test('what deletes or gives money away is refused, unless a product is called so', () => {
  entende(
    {
      'cancela a venda': { tipo: 'naoPelaVoz', texto: 'cancela a venda' },
      'cancela a mesa': { tipo: 'naoPelaVoz' },
      'me dá um desconto': { tipo: 'naoPelaVoz' },
      'limpa o carrinho': { tipo: 'naoPelaVoz' },
      'fecha a mesa 5 no dinheiro': { tipo: 'naoPelaVoz' },
      'fecha no pix com 10% de desconto': { tipo: 'naoPelaVoz' },
      'coloca um limpa vidro': { tipo: 'carrinho', itens: [{ nome: 'LIMPA VIDRO 500ML', quantidade: 1 }] },
    },
    BAR,
  );
});

// The received amount belongs to cash here, whether it is said as money handed over, as one note,
// or as "troco pra cinquenta".
test('payment opens in the form that was said, with the cash handed over', () => {
  entende({
    'vou pagar no pix': { tipo: 'pagamento', forma: 'PIX' },
    'e no débito': { forma: 'Débito' },
    'paga no cartão de débito': { forma: 'Débito' },
    'passa no crédito': { forma: 'Cartão' },
    'dinheiro, ele me deu cinquenta': { forma: 'Dinheiro', recebido: 50 },
    'dinheiro, ele me deu 1.500': { forma: 'Dinheiro', recebido: 1500 },
    'em dinheiro ele tá me dando uma nota de cem': { forma: 'Dinheiro', recebido: 100 },
    'dinheiro, troco pra cinquenta': { forma: 'Dinheiro', recebido: 50 },
  });
  // Sums in several parts and counted notes leave the received amount out, but cash is still
  // chosen. "2 de 20" must become neither 2 nor 20, since the change would be worked out from a
  // wrong figure.
  for (const semValor of [
    'dinheiro, me deu cem reais e cinquenta centavos',
    'em dinheiro, deu duas notas de cinquenta',
    'em dinheiro, ele deu 2 de 20',
  ]) {
    // The whole object is compared: a partial check would also pass with a wrong received amount
    // in it.
    deepEqual(comandoDaFrase(semValor), { tipo: 'pagamento', forma: 'Dinheiro' }, semValor);
  }
  // These ask to charge without settling the form, so the command must have no such field at all,
  // even where "cartão" is said.
  for (const semForma of ['finaliza a compra', 'e fecha-venda', 'passa no cartão hoje', 'cobra aí']) {
    deepEqual(comandoDaFrase(semForma), { tipo: 'pagamento' }, semForma);
  }
});

// One word can move a phrase to another rule: "quanto deu tudo" is the cart, and "hoje" after it
// makes it the day's sales. "Abre o relatório" gives a report, but "abre a tela de vendas" a tab.
// The blank phrase is trimmed to nothing and leaves before the rules are tried.
test('a total, a report and a screen are told apart', () => {
  entende({
    'quanto tá a conta': { tipo: 'totalDoCarrinho' },
    'qto deu tudo': { tipo: 'totalDoCarrinho' },
    'quanto ficou uma conta': { tipo: 'totalDoCarrinho' },
    'quanto deu tudo hoje': { tipo: 'vendasDeHoje' },
    'Quanto vim de hoje?': { tipo: 'vendasDeHoje', periodo: 'hoje', foco: 'resumo' },
    'quanto faturei ontem': { tipo: 'relatorio', periodo: 'ontem', foco: 'resumo' },
    'o que mais saiu no mês': { tipo: 'relatorio', periodo: 'mes', foco: 'maisVendidos' },
    'quanto entrou de pix na semana': { tipo: 'relatorio', periodo: 'semana', foco: 'formas' },
    'abre o relatório': { tipo: 'relatorio', periodo: 'hoje' },
    'abre a tela de vendas': { tipo: 'aba', onde: 'caixa', aba: 'vendas' },
    'volta pra vendas': { tipo: 'aba', aba: 'vendas' },
    'ABRO o dashboard': { tipo: 'aba', aba: 'dashboard' },
    dashboard: { tipo: 'aba', aba: 'dashboard' },
    'configurações do programa': { tipo: 'aba', onde: 'programa', aba: 'config' },
    'mano tipo assim e vitrine': { tipo: 'aba', onde: 'programa', aba: 'vitrine' },
    'abre o cartão de crédito': {
      tipo: 'irPara',
      nome: 'cartão de crédito',
      alternativa: { tipo: 'aba', aba: 'encarte' },
    },
    'onde eu mudo a impressora': { tipo: 'irPara', nome: 'impressora' },
    'onde fica os avisos': { tipo: 'irPara', nome: 'avisos' },
    'abre a tela': { tipo: 'naoEntendi' },
    '  ': { tipo: 'naoEntendi', texto: '' },
  });
});

// A counted product is an estimate and an uncounted one a price question: "uma água" gives a total
// of 3.5, "a água" the product with its price. A product that the shop lacks is still an answer,
// with an empty list, and not a phrase that was not understood.
test('questions about products are answered from the catalogue', () => {
  // The first total is 2 × 4.5 + 3 × 3.5 = 9 + 10.5 = 19.5.
  entende(
    {
      'quanto dá duas skol e três água?': { tipo: 'orcamento', total: 19.5, naoAchei: [] },
      'se ele levar três água quanto fica': { tipo: 'orcamento', total: 10.5 },
      'quanto custa uma água': { tipo: 'orcamento', total: 3.5 },
      'quanto custa a água': { tipo: 'preco', produtos: [{ nome: 'AGUA MINERAL 500ML', preco: 3.5 }] },
      'quanto custa a coca de dois litros': { tipo: 'preco', produtos: [{ nome: 'COCA COLA 2L' }] },
      'confere pra mim se tem água': { tipo: 'estoque', produtos: [{ estoque: 10 }] },
      'tem sanduba de heineken': { tipo: 'estoque', pela: 'heineken' },
      'tem guaraná': { tipo: 'estoque', termo: 'guaraná', produtos: [], mais: 0 },
      'qual o mais barato': {
        tipo: 'preco',
        qual: 'Mais barato',
        produtos: [{ nome: 'AGUA MINERAL 500ML' }],
      },
    },
    BAR,
  );
});

// Small talk, diminutives and "escol" must not stop a sale, and the details said have to pick the
// right row: "maiorzinha" takes the 330ml long neck over the 250ml one, and "heineken lata" does
// not take the zero.
test('what is surely one product goes into the cart', () => {
  const pedidos: Record<string, Record<string, number>> = {
    'coloca duas skol': { 'SKOL LATA 350ML': 2 },
    'coloca três escol': { 'SKOL LATA 350ML': 3 },
    'duas skolzinha bem gelada pra mim': { 'SKOL LATA 350ML': 2 },
    'lança três aguinha': { 'AGUA MINERAL 500ML': 3 },
    'o cliente quer uma água': { 'AGUA MINERAL 500ML': 1 },
    'coloca duas água na minha conta': { 'AGUA MINERAL 500ML': 2 },
    'duas skol, uma água e um gelo': { 'SKOL LATA 350ML': 2, 'AGUA MINERAL 500ML': 1, 'GELO 5KG': 1 },
    'bota 2 skol, 3 água': { 'SKOL LATA 350ML': 2, 'AGUA MINERAL 500ML': 3 },
    'coloca vinte e cinco água': { 'AGUA MINERAL 500ML': 25 },
    'coloca uma heineken lata': { 'HEINEKEN LATA 350ML': 1 },
    'coloca uma heineken long neck maiorzinha': { 'HEINEKEN LONG NECK 330ML': 1 },
    'coloca uma coca de dois litros': { 'COCA COLA 2L': 1 },
  };
  for (const [frase, esperado] of Object.entries(pedidos)) {
    const comando = comandoDaFrase(frase, { catalogo: BAR });
    equal(comando.tipo, 'carrinho', `${frase}: ${JSON.stringify(comando)}`);
    // The assertion above has already thrown for another type; this check narrows the union so
    // that TypeScript lets the items be read.
    if (comando.tipo !== 'carrinho') continue;
    // Turned into an object by name, the lines compare without regard to their order in the cart.
    deepEqual(
      Object.fromEntries(comando.itens.map(({ id, quantidade }) => [nomeDe(id), quantidade])),
      esperado,
      frase,
    );
    // Words such as "bem gelada pra mim" must not be reported as goods that were not found.
    deepEqual(comando.naoAchei, [], frase);
  }
});

// "Rainequem" is matched by sound alone, so the cart comes wrapped in a confirmation that names
// the corrected word. "Duas heineken" fits several rows, and the question keeps the 2 so that it
// need not be said again. Three are offered although BAR has four: the zero is left out.
test('a product that is only guessed, or one of several, is asked about and never sold', () => {
  entende(
    {
      'bota duas rainequem lata': {
        tipo: 'confirmar',
        corrigiu: ['heineken'],
        comando: { itens: [{ nome: 'HEINEKEN LATA 350ML', quantidade: 2 }] },
      },
      'coloca duas heineken': {
        tipo: 'duvida',
        termo: 'heineken',
        quantidade: 2,
        oferecidas: 3,
        rotulos: ['lata 350ml', 'long neck 330ml', 'long neck 250ml'],
      },
    },
    BAR,
  );
  // "Amistel" is close to both names, so even a correction by sound must end in a question between
  // them.
  entende(
    { 'bota uma amistel': { tipo: 'duvida', quisDizer: true, opcoes: ['AMSTEL LATA', 'MISTEL LATA'] } },
    catalogoDoCaixa(['AMSTEL LATA'], ['MISTEL LATA']),
  );
  // Sharing "empada" is not enough: with another filling said, the chicken one is neither sold nor
  // offered.
  const deFrango = comandoDaFrase('três empada de palmito', {
    catalogo: catalogoDoCaixa(['EMPADA DE FRANGO']),
  });
  equal(deFrango.tipo, 'naoEntendi');
});
