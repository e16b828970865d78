/*
 * Plays whole chats against a bakery and checks which of the shop's own texts come back as
 * answers, and when a person is promised instead. Each script is read in order: a line with ">" is
 * what the customer writes, the lines below it are what the reply must contain, and "(não diz …)"
 * is what it must leave out. Later messages lean on earlier ones, so a script's order matters.
 * Scripts that need other texts spread the bakery and replace its whole list of texts.
 */
import { test } from 'node:test';
import { conversar, MERCADINHO } from './conversaDeProva.ts';

/**
 * With no words in palavras, a text can be matched only by its title and its sentences.
 */
const texto = (titulo: string, texto: string) => ({ tipo: 'texto' as const, titulo, texto, palavras: [] });

/**
 * Encomendas is the one text here of more than 200 letters, so its answer is cut down to the
 * matching sentence and likely neighbours; the shorter ones come back whole. The greeting is cut
 * like that at any length.
 */
const PADARIA = {
  ...MERCADINHO,
  boasVindas: 'Oi, bem-vindo à Padaria do Zé! Na segunda-feira a padaria não abre.',
  opcoesProprias: [
    texto('Horário', 'Todo dia das 6h às 20h.'),
    texto('Fornadas', 'Pão francês quentinho às 7h, 10h e 16h30.'),
    texto('Conservação', 'A coxinha congelada dura 3 meses no freezer.'),
    texto(
      'Encomendas',
      'Bolo de festa só com 2 dias de antecedência, e metade do valor é paga na hora do pedido. ' +
        'Salgados para mais de 50 pessoas precisam de 1 dia. Aos domingos não entregamos encomendas: elas são retiradas ' +
        'no balcão até o meio-dia. Trocamos o sabor do recheio até a véspera, sem cobrar nada por isso.',
    ),
  ],
};

test('whoever asks what the shop has written is told exactly that, also where it names goods', () =>
  conversar(
    PADARIA,
    `
    > que horas sai pão quentinho de tarde?
    Pão francês quentinho às 7h, 10h e 16h30.
    (não diz Todo dia)
    > quanto tempo dura a coxinha no freezer?
    A coxinha congelada dura 3 meses no freezer.
    (não diz Quer que eu coloque)
    > com quantos dias de antecedência peço um bolo de festa?
    Bolo de festa só com 2 dias de antecedência
    (não diz alguém te responde)
    (não diz Trocamos o sabor)
    > segunda-feira vocês abrem?
    Na segunda-feira a padaria não abre.
    (não diz bem-vindo)
    `,
  ));

// The freezer text names the coxinha too, so a shared word alone must not make it the answer.
test('what stands in no text is still answered from the shelves, or by people', () =>
  conversar(
    PADARIA,
    `
    > quanto tá a coxinha?
    Coxinha
    (não diz 3 meses)
    > a coxinha é frita em óleo de quê?
    alguém te responde
    (não diz 3 meses)
    `,
  ));

// The fee stays out of the item's line: the coxinha is still R$ 7,00 once she accepts, without
// naming it again.
test('a price with the delivery is two answers: what it costs, and the fee', () =>
  conversar(
    { ...PADARIA, opcoesProprias: [texto('Taxa de entrega', 'A taxa é R$ 5,00 até 3 km.')] },
    `
    > quanto fica uma coxinha com entrega?
    A taxa é R$ 5,00
    Coxinha — R$ 7,00
    > pode fazer então
    • Coxinha — R$ 7,00
    `,
  ));

test('a question in the middle of an order is answered, and the order goes on', () =>
  conversar(
    PADARIA,
    `
    > 2 coca lata
    • 2x Coca-Cola Lata
    > que horas sai o pão quentinho?
    às 7h, 10h e 16h30
    • 2x Coca-Cola Lata
    Quer mais alguma coisa?
    `,
  ));

// The first message is tried whole and then by its part ending in "?", and the likelier reading
// wins. The last one has no such part, so only the whole is tried.
test('who wants something made is told how early, and people come to settle it', () =>
  conversar(
    PADARIA,
    `
    > quero encomendar um bolo de casamento. com quantos dias de antecedência?
    Bolo de festa só com 2 dias de antecedência
    quem combina com você é uma pessoa da loja
    [passam minutos: 90]
    > quero encomendar um bolo de festa pra sábado
    quem combina com você é uma pessoa da loja
    `,
  ));

