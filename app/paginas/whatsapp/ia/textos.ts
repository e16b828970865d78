/*
 * Holds the wording of the AI panel: the texts of each mode, the reasons for a missing answer and
 * the time an answer took. It keeps no state.
 */
import type { RecusaDaIA } from '../contrato.ts';

export type Modo = 'fazer' | 'testar';

/**
 * rotulo goes on the mode's button, aviso stands above its conversation and dica is the
 * placeholder of the writing field. The Record type makes a mode without texts a compile error.
 */
export const MODOS: Record<Modo, { rotulo: string; aviso: string; dica: string }> = {
  fazer: {
    rotulo: '🛠️ Pedir para fazer',
    aviso:
      'Peça para cadastrar ou mudar o preço de produtos: escreva a lista, ou toque no 📎 e mande a foto ou o PDF de um catálogo. Ela mostra a lista para você conferir, e só grava quando você tocar em Cadastrar.',
    dica: 'Ex.: cadastra estes produtos… (ou toque no 📎)',
  },
  testar: {
    rotulo: '🧪 Testar o atendimento',
    aviso:
      'Converse à vontade para avaliar a inteligência artificial do robô. É a mesma que responde aos seus clientes no WhatsApp, com os preços do seu catálogo — e nada do que você escrever aqui vai para cliente nenhum.',
    dica: 'Escreva para a IA e aperte Enter',
  },
};

/**
 * Keyed by the motivo of the refusal. One that is not listed still gets a sentence, from the
 * general one in motivoDaIA.
 */
const MOTIVOS = new Map([
  [
    'sem-chave',
    'A IA ainda não tem a sua chave. Cole a chave grátis da Gemini na aba Atendimento → 🤖 IA de frente (o passo a passo está lá) e volte aqui.',
  ],
  ['chave', 'A Google recusou a chave. Confira na aba Atendimento → 🤖 IA de frente, ou gere outra.'],
  ['cota', '⏳ A cota grátis da chave acabou por agora. Ela volta sozinha; tente mais tarde.'],
  [
    'barrada',
    'A IA citou um preço ou um link que não está no seu catálogo. No WhatsApp, essa resposta é jogada fora e o robô responde no lugar.',
  ],
  ['fora-do-programa', 'Esta versão do programa está sem a inteligência artificial. Atualize o aplicativo.'],
  ['sem-pergunta', 'Escreva alguma coisa para a IA.'],
]);

/** Why the AI gave nothing, for the shopkeeper to read. */
export function motivoDaIA({ motivo, erro }: Omit<RecusaDaIA, 'ok'>): string {
  // Here erro itself is the explanation. An "anexo" without one falls through to the general
  // sentence, as does any unlisted motivo: with erro "tempo" that one reads "não conseguiu
  // responder (tempo)". For a listed motivo, erro is not shown.
  if (motivo === 'anexo' && erro) return `📎 ${erro}`;
  return MOTIVOS.get(motivo) ?? `⚠️ A IA não conseguiu responder${erro ? ` (${erro})` : ''}. Tente de novo.`;
}

/**
 * One decimal with a comma: 1234 ms becomes "1,2 s".
 */
export const quantoDemorou = (ms: number): string =>
  `🤖 respondeu em ${(ms / 1000).toFixed(1).replace('.', ',')} s`;
