import type { Indice } from './indice.ts';
import type { Peca } from './nome.ts';
import { opostosEm } from './outrosNomes.ts';

/** From here on a word of a product is what the thing is called, and not told of it. */
const CHAMA_SE = 0.95;

const mencoesDe = ({ palavra }: Peca, { mencoes, semelhantes }: Indice) =>
  (palavra.startsWith('#') ? [palavra] : semelhantes.certas(palavra)).flatMap(
    (uma) => mencoes.get(uma) ?? [],
  );

/** The places of all products that say every word of a name. */
export function nomeados(nome: readonly Peca[], indice: Indice): ReadonlySet<number> {
  let todos: ReadonlySet<number> | undefined;
  for (const uma of nome) {
    const estes = new Set<number>();
    for (const { lugar } of mencoesDe(uma, indice)) if (!todos || todos.has(lugar)) estes.add(lugar);
    if (estes.size === 0) return estes;
    todos = estes;
  }
  return todos ?? new Set();
}

/** Those that are called by some word of a name, as what they are: a pizza with sausage is no sausage. */
export const chamados = (nome: readonly Peca[], indice: Indice): ReadonlySet<number> =>
  new Set(
    nome
      .flatMap((uma) => mencoesDe(uma, indice))
      .filter(({ nomeia }) => nomeia >= CHAMA_SE)
      .map(({ lugar }) => lugar),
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
