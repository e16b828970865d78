/*
 * Turns a list of actions into one spoken question. Each action's own question comes from its
 * `antes`, the products entering the cart are asked about as one group, and the pieces are joined
 * with "e" under one question mark.
 */
import { linhaDa } from './acoes.ts';
import { NA_FORMA } from './pagamento.ts';
import type { VoiceAction } from './tipos.ts';

/** "Tiro SKOL e coloco 3 BRAHMA?", "Cobro 3 SKOL no PIX?": all that a yes brings about; null for what nobody asks about. */
export function perguntarPorTudo(acoes: readonly VoiceAction[]): string | null {
  const cobranca = acoes.find((acao) => acao.tipo === 'cobrar');
  const entram = acoes.filter(({ tipo }) => tipo === 'colocar');
  // Entering products and their charge share one question: "Coloco 3 SKOL?" with a PIX charge
  // becomes "Cobro 3 SKOL no PIX?", so the charge itself is left out of the list below.
  const cobraOQueEntra = cobranca && entram.length > 0;
  const perguntadas = acoes.filter(
    (acao) => (acao.tipo !== 'colocar' || acao === entram[0]) && !(cobraOQueEntra && acao === cobranca),
  );
  const textos = perguntadas.map((acao) => {
    const texto = linhaDa(acao).antes?.(acao, acao.tipo === 'colocar' ? entram : [acao]);
    return cobraOQueEntra && acao.tipo === 'colocar'
      ? texto?.replace(/^Coloco (.+)\?$/, `Cobro $1${cobranca.forma ? ` ${NA_FORMA[cobranca.forma]}` : ''}?`)
      : texto;
  });
  const [primeiro, ...outros] = textos.flatMap((texto) => texto?.replace(/\?$/, '') ?? []);
  // A first action without a question makes the whole result null, even when a later one has a
  // question.
  if (!primeiro || !textos[0]) return null;
  return `${[primeiro, ...outros.map((um) => um.charAt(0).toLowerCase() + um.slice(1))].join(' e ')}?`;
}
