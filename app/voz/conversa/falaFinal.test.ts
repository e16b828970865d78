/*
 * Checks what the counter hears in the end for a given answer of the model and given results of
 * the hands. Each row goes through the whole conversation and not just `falaFinal`, so the reading
 * of the answer, the dropping of actions and the check of amounts take part. Two things are
 * compared: the final sentence, and the one that was released while the actions were still to run.
 * The sums rest on the fixed till of `conversaDeProva.ts`: 10 in the cart, a coca at 7 and a pão
 * at 5.
 */
import { deepEqual, equal } from 'node:assert/strict';
import { test } from 'node:test';
import type { ActionOutcome } from '../maos/tipos.ts';
import { balcao, COCA, type DaIA, dita, FEITO, PAO } from './conversaDeProva.ts';

// A row holds its name, the model's answer, the results of the hands, the final sentence and, if
// there is one, the early sentence. Two cocas give 10 + 14 = 24, so a spoken R$ 25,00 is cut and
// R$ 24,00 put in its place. Where the results carry no `valores`, the total is worked out from
// the cart: 10 + 14 + 5 = 29. The early sentence is judged before the hands run, which is why the
// refused row expects it although its final sentence is the refusal. A wrong amount keeps it from
// being said early.
for (const [caso, daIA, resultados, esperada, adiantada] of [
  [
    'the till adds its total to what was put',
    { fala: 'Coloquei duas cocas.', acoes: [COCA] },
    [{ ok: true, texto: 'Coloquei 2 COCA LATA.', valores: [24] }],
    'Coloquei duas cocas. Deu R$ 24,00.',
    'Coloquei duas cocas.',
  ],
  [
    'a wrong total gives way to the right one',
    { fala: 'Coloquei duas cocas, deu R$ 25,00.', acoes: [COCA] },
    [{ ok: true, texto: '', valores: [24] }],
    'Coloquei duas cocas. Deu R$ 24,00.',
  ],
  [
    'one that nobody read is what the cart held and what came in',
    { fala: 'Coloquei.', acoes: [COCA, PAO] },
    [FEITO, { ok: true, texto: '' }],
    'Coloquei. Deu R$ 29,00.',
    'Coloquei.',
  ],
  [
    'one that changed since it was read is left to the screen',
    {
      ouvi: 'põe a coca com 4 reais de desconto',
      fala: 'Pronto!',
      acoes: [COCA, { tipo: 'desconto', valor: 4 }],
    },
    [{ ok: true, texto: '', valores: [24] }, FEITO],
    'Pronto!',
    'Pronto!',
  ],
  [
    'what the till refuses is never said to be done',
    { fala: 'Coloquei duas cocas.', acoes: [COCA] },
    [{ ok: false, texto: 'O caixa está fechado. Abra o caixa para vender.' }],
    'O caixa está fechado. Abra o caixa para vender.',
    'Coloquei duas cocas.',
  ],
  [
    'what only the page knows is added',
    { fala: 'Abri o pagamento no PIX.', acoes: [{ tipo: 'abrir_pagamento', forma: 'PIX' }] },
    [{ ok: true, texto: 'Abri.', dizer: 'Falta confirmar na tela.' }],
    'Abri o pagamento no PIX. Falta confirmar na tela.',
    'Abri o pagamento no PIX.',
  ],
  [
    'a page that still works is not said to be ready',
    { fala: 'Coloquei, deu R$ 99,00', acoes: [COCA] },
    [{ ok: true, texto: 'Mandei fazer.', dizer: 'Está terminando na tela.' }],
    'Coloquei. Está terminando na tela. Deu R$ 24,00.',
  ],
  [
    'a sum is the program’s',
    { fala: 'Três pães dão R$ 14,00.', conta: [{ produto: 2, quantidade: 3 }] },
    [],
    'Pela minha conta aqui, dá R$ 15,00.',
  ],
  [
    'an amount from nowhere is not said',
    { fala: 'O leite custa R$ 4,99.' },
    [],
    'Não consegui conferir esse valor aqui. Dá uma olhada na tela.',
  ],
  ['a price of the list is', { fala: 'A coca custa R$ 7,00. Quer?' }, [], 'A coca custa R$ 7,00. Quer?'],
  [
    'what could not be understood is asked for again',
    { fala: 'Coloquei tudo.', acoes: [{ tipo: 'colocar', produto: 99 }] },
    [],
    'Não entendi direito o que fazer. Pode repetir?',
  ],
  [
    'and a part of it too',
    { fala: 'Coloquei tudo.', acoes: [{ tipo: 'colocar', produto: 99 }, PAO] },
    [{ ok: true, texto: 'Coloquei 1 PÃO DE QUEIJO.' }],
    'Coloquei 1 PÃO DE QUEIJO. Uma parte eu não entendi direito. Pode repetir?',
  ],
  [
    'a number that nobody said moves no money',
    { ouvi: 'faz uma sangria', fala: 'Tirei R$ 50,00.', acoes: [{ tipo: 'sangria', valor: 50 }, PAO] },
    [{ ok: true, texto: 'Coloquei 1 PÃO DE QUEIJO.' }],
    'Coloquei 1 PÃO DE QUEIJO. Não peguei o valor direito. Fala de novo?',
  ],
  [
    'without a sentence of the AI there is the program’s',
    { acoes: [{ tipo: 'abrir_gaveta' }] },
    [{ ok: true, texto: 'Abri a gaveta.' }],
    'Abri a gaveta.',
  ],
  [
    'a deed that is in no action is not told',
    { ouvi: 'me vê uma coca', fala: 'Coloquei a coca!' },
    [],
    'Não entendi direito o que fazer. Pode repetir?',
  ],
  [
    'nor one beside another that is',
    { fala: 'Coloquei duas cocas e fechei a venda.', acoes: [COCA] },
    [{ ok: true, texto: 'Coloquei 2 COCA LATA.', valores: [24] }],
    'Coloquei 2 COCA LATA. Deu R$ 24,00.',
  ],
  [
    'the next line of the list is another product',
    { ouvi: 'põe um guaraná', fala: 'Coloquei o guaraná.', acoes: [PAO] },
    [{ ok: true, texto: 'Coloquei 1 PÃO DE QUEIJO.', valores: [15] }],
    'Coloquei 1 PÃO DE QUEIJO. Deu R$ 15,00.',
  ],
  [
    'or the same in another size',
    { ouvi: 'põe uma coca de dois litros', fala: 'Coloquei a coca.', acoes: [COCA] },
    [{ ok: true, texto: 'Coloquei 2 COCA LATA.', valores: [24] }],
    'Coloquei 2 COCA LATA. Deu R$ 24,00.',
  ],
  [
    'a PIX that waits for the customer is no closed sale',
    { fala: 'Fechei no PIX.', acoes: [{ tipo: 'fechar_venda', forma: 'PIX' }] },
    [{ ok: true, texto: 'O QR Code do PIX está na tela: R$ 10,00.' }],
    'O QR Code do PIX está na tela: R$ 10,00.',
  ],
  [
    'nor is a payment that is only open',
    { fala: 'Fechei no débito.', acoes: [{ tipo: 'abrir_pagamento', forma: 'Débito' }] },
    [{ ok: true, texto: 'Abri o pagamento: R$ 10,00. Confirme na tela.', dizer: 'Falta confirmar na tela.' }],
    'Abri o pagamento: R$ 10,00. Confirme na tela.',
  ],
  [
    'a look at the shelf is no deed',
    { fala: 'Dei uma olhada e coloquei a lista na tela.' },
    [],
    'Dei uma olhada e coloquei a lista na tela.',
  ],
  [
    'who asks what was done is told',
    { ouvi: 'você colocou a coca?', fala: 'Coloquei sim.' },
    [],
    'Coloquei sim.',
  ],
  ['what was not done may be said', { fala: 'Ainda não fechei a venda.' }, [], 'Ainda não fechei a venda.'],
  [
    'of a list that is too long the program tells what it put, and asks for the rest',
    { ouvi: 'põe vinte pães e a coca', fala: 'Coloquei tudo.', acoes: [...Array(20).fill(PAO), COCA] },
    [{ ok: true, texto: 'Coloquei 20 PÃO DE QUEIJO.' }],
    'Coloquei 20 PÃO DE QUEIJO. Só consigo fazer vinte coisas de cada vez. Fala de novo o que faltou?',
  ],
  [
    'what comes after the payment is not in it',
    { fala: 'Coloquei a coca e fechei.', acoes: [{ tipo: 'fechar_venda', forma: 'Dinheiro' }, COCA] },
    [
      { ok: true, texto: 'Venda fechada: R$ 10,00.' },
      { ok: true, texto: 'Coloquei 2 COCA LATA.' },
    ],
    'Venda fechada: R$ 10,00. Coloquei 2 COCA LATA.',
  ],
  ['nothing to say is silence', { ouvi: '' }, [], 'naoOuvi'],
] as const satisfies (readonly [string, DaIA, ActionOutcome[], string, string?])[]) {
  test(`what is said: ${caso}`, async () => {
    // A new counter for each row keeps memory, queue and recorded sentences apart, so rows can be
    // added or moved without changing one another.
    const { loja, falar, ditas } = balcao();
    // Must be set before `falar`, which starts the work. It gives the row's results whatever
    // actions arrive, so the long list gets one result for its twenty actions. The copy turns the
    // read-only row into the plain array that the hands return.
    loja.fazer = async () => [...resultados];
    // The queue holds one answer, so these rows settle in a single question to the model. A row
    // that ends without a sentence is compared by its phase, as with 'naoOuvi'.
    equal(dita(await falar([daIA])), esperada);
    // A row without a fifth entry demands that nothing was said early, and one that has it demands
    // that sentence exactly once.
    deepEqual(ditas, adiantada ? [adiantada] : [], 'said while its actions ran');
  });
}
