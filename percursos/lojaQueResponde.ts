import { setTimeout as pausa } from 'node:timers/promises';
import { abrirConfiguracao } from '../app/base/configuracao.ts';
import { criarFilas } from '../app/base/filas.ts';
import { abrirGuardaDasConversas } from '../app/whatsapp/conexao/guardaDasConversas.ts';
import { ConexaoWhatsapp, caminhoPadraoDaSessao } from '../app/whatsapp/conexao.ts';

/**
 * The shop's WhatsApp over what earlier runs left in the folder, with a robot that answers each message in its turn.
 * `aoTocar` hears the id of whatever rings.
 */
export function abrirLojaQueResponde(pasta: string, aoTocar: (id: string) => void): ConexaoWhatsapp {
  const guarda = abrirGuardaDasConversas(pasta, abrirConfiguracao(pasta));
  const naFila = criarFilas();
  const conexao: ConexaoWhatsapp = new ConexaoWhatsapp({
    ...guarda.guardadas,
    pastaDaSessao: caminhoPadraoDaSessao(pasta),
    atendimento: {
      atenderEmOrdem: ({ telefone, texto }) =>
        naFila(telefone, async () => {
          await pausa(Math.random() * 30);
          await conexao.enviar(telefone, respostaPara(texto));
        }),
    },
    aoMudar(evento) {
      guarda.gravarEmBreve(conexao);
      if (evento.tipo === 'mensagem') aoTocar(evento.mensagem.id ?? '');
    },
  });
  return conexao;
}

export const respostaPara = (texto: string): string => `${texto}? É pra já!`;
