import assert from 'node:assert/strict';
import { rmSync } from 'node:fs';
import { test } from 'node:test';
import { faltarLuzNoPasso } from '../../simulacao/disco/quedaDeLuz.ts';
import { type Computador, montarComputador, publicar } from './computadorDeProva.ts';

const novidade = await publicar('1.1.0');

/** Each time on a new computer, the power fails before another step of `trabalho`. Answers how many steps it has. */
async function faltarLuzEmCadaPasso(
  preparar: (computador: Computador) => unknown,
  trabalho: (computador: Computador) => unknown,
): Promise<number> {
  for (let passo = 0; ; passo++) {
    const computador = montarComputador();
    await preparar(computador);
    const tentar = async () => trabalho(computador);
    const passos = await faltarLuzNoPasso(passo, computador.pasta, () => tentar().catch(() => {}));
    const versao = computador.abrir();
    assert.ok(['1.0.0', '1.1.0'].includes(versao), `passo ${passo}: ${versao}`);
    // And it still renews itself.
    if (versao === '1.0.0') assert.equal((await computador.baixar(novidade)).baixou, true, `passo ${passo}`);
    assert.equal(computador.abrir(), '1.1.0', `passo ${passo}`);
    rmSync(computador.pasta, { recursive: true });
    if (passos <= passo) return passos;
  }
}

test('the power fails at any moment of a download or of an exchange, and the program opens', async () => {
  const passos = await faltarLuzEmCadaPasso(
    () => {},
    async (computador) => {
      await computador.baixar(novidade);
      computador.passo();
    },
  );
  assert.ok(passos > 40, `only ${passos} steps were seen`);
});

test('the power fails in an exchange, and again while the program comes back', async () => {
  for (let primeiro = 0, passos = 1; primeiro < passos; primeiro++) {
    await faltarLuzEmCadaPasso(
      async (computador) => {
        await computador.baixar(novidade);
        passos = await faltarLuzNoPasso(primeiro, computador.pasta, () => {
          try {
            computador.passo();
          } catch {}
        });
      },
      (computador) => computador.passo(),
    );
  }
});
