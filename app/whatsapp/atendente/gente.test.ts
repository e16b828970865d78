/*
 * Plays scripted chats in which the attendant has to hand over to a person, or must not: health
 * and danger, credit, complaints, quotes, appointments and photos. The scripts check both sides of
 * that border: what she is promised, and that no goods are offered or put in the cart where people
 * must decide. Several go on after the promise, because the state it leaves decides whether her
 * next message gets silence, an answer or a place in the cart.
 */
import { test } from 'node:test';
import { conversar, MERCADINHO } from './conversaDeProva.ts';

// The goods named here are all sold, so a plain search would say "Tem sim" or list them. Once
// health is in question, even the shorter "sem glúten" must get no such yes.
test('where health is at stake a person answers, and nobody hears that there is such a thing', () =>
  conversar(
    MERCADINHO,
    `
    > minha filha tem alergia a leite, a coxinha leva leite?
    Isso precisa de uma resposta certa, de uma pessoa
    > tem coxinha sem glúten?
    (não diz Tem sim)
    na tela da loja
    > ele toma anticoagulante, queria saber do farmacêutico se pode tomar red bull junto
    Isso precisa de uma resposta certa, de uma pessoa
    (não diz •)
    > a de frango leva gergelim? ele já foi parar no hospital de alergia
    (não diz Tem sim)
    `,
  ));

// The shop's text is quoted but still waits for a person's confirmation. "quero 2" names nothing
// and takes the coxinha from the question before it, and both remarks on health travel with the
// order as notes.
test('what the shop has written of it is told at once, and whoever prepares her order reads of the allergy', () =>
  conversar(
    {
      ...MERCADINHO,
      opcoesProprias: [
        { tipo: 'texto', titulo: 'Glúten', texto: 'A coxinha não leva glúten.', palavras: [] },
      ],
    },
    `
    > minha filha é celíaca, a coxinha tem glúten?
    A coxinha não leva glúten.
    espere a confirmação de uma pessoa
    > então quero 2
    • 2x Coxinha
    minha filha é celíaca
    > e 1 gelo, meu marido é alérgico a amendoim
    • Gelo 5kg
    alérgico a amendoim
    `,
  ));

// The shop's text shares "gás" and the talk of exchange with her message. Matching by words would
// answer a leak with a price, so danger has to be recognised first.
test('danger is no question that a text of the shop answers', () =>
  conversar(
    {
      ...MERCADINHO,
      opcoesProprias: [
        {
          tipo: 'texto',
          titulo: 'Gás',
          texto: 'O preço do gás é na troca do vasilhame vazio.',
          palavras: [],
        },
      ],
    },
    `
    > tá um cheiro forte de gás na cozinha depois que o rapaz trocou o botijão, o que eu faço???
    Isso precisa de uma resposta certa, de uma pessoa
    ligue *192*
    (não diz vasilhame)
    `,
  ));

// The credit is for people to settle, but the goods are in the cart and her wish is noted. Her
// thanks get silence, while "só isso" still closes the order: waiting for a person does not block
// the cart.
test('who buys on credit keeps her order, and waits for a person in peace', () =>
  conversar(
    MERCADINHO,
    `
    > me vê 2 coxinha e anota na minha caderneta
    Isso quem combina com você é uma pessoa da loja
    • 2x Coxinha
    anota na minha caderneta
    > ok, fico no aguardo
    (silêncio: conversa com atendente humano)
    > só isso
    Você prefere *entrega* ou *retirada*?
    `,
  ));

test('what was ordered elsewhere is changed by people, and an offer is given up without them', () => {
  conversar(MERCADINHO, '> preciso cancelar o bolo de amanhã\nalguém te responde em instantes');
  // The offer put nothing in a cart, so giving it up cancels nothing and needs no reply.
  conversar(MERCADINHO, '> tem gelo?\n• Gelo 5kg\n> ah, deixa pra lá\n(silêncio: menu já foi há pouco)');
});

// "ok" would accept an offer if one were pending. After the promise of a person it only means that
// she will wait.
test('whoever waits for a person has not accepted the offer beside that promise', () =>
  conversar(
    MERCADINHO,
    `
    > quero 80 coxinha pra escola, dá pra fechar um preço contigo?
    alguém te responde em instantes
    > ok, fico no aguardo
    (silêncio: conversa com atendente humano)
    `,
  ));

