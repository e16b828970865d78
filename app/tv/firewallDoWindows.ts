import { ehRegistro, numeroDe, textoDe } from '../base/valores.ts';

const NOME_DA_REGRA = 'NuvraRazidi - TV da loja';

interface FirewallDiagnosis {
  /** Rules that keep this program out of the network. */
  bloqueios: number;
  /** The kinds of network on which it is let in. */
  liberacoes: string[];
  /** The kinds of network on which this computer is. */
  redes: string[];
}

/** PowerShell takes the typographic quotes for the plain one too. */
export const aspasDoPowershell = (texto: string): string => `'${texto.replace(/['‘’‚‛]/g, '$&$&')}'`;

const codificar = (script: string): string => Buffer.from(script, 'utf16le').toString('base64');

const argumentosDe = (script: string): string[] => [
  '-NoProfile',
  '-ExecutionPolicy',
  'Bypass',
  '-EncodedCommand',
  codificar(script),
];

export const argumentosDoDiagnostico = (exe: string): string[] => argumentosDe(scriptDoDiagnostico(exe));

const scriptDoDiagnostico = (exe: string): string =>
  [
    "$ErrorActionPreference = 'SilentlyContinue'",
    `$exe = ${aspasDoPowershell(exe)}`,
    '$regras = @(Get-NetFirewallApplicationFilter -Program $exe | Get-NetFirewallRule |',
    "  Where-Object { $_.Direction -eq 'Inbound' -and \"$($_.Enabled)\" -eq 'True' })",
    '[pscustomobject]@{',
    '  bloqueios = @($regras | Where-Object { "$($_.Action)" -eq \'Block\' }).Count',
    '  liberacoes = @($regras | Where-Object { "$($_.Action)" -eq \'Allow\' } | ForEach-Object { "$($_.Profile)" })',
    '  redes = @(Get-NetConnectionProfile | ForEach-Object { "$($_.NetworkCategory)" })',
    '} | ConvertTo-Json -Compress',
  ].join('\n');

/** It touches only the rules of this program, and leaves one of each name however often it runs. */
export const scriptDaLiberacao = (exe: string): string =>
  [
    "$ErrorActionPreference = 'Stop'",
    'try {',
    `  $exe = ${aspasDoPowershell(exe)}`,
    '  Get-NetFirewallApplicationFilter -Program $exe -ErrorAction SilentlyContinue |',
    '    Get-NetFirewallRule -ErrorAction SilentlyContinue |',
    "    Where-Object { $_.Direction -eq 'Inbound' -and \"$($_.Action)\" -eq 'Block' } | Remove-NetFirewallRule",
    ...[
      [NOME_DA_REGRA, 'TCP'],
      [`${NOME_DA_REGRA} (procura)`, 'UDP'],
    ].flatMap(([nome = '', protocolo]) => [
      `  $nome = ${aspasDoPowershell(nome)}`,
      '  Get-NetFirewallRule -DisplayName $nome -ErrorAction SilentlyContinue | Remove-NetFirewallRule',
      '  New-NetFirewallRule -DisplayName $nome -Direction Inbound -Program $exe -Action Allow -Profile Any ' +
        `-Protocol ${protocolo} | Out-Null`,
    ]),
    '  exit 0',
    '} catch { exit 3 }',
  ].join('\n');

/** Windows asks the administrator once, and only for this script. */
export function argumentosDaLiberacao(exe: string): string[] {
  const lista = argumentosDe(scriptDaLiberacao(exe)).map(aspasDoPowershell).join(', ');
  return argumentosDe(
    [
      'try {',
      // By its own folder: a program of the same name elsewhere must not get the administrator's rights.
      `  $filho = Start-Process -FilePath "$PSHOME\\powershell.exe" -Verb RunAs -Wait -PassThru -WindowStyle Hidden -ArgumentList ${lista}`,
      // Leaving with nothing would count as success.
      '  if ($null -eq $filho.ExitCode) { exit 3 }',
      '  exit $filho.ExitCode',
      '} catch { exit 2 }',
    ].join('\n'),
  );
}

export function lerDiagnostico(saida: string): FirewallDiagnosis | null {
  let lido: unknown;
  try {
    lido = JSON.parse(saida);
  } catch {
    return null;
  }
  if (!ehRegistro(lido)) return null;
  return {
    bloqueios: numeroDe(lido.bloqueios) || 0,
    liberacoes: listaDe(lido.liberacoes),
    redes: listaDe(lido.redes),
  };
}

/** PowerShell writes a list of one as the one, and an empty list as nothing. */
const listaDe = (valor: unknown): string[] =>
  (Array.isArray(valor) ? valor : [valor]).map(textoDe).filter((texto) => texto !== '');

/** What the shopkeeper reads; empty when it is not Windows that keeps the television out. */
export function fraseDoDiagnostico(diagnostico: FirewallDiagnosis | null): string {
  if (!diagnostico) return '';
  const { bloqueios, liberacoes, redes } = diagnostico;
  if (bloqueios > 0) {
    const quantas = bloqueios === 1 ? 'uma regra' : `${bloqueios} regras`;
    return `O Windows tem ${quantas} BLOQUEANDO este programa na rede — é por isso que a TV não consegue buscar o vídeo.`;
  }
  const emPublica = redes.some((rede) => /public/i.test(rede));
  if (emPublica && !liberacoes.some((perfil) => /public|any|qualquer/i.test(perfil))) {
    return 'O Windows marcou este wi-fi como rede PÚBLICA, e o programa só está liberado na rede privada.';
  }
  return liberacoes.length === 0 ? 'O Windows ainda não liberou este programa para receber a TV.' : '';
}
