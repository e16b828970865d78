import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** The firewall of a simulated computer, as far as it concerns the one program on it: a file in the computer's folder. */
interface Firewall {
  regras: { nome: string; acao: 'Allow' | 'Block'; perfil: 'Any' | 'Private' | 'Public' }[];
  /** What Windows takes the shop's wi-fi for. */
  rede: 'Private' | 'Public';
  /** What the person says when Windows asks for the administrator's consent. */
  autoriza: boolean;
}

/** As it is once somebody has pressed "Permitir acesso" at Windows' first question. */
const DE_FABRICA: Firewall = {
  regras: [{ nome: 'nuvrarazidi.exe', acao: 'Allow', perfil: 'Private' }],
  rede: 'Private',
  autoriza: true,
};

const arquivoDo = (pasta: string) => join(pasta, 'firewall.json');

export const lerFirewall = (pasta: string): Firewall =>
  existsSync(arquivoDo(pasta)) ? JSON.parse(readFileSync(arquivoDo(pasta), 'utf8')) : DE_FABRICA;

export const mudarFirewall = (pasta: string, mudanca: Partial<Firewall>): void =>
  writeFileSync(arquivoDo(pasta), JSON.stringify({ ...lerFirewall(pasta), ...mudanca }, null, 2));

/** Whether somebody on the shop's wi-fi reaches a server of the program. One rule that blocks outweighs all others. */
export function deixaEntrar(pasta: string): boolean {
  const { regras, rede } = lerFirewall(pasta);
  const valem = regras.filter(({ perfil }) => perfil === 'Any' || perfil === rede);
  return valem.some(({ acao }) => acao === 'Allow') && valem.every(({ acao }) => acao !== 'Block');
}
