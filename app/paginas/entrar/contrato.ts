import type { NaPagina, Ouvir } from '../../base/ponte/contrato.ts';
import type { Resposta } from '../../base/resposta.ts';
import type { PdvPanelReply } from '../../conta/caixa.ts';
import type { AccountOutcome, AccountState, DadosDoRegistro } from '../../conta/conta.ts';

export const PONTE_DA_CONTA = 'contaDesktop';
export const PONTE_DO_CAIXA = 'pdvContaDesktop';

/** The steps of creating the point of sale's account, each told when it really begins. */
export type Passo = 'ligando-o-caixa' | 'criando-a-loja' | 'ligando-as-contas';

export type CaixaJunto =
  | { ok: true; vinculado: boolean }
  /** `impedimento`: another till stands in its place, said for the shopkeeper; empty for any other failure. */
  | { ok: false; impedimento: string };

/** The account is there in any case; `caixa` tells how it went with the till that is tried along with it. */
export type ContaCriada = AccountOutcome & { caixa?: CaixaJunto };

export interface NovoCaixa {
  nomeLoja: string;
  cnpj: string;
}

/** A refusal is the point of sale's own, whole. */
export type CaixaCriado = { ok: true; vinculado: boolean } | Extract<PdvPanelReply, { ok: false }>;

export interface ContratoDaConta {
  perguntas: {
    estado(): AccountState;
    entrar(email: string, senha: string): AccountOutcome;
    entrarComPdv(email: string, senha: string): AccountOutcome;
    registrar(dados: DadosDoRegistro): ContaCriada;
    sair(): { ok: true };
    perguntaDaChave(email: string): Resposta<{ pergunta: string }>;
    recuperarSenha(email: string, resposta: string, nova: string): Resposta;
    dadosDaLoja(): { nome_loja: string; cnpj: string };
  };
  ordens: {
    /** Opens the account screens, at the named one when it is a name. */
    abrirLogin(tela?: unknown): void;
    fecharLogin(): void;
  };
  eventos: object;
}

export interface ContratoDoCaixa {
  perguntas: {
    registrar(caixa: NovoCaixa): CaixaCriado;
    vincular(): PdvPanelReply;
    desvincular(): Resposta;
    /** `senha` is the till's own, or the answer to its master key. */
    ligar(email: string, senha: string): Resposta;
  };
  ordens: object;
  eventos: {
    mostrar: string;
    andar: Passo;
  };
}

export type ContaDesktop = NaPagina<ContratoDaConta>;

export interface PdvContaDesktop extends NaPagina<ContratoDoCaixa> {
  aoMostrar: Ouvir<string>;
  aoAndar: Ouvir<Passo>;
}

declare global {
  var contaDesktop: ContaDesktop;
  var pdvContaDesktop: PdvContaDesktop;
}
