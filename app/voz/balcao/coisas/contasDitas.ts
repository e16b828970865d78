import { numerosDitos, palavrasDoNome, parecem } from '../../../lingua/desfechos/medidas.ts';
import { simplificar } from '../../../lingua/frases.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { unidadeDe } from '../../unidades.ts';
import type { NoBalcao } from '../decidir.ts';
import { REAIS } from '../dinheiro/doDinheiro.ts';

/** Numbers that have to be reckoned, as the number that they come to: so the reader meets nothing but counts. */

interface Dita {
  palavras: string[];
  normais: string[];
}

const ler = (dita: string): Dita => {
  const palavras = dita.split(/\s+/).filter(Boolean);
  return { palavras, normais: palavras.map(simplificar) };
};

const trocando = ({ palavras }: Dita, de: number, ate: number, ...porEstas: string[]): string =>
  palavras.toSpliced(de, ate - de, ...porEstas).join(' ');

const VEZES: readonly (readonly [RegExp, number])[] = [
  [/^(?:o )?dobro (?:disso )?de (?=\S)/, 2],
  [/^(?:o )?triplo (?:disso )?de (?=\S)/, 3],
  [/^(?:[oa] )?mesm[oa] (?:tanto|quantidade|numero|peso) de (?=\S)/, 1],
];
const MEDIDA = /^(?:quilo|kilo|grama|litro|metro|duzia|cento|par|pacote|caixa|saco|lata|garrafa)s?$/;

/** "Um quilo de tomate e o dobro de batata"; "a mesma quantidade de copo", of twenty plates in the sale. */
function emProporcao(dita: Dita, { linhas }: NoBalcao): string | null {
  const { normais } = dita;
  for (const i of normais.keys()) {
    const resto = normais.slice(i).join(' ');
    const [[forma, vezes] = []] = VEZES.filter(([forma]) => forma.test(resto));
    const [chamado = ''] = forma?.exec(resto) ?? [];
    if (!vezes) continue;
    // "Três pastéis de dois reais e o mesmo tanto de coca".
    const antes = [...numerosDitos(normais.slice(0, i))].findLast(([lugar]) => normais[lugar - 1] !== 'de');
    // "O dobro de carne", of what is in the sale, is as much again.
    const valor = antes?.[1].valor ?? (vezes === 1 ? linhas.at(-1)?.quantidade : undefined);
    if (!valor) return null;
    const medida = normais[antes?.[1].ate ?? -1] ?? '';
    const medido = MEDIDA.test(medida) ? [valor * vezes > 1 ? medida.replace(/s?$/, 's') : medida, 'de'] : [];
    const ate = i + chamado.trim().split(' ').length;
    return trocando(dita, i, ate, emAlgarismos(valor * vezes), ...medido);
  }
  return null;
}

const emAlgarismos = (valor: number): string => String(valor).replace('.', ',');

/** "Dez páginas coloridas vezes três". */
function multiplicado(dita: Dita): string | null {
  const vezes = dita.normais.indexOf('vezes');
  const numeros = numerosDitos(dita.normais);
  const por = numeros.get(vezes + 1);
  const [contado, outro] = [...numeros].filter(([, { ate }]) => ate <= vezes);
  // "Uma coca e duas águas vezes três" may be three of either; "em duas vezes" counts nothing.
  if (vezes < 0 || !por || !contado || outro || contado[1].ate === vezes) return null;
  const [de, { valor, ate }] = contado;
  const semVezes = ler(trocando(dita, vezes, por.ate));
  return trocando(semVezes, de, ate, emAlgarismos(valor * por.valor));
}

const TIRA = /^(?:tir|cancel|devolv|descont|remov|exclu)/;
const MENOS_TANTOS =
  /\b(tod[oa]s|tudo)(?: [oa]s)?(?: ([a-z]{3,}))? (?:menos|exceto|fora|e deixa) (?:so )?(\S+)(?: so)?$/;

/** "Tira todos os cocos menos um", of five, takes four. */
function menosTantos(dita: Dita, { linhas }: NoBalcao): string | null {
  const { normais } = dita;
  const [tudo = '', quais = '', nome = '', deixa = ''] = MENOS_TANTOS.exec(normais.join(' ')) ?? [];
  const [ficam] = numerosDitos([deixa]).values();
  if (quais === '' || !ficam || !normais.some((uma) => TIRA.test(uma))) return null;
  const varias = linhas.filter(
    (linha) =>
      linha.quantidade > ficam.valor &&
      (nome === '' || palavrasDoNome(linha.nome).some((uma) => parecem(uma, nome))),
  );
  const [linha, outra] = varias;
  if (!linha || outra) return null;
  const de = normais.length - tudo.split(' ').length;
  const saem = emAlgarismos(linha.quantidade - ficam.valor);
  return trocando(dita, de, normais.length, saem, ...(nome === '' ? [] : [nome]));
}

