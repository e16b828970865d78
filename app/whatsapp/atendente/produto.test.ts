/*
 * Plays short chats against the attendant and checks how it answers questions about products, and
 * how the next message takes up what was shown. In a script, lines with ">" are the customer's,
 * square brackets pass time or let the shop write, and the rest is text expected in the reply, or
 * barred from it by "(não diz …)". The last test calls `Atendente` directly, since it checks the
 * plan's `aprendido` and not the reply's words.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { produtoDeProva } from '../../produtos/catalogoDeProva.ts';
import { Atendente } from './atendente.ts';
import { conversar, MERCADINHO, RESTAURANTE } from './conversaDeProva.ts';

test('a question about a product is answered from the shelves, before any menu', () =>
  conversar(
    MERCADINHO,
    `
    > oi tem red bull? quanto tá?
    • Red Bull 250ml — R$ 11,00
    > tem brahma?
    *brahma*
    alguém te confirma
    (não diz não temos)
    > brahma?
    *brahma*
    > tem promoção hoje?
    Heineken Long Neck — R$ 7,50
    `,
  ));

// A bare "ok" takes nothing. "3 do 2" is three of option 2, so 3 × R$ 12,00 gives R$ 36,00. The 11
// minutes at the end just pass the ten of `MINUTOS_DA_OFERTA`.
test('an offer is taken by a yes, a number or a quantity, while it stands', () =>
  conversar(
    MERCADINHO,
    `
    > quanto tá o gelo?
    Quer que eu coloque no seu pedido? Responda *sim*
    > ok
    (não diz Seu pedido)
    [passam minutos: 31]
    > quanto tá o gelo?
    > Adicione no meu carrinho
    • Gelo 5kg — R$ 12,00
    > tem coca?
    > sim
    Qual *coca* você quer?
    > 3 do 2
    • Gelo 5kg
    • 3x Coca-Cola 2 Litros — R$ 36,00
    > quanto tá a coxinha?
    [passam minutos: 11]
    > sim
    (não diz Coxinha)
    `,
  ));

// 2 × 7 + 3 = 17. `orcar` marks the offer as `juntas` and keeps the words asked, so the yes has
// them read again as an order instead of asking which one.
test('several things asked about have one price, and one yes', () =>
  conversar(
    MERCADINHO,
    `
    > quanto sai 2 coxinhas e um pão de queijo?
    • Coxinha — R$ 7,00 (2 por R$ 14,00)
    • Pão de Queijo — R$ 3,00
    Fica tudo por *R$ 17,00*
    > tá bom, pode fazer
    • 2x Coxinha — R$ 14,00
    • Pão de Queijo — R$ 3,00
    `,
  ));

test('what only people can settle is left to them, and the order goes on', () =>
  conversar(
    MERCADINHO,
    `
    > queria encomendar um bolo decorado pro aniversário da minha filha
    Isso quem combina com você é uma pessoa da loja
    (não diz Não achei)
    > me vê 2 coxinha e marca na conta do meu pai
    Isso quem combina com você é uma pessoa da loja
    • 2x Coxinha
    `,
  ));

// The menu is newer than the offer of coca, so `esperaResposta` no longer lets the "1" pick a
// product, though the ten minutes are not over.
test('after a menu, a number is an option of the menu', () =>
  conversar(
    MERCADINHO,
    '> tem coca?\n[passam minutos: 1]\n> oi\n*2* — Falar com uma pessoa\n> 1\n(a conta)',
  ));

test('"quero um" means what was just shown, when it can be sold here', () => {
  const escolha =
    'Copão de Gin tem escolhas a fazer (tamanho, sabor…) — monte aqui: https://loja.example/m?p=';
  for (const [loja, pergunta, resposta] of [
    [RESTAURANTE, 'tem coxinha?', '• Coxinha — R$ 7,00\n*Total: R$ 7,00*'],
    [RESTAURANTE, 'tem coca?', 'Qual *coca* você quer?\n*1.* Coca-Cola Lata 350ml — R$ 6,00'],
    [MERCADINHO, 'tem heineken 600?', 'Acabou: Heineken 600ml. 😕'],
    [
      MERCADINHO,
      'tem voucher presente?',
      'está sem preço aqui no atendimento automático 🙏 Para pedir, responda *2*',
    ],
    [{ ...MERCADINHO, linkDaVitrine: 'https://loja.example/m' }, 'tem copão?', escolha],
    [{ ...RESTAURANTE, pedidos: () => false }, 'tem coxinha?', '(não diz Seu pedido)'],
  ] as const) {
    conversar(
      loja,
      `> ${pergunta}\n> me vê uma dessa aí\n> quero um\n${resposta}`.replace('> me vê uma dessa aí\n', ''),
    );
  }
  // With nothing shown, or shown 11 minutes ago, "quero um" points at nothing and must not open an
  // order.
  conversar(
    MERCADINHO,
    '> quero um\n(não diz Seu pedido)\n> tem copão?\n[passam minutos: 11]\n> quero um\nPode me dizer o *nome do produto*?',
  );
});

// Only the bare name goes unanswered while the shop is writing; "tem gelo?" is plainly a question
// and still gets its price.
test('a name alone may be meant for the person of the shop who is writing here', () =>
  conversar(
    MERCADINHO,
    `
    > gelo
    • Gelo 5kg
    [a loja escreve]
    > gelo
    (silêncio: quem falou foi a loja)
    > tem gelo?
    • Gelo 5kg
    [passam minutos: 61]
    > gelo
    • Gelo 5kg
    `,
  ));

test('a word that nobody knew is learnt from what the customer writes next, when it can mean one thing', () => {
  const catalogo = [
    'Amstel Lata 350ml',
    'Amstel Long Neck 269ml',
    'Coca-Cola Lata',
    'Coca-Cola 2L',
    'Heineken',
  ].map((nome, i) => produtoDeProva({ nome, id: `id-${i + 1}` }));
  // Strings are messages, each ten seconds after the last; numbers are minutes of silence. Every
  // message overwrites `voto`, so only what the last one taught is returned, and null if it taught
  // nothing.
  const votar = (...frases: (string | number)[]) => {
    let agora = 1_800_000_000_000;
    const atendente = new Atendente({ ligado: true, catalogo, agora: () => agora });
    let voto: unknown;
    for (const texto of frases) {
      if (typeof texto === 'number') agora += texto * 60_000;
      else {
        agora += 10_000;
        const plano = atendente.decidir({
          telefone: '5511988887777',
          nome: null,
          texto,
          tipo: 'texto',
          minha: false,
          quando: agora,
        });
        voto = 'aprendido' in plano && plano.aprendido;
      }
    }
    return voto || null;
  };
  const voto = { termo: 'cascudinho', produto: 'id-2' };
  // `id-2` is the second name of the catalogue, Amstel Long Neck. Nothing is learnt when the "1"
  // settles the doubt about coca, when two words were unknown, when "amstel" fits two products, or
  // after six minutes.
  for (const [conversa, esperado] of [
    [['quero 2 cascudinho e uma heineken', '2 amstel long neck'], voto],
    [['tem cascudinho?', 'tem amstel long neck?'], voto],
    [['quero 2 cascudinho', 'amstel', '2'], voto],
    [['quero 2 cascudinho', '2 amstel long neck', 'mais uma heineken'], null],
    [['quero 2 cascudinho e uma coca', '1'], null],
    [['quero 2 cascudinho e 2 bagulhete', 'amstel long neck'], null],
    [['quero 2 cascudinho', 'tem amstel?'], null],
    [['quero 2 cascudinho', 6, '2 amstel long neck'], null],
  ] as const) {
    assert.deepEqual(votar(...conversa), esperado, conversa.join(' / '));
  }
});
