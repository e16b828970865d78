import { ehRegistro } from '../base/valores.ts';

interface ContaParaAjuda {
  tokenValido(): Promise<string | null>;
  chamar(
    caminho: string,
    opcoes: { method: string; token: string; corpo: object; cabecalhos: Record<string, string> },
  ): Promise<{ status: number; dados: unknown; doServidor: boolean }>;
}

/**
 * Puts the panel's help question to the maker's server, together with the shop's own AI key when there is one:
 * the key never enters the page. Null sends the panel back to its usual way of asking.
 */
export async function perguntarAAjuda(
  conta: ContaParaAjuda,
  corpo: unknown,
  lerChaveDaLoja: () => string,
): Promise<unknown> {
  if (!ehRegistro(corpo)) return null;
  try {
    const token = await conta.tokenValido();
    if (!token) return null;
    const chave = lerChaveDaLoja().trim();
    const { status, dados, doServidor } = await conta.chamar('/api/ajuda/perguntar', {
      method: 'POST',
      token,
      corpo,
      cabecalhos: chave ? { 'X-Chave-Da-Loja': chave } : {},
    });
    return status === 200 && doServidor ? dados : null;
  } catch {
    return null;
  }
}
