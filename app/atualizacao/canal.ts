import type { PanelAccount } from '../conta/conta.ts';

interface Opcoes {
  conta: Pick<PanelAccount, 'estado'>;
  /** From the package record. */
  contasDeTeste: readonly string[];
}

/** Which of the maker's releases this shop sees. */
export function criarCanal({ conta, contasDeTeste }: Opcoes) {
  /** Of who is signed in, or else of who last was: signing out for a night changes no program. */
  function emailDaContaParaOCanal(): string {
    const estado = conta.estado();
    return (estado.logado && estado.email) || estado.ultimo_email;
  }

  return {
    ehContaDeTeste: () => contasDeTeste.includes(emailDaContaParaOCanal().trim().toLowerCase()),
  };
}
