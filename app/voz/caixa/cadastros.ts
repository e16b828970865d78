/*
 * Builds the scripts that register or change a product and register a customer, sent to the till's
 * server from inside its page. Names, codes and numbers are put in order before the script is
 * built; within the page the script reads the current register, refuses or sends, and answers with
 * what it sent. All of them take the same browser lock, so one reads only after the one before has
 * finished. A refusal comes back as ok: false with a motivo to be spoken.
 */
import { paraAPaginaCom } from '../../base/naPagina.ts';
import type { MudancasDoProduto, ProdutoNovo } from '../maos/tipos.ts';
import { noCaixaDaLoja } from './noCaixaDaLoja.ts';
import type { EstadoDaPagina, ProdutoNaPagina } from './pagina.ts';

declare const state: EstadoDaPagina;
declare const carregarClientes: unknown;
declare const corpoDoProduto: (produto: ProdutoNaPagina, mudancas: object) => object;

/**
 * The voice stops waiting for a slow till, and what it asks for next would read the products before the first change
 * has reached them. The page keeps the order.
 */
const umDeCadaVez = (roteiro: string): string => `navigator.locks.request('cadastros', () => ${roteiro})`;

/** Storing a product under a code that is taken overwrites the other one, so that is refused. */
export const jsDeCadastrarProduto = ({
  nome,
  preco,
  custo = 0,
  estoque = 0,
  ncm = '',
  codigo = '',
  categoria = '',
  porPeso = false,
  unidade = '',
}: Omit<ProdutoNovo, 'porPeso'> & { porPeso?: boolean; unidade?: string }): string =>
  umDeCadaVez(
    paraAPaginaCom(
      noCaixaDaLoja,
      async ({ estoqueDe, lerProdutosDeNovo, mandar, mostrarProdutos }, dito, codigoDito) => {
        if (typeof state === 'undefined')
          return { ok: false, motivo: 'O caixa não está aberto neste aparelho.' };
        // Another computer may have taken the code since the page loaded, so the products are read
        // before it is looked up.
        await lerProdutosDeNovo();
        // Codes are compared as text, so a number 109 and "109" are the same.
        const deQuem = (codigo: string) => state.produtos?.find((um) => String(um.codigo) === codigo);
        const dono = codigoDito && deQuem(codigoDito);
        if (dono)
          return { ok: false, motivo: `Esse código já é do produto ${dono.nome}. Quer que eu mude esse?` };

        // Barcodes that begin with 2 are for a shop's own use.
        const agora = Date.now();
        // Twenty candidates of 12 digits: a 2 and the last eleven digits of the clock in
        // milliseconds, each one higher than the one before. At 1700000012345 the first is
        // 200000012345.
        const daLoja = Array.from({ length: 20 }, (_, i) => `2${String(agora + i).slice(-11)}`);
        // A code that was given wins; without one the first candidate that no product has is
        // taken.
        const codigo = codigoDito || daLoja.find((um) => !deQuem(um));
        // Goods sold by weight may have a fraction in stock: 2.5 stays 2.5.
        const estoque = estoqueDe(dito.estoque, dito.vendido_por_peso);
        // dito is spread first so that the adjusted stock replaces the one it carries.
        const corpo = {
          ...dito,
          codigo,
          estoque,
          imagem_url: '',
          cfop: '5102',
          csosn: '102',
          autoatendimento: false,
          tipo: 'produto',
          codigos_extras: [],
          unidades_por_caixa: null,
          acrescimo_cartao: 0,
          solto_de: '',
          solto_por_pacote: 0,
        };
        // mandar gives the reason of a refusal, and nothing when the till accepted.
        const recusa = await mandar('/api/produtos', corpo, 'O caixa não aceitou o cadastro.');
        if (recusa) return { ok: false, motivo: recusa };
        await mostrarProdutos();
        const { nome, preco, ncm } = dito;
        return { ok: true, codigo, nome, preco, estoque, ncm };
      },
      {
        nome: nome.toUpperCase(),
        preco: preco || 0,
        custo: custo || 0,
        estoque: estoque || 0,
        categoria: categoria || 'Geral',
        ncm: ncm.replace(/\D/g, ''),
        unidade: porPeso ? 'KG' : unidade || 'UN',
        vendido_por_peso: porPeso,
      },
      codigo.replace(/\D/g, ''),
    ),
  );

