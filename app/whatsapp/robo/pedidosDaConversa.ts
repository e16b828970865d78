import { numeroDe } from '../../base/valores.ts';
import { comNumero } from '../atendente/carrinho.ts';
import type { ReplyPlan } from '../atendente/tipos.ts';
import { avisar } from '../conexao/avisos.ts';
import { emReais } from '../pedido/dinheiro.ts';
import {
  comCertezaNaoEntrou,
  mandarOPedido,
  motivoDaRecusa,
  somarAoPedido,
} from '../pedido/pedidoDaConversa.ts';
import { textoDoPedidoFeito, textosDoPix } from '../pedido/pedidoFeito.ts';
import type { CartLine, OrderCallResult, PlacedOrder } from '../pedido/tipos.ts';
import { type Meios, type MensagemDaVez, respirar } from './meios.ts';

/**
 * Orders leave for the maker's server once, whatever becomes of the call: one that broke half-way may have arrived, and
 * a second would send the food twice. The customer reads what the server answered, and what failed rings in the shop.
 */

type PlanoFechado = ReplyPlan & { acao: 'pedido-fechado' };
type PlanoDeJuntar = ReplyPlan & { acao: 'somar-ao-pedido' };

const ENTRE_PARTES_MS = 800;

const PIX_FALHOU =
  'Não consegui gerar o código do PIX agora 😕 O seu pedido NÃO foi feito — pode mandar de novo daqui a pouco, ou escolher outra forma de pagar.';
const CODIGO_VELHO =
  '⚠️ Como o total mudou, o código do PIX de antes *não vale mais* — use este aqui embaixo 👇';

export async function fecharOPedido(
  meios: Meios,
  mensagem: MensagemDaVez,
  { corpo, carrinho, fechamento }: PlanoFechado,
): Promise<void> {
  const { atendente, conta, ultimosPedidos } = meios;
  const { telefone } = mensagem;
  const dizerA = (texto: string) => meios.linha().enviar(telefone, texto);

  const resultado = await mandarOPedido(corpo, conta);
  await respirar(meios, 2000, 5000);
  if (!resultado.ok) {
    await contarQueNaoEntrou(meios, mensagem, carrinho, resultado);
    return;
  }

  const { pedido } = resultado;
  // Before the first word: whoever asks about it meanwhile must be answered, also when the line falls.
  ultimosPedidos.anotar(telefone, pedido);
  atendente.anotarPedidoFeito(telefone, pedido);
  avisar(meios.linha(), { tipo: 'pedido-do-whatsapp', telefone, pedido });
  const pix = textosDoPix(pedido);
  if (fechamento.pagamento === 'pix' && !pix) pedirOPixAGente(meios, telefone);

  await dizerA(textoDoPedidoFeito(pedido, fechamento, atendente.dizer('pedido_feito', mensagem)));
  for (const texto of pix ?? []) {
    await respirar(meios, 1000, 3000);
    await dizerA(texto);
  }
}

async function contarQueNaoEntrou(
  meios: Meios,
  mensagem: MensagemDaVez,
  carrinho: readonly CartLine[],
  { status, erro }: OrderCallResult & { ok: false },
): Promise<void> {
  const { atendente, linha } = meios;
  const { telefone } = mensagem;
  const recusa = motivoDaRecusa(status, erro);
  // The server took the order back when its PIX could not be charged.
  const semPix = status === 502;
  if (recusa || semPix) atendente.reabrirOPedido(telefone, carrinho);
  avisar(linha(), { tipo: 'pedido-do-whatsapp-falhou', telefone, erro: recusa || erro });
  const explicacao =
    recusa &&
    `Não deu para fechar o pedido: ${recusa.replace(/\.$/, '')}. 😕\n\nO seu carrinho continua aqui — é só ajustar e escrever *fechar* de novo.`;
  await linha().enviar(
    telefone,
    explicacao || (semPix ? PIX_FALHOU : atendente.dizer('pedido_falhou', mensagem)),
  );
}

/** More for an order that is still in the shop. */
export async function juntarAoPedido(
  meios: Meios,
  mensagem: MensagemDaVez,
  { pedido: anterior, corpo, carrinho }: PlanoDeJuntar,
): Promise<void> {
  const { atendente, conta, linha, ultimosPedidos } = meios;
  const { telefone } = mensagem;
  const resultado = await somarAoPedido(anterior.id, corpo, conta);
  await respirar(meios, 1500, 3500);

  if (resultado.ok) {
    const { pedido } = resultado;
    ultimosPedidos.anotar(telefone, pedido);
    avisar(linha(), { tipo: 'pedido-do-whatsapp-somado', telefone, pedido });
    await linha().enviar(telefone, textoDoQueJuntou(pedido, carrinho, comNumero(anterior)));
    const [, codigo] = textosDoPix(pedido) ?? [];
    if (!codigo) return;
    await respirar(meios, 1000, 3000);
    await linha().enviar(telefone, CODIGO_VELHO);
    await meios.esperar(ENTRE_PARTES_MS);
    await linha().enviar(telefone, codigo);
    return;
  }

  if (resultado.status === 409) {
    const motivo = motivoDaRecusa(resultado.status, resultado.erro) || 'ele já está a caminho';
    const seguinte = atendente.seguirComoPedidoNovo(telefone, carrinho);
    await linha().enviar(
      telefone,
      `O pedido${comNumero(anterior)} já não dá mais para mexer (${motivo}), então vou fazer um *pedido novo* com isso 🙂`,
    );
    await meios.esperar(ENTRE_PARTES_MS);
    if ('texto' in seguinte) await linha().enviar(telefone, seguinte.texto);
    return;
  }

  avisar(linha(), { tipo: 'pedido-do-whatsapp-falhou', telefone, erro: resultado.erro });
  const podeTentar = comCertezaNaoEntrou(resultado);
  if (podeTentar) atendente.reabrirOPedido(telefone, carrinho);
  await linha().enviar(
    telefone,
    podeTentar
      ? 'Não consegui juntar agora 😕 O seu carrinho continua aqui — escreva *fechar* para tentar de novo, ou espere que alguém da loja já fala com você.'
      : atendente.dizer('pedido_falhou', mensagem),
  );
}

function textoDoQueJuntou(pedido: PlacedOrder, carrinho: readonly CartLine[], numero: string): string {
  const linhas = carrinho.map(
    ({ quantidade, nome }) => `• ${quantidade > 1 ? `${quantidade}x ` : ''}${nome}`,
  );
  const total = Number.isFinite(numeroDe(pedido.total_price))
    ? `\n\nNovo total: *${emReais(pedido.total_price)}*`
    : '';
  return `Pronto! ✅ Juntei ao seu pedido${numero}:\n${linhas.join('\n')}${total}`;
}

/** She waits for a code that nobody but a person can send now. */
const pedirOPixAGente = ({ linha }: Meios, telefone: string): void =>
  avisar(linha(), {
    tipo: 'pedido-do-whatsapp-falhou',
    telefone,
    erro: 'o pedido entrou, mas sem o código do PIX — mande o PIX para o cliente',
  });
