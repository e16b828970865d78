import { PASTA_DO_COMPUTADOR } from '../console.ts';
import { lerFirewall, mudarFirewall } from '../firewall.ts';

/** The rules for the program and the kind of the network, as `ConvertTo-Json -Compress` writes them. */
export async function diagnostico(): Promise<void> {
  const { regras, rede } = lerFirewall(PASTA_DO_COMPUTADOR);
  const bloqueios = regras.filter(({ acao }) => acao === 'Block').length;
  const liberacoes = regras.filter(({ acao }) => acao === 'Allow').map(({ perfil }) => perfil);
  process.stdout.write(`${JSON.stringify({ bloqueios, liberacoes, redes: [rede] })}\r\n`);
}

/** Asks for the administrator's consent and then runs the script inside. */
export async function comoAdministrador(script: string): Promise<void> {
  const { autoriza, regras } = lerFirewall(PASTA_DO_COMPUTADOR);
  if (!autoriza) {
    process.exitCode = 2;
    return;
  }
  const [, codificado = ''] = /'-EncodedCommand', '([^']+)'/.exec(script) ?? [];
  const dentro = Buffer.from(codificado, 'base64').toString('utf16le');
  const novas = [...dentro.matchAll(/\$nome = '([^']+)'/g)].map(([, nome = '']) => nome);
  if (novas.length === 0 || !dentro.includes('New-NetFirewallRule')) throw new Error(`unknown:\n${dentro}`);
  mudarFirewall(PASTA_DO_COMPUTADOR, {
    regras: [
      ...regras.filter(({ acao, nome }) => acao !== 'Block' && !novas.includes(nome)),
      ...novas.map((nome) => ({ nome, acao: 'Allow', perfil: 'Any' }) as const),
    ],
  });
}
