import assert from 'node:assert/strict';
import { test } from 'node:test';
import { criarCanal } from './canal.ts';

const TESTE = 'teste@loja.example';

test('a test account is known by its whole e-mail, also while it is signed out', () => {
  const ehDeTeste = (ultimo_email: string) =>
    criarCanal({
      conta: { estado: () => ({ logado: false, ultimo_email }) },
      contasDeTeste: [TESTE],
      ponteiro: '',
    }).ehContaDeTeste();
  assert.ok(ehDeTeste(` ${TESTE.toUpperCase()} `));
  for (const outro of ['', `x${TESTE}`, `${TESTE}.br`, 'loja.example']) assert.ok(!ehDeTeste(outro), outro);
});
