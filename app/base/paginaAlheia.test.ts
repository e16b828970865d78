/*
 * Tries scripts against pages made of `node:vm` contexts: the code sent really runs, without a
 * browser. Each page offers only the globals its test gives it, which decides whether it counts as
 * ready. The outcomes are kept apart: a result, null for a page that failed, and `PRAZO_ESTOURADO`
 * for work that goes on.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { createContext, runInContext } from 'node:vm';
import { CAIXA_PRONTO } from '../pdv/roteiros.ts';
import { type PaginaAlheia, recadoNoPrograma, rodarQuandoPronta } from './paginaAlheia.ts';
import { PRAZO_ESTOURADO } from './prazo.ts';

/**
 * In milliseconds, and short, because several tests wait until a deadline has passed.
 */
const PRAZOS = { pronta: 300, resposta: 300, entreTestes: 5 };

/** A page in which scripts really run; `globais` is what it offers. */
function pagina(globais: object, endereco: string | null = 'http://127.0.0.1:5000/') {
  const mundo = createContext(globais);
  const alheia: PaginaAlheia = {
    endereco: () => endereco,
    executar: async (codigo) => runInContext(codigo, mundo),
  };
  // `mundo` is given out too, so that a test can change the page while a script waits for it.
  return { mundo, alheia };
}

const rodar = (alheia: PaginaAlheia, codigo: string) =>
  rodarQuandoPronta(alheia, CAIXA_PRONTO, codigo, PRAZOS);

test('a script waits until the page is ready, and its result comes back', async () => {
  const { mundo, alheia } = pagina({});
  // The till declares its state as a page does, not as a property of the window.
  setTimeout(() => runInContext('function trocarTab() {} const state = { total: 7 };', mundo), 20);
  // The script answers with a promise, and what comes back is its value, not the promise.
  assert.equal(await rodar(alheia, 'Promise.resolve(state.total)'), 7);
});

test('a page that is gone, never ready or that fails answers null', async () => {
  // One page without an address, one that never gets the globals it is waited for, and one that is
  // ready but whose script throws.
  const pronta = { trocarTab() {}, state: {} };
  const respostas = await Promise.all([
    rodar(pagina(pronta, null).alheia, '1'),
    rodar(pagina({}).alheia, '1'),
    rodar(pagina(pronta).alheia, 'throw new Error()'),
  ]);
  assert.deepEqual(respostas, [null, null, null]);
});

test('a page that has loaded nothing, or that does not answer, holds nobody longer than the deadline', async () => {
  // The promise never settles, so only the deadline can end the wait, with an empty address as
  // with a real one.
  const muda = (endereco: string): PaginaAlheia => ({
    endereco: () => endereco,
    executar: () => new Promise(() => {}),
  });
  const inicio = performance.now();
  const respostas = await Promise.all([rodar(muda(''), '1'), rodar(muda('http://127.0.0.1:5000/'), '1')]);
  assert.deepEqual(respostas, [null, null]);
  // Five times 300 ms leaves a slow computer room and still catches a wait without end.
  assert.ok(performance.now() - inicio < 5 * PRAZOS.pronta);
});

test('work that goes on in the page is not a failure', async () => {
  const { alheia } = pagina({ trocarTab() {}, state: {} });
  // The page was ready and took the script, so the caller learns that it may still finish, which
  // null would hide.
  assert.equal(await rodar(alheia, 'new Promise(() => {})'), PRAZO_ESTOURADO);
});

test('a notice reaches the page as it was written, and a page without notices is left alone', () => {
  const lidos: string[] = [];
  // Quotes, a line break, backticks and a closing tag would each spoil a text pasted into code
  // unescaped.
  const texto = 'Já foi: "2 x R$ 5"\n`x` </script>';
  const { mundo } = pagina({ showToast: (...recado: string[]) => lidos.push(...recado) });
  runInContext(recadoNoPrograma(texto, 'info'), mundo);
  assert.deepEqual(lidos, [texto, 'info']);
  // Passes when nothing is thrown, though `showToast` does not exist there.
  runInContext(recadoNoPrograma(texto, 'info'), pagina({}).mundo);
});
