import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { falhaDoDisco, gravarInteiro, insistirJa } from '../../base/arquivos.ts';
import { codigoDe } from '../../base/resposta.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import { pessoaDe } from './quemRecebe.ts';

export type LembrancaDoDisparo = ReturnType<typeof abrirLembrancaDoDisparo>;

/**
 * Who got today's menu, and who wants it no more. Each change is on disk at once: a number that writes twice to
 * hundreds of people gets banned. Throws while the file is there and cannot be read, which is not "nobody yet".
 */
export function abrirLembrancaDoDisparo(dirDados: string, agora: () => number) {
  const arquivo = join(dirDados, 'cardapio-disparo.json');
  let lida: { dia: string; telefones: Set<string>; pararam: Set<string> } | undefined;

  function deHoje() {
    const dia = diaDe(agora());
    lida ??= ler();
    if (lida.dia !== dia) lida = { ...lida, dia, telefones: new Set() };
    return lida;
  }

  function ler() {
    const { dia, telefones, pararam } = registroDe(lerJson(arquivo));
    return { dia: textoDe(dia), telefones: pessoas(telefones), pararam: pessoas(pararam) };
  }

  function mudar(lista: 'telefones' | 'pararam', telefone: string, entra: boolean): void {
    const tudo = deHoje();
    const pessoa = pessoaDe(telefone);
    if (tudo[lista].has(pessoa) === entra) return;
    if (entra) tudo[lista].add(pessoa);
    else tudo[lista].delete(pessoa);
    try {
      gravarInteiro(
        arquivo,
        JSON.stringify({ ...tudo, telefones: [...tudo.telefones], pararam: [...tudo.pararam] }),
      );
    } catch (erro) {
      console.error('cardápio: não guardei quem já recebeu:', falhaDoDisco(erro));
    }
  }

  return {
    jaRecebeu: (): ReadonlySet<string> => deHoje().telefones,
    pararam: (): ReadonlySet<string> => deHoje().pararam,
    recebeu: (telefone: string) => mudar('telefones', telefone, true),
    naoRecebeu: (telefone: string) => mudar('telefones', telefone, false),
    parou: (telefone: string, parou: boolean) => mudar('pararam', telefone, parou),
  };
}

const pessoas = (lista: unknown): Set<string> =>
  new Set(Array.isArray(lista) ? lista.map((um) => pessoaDe(textoDe(um))) : []);

function lerJson(arquivo: string): unknown {
  try {
    return JSON.parse(insistirJa(() => readFileSync(arquivo, 'utf8')));
  } catch (erro) {
    if (codigoDe(erro) === 'ENOENT' || erro instanceof SyntaxError) return null;
    throw erro;
  }
}

/** The shop's own day, by its clock on the wall. */
function diaDe(quando: number): string {
  const data = new Date(quando);
  const dois = (numero: number) => String(numero).padStart(2, '0');
  return `${data.getFullYear()}-${dois(data.getMonth() + 1)}-${dois(data.getDate())}`;
}
