import { emReais } from '../../base/reais.ts';
import { semAcentos } from '../../lingua/frases.ts';
import type { PerguntaNoAr } from '../../lingua/lerConversa.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import { textoDoCarrinho, totalDoCarrinho } from '../pedido/carrinhoDaConversa.ts';
import {
  type CampoDoFechamento,
  itensDoPedido,
  pedidoParaOServidor,
  proximaPergunta,
  textoDaConfirmacao,
} from '../pedido/fechamentoDoPedido.ts';
import { linkDoCarrinho } from '../produtos/perguntaDeProduto.ts';
import { notasDoPedido } from './anotacoes.ts';
import { dizer, vezesQuePergunta } from './conversa.ts';
import { achaAPorta, dizOApartamento } from './endereco.ts';
import { comNumero, pedidoParaJuntar } from './juntar.ts';
import type { Decisao, LastOrderMemo, PedidoAberto, Vez } from './tipos.ts';

/** As the examples of the reading name what is asked. */
const PERGUNTA: Record<CampoDoFechamento, PerguntaNoAr> = {
  entrega: 'como',
  endereco: 'endereco',
  localizacao: 'pino',
  pagamento: 'pagamento',
};

interface Opcoes {
  /** What she is told first. */
  antes?: readonly string[];
  /** She has just finished, or changed something: the cart stands before the question. */
  comCarrinho?: boolean;
  /** Her yes to the summary, without which no order leaves. */
  confirmou?: boolean;
  /** What came into the cart last, for "mais uma". */
  entraram?: readonly CartLine[];
}

/**
 * The cart is complete. More for an order that is still in the shop goes first, since it pays no second delivery; then
 * the web store, which takes the whole cart by a link; then what is missing, one question at a time, and the summary.
 */
export function fechar(
  vez: Vez,
  aberto: PedidoAberto,
  {
    antes = [],
    comCarrinho = false,
    confirmou = false,
    entraram = vez.estado.conversa.assunto.entraram,
  }: Opcoes = {},
): Decisao {
  const { linkDaVitrine, catalogo, loja, aVenda, estado } = vez;
  const pedido: PedidoAberto = { ...aberto, fechando: true };
  const { carrinho } = pedido;
  const notas = notasDoPedido(pedido, aVenda);
  const noCarrinho = comCarrinho ? textoDoCarrinho(carrinho) : '';
  const perguntar = (pergunta: PerguntaNoAr, depois: PedidoAberto, ...partes: readonly string[]) => {
    const texto = [...antes, ...partes].filter(Boolean).join('\n\n');
    // What is still open is asked again, whatever she has written meanwhile.
    const soPergunta = !antes.some(Boolean) && !noCarrinho && pergunta !== 'aqui';
    const plano = { acao: 'pedido', texto, ...(soPergunta && CABE_NA_PROXIMA) } as const;
    return dizer(vez, plano, { pedido: depois, pergunta, entraram });
  };

  const anterior = pedidoParaJuntar(vez, pedido.junta);
  if (anterior && pedido.junta) {
    const corpo = { telefone: estado.telefone, itens: itensDoPedido(carrinho) };
    return dizer(
      vez,
      { acao: 'somar-ao-pedido', pedido: anterior, carrinho, corpo, notas },
      { pedido: null },
    );
  }
  if (anterior) return perguntar('juntar', pedido, noCarrinho, perguntaDoJuntar(vez, anterior));

  const link = pedido.aqui ? '' : linkDoCarrinho(linkDaVitrine, carrinho, catalogo);
  if (link && vezesQuePergunta(vez, 'aqui') > 1) {
    const texto = `É só abrir o link para conferir e pagar 👇\n${link}\n\nSe preferir que eu feche por aqui, responda *aqui*.`;
    return perguntar('aqui', pedido, noCarrinho, texto);
  }
  if (link) {
    const pronto = `Seu carrinho já está pronto na nossa loja 👇\n${link}`;
    const comoFechar =
      'É só conferir, entrar com o seu número e pagar. 🙂\nSe preferir fechar por aqui mesmo, responda *aqui*.';
    return perguntar('aqui', pedido, noCarrinho || textoDoCarrinho(carrinho), pronto, comoFechar);
  }

  const minimo = loja?.pedido_minimo ?? 0;
  const faltam = emCentavos(minimo) - emCentavos(totalDoCarrinho(carrinho));
  if (faltam > 0) {
    const texto =
      vezesQuePergunta(vez, 'minimo') > 1
        ? `Ainda faltam *${emReais(faltam / 100)}* para o pedido mínimo da loja 😕 Me diz o que mais você quer — ou escreva *limpar* para deixar para outra hora.`
        : `A loja atende a partir de *${emReais(minimo)}* em produtos — faltam *${emReais(faltam / 100)}*. O que mais você quer? 🙂`;
    return perguntar('minimo', { ...pedido, fechando: false }, noCarrinho, texto);
  }

  let { respostas } = pedido;
  let pergunta = proximaPergunta(respostas, loja);
  // Where there is only one answer nobody need be asked, and nobody is asked twice for what only helps the courier.
  while (pergunta && (pergunta.texto === null || jaPediuOPonto(vez, pergunta.campo))) {
    respostas =
      pergunta.texto === null
        ? { ...respostas, [pergunta.campo]: pergunta.resposta }
        : { ...respostas, semLocalizacao: true };
    pergunta = proximaPergunta(respostas, loja);
  }
  const completo = { ...pedido, respostas };
  if (faltaARua(vez, completo)) {
    const texto = 'Anotei 🏠 Me diz também o *endereço* com a *rua* e o *número*, por favor.';
    return perguntar('endereco', { ...completo, pediuARua: true }, noCarrinho, texto);
  }
  if (pergunta) {
    const qual = PERGUNTA[pergunta.campo];
    return perguntar(qual, completo, noCarrinho, comOutrasPalavras(vez, qual, pergunta.texto ?? ''));
  }

  const observacao = notas.join(' · ');
  const { telefone, nome } = estado;
  const corpo = pedidoParaOServidor(respostas, { carrinho, telefone, nome, observacao });
  if (!corpo) {
    const texto = 'Desculpa, não consegui fechar o pedido por aqui 😕 Já já alguém da loja fala com você.';
    return dizer(vez, { acao: 'pedido', texto }, { pedido: null });
  }
  if (!confirmou) return perguntar('confere', completo, textoDaConfirmacao(carrinho, respostas, notas));
  const plano = { acao: 'pedido-fechado', carrinho, fechamento: respostas, corpo, respostas: antes } as const;
  return dizer(vez, plano, { pedido: null });
}

