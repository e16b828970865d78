import type { ClienteWhatsapp } from '../conexao/cliente.ts';
import type { ConexaoWhatsapp } from '../conexao.ts';

/** The shop's WhatsApp, as far as the robot uses it. */
export interface Linha
  extends Pick<
    ConexaoWhatsapp,
    'aoMudar' | 'caixa' | 'agendaDoAparelho' | 'enviar' | 'enviarImagem' | 'enviarAudio' | 'midia'
  > {
  socket: Pick<ClienteWhatsapp, 'meuId' | 'presenca'> | null;
}
