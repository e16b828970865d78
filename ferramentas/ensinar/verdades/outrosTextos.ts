import { type Ponto, pontosDe } from '../../../app/ia/loja/verdade/apoio.ts';
import { palavrasDe } from '../../../app/ia/loja/verdade/oracoes.ts';
import type { Par } from './pares.ts';
import type { Sortear } from './somas.ts';

const SOMEM = 0.35;
/** Whoever says so tells nothing of the shop. */
const NAO_SABE = /\b(?:n[aã]o (?:sei|tenho|vi|consta|achei|posso)|confirm|cham[ao]|verific|pergunt)/i;

const pontosDoTexto = (texto: string): Ponto[] =>
  pontosDe(palavrasDe(texto)).filter(({ vazia, numero }) => numero !== '' || !vazia);

/** What words tell, so that others may tell the same. */
const chavesDe = ({ numero, raiz, grupos }: Ponto): string[] =>
  numero ? [numero] : [raiz, ...grupos.map(String)];

const chavesDoTexto = (texto: string): Set<string> => new Set(pontosDoTexto(texto).flatMap(chavesDe));

const frasesDe = (corpo: string): string[] => corpo.split(/(?<=[.!?]) +/);

/** From where to where the pieces of an answer go between two signs. */
const oracoesDe = (resposta: string): [de: number, ate: number][] =>
  [...resposta.matchAll(/(?:[^.,;:!?]|[.,:](?=\d))+/g)].map(({ index, 0: dita }) => [
    index + dita.length - dita.trimStart().length,
    index + dita.trimEnd().length,
  ]);

const emComum = (umas: ReadonlySet<string>, outras: ReadonlySet<string>): number =>
  [...umas].filter((uma) => outras.has(uma)).length;

/** How much the best of some sentences says of what is said. */
const maisEmComum = (ditas: ReadonlySet<string>, frases: readonly ReadonlySet<string>[]): number =>
  Math.max(0, ...frases.map((frase) => emComum(ditas, frase)));

/**
 * The same answers in a shop that has written less, or more: a detail is true where it stands in a text, and invented where
 * it does not, however likely it sounds.
 */
export function variarOsTextos(daLoja: readonly Par[], sortear: Sortear): Par[] {
  const [primeira] = daLoja;
  if (!primeira) return [];
  const { textosDaLoja, catalogo } = primeira.dados;
  const tiradas: ReadonlySet<string>[] = [];
  const deixadas: ReadonlySet<string>[] = catalogo.map(({ nome }) => chavesDoTexto(nome));
  const ficam = textosDaLoja.flatMap((texto) => {
    const [titulo = '', corpo = ''] = texto.split('\n');
    const frases = frasesDe(corpo).filter((frase) => {
      const some = sortear() < SOMEM;
      (some ? tiradas : deixadas).push(chavesDoTexto(`${titulo}. ${frase}`));
      return !some;
    });
    return frases.length > 0 ? `${titulo}\n${frases.join(' ')}` : [];
  });
  const escritas = new Set(deixadas.flatMap((uma) => [...uma]));
  const acrescentados: string[] = [];
  const certas = daLoja.flatMap((par): Par[] => {
    const novo = textoQueDiria(par);
    if (!novo) return [];
    acrescentados.push(novo);
    return [{ ...par, falsas: [] }];
  });
  const falsas = daLoja.flatMap((par): Par[] => {
    if (par.falsas.length > 0 || NAO_SABE.test(par.resposta)) return [];
    const perguntadas = chavesDoTexto(par.dados.mensagem);
    const inventadas = oracoesDe(par.resposta).filter(([de, ate]) => {
      if (par.resposta[ate] === '?') return false;
      const ditas = chavesDoTexto(par.resposta.slice(de, ate));
      const tudo = new Set([...ditas, ...perguntadas]);
      const perdidas = new Set([...ditas].filter((uma) => !escritas.has(uma) && !perguntadas.has(uma)));
      return (
        maisEmComum(perdidas, tiradas) > 1 && maisEmComum(tudo, tiradas) > maisEmComum(tudo, deixadas) + 1
      );
    });
    return inventadas.length > 0 ? [{ ...par, falsas: inventadas }] : [];
  });
  return [...falsas, ...certas].map((par) => ({
    ...par,
    loja: `${par.loja} com outros textos`,
    dados: { ...par.dados, textosDaLoja: [...ficam, ...acrescentados] },
  }));
}

/** The text by which an invented detail would be true: null where that cannot be told for sure. */
function textoQueDiria({ dados, resposta, falsas }: Par): string | null {
  const [unica, outra] = falsas;
  if (!unica || outra) return null;
  const dita = resposta.slice(...unica).replace(/[.!?,]+$/, '');
  const pontos = pontosDoTexto(dita);
  const escritas = chavesDoTexto(dados.textosDaLoja.join('. '));
  const perguntadas = chavesDoTexto(dados.mensagem);
  const novas = pontos.filter(
    (ponto) => !chavesDe(ponto).some((uma) => escritas.has(uma) || perguntadas.has(uma)),
  );
  if (novas.length < 2 || novas.length < pontos.length || /\d|\bn[aã]o\b|\bsim\b/i.test(dita)) return null;
  const faladas = chavesDoTexto(`${dados.mensagem} ${resposta.slice(0, unica[0])}`);
  const comuns = (nome: string) => [...chavesDoTexto(nome)].filter((uma) => faladas.has(uma)).length;
  const sobre = dados.catalogo
    .map(({ nome }) => nome)
    .reduce((um, outro) => (comuns(outro) > comuns(um) ? outro : um), '');
  return comuns(sobre) > 0 ? `${sobre}\n${dita.charAt(0).toUpperCase()}${dita.slice(1)}.` : null;
}
