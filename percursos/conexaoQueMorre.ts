/** The connection as the program keeps it, in a process that a test may kill at any moment. */
import { abrirConfiguracao } from '../app/base/configuracao.ts';
import { abrirGuardaDasConversas } from '../app/whatsapp/conexao/guardaDasConversas.ts';
import { ConexaoWhatsapp, caminhoPadraoDaSessao } from '../app/whatsapp/conexao.ts';

const [, , pasta = ''] = process.argv;
const guarda = abrirGuardaDasConversas(pasta, abrirConfiguracao(pasta));
const conexao = new ConexaoWhatsapp({
  ...guarda.guardadas,
  pastaDaSessao: caminhoPadraoDaSessao(pasta),
  aoMudar(evento) {
    guarda.gravarEmBreve(conexao);
    if (evento.tipo !== 'mensagem') return;
    const { id, telefone } = evento.mensagem;
    console.log(id);
    void conexao.enviar(telefone, `recebi ${id}`);
  },
});
await conexao.reconectar();
