import { emReais, valorDe } from '../../base/reais.ts';
import { numeroDe, textoDe } from '../../base/valores.ts';
import { tituloDoPagamento } from './fechamentoDoPedido.ts';
import { padraoDaResposta } from './respostas.ts';
import type { ClosingRecord, PlacedOrder } from './tipos.ts';

/** The number that people use for an order; empty when the server gave none. */
export const numeroDoPedido = ({ numero_exibicao, numero }: PlacedOrder): string =>
  textoDe(numero_exibicao).trim() || textoDe(numero).trim();

/** `abertura` is the shop's own first sentence; all that follows comes from the order. */
export function textoDoPedidoFeito(
  pedido: PlacedOrder,
  fechamento: ClosingRecord,
  abertura: string | null = null,
): string {
  const { entrega, endereco, latitude, pagamento } = fechamento;
  const numero = numeroDoPedido(pedido);
  const linhas = [abertura?.trim() || padraoDaResposta('pedido_feito')];
  if (numero) linhas.push(`Pedido *${numero}*`);
  // A success without a readable answer has no total, and "R$ 0,00" would be a promise.
  if (Number.isFinite(numeroDe(pedido.total_price))) {
    const detalhes = detalhesDoTotal(pedido).join(' e ');
    linhas.push(`Total: *${emReais(pedido.total_price)}*${detalhes && ` (já com ${detalhes})`}`);
  }
  if (entrega === 'pickup') linhas.push('Você retira no balcão 🏪');
  else if (endereco) linhas.push(`Entrega em: ${endereco}`);
  else if (latitude !== null) linhas.push('Entrega no lugar que você mandou 📍');

  const semCodigo = pagamento === 'pix' && !codigoDoPix(pedido);
  const titulo = semCodigo ? 'PIX' : pagamento && tituloDoPagamento(pagamento, entrega);
  if (titulo) linhas.push(`Pagamento: ${titulo.toLowerCase()}`);
  linhas.push('');
  if (semCodigo) linhas.push('Falta só o pagamento: alguém da loja já te manda o PIX 🙂');
  else if (pagamento === 'pix') {
    // The server holds a PIX order until it is paid: nobody in the shop knows of it yet.
    linhas.push(
      'Falta só o pagamento: mando o código do PIX aqui embaixo 👇',
      'Assim que ele cair, a loja começa a preparar e eu te aviso 🙂',
    );
  } else linhas.push('A loja já foi avisada. Te aviso aqui quando ela aceitar 🙂');
  return linhas.join('\n');
}

/** Each text is a message of its own; null when the order has no PIX code. */
export function textosDoPix(pedido: PlacedOrder): string[] | null {
  const codigo = codigoDoPix(pedido);
  if (!codigo) return null;
  return [
    'Para pagar, é só copiar o código abaixo e colar no *PIX copia e cola* do seu banco 👇',
    // Copying a WhatsApp message copies all of it, and a bank refuses a code with anything around it.
    codigo,
    ...(quemVeOPix(pedido) === 'loja'
      ? [
          'Depois de pagar, me avisa aqui 🙂 Esse código cai direto na conta da loja, então é ela que confere e começa a preparar — pode levar alguns minutinhos.',
        ]
      : []),
  ];
}

/** The server hears of a payment by itself, but for what goes straight to the shop's own key. */
export const quemVeOPix = (pedido: PlacedOrder): 'servidor' | 'loja' | null =>
  codigoDoPix(pedido) === '' ? null : pedido.pix_pela_chave_da_loja === true ? 'loja' : 'servidor';

const codigoDoPix = ({ qr_code }: PlacedOrder): string => textoDe(qr_code).trim();

function detalhesDoTotal(pedido: PlacedOrder): string[] {
  const desconto = valorDe(pedido.desconto);
  const entrega = valorDe(pedido.delivery_fee);
  const taxa = valorDe(pedido.taxa_servico);
  const cupom = textoDe(pedido.cupom_codigo).trim();
  const detalhes: string[] = [];
  if (desconto > 0) {
    detalhes.push(
      `${cupom ? `desconto do cupom ${cupom}` : 'desconto de primeira compra'} −${emReais(desconto)}`,
    );
  }
  if (pedido.frete_gratis === true) detalhes.push('entrega grátis');
  else if (entrega > 0) detalhes.push(`entrega ${emReais(entrega)}`);
  if (taxa > 0) detalhes.push(`taxa de serviço da plataforma ${emReais(taxa)}`);
  return detalhes;
}
