import assert from 'node:assert/strict';
import { cpSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { build } from 'esbuild';
import { textoOuvido } from '../../app/fala/textoOuvido.ts';
import { construir } from '../../ferramentas/construir.ts';
import { ligarComputador } from '../computador/computador.ts';
import { pastaPassageira } from '../computador/pastas.ts';
import { anotado, escreverPrograma } from '../computador/programaDeProva.ts';
import { abrirFala } from './fala.ts';
import { soletrar } from './tons.ts';

const FRASE = 'É R$ 12,50?';

test("the program's ear fetches its files, opens a page for them and hears any sentence", async (t) => {
  const fala = await abrirFala();
  const computador = await ligarComputador({ terceiros: [fala.terceiro] });
  t.after(async () => {
    await computador.desligarDaTomada();
    await fala.desligar();
  });
  const pasta = pastaPassageira('ouvido-');
  await construir(pasta);
  fala.publicar(pasta);
  await build({
    entryPoints: [join(import.meta.dirname, '..', '..', 'app', 'fala', 'ouvido.electron.ts')],
    outfile: join(pasta, 'ouvido.js'),
    bundle: true,
    platform: 'node',
    format: 'cjs',
    external: ['electron'],
  });
  const principal = escreverPrograma('ouvido', async ({ app, protocol }, { anotar, arquivo }) => {
    protocol.registerSchemesAsPrivileged([
      { scheme: 'voz', privileges: { standard: true, secure: true, supportFetchAPI: true } },
    ]);
    await app.whenReady();
    const { readFile } = process.getBuiltinModule('node:fs/promises');
    const { abrirOuvido } = await import(arquivo('ouvido.js'));
    const ouvido = abrirOuvido({ dirDados: app.getPath('userData') });
    anotar('pronto', await ouvido.preparar());
    for (const som of ['frase.wav', 'silencio.wav']) {
      anotar(som, await ouvido.ouvir(await readFile(arquivo(som)), { dica: 'Coca-Cola, Heineken.' }));
    }
  });
  cpSync(principal, pasta, { recursive: true });
  writeFileSync(join(pasta, 'frase.wav'), soletrar(FRASE));
  writeFileSync(join(pasta, 'silencio.wav'), soletrar(''));

  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await anotado(programa, 'pronto'), [true]);
  assert.equal(textoOuvido((await anotado(programa, 'frase.wav'))[0]), FRASE);
  assert.equal(textoOuvido((await anotado(programa, 'silencio.wav'))[0]), null);
});
