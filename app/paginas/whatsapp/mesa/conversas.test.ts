/*
 * Checks the pure rules about conversations: where a changed one lands in the list, which one a
 * phone belongs to, how typed digits become a key and how an open key is found again. Each test
 * runs a table of cases, most of them built with one small factory, and phones serve as identities
 * throughout.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { ConversationSummary } from '../contrato.ts';
import { chaveDeAgora, chaveDoDigitado, comConversa, conversaDoTelefone, conversaNova } from './regras.ts';

/**
 * A time of zero stands for a conversation without a last message.
 */
const conversa = (telefone: string, quando = 0, fixada = false): ConversationSummary => ({
  ...conversaNova(telefone),
  fixada,
  ultima: quando ? { texto: 'oi', quando, minha: false } : null,
});

/**
 * The pinned ones are deliberately not in order of time, 10 before 50, so a rule that sorted them
 * would fail. The others run from newest to oldest.
 */
const LISTA = [conversa('a', 10, true), conversa('b', 50, true), conversa('c', 90), conversa('d', 70)];

// Each order is the phones joined. For "bcad", a leaves its pinned place with time 80: b is pinned
// and stays ahead, c at 90 is newer, d at 70 is older, so a lands before d.
for (const [caso, nova, ordem] of [
  ['a message lifts its conversation over the others, under the pinned ones', conversa('d', 95), 'abdc'],
  ['a receipt leaves the conversation where it is', conversa('d', 70), 'abcd'],
  ['a pinned conversation keeps its place among the pinned', conversa('a', 99, true), 'abcd'],
  ['the one just pinned goes to the top', conversa('d', 70, true), 'dabc'],
  ['the one just let go falls among the others by its last message', conversa('a', 80), 'bcad'],
  ['a first message makes a conversation', conversa('e', 80), 'abced'],
  ['an emptied conversation goes last', conversa('c'), 'abdc'],
] as const) {
  test(caso, () => {
    assert.equal(
      comConversa(LISTA, nova)
        .map(({ telefone }) => telefone)
        .join(''),
      ordem,
    );
  });
}

test('a phone in any form finds its conversation, and never another person', () => {
  // The first is stored without the ninth digit. The hidden one carries the digits of a real phone
  // after its prefix and must still not be taken for it.
  const lista = [
    conversa('551188887777'),
    conversa('5521988887777'),
    conversa('lid:11988887777'),
    conversa('5511938887777'),
  ];
  // 31988887777 ends in the same eight digits as two stored phones, but its area is neither 11 nor
  // 21, so nobody is found.
  for (const [escrito, achada] of [
    ['11 98888-7777', '551188887777'],
    ['5511988887777', '551188887777'],
    ['21988887777', '5521988887777'],
    ['31988887777', undefined],
    ['11 3888-7777', undefined], // a line, and not the mobile phone with a 9 before the same digits
    ['11 93888-7777', '5511938887777'],
    ['988887777', undefined],
  ]) {
    assert.equal(conversaDoTelefone(lista, escrito ?? '')?.telefone, achada, escrito);
  }
});

test('a typed number becomes the key of its conversation', () => {
  // Ten or eleven digits get 55 in front, twelve or thirteen stay as they are; nine and fourteen
  // are refused.
  for (const [digitado, chave] of [
    ['(11) 98888-7777', '5511988887777'],
    ['1133334444', '551133334444'],
    ['5511988887777', '5511988887777'],
    ['351912345678', '351912345678'],
    ['988887777', null],
    ['55119888877771', null],
  ]) {
    assert.equal(chaveDoDigitado(digitado ?? ''), chave, digitado ?? '');
  }
});

test('an open conversation is found again when WhatsApp names its person in another way', () => {
  const dela = {
    id: 'a',
    telefone: '',
    nome: null,
    minha: false,
    quando: 1,
    tipo: 'texto',
    texto: 'oi',
  } as const;
  const lista = [
    conversa('553188887777'),
    { ...conversa('5511977776666'), mensagens: [{ ...dela, lid: 'lid:123' }] },
    conversa('lid:456'),
  ];
  // The key lid:123 heads no conversation, but a message inside one carries it, so that
  // conversation's phone is the answer. A key found nowhere gives undefined.
  for (const [antes, agora] of [
    ['5531988887777', '553188887777'],
    ['lid:123', '5511977776666'],
    ['lid:456', 'lid:456'],
    ['lid:789', undefined],
  ] as const) {
    assert.equal(chaveDeAgora(lista, antes), agora, antes);
  }
});
