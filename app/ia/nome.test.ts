/*
 * Pins how the assistant's name is stored, which voice follows from it, and how a call by that
 * name is taken off a spoken sentence.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { semOChamado } from './chamado.ts';
import { comoEstaONomeDaIA, nomeLimpo } from './nome.ts';

test('the AI always has a name that can be called', () => {
  // The fourth name is cut at 20 characters, spaces included. A lone digit leaves no letters, so
  // the default name takes its place.
  for (const [escrito, nome] of [
    ['  Dona   Nena ', 'Dona Nena'],
    ['Zé-do-Caixão!!', 'Zé-do-Caixão'],
    ['<b>Ana</b>', 'b Ana b'],
    ['Maria Antonieta de Souza', 'Maria Antonieta de S'],
    ['7', 'Vuzevi'],
    ['', 'Vuzevi'],
  ]) {
    assert.equal(nomeLimpo(escrito ?? ''), nome);
  }
});

test('it speaks as its name sounds, unless the shop chose a voice', () => {
  // "grave" is no known choice and counts as "auto"; "Luca" then gets the male voice despite its
  // final a.
  for (const [nome, escolha, voz] of [
    ['', undefined, 'eve'],
    ['João', 'auto', 'rafael'],
    ['Ana', 'auto', 'eve'],
    ['Luca', 'grave', 'rafael'],
    ['Ana', 'rafael', 'rafael'],
  ]) {
    assert.equal(comoEstaONomeDaIA({ atendimentoNomeDaIA: nome, atendimentoVozDaIA: escolha }).vozDaIA, voz);
  }
});

test('who calls it by its name wants what comes after', () => {
  for (const [frase, resto] of [
    ['Ô, Vuzevi! Coloca duas cocas', 'Coloca duas cocas'],
    ['gemini quanto deu', 'quanto deu'],
    ['Vuzevi.', ''],
    ['vuzevira é um nome', 'vuzevira é um nome'],
    [' coloca uma vuzevi ', 'coloca uma vuzevi'],
  ]) {
    assert.equal(semOChamado(frase ?? '', ''), resto);
  }
  assert.equal(semOChamado('ei Zé, abre o caixa', 'Zé'), 'abre o caixa');
});
