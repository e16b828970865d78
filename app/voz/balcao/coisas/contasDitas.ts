import { ehNumero, LIGAM, numerosDitos, palavrasDoNome, parecem } from '../../../lingua/desfechos/medidas.ts';
import { simplificar } from '../../../lingua/frases.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { unidadeDe } from '../../unidades.ts';
import type { NoBalcao } from '../decidir.ts';
import { REAIS } from '../dinheiro/doDinheiro.ts';
import type { LinhaDaVenda } from '../naVenda/venda.ts';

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
    // "Três pastéis de dois reais e o mesmo tanto de coca", "dez metros de fio quatro e o dobro de fio seis", "cinco cadernos
    // dez matérias e o dobro de caneta"; "tomate dois quilos e o dobro de batata" counts behind the name.
    const contas = [...numerosDitos(normais.slice(0, i))].filter(([lugar]) => normais[lugar - 1] !== 'de');
    const antes =
      contas.findLast(([lugar]) => lugar === 0 || LIGAM.test(classeDe(normais[lugar - 1] ?? ''))) ??
      contas.findLast(([, { ate }]) => ate < i && normais[ate] !== 'e') ??
      contas.at(-1);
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
  const [linha, outra] = (nome === '' ? linhas : chamadas(linhas, nome)).filter(
    ({ quantidade }) => quantidade > ficam.valor,
  );
  if (!linha || outra) return null;
  const de = normais.length - tudo.split(' ').length;
  const saem = emAlgarismos(linha.quantidade - ficam.valor);
  return trocando(dita, de, normais.length, saem, ...(nome === '' ? [] : [nome]));
}

const PEDE = '(?:(?:e|entao|agora|faz|quero|quer|bota|poe|coloca|desce|manda|traz) )*';
const RODADA = '(?:(?:outra|nova|mais uma|repete a) rodada)';
const OUTRO_TANTO = new RegExp(
  `^${PEDE}(?:(?:o )?dobro|dobra|duplica|${RODADA})(?: (?:isso|disso|igual|ai))*$`,
);
const TRES_TANTOS = new RegExp(`^${PEDE}(?:o triplo|triplica)(?: (?:isso|disso|ai))*$`);
const TANTAS_VEZES = new RegExp(`^${PEDE}(\\S+) vezes (?:isso|esse|essa)$`);
/** "Outra rodada de chopp", "repete os cafés". */
const OUTRO_TANTO_DE = new RegExp(
  `^${PEDE}(?:${RODADA} d[aeo]s?|(?:repete|dobra) [ao]s) ([a-z]{3,}(?: [a-z]+){0,2})$`,
);

function vezesDitas(normal: string): number {
  if (OUTRO_TANTO.test(normal) || OUTRO_TANTO_DE.test(normal)) return 2;
  if (TRES_TANTOS.test(normal)) return 3;
  const [vezes] = numerosDitos([TANTAS_VEZES.exec(normal)?.[1] ?? '']).values();
  return vezes?.valor ?? 0;
}

/** "O dobro", "outra rodada", "três vezes isso", of the one thing in the sale, or of what is named: so many more. */
function maisTantos({ normais }: Dita, { linhas, prateleira }: NoBalcao): string | null {
  const normal = normais.join(' ');
  const vezes = vezesDitas(normal);
  if (vezes < 2) return null;
  const [, qual = ''] = OUTRO_TANTO_DE.exec(normal) ?? [];
  const [linha, outra] = qual === '' ? linhas : chamadas(linhas, qual);
  const produto = linha && !outra && prateleira.porId.get(linha.id);
  return produto && !unidadeDe(produto)
    ? `mais ${emAlgarismos(linha.quantidade * (vezes - 1))} ${qual}`.trimEnd()
    : null;
}

const chamadas = (linhas: readonly LinhaDaVenda[], nome: string): LinhaDaVenda[] =>
  linhas.filter((linha) => {
    const doNome = palavrasDoNome(linha.nome);
    return palavrasDoNome(nome).every((dita) => doNome.some((uma) => parecem(uma, dita)));
  });

const PASSOU =
  /^(?:(?:el[ea]|[oa] cliente) )?(?:pass|aument|sub|baix|diminu|desc)\w+ (?:pra|para) (\S+(?: e \S+)*(?: mil)?)$/;

