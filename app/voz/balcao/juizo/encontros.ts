import { mesmo, numerosDitos, parecem } from '../../../lingua/desfechos/medidas.ts';
import { abrirIndice } from '../../../produtos/procura/indice.ts';
import { nomesPeloSom } from '../coisas/peloSom.ts';
import type { NoBalcao } from '../decidir.ts';
import { daOValor, valoresDitos } from '../dinheiro/valorDito.ts';
import type { Feita } from './descrever.ts';

/** How a word that was said meets one of what would be done. */
const COMO = {
  nada: 0,
  igual: 1,
  quaseIgual: 2,
  parecida: 3,
  mesmoComeco: 4,
  numeroDoNome: 5,
  mesmoNumero: 6,
  /** "Trezentos gramas" are 0.3 of a kilo, and "dez reais" what one gets for them. */
  emOutraMedida: 7,
  outroNumero: 8,
} as const;

/** "Um par de pneus" are two. */
const PARES = /^par(?:es)?$/;

/** What each word says as a number, or as a part of one; 0 where it is none. */
function numerosDe(ditas: readonly string[]): number[] {
  const numeros = ditas.map(() => 0);
  for (const [de, { valor, ate }] of numerosDitos(ditas))
    numeros.fill(PARES.test(ditas[ate] ?? '') ? valor * 2 : valor, de, ate);
  return numeros;
}

/** What each word says as money. */
function valoresDe(ditas: readonly string[]): number[] {
  const valores = ditas.map(() => 0);
  for (const { valor, lugar, ate } of valoresDitos(ditas)) valores.fill(valor, lugar, ate);
  return valores;
}

const emOutraMedida = (um: number, outro: number): boolean =>
  mesmo(um, outro * 1000) || mesmo(um * 1000, outro);

function comoSeEncontram(
  { dita, numero, valor }: { dita: string; numero: number; valor: number },
  feita: Feita,
  mencao: { de: number; ate: number; quanto: number } | undefined,
): number {
  if (feita.numero !== undefined) {
    if (numero === 0) return COMO.nada;
    if (mesmo(feita.numero, numero)) return COMO.mesmoNumero;
    const paga = valor > 0 && daOValor(valor, feita.numero, { preco: feita.preco ?? 0 });
    return paga || emOutraMedida(feita.numero, numero) ? COMO.emOutraMedida : COMO.outroNumero;
  }
  const qual = feita.doNome?.palavra ?? -1;
  if (mencao && qual >= mencao.de && qual < mencao.ate) {
    if (mencao.quanto > 0.93) return COMO.igual;
    return mencao.quanto > 0.65 ? COMO.quaseIgual : COMO.parecida;
  }
  if (dita === feita.palavra) return COMO.igual;
  if (numero > 0) {
    const noNome = Number(/\d+(?:\.\d+)?$/.exec(feita.palavra)?.[0] ?? Number.NaN);
    return mesmo(noNome, numero) || emOutraMedida(noNome, numero) ? COMO.numeroDoNome : COMO.nada;
  }
  return dita.length > 3 && feita.palavra.length > 3 && parecem(dita, feita.palavra)
    ? COMO.mesmoComeco
    : COMO.nada;
}

/** What only sounds so is no word that was said. */
const PELO_SOM = 0.9;

/** Finds where what was said meets what would be done: the places of both and how, one after the other. */
export function abrirEncontros(
  ditas: readonly string[],
  { prateleira }: NoBalcao,
): (feitas: readonly Feita[]) => number[] {
  const { registro } = abrirIndice(prateleira.aVenda);
  const numeros = numerosDe(ditas);
  const valores = valoresDe(ditas);
  const mencoes = ditas.map((dita) => registro.mencoesDe(dita));
  for (const { de, ate, nome } of nomesPeloSom(ditas, prateleira.aVenda)) {
    const doNome = nome.split(' ').flatMap((uma) => [...registro.mencoesDe(uma)]);
    const soam = doNome.map(
      ([lugar, mencao]) => [lugar, { ...mencao, quanto: mencao.quanto * PELO_SOM }] as const,
    );
    for (let i = de; i < ate; i++) mencoes[i] = new Map([...soam, ...(mencoes[i] ?? [])]);
  }
  return (feitas) =>
    ditas.flatMap((dita, a) =>
      feitas.flatMap((feita, b) => {
        const mencao = feita.doNome && mencoes[a]?.get(feita.doNome.lugar);
        const como = comoSeEncontram(
          { dita, numero: numeros[a] ?? 0, valor: valores[a] ?? 0 },
          feita,
          mencao,
        );
        return como > 0 ? [a, b, como] : [];
      }),
    );
}