/** `somarEstoque`: what arrived, on top of what there is. */
export const jsDeEditarProduto = (
  codigo: string,
  {
    preco,
    custo,
    estoque,
    somarEstoque,
    ncm,
    nome,
    categoria,
  }: MudancasDoProduto & { somarEstoque?: number },
): string =>
  umDeCadaVez(
    paraAPaginaCom(
      noCaixaDaLoja,
      async ({ numero, estoqueDe, lerProdutosDeNovo, mandar, mostrarProdutos }, codigo, ditas, chegou) => {
        const naoDa = (motivo: string) => ({ ok: false, motivo });
        if (typeof state === 'undefined') return naoDa('O caixa não está aberto neste aparelho.');
        // The body below is made from the product as the page has it. Without reading again, a new
        // price could carry an old stock along: 48 on the page would undo the three sold elsewhere
        // that left 45.
        await lerProdutosDeNovo();
        const produto = state.produtos?.find((um) => String(um.codigo) === codigo);
        if (!produto) return naoDa('Não achei esse produto no cadastro.');
        if (typeof corpoDoProduto !== 'function')
          return naoDa('Este caixa não deixa mudar o produto por aqui. Atualize o caixa.');

        const antes = { preco: numero(produto.preco), estoque: numero(produto.estoque) };
        // What arrived is added to the stock just read and wins over a stock said outright: 45
        // with 24 arrived is 69, whatever estoque says. With neither given this is undefined, and
        // the stock stays out of the changes.
        const estoque = chegou === null ? ditas.estoque : antes.estoque + chegou;
        const mudancas = {
          ...ditas,
          ...(estoque !== undefined && { estoque: estoqueDe(estoque, Boolean(produto.vendido_por_peso)) }),
        };
        const corpo = corpoDoProduto(produto, mudancas);
        // The code stays the same, so storing replaces the product instead of adding another.
        const recusa = await mandar('/api/produtos', corpo, 'O caixa não aceitou a mudança.');
        if (recusa) return naoDa(recusa);
        await mostrarProdutos();
        return {
          ok: true,
          nome: mudancas.nome ?? produto.nome,
          antes,
          depois: { preco: mudancas.preco ?? antes.preco, estoque: mudancas.estoque ?? antes.estoque },
        };
      },
      codigo,
      { preco, custo, estoque, ncm: ncm?.replace(/\D/g, ''), nome: nome?.toUpperCase(), categoria },
      somarEstoque ?? null,
    ),
  );

/**
 * Refuses a name that the register already has; the telephone is not compared.
 */
export const jsDeCadastrarCliente = (nome: string, telefone = ''): string =>
  umDeCadaVez(
    paraAPaginaCom(
      noCaixaDaLoja,
      async ({ mandar, semFalhar }, nome, telefone) => {
        const naoDa = (motivo: string) => ({ ok: false, motivo });
        // The name comes trimmed, so a single letter with spaces around it is refused as well.
        if (nome.length < 2) return naoDa('Qual o nome do cliente?');
        // NFD parts a letter from its accent, which can then be dropped: "Zé do Gás" and "ze do
        // gas" become the same text.
        const simples = (texto: unknown) =>
          String(texto ?? '')
            .normalize('NFD')
            .replace(/[\u0300-\u036f]/g, '')
            .toLowerCase()
            .trim();
        const lidos = await fetch('/api/clientes', { credentials: 'same-origin' })
          .then((resposta) => resposta.json())
          .catch(() => null);
        // The list may come bare or under clientes; Object() keeps a null from throwing here.
        const clientes: unknown = Array.isArray(lidos) ? lidos : Object(lidos).clientes;
        const mesmo = (Array.isArray(clientes) ? clientes : []).find(
          (um) => simples(Object(um).nome) === simples(nome),
        );
        if (mesmo) return naoDa(`Já tem um cliente ${mesmo.nome} no cadastro.`);

        const recusa = await mandar(
          '/api/clientes',
          { nome, telefone, email: '' },
          'O caixa não aceitou o cliente.',
        );
        if (recusa) return naoDa(recusa);
        // Not awaited: the customer is already stored, and the answer does not depend on the
        // page's list.
        semFalhar(typeof carregarClientes === 'undefined' ? null : carregarClientes);
        return { ok: true, nome };
      },
      nome.trim(),
      telefone.replace(/\D/g, ''),
    ),
  );
