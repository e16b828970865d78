import type { ContaDaLoja } from '../../base/contaDaLoja.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import type { PriceLine } from './tabelaDePrecos.ts';

/**
 * The shop's purchases on the maker's server: which groups there are, which of them the shopkeeper marked as
 * suppliers', and what these charge. Customers' messages are being delivered meanwhile, so that nothing here throws.
 */

const SEGUNDOS_DE_ESPERA = 20;
const MS_ENTRE_PERGUNTAS = 5 * 60_000;
/** The server takes no longer list. */
const TETO_DE_GRUPOS = 500;

type Conta = Pick<ContaDaLoja, 'tokenValido' | 'chamar'>;

/** Null without an answer of the server's own. */
async function falar(conta: Conta, caminho: string, method = 'GET', corpo?: object): Promise<unknown> {
  try {
    const token = await conta.tokenValido();
    if (!token) return null;
    const { status, dados, doServidor } = await conta.chamar(`/api/compras/${caminho}`, {
      method,
      token,
      segundos: SEGUNDOS_DE_ESPERA,
      ...(corpo && { corpo }),
    });
    return doServidor && status >= 200 && status < 300 ? dados : null;
  } catch {
    return null;
  }
}

/**
 * Tells the server what there is to mark. It adds what it lacks and takes no mark away, also not from a group that
 * the shop has left. Answers how many were new to it.
 */
export async function sincronizarGrupos(
  conta: Conta,
  grupos: readonly { id: string; nome: string }[],
): Promise<number> {
  const lista = grupos
    .map(({ id, nome }) => ({ grupo_id: textoDe(id).trim(), nome: textoDe(nome).trim() }))
    .filter(({ grupo_id }) => grupo_id)
    .slice(0, TETO_DE_GRUPOS);
  if (lista.length === 0) return 0;
  const { novos } = registroDe(await falar(conta, 'grupos', 'PUT', { grupos: lista }));
  return typeof novos === 'number' ? novos : 0;
}

/** Empty when nobody could be asked: without an answer no group is read. */
async function gruposMarcados(conta: Conta): Promise<ReadonlySet<string>> {
  const { grupos } = registroDe(await falar(conta, 'grupos'));
  const lista = Array.isArray(grupos) ? grupos.map(registroDe) : [];
  return new Set(lista.filter(({ marcado }) => marcado).map(({ grupo_id }) => textoDe(grupo_id)));
}

/** The marked groups, asked for once in five minutes, however many messages come at once; `forcar` asks now. */
export function lembrancaDosMarcados(conta: Conta, agora: () => number) {
  let resposta: Promise<ReadonlySet<string>> | undefined;
  let perguntouEm = 0;
  return ({ forcar = false } = {}): Promise<ReadonlySet<string>> => {
    // After a clock that was set back too.
    const venceu = Math.abs(agora() - perguntouEm) >= MS_ENTRE_PERGUNTAS;
    if (!resposta || forcar || venceu) {
      perguntouEm = agora();
      resposta = gruposMarcados(conta);
    }
    return resposta;
  };
}

/** True when the server has them, also from an earlier delivery of the same message. */
export const mandarPrecos = async (
  conta: Conta,
  { grupoId, mensagemId }: { grupoId: string; mensagemId: string },
  linhas: readonly PriceLine[],
): Promise<boolean> =>
  Boolean(await falar(conta, 'precos', 'POST', { grupo_id: grupoId, mensagem_id: mensagemId, linhas }));
