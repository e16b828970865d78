/*
 * Opens and drops tabs, takes payments on debts, deletes products, and lists or prints sales.
 * Every handler runs behind dentro and reads the same live dados; each change goes through one
 * livro.mudar call. A receipt is found by the exact quando of its sale, which the page learns from
 * the sales list.
 */
import { randomInt } from 'node:crypto';
import { Recusa } from '../fabricante/recusa.ts';
import { type Rotas, textoSeVier } from '../fabricante/rotas.ts';
import type { Dentro } from './entrada.ts';
import { imprimir } from './impressora.ts';
import type { LivroAberto } from './livro.ts';
import { linhasDoCupom } from './valores.ts';

/** Tables that sit down and leave, customers who pay what they owe, and the receipts of today's sales. */
export function rotasDasContas({ livro, dentro }: { livro: LivroAberto; dentro: Dentro }): Rotas {
  const { dados } = livro;
  // filter makes a new array, so the reverse in the sales list does not turn dados.vendas around.
  const deHoje = () =>
    dados.vendas.filter(({ quando }) => new Date(quando).toDateString() === new Date().toDateString());

  return {
    'POST /api/comandas': dentro((corpo) => {
      const nome = textoSeVier(corpo, 'nome')?.trim() ?? '';
      if (!nome) throw new Recusa(422, 'a comanda precisa de nome');
      // The upper bounds are exclusive: 100 to 999, then 1000 to 9999, so neither part begins with
      // a zero.
      const codigo = `TMP-${randomInt(100, 1000)}-${randomInt(1000, 10_000)}`;
      livro.mudar({ comandas: [...dados.comandas, { nome, codigo, telefone: '', itens: [] }] });
      return { codigo };
    }),
    'POST /api/comandas/apagar': dentro(({ codigo }) => {
      livro.mudar({ comandas: dados.comandas.filter((uma) => uma.codigo !== codigo) });
      return {};
    }),

    'POST /api/clientes/pagamento': dentro((corpo) => {
      const cliente = dados.clientes.find(({ nome }) => nome === corpo.nome);
      const valor = Number(corpo.valor);
      if (!cliente) throw new Recusa(404, 'escolha um cliente do cadastro');
      // Refuses zero, negatives, NaN and more than is owed. The check for a missing customer must
      // come first, because this one reads cliente.divida.
      if (!(valor > 0 && valor <= cliente.divida)) throw new Recusa(422, 'o valor passa do que ele deve');
      // In floating point 12 - 11.9 is 0.09999999999999964; rounding to cents stores 0.1.
      const divida = Math.round((cliente.divida - valor) * 100) / 100;
      const motivo = `Pagamento de ${cliente.nome}`;
      livro.mudar({
        clientes: dados.clientes.map((um) => (um === cliente ? { ...um, divida } : um)),
        // What comes in cash is in the drawer when the day is counted.
        movimentos:
          corpo.forma === 'Dinheiro'
            ? [...dados.movimentos, { quando: Date.now(), tipo: 'suprimento', valor, motivo }]
            : dados.movimentos,
      });
      return {};
    }),

    'POST /api/produtos/excluir': dentro(({ codigo }) => {
      livro.mudar({ produtos: dados.produtos.filter((um) => um.codigo !== codigo) });
      return {};
    }),

    'GET /api/vendas': dentro(() => ({ vendas: deHoje().reverse() })),
    'POST /api/vendas/cupom': dentro(({ quando }) => {
      // Today's sales alone are searched, so a sale from yesterday gives 404.
      const venda = deHoje().find((uma) => uma.quando === quando);
      if (!venda) throw new Recusa(404, 'não achei essa venda');
      const impressao = imprimir('Cupom', linhasDoCupom(venda, dados.conta?.nomeDaLoja ?? ''));
      if (!impressao.ok) throw new Recusa(409, impressao.erro);
      return {};
    }),
  };
}
