import { registroDe, textoDe } from '../../base/valores.ts';
import type { TodaysMenu } from './tipos.ts';

interface Opcoes {
  /** How to reach the point of sale on this computer; null when there is none. */
  ligacao: { chave: string; porta: number } | null;
  buscar?: typeof fetch;
}

const SEGUNDOS_DE_ESPERA = 6;

/**
 * Today's menu as the point of sale keeps it. Null means that it could not be asked, which is not a day without
 * dishes: an empty menu takes the dishes off the web store.
 */
export async function pedirOCardapio({ ligacao, buscar = fetch }: Opcoes): Promise<TodaysMenu | null> {
  if (!ligacao) return null;
  try {
    const resposta = await buscar(`http://127.0.0.1:${ligacao.porta}/api/atendimento/cardapio`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ chave: ligacao.chave }),
      signal: AbortSignal.timeout(SEGUNDOS_DE_ESPERA * 1000),
    });
    const { success, loja, pratos, texto } = registroDe(await resposta.json());
    if (!resposta.ok || success !== true) return null;
    return { loja: textoDe(loja), pratos: Array.isArray(pratos) ? pratos : [], texto: textoDe(texto) };
  } catch {
    return null;
  }
}
