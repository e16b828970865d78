/*
 * Compiles the C# inside the real print script and runs it under Mono, with a small C library in
 * place of `winspool.drv`. What the program says arrives on stdout and the diary of spooler calls
 * on stderr, and both are compared line by line. The environment of each run chooses which call
 * fails.
 */
import assert from 'node:assert/strict';
import { execFileSync, spawnSync } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { SCRIPT } from '../../../app/impressao/raw-windows.ts';
import { pastaPassageira } from '../../computador/pastas.ts';

const FERRAMENTAS = ['mcs', 'mono', 'gcc'];
/**
 * `error` is set when a tool could not be started at all; its exit code does not matter here.
 */
const falta = FERRAMENTAS.filter((nome) => spawnSync(nome, ['--version']).error);

/**
 * Goes into the same source file as the script's C#, after it, and so lives on that file's `using`
 * lines. The bytes 27, 64, 0 show in the diary as `1b4000`; the zero at the end proves that it
 * does not end the data.
 */
const PROVA = `
public static class Prova
{
    public static void Main()
    {
        try
        {
            int trabalho = NuvraVitrineRaw.Enviar("Caixa", new byte[] { 27, 64, 0 });
            NuvraVitrineRaw.Acompanhar("Caixa", trabalho);
        }
        catch (Exception erro) { Console.Out.WriteLine(erro.Message); }
    }
}`;

/** The print script's own C#, compiled as Windows' PowerShell does, at a spooler that keeps a diary. */
function compilar() {
  const pasta = pastaPassageira('winspool-');
  const em = (nome: string) => join(pasta, nome);
  // The C# is the script's here-string in double quotes, the text between `@"` and `"@`.
  const [, fonte = ''] = /@"\n(.*?)\n"@/s.exec(SCRIPT) ?? [];
  // PowerShell would read them as its own.
  assert.doesNotMatch(fonte, /[$`]/);
  writeFileSync(em('tipo.cs'), fonte + PROVA);
  execFileSync('mcs', ['-langversion:5', `-out:${em('prova.exe')}`, em('tipo.cs')]);
  execFileSync('gcc', ['-shared', '-fPIC', '-o', em('winspool.so'), join(import.meta.dirname, 'winspool.c')]);
  // Mono reads the file named after the program plus `.config`, and its `dllmap` leads the import
  // to the library just built.
  writeFileSync(
    em('prova.exe.config'),
    `<configuration><dllmap dll="winspool.drv" target="${em('winspool.so')}"/></configuration>`,
  );
  return (ambiente: Record<string, string>) => {
    const { stdout, stderr } = spawnSync('mono', [em('prova.exe')], {
      encoding: 'utf8',
      env: { ...process.env, ...ambiente },
    });
    return { dito: stdout.trim().split('\n'), diario: stderr.trim().split('\n') };
  };
}

test('the print script’s C# hands over the whole job, closes what it opened and says how the job stands', {
  skip: falta.length > 0 && `without ${falta.join(', ')} (on Debian: mono-mcs, gcc)`,
}, () => {
  // Compiled only inside the test, so a machine without the tools skips it instead of failing.
  const imprimir = compilar();
  const ABERTA = 'Caixa OpenPrinter';
  const COM_DOCUMENTO = [ABERTA, 'Cupom NuvraVitrine RAW StartDocPrinter'];
  // Each list extends the one before, up to the call at which a case may stop.
  const ESCRITA = [...COM_DOCUMENTO, 'StartPagePrinter', '1b4000 WritePrinter'];
  const FECHADAS = ['EndDocPrinter', 'ClosePrinter'];
  // Each row holds the environment, the lines said and the calls made. What was opened decides
  // what must be closed: a refused OpenPrinter closes nothing, a refused StartDocPrinter only the
  // printer, later failures the document and then the printer. In the good run, `ESPERA 2 16 1024
  // 64` is place 2, job printing, printer printing, local printer; the second OpenPrinter belongs
  // to the watching.
  for (const [ambiente, dito, diario] of [
    [
      {},
      ['ESPERA 2 16 1024 64', 'SAIU'],
      [...ESCRITA, 'EndPagePrinter', ...FECHADAS, ABERTA, 'ClosePrinter'],
    ],
    [{ RECUSA: 'OpenPrinter' }, ["nao consegui abrir a impressora 'Caixa' (erro 5)"], [ABERTA]],
    [
      { RECUSA: 'StartDocPrinter' },
      ['a impressora recusou o trabalho (erro 5)'],
      [...COM_DOCUMENTO, 'ClosePrinter'],
    ],
    [
      { RECUSA: 'StartPagePrinter' },
      ['a impressora recusou a pagina (erro 5)'],
      [...COM_DOCUMENTO, 'StartPagePrinter', ...FECHADAS],
    ],
    [{ RECUSA: 'WritePrinter' }, ['nao consegui escrever na impressora (erro 5)'], [...ESCRITA, ...FECHADAS]],
    [{ METADE: '1' }, ['saiu cupom pela metade: 1 de 3 bytes'], [...ESCRITA, ...FECHADAS]],
  ] as const)
    assert.deepEqual(imprimir(ambiente), { dito, diario });
});
