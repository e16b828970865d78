/** What other subjects do for the panel, and how each answers on a computer that does not have it. */

/** `object` stands for a record that only passes through, between the panel and whoever understands it. */
export interface Caixa {
  pedirNotaAoPdv(pedido: object): Promise<FiscalNoteOutcome>;
  estadoDaNotaNoPdv(): Promise<FiscalNoteState>;
  mandarOTokenDoMercadoPago(token: string, opcoes: { prova: string }): Promise<PdvTokenAnswer>;
  perguntarSeOCaixaTemToken(opcoes: { prova: string }): Promise<PdvTokenAnswer>;
  /** Null is "could not ask", never "all is well". */
  pedirODiagnostico(): Promise<object | null>;
}

export interface FiscalNoteOutcome {
  ok: boolean;
  configurado: boolean;
  erro: string;
  chave?: string;
  contingencia?: boolean;
  impressao?: object | null;
}

export type FiscalNoteState =
  | { ok: true; configurado: boolean; motivo: string; ambiente: string; uf: string; validade: string }
  | { ok: false; sem_pdv: boolean; erro?: string };

export type PdvTokenAnswer =
  | { sem_pdv: true }
  | { ok: true; sabe?: boolean; configurado?: boolean; motivo?: string }
  | { ok: false; erro: string };

export const SEM_CAIXA: Caixa = {
  pedirNotaAoPdv: async () => ({
    ok: false,
    configurado: false,
    erro: 'o NuvraPDV não está aberto neste computador',
  }),
  estadoDaNotaNoPdv: async () => ({ ok: false, sem_pdv: true }),
  mandarOTokenDoMercadoPago: async () => ({ sem_pdv: true }),
  perguntarSeOCaixaTemToken: async () => ({ sem_pdv: true }),
  pedirODiagnostico: async () => null,
};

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
