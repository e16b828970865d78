import { type PdvLink, perguntarAoPrograma } from '../../base/programaLocal.ts';
import { mensagemDe } from '../../base/resposta.ts';
import { type Registro, textoDe } from '../../base/valores.ts';
import type { CofreDoToken, ExtrasDoToken } from '../../paginas/configuracoes/contrato.ts';
import { ehTaxa } from './taxa.ts';

/** A program of this computer that keeps the shop's payment token in a vault of its own. */
export interface TokenDestination {
  /** As the shopkeeper knows it. */
  nome: string;
  /** Null when it is not here. */
  ligacao: PdvLink | null;
  /** Absent for a program with one account: to it an empty one would be another account. */
  dbId?: string;
  /** The account's access token, with which a program that has no session opens one. */
  prova: string;
}

/** `sem_pdv`: there is no such program here. */
export type TillTokenOutcome = { ok: true } | { ok: false; erro: string; sem_pdv: boolean };

const SEGUNDOS_PARA_PERGUNTAR = 4;
/** It may have to sign in at the maker's server first. */
const SEGUNDOS_PARA_MUDAR = 15;

type Buscar = typeof fetch | undefined;

async function pedir(
  ligacao: PdvLink,
  { dbId, prova }: TokenDestination,
  campos: object,
  segundos: number,
  buscar: Buscar,
): Promise<Registro> {
  const { corpo } = await perguntarAoPrograma(ligacao, {
    rota: '/api/atendimento/mercadopago',
    campos: { ...(dbId !== undefined && { db_id: dbId }), prova, ...campos },
    segundos,
    buscar,
  });
  return corpo ?? {};
}

/** Null when there is no such program here; undefined when it does not answer, which is never a missing token. */
export async function consultarToken(
  destino: TokenDestination,
  buscar?: Buscar,
): Promise<CofreDoToken | null | undefined> {
  if (!destino.ligacao) return null;
  try {
    const resposta = await pedir(destino.ligacao, destino, { token: '' }, SEGUNDOS_PARA_PERGUNTAR, buscar);
    const { sabe, configurado, motivo } = resposta;
    return { sabe: sabe === true, configurado: configurado === true, motivo: textoDe(motivo) };
  } catch {
    return undefined;
  }
}

/** What is not given stays as the program has it. */
export async function mandarTokenAoPdv(
  token: string,
  { public_key, taxa_cartao }: ExtrasDoToken,
  destino: TokenDestination,
  buscar?: Buscar,
): Promise<TillTokenOutcome> {
  const campos = {
    token,
    ...(public_key !== undefined && { public_key: public_key.trim() }),
    ...(taxa_cartao && ehTaxa(taxa_cartao) && { taxa_cartao: Number(taxa_cartao) }),
  };
  return mudar(destino, campos, buscar, ({ success, error }) =>
    success === true ? { ok: true } : naoFoi(textoDe(error) || SEM_RESPOSTA),
  );
}

/** Only its own word counts: an older program takes the removal for a question, and its yes means nothing. */
export function removerTokenDoPdv(destino: TokenDestination, buscar?: Buscar): Promise<TillTokenOutcome> {
  return mudar(destino, { remover: true }, buscar, ({ removido, consulta, error }) => {
    if (removido === true) return { ok: true };
    return naoFoi(
      consulta === true
        ? `este ${destino.nome} ainda é de uma versão antiga — feche e abra o programa uma vez para ele se atualizar, e desconecte de novo`
        : textoDe(error) || SEM_RESPOSTA,
    );
  });
}

const SEM_RESPOSTA = 'o caixa não respondeu';
const naoFoi = (erro: string): TillTokenOutcome => ({ ok: false, sem_pdv: false, erro });

async function mudar(
  destino: TokenDestination,
  campos: object,
  buscar: Buscar,
  julgar: (resposta: Registro) => TillTokenOutcome,
): Promise<TillTokenOutcome> {
  const { nome, ligacao } = destino;
  if (!ligacao) return { ok: false, sem_pdv: true, erro: `o ${nome} não está aberto neste computador` };
  try {
    return julgar(await pedir(ligacao, destino, campos, SEGUNDOS_PARA_MUDAR, buscar));
  } catch (erro) {
    return naoFoi(`o ${nome} não respondeu (${mensagemDe(erro)})`);
  }
}
