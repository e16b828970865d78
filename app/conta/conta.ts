import { EventEmitter } from 'node:events';
import { mensagemDe, type Resposta } from '../base/resposta.ts';
import { registroDe, textoDe } from '../base/valores.ts';
import { type AccountOutcome, criarEntrada, type DadosDoRegistro, type SessaoAlheia } from './entrada.ts';
import { CONTA_MUDOU, peloNumero, SERVIDOR_FORA, SESSAO_TERMINOU, semConexao } from './frases.ts';
import { abrirGuarda, type Cofre } from './guarda.ts';
import { criarLoja, type MudancaDoRecebimento, type PedirComo, type StoreReceiving } from './loja.ts';
import { renovarAcesso } from './renovacao.ts';
import { type Chamar, deuCerto, erroDe, ligarServidor } from './servidor.ts';
import { type AccountSession, type CaixaDaqui, precisaRenovar } from './sessao.ts';

export type { AccountOutcome, DadosDoRegistro, SessaoAlheia } from './entrada.ts';
export type { Cofre } from './guarda.ts';
export type { AccountSession, CaixaDaqui } from './sessao.ts';

export type AccountState =
  | {
      logado: false;
      ultimo_email: string;
      /** Nobody signed out: the server has ended the session. Only who signs in again is asked to. */
      terminou: boolean;
    }
  | {
      logado: true;
      ultimo_email: string;
      email: string;
      pdv_vinculado: boolean;
      store_id: string;
      loja_chave: string;
      nome_loja: string;
      cnpj: string;
    };

/**
 * The shop's one account on the maker's server. An answer that comes back after the account changed is dropped:
 * it can write nothing of the old shop into the new one.
 */
export interface PanelAccount {
  eventos: EventEmitter<{
    /** The server has ended the session. */
    terminou: [];
    /** It stands again, and nobody signed in on the account's screens. */
    voltou: [];
  }>;
  /** Tries this program's account first, then the point of sale's. */
  entrar(email: string, senha: string): Promise<AccountOutcome>;
  entrarComPdv(email: string, senha: string): Promise<AccountOutcome>;
  registrar(dados: DadosDoRegistro): Promise<AccountOutcome>;
  /** Takes over a session that was opened elsewhere. Rejects when the server cannot be reached. */
  assumir(sessao: SessaoAlheia): Promise<AccountOutcome>;
  sair(): void;
  /** From memory: may be asked at every repaint. */
  estado(): AccountState;
  /** A token fit to be used now, or null when nobody is signed in any more. Never fails. */
  tokenValido(): Promise<string | null>;
  /**
   * Asks the server, also for a session that it has ended before: then it may have been a mistake of an hour. Null when
   * it could not be asked.
   */
  sessaoVale(): Promise<boolean | null>;
  chamar: Chamar;
  desvincularPdv(): Promise<Resposta>;
  /** The id of the store, asked of the server only while it is unknown; empty when it still is. */
  atualizarLoja(): Promise<string>;
  /** For a store that the server no longer gives to this account; `atualizarLoja` then asks again. */
  esquecerALoja(): void;
  relerAChaveDaLoja(): Promise<string>;
  /** What was just learned of the till on this computer. */
  anotarCaixaDaqui(estado: CaixaDaqui): void;
  /** The id of the linked point-of-sale account, asked of the server while it is unknown or after a new link. */
  atualizarPdv(ligouAgora?: boolean): Promise<string>;
  dadosDaLoja(): Promise<{ nome_loja: string; cnpj: string }>;
  recebimentoDaLoja(): Promise<StoreReceiving>;
  salvarRecebimento(mudanca: MudancaDoRecebimento): Promise<StoreReceiving>;
  /** This one and `recuperarSenha` reject when the server cannot be reached. */
  perguntaDaChave(email: string): Promise<Resposta<{ pergunta: string }>>;
  /** Changes the password and signs nobody in. */
  recuperarSenha(email: string, chaveMestre: string, novaSenha: string): Promise<Resposta>;
  /**
   * The panel holds a copy of the session at each of its origins: true at the first start there after a sign-out.
   * From memory.
   */
  painelDeveEsquecer(origem: string): boolean;
  /** What it was told to forget so far is gone from the disk too, and need not be told again. */
  painelEsqueceu(): void;
  /** The live record, for reading only. */
  sessao(): Readonly<AccountSession> | null;
}

export interface OpcoesDaConta {
  dirDados: string;
  /** Origin of the API server, from the package record. */
  api: string;
  log?: (linha: string) => void;
  cofre?: Cofre;
}

/** Only where the account's own till stood there is room for a new one. */
const DEPOIS_DE_SOLTAR: Readonly<Record<CaixaDaqui, CaixaDaqui>> = {
  '': '',
  'sem-vinculo': '',
  meu: 'solto',
  solto: 'solto',
  sumiu: 'sumiu',
};

interface Dependencias {
  buscar?: typeof fetch;
  agora?: () => number;
}

