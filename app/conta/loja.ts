import { mensagemDe, type Resposta } from '../base/resposta.ts';
import { registroDe, textoDe } from '../base/valores.ts';
import { CONTA_MUDOU, peloNumero } from './frases.ts';
import type { Guarda } from './guarda.ts';
import { lojasDe } from './lojas.ts';
import { type BackendReply, deuCerto, erroDe, type OpcoesDaChamada } from './servidor.ts';
import type { AccountSession } from './sessao.ts';

/** How the store receives by Mercado Pago. Its token can be written and never read back. */
export type StoreReceiving = Resposta<{
  configurado: boolean;
  /** The last characters of the token, as the server shows them. */
  final: string;
  separado: boolean;
  conectado: boolean;
}>;

/** Only what is given changes; an empty `token` removes the one that is there. */
export interface MudancaDoRecebimento {
  token?: string | undefined;
  separado?: boolean | undefined;
  public_key?: string | undefined;
}

/** Asks in the name of one session; null when another one took its place before the answer came. */
export type PedirComo = (
  minha: AccountSession,
  caminho: string,
  opcoes?: OpcoesDaChamada,
) => Promise<BackendReply | null>;

interface Opcoes {
  guarda: Guarda;
  pedirComo: PedirComo;
  log: (linha: string) => void;
}

const MINHAS_LOJAS = '/api/stores/mine';

/** What the account knows of its store: who it is, and how it receives. */
export function criarLoja({ guarda, pedirComo, log }: Opcoes) {
  async function lojasDaConta(minha: AccountSession) {
    const resposta = await pedirComo(minha, MINHAS_LOJAS);
    return resposta ? lojasDe(resposta) : [];
  }

  async function falarDaLoja(
    opcoes: OpcoesDaChamada,
    erroDaRecusa: (resposta: BackendReply) => string,
  ): Promise<StoreReceiving> {
    const minha = guarda.sessao;
    if (!minha?.store_id) return { ok: false, erro: 'entre na sua conta' };
    try {
      const resposta = await pedirComo(minha, `/api/stores/${encodeURIComponent(minha.store_id)}`, opcoes);
      if (!resposta) return CONTA_MUDOU;
      return deuCerto(resposta) ? recebimentoDe(resposta) : { ok: false, erro: erroDaRecusa(resposta) };
    } catch (erro) {
      return { ok: false, erro: mensagemDe(erro) };
    }
  }

  return {
    async atualizarLoja(): Promise<string> {
      const minha = guarda.sessao;
      if (minha && !minha.store_id) {
        try {
          const [loja] = await lojasDaConta(minha);
          if (loja) {
            minha.store_id = loja.id;
            minha.loja_chave = loja.chave;
            guarda.gravar();
          }
        } catch (erro) {
          log(`conta: não consegui atualizar a loja (${mensagemDe(erro)})`);
        }
      }
      return guarda.sessao?.store_id ?? '';
    },

    esquecerALoja(): void {
      const { sessao } = guarda;
      if (!sessao) return;
      sessao.store_id = '';
      sessao.loja_chave = '';
      guarda.gravar();
    },

    async relerAChaveDaLoja(): Promise<string> {
      const minha = guarda.sessao;
      if (!minha?.store_id) return '';
      try {
        // An account can own two stores, each with its own key: the one that is shown counts, not the first.
        const loja = (await lojasDaConta(minha)).find(({ id }) => id === minha.store_id);
        if (loja && loja.chave !== minha.loja_chave) {
          minha.loja_chave = loja.chave;
          guarda.gravar();
        }
      } catch (erro) {
        log(`conta: não consegui reler a chave da loja (${mensagemDe(erro)})`);
      }
      return guarda.sessao?.loja_chave ?? '';
    },

    /** Read afresh each time: the shopkeeper may have renamed the store a minute ago. */
    async dadosDaLoja(): Promise<{ nome_loja: string; cnpj: string }> {
      const minha = guarda.sessao;
      try {
        const [loja] = minha ? await lojasDaConta(minha) : [];
        if (minha && loja) {
          minha.store_id = loja.id || minha.store_id;
          minha.loja_chave = loja.chave;
          minha.nome_loja = loja.nome || minha.nome_loja;
          minha.cnpj = loja.cnpj || minha.cnpj;
          guarda.gravar();
        }
      } catch (erro) {
        log(`conta: não consegui reler a loja (${mensagemDe(erro)})`);
      }
      const { nome_loja = '', cnpj = '' } = guarda.sessao ?? {};
      return { nome_loja, cnpj };
    },

    recebimentoDaLoja: (): Promise<StoreReceiving> =>
      falarDaLoja({}, ({ status }) => peloNumero('erro', status)),

    async salvarRecebimento({ token, separado, public_key }: MudancaDoRecebimento): Promise<StoreReceiving> {
      const corpo = {
        ...(typeof token === 'string' && { mercadopago_token: token.trim() }),
        ...(typeof separado === 'boolean' && { mercadopago_token_separado: separado }),
        ...(typeof public_key === 'string' && { mercadopago_public_key: public_key.trim() }),
      };
      if (guarda.sessao?.store_id && Object.keys(corpo).length === 0) {
        return { ok: false, erro: 'nada para salvar' };
      }
      return falarDaLoja({ method: 'PUT', corpo }, (resposta) =>
        erroDe(resposta, peloNumero('erro', resposta.status)),
      );
    },
  };
}

function recebimentoDe({ dados }: BackendReply): StoreReceiving {
  const loja = registroDe(dados);
  return {
    ok: true,
    configurado: Boolean(loja.mercadopago_configurado),
    final: textoDe(loja.mercadopago_final),
    separado: Boolean(loja.mercadopago_token_separado),
    conectado: Boolean(loja.mercadopago_conectado),
  };
}
