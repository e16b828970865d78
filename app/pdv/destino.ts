import type { PdvTabScreen } from '../paginas/sem-pdv/contrato.ts';
import type { HandoffOutcome } from './troca.ts';

/**
 * Where a sign-on leads: to an address, or to the screen with the way out that fits. Never to the till's own sign-in,
 * which asks for a password that nobody knows.
 */
export function destinoDoHandoff(resultado: HandoffOutcome): { url: string } | PdvTabScreen {
  if (typeof resultado === 'string') {
    return resultado ? { url: resultado } : { estado: 'sem-entrada', motivo: 'sem-resposta', erro: '' };
  }
  const { motivo } = resultado;
  if ('falhou' in resultado) return { estado: 'sem-entrada', motivo, erro: resultado.detalhe ?? '' };
  if (resultado.motivo === 'dois-caixas') {
    const { loja, aqui, conta } = resultado;
    return { estado: 'dois-caixas', motivo, loja, aqui, conta };
  }
  if (resultado.motivo === 'primeiro-login') return { estado: 'sem-conta', motivo };
  const { dono, loja, detalhe } = resultado;
  return dono === 'outro'
    ? { estado: 'de-outra-loja', loja, erro: detalhe }
    : { estado: 'sem-vinculo', motivo: dono, erro: '' };
}

/**
 * Whether the till's answer about the tab's session asks for a new sign-on. A till that did not answer is busy or
 * starting, and its page may hold a sale.
 */
export const precisaRefazerAEntrada = (
  status: { logged_in?: unknown; sessao_substituida?: unknown } | null,
): boolean => status?.logged_in === false || status?.sessao_substituida === true;