/** Whoever has nothing to add to "no prédio do mercado" is taken at her word. */
const faltaARua = ({ opcoes }: Vez, { pediuARua, respostas }: PedidoAberto): boolean => {
  const { entrega, endereco, latitude } = respostas;
  // The market on a condominium's ground floor brings it to "torre 2, apto 114".
  const daqui =
    opcoes.some(({ texto }) => SO_NO_CONDOMINIO.test(semAcentos(texto))) && dizOApartamento(endereco);
  const temLugar = endereco === '' || latitude !== null || achaAPorta(endereco) || daqui;
  return !temLugar && !pediuARua && entrega === 'delivery';
};

const SO_NO_CONDOMINIO =
  /\b(?:so|somente|apenas|exclusiv\w+)\b[^.;]*\b(?:condominio|predio|residencial|moradores)\b/;

const jaPediuOPonto = (vez: Vez, campo: CampoDoFechamento): boolean =>
  campo === 'localizacao' && vezesQuePergunta(vez, 'pino') > 1;

export const CABE_NA_PROXIMA = { cabeNaProxima: true } as const;

export const COM_UMA_PESSOA = 'Se ficar mais fácil com uma pessoa, responda *atendente*.';

/** Whoever did not answer a question is not helped by the same words. */
const DE_NOVO: Partial<Record<PerguntaNoAr, string>> = {
  como: 'É só me dizer o número 🙂 ',
  endereco: 'Ainda falta o lugar da entrega. ',
  pagamento: 'É só me dizer o número 🙂 ',
};

function comOutrasPalavras(vez: Vez, pergunta: PerguntaNoAr, texto: string): string {
  const vezes = vezesQuePergunta(vez, pergunta);
  if (vezes === 1) return texto;
  const deNovo = `${DE_NOVO[pergunta] ?? ''}${texto.replace('Perfeito! ', '')}`;
  return vezes === 2 ? deNovo : `${deNovo}\n\n${COM_UMA_PESSOA}`;
}

function perguntaDoJuntar(vez: Vez, anterior: LastOrderMemo): string {
  if (vezesQuePergunta(vez, 'juntar') > 1) {
    return `Responda *1* para juntar ao pedido de antes, ou *2* para um pedido novo. Quer juntar ao seu pedido${comNumero(anterior)}?`;
  }
  const qual = comNumero(anterior);
  return `Quer juntar ao seu pedido${qual}? Vai na mesma entrega, sem taxa de novo.\n\n1 — Sim, junta ao pedido${qual}\n2 — Não, é um pedido novo`;
}

/** Sums of prices miss a hair: "faltam R$ 0,00" would shut the shop. */
const emCentavos = (reais: number): number => Math.round(reais * 100);
