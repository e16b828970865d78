/*
 * Plays scripted chats between a customer and the attendant, from a full cart to an order that
 * leaves, joins another or is given up. In a script, "> " is her message, round brackets hold what
 * she sends, what must happen or what must not be said, square brackets hold events from outside,
 * and the other lines are wording expected in the replies. Each script runs from top to bottom on
 * one conversation, so a later line rests on the cart, the answers and the question that earlier
 * lines left. Most of them end up in `fechar`, which picks the next question.
 */
import { test } from 'node:test';
import type { AttendantOption } from '../../paginas/whatsapp/contrato/atendimento.ts';
import { produtoDeProva } from '../../produtos/catalogoDeProva.ts';
import { ACEITA_TUDO, conversar, MERCADINHO, RESTAURANTE } from './conversaDeProva.ts';

// "sei lá" answers nothing, so the same question returns with the "É só me dizer o número" that is
// kept for a second asking. The yes sends the order and leaves no open cart behind, which is why
// the "sim" after it must not send a second one.
test('an order leaves once, after every answer and the yes of the customer', () =>
  conversar(
    RESTAURANTE,
    `
    > cardapio
    > 1
    > fechar
    • Prato do dia simples — R$ 18,00
    Você prefere *entrega* ou *retirada*?
    > sei lá
    É só me dizer o número
    Você prefere *entrega* ou *retirada*?
    > 1
    Me manda a sua *localização*
    > (localização)
    Agora me escreve o *endereço*
    > Rua 5, 12 - perto do mercado
    E como você prefere pagar?
    > 1
    *Confere o seu pedido:* 📝
    • Prato do dia simples — R$ 18,00
    🛵 *Entrega em:* Rua 5, 12 - perto do mercado (📍 localização recebida)
    💳 *Pagamento:* Dinheiro na entrega
    (não diz Seu pedido até agora)
    > isso
    (pedido: 1x prato 71; delivery, Rua 5, 12 - perto do mercado, cash; total 18)
    > sim
    (não diz pedido:)
    `,
  ));

test('"é isso" and "fechado" say yes to a summary, and "fechar" shows it again', () => {
  // "pode fechar" is a yes although "fechar" alone is not, and the thumb carries a skin tone,
  // which is a code point of its own after the emoji.
  for (const sim of [
    'é isso',
    'fechado',
    'Fechou!',
    'pode fechar',
    'sim, isso mesmo',
    'sim, pode mandar o pedido por favor',
    '👍🏽',
  ]) {
    // This shop has no delivery, no online payment and no card machine, so each question has one
    // possible answer. `fechar` fills in pickup and cash without asking, and the first "fechar"
    // already reaches the summary.
    conversar(
      { ...MERCADINHO, loja: { ...ACEITA_TUDO, entrega: false, pagamento_online: false, maquininha: false } },
      `
      > quero 1 coxinha
      > fechar
      🏪 *Retirada* na loja
      > fechar
      *Confere o seu pedido:* 📝
      > ${sim}
      (pedido: 1x Coxinha; pickup, cash; total 7)
      `,
    );
  }
});

test('whoever finds something wrong with the summary has said no yes to it', () => {
  // "isso" alone would send the order, as would "é isso". Here it stands inside a complaint, and a
  // yes found by that word alone would sell what she has just objected to.
  for (const dito of ['isso tá caro', 'tá errado isso', 'ué, faltou a coca'])
    conversar(
      MERCADINHO,
      `> quero 1 coxinha\n> fechar\n> retirada\n> pix\n*Confere o seu pedido:*\n> ${dito}\n(não diz (pedido:)`,
    );
});

