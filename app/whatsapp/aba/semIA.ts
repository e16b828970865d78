/*
 * Answers the four AI questions of the contract with one handler that throws, so the tab's
 * questions have a handler even in a program without the AI.
 */
import type { Atendentes } from '../../base/ponte/contrato.ts';
import type { ContratoDoWhatsapp } from '../../paginas/whatsapp/contrato.ts';

type PerguntasDaIA = Pick<
  ContratoDoWhatsapp['perguntas'],
  'gemini' | 'conversarComAIA' | 'lerOPedidoDeCadastro' | 'cadastrarProdutos'
>;

function ninguem(): never {
  throw new Error('este programa ainda não tem a IA');
}

/** What the tab asks of the shop's AI. */
export const SEM_IA: Atendentes<PerguntasDaIA> = {
  gemini: ninguem,
  conversarComAIA: ninguem,
  lerOPedidoDeCadastro: ninguem,
  cadastrarProdutos: ninguem,
};
