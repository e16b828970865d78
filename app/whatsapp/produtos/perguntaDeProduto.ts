/** Answers to questions about products, and links to them in the web store. */
export { linkDoCarrinho, linkDosProdutos } from './perguntaDeProduto/links.ts';
export {
  type OpcoesDaResposta,
  responderPergunta,
  respostaDasPromocoes,
} from './perguntaDeProduto/responder.ts';
