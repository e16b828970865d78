import assert from 'node:assert/strict';
import { rmSync } from 'node:fs';
import { test } from 'node:test';
import { faltarLuzNoPasso } from '../../simulacao/disco/quedaDeLuz.ts';
import { type Computador, montarComputador, publicar } from './computadorDeTeste.ts';

const novidade = await publicar('1.1.0');

/** Cuts the power before every step of some work, on a new computer each time; answers how many steps there are. */
async function cortarEmCadaPasso(
  preparar: (computador: Computador) => unknown,
  trabalho: (computador: Computador) => unknown,
  depois: (computador: Computador, passo: number) => unknown,
): Promise<number> {
  for (let passo = 0; ; passo++) {
    const computador = montarComputador();
    await preparar(computador);
    const tentar = async () => trabalho(computador);
    const feitos = await faltarLuzNoPasso(passo, computador.pasta, () => tentar().catch(() => {}));
    await depois(computador, passo);
    rmSync(computador.pasta, { recursive: true });
    if (feitos <= passo) return passo;
  }
}

test('the power fails at any moment of a download, of the unpacking or of the exchange, and the program opens', async () => {
  const passos = await cortarEmCadaPasso(
    () => {},
    async (computador) => {
      await computador.baixar(novidade);
      computador.passo();
    },
    async (computador, passo) => {
      const versao = computador.abrir();
      assert.ok(['1.0.0', '1.1.0'].includes(versao), `passo ${passo}`);
      // And it still renews itself.
      if (versao === '1.0.0')
        assert.equal((await computador.baixar(novidade)).baixou, true, `passo ${passo}`);
      assert.equal(computador.abrir(), '1.1.0', `passo ${passo}`);
    },
  );
  assert.ok(passos > 40, String(passos));
});
