/*
 * Follows receipts and test prints down both roads: bytes sent straight to the printer, and a page
 * printed in their place. A simulated shop supplies the settings and the printer's answers, and
 * writes each call and log line into one diary in order. The tests compare that diary as well as
 * the result, because a receipt printed twice or by the wrong road could still report success.
 */
import assert from 'node:assert/strict';
import { mock, test } from 'node:test';
import { type ImprimirPagina, imprimirCupom, imprimirTeste, type OpcoesDaImpressao } from './cupom.ts';
import type { Espera } from './espera.ts';
import type { PrintResult } from './raw-windows.ts';

/**
 * The result is ok even when the job goes on to wait: espera resolves to null when nothing holds
 * it, or to what it waits for.
 */
const naImpressora = (espera: Espera | null): PrintResult => ({
  ok: true,
  impressora: 'POS-80',
  espera: Promise.resolve(espera),
});

/** A shop whose printer answers as told; `diario` is all that happened at it. */
function loja({
  direto = naImpressora(null),
  pagina = async () => ({ sucesso: true, motivo: '' }),
  ...resto
}: Partial<Omit<OpcoesDaImpressao, 'direto'>> & { direto?: PrintResult; pagina?: ImprimirPagina } = {}) {
  const diario: string[] = [];
  const opcoes: OpcoesDaImpressao = {
    config: { lerConfig: () => ({}) },
    versao: '1.2.0',
    nomeDaLoja: () => '',
    plataforma: 'win32',
    // Any wait that is announced fails the test, unless the test passes its own aoEsperar, which
    // replaces this one through resto.
    aoEsperar: () => assert.fail('nothing waits'),
    log: (texto) => diario.push(texto),
    async direto(bytes, impressora) {
      // Read as latin1, each byte becomes one character, so printer commands and accented letters
      // can be compared exactly.
      diario.push(`bytes "${impressora}": ${Buffer.from(bytes ?? []).toString('latin1')}`);
      return direto;
    },
    ...resto,
  };
  const imprimirPagina: ImprimirPagina = (impressora) => {
    diario.push(`page "${impressora}"`);
    return pagina(impressora);
  };
  return { opcoes, diario, imprimirPagina };
}

const RECUSADO: PrintResult = { ok: false, erro: 'a impressora recusou o trabalho (erro 5)' };
const PELA_PAGINA = { sucesso: true, motivo: '', caminho: 'html' } as const;

test('a receipt goes as text to the chosen printer, without the commands that a customer hid in a note', async () => {
  const { opcoes, diario, imprimirPagina } = loja({
    config: { lerConfig: () => ({ impressora: 'Cozinha' }) },
  });
  assert.deepEqual(await imprimirCupom(opcoes, 'Obs:\t\x1bp\x00\x19\x7f\x9bsem sal\r\n', imprimirPagina), {
    sucesso: true,
    motivo: '',
    caminho: 'escpos',
  });
  // From the note, the control characters are gone and the tab stays. The "p" that followed the
  // escape is now an ordinary letter. The commands before and after the text are the program's
  // own.
  assert.deepEqual(diario, ['bytes "Cozinha": \x1b@\x1bt\x02Obs:\tpsem sal\r\n\n\n\n\x1dVB\x00']);
});

test('a receipt that waits for its printer is neither a failure nor printed again, and is told', async () => {
  const sabidos: unknown[] = [];
  let largadas = 0;
  // Its fim never resolves, like a printer that nobody refills, so the receipt must report success
  // without awaiting it.
  const semPapel = { motivo: 'sem papel', fim: new Promise<void>(() => {}), largar: () => largadas++ };
  const { opcoes, diario, imprimirPagina } = loja({
    direto: naImpressora(semPapel),
    aoEsperar: (...espera) => sabidos.push(espera),
  });
  assert.equal((await imprimirCupom(opcoes, 'oi', imprimirPagina)).sucesso, true);
  // The wait is told after the receipt has already been answered; this lets the pending promises
  // run first.
  await new Promise((pronto) => setImmediate(pronto));
  assert.deepEqual(sabidos, [['POS-80', semPapel]]);
  // A single entry means that the bytes went out once, with no page and no logged failure.
  assert.equal(diario.length, 1);

  const aviso = await imprimirTeste(opcoes, () => assert.fail('no page is needed'));
  assert.match(aviso.detail, /^Impressora: POS-80\n\nEla está sem papel\. O teste espera na fila/);
  // The test print lets go of its wait and does not call aoEsperar, so the count of announced
  // waits is still the one from the receipt.
  assert.deepEqual([sabidos.length, largadas], [1, 1], 'the message box already tells it');
});

test('a printer that swallowed the receipt gets no page on top of it, and the test says the same', async () => {
  // With presa the job may still come out of the printer, so printing the page as well could give
  // two copies. A plain refusal, as in RECUSADO, does fall back to the page.
  const { opcoes, imprimirPagina, diario } = loja({
    direto: { ok: false, erro: '15 segundos', presa: true },
  });
  const motivo = 'a impressora não respondeu';
  assert.deepEqual(await imprimirCupom(opcoes, 'oi', imprimirPagina), {
    sucesso: false,
    motivo,
    caminho: 'escpos',
  });
  const aviso = await imprimirTeste(opcoes, () => assert.fail('no page is needed'));
  assert.equal(aviso.message, `Não consegui imprimir: ${motivo}`);
  // One entry of bytes for the receipt and one for the test, and no page for either.
  assert.equal(diario.length, 2);
});

