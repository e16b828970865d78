/*
 * Runs the television script against a fake window, location and XMLHttpRequest, with a mocked
 * clock. The test flips the network on and off and checks which scenes reach the drawing callback
 * over simulated seconds.
 */
import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import type { DisplayScene, Visor } from '../paginas/visor/contrato.ts';
import { ligarNaTv } from './naTv.ts';

/** A television's browser whose requests are answered by `responder`; without an answer the network is down. */
function ligarTv(t: TestContext, responder: () => { status: number; texto: string } | null) {
  t.mock.timers.enable({ apis: ['setTimeout', 'Date'] });
  const janela: { visor?: Visor } = {};
  const mundo = {
    window: janela,
    location: { pathname: '/tv/segredo/' },
    XMLHttpRequest: class {
      status = 0;
      responseText = '';
      onload = () => {};
      onerror = () => {};
      open() {}
      send() {
        const resposta = responder();
        if (!resposta) return this.onerror();
        this.status = resposta.status;
        this.responseText = resposta.texto;
        this.onload();
      }
    },
  };
  // The script reads these as globals, so they must stand before it is called.
  Object.assign(globalThis, mundo);
  t.after(() => {
    for (const nome of Object.keys(mundo)) Reflect.deleteProperty(globalThis, nome);
  });
  const desenhadas: DisplayScene[] = [];
  ligarNaTv();
  // Registering the callback sends the first request, which the fake answers before `send`
  // returns.
  janela.visor?.aoMudar((cena) => desenhadas.push(cena));
  return { desenhadas };
}

test('a scene is drawn once, outlives a short break of the network, ends in a long one and comes back', (t) => {
  const pix = { acao: 'pix', pedacos: ['qr', 'R$ 9,00'] };
  let rede = true;
  const { desenhadas } = ligarTv(t, () =>
    rede ? { status: 200, texto: JSON.stringify({ cena: pix, posicao: 'auto' }) } : null,
  );
  const passar = (segundos: number) => {
    // Each request sets the timer for the next, so small steps let that chain move along with the
    // clock.
    for (let ms = 0; ms < segundos * 1000; ms += 100) t.mock.timers.tick(100);
  };
  passar(5);
  rede = false;
  // 25 seconds without an answer stay under the 30 that end a scene; the next 10 go past them.
  passar(25);
  assert.deepEqual(desenhadas, [pix]);
  passar(10);
  assert.deepEqual(desenhadas, [pix, { acao: '', pedacos: [] }]);
  rede = true;
  passar(2);
  assert.deepEqual(desenhadas.slice(2), [pix]);
});
