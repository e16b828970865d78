/*
 * Puts things into the sale on the till's screen, takes them out or exchanges them, and answers
 * what it comes to. Each change goes through `mudarOTotal`, which refuses while a sale is closing
 * or a payment waits, and gives the reason as a sentence. Taking out and exchanging first read the
 * cart, to be sure that the line is there. The questions about total and change only read it, and
 * reckon from the total on the screen.
 */
import { JS_DO_CARRINHO_ATUAL } from '../caixa/leituras.ts';
import { jsDeTirar, jsDeTrocar, jsDoCarrinho } from '../caixa/venda.ts';
import { emReaisFalado, paraCada, reaisDaVoz } from '../dinheiroFalado.ts';
import { comVirgula, emResumo, itensEmTexto, vendaComo } from '../falas.ts';
import { nomeInteiro } from '../nomesInteiros.ts';
import type { Escolha } from '../tipos.ts';
import { unidadeDe } from '../unidades.ts';
import type { Maos } from './maos.ts';
import { type ComPrograma, lerNoCaixa, mudarOTotal, SEM_CAIXA } from './programa.ts';
import { contar, naoDeu, SEM_CAIXA as SEM_CAIXA_AQUI } from './resultado.ts';
import type { Acao, ActionOutcome } from './tipos.ts';

interface CarrinhoAtual {
  /** The bill of a table is on the screen. */
  comanda: boolean;
  total: number;
  /**
   * `codigo` is what the id of a product is compared with.
   */
  itens: { codigo: string; nome: string; quantidade: number; preco?: number }[];
}

/**
 * Null without a page and also when the answer comes too late; the callers say the same for both.
 */
export const lerOCarrinho = ({ programa }: ComPrograma): Promise<CarrinhoAtual | null> =>
  lerNoCaixa(programa, JS_DO_CARRINHO_ATUAL);

interface Posto {
  ok: boolean;
  motivo?: string;
  postos?: { nome: string; quantidade: number }[];
  naoAchei?: string[];
}

/**
 * Reasons that come as a code. Any other is already a sentence and is said as it stands, as are
 * the refusals of `mudarOTotal`.
 */
const PORQUE_NAO: Record<string, string> = {
  'sem-caixa': SEM_CAIXA_AQUI,
  fechado: 'O caixa está fechado. Abra o caixa para vender.',
};

/**
 * All products go in one script, and part of them may fail: with one put and one not found, the
 * text names both and `ok` is false.
 */
export async function colocar(acoes: readonly Acao<'colocar'>[], maos: Maos): Promise<ActionOutcome> {
  const itens = acoes.map(({ produto: { id, nome }, quantidade }) => ({ id, nome, quantidade }));
  const {
    ok,
    motivo,
    postos = [],
    naoAchei = [],
  } = (await mudarOTotal<Posto>(maos, jsDoCarrinho(itens))) ?? { ok: false, motivo: 'sem-caixa' };
  const colocados = postos.map((um) => {
    // The page answers with names and no ids, so the product, and with it the unit, is found again
    // by its whole name.
    const posto = acoes.find(({ produto }) => nomeInteiro(produto.nome) === nomeInteiro(um.nome));
    return { ...um, unidade: posto ? unidadeDe(posto.produto) : null };
  });
  const textos = [
    colocados.length > 0 && `Coloquei ${itensEmTexto(colocados)}.`,
    naoAchei.length > 0 && `Não achei ${naoAchei.join(', ')}.`,
  ].filter(Boolean);
  // A reason replaces both lists.
  const texto = motivo ? (PORQUE_NAO[motivo] ?? motivo) : textos.join(' ') || 'Não consegui pôr no carrinho.';
  // Read again after the change, as the script does not tell the total. If that fails, the total
  // is only left out: the things are in the cart already.
  const total = postos.length > 0 ? ((await lerOCarrinho(maos))?.total ?? 0) : 0;
  return { ok: ok && naoAchei.length === 0, texto, ...(total > 0 && { valores: [total] }) };
}

