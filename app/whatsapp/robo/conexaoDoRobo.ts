import type { ClienteWhatsapp } from '../conexao/cliente.ts';
import type { SentMessageStore } from '../conexao/enviadas.ts';
import type { ConexaoWhatsapp } from '../conexao.ts';

/** The shop's WhatsApp, as far as the robot uses it. */
export interface ConexaoDoRobo
  extends Pick<
    ConexaoWhatsapp,
    'aoMudar' | 'caixaDeEntrada' | 'agendaDoAparelho' | 'enviar' | 'enviarImagem' | 'enviarAudio' | 'midia'
  > {
  socket: Pick<ClienteWhatsapp, 'meuId' | 'presenca'> | null;
  /** Null until the line has been opened once. */
  enviadas: Pick<SentMessageStore, 'semResposta'> | null;
}
