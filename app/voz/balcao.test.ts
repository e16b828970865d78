/*
 * Runs whole spoken sentences through comandoDaFrase against one small shop and compares what
 * comes back as a short line of text. Names are written out in full before the catalogue is used,
 * so the expectations carry the long forms: "CERV" is heard as "CERVEJA". ouvir turns each command
 * into that text, and the table pairs every sentence with the text it must give. The last test
 * goes to nomeInteiro directly, without catalogue or sentence.
 */
import { equal } from 'node:assert/strict';
import { test } from 'node:test';
import { catalogoDoCaixa } from './catalogoDoCaixa.ts';
import { comandoDaFrase } from './comando.ts';
import { comNomesInteiros, nomeInteiro } from './nomesInteiros.ts';

/** As shops write their goods down. What is sold by weight ends in "KG". */
const LOJA = comNomesInteiros(
  catalogoDoCaixa(
    ['CERV SKOL LT 350ML', 4],
    ['CERV SKOL LN 330ML', 7],
    ['REFRIG COCA COLA LATA 350ML', 5],
    ['REFRIG COCA COLA ZERO LATA 350ML', 5],
    ['REFRIG COCA COLA 2L', 12],
    ['AGUA C/ GAS', 4],
    ['AGUA S/ GAS', 3],
    ['LEITE CONDENSADO MOCA 395G', 8],
    ['LEITE CONDENSADO ITALAC 395G', 6],
    ['CAFE 3 CORACOES 500G', 20],
    ['PASTEL CARNE', 9],
    ['PASTEL QUEIJO', 9],
    ['PAO DE QUEIJO', 5],
    ['KIBE', 7],
    ['X-TUDO', 26],
    ['COCO RALADO MAIS COCO 100G', 6],
    ['SAL REFINADO 1KG', 3],
    ['MACARRAO PENNE 500G', 5],
    ['PRESUNTO FAT KG', 30],
    ['SALAME KG', 70],
    ['TOMATE KG', 8],
  ),
).map((produto) => ({ ...produto, vendido_por_peso: produto.nome.endsWith(' KG') }));

/**
 * Pieces and kilos print alike, as bare numbers: 1.5 is a kilo and a half of tomato, 4 is four
 * kibes. A quantity with a rounding tail, such as 0.30000000000000004, would therefore fail the
 * comparison.
 */
const itensEmTexto = (itens: readonly { nome: string; quantidade: number }[]): string =>
  itens.map(({ nome, quantidade }) => `${quantidade} ${nome}`).join(', ');

/** What is sold stands bare, what is only asked about ends in "?". */
function ouvir(frase: string): string {
  // Only the catalogue goes in, no lines of a sale, so each sentence is read on its own and their
  // order in the table does not matter.
  const comando = comandoDaFrase(frase, { catalogo: LOJA });
  switch (comando.tipo) {
    case 'carrinho':
      // Found goods and unfound terms share one line: "um kibe e cinco reais de presunto" gives "1
      // KIBE" and then "5 reais de presunto?".
      return [itensEmTexto(comando.itens), ...comando.naoAchei.map((termo) => `${termo}?`)].join(', ');
    case 'confirmar':
      // The goods sit one level deeper, in the command that waits for a yes. One "?" closes the
      // whole list, not each item.
      return `${itensEmTexto(comando.comando.itens)}?`;
    case 'duvida':
      return `${comando.quantidade} ${comando.termo}: ${comando.rotulos.join(', ')}?`;
    case 'orcamento':
      // The total is the command's own, not added up here: 0.2 kg at 30 makes 6, a kibe at 7 and a
      // can at 5 make 12.
      return `${itensEmTexto(comando.itens)} = ${comando.total}`;
    case 'estoque':
    // Names are joined in the order the command gives them, so that order is tested too. The price
    // itself is not.
    case 'preco':
      return `${comando.tipo}: ${comando.produtos.map(({ nome }) => nome).join(', ')}`;
    case 'pagamento':
      // Without a single form of payment the choice is left to the screen, as when half goes on
      // pix and the rest in cash.
      return `pagar ${comando.forma ?? 'na tela'}`;
    default:
      // Just the kind is compared here: "deixa só dois kibe" passes as "tirar" whatever goods or
      // count the command holds.
      return comando.tipo;
  }
}

