/*
 * Runs the engine's whole life against a simulated maker: first installation, update, failed
 * update, interrupted exchange and removal. `montar` gives each test an empty computer and
 * `comMotor` installs an engine on it. The test then publishes or breaks something, calls
 * `preparar` again and looks at the answer, the version mark and the folders left on disk.
 */
import assert from 'node:assert/strict';
import fs, { existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, renameSync } from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Writable } from 'node:stream';
import { after, type TestContext, test } from 'node:test';
import { ligarFabricante } from '../../simulacao/fabricante/fabricante.ts';
import { desviar } from '../../simulacao/rede/rede.ts';
import { criarMotor, type EngineProgress } from './motor.ts';

/**
 * One maker serves all tests here, so a state set with `ficar` lasts until it is set back to
 * normal.
 */
const fabricante = await ligarFabricante();
desviar(fabricante.entrega);
after(() => fabricante.desligar());

/** A computer without an engine. */
function montar() {
  // The inner folder does not exist until an installation creates it, so listing it shows only
  // what the engine's code put there.
  const pasta = join(mkdtempSync(join(tmpdir(), 'nuvraos-')), 'nuvraos');
  const { armazem } = fabricante.enderecos;
  const motor = criarMotor({
    pasta,
    armazem: `${armazem}/os`,
    plataforma: 'win32',
    log: () => {},
  });
  return {
    motor,
    pasta,
    preparar: () => motor.preparar(() => {}),
    versao: () => readFileSync(join(pasta, 'motor', '.versao'), 'utf8'),
  };
}

/** The same with the newest engine, before a newer one is published. */
async function comMotor() {
  const computador = montar();
  fabricante.publicarMotor();
  assert.deepEqual(await computador.preparar(), { ok: true, motivo: 'instalado' });
  return computador;
}

/** What Windows answers instead of doing it. */
function recusar(
  t: TestContext,
  modulo: object,
  funcao: string,
  recusa: (...args: string[]) => unknown,
): void {
  // Fetched before the mock takes its place, for the calls that `recusa` lets through by returning
  // undefined.
  const original = Reflect.get(modulo, funcao);
  t.mock.method(modulo as Record<string, () => void>, funcao, (...args: string[]) => {
    return recusa(...args) ?? original(...args);
  });
  // The engine's code imports these functions by name, and such imports see the replaced one only
  // after this call. For the same reason the clean-up restores first and synchronises second.
  syncBuiltinESMExports();
  t.after(() => {
    t.mock.restoreAll();
    syncBuiltinESMExports();
  });
}

const falha = (code: string) => Object.assign(new Error(code), { code });

test('an engine is brought once, and again when a newer one is published', async () => {
  const { motor, preparar, versao, pasta } = await comMotor();
  const antes = versao();
  assert.deepEqual(await preparar(), { ok: true, motivo: 'em dia' });

  fabricante.publicarMotor();
  const andamento: EngineProgress[] = [];
  await motor.preparar((passo) => andamento.push(passo));
  assert.notEqual(versao(), antes);
  assert.deepEqual(readdirSync(pasta), ['motor']);
  // The first notice has no byte counts. A last one with received equal to total comes just before
  // the installation, even when the archive is too small for any notice in between.
  const [primeiro, ...resto] = andamento;
  assert.deepEqual(primeiro, { passo: 'baixando' });
  assert.deepEqual(resto.at(-1), { passo: 'instalando' });
  const ultimo = resto.at(-2);
  assert.ok(ultimo?.passo === 'baixando' && ultimo.total && ultimo.recebido === ultimo.total);
});

test('whatever goes wrong with a newer engine, the one that works stays', async (t) => {
  // Each case strikes after a working engine is installed. The three storage cases need no new
  // engine, because the description is fetched before versions are compared.
  const casos: [caso: string, motivo: RegExp, estragar: (t: TestContext) => void][] = [
    ['the line breaks', /a conexão caiu/, () => fabricante.publicarMotor('cortado')],
    ['the archive is not whole', /sem python/, () => fabricante.publicarMotor('sem-interprete')],
    ['the storage is down', /motor\.json: HTTP 503/, () => fabricante.ficar('manutencao', 'armazem')],
    ['a proxy answers', /motor\.json torto/, () => fabricante.ficar('proxy', 'armazem')],
    ['there is no internet', /sem internet/, () => fabricante.ficar('fora', 'armazem')],
    [
      'the disk is full',
      /disco deste computador está cheio/,
      (t) => {
        // Without a newer engine the answer would be "em dia" and nothing would be written to the
        // full disk.
        fabricante.publicarMotor();
        const cheio = () => new Writable({ write: (_, __, pronto) => pronto(falha('ENOSPC')) });
        recusar(t, fs, 'createWriteStream', cheio);
      },
    ],
    [
      'a virus scanner holds the new one',
      /outro programa está usando/,
      (t) => {
        fabricante.publicarMotor();
        // Only moving the new folder into place is refused. The old engine has been moved aside by
        // then, and moving it back must still work.
        recusar(t, fs.promises, 'rename', (de) =>
          de.endsWith('motor-novo') ? Promise.reject(falha('EPERM')) : undefined,
        );
      },
    ],
  ];
  for (const [caso, motivo, estragar] of casos) {
    await t.test(caso, async (t) => {
      const { motor, preparar, versao, pasta } = await comMotor();
      const antes = versao();
      estragar(t);
      const preparo = await preparar();
      // Set back before the assertions, so that one failed case does not take the next ones with
      // it.
      fabricante.ficar('normal');
      assert.match(preparo.motivo, motivo);
      // `ok` tells whether an engine can be started, so it stays true although `motivo` names a
      // failure.
      assert.equal(preparo.ok, true);
      assert.ok(motor.existe());
      assert.equal(versao(), antes);
      assert.deepEqual(readdirSync(pasta), ['motor']);
    });
  }
});

test('an exchange that a power cut interrupted costs no engine, also without internet', async () => {
  const { motor, preparar, pasta } = await comMotor();
  // The state between the two moves of an exchange: the old engine is aside and nothing is in its
  // place.
  renameSync(join(pasta, 'motor'), join(pasta, 'motor-velho'));
  mkdirSync(join(pasta, 'motor-novo'));
  fabricante.ficar('fora', 'armazem');
  assert.ok(motor.existe(), 'its tab does not go');
  // The old engine is put back before the description is asked for, so the missing internet comes
  // too late to matter.
  assert.equal((await preparar()).ok, true);
  fabricante.ficar('normal');
  assert.ok(existsSync(motor.arquivos().interprete));
});

test('nothing is left of a removed engine, and nothing is installed by a broken archive', async () => {
  const { motor, pasta, preparar } = await comMotor();
  assert.deepEqual(await motor.remover(), { ok: true });
  assert.deepEqual(readdirSync(pasta), []);
  fabricante.publicarMotor('sem-interprete');
  assert.deepEqual(await preparar(), { ok: false, motivo: 'motor sem python/pythonw.exe' });
  assert.ok(!motor.existe());
});
