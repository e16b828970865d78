/*
 * Answers for one phone number which orders it has in a store, all or only those awaiting
 * delivery, and adds a location to such an order. Numbers are compared after `nacional` has been
 * applied to both sides. Reading goes through `pedidos.ler`, so orders held back until their PIX
 * is paid are not listed.
 */
import { nacional } from './clientes.ts';
import type { Donos } from './donos.ts';
import { fichaDoPedido } from './ficha.ts';
import type { Pedido, Pedidos } from './pedidos.ts';
import { Recusa } from './recusa.ts';
import type { Rotas } from './rotas.ts';

/**
 * Matched against the start of the payment text: "Dinheiro na retirada" gives `cash`, "PIX (já
 * pago)" gives `pix`, and a text that fits none gives null.
 */
const FORMAS: [RegExp, string][] = [
  [/^dinheiro/i, 'cash'],
  [/^pix/i, 'pix'],
  [/^cartão/i, 'cartao_na_entrega'],
];

/** What somebody who writes to the shop has ordered, and the map pins that she sends for it. */
export function rotasDosPedidosDoNumero({ comLoja }: Donos, pedidos: Pedidos): Rotas {
  const doNumero = (loja: string, url: URL): Pedido[] => {
    const telefone = nacional(url.searchParams.get('telefone') ?? '');
    return pedidos.ler(loja).filter((pedido) => nacional(pedido.telefone) === telefone);
  };

  return {
    'GET /api/stores/:loja/pedidos-do-numero': comLoja(({ id }, { url }) => doNumero(id, url).map(linha)),

    'GET /api/stores/:loja/pedidos-em-aberto-do-whatsapp': comLoja(({ id }, { url }) =>
      doNumero(id, url).filter(esperaEntrega).map(linha),
    ),

    'PUT /api/stores/:loja/pedidos/:pedido/localizacao-do-whatsapp': comLoja(({ id }, { corpo, partes }) => {
      const { latitude, longitude } = corpo;
      if (typeof latitude !== 'number' || typeof longitude !== 'number') throw new Recusa(422, 'onde é?');
      const pedido = pedidos.achar(id, partes.pedido ?? '');
      // `achar` has already refused an unknown order; this refuses pickups and orders that are
      // concluded or declined.
      if (!esperaEntrega(pedido)) throw new Recusa(409, 'esse pedido não espera mais por uma entrega');
      // Five fixed decimals: -23.5 is written as "-23.50000". A later pin replaces the earlier one
      // in the address.
      pedidos.porNoMapa(id, pedido.id, `${latitude.toFixed(5)}, ${longitude.toFixed(5)}`);
      return { endereco_do_mapa: null };
    }),
  };
}

const esperaEntrega = ({ entrega, situacao }: Pedido): boolean =>
  entrega !== null && (situacao === 'novo' || situacao === 'aceito');

function linha(pedido: Pedido) {
  const { numero_exibicao: numero, total_price, ...ficha } = fichaDoPedido(pedido);
  return {
    ...ficha,
    numero,
    total: total_price,
    payment_method: FORMAS.find(([forma]) => forma.test(pedido.pagamento))?.[1] ?? null,
    created_at: new Date(pedido.quando).toISOString(),
    itens: pedido.itens.map(({ quantidade, nome }) => ({ quantidade, nome })),
  };
}