/** "Ele passou pra cem" may tell of money too, where "muda pra cem" does not. */
function passouPra({ palavras, normais }: Dita, { linhas }: NoBalcao): string | null {
  const [, quantas = ''] = PASSOU.exec(normais.join(' ')) ?? [];
  const ditas = quantas === '' ? [] : quantas.split(' ');
  const [numero] = numerosDitos(ditas).values();
  return linhas.length > 0 && numero?.ate === ditas.length
    ? `muda pra ${palavras.slice(-ditas.length).join(' ')}`
    : null;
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

const PRA_QUEM = /^(?:pr[ao]s?|para)$/;
const LIGA_PARTES = /^(?:e|mais|outr[oa])$/;

/**
 * "Um plafon pra cozinha e um pra sala", "três de queijo: um pra mim, um pro Paulo e um pra Simone": as many as they are
 * together. "Uma ração pra cachorro e uma pra gato" are two kinds.
 */
function praCadaUm(dita: Dita, { prateleira }: NoBalcao): string | null {
  const { normais } = dita;
  const numeros = [...numerosDitos(normais.map((uma) => uma.replace(/^outr[oa]$/, 'um')))].filter(
    ([lugar]) => normais[lugar - 1] !== 'de',
  );
  const ehParte = ([, { ate }]: (typeof numeros)[number]) => PRA_QUEM.test(normais[ate] ?? '');
  const [primeira] = numeros.filter(ehParte);
  const contado = numeros.findLast((um) => primeira && um[0] < primeira[0]);
  if (!primeira || !contado) return null;
  const partes = numeros.filter((um) => um[0] >= primeira[0]);
  const [de, { valor, ate }] = contado;
  const pra = normais.findIndex((uma, i) => i > ate && PRA_QUEM.test(uma));
  let fim = Math.min(pra, primeira[0]);
  while (LIGA_PARTES.test(normais[fim - 1] ?? '')) fim--;
  const donos = normais
    .slice(fim)
    .filter((uma) => /^[a-z]{3}/.test(uma) && !PRA_QUEM.test(uma) && !ehNumero(uma));
  const saoBens = prateleira.palavras.olhar(donos).some(({ quantos }) => quantos > 0);
  const somam = partes.reduce((soma, [, dela]) => soma + dela.valor, 0);
  const aoTodo = pra < primeira[0] ? valor + somam : valor === somam ? valor : 0;
  if (saoBens || !partes.every(ehParte) || fim <= ate || !Number.isInteger(aoTodo) || aoTodo < 2) return null;
  return [...dita.palavras.slice(0, de), emAlgarismos(aoTodo), ...dita.palavras.slice(ate, fim)].join(' ');
}

/** "São seis crianças, um picolé pra cada", "um duplo pra cada um, é o Marcos, o André e a Pri". */
const EH_PRA_GENTE = /^(?=.*(?:numero gente|(?:nome|gente) .*(?:nome|gente))).*(?:(?:pra|para) cada\b|cada$)/;
const comoClasse = (palavra: string): string => {
  const classe = classeDe(palavra);
  if (classe === 'gente' || classe === 'nome') return classe;
  return ehNumero(palavra) ? 'numero' : palavra;
};

const DE_CADA_UMA = /^(?:pra|para|em) cada(?: (?:uma?(?: del[ea]s)?|([a-z]{3,})))?$/;

/** "Um cartão pra cada vaso", of three in the sale. */
function praCadaDaVenda({ palavras, normais }: Dita, { linhas }: NoBalcao): string | null {
  const cada = normais.indexOf('cada') - 1;
  const [dita, qual = ''] = DE_CADA_UMA.exec(normais.slice(Math.max(0, cada)).join(' ')) ?? [];
  const [contado, maisUm] = numerosDitos(normais.slice(0, Math.max(0, cada)));
  const [linha, outra] = qual === '' ? linhas : chamadas(linhas, qual);
  if (dita === undefined || !contado || maisUm || !linha || outra) return null;
  const [de, { valor, ate }] = contado;
  const aoTodo = valor * linha.quantidade;
  return ate < cada && linha.quantidade > 1 && Number.isInteger(aoTodo)
    ? [...palavras.slice(0, de), emAlgarismos(aoTodo), ...palavras.slice(ate, cada)].join(' ')
    : null;
}

/** A sentence with what it leaves to be reckoned worked out. */
export function comAsContasFeitas(escrita: string, balcao: NoBalcao): string {
  const dita = ler(escrita);
  return (
    emProporcao(dita, balcao) ??
    menosTantos(dita, balcao) ??
    maisTantos(dita, balcao) ??
    aMaisOuAMenos(dita, balcao) ??
    passouPra(dita, balcao) ??
    praCadaUm(dita, balcao) ??
    praCadaDaVenda(dita, balcao) ??
    (EH_PRA_GENTE.test(dita.normais.map(comoClasse).join(' ')) ? comOsDeCada(escrita) : null) ??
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
  // What is counted stands between its number and "pra cada".
  const fim = PRA.test(normais[cada - 1] ?? '') ? cada - 1 : cada;
  const contadas = dita.palavras.slice(ate, fim);
  // "Ana Maria" is one.
  const ehNome = (i: number) =>
    /^(?:nome|gente)$/.test(classeDe(normais[i] ?? '')) && normais[i - 1] !== 'cada' && (i < ate || i >= fim);
  const nomes = [...normais.keys()].filter((i) => ehNome(i) && !ehNome(i - 1)).length;
  const [quantos, maisUm] = outros;
  const pessoas = quantos?.[1].valor ?? nomes;
  // "Duas cocas e um pastel pra cada" are two things, of which nobody knows for how many.
  const dizQuantos =
    !quantos ||
    SAO.test(normais[quantos[0] - 1] ?? '') ||
    classeDe(normais[quantos[1].ate] ?? '') === 'gente' ||
    (quantos[0] < lugar && normais[lugar - 1] !== 'e');
  if (!dizQuantos || maisUm || pessoas < 2 || !Number.isInteger(pessoas * valor)) return null;
  return contadas.length > 0 ? [emAlgarismos(valor * pessoas), ...contadas].join(' ') : null;
}
