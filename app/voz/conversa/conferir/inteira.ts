import { MUDAM_A_VENDA } from '../acoes.ts';
import type { RememberedUtterance, VoiceAction, VoiceTurnReply } from '../tipos.ts';
import { contaOQueNaoFaz } from './anuncio.ts';
import { falasQueValem } from './ditos.ts';
import { semRepetir } from './repetidas.ts';

/** What no single action shows: whether all of them together are what was asked for, and what the sentence says. */
export function conferirInteira(
  lida: VoiceTurnReply,
  historico: readonly RememberedUtterance[],
): VoiceTurnReply {
  // Who heard nobody was asked for nothing.
  if (lida.ouvi === '') return { ...lida, acoes: [], caidas: [...lida.caidas, ...lida.acoes] };

  const pagamentos = lida.acoes.filter((acao) => acao.tipo === 'pagar');
  const umaForma = new Set(pagamentos.map(({ forma }) => forma)).size < 2;
  const caidas = umaForma ? lida.caidas : [...lida.caidas, ...pagamentos];
  // Nobody pays for half an order, nor without the discount that has to be said again.
  const podePagar = caidas.length === 0 && !lida.naoDito;
  const comUmPagamento = lida.acoes.filter(
    (acao) => acao.tipo !== 'pagar' || (podePagar && acao === pagamentos.at(-1)),
  );
  const acoes = semRepetir(comUmPagamento, falasQueValem(lida.ouvi, historico));
  const contaOutraCoisa =
    acoes.length < lida.acoes.length || mudaDepoisDePaga(acoes) || contaOQueNaoFaz(lida, acoes);
  return { ...lida, acoes, caidas, ...(contaOutraCoisa && { falaDoPrograma: true }) };
}

/** That belongs to the next sale, whatever the AI says. */
function mudaDepoisDePaga(acoes: readonly VoiceAction[]): boolean {
  const paga = acoes.findIndex(({ tipo }) => tipo === 'pagar');
  return paga >= 0 && acoes.slice(paga).some(({ tipo }) => MUDAM_A_VENDA.includes(tipo));
}
