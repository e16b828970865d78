import { simplificar } from '../../../lingua/frases.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { separarPalavras } from '../../../lingua/marcador/palavras.ts';
import { numeroEm, POR_EXTENSO } from '../../../lingua/numeros.ts';
import { raizDe } from '../../../lingua/raizes.ts';
import { noSingular } from '../../../produtos/procura/plural.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { cabemEm } from './muitos.ts';
import { ehVazia } from './vazias.ts';

/** Goods that some words name, with how many of them. */
export interface Nomeado {
  /** Those that the words around it speak of too. */
  produtos: readonly BotCatalogItem[];
  /** All that it may mean. */
  possiveis: readonly BotCatalogItem[];
  /** Null where nobody counts them. */
  quantas: number | null;
  /** "A de 12", "o pacote com 12": which one, of what is spoken of. */
  soNumero: boolean;
  de: number;
  ate: number;
}

/** A number stands for itself whatever it is measured in: "a de 18" is the one of 18L. */
const chaveDe = (palavra: string): string =>
  /^\d[\d.,]*/.exec(palavra)?.[0].replace(/,0+$/, '') ?? raizComZ(palavra);

/** "Cozinha" and "coca" have one root, and nothing else in common. */
function raizComZ(palavra: string): string {
  const raiz = raizDe(palavra);
  return palavra[raiz.length - 1] === 'z' ? raiz.replace(/c$/, 'z') : raiz;
}

const inteira = (palavra: string): string =>
  /^\d/.test(palavra) ? chaveDe(palavra) : `=${noSingular(palavra)}`;

/** "Balanceamento por Roda": so many of them are charged as often. */
const cobradoPor = ({ nome }: BotCatalogItem): string | undefined =>
  /(?<=\bpor )[a-z]+$/.exec(simplificar(nome))?.[0];

/** "P13", "A14": a letter with its number is a name. */
const ehModelo = (palavras: readonly string[], lugar: number): boolean =>
  /^[a-z]$/.test(palavras[lugar] ?? '') && /^\d+$/.test(palavras[lugar + 1] ?? '');

const modeloEm = (palavras: readonly string[], lugar: number): string =>
  ehModelo(palavras, lugar) ? `=${palavras[lugar]}${palavras[lugar + 1]}` : '';

/** What stands for the thing itself: "o saco", "8 latas", "a inteira". */
export const EMBALAGEM =
  /^(?:sac[oa]s?|lat(?:a|as|inhas?)|caix(?:a|as|inhas?)|garraf(?:a|as|inhas?)|pacot\w+|unidades?|quilos?|kgs?|litros?|metros?|pares?|par|cent[oa]s?|duzias?|folhas?|pecas?|pot(?:e|es|inhos?)|bald\w+|rolos?|fardos?|inteir[oa]s?|avuls[oa]s?|solt[oa]s?|milheiros?|barras?|copos?|fatias?|pedac(?:o|os|inhos?)|vas(?:o|os|inhos?)|embalage(?:m|ns)|packs?|porc(?:ao|oes)|kits?|combos?|botij(?:ao|oes))$/;

/** Which of several, and not what. */
export const TAMANHO = /^(?:pequen[oa]s?|grandes?|maior(?:es)?|menor(?:es)?|gigantes?|medi[oa]s?)$/;
const MEDIDA = /^(?:m?l|litros?|k?g|kgs|gramas?|quilos?|c?m|mm|metros?)$/;
const ARTIGO = /^(?:[oa]s?|\d+|dois|duas|tres|quatro|cinco|seis|uma?)$/;
/** "A G", "da M pra G"; but "500 g" weighs, and "p" is also how people write "para". */
const LETRA = /^(?:pp|p|m|g|gg|xg)$/;
const ANTES_DA_LETRA = /^(?:[dn]?[oa]s?|uma?|duas|dois|tres|quatro|tamanho|pr[ao]|e|ou)$/;
const DEPOIS_DO_P = /^(?:$|[^a-z0-9]|e$|ou$|pr[ao]$|com$|tem$|vem$|vai$|serve|cust|sai|fica|eh$|leva$|por$)/;
const LIGA = /^(?:d[aeo]s?|com|em|para|pra|tipo|sabor|tamanho)$/;