export function criar(
  { dirDados, api, log = () => {}, cofre }: OpcoesDaConta,
  { buscar = fetch, agora = Date.now }: Dependencias = {},
): PanelAccount {
  const guarda = abrirGuarda({ dirDados, log, cofre });
  const perguntar = ligarServidor(api, buscar);
  const eventos: PanelAccount['eventos'] = new EventEmitter();

  /** Rejects when the server could not be asked. */
  async function renovar(minha: AccountSession): Promise<boolean> {
    const novo = await renovarAcesso(perguntar, minha.refresh_token);
    if (guarda.sessao !== minha) return guarda.sessao !== null;
    const valia = minha.access_token !== '';
    if (novo === null && !valia) return false;
    minha.access_token = novo ?? '';
    minha.access_em = agora();
    guarda.gravar();
    if (novo === null) log('conta: o servidor encerrou a sessão - vai pedir login de novo');
    if (valia !== (novo !== null)) eventos.emit(valia ? 'terminou' : 'voltou');
    return novo !== null;
  }

  const naoRenovou = (erro: unknown) => log(`conta: renovação falhou (${mensagemDe(erro)})`);

  /** A token that the server refuses before its time is renewed, and the question is put again. */
  const chamar: Chamar = async (caminho, opcoes) => {
    const resposta = await perguntar(caminho, opcoes);
    const minha = guarda.sessao;
    const recusou = resposta.status === 401 && resposta.doServidor;
    if (!recusou || !minha || !opcoes?.token || opcoes.token !== minha.access_token) return resposta;
    const vale = await renovar(minha).catch(naoRenovou);
    return vale ? perguntar(caminho, { ...opcoes, token: minha.access_token }) : resposta;
  };

  /** Empty when the session has ended. */
  async function tokenDe(minha: AccountSession): Promise<string> {
    // The old one may still be good, and a day without internet must sign nobody out.
    if (precisaRenovar(minha, agora())) await renovar(minha).catch(naoRenovou);
    return minha.access_token;
  }

  async function tokenValido(): Promise<string | null> {
    const minha = guarda.sessao;
    if (!minha) return null;
    const token = await tokenDe(minha);
    return guarda.sessao === minha ? token || null : tokenValido();
  }

  const pedirComo: PedirComo = async (minha, caminho, opcoes) => {
    const token = await tokenDe(minha);
    if (guarda.sessao !== minha) return null;
    if (!token) return { status: 401, dados: { error: SESSAO_TERMINOU }, doServidor: true };
    const resposta = await chamar(caminho, { ...opcoes, token });
    return guarda.sessao === minha ? resposta : null;
  };

  const entrada = criarEntrada({ guarda, chamar, agora, log });

  return {
    eventos,
    ...entrada,
    ...criarLoja({ guarda, pedirComo, log }),
    chamar,
    async assumir(aberta) {
      const entrou = await entrada.assumir(aberta);
      if (entrou.ok) eventos.emit('voltou');
      return entrou;
    },

    tokenValido,

    async sessaoVale() {
      const minha = guarda.sessao;
      if (!minha) return false;
      try {
        return await renovar(minha);
      } catch (erro) {
        naoRenovou(erro);
        return null;
      }
    },

    sair: guarda.encerrar,

    estado() {
      const { sessao, ultimoEmail: ultimo_email } = guarda;
      if (!sessao?.access_token) return { logado: false, ultimo_email, terminou: sessao !== null };
      const { email, pdv_db_id, store_id, loja_chave, nome_loja, cnpj } = sessao;
      const pdv_vinculado = pdv_db_id !== '';
      return { logado: true, ultimo_email, email, pdv_vinculado, store_id, loja_chave, nome_loja, cnpj };
    },

    async desvincularPdv() {
      const minha = guarda.sessao;
      if (!minha) return { ok: false, erro: 'entre na sua conta primeiro' };
      try {
        const resposta = await pedirComo(minha, '/api/auth/desvincular-pdv', { method: 'POST' });
        if (!resposta) return CONTA_MUDOU;
        if (!deuCerto(resposta))
          return { ok: false, erro: erroDe(resposta, peloNumero('HTTP', resposta.status)) };
        minha.pdv_db_id = '';
        minha.caixa_daqui = DEPOIS_DE_SOLTAR[minha.caixa_daqui];
        guarda.gravar();
        return { ok: true };
      } catch (erro) {
        return semConexao(erro);
      }
    },

    anotarCaixaDaqui(estado) {
      const { sessao } = guarda;
      if (!sessao || sessao.caixa_daqui === estado) return;
      sessao.caixa_daqui = estado;
      guarda.gravar();
    },

    async atualizarPdv(ligouAgora = false) {
      const minha = guarda.sessao;
      if (minha && (ligouAgora || !minha.pdv_db_id)) {
        try {
          const resposta = await pedirComo(minha, '/api/auth/eu');
          const ligado = resposta && deuCerto(resposta) ? textoDe(registroDe(resposta.dados).pdv_db_id) : '';
          if (ligado) {
            minha.pdv_db_id = ligado;
            if (minha.caixa_daqui !== 'meu') minha.caixa_daqui = '';
            guarda.gravar();
          }
        } catch (erro) {
          log(`conta: não consegui conferir o vínculo do PDV (${mensagemDe(erro)})`);
        }
      }
      return guarda.sessao?.pdv_db_id ?? '';
    },

    async perguntaDaChave(email) {
      const resposta = await chamar('/api/auth/pergunta-da-chave', {
        method: 'POST',
        corpo: { email: email.trim() },
      });
      if (!deuCerto(resposta)) {
        return { ok: false, erro: erroDe(resposta, 'não consegui buscar a sua pergunta') };
      }
      return { ok: true, pergunta: textoDe(registroDe(resposta.dados).pergunta) };
    },

    async recuperarSenha(email, chaveMestre, novaSenha) {
      const resposta = await chamar('/api/auth/recuperar-senha', {
        method: 'POST',
        corpo: { email: email.trim(), chave_mestre: chaveMestre, nova_senha: novaSenha },
      });
      if (!deuCerto(resposta)) {
        // Nobody's answer was judged when a page came in the server's place.
        const padrao = resposta.doServidor ? 'não deu certo — confira a resposta' : SERVIDOR_FORA;
        return { ok: false, erro: erroDe(resposta, padrao) };
      }
      return { ok: true };
    },

    painelDeveEsquecer: guarda.painelDeveEsquecer,
    painelEsqueceu: guarda.painelEsqueceu,
    sessao: () => guarda.sessao,
  };
}
