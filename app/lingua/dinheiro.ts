import { separarPalavras } from './marcador/palavras.ts';
import { POR_EXTENSO } from './numeros.ts';
import { lerValor } from './valor.ts';

const ehNumero = (palavra = ''): boolean =>
  /^\d[\d.,]*$/.test(palavra) || POR_EXTENSO.has(palavra) || palavra === 'mil';
const MOEDA = /^(?:reais|real|contos?|pilas?|mangos?|pratas?|centavos?)$/;
const MEDE = /^(?:k?g|kgs?|quilos?|m?l|lts?|litros?|cm|mm|m|metros?|km|kms|polegadas?|gramas?)$/;
const DIZ_O_PRECO =
  /^(?:ta|esta|custam?|pag(?:a|am|ar)|por|apenas|so|eh|sai|fica|deu|da|dao|(?:sai|saem|saindo|fica) a|preco|valor|total)$/;
/** Behind a number, none of these is what it counts. */
const NADA_SE_CONTA = /^(?:[^a-z0-9%]+|hoje|cada|pra|para|viu|meu|minha|mas|aqui|so|quer|redondos?|com)$/;

/** "Dura só 2", "são só quatro." */
const NAO_CUSTA = /^(?:dura[m]?|leva|tem|vem|serve|cabem?|sao|com|ate|voces|faltam?|restam?)$/;

/** "Você paga 7 e leva na hora"; but "pague 2 e leve 3" counts things. */
const nadaSeConta = (palavras: readonly string[], lugar: number): boolean =>
  NADA_SE_CONTA.test(palavras[lugar] ?? '.') ||
  (palavras[lugar] === 'e' && /^[a-z]/.test(palavras[lugar + 1] ?? '') && !ehNumero(palavras[lugar + 2]));

/**
 * The places of words that are money: "R$ 7,00", "três reais e 50 centavos", "8,50", and "sai por cinco e quarenta",
 * where nothing follows that the number could count.
 */
export function dinheiroEm(palavras: readonly string[]): ReadonlySet<number> {
  const lugares = new Set<number>();
  const por = (de: number, ate: number) => {
    for (let i = de; i <= ate; i++) lugares.add(i);
  };
  for (const [i, palavra] of palavras.entries()) {
    if (palavra === 'r$' && ehNumero(palavras[i + 1])) por(i, i + 1);
    if (/^\d+[.,]\d\d$/.test(palavra) && palavras[i - 1] !== 'dia' && !MEDE.test(palavras[i + 1] ?? ''))
      por(i, i);
    if (DIZ_O_PRECO.test(palavra === 'a' ? `${palavras[i - 1]} a` : palavra)) {
      const fim = fimDoNumero(palavras, i + 1);
      const artigo = fim === i + 2 && /^uma?$/.test(palavras[i + 1] ?? '');
      const conta = /^(?:so|apenas)$/.test(palavra) && NAO_CUSTA.test(palavras[i - 1] ?? '');
      if (fim > i + 1 && !artigo && !conta && nadaSeConta(palavras, fim)) por(i + 1, fim - 1);
    }
    if (!MOEDA.test(palavra)) continue;
    let de = i;
    const dele = (lugar: number) => ehNumero(palavras[lugar]) || MOEDA.test(palavras[lugar] ?? '');
    while (ehNumero(palavras[de - 1]) || (palavras[de - 1] === 'e' && dele(de - 2))) de--;
    if (de === i) continue;
    // "Quinze reais e oitenta."
    const fim = palavras[i + 1] === 'e' ? fimDoNumero(palavras, i + 2) : i + 2;
    por(de, fim > i + 2 && NADA_SE_CONTA.test(palavras[fim] ?? '.') ? fim - 1 : i);
  }
  return lugares;
}

function fimDoNumero(palavras: readonly string[], inicio: number): number {
  let fim = inicio;
  while (ehNumero(palavras[fim]) || (fim > inicio && palavras[fim] === 'e' && ehNumero(palavras[fim + 1])))
    fim++;
  return fim;
}

const DE_VALOR = /^(?:r\$|[\d.,]+|mil|e)$/;
const PARECE_NUMERO =
  /^(?:de[zs]|vint|trint|quarent|cinquent|sessent|setent|oitent|novent|cem|cent|cinc|quinz|duz|trez)/;

/** In cents; null for an amount that nobody can tell, "quarentinha", and undefined where the words name none. */
export function emCentavos(palavras: readonly string[]): number | null | undefined {
  const ditas = palavras.filter((uma) => DE_VALOR.test(uma) || MOEDA.test(uma) || POR_EXTENSO.has(uma));
  if (palavras.some((uma) => !ditas.includes(uma) && PARECE_NUMERO.test(uma))) return null;
  if (!ditas.some(ehNumero)) return undefined;
  const reais = lerValor(ditas)?.reais;
  return reais === undefined ? null : Math.round(reais * 100);
}

/** Every amount that a text names, in cents and in its order; null for one that nobody can tell. */
export function valoresNoTexto(texto: string): (number | null)[] {
  const palavras = separarPalavras(texto).map(({ normal }) => normal);
  const valores: string[][] = [];
  let antes = -1;
  for (const lugar of [...dinheiroEm(palavras)].sort((a, b) => a - b)) {
    const palavra = palavras[lugar] ?? '';
    if (lugar === antes + 1 && palavra !== 'r$') valores.at(-1)?.push(palavra);
    else valores.push([palavra]);
    antes = lugar;
  }
  return valores.map((ditas) => emCentavos(ditas) ?? null);
}
