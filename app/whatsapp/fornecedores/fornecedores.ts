import type { ContaDaLoja } from '../../base/contaDaLoja.ts';
import { lembrancaDosMarcados, mandarPrecos, sincronizarGrupos } from './gruposDeFornecedor.ts';
import { mensagemDeGrupo } from './mensagemDeGrupo.ts';
import { lerTabelaDePrecos } from './tabelaDePrecos.ts';

interface Opcoes {
  conta: Pick<ContaDaLoja, 'tokenValido' | 'chamar'>;
  /** The groups of the shop's number; null while WhatsApp is not connected. */
  grupos(): Promise<{ id: string; nome: string }[]> | null;
  agora?: () => number;
}

/** Reads what suppliers charge in the groups that the shopkeeper marked. It only listens: nothing is ever sent there. */
export function criarFornecedores({ conta, grupos, agora = Date.now }: Opcoes) {
  const marcados = lembrancaDosMarcados(conta, agora);

  return {
    /** Whenever WhatsApp has connected, and for every account that signs in. */
    async mandarOsGrupos(): Promise<void> {
      try {
        await sincronizarGrupos(conta, (await grupos()) ?? []);
      } catch {
        // WhatsApp did not say which groups there are; the next connection asks again.
      }
      // A group marked while the program was closed is read from its first table on.
      await marcados({ forcar: true });
    },

    /** Any message as WhatsApp delivers it. Answers whether its prices are in the shop's purchases. */
    async lerPrecoDeGrupo(crua: unknown): Promise<boolean> {
      const mensagem = mensagemDeGrupo(crua);
      if (!mensagem || !(await marcados()).has(mensagem.grupoId)) return false;
      const linhas = lerTabelaDePrecos(mensagem.texto);
      return linhas.length > 0 && mandarPrecos(conta, mensagem, linhas);
    },
  };
}
