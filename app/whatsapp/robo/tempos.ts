/*
 * Turns the clock readings collected while a message was answered into a duration per stage,
 * stores them on the sent reply in the inbox, and then announces the changed conversation.
 */
import { avisarMudanca } from '../conexao/avisos.ts';
import type { RobotTiming } from '../conversas.ts';
import type { ConexaoDoRobo } from './conexaoDoRobo.ts';
import type { MensagemDaVez } from './meios.ts';

/** When each stage of an answer ended, by this computer's clock. */
export interface Marcas {
  comecou: number;
  dados?: number;
  pensou?: number;
  saindo?: number;
}

const LETRAS_DA_PERGUNTA = 60;

/** Writes on the robot's reply how long it took: slow answers are found there, by the shopkeeper too. */
export function anotarOsTempos(
  conexao: ConexaoDoRobo,
  mensagem: MensagemDaVez,
  resposta: string | null,
  marcas: Marcas,
  saiu: number,
): void {
  const conversa = conexao.caixaDeEntrada.conversa(mensagem.telefone);
  const enviada = conversa?.mensagens.findLast(({ id, minha }) => minha && id === resposta);
  // Without a matching reply of the shop's own there is nothing to write on, and no change is
  // announced.
  if (!conversa || !enviada) return;
  enviada.robo = temposDe(mensagem, marcas, saiu);
  avisarMudanca(conexao, conversa);
}

/**
 * `quando` was already moved to this computer's clock, so it can be subtracted; `escritaEm` keeps
 * the time the message came with.
 */
function temposDe(
  { quando, escritaEm, chegouEm, texto }: MensagemDaVez,
  { comecou, dados, pensou, saindo }: Marcas,
  saiu: number,
): RobotTiming {
  // Neighbouring stages share a mark: without `pensou`, both `pensar` and `pausa` are null, while
  // `total` still stands.
  return {
    total: entre(quando, saiu),
    chegada: entre(quando, chegouEm),
    fila: entre(chegouEm, comecou),
    dados: entre(comecou, dados),
    pensar: entre(dados, pensou),
    pausa: entre(pensou, saindo),
    envio: entre(saindo, saiu),
    a: { quando: escritaEm, texto: texto.slice(0, LETRAS_DA_PERGUNTA) },
  };
}

/**
 * An end before its start counts as 0: 900 to 850 gives 0, 900 to 1150.6 gives 251.
 */
const entre = (inicio: number | undefined, fim: number | undefined): number | null =>
  inicio === undefined || fim === undefined ? null : Math.max(0, Math.round(fim - inicio));
