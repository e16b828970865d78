/*
 * Works out what a list of actions would do to the lines of the sale, without touching them, and
 * from that whether it would leave nothing. Each action is measured against the sale as it stands,
 * not against the actions before it.
 */
import type { VoiceAction } from '../../maos/tipos.ts';
import { semMigalhas } from '../../unidades.ts';
import type { NoBalcao } from '../decidir.ts';

/** How the lines of the sale change. */
export const mudancas = (acoes: readonly VoiceAction[], { linhas }: Pick<NoBalcao, 'linhas'>) =>
  acoes.flatMap((acao) => {
    const tinhaDe = (id: string) => linhas.find((linha) => linha.id === id)?.quantidade ?? 0;
    if (acao.tipo === 'trocar') {
      const tinha = tinhaDe(acao.sai.id);
      return [
        { id: acao.sai.id, nome: acao.sai.nome, tinha, muda: -tinha, fica: 0 },
        { id: acao.entra.id, nome: acao.entra.nome, tinha: 0, muda: tinha, fica: tinha },
      ];
    }
    if (acao.tipo !== 'colocar' && acao.tipo !== 'tirar') return [];
    const tinha = tinhaDe(acao.produto.id);
    // A removal without a count takes the whole line: of 4, muda is -4 and fica 0, while a count
    // of 1 leaves 3.
    const muda = acao.tipo === 'colocar' ? acao.quantidade : -(acao.quantidade ?? tinha);
    const { id, nome } = acao.produto;
    return [{ id, nome, tinha, muda, fica: semMigalhas(tinha + muda) }];
  });

/** Nothing would be left of the sale. */
export const esvazia = (acoes: readonly VoiceAction[], venda: Pick<NoBalcao, 'linhas'>): boolean => {
  const muda = mudancas(acoes, venda);
  // A sale that is already empty gives false, and so does one with a line that no action touches.
  return (
    venda.linhas.length > 0 &&
    muda.every(({ fica }) => fica <= 0) &&
    venda.linhas.every(({ id }) => muda.some((uma) => uma.id === id))
  );
};
