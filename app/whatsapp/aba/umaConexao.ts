import { join } from 'node:path';
import type { Configuracao } from '../../base/configuracao.ts';
import { comLimite } from '../../base/prazo.ts';
import { abrirGuardaDaAgenda } from '../conexao/guardaDaAgenda.ts';
import { abrirGuardaDasConversas } from '../conexao/guardaDasConversas.ts';
import {
  type Atendimento,
  ConexaoWhatsapp,
  type ConnectionEvent,
  caminhoPadraoDaSessao,
} from '../conexao.ts';
import { faxinaDasMidias } from './faxinaDasMidias.ts';
import { abrirGuardaDeMidias } from './guardaDeMidias.ts';
import { acompanharQuemEspera } from './quemEspera.ts';

const MS_ENTRE_FAXINAS = 5 * 60_000;
const MS_PARA_O_QUE_SAI = 1000;

interface Opcoes {
  dirDados: string;
  config: Configuracao;
  atendimento: Partial<Atendimento>;
  aoMudar(evento: ConnectionEvent): void;
}

/** The program's one connection, over what earlier runs left on this computer's disk. */
export function abrirConexao({ dirDados, config, atendimento, aoMudar }: Opcoes) {
  const pastaDasMidias = join(dirDados, 'whatsapp-midias');
  const guarda = abrirGuardaDasConversas(dirDados, config);
  let relogio: NodeJS.Timeout | undefined;

  const conexao = new ConexaoWhatsapp({
    ...guarda.guardadas,
    ...abrirGuardaDaAgenda(dirDados),
    pastaDaSessao: caminhoPadraoDaSessao(dirDados),
    guardaDeMidias: abrirGuardaDeMidias(pastaDasMidias),
    atendimento,
    aoMudar(evento) {
      guarda.gravarEmBreve(conexao);
      // Until then a power cut would bring back what the shopkeeper has just seen go.
      if (evento.tipo === 'conversa-apagada') {
        config.gravarConfig({ conversasApagadas: conexao.conversasApagadas() });
      }
      relogio ??= setTimeout(varrer, MS_ENTRE_FAXINAS).unref();
      aoMudar(evento);
      acompanharQuemEspera(conexao, evento);
    },
  });

  async function varrer(): Promise<void> {
    clearTimeout(relogio);
    relogio = undefined;
    // After a damaged file the inbox holds a few new conversations, and nobody knows which media the others had.
    if (guarda.completa) await faxinaDasMidias(pastaDasMidias, () => conexao.conversasParaGuardar());
  }

  return {
    conexao,
    /** At the end of the program. The shop stays paired. */
    async encerrar(): Promise<void> {
      // The customer may have the answer already: tomorrow it must stand in the conversation.
      await comLimite(Promise.allSettled(conexao.saindo.values()), MS_PARA_O_QUE_SAI);
      guarda.gravarEmBreve(conexao);
      conexao.guardarSessao();
      await varrer();
    },
  };
}