test('a question without its mark is one, also where it reads like a complaint or a story', () => {
  const trocas = texto('Trocas', 'Trocamos ração fechada em até 7 dias.');
  conversar(PADARIA, '> que horas sai pão quentinho de tarde\nPão francês quentinho às 7h, 10h e 16h30.');
  conversar(
    { ...PADARIA, opcoesProprias: [trocas, texto('Horário', 'Todo dia das 6h às 20h.')] },
    '> comprei a ração errada, ainda tá fechada, até quando posso trocar\nem até 7 dias',
  );
});

// The fee depends on the district, R$ 6 or R$ 10, so the total stays at the R$ 7,00 of the goods.
test('what a sum comes to with the delivery, and what the records do not know of payments', () =>
  conversar(
    { ...PADARIA, opcoesProprias: [texto('Taxa de entrega', 'R$ 6 no Centro, R$ 10 nos outros bairros.')] },
    `
    > 1 coxinha
    > quanto fica com a entrega?
    R$ 6 no Centro
    *Total: R$ 7,00*
    > aceita cartão?
    Aqui você pode pagar com
    > parcela em 2x?
    alguém te responde
    (não diz Aqui você pode pagar)
    `,
  ));

// A chance from 0.5 up to just below 0.9 still yields the text, but with certo false.
test('what probably answers her is told, and somebody looks at it too', () =>
  conversar(
    {
      ...PADARIA,
      opcoesProprias: [
        texto('Trocas', 'Roupa pode ser trocada em até 7 dias, com a etiqueta.'),
        texto('Horário', 'Todo dia das 6h às 20h.'),
      ],
    },
    `
    > quero 1 coxinha
    > se não servir eu posso trocar?
    em até 7 dias
    (não diz Essa eu não sei)
    • Coxinha
    `,
  ));

// "R$ 5" tells nothing without its place, so the title has to come before it.
test('a shop that writes all of it where the title goes is understood, and no amount stands alone', () =>
  conversar(
    {
      ...PADARIA,
      opcoesProprias: [
        texto('O bolo de festa serve 20 pessoas.', ''),
        texto('Medimos pressão de graça. Teste de glicemia', 'R$ 10.'),
        texto('Entrega em Olinda', 'R$ 5. Não entregamos no Recife.'),
      ],
    },
    `
    > o bolo de festa dá pra quantas pessoas?
    serve 20 pessoas
    > quanto custa pra medir a pressão?
    Medimos pressão de graça
    > vocês entregam no Recife?
    Entrega em Olinda: R$ 5. Não entregamos no Recife.
    `,
  ));

test('whoever asks for what the shop leaves to one of its people gets that person', () =>
  conversar(
    { ...PADARIA, opcoesProprias: [texto('Chá de bebê', 'A lista de presentes quem monta é a Jucélia.')] },
    `
    > queria montar a lista do meu chá de bebê, como faz?
    quem monta é a Jucélia
    uma pessoa da loja
    `,
  ));

// The second message makes sense only after the first reply, which invites her to say so.
test('whoever says that it was not that gets a person', () =>
  conversar(
    { ...PADARIA, opcoesProprias: [texto('Horário', 'Segunda a sábado das 6h às 20h.')] },
    `
    > vocês abrem no feriado de sexta?
    Se não era bem isso, alguém da loja te responde
    > não era isso
    alguém te responde em instantes
    `,
  ));

test('what her question was about, or the answer names, can be ordered without its name', () => {
  // Her question names no product here, so "desse" can only point to the one in the reply; in the
  // second chat the name comes from her own question.
  const loja = { ...PADARIA, opcoesProprias: [texto('Doces', 'O Pão de Queijo é o único sem açúcar.')] };
  conversar(loja, '> tem alguma coisa sem açúcar aí?\nPão de Queijo\n> quero 4 desse\n• 4x Pão de Queijo');
  conversar(
    PADARIA,
    '> quanto tempo dura a coxinha no freezer?\n3 meses\n> então guarda uma pra mim\n• Coxinha',
  );
});
