/*
 * Serves the counter page: it reports the till's state, opens and closes the day, saves products,
 * sends bills and records sales. Most handlers pass through dentro, which demands a session; the
 * two about busy pages do not. State lives in two places: the book, changed through livro.mudar,
 * and an in-memory set of pages that have a cart, which a restart empties. A sale is checked in
 * full before its single mudar call, so a refused one changes nothing.
 */
import { Recusa } from '../fabricante/recusa.ts';
import { type Rotas, textoSeVier } from '../fabricante/rotas.ts';
import { textoDaConta } from './atendimento.ts';
import type { Dentro } from './entrada.ts';
import type { Item, LivroAberto } from './livro.ts';
import { lerProduto } from './produtos.ts';
import { totalDe } from './valores.ts';
import type { criarWhatsapp } from './whatsapp.ts';

interface Opcoes {
  livro: LivroAberto;
  dentro: Dentro;
  saiuVersaoNova(): Promise<boolean>;
  whatsapp: ReturnType<typeof criarWhatsapp>;
}

/**
 * A sale's metodo must equal one of these exactly, accents included. The sale route tests 'Fiado'
 * again by its text, so both must change together.
 */
const FORMAS = ['Dinheiro', 'PIX', 'Cartão', 'Débito', 'Fiado'];

