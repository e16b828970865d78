import { deepEqual, equal, partialDeepStrictEqual } from 'node:assert/strict';
import { test } from 'node:test';
import { catalogoDoCaixa } from '../catalogoDoCaixa.ts';
import { aIAInventou, oQueAIACorrigiu } from './conferir.ts';
import { type CabecaDaVoz, entenderFrase } from './entender.ts';
import { EXEMPLOS, mensagensDaVoz, reescritaDaIA } from './instrucao.ts';

const BAR = catalogoDoCaixa(
  ['HEINEKEN LONG NECK 330ML', 8],
  ['AMSTEL LATA 350ML', 4],
  ['SKOL LATA 350ML', 4],
  ['COCA COLA 2L', 12],
  ['VINHO TINTO SECO', 30],
  ['AGUA SEM GAS 500ML', 3],
  ['LIMPA VIDRO 500ML', 9],
);

test('only a known command is taken from what the AI writes', () => {
  for (const [cru, comando] of [
    ['\n "Coloca 2 skol." \n porque ele pediu', 'Coloca 2 skol'],
    ['bota duas skol -> coloca 2 skol.', 'coloca 2 skol'],
    ['fecha-o-caixa', 'fecha-o-caixa'],
    ['nada', null],
    ['Claro! Vou colocar 2 skol.', null],
    ['temos guaraná', null],
    [`coloca ${'skol '.repeat(30)}`, null],
    ['', null],
    [null, null],
  ] as const) {
    equal(reescritaDaIA(cru), comando, String(cru));
  }
  equal(mensagensDaVoz('a'.repeat(400))[1].content.length, 300);
});

test('a rewriting that says something else than the person is thrown away', () => {
  for (const [frase, reescrita, inventou] of [
    ['bom dia, tudo bem?', 'abre caixa', true],
    ['mostra a tela do caixa', 'abre o caixa', true],
    ['oh, abre aí a parte das comandas', 'abre o caixa com 100', true],
    ['abre o caixa', 'abre o caixa com 100', true],
    ['abre o caixa com cem reais', 'abre o caixa com 500', true],
    ['abre o caixa com cento e cinquenta', 'abre o caixa com 150', false],
    ['quanto tá a coca', 'tem coca', true],
    ['se eu levar duas amistel quanto fica?', 'coloca 2 amstel', true],
    ['inclui uma água sem gás', 'tem água sem gás', true],
    ['quero saber se tem vinho', 'tem vinho', false],
    ['qual o vinho mais barato?', 'tem vinho', true],
    ['uma coca normal', 'coloca 1 coca', true],
    ['coca, duas cocas de 2 litros normais', 'coloca 2 coca de 2 litros normal', false],
    ['o moço vai levar duas skol', 'coloca 20 skol', true],
    ['tira a heineken', 'coloca 1 heineken', true],
    ['apaga esse item', 'tem esse item', true],
    ['me vê aí um limpa vidro', 'coloca 1 limpa vidro', false],
    ['como foi o dia hoje?', 'abre dashboard', true],
    ['deixa eu ver as notas', 'abre notas', false],
    ['quanto entrou hoje?', 'formas de pagamento hoje', true],
    ['o rapaz quer uma cerveja', 'coloca 1 heineken', true],
  ] as const) {
    equal(aIAInventou(reescrita, frase, BAR), inventou, `${frase} -> ${reescrita}`);
  }
  for (const [frase, comando] of EXEMPLOS) {
    if (comando === 'nada') continue;
    equal(reescritaDaIA(comando), comando);
    equal(aIAInventou(comando, frase), false, `the AI is taught what is thrown away: ${frase} -> ${comando}`);
  }
});

test('a name that the ear misheard is told from one that the AI made up', () => {
  for (const [frase, reescrita, corrigiu] of [
    ['coloca três rainequem long neck', 'coloca 3 heineken long neck', ['heineken']],
    ['coloca três raine quem', 'coloca 3 heineken', ['heineken']],
    ['me vê duas amistel', 'tem heineken', null],
    ['coloca duas cocas', 'coloca 2 coca', []],
    ['me vê duas escol e um rainequem', 'coloca 2 skol e 1 heineken lata tinto', null],
  ] as const) {
    deepEqual(oQueAIACorrigiu(reescrita, frase, BAR), corrigiu, `${frase} -> ${reescrita}`);
  }
  equal(oQueAIACorrigiu('coloca 3 heineken', 'coloca três rainequem'), null);
});

const cabecaQueDiz = (resposta: string | null): CabecaDaVoz & { perguntas: number } => ({
  perguntas: 0,
  estado: () => 'pronto',
  async comandar() {
    this.perguntas++;
    return resposta;
  },
});

test('the AI is asked only for what the rules did not settle, and its word is read by them', async () => {
  for (const [frase, daIA, perguntou, esperado] of [
    ['coloca duas skol', 'coloca 3 skol', 0, { comando: { tipo: 'carrinho', itens: [{ quantidade: 2 }] } }],
    ['tira a skol', 'coloca 1 skol', 0, { comando: { tipo: 'tirar' } }],
    ['paga no pix', 'nada', 0, { comando: { tipo: 'pagamento', forma: 'PIX' } }],
    [
      'será que ainda dá pra arrumar um vinho?',
      'tem vinho',
      1,
      { comando: { tipo: 'estoque', produtos: [{ nome: 'VINHO TINTO SECO' }] }, entendi: 'tem vinho' },
    ],
    // A misheard name is asked about before anything is sold.
    [
      'o cliente ali queria três rainequem',
      'coloca 3 heineken',
      1,
      { comando: { tipo: 'confirmar', corrigiu: ['heineken'], comando: { itens: [{ quantidade: 3 }] } } },
    ],
    // Half an order is no order.
    [
      'o cliente quer duas skol e um vinho tinto',
      'coloca 2 skol',
      1,
      { comando: { tipo: 'carrinho', itens: [{ quantidade: 2 }, { quantidade: 1 }] }, entendi: undefined },
    ],
    ['cancela a venda', 'cancela', 1, { comando: { tipo: 'naoPelaVoz' } }],
    ['bom dia', 'abre o caixa', 1, { comando: { tipo: 'naoEntendi' }, entendi: undefined }],
    ['bom dia', null, 1, { comando: { tipo: 'naoEntendi' } }],
  ] as const) {
    const cabeca = cabecaQueDiz(daIA);
    const entendido = await entenderFrase(frase, { catalogo: BAR, cabeca });
    equal(cabeca.perguntas, perguntou, frase);
    partialDeepStrictEqual(
      { entendi: undefined, ...entendido },
      esperado,
      `${frase}: ${JSON.stringify(entendido)}`,
    );
  }
  const falha: CabecaDaVoz = { estado: () => 'pronto', comandar: () => Promise.reject(new Error('rede')) };
  const { comando } = await entenderFrase('tem skol?', { catalogo: BAR, cabeca: falha });
  equal(comando.tipo, 'estoque');
});
