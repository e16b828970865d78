/*
 * Lets the shopkeeper try out a conversation and get either the reply with its time in
 * milliseconds or the reason there is none. The history is trimmed to its last spoken turns, and
 * the final one becomes the message. The seller answers when its mode is active; otherwise the
 * shop's data go to Gemini, by the road with orders or the plain one, and the answer is checked
 * before it is shown.
 */
import type { FalaComAIA, RespostaDaIA } from '../paginas/whatsapp/contrato/atendimento.ts';
import type { ShopDataForAI } from '../whatsapp/robo/ia/tipos.ts';
import { recusaDa } from './cadastro/ler.ts';
import type { Gemini } from './gemini/gemini.ts';
import { conferir } from './loja/conferir.ts';
import { lerRespostaComPedido, perguntaDaConversa, perguntaDoPedido } from './loja/responder.ts';
import type { VendedorAberto } from './vendedor/vendedor.ts';

const FALAS_NO_MAXIMO = 40;
const SEGUNDOS = 30;

interface Opcoes {
  gemini: Gemini;
  vendedor: VendedorAberto;
  nomeDaIA: string;
  dadosFrescos(): Promise<ShopDataForAI>;
  agora(): number;
}

/** The shopkeeper in the place of a customer. He reads what she would, or why she would not. */
export async function conversarDeTeste(
  historico: readonly FalaComAIA[],
  { gemini, vendedor, nomeDaIA, dadosFrescos, agora }: Opcoes,
): Promise<RespostaDaIA> {
  const comecou = agora();
  // Blank turns go first, so that they do not use up any of the 40 places.
  const falas = historico.filter(({ texto }) => texto.trim()).slice(-FALAS_NO_MAXIMO);
  const ultima = falas.at(-1);
  // An empty history ends here too, as does one whose last turn is the assistant's.
  if (ultima?.papel !== 'eu') return { ok: false, motivo: 'sem-pergunta' };
  const anteriores = falas.slice(0, -1).map(({ papel, texto }) => ({ minha: papel === 'ia', texto }));
  const mensagem = ultima.texto.trim();

  const responder = async () => {
    if (vendedor.doRobo.ativo()) return vendedor.responder({ mensagem, anteriores, midia: null });
    // The shop's data are spread first, so the fields of this conversation win over any of the
    // same name.
    const dados = {
      ...(await dadosFrescos()),
      mensagem,
      anteriores,
      respostaDoRobo: '',
      midia: null,
      carrinho: [],
    };
    const espera = { segundos: SEGUNDOS };
    if (dados.pedidosPelaConversa && dados.linkDaVitrine) {
      const resposta = await gemini.perguntarEmJson(perguntaDoPedido(dados, nomeDaIA), espera);
      if (!resposta.ok) return resposta;
      return { ...resposta, ...(await lerRespostaComPedido(resposta.dados, dados, { gemini })) };
    }
    const resposta = await gemini.perguntar(perguntaDaConversa(dados, nomeDaIA), espera);
    if (!resposta.ok) return resposta;
    return { ...resposta, texto: await conferir(resposta.texto, dados, { gemini }) };
  };
  const resposta = await responder();
  if (!resposta.ok) return recusaDa(resposta);
  // An empty text marks an answer that was held back, as the seller's responder returns it.
  if (!resposta.texto) return { ok: false, motivo: 'barrada' };
  return { ok: true, texto: resposta.texto, ms: agora() - comecou };
}
