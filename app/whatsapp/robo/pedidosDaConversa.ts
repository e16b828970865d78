/*
 * Carries a confirmed order, or more items for an earlier one, to the server and turns the outcome
 * into messages for the customer and a note for the shop. Both ways run alike: promise the words
 * for an unknown outcome, call the server, promise the words for the real one, pause, then have
 * `promessas` deliver. The helpers in between return a `Desfecho` and also update the attendant,
 * whose cart must match what the customer is told. At the start of the program the kept promises
 * and carts are given back to the attendant.
 */
import { emReais } from '../../base/reais.ts';
import { numeroDe } from '../../base/valores.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import { comNumero } from '../atendente/juntar.ts';
import type { ReplyPlan } from '../atendente/tipos.ts';
import { avisar } from '../conexao/avisos.ts';
import { novoIdDeMensagem } from '../conexao.ts';
import {
  comCertezaNaoEntrou,
  mandarOPedido,
  motivoDaRecusa,
  somarAoPedido,
} from '../pedido/pedidoDaConversa.ts';
import { textoDoPedidoFeito, textosDoPix } from '../pedido/pedidoFeito.ts';
import type { OrderCallResult, PlacedOrder } from '../pedido/tipos.ts';
import { type Meios, type MensagemDaVez, respirar } from './meios.ts';
import type { Promessa } from './promessas.ts';

/**
 * Orders leave for the maker's server once, whatever becomes of the call: one that broke half-way may have arrived, and
 * a second would send the food twice. What the customer is to read is promised before that, for a program that ends
 * meanwhile, and again when the server has answered. What failed rings in the shop.
 */

type PlanoFechado = ReplyPlan & { acao: 'pedido-fechado' };
type PlanoDeJuntar = ReplyPlan & { acao: 'somar-ao-pedido' };
type Recusa = OrderCallResult & { ok: false };

/** What came of an order, for her and for the shop. */
interface Desfecho extends Partial<Pick<Promessa, 'chamar' | 'pedido' | 'carrinho'>> {
  /**
   * One entry is one message, sent in this order; a PIX code therefore has an entry of its own.
   */
  textos: readonly string[];
  /**
   * For the people in the shop, so it may hold the server's raw error, which the customer's texts
   * leave out.
   */
  recado: string;
}

const PIX_FALHOU =
  'Não consegui gerar o código do PIX agora 😕 O seu pedido NÃO foi feito — pode mandar de novo daqui a pouco, ou escolher outra forma de pagar.';
const CODIGO_VELHO =
  '⚠️ Como o total mudou, o código do PIX de antes *não vale mais* — use este aqui embaixo 👇';
const CODIGO_VELHO_SEM_NOVO =
  '⚠️ Como o total mudou, o código do PIX de antes *não vale mais* — alguém da loja já te manda o novo 🙂';
const CODIGO_EM_DUVIDA =
  '⚠️ Se você ainda não pagou, espere um pouquinho: o código do PIX de antes pode não valer mais.';

const FECHOU_NO_MEIO = 'o programa fechou enquanto o pedido ia para a loja — confira se ele entrou';
const SEM_PIX = 'o pedido entrou, mas sem o código do PIX — mande o PIX para o cliente';

/**
 * Places the order and leaves the customer's answer to the promise. Between the first promise and
 * the server's answer it must be taken as possibly placed, which is why the first one already
 * calls a person.
 */
export async function fecharOPedido(
  meios: Meios,
  mensagem: MensagemDaVez,
  plano: PlanoFechado,
): Promise<void> {
  const { corpo, fechamento, respostas } = plano;
  const { atendente, conta, conexao, promessas, ultimosPedidos } = meios;
  const { telefone } = mensagem;
  const falhou = atendente.dizer('pedido_falhou', mensagem);
  prometer(meios, mensagem, { textos: [falhou], recado: FECHOU_NO_MEIO, chamar: true });
  const resultado = await mandarOPedido(corpo, conta);
  if (resultado.ok) {
    const { pedido } = resultado;
    // Before the first word: whoever asks about it meanwhile must be answered.
    ultimosPedidos.anotar(telefone, pedido);
    atendente.anotarPedidoFeito(telefone, pedido);
    avisar(conexao(), { tipo: 'pedido-do-whatsapp', telefone, pedido });
    // Null, for an order without a code, becomes an empty list, so that it can be spread into the
    // texts and counted.
    const pix = textosDoPix(pedido) ?? [];
    // Lacking a code matters just where she chose PIX; an order paid at the counter has none and
    // needs nobody.
    const semPix = fechamento.pagamento === 'pix' && pix.length === 0;
    const feito = textoDoPedidoFeito(pedido, fechamento, atendente.dizer('pedido_feito', mensagem));
    // The confirmation and the plan's other replies share one message, while the PIX texts stay
    // apart. Passing `pedido` lets a restarted program know the order again.
    prometer(meios, mensagem, {
      textos: [[feito, ...respostas].join('\n\n'), ...pix],
      recado: semPix ? SEM_PIX : naoSoube(pix.length > 0),
      chamar: semPix,
      pedido,
    });
  } else {
    prometer(meios, mensagem, naoEntrou(meios, mensagem, plano, resultado));
  }
  // The outcome is promised before this pause, so a program that ends during it still knows what
  // to say.
  await respirar(meios, 2000, 5000);
  await promessas.cumprir(telefone);
}

