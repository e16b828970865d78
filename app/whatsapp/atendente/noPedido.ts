import { frases } from '../../lingua/frases.ts';
import type { Ato } from '../../lingua/leitura.ts';
import type { PerguntaNoAr } from '../../lingua/lerConversa.ts';
import type { PedidoLido } from '../../produtos/pedidoLido.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import { pagamentosDitos } from '../pedido/fechamentoDoPedido.ts';
import type { ClosingRecord } from '../pedido/tipos.ts';
import { anotar, mesmasRespostas } from './anotacoes.ts';
import { mudarOCarrinho } from './carrinho.ts';
import {
  conversando,
  dizer,
  escreveuAntesDeLer,
  mostradosAgora,
  ouviuQueVemGente,
  pedidoNovo,
  perguntaNoAr,
  semResposta,
  vezesQuePergunta,
} from './conversa.ts';
import { cardapioDeHoje, type Informacao, oQueResponde } from './daLoja.ts';
import { desisteDeTudo } from './desistir.ts';
import { CABE_NA_PROXIMA, COM_UMA_PESSOA, fechar } from './fechamento.ts';
import { JA_CHAMEI } from './gente.ts';
import { comALojaAte } from './limites.ts';
import { soConversa } from './ouvir.ts';
import { lerRespostaCurta, type RespostaCurta } from './respostaCurta.ts';
import { comoPedir, emLista, oQuePergunta, perguntaDoCarrinho, textoDoPedido } from './textoDoPedido.ts';
import type { Decisao, PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

/** A message that has to do with an order: what it changes, and what is said next. */

export interface Ouvido {
  atos: readonly Ato[];
  lido: PedidoLido;
  informacao: Informacao;
  /** What a number did not find. */
  aviso: string;
}

/** What a message has done to the order, before a word is said about it. */
interface Andamento extends RespostaCurta {
  entraram: readonly CartLine[];
  /** What stands in her cart and she has asked about: "a palmer tá quanto?", "bota 5 kg dela". */
  perguntadas: readonly CartLine[];
  faltaram: PedidoLido['faltaram'];
  /** What she has just asked about: "a borracha é boa?", "vou levar 2". */
  mostrados: Informacao['mostrados'];
  /** What she is told before the cart. */
  avisos: readonly string[];
  /** The cart, or what has to be asked about it, is another one. */
  mudou: boolean;
  /** Something of delivery, payment or her wishes is new. */
  anotou: boolean;
}

const NAO_ENTENDI = 'Não entendi 😅';
const ANOTEI = 'Anotei 👍';

/** Null when the message is none of an order's business. */
export function responderNoPedido(vez: Vez, ouvido: Ouvido): Decisao | null {
  const { pedido, deSaude } = vez.estado.conversa;
  const desiste = desisteDeTudo(pedido, ouvido.atos);
  const { entram, duvidas } = ouvido.lido;
  if (desiste && entram.length + duvidas.length === 0) return limpar(vez, ouvido.atos);
  // "Cancela tudo e manda só 2 x-salada."
  const novo = { ...pedidoNovo(vez.agora), notas: deSaude && conversando(vez) ? [deSaude] : [] };
  const andamento = andar(vez, !pedido || desiste ? novo : pedido, ouvido);
  const { mudou, anotou, avisos } = andamento;
  if (!pedido && !mudou && !abreUmPedido(vez, ouvido.atos, { anotou, avisou: avisos.length > 0 }))
    return null;
  // "Ok, fico no aguardo": that closes no order.
  const espera = ouviuQueVemGente(vez) && ouvido.atos.every(({ ato }) => ESPERAM.includes(ato));
  if (espera && !mudou && !anotou && avisos.length === 0)
    return semResposta(vez, 'conversa com atendente humano');
  return andamento.pedido.carrinho.length > 0
    ? seguir(vez, andamento, ouvido)
    : seguirSemNada(vez, andamento, ouvido);
}

const DIZEM_COMO: readonly string[] = ['entrega', 'retirada', 'endereco', 'paga'];

/** "Tem cabo? Passo aí no almoço e pego um": beside the offer, what she said of the order is kept for it. */
export function comOQueDisse(vez: Vez, { atos, informacao }: Ouvido): PedidoAberto | null {
  const { pedido } = vez.estado.conversa;
  if (!informacao.oferece || !atos.some(({ ato }) => DIZEM_COMO.includes(ato))) return pedido;
  const contexto = { pergunta: perguntaNoAr(vez), entraram: [], notas: [] };
  const anotacao = anotar(vez, pedido ?? pedidoNovo(vez.agora), atos, contexto);
  return anotacao.anotou ? anotacao.pedido : pedido;
}

function andar(vez: Vez, antes: PedidoAberto, { atos, lido, informacao, aviso }: Ouvido): Andamento {
  const trocou = atos.some(({ ato, normal }) => ato === 'tira' && TROCA.test(normal));
  const mudanca = mudarOCarrinho(vez, antes, lido, trocou);
  const { mudou } = mudanca;
  // What has just been counted anew is what is being spoken of.
  const contadas = lido.mudam.flatMap(({ linha, quantidade }) =>
    quantidade > 0 ? [{ ...linha, quantidade }] : [],
  );
  const entraram = mudanca.entraram.length > 0 ? mudanca.entraram : contadas;
  const resposta = lerRespostaCurta(vez, mudanca.pedido, { atos, mudou });
  const { assunto } = vez.estado.conversa;
  const anotacao = anotar(vez, resposta.pedido, atos, {
    pergunta: perguntaNoAr(vez),
    entraram: entraram.length > 0 ? entraram : assunto.entraram,
    notas: [...lido.notas, ...lido.combinar.map((dito) => `a combinar: ${dito}`)],
  });
  return {
    ...resposta,
    pedido: anotacao.pedido,
    entraram,
    perguntadas: anotacao.pedido.carrinho.filter((linha) =>
      lido.perguntados.some(({ achados: [um, outro] }) => um?.id === linha.produto && !outro),
    ),
    faltaram: lido.faltaram,
    mostrados: informacao.falaDeProdutos ? informacao.mostrados : [],
    avisos: [aviso, ...mudanca.avisos, ...anotacao.avisos].filter(Boolean),
    mudou: mudou || lido.entram.length > 0,
    anotou: anotacao.anotou,
  };
}

const TROCA = /\b(?:troc|mud|substitu|lugar|vez\b|inves)/;

/** There is something in the cart. */
function seguir(vez: Vez, andamento: Andamento, { atos, lido, informacao }: Ouvido): Decisao | null {
  const { pedido, acabou, confirmou, recusou, respondeu, mudou, anotou } = andamento;
  const tem = (...quais: string[]) => atos.some(({ ato }) => quais.includes(ato));
  const pergunta = perguntaNoAr(vez);
  const { pedido: antes } = vez.estado.conversa;
  const respostas = oQueResponde(informacao);
  const avisos = [...respostas, ...andamento.avisos];
  // Her yes counts, whatever else she asks that nobody here can answer.
  const nadaDeNovo = !mudou && !anotou && informacao.textos.length + andamento.avisos.length === 0;
  const mostrar = (partes: readonly string[], plano: Partial<ReplyPlan> = {}) => {
    const aberto = { ...pedido, fechando: false };
    const texto = [...partes, textoDoPedido(vez, aberto), perguntaDoCarrinho(vez, aberto)];
    const soOCarrinho = partes.every((parte) => parte === ANOTEI || parte === NAO_ENTENDI);
    return dizerDoPedido(vez, { ...andamento, pedido: aberto }, texto, oQuePergunta(aberto), {
      ...plano,
      ...(soOCarrinho && CABE_NA_PROXIMA),
    });
  };

  // A wish for the courier beside her yes makes no other order of it, and neither does "é a casa verde".
  const comoEstava = !anotou || (antes !== null && soCresceuOEndereco(antes.respostas, pedido.respostas));
  const soQuerSaber = !mudou && comoEstava && andamento.avisos.length === 0 && atos.every(cabeNoSim);
  if (confirmou && (nadaDeNovo || soQuerSaber))
    return fechar(vez, pedido, { confirmou: true, antes: respostas });
  if (recusou && nadaDeNovo) {
    const texto =
      'Sem problema 🙂 Me diz o que mudar — por exemplo *tira a coca* ou *mais 2 skol*. Quando terminar, escreva *fechar*.';
    return dizerDoPedido(vez, { ...andamento, pedido: { ...pedido, fechando: false } }, [texto], 'mais');
  }
  // "Quero coca e gelo", "só isso": which one was not asked yet.
  if (acabou && pedido.duvidas.length > 0 && !vez.estado.conversa.assunto.leu) return mostrar(avisos);
  if (acabou) return fecharSemAsDuvidas(vez, pedido, avisos);
  if (mudou && (pergunta !== 'confere' || pedido.duvidas.length > 0)) return mostrar(avisos);
  const cortesia = soConversa(atos) || atos.every(ehSabido);
  const semEfeito = !respondeu && nadaDeNovo && !tem('total', 'espera') && !cortesia;
  const perdida = semEfeito && respostas.length === 0;
  if (perdida && tem('limpa'))
    return mostrar(['Você quer cancelar o pedido todo? Se for isso, escreva *limpar*.']);
  // "Um de cada", and that is what there is.
  const jaTem =
    perdida &&
    lido.naoAchei.length === 0 &&
    atos.some(({ ato, coisas }) => ato === 'quer' && coisas.length > 0);
  if (jaTem && !pedido.fechando) return mostrar([]);
  // The offer of what she asked about waits for her answer.
  if (informacao.oferece) return null;
  if (pedido.fechando) {
    const antes = tem('espera') ? 'Sem pressa 🙂' : perdida ? NAO_ENTENDI : '';
    const comCarrinho = tem('total') && pergunta !== 'confere';
    const { plano, depois } = fechar(vez, pedido, {
      antes: [...avisos, antes],
      comCarrinho,
      ...(mudou && { entraram: andamento.entraram }),
    });
    return { plano: { ...plano, ...(semEfeito && NAO_ENTENDEU) }, depois };
  }
  if (anotou) return mostrar([...avisos, ANOTEI]);
  if (informacao.plano) return null;
  if (avisos.length > 0 || tem('total')) return mostrar(avisos, semEfeito ? NAO_ENTENDEU : {});
  if (tem('espera'))
    return dizerDoPedido(vez, andamento, ['Sem pressa 🙂 Quando acabar, escreva *fechar*.'], 'mais');
  if (pergunta === 'palpite' || pergunta === 'qual') return mostrar([]);
  if (cortesia) return dizerDoPedido(vez, andamento, ['😄 Se acabou, escreva *fechar*.'], 'mais');
  return mostrar([NAO_ENTENDI], NAO_ENTENDEU);
}

const soCresceuOEndereco = (antes: ClosingRecord, agora: ClosingRecord): boolean =>
  agora.endereco.startsWith(antes.endereco) && mesmasRespostas({ ...agora, endereco: antes.endereco }, antes);

/** "Isso. Até que horas posso buscar?" is a yes, "isso, deixa na portaria" too, and "sim, quanto é a taxa?" may be none. */
const cabeNoSim = ({ ato }: Ato): boolean => CABEM_NO_SIM.includes(ato);
const CABEM_NO_SIM: readonly string[] = [
  'sim',
  'fecha',
  'agradece',
  'cumprimenta',
  'conversa',
  'demora',
  'horario',
  'onde',
  'nota',
  'hora',
  'nome',
  'endereco',
];

const ESPERAM: readonly string[] = ['agradece', 'espera'];

/** "Tanto faz" chooses nothing, and was understood. */
const ehSabido = ({ ato, normal }: Ato): boolean =>
  JA_SABE.includes(ato) || (ato === 'escolhe' && !/\d/.test(normal));

/** Said twice it changes nothing, and was understood all the same. */
const JA_SABE: readonly string[] = 'sim nao entrega retirada endereco paga troco aqui'.split(' ');

const NAO_ENTENDEU = { naoEntendeu: true } as const;

/** Nothing is in the cart, or no longer. */
function seguirSemNada(vez: Vez, andamento: Andamento, { atos, lido, informacao }: Ouvido): Decisao | null {
  const { pedido, acabou, mudou, anotou, avisos } = andamento;
  const { conversa } = vez.estado;
  const respostas = oQueResponde(informacao);
  const dizerAqui = (...partes: string[]) =>
    dizerDoPedido(vez, andamento, [...respostas, ...avisos, ...partes], oQuePergunta(pedido), {
      ...(lido.naoAchei.length > 0 && pedido.duvidas.length === 0 && NAO_ENTENDEU),
    });
  const nada = acabou && conversa.pedido && conversa.assunto.leu ? 'Você ainda não escolheu nada.' : '';
  if (pedido.duvidas.length > 0) {
    const soPergunta = !nada && avisos.length + respostas.length === 0;
    const naoRespondeu = soPergunta && !mudou;
    const antes = naoRespondeu ? (anotou ? ANOTEI : NAO_ENTENDI) : '';
    const pessoa = naoRespondeu && vezesQuePergunta(vez, oQuePergunta(pedido)) > 2 ? COM_UMA_PESSOA : '';
    const texto = [...respostas, ...avisos, nada, antes, perguntaDoCarrinho(vez, pedido), pessoa];
    return dizerDoPedido(vez, andamento, texto, oQuePergunta(pedido), soPergunta ? CABE_NA_PROXIMA : {});
  }
  if (mudou && conversa.pedido?.carrinho.length)
    return dizerAqui(`Seu carrinho ficou vazio. ${comoPedir(vez)}`);
  if (avisos.length > 0) return dizerAqui();
  if (respostas.length > 0 || informacao.plano) return null;
  // "Passo aí amanhã", to the person who has just written to her.
  if (comALojaAte(vez.estado, vez.agora) > vez.agora) return null;
  if (nada) return dizerAqui(`${nada} ${comoPedir(vez)}`);
  if (!anotou && !querPedir(atos)) return null;
  const jaLeu = vezesQuePergunta(vez, 'mais') > 1 && !escreveuAntesDeLer(vez, { quando: vez.agora });
  if (anotou || !jaLeu)
    return dizerDoPedido(vez, andamento, [comoPedir(vez)], oQuePergunta(pedido), CABE_NA_PROXIMA);
  // She was asked what she wants, and it is nothing that can be looked for.
  const texto = [comoPedir(vez), JA_CHAMEI];
  return dizerDoPedido(vez, andamento, texto, 'mais', { ...NAO_ENTENDEU, ficaComALoja: 'chamando' });
}

const dizerDoPedido = (
  vez: Vez,
  { pedido, entraram, perguntadas, faltaram, mostrados, mudou }: Andamento,
  partes: readonly string[],
  pergunta: PerguntaNoAr,
  plano: Partial<ReplyPlan> = {},
): Decisao =>
  dizer(vez, { ...plano, acao: 'pedido', texto: partes.filter(Boolean).join('\n\n') } as ReplyPlan, {
    pedido,
    pergunta,
    mostrados,
    // Talk in between changes nothing of what came in last.
    entraram: mudou ? entraram : perguntadas.length > 0 ? perguntadas : vez.estado.conversa.assunto.entraram,
    faltaram: mudou || faltaram.length > 0 ? faltaram : vez.estado.conversa.assunto.faltaram,
  });

/**
 * Whoever says where it should go, or asks for something that can be looked for, orders. "Fechou, sexta eu passo aí"
 * behind an answer does not.
 */
function abreUmPedido(
  vez: Vez,
  atos: readonly Ato[],
  { anotou, avisou }: { anotou: boolean; avisou: boolean },
): boolean {
  const comecando = !conversando(vez) || mostradosAgora(vez).length > 0;
  const diz = ({ ato, normal }: Ato) =>
    ['entrega', 'endereco'].includes(ato) ||
    (comecando && (ato === 'retirada' || (ato === 'paga' && pagamentosDitos(normal).length > 0)));
  const pede = ({ ato, certeza, coisas }: Ato) =>
    ato === 'quer' && (certeza >= 0.6 || coisas.some(({ quantia }) => quantia?.contada));
  return querPedir(atos) || (anotou && atos.some(diz)) || (avisou && atos.some(pede));
}

/** "Quero fazer um pedido": who says so is asked what. */
const querPedir = (atos: readonly Ato[]): boolean =>
  atos.some(({ ato, coisas, certeza }) => ato === 'quer' && coisas.length === 0 && certeza >= 0.6);

/** The words that the robot itself teaches begin the order anew. */
const RECOMECA = frases('limpar, cancelar, recomeçar, apagar tudo, zerar');

function limpar(vez: Vez, atos: readonly Ato[]): Decisao {
  // Whoever tells why she gives it up wants nothing else.
  if (!atos.some(({ normal }) => RECOMECA.eh(normal))) {
    const texto = 'Tudo bem, cancelei o pedido. 🙂 Quando quiser, é só me chamar.';
    return dizer(vez, { acao: 'pedido', texto }, { pedido: null });
  }
  const texto =
    vez.cardapio.length > 0
      ? `Limpei o seu pedido. 🙂 Me manda os números de novo:\n\n${cardapioDeHoje(vez)}`
      : 'Limpei o seu pedido. 🙂 Me escreve de novo o que você quer.';
  return dizer(vez, { acao: 'pedido', texto }, { pedido: pedidoNovo(vez.agora), pergunta: 'mais' });
}

/** Nobody chooses for her: what she did not choose stays out, and she is told so. */
function fecharSemAsDuvidas(vez: Vez, pedido: PedidoAberto, antes: readonly string[]): Decisao {
  const abertas = pedido.duvidas.map(({ termo }) => termo);
  const fora =
    abertas.length > 0
      ? `⚠️ Ficou de fora: ${emLista(abertas)} — você não escolheu qual. Se quiser, me diga antes de terminar.`
      : '';
  return fechar(vez, { ...pedido, duvidas: [] }, { antes: [...antes, fora], comCarrinho: true });
}
