import { frases } from '../frases.ts';
import type { Leitura } from '../leitura/atos.ts';
import { REFERENCIA } from '../leitura/endereco.ts';
import { palavrasDe } from '../leitura/ler.ts';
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
import { entendeuAlgo, pareceConversa, pareceUmPedido } from '../produtos/pedidoPorNome.ts';
import { ehPerguntaDeProduto, linkDoCarrinho, procurarNoCatalogo } from '../produtos/perguntaDeProduto.ts';
import { anotar, anotarNotas, notasDoPedido, porOEndereco } from './anotacoes.ts';
import { comNumero, mostrarOCarrinho, pedidoParaJuntar, respostaDoPedido } from './carrinho.ts';
import { opcaoDoAssunto, opcaoPelaPalavra, semPontuacao } from './menu.ts';
import { mudarOCarrinho } from './mudancas.ts';
import { lerPeloNome, somarPeloNome } from './porNome.ts';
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
export function pedirOQueFalta(
  { estado, loja, aVenda }: Vez,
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
  const notas = notasDoPedido(pedido, new Set(aVenda.map((um) => um.nome)));
  const observacao = notas.join(' · ');
  const corpo = pedidoParaOServidor(pedido.respostas, { carrinho, telefone, nome, observacao });
  if (!corpo) {
    estado.pedido = null;
    return respostaDoPedido(
      'Desculpa, não consegui fechar o pedido por aqui 😕 Já já alguém da loja fala com você.',
    );
  }
  if (!confirmado) {
    pedido.perguntando = 'confirmar';
    return respostaDoPedido(textoDaConfirmacao(carrinho, pedido.respostas, notas));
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

const NAO_ENTENDI = 'Não entendi 😅';
const perguntarOutraVez = (vez: Vez, pedido: PedidoAberto, antes = NAO_ENTENDI): ReplyPlan =>
  respostaDoPedido(antes, perguntaNoAr(vez, pedido));

/**
 * A message while a question of the closing waits. It may answer that one, others, or change the cart; null where it
 * asks for a product, which is answered elsewhere.
 */
export function responderNoFechamento(
  vez: Vez,
  pedido: PedidoAberto,
  perguntando: NonNullable<PedidoAberto['perguntando']>,
  mensagem: MensagemRecebida,
  dito: Leitura,
): ReplyPlan | null {
  if (perguntando === 'juntar') return responderAoJuntar(vez, pedido, dito.normal);
  const pergunta = dito.pergunta ? ehPerguntaDeProduto(dito.normal) : null;
  if (pergunta?.explicita && procurarNoCatalogo(pergunta.termo, vez.catalogo).length > 0) return null;
  const daLoja = dito.pergunta
    ? (opcaoPelaPalavra(dito.normal, vez.opcoes) ?? opcaoDoAssunto(dito, vez.opcoes))
    : null;
  if (daLoja?.tipo === 'texto') return perguntarOutraVez(vez, pedido, daLoja.texto);
  const mudou = mudarNoFechamento(vez, pedido, perguntando, dito);
  if (mudou) return mudou;

  const antes = pedido.respostas;
  const anotou = anotar(vez, pedido, dito);
  if (perguntando === 'confirmar') return responderAoResumo(vez, pedido, dito, { antes, anotou });
  if ((dito.ato('paga')?.formas.length ?? 0) > 1) {
    return perguntarOutraVez(vez, pedido, 'Por aqui eu só consigo anotar um jeito de pagar 😅');
  }
  const respondeu = RESPOSTAS[perguntando](vez, pedido, mensagem, dito) || anotou;
  if (respondeu || anotarNotas(pedido, dito)) return pedirOQueFalta(vez, pedido);
  if (dito.tem('espera')) return perguntarOutraVez(vez, pedido, 'Sem pressa 🙂');
  return perguntarOutraVez(vez, pedido);
}

/** More of something, or less, whatever was asked. A street may hold a number and a name as well. */
function mudarNoFechamento(
  vez: Vez,
  pedido: PedidoAberto,
  perguntando: PedidoAberto['perguntando'],
  dito: Leitura,
): ReplyPlan | null {
  if (dito.resto === '' || dito.pergunta || (perguntando === 'endereco' && dito.tem('endereco'))) return null;
  const mudanca = mudarOCarrinho(vez, pedido, dito.resto);
  if (mudanca) return mudanca;
  const pede = pareceUmPedido(dito.resto, { dentroDoPedido: perguntando === 'confirmar' });
  if (!pede || vez.aVenda.length === 0) return null;
  const lido = lerPeloNome(vez, dito.resto);
  if (!entendeuAlgo(lido, { paraAbrir: true }) || (perguntando === 'endereco' && lido.naoAchei.length > 0))
    return null;
  anotar(vez, pedido, dito);
  return somarPeloNome(vez, pedido, lido);
}

type LerResposta = (vez: Vez, pedido: PedidoAberto, mensagem: MensagemRecebida, dito: Leitura) => boolean;

/** By its number or its plain word, as the question offers it. */
const pelaLista =
  (campo: CampoDoFechamento): LerResposta =>
  ({ loja }, pedido, _, dito) => {
    const { fechamento, entendi } = responder(
      pedido.respostas,
      campo,
      { texto: dito.resto, tipo: 'texto' },
      loja,
    );
    if (entendi && !dito.pergunta) pedido.respostas = fechamento;
    return entendi && !dito.pergunta;
  };

const TRAZ = /\b(?:traz\w*|mand\w*|lev\w*|entreg\w*|em casa|minha casa|aqui|endereco|motoboy|primeir[oa])\b/;
const VAI = /\b(?:retir\w*|busc\w*|peg\w*|pass\w*|balcao|na loja|vou|indo|local|segund[oa])\b/;
const SEMPRE = /\b(?:de sempre|mesmo endereco|mesma casa|mesmo lugar|ja (?:tem|sabe)\w*|(?:o|no) mesmo)\b/;
const PULA =
  /\b(?:pula\w*|nao|sem|depois|dispensa|deixa|so o endereco|ja (?:mandei|falei|passei|disse|ta)|esse mesmo|nem)\b/;

const RESPOSTAS: Record<CampoDoFechamento, LerResposta> = {
  entrega(vez, pedido, mensagem, dito) {
    if (pelaLista('entrega')(vez, pedido, mensagem, dito)) return true;
    // "Tem como trazer?" asks for it.
    if (
      dito.pergunta &&
      !/^(?:tem como|da pra|pode|podem|consegue|voces? (?:traz|leva|entrega)\w*)\b/.test(dito.normal)
    )
      return false;
    const [traz, vai] = [TRAZ.test(dito.normal), VAI.test(dito.normal)];
    if (traz === vai) return false;
    const texto = traz ? 'entrega' : 'retirada';
    const { fechamento, entendi } = responder(
      pedido.respostas,
      'entrega',
      { texto, tipo: 'texto' },
      vez.loja,
    );
    if (entendi) pedido.respostas = fechamento;
    return entendi;
  },

  endereco(_vez, pedido, { texto }, dito) {
    if (pedido.respostas.entrega === 'pickup') return true;
    if (dito.pergunta || SEMPRE.test(dito.normal)) return false;
    const simples = palavrasDe(dito.resto);
    const soEndereco = dito.atos.every(
      ({ ato }) => ato === 'endereco' || ato === 'entrega' || ato === 'conta',
    );
    const ehLugar = dito.tem('endereco') || /\d/.test(simples) || REFERENCIA.estaEm(simples);
    const ehNome = soEndereco && simples.length >= 6 && !pareceConversa(simples);
    if (!ehLugar && !ehNome) return false;
    const escrito = soEndereco
      ? texto.trim()
      : [dito.ato('endereco')?.texto, dito.restoEscrito].filter(Boolean).join(', ');
    if (!/^[\p{L}\p{N}]/u.test(escrito)) return false;
    pedido.respostas = { ...pedido.respostas, entrega: 'delivery', endereco: escrito };
    return true;
  },

  /** Many write the street in one message and "ao lado da padaria" in the next, or "só um minuto" before both. */
  localizacao(_vez, pedido, { texto }, dito) {
    const simples = palavrasDe(dito.resto);
    if (dito.pergunta) return false;
    if (!dito.tem('sim', 'fecha', 'nao', 'agradece') && (/\d/.test(simples) || REFERENCIA.estaEm(simples))) {
      porOEndereco(pedido, dito.atos.length === 0 ? texto.trim() : dito.restoEscrito, false);
      return true;
    }
    const pula = dito.tem('sim', 'fecha', 'nao', 'agradece', 'paga') || PULA.test(simples);
    if (pula) pedido.respostas = { ...pedido.respostas, semLocalizacao: true };
    return pula;
  },

  pagamento: pelaLista('pagamento'),
};

/** The summary asks for a yes. Anything else changes something, or brings it again. */
function responderAoResumo(
  vez: Vez,
  pedido: PedidoAberto,
  dito: Leitura,
  { antes, anotou }: { antes: ClosingRecord; anotou: boolean },
): ReplyPlan | null {
  const nadaMudou = pedido.respostas === antes;
  if (dito.tem('sim') && nadaMudou) return confirmar(vez, pedido);
  if (anotou) return pedirOQueFalta(vez, pedido);
  if (dito.tem('nao')) {
    pedido.perguntando = null;
    return respostaDoPedido(
      'Sem problema 🙂 Me diz o que mudar — por exemplo *tira a coca* ou *mais 2 skol*. Quando terminar, escreva *fechar*.',
    );
  }
  if (dito.tem('fecha')) return pedirOQueFalta(vez, pedido);
  const assunto = dito.pergunta
    ? undefined
    : ASSUNTOS.find(({ palavras }) => palavras.estaEm(palavrasDe(dito.resto)));
  if (assunto) {
    pedido.respostas = { ...pedido.respostas, ...assunto.semResposta };
    return pedirOQueFalta(vez, pedido);
  }
  return anotarNotas(pedido, dito) ? pedirOQueFalta(vez, pedido) : null;
}

/** The other half of the summary: where it goes and how it is paid. */
const ASSUNTOS = [
  {
    palavras: frases('endereço, rua, localização, número da casa'),
    semResposta: { endereco: '', latitude: null, longitude: null, semLocalizacao: false },
  },
  { palavras: frases('pagamento, pagar, pago'), semResposta: { pagamento: null } },
  { palavras: frases('entrega, entregar, retirada, retirar, buscar'), semResposta: { entrega: null } },
] as const;

/** A place may come at any time: it is what the courier finds her by. */
export function lerOPonto(vez: Vez, pedido: PedidoAberto, mensagem: MensagemRecebida): ReplyPlan | null {
  const { fechamento, entendi } = responder(pedido.respostas, 'localizacao', mensagem, vez.loja);
  if (entendi) pedido.respostas = fechamento;
  if (pedido.perguntando && pedido.perguntando !== 'juntar') {
    return entendi ? pedirOQueFalta(vez, pedido) : perguntarOutraVez(vez, pedido);
  }
  return pedido.carrinho.length > 0 && entendi
    ? mostrarOCarrinho(vez, pedido, 'Recebi a localização 📍')
    : null;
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
export function perguntaNoAr(vez: Vez, pedido: PedidoAberto): string {
  const { perguntando, respostas, carrinho } = pedido;
  const { ultimoPedido } = vez.estado;
  if (perguntando === 'juntar') return ultimoPedido ? perguntaDoJuntar(ultimoPedido) : '';
  if (perguntando === 'confirmar') {
    const notas = notasDoPedido(pedido, new Set(vez.aVenda.map(({ nome }) => nome)));
    return textoDaConfirmacao(carrinho, respostas, notas);
  }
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