// "quanto fica?" and "igual essa" point at the photo, which the attendant cannot see. As soon as
// she names the goods, the photo no longer matters and the price is given.
test('a question below a photo is for whoever can see it, and one with a name is not', () =>
  conversar(
    MERCADINHO,
    `
    > (foto)
    Não consigo ver a foto
    > quanto fica?
    A foto eu não consigo ver 😕
    > quero uma igual essa
    A foto eu não consigo ver 😕
    > quanto tá a coxinha?
    R$ 7,00
    `,
  ));

// These mention goods and numbers as an order would; the 12 and the 4 count what went wrong, not
// what she wants.
for (const queixa of [
  'a coxinha chegou fria e murcha',
  'o bolo que mandaram veio todo amassado no caminho',
  'dos 12 ovos que levei, 4 estavam quebrados',
]) {
  test(`“${queixa}” is for people, and sells nothing`, () =>
    conversar(MERCADINHO, `> ${queixa}\nalguém te responde em instantes\n(não diz •)`));
}

// Asking twice what she wants would lead nowhere, so the second message without any goods calls a
// person.
test('whoever wants nothing that can be looked for is asked once, and then people come', () =>
  conversar(
    MERCADINHO,
    `
    > quero fazer um pedido
    Me escreve o que você quer
    > quero fazer um pedido grande
    Já deixei a nossa conversa na tela da loja
    `,
  ));

// Here too the goods are known and the quantities clear, but a price for so many is not the
// attendant's to give.
for (const pedido of [
  'queria um orçamento de 200 coxinhas e 10 gelos pra uma formatura',
  'tenho uma lanchonete e uso umas 100 coxinhas por semana, fazem preço?',
]) {
  test(`“${pedido}” is settled between people`, () =>
    conversar(MERCADINHO, `> ${pedido}\nIsso quem combina com você é uma pessoa da loja\n(não diz •)`));
}

// A bare "oi?" stays with the awaited person. Goods are served at once and added to the cart from
// before: 1 + 2 = 3.
test('whoever asked for a person over her cart, and orders on before one has come, is served', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    > tem alguém aí?
    alguém te responde em instantes
    > oi?
    (silêncio: conversa com atendente humano)
    > quero mais 2 coxinhas
    • 3x Coxinha
    `,
  ));

// Asking for a time needs a person even when the shop's text is quoted, and "às 9h?" still belongs
// to the bath spoken of before. Asking only the price needs nobody. Neither does the haircut,
// since its text says that no booking is made. The 90 minutes keep an earlier promise from
// colouring the next reply.
test('whoever wants an hour that the shop has to give her is told what stands written, and people come', () =>
  conversar(
    {
      ...MERCADINHO,
      opcoesProprias: [
        {
          tipo: 'texto',
          titulo: 'Banho',
          texto: 'Banho e tosa com hora marcada, a partir de R$ 60.',
          palavras: ['banho', 'tosa'],
        },
        {
          tipo: 'texto',
          titulo: 'Corte',
          texto: 'Corte de cabelo por ordem de chegada, sem marcar.',
          palavras: ['cortar', 'cabelo'],
        },
      ],
    },
    `
    > queria marcar banho pro Thor amanhã de tarde, tem vaga?
    Banho e tosa com hora marcada
    Isso quem combina com você é uma pessoa da loja
    [passam minutos: 90]
    > quanto é o banho?
    Banho e tosa com hora marcada
    (não diz pessoa da loja)
    > pode ser às 9h?
    Isso quem combina com você é uma pessoa da loja
    [passam minutos: 90]
    > tem horário pra cortar o cabelo hoje?
    por ordem de chegada
    (não diz pessoa da loja)
    `,
  ));

// Searching for the cake would end in "Não achei", which turns away a customer whom people could
// serve.
test('what she needs for a feast, and nobody has on a shelf, is arranged by people', () =>
  conversar(
    MERCADINHO,
    `
    > Preciso de um bolo de três andares pro meu casamento, em novembro. Podemos marcar uma conversa?
    Isso quem combina com você é uma pessoa da loja
    (não diz Não achei)
    `,
  ));

// Her second message names nothing to look for. It is taken as part of the request that is already
// waiting, not as a fresh start that would bring the menu.
test('whoever was promised a person is sent no menu', () =>
  conversar(
    MERCADINHO,
    `
    > tem amoxicilina?
    alguém te confirma em instantes
    > mas é só uma caixinha
    Já deixei a nossa conversa na tela da loja
    `,
  ));
