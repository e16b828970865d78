/*
 * Checks where a person's statuses open, how a step moves within them or on to somebody else, and
 * how people fall into groups. People are built from short strings, and places are compared as
 * text such as 'ana 2'.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { StatusPerson, StatusPost } from '../contrato.ts';
import { abrirEm, andar, emGrupos, type NoStatus } from './regras.ts';

/** One letter a status, in capitals when it was seen. */
const pessoa = (telefone: string, posts: string): StatusPerson => {
  const status = [...posts].map((id) => ({ id, visto: id === id.toUpperCase() }) as StatusPost);
  const naoVistos = status.filter(({ visto }) => !visto).length;
  return { telefone, nome: telefone, minha: telefone === 'eu', status, naoVistos, ultimo: 0 };
};

/**
 * Unseen are ana's c at index 2, caio's g at index 1 and the shop's own x, which stepping on
 * passes over; all of bia's are seen.
 */
const PESSOAS = [pessoa('eu', 'x'), pessoa('ana', 'ABc'), pessoa('bia', 'DE'), pessoa('caio', 'Fg')];
const visto = ({ visto }: StatusPost) => visto;
const onde = (lugar: NoStatus | null) => lugar && `${lugar.pessoa.telefone} ${lugar.indice}`;

test('statuses open at what is new, and go on to the next person who has something new', () => {
  const [, ana, bia, caio] = PESSOAS as [StatusPerson, StatusPerson, StatusPerson, StatusPerson];
  assert.equal(onde(abrirEm(ana, visto)), 'ana 2');
  // With nothing unseen findIndex gives -1, which is raised to 0.
  assert.equal(onde(abrirEm(bia, visto)), 'bia 0');
  assert.equal(onde(andar({ pessoa: ana, indice: 2 }, 1, PESSOAS, visto)), 'caio 1');
  assert.equal(onde(andar({ pessoa: ana, indice: 0 }, -1, PESSOAS, visto)), 'ana 0');
  // Nothing new is left but the shop's own.
  assert.equal(onde(andar({ pessoa: caio, indice: 1 }, 1, [...PESSOAS.slice(0, 1), caio], visto)), null);
});

test('the list has a group only for whom there is somebody', () => {
  assert.deepEqual(
    emGrupos(PESSOAS.slice(0, 3)).map(({ titulo, pessoas }) => [titulo, pessoas.length]),
    [
      ['Meu status', 1],
      ['Recentes', 1],
      ['Vistos', 1],
    ],
  );
  assert.deepEqual(emGrupos([]), []);
});
