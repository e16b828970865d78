/*
 * Answers the robot's requests with handlers wrapped by comLoja, so each runs only for a store of
 * the signed-in account. A new order passes through lerPedido, which checks what the shop accepts,
 * prices the items with lerItens and applies the minimum; for PIX, cobrar then makes the code, and
 * only after that is the order stored. Adding to an order reuses lerItens and cobrar. A refusal is
 * thrown as Recusa before orders change. Amounts are kept in centavos and divided by 100 on the
 * way out.
 */
import type { Donos } from './donos.ts';
import { fichaDoPedido } from './ficha.ts';
import { type Loja, produtosAVenda, TAXA_DE_ENTREGA } from './lojas.ts';
import type { DadosDoPedido, Item, Pedidos } from './pedidos.ts';
import { codigoDoPix } from './pix.ts';
import { Recusa } from './recusa.ts';
import { type Corpo, type Rotas, texto, textoSeVier } from './rotas.ts';
import { dinheiro, total } from './valores.ts';

interface Dados {
  donos: Donos;
  pedidos: Pedidos;
  enderecoDaLoja(loja: Loja): string;
}

/**
 * What the robot in a shop's WhatsApp asks: what there is, what the shop accepts, and orders. It names goods and
 * quantities; prices, fees and refusals are the server's.
 */
export function rotasDaConversa({ donos: { comLoja }, pedidos, enderecoDaLoja }: Dados): Rotas {
  return {
    'GET /api/stores/:loja/catalogo-para-o-robo': comLoja((loja) => ({
      link: enderecoDaLoja(loja),
      produtos: produtosAVenda(loja).map(
        ({ id, nome, preco, categoria, apelidos, emPromocao, esgotado }) => ({
          id,
          nome,
          preco: preco / 100,
          categoria,
          apelidos: apelidos ?? '',
          em_promocao: emPromocao ?? false,
          esgotado: esgotado ?? false,
        }),
      ),
      com_escolha: produtosAVenda(loja)
        .filter(({ comEscolha }) => comEscolha)
        .map(({ id }) => id),
    })),

    'POST /api/stores/:loja/termo-nao-encontrado': comLoja((loja, { corpo }) => {
      const produto = textoSeVier(corpo, 'produto_id') ?? '';
      loja.termos.push({ termo: texto(corpo, 'termo', 'qual termo?'), produto });
      return { ok: true };
    }),

    'GET /api/stores/:loja/pode-pedir-pelo-whatsapp': comLoja(({ atende, pratos }) => ({
      entrega: atende.entrega,
      retirada: atende.retirada,
      maquininha: atende.maquininha,
      pagamento_online: true,
      cardapio_publicado: pratos.length > 0,
      taxa_do_cliente: 0,
      pedido_minimo: atende.minimo / 100,
    })),

    'POST /api/stores/:loja/pedido-do-whatsapp': comLoja((loja, { corpo }) => {
      const dados = lerPedido(loja, corpo);
      // Charged before the order is stored, so a failed charge leaves no order behind. Other
      // payments spread an empty object and the order gets no pix.
      const cobranca = corpo.payment_method === 'pix' ? cobrar(loja, dados) : {};
      const pedido = pedidos.novo(loja.id, { ...dados, ...cobranca });
      return Response.json(fichaDoPedido(pedido), { status: 201 });
    }),

    'POST /api/stores/:loja/pedidos/:pedido/somar-do-whatsapp': comLoja((loja, { corpo, partes }) => {
      const pedido = pedidos.achar(loja.id, partes.pedido ?? '');
      // Goods can join only while the order is new or accepted. One marked as paid is closed too,
      // since its payment covered the old total.
      const anda = pedido.situacao === 'novo' || pedido.situacao === 'aceito';
      if (!anda || pedido.pagamento.includes('já pago')) {
        throw new Recusa(409, 'esse pedido já saiu ou foi encerrado');
      }
      const itens = lerItens(loja, corpo);
      // A PIX order needs a new code for the whole sum, not for the difference: 44,90 plus 10,00
      // gives a code of 54,90.
      const { pix } = pedido.pix ? cobrar(loja, { ...pedido, itens: [...pedido.itens, ...itens] }) : {};
      return fichaDoPedido(pedidos.somar(loja.id, pedido.id, itens, pix));
    }),
  };
}

