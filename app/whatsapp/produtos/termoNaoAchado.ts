import { type ContaDaLoja, chamarPelaLoja } from '../../base/contaDaLoja.ts';
import { conjunto, simplificar } from '../../lingua/frases.ts';

/** The least important call of the robot; no customer waits for it. */
const SEGUNDOS_DE_ESPERA = 5;

const PALAVRAS_NO_MAXIMO = 5;

/** Words of talk, of addresses and of payment. */
const NAO_SAO_PRODUTO = conjunto(`
  ok blz beleza valeu vlw obrigado obrigada obg tchau certo perfeito entendi otimo tranquilo falou aguardo espero vou
  sou nome rua avenida quadra lote casa numero cep pix dinheiro cartao troco entrega retirar buscar quero queria manda
`);

/**
 * Tells the server a word that the search did not know, so that the shop can make an alias of it; with `produto`, the
 * id of what the customer found by another word right after. Answers whether the server took it.
 */
export async function anotarTermoNaoAchado(
  escrito: string,
  conta: ContaDaLoja,
  produto = '',
): Promise<boolean> {
  const termo = escrito.trim();
  if (!podeSair(termo)) return false;
  const corpo = { termo, ...(produto && { produto_id: produto }) };
  const opcoes = { method: 'POST', corpo, segundos: SEGUNDOS_DE_ESPERA };
  return (await chamarPelaLoja(conta, 'termo-nao-encontrado', opcoes)).ok;
}

/** "Rua das flores" in the middle of an order is where somebody lives, and stays here. */
function podeSair(termo: string): boolean {
  const palavras = simplificar(termo).split(' ');
  return (
    termo !== '' &&
    palavras.length <= PALAVRAS_NO_MAXIMO &&
    !palavras.some((palavra) => NAO_SAO_PRODUTO.has(palavra))
  );
}
