/*
 * Answers questions about sales, quotes, accounts, tabs and the till. `consultar` is the general
 * entry: sales go to `relatorio`, and other subjects become a `ShopQuestion` that `perguntar`
 * hands to the till. Reports and quotes are also drawn in a window on the page, and the two differ
 * in what a failed drawing means: the report is still told, the quote is not.
 */
import { simplificar } from '../../lingua/frases.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import { jsDoRelatorio } from '../caixa/leituras.ts';
import { conteudoDoOrcamento, conteudoDoRelatorio, jsDoModal } from '../caixa/modal.ts';
import { emReaisFalado } from '../dinheiroFalado.ts';
import { emResumo, relatorioEmTexto, type SalesFigures, semAchar } from '../falas.ts';
import { perguntarAoCaixa } from '../loja/perguntarAoCaixa.ts';
import type { ShopQuestion } from '../loja/perguntas.ts';
import type { Maos } from './maos.ts';
import { fazerNoCaixa, lerNoCaixa, SEM_CAIXA } from './programa.ts';
import { naoDeu } from './resultado.ts';
import type { Acao, ActionOutcome } from './tipos.ts';

/** What only reads the shop's books. */

export async function relatorio(pedido: Acao<'relatorio'>, maos: Maos): Promise<ActionOutcome> {
  const dados = await lerNoCaixa<SalesFigures | { ok: false }>(maos.programa, jsDoRelatorio(pedido.periodo));
  // A null reply and one with `ok: false` end alike, before anything is drawn.
  if (!dados?.ok) return naoDeu(`Não consegui ler as vendas${pedido.periodo === 'hoje' ? ' de hoje' : ''}.`);
  const { maisVendidos } = dados;
  const { achados } = abrirProcura(maisVendidos.map(({ nome }) => ({ id: nome, nome })))(pedido.de ?? '');
  // Filtering the full list, instead of taking the search's own result, keeps the products in the
  // order of the report.
  const deles = maisVendidos.filter(({ nome }) => achados.some(({ id }) => id === nome));
  // Naming a product turns the window to the best sellers; the spoken text below still gets the
  // request as it came.
  const mostrado: Acao<'relatorio'> = pedido.de ? { ...pedido, foco: 'maisVendidos' } : pedido;
  // When nothing matches, the window shows the full list, while the empty `deles` goes on to the
  // spoken text.
  const lista = deles.length > 0 ? deles : maisVendidos;
  // The figures are told either way.
  await fazerNoCaixa(maos, jsDoModal(conteudoDoRelatorio(mostrado, { ...dados, maisVendidos: lista }))).catch(
    () => null,
  );
  return { ok: true, texto: relatorioEmTexto(pedido, dados, deles), soMostra: true };
}

export async function orcamento(pedido: Acao<'orcamento'>, maos: Maos): Promise<ActionOutcome> {
  // The quote counts as given only once it is drawn; without a drawing the answer is that there is
  // no till.
  const desenhado = await fazerNoCaixa(maos, jsDoModal(conteudoDoOrcamento(pedido)));
  const { itens, total, naoAchei } = pedido;
  return desenhado
    ? { ok: true, texto: `Dá ${emReaisFalado(total)}: ${emResumo(itens)}.${semAchar(naoAchei)}` }
    : naoDeu(SEM_CAIXA);
}

export const perguntar = async (
  { pergunta }: Acao<'perguntar'>,
  { programa }: Maos,
): Promise<ActionOutcome> => ({ ok: true, texto: await perguntarAoCaixa(pergunta, programa) });

export const consultar = (
  { assunto, nome, periodo }: Acao<'consultar'>,
  maos: Maos,
): Promise<ActionOutcome> =>
  assunto === 'vendas'
    ? relatorio({ tipo: 'relatorio', periodo, foco: 'resumo' }, maos)
    : perguntar({ tipo: 'perguntar', pergunta: perguntaSobre(assunto, nome) }, maos);

function perguntaSobre(assunto: Exclude<Acao<'consultar'>['assunto'], 'vendas'>, nome: string): ShopQuestion {
  const dito = simplificar(nome);
  switch (assunto) {
    case 'fiado':
      return { tipo: 'fiado', nome: dito };
    case 'comanda':
      // The first run of digits wins, so "a mesa 4" asks for "4"; a name without digits is
      // searched for whole.
      return { tipo: 'comanda', termo: /\d+/.exec(dito)?.[0] ?? dito };
    case 'caixa':
      return { tipo: 'caixaAgora' };
    // The remaining subjects need no name, and their own word already is the question's `tipo`.
    default:
      return { tipo: assunto };
  }
}
