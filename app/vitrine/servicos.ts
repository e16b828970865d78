/** What other subjects do for the panel, and how each answers on a computer that does not have it. */

export interface Whatsapp {
  conectar(): Promise<ConnectionSnapshot>;
  desconectar(): Promise<ConnectionSnapshot>;
  situacao(): Promise<ConnectionSnapshot>;
  conversa(telefone: string): Promise<object | null>;
  marcarLida(telefone: string): Promise<object | null>;
  enviar(telefone: string, texto: string): Promise<SendResult>;
  avisarStatus(pedido: object, momento: string): Promise<NoticeOutcome>;
  som(): Promise<SomDoWhatsapp>;
  definirSom(som: { ligado?: boolean; toque?: string }): Promise<SomDoWhatsapp>;
  ouvirSom(): Promise<{ tocou: boolean }>;
  /** Calls back with every event of the connection, for as long as the program runs. */
  aoMudar(ouvinte: (evento: object) => void): void;
}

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
  toques: { id: string; nome: string }[];
}

const DESLIGADO = 'o WhatsApp não está conectado';
const semConexao = async (): Promise<ConnectionSnapshot> => ({
  estado: 'desligado',
  qr: null,
  meuNumero: null,
  conversas: [],
  digitando: {},
});
const semSom = async (): Promise<SomDoWhatsapp> => ({ ligado: false, toque: 'whatsapp', toques: [] });

export const SEM_WHATSAPP: Whatsapp = {
  conectar: semConexao,
  desconectar: semConexao,
  situacao: semConexao,
  conversa: async () => null,
  marcarLida: async () => null,
  enviar: async () => ({ ok: false, erro: DESLIGADO }),
  avisarStatus: async () => ({ enviado: false, motivo: DESLIGADO }),
  som: semSom,
  definirSom: semSom,
  ouvirSom: async () => ({ tocou: false }),
  aoMudar: () => {},
};
