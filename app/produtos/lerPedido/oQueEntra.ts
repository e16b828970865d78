import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { completar } from './assunto.ts';
import type { Mesa } from './mesa.ts';
import { muda } from './muda.ts';

/** What comes in the place of something, where the reader saw no thing in the words that name it. */

/** "Troca a tinta pela pequena", read as one thing that leaves. */
export const semOQueEntra = (coisa: Coisa): Coisa => ({
  ...coisa,
  termo: coisa.termo.replace(/ (?:por|pel[oa]s?) .*/, ''),
});

export function entraPelaFrase(mesa: Mesa, normal: string, coisas: readonly Coisa[]): void {
  const [, por] = / (?:por|pel[oa]s?) (.+)$/.exec(normal) ?? [];
  if (por && !coisas.some(({ termo }) => termo && por.includes(termo))) muda(mesa, oQueEntra(mesa, por));
}

/**
 * "Troca a tinta pela pequena, medi aqui": something comes in, and as many words name it as can; "troca então" means what
 * she was shown.
 */
export function oQueEntra(mesa: Mesa, dito: string): Coisa[] {
  const palavras = dito.replace(PELA, '').split(' ', PALAVRAS_DE_UM_NOME);
  const ate = palavras.findLastIndex(
    (_, i) =>
      completar(mesa, palavras.slice(0, i + 1).join(' '), mesa.saiu ? [mesa.saiu] : [], true).como ===
      'certo',
  );
  const chamar = (termo: string) => ({ ...SEM_NOME, dita: termo, termo });
  if (ate < 0 && mesa.mostrados.length === 1) return mesa.mostrados.map(({ nome }) => chamar(nome));
  return [chamar(palavras.slice(0, ate < 0 ? palavras.length : ate + 1).join(' '))];
}

/** Behind "troca por" there may follow a whole story. */
const PALAVRAS_DE_UM_NOME = 12;

const PELA =
  /^(?:(?:digo|ali[aá]s|quer dizer|pel[oa]s?|por|pr[oa]s?|para|[oa]s?|pode ser|melhor|coloca|bota|p[oõ]e|manda|fica|vira) )+| mesmo$/gi;
