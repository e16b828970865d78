/** Orders written with product names: reading them, asking about them, understanding the answers. */
export {
  aceiteDaOferta,
  CONFIRMA,
  comAQuantidadeDeAntes,
  escolhaDaDuvida,
  responde,
  respostaPeloNome,
  textoDaDuvida,
  textoDoQueNaoEntrou,
} from './pedidoPorNome/duvidas.ts';
export { PERGUNTA_NO_MEIO } from './pedidoPorNome/falas.ts';
export { lerPedidoPorNome } from './pedidoPorNome/ler.ts';
export { entendeuAlgo, pareceUmPedido } from './pedidoPorNome/pareceUmPedido.ts';
export { quantidadeETermo } from './pedidoPorNome/quantidade.ts';
