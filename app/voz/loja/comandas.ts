/*
 * Turns the till's reply about open tabs into a spoken sentence and the window shown with it. One
 * answer sums up all the tabs, the other looks for those that fit a number or a name and answers
 * by how many it finds. Both refuse to say anything about tabs unless the reply reports success.
 * The helpers that write a tab as text or as a row are exported, and the answers about credit use
 * them too.
 */
import { valorDe } from '../../base/reais.ts';
import { type Registro, textoDe } from '../../base/valores.ts';
import type { Linha } from '../caixa/modal.ts';
import { emReais } from '../dinheiroFalado.ts';
import { comandasPeloTermo } from './achar.ts';
import { emLista, responder, type ShopAnswer } from './dados.ts';

const SEM_LER = 'Não consegui ler as comandas do caixa agora.';
const RODAPE = 'Da aba Comandas do caixa.';
const FALADAS = 4;

/** "COMANDA 007 · Balcão": the card, when there is one, and the name. */
export function nomeDaComanda({ codigo_cartao, nome }: Registro): string {
  // "TMP-005-7312" becomes "COMANDA 005"; a card written in another way stays as it is.
  const cartao = textoDe(codigo_cartao).replace(/^TMP-(\d+)-.*$/, 'COMANDA $1');
  // Empty parts go before joining, so a tab without a card or without a name has no stray dot.
  return [cartao, textoDe(nome)].filter((parte) => parte !== '').join(' · ');
}

const totalDa = ({ total }: Registro): string => emReais(valorDe(total));

export const linhaDaComanda = (comanda: Registro): Linha => ({
  esquerda: nomeDaComanda(comanda),
  direita: totalDa(comanda),
});

/** "COMANDA 007 · Balcão, R$ 26,50; …" */
export const comandasEmTexto = (comandas: readonly Registro[], quantas: number): string =>
  comandas
    .slice(0, quantas)
    .map((comanda) => `${nomeDaComanda(comanda)}, ${totalDa(comanda)}`)
    .join('; ');

export function respostaDasComandas({ success, comandas, total_geral }: Registro): ShopAnswer {
  if (success !== true) return responder(SEM_LER);
  const abertas = emLista(comandas);
  if (abertas.length === 0) return responder('Não tem nenhuma comanda aberta.');
  const quantas = abertas.length === 1 ? '1 comanda aberta' : `${abertas.length} comandas abertas`;
  // The sum is the one the till sends, not one added up from the rows.
  const total = emReais(valorDe(total_geral));
  return responder(`Tem ${quantas}, somando ${total}.`, {
    titulo: '🍺 Comandas abertas',
    linhas: abertas.map(linhaDaComanda),
    total: { rotulo: 'Total', valor: total },
    rodape: RODAPE,
  });
}

export function respostaDaComanda(termo: string, { success, comandas }: Registro): ShopAnswer {
  if (success !== true) return responder(SEM_LER);
  const achadas = comandasPeloTermo(termo, emLista(comandas));
  // Two names are enough to tell none, one and several apart.
  const [comanda, outra] = achadas;
  if (!comanda) {
    return responder(`Não tem comanda aberta com o ${/^\d+$/.test(termo) ? 'número' : 'nome'} ${termo}.`);
  }
  if (outra) {
    // At most four matches are spoken, but the count and the window's rows cover all of them.
    return responder(`Tem ${achadas.length} comandas assim: ${comandasEmTexto(achadas, FALADAS)}.`, {
      titulo: '🍺 Comandas',
      linhas: achadas.map(linhaDaComanda),
      rodape: RODAPE,
    });
  }
  const [nome, total, itens] = [nomeDaComanda(comanda), totalDa(comanda), valorDe(comanda.itens)];
  return responder(
    `A ${nome} está em ${total}, com ${itens} ${itens === 1 ? 'lançamento' : 'lançamentos'}.`,
    {
      titulo: `🍺 ${nome}`,
      linhas: [{ esquerda: 'Lançamentos', direita: String(itens) }],
      total: { rotulo: 'Total', valor: total },
      rodape: RODAPE,
    },
  );
}
