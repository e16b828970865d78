import { conjunto } from '../../../lingua/frases.ts';
import { numeroEm, POR_EXTENSO } from '../../../lingua/numeros.ts';

/** Words that claim nothing by themselves. */
const VAZIAS = conjunto(`
  a o as os um uma uns umas de do da dos das em no na nos nas num numa por pelo pela pelos pelas para pra pro pras pros com e ou mas que se
  ao aos eh sao foi ser esta estao ta tao estar tem temos ter ha vai vao fica ficam ficar faz fazemos fazer feito feita da dao dar pode podem
  podemos poder precisa precisam eu voce voces ele ela eles elas a gente nos nosso nossa nossos nossas seu sua seus suas meu minha te lhe me
  isso esse essa esses essas este esta aqui ai la ja ainda tambem so apenas bem muito muita mais menos sim viu ta ne hein entao certinho
  tudo todo toda todos todas cada qualquer quando onde como loja link oi ola hoje agora sempre valor cliente pessoal junto mesmo outro outra
  sai saem sairia custa custam
  otimo otima dia noite tarde semana amem deus
  claro opa isso exato perfeito aham positivo fechado ficamos numero horario horarios
  agradece agradeco agradecemos agradecida obrigado obrigada obrigadao valeu parabens saude beijo abraco bem vindo vinda sorte feliz apetite
  volte desculpa desculpe lamento melhoras sinto prazer imagino entendo certeza calma
  chegar chamar venha conhecer conferir confere aproveita aproveite tal quiser quiserem quer preferir
  pena imagina infelizmente felizmente poxa certinha direitinho tranquilamente preciso precisando apenas
  depois antes ate desde entre sobre dentro fora lado tempo coisa coisas tipo caso gente combinado tranquilo tranquila
`);

/** What the shop and a model call by different words. */
const IGUAIS: readonly string[] = [
  'entreg envi mand lev frete despach post',
  'troc',
  'compr pedi encomend',
  'gratis gratu graca cortes',
  'garant',
  'etiqu',
  'nota cupom',
  'demor lev praz temp media minut',
  'atend funcion abert abrim',
  'fic local estam ender',
  'fech final conclu',
  'calcul aparec mostr',
  'agend marc horar',
  'lig cham telef contat',
  'chave pix',
  'retir busc peg',
  'prepar pront produ',
  'antec',
  'vend compr',
];

const raizes = new Map(IGUAIS.flatMap((linha, i) => linha.split(' ').map((uma) => [uma, i] as const)));

const INTEIRAS: Record<string, string> = {
  av: 'avenida',
  r: 'rua',
  pca: 'praca',
  sta: 'santa',
  sto: 'santo',
};

function raizDe(curta: string): string {
  const palavra = INTEIRAS[curta] ?? curta;
  for (const [raiz, qual] of raizes)
    if (palavra.startsWith(raiz) && palavra.length <= raiz.length + 6) return `#${qual}`;
  return palavra.length >= 6 ? palavra.slice(0, 5) : palavra.replace(/(?:[aeo]s?|s)$/, '');
}

const NEGA = /^(?:nao|nem|nunca|sem|jamais|nenhum\w*)$/;

/** A sentence of the shop's own. */
export interface Escrito {
  raizes: ReadonlySet<string>;
  nega: boolean;
  /** Which of its texts it stands in. */
  texto: number;
}

/**
 * "Vem do nosso sítio, sem veneno": a sentence, and each of its pieces, of which one may say no. "O café até as 19h; a
 * livraria, até as 21h" are two sentences.
 */
export function escritosEm(
  palavras: readonly string[],
  { titulo, texto }: { titulo: readonly string[]; texto: number },
): Escrito[] {
  return separar(palavras, /^;$/)
    .flatMap((frase) => {
      const partes = emPartes(frase);
      return partes.length > 1 ? [frase, ...partes] : [frase];
    })
    .map((uma) => ({
      raizes: new Set([...conteudo(uma), ...conteudo(titulo)]),
      nega: uma.some((palavra) => NEGA.test(palavra)),
      texto,
    }));
}

const UNIDADES: readonly (readonly [RegExp, string])[] = [
  [/^(?:min|mins|minut\w+)$/, 'min'],
  [/^dias?$/, 'dia'],
  [/^(?:mes|meses)$/, 'mes'],
  [/^anos?$/, 'ano'],
  [/^(?:hs?|horas?)$/, 'h'],
  [/^(?:kms?|quilometros?)$/, 'km'],
  [/^(?:%|porcento)$/, '%'],
  [/^(?:vezes|x)$/, 'x'],
  [/^(?:reais|real)$/, 'reais'],
  [/^(?:pessoas?|convidados?|fatias?|pedacos?|porcoes|unidades?|pecas?)$/, 'pessoa'],
];

