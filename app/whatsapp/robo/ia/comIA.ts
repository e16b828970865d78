import { prometeGente } from '../../../lingua/prometeGente.ts';
import { comOQueOuviu } from '../../atendente/audio.ts';
import type { Decisao, HeardAudio, ReplyPlan } from '../../atendente/tipos.ts';
import type { Meios, MensagemDaVez } from '../meios.ts';
import { dadosParaAIA } from './dados.ts';
import { lerParaAIA, type OQueChegou, turnosAnteriores } from './entradas.ts';
import type { AiConversationInput, AiOrderReply } from './tipos.ts';
import { valeConversar } from './valeConversar.ts';

/**
 * What the rules have read surely they answer themselves. For all else an AI says what is meant, and the rules do it; or
 * it talks, and the cart stands below its words. Wherever it gives nothing, the answer of the rules stands.
 */

/** As long as the robot breathes before it answers by its rules: a silent AI keeps nobody waiting for them. */
const MS_DAS_REGRAS = 5000;
const TURNOS = 10;

interface VezDaIA {
  mensagem: MensagemDaVez;
  /** What the customer said, typed or spoken. */
  frase: string;
  /** What of it the rules did not find. */
  naoAchei: readonly string[];
  /** Ends the waiting where the rules have an answer of their own. */
  ateAsRegras: AbortSignal;
}

export async function decidirComIA(
  meios: Meios,
  mensagem: MensagemDaVez,
  ouvido: HeardAudio | null,
): Promise<Decisao> {
  const { atendente, ia, conexao, enquanto, enderecoDoPonto } = meios;
  const { telefone } = mensagem;
  const dasRegras = atendente.pensar(mensagem, ouvido);
  const { plano } = dasRegras;
  const naoAchei = ('naoAchei' in plano && plano.naoAchei) || [];
  const frase = ouvido?.texto ?? mensagem.texto;
  // A shop without a menu has nothing to say to what the rules do not know.
  const semMenu = plano.acao === 'nada' && plano.motivo === 'menu vazio';
  const sabemTudo = !plano.naoEntendeu && !semMenu && naoAchei.length === 0;
  if (!ia.tem() || sabemTudo || atendente.lojaEstaFalando(telefone) || !valeConversar(frase))
    return dasRegras;

  const espera = new AbortController();
  const relogio = setTimeout(() => espera.abort(), MS_DAS_REGRAS);
  const vez: VezDaIA = { mensagem, frase, naoAchei, ateAsRegras: espera.signal };
  try {
    return await enquanto(telefone, 'composing', async () => {
      const chegou = await lerParaAIA(conexao(), mensagem, ouvido?.texto ?? null, enderecoDoPonto);
      const lida = chegou && (await lerPelaIA(meios, vez));
      // What has entered the cart is told by the robot: an AI's words in its place would have her order it twice.
      const falada =
        !lida && chegou && (plano.naoEntendeu || semMenu) && (await falarPelaIA(meios, vez, chegou, plano));
      const decisao = lida || (falada && comOQueAsRegrasSabem(falada, dasRegras));
      return decisao ? comoFoiDito(decisao, dasRegras) : dasRegras;
    });
  } finally {
    clearTimeout(relogio);
  }
}

async function lerPelaIA(
  { atendente, ia, conexao }: Meios,
  { mensagem, frase, naoAchei, ateAsRegras }: VezDaIA,
): Promise<Decisao | null> {
  const { telefone, tipo } = mensagem;
  if (tipo === 'imagem' || tipo === 'localizacao') return null;
  const contexto = atendente.contextoParaAIA(telefone);
  const anteriores = turnosAnteriores(conexao(), mensagem, TURNOS);
  const leitura = await ia.entender(frase, anteriores, contexto, { sinal: ateAsRegras });
  return leitura && atendente.pensarPelaIA({ ...mensagem, texto: frase }, leitura, { naoAchei });
}

async function falarPelaIA(
  meios: Meios,
  vez: VezDaIA,
  { texto: mensagem, foto: midia }: OQueChegou,
  plano: ReplyPlan,
): Promise<Decisao | null> {
  const { atendente, conexao } = meios;
  const { telefone } = vez.mensagem;
  const resposta = await perguntar(meios, vez, {
    ...dadosParaAIA(atendente),
    mensagem,
    anteriores: turnosAnteriores(conexao(), vez.mensagem, TURNOS),
    respostaDoRobo: 'texto' in plano ? plano.texto : '',
    midia,
    carrinho: atendente.contextoParaAIA(telefone).carrinho,
  });
  if (!resposta) return null;
  const { texto, pedido, prometeOPedido, sugeridos } = resposta;
  const feito = pedido && atendente.pensarPelaIA({ ...vez.mensagem, texto: mensagem || vez.frase }, pedido);
  // What it calls noted stands in the cart below, or was never noted. Whoever believes to have put goods there says so.
  if (feito) return feito;
  const semPedido = !prometeOPedido && pedido?.acao !== 'adicionar';
  return texto && semPedido ? atendente.falar(telefone, texto, sugeridos) : null;
}

async function perguntar(
  { ia }: Meios,
  { mensagem, ateAsRegras }: VezDaIA,
  dados: AiConversationInput,
): Promise<AiOrderReply | null> {
  // To a photo or a place the rules have nothing but their menu to say.
  const sabemResponder = mensagem.tipo !== 'imagem' && mensagem.tipo !== 'localizacao';
  const ate = sabemResponder ? { sinal: ateAsRegras } : {};
  if (sabemResponder && ateAsRegras.aborted) return null;
  if (dados.pedidosPelaConversa) return ia.conversarComPedido(dados, ate);
  const texto = await ia.conversar(dados, ate);
  return texto ? { texto, pedido: null, prometeOPedido: false, sugeridos: [] } : null;
}

/**
 * An AI's words in the place of the rules' own. A person whom they promise has to know of it, and what she had asked
 * about can still be pointed at.
 */
function comOQueAsRegrasSabem({ plano, depois }: Decisao, dasRegras: Decisao): Decisao {
  const { assunto, deixouComALojaEm } = dasRegras.depois;
  const pedindo = (depois.pedido?.carrinho.length ?? 0) > 0;
  const promete = 'texto' in plano && prometeGente(plano.texto);
  const daPromessa = promete ? (pedindo ? 'para ver' : 'chamando') : undefined;
  const ficaComALoja = dasRegras.plano.ficaComALoja ?? daPromessa;
  const mostrados = depois.assunto.mostrados.length > 0 ? depois.assunto.mostrados : assunto.mostrados;
  return {
    plano: { ...plano, ...(ficaComALoja && { ficaComALoja }) },
    depois: { ...depois, deixouComALojaEm, assunto: { ...depois.assunto, mostrados } },
  };
}

/** The words of a voice message stand before whatever answers them. */
function comoFoiDito({ plano, depois }: Decisao, { plano: { ouvido } }: Decisao): Decisao {
  const dito = ouvido && 'texto' in plano ? { ...plano, texto: comOQueOuviu(ouvido, plano.texto) } : plano;
  return { plano: { ...dito, ...(ouvido && { ouvido }), daIA: true }, depois };
}
