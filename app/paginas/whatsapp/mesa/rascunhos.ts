import { criarValor, type Valor } from '../../pecas/valor.ts';

export interface Rascunho {
  texto: string;
  /** The message that is being answered. */
  citar: string | null;
}

const VAZIO: Rascunho = { texto: '', citar: null };

/** What was typed and not sent. It belongs to its conversation: an answer must never reach another customer. */
export interface Rascunhos {
  de(telefone: string): Valor<Rascunho>;
  escrever(telefone: string, mudanca: Partial<Rascunho>): void;
  /** Takes all of it, to be sent. */
  tirar(telefone: string): Rascunho;
  /** What could not be sent comes back, before what was typed since. */
  devolver(telefone: string, rascunho: Rascunho): void;
}

export function criarRascunhos(): Rascunhos {
  const todos = new Map<string, Valor<Rascunho>>();

  function de(telefone: string): Valor<Rascunho> {
    const rascunho = todos.get(telefone) ?? criarValor(VAZIO);
    todos.set(telefone, rascunho);
    return rascunho;
  }

  const escrever = (telefone: string, mudanca: Partial<Rascunho>) =>
    de(telefone).mudar({ ...de(telefone).ler(), ...mudanca });

  return {
    de,
    escrever,
    tirar(telefone) {
      const rascunho = de(telefone).ler();
      de(telefone).mudar(VAZIO);
      return { ...rascunho, texto: rascunho.texto.trim() };
    },
    devolver(telefone, { texto, citar }) {
      const desde = de(telefone).ler();
      escrever(telefone, {
        texto: [texto, desde.texto].filter(Boolean).join('\n'),
        citar: desde.citar ?? citar,
      });
    },
  };
}
