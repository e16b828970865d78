import { MENOS_USUAL, USUAL } from './encurtada.ts';
import type { Indice, Mencao } from './indice.ts';
import type { Peca } from './nome.ts';
import { opostosEm } from './outrosNomes.ts';

/** From here on a word of a product is what the thing is called, and not told of it. */
const CHAMA_SE = 0.95;

/** For each word of a name, where products say it. */
function mencoesDe(nome: readonly Peca[], { mencoes, semelhantes }: Indice): Mencao[][] {
  const desde = nome.length > 1 ? MENOS_USUAL : USUAL;
  return nome.map(({ palavra }) =>
    (palavra.startsWith('#') ? [palavra] : semelhantes.certas(palavra, desde)).flatMap(
      (uma) => mencoes.get(uma) ?? [],
    ),
  );
}

/** The places of all products that say every word of a name. */
export function nomeados(nome: readonly Peca[], indice: Indice): ReadonlySet<number> {
  let todos: ReadonlySet<number> | undefined;
  for (const mencoes of mencoesDe(nome, indice)) {
    const estes = new Set<number>();
    for (const { lugar } of mencoes) if (!todos || todos.has(lugar)) estes.add(lugar);
    if (estes.size === 0) return estes;
    todos = estes;
  }
  return todos ?? new Set();
}

/** Those that are called by some word of a name, as what they are: a pizza with sausage is no sausage. */
export const queSeChamam = (nome: readonly Peca[], indice: Indice): ReadonlySet<number> =>
  new Set(
    mencoesDe(nome, indice).flatMap((mencoes) =>
      mencoes.flatMap(({ lugar, nomeia }) => (nomeia >= CHAMA_SE ? lugar : [])),
    ),
  );

/** What a term rules out by the names in it: no powder is sold to whoever wants soap in bars. */
export function excluidos(pecas: readonly Peca[], indice: Indice): ReadonlySet<number> {
  const fora = new Set<number>();
  for (const { oposto, nomes } of opostosEm(pecas)) {
    const outros = nomeados(oposto, indice);
    const sao = outros.size > 0 ? new Set(nomes.flatMap((nome) => [...nomeados(nome, indice)])) : outros;
    for (const lugar of outros) if (!sao.has(lugar)) fora.add(lugar);
  }
  return fora;
}
