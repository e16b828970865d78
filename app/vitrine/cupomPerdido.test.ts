/*
 * Drives the notice of lost receipts with event emitters in place of Electron's notifications.
 * `naTela` holds the titles still showing, so its keys tell both how many notices are left and
 * what count they announce.
 */
import assert from 'node:assert/strict';
import { EventEmitter } from 'node:events';
import { test } from 'node:test';
import { criarAvisoDeCupomPerdido } from './cupomPerdido.ts';

test('lost receipts are told together until somebody has seen it, and a click leads to the orders', () => {
  const naTela = new Map<string | undefined, EventEmitter>();
  let aFrente = 0;
  const perder = criarAvisoDeCupomPerdido({
    notificar({ title, timeoutType }) {
      assert.equal(timeoutType, 'never');
      const aviso = Object.assign(new EventEmitter(), {
        close() {
          naTela.delete(title);
          // Emitted during the next `perder`; the count survives because the newer notice is
          // already the current one by then.
          aviso.emit('close');
        },
      });
      naTela.set(title, aviso);
      return aviso;
    },
    trazerAFrente: () => void aFrente++,
  });

  perder('sem papel');
  perder('sem papel');
  perder('sem papel');
  assert.deepEqual([...naTela.keys()], ['3 cupons não saíram']);
  naTela.get('3 cupons não saíram')?.emit('click');
  assert.equal(aFrente, 1);
  // The click reset the count to 0, so this loss is the first again.
  perder('sem papel');
  assert.deepEqual([...naTela.keys()], ['Um cupom não saiu']);
});
