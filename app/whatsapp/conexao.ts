/** The shop's one WhatsApp connection. It also runs in the phone app, so it leans on Node alone. */
export type { Atendimento, MensagemQueChegou } from './conexao/atendimento.ts';
export { escolherFabricaDoSocket } from './conexao/clienteDoWhatsapp.ts';
export { ConexaoWhatsapp, type OpcoesDaConexao } from './conexao/conexao.ts';
export { novoIdDeMensagem } from './conexao/envio.ts';
export { nomeDoArquivoDaMidia } from './conexao/guardaDeMidias.ts';
export { LIMITE_PARA_APAGAR_MS, LIMITE_PARA_EDITAR_MS } from './conexao/operacoes.ts';
export { MS_ENTRE_NUMEROS_NOVOS } from './conexao/portao.ts';
export { resumo } from './conexao/resumo.ts';
export { caminhoPadraoDaSessao, temSessaoGravada } from './conexao/sessao.ts';
export { silencioso } from './conexao/silencio.ts';
export * from './conexao/tipos.ts';
