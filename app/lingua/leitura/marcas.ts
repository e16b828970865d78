import { classeDe } from '../marcador/classes.ts';
import type { Marcada } from '../marcador/marcador.ts';
import type { PalavrasDaLoja } from '../marcador/palavrasDaLoja.ts';
import { agrupar, PAUSAS } from './palavras.ts';

/** Marks that their neighbours put right, before a message is cut into things. */

const COM_COISAS = /^(?:quer|entra|corrige|escolhe)$/;

/** "“Feliz 10 anos”", and without the marks "no cartão põe: feliz 10 anos, meu amor". */
const CITACAO =
  /["“”][^"“”]+["“”]|(?<=\b(?:escrit[ao]|escrev\w+|dizendo|dizeres|n[ao] (?:cart[ãa]o|cart[ãa]ozinho|bilhete|faixa))\b[^:\n]{0,20}:\s*)[^\s"“”][^\n"“”]*/gi;

/** What is to be written on a card or a cake is no order and no talk, whatever it says. */
export function comCitacoes(texto: string, palavras: readonly Marcada[]): readonly Marcada[] {
  const citacoes = [...texto.matchAll(CITACAO)].map(({ index, 0: { length } }) => ({
    de: index,
    ate: index + length,
  }));
  if (citacoes.length === 0) return palavras;
  let ato = '';
  return palavras.map((palavra) => {
    const dentro = citacoes.some(({ de, ate }) => palavra.de >= de && palavra.ate <= ate);
    if (!dentro || !ato) {
      // The colon may already belong to what is written.
      if (/[a-z0-9]/.test(palavra.normal)) ato = palavra.ato;
      return palavra;
    }
    return { ...palavra, ato, papel: COM_COISAS.test(ato) ? 'jeito' : 'resto', comeca: false };
  });
}

const NUMERO = /^\d\d?$/;
const SO_NUMEROS = /^(?:\d\d?|[,;.⏎]|e|[oa]s?|n|numeros?)$/;

/** "1, 2 e 7": one who says nothing but numbers names them all, and none of them counts another. */
export const comOsNumerosTodos = (palavras: readonly Marcada[]): readonly Marcada[] =>
  agrupar(palavras, (antes, depois) => antes.ato === depois.ato).flatMap((juntas) => {
    const numeros = juntas.filter(({ normal }) => NUMERO.test(normal));
    const nomeia = numeros.length > 1 && numeros.some(({ papel }) => papel === 'coisa');
    if (juntas[0]?.ato !== 'quer' || !nomeia || !juntas.every(({ normal }) => SO_NUMEROS.test(normal)))
      return juntas;
    return juntas.map((palavra) =>
      NUMERO.test(palavra.normal) ? { ...palavra, papel: 'coisa' as const, comeca: true } : palavra,
    );
  });

const MEDIDA = /^\d+(?:[.,]\d+)?(?:kgs?|g|grs?|mls?|l|lts?|cm|mm|m)$/;

/** "Arroz 5kg feijão": where the shop sells the rice in that measure and no beans, it counts nothing. */
export const comAMedidaDoNome = (palavras: readonly Marcada[], loja: PalavrasDaLoja): readonly Marcada[] =>
  palavras.map((palavra, i) => {
    const [antes, depois] = [palavras[i - 1], palavras[i + 1]];
    const entreNomes = antes?.papel === 'coisa' && antes.ato === palavra.ato && depois?.papel === 'coisa';
    if (palavra.papel !== 'quantia' || !entreNomes || !MEDIDA.test(palavra.normal)) return palavra;
    const juntas = (uma: string, outra: string) =>
      loja.olhar([uma, outra]).every(({ seguidas }) => seguidas > 1);
    const doNome = juntas(antes.normal, palavra.normal) && !juntas(palavra.normal, depois.normal);
    return doNome ? { ...palavra, papel: 'coisa', comeca: false } : palavra;
  });

/** Kinds of words that are no talk: a brand, a flavour, or what no list knows. */
const DE_NOMES = new Set(
  `nova marca nome comida sabor bebida limpeza ingrediente remedio animal papel aparelho roupa corpo obra coisa
  adjetivo`.split(/\s+/),
);

/** Those of them that are said behind any thing. */
const DE_CONVERSA =
  /^(?:mesm|junt|igua|outr|urgent|nov|extra|rapid|gratis|pront|obvi|vazi|sozinh|cert|possivel|normal)/;

const MEDE = /^(?:duzias?|quilos?|kilos?|kg|litros?|centos?|metros?)$/;

/** "Meia dúzia" is half a dozen wherever it stands, and no sock. */
export const comMeiaMedida = (palavras: readonly Marcada[]): readonly Marcada[] =>
  palavras.map((palavra, i) => {
    const [antes, depois] = [palavras[i - 1], palavras[i + 1]];
    const meia = (uma?: Marcada) => /^mei[oa]$/.test(uma?.normal ?? '');
    if (meia(palavra) && depois?.papel === 'quantia' && MEDE.test(depois.normal))
      return { ...palavra, ato: depois.ato, papel: 'quantia', comeca: true };
    return meia(antes) && palavra.papel === 'quantia' && MEDE.test(palavra.normal)
      ? { ...palavra, comeca: false }
      : palavra;
  });

/** "Uma cerveja polar" is no beer of any kind, where the reader has never heard of a "polar". */
export function comONomeInteiro(palavras: readonly Marcada[]): readonly Marcada[] {
  const inteiras: Marcada[] = [];
  for (const [i, palavra] of palavras.entries()) {
    const antes = inteiras.at(-1);
    const segue = antes?.papel === 'coisa' && antes.ato === palavra.ato && palavra.papel === 'resto';
    const classe = classeDe(palavra.normal);
    const nomeia = DE_NOMES.has(classe) && !DE_CONVERSA.test(palavra.normal);
    // "Um do metalizado" and "duas embalagem" count what they name.
    const contada = /^d[eoa]s?$/.test(antes?.normal ?? '') ? inteiras.at(-2) : antes;
    const conta = contada?.papel === 'quantia' && contada.ato === palavra.ato && palavra.papel === 'resto';
    const semCoisa = conta && classe !== 'adjetivo' && palavras[i + 1]?.papel !== 'coisa';
    const ehNome = (segue || semCoisa) && nomeia && /^[a-z]{3,}$/.test(palavra.normal);
    inteiras.push(ehNome ? { ...palavra, papel: 'coisa', comeca: !segue } : palavra);
  }
  return inteiras;
}

const SEPARA = new Set([',', ';', '⏎', ':', 'e']);

const ARTIGOS = /^(?:um|uma|o|a|os|as|d[eoa]s?)$/;

/**
 * "Feltro, enchimento, cola", "a patroa pediu: qboa, desinfetante, esponja": what stands in a list as a bare name is as
 * much a thing as those beside it, though the reader knows only them.
 */
export function comAListaInteira(palavras: readonly Marcada[], loja: PalavrasDaLoja): readonly Marcada[] {
  const itens: Marcada[][] = [[]];
  for (const palavra of palavras) {
    if (SEPARA.has(palavra.normal)) itens.push([]);
    else itens.at(-1)?.push(palavra);
  }
  const daLoja = new Map(
    loja.olhar(palavras.map(({ normal }) => normal)).map(({ quantos }, i) => [palavras[i], quantos > 0]),
  );
  const nomes = itens.map((item) => item.filter(({ normal }) => !ARTIGOS.test(normal)));
  const eh = (lugar: number, papel: Marcada['papel']) =>
    itens[lugar]?.some((palavra) => palavra.ato === 'quer' && palavra.papel === papel) ?? false;
  const soNome = (nome: readonly Marcada[]) =>
    nome.length > 0 &&
    nome.length < 4 &&
    nome.every(({ normal }) => DE_NOMES.has(classeDe(normal)) && !DE_CONVERSA.test(normal));
  const novas = new Set<Marcada>();
  for (const lugar of [...nomes.keys()].reverse()) {
    const nome = nomes[lugar] ?? [];
    const seguinte = nomes[lugar + 1]?.[0];
    if (nome.some(({ papel }) => papel !== 'resto') || !soNome(nome)) continue;
    const entreOutras =
      nome.every(({ ato }) => ato === 'quer') && eh(lugar - 1, 'coisa') && eh(lugar + 1, 'coisa');
    const antesDeOutra =
      seguinte !== undefined &&
      (novas.has(seguinte) || (seguinte.ato === 'quer' && seguinte.papel === 'coisa')) &&
      nome.every(({ ato }) => ato === 'conversa') &&
      nome.some((palavra) => daLoja.get(palavra) || classeDe(palavra.normal) !== 'nova');
    if (entreOutras || antesDeOutra) for (const palavra of nome) novas.add(palavra);
  }
  if (novas.size === 0) return palavras;
  return palavras.map((palavra, i) => {
    const [antes, depois] = [palavras[i - 1], palavras[i + 1]];
    if (novas.has(palavra))
      return { ...palavra, ato: 'quer', papel: 'coisa', comeca: !antes || !novas.has(antes) };
    const noMeio = SEPARA.has(palavra.normal) && antes && depois && novas.has(antes);
    return noMeio ? { ...palavra, ato: 'quer' } : palavra;
  });
}

/** Kinds of words that say how a thing is made, and never only join two others. */
const DE_PREPARO = new Set(['preparo', 'ingrediente', 'sabor']);

const dizOPreparo = ({ normal }: Marcada): boolean =>
  /^(?:chapa|brasa|forno|grelha|vapor)$/.test(normal) ||
  DE_PREPARO.has(classeDe(normal)) ||
  (classeDe(normal) === 'diminutivo' && /[ai]dinh[oa]s?$/.test(normal));

/** "Marguerita bem assadinha e corta em 12", read as a name and nothing else: the kitchen has to know. */
export const comOQueSobra = (palavras: readonly Marcada[]): readonly Marcada[] =>
  agrupar(palavras, (antes, depois) => antes.ato === depois.ato && antes.papel === depois.papel).flatMap(
    (juntas, i, todas) => {
      const [primeira] = juntas;
      const antes = todas[i - 1]?.at(-1);
      const deCoisa = antes?.ato === primeira?.ato && antes?.papel !== 'resto';
      const ultima = juntas.findLastIndex(dizOPreparo);
      if (primeira?.papel !== 'resto' || !COM_COISAS.test(primeira.ato) || !deCoisa || ultima < 0)
        return juntas;
      const comeca = juntas.findIndex(({ normal }) => !PAUSAS.has(normal));
      const pausa = juntas.findIndex(({ normal }, lugar) => lugar > ultima && (PAUSAS.get(normal) ?? 0) > 2);
      return juntas.map((palavra, lugar) =>
        lugar >= comeca && (pausa < 0 || lugar < pausa)
          ? { ...palavra, papel: 'jeito' as const, comeca: lugar === comeca }
          : palavra,
      );
    },
  );
