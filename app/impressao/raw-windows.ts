import {
  type ChildProcessByStdio,
  type SpawnOptionsWithStdioTuple,
  type StdioNull,
  type StdioPipe,
  spawn,
} from 'node:child_process';
import { randomInt } from 'node:crypto';
import { once } from 'node:events';
import { unlink, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Readable } from 'node:stream';
import { text } from 'node:stream/consumers';
import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';
import { mensagemDe, type Resposta } from '../base/resposta.ts';

/** `impressora` is the one that received the job, also when the caller left the choice to Windows. */
export type PrintResult = Resposta<{ impressora: string }>;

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
    const [saida, erros, [codigo]] = await Promise.all([
      text(filho.stdout),
      text(filho.stderr),
      once(filho, 'close'),
    ]);
    return julgar(codigo, saida.trim(), erros.trim());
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

/** A child that ends well without saying so printed nothing. */
function julgar(codigo: number | null, saida: string, erros: string): PrintResult {
  if (codigo === 0 && saida.includes('OK')) return { ok: true, impressora: saida.replace(/^OK\s*/, '') };
  const [motivo = ''] = (erros || saida).split('\n');
  return { ok: false, erro: motivo.trim() || `codigo ${codigo}` };
}

/** Two jobs begun in the same millisecond must not share a file: one order would print twice, the other never. */
function nomeDoArquivo(): string {
  const sorteio = randomInt(36 ** 6)
    .toString(36)
    .padStart(6, '0');
  return `nuvradelivery-cupom-${Date.now()}-${sorteio}.bin`;
}

/**
 * PowerShell writes an error that nobody caught as XML, and the reason would drown in it: the script catches
 * everything and writes the innermost message itself. In the here-string a dollar sign or a backtick would
 * change the C# source, so it has none. A job left open would block the printer for every program, so each
 * opening has its guaranteed closing.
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

    public static void Enviar(string impressora, byte[] bytes)
    {
        IntPtr alca;
        if (!OpenPrinter(impressora, out alca, IntPtr.Zero))
            throw new Exception("nao consegui abrir a impressora '" + impressora + "' (erro " + Marshal.GetLastWin32Error() + ")");
        try
        {
            DOCINFO documento = new DOCINFO();
            documento.pDocName = "Cupom NuvraVitrine";
            documento.pDataType = "RAW";
            if (StartDocPrinter(alca, 1, ref documento) == 0)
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
        }
        finally { ClosePrinter(alca); }
    }
}
"@
  [NuvraVitrineRaw]::Enviar($impressora, [System.IO.File]::ReadAllBytes($arquivo))
  [Console]::Out.WriteLine("OK $impressora")
} catch {
  [Console]::Error.WriteLine($_.Exception.GetBaseException().Message)
  exit 1
}
`;
