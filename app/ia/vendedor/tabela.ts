import { numeroDe, registroDe, textoDe } from '../../base/valores.ts';

export interface Preco {
  nome: string;
  preco: number;
  /** "por mês", what it holds, whatever the maker says beside it. */
  descricao: string;
}

interface Opcoes {
  /** Both ways to the payment worker, in the order in which they are tried. */
  cobradores: readonly string[];
  buscar?: typeof fetch;
  agora?: () => number;
}

const UMA_HORA_MS = 60 * 60_000;
const SEGUNDOS_DE_ESPERA = 8;

/** What the maker's programs cost. The last good table stays when nobody can be asked; null before the first. */
export function criarTabelaDePrecos({ cobradores, buscar = fetch, agora = Date.now }: Opcoes) {
  let tabela: readonly Preco[] | null = null;
  let valeAte = 0;

  return async (): Promise<readonly Preco[] | null> => {
    if (agora() < valeAte) return tabela;
    for (const cobrador of cobradores) {
      const nova = await pedir(`${cobrador}/tabela-de-precos`, buscar);
      if (!nova) continue;
      tabela = nova;
      valeAte = agora() + UMA_HORA_MS;
      break;
    }
    return tabela;
  };
}

async function pedir(endereco: string, buscar: typeof fetch): Promise<Preco[] | null> {
  try {
    const resposta = await buscar(endereco, { signal: AbortSignal.timeout(SEGUNDOS_DE_ESPERA * 1000) });
    const { precos } = registroDe(resposta.ok && (await resposta.json()));
    if (!Array.isArray(precos)) return null;
    return precos.map(registroDe).flatMap(({ nome, preco, descricao }) => {
      const valor = numeroDe(preco);
      return textoDe(nome) && valor >= 0
        ? [{ nome: textoDe(nome), preco: valor, descricao: textoDe(descricao) }]
        : [];
    });
  } catch {
    return null;
  }
}
