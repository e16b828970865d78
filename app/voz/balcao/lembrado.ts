import type { AddOffer } from '../../produtos/tipos.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import { semMigalhas } from '../unidades.ts';
import type { Prateleira } from './coisas/prateleira.ts';
import type { NoBalcao } from './decidir.ts';
import { mudancas } from './naVenda/mudancas.ts';
import type { LinhaDaVenda } from './naVenda/venda.ts';
import type { Ordem } from './ordem.ts';

/** What the till remembers of what was said before. */
export interface Lembrado {
  /** What the last order that changed the sale was to change in it, with how many there were. */
  mudou: readonly { id: string; nome: string; tinha: number; muda: number }[];
  /** What was left in the sale. */
  ficaram: readonly string[];
  fez: readonly VoiceAction['tipo'][];
  perguntados: readonly AddOffer[];
}

export const NADA_DITO: Lembrado = { mudou: [], ficaram: [], fez: [], perguntados: [] };

/** `linhas` is the sale before the order. */
export function lembrar(
  lembrado: Lembrado,
  { acoes, perguntados = [] }: Ordem,
  linhas: readonly LinhaDaVenda[],
): Lembrado {
  const porId = Map.groupBy(mudancas(acoes, { linhas }), ({ id }) => id);
  const mudou = [...porId].flatMap(([id, suas]) => {
    const muda = semMigalhas(suas.reduce((soma, uma) => soma + uma.muda, 0));
    const tinha = linhas.find((linha) => linha.id === id)?.quantidade ?? 0;
    return muda === 0 ? [] : { id, nome: suas[0]?.nome ?? '', tinha, muda };
  });
  const fez = acoes.map(({ tipo }) => tipo);
  // What is paid for is settled: what stands there next may be another customer's.
  if (fez.includes('cobrar') || fez.includes('pagar')) return { ...NADA_DITO, fez };
  if (mudou.length === 0) return { ...lembrado, fez, perguntados };
  const sairam = new Set(mudou.flatMap(({ id, tinha, muda }) => (tinha + muda > 0 ? [] : id)));
  const ficaram = [...linhas, ...mudou].flatMap(({ id }) => (sairam.has(id) ? [] : id));
  return { mudou, ficaram, fez, perguntados };
}

/**
 * The sale as it stands now, with what the last order changed in it. What the shopkeeper has put right by hand since then is
 * no more to be undone, and nothing of it is where all that was left is gone: that was another customer's sale.
 */
export function noBalcao(
  prateleira: Prateleira,
  linhas: readonly LinhaDaVenda[],
  { mudou, ficaram, fez, perguntados }: Lembrado = NADA_DITO,
): NoBalcao {
  const ids = new Set(linhas.map(({ id }) => id));
  const mesmaVenda = ficaram.length > 0 ? ficaram.some((id) => ids.has(id)) : linhas.length === 0;
  const mudaram = (mesmaVenda ? mudou : []).flatMap(({ id, nome, tinha, muda }) => {
    const desdeAntes = semMigalhas((linhas.find((linha) => linha.id === id)?.quantidade ?? 0) - tinha);
    const ainda = muda > 0 ? Math.min(muda, desdeAntes) : Math.max(muda, desdeAntes);
    return ainda * muda > 0 ? { id, nome, muda: ainda } : [];
  });
  return { prateleira, linhas, mudaram, fez, perguntados };
}