test('whatever says that this is all closes the order', () => {
  // Half of these begin with "não" or only thank, yet after goods went into the cart they mean
  // that nothing more is wanted, not that the order is off.
  for (const texto of [
    'não',
    'Não, obrigada',
    'valeu!',
    'não, só isso',
    'tá bom, pode fechar por favor 🙏',
    'finalizar pedido',
  ]) {
    // The question about delivery or pickup is the first one of the closing, so seeing it proves
    // that the cart was closed.
    conversar(MERCADINHO, `> quero 1 coxinha\n> ${texto}\nVocê prefere *entrega* ou *retirada*?`);
  }
  // The same message closes the cart and answers the first question, so payment is asked next.
  conversar(MERCADINHO, '> quero 1 coxinha\n> só isso, vou retirar\nE como você prefere pagar?');
  // The first "não" turns down the offer that answered the Red Bull question and leaves the cart
  // open; only the second closes it. Once the closing has begun, "deixa pra lá" cancels the whole
  // order.
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    > tem red bull?
    > não
    • Coxinha
    Quer mais alguma coisa?
    > não
    Você prefere *entrega* ou *retirada*?
    > entrega
    > deixa pra lá
    Tudo bem, cancelei o pedido.
    `,
  );
});

// The old cart has to go before the new wish is added: one coxinha is R$ 7,00, while the three
// from before would alone make R$ 21,00.
test('whoever gives all up for something else has only that', () =>
  conversar(
    MERCADINHO,
    '> quero 3 coxinha e 1 gelo\n> esquece tudo, quero só uma coxinha\n*Total: R$ 7,00*',
  ));

// "só um minuto" must not be stored as a street. The second half arrives when the address is
// already noted, and is joined to it with a comma instead of replacing it or counting as a
// misunderstood answer.
test('an address that comes in two messages is one', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    > fechar
    > 1
    > só um minuto
    > Rua das Flores, 10
    Anotei o endereço 🏠
    (não diz Não entendi)
    > casa azul, ao lado da padaria
    E como você prefere pagar?
    > como assim
    É só me dizer o número
    > pix
    *Entrega em:* Rua das Flores, 10, casa azul, ao lado da padaria
    `,
  ));

// A "não" at the summary keeps both cart and answers. The answers live in the open order beside
// the cart, so after the coca is gone `fechar` finds nothing left to ask and goes straight to the
// summary, now with 7 as the total.
test('after the summary the cart can change, and what was answered is not asked again', () =>
  conversar(
    MERCADINHO,
    `
    > quero 2 coca lata e 1 coxinha
    > fechar
    > 2
    > dinheiro
    *Confere o seu pedido:* 📝
    > não
    Sem problema 🙂 Me diz o que mudar
    > tira a coca
    Tirei *Coca-Cola Lata 350ml*.
    *Total: R$ 7,00*
    > fechar
    *Confere o seu pedido:* 📝
    > sim
    (pedido: 1x Coxinha; pickup, cash; total 7)
    `,
  ));

// The menu of the greeting also has a *1*, but during the closing the number belongs to the
// question last asked: first delivery, later cash. At the summary a "1" is no yes and only brings
// the summary back. Questions in between are answered, or admitted as unknown, and the open
// question follows again.
test('a question at the summary changes nothing, and the yes after it still sends the order', () =>
  conversar(
    MERCADINHO,
    `
    > oi
    *1* — Ver a minha conta
    > quero 1 coxinha
    > fechar
    > 1
    > quanto deu?
    *Total: R$ 7,00*
    Me manda a sua *localização*
    > quanto tempo demora?
    Essa eu não sei te responder 😅
    Me manda a sua *localização*
    > Rua das Flores, 10
    > pular
    > 1
    *Confere o seu pedido:* 📝
    > quanto é a entrega?
    Essa eu não sei te responder 😅
    *Confere o seu pedido:* 📝
    > 1
    *Confere o seu pedido:* 📝
    > quanto deu?
    *Confere o seu pedido:* 📝
    > Sim, obrigada!
    (pedido: 1x Coxinha; delivery, Rua das Flores, 10, cash; total 7)
    `,
  ));

