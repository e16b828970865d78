import { registroDe } from '../../base/valores.ts';

/** Stands for the blank before a word. */
const COMECO_DE_PALAVRA = '▁';

/** A letter that no token covers is this much less likely than the rarest token. */
const PENA_SEM_TOKEN = 10;

/** A stretch of a word, and how likely it is. */
interface Pedaco {
  ids: readonly number[];
  pontos: number;
}

/**
 * Answers the function that cuts a text as the voice learned it: of all ways into known tokens, the likeliest. `lido` is
 * its vocabulary file.
 */
export function criarTokenizador(lido: unknown) {
  const { type, vocab, unk_id } = registroDe(registroDe(lido).model);
  if (type !== 'Unigram' || !Array.isArray(vocab)) throw new Error('dicionário da voz em formato inesperado');
  const tokens = new Map<string, Pedaco>();
  let maisLongo = 1;
  let semToken = 0;
  for (const [id, [texto, pontos]] of vocab.entries()) {
    tokens.set(texto, { ids: [id], pontos });
    maisLongo = Math.max(maisLongo, texto.length);
    semToken = Math.min(semToken, pontos - PENA_SEM_TOKEN);
  }

  const emBytes = (letra: string): number[] =>
    [...new TextEncoder().encode(letra)].flatMap((byte) => {
      const nome = `<0x${byte.toString(16).toUpperCase().padStart(2, '0')}>`;
      return tokens.get(nome)?.ids ?? [Number(unk_id)];
    });

  /** Goes through the word once and keeps the likeliest way to each place between two letters. */
  function cortar(palavra: string): number[] {
    const letras = [...palavra];
    const ate: Pedaco[] = [{ ids: [], pontos: 0 }];
    for (const [i, letra] of letras.entries()) {
      const antes = ate[i];
      if (!antes) continue;
      let trecho = '';
      for (const [j, outra] of letras.slice(i, i + maisLongo).entries()) {
        trecho += outra;
        const pedaco = tokens.get(trecho) ?? (j === 0 && { ids: emBytes(letra), pontos: semToken });
        if (!pedaco) continue;
        const pontos = antes.pontos + pedaco.pontos;
        if (pontos > (ate[i + j + 1]?.pontos ?? Number.NEGATIVE_INFINITY))
          ate[i + j + 1] = { ids: [...antes.ids, ...pedaco.ids], pontos };
      }
    }
    return [...(ate.at(-1)?.ids ?? [])];
  }

  return (texto: string): number[] =>
    texto === '' ? [] : texto.split(/[ ▁]/).flatMap((palavra) => cortar(COMECO_DE_PALAVRA + palavra));
}
