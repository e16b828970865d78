/*
 * Puts the till's state into one line of Portuguese for the AI: the hour, whether the till is
 * open, the cart and the screen. Each part is a sentence of its own, and parts that don't apply
 * are left out before the join. Long lists are cut, so a full cart or a crowded screen doesn't
 * swell the text.
 */
import { emReais } from '../dinheiroFalado.ts';
import { quantidadeEmTexto } from './catalogo.ts';
import type { NumberedCatalogue, ScreenSnapshot, TillSituation } from './tipos.ts';

const ITENS_NO_MAXIMO = 30;
const LETRAS_DO_TITULO = 60;
const COISAS_DA_TELA = 18;
const LETRAS_DE_CADA = 40;

/** What the AI knows of this moment: the hour, the till, its cart and its screen. */
export function situacaoEmTexto(
  situacao: TillSituation,
  { porId }: Pick<NumberedCatalogue, 'porId'>,
  agora: Date,
): string {
  const hora = [agora.getHours(), agora.getMinutes()]
    .map((parte) => String(parte).padStart(2, '0'))
    .join(':');
  // Returning here also narrows the union: the fields read next exist only with a till.
  if (situacao.semCaixa) return `Agora: ${hora}. O caixa não está aberto neste aparelho.`;
  const { caixaAberto, carrinho, tela } = situacao;
  return [
    `Agora: ${hora}.`,
    caixaAberto ? 'Caixa aberto.' : 'Caixa FECHADO (para vender, precisa abrir o caixa).',
    ...(carrinho.comanda ? ['O carrinho é a conta de uma comanda aberta.'] : []),
    carrinhoEmTexto(carrinho, porId),
    ...(tela ? [telaEmTexto(tela)] : []),
  ].join(' ');
}

function carrinhoEmTexto(
  { itens, total }: { itens: readonly { codigo: string; nome: string; quantidade: number }[]; total: number },
  porId: ReadonlyMap<string, number>,
): string {
  if (itens.length === 0) return 'Carrinho vazio.';
  const linhas = itens.slice(0, ITENS_NO_MAXIMO).map(({ codigo, nome, quantidade }) => {
    // Numbers count from 1, so the truth test below drops only products that have none.
    const numero = porId.get(codigo);
    return `${quantidadeEmTexto(quantidade)} × ${nome}${numero ? ` (produto ${numero})` : ''}`;
  });
  const outros = itens.length - linhas.length;
  return `Carrinho: ${linhas.join('; ')}${outros > 0 ? `; e mais ${outros}` : ''}. Total ${emReais(total)}.`;
}

function telaEmTexto({ aba, janela, botoes, campos }: ScreenSnapshot): string {
  // An empty list leaves out its label too. What lies past the limit goes without a count, unlike
  // in the cart.
  const lista = (nome: string, coisas: readonly string[]) =>
    coisas.length > 0
      ? `; ${nome}: ${coisas
          .slice(0, COISAS_DA_TELA)
          .map((coisa) => coisa.slice(0, LETRAS_DE_CADA))
          .join(' | ')}`
      : '';
  const aberta = janela
    ? `; JANELA ABERTA: "${janela.slice(0, LETRAS_DO_TITULO)}"`
    : '; nenhuma janela aberta';
  return `Tela: aba ${aba || '?'}${aberta}${lista('botões', botoes)}${lista('campos', campos)}.`;
}
