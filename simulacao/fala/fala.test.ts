/*
 * Runs the program's ear and voice inside a simulated computer and checks what they note down. The
 * test builds both modules into a passing folder, adds a main program and sound files, starts it,
 * and compares its notes with what was spelled. Sound goes three ways: from `soletrar` to the ear,
 * from the voice to `lerTons`, and from the voice to the ear. Everything the program reads must
 * lie in the folder before `abrirPrograma`.
 */
import assert from 'node:assert/strict';
import { cpSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { build } from 'esbuild';
import { textoOuvido } from '../../app/fala/textoOuvido.ts';
import type { SynthesisPiece } from '../../app/paginas/boca/contrato.ts';
import { construir } from '../../ferramentas/construir.ts';
import { ligarComputador } from '../computador/computador.ts';
import { pastaPassageira } from '../computador/pastas.ts';
import { anotado, escreverPrograma } from '../computador/programaDeProva.ts';
import { ligarFabricante } from '../fabricante/fabricante.ts';
import { abrirFala } from './fala.ts';
import { lerTons, soletrar } from './tons.ts';

const APP = join(import.meta.dirname, '..', '..', 'app');
/**
 * Accent, sign, digits and comma must all survive: `É` takes two bytes in UTF-8, so these 11
 * characters are spelled as 12 bytes.
 */
const FRASE = 'É R$ 12,50?';

test("the program's ear and voice fetch their files and open their pages, and the ear understands the voice", async (t) => {
  const fala = await abrirFala();
  const fabricante = await ligarFabricante();
  const computador = await ligarComputador({ terceiros: [fala.terceiro] });
  // The computer goes first, so that the program no longer runs when the places it fetches from
  // close.
  t.after(async () => {
    await computador.desligarDaTomada();
    await fabricante.desligar();
    await fala.desligar();
  });
  // `publicar` reads and rewrites the list in this folder, so it has to come after `construir`.
  const pasta = pastaPassageira('fala-');
  await construir(pasta);
  fala.publicar(pasta);
  await build({
    entryPoints: ['ouvido', 'boca'].map((nome) => join(APP, 'fala', `${nome}.electron.ts`)),
    outdir: pasta,
    bundle: true,
    platform: 'node',
    format: 'cjs',
    external: ['electron'],
  });
  // Apart from a type, this function uses no name from outside itself: modules come through
  // `import` or `getBuiltinModule`, and data through files in its folder.
  const principal = escreverPrograma(
    'fala',
    async ({ app, BrowserWindow, protocol }, { anotar, arquivo }) => {
      // Electron accepts this only before the app is ready.
      protocol.registerSchemesAsPrivileged([
        { scheme: 'voz', privileges: { standard: true, secure: true, supportFetchAPI: true } },
      ]);
      await app.whenReady();
      const { readFile, writeFile } = process.getBuiltinModule('node:fs/promises');
      const { abrirOuvido } = await import(arquivo('ouvido.electron.js'));
      const { abrirBoca } = await import(arquivo('boca.electron.js'));
      const enderecos = JSON.parse(await readFile(arquivo('enderecos.json'), 'utf8'));
      const dirDados = app.getPath('userData');
      const ouvido = abrirOuvido({ dirDados });
      const boca = abrirBoca({ dirDados, registro: { enderecos } });
      anotar('prontos', await ouvido.preparar(), await boca.aquecer('vera'));
      for (const som of ['frase.wav', 'silencio.wav']) {
        anotar(som, await ouvido.ouvir(await readFile(arquivo(som)), { dica: 'Coca-Cola, Heineken.' }));
      }
      // Nine zero bytes are no recording. The ear must answer null, and the count of two windows
      // shows that its page survived.
      anotar('estragado', await ouvido.ouvir(new Uint8Array(9)), BrowserWindow.getAllWindows().length);

      const pedacos: SynthesisPiece[] = [];
      const falou = await boca.falarAoVivo(
        'Tem 2 coxinhas. Mais alguma coisa?',
        'vera',
        (um: SynthesisPiece) => pedacos.push(um),
      );
      for (const { indice, amostras } of pedacos) await writeFile(arquivo(`pedaco${indice}`), amostras);
      anotar('ao vivo', falou, pedacos.length);
      const ditos: string[] = [];
      let outra: Promise<boolean> | undefined;
      // The second call starts inside the first one's callback. The expected list has `a primeira`
      // just once although the first text has three sentences, so the newer call takes over, and
      // yet both promises give true. `outra` is read only after `cortada` has settled, when the
      // callback has set it.
      const cortada = boca.falarAoVivo('Um. Dois mais dois. Três mais três.', 'vera', () => {
        ditos.push('a primeira');
        outra = boca.falarAoVivo('Pronto.', 'vera', () => ditos.push('a segunda'));
      });
      anotar('uma de cada vez', await cortada, await outra, ditos);
      const nota = await boca.falar('São R$ 12,50.', 'vera');
      anotar('nota', nota && (await ouvido.ouvir(nota.bytes)));
    },
  );
  cpSync(principal, pasta, { recursive: true });
  writeFileSync(join(pasta, 'enderecos.json'), JSON.stringify(fabricante.enderecos));
  writeFileSync(join(pasta, 'frase.wav'), soletrar(FRASE));
  writeFileSync(join(pasta, 'silencio.wav'), soletrar(''));

  const programa = computador.abrirPrograma(pasta);
  assert.deepEqual(await anotado(programa, 'prontos'), [true, true]);
  assert.equal(textoOuvido((await anotado(programa, 'frase.wav'))[0]), FRASE);
  assert.equal(textoOuvido((await anotado(programa, 'silencio.wav'))[0]), null);
  assert.deepEqual(await anotado(programa, 'estragado'), [null, 2], 'the ear need not load its model again');
  assert.deepEqual(await anotado(programa, 'ao vivo'), [true, 2]);
  // The copy gives each piece a buffer of its own that starts at its first byte. A Buffer may be a
  // view into a larger pool, and `buffer` would then bring foreign bytes along.
  const pedacos = [0, 1].map((indice) => new Uint8Array(readFileSync(join(pasta, `pedaco${indice}`))));
  assert.deepEqual(
    pedacos.map(({ buffer }) => lerTons(new Float32Array(buffer), 24_000)),
    [' Tem duas coxinhas.', ' Mais alguma coisa?'],
  );
  assert.deepEqual(await anotado(programa, 'uma de cada vez'), [true, true, ['a primeira', 'a segunda']]);
  const [ouvida] = await anotado(programa, 'nota');
  assert.equal(textoOuvido(ouvida), 'São doze reais e cinquenta centavos.');
});
