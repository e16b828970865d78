import type { Atendentes } from '../../base/ponte/contrato.ts';
import type { ContratoDoWhatsapp } from '../../paginas/whatsapp/contrato.ts';
import type { Atendimento } from '../conexao.ts';

type PerguntasDoRobo = Pick<
  ContratoDoWhatsapp['perguntas'],
  | 'pausarORobo'
  | 'pausaDoRobo'
  | 'atendimento'
  | 'definirAtendimento'
  | 'gemini'
  | 'conversarComAIA'
  | 'lerOPedidoDeCadastro'
  | 'cadastrarProdutos'
>;

/** Whoever answers customers in the shop's place, and what the tab asks of it. */
export interface Robo {
  /** What it makes of whatever arrives. */
  atendimento: Partial<Atendimento>;
  /** A person of the shop has just written to this customer. */
  lojaFalou(telefone: string): void;
  /** Tells the customer how her order is getting on. */
  avisarStatus(pedido: object, momento: string): Promise<{ enviado: boolean; motivo: string }>;
  perguntas: Atendentes<PerguntasDoRobo>;
}

const AUSENTE = 'este programa ainda não atende sozinho';

function ninguem(): never {
  throw new Error(AUSENTE);
}

/** Nobody decides anything: people answer by hand. */
export const SEM_ROBO: Robo = {
  atendimento: {},
  lojaFalou() {},
  avisarStatus: async () => ({ enviado: false, motivo: AUSENTE }),
  perguntas: {
    pausarORobo: () => ({ ok: false, erro: AUSENTE }),
    pausaDoRobo: (telefone) => ({ ok: true, telefone, pausadoAte: 0 }),
    atendimento: ninguem,
    definirAtendimento: ninguem,
    gemini: ninguem,
    conversarComAIA: ninguem,
    lerOPedidoDeCadastro: ninguem,
    cadastrarProdutos: ninguem,
  },
};
