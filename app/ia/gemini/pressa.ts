import { chamarOModelo } from './chamada.ts';
import { ErroDaGemini, oPior } from './erro.ts';
import { corpoDaPergunta, MODELOS, type Pergunta } from './perguntar.ts';

/** How long a model has the question to itself. */
const REFORCO_MS = 2500;

interface Opcoes {
  chave: string;
  buscar: typeof fetch;
  /** The longest that anybody waits. */
  prazoMs: number;
}

/**
 * For somebody who stands there and waits: a slow model is overtaken by the next one, and the first whole answer wins.
 * Rejects with the worst of the failures.
 */
export async function perguntarComPressa(
  pergunta: Pergunta,
  { chave, buscar, prazoMs }: Opcoes,
): Promise<string> {
  const corpo = corpoDaPergunta(pergunta);
  const { promise, resolve, reject } = Promise.withResolvers<string>();
  const fim = new AbortController();
  const faltam = [...MODELOS];
  let perguntados = 0;
  let falha: ErroDaGemini | null = null;
  let reforco: NodeJS.Timeout | undefined;

  function perguntarAoProximo(): void {
    clearTimeout(reforco);
    const modelo = faltam.shift();
    if (!modelo) return;
    perguntados++;
    reforco = setTimeout(perguntarAoProximo, REFORCO_MS);
    chamarOModelo({ modelo, corpo, chave, buscar, sinal: fim.signal }).then(resolve, falhou);
  }

  function falhou(erro: ErroDaGemini): void {
    // Whoever lost the race is told so by an error too.
    if (fim.signal.aborted) return;
    perguntados--;
    falha = oPior(falha, erro);
    // Another model knows no other key.
    if (erro.tipo === 'chave') reject(erro);
    else perguntarAoProximo();
    if (perguntados === 0) reject(falha);
  }

  const prazo = setTimeout(() => reject(falha ?? new ErroDaGemini('rede', 'a IA demorou demais')), prazoMs);
  try {
    perguntarAoProximo();
    return await promise;
  } finally {
    clearTimeout(prazo);
    clearTimeout(reforco);
    fim.abort();
  }
}
