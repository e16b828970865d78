/** The shop's WhatsApp inbox. It also runs in the phone app, so it leans on neither the shell nor Node. */
export { type Ajustes, CaixaDeEntrada, MAXIMO_FIXADAS, type OpcoesDaCaixa } from './conversas/caixa.ts';
export {
  comDdi,
  ehChaveDeLid,
  jidSemAparelho,
  PREFIXO_DO_LID,
  semDdi,
  telefoneDoJid,
} from './conversas/enderecos.ts';
export { CONVERSAS_GUARDADAS, DIAS_DE_VALIDADE } from './conversas/guardadas.ts';
export type * from './conversas/tipos.ts';
export {
  citacaoDaMensagem,
  conteudoDaMensagem,
  conteudoDoProtocolo,
  linkDoMapa,
  paraMilissegundos,
  traduzirMensagem,
} from './conversas/traducao.ts';
