import type { ReplyPlan } from '../../atendente/tipos.ts';
import type { Meios } from '../meios.ts';
import type { VezDaIA } from './comIA.ts';
import { turnosAnteriores } from './entradas.ts';
import { valeConversar } from './regras.ts';

const TURNOS = 6;

/** For a message that the rules did not understand, or left to whoever reads the conversation. */
export async function lerDeNovo(meios: Meios, vez: VezDaIA, plano: ReplyPlan): Promise<ReplyPlan> {
  const { atendente, ia, linha, enquanto } = meios;
  const { mensagem, ouvido, frase, ateAsRegras } = vez;
  const { telefone } = mensagem;
  if (!plano.naoEntendeu) return plano;

  const soAsRegras = () =>
    'paraAIA' in plano ? atendente.decidirOAudio({ ...mensagem, semIA: true }, ouvido) : plano;
  if (atendente.lojaEstaFalando(telefone)) return soAsRegras();

  const leitura = valeConversar(frase)
    ? await enquanto(telefone, 'composing', () =>
        ia.entender(frase, turnosAnteriores(linha(), mensagem, TURNOS), atendente.contextoParaAIA(telefone), {
          sinal: ateAsRegras,
        }),
      )
    : null;
  const lido = leitura && atendente.acaoDaIA(telefone, leitura, plano, frase);
  if (lido) return lido;
  // "Pode ser" says it all to whoever made the offer.
  const aceito = atendente.aceitaASugestao(telefone, frase)
    ? atendente.acaoDaIA(telefone, { acao: 'adicionar', itens: [] }, plano, frase)
    : null;
  return aceito ?? soAsRegras();
}
