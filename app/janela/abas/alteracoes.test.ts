/*
 * Drives the ways out of a page with unsaved changes against an event emitter that plays the
 * Electron page. An attempt to leave emits 'will-prevent-unload', and a listener that calls
 * preventDefault lets the page go. The question is put only on a later turn of the event loop,
 * hence the waits between the steps.
 */
import assert from 'node:assert/strict';
import { EventEmitter } from 'node:events';
import { test } from 'node:test';
import { setImmediate as volta } from 'node:timers/promises';
import { largarAlteracoes, perguntarAntesDeSair } from './alteracoes.ts';

function paginaComAlteracoes(responder: () => Promise<boolean>) {
  const idas: string[] = [];
  const pagina = Object.assign(new EventEmitter(), {
    mainFrame: { executeJavaScript: async () => 'https://loja.example/produtos' },
    getURL: () => 'https://loja.example/',
    // Loading passes the same gate as a link, so an address is recorded only if the page was let
    // go.
    async loadURL(endereco: string) {
      if (querSair()) idas.push(endereco);
    },
  });
  /** Something wants the page to go; false when it stays. */
  function querSair(): boolean {
    const evento = {
      defaultPrevented: false,
      preventDefault() {
        evento.defaultPrevented = true;
      },
    };
    pagina.emit('will-prevent-unload', evento);
    return evento.defaultPrevented;
  }
  let perguntas = 0;
  perguntarAntesDeSair(pagina, {
    podeNavegar: () => true,
    perguntar() {
      perguntas++;
      return responder();
    },
  });
  return { pagina, querSair, idas, perguntas: () => perguntas };
}

test('the program loads over unsaved changes without a question, and only once', async () => {
  const { pagina, querSair, perguntas } = paginaComAlteracoes(async () => false);
  // The pass is registered before this callback runs, and the deferred listener then finds the
  // event already prevented and asks nothing.
  largarAlteracoes(pagina, () => assert.equal(querSair(), true));
  await volta();
  assert.equal(perguntas(), 0);
  pagina.emit('did-navigate');
  // The first attempt used up the one-time pass, so the page is held again.
  assert.equal(querSair(), false);
});

for (const sim of [true, false])
  test(`a link on a page with unsaved changes is asked about once, and ${sim ? 'followed' : 'dropped'}`, async () => {
    // Left open so that the second attempt falls while the first question still waits, and is
    // dropped.
    const resposta = Promise.withResolvers<boolean>();
    const { querSair, idas, perguntas } = paginaComAlteracoes(() => resposta.promise);
    assert.equal(querSair(), false);
    await volta();
    querSair();
    await volta();
    assert.equal(perguntas(), 1);
    resposta.resolve(sim);
    await volta();
    assert.deepEqual(idas, sim ? ['https://loja.example/produtos'] : []);
  });