/**
 * Sorts a failed call into three. With a reason that she can read, or with a 502, no order exists
 * and the cart is opened again; otherwise the order may exist and the cart stays closed, so that
 * "fechar" cannot send it a second time.
 */
function naoEntrou(
  { atendente }: Meios,
  mensagem: MensagemDaVez,
  { carrinho, corpo }: PlanoFechado,
  { status, erro }: Recusa,
): Desfecho {
  const recusa = motivoDaRecusa(status, erro);
  // The server took the order back when its PIX could not be charged.
  const semPix = status === 502;
  const reaberto = recusa || semPix ? carrinho : [];
  // The cart holds just the items; her wishes travel beside it and would be missing from the next
  // try.
  const notas = corpo.notes ? [corpo.notes] : [];
  if (reaberto.length > 0) atendente.reabrirOPedido(mensagem.telefone, reaberto, { notas });
  // The reason's own full stop is cut before one is added: "A loja atende a partir de R$ 20,00."
  // would otherwise end in two.
  const explicacao =
    recusa &&
    `Não deu para fechar o pedido: ${recusa.replace(/\.$/, '')}. 😕\n\nO seu carrinho continua aqui — é só ajustar e escrever *fechar* de novo.`;
  const texto = explicacao || (semPix ? PIX_FALHOU : atendente.dizer('pedido_falhou', mensagem));
  // A person is called in all three cases. Where no readable reason exists the shop gets the raw
  // error.
  return { textos: [texto], recado: recusa || erro, chamar: true, carrinho: reaberto };
}

/** More for an order that is still in the shop. */
export async function juntarAoPedido(
  meios: Meios,
  mensagem: MensagemDaVez,
  plano: PlanoDeJuntar,
): Promise<void> {
  // The item list goes to the existing order's id. Whether that order had a PIX code is read
  // first, because the first promise already needs it and `juntou` later discards the old code.
  const { atendente, conta, promessas } = meios;
  const { telefone } = mensagem;
  const falhou = atendente.dizer('pedido_falhou', mensagem);
  // Where nobody knows whether the items joined, nobody knows which code counts.
  const tinhaCodigo = textosDoPix(promessas.pedidoDe(telefone) ?? {}) !== null;
  // The same texts serve for a program that ends during the call and for an answer that leaves the
  // outcome open.
  const semNoticia = tinhaCodigo ? [falhou, CODIGO_EM_DUVIDA] : [falhou];
  prometer(meios, mensagem, { textos: semNoticia, recado: FECHOU_NO_MEIO, chamar: true });
  const resultado = await somarAoPedido(plano.pedido.id, plano.corpo, conta);
  // `juntou` or `naoJuntou` runs before the promise is made, so carts and notes are up to date by
  // the time it is stored.
  prometer(
    meios,
    mensagem,
    resultado.ok
      ? juntou(meios, mensagem, plano, resultado.pedido, tinhaCodigo)
      : naoJuntou(meios, mensagem, plano, resultado, semNoticia),
  );
  await respirar(meios, 1500, 3500);
  await promessas.cumprir(telefone);
}

/**
 * Handles items that did join: the changed order replaces the noted one, and the words depend on
 * whether a new PIX code came with it. With a new code she gets a warning and the code; with an
 * old one alone, a warning that a person will send the new one; with neither, nothing about PIX.
 */
function juntou(
  { conexao, promessas, ultimosPedidos }: Meios,
  { telefone }: MensagemDaVez,
  { pedido: anterior, carrinho, notas }: PlanoDeJuntar,
  pedido: PlacedOrder,
  tinhaCodigo: boolean,
): Desfecho {
  ultimosPedidos.anotar(telefone, pedido);
  avisar(conexao(), { tipo: 'pedido-do-whatsapp-somado', telefone, pedido });
  const pediu = notas.join(' · ');
  const juntado = textoDoQueJuntou(pedido, carrinho, comNumero(anterior));
  const texto = pediu ? `${juntado}\n\n📝 *Observação:* ${pediu}. Já avisei a loja.` : juntado;
  // The first PIX text is skipped, since the warning about the old code takes its place in front
  // of the new one.
  const [, codigo] = textosDoPix(pedido) ?? [];
  // Of the one that counted until now nothing may reach her any more.
  promessas.esquecerOCodigo(anterior.id);
  const troca = codigo ? [CODIGO_VELHO, codigo] : tinhaCodigo ? [CODIGO_VELHO_SEM_NOVO] : [];
  // Things that a person must do. A lost code and a wish can both apply, and are then joined with
  // "; " into one note; an empty list means that nobody is called.
  const paraGente = [
    ...(tinhaCodigo && !codigo ? [SEM_PIX] : []),
    // The server takes no wishes with what joins.
    ...(pediu ? [`o cliente juntou itens ao pedido${comNumero(anterior)} e pediu: ${pediu}`] : []),
  ];
  return {
    textos: [texto, ...troca],
    recado: paraGente.join('; ') || naoSoube(codigo !== undefined),
    chamar: paraGente.length > 0,
    pedido,
  };
}

