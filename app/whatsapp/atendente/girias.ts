import type { PedidoLido } from '../../produtos/pedidoLido.ts';
import { recente } from './recente.ts';
import type { Decisao, TermoPerdido, Vez } from './tipos.ts';

const MINUTOS_PARA_APRENDER = 5;

/**
 * Whoever asks for a "palitinho" that nobody knows and then writes "amstel long neck" has taught a word. One word and
 * one product, or nothing is learnt; the shopkeeper confirms it.
 */
export function aprender(vez: Vez, { plano, depois }: Decisao, lido: PedidoLido): Decisao {
  const { agora, estado } = vez;
  const { naoAchado } = estado.conversa;
  const valendo = naoAchado && recente(naoAchado.em, MINUTOS_PARA_APRENDER, agora) ? naoAchado : null;
  const perguntados = lido.perguntados.filter(({ achados }) => achados.length === 0).map(({ dita }) => dita);
  const [termo, outro] = [...lido.naoAchei, ...perguntados];
  const certo = oUnico(lido);
  const responde = lido.respondidas.some((duvida) => valendo?.duvidas.includes(duvida.termo));
  if (certo && !termo && valendo && !responde && (plano.acao === 'pedido' || plano.acao === 'produto')) {
    const aprendido = { termo: valendo.termo, produto: certo };
    return { plano: { ...plano, aprendido }, depois: { ...depois, naoAchado: null } };
  }
  // Of two unknown words nobody can tell which one the next message rewrites.
  const duvidas = lido.duvidas.map((duvida) => duvida.termo);
  const novo: TermoPerdido | null = termo && !outro ? { termo, em: agora, duvidas } : null;
  return { plano, depois: { ...depois, naoAchado: termo ? novo : valendo } };
}

/** The only product that a message means. */
function oUnico({ entram, perguntados, duvidas }: PedidoLido): string | null {
  const produtos = [
    ...entram.map(({ produto }) => produto),
    ...perguntados.flatMap(({ achados }) => achados.map(({ id }) => id)),
  ];
  return produtos.length === 1 && duvidas.length === 0 ? (produtos[0] ?? null) : null;
}
