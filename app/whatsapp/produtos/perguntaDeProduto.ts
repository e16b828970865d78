/** Questions about products: the one search that all features share, recognising a question, answering it. */
export { abrirBusca, achaPeloNomeExato, procurarNoCatalogo } from './perguntaDeProduto/busca.ts';
export { prepararBusca } from './perguntaDeProduto/indice.ts';
export { linkDoCarrinho, linkDosProdutos } from './perguntaDeProduto/links.ts';
export { POR_EXTENSO, palavras } from './perguntaDeProduto/palavras.ts';
export { ehNomeSolto, ehPerguntaDeProduto, ehPerguntaDePromocao } from './perguntaDeProduto/reconhecer.ts';
export {
  type OpcoesDaResposta,
  responderPergunta,
  respostaDasPromocoes,
} from './perguntaDeProduto/responder.ts';
