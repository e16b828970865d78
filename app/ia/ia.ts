import { emLinha } from '../base/bytes.ts';
import { registroDe, textoDe } from '../base/valores.ts';
import type { IaDoRobo } from '../whatsapp/robo/ia/tipos.ts';
import type { Espera, Gemini } from './gemini/gemini.ts';
import type { Turno } from './gemini/perguntar.ts';
import { conferir } from './loja/conferir.ts';
import { lerLeitura, perguntaDaLeitura } from './loja/entender.ts';
import { palavraDaLoja } from './loja/palavraDaLoja.ts';
import { lerRespostaComPedido, perguntaDaConversa, perguntaDoPedido } from './loja/responder.ts';
import { nomeLimpo } from './nome.ts';
import { lerFala, perguntaDaTranscricao } from './transcrever.ts';

/** How long each kind of question may take before it counts as unanswered. */
const SEGUNDOS = { conversa: 20, audio: 20, teste: 15 };

const MAIOR_AUDIO = 8 * 1024 * 1024;

interface Opcoes {
  gemini: Gemini;
  /** Whether a key that may work is stored. */
  temChave(): boolean;
  /** How the shop calls its AI. */
  lerNome(): string;
}

/** A message as speech programs write it. */
export interface MensagemDoChat {
  role: 'system' | 'user' | 'assistant';
  content: string;
}

export type GeminiClient = ReturnType<typeof criarIa>;

/**
 * The shop's AI: Google's Gemini, with the shop's own key. Without a key, without an answer, and for an answer that may
 * not be said, every operation gives null, and whoever asked goes on as if there were no AI.
 */
export function criarIa({ gemini, temChave, lerNome }: Opcoes) {
  const naConversa = (sinal?: AbortSignal): Espera => ({ segundos: SEGUNDOS.conversa, sinal });
  const nome = () => nomeLimpo(lerNome());

  const daLoja: IaDoRobo = {
    tem: temChave,

    async conversar(dados, { sinal } = {}) {
      const resposta = await gemini.perguntar(perguntaDaConversa(dados, nome()), naConversa(sinal));
      if (!resposta.ok) return null;
      const texto = await conferir(resposta.texto, dados, { gemini, sinal });
      if (texto) return texto;
      gemini.barrar();
      return palavraDaLoja(resposta.texto, dados) || null;
    },

    async conversarComPedido(dados, { sinal } = {}) {
      const resposta = await gemini.perguntarEmJson(perguntaDoPedido(dados, nome()), naConversa(sinal));
      if (!resposta.ok) return null;
      const lida = await lerRespostaComPedido(resposta.dados, dados, { gemini, sinal });
      if (lida.texto) return lida;
      gemini.barrar();
      if (lida.pedido) return lida;
      const texto = palavraDaLoja(textoDe(registroDe(resposta.dados).texto), dados);
      return texto ? { ...lida, texto } : null;
    },

    async entender(texto, anteriores, contexto, { sinal } = {}) {
      const pergunta = perguntaDaLeitura(texto, anteriores, contexto);
      const resposta = await gemini.perguntarEmJson(pergunta, naConversa(sinal));
      return resposta.ok ? lerLeitura(resposta.dados) : null;
    },

    async transcrever(bytes, { mime = 'audio/ogg', sinal } = {}) {
      if (bytes.length === 0) return null;
      if (bytes.length > MAIOR_AUDIO) return { longo: true };
      const resposta = await gemini.perguntarEmJson(perguntaDaTranscricao(emLinha(bytes, mime)), {
        segundos: SEGUNDOS.audio,
        sinal,
      });
      return resposta.ok ? { texto: lerFala(resposta.dados) } : null;
    },
  };

  return {
    ...daLoja,

    /** What the model writes after these messages. */
    async completar(
      mensagens: readonly MensagemDoChat[],
      { maxOutputTokens = 120 }: { maxOutputTokens?: number } = {},
    ): Promise<string | null> {
      const ditas = mensagens.filter(({ content }) => content.trim());
      const sistema = ditas.filter(({ role }) => role === 'system').map(({ content }) => content);
      const turnos = ditas
        .filter(({ role }) => role !== 'system')
        .map(({ role, content }): Turno => ({ daIA: role === 'assistant', texto: content }));
      if (turnos.length === 0) return null;
      const resposta = await gemini.perguntar(
        { sistema: sistema.join('\n'), turnos, temperatura: 0, tokens: maxOutputTokens },
        naConversa(),
      );
      return resposta.ok ? resposta.texto : null;
    },

    situacao: gemini.situacao,
  };
}
