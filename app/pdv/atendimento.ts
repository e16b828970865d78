import { type PdvLink, perguntarAoPrograma } from '../base/programaLocal.ts';
import { type Registro, textoDe } from '../base/valores.ts';
import { lerLigacao } from './ligacao.ts';

/** A customer on WhatsApp waits for some of these answers. */
const SEGUNDOS_DE_ESPERA = 4;
/** The customer's screen asks again anyway. */
const SEGUNDOS_DO_VISOR = 2.5;

export interface OpcoesDoAtendimento {
  /** Null: there is no point of sale here. Read from its link file when absent. */
  ligacao?: PdvLink | null | undefined;
  buscar?: typeof fetch;
}

type Ouvida =
  | { tipo: 'sim'; corpo: Registro }
  | { tipo: 'nao'; erro: string }
  | { tipo: 'ilegivel' | 'sem-resposta' | 'sem-pdv' };

async function perguntar(
  rota: string,
  campos: object,
  { ligacao = lerLigacao(), buscar }: OpcoesDoAtendimento,
  segundos = SEGUNDOS_DE_ESPERA,
): Promise<Ouvida> {
  if (!ligacao) return { tipo: 'sem-pdv' };
  try {
    const { aceita, corpo } = await perguntarAoPrograma(ligacao, {
      rota: `/api/atendimento/${rota}`,
      campos,
      segundos,
      buscar,
    });
    if (aceita && corpo === undefined) return { tipo: 'ilegivel' };
    return aceita && corpo?.success === true
      ? { tipo: 'sim', corpo }
      : { tipo: 'nao', erro: textoDe(corpo?.error) };
  } catch {
    return { tipo: 'sem-resposta' };
  }
}

/** The point of sale's own words for a customer, to be sent as they are. Null is "could not ask", never "no bill". */
async function pedirTexto(rota: string, campos: Record<string, string>, opcoes: OpcoesDoAtendimento) {
  if (Object.values(campos).includes('')) return null;
  const ouvida = await perguntar(rota, campos, opcoes);
  return (ouvida.tipo === 'sim' && textoDe(ouvida.corpo.texto).trim()) || null;
}

/** The open bill of whoever writes from this phone. */
export const pedirAConta = (telefone: string, opcoes: OpcoesDoAtendimento = {}): Promise<string | null> =>
  pedirTexto('conta', { telefone }, opcoes);

/** Ties the phone to a bill by the code on its paper, as the customer typed it. */
export const identificarAComanda = (
  telefone: string,
  codigo: string,
  opcoes: OpcoesDoAtendimento = {},
): Promise<string | null> => pedirTexto('identificar', { telefone, codigo }, opcoes);

/** The list may always be walked; only `ok` tells an empty customer book from one that could not be read. */
type PdvCustomersAnswer =
  | { ok: true; temConta: boolean; clientes: unknown[]; semTelefone: number }
  | { ok: false; motivo: 'sem_caixa' | 'caixa_recusou' | 'caixa_nao_respondeu'; clientes: [] };

export async function pedirOsClientes({
  busca = '',
  dbId = '',
  ...opcoes
}: OpcoesDoAtendimento & { busca?: string; dbId?: string } = {}): Promise<PdvCustomersAnswer> {
  const ouvida = await perguntar('clientes', { db_id: dbId, busca }, opcoes);
  if (ouvida.tipo !== 'sim') return { ok: false, motivo: SEM_CLIENTES[ouvida.tipo], clientes: [] };
  const { tem_conta, clientes, sem_telefone } = ouvida.corpo;
  return {
    ok: true,
    temConta: tem_conta !== false,
    clientes: Array.isArray(clientes) ? clientes : [],
    semTelefone: Number(sem_telefone) || 0,
  };
}

const SEM_CLIENTES = {
  'sem-pdv': 'sem_caixa',
  nao: 'caixa_recusou',
  ilegivel: 'caixa_nao_respondeu',
  'sem-resposta': 'caixa_nao_respondeu',
} as const;

/** The shop whose till this is; empty when it did not say. */
export async function pedirONomeDaLoja(opcoes: OpcoesDoAtendimento = {}): Promise<string> {
  const ouvida = await perguntar('cardapio', {}, opcoes);
  return ouvida.tipo === 'sim' ? textoDe(ouvida.corpo.loja).trim() : '';
}

/** What the point of sale finds wrong with its own sales, whole. Null is "could not ask", never "all is well". */
export async function pedirODiagnostico({
  dbId = '',
  ...opcoes
}: OpcoesDoAtendimento & { dbId?: string } = {}): Promise<object | null> {
  const ouvida = await perguntar('diagnostico', { db_id: dbId }, opcoes);
  return ouvida.tipo === 'sim' ? ouvida.corpo : null;
}

/**
 * What the customer is to see, when that changed since the number of an earlier answer; all of it without a number. Null:
 * there is no till, or it did not answer.
 */
export async function pedirACena(desde: unknown, opcoes: OpcoesDoAtendimento = {}): Promise<Registro | null> {
  const ouvida = await perguntar('visor', { desde }, opcoes, SEGUNDOS_DO_VISOR);
  return ouvida.tipo === 'sim' ? ouvida.corpo : null;
}

export type PdvTokenAnswer =
  | { sem_pdv: true }
  /** All that the point of sale said goes along. */
  | ({ ok: true } & Registro)
  | { ok: false; erro: string };

interface OpcoesDoToken extends OpcoesDoAtendimento {
  /** The point-of-sale account that the token belongs to. */
  dbId?: string;
  /** The account's access token, with which a point of sale without a session opens one. */
  prova?: string;
}

/** A blank token would be a question to the point of sale, and its yes would read as "stored". */
export async function mandarOTokenDoMercadoPago(
  token: string,
  opcoes: OpcoesDoToken = {},
): Promise<PdvTokenAnswer> {
  const limpo = token.trim();
  return limpo ? falarDoToken({ token: limpo }, opcoes) : { ok: false, erro: 'token vazio' };
}

export const perguntarSeOCaixaTemToken = (opcoes: OpcoesDoToken = {}): Promise<PdvTokenAnswer> =>
  falarDoToken({}, opcoes);

async function falarDoToken(
  campos: { token?: string },
  { dbId = '', prova = '', ...opcoes }: OpcoesDoToken,
): Promise<PdvTokenAnswer> {
  const ouvida = await perguntar('mercadopago', { db_id: dbId, prova, ...campos }, opcoes);
  switch (ouvida.tipo) {
    case 'sim':
      return { ...ouvida.corpo, ok: true };
    case 'sem-pdv':
      return { sem_pdv: true };
    case 'sem-resposta':
      return { ok: false, erro: 'o caixa não está aberto agora' };
    default:
      return { ok: false, erro: ('erro' in ouvida && ouvida.erro) || 'o caixa recusou o pedido' };
  }
}
