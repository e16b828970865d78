import { useEffect, useRef, useState } from 'preact/hooks';
import { respostaDe } from '../../pecas/respostas.ts';
import type { ConversationSummary, PausaDoRobo } from '../contrato.ts';
import { horaDe } from '../mesa/datas.ts';
import { useMesa } from '../mesa/mesa.ts';
import { useAgora } from './relogio.ts';

const MEIO_MINUTO = 30_000;

/** Who answers in this conversation: the robot, or, for a while, only the shopkeeper. */
export function BotaoDoRobo({ conversa }: { conversa: ConversationSummary }) {
  const { telefone } = conversa;
  const { ponte, recados } = useMesa();
  const [pausadoAte, mudar] = useState(0);
  const [mudando, ocupar] = useState(false);
  const pedido = useRef(0);
  // The pause ends by itself, and nothing tells.
  const agora = useAgora(MEIO_MINUTO);

  async function perguntar(pergunta: Promise<PausaDoRobo>): Promise<string> {
    const este = ++pedido.current;
    const resposta = await respostaDe(pergunta, 'não consegui mudar o robô desta conversa');
    // An older answer must not undo what a click has just set.
    if (resposta.ok && este === pedido.current) mudar(resposta.pausadoAte);
    return resposta.ok ? '' : resposta.erro;
  }

  // Every message moves the end of the pause.
  useEffect(() => {
    if (ponte.pausaDoRobo && !mudando) perguntar(ponte.pausaDoRobo(telefone));
  }, [conversa]);

  const { pausarORobo } = ponte;
  if (!pausarORobo) return null;
  const pausado = pausadoAte > agora;
  return (
    <button
      type="button"
      class="botao pequeno robo"
      aria-pressed={pausado}
      disabled={mudando}
      title={
        pausado
          ? 'Você está atendendo esta conversa. O robô volta sozinho 20 minutos depois da última mensagem — ou toque para devolver agora.'
          : 'Tirar o robô só desta conversa enquanto você atende. Ele volta sozinho depois de 20 minutos sem mensagem.'
      }
      onClick={async () => {
        ocupar(true);
        const erro = await perguntar(pausarORobo(telefone, !pausado));
        ocupar(false);
        if (erro) recados.dizer(erro);
      }}
    >
      {pausado ? `⏸️ Robô pausado · volta ${horaDe(pausadoAte)}` : '🤖 Robô atendendo'}
    </button>
  );
}
