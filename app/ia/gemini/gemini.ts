import { mensagemDe } from '../../base/resposta.ts';
import { chaveValida, semChaves } from '../chave.ts';
import { ErroDaGemini, type TipoDeFalha } from './erro.ts';
import { type Pergunta, perguntarAosModelos } from './perguntar.ts';
import { perguntarComPressa } from './pressa.ts';

interface Opcoes {
  /** Asked at each question: the key may have been pasted a moment ago. */
  lerChave(): string;
  buscar?: typeof fetch;
}

export interface Espera {
  /** The longest that anybody waits. */
  segundos: number;
  /** Ends the waiting sooner. */
  sinal?: AbortSignal | undefined;
  /** Asked besides, with little time: where only this comes too late, the AI works all the same. */
  aMais?: boolean;
}

export type SemResposta = { ok: false; tipo: TipoDeFalha | 'sem-chave'; motivo: string };
export type Respondida<T extends object> = ({ ok: true } & T) | SemResposta;

/** How the last question ended, for the shopkeeper to see. */
type SituacaoDaIA =
  | { estado: 'pronta' }
  /** It answered, and the answer was thrown away. */
  | { estado: 'barrada' }
  | { estado: 'erro'; tipo: TipoDeFalha; motivo: string };

export type Gemini = ReturnType<typeof abrirGemini>;

/** The shop's way to Google's Gemini, with its own key. Nothing here rejects, and no failure quotes the key. */
export function abrirGemini({ lerChave, buscar = fetch }: Opcoes) {
  /** What one key was told says nothing about another. */
  let ultima: { chave: string; situacao: SituacaoDaIA } | null = null;

  async function comAChave(
    chave: string,
    perguntar: (opcoes: { chave: string; buscar: typeof fetch }) => Promise<string>,
    aMais = false,
  ): Promise<Respondida<{ texto: string }>> {
    if (!chaveValida(chave)) return { ok: false, tipo: 'sem-chave', motivo: 'sem chave' };
    try {
      const texto = await perguntar({ chave, buscar });
      ultima = { chave, situacao: { estado: 'pronta' } };
      return { ok: true, texto };
    } catch (erro) {
      const tipo = erro instanceof ErroDaGemini ? erro.tipo : 'rede';
      const motivo = semChaves(mensagemDe(erro));
      return aMais && tipo === 'rede' ? { ok: false, tipo, motivo } : falhou(chave, tipo, motivo);
    }
  }

  function perguntar(pergunta: Pergunta, { segundos, sinal, aMais }: Espera, chave = lerChave()) {
    const fim = AbortSignal.timeout(segundos * 1000);
    return comAChave(
      chave,
      (opcoes) =>
        perguntarAosModelos(pergunta, { ...opcoes, sinal: sinal ? AbortSignal.any([sinal, fim]) : fim }),
      aMais,
    );
  }

  function falhou(chave: string, tipo: TipoDeFalha, motivo: string): SemResposta {
    ultima = { chave, situacao: { estado: 'erro', tipo, motivo } };
    return { ok: false, tipo, motivo };
  }

  return {
    perguntar,
    /** For somebody who stands there and waits. */
    perguntarComPressa: (pergunta: Pergunta, prazoMs: number) =>
      comAChave(lerChave(), (opcoes) => perguntarComPressa(pergunta, { ...opcoes, prazoMs })),
    /** For questions that name the form of their answer. */
    async perguntarEmJson(pergunta: Pergunta, espera: Espera): Promise<Respondida<{ dados: unknown }>> {
      const resposta = await perguntar(pergunta, espera);
      if (!resposta.ok) return resposta;
      try {
        return { ok: true, dados: JSON.parse(resposta.texto) };
      } catch {
        return falhou(lerChave(), 'vazia', 'a IA respondeu fora do formato');
      }
    },
    /** Null for a key that was not asked with yet. */
    situacao: (): SituacaoDaIA | null => (ultima?.chave === lerChave() ? ultima.situacao : null),
    /** The last answer did not pass. */
    barrar(): void {
      ultima = { chave: lerChave(), situacao: { estado: 'barrada' } };
    },
  };
}