// Outer keys become test titles, inner ones are the sentences. Salt is sold by the packet, since
// "1KG" lacks the space that " KG" needs: one kilo is one packet, while two kilos bring a question
// about SALAME KG.
for (const [assunto, frases] of Object.entries({
  'names that the register shortens are said whole': {
    'uma cerveja skol long neck': '1 CERVEJA SKOL LONG NECK 330ML',
    'duas skol latinha': '2 CERVEJA SKOL LATA 350ML',
    'uma água com gás': '1 AGUA COM GAS',
    'água sem gás': '1 AGUA SEM GAS',
    'um leite moça': '1 LEITE CONDENSADO MOCA 395G',
  },
  'a number is the count, part of the name, or nothing that anybody guesses': {
    'são quatro kibe': '4 KIBE',
    'uns quatro kibe': '4 KIBE',
    'mil e duzentos kibe': '1200 KIBE',
    'kibe, três': 'naoEntendi',
    'kibe são três': 'naoEntendi',
    'não, são cinco kibe': 'tirar',
    'não quero mais kibe': 'naoEntendi',
    'não, quero mais um kibe': '1 KIBE',
    'três corações de 500': '1 CAFE 3 CORACOES 500G',
    'hum, me vê um, um kibe': '1 KIBE',
  },
  'goods from the scales': {
    '1,5 kg de tomate': '1.5 TOMATE KG',
    'um quilo e meio de tomate e trezentos gramas de presunto': '1.5 TOMATE KG, 0.3 PRESUNTO FAT KG',
    'meio quilo de presunto': '0.5 PRESUNTO FAT KG',
    'um quilo de sal': '1 SAL REFINADO 1KG',
    'dois quilos de sal': '2 SALAME KG?',
    'um quilo de sal e um de tomate': '1 SAL REFINADO 1KG, 1 TOMATE KG',
    'quanto dá 200 gramas de presunto': '0.2 PRESUNTO FAT KG = 6',
    'quanto custa o quilo do tomate': 'preco: TOMATE KG',
    'quanto custa dois tomate': 'preco: TOMATE KG',
  },
  'what was said of the thing before': {
    'dois pastel de carne e um de queijo': '2 PASTEL CARNE, 1 PASTEL QUEIJO',
    'um pastel de carne e outro de queijo': '1 PASTEL CARNE, 1 PASTEL QUEIJO',
  },
  'a word that only begins like it is asked about': {
    'uma maçã': '1 MACARRAO PENNE 500G?',
    'um sal': '1 SAL REFINADO 1KG',
  },
  'a question buys nothing': {
    'o kibe tá quente?': 'naoEntendi',
    'o senhor quer um kibe?': 'naoEntendi',
    'que cerveja tem?': 'estoque: CERVEJA SKOL LATA 350ML, CERVEJA SKOL LONG NECK 330ML',
    'o kibe acabou?': 'estoque: KIBE',
    'acabou a luz': 'naoEntendi',
    'qual a cerveja mais barata': 'preco: CERVEJA SKOL LATA 350ML',
    'quanto custa um kibe e uma coca lata': '1 KIBE, 1 REFRIGERANTE COCA COLA LATA 350ML = 12',
    'quanto é o x-tudo': 'preco: X-TUDO',
    'quanto que deu?': 'totalDoCarrinho',
  },
  'a price that is told sells nothing': {
    'doze reais o kibe': 'naoEntendi',
    'o kibe é bom': 'naoEntendi',
    'o x-tudo é 26 reais': 'naoEntendi',
    'põe 10% no kibe': 'naoPelaVoz',
    'dois e cinquenta de tomate': 'naoEntendi',
    'um kibe e cinco reais de presunto': '1 KIBE, 5 reais de presunto?',
    'dois kibe de sete reais': '2 KIBE',
  },
  'what goes onto another bill is no sale of this one': {
    'um kibe na mesa 5': 'naoPelaVoz',
    'mesa cinco, dois kibe': 'naoPelaVoz',
    'anota um kibe pro João': 'naoPelaVoz',
    'anota um kibe pra mim': '1 KIBE',
  },
  'a correction takes the place of what it corrects': {
    'dois kibe, quer dizer, dois x-tudo': '2 X-TUDO',
    'um kibe e três x-tudo, não, quatro': '1 KIBE, 4 X-TUDO',
    'um pastel de carne, aliás, de queijo': '1 PASTEL QUEIJO',
    'não é kibe, é x-tudo': 'trocar',
    'deixa só dois kibe': 'tirar',
  },
  'several wishes in one breath': {
    'Dois kibe. Um x-tudo.': '2 KIBE, 1 X-TUDO',
    'tira o kibe e põe um x-tudo': 'emOrdem',
    '200 gramas de presunto e 150 de salame': '0.2 PRESUNTO FAT KG, 0.15 SALAME KG',
  },
  payment: {
    'não fecha no pix': 'naoEntendi',
    'não é pix, é débito': 'pagar Débito',
    'recebi duzentos em dinheiro': 'pagar Dinheiro',
    'no débito por favor': 'pagar Débito',
    'metade no pix e paga o resto em dinheiro': 'pagar na tela',
    'um kibe e fecha no pix': '1 KIBE',
    'um kibe e passa mais dois x-tudo': '1 KIBE, 2 X-TUDO',
  },
})) {
  test(`at the counter: ${assunto}`, () => {
    // The first mismatch ends its topic, and later sentences there are not tried. The sentence is
    // passed as the message so that the failure names it.
    for (const [frase, ouvida] of Object.entries(frases)) equal(ouvir(frase), ouvida, frase);
  });
}

test('a register shortens words, sizes stay', () => {
  // "lt" becomes "lata" beside a size in ml but stays after a bare 2, and "C/" opens up before 12
  // while the slash in 175/70 stays. Case counts: "lt" gives "lata", "CX" gives "CAIXA".
  const nomes: Record<string, string> = {
    'Cerv. Skol lt 350ml': 'Cerveja Skol lata 350ml',
    'COCA COLA 2 LT': 'COCA COLA 2 LT',
    'CX OVOS C/12': 'CAIXA OVOS COM 12',
    'PNEU 175/70 R13': 'PNEU 175/70 R13',
  };
  for (const [nome, inteiro] of Object.entries(nomes)) equal(nomeInteiro(nome), inteiro);
});
