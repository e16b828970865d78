/*
 * Checks how `perguntaDaLoja` sorts spoken phrases into shop questions. One table pairs each
 * phrase with the question expected, flattened to a short string, or with null where the phrase
 * must not be taken for a question about the shop.
 */
import { deepEqual } from 'node:assert/strict';
import { test } from 'node:test';
import { perguntaDaLoja } from './perguntas.ts';

/** Each question as one word or two, to be read beside the phrase. */
function pergunta(frase: string): string | null {
  const lida = perguntaDaLoja(frase);
  // The values are joined in the order in which the question was built, so the kind has to be set
  // before its detail: `{ tipo: 'comanda', termo: '25' }` reads "comanda 25".
  return lida && Object.values(lida).join(' ');
}

test('what is asked of the shop, and what is said to sell', () => {
  // The null rows matter as much as the others: an order, a command or a product question must not
  // be caught here. A bare "cnpj" is no question, while "cnpj?" is.
  const frases: Record<string, string | null> = {
    'quanto o bar do porto deve?': 'fiado bar porto',
    'vê quanto que o Bar do Porto tá devendo': 'fiado bar porto',
    'qual a dívida da dona Maria': 'fiado maria',
    'quanto tá a conta do Zé': 'fiado ze',
    'quanto tá a conta?': null,
    'quanto deve dar dois açaí?': null,
    'quanto deve?': 'devedores',
    'a Maria tá devendo alguma coisa?': 'fiado maria',
    'quanto o Zé tem de fiado': 'fiado ze',
    'quanto tem de fiado no total': 'devedores',
    'tem alguém devendo?': 'devedores',
    'quanto tem nas mesas': 'comandas',
    'quem está devendo?': 'devedores',
    'quanto tenho a receber no fiado?': 'devedores',

    'quanto tá a mesa 5?': 'comanda 5',
    'conta da mesa cinco': 'comanda 5',
    'quanto deu a mesa vinte e cinco': 'comanda 25',
    'quanto deu a comanda do balcão': 'comanda balcao',
    'quanto deu a comanda da mesa 5': 'comanda 5',
    'quanto é o total da comanda do balcão': 'comanda balcao',
    'quanto é o total da mesa doze': 'comanda 12',
    'bota uma coca na conta da mesa 5': null,
    'quantas comandas estão abertas?': 'comandas',
    'quanto de dinheiro tá em comanda ativa?': 'comandas',
    'mostra as comandas': null,

    'o que está acabando?': 'acabando',
    'cara, quais produtos estão com estoque baixo': 'acabando',
    'a coca acabou?': null,
    'qual a cerveja mais barata pra comprar?': null,

    'o caixa está aberto?': 'caixaAgora',
    'quanto tem na gaveta?': 'caixaAgora',
    'abre o caixa': null,

    'qual o CNPJ da loja?': 'dadosDaLoja cnpj',
    cnpj: null,
    'cnpj?': 'dadosDaLoja cnpj',
    'me fala o e-mail da empresa': 'dadosDaLoja email',
    'qual o telefone do Zé?': null,
    'dois guaraná e uma água': null,
    '': null,
  };
  // The whole table is compared at once, so one failure shows every phrase that went wrong.
  deepEqual(Object.fromEntries(Object.keys(frases).map((frase) => [frase, pergunta(frase)])), frases);
});
