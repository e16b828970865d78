/*
 * Runs `criarVisor` against doubles for the monitors, the window, the till and the stored choice,
 * with timers and date under the test's control. `montar` keeps that shared state in closures: a
 * test changes the till or the monitors, `passar` or `mandar` moves the clock, the visor asks
 * again, and what it draws gathers in the window's `desenhadas`. Comparing that list, and not just
 * its last scene, also catches a drawing too many. Nothing is asked until the visor opens a window
 * or serves the network.
 */
import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import { setImmediate as vez } from 'node:timers/promises';
import type { DisplayScene } from '../paginas/visor/contrato.ts';
import type { Tela } from './telas.ts';
import { criarVisor } from './visorNaTela.ts';

const tela = (id: string, x = 0, principal = false): Tela => ({
  id,
  bounds: { x, y: 0, width: 1920, height: 1080 },
  principal,
});
const DO_CAIXA = tela('1', 0, true);
const capa: DisplayScene = { acao: 'descanso', pedacos: ['', 'Loja'] };
const pix: DisplayScene = { acao: 'pix', pedacos: ['qr', 'R$ 9,00'] };
const obrigado: DisplayScene = { acao: 'mensagem', pedacos: ['Obrigado', ''] };

function montar(t: TestContext, escolhaInicial: object = { ligado: true }) {
  // `setImmediate` stays real, so `vez` gives pending promises and microtasks their turn while the
  // mocked clock stands still. The mocked date starts at 0, hence `v=0` in the video's address.
  t.mock.timers.enable({ apis: ['setTimeout', 'setInterval', 'Date'] });
  let escolha: unknown = escolhaInicial;
  let telas = [DO_CAIXA, tela('2', 1920)];
  const caixa = { numero: 1, cena: capa, aberto: true, perguntas: [] as unknown[] };
  const janelas: {
    onde: string | null;
    desenhadas: DisplayScene[];
    x: number;
    aberta: boolean;
    fecharPelaMao(): void;
  }[] = [];
  const visor = criarVisor({
    telas: () => telas,
    abrirJanela(onde, { aoCarregar, aoFechar }) {
      const janela = {
        onde: onde?.id ?? null,
        desenhadas: [] as DisplayScene[],
        x: onde?.bounds.x ?? 0,
        aberta: true,
        // Also serves as the window's `fechar`. The visor clears `aberta` before it closes a
        // window itself, so its `aoFechar` reacts only to a close that it did not ask for.
        fecharPelaMao() {
          janela.aberta = false;
          aoFechar();
        },
      };
      janelas.push(janela);
      // Deferred because `aoCarregar` in the visor reads `esta`, a constant declared only after
      // `abrirJanela` has returned; called from in here, it would throw.
      queueMicrotask(aoCarregar);
      return {
        desenhar: (cena) => janela.desenhadas.push(cena),
        posicionar() {},
        acompanhar({ bounds }) {
          janela.x = bounds.x;
        },
        fechar: janela.fecharPelaMao,
      };
    },
    caixa: {
      temPdv: () => true,
      async pedirACena(desde) {
        caixa.perguntas.push(desde);
        if (!caixa.aberto) return null;
        const { numero, cena } = caixa;
        // Spreading `false` adds nothing: whoever asks with the current number gets `mudou: false`
        // and no `acao` or `pedacos`.
        return { success: true, numero, mudou: desde !== numero, ...(desde !== numero && cena) };
      },
    },
    lerEscolha: () => escolha,
    gravarEscolha(nova) {
      escolha = nova;
    },
  });
  return {
    visor,
    caixa,
    janelas,
    naTela: () => janelas.findLast(({ aberta }) => aberta),
    ligarTelas(...outras: Tela[]) {
      telas = [DO_CAIXA, ...outras];
      return visor.aplicar();
    },
    async passar(ms: number) {
      t.mock.timers.tick(ms);
      await vez();
    },
    async mandar(cena: DisplayScene) {
      caixa.cena = cena;
      // A new number makes even an identical scene count as changed.
      caixa.numero++;
      t.mock.timers.tick(600);
      await vez();
    },
  };
}

test('each scene is drawn once, and an unchanged one costs a short question', async (t) => {
  const { visor, caixa, naTela, passar, mandar } = montar(t);
  visor.aplicar();
  await vez();
  await passar(600);
  await passar(600);
  assert.deepEqual(caixa.perguntas, [null, 1, 1]);
  await mandar(pix);
  assert.deepEqual(naTela()?.desenhadas, [capa, pix]);

  // The till starts again and counts anew, up to the very number that was known.
  caixa.aberto = false;
  await passar(600);
  caixa.aberto = true;
  await passar(600);
  assert.deepEqual(naTela()?.desenhadas, [capa, pix]);
  caixa.aberto = false;
  await passar(600);
  caixa.aberto = true;
  // The number stays 2. Had the question after the outage still carried 2, the answer would have
  // held no scene and `capa` would not be drawn.
  caixa.cena = capa;
  await passar(600);
  assert.deepEqual(naTela()?.desenhadas, [capa, pix, capa]);
});

