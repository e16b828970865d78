import type { Conversation } from '../conversas.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import { resumo } from './resumo.ts';
import { protegido } from './silencio.ts';
import type { ConnectionEvent, ConnectionState, EventoDeEstado } from './tipos.ts';

type Ouvida = Pick<ConexaoWhatsapp, 'aoMudar'>;

/** A screen with a fault must not take the shop's WhatsApp down: what the listener throws ends here. */
export function avisar({ aoMudar }: Ouvida, evento: ConnectionEvent): void {
  protegido(`quem ouvia "${evento.tipo}"`, () => aoMudar(evento));
}

/** The one place that changes the state. It changes first: whoever hears of it may ask for the snapshot at once. */
export function mudarEstado(
  conexao: ConexaoWhatsapp,
  estado: ConnectionState,
  extra: Pick<EventoDeEstado, 'erro' | 'motivo' | 'tentandoEm'> = {},
): void {
  conexao.estado = estado;
  const { qr, meuNumero } = conexao;
  avisar(conexao, { tipo: 'estado', estado, qr, meuNumero, ...extra });
}

export function avisarMudanca(conexao: Ouvida, conversa: Conversation): void {
  avisar(conexao, { tipo: 'mensagem-mudou', telefone: conversa.telefone, conversa: resumo(conversa) });
}
