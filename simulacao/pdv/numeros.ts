/*
 * Turns the book's sales, cash movements, tabs and customers into the figures on the screens, and
 * takes in new movements, tab contents and customers. Figures are read through `lendo`, which adds
 * the owner's restriction to the sign-in check of `dentro`; writes pass through `dentro` alone.
 * Totals are worked out again from `dados` on each request. Writes go through `livro.mudar`, and
 * handlers that answer with the result read it back from the same `dados`, so they rely on that
 * object being updated in place.
 */
import { Recusa } from '../fabricante/recusa.ts';
import { type Rotas, textoSeVier } from '../fabricante/rotas.ts';
import type { Dentro } from './entrada.ts';
import type { LivroAberto, Venda } from './livro.ts';
import { totalDe } from './valores.ts';

/**
 * In ms and fixed at 24 hours, while a local day with a clock change lasts 23 or 25; the rounding
 * in `diasAte` absorbs that hour.
 */
const DIA = 24 * 60 * 60 * 1000;
const POUCOS = 5;

/** The days that a period looks at: how many, and how long ago they ended. */
const PERIODOS: Record<string, { dias: number; ate: number }> = {
  hoje: { dias: 1, ate: 0 },
  ontem: { dias: 1, ate: 1 },
  semana: { dias: 7, ate: 0 },
  mes: { dias: 30, ate: 0 },
};

/**
 * Rounds to cents after adding, so 0.1 and 0.2 give 0.3 rather than 0.30000000000000004. An empty
 * list gives 0.
 */
const soma = (valores: readonly number[]): number =>
  Math.round(valores.reduce((total, valor) => total + valor, 0) * 100) / 100;

/**
 * The keys keep the order in which they first appear, and sorting is stable, so products with
 * equal quantities stay in that order in `mais_vendidos`.
 */
function somarPor<T>(lista: readonly T[], chave: (um: T) => string, valor: (um: T) => number) {
  const somas = new Map<string, number>();
  for (const um of lista) somas.set(chave(um), soma([somas.get(chave(um)) ?? 0, valor(um)]));
  return somas;
}

/** By the calendar: negative once the day is over. */
const diasAte = (dia: string): number =>
  Math.round((new Date(`${dia}T00:00`).getTime() - new Date().setHours(0, 0, 0, 0)) / DIA);

