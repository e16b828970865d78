/*
 * Runs the one voice message that can be in the making, from the microphone to the sending.
 * `apertar` is a switch: with nothing in `emCurso` it opens the microphone and starts the
 * recorder, otherwise it ends the recording and gives the sound to `envio`. The conversation is
 * kept with the recording, so what is open on the screen at the end does not matter.
 */
import { mensagemDe } from '../../../base/resposta.ts';
import type { Recados } from '../../pecas/recado.tsx';
import { criarValor, type Valor } from '../../pecas/valor.ts';
import type { ConversationSummary } from '../contrato.ts';
import type { Envio } from '../mesa/envio.ts';
import type { Ponte } from '../mesa/ponte.ts';
import { type GravacaoDeVoz, GravadorDeVoz } from './gravadorDeVoz.ts';

interface Opcoes {
  ponte: Pick<Ponte, 'enviarAudio'>;
  envio: Pick<Envio, 'audio'>;
  recados: Pick<Recados, 'dizer'>;
}

interface EmCurso {
  conversa: ConversationSummary;
  gravacao: GravacaoDeVoz;
  desde: number;
}

export interface Gravacao {
  readonly emCurso: Valor<EmCurso | null>;
  /** Starts a voice message, or ends the running one and sends it to the person for whom it was begun. */
  apertar(conversa: ConversationSummary): Promise<void>;
  /** The microphone was touched by mistake: nothing leaves. */
  jogarFora(): Promise<void>;
}

export function criarGravacao({ ponte, envio, recados }: Opcoes): Gravacao {
  const emCurso = criarValor<EmCurso | null>(null);
  // Covers the time in which the microphone is being opened and `emCurso` is still null.
  let abrindo = false;

  async function comecar(conversa: ConversationSummary): Promise<void> {
    let fluxo: MediaStream;
    try {
      fluxo = await navigator.mediaDevices.getUserMedia({ audio: true });
    } catch (erro) {
      return recados.dizer(`Não consegui usar o microfone: ${mensagemDe(erro)}`);
    }
    // From here the microphone is open. If the recorder does not start, there is no recording
    // whose `parar` would release it, so the tracks are stopped here.
    try {
      emCurso.mudar({ conversa, gravacao: await GravadorDeVoz.iniciar(fluxo), desde: Date.now() });
    } catch (erro) {
      for (const trilha of fluxo.getTracks()) trilha.stop();
      await recados.dizer(`Este computador não consegue gravar mensagem de voz: ${mensagemDe(erro)}`);
    }
  }

  return {
    emCurso,
    async apertar(conversa) {
      const esta = emCurso.ler();
      if (!esta) {
        // The shopkeeper may press again while Windows still asks for the microphone.
        if (abrindo || !ponte.enviarAudio) return;
        abrindo = true;
        await comecar(conversa).finally(() => {
          abrindo = false;
        });
        return;
      }
      // Emptied before the wait, so another press meanwhile cannot stop the same recording twice.
      emCurso.mudar(null);
      try {
        const audio = await esta.gravacao.parar();
        // Null means that no sound came, and then nothing is sent.
        if (audio) await envio.audio(esta.conversa, audio);
      } catch (erro) {
        await recados.dizer(`Não consegui gravar o áudio: ${mensagemDe(erro)}`);
      }
    },
    async jogarFora() {
      const esta = emCurso.ler();
      emCurso.mudar(null);
      // The sound is dropped, so a failure to finish it concerns nobody; with nothing running this
      // does nothing.
      await esta?.gravacao.parar().catch(() => {});
    },
  };
}
