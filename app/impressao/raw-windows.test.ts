/*
 * Drives `imprimirRaw` against real child processes, pipes and files, with a small Node program
 * speaking in place of PowerShell. Each test gets a temporary folder of its own and looks at three
 * things: the answer, the child and whether the job file is gone. The tests about time limits mock
 * `setTimeout` in this process only, so the child still runs in real time and has to be awaited
 * through its output.
 */
import assert from 'node:assert/strict';
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readdirSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { mock, test } from 'node:test';
import { setImmediate } from 'node:timers/promises';
import { comandoCodificado, type Ferramentas, imprimirRaw, type PrintResult, SCRIPT } from './raw-windows.ts';

/**
 * The zero in the middle would show it if the bytes were handled as text that ends there.
 */
const BYTES = Buffer.of(0x1b, 0x40, 0, 0x6f);

/** The printer that got the job, or the reason why none did. */
const dizer = (resposta: PrintResult) => (resposta.ok ? resposta.impressora : { erro: resposta.erro });

/** A Windows whose PowerShell is a small program of the test; everything else is real. */
function windows(programa: string) {
  const pasta = mkdtempSync(join(tmpdir(), 'razidi-'));
  const chamadas: { argumentos: string[]; filho: ReturnType<Ferramentas['spawn']> }[] = [];
  const ferramentas: Partial<Ferramentas> = {
    plataforma: 'win32',
    tmpdir: () => pasta,
    // The command and its arguments are only recorded. The options pass through unchanged, so the
    // child sees the very environment that `imprimirRaw` prepared.
    spawn(_comando, argumentos, opcoes) {
      const filho = spawn(process.execPath, ['-e', programa], opcoes);
      chamadas.push({ argumentos, filho });
      return filho;
    },
  };
  return { ferramentas, chamadas, arquivos: () => readdirSync(pasta) };
}

/**
 * Whatever follows "OK " comes back as the printer's name, so this program uses it to report the
 * name and the bytes that it received.
 */
const CONTA_O_QUE_RECEBEU = `
  const { NUVRADELIVERY_ARQUIVO: arquivo, NUVRADELIVERY_IMPRESSORA: impressora } = process.env;
  console.log('OK ' + impressora + ' ' + require('node:fs').readFileSync(arquivo, 'hex'));`;

test('the bytes travel by file and the name by the environment; nothing is left behind', async () => {
  const { ferramentas, chamadas, arquivos } = windows(CONTA_O_QUE_RECEBEU);
  // Two jobs at once must not share a file. The second has no name, which has to arrive as an
  // empty one: a missing variable would put "undefined" before the hex.
  const respostas = await Promise.all([
    imprimirRaw(BYTES, 'Térmica "80"', ferramentas),
    imprimirRaw(Buffer.from('outro'), undefined, ferramentas),
  ]);
  assert.deepEqual(respostas.map(dizer), ['Térmica "80" 1b40006f', Buffer.from('outro').toString('hex')]);
  assert.deepEqual(arquivos(), []);
  // PowerShell takes an encoded command as base64 over UTF-16LE, which spares the script any
  // quoting on the command line.
  assert.deepEqual(chamadas[0]?.argumentos, [
    '-NoProfile',
    '-NonInteractive',
    '-EncodedCommand',
    Buffer.from(SCRIPT, 'utf16le').toString('base64'),
  ]);
  assert.equal(Buffer.from(comandoCodificado('echo oi'), 'base64').toString('utf16le'), 'echo oi');
});

for (const [caso, programa, erro] of [
  [
    'the script gives its reason',
    `console.error("nao consegui abrir a impressora 'POS-80' (erro 1801)\\r\\nmais"); process.exit(1)`,
    "nao consegui abrir a impressora 'POS-80' (erro 1801)",
  ],
  ['the reason is on the standard output', `console.log('sem papel'); process.exit(1)`, 'sem papel'],
  ['it ends well without a word', `console.log('NA IMPRESSORA')`, 'código 0'],
] as const) {
  test(`no receipt counts as printed when ${caso}`, async () => {
    const { ferramentas, arquivos } = windows(programa);
    // The comparison is strict, so `presa` must be absent as well, even after "NA IMPRESSORA":
    // this child has ended, and `imprimirCupom` may still print the page instead.
    assert.deepEqual(await imprimirRaw(BYTES, '', ferramentas), { ok: false, erro });
    assert.deepEqual(arquivos(), []);
  });
}

const DEMOROU = { ok: false, erro: 'a impressora não respondeu em 15 segundos' };
/**
 * The interval keeps the child alive without end; the "oi" tells the test that the program is
 * running.
 */
const PRESA = `setInterval(() => {}, 1000); console.log('oi');`;