// The first two cases never try the bytes. The third tries them, logs the refusal and only then
// prints the page, and the diary fixes that order.
for (const [caso, texto, mudanca, diario] of [
  ['the panel has no text', '', {}, ['page ""']],
  ['the program runs off Windows', 'oi', { plataforma: 'linux' }, ['page ""']],
  [
    'the text cannot be printed',
    'oi',
    { direto: RECUSADO },
    [
      'bytes "": \x1b@\x1bt\x02oi\n\n\n\n\x1dVB\x00',
      '[painel] ESC/POS falhou, caindo no modo antigo: a impressora recusou o trabalho (erro 5)',
      'page ""',
    ],
  ],
] as const) {
  test(`the page itself is printed when ${caso}`, async () => {
    const { opcoes, diario: aconteceu, imprimirPagina } = loja(mudanca);
    assert.deepEqual(await imprimirCupom(opcoes, texto, imprimirPagina), PELA_PAGINA);
    assert.deepEqual(aconteceu, diario);
  });
}

// A missing reason gets a general one, and a rejected promise becomes an ordinary failed result,
// so the caller needs no catch of its own.
for (const [caso, pagina, motivo] of [
  ['its own reason', async () => ({ sucesso: false, motivo: 'Print job canceled' }), 'Print job canceled'],
  ['no reason', async () => ({ sucesso: false, motivo: '' }), 'a impressora recusou o trabalho'],
  ['an error', () => Promise.reject(new Error('Object has been destroyed')), 'Object has been destroyed'],
] satisfies [string, ImprimirPagina, string][]) {
  test(`a page print that fails with ${caso} tells "${motivo}"`, async () => {
    const { opcoes, imprimirPagina } = loja({ pagina });
    assert.deepEqual(await imprimirCupom(opcoes, '', imprimirPagina), {
      sucesso: false,
      motivo,
      caminho: 'html',
    });
  });
}

// Both prints end at a page that never answers: the receipt goes there directly, the test after
// its bytes are refused. Only the time limit can free them.
test('a stuck spooler holds neither the next receipt nor the hidden window of the test', async () => {
  mock.timers.enable({ apis: ['setTimeout'] });
  try {
    const { opcoes, imprimirPagina } = loja({ direto: RECUSADO, pagina: () => new Promise(() => {}) });
    let fechada = false;
    const cupom = imprimirCupom(opcoes, '', imprimirPagina);
    const teste = imprimirTeste(opcoes, (_, usar) => usar(imprimirPagina).finally(() => (fechada = true)));
    // Only setTimeout is mocked, so setImmediate still runs. Both prints have to reach their timer
    // before the clock is moved, or the tick would pass without effect.
    await new Promise((pronto) => setImmediate(pronto));
    assert.equal(fechada, false);
    mock.timers.tick(30_000);
    assert.equal((await cupom).motivo, 'a impressora não respondeu');
    assert.equal((await teste).message, 'Não consegui imprimir: a impressora não respondeu');
    // The window is closed in a finally, which runs only once the print has settled, so the limit
    // has to end the print itself and not just the message.
    assert.ok(fechada);
  } finally {
    // The real timer comes back even after a failed assertion; otherwise later tests would run on
    // the mocked one.
    mock.timers.reset();
  }
});

test('the test print takes the road of a receipt and names the printer that Windows chose', async () => {
  const { opcoes, diario } = loja({ nomeDaLoja: () => 'Padaria\x1b do Zé' });
  const aviso = await imprimirTeste(opcoes, () => assert.fail('no page is needed'));
  assert.equal(aviso.message, 'Mandei o teste para a impressora.');
  assert.match(
    aviso.detail,
    /^Impressora: POS-80\n\nO cupom saiu torto ou apagado\? Me avise: agora o texto vai/,
  );
  // The escape is gone from the shop's name, and é went out as the single byte 82 in hexadecimal.
  // The paper names no printer because none was chosen; the message knows POS-80 from the print
  // result.
  assert.match(diario.join(), /Loja: Padaria do Z\x82\nImpressora: a padrao do Windows\nPrograma: 1\.2\.0\n/);
});

test('the drawn test page shows the names as they are and reports what the printer said', async () => {
  const config = { lerConfig: () => ({ impressora: 'Caixa <1>', nomeDaLoja: 'Pão & "Cia"' }) };
  const { opcoes, diario, imprimirPagina } = loja({ config, direto: RECUSADO });
  const aviso = await imprimirTeste(opcoes, (documento, usar) => {
    // In the page the names are escaped, so that "<1>" is not read as a tag. The message below is
    // plain text and shows the same name unescaped.
    assert.match(documento, /<p>Loja: Pão &amp; &quot;Cia&quot;<\/p>\n<p>Impressora: Caixa &lt;1&gt;<\/p>/);
    return usar(imprimirPagina);
  });
  assert.deepEqual(aviso, {
    type: 'info',
    message: 'Mandei o teste para a impressora.',
    detail: 'Impressora: Caixa <1>',
  });
  // The first entry, the refused bytes, is left out here. The page must go to the same chosen
  // printer as they did.
  assert.deepEqual(diario.slice(1), [
    '[painel] teste por ESC/POS falhou, tentando o modo antigo: a impressora recusou o trabalho (erro 5)',
    'page "Caixa <1>"',
  ]);
});
