import { dizer, esperaALoja, pedidoNovo, semResposta, temMenu } from './conversa.ts';
import { cardapioDeHoje } from './daLoja.ts';
import { textoDoMenu } from './menu.ts';
import type { Decisao, MenuOption, Vez } from './tipos.ts';

/** The numbers of the menu that the customer has before her, also when it is another one by now. */
export function escolherNoMenu(vez: Vez, numero: number): Decisao {
  const opcao = vez.estado.conversa.menu?.opcoes.find(({ id }) => id === numero);
  if (opcao) return escolher(vez, opcao);
  const { plano, depois } = mandarOMenu(vez, { deNovo: true });
  return { plano: plano.acao === 'menu' ? { ...plano, motivo: 'número fora da lista' } : plano, depois };
}

export function escolher(vez: Vez, opcao: MenuOption): Decisao {
  const { agora, pedidos, cardapio, estado } = vez;
  if (opcao.tipo !== 'pedido') {
    // The answer about a bill may ask for the code on the paper of the tab.
    return dizer(vez, { acao: 'opcao', opcao }, opcao.tipo === 'conta' ? { pediuOCodigoEm: agora } : {});
  }
  // The menu may be from before the kitchen closed.
  if (!pedidos || cardapio.length === 0) return mandarOMenu(vez, { deNovo: true });
  const pedido = estado.conversa.pedido ?? pedidoNovo(agora);
  return dizer(vez, { acao: 'cardapio', texto: cardapioDeHoje(vez) }, { pedido, pergunta: 'mais' });
}

/** The end of the road. A second menu within half an hour helps nobody. */
export function mandarOMenu(vez: Vez, { deNovo = false } = {}): Decisao {
  const { agora, opcoes, nomeDaLoja, boasVindas, linhaDoRobo } = vez;
  if (!deNovo && temMenu(vez)) return semResposta(vez, 'menu já foi há pouco');
  if (!deNovo && esperaALoja(vez)) return semResposta(vez, 'conversa com atendente humano');
  const texto = textoDoMenu(opcoes, { nomeDaLoja, boasVindas, linhaDoRobo });
  if (!texto) return semResposta(vez, 'menu vazio');
  return dizer(vez, { acao: 'menu', texto }, { menu: { em: agora, opcoes }, pergunta: 'menu' });
}