const PEDE = '(?:(?:e|entao|agora|faz|quero|quer|bota|poe|coloca|desce|manda|traz) )*';
const OUTRO_TANTO = new RegExp(
  `^${PEDE}(?:(?:o )?dobro|dobra|duplica|(?:outra|nova|mais uma|repete a) rodada)(?: (?:isso|disso|igual|ai))*$`,
);
const TRES_TANTOS = new RegExp(`^${PEDE}(?:o triplo|triplica)(?: (?:isso|disso|ai))*$`);
const TANTAS_VEZES = new RegExp(`^${PEDE}(\\S+) vezes (?:isso|esse|essa)$`);

function vezesDitas(normal: string): number {
  if (OUTRO_TANTO.test(normal)) return 2;
  if (TRES_TANTOS.test(normal)) return 3;
  const [vezes] = numerosDitos([TANTAS_VEZES.exec(normal)?.[1] ?? '']).values();
  return vezes?.valor ?? 0;
}

/** "O dobro", "outra rodada", "três vezes isso", of the one thing in the sale: so many more. */
function maisTantos({ normais }: Dita, { linhas, prateleira }: NoBalcao): string | null {
  const [linha, outra] = linhas;
  const produto = linha && !outra && prateleira.porId.get(linha.id);
  const vezes = produto && !unidadeDe(produto) ? vezesDitas(normais.join(' ')) : 0;
  return linha && vezes > 1 ? `mais ${emAlgarismos(linha.quantidade * (vezes - 1))}` : null;
}

/** "Três dobradiças a mais", "dois a menos", and no "veio um a mais", "um leva bacon a mais" or "dois reais a mais". */
function aMaisOuAMenos({ palavras, normais }: Dita, { linhas }: NoBalcao): string | null {
  const a = normais.findIndex((uma, i) => uma === 'a' && /^(?:mais|menos)$/.test(normais[i + 1] ?? ''));
  const depois = normais.slice(a + 2).join(' ');
  const soConta =
    numerosDitos(normais).has(0) &&
    /^(?:de cada)?$/.test(depois) &&
    !normais.some((uma) => REAIS.test(uma) || /^(?:v|passado)/.test(classeDe(uma)));
  if (linhas.length === 0 || a < 1 || !soConta) return null;
  const contadas = palavras.toSpliced(a, 2).join(' ');
  return `${normais[a + 1] === 'mais' ? 'mais' : 'tira'} ${contadas}`;
}

/** A sentence with what it leaves to be reckoned worked out. */
export function comAsContasFeitas(escrita: string, balcao: NoBalcao): string {
  const dita = ler(escrita);
  return (
    emProporcao(dita, balcao) ??
    menosTantos(dita, balcao) ??
    maisTantos(dita, balcao) ??
    aMaisOuAMenos(dita, balcao) ??
    multiplicado(dita) ??
    escrita
  );
}

const PRA = /^(?:pr[ao]s?|para|de|por|a)$/;
const SAO = /^(?:sao|somos|eram|tem|pr[ao]s?|para|vieram|estao|tao)$/;

/**
 * "São quatro pessoas, um pastel pra cada", "um duplo pra cada um: o Marcos, o André e a Pri": as many as that makes in all;
 * null where nobody says how many share.
 */
export function comOsDeCada(escrita: string): string | null {
  const dita = ler(escrita);
  const { normais } = dita;
  const cada = normais.indexOf('cada');
  const numeros = [...numerosDitos(normais)].filter(([de]) => !(de === cada + 1 && normais[de] === 'um'));
  const deCada = numeros.findLast(([, { ate }]) => ate <= cada);
  if (!deCada) return null;
  const [lugar, { valor, ate }] = deCada;
  const outros = numeros.filter((um) => um !== deCada && !(um[0] > cada && um[0] <= cada + 1));
  const nomes = normais.filter((uma) => classeDe(uma) === 'nome').length;
  const [quantos, maisUm] = outros;
  const pessoas = quantos?.[1].valor ?? nomes;
  // "Duas cocas e um pastel pra cada" are two things, of which nobody knows for how many.
  const dizQuantos =
    !quantos ||
    SAO.test(normais[quantos[0] - 1] ?? '') ||
    classeDe(normais[quantos[1].ate] ?? '') === 'gente' ||
    (quantos[0] < lugar && normais[lugar - 1] !== 'e');
  if (!dizQuantos || maisUm || pessoas < 2 || !Number.isInteger(pessoas * valor)) return null;
  // What is counted stands between its number and "pra cada".
  const fim = PRA.test(normais[cada - 1] ?? '') ? cada - 1 : cada;
  const contadas = dita.palavras.slice(ate, fim);
  return contadas.length > 0 ? [emAlgarismos(valor * pessoas), ...contadas].join(' ') : null;
}
