import type { Configuracao } from '../../base/configuracao.ts';
import { registroDe } from '../../base/valores.ts';

/** What the maker's server knows of the account that is signed in. */
export interface ContaDoModo {
  sessao(): Readonly<{ email: string }> | null;
  tokenValido(): Promise<string | null>;
  chamar(caminho: string, opcoes: { token: string }): Promise<{ status: number; dados: unknown }>;
}

interface Opcoes {
  conta: ContaDoModo;
  config: Configuracao;
  agora?: () => number;
}

const UMA_HORA_MS = 60 * 60_000;
/** Nobody could be asked: the next message asks again. */
const DEPOIS_DE_FALHAR_MS = 60_000;

export type ModoVendedor = ReturnType<typeof criarModoVendedor>;

/** Whether this WhatsApp is the maker's own, which sells its programs there. Only its own accounts may say so. */
export function criarModoVendedor({ conta, config, agora = Date.now }: Opcoes) {
  let resposta: { email: string; administra: boolean } | null = null;
  let proxima = { email: '', quando: 0 };

  /** By the last answer that is about this account; a stale one is asked for again meanwhile. */
  function podeSer(): boolean {
    const email = conta.sessao()?.email ?? '';
    if (email && (proxima.email !== email || agora() >= proxima.quando)) {
      proxima = { email, quando: agora() + UMA_HORA_MS };
      void perguntar(email);
    }
    return email !== '' && resposta?.email === email && resposta.administra;
  }

  async function perguntar(email: string): Promise<void> {
    try {
      const token = await conta.tokenValido();
      const { status, dados } = await conta.chamar('/api/auth/eu', { token: token ?? '' });
      if (status !== 200) throw new Error(`HTTP ${status}`);
      if (conta.sessao()?.email === email) {
        resposta = { email, administra: registroDe(dados).user_type === 'admin' };
      }
    } catch {
      proxima = { email, quando: agora() + DEPOIS_DE_FALHAR_MS };
    }
  }

  const ligado = () => config.lerConfig().atendimentoModoVendedor === true;
  return {
    podeSer,
    ligado,
    /** From memory: asked with every message. */
    ativo: (): boolean => ligado() && podeSer(),
  };
}
