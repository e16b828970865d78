/** Orders written with product names: reading them, asking about them, understanding the answers. */
export {
  aceiteDaOferta,
  CONFIRMA,
  comAQuantidadeDeAntes,
  escolhaDaDuvida,
  escolhasDaDuvida,
  responde,
  respostaPeloNome,
  textoDaDuvida,
  textoDoQueNaoEntrou,
} from './pedidoPorNome/duvidas.ts';
export {
  PARA_A_LOJA,
  PERGUNTA_NO_MEIO,
  pareceConversa,
  semAbertura,
  semEnchimento,
  tirarAbertura,
} from './pedidoPorNome/falas.ts';
export {
  COMECA_PREPARANDO,
  ehAdicional,
  FALA_DO_PREPARO,
  lerPedidoPorNome,
  outrasEscritas,
} from './pedidoPorNome/ler.ts';
export { entendeuAlgo, pareceUmPedido } from './pedidoPorNome/pareceUmPedido.ts';
export { quantidadeETermo } from './pedidoPorNome/quantidade.ts';
