/*
 * Checks the tokenizer in two ways: against the Hugging Face one on a vocabulary built here, and
 * against ids worked out by hand on a tiny one. Ids are positions in the vocabulary, so the order
 * of its entries is part of what is expected.
 */
import { deepEqual, throws } from 'node:assert/strict';
import { test } from 'node:test';
import { Tokenizer } from '@huggingface/tokenizers';
import { criarTokenizador } from './tokenizador.ts';

const FRASES = [
  'Coloquei duas coca-cola lata e um guaraná.',
  'O total ficou dezessete reais e cinquenta centavos.',
  'Pão de queijo,  coxinha e água: tudo certo! ',
  'AMSTEL latão, cocada e cocô de rato',
];

/** Every stretch of the sentences, with points that make short and long ones rivals. */
function dicionario() {
  const trechos = new Set(['<unk>', '▁']);
  for (const palavra of FRASES.join(' ')
    .split(' ')
    .map((dita) => `▁${dita}`)) {
    // Stretches have up to six characters; past the end of a word slice repeats the shorter one,
    // which the set drops.
    for (let i = 0; i < palavra.length; i++)
      for (let ate = i + 1; ate <= i + 6; ate++) trechos.add(palavra.slice(i, ate));
  }
  // The root makes one long token cheaper than its letters: four characters cost 6 together, 12
  // apart. The remainder adds 0 to 4, the same in each run.
  const vocab = [...trechos].map((trecho, id) => [
    trecho,
    -3 * trecho.length ** 0.5 - ((id * 7919) % 101) / 25,
  ]);
  return { model: { type: 'Unigram', unk_id: 0, vocab } };
}

test('a text is cut as the reference cuts it', () => {
  const lido = dicionario();
  const marcas = { type: 'Metaspace', replacement: '▁', prepend_scheme: 'always', split: true };
  const referencia = new Tokenizer(
    {
      ...lido,
      added_tokens: [],
      normalizer: null,
      pre_tokenizer: marcas,
      post_processor: null,
      decoder: null,
    },
    {},
  );
  const codificar = criarTokenizador(lido);
  // Swapping "a" for "o" makes words the vocabulary was not built from.
  for (const frase of [...FRASES, ...FRASES.map((uma) => uma.replaceAll('a', 'o'))]) {
    deepEqual(codificar(frase), referencia.encode(frase).ids, frase);
  }
});

test('a letter that the voice never saw is spelled in bytes, and nothing is dropped', () => {
  const vocab = [
    ['<unk>', 0],
    ['▁', -1],
    ['a', -1],
    ['▁a', -3],
    ['<0xF0>', -9],
    ['<0x9F>', -9],
    ['<0x91>', -9],
  ];
  const codificar = criarTokenizador({ model: { type: 'Unigram', unk_id: 0, vocab } });
  // "▁" and "a" at -2 together beat "▁a" at -3. The emoji has four bytes; the last has no token
  // and becomes the unknown id 0.
  deepEqual(codificar('a 👍a'), [1, 2, 1, 4, 5, 6, 0, 2]);
  // Each blank starts a word, even an empty one, hence the two closing 1s.
  deepEqual(codificar('a  '), [1, 2, 1, 1]);
  deepEqual(codificar(''), []);
});

test('a vocabulary of another kind is refused', () => {
  for (const lido of [
    null,
    {},
    { model: { type: 'BPE', vocab: [] } },
    { model: { type: 'Unigram', vocab: {} } },
  ]) {
    throws(() => criarTokenizador(lido), { message: 'dicionário da voz em formato inesperado' });
  }
});