test('the screen follows its monitor, waits for it, and never opens over the till', async (t) => {
  const { visor, janelas, naTela, ligarTelas } = montar(t, { ligado: true, tela: '2' });
  assert.deepEqual(visor.aplicar(), { aberto: true, tela: '2' });
  ligarTelas(tela('2', 1366));
  // Same id, new place: the one window moves to 1366 instead of being opened again.
  assert.deepEqual([janelas.length, naTela()?.x], [1, 1366]);
  // Screen 3 is free, but it does not stand in for the chosen 2.
  assert.deepEqual(ligarTelas(tela('3')), { aberto: false, motivo: 'sem_tela' });
  assert.equal(naTela(), undefined);
  ligarTelas(tela('3'), tela('2'));
  assert.equal(naTela()?.onde, '2');

  // A refused choice returns before anything is stored, so screen 2 stays chosen.
  assert.equal(visor.escolher({ ligado: true, tela: '1' }).ok, false);
  assert.equal(visor.escolher({ ligado: true, tela: '9' }).ok, false);
  assert.equal(visor.estado().tela, '2');
  // `ligado` is the one value that does not survive being left out: it becomes false and the
  // window closes.
  assert.equal(visor.escolher({ tela: '' }).ok, true);
  assert.deepEqual([visor.estado().ligado, naTela()], [false, undefined]);
});

test('after a trial the customer has the screen back', async (t) => {
  const { visor, naTela } = montar(t);
  visor.aplicar();
  visor.testar();
  assert.equal(naTela()?.onde, null);
  naTela()?.fecharPelaMao();
  assert.equal(naTela()?.onde, '2');
});

test('the thanks end on time though the till keeps sending them, and the offers take over', async (t) => {
  const { visor, caixa, naTela, passar, mandar } = montar(t);
  visor.usarEncarte('C:\\Lojas\\100% #1\\encarte.mp4', 'em_pe');
  visor.aplicar();
  await vez();
  // `%` turns into `%25` and `#` into `%23`; a bare `#` would cut the path off as a fragment.
  const video = { acao: 'encarte', pedacos: ['file:///C:/Lojas/100%25 %231/encarte.mp4?v=0'] };
  assert.deepEqual(naTela()?.desenhadas, [video]);
  assert.equal(visor.estado().encarteDesatualizado, true);
  // This rest scene carries a payment code, so the video must not take its place.
  await mandar({ acao: 'descanso', pedacos: ['qr', 'R$ 9,00', 'cobranca'] });
  await mandar(obrigado);
  await passar(1020);
  assert.deepEqual(
    naTela()?.desenhadas.map(({ acao }) => acao),
    ['encarte', 'descanso', 'mensagem', 'encarte'],
  );
  assert.deepEqual(visor.cenaParaARede(), { acao: 'encarte', pedacos: ['encarte.mp4?v=0'] });
  // The till still holds the thanks, so it was the visor's own clock that ended them.
  assert.equal(caixa.cena, obrigado);
});

test('a till that is closed leaves no customer on the screen, and a code that still counts comes back with it', async (t) => {
  const { visor, caixa, naTela, passar, mandar } = montar(t);
  visor.aplicar();
  await vez();
  await mandar(pix);
  caixa.aberto = false;
  await passar(29_000);
  assert.deepEqual(naTela()?.desenhadas, [capa, pix]);
  // Silence is bridged for 29 seconds; at 30 the rest scene replaces the code.
  await passar(1000);
  assert.deepEqual(naTela()?.desenhadas, [capa, pix, capa]);
  caixa.aberto = true;
  await passar(600);
  assert.deepEqual(naTela()?.desenhadas.slice(3), [pix]);
});

test('under a hidden notice stands the sale that goes on, never a code that is paid or the customer before', async (t) => {
  const { visor, naTela, passar, mandar } = montar(t, { ligado: true, pagamento: false });
  const pago: DisplayScene = { acao: 'mensagem', pedacos: ['Pagamento recebido', ''] };
  const carrinho: DisplayScene = { acao: 'carrinho', pedacos: ['{"total":"R$ 9,00"}'] };
  const daAna: DisplayScene = { acao: 'fiado', pedacos: ['{"nome":"Ana"}'] };
  visor.aplicar();
  await vez();
  for (const cena of [carrinho, pix, pago]) await mandar(cena);
  // With `pagamento` off the notice is not drawn, and the cart returns instead of the code just
  // paid.
  assert.deepEqual(naTela()?.desenhadas, [capa, carrinho, pix, carrinho]);
  await mandar(daAna);
  await passar(10_020);
  await mandar(pago);
  // After Ana's tab comes the rest scene, neither her tab again nor the earlier cart.
  assert.deepEqual(naTela()?.desenhadas.slice(4), [daAna, capa]);
});

test('a screen that is switched on does not begin with the tab of whoever was there before', async (t) => {
  const { visor, caixa, naTela, mandar } = montar(t);
  const daAna: DisplayScene = { acao: 'fiado', pedacos: ['{"nome":"Ana","deve":"R$ 9,00"}'] };
  caixa.cena = daAna;
  visor.aplicar();
  await vez();
  assert.deepEqual(naTela()?.desenhadas, [{ acao: 'descanso', pedacos: ['', ''] }]);
  // The same tab under number 2 is news, unlike the one found at the start.
  await mandar(daAna);
  assert.deepEqual(naTela()?.desenhadas.at(-1), daAna);
});

test('the till is asked while a television listens, and then no more; what it said is forgotten', async (t) => {
  const { visor, caixa, passar } = montar(t, {});
  visor.aplicar();
  await passar(600);
  assert.equal(caixa.perguntas.length, 0);
  visor.usarARede(true);
  await vez();
  assert.deepEqual(visor.cenaParaARede(), capa);
  visor.usarARede(false);
  await passar(6000);
  // The single question dates from `usarARede(true)`, which asks at once, without a tick of the
  // clock.
  assert.deepEqual([caixa.perguntas.length, visor.cenaParaARede()], [1, null]);
});
