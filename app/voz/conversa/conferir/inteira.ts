import { linhaDa } from '../../maos/acoes.ts';
import type { Acao, VoiceAction } from '../../maos/tipos.ts';
import type { RememberedUtterance, TillSituation, VoiceTurnReply } from '../tipos.ts';
import { falasQueValem } from './ditos.ts';
import { dizOQueNaoFez } from './feitos.ts';
import { ehOutroProduto, foiDito } from './outroProduto.ts';
import { semRepetir } from './repetidas.ts';

interface Momento {
  historico: readonly RememberedUtterance[];
  situacao: TillSituation;
}

/** What no single action shows: whether all of them together are what was asked for, and what the sentence says. */
export function conferirInteira(lida: VoiceTurnReply, { historico, situacao }: Momento): VoiceTurnReply {
  // Who heard nobody was asked for nothing.
  if (lida.ouvi === '') return { ...lida, acoes: [], caidas: [...lida.caidas, ...lida.acoes] };

  const inteira = comUmPagamento(semAnotarOCarrinho(lida, situacao));
  const acoes = semRepetir(inteira.acoes, falasQueValem(lida.ouvi, historico));
  const falaDeOutraCoisa =
    acoes.length < lida.acoes.length ||
    mudaDepoisDePaga(acoes) ||
    dizOQueNaoFez(lida, acoes) ||
    ehOutroProduto(acoes, `${lida.ouvi}. ${lida.fala}`);
  return { ...inteira, acoes, ...(falaDeOutraCoisa && { falaDoPrograma: true }) };
}

/** "Põe na conta do Zé" means the cart. Booked apart from it, the next customer would find the same goods there. */
function semAnotarOCarrinho(lida: VoiceTurnReply, situacao: TillSituation): VoiceTurnReply {
  const noCarrinho = situacao.semCaixa ? [] : situacao.carrinho.itens.map(({ codigo }) => codigo);
  const ehOCarrinho = (acao: VoiceAction): acao is Acao<'anotar'> =>
    acao.tipo === 'anotar' && noCarrinho.includes(acao.produto.id) && !foiDito(acao.produto.nome, lida.ouvi);
  const anotada = lida.acoes.find(ehOCarrinho);
  if (!anotada) return lida;
  const acoes = lida.acoes.filter((acao) => !ehOCarrinho(acao));
  return { ...lida, acoes, naoDito: `É o carrinho inteiro na conta de ${anotada.cliente}?` };
}

/** Nobody pays twice, for half an order, or without the discount that has to be said again. */
function comUmPagamento(lida: VoiceTurnReply): VoiceTurnReply {
  const pagamentos = lida.acoes.filter((acao) => acao.tipo === 'pagar');
  const umaForma = new Set(pagamentos.map(({ forma }) => forma)).size < 2;
  const caidas = umaForma ? lida.caidas : [...lida.caidas, ...pagamentos];
  const vale = caidas.length === 0 && !lida.naoDito ? pagamentos.at(-1) : undefined;
  return { ...lida, caidas, acoes: lida.acoes.filter((acao) => acao.tipo !== 'pagar' || acao === vale) };
}

/** That belongs to the next sale, whatever the AI says. */
function mudaDepoisDePaga(acoes: readonly VoiceAction[]): boolean {
  const paga = acoes.findIndex(({ tipo }) => tipo === 'pagar');
  return paga >= 0 && acoes.slice(paga).some((acao) => linhaDa(acao).mudaAVenda);
}