/** Without a quantity the whole line leaves. */
export const tirar = ({ produto, quantidade }: Acao<'tirar'>, maos: Maos): Promise<ActionOutcome> =>
  naLinhaDe(produto, maos, () =>
    contar<{ nome: string; tirou: number; sobrou: number }>(
      mudarOTotal(maos, jsDeTirar(produto.id, quantidade)),
      'Não consegui tirar agora.',
      ({ nome, tirou, sobrou }) => ({
        texto:
          sobrou > 0
            ? `Tirei ${comVirgula(tirou)} ${nomeInteiro(nome)}. Ficou ${comVirgula(sobrou)}.`
            : `Tirei ${nomeInteiro(nome)} do carrinho.`,
      }),
    ),
  );

/**
 * Only what leaves has to be in the cart. The quantity in the sentence is the one that the page
 * says it exchanged.
 */
export const trocar = ({ sai, entra }: Acao<'trocar'>, maos: Maos): Promise<ActionOutcome> =>
  naLinhaDe(sai, maos, () =>
    contar<{ saiu: string; entrou: string; quantidade: number }>(
      mudarOTotal(maos, jsDeTrocar(sai.id, entra.id)),
      'Não consegui trocar agora.',
      ({ saiu, entrou, quantidade }) => ({
        texto: `Troquei ${comVirgula(quantidade)} ${nomeInteiro(saiu)} por ${nomeInteiro(entrou)}.`,
      }),
    ),
  );

/**
 * `mexer` is a function and not a promise, so that nothing changes on the page before the checks
 * are through.
 */
async function naLinhaDe(
  { id, nome }: Escolha,
  maos: Maos,
  mexer: () => Promise<ActionOutcome>,
): Promise<ActionOutcome> {
  const carrinho = await lerOCarrinho(maos);
  if (!carrinho) return naoDeu(SEM_CAIXA_AQUI);
  // Checked before the lines, so that a table's bill gets this answer whether or not the product
  // is on it.
  if (carrinho.comanda)
    return naoDeu('Esta é a conta de uma comanda: o lançamento sai pelo ✕ da linha, na tela.');
  if (!carrinho.itens.some(({ codigo }) => codigo === id)) return naoDeu(`Não tem ${nome} no carrinho.`);
  return mexer();
}

/** What the sale comes to, or each part of it. */
export async function total({ por }: Acao<'total'>, maos: Maos): Promise<ActionOutcome> {
  // Reading alone does not bring the till to the front.
  maos.programa.trocar('pdv');
  const carrinho = await lerOCarrinho(maos);
  if (!carrinho) return naoDeu(SEM_CAIXA);
  const { itens, total } = carrinho;
  if (itens.length === 0) return { ok: true, texto: 'O carrinho está vazio.' };
  // For one person the answer is the whole sale with its items.
  if (por > 1) {
    const cada = paraCada(total, por);
    return { ok: true, texto: `Dá ${emReaisFalado(cada)} para cada um: ${emReaisFalado(total)} por ${por}.` };
  }
  return { ok: true, texto: `Está dando ${emReaisFalado(total)}: ${emResumo(itens)}.` };
}

/** Reckoned from what it comes to, with any discount, and at the prices that its lines have there. */
export async function ficaria({ jeitos }: Acao<'ficaria'>, maos: Maos): Promise<ActionOutcome> {
  const carrinho = await lerOCarrinho(maos);
  if (!carrinho) return naoDeu(SEM_CAIXA);
  const precoDe = (id: string) => carrinho.itens.find(({ codigo }) => codigo === id)?.preco;
  // `||` and not `??`: a line with a price of 0 also falls back to the price that came with the
  // question.
  const naTela = jeitos.map((mudam) => mudam.map((um) => ({ ...um, preco: precoDe(um.id) || um.preco })));
  return { ok: true, texto: vendaComo(naTela, carrinho.total) };
}

/** How much of a note goes back to the customer. */
export async function troco({ recebido }: Acao<'troco'>, maos: Maos): Promise<ActionOutcome> {
  const carrinho = await lerOCarrinho(maos);
  if (!carrinho) return naoDeu(SEM_CAIXA);
  // Rounded to cents, as 10 - 9.9 is 0.0999… in floating point and has to be 0.1. The exact amount
  // gives 0, which is still told as change; only less than the total does not cover it.
  const volta = Math.round((recebido - carrinho.total) * 100) / 100;
  return {
    ok: true,
    texto:
      volta < 0
        ? `${reaisDaVoz(recebido)} não cobre a conta de ${reaisDaVoz(carrinho.total)}.`
        : `O troco é ${reaisDaVoz(volta)}.`,
  };
}
