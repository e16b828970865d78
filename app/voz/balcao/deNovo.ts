import { linhaDa } from '../maos/acoes.ts';
import { type Ordem, perguntarQual } from './ordem.ts';
import type { Pergunta } from './pergunta.ts';

/** "É um café" does not go on: it puts right what was asked. */
const CONTINUA = /^(?:e|mais|tamb[eé]m)(?!\p{L})/iu;

/** What an open question would have put into the sale, and how it was asked. */
function oQueFalta(pergunta: Pergunta): { produtos: readonly string[]; fala: string } | null {
  if (pergunta.tipo === 'qual') {
    const [duvida] = pergunta.duvidas;
    if (!duvida) return null;
    return { produtos: duvida.opcoes.map(({ produto }) => produto), fala: perguntarQual(duvida) };
  }
  if (pergunta.tipo !== 'certo') return null;
  const entram = pergunta.acoes.filter((acao) => acao.tipo === 'colocar');
  const [primeira] = entram;
  return primeira && entram.length === pergunta.acoes.length
    ? {
        produtos: entram.map(({ produto }) => produto.id),
        fala: linhaDa(primeira).antes?.(primeira, entram) ?? '',
      }
    : null;
}

/** "Uma alfazema", "Qual?", "e três sabonetes": whoever goes on believes that the first one is in, and is asked again. */
export function perguntarDeNovo(ordem: Ordem, pergunta: Pergunta | null, dita: string): Ordem {
  const falta =
    pergunta && !ordem.pergunta && CONTINUA.test(dita.normalize().trim()) ? oQueFalta(pergunta) : null;
  const entram = ordem.acoes.flatMap((acao) => (acao.tipo === 'colocar' ? acao.produto.id : []));
  const respondeu = falta?.produtos.some((id) => entram.includes(id));
  return falta && entram.length > 0 && !respondeu
    ? { ...ordem, falas: [...ordem.falas, falta.fala], pergunta }
    : ordem;
}