/** Finds the goods of a shop in any words, whatever is said of them. */
export function abrirNomes(catalogo: readonly BotCatalogItem[]): (palavras: readonly string[]) => Nomeado[] {
  const tem = new Map<string, Set<BotCatalogItem>>();
  const juntar = (chave: string, produto: BotCatalogItem) =>
    tem.set(chave, (tem.get(chave) ?? new Set()).add(produto));
  for (const produto of catalogo) {
    const palavras = separarPalavras(`${produto.nome} ${produto.apelidos}`).map(({ normal }) => normal);
    for (const [i, normal] of palavras.entries()) {
      if (!/[a-z\d]/.test(normal) || LIGA.test(normal)) continue;
      juntar(chaveDe(normal), produto);
      juntar(inteira(normal), produto);
      if (ehModelo(palavras, i)) juntar(modeloEm(palavras, i), produto);
    }
  }
  /** "Gelo" is ice where some is sold, and not all that is "gelado". */
  const chaveEm = (palavras: readonly string[], i: number): string => {
    const palavra = palavras[i] ?? '';
    return [modeloEm(palavras, i), inteira(palavra)].find((uma) => tem.has(uma)) ?? chaveDe(palavra);
  };
  /** "2 refris" are two "refrigerantes". */
  const abreviado = (chave: string) =>
    chave.length < 4 ? undefined : [...tem].find(([outra]) => outra.startsWith(chave))?.[1];
  const comecaEm = (lugar: number, chaves: readonly string[], quais: ReadonlySet<BotCatalogItem>): number => {
    const antes = tem.get(chaves[lugar - 1] ?? '');
    const doNome = !/^\d/.test(chaves[lugar - 1] ?? '') && [...quais].some((um) => antes?.has(um));
    return doNome ? comecaEm(lugar - 1, chaves, quais) : lugar;
  };
  return (palavras) => {
    const chaves = palavras.map((_, i) => chaveEm(palavras, i));
    const achados: Nomeado[] = [];
    for (let i = 0; i < palavras.length; i++) {
      const palavra = palavras[i] ?? '';
      // A bare number names nothing by itself, but for "a de 18".
      const antes = palavras[i - 2] ?? '';
      const dePorta =
        /^(?:d[eao]|com|ate)$/.test(palavras[i - 1] ?? '') &&
        (ARTIGO.test(antes) || EMBALAGEM.test(antes) || `${antes} ${palavras[i - 1]}` === 'de ate');
      const letra =
        LETRA.test(palavra) &&
        ANTES_DA_LETRA.test(palavras[i - 1] ?? '') &&
        (palavra !== 'p' || DEPOIS_DO_P.test(palavras[i + 1] ?? ''));
      // Beside its number a measure names nothing: of five litres there is more than "Detergente Litro".
      const doNumero = /^\d/.test(palavras[i - 1] ?? '') ? tem.get(chaves[i - 1] ?? '') : undefined;
      const mede =
        MEDIDA.test(palavra) &&
        /^\d/.test(palavras[i - 1] ?? '') &&
        ![...(tem.get(chaves[i] ?? '') ?? [])].some((um) => doNumero?.has(um));
      if (TAMANHO.test(palavra) || mede) continue;
      if (
        ehVazia(palavra) &&
        !letra &&
        !(/^\d/.test(palavra) && (dePorta || /[a-z]$/.test(palavra))) &&
        !(ehModelo(palavras, i) && tem.has(modeloEm(palavras, i)))
      )
        continue;
      let comuns = tem.get(chaves[i] ?? '') ?? abreviado(chaves[i] ?? '');
      if (!comuns) continue;
      let fim = i;
      for (let j = i + 1; j < palavras.length && j <= fim + 3; j++) {
        if (LIGA.test(palavras[j] ?? '') || /^[oa]s?$/.test(palavras[j] ?? '')) continue;
        const outros = tem.get(chaves[j] ?? '');
        const juntos: Set<BotCatalogItem> = new Set([...comuns].filter((um) => outros?.has(um)));
        if (juntos.size === 0) break;
        comuns = juntos;
        fim = j;
      }
      // "80 bem-casados": a small word may begin the name.
      const comeco = comecaEm(i, chaves, comuns);
      // "O botijão de 13 kg" may be the gas in it, and not only an empty one.
      const medido = chaves.slice(i, fim + 1).find((uma) => /^\d/.test(uma));
      const embalados = medido && classeDe(palavra) === 'pacote' ? (tem.get(medido) ?? []) : [];
      achados.push({
        produtos: [...comuns],
        possiveis: [...new Set([...comuns, ...embalados])],
        quantas: emMuitos(quantasAntes(palavras, comeco), comuns) ?? medidaDepois(palavras, fim + 1, comuns),
        soNumero: chaves.slice(i, fim + 1).every((uma) => /^\d/.test(uma)),
        de: i,
        ate: fim + 1,
      });
      i = fim;
    }
    // Beside "balanceamento" the wheels are no other thing.
    const soContados = ({ de, ate, produtos }: Nomeado) =>
      ate === de + 1 &&
      produtos.every(
        (um) =>
          raizDe(cobradoPor(um) ?? '') === raizDe(palavras[de] ?? '') &&
          achados.some((outro) => outro.de < de && outro.produtos.includes(um)),
      );
    // Of several, those that the other words speak of too: "um pneu 29 com a câmara".
    return achados
      .filter((um) => !soContados(um))
      .map((um) => {
        if (um.produtos.length < 2) return um;
        const pontos = um.produtos.map(
          (produto) =>
            new Set(
              chaves.filter((chave, i) =>
                !ehVazia(palavras[i] ?? '') || /^\d/.test(chave) ? tem.get(chave)?.has(produto) : false,
              ),
            ).size,
        );
        const maior = Math.max(...pontos);
        return { ...um, produtos: um.produtos.filter((_, i) => pontos[i] === maior) };
      });
  };
}

