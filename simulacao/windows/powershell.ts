import { comoAdministrador, diagnostico } from './powershell/firewall.ts';
import { impressaoRaw } from './powershell/impressaoRaw.ts';

/**
 * The scripts that the program runs, each known by what it reaches and played behind what its source promises to
 * read and to say. Their own language is for the real PowerShell, and for a compiler.
 */
const ROTEIROS: readonly [alcanca: RegExp, rodar: (script: string) => Promise<void>][] = [
  [/winspool\.drv/i, impressaoRaw],
  [/-Verb RunAs/i, comoAdministrador],
  [/Get-NetConnectionProfile/i, diagnostico],
];

/** How many arguments each switch takes, by the names in PowerShell's own help. */
const OPCOES: Readonly<Record<string, 0 | 1>> = {
  '-nologo': 0,
  '-noprofile': 0,
  '-noninteractive': 0,
  '-executionpolicy': 1,
  '-windowstyle': 1,
  '-encodedcommand': 1,
};

/** The script in the arguments: base64 of UTF-16, and nothing else passes. */
function lerScript(argumentos: string[]): string {
  let codificado = '';
  for (let i = 0; i < argumentos.length; i++) {
    const opcao = argumentos[i]?.toLowerCase() ?? '';
    const quantos = OPCOES[opcao];
    if (quantos === undefined) throw new Error(`the simulated PowerShell does not know ${argumentos[i]}`);
    i += quantos;
    if (opcao === '-encodedcommand') codificado = argumentos[i] ?? '';
  }
  if (!codificado || codificado.length % 4 || !/^[A-Za-z0-9+/]+={0,2}$/.test(codificado)) {
    throw new Error(
      'Cannot process the command because the value specified with -EncodedCommand is not properly encoded. The value must be Base64 encoded.',
    );
  }
  return Buffer.from(codificado, 'base64').toString('utf16le');
}

const script = lerScript(process.argv.slice(2));
const [, rodar] = ROTEIROS.find(([alcanca]) => alcanca.test(script)) ?? [];
if (!rodar) throw new Error(`the simulated PowerShell does not know this script:\n${script}`);
try {
  await rodar(script);
} catch (erro) {
  process.stderr.write(`${erro instanceof Error ? erro.message : erro}\r\n`);
  process.exitCode = 1;
}
