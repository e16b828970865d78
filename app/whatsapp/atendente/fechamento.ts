import { frases, simplificar } from '../frases.ts';
import { textoDoCarrinho, totalDoCarrinho } from '../pedido/carrinhoDaConversa.ts';
import { emReais } from '../pedido/dinheiro.ts';
import {
  type CampoDoFechamento,
  itensDoPedido,
  pedidoParaOServidor,
  proximaPergunta,
  responder,
  textoDaConfirmacao,
} from '../pedido/fechamentoDoPedido.ts';
import type { ClosingRecord } from '../pedido/tipos.ts';
import { linkDoCarrinho } from '../produtos/perguntaDeProduto.ts';
import { comNumero, mostrarOCarrinho, pedidoParaJuntar, respostaDoPedido } from './carrinho.ts';
import { semPontuacao } from './menu.ts';
import type { LastOrderMemo, MensagemRecebida, PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

/**
 * The cart is complete. More for an order that is still in the shop goes first, since it pays no second delivery;
 * then the web store, which takes the whole cart by a link; then the questions here.
 */
export function fecharOCarrinho(vez: Vez, pedido: PedidoAberto): ReplyPlan {
  const { estado, linkDaVitrine, catalogo } = vez;
  const carrinho = textoDoCarrinho(pedido.carrinho);
  // The answer to an old offer would be taken for the answer to a question of the closing.
  estado.oferta = null;

  const anterior = pedidoParaJuntar(vez);
  if (anterior) {
    pedido.perguntando = 'juntar';
    return respostaDoPedido(carrinho, perguntaDoJuntar(anterior));
  }
  pedido.perguntando = null;

  const link = estado.fecharAqui ? '' : linkDoCarrinho(linkDaVitrine, pedido.carrinho, catalogo);
  if (link) {
    pedido.ofereceuAVitrine = true;
    return respostaDoPedido(
      carrinho,
      `Seu carrinho já está pronto na nossa loja 👇\n${link}`,
      'É só conferir, entrar com o seu número e pagar. 🙂\nSe preferir fechar por aqui mesmo, responda *aqui*.',
    );
  }

  const minimo = vez.loja?.pedido_minimo ?? 0;
  const faltam = emCentavos(minimo) - emCentavos(totalDoCarrinho(pedido.carrinho));
  if (faltam > 0) {
    return respostaDoPedido(
      carrinho,
      `A loja atende a partir de *${emReais(minimo)}* em produtos — faltam *${emReais(faltam / 100)}*. O que mais você quer? 🙂`,
    );
  }
  return pedirOQueFalta(vez, pedido, { antes: carrinho });
}

/** The next question of the closing, then the summary, and after the customer's yes the order itself. */
function pedirOQueFalta(
  { estado, loja }: Vez,
  pedido: PedidoAberto,
  { antes = '', confirmado = false }: { antes?: string; confirmado?: boolean } = {},
): ReplyPlan {
  const { carrinho } = pedido;
  let pergunta = proximaPergunta(pedido.respostas, loja);
  while (pergunta?.texto === null) {
    pedido.respostas = { ...pedido.respostas, [pergunta.campo]: pergunta.resposta };
    pergunta = proximaPergunta(pedido.respostas, loja);
  }
  if (pergunta) {
    pedido.perguntando = pergunta.campo;
    return respostaDoPedido(antes, pergunta.texto);
  }

  const { telefone, nome } = estado;
  const corpo = pedidoParaOServidor(pedido.respostas, { carrinho, telefone, nome });
  if (!corpo) {
    estado.pedido = null;
    return respostaDoPedido(
      'Desculpa, não consegui fechar o pedido por aqui 😕 Já já alguém da loja fala com você.',
    );
  }
  if (!confirmado) {
    pedido.perguntando = 'confirmar';
    return respostaDoPedido(textoDaConfirmacao(carrinho, pedido.respostas));
  }
  estado.pedido = null;
  return {
    acao: 'pedido-fechado',
    carrinho,
    fechamento: pedido.respostas,
    corpo,
    total: totalDoCarrinho(carrinho),
  };
}

/** The customer's yes to the summary, without which no order leaves. */
export const confirmar = (vez: Vez, pedido: PedidoAberto): ReplyPlan =>
  pedirOQueFalta(vez, pedido, { confirmado: true });

export function responderNoFechamento(
  vez: Vez,
  pedido: PedidoAberto,
  perguntando: CampoDoFechamento | 'juntar',
  mensagem: MensagemRecebida,
): ReplyPlan {
  if (perguntando === 'juntar') return responderAoJuntar(vez, pedido, mensagem.texto);
  const { fechamento, entendi } = responder(pedido.respostas, perguntando, mensagem, vez.loja);
  const respostas = entendi ? fechamento : maisDoEndereco(pedido, mensagem, vez.loja);
  if (!respostas) return respostaDoPedido('Não entendi 😅', perguntaNoAr(vez, pedido));
  pedido.respostas = respostas;
  return pedirOQueFalta(vez, pedido);
}

const COMECO_DE_ENDERECO = frases(
  'rua, r, av, avenida, travessa, tv, praça, alameda, estrada, rodovia, beco, ladeira, viela, largo, quadra',
);
const REFERENCIA = frases(
  'perto, próximo, próxima, lado, frente, atrás, esquina, fundos, casa, portão, prédio, bloco, apartamento, apto, ap, bairro',
);

/** People live in the Avenida João Pessoa. */
export const ehUmLugar = (texto: string): boolean =>
  /\d/.test(texto) || COMECO_DE_ENDERECO.depoisDeUma(simplificar(texto)) !== null;

/** Many write the street in one message and "ao lado da padaria" in the next, or "só um minuto" before both. */
function maisDoEndereco(
  { perguntando, respostas }: PedidoAberto,
  mensagem: MensagemRecebida,
  loja: Vez['loja'],
): ClosingRecord | null {
  const diz = (texto: string) => ehUmLugar(texto) || REFERENCIA.estaEm(simplificar(texto));
  if (perguntando !== 'localizacao' || !diz(mensagem.texto)) return null;
  const { fechamento, entendi } = responder(respostas, 'endereco', mensagem, loja);
  if (!entendi) return null;
  const deNovo = COMECO_DE_ENDERECO.depoisDeUma(simplificar(mensagem.texto)) !== null;
  const antes = deNovo || !diz(respostas.endereco) ? '' : `${respostas.endereco}, `;
  return { ...fechamento, endereco: antes + fechamento.endereco };
}

/** The cart with its total, and whatever question waits. */
export function mostrarOTotal(vez: Vez, pedido: PedidoAberto): ReplyPlan {
  const { perguntando, carrinho } = pedido;
  if (!perguntando) return mostrarOCarrinho(vez, pedido);
  // The summary holds the cart.
  const resumo = perguntando === 'confirmar' ? '' : textoDoCarrinho(carrinho);
  return respostaDoPedido(resumo, perguntaNoAr(vez, pedido));
}

/** The question that waits for an answer, for whoever answered it with something that nobody can read. */
export function perguntaNoAr(vez: Vez, { perguntando, respostas, carrinho }: PedidoAberto): string {
  const { ultimoPedido } = vez.estado;
  if (perguntando === 'juntar') return ultimoPedido ? perguntaDoJuntar(ultimoPedido) : '';
  if (perguntando === 'confirmar') return textoDaConfirmacao(carrinho, respostas);
  return (perguntando && proximaPergunta(respostas, vez.loja)?.texto) || '';
}

const JUNTA = frases(
  '1, sim, s, ss, junta, juntar, pode juntar, junta aí, junta sim, isso, pode, pode ser, quero, mesmo pedido, no mesmo',
);
const NOVO = frases('2, não, n, novo, pedido novo, outro, outro pedido, separado, separa');
const FALA_DE_JUNTAR = frases('junta, juntar, mesmo pedido, no mesmo');
const FALA_DE_OUTRO = frases('novo, outro, separado, separa');
const NAO = frases('não');

function responderAoJuntar(vez: Vez, pedido: PedidoAberto, texto: string): ReplyPlan {
  const { estado } = vez;
  const { ultimoPedido } = estado;
  const resposta = juntarOuNovo(texto);
  if (!resposta) {
    return respostaDoPedido(
      'Não entendi 😅 Responda *1* para juntar ao pedido de antes, ou *2* para um pedido novo.',
    );
  }
  if (resposta === 'novo' || !ultimoPedido) {
    estado.naoJuntar = true;
    return fecharOCarrinho(vez, pedido);
  }
  const { carrinho } = pedido;
  estado.pedido = null;
  return {
    acao: 'somar-ao-pedido',
    pedido: ultimoPedido,
    carrinho,
    corpo: { telefone: estado.telefone, itens: itensDoPedido(carrinho) },
  };
}

/** "Quero um pedido novo" begins like a yes, and what was joined cannot be taken apart: in doubt, ask again. */
function juntarOuNovo(texto: string): 'juntar' | 'novo' | null {
  const simples = semPontuacao(texto);
  if (NOVO.depoisDeUma(simples) !== null) return 'novo';
  if (JUNTA.depoisDeUma(simples) === null) return null;
  const falaDeOutro = FALA_DE_OUTRO.estaEm(simples);
  if (!falaDeOutro && !NAO.estaEm(simples)) return 'juntar';
  return falaDeOutro && !FALA_DE_JUNTAR.estaEm(simples) ? 'novo' : null;
}

const perguntaDoJuntar = (anterior: LastOrderMemo): string => {
  const qual = comNumero(anterior);
  return `Quer juntar ao seu pedido${qual}? Vai na mesma entrega, sem taxa de novo.\n\n1 — Sim, junta ao pedido${qual}\n2 — Não, é um pedido novo`;
};

/** Sums of prices miss a hair: "faltam R$ 0,00" would shut the shop. */
const emCentavos = (reais: number): number => Math.round(reais * 100);
