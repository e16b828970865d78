import { setTimeout as pausa } from 'node:timers/promises';
import { mensagemDe } from '../base/resposta.ts';
import { idDe, registroDe, textoDe } from '../base/valores.ts';
import type { PanelAccount, SessaoAlheia } from '../conta/conta.ts';
import type { AccountSession } from '../conta/sessao.ts';

const ENTRE_TENTATIVAS_MS = 15_000;
/** A panel that loses what it is given each time would load for ever. */
const ENTRE_DEVOLUCOES_MS = 10 * 60_000;

interface Opcoes {
  conta: Pick<PanelAccount, 'sessao' | 'sessaoVale' | 'assumir'>;
  /** Loads the panel again, which then gets the program's session. */
  recarregar(): void;
  /** Somebody else than before is signed in now. */
  aoTrocarDeConta(): void;
  log(linha: string): void;
  agora?: () => number;
}

/**
 * The panel keeps a session of its own, and asks for a sign-in when the server has ended it. Whoever signs in there is in
 * the whole program: of two sessions the one that the server still takes counts.
 */
export function criarSessaoDoPainel({ conta, recarregar, aoTrocarDeConta, log, agora = Date.now }: Opcoes) {
  /** What the panel had of this program, by refresh token. */
  const daqui = new Set<string>();
  let ultimaDevolucao = Number.NEGATIVE_INFINITY;
  let vez = 0;

  async function assumir(doPainel: SessaoAlheia): Promise<void> {
    const minha = ++vez;
    const antes = conta.sessao()?.user_id;
    while (minha === vez) {
      try {
        const entrou = await conta.assumir(doPainel);
        if (!entrou.ok) return log(`conta: a entrada feita no painel não valeu aqui (${entrou.erro})`);
        daqui.add(doPainel.refresh_token);
        if (String(antes ?? '') !== String(conta.sessao()?.user_id ?? '')) aoTrocarDeConta();
        return;
      } catch (erro) {
        log(`conta: ainda não consegui trazer a entrada feita no painel (${mensagemDe(erro)})`);
        await pausa(ENTRE_TENTATIVAS_MS);
      }
    }
  }

  /** The panel asks for a sign-in. */
  async function ficouDeFora(): Promise<void> {
    if (!conta.sessao() || !(await conta.sessaoVale())) return;
    if (agora() - ultimaDevolucao < ENTRE_DEVOLUCOES_MS) return;
    ultimaDevolucao = agora();
    recarregar();
  }

  /** Both are signed in, each by itself: the panel's session is the later one, or one that was left there long ago. */
  async function escolher(doPainel: SessaoAlheia): Promise<void> {
    const vale = await conta.sessaoVale();
    if (vale === false) await assumir(doPainel);
    if (!vale) return;
    daqui.add(doPainel.refresh_token);
    recarregar();
  }

  return {
    ficouDeFora,

    /** What the panel gets at its start, when `tinha` is what it kept until then. From memory. */
    conceder(tinha: unknown): Readonly<AccountSession> | null {
      const minha = conta.sessao();
      if (minha) daqui.add(minha.refresh_token);
      const doPainel = lerSessao(tinha);
      // Without an account here, the shop may well be signed in to the panel alone.
      if (minha && doPainel && !daqui.has(doPainel.refresh_token)) {
        void escolher(doPainel);
        return null;
      }
      return minha?.access_token ? minha : null;
    },

    /** Somebody signed in on the panel's page, or it has lost its session. */
    mudou(agoraTem: unknown): void {
      const doPainel = lerSessao(agoraTem);
      if (!doPainel) void ficouDeFora();
      else if (doPainel.refresh_token !== conta.sessao()?.refresh_token) void assumir(doPainel);
    },
  };
}

function lerSessao(lida: unknown): SessaoAlheia | null {
  const { refresh_token, user_type, user_id } = registroDe(lida);
  const renovacao = textoDe(refresh_token);
  return renovacao
    ? { refresh_token: renovacao, user_type: textoDe(user_type), user_id: idDe(user_id) }
    : null;
}
