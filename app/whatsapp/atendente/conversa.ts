import type { PerguntaNoAr } from '../../lingua/lerConversa.ts';
import type { PedidoLido } from '../../produtos/pedidoLido.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import { fechamentoNovo } from '../pedido/fechamentoDoPedido.ts';
import { recente } from './recente.ts';
import type { Assunto, Conversa, Decisao, MensagemRecebida, PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

/** How the state of a chat is made, and what of it still counts. */

const MINUTOS_DO_MENU = 30;
const MINUTOS_DO_ASSUNTO = 10;
const MINUTOS_ESPERANDO_A_LOJA = 60;
const MINUTOS_DA_FOTO = 3;

const SEM_ASSUNTO: Assunto = {
  em: 0,
  leu: true,
  talvez: false,
  pergunta: '',
  vezes: 0,
  mostrados: [],
  antes: [],
  entraram: [],
  faltaram: [],
};

export const conversaNova = (): Conversa => ({
  pedido: null,
  assunto: SEM_ASSUNTO,
  menu: null,
  pediuOCodigoEm: 0,
  avisouDoAudioEm: 0,
  mandouFotoEm: 0,
  deixouComALojaEm: 0,
  naoOuviu: [],
  naoAchado: null,
  deSaude: '',
  ultimoPedido: null,
});

export const pedidoNovo = (agora: number, carrinho: readonly CartLine[] = []): PedidoAberto => ({
  desde: agora,
  carrinho,
  duvidas: [],
  respostas: fechamentoNovo(),
  notas: [],
  fechando: false,
  aqui: false,
  pediuARua: false,
  junta: null,
});

/** She has chosen something, or is choosing. */
export const estaMontando = (pedido: PedidoAberto | null): boolean =>
  pedido !== null && pedido.carrinho.length + pedido.duvidas.length > 0;

/** The question that waits for her. An order keeps its own for as long as it lives. */
export function perguntaNoAr(vez: Vez): PerguntaNoAr {
  const { assunto, pedido } = vez.estado.conversa;
  if (assunto.pergunta === 'menu') return recente(assunto.em, MINUTOS_DO_MENU, vez.agora) ? 'menu' : '';
  return pedido || conversando(vez) ? assunto.pergunta : '';
}

/** No answer leaves sooner. */
const ANTES_DE_SAIR_MS = 2000;
/** WhatsApp only tells in which second something was written. */
const SEGUNDO_MS = 1000;

/** She wrote on before the last answer had reached her: "empada", "3", "de palmito". */
export const escreveuAntesDeLer = ({ estado }: Vez, { quando }: Pick<MensagemRecebida, 'quando'>): boolean =>
  !estado.conversa.assunto.leu || quando + SEGUNDO_MS <= estado.conversa.assunto.em + ANTES_DE_SAIR_MS;

/** The robot has just been talking with her. */
export const conversando = ({ estado: { conversa }, agora }: Vez): boolean =>
  recente(conversa.assunto.em, MINUTOS_DO_ASSUNTO, agora);

/** What she has just been shown. */
export const mostradosAgora = (vez: Vez): Assunto['mostrados'] =>
  conversando(vez) ? vez.estado.conversa.assunto.mostrados : [];

const MOSTRADOS_ANTES = 12;

/** What she has been shown all in all, but for what stands in the answer again. */
function mostradosAntes(vez: Vez, deNovo: Assunto['mostrados']): Assunto['mostrados'] {
  const { assunto } = vez.estado.conversa;
  const vistos = conversando(vez) ? [...assunto.antes, ...assunto.mostrados] : [];
  return vistos
    .filter(({ produto }) => !deNovo.some((outro) => outro.produto === produto))
    .slice(-MOSTRADOS_ANTES);
}

export const temMenu = ({ estado: { conversa }, agora }: Vez): boolean =>
  conversa.menu !== null && recente(conversa.menu.em, MINUTOS_DO_MENU, agora);

/** Her words may be about what the robot cannot see. */
export const acabaDeMandarFoto = ({ estado: { conversa }, agora }: Vez): boolean =>
  recente(conversa.mandouFotoEm, MINUTOS_DA_FOTO, agora);

/** Something that she asked was left to people a moment ago. */
export const esperaALoja = ({ estado: { conversa }, agora }: Vez): boolean =>
  recente(conversa.deixouComALojaEm, MINUTOS_ESPERANDO_A_LOJA, agora);

/** The last thing that she heard is that a person answers her. */
export const ouviuQueVemGente = ({ estado: { conversa } }: Vez): boolean =>
  conversa.deixouComALojaEm !== 0 && conversa.deixouComALojaEm === conversa.assunto.em;

/** How often she would have read the question in a row, this time included. */
export function vezesQuePergunta({ estado: { conversa } }: Vez, pergunta: PerguntaNoAr): number {
  const { vezes, leu, pergunta: deAntes } = conversa.assunto;
  return deAntes === pergunta ? vezes + (leu ? 1 : 0) : 1;
}

type Depois = Partial<Omit<Conversa, 'assunto'>> &
  Partial<Pick<Assunto, 'pergunta' | 'talvez' | 'mostrados' | 'entraram' | 'faltaram'>>;

/** An answer, and what is being spoken of behind it. */
export function dizer(
  vez: Vez,
  plano: ReplyPlan,
  { pergunta = '', talvez = false, mostrados = [], entraram = [], faltaram = [], ...mudou }: Depois = {},
): Decisao {
  const { conversa } = vez.estado;
  const vezes = vezesQuePergunta(vez, pergunta);
  const antes = entraram.length > 0 ? [] : mostradosAntes(vez, mostrados);
  const assunto = { em: vez.agora, leu: true, talvez, pergunta, vezes, mostrados, antes, entraram, faltaram };
  const pedido = mudou.pedido === undefined ? conversa.pedido : mudou.pedido;
  return {
    plano,
    depois: { ...conversa, ...mudou, assunto, pedido: pedido && { ...pedido, desde: vez.agora } },
  };
}

/** "Que vontade de um açaí" wants no answer, and "manda um" means it. */
export function falandoDe({ estado, agora }: Vez, falados: PedidoLido['falados']): Partial<Conversa> {
  const mostrados = falados.flatMap(({ dita, quantidade, achados }) =>
    achados.map(({ id, nome, preco }) => ({ produto: id, nome, preco, dita, quantidade })),
  );
  return mostrados.length > 0
    ? { assunto: { ...SEM_ASSUNTO, em: agora, mostrados, antes: estado.conversa.assunto.antes } }
    : {};
}

/** Silence changes nothing of what was spoken of. */
export const semResposta = (
  { estado }: Vez,
  motivo: (ReplyPlan & { acao: 'nada' })['motivo'],
  mudou: Partial<Conversa> = {},
): Decisao => ({ plano: { acao: 'nada', motivo }, depois: { ...estado.conversa, ...mudou } });
