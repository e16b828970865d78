import type { InlineMedia } from '../../whatsapp/robo/ia/tipos.ts';
import { chamarOModelo, TOKENS_COM_PENSAMENTO } from './chamada.ts';
import { ErroDaGemini, oPior } from './erro.ts';

export interface Turno {
  daIA: boolean;
  texto: string;
  midia?: InlineMedia | null;
}

export interface Pergunta {
  /** What the AI is told by the program. Nothing that anybody else wrote may stand here. */
  sistema: string;
  /** Oldest first; the last one is what is asked now. */
  turnos: readonly Turno[];
  /** The form of the answer, in JSON. Without one it answers in words. */
  esquema?: object;
  temperatura: number;
  tokens?: number;
}

/** Quick and free of charge ones first. Each has a quota of its own. */
export const MODELOS = ['gemini-3.1-flash-lite', 'gemini-flash-lite-latest', 'gemini-flash-latest'] as const;

interface Opcoes {
  chave: string;
  buscar: typeof fetch;
  sinal: AbortSignal;
}

/** One model after the other until one answers. Rejects with the worst of their failures. */
export async function perguntarAosModelos(pergunta: Pergunta, { sinal, ...opcoes }: Opcoes): Promise<string> {
  const corpo = corpoDaPergunta(pergunta);
  let falha: ErroDaGemini | null = null;
  for (const modelo of MODELOS) {
    try {
      return await chamarOModelo({ modelo, corpo, sinal, ...opcoes });
    } catch (erro) {
      if (!(erro instanceof ErroDaGemini)) throw erro;
      falha = oPior(falha, erro);
      // Another model knows no other key, and there is no time left for one.
      if (erro.tipo === 'chave' || sinal.aborted) break;
    }
  }
  throw falha ?? new ErroDaGemini('modelo', 'nenhum modelo respondeu');
}

/** The question in the form that Google documents. */
export const corpoDaPergunta = ({ sistema, turnos, esquema, temperatura, tokens = 0 }: Pergunta): string =>
  JSON.stringify({
    ...(sistema && { systemInstruction: { parts: [{ text: sistema }] } }),
    contents: emConversa(turnos),
    generationConfig: {
      temperature: temperatura,
      maxOutputTokens: Math.max(tokens, TOKENS_COM_PENSAMENTO),
      ...(esquema && { responseMimeType: 'application/json', responseSchema: esquema }),
    },
  });

type Parte = { text: string } | { inlineData: { mimeType: string; data: string } };

/** A conversation begins with the person and changes sides at every turn. */
function emConversa(turnos: readonly Turno[]): { role: 'user' | 'model'; parts: Parte[] }[] {
  const conversa: ReturnType<typeof emConversa> = [];
  for (const { daIA, texto, midia } of turnos) {
    const role = daIA ? 'model' : 'user';
    const partes: Parte[] = [
      ...(midia ? [{ inlineData: { mimeType: midia.mime, data: midia.base64 } }] : []),
      ...(texto.trim() ? [{ text: texto }] : []),
    ];
    const ultimo = conversa.at(-1);
    if (partes.length === 0 || (!ultimo && daIA)) continue;
    if (ultimo?.role === role) ultimo.parts.push(...partes);
    else conversa.push({ role, parts: partes });
  }
  return conversa;
}
