import { comOQueOuviu } from '../audio.ts';
import { contarResposta, dentroDoTeto, lojaEstaFalando, type Memoria } from '../limites.ts';
import type { ReplyPlan, Vez } from '../tipos.ts';
import { cumprir } from './acoes.ts';
import { interpretar } from './interpretar.ts';
import { sugestaoNaFrase } from './sugestao.ts';
import type { AiReading } from './tipos.ts';

/**
 * Carries out what an AI read in a message, by the rules of the robot: products, prices and totals are the shop's own.
 * Null where the reading cannot be trusted or is none of the robot's business; then `planoDoRobo` stands.
 */
export function acaoDaIA(
  memoria: Memoria,
  vez: Vez,
  leitura: AiReading,
  planoDoRobo: ReplyPlan,
  mensagem: string,
): ReplyPlan | null {
  const { estado, agora } = vez;
  const calado = planoDoRobo.acao === 'nada';
  if (lojaEstaFalando(estado, agora) || (calado && !dentroDoTeto(memoria, estado, agora))) return null;

  const sugestao = sugestaoNaFrase(estado, mensagem, agora);
  const ordem = interpretar(vez, leitura, mensagem, sugestao);
  const jaEntrou = planoDoRobo.acao === 'pedido' ? (estado.pedido?.entrou ?? []) : [];
  const plano = ordem && cumprir(vez, ordem, jaEntrou);
  if (!plano) return null;

  // Taken once: a second "pode ser" is about something else.
  if (sugestao.length > 0) estado.sugeridos = null;
  if (estado.pedido) estado.pedido.desde = agora;
  if (calado) contarResposta(memoria, estado, agora);
  // A menu that never went out has no numbers to be answered.
  if (planoDoRobo.acao === 'menu') estado.menu = planoDoRobo.menuAntes;
  const { ouvido } = planoDoRobo;
  if (!ouvido || !('texto' in plano)) return { ...plano, daIA: true };
  return { ...plano, ouvido, texto: comOQueOuviu(ouvido, plano.texto), daIA: true };
}
