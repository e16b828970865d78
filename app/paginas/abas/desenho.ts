import type { BarState } from './contrato.ts';

/** One notice at a time: what is under way, then what is ready, then what went wrong. */
export function avisoDeVersao(estado: BarState): { texto: string; andando: boolean } | null {
  const { andamentoDaAtualizacao, versaoNova, falhaDaAtualizacao } = estado;
  if (andamentoDaAtualizacao) return { texto: andamentoDaAtualizacao, andando: true };
  const texto = versaoNova ? `Versão ${versaoNova} disponível — atualizar agora` : falhaDaAtualizacao;
  return texto ? { texto, andando: false } : null;
}

/** What the dot of a tab reads; empty when there is no dot. */
export const contagem = (novidades = 0): string => (novidades > 9 ? '9+' : String(novidades || ''));