/** What the point of sale's own screens show of money, tabs and customers. */
export function rotasDosNumeros({ livro, dentro }: { livro: LivroAberto; dentro: Dentro }): Rotas {
  const { dados } = livro;
  /** For the eyes of those whom the owner lets see it. */
  const lendo = (ler: (url: URL) => object) =>
    dentro((_, url) => {
      // Looked up on each request, so a change to `reservado` counts at once. The entries are
      // matched against the whole path, without the query.
      if (dados.reservado.includes(url.pathname)) throw new Recusa(403, 'só o dono da loja vê isso');
      return ler(url);
    });

  const vendasDe = ({ dias, ate }: { dias: number; ate: number }): Venda[] => {
    // Hour 24 is the coming local midnight, which keeps today inside the window. With `ontem`, one
    // day is taken off: the window ends at last midnight, which is itself excluded, and starts a
    // day earlier.
    const fim = new Date().setHours(24, 0, 0, 0) - ate * DIA;
    return dados.vendas.filter(({ quando }) => quando < fim && quando >= fim - dias * DIA);
  };

  return {
    'GET /api/estatisticas': lendo((url) => {
      // Without the parameter the period is today; an unknown name is refused instead of falling
      // back.
      const periodo = PERIODOS[url.searchParams.get('periodo') ?? 'hoje'];
      if (!periodo) throw new Recusa(422, 'esse período não existe');
      const vendas = vendasDe(periodo);
      const total = soma(vendas.map((venda) => venda.total));
      // The window of equal length just before this one: `semana` goes from 7 days ending 0 days
      // ago to 7 days ending 7 days ago, so no sale counts in both.
      const antes = soma(
        vendasDe({ ...periodo, ate: periodo.ate + periodo.dias }).map((venda) => venda.total),
      );
      const itens = vendas.flatMap((venda) => venda.itens);
      const quantos = somarPor(
        itens,
        ({ nome }) => nome,
        ({ quantidade }) => quantidade,
      );
      const valores = somarPor(
        itens,
        ({ nome }) => nome,
        (item) => totalDe([item]),
      );
      // The average is 0 without sales, and the variation is null when the earlier window took
      // nothing, which avoids dividing by zero. With 110 now and 90 before, 0.2222 becomes 222 and
      // then 22.2 percent.
      return {
        stats: {
          total_geral: total,
          total_vendas: vendas.length,
          media: vendas.length > 0 ? soma([total / vendas.length]) : 0,
          variacao_pct: antes > 0 ? Math.round((total / antes - 1) * 1000) / 10 : null,
          metodos: Object.fromEntries(
            somarPor(
              vendas,
              ({ forma }) => forma,
              (venda) => venda.total,
            ),
          ),
          mais_vendidos: [...quantos]
            .map(([nome, qtd]) => ({ nome, qtd, total: valores.get(nome) ?? 0 }))
            .sort((a, b) => b.qtd - a.qtd)
            .slice(0, 10),
          estoque_baixo: dados.produtos
            .filter(({ estoque }) => estoque <= POUCOS)
            .map(({ nome, estoque }) => ({ nome, estoque })),
        },
      };
    }),

    'GET /api/caixa/resumo': lendo(() => {
      const vendas = vendasDe({ dias: 1, ate: 0 });
      const emDinheiro = vendas.filter(({ forma }) => forma === 'Dinheiro').map(({ total }) => total);
      const movidos = (qual: string) =>
        soma(dados.movimentos.filter(({ tipo }) => tipo === qual).map(({ valor }) => valor));
      const [total_sangrias, total_suprimentos] = [movidos('sangria'), movidos('suprimento')];
      // Only cash sales count towards the drawer. Withdrawals are stored as positive amounts and
      // get their minus sign here: 100 at opening, 50 in cash, 20 put in and 30 taken out leave
      // 140.
      return {
        valor_abertura: dados.abertura,
        total_vendas: vendas.length,
        total_geral: soma(vendas.map(({ total }) => total)),
        total_sangrias,
        total_suprimentos,
        esperado_em_caixa: soma([dados.abertura, ...emDinheiro, total_suprimentos, -total_sangrias]),
      };
    }),
    'POST /api/caixa/movimento': dentro((corpo) => {
      const { tipo } = corpo;
      const valor = Number(corpo.valor);
      if (!dados.aberto) throw new Recusa(409, 'o caixa está fechado');
      if (tipo !== 'sangria' && tipo !== 'suprimento') throw new Recusa(422, 'sangria ou suprimento?');
      // Written as a negation so that NaN, from a missing or unreadable amount, is refused along
      // with zero and negatives.
      if (!(valor > 0)) throw new Recusa(422, 'diga o valor');
      const motivo = textoSeVier(corpo, 'motivo') ?? '';
      livro.mudar({ movimentos: [...dados.movimentos, { quando: Date.now(), tipo, valor, motivo }] });
      return {};
    }),

    'GET /api/comandas': lendo(() => {
      const comandas = dados.comandas.map(({ codigo, nome, itens }) => ({
        codigo_cartao: codigo,
        nome,
        total: totalDe(itens),
        itens: itens.length,
      }));
      return { comandas, total_geral: soma(comandas.map(({ total }) => total)) };
    }),
    'POST /api/comandas/guardar': dentro(({ codigo, itens }) => {
      const comanda = dados.comandas.find((uma) => uma.codigo === codigo);
      if (!comanda || !Array.isArray(itens)) throw new Recusa(404, 'essa comanda já foi fechada');
      // Picks the stored fields one by one, so the `total` that the page sends with each line is
      // dropped; totals are derived from quantity and price by `totalDe`.
      const lancados = itens.map(({ codigo, nome, quantidade, preco_unitario }) => ({
        codigo,
        nome,
        quantidade,
        preco_unitario,
      }));
      livro.mudar({
        comandas: dados.comandas.map((uma) => (uma === comanda ? { ...uma, itens: lancados } : uma)),
      });
      return { comandas: dados.comandas };
    }),

    'GET /api/clientes': lendo(() => ({
      clientes: dados.clientes.map(({ vencimento, ...cliente }) => ({
        ...cliente,
        ...(vencimento && { dias_para_vencer: diasAte(vencimento) }),
        dependentes: dados.clientes.filter(({ titular }) => titular === cliente.nome).length,
      })),
    })),
    'POST /api/clientes': dentro((corpo) => {
      const nome = textoSeVier(corpo, 'nome')?.trim() ?? '';
      if (!nome) throw new Recusa(422, 'o cliente precisa de nome');
      const telefone = textoSeVier(corpo, 'telefone') ?? '';
      const email = textoSeVier(corpo, 'email') ?? '';
      livro.mudar({ clientes: [...dados.clientes, { nome, telefone, email, divida: 0 }] });
      return { clientes: dados.clientes };
    }),
  };
}
