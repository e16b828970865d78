import { idDe, type Registro, textoDe } from '../base/valores.ts';

/**
 * How the account stands to the till of this computer: that one opens with it, its link is still to be recorded, the
 * account's till no longer exists anywhere, or the shopkeeper has let it go. Empty when nobody knows.
 */
export type CaixaDaqui = '' | 'meu' | 'sem-vinculo' | 'sumiu' | 'solto';

/** The signed-in account, in memory and in `conta.json`. The password is never part of it. */
export interface AccountSession {
  /** Empty once the server has ended the session: nothing and nobody gets a token that it refused. */
  access_token: string;
  /** Buys new access tokens for months; only a sign-in replaces it. */
  refresh_token: string;
  user_id: string | number;
  user_type: string;
  email: string;
  /** The point-of-sale account linked to this one; empty without a link. */
  pdv_db_id: string;
  caixa_daqui: CaixaDaqui;
  store_id: string;
  /** Opens the shop's private store; empty while the store is public. */
  loja_chave: string;
  nome_loja: string;
  cnpj: string;
  /** When the access token was obtained, in ms; 0 when nobody knows. */
  access_em: number;
}

const ESTADOS_DO_CAIXA: readonly CaixaDaqui[] = ['meu', 'sem-vinculo', 'sumiu', 'solto'];

const SEGUNDOS_DE_VIDA_DO_ACCESS = 3600;
/** Renewed this much earlier, so that a token never ends in the middle of a sign-on that passes it around. */
const FOLGA_DA_RENOVACAO = 300;

export function paraGuardar(dados: Registro): AccountSession {
  const { access_em } = dados;
  return {
    access_token: textoDe(dados.access_token),
    refresh_token: textoDe(dados.refresh_token),
    user_id: idDe(dados.user_id) || idDe(dados.id),
    user_type: textoDe(dados.user_type),
    email: textoDe(dados.email),
    pdv_db_id: textoDe(dados.pdv_db_id),
    caixa_daqui: ESTADOS_DO_CAIXA.find((um) => um === dados.caixa_daqui) ?? '',
    store_id: textoDe(dados.store_id),
    loja_chave: textoDe(dados.loja_chave),
    nome_loja: textoDe(dados.nome_loja),
    cnpj: textoDe(dados.cnpj),
    access_em: typeof access_em === 'number' ? access_em : 0,
  };
}

/** A token from the future means that the computer's clock was set back: its real age is unknown. */
export function precisaRenovar({ access_token, access_em }: AccountSession, agora: number): boolean {
  const idade = (agora - access_em) / 1000;
  return access_token !== '' && (idade < 0 || idade > SEGUNDOS_DE_VIDA_DO_ACCESS - FOLGA_DA_RENOVACAO);
}
