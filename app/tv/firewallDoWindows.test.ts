/*
 * Checks the Windows firewall helpers from the text they build and read up to a full run against a
 * simulated Windows. The first two tests need only strings: the diagnosis as a sentence, then the
 * quoting and the nested command. The last one changes the simulated firewall in steps, each
 * building on the one before: blocked, consent refused, consent given.
 */
import assert from 'node:assert/strict';
import { after, test } from 'node:test';
import { deixaEntrar, lerFirewall, mudarFirewall } from '../../simulacao/windows/firewall.ts';
import { ligarWindows } from '../../simulacao/windows/ligar.ts';
import {
  argumentosDaLiberacao,
  aspasDoPowershell,
  fraseDoDiagnostico,
  lerDiagnostico,
  scriptDaLiberacao,
} from './firewallDoWindows.ts';
import { diagnosticoDoWindows, liberarNoWindows } from './liberacao.ts';

const { pasta, desligar } = ligarWindows();
after(desligar);

test('what Windows says of its firewall becomes one sentence, or none', () => {
  // PowerShell may write a count as text or null, and a list of one as a bare value. Output that
  // is not JSON gives no sentence.
  for (const [saida, frase] of [
    ['{"bloqueios":1,"liberacoes":["Any"],"redes":["Private"]}', /tem uma regra BLOQUEANDO/],
    ['{"bloqueios":"3","liberacoes":null,"redes":"Private"}', /tem 3 regras BLOQUEANDO/],
    ['{"bloqueios":0,"liberacoes":"Private","redes":["Public"]}', /rede PÚBLICA/],
    ['{"bloqueios":null,"liberacoes":null,"redes":"Private"}', /ainda não liberou/],
    ['{"bloqueios":0,"liberacoes":"Private, Public","redes":["Public"]}', /^$/],
    ['{"bloqueios":0,"liberacoes":["Private"],"redes":["Private"]}', /^$/],
    ['Acesso negado', /^$/],
    ['', /^$/],
  ] as const) {
    assert.match(fraseDoDiagnostico(lerDiagnostico(saida)), frase, saida);
  }
});

test('the path of the program cannot say anything to PowerShell, and all fits on one command line', () => {
  assert.equal(aspasDoPowershell("a'b c’d"), "'a''b c’’d'");
  const exe = "C:\\Users\\Joana D'Arc\\nuvrarazidi.exe";
  assert.match(scriptDaLiberacao(exe), /\$exe = 'C:\\Users\\Joana D''Arc\\nuvrarazidi\.exe'/);
  const linha = argumentosDaLiberacao(exe);
  // Windows takes at most 32,767 characters on a command line; the 100 are left for the program's
  // own path.
  assert.ok(linha.join(' ').length < 32_767 - 100);
  // Two layers are undone: the outer script carries the inner one as a quoted Base64 argument,
  // both in UTF-16LE.
  const fora = Buffer.from(linha.at(-1) ?? '', 'base64').toString('utf16le');
  const [, dentro = ''] = /'-EncodedCommand', '([^']+)'/.exec(fora) ?? [];
  assert.equal(Buffer.from(dentro, 'base64').toString('utf16le'), scriptDaLiberacao(exe));
});

test('one consent opens the firewall for this program, on every kind of network', async () => {
  mudarFirewall(pasta, {
    regras: [{ nome: 'nuvrarazidi.exe', acao: 'Block', perfil: 'Any' }],
    rede: 'Public',
    autoriza: false,
  });
  assert.match(await diagnosticoDoWindows(), /uma regra BLOQUEANDO/);
  const recusada = await liberarNoWindows();
  // A success would put an empty text here and so fail the match.
  assert.match(recusada.ok ? '' : recusada.motivo, /responda “Sim”/);
  assert.equal(deixaEntrar(pasta), false);

  mudarFirewall(pasta, { autoriza: true });
  for (let vez = 1; vez <= 2; vez++) assert.equal((await liberarNoWindows()).ok, true);
  assert.equal(deixaEntrar(pasta), true);
  // The second run replaces the rules of the first, so one for TCP and one for UDP remain, and the
  // blocking rule is gone.
  assert.equal(lerFirewall(pasta).regras.length, 2);
  assert.equal(await diagnosticoDoWindows(), '');
});