for (const [caso, programa, resultado] of [
  ['Windows had not come to the printer', PRESA, DEMOROU],
  ['the printer was already asked', `console.log('NA IMPRESSORA'); ${PRESA}`, { ...DEMOROU, presa: true }],
  [
    'its "OK" was still in the pipe',
    `process.on('SIGTERM', () => process.exit(console.log('OK POS-80'))); ${PRESA}`,
    'POS-80',
  ],
] as const) {
  test(`after 15 s without an answer the child is ended, and its file goes with it: ${caso}`, async () => {
    const { ferramentas, chamadas, arquivos } = windows(programa);
    mock.timers.enable({ apis: ['setTimeout'] });
    try {
      const resposta = imprimirRaw(BYTES, '', ferramentas);
      // The job file is written before the child starts, which takes some turns of the event loop.
      // `setImmediate` is not mocked and can wait for it.
      while (chamadas.length === 0) await setImmediate();
      const filho = chamadas[0]?.filho;
      assert.ok(filho);
      // Time may move only once the child has spoken; otherwise "NA IMPRESSORA" or the signal
      // handler might not be there yet.
      await once(filho.stdout, 'data');
      mock.timers.tick(14_999);
      // The race is won by `setImmediate` as long as no answer has come: at 14,999 ms it is still
      // open, and one more millisecond decides it.
      assert.equal(await Promise.race([resposta, setImmediate('ainda espera')]), 'ainda espera');
      mock.timers.tick(1);
      const dada = await resposta;
      assert.deepEqual(dada.ok ? dada.impressora : dada, resultado);
      // The answer may come before the file is deleted, so the folder is watched until it is
      // empty.
      while (arquivos().length > 0) await setImmediate();
      assert.ok(filho.killed);
    } finally {
      // If a check fails early, the endless child would otherwise outlive the test and the mocked
      // clock would leak into the next one.
      chamadas[0]?.filho.kill();
      mock.timers.reset();
    }
  });
}

test('what stands in the way before the printer is told', async () => {
  const { ferramentas, chamadas, arquivos } = windows('');
  for (const [bytes, mudanca, erro] of [
    [undefined, {}, /^cupom vazio$/],
    [Buffer.of(), {}, /^cupom vazio$/],
    [BYTES, { plataforma: 'linux' }, /^impressão direta por ESC\/POS só existe no Windows$/],
    [BYTES, { tmpdir: () => '/nao/existe' }, /^não consegui preparar o cupom: ENOENT/],
    [
      BYTES,
      { spawn: (_, argumentos, opcoes) => spawn('nao-existe.exe', argumentos, opcoes) },
      /^não consegui chamar o Windows: .*ENOENT/,
    ],
  ] satisfies [Buffer | undefined, Partial<Ferramentas>, RegExp][]) {
    const resposta = await imprimirRaw(bytes, '', { ...ferramentas, ...mudanca });
    assert.match(resposta.ok ? '' : resposta.erro, erro);
  }
  // No case reached the recording `spawn`, so a failure to write the file stops the job before a
  // child is started. The empty folder also shows that the file is removed when the child cannot
  // start.
  assert.deepEqual([chamadas, arquivos()], [[], []]);
});

test('a job file held by an antivirus does not turn a printed receipt into a failure', async () => {
  const { ferramentas } = windows(`console.log('OK POS-80')`);
  // Writing is real and only the deletion fails, so the child does get its job and answers "OK".
  const fs = { writeFile, unlink: () => Promise.reject(new Error('EBUSY')) };
  assert.equal(dizer(await imprimirRaw(BYTES, '', { ...ferramentas, fs })), 'POS-80');
});

for (const [caso, depois, motivo] of [
  ['keeps it waiting', `console.log('ESPERA 1 64 0 0')`, 'sem papel'],
  ['fails', `console.error('ops'); process.exit(1)`, undefined],
] as const) {
  test(`a receipt counts as printed as soon as Windows has it, though the printer ${caso} afterwards`, async () => {
    // The 200 ms leave a gap between "OK" and the end of the child, in which the answer has to
    // arrive.
    const { ferramentas, chamadas, arquivos } = windows(
      `console.log('OK POS-80'); setTimeout(() => { ${depois} }, 200)`,
    );
    const resposta = await imprimirRaw(BYTES, '', ferramentas);
    assert.equal(chamadas[0]?.filho.exitCode, null, 'answered before the child ended');
    // The file is already gone while the child still runs: after "OK" it is needed no more.
    assert.deepEqual(arquivos(), []);
    assert.ok(resposta.ok);
    // Flag 64 of the job means no paper. A child that fails after "OK" gives no reason to wait,
    // and the receipt still counts as printed.
    const espera = await resposta.espera;
    assert.equal(espera?.motivo, motivo);
    // A `fim` that never settled would hang here, and in the program it would leave the notice on
    // the screen.
    await espera?.fim;
  });
}

test('a spooler that gets stuck after it took the receipt does not keep the child', async () => {
  const { ferramentas, chamadas } = windows(`console.log('OK POS-80'); setInterval(() => {}, 1000)`);
  mock.timers.enable({ apis: ['setTimeout'] });
  try {
    const resposta = await imprimirRaw(BYTES, '', ferramentas);
    mock.timers.tick(45_000);
    // Were the receipt not accepted, this would be false and not null, so the one check covers
    // both the "OK" and the end of the waiting.
    assert.equal(resposta.ok && (await resposta.espera), null);
    assert.ok(chamadas[0]?.filho.killed);
  } finally {
    chamadas[0]?.filho.kill();
    mock.timers.reset();
  }
});
