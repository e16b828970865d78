import { registroDe } from '../../base/valores.ts';

/** Somebody waits for the answer to her message meanwhile. */
const SEGUNDOS_DO_JUIZ = 3;
const LETRAS_DO_ID = 128;

/** What a computer claims. No name, no number and no token of the shop goes along. */
interface MessageClaim {
  loja: string;
  /** Each computer is a device of its own on the shop's WhatsApp. */
  aparelho: string;
  mensagem: string;
}

interface Opcoes {
  juiz: string;
  buscar: typeof fetch;
}

/**
 * A number that is open on several computers delivers each message to all of them; the first that claims it answers.
 * Every doubt says "mine": two answers are better than none.
 */
export async function estaMensagemEMinha(
  { loja, aparelho, mensagem }: MessageClaim,
  { juiz, buscar }: Opcoes,
): Promise<boolean> {
  const pedido = { loja, aparelho, mensagem: idParaOJuiz(mensagem) };
  if (Object.values(pedido).includes('')) return true;
  try {
    const resposta = await buscar(juiz, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(pedido),
      signal: AbortSignal.timeout(SEGUNDOS_DO_JUIZ * 1000),
    });
    const { ok, meu } = registroDe(await resposta.json());
    return !(resposta.ok && ok === true && meu === false);
  } catch {
    return true;
  }
}

/** "5511999990000:23@s.whatsapp.net" is device "a23". */
export function aparelhoDoWhatsapp(idDoUsuario: string | null | undefined): string {
  const [, numero] = /:(\d+)@/.exec(idDoUsuario ?? '') ?? [];
  return numero ? `a${numero}` : '';
}

export const idParaOJuiz = (id: string): string => id.replace(/[^\w-]/g, '').slice(0, LETRAS_DO_ID);
