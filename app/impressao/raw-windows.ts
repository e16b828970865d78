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
import { caminhoDoPowershell } from '../base/comandos.ts';
import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';
import { mensagemDe } from '../base/resposta.ts';
import { nomeDoArquivo } from './arquivoDoCupom.ts';
import { type Espera, lerDestino } from './espera.ts';

export type PrintResult =
  | {
      ok: true;
      /** The one that received the job, also when the caller left the choice to Windows. */
      impressora: string;
      /** Comes later and never fails: null when the job has come out, or when Windows does not tell. */
      espera: Promise<Espera | null>;
    }
  | {
      ok: false;
      erro: string;
      /**
       * Windows was already at the printer and did not come back. By any other road the receipt would get stuck in
       * the same place, or come out twice.
       */
      presa?: true;
    };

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
/** What a killed child had said just before is still in the pipe. */
const ATE_FECHAR_MS = 2000;
/** The script knows after 30 s how the job stands, if the spooler lets it. */
const LIMITE_DO_DESTINO_MS = 45_000;

const nada = () => {};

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
    return { ok: false, erro: 'impressão direta por ESC/POS só existe no Windows' };

  const arquivo = join(mundo.tmpdir(), nomeDoArquivo());
  // A receipt carries the customer's name, phone and address: its file lives only as long as its job.
  const apagar = () => mundo.fs.unlink(arquivo).catch(() => {});
  try {
    await mundo.fs.writeFile(arquivo, bytes, { mode: 0o600, flag: 'wx' });
  } catch (erro) {
    await apagar();
    return { ok: false, erro: `não consegui preparar o cupom: ${mensagemDe(erro)}` };
  }

  try {
    const filho = mundo.spawn(
      caminhoDoPowershell(),
      ['-NoProfile', '-NonInteractive', '-EncodedCommand', comandoCodificado()],
      {
        env: { ...process.env, NUVRADELIVERY_ARQUIVO: arquivo, NUVRADELIVERY_IMPRESSORA: impressora },
        stdio: ['ignore', 'pipe', 'pipe'],
        windowsHide: true,
      },
    );
    return await conversar(filho, apagar);
  } catch (erro) {
    await apagar();
    return { ok: false, erro: `não consegui chamar o Windows: ${mensagemDe(erro)}` };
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
async function conversar(filho: Filho, apagar: () => Promise<void>): Promise<PrintResult> {
  const linhas: string[] = [];
  const fim = Promise.all([text(filho.stderr), once(filho, 'close')]);
  const aceito = Promise.withResolvers<void>();
  const destino = Promise.withResolvers<Espera | null>();
  const acompanhar = (acabou: boolean) => {
    const motivo = lerDestino(linhas, acabou);
    if (motivo === undefined) return;
    const largar = () => void filho.kill();
    if (!motivo) largar();
    destino.resolve(motivo ? { motivo, fim: fim.then(nada, nada), largar } : null);
  };
  createInterface({ input: filho.stdout }).on('line', (linha) => {
    linhas.push(linha.trim());
    if (linha.startsWith('OK')) aceito.resolve();
    acompanhar(false);
  });
  const aoAcabar = () => acompanhar(true);
  fim.then(aoAcabar, aoAcabar);

  const estourou = (await comLimite(Promise.race([aceito.promise, fim]), LIMITE_MS)) === PRAZO_ESTOURADO;
  if (estourou) {
    filho.kill();
    fim.then(apagar, apagar);
    await comLimite(fim, ATE_FECHAR_MS);
  } else {
    await apagar();
  }
  const ok = linhas.find((linha) => linha.startsWith('OK'));
  if (ok !== undefined) {
    const espera = comLimite(destino.promise, LIMITE_DO_DESTINO_MS).then((dito) => {
      if (dito === PRAZO_ESTOURADO) aoAcabar();
      return destino.promise;
    });
    return { ok: true, impressora: ok.slice(2).trim(), espera };
  }
  if (estourou) {
    const erro = 'a impressora não respondeu em 15 segundos';
    return { ok: false, erro, ...(linhas.includes(NA_IMPRESSORA) && { presa: true }) };
  }
  const [erros, [codigo]] = await fim;
  const dito = linhas.filter((linha) => linha !== NA_IMPRESSORA).join('\n');
  const [motivo = ''] = (erros.trim() || dito.trim()).split('\n');
  return { ok: false, erro: motivo.trim() || `código ${codigo}` };
}

/** The script's line before it asks anything of the spooler, which may never answer. */
const NA_IMPRESSORA = 'NA IMPRESSORA';

/**
 * PowerShell writes an error that nobody caught as XML, and the reason would drown in it: the script catches
 * everything and writes the innermost message itself. In the here-string a dollar sign or a backtick would
 * change the C# source, so it has none. A job left open would block the printer for every program, so each
 * opening has its guaranteed closing.
 *
 * What it says, a line each: that it goes to the printer; "OK" and the printer's name, when Windows has the whole
 * job; then, since Windows also takes the job of a printer that cannot print, every 3 s how a job stands that still
 * waits, for half a minute; and "SAIU" when it waits no longer, which may be the next morning.
 */
export const SCRIPT = `$ErrorActionPreference = 'Stop'
$ProgressPreference = 'SilentlyContinue'
try { [Console]::OutputEncoding = New-Object System.Text.UTF8Encoding $false } catch { }
try {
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

    public static void Acompanhar(string impressora, int trabalho)
    {
        const int TAMANHO = 131072;
        const int TERMINADO = 0x3184; // printed, complete, retained or deleted
        IntPtr alca;
        if (!OpenPrinter(impressora, out alca, IntPtr.Zero)) return;
        try
        {
            IntPtr dados = Marshal.AllocCoTaskMem(TAMANHO);
            try
            {
                int preciso;
                for (int vez = 1; ; vez++)
                {
                    Thread.Sleep(vez <= 150 ? 200 : 1000);
                    // JOB_INFO_1: a number and six texts stand before these; PRINTER_INFO_2: thirteen pointers.
                    bool naFila = GetJob(alca, trabalho, 1, dados, TAMANHO, out preciso);
                    int doTrabalho = Marshal.ReadInt32(dados, 7 * IntPtr.Size);
                    int lugar = Marshal.ReadInt32(dados, 7 * IntPtr.Size + 8);
                    if (!naFila || (doTrabalho & TERMINADO) != 0)
                    {
                        Console.Out.WriteLine("SAIU");
                        return;
                    }
                    if (vez > 150 || vez % 15 != 0 || !GetPrinter(alca, 2, dados, TAMANHO, out preciso)) continue;
                    int atributos = Marshal.ReadInt32(dados, 13 * IntPtr.Size);
                    int daImpressora = Marshal.ReadInt32(dados, 13 * IntPtr.Size + 20);
                    Console.Out.WriteLine("ESPERA " + lugar + " " + doTrabalho + " " + daImpressora + " " + atributos);
                }
            }
            finally { Marshal.FreeCoTaskMem(dados); }
        }
        finally { ClosePrinter(alca); }
    }
}
"@
  [Console]::Out.WriteLine('${NA_IMPRESSORA}')
  $impressora = $env:NUVRADELIVERY_IMPRESSORA
  if ([string]::IsNullOrWhiteSpace($impressora)) {
    $impressora = (Get-CimInstance -ClassName Win32_Printer -Filter 'Default = True' | Select-Object -First 1).Name
  }
  if ([string]::IsNullOrWhiteSpace($impressora)) {
    throw 'nenhuma impressora padrao definida no Windows'
  }
  $trabalho = [NuvraVitrineRaw]::Enviar($impressora, [System.IO.File]::ReadAllBytes($env:NUVRADELIVERY_ARQUIVO))
  [Console]::Out.WriteLine("OK $impressora")
  [NuvraVitrineRaw]::Acompanhar($impressora, $trabalho)
} catch {
  [Console]::Error.WriteLine($_.Exception.GetBaseException().Message)
  exit 1
}
`;