/** "Um bolo de 3kg", of what is sold by the kilo, and "balanceamento das quatro rodas", of what costs so much "por roda". */
function medidaDepois(
  palavras: readonly string[],
  lugar: number,
  produtos: ReadonlySet<BotCatalogItem>,
): number | null {
  const [por] = [...produtos].flatMap((um) => cobradoPor(um) ?? []);
  const contado = por
    ? palavras.findIndex((uma, i) => i > lugar && i < lugar + 4 && raizDe(uma) === raizDe(por))
    : -1;
  if (contado > 0) return quantasAntes(palavras, contado);
  const [, quantas, medida] =
    /^(?:de |com )?(\d+(?:,\d+)?) ?(kg|quilo|m|metro|l|litro)s?\b/.exec(
      palavras.slice(lugar, lugar + 3).join(' '),
    ) ?? [];
  const porMedida = new RegExp(`(?<!\\d ?)\\b${medida?.[0]}\\w*$`, 'i');
  return quantas && [...produtos].some(({ nome }) => porMedida.test(nome))
    ? Number(quantas.replace(',', '.'))
    : null;
}

/** "Um cento de brigadeiro" is one of what is sold by the hundred, and 300 of them are three. */
function emMuitos(quantas: number | null, produtos: ReadonlySet<BotCatalogItem>): number | null {
  const cabem = new Set([...produtos].map(cabemEm));
  const [um = 1] = cabem;
  return quantas !== null && cabem.size === 1 && quantas >= um && quantas % um === 0 ? quantas / um : quantas;
}

const LIMITA = /^(?:partir|acima|minimo|passando|passar)$/;

/** "3 latas de", "meio quilo de", "dois": what stands before the name. */
export function quantasAntes(palavras: readonly string[], lugar: number): number | null {
  for (let i = lugar - 1; i >= Math.max(0, lugar - 4); i--) {
    const palavra = palavras[i] ?? '';
    const [, algarismos] = /^(\d{1,4}(?:,\d+)?)(?:x|k?g|l|m|un)?$/.exec(palavra) ?? [];
    // "A partir de 50 mudas" counts none.
    if (algarismos && palavras.slice(Math.max(0, i - 2), i).some((uma) => LIMITA.test(uma))) return null;
    if (algarismos && palavras[i - 1] !== 'r$') return Number(algarismos.replace(',', '.'));
    if (/^mei[ao]$/.test(palavra)) return 0.5;
    const falado = numeroEm(palavras, i)?.valor ?? POR_EXTENSO.get(palavra);
    // "Vinte e cinco" is read from its first word.
    const inteiro = palavras[i - 1] === 'e' ? numeroEm(palavras, i - 2)?.valor : undefined;
    if (falado) return inteiro ?? falado;
    if (!/^(?:d[aeo]s?|[oa]s)$/.test(palavra) && !EMBALAGEM.test(palavra)) break;
  }
  return null;
}
