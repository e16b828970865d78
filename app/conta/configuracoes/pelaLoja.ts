import type { Resposta } from '../../base/resposta.ts';
import { type Registro, registroDe, textoDe } from '../../base/valores.ts';
import type { PanelAccount } from '../conta.ts';
import { peloNumero, semConexao } from '../frases.ts';
import { type BackendReply, deuCerto, erroDe, type OpcoesDaChamada } from '../servidor.ts';

export type ContaComLoja = Pick<
  PanelAccount,
  'tokenValido' | 'chamar' | 'sessao' | 'atualizarLoja' | 'esquecerALoja'
>;

const SEM_CONTA = { ok: false, erro: 'entre na sua conta' } as const;
const SEM_LOJA = {
  ok: false,
  erro: 'a sua conta ainda não tem uma loja na Vitrine — abra a aba Vitrine e crie a sua loja primeiro',
} as const;

interface Pedido extends OpcoesDaChamada {
  caminho: string;
}

interface Opcoes {
  /** The account may have another store by now than when it signed in: it is looked up, and asked for, once more. */
  procurarOutra?: boolean;
}

/**
 * Asks the maker's server something about the store of whoever is signed in. The store always comes from the account,
 * never from a page.
 */
export async function pedirPelaLoja(
  conta: ContaComLoja,
  montar: (loja: string) => Pedido,
  { procurarOutra = false }: Opcoes = {},
): Promise<Resposta<{ dados: Registro }>> {
  async function enviar(loja: string): Promise<BackendReply | null> {
    const token = await conta.tokenValido();
    const { caminho, ...opcoes } = montar(loja);
    return token ? conta.chamar(caminho, { ...opcoes, token }) : null;
  }

  if (!conta.sessao()) return SEM_CONTA;
  try {
    const loja = await conta.atualizarLoja();
    if (!loja) return SEM_LOJA;
    let resposta = await enviar(loja);
    if (procurarOutra && resposta?.status === 404 && resposta.doServidor) {
      conta.esquecerALoja();
      const outra = await conta.atualizarLoja();
      if (!outra) return SEM_LOJA;
      if (outra !== loja) resposta = await enviar(outra);
    }
    if (!resposta) return SEM_CONTA;
    if (deuCerto(resposta)) return { ok: true, dados: registroDe(resposta.dados) };
    const mensagem = textoDe(registroDe(resposta.dados).message);
    return { ok: false, erro: erroDe(resposta, mensagem || peloNumero('erro', resposta.status)) };
  } catch (erro) {
    return semConexao(erro);
  }
}