/**
 * The numbers among some words, each with what it counts: 30 minutes are no 30 days, of "25 a 40 minutos" both are
 * minutes, and "quinze minutinhos" are 15. What is written in letters counts only where it measures something.
 */
export function numerosDe(palavras: readonly string[]): ReadonlyMap<number, string> {
  const achados = new Map<number, string>();
  const unidadeEm = (lugar: number) => {
    const palavra = palavras[lugar] === 'por' && palavras[lugar + 1] === 'cento' ? '%' : palavras[lugar];
    return UNIDADES.find(([forma]) => forma.test(palavra ?? ''))?.[1] ?? '';
  };
  for (const [i, palavra] of palavras.entries()) {
    const [, escrito = '', junta = ''] = /^(\d[\d.,:]*)([a-z]*)/.exec(palavra) ?? [];
    const falado = escrito ? null : numeroEm(palavras, i);
    const depois = i + (falado?.palavras ?? 1);
    const deDois =
      /^(?:a|e|ou|ate|-)$/.test(palavras[depois] ?? '') && /^\d/.test(palavras[depois + 1] ?? '');
    const unidade =
      UNIDADES.find(([forma]) => forma.test(junta))?.[1] ??
      (unidadeEm(depois) || (deDois ? unidadeEm(depois + 2) : ''));
    const antes = palavras[i - 1] ?? '';
    const dinheiro = antes === 'r$' ? 'reais' : unidade;
    if (escrito) achados.set(i, `${escrito.replace(/,00$/, '').replace(/\.(?=\d{3})/g, '')}${dinheiro}`);
    else if (palavra === 'mesmo' && palavras[i + 1] === 'dia') achados.set(i, '0dia');
    else if (palavra === 'na' && palavras[i + 1] === 'hora') achados.set(i, '0h');
    else if (palavra === 'meia' && palavras[i + 1] === 'hora') achados.set(i, '30min');
    else if (unidade && falado && antes !== 'e') achados.set(i, `${falado.valor}${unidade}`);
    else if (
      /^uma?$/.test(palavra) &&
      /^(?:em|de|ate|por|leva|dura|mais)$/.test(antes) &&
      /^(?:min|dia|mes|ano|h|km)$/.test(unidade)
    )
      achados.set(i, `1${unidade}`);
  }
  return achados;
}

export function conteudo(palavras: readonly string[]): string[] {
  const numeros = numerosDe(palavras);
  return palavras.flatMap((uma, i) => numeros.get(i) ?? (ehVazia(uma) ? [] : raizDe(uma)));
}

/** Whether a word claims nothing by itself. */
export const ehVazia = (uma: string): boolean =>
  !/^[a-z]{2,}/.test(uma) || VAZIAS.has(uma) || NEGA.test(uma) || POR_EXTENSO.has(uma);

const QUASE_TUDO = 0.6;

/** Whether one sentence of the shop's own says what these words say, or one for each of their pieces. */
export function dizOMesmo(palavras: readonly string[], daLoja: readonly Escrito[]): boolean {
  if (conteudo(palavras).length === 0 || quemDiz(palavras, daLoja)) return true;
  const partes = emPartes(palavras);
  return partes.length > 1 && partes.every((uma) => quemDiz(uma, daLoja));
}

/** Whether one sentence of the shop's own has every word of these. */
export const dizTudo = (palavras: readonly string[], daLoja: readonly Escrito[]): boolean => {
  const ditas = conteudo(palavras);
  const nega = palavras.some((uma) => NEGA.test(uma));
  return (
    ditas.length > 0 &&
    daLoja.some((frase) => frase.nega === nega && ditas.every((uma) => frase.raizes.has(uma)))
  );
};

const emPartes = (palavras: readonly string[]): string[][] => separar(palavras, /^[,;:]$/);

/** The pieces between some signs, as far as they say anything. */
function separar(palavras: readonly string[], sinal: RegExp): string[][] {
  const partes: string[][] = [[]];
  for (const palavra of palavras) {
    if (sinal.test(palavra)) partes.push([]);
    else partes.at(-1)?.push(palavra);
  }
  return partes.filter((uma) => conteudo(uma).length > 0);
}

/**
 * The sentence that says so: all their numbers, most of their words, and none that the shop writes only elsewhere. "A
 * barba é com hora marcada" is no rule about the haircut.
 */
export function quemDiz(palavras: readonly string[], daLoja: readonly Escrito[]): Escrito | undefined {
  const ditas = conteudo(palavras);
  const nega = palavras.some((uma) => NEGA.test(uma));
  const alheias = ditas.filter((uma) => daLoja.some(({ raizes }) => raizes.has(uma)));
  return daLoja.find(
    (frase) =>
      frase.nega === nega &&
      ditas.every((uma) => !/^\d/.test(uma) || frase.raizes.has(uma)) &&
      alheias.every((uma) => frase.raizes.has(uma)) &&
      alheias.length >= ditas.length * QUASE_TUDO,
  );
}
