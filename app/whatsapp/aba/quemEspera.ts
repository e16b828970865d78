import type { ConexaoWhatsapp, ConnectionEvent } from '../conexao.ts';
import { escritaPorGente } from '../conversas.ts';

type Conexao = Pick<ConexaoWhatsapp, 'conversa' | 'marcarConversa'>;

/** What the robot of another computer tells somebody whom it leaves to people: the one who is free may sit here. */
const DEIXOU_COM_A_LOJA = /\bna tela da loja\b/;

/** Whoever was told that a person answers stands out among the conversations until one has. */
export function acompanharQuemEspera(conexao: Conexao, evento: ConnectionEvent): void {
  switch (evento.tipo) {
    case 'quer-gente':
    case 'ficou-com-a-loja':
    case 'pedido-do-whatsapp-falhou':
      conexao.marcarConversa(evento.telefone, { esperaGente: true });
      break;
    case 'robo-pausado':
      // Back with the robot, which answers her again.
      if (!evento.pausadoAte) foiAtendida(conexao, evento.telefone);
      break;
    case 'mensagem': {
      const { mensagem, conversa } = evento;
      // What leaves from this computer comes with no event.
      if (!mensagem.minha) break;
      if (DEIXOU_COM_A_LOJA.test(mensagem.texto))
        conexao.marcarConversa(conversa.telefone, { esperaGente: true });
      else if (escritaPorGente(conversa.mensagens, mensagem)) foiAtendida(conexao, conversa.telefone);
    }
  }
}

/** A person of the shop has written to her. */
export function foiAtendida(conexao: Conexao, telefone: string): void {
  if (conexao.conversa(telefone)?.esperaGenteDesde) conexao.marcarConversa(telefone, { esperaGente: false });
}