/** What the point of sale's own page asks of it, signed in by its cookie. */
export function rotasDoBalcao({ livro, dentro, saiuVersaoNova, whatsapp }: Opcoes): Rotas {
  const { dados } = livro;
  /** Pages with something in the cart, by the number that each gives itself. */
  const vendendo = new Set<string>();
  const resumo = () => {
    // The day is the calendar day in this machine's time zone, so the summary starts again from
    // zero at midnight.
    const hoje = new Date().toDateString();
    const vendas = dados.vendas.filter(({ quando }) => new Date(quando).toDateString() === hoje);
    return {
      aberto: dados.aberto,
      vendas: vendas.length,
      total: vendas.reduce((soma, { total }) => soma + total, 0),
    };
  };

  return {
    /** Other programs ask this before they close the point of sale. */
    'GET /api/caixa/ocioso': () => ({ ocioso: vendendo.size === 0 }),

    'POST /api/caixa/tela': ({ corpo }) => {
      const tela = textoSeVier(corpo, 'tela') ?? '';
      if (corpo.vendendo === true) vendendo.add(tela);
      else vendendo.delete(tela);
      return { success: true };
    },

    'GET /api/caixa/estado': dentro(() => {
      // Fields are picked one by one so that the rest of the book, such as sessoes, credenciais
      // and the account's password, is not sent to the page.
      const { produtos, pratos, comandas, conta, cadastro } = dados;
      return {
        produtos,
        pratos,
        comandas,
        nome_loja: conta?.nomeDaLoja ?? '',
        cnpj: conta?.cnpj ?? '',
        cnpj_dados: cadastro,
        resumo: resumo(),
      };
    }),
    'GET /api/caixa/versao': dentro(async () => ({ nova: await saiuVersaoNova() })),
    'GET /api/caixa/status': dentro(() => ({ aberto: dados.aberto, usuario_nome: dados.conta?.email ?? '' })),
    'POST /api/caixa/abrir-ou-fechar': dentro(({ aberto, valor_abertura }) => {
      // The negated test also catches a missing amount: Number(undefined) is NaN, which fails
      // every comparison. An amount of 0 passes.
      if (aberto === true && !(Number(valor_abertura) >= 0))
        throw new Recusa(422, 'diga quanto tem de troco na gaveta');
      // Opening starts a fresh list of cash movements; closing leaves abertura and movimentos as
      // they were.
      livro.mudar(
        aberto === true
          ? { aberto: true, abertura: Number(valor_abertura), movimentos: [] }
          : { aberto: false },
      );
      return { resumo: resumo() };
    }),

    'POST /api/produtos': dentro((corpo) => {
      const antigo = dados.produtos.find(({ codigo }) => codigo === corpo.codigo);
      const escrito = lerProduto({ figura: antigo?.figura, ...corpo });
      if (!(escrito.preco > 0)) throw new Recusa(422, 'o produto precisa de preço');
      livro.mudar({
        produtos: antigo
          ? dados.produtos.map((um) => (um === antigo ? escrito : um))
          : [...dados.produtos, escrito],
      });
      return { produtos: dados.produtos };
    }),

    'POST /api/comandas/whatsapp': dentro(async (corpo) => {
      const comanda = dados.comandas.find(({ codigo }) => codigo === corpo.codigo);
      if (!comanda) throw new Recusa(404, 'essa comanda já foi fechada');
      // With || an empty phone from the page also falls back to the one on the tab.
      const telefone = textoSeVier(corpo, 'telefone') || comanda.telefone;
      return whatsapp.enviar(telefone, textoDaConta(comanda));
    }),
    'POST /api/clientes/vitrine': dentro(async (corpo) => ({
      clientes: await whatsapp.clientesDaVitrine(textoSeVier(corpo, 'busca') ?? ''),
    })),

    'POST /api/vendas': dentro((corpo) => {
      const forma = textoSeVier(corpo, 'metodo') ?? '';
      const comanda = dados.comandas.find(({ codigo }) => codigo === corpo.comanda);
      if (!dados.aberto) throw new Recusa(409, 'abra o caixa para vender');
      if (!FORMAS.includes(forma)) throw new Recusa(422, 'escolha como o cliente pagou');
      const avulso = Number(corpo.personalizado) || 0;
      // A positive free amount takes the place of the item list: the sale then has no items and
      // moves no stock.
      const itens = avulso > 0 ? [] : itensDe(corpo.itens);
      const ajuste = (Number(corpo.acrescimo) || 0) - (Number(corpo.desconto) || 0);
      // Rounds to whole cents: 43.8 for two X-salada with a discount of 1.5 gives 42.3.
      const total = Math.round((avulso + totalDe(itens) + ajuste) * 100) / 100;
      const cliente = dados.clientes.find(({ nome }) => nome === corpo.cliente);
      if (forma === 'Fiado' && !cliente) throw new Recusa(422, 'escolha um cliente do cadastro');
      const vendidos = new Map(itens.map(({ codigo, quantidade }) => [codigo, quantidade]));
      // One call saves sale, tab, debt and stock together, so a crash cannot leave the sale
      // recorded with its tab still open. Credit is charged to the buyer's titular if there is
      // one: a purchase of 10 on an account that owes 48.5 makes 58.5, and the buyer's own debt
      // stays the same.
      livro.mudar({
        vendas: [...dados.vendas, { quando: Date.now(), forma, total, itens }],
        comandas: dados.comandas.filter((uma) => uma !== comanda),
        clientes: dados.clientes.map((um) =>
          forma === 'Fiado' && um.nome === (cliente?.titular ?? cliente?.nome)
            ? { ...um, divida: um.divida + total }
            : um,
        ),
        produtos: dados.produtos.map((um) => ({
          ...um,
          estoque: um.estoque - (vendidos.get(um.codigo) ?? 0),
        })),
      });
      return { total, resumo: resumo() };
    }),
  };

  /** Names and prices are the till's own, whatever the page says. */
  function itensDe(lista: unknown): Item[] {
    // A code that the till does not know, or a quantity that is not above zero, drops out
    // silently. Fractions are accepted, which goods sold by weight need.
    const itens = (Array.isArray(lista) ? lista : []).flatMap(({ codigo, quantidade }) => {
      const produto = dados.produtos.find((um) => um.codigo === codigo);
      return produto && Number(quantidade) > 0
        ? [
            {
              codigo: produto.codigo,
              nome: produto.nome,
              quantidade: Number(quantidade),
              preco_unitario: produto.preco,
            },
          ]
        : [];
    });
    if (itens.length === 0) throw new Recusa(422, 'a venda está vazia');
    return itens;
  }
}
