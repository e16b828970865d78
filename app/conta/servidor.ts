import { falhaDaRede } from '../base/resposta.ts';
import { type Registro, registroDe, textoDe } from '../base/valores.ts';

/** Any status is an answer; what it means is the caller's to judge. */
export interface BackendReply {
  status: number;
  /** The JSON body; an empty record when there is none. */
  dados: Registro | unknown[];
  /** False when a page came in place of JSON: a proxy or a balancer spoke, and the server never heard us. */
  doServidor: boolean;
}

export interface OpcoesDaChamada {
  method?: string;
  token?: string;
  corpo?: object;
  cabecalhos?: Record<string, string>;
  /** How long the server may keep silent; a minute when not given. */
  segundos?: number;
}

/** Rejects when the server cannot be reached or keeps silent for too long; the reason is fit to be shown. */
export type Chamar = (caminho: string, opcoes?: OpcoesDaChamada) => Promise<BackendReply>;

const SEGUNDOS_PARA_O_SERVIDOR = 60;

export function ligarServidor(api: string, buscar: typeof fetch): Chamar {
  return async (caminho, opcoes = {}) => {
    const { method = 'GET', token, corpo, cabecalhos, segundos = SEGUNDOS_PARA_O_SERVIDOR } = opcoes;
    try {
      const resposta = await buscar(`${api}${caminho}`, {
        method,
        headers: {
          'Content-Type': 'application/json',
          ...(token && { Authorization: `Bearer ${token}` }),
          ...cabecalhos,
        },
        body: corpo ? JSON.stringify(corpo) : null,
        signal: AbortSignal.timeout(segundos * 1000),
      });
      return { status: resposta.status, ...lerCorpo(await resposta.text()) };
    } catch (erro) {
      throw new Error(falhaDaRede(erro, segundos));
    }
  };
}

/** The server did what it was asked. A proxy's friendly page with status 200 is no such thing. */
export const deuCerto = ({ status, doServidor }: BackendReply): boolean => status === 200 && doServidor;

export const erroDe = ({ dados }: BackendReply, padrao: string): string =>
  textoDe(registroDe(dados).error) || padrao;

function lerCorpo(corpo: string): Omit<BackendReply, 'status'> {
  try {
    const lido: unknown = corpo ? JSON.parse(corpo) : {};
    return { dados: Array.isArray(lido) ? lido : registroDe(lido), doServidor: true };
  } catch {
    return { dados: {}, doServidor: false };
  }
}
