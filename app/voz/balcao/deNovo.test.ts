/*
 * Coffee or water is ordered while a yes-or-no question about water is open, and perguntarDeNovo
 * either asks it again beside the order or hands the order back unchanged.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { catalogoDoCaixa } from '../catalogoDoCaixa.ts';
import { perguntarDeNovo } from './deNovo.ts';
import type { Pergunta } from './pergunta.ts';

const [agua, cafe] = catalogoDoCaixa(['AGUA 500ML'], ['CAFE']);
assert.ok(agua && cafe);

it('asks once more about what was left open, when somebody orders on as if it were in', () => {
  const pergunta: Pergunta = { tipo: 'certo', acoes: [{ tipo: 'colocar', produto: agua, quantidade: 1 }] };
  const depoisDe = (dita: string, produto: typeof cafe) =>
    perguntarDeNovo(
      { acoes: [{ tipo: 'colocar', produto, quantidade: 1 }], falas: [], pergunta: null },
      pergunta,
      dita,
    );
  const deNovo = depoisDe('e um café', cafe);
  assert.deepEqual(deNovo.falas, ['Coloco 1 AGUA 500ML?']);
  assert.equal(deNovo.pergunta, pergunta, 'a yes still brings the water');
  assert.equal(depoisDe('um café', cafe).pergunta, null, 'said anew, it is another order');
  // The accent is kept when the sentence is tested, so "é" is not the "e" that goes on.
  assert.equal(depoisDe('é um café', cafe).pergunta, null, 'that was no water');
  // It starts with "e" too, but the water's id is among those asked about.
  assert.equal(depoisDe('e uma água', agua).pergunta, null, 'that was the answer');
});
