/*
 * Holds the list's fixed wording: the tabs in the order they are drawn, the reason for an empty
 * list and the time shown on a row.
 */
import { Habitos, type ListTab } from '../../../whatsapp/habitosDaConversa.ts';
import { horaDe } from '../mesa/datas.ts';

export const ABAS_DA_LISTA: readonly { id: ListTab; rotulo: string }[] = [
  { id: 'todas', rotulo: 'Todas' },
  { id: 'naoLidas', rotulo: 'Não lidas' },
  { id: 'favoritas', rotulo: '⭐ Favoritas' },
  { id: 'arquivadas', rotulo: '🗄️ Arquivadas' },
];

interface ListaVazia {
  procurando: boolean;
  aba: ListTab;
  /** All there are, shown or not. */
  conversas: readonly unknown[];
}

/** Why the list shows nobody. */
export function semNinguem({ procurando, aba, conversas }: ListaVazia): string {
  // Comes before the tab, because a search without matches says nothing about whether the tab
  // itself is empty.
  if (procurando) return 'Nenhuma conversa com esse nome ou número.';
  switch (aba) {
    case 'naoLidas':
      return 'Nenhuma conversa não lida.';
    case 'favoritas':
      return 'Nenhuma favorita ainda. Marque com a ⭐ dentro da conversa.';
    case 'arquivadas':
      return 'Nada arquivado.';
    default:
      // The unfiltered list tells two cases apart: conversations exist but none shows here, or
      // there are none yet.
      return conversas.length > 0
        ? 'Tudo arquivado. Veja na aba Arquivadas.'
        : 'Nenhuma mensagem ainda. Assim que alguém escrever para a loja, aparece aqui.';
  }
}

/** The hour for today, the day for all that is older. */
export function quandoFoi(quando: number, agora: number): string {
  const dia = Habitos.rotuloDoDia(quando, agora);
  // Compares with the exact label that the day helper gives; if that wording changes, today's rows
  // lose their hour.
  return dia === 'Hoje' ? horaDe(quando) : dia;
}
