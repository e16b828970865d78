import { type ContaDaLoja, chamarPelaLoja } from '../../base/contaDaLoja.ts';

const SEGUNDOS_DE_ESPERA = 20;

/** Puts somebody into the store's customer book. Whether she is there now: a number that was there already is too. */
export async function salvarContatoNaAgenda(
  { nome, telefone }: { nome: string; telefone: string },
  conta: ContaDaLoja,
): Promise<boolean> {
  const resposta = await chamarPelaLoja(conta, 'clientes', {
    method: 'POST',
    corpo: { nome: nome.trim() || `Cliente ${telefone.slice(-4)}`, telefone },
    segundos: SEGUNDOS_DE_ESPERA,
  });
  return resposta.ok || resposta.status === 409;
}

/** The web store offers its customers to sign in by writing to this number. */
export async function informarNumeroConectado(telefone: string, conta: ContaDaLoja): Promise<boolean> {
  const opcoes = { method: 'PUT', corpo: { telefone }, segundos: SEGUNDOS_DE_ESPERA };
  return (await chamarPelaLoja(conta, 'whatsapp-conectado', opcoes)).ok;
}
