/** The shop's one WhatsApp connection. It also runs in the phone app, so it leans on Node alone. */
export type { Atendimento, MensagemQueChegou } from './conexao/atendimento.ts';
export { ConexaoWhatsapp, type OpcoesDaConexao } from './conexao/conexao.ts';
export { resumo } from './conexao/resumo.ts';
export { caminhoPadraoDaSessao, temSessaoGravada } from './conexao/sessao.ts';
export { silencioso } from './conexao/silencio.ts';
export * from './conexao/tipos.ts';
