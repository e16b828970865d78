import { raizDe } from '../../../lingua/raizes.ts';
import { gruposDe, seExcluem } from '../../../lingua/sinonimos.ts';
import { type Faixa, faixasDe } from './faixas.ts';
import { numerosDe } from './numeros.ts';
import { ehVazia } from './vazias.ts';

/** A word, ready to be held against others. */
export interface Ponto {
  normal: string;
  raiz: string;
  /** With its unit: "30min". */
  numero: string;
  vazia: boolean;
  grupos: readonly number[];
}

/** What something is charged by, or how long it lasts. */
const DE_TEMPO = /^(?:dia|noite|tarde|semana)s?$/;

export const pontosDe = (palavras: readonly string[]): Ponto[] => {
  const numeros = numerosDe(palavras);
  const grupos = gruposDe(palavras);
  return palavras.map((normal, i) => ({
    normal,
    raiz: raizDe(normal),
    numero: numeros.get(i) ?? '',
    vazia: ehVazia(normal) && !DE_TEMPO.test(normal),
    grupos: grupos[i] ?? [],
  }));
};

/** One word, or two that people use for the same. */
export const dizemOMesmo = (um: Ponto, outro: Ponto): boolean =>
  um.raiz === outro.raiz || um.grupos.some((grupo) => outro.grupos.includes(grupo));

const VALOR = /reais$/;
const NEGA = /^(?:nao|nem|nunca|sem|jamais|nenhum\w*|fora|exceto|menos)$/;

export const seNega = (pontos: readonly Ponto[]): boolean => pontos.some(({ normal }) => NEGA.test(normal));

/** A piece of what the shop has written. */
export interface Passagem {
  texto: number;
  pontos: readonly Ponto[];
  raizes: ReadonlySet<string>;
  grupos: ReadonlySet<number>;
  numeros: ReadonlySet<string>;
  nega: boolean;
  /** The sentence around it, and the title above. */
  frase: { raizes: ReadonlySet<string>; grupos: ReadonlySet<number> };
  titulo: { raizes: ReadonlySet<string>; grupos: ReadonlySet<number> };
}

const raizesDe = (pontos: readonly Ponto[]) => ({
  raizes: new Set(pontos.flatMap(({ vazia, raiz }) => (vazia ? [] : raiz))),
  grupos: new Set(pontos.flatMap(({ grupos }) => grupos)),
});

/** The pieces of a sentence between its signs, each with a word of its own. */
export function emPedacos<Um>(
  todos: readonly Um[],
  palavra: (um: Um) => string,
  vazio: (um: Um) => boolean,
): Um[][] {
  const pedacos: Um[][] = [[]];
  for (const [i, um] of todos.entries()) {
    const antes = todos[i - 1];
    // "7h30-18h" is one piece.
    const junta = /^[–-]$/.test(palavra(um)) && antes !== undefined && /^\d/.test(palavra(antes));
    // "No Centro (R$ 4,00)": a price in brackets belongs to what it is the price of.
    const doValor =
      /^[()]$/.test(palavra(um)) &&
      [todos[i + 1], todos[i - 2], todos[i - 3]].some(
        (outro) => outro !== undefined && palavra(outro) === 'r$',
      );
    if (/^[,;:()–—-]$/.test(palavra(um)) && !junta && !doValor) pedacos.push([um]);
    else pedacos.at(-1)?.push(um);
  }
  const inteiros: Um[][] = [];
  for (const pedaco of pedacos.flatMap((um) => entreValores(um, palavra))) {
    const ultimo = inteiros.at(-1);
    if (ultimo && (pedaco.every(vazio) || ultimo.every(vazio))) ultimo.push(...pedaco);
    else inteiros.push([...pedaco]);
  }
  return inteiros;
}

/** "R$ 15,00 a hora ou R$ 60,00 o dia": two prices are two pieces. */
function entreValores<Um>(pedaco: readonly Um[], palavra: (um: Um) => string): Um[][] {
  const partes: Um[][] = [[]];
  let valores = 0;
  for (const [i, um] of pedaco.entries()) {
    const liga = /^(?:e|ou|mas)$/.test(palavra(um));
    const outro = pedaco.slice(i).some((este) => palavra(este) === 'r$');
    if (liga && valores > 0 && outro) {
      partes.push([]);
      valores = 0;
    }
    if (palavra(um) === 'r$') valores++;
    partes.at(-1)?.push(um);
  }
  return partes;
}

export function passagensDe(frase: readonly string[], titulo: readonly string[], texto: number): Passagem[] {
  const pontos = pontosDe(frase);
  const daFrase = raizesDe(pontos);
  const doTitulo = raizesDe(pontosDe(titulo));
  return emPedacos(
    pontos,
    ({ normal }) => normal,
    // "De 3 a 6 km, R$ 10,00": a price alone belongs to what stands before it.
    ({ vazia, numero }) => vazia && (!numero || VALOR.test(numero)),
  ).map((uns) => ({
    texto,
    pontos: uns,
    ...raizesDe(uns),
    numeros: new Set(uns.flatMap(({ numero }) => numero || [])),
    nega: seNega(uns),
    frase: daFrase,
    titulo: doTitulo,
  }));
}