// Calling the address wrong reopens the questions about the place, and the new street replaces the
// old one instead of being joined to it. The new way to pay is swapped in directly, and each
// change leads back to a summary that needs its own yes.
test('a wrong street and another way to pay can be put right at the summary', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    > fechar
    > 1
    > Rua Errada, 99
    > pular
    > dinheiro
    > o endereço está errado
    Me manda a sua *localização*
    > Rua Certa, 10
    > pular
    *Entrega em:* Rua Certa, 10
    > quero pagar no pix
    💳 *Pagamento:* PIX
    > sim
    (pedido: 1x Coxinha; delivery, Rua Certa, 10, pix; total 7)
    `,
  ));

// "troca o pix por dinheiro" names two ways, and the one already noted is the one to drop. Asking
// whether cards are taken also chooses the card. A split sum cannot be noted, so she is told so
// and the cash from before stays.
test('of two ways to pay the one that was noted goes, unless she parts the sum', () =>
  conversar(
    MERCADINHO,
    `
    > 2 coxinha, vou buscar e pago no pix
    > só isso
    *Pagamento:* PIX
    > troca o pix por dinheiro
    *Pagamento:* Dinheiro no balcão
    > a maquininha funciona? cartão pode?
    *Pagamento:* Cartão
    > quero pagar em dinheiro
    > metade em dinheiro e metade no pix
    só consigo anotar um jeito de pagar
    *Pagamento:* Dinheiro no balcão
    `,
  ));

// `faltaARua` asks for the street once and `pediuARua` remembers it. The street then goes in front
// of the place she gave first. Asking for change implies cash and is kept as a note too. In "é 21
// e não 12" the noted number 12 is the one replaced, whatever the word order, and the 2x of the
// cart must not move.
test('a place without a street is asked about once, and a corrected number takes the place of the old one', () =>
  conversar(
    MERCADINHO,
    `
    > quero 2 coxinha
    > fechar
    > entrega
    > na portaria do prédio azul
    Me diz também o *endereço* com a *rua* e o *número*
    > rua das flores 10
    Manda também a sua *localização*
    > pular
    > vou precisar de troco pra 50
    *Entrega em:* rua das flores 10, na portaria do prédio azul
    *Pagamento:* Dinheiro na entrega
    *Observação:* vou precisar de troco pra 50
    > o número é 12
    *Entrega em:* rua das flores 12, na portaria do prédio azul
    > é 21 e não 12
    2x Coxinha
    *Entrega em:* rua das flores 21, na portaria do prédio azul
    `,
  ));

// The address comes while payment is being asked. It overrules the pickup, so the location is
// asked for next, which pickup never needs.
test('whoever was to come for it and then tells where she lives has it delivered', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    > fechar
    > vou buscar
    E como você prefere pagar?
    > rua das flores 10
    Manda também a sua *localização*
    `,
  ));

// "uma" could pass for the 1 of "1 — Entrega". It has to raise the last goods from 1 to 2, and the
// missing request for the location shows that delivery was not chosen.
test('"mais uma" counts goods, also where an answer has a number', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    > fechar
    1 — Entrega
    > põe mais uma
    • 2x Coxinha
    (não diz *localização*)
    `,
  ));

test('an order that the kitchen has is changed by people', () => {
  // Each of these could also be read as an edit of an open cart: a new address, a cancelling, a
  // note.
  for (const mudanca of [
    'muda o endereço do meu pedido, é na casa da minha irmã',
    'quero cancelar meu pedido',
    'esqueci de avisar, meu pedido é sem cebola',
  ]) {
    // After the yes no cart is open here, so there is nothing for the attendant to change.
    // "Limpei" must not appear, since it would make her believe that the order was cancelled.
    conversar(
      MERCADINHO,
      `
      > quero 1 coxinha
      > fechar
      > 2
      > dinheiro
      > sim
      (pedido: 1x Coxinha; pickup, cash; total 7)
      [o pedido entrou: 0042]
      > ${mudanca}
      alguém te responde em instantes
      (não diz Limpei)
      `,
    );
  }
});

// The first offer is still unanswered when she closes, and the "1" must choose delivery, not
// accept the beer. The second offer is made during the closing and does own the "sim". Adding
// goods pauses the closing, and the next "fechar" goes on at the location because delivery is
// remembered.
test('an offer made before the closing does not swallow its answers', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    > tem skol lata 350?
    Quer que eu coloque no seu pedido?
    > fechar
    > 1
    Me manda a sua *localização*
    > tem red bull?
    Quer que eu coloque no seu pedido? Responda *sim*
    > sim
    • Red Bull 250ml
    Quer mais alguma coisa?
    > pão de queijo
    • Pão de Queijo
    > fechar
    Me manda a sua *localização*
    `,
  ));

