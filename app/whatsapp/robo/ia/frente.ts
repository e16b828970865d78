import { comOQueOuviu } from '../../atendente/audio.ts';
import type { AiCartContext, AiReading } from '../../atendente/ia/tipos.ts';
import type { ReplyPlan } from '../../atendente/tipos.ts';
import type { Meios } from '../meios.ts';
import type { VezDaIA } from './comIA.ts';
import { dadosParaAIA } from './dados.ts';
import { lerParaAIA, turnosAnteriores } from './entradas.ts';
import { GEMINI_PODE_RESPONDER, SILENCIOS_QUE_A_IA_PREENCHE, valeConversar } from './regras.ts';
import type { AiConversationInput, AiOrderReply } from './tipos.ts';

const TURNOS = 10;

/** The AI's own words in the place of a menu, a price or a silence; what the robot has to say of the cart stays with it. */
export async function responderPelaIA(meios: Meios, vez: VezDaIA, plano: ReplyPlan): Promise<ReplyPlan> {
  const { atendente, linha, enquanto, enderecoDoPonto } = meios;
  const { mensagem, ouvido, frase } = vez;
  const { telefone } = mensagem;
  if (!podeTomarAFrente(meios, vez, plano) || atendente.lojaEstaFalando(telefone)) return plano;

  const chegou = await lerParaAIA(linha(), mensagem, ouvido?.texto ?? null, enderecoDoPonto);
  if (!chegou) return plano;
  const dados: AiConversationInput = {
    ...dadosParaAIA(atendente),
    mensagem: chegou.texto,
    anteriores: turnosAnteriores(linha(), mensagem, TURNOS),
    respostaDoRobo: semOQueOuviu(plano),
    midia: chegou.foto,
    carrinho: atendente.contextoParaAIA(telefone).carrinho,
  };
  const resposta = await enquanto(telefone, 'composing', () => perguntar(meios, vez, plano, dados));
  if (!resposta) return plano;

  if (plano.acao === 'nada') atendente.anotarFalaDaIA(telefone);
  return juntar(meios, telefone, { plano, resposta, frase: chegou.texto || frase, carrinho: vez.carrinho });
}

function podeTomarAFrente({ atendente }: Meios, { mensagem, frase }: VezDaIA, plano: ReplyPlan): boolean {
  if (plano.acao === 'nada') {
    const vazio = plano.naoEntendeu || SILENCIOS_QUE_A_IA_PREENCHE.includes(plano.motivo);
    return vazio === true && valeConversar(frase) && atendente.podeFalarAgora(mensagem.telefone);
  }
  // What the shop does not have it has been told, and the customer too.
  if (plano.acao === 'produto' && !plano.achou) return false;
  // What has entered the cart is told by the robot: an AI's words in its place would have her order it twice.
  if (plano.acao === 'pedido') return atendente.pedidos && plano.naoEntendeu === true;
  // "Não entendi" is for whoever has nobody that understands more.
  if (plano.acao === 'audio') return plano.naoEntendeu === true && valeConversar(frase);
  // Who types a number wants to see the numbers.
  if (plano.acao === 'menu' && plano.motivo) return false;
  return GEMINI_PODE_RESPONDER.includes(plano.acao);
}

async function perguntar(
  { ia }: Meios,
  { mensagem, ateAsRegras }: VezDaIA,
  plano: ReplyPlan,
  dados: AiConversationInput,
): Promise<AiOrderReply | null> {
  // To a photo or a place the rules have nothing but their menu to say.
  const sabemResponder =
    plano.acao !== 'nada' && mensagem.tipo !== 'imagem' && mensagem.tipo !== 'localizacao';
  const ate = sabemResponder ? { sinal: ateAsRegras } : {};
  if (sabemResponder && ateAsRegras.aborted) return null;
  if (dados.pedidosPelaConversa && dados.linkDaVitrine) return ia.conversarComPedido(dados, ate);
  const texto = await ia.conversar(dados, ate);
  return texto ? { texto, pedido: null, prometeOPedido: false, sugeridos: [] } : null;
}

interface ParaJuntar {
  plano: ReplyPlan;
  resposta: AiOrderReply;
  frase: string;
  /** As it was before her message. */
  carrinho: AiCartContext['carrinho'];
}

/** The AI's words first, then the robot's: every total and every link is the robot's own. */
function juntar(
  { atendente }: Meios,
  telefone: string,
  { plano, resposta, frase, carrinho }: ParaJuntar,
): ReplyPlan {
  const { texto, pedido, prometeOPedido, sugeridos } = resposta;
  const { ouvido, ...semOuvido } = plano;
  if (texto) atendente.anotarSugeridos(telefone, sugeridos);
  const feito = pedido && atendente.acaoDaIA(telefone, pedido, semOuvido, frase);
  if (feito) {
    if (!('texto' in feito)) return feito;
    const agora = atendente.contextoParaAIA(telefone).carrinho;
    const dito = prometeOPedido && !entrou(pedido, carrinho, agora) ? '' : texto;
    const tudo = [dito, feito.texto].filter(Boolean).join('\n\n');
    return ouvido ? { ...feito, ouvido, texto: comOQueOuviu(ouvido, tudo) } : { ...feito, texto: tudo };
  }
  if (!texto || prometeOPedido) return plano;
  atendente.esquecerOQueNaoSaiu(telefone, plano);
  return { acao: 'conversa', texto, daIA: true };
}

/** The rules put in what they are sure of, which may be less than the AI believes. */
function entrou(
  { itens }: AiReading,
  antes: AiCartContext['carrinho'],
  agora: AiCartContext['carrinho'],
): boolean {
  const quantas = (onde: AiCartContext['carrinho'], termo: string) =>
    onde.find(({ nome }) => nome === termo)?.quantidade ?? 0;
  return itens.every(({ termo, quantidade }) => quantas(agora, termo) === quantas(antes, termo) + quantidade);
}

/** The customer's own words, repeated by the robot, vouch for no price. */
function semOQueOuviu(plano: ReplyPlan): string {
  if (!('texto' in plano)) return '';
  const { texto, ouvido } = plano;
  return ouvido ? texto.replace(comOQueOuviu(ouvido, ''), '') : texto;
}