/**
 * Tells three failures apart. A 409 means that the order can no longer be changed, so its items
 * start a new one; a certain failure puts them back in the cart; anything else leaves the cart
 * closed, as the items may have joined.
 */
function naoJuntou(
  { atendente }: Meios,
  { telefone }: MensagemDaVez,
  { pedido: anterior, carrinho, notas }: PlanoDeJuntar,
  recusa: Recusa,
  semNoticia: readonly string[],
): Desfecho {
  const { status, erro } = recusa;
  if (status === 409) {
    const motivo = motivoDaRecusa(status, erro) || 'ele já está a caminho';
    // The attendant may answer with the next question for the new order; it then follows the
    // explanation as a second message.
    const seguinte = atendente.seguirComoPedidoNovo(telefone, carrinho, { notas });
    const texto = `O pedido${comNumero(anterior)} já não dá mais para mexer (${motivo}), então vou fazer um *pedido novo* com isso 🙂`;
    const textos = 'texto' in seguinte ? [texto, seguinte.texto] : [texto];
    return { textos, recado: 'o cliente quer mais itens e o pedido dele já saiu', carrinho };
  }
  // This check has to come before the cart is reopened: with items that may have joined, another
  // "fechar" could add them twice.
  if (!comCertezaNaoEntrou(recusa)) return { textos: semNoticia, recado: erro, chamar: true };
  atendente.reabrirOPedido(telefone, carrinho, { notas });
  const texto =
    'Não consegui juntar agora 😕 O seu carrinho continua aqui — escreva *fechar* para tentar de novo, ou espere que alguém da loja já fala com você.';
  return { textos: [texto], recado: erro, chamar: true, carrinho };
}

function textoDoQueJuntou(pedido: PlacedOrder, carrinho: readonly CartLine[], numero: string): string {
  // A quantity of one is left out: two give "• 2x Coxinha", one gives "• Coxinha".
  const linhas = carrinho.map(
    ({ quantidade, nome }) => `• ${quantidade > 1 ? `${quantidade}x ` : ''}${nome}`,
  );
  // An answer without a readable total drops the line rather than show her a wrong sum; 18 becomes
  // "Novo total: *R$ 18,00*".
  const total = Number.isFinite(numeroDe(pedido.total_price))
    ? `\n\nNovo total: *${emReais(pedido.total_price)}*`
    : '';
  return `Pronto! ✅ Juntei ao seu pedido${numero}:\n${linhas.join('\n')}${total}`;
}

/**
 * For an order that did enter, when nobody has to act: the note says what the customer still
 * lacks, the code or just the confirmation.
 */
const naoSoube = (comPix: boolean): string =>
  comPix
    ? 'o pedido entrou, mas o código do PIX ainda não chegou até o cliente'
    : 'o pedido entrou, mas o cliente ainda não recebeu a confirmação';

/**
 * Fills in what a `Desfecho` leaves out and hands it over. The defaults stand before the spread,
 * so a given `chamar`, `pedido` or `carrinho` wins. Both promises of one order carry the same
 * message id, or her phone number where the message has none.
 */
function prometer(
  { promessas, agora }: Meios,
  { id, telefone }: MensagemDaVez,
  { textos, ...desfecho }: Desfecho,
): void {
  // Message ids are made here and not at the sending, so they are stored along with their texts.
  promessas.fazer({
    mensagem: id ?? telefone,
    telefone,
    desde: agora(),
    falas: textos.map((texto) => ({ id: novoIdDeMensagem(), texto })),
    chamar: false,
    pedido: null,
    carrinho: [],
    ...desfecho,
  });
}

/** At the start of the program the attendant knows again of her order, or of the one that she was putting together. */
export function retomarPedidos({ atendente, carrinhos, promessas }: Meios): void {
  // Promises come before carts. One with an order restores that order; one without, but with texts
  // still unsaid, restores its cart.
  for (const { telefone, falas, pedido, carrinho } of promessas.deAntes) {
    if (pedido) atendente.anotarPedidoFeito(telefone, pedido);
    else if (falas.length > 0) atendente.reabrirOPedido(telefone, carrinho);
  }
  for (const [telefone, { em, carrinho, ...dito }] of carrinhos.deAntes) {
    // With her yes it left the cart, whatever the disk says.
    const foiPedido = promessas.deAntes.some((uma) => uma.telefone === telefone && uma.desde >= em);
    // A cart saved at 100 with a promise made at 105 has been ordered and stays closed; one saved
    // at 110 was begun after that promise and is opened again, with what was noted beside it.
    if (!foiPedido) atendente.reabrirOPedido(telefone, carrinho, dito);
  }
}
