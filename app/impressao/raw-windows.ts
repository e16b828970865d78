import {
  type ChildProcessByStdio,
  type SpawnOptionsWithStdioTuple,
  type StdioNull,
  type StdioPipe,
  spawn,
} from 'node:child_process';
import { once } from 'node:events';
import { unlink, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import type { Readable } from 'node:stream';
import { text } from 'node:stream/consumers';
import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';
import { mensagemDe, type Resposta } from '../base/resposta.ts';
import { nomeDoArquivo } from './arquivoDoCupom.ts';
import { type Espera, lerEspera } from './espera.ts';

/**
 * `impressora` is the one that received the job, also when the caller left the choice to Windows. `espera` comes
 * some seconds later, never fails, and is null when the job has come out.
 */
export type PrintResult = Resposta<{ impressora: string; espera: Promise<Espera | null> }>;

type Filho = ChildProcessByStdio<null, Readable, Readable>;

export interface Ferramentas {
  spawn: (
    comando: string,
    argumentos: string[],
    opcoes: SpawnOptionsWithStdioTuple<StdioNull, StdioPipe, StdioPipe>,
  ) => Filho;
  fs: {
    writeFile: (caminho: string, bytes: Uint8Array, opcoes: { mode: number; flag: string }) => Promise<void>;
    unlink: (caminho: string) => Promise<void>;
  };
  tmpdir: () => string;
  plataforma: string;
}

const LIMITE_MS = 15_000;

/**
 * The bytes go to the printer untouched, as a RAW job of the Windows spooler; an empty name is the Windows
 * default printer. PowerShell reaches the spooler, so the program ships no native module.
 */
export async function imprimirRaw(
  bytes: Uint8Array | undefined,
  impressora = '',
  ferramentas: Partial<Ferramentas> = {},
): Promise<PrintResult> {
  const mundo: Ferramentas = {
    spawn,
    fs: { writeFile, unlink },
    tmpdir,
    plataforma: process.platform,
    ...ferramentas,
  };
  if (!bytes?.length) return { ok: false, erro: 'cupom vazio' };
  if (mundo.plataforma !== 'win32')
    return { ok: false, erro: 'impressao direta por ESC/POS so existe no Windows' };

  const arquivo = join(mundo.tmpdir(), nomeDoArquivo());
  // A receipt carries the customer's name, phone and address: its file lives only as long as its job.
  const apagar = () => mundo.fs.unlink(arquivo).catch(() => {});
  try {
    await mundo.fs.writeFile(arquivo, bytes, { mode: 0o600, flag: 'wx' });
  } catch (erro) {
    await apagar();
    return { ok: false, erro: `nao consegui preparar o cupom: ${mensagemDe(erro)}` };
  }

  let filho: Filho | undefined;
  const rodar = async (): Promise<PrintResult> => {
    filho = mundo.spawn(
      'powershell.exe',
      ['-NoProfile', '-NonInteractive', '-EncodedCommand', comandoCodificado()],
      {
        env: { ...process.env, NUVRADELIVERY_ARQUIVO: arquivo, NUVRADELIVERY_IMPRESSORA: impressora },
        stdio: ['ignore', 'pipe', 'pipe'],
        windowsHide: true,
      },
    );
    return conversar(filho);
  };
  try {
    const resultado = await comLimite(rodar().finally(apagar), LIMITE_MS);
    if (resultado !== PRAZO_ESTOURADO) return resultado;
    filho?.kill();
    return { ok: false, erro: 'a impressora nao respondeu em 15 segundos' };
  } catch (erro) {
    return { ok: false, erro: `nao consegui chamar o Windows: ${mensagemDe(erro)}` };
  }
}

/** The only form that "-EncodedCommand" takes; a script file would be stopped by the execution policy. */
export const comandoCodificado = (script = SCRIPT): string =>
  Buffer.from(script, 'utf16le').toString('base64');

/**
 * "OK" says that Windows has the whole job. That is the answer, whatever the child meets afterwards: the panel's
 * next receipt waits for it, and a second try would print this one twice. A child that ends without it printed
 * nothing.
 */
async function conversar(filho: Filho): Promise<PrintResult> {
  const aceito = Promise.withResolvers<string>();
  const linhas: string[] = [];
  createInterface({ input: filho.stdout }).on('line', (linha) => {
    linhas.push(linha);
    if (linha.startsWith('OK')) aceito.resolve(linha.slice(2).trim());
  });
  const fim = Promise.all([text(filho.stderr), once(filho, 'close')]);
  const impressora = await Promise.race([aceito.promise, fim.then(() => null)]);
  if (impressora !== null) {
    const dito = fim.then(
      ([erros]) => erros,
      () => '',
    );
    return { ok: true, impressora, espera: acompanhar(filho, dito) };
  }

  const [erros, [codigo]] = await fim;
  const [motivo = ''] = (erros.trim() || linhas.join('\n').trim()).split('\n');
  return { ok: false, erro: motivo.trim() || `codigo ${codigo}` };
}

/** A spooler that got stuck since then must not keep the child for ever. */
async function acompanhar(filho: Filho, dito: Promise<string>): Promise<Espera | null> {
  const erros = await comLimite(dito, LIMITE_MS);
  if (erros !== PRAZO_ESTOURADO) return lerEspera(erros);
  filho.kill();
  return null;
}

/**
 * PowerShell writes an error that nobody caught as XML, and the reason would drown in it: the script catches
 * everything and writes the innermost message itself. In the here-string a dollar sign or a backtick would
 * change the C# source, so it has none. A job left open would block the printer for every program, so each
 * opening has its guaranteed closing.
 *
 * Windows also takes the job of a printer that is switched off or out of paper, and keeps it. So the script stays
 * for a while after its "OK", until the job has left the queue, and tells on the error output what still waits.
 */
export const SCRIPT = `$ErrorActionPreference = 'Stop'
$ProgressPreference = 'SilentlyContinue'
try { [Console]::OutputEncoding = New-Object System.Text.UTF8Encoding $false } catch { }
try {
  $arquivo = $env:NUVRADELIVERY_ARQUIVO
  $impressora = $env:NUVRADELIVERY_IMPRESSORA
  if ([string]::IsNullOrWhiteSpace($impressora)) {
    $impressora = (Get-CimInstance -ClassName Win32_Printer -Filter 'Default = True' | Select-Object -First 1).Name
  }
  if ([string]::IsNullOrWhiteSpace($impressora)) {
    throw 'nenhuma impressora padrao definida no Windows'
  }
  Add-Type -TypeDefinition @"
using System;
using System.Runtime.InteropServices;
using System.Threading;

public static class NuvraVitrineRaw
{
    [StructLayout(LayoutKind.Sequential, CharSet = CharSet.Unicode)]
    public struct DOCINFO
    {
        public string pDocName;
        public string pOutputFile;
        public string pDataType;
    }

    [DllImport("winspool.drv", CharSet = CharSet.Unicode, SetLastError = true)]
    static extern bool OpenPrinter(string impressora, out IntPtr alca, IntPtr padroes);
    [DllImport("winspool.drv", SetLastError = true)]
    static extern bool ClosePrinter(IntPtr alca);
    [DllImport("winspool.drv", CharSet = CharSet.Unicode, SetLastError = true)]
    static extern int StartDocPrinter(IntPtr alca, int nivel, ref DOCINFO documento);
    [DllImport("winspool.drv", SetLastError = true)]
    static extern bool EndDocPrinter(IntPtr alca);
    [DllImport("winspool.drv", SetLastError = true)]
    static extern bool StartPagePrinter(IntPtr alca);
    [DllImport("winspool.drv", SetLastError = true)]
    static extern bool EndPagePrinter(IntPtr alca);
    [DllImport("winspool.drv", SetLastError = true)]
    static extern bool WritePrinter(IntPtr alca, IntPtr dados, int tamanho, out int escritos);
    [DllImport("winspool.drv", CharSet = CharSet.Unicode, SetLastError = true)]
    static extern bool GetJob(IntPtr alca, int trabalho, int nivel, IntPtr dados, int tamanho, out int preciso);
    [DllImport("winspool.drv", CharSet = CharSet.Unicode, SetLastError = true)]
    static extern bool GetPrinter(IntPtr alca, int nivel, IntPtr dados, int tamanho, out int preciso);

    public static int Enviar(string impressora, byte[] bytes)
    {
        IntPtr alca;
        if (!OpenPrinter(impressora, out alca, IntPtr.Zero))
            throw new Exception("nao consegui abrir a impressora '" + impressora + "' (erro " + Marshal.GetLastWin32Error() + ")");
        try
        {
            DOCINFO documento = new DOCINFO();
            documento.pDocName = "Cupom NuvraVitrine";
            documento.pDataType = "RAW";
            int trabalho = StartDocPrinter(alca, 1, ref documento);
            if (trabalho == 0)
                throw new Exception("a impressora recusou o trabalho (erro " + Marshal.GetLastWin32Error() + ")");
            try
            {
                if (!StartPagePrinter(alca))
                    throw new Exception("a impressora recusou a pagina (erro " + Marshal.GetLastWin32Error() + ")");
                IntPtr dados = Marshal.AllocCoTaskMem(bytes.Length);
                try
                {
                    Marshal.Copy(bytes, 0, dados, bytes.Length);
                    int escritos;
                    if (!WritePrinter(alca, dados, bytes.Length, out escritos))
                        throw new Exception("nao consegui escrever na impressora (erro " + Marshal.GetLastWin32Error() + ")");
                    if (escritos != bytes.Length)
                        throw new Exception("saiu cupom pela metade: " + escritos + " de " + bytes.Length + " bytes");
                }
                finally { Marshal.FreeCoTaskMem(dados); }
                EndPagePrinter(alca);
            }
            finally { EndDocPrinter(alca); }
            return trabalho;
        }
        finally { ClosePrinter(alca); }
    }

    // Empty when the job came out, and when Windows does not tell.
    public static string Acompanhar(string impressora, int trabalho)
    {
        const int TAMANHO = 131072;
        const int TERMINADO = 0x3184; // printed, complete, retained or deleted
        IntPtr alca;
        if (!OpenPrinter(impressora, out alca, IntPtr.Zero)) return "";
        try
        {
            IntPtr dados = Marshal.AllocCoTaskMem(TAMANHO);
            try
            {
                int preciso;
                for (int vez = 0; vez < 15; vez++)
                {
                    Thread.Sleep(200);
                    if (!GetJob(alca, trabalho, 1, dados, TAMANHO, out preciso)) return "";
                    if ((Marshal.ReadInt32(dados, 7 * IntPtr.Size) & TERMINADO) != 0) return "";
                }
                // JOB_INFO_1: a number and six texts stand before these; PRINTER_INFO_2: thirteen pointers.
                int doTrabalho = Marshal.ReadInt32(dados, 7 * IntPtr.Size);
                int lugar = Marshal.ReadInt32(dados, 7 * IntPtr.Size + 8);
                if (!GetPrinter(alca, 2, dados, TAMANHO, out preciso)) return "";
                int atributos = Marshal.ReadInt32(dados, 13 * IntPtr.Size);
                int daImpressora = Marshal.ReadInt32(dados, 13 * IntPtr.Size + 20);
                return "ESPERA " + lugar + " " + doTrabalho + " " + daImpressora + " " + atributos;
            }
            finally { Marshal.FreeCoTaskMem(dados); }
        }
        finally { ClosePrinter(alca); }
    }
}
"@
  $trabalho = [NuvraVitrineRaw]::Enviar($impressora, [System.IO.File]::ReadAllBytes($arquivo))
  [Console]::Out.WriteLine("OK $impressora")
  [Console]::Error.Write([NuvraVitrineRaw]::Acompanhar($impressora, $trabalho))
} catch {
  [Console]::Error.WriteLine($_.Exception.GetBaseException().Message)
  exit 1
}
`;