export type Encontro = 'igual' | 'sinonimo' | 'frase' | 'titulo' | 'contrario' | 'nada';

export function encontrar(
  ponto: Ponto,
  { raizes, grupos, numeros, frase, titulo, pontos }: Passagem,
): Encontro {
  if (ponto.numero) return numeros.has(ponto.numero) ? 'igual' : 'nada';
  if (raizes.has(ponto.raiz)) return 'igual';
  if (ponto.grupos.some((um) => grupos.has(um))) return 'sinonimo';
  if (frase.raizes.has(ponto.raiz) || ponto.grupos.some((um) => frase.grupos.has(um))) return 'frase';
  if (titulo.raizes.has(ponto.raiz) || ponto.grupos.some((um) => titulo.grupos.has(um))) return 'titulo';
  return pontos.some((outro) => seExcluem(ponto.raiz, outro.raiz)) ? 'contrario' : 'nada';
}

/** Whether a passage says it, or something like it. */
export const temPar = (ponto: Ponto, passagem: Passagem): boolean =>
  /^(?:igual|sinonimo|titulo)$/.test(encontrar(ponto, passagem));

export const PESO: Record<Encontro, number> = {
  igual: 1,
  sinonimo: 0.9,
  frase: 0.6,
  titulo: 0.5,
  contrario: 0.1,
  nada: 0,
};

export interface Apoio {
  passagem: Passagem | null;
  encontros: readonly Encontro[];
  /** How much of the piece has a partner, from 0 to 1. */
  coberto: number;
}

/** Words that say something by themselves. */
export const cheias = (pontos: readonly Ponto[]): Ponto[] =>
  pontos.filter(({ vazia, numero }) => !vazia || numero !== '');

/** The passage that bears a piece of an answer out best; `antes` is what was said before it. */
export function apoiar(
  pontos: readonly Ponto[],
  antes: readonly Ponto[],
  passagens: readonly Passagem[],
): Apoio {
  const ditos = cheias(pontos);
  const deAntes = cheias(antes);
  const nega = seNega(pontos);
  let passagem: Passagem | null = null;
  let maior = 0;
  for (const uma of passagens) {
    const forca = ditos.reduce((soma, um) => soma + PESO[encontrar(um, uma)] * (um.numero ? 1.5 : 1), 0);
    if (forca === 0) continue;
    const comAntes = deAntes.reduce((soma, um) => soma + 0.3 * PESO[encontrar(um, uma)], forca);
    const toda = comAntes + (uma.nega === nega ? 0.2 : 0);
    if (toda > maior) {
      maior = toda;
      passagem = uma;
    }
  }
  const melhor = passagem;
  const deUm = (um: Ponto): Encontro => (melhor ? encontrar(um, melhor) : 'nada');
  const coberto = ditos.reduce((soma, um) => soma + PESO[deUm(um)], 0) / ditos.length;
  return { passagem, encontros: pontos.map(deUm), coberto: ditos.length > 0 ? coberto : 1 };
}

/** What she asks about tells as well which of several is meant. */
const DA_PERGUNTA = 0.8;

/** Which of several prices is meant, the very words tell better than others like them. */
const PESO_DO_CASO: Record<Encontro, number> = { ...PESO, sinonimo: 0.5, frase: 0.3 };

/** Whether the shop writes an amount of what these words speak of, and no other one of it. */
export function escreveValor(
  valor: string,
  ditas: readonly Ponto[],
  dela: readonly Ponto[],
  passagens: readonly Passagem[],
): boolean {
  const comValor = passagens.filter(({ numeros }) => [...numeros].some((um) => VALOR.test(um)));
  const forcas = comValor.map((passagem) => {
    const soma = (uns: readonly Ponto[]) =>
      uns.reduce(
        (tudo, um) =>
          tudo +
          (VALOR.test(um.numero) || (um.vazia && !um.numero) ? 0 : PESO_DO_CASO[encontrar(um, passagem)]),
        0,
      );
    return soma(ditas) + soma(dela) * DA_PERGUNTA + alcance(dela, passagem);
  });
  const maior = Math.max(...forcas);
  return maior > 0 && comValor.some(({ numeros }, i) => forcas[i] === maior && numeros.has(valor));
}

/** "Até 2 km R$ 3,00 e até 5 km R$ 6,00", where she lives at 4 km. */
function alcance(dela: readonly Ponto[], { pontos }: Passagem): number {
  const distancias = faixasEm(dela).filter(({ unidade }) => unidade === 'km');
  const nossas = faixasEm(pontos).filter(({ unidade }) => unidade === 'km');
  const [delaEm] = distancias;
  if (!delaEm || nossas.length === 0) return 0;
  // Of two that reach her the nearer one counts.
  const [ate] = nossas
    .filter((nossa) => nossa.de <= delaEm.de && delaEm.ate <= nossa.ate)
    .map((nossa) => nossa.ate)
    .sort((a, b) => a - b);
  return ate === undefined ? -2 : 2 - Math.min(ate, 1000) / 1000;
}

const faixasEm = (pontos: readonly Ponto[]): Faixa[] =>
  faixasDe(
    pontos.map(({ normal }) => normal),
    new Map(pontos.flatMap(({ numero }, i) => (numero ? [[i, numero]] : []))),
  );