function lerPedido(loja: Loja, corpo: Corpo): DadosDoPedido {
  const { atende } = loja;
  if (!atende.aberta) throw new Recusa(409, 'store is offline');
  // Anything but 'delivery' counts as pickup.
  const entrega = corpo.delivery_type === 'delivery';
  if (entrega && !atende.entrega) throw new Recusa(409, 'a loja não está entregando hoje');
  if (!entrega && !atende.retirada) throw new Recusa(409, 'a loja está sem retirada no balcão hoje');
  // A blank address trims to nothing and falls through to the map position, hence || and not ??.
  const endereco = textoSeVier(corpo, 'delivery_address')?.trim() || noMapa(corpo);
  if (entrega && !endereco) throw new Recusa(400, 'falta o endereço da entrega');

  const itens = lerItens(loja, corpo);
  // The delivery fee is left out, so it cannot help to reach the minimum. With a minimum of 2000
  // and two items at 500, falta is 1000 and the order is refused; exactly 2000 passes.
  const falta = atende.minimo - total({ itens, entrega: null });
  if (falta > 0) {
    throw new Recusa(409, `A loja atende a partir de ${dinheiro(atende.minimo)}: faltam ${dinheiro(falta)}.`);
  }
  return {
    cliente: textoSeVier(corpo, 'nome') || 'Cliente do WhatsApp',
    telefone: texto(corpo, 'telefone', 'falta o telefone do cliente'),
    entrega: entrega ? { endereco, taxa: TAXA_DE_ENTREGA } : null,
    pagamento: formaDePagar(loja, corpo, entrega),
    itens,
    observacao: textoSeVier(corpo, 'notes') ?? '',
    pelaConversa: true,
  };
}

/**
 * Both must be numbers; testing the type rather than truthiness keeps a coordinate of 0 valid.
 */
const noMapa = ({ latitude, longitude }: Corpo): string =>
  typeof latitude === 'number' && typeof longitude === 'number'
    ? `No mapa: ${latitude.toFixed(5)}, ${longitude.toFixed(5)}`
    : '';

function formaDePagar({ atende }: Loja, { payment_method: forma }: Corpo, entrega: boolean): string {
  if (forma === 'cash') return entrega ? 'Dinheiro na entrega' : 'Dinheiro no balcão';
  // The shop's card machine setting matters only for deliveries; at the counter a card is accepted
  // either way.
  if (forma === 'cartao_na_entrega' && (atende.maquininha || !entrega)) return 'Cartão na maquininha';
  if (forma === 'pix') return 'PIX';
  throw new Recusa(409, 'a loja não aceita essa forma de pagamento');
}

/** By the id of a product or the code of a dish. What the robot cannot sell is refused, whatever it believed. */
function lerItens(loja: Loja, { itens }: Corpo): Item[] {
  if (!Array.isArray(itens) || itens.length === 0) throw new Recusa(400, 'o pedido está vazio');
  // The first bad item throws, so an order is taken whole or not at all.
  return itens.map((item) => {
    // Spreading turns a null or a number in the list into an empty object, which then fails the
    // quantity check instead of crashing here.
    const { produto: id, codigo, quantidade }: Corpo = { ...item };
    // A quantity sent as the text "2" is refused, as are 0 and 100.
    if (typeof quantidade !== 'number' || !(quantidade >= 1 && quantidade < 100)) {
      throw new Recusa(422, 'quantos de cada?');
    }
    // Searched only among what this shop has on sale, so another store's id is simply not found. A
    // product wins over a dish when both match.
    const produto = produtosAVenda(loja).find((um) => um.id === id);
    const achado = produto ?? loja.pratos.find((um) => um.codigo === codigo);
    if (!achado) throw new Recusa(409, 'um dos itens do pedido não está mais à venda na loja');
    const { nome, preco, esgotado } = achado;
    if (esgotado) throw new Recusa(409, `insufficient stock for product ${nome}`);
    if (produto?.comEscolha) throw new Recusa(409, `${nome}: escolha o tamanho no site da loja`);
    // Name and price come from the shop's own record; whatever else the item carried is dropped.
    return { quantidade, nome, preco };
  });
}

/** Shops without an online payment of their own are paid into their PIX key, which the server cannot watch. */
function cobrar({ nome, mercadopago }: Loja, dados: DadosDoPedido): Required<Pick<DadosDoPedido, 'pix'>> {
  if (mercadopago.token === TOKEN_VENCIDO) {
    throw new Recusa(502, 'não consegui gerar a cobrança PIX (token vencido)');
  }
  // Each charge starts from a new random id, and the total includes the delivery fee when there is
  // one.
  const codigo = codigoDoPix(crypto.randomUUID(), total(dados), nome);
  return { pix: { codigo, daLoja: mercadopago.token === '' } };
}

/** The payment account refuses a store with this token. */
export const TOKEN_VENCIDO = 'APP_USR-vencido';
