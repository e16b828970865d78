/*
 * Runs the account-change callback against recording fakes and compares the whole list of effects,
 * so their order counts as much as their presence. The fake panel is an event emitter, which lets
 * the last test play the page's unload question and its navigation by hand.
 */
import assert from 'node:assert/strict';
import { EventEmitter } from 'node:events';
import { test } from 'node:test';
import { criarMudanca } from './mudanca.ts';

function montar({ logado, semPainel = false }: { logado: boolean; semPainel?: boolean }) {
  const fatos: string[] = [];
  const painel = Object.assign(new EventEmitter(), { reload: () => void fatos.push('painel') });
  const mudar = criarMudanca({
    logado: () => logado,
    abas: {
      atualizarBarra: () => fatos.push('barra'),
      recarregarAsNossasPaginas: () => fatos.push('nossas paginas'),
      daPonte: () => (semPainel ? null : painel),
      renovarSessaoDoPdv: () => fatos.push('entrar no caixa'),
    },
    sairDoPdvJunto: () => {
      fatos.push('sair do caixa');
      // Rejects on purpose: the callback does not wait for this promise, so without its own catch
      // the sign-out case would leave an unhandled rejection.
      return Promise.reject(new Error('fechado'));
    },
  });
  return { fatos, painel, mudar };
}

for (const [caso, opcoes, esperados] of [
  ['a sign-in', { logado: true }, ['barra', 'nossas paginas', 'painel', 'entrar no caixa']],
  ['a sign-out', { logado: false }, ['barra', 'nossas paginas', 'painel', 'sair do caixa']],
  ['a change without a panel', { logado: false, semPainel: true }, ['barra', 'nossas paginas']],
] as const) {
  test(`${caso} reaches all that shows the account, in this order`, () => {
    const { fatos, mudar } = montar(opcoes);
    mudar();
    assert.deepEqual(fatos, esperados);
  });
}

test('unsaved changes in the panel stop neither this reload nor a later question of its own', () => {
  const { painel, mudar } = montar({ logado: true });
  const perguntou = () => {
    let ignorada = false;
    painel.emit('will-prevent-unload', { preventDefault: () => (ignorada = true) });
    // In Electron, preventDefault on this event lets the page unload in spite of its question, so
    // true means the user is still asked.
    return !ignorada;
  };
  mudar();
  assert.equal(perguntou(), false);
  // Navigation takes the listener off, so the second emit finds nobody to ignore the question.
  painel.emit('did-navigate');
  assert.equal(perguntou(), true);
});
