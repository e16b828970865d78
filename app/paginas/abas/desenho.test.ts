/*
 * Checks the two functions that turn the bar's state into text: which update notice wins, and what
 * a tab's dot reads.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { BarState } from './contrato.ts';
import { avisoDeVersao, contagem } from './desenho.ts';

const PARADO: BarState = {
  ativa: 'vitrine',
  abrindo: false,
  avisos: {},
  conta: { logado: false, terminou: false },
  nuvraOs: false,
  versaoNova: '',
  falhaDaAtualizacao: '',
  andamentoDaAtualizacao: '',
};

test('the bar shows one notice: what is under way, then what is ready, then what failed', () => {
  // Each state keeps the fields of the one before, so `andando` has all three texts set and
  // `pronta` two. That is what proves the order.
  const falhou = { ...PARADO, falhaDaAtualizacao: 'Sem espaço no disco' };
  const pronta = { ...falhou, versaoNova: '1.2.0' };
  const andando = { ...pronta, andamentoDaAtualizacao: 'Baixando…' };
  assert.deepEqual(avisoDeVersao(andando), { texto: 'Baixando…', andando: true });
  assert.deepEqual(avisoDeVersao(pronta), {
    texto: 'Versão 1.2.0 disponível — atualizar agora',
    andando: false,
  });
  assert.deepEqual(avisoDeVersao(falhou), { texto: 'Sem espaço no disco', andando: false });
  assert.equal(avisoDeVersao(PARADO), null);
});

test('a dot counts to nine', () => {
  // No count and zero both read as empty, and 10 is the first to become "9+".
  assert.deepEqual([undefined, 0, 1, 9, 10].map(contagem), ['', '', '1', '9', '9+']);
});
