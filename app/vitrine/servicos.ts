/** What other subjects do for the panel, and how each answers on a computer that does not have it. */

export interface Whatsapp {
  conectar(): Logo<ConnectionSnapshot>;
  desconectar(): Logo<ConnectionSnapshot>;
  situacao(): Logo<ConnectionSnapshot>;
  conversa(telefone: string): Logo<object | null>;
  marcarLida(telefone: string): Logo<object | null>;
  enviar(telefone: string, texto: string): Logo<SendResult>;
  avisarStatus(pedido: object, momento: string): Logo<NoticeOutcome>;
  som(): Logo<SomDoWhatsapp>;
  definirSom(som: { ligado?: boolean; toque?: string }): Logo<SomDoWhatsapp>;
  ouvirSom(): Logo<{ tocou: boolean }>;
  /** Calls back with every event of the connection, for as long as the program runs. */
  aoMudar(ouvinte: (evento: object) => void): void;
  /** Shows the conversation in its tab. */
  abrirConversa(telefone: string): void;
}

type Logo<T> = T | Promise<T>;

interface ConnectionSnapshot {
  estado: 'desligado' | 'abrindo' | 'esperando-qr' | 'ligado' | 'caiu';
  qr: string | null;
  meuNumero: string | null;
  conversas: object[];
  digitando: Record<string, number>;
}

type SendResult = { ok: true; id: string | null; conversa: object | null } | { ok: false; erro: string };

interface NoticeOutcome {
  enviado: boolean;
  motivo: string;
}

interface SomDoWhatsapp {
  ligado: boolean;
  toque: string;
  toques: readonly { id: string; nome: string }[];
}

const DESLIGADO = 'o WhatsApp não está conectado';
const semConexao = (): ConnectionSnapshot => ({
  estado: 'desligado',
  qr: null,
  meuNumero: null,
  conversas: [],
  digitando: {},
});
const semSom = (): SomDoWhatsapp => ({ ligado: false, toque: 'whatsapp', toques: [] });

export const SEM_WHATSAPP: Whatsapp = {
  conectar: semConexao,
  desconectar: semConexao,
  situacao: semConexao,
  conversa: () => null,
  marcarLida: () => null,
  enviar: () => ({ ok: false, erro: DESLIGADO }),
  avisarStatus: () => ({ enviado: false, motivo: DESLIGADO }),
  som: semSom,
  definirSom: semSom,
  ouvirSom: () => ({ tocou: false }),
  aoMudar: () => {},
  abrirConversa: () => {},
};
