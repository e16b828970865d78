/** The shop's WhatsApp inbox. It also runs in the phone app, so it leans on neither Electron nor Node. */

export { comDdi, ehChaveDeLid, PREFIXO_DO_LID, semDdi } from '../base/telefones.ts';
export {
  type Ajustes,
  CaixaDeEntrada,
  MAXIMO_FIXADAS,
  type OpcoesDaCaixa,
} from './conversas/caixaDeEntrada.ts';
export { jidSemAparelho, telefoneDoJid } from './conversas/enderecos.ts';
export { escritaPorGente } from './conversas/gente.ts';
export { CONVERSAS_GUARDADAS, DIAS_DE_VALIDADE, semArquivo } from './conversas/guardadas.ts';
export { TAMANHO_DA_REACAO } from './conversas/mudancas.ts';
export type * from './conversas/tipos.ts';
export {
  citacaoDaMensagem,
  conteudoDaMensagem,
  conteudoDoProtocolo,
  linkDoMapa,
  paraMilissegundos,
  traduzirMensagem,
} from './conversas/traducao.ts';
