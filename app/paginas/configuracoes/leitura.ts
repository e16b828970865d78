import { ehFalha, type Falha } from '../../base/ponte/contrato.ts';
import type { StoreReceiving } from '../../conta/loja.ts';
import { criarValor } from '../pecas/valor.ts';
import type { SettingsState } from './contrato.ts';

export type Dentro = Extract<SettingsState, { logado: true }>;
export type Recebimento = Extract<StoreReceiving, { ok: true }>;

export interface Lido {
  estado: SettingsState;
  /** As the server last told it: a server that cannot be asked takes back nothing. Null while it never answered. */
  recebimento: Recebimento | null;
  /** Grows with each reading. What a card asks for itself, it asks again then. */
  vez: number;
}

interface Opcoes {
  perguntar(): Promise<SettingsState | Falha>;
  agora?: () => number;
}

/** Every switch of windows says that somebody looks at the page again. */
const MS_ENTRE_VOLTAS = 2000;

export type Leitura = ReturnType<typeof criarLeitura>;

/** What the page knows of the account, the store and the programs of this computer. */
export function criarLeitura({ perguntar, agora = Date.now }: Opcoes) {
  const lido = criarValor<Lido | null>(null);
  let vez = 0;
  let ultimaVolta = Number.NEGATIVE_INFINITY;

  /** `salvo`: what the server answered to a change, which counts even if it cannot be asked again now. */
  async function carregar(salvo?: Recebimento): Promise<void> {
    const minha = ++vez;
    const mostrado = lido.ler();
    if (salvo && mostrado) lido.mudar({ ...mostrado, recebimento: salvo });
    const resposta = await perguntar().catch(() => null);
    // Of two readings the later one knows more, whichever ends first.
    if (minha !== vez) return;
    const antes = lido.ler();
    const falhou = !resposta || ehFalha(resposta);
    if (falhou && antes) return;
    const estado = falhou ? { logado: false as const } : resposta;
    const recebimento = estado.logado && estado.vitrine.ok ? estado.vitrine : (antes?.recebimento ?? null);
    lido.mudar({ estado, recebimento, vez });
  }

  return {
    lido,
    carregar,
    async voltou(): Promise<void> {
      if (agora() - ultimaVolta < MS_ENTRE_VOLTAS) return;
      ultimaVolta = agora();
      await carregar();
    },
  };
}
