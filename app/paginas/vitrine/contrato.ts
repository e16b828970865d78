import type { Resposta } from '../../base/resposta.ts';
import type { PrintOutcome } from '../../impressao/cupom.ts';
import type { PdvTokenAnswer } from '../../pdv/atendimento.ts';
import type { FiscalNoteOutcome, FiscalNoteState } from '../../pdv/notaFiscal.ts';
import type { Whatsapp } from '../../vitrine/servicos.ts';

export const PONTE = 'razidiDesktop';
export const PONTE_DO_WHATSAPP = 'razidiDesktop.whatsapp';

/** The shop's session, as the panel keeps it for itself. */
export interface VitrineSessionGrant {
  access_token: string;
  refresh_token: string;
  user_type: string;
  user_id: string | number;
  /** Where the session may be written, each exactly as a page tells its own origin. */
  origens: readonly string[];
}

/** What a page of the Vitrine view learns before any script of its own runs; null when it is not the panel. */
export type Chegada = {
  sessao: VitrineSessionGrant | null;
  /** Since the panel's last start somebody signed out of the program. */
  saiu: boolean;
} | null;

/** The session that the panel keeps for itself, whoever opened it. */
export type SessaoGuardada = Omit<VitrineSessionGrant, 'access_token' | 'origens'>;

export type { PrintOutcome };

export interface ContratoDaVitrine {
  perguntas: {
    perguntarAAjuda(corpo: unknown): unknown;
    abrirNoNavegador(): Resposta;
    sair(): { ok: true };
    dadosDaConta(): { nome_loja: string; cnpj: string };
    lojaEscolhida(loja: unknown): boolean;
    imprimirNativo(texto: string): PrintOutcome;
    listarImpressoras(): { nome: string; padrao: boolean }[];
    abrirWhatsapp(telefone: string, mensagem: string): { ok: boolean; conversa: boolean };
    emitirNota(pedido: object): FiscalNoteOutcome;
    estadoDaNota(): FiscalNoteState;
    mandarTokenAoCaixa(token: string): PdvTokenAnswer;
    caixaTemToken(): PdvTokenAnswer;
    diagnosticoDoCaixa(): object | null;
  };
  ordens: {
    avisarPedidoNovo(): void;
    trazerAFrente(): void;
    avisoNestePcMudou(toca: boolean): void;
    /** Somebody signed in on the panel's own page, or it has lost its session. */
    sessaoMudou(sessao: SessaoGuardada | null): void;
  };
  eventos: object;
}

export interface ContratoDoWhatsappNoPainel {
  perguntas: Omit<Whatsapp, 'aoMudar' | 'abrirConversa'> & {
    telefoneDaAgenda(telefone: string): { telefone: string | null };
    abrirNaAba(telefone: string): { ok: true };
  };
  ordens: object;
  eventos: { mudou: object };
}