// The street name contains "pessoa", the very word that calls a human, so the word alone may not
// decide.
test('people live in the Avenida João Pessoa, and still reach a person', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    > fechar
    > 1
    > Av. João Pessoa, 123
    Anotei o endereço 🏠
    > quero falar com uma pessoa
    alguém te responde em instantes
    `,
  ));

// The photo must not count as an answer: moving on to delivery or pickup would drop the joining
// unasked. The "2" then declines it, and the same digit next means pickup.
test('a photo at a question of the closing brings that very question again', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    [o pedido entrou: 0042]
    > fechar
    Quer juntar ao seu pedido *0042*?
    > (foto)
    Não consigo ver a foto 😕 — me escreve, por favor:
    Quer juntar ao seu pedido *0042*?
    (não diz retirada)
    > 2
    Você prefere *entrega* ou *retirada*?
    > 2
    > 1
    *Confere o seu pedido:*
    > (áudio)
    Não consigo ouvir o áudio
    *Confere o seu pedido:*
    `,
  ));

// `fechar` offers the joining before it checks the minimum, so a R$ 3,00 cart passes. When the
// joining fails, the minimum of 10 applies and 7 are missing; a coxinha of R$ 7,00 brings it to
// exactly 10, which is enough. "12" is neither 1 nor 2, and after 61 minutes the old order is no
// longer offered.
test('more for an order of the last hour joins it, without minimum and without new questions', () =>
  conversar(
    { ...MERCADINHO, loja: { ...ACEITA_TUDO, pedido_minimo: 10 } },
    `
    [o pedido entrou: 0042]
    > quero 1 pão de queijo
    escreva *fechar* — aí eu pergunto se junta ao seu pedido *0042*.
    > fechar
    Quer juntar ao seu pedido *0042*? Vai na mesma entrega, sem taxa de novo.
    1 — Sim, junta ao pedido *0042*
    > 12
    Não entendi 😅
    Responda *1* para juntar
    > 1
    (junta ao pedido 0042: 1x Pão de Queijo)
    [já não dá para juntar]
    A loja atende a partir de *R$ 10,00* em produtos — faltam *R$ 7,00*.
    > 1 coxinha
    (não diz 0042)
    > fechar
    Você prefere *entrega* ou *retirada*?
    [passam minutos: 61]
    > quero 2 coxinha
    > fechar
    (não diz juntar)
    `,
  ));

