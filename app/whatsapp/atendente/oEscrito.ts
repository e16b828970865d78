import { aprendido } from '../../lingua/aprendido.ts';
import { linhasDe } from '../../lingua/escrito/linhas.ts';
import { abrirRede, type RedeEscrita } from '../../lingua/escrito/rede.ts';
import { palavrasDaVenda } from '../../lingua/lerConversa.ts';
import type { Vez } from './tipos.ts';

/** With less, what the question was read as decides. */
const CERTEZA = 0.9;
/** So much is read at a glance. Of more she gets what answers her. */
const LETRAS = 200;
/** A sentence beside the answer that may belong to it. */
const TALVEZ_JUNTO = 0.02;

/** Made at the first question: the program starts without it. */
let responder: ReturnType<typeof abrirRede> | undefined;

/** What the shop has written that surely answers a question, in its own words; empty where nothing does. */
export function oQueEstaEscrito({ opcoes, aVenda, boasVindas }: Vez, pergunta: string): string {
  const escritas = [
    ...opcoes.filter(({ tipo }) => tipo === 'texto'),
    { titulo: '', texto: boasVindas },
  ].flatMap(({ titulo, texto }) => linhasDe(titulo, texto).map((linha) => ({ linha, inteiro: texto })));
  if (escritas.length === 0) return '';
  responder ??= abrirRede(aprendido<RedeEscrita>('escrito'));
  const linhas = escritas.map(({ linha }) => linha);
  const { linhas: chances } = responder(pergunta, linhas, palavrasDaVenda(aVenda));
  const qual = chances.indexOf(Math.max(...chances));
  const { inteiro = '' } = escritas[qual] ?? {};
  // Two sentences of one text may share the answer.
  const doTexto = chances.reduce(
    (soma, chance, i) => soma + (escritas[i]?.inteiro === inteiro ? chance : 0),
    0,
  );
  if (doTexto < CERTEZA) return '';
  if (inteiro !== boasVindas && inteiro.length <= LETRAS) return inteiro;
  const junto = (i: number) => escritas[i]?.inteiro === inteiro && (chances[i] ?? 0) >= TALVEZ_JUNTO;
  let [de, ate] = [qual, qual];
  while (junto(de - 1)) de--;
  while (junto(ate + 1)) ate++;
  return linhas
    .slice(de, ate + 1)
    .map(({ texto }) => texto)
    .join(' ')
    .replace(/;$/, '.');
}
