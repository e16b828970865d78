/*
 * Runs both lookups over the same five records and expects just one name back for each phrase, so
 * the title abbreviations have to match their spoken forms and "alcides" must not bring in
 * Alcione.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { clientesPeloNome, comandasPeloTermo } from './achar.ts';

it('finds people by what they are called, however their title is written', () => {
  const todos = ['Dr. Alcides', 'Sr. José', 'Prof Clóvis', 'Dona Rita', 'Alcione'].map((nome) => ({ nome }));
  for (const [dito, nome] of [
    ['doutor alcides', 'Dr. Alcides'],
    ['senhor jose', 'Sr. José'],
    ['seu jose', 'Sr. José'],
    ['professor', 'Prof Clóvis'],
    ['d rita', 'Dona Rita'],
  ] as const)
    for (const achar of [clientesPeloNome, comandasPeloTermo])
      assert.deepEqual(
        achar(dito, todos).map((um) => um.nome),
        [nome],
        dito,
      );
});
