import { type ContaDaLoja, chamarPelaLoja } from '../../base/contaDaLoja.ts';
import { registroDe, textoDe } from '../../base/valores.ts';

const SEGUNDOS_DE_ESPERA = 20;

interface PedidoDeEntrada {
  codigo: string;
  telefone: string;
  nome: string;
}

type LoginConfirmResult =
  | { ok: true; nome: string; repetido: boolean }
  /** Without `status` there was no answer. */
  | { ok: false; status?: number };

/** "Entrar 730 541", as the web store asks for it. Digits alone are tabs, postal codes and phones. */
export function codigoDeLogin(texto: string): string | null {
  const [, codigo] = /\bentrar\b[^\da-z]{0,12}(\d(?:[\s.-]?\d){5})(?!\d)/i.exec(texto) ?? [];
  return codigo?.replace(/\D/g, '') ?? null;
}

/** Tells the server that the code on a customer's screen arrived from her phone. */
export async function confirmarLoginNoServidor(
  { codigo, telefone, nome }: PedidoDeEntrada,
  conta: ContaDaLoja,
): Promise<LoginConfirmResult> {
  const resposta = await chamarPelaLoja(conta, 'login-pelo-whatsapp/confirmar', {
    method: 'POST',
    corpo: { codigo, telefone, nome },
    segundos: SEGUNDOS_DE_ESPERA,
  });
  if (!resposta.ok) return resposta.status === null ? { ok: false } : { ok: false, status: resposta.status };
  const dados = registroDe(resposta.dados);
  return { ok: true, nome: textoDe(dados.nome) || nome, repetido: dados.repetido === true };
}

/**
 * Null is silence: another computer of the shop has answered, or nobody knows what became of the code. Only the server
 * can say that it is void.
 */
export function respostaDoLogin(
  resultado: LoginConfirmResult,
  { nome, nomeDaLoja }: { nome: string; nomeDaLoja: string },
): string | null {
  if (resultado.ok) {
    return resultado.repetido ? null : textoDaConfirmacao({ nome: resultado.nome || nome, nomeDaLoja });
  }
  return resultado.status === 404 || resultado.status === 409 ? CODIGO_VENCIDO : null;
}

const CODIGO_VENCIDO =
  'Esse código não vale mais 😕 Volte ao site e toque em *Entrar pelo WhatsApp* de novo.';

function textoDaConfirmacao({ nome, nomeDaLoja }: { nome: string; nomeDaLoja: string }): string {
  const chamada = nome.trim().split(/\s+/).slice(0, 2).join(' ');
  const loja = nomeDaLoja.trim();
  return [
    `Pronto${chamada && `, ${chamada}`}! Você já está dentro do site${loja && ` de ${loja}`} ✅`,
    'Volte para a tela do pedido — ela entra sozinha.',
    'Quando o seu pedido andar, eu te aviso por aqui.',
  ].join('\n');
}