// The twelve repeated questions make the conversation long before the order leaves. Its length
// must not keep a later wish from opening a cart.
test('who took many replies to order can still add to it', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    ${'> quanto deu?\n'.repeat(12)}
    > fechar
    > 2
    > 1
    > sim
    (pedido: 1x Coxinha; pickup, cash; total 7)
    [o pedido entrou: 0042]
    > quero mais um pão de queijo
    • Pão de Queijo
    `,
  ));

test('who speaks of another order gets another order', () => {
  // Each pair is her reply to the joining question and what must follow. "sim, mas não demora"
  // holds a "não" and still joins, while "pode" alone settles nothing: it opens both a joining and
  // a separate order.
  for (const [resposta, texto] of [
    ['quero um pedido novo', 'Você prefere *entrega*'],
    ['pode fazer outro pedido', 'Você prefere *entrega*'],
    ['pode ser separado', 'Você prefere *entrega*'],
    ['não', 'Você prefere *entrega*'],
    ['sim, mas não demora', '(junta ao pedido 0042: 1x Coxinha)'],
    ['pode juntar', '(junta ao pedido 0042: 1x Coxinha)'],
  ]) {
    conversar(MERCADINHO, `[o pedido entrou: 0042]\n> quero 1 coxinha\n> fechar\n> ${resposta}\n${texto}`);
  }
});

// The link carries the cart in its `c` parameter. Choosing to close here marks the open order, so
// `fechar` passes over the link and asks its own questions.
test('the web store takes the whole cart by a link, unless she prefers to close here', () =>
  conversar(
    { ...MERCADINHO, linkDaVitrine: 'https://loja.example/m' },
    `
    > quero 2 coxinha
    > fechar
    Seu carrinho já está pronto na nossa loja 👇
    https://loja.example/m?c=
    Se preferir fechar por aqui mesmo, responda *aqui*.
    > prefiro fechar por aqui mesmo
    Você prefere *entrega* ou *retirada*?
    `,
  ));

// Sending had emptied the conversation of its order. The refusal restores the goods, so the coca
// joins the two coxinhas, but not the answers, so pickup has to be chosen again.
test('a refused order brings its cart back, and its questions are asked anew', () =>
  conversar(
    MERCADINHO,
    `
    > quero 2 coxinha
    > fechar
    > 2
    > 1
    > sim
    (pedido: 2x Coxinha; pickup, cash; total 14)
    [a loja recusa o pedido]
    > mais 1 coca lata
    • 2x Coxinha
    • Coca-Cola Lata 350ml
    > fechar
    Você prefere *entrega* ou *retirada*?
    `,
  ));

// Without the shop's data the minimum counts as 0 and no body for the server comes about, so
// `fechar` apologizes and drops the order instead of asking on.
test('no order is closed for a shop that nobody could ask', () =>
  conversar(
    { ...MERCADINHO, loja: null },
    `
    > quero 2 coxinha
    > fechar
    Desculpa, não consegui fechar o pedido por aqui 😕 Já já alguém da loja fala com você.
    `,
  ));

// In floating point 3 × 0.7 + 1.9 lands a hair below 4. `emCentavos` rounds both sides to 400,
// nothing is missing, and she is not turned away over R$ 0,00.
test('sums of cents reach the minimum of the shop', () =>
  conversar(
    {
      ...MERCADINHO,
      catalogo: [
        produtoDeProva({ nome: 'Chiclete', preco: 0.7 }),
        produtoDeProva({ nome: 'Paçoca', preco: 1.9 }),
      ],
      loja: { ...ACEITA_TUDO, pedido_minimo: 4 },
    },
    `
    > quero 3 chiclete e 1 paçoca
    *Total: R$ 4,00*
    > fechar
    Você prefere *entrega* ou *retirada*?
    `,
  ));

test('“cancela” gives the order up whatever stands around it, and “não cancela” does not', () => {
  const pedido = '> quero 1 coxinha\n> fechar\n';
  conversar(
    MERCADINHO,
    `${pedido}> meu marido viu o preço e fez uma cara... cancela kkkk\nTudo bem, cancelei o pedido.`,
  );
  // The word "cancela" is there as well, but it is negated, so the order has to survive.
  conversar(MERCADINHO, `${pedido}> não cancela não hein\n(não diz cancelei)`);
});

test('what is said in passing of the way to get it and to pay is not asked again', () => {
  // The first text answers everything for a pickup and leads to the summary; the second leaves the
  // place of delivery open.
  for (const [texto, pergunta] of [
    ['2 coxinha, vou buscar e pago no pix', 'Confere o seu pedido'],
    ['2 coxinha no cartão pra entregar', '*endereço*'],
  ]) {
    conversar(MERCADINHO, `> ${texto}\n> fechar\n${pergunta}`);
  }
});

test('a question beside her yes is answered, and the order leaves', () => {
  // This script stops at the summary of a pickup, so that each message added below is her reply to
  // it.
  const quase = '> quero 1 coxinha\n> fechar\n> vou buscar\n> pix\n*Confere o seu pedido:*\n';
  const horario: AttendantOption = {
    tipo: 'texto',
    titulo: 'Horário',
    texto: 'Todo dia das 6h às 20h.',
    palavras: [],
  };
  const loja = { ...MERCADINHO, opcoesProprias: [horario] };
  // The shop's own text answers the question, and the order still leaves in the same turn.
  conversar(loja, `${quase}> isso. até que horas posso buscar?\n(pedido: 1x Coxinha\n6h às 20h`);
  // Nobody wrote an answer to this one, so a person is called, but that does not hold the order
  // back.
  conversar(loja, `${quase}> sim. vocês são parentes do seu Jorge?\n(pedido: 1x Coxinha\nalguém te responde`);
  // Asking for goods that the shop sells may still change the cart, so her "isso" does not send it
  // yet.
  conversar(loja, `${quase}> isso. tem gelo?\nGelo 5kg\n(não diz (pedido:)`);
  // The same point for a delivery, where words after the yes can describe the place or change it.
  const entregue =
    '> quero 1 coxinha\n> fechar\n> entrega\n> rua um, 20\n> pular\n> pix\n*Confere o seu pedido:*\n';
  conversar(
    loja,
    `${entregue}> isso. é a casa verde com um pinheiro na frente\n(pedido: 1x Coxinha\ncasa verde`,
  );
  conversar(loja, `${entregue}> isso, deixa na portaria\n(pedido: 1x Coxinha`);
  // Another street changes what she said yes to, so the address is replaced and the order waits
  // for a new yes.
  conversar(loja, `${entregue}> isso, mas na rua dois, 30\n*Entrega em:* rua dois, 30\n(não diz (pedido:)`);
});

test('whoever tells that the PIX is paid is believed, and the shop is called where only it can see that', () => {
  // A photo counts as a receipt here, because a PIX code was sent shortly before.
  for (const dito of [
    'pronto, paguei',
    'já fiz o pix',
    'paguei no pix agora',
    'segue o comprovante',
    '(foto)',
  ]) {
    conversar(MERCADINHO, `[o pedido entrou, com o código do PIX]\n> ${dito}\nAssim que o pagamento cair`);
    // With a code of the shop's own the attendant promises no automatic notice; it tells the shop
    // instead.
    conversar(MERCADINHO, `[o pedido entrou, com o código do PIX: da loja]\n> ${dito}\nJá avisei a loja`);
  }
  // The photo after "paguei" repeats what was already answered, so it gets silence. It must not
  // linger as an unseen photo that the next question is taken to be about.
  conversar(
    MERCADINHO,
    `
    [o pedido entrou, com o código do PIX]
    > paguei
    Assim que o pagamento cair
    > (foto)
    (silêncio: menu já foi há pouco)
    > vocês consertam celular?
    (não diz foto)
    `,
  );
  // After 40 minutes a photo is no longer taken for a receipt, and "paguei" with nothing delivered
  // is a complaint for a person.
  const chegaram = '[o pedido entrou, com o código do PIX]\n[passam minutos: 40]\n';
  conversar(MERCADINHO, `${chegaram}> (foto)\n(não diz pagamento)`);
  conversar(
    MERCADINHO,
    `${chegaram}> paguei e não chegou nada\nalguém te responde\n(não diz pagamento cair)`,
  );
});

// The first three are kept for the shop in her own words. In the last two the greeting and the
// name are cut off and only the address stays, even where the street comes without the word "rua".
test('who fetches it, where it is to be left and where she lives reach the shop, however she says it', () => {
  for (const [dito, resposta] of [
    ['quem vai pegar é o Biu da carroça', '📝 quem vai pegar é o Biu da carroça'],
    ['o Júnior busca', '📝 o Júnior busca'],
    ['entrega na secretaria da igreja', 'secretaria da igreja'],
    ['aqui é o Seu Ivo da Felipe Camarão 512, Bom Fim', '*Entrega em:* Felipe Camarão 512, Bom Fim'],
    ['aqui é a Lourdes, da Rua Vidal de Negreiros, 215', '*Entrega em:* Rua Vidal de Negreiros, 215'],
  ])
    conversar(MERCADINHO, `> quero 1 coxinha\n> ${dito}\n${resposta}`);
  // "aqui em casa" chooses delivery but tells the courier nothing, so no note is made.
  conversar(
    MERCADINHO,
    '> quero 1 coxinha\n> pode entregar aqui em casa, por favor?\n*Entrega*\n(não diz 📝)',
  );
});

test('whoever has no change says so to the courier, and refuses nothing', () => {
  const quase = '> quero 1 coxinha\n> fechar\n> vou buscar\n> dinheiro\n*Confere o seu pedido:*\n';
  // "não tenho trocado" begins like a refusal, yet it goes into the order as a note, word for
  // word.
  for (const dito of ['não tenho trocado', 'vou precisar de troco'])
    conversar(MERCADINHO, `${quase}> ${dito}\n*Observação:* ${dito}`);
  conversar(MERCADINHO, `${quase}> não precisa de troco\n(não diz *Observação:*)`);
});

// "folha 20" must not start a search for goods, nor its number count as a quantity. It is kept as
// the beginning of the address, and the next message completes it.
test('part of a town is where she lives, and nothing that the shop could sell', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    > é na folha 20
    (não diz achei)
    > quadra 5 lote 19
    🛵 *Entrega em:* folha 20, quadra 5 lote 19
    `,
  ));
