/*
 * Puts products into the cart, takes them out or swaps them, and turns each change into an outcome
 * to be told. `colocar` sends all its items in one script and then reads the cart again for the
 * total. `tirar` and `trocar` go through `naLinhaDe`, which reads the cart first and refuses
 * before anything is touched; after that, the beginning of the returned sentence decides whether
 * it worked.
 */
import { jsDoCarrinho } from '../../caixa/venda.ts';
import { reaisDaVoz } from '../../dinheiroFalado.ts';
import type { CommandResult } from '../../falas.ts';
import {
  CONTA_DE_COMANDA,
  lerOCarrinho,
  postosEmTexto,
  tirarALinha,
  trocarALinha,
} from '../../fazer/carrinho.ts';
import { mudarOTotal } from '../../fazer/programa.ts';
import type { TillProduct } from '../../tipos.ts';
import type { Acao, ActionOutcome } from '../tipos.ts';
import type { Maos } from './maos.ts';
import { naoDeu, peloTexto, SEM_CAIXA } from './resultado.ts';

/** All at once; the first outcome tells it, with what the cart comes to. */
export async function colocar(acoes: readonly Acao<'colocar'>[], maos: Maos): Promise<ActionOutcome[]> {
  const itens = acoes.map(({ produto: { id, nome }, quantidade }) => ({ id, nome, quantidade }));
  const posto = await mudarOTotal<CommandResult>(maos, jsDoCarrinho(itens));
  const texto = postosEmTexto({ tipo: 'carrinho', itens, naoAchei: [] }, posto, SEM_CAIXA);
  // When nothing was put in, the cart is not read again, and the 0 leaves the sum out of the
  // sentence.
  const total = posto?.postos?.length ? ((await lerOCarrinho(maos.programa))?.total ?? 0) : 0;
  const contado = total > 0 ? { texto: `${texto} Deu ${reaisDaVoz(total)}.`, valores: [total] } : { texto };
  // An item fails alone when its name is in `naoAchei`, and all fail without an answer from the
  // till. The order must stay that of `acoes`, because `fazerAcoesDaConversa` matches outcomes by
  // position before it lets a payment through.
  return itens.map(({ nome }, lugar) => ({
    ok: posto?.ok === true && !posto.naoAchei?.includes(nome),
    ...(lugar === 0 ? contado : { texto: '' }),
  }));
}

export const tirar = ({ produto, quantidade }: Acao<'tirar'>, maos: Maos): Promise<ActionOutcome> =>
  naLinhaDe(produto, maos, () => tirarALinha(produto.id, quantidade, maos));

export const trocar = ({ sai, entra }: Acao<'trocar'>, maos: Maos): Promise<ActionOutcome> =>
  naLinhaDe(sai, maos, () => trocarALinha(sai.id, entra.id, maos));

async function naLinhaDe(
  { id, nome }: TillProduct,
  { programa }: Maos,
  mexer: () => Promise<string>,
): Promise<ActionOutcome> {
  const carrinho = await lerOCarrinho(programa);
  if (!carrinho) return naoDeu(SEM_CAIXA);
  if (carrinho.comanda) return naoDeu(CONTA_DE_COMANDA);
  if (!carrinho.itens.some(({ codigo }) => codigo === id)) return naoDeu(`Não tem ${nome} no carrinho.`);
  return peloTexto(await mexer());
}
