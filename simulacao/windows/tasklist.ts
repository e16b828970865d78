/*
 * Prints the simulated computer's tasks as CSV without a header. Each filter narrows the list as
 * the arguments are read, and the remaining options are checked before anything is printed.
 */
import { noConsole } from './console.ts';
import { listarTarefas, type Tarefa } from './tarefas.ts';

const FILTROS: Readonly<Record<string, (tarefa: Tarefa) => string>> = {
  PID: ({ pid }) => String(pid),
  // Lowercase here matches the lowercased filter value, so image names compare without regard to
  // case.
  IMAGENAME: ({ imagem }) => imagem.toLowerCase(),
};

let tarefas = listarTarefas();
const argumentos = process.argv.slice(2);
const opcoes: string[] = [];
for (let i = 0; i < argumentos.length; i++) {
  const opcao = argumentos[i]?.toUpperCase() ?? '';
  if (opcao !== '/FI') {
    opcoes.push(opcao);
    continue;
  }
  // The increment consumes the filter's text, as in "PID eq 42", so it never lands among the
  // options.
  const [, nome = '', valor = ''] = /^(\w+) eq (.+)$/i.exec(argumentos[++i] ?? '') ?? [];
  const ler = FILTROS[nome.toUpperCase()];
  if (!ler) throw new Error(`the simulated tasklist does not know the filter "${argumentos[i]}"`);
  tarefas = tarefas.filter((tarefa) => ler(tarefa) === valor.toLowerCase());
}
if (opcoes.join(' ') !== '/NH /FO CSV') {
  throw new Error(`the simulated tasklist only answers "/NH /FO CSV", not: ${opcoes.join(' ')}`);
}

const linhas = tarefas.map(({ imagem, pid, memoriaKb }) =>
  [imagem, pid, 'Console', 1, `${memoriaKb.toLocaleString('pt-BR')} K`]
    .map((valor) => `"${valor}"`)
    .join(','),
);
const NENHUMA = 'INFORMAÇÕES: nenhuma tarefa em execução corresponde aos critérios especificados.';
// An empty list joins to an empty string, so the notice is printed instead and the exit code stays
// 0.
process.stdout.write(noConsole(`${linhas.join('\r\n') || NENHUMA}\r\n`));
