/*
 * Turns a login, a point-of-sale login, a registration or a refresh token from elsewhere into the
 * session that `guarda` holds. A way in takes a check from `comecar`, asks the server through
 * `chamar`, and passes a reply that carries a token to `absorver`. That one swaps the session in,
 * lets `identificar` complete it with the account's and the store's data, and then saves it. The
 * check ties an answer to the gesture that asked for it, so a late one cannot replace a newer
 * session.
 */
import { mensagemDe, type Resposta } from '../base/resposta.ts';
import { idDe, registroDe, textoDe } from '../base/valores.ts';
import { CONTA_MUDOU, SERVIDOR_FORA, SESSAO_TERMINOU, semConexao } from './frases.ts';
import type { Guarda } from './guarda.ts';
import { lojasDe } from './lojas.ts';
import { renovarAcesso } from './renovacao.ts';
import { type BackendReply, type Chamar, deuCerto, erroDe } from './servidor.ts';
import { type AccountSession, paraGuardar } from './sessao.ts';

/** The e-mail of who is in now, or the sentence for who is not. */
export type AccountOutcome = Resposta<{ email: string }>;

export interface DadosDoRegistro {
  nome: string;
  email: string;
  senha: string;
  /** The answer to `pergunta`: the only way back for who forgets the password. */
  chaveMestre: string;
  pergunta: string;
  whatsapp: string;
  cnpj?: string;
  nomeLoja?: string;
  indicacao?: string;
}

/** A session as one of the maker's pages keeps it. */
export type SessaoAlheia = Pick<AccountSession, 'refresh_token' | 'user_type' | 'user_id'>;

interface Opcoes {
  guarda: Guarda;
  chamar: Chamar;
  agora: () => number;
  log: (linha: string) => void;
}

/** Whoever signs in waits for it, and what it tells can be asked again later. */
const SEGUNDOS_PARA_A_IDENTIDADE = 8;

