/*
 * Registers products and customers and changes products in the till, then tells the outcome in a
 * sentence. Each function builds a script for the page, runs it through `mudarNoCaixa` and gives
 * the promise to `contar`, with a sentence for failure and a function that words the success. That
 * function speaks from what the page returned.
 */
import { jsDeCadastrarCliente, jsDeCadastrarProduto, jsDeEditarProduto } from '../caixa/cadastros.ts';
import { reaisDaVoz } from '../dinheiroFalado.ts';
import { comVirgula } from '../falas.ts';
import { type ComPrograma, mudarNoCaixa } from './programa.ts';
import { contar } from './resultado.ts';
import type { Acao, ActionOutcome, MudancasDoProduto } from './tipos.ts';

interface PrecoEEstoque {
  preco: number;
  estoque: number;
}

export const cadastrarProduto = (
  novo: Acao<'cadastrar_produto'>,
  { programa }: ComPrograma,
): Promise<ActionOutcome> =>
  contar<PrecoEEstoque & { codigo: string; nome: string; ncm: string }>(
    mudarNoCaixa(programa, jsDeCadastrarProduto(novo)),
    'Não consegui cadastrar.',
    ({ codigo, nome, preco, estoque, ncm }) => {
      // A stock of zero is left unsaid, and so is an empty NCM below.
      const noEstoque = estoque ? `, ${comVirgula(estoque)} no estoque` : '';
      const comNcm = ncm ? `, NCM ${ncm}` : '';
      // `valores` holds the money that the sentence speaks. Stock is no money and stays out.
      return {
        texto: `Cadastrei ${nome}, ${reaisDaVoz(preco)}${noEstoque}${comNcm}. Código ${codigo}.`,
        valores: [preco],
      };
    },
  );

/** `somarEstoque`: what arrived, on top of what there is. */
export const mudarProduto = (
  codigo: string,
  mudar: MudancasDoProduto & { somarEstoque?: number },
  { programa }: ComPrograma,
): Promise<ActionOutcome> =>
  contar<{ nome: string; antes: PrecoEEstoque; depois: PrecoEEstoque }>(
    mudarNoCaixa(programa, jsDeEditarProduto(codigo, mudar)),
    'Não consegui mudar o produto.',
    ({ nome, antes, depois }) => {
      const { ncm, categoria, custo } = mudar;
      // Price and stock are told only if they differ before and after, so setting a price to what
      // it already was says nothing. The other fields are told as they were asked for. A cost of
      // zero is still told, because it is compared with undefined. If nothing is left, the
      // sentence says "salvo".
      const mudou = [
        antes.preco !== depois.preco &&
          `preço de ${reaisDaVoz(antes.preco)} para ${reaisDaVoz(depois.preco)}`,
        antes.estoque !== depois.estoque &&
          `estoque de ${comVirgula(antes.estoque)} para ${comVirgula(depois.estoque)}`,
        ncm && `NCM ${ncm}`,
        mudar.nome && `nome ${mudar.nome}`,
        categoria && `categoria ${categoria}`,
        custo !== undefined && `custo ${reaisDaVoz(custo)}`,
      ].filter(Boolean);
      // Both prices are listed even when they are equal. The cost is added only if it was given.
      return {
        texto: `Pronto, ${nome}: ${mudou.join(', ') || 'salvo'}.`,
        valores: [antes.preco, depois.preco, ...(custo === undefined ? [] : [custo])],
      };
    },
  );

/**
 * The name in the answer is the one that the page returned, not the one that was asked for.
 */
export const cadastrarCliente = (
  { nome, telefone }: Acao<'cadastrar_cliente'>,
  { programa }: ComPrograma,
): Promise<ActionOutcome> =>
  contar<{ nome: string }>(
    mudarNoCaixa(programa, jsDeCadastrarCliente(nome, telefone)),
    'Não consegui cadastrar o cliente.',
    ({ nome }) => ({ texto: `Cadastrei ${nome} nos clientes.` }),
  );
