/*
 * Runs the exchange of a waiting version for the running one against real folders, from the clean
 * case to the one where nothing can be moved or copied back. Each test builds a computer, puts a
 * payload in its `pendente` folder, makes the disk or the payload misbehave, then takes one step
 * or a whole start. It checks both the answer and which version is left whole. The last two tests
 * cover the cleaning of leftovers and the warning drawn from the noted attempts.
 */
import assert from 'node:assert/strict';
import fs, { existsSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { join } from 'node:path';
import { type TestContext, test } from 'node:test';
import { arquivosDoPrograma, escreverPasta, montarComputador } from './computadorDeProva.ts';
import { limparSobras } from './pastas.ts';
import { anotarTentativa, falhaParaMostrar, lerTentativa } from './tentativa.ts';

/** Nobody waits in these tests, and Windows refuses the renames that `preso` names. */
function prender(t: TestContext, preso: (de: string, para: string) => boolean): void {
  // Taken before the mock is set, so that a rename `preso` lets through reaches the real function
  // and not the mock again.
  const renomear = fs.renameSync;
  t.mock.method(Atomics, 'wait', () => 'timed-out');
  t.mock.method(fs, 'renameSync', (de: string, para: string) => {
    if (preso(de, para)) throw Object.assign(new Error('em uso'), { code: 'EBUSY' });
    renomear(de, para);
  });
  // `troca.ts` and `arquivos.ts` import `renameSync` by name, and such bindings follow a change to
  // `fs` only after this call. It is needed again after the restore, or later tests would keep the
  // refusing rename.
  syncBuiltinESMExports();
  t.after(() => {
    t.mock.restoreAll();
    syncBuiltinESMExports();
  });
}

/**
 * Fills `pendente` directly, with no download. The running version is 1.0.0, so the default 1.1.0
 * counts as newer.
 */
function comVersaoEsperando(versao = '1.1.0') {
  const computador = montarComputador();
  escreverPasta(computador.daAtualizacao('pendente'), arquivosDoPrograma(versao));
  return computador;
}

test('a version that waits enters at the next start, and the one before stays until the next', () => {
  const computador = comVersaoEsperando();
  assert.deepEqual(computador.passo(), { aplicou: true, versao: '1.1.0' });
  assert.deepEqual(computador.passo(), { aplicou: false, motivo: 'nada pendente' });
  assert.equal(computador.versaoInteira(), '1.1.0');
  assert.deepEqual(readdirSync(computador.daAtualizacao()), ['anterior', 'ultima-tentativa.json']);
});

// The last value of each case says whether the shopkeeper is warned. The first two outcomes carry
// no `versao`, so there is no version to name; an incomplete payload was newer and readable, and
// is reported as 1.1.0.
for (const [caso, estragar, motivo, avisa] of [
  [
    'is no newer',
    (pasta: string) => escreverPasta(pasta, arquivosDoPrograma('1.0.0')),
    /não é mais nova que 1\.0\.0/,
    false,
  ],
  [
    'cannot be read',
    (pasta: string) => writeFileSync(join(pasta, 'package.json'), '{torto'),
    /ilegível/,
    false,
  ],
  [
    'an antivirus has taken the main file of',
    (pasta: string) => rmSync(join(pasta, 'main.js')),
    /^carga incompleta: main\.js$/,
    true,
  ],
  [
    'has a file that was cut off',
    (pasta: string) => writeFileSync(join(pasta, 'comum-1.js'), '//'),
    /^carga incompleta: comum-1\.js$/,
    true,
  ],
] as const) {
  test(`a version that ${caso} never enters`, () => {
    const computador = comVersaoEsperando();
    estragar(computador.daAtualizacao('pendente'));
    const resultado = computador.passo();
    // Also narrows the type: `motivo` exists only on an outcome that did not apply.
    assert.ok(resultado !== 'socorro' && !resultado.aplicou);
    assert.match(resultado.motivo, motivo);
    assert.equal(computador.versaoInteira(), '1.0.0');
    // A rejected payload must leave `pendente`, or each start would try it again.
    assert.ok(!existsSync(computador.daAtualizacao('pendente')));
    const aviso = falhaParaMostrar(lerTentativa(computador.dirDados), '1.0.0');
    assert.equal(aviso.startsWith('⚠️ A versão 1.1.0 não entrou (carga incompleta'), avisa);
  });
}

test('an antivirus that looks into a folder for a moment does not keep a version out', (t) => {
  const computador = comVersaoEsperando();
  let vezes = 0;
  // Calls 0 and 1 are refused and call 2 passes, then the count repeats. A move in `trocar` has
  // five tries, so two refusals stay within them.
  prender(t, () => vezes++ % 3 !== 2);
  assert.equal(computador.abrir(), '1.1.0');
});

// The three cases stop the exchange at successive points: before anything moved, after the old
// version was set aside, and when its way back by rename is closed too. In the last one
// `trazerDeVolta` falls back to copying; the renames inside `gravarInteiro` end in file names, not
// in `app`, so they pass.
for (const [caso, preso, motivo] of [
  [
    'the running version cannot be moved',
    (de: string) => de.endsWith('app'),
    /^não consegui guardar a versão atual: EBUSY$/,
  ],
  ['the new one cannot', (de: string) => de.endsWith('pendente'), /^não consegui aplicar: EBUSY$/],
  [
    'the old one cannot be moved back either',
    (_: string, para: string) => para.endsWith('app'),
    /^não consegui aplicar: EBUSY$/,
  ],
] as const) {
  test(`the program stays what it was when ${caso}`, (t) => {
    const computador = comVersaoEsperando();
    prender(t, preso);
    const resultado = computador.passo();
    // Without `critico`, because the program folder is there again at the end of the step.
    assert.ok(resultado !== 'socorro' && !resultado.aplicou && !resultado.critico);
    assert.match(resultado.motivo, motivo);
    assert.equal(computador.versaoInteira(), '1.0.0');
  });
}

test('when not even a copy can be made, the next start brings the program back', (t) => {
  const computador = comVersaoEsperando();
  let preso = true;
  const abrir = fs.openSync;
  // Closes the second way back: `gravarInteiro` opens its temporary file inside the program
  // folder, so the copy fails at its first file. This mock has to come before `prender`, whose
  // sync makes it visible to the named imports as well.
  t.mock.method(fs, 'openSync', (caminho: string, ...resto: [string, number]) => {
    if (preso && caminho.startsWith(computador.pastaDoApp)) throw new Error('em uso');
    return abrir(caminho, ...resto);
  });
  prender(t, (_, para) => preso && para === computador.pastaDoApp);
  const resultado = computador.passo();
  assert.ok(resultado !== 'socorro' && !resultado.aplicou && resultado.critico);
  // The disk recovers between the two starts. `socorrer` looks at `anterior` before `pendente`, so
  // 1.0.0 returns although 1.1.0 was kept as a last resort.
  preso = false;
  assert.equal(computador.abrir(), '1.0.0');
});

test('what stands in the way is moved aside at once, and deleted some time later', async () => {
  const computador = comVersaoEsperando();
  escreverPasta(computador.daAtualizacao('anterior'), arquivosDoPrograma('0.9.0'));
  escreverPasta(computador.daAtualizacao('baixando-1.2.3'), { 'main.js': '' });
  computador.abrir();
  escreverPasta(computador.daAtualizacao('pendente'), arquivosDoPrograma('1.2.0'));
  // The two are the 0.9.0 copy that made room for 1.0.0 in `anterior`, and the unfinished
  // download. The new `pendente` and the current `anterior` must survive the cleaning.
  assert.equal(await limparSobras(computador.dirDados), 2);
  assert.deepEqual(readdirSync(computador.daAtualizacao()).sort(), [
    'anterior',
    'pendente',
    'ultima-tentativa.json',
  ]);
  assert.equal(await limparSobras(join(computador.dirDados, 'nada')), 0);
});

test('a version that did not enter is told until it, or a later one, is there', () => {
  const { dirDados } = montarComputador();
  const motivo = 'não consegui guardar a versão atual: EPERM';
  anotarTentativa(dirDados, { aplicou: false, versao: '1.165.0', motivo });
  // A start with nothing waiting must not wipe out the failure noted before it.
  anotarTentativa(dirDados, { aplicou: false, motivo: 'nada pendente' });
  const avisoPara = (rodando: string) => falhaParaMostrar(lerTentativa(dirDados), rodando);
  assert.equal(
    avisoPara('1.159.0'),
    `⚠️ A versão 1.165.0 não entrou (${motivo}). Toque para tentar de novo — se repetir, instale por cima pelo site: vendral.example/baixar`,
  );
  assert.equal(avisoPara('1.165.0'), '');
  // A success ends the warning whatever version is asked about, even the older 1.159.0.
  anotarTentativa(dirDados, { aplicou: true, versao: '1.166.0' });
  assert.equal(avisoPara('1.159.0'), '');
});