/** The ways into an account. One gesture at a time: whoever tries again gives up the try before. */
export function criarEntrada({ guarda, chamar, agora, log }: Opcoes) {
  let gestos = 0;

  // The returned check holds while no later gesture began and the session is still the same
  // object. If gesture 1 is waiting when gesture 2 starts, `gestos` is 2 and the answer to 1 is
  // dropped; a sign-out in between drops it too.
  function comecar(): () => boolean {
    const gesto = ++gestos;
    const antes = guarda.sessao;
    return () => gesto === gestos && guarda.sessao === antes;
  }

  async function entrar(email: string, senha: string): Promise<AccountOutcome> {
    const aindaVale = comecar();
    let resposta: BackendReply;
    try {
      resposta = await chamar('/api/auth/login', { method: 'POST', corpo: { email, password: senha } });
    } catch (erro) {
      return semConexao(erro);
    }
    if (trouxeSessao(resposta)) return absorver(resposta.dados, { email }, aindaVale);

    const recusada = credencialRecusada(resposta);
    if (recusada) {
      // Shops that had the point of sale before this program have their account there.
      const peloPdv = await entrarPeloPdv(email, senha, aindaVale);
      if (peloPdv.ok) return peloPdv;
    }
    // The words come from the first reply, even when the point of sale was tried as well. A bare
    // 401 from the server reads as a wrong password, a bare 502 as a server that is down.
    const { error, msg } = registroDe(resposta.dados);
    const palavras = textoDe(error) || textoDe(msg);
    return { ok: false, erro: palavras || (recusada ? 'e-mail ou senha errados' : SERVIDOR_FORA) };
  }

  async function entrarPeloPdv(email: string, senha: string, aindaVale = comecar()): Promise<AccountOutcome> {
    try {
      const resposta = await chamar('/api/auth/sincronizar-pdv', { method: 'POST', corpo: { email, senha } });
      if (trouxeSessao(resposta)) return absorver(resposta.dados, { email }, aindaVale);
      return { ok: false, erro: erroDe(resposta, 'não consegui conferir a conta do PDV') };
    } catch (erro) {
      return semConexao(erro);
    }
  }

  async function registrar(dados: DadosDoRegistro): Promise<AccountOutcome> {
    const aindaVale = comecar();
    const { nome, email, senha, chaveMestre, pergunta, whatsapp, cnpj, indicacao } = dados;
    // A name of blanks only becomes empty and is then left out of the request, as are an empty
    // `cnpj` and `indicacao`.
    const nomeLoja = dados.nomeLoja?.trim();
    try {
      const resposta = await chamar('/api/auth/register', {
        method: 'POST',
        corpo: {
          name: nome,
          email,
          password: senha,
          user_type: 'store_owner',
          phone: whatsapp.replace(/\D/g, ''),
          chave_mestre: chaveMestre,
          chave_mestre_pergunta: pergunta,
          ...(cnpj && { cnpj }),
          ...(nomeLoja && { nome_loja: nomeLoja }),
          ...(indicacao && { indicacao }),
        },
      });
      if (trouxeSessao(resposta)) {
        return absorver(resposta.dados, { email, nome_loja: nomeLoja, cnpj }, aindaVale);
      }
      return { ok: false, erro: erroDe(resposta, 'não consegui criar a conta') };
    } catch (erro) {
      return semConexao(erro);
    }
  }

  async function assumir(aberta: SessaoAlheia): Promise<AccountOutcome> {
    const aindaVale = comecar();
    // No catch here: a failed connection rejects to the caller, while a refused token comes back
    // as an ended session.
    const access_token = await renovarAcesso(chamar, aberta.refresh_token);
    if (!access_token) return { ok: false, erro: SESSAO_TERMINOU };
    const entrou = await absorver({ ...aberta, access_token }, { email: '' }, aindaVale);
    // No e-mail was typed on this way in, so the one to remember is known only after `absorver`
    // has asked the server.
    if (entrou.ok) guarda.lembrarOEmail(entrou.email);
    return entrou;
  }

  async function absorver(
    dados: BackendReply['dados'],
    digitado: { email: string; nome_loja?: string | undefined; cnpj?: string | undefined },
    aindaVale: () => boolean,
  ): Promise<AccountOutcome> {
    // Must come before `trocar`: the check compares the session object, and would fail once `nova`
    // is in place.
    if (!aindaVale()) return CONTA_MUDOU;
    const nova = paraGuardar({ ...registroDe(dados), ...digitado, access_em: agora() });
    const antes = guarda.sessao;
    // The same account signing in again keeps what is known of the till here; another account does
    // not inherit it. Ids are compared as text, so 7 and "7" match.
    if (antes && String(antes.user_id) === String(nova.user_id)) nova.caixa_daqui = antes.caixa_daqui;
    // Goes in before `identificar`, because `chamar` renews a refused token only when it belongs
    // to the current session.
    guarda.trocar(nova);
    guarda.lembrarOEmail(digitado.email);
    try {
      await identificar(nova);
    } catch (erro) {
      log(`conta: identidade incompleta (${mensagemDe(erro)}) - sigo com os tokens`);
    }
    // Signing out or switching accounts during the questions above leaves another session in
    // `guarda`, which must not be reported as this one.
    if (guarda.sessao !== nova) return CONTA_MUDOU;
    guarda.gravar();
    return { ok: true, email: nova.email };
  }

  async function identificar(nova: AccountSession): Promise<void> {
    const comoEla = { token: nova.access_token, segundos: SEGUNDOS_PARA_A_IDENTIDADE };
    const eu = await chamar('/api/auth/eu', comoEla);
    if (deuCerto(eu)) {
      const { email, pdv_db_id, user_id } = registroDe(eu.dados);
      nova.email = textoDe(email) || nova.email;
      nova.pdv_db_id = textoDe(pdv_db_id);
      nova.user_id = idDe(user_id) || nova.user_id;
    }
    // Asked even when the reply above was not a success. Only the first store of the list is used;
    // with none, the store fields stay as they were.
    const [loja] = lojasDe(await chamar('/api/stores/mine', comoEla));
    if (!loja) return;
    nova.store_id = loja.id;
    nova.loja_chave = loja.chave;
    // What was typed a moment ago wins over the store's record.
    nova.nome_loja ||= loja.nome;
    nova.cnpj ||= loja.cnpj;
  }

  return {
    entrar,
    // Takes just two arguments, so a call from outside always starts its own gesture.
    entrarComPdv: (email: string, senha: string) => entrarPeloPdv(email, senha),
    registrar,
    assumir,
  };
}

/**
 * The status alone is not enough: a 200 without an access token signs nobody in.
 */
const trouxeSessao = ({ status, dados }: BackendReply): boolean =>
  [200, 201].includes(status) && textoDe(registroDe(dados).access_token) !== '';

/** A proxy's or a hosting page with one of these is a server that is down, never a wrong password. */
const credencialRecusada = ({ status, doServidor }: BackendReply): boolean =>
  doServidor && [400, 401, 403, 404, 422].includes(status);
