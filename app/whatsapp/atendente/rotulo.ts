import { pontoDe } from '../pedido/fechamentoDoPedido.ts';
import { acabaDeMandarFoto, dizer, esperaALoja, semResposta } from './conversa.ts';
import { fechar } from './fechamento.ts';
import { comALojaAte } from './limites.ts';
import { naoConsigoLer } from './midia.ts';
import { avisarQueNaoOuve } from './naoOuve.ts';
import { mandarOMenu } from './opcaoDoMenu.ts';
import { agradecerOPix, podeSerOComprovante } from './pagou.ts';
import { comoPedir, oQuePergunta, perguntaDoCarrinho, textoDoPedido } from './textoDoPedido.ts';
import type { Decisao, MensagemRecebida, PedidoAberto, Vez } from './tipos.ts';

/** What the program wrote in the place of a photo, a place or a contact is not for the rules that read words. */
export function decidirORotulo(vez: Vez, mensagem: MensagemRecebida): Decisao {
  const ehFoto = mensagem.tipo !== 'audio' && naoConsigoLer(mensagem) !== null;
  // Right behind the code it is the receipt, and nothing that her next question is about.
  if (ehFoto && podeSerOComprovante(vez)) return agradecerOPix(vez);
  const decisao = responder(vez, mensagem);
  return ehFoto ? { ...decisao, depois: { ...decisao.depois, mandouFotoEm: vez.agora } } : decisao;
}

function responder(vez: Vez, mensagem: MensagemRecebida): Decisao {
  const { estado, agora } = vez;
  const { pedido } = estado.conversa;
  const noPedido = pedido && responderNoPedido(vez, pedido, mensagem);
  if (noPedido) return noPedido;
  if (comALojaAte(estado, agora) > agora) return semResposta(vez, 'quem falou foi a loja');
  if (mensagem.tipo === 'audio') return avisarQueNaoOuve(vez, mensagem);
  const emVezDeLer = naoConsigoLer(mensagem);
  const { plano, depois } = emVezDeLer ? pedirEmPalavras(vez, emVezDeLer) : mandarOMenu(vez);
  return { plano: { ...plano, naoEntendeu: true }, depois };
}

/** Said once: several photos come together. */
function pedirEmPalavras(vez: Vez, emVezDeLer: string): Decisao {
  if (acabaDeMandarFoto(vez) || esperaALoja(vez)) return semResposta(vez, 'conversa com atendente humano');
  const texto = `${emVezDeLer}\n\nO que você procura? 🙂`;
  return dizer(vez, { acao: 'produto', texto, achou: true });
}

function responderNoPedido(vez: Vez, pedido: PedidoAberto, mensagem: MensagemRecebida): Decisao | null {
  const emVezDeLer = naoConsigoLer(mensagem);
  if (emVezDeLer) {
    if (pedido.fechando) return fechar(vez, pedido, { antes: [emVezDeLer] });
    // A question waits, so that it comes again however often she sends a photo.
    const { pergunta, mostrados, entraram, faltaram } = vez.estado.conversa.assunto;
    const plano = { acao: 'pedido', texto: `${emVezDeLer}\n\n${comoPedir(vez)}` } as const;
    return dizer(vez, plano, { pergunta, mostrados, entraram, faltaram });
  }
  // A place may come at any time: it is what the courier finds her by.
  const ponto = mensagem.tipo === 'localizacao' ? pontoDe(mensagem) : null;
  const comPonto = ponto ? { ...pedido, respostas: { ...pedido.respostas, ...ponto } } : pedido;
  if (pedido.fechando) return fechar(vez, comPonto, { antes: ponto ? [] : ['Não entendi 😅'] });
  if (!ponto || pedido.carrinho.length === 0) return null;
  const partes = ['Recebi a localização 📍', textoDoPedido(vez, comPonto), perguntaDoCarrinho(vez, comPonto)];
  const plano = { acao: 'pedido', texto: partes.join('\n\n') } as const;
  return dizer(vez, plano, { pedido: comPonto, pergunta: oQuePergunta(comPonto) });
}
