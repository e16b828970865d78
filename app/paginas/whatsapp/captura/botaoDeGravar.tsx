/*
 * Offers the microphone of a conversation or, while a recording runs, the buttons that discard or
 * send it. What is being recorded lives in the shared `gravacao`, so it shows whichever
 * conversation is on the screen.
 */
import { Figura } from '../../pecas/figura.tsx';
import { useValor } from '../../pecas/valor.ts';
import type { ConversationSummary } from '../contrato.ts';
import { useMesa } from '../mesa/mesa.ts';
import { rotuloDoNumero } from '../mesa/regras.ts';

/** One press begins a voice message, the next one sends it, to whom it was begun for. */
export function BotaoDeGravar({ conversa }: { conversa: ConversationSummary }) {
  const { ponte, gravacao } = useMesa();
  const emCurso = useValor(gravacao.emCurso);
  if (!ponte.enviarAudio) return null;
  if (!emCurso) {
    return (
      <Figura
        nome="Gravar um áudio (aperta para começar, aperta de novo para mandar)"
        onClick={() => gravacao.apertar(conversa)}
      >
        🎤
      </Figura>
    );
  }
  const { conversa: paraQuem } = emCurso;
  // Begun for Ana and then seen from Bia's conversation, the recording shows Ana's name. The send
  // button passes Bia's conversation to `apertar`, which still sends to Ana.
  const deOutra = paraQuem.telefone !== conversa.telefone;
  return (
    <span class="gravando">
      {deOutra && <small>para {paraQuem.nome || rotuloDoNumero(paraQuem)}</small>}
      <Figura nome="Jogar fora esta gravação" onClick={gravacao.jogarFora}>
        ✕
      </Figura>
      <button type="button" class="botao pequeno" onClick={() => gravacao.apertar(conversa)}>
        ⏹ mandar
      </button>
    </span>
  );
}
