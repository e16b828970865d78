import type { Marcada, Marcador } from './marcador/marcador.ts';
import type { PalavrasDaLoja } from './marcador/palavrasDaLoja.ts';
import { lerQuantia, type Quantia } from './quantia.ts';

/** What a message does with goods. */
export type AtoDeCoisas = 'quer' | 'tira' | 'entra' | 'corrige' | 'pergunta' | 'fala' | 'escolhe';

/** Something that a message names, or counts without naming it. */
export interface Coisa {
  /** As it was written; empty for "manda 2". */
  dita: string;
  /** The same words in their normal form, for the search. */
  termo: string;
  quantia: Quantia | null;
  /** "Mais 2": on top of what there is. */
  mais: boolean;
  /** How it is wanted, as it was written. */
  jeitos: readonly string[];
  /** How sure the reading is, from 0 to 1. */
  certeza: number;
}

/** One thing that a message does, in its words. */
export interface Ato<Nome extends string = string> {
  ato: Nome;
  dito: string;
  /** In the normal form, one blank between two words. */
  normal: string;
  /** Only acts about goods have any. */
  coisas: readonly Coisa[];
  certeza: number;
}

/** Reads what a message does, in its order. Every word of it belongs to one act. */
export function lerAtos(
  escrito: string,
  { marcar, pergunta, loja }: { marcar: Marcador; pergunta: string; loja: PalavrasDaLoja },
): Ato[] {
  const texto = escrito.normalize('NFC');
  return agrupar(marcar(texto, { pergunta, loja }), (antes, depois) => antes.ato === depois.ato).map(
    (palavras) => ({
      ato: palavras[0]?.ato ?? '',
      dito: trecho(texto, palavras),
      normal: normalDe(palavras),
      coisas: coisasDe(texto, palavras),
      certeza: certezaDe(palavras),
    }),
  );
}

/** "Coca 2, guaraná 3" and "2 coca, 3 guaraná": a count belongs to what stands beside it with no pause between. */
function coisasDe(texto: string, palavras: readonly Marcada[]): Coisa[] {
  const coisas: (Coisa & { jeitos: string[] })[] = [];
  /** Read before the thing that they belong to. */
  let solta: { quantia: Quantia | null; certeza: number; de?: true } | null = null;
  let jeitos: string[] = [];
  let mais = false;
  let pausou = true;
  const por = (pedaco: readonly Marcada[]) => {
    // "3 kg de batata, 2 de cebola": kilos still.
    const medida = coisas.at(-1)?.quantia?.medida;
    if (solta?.de && solta.quantia?.medida === 'unidades' && medida) solta.quantia.medida = medida;
    coisas.push({
      dita: trecho(texto, pedaco),
      termo: normalDe(pedaco),
      quantia: solta?.quantia ?? null,
      mais,
      jeitos,
      certeza: Math.min(certezaDe(pedaco), solta?.certeza ?? 1),
    });
    solta = null;
    jeitos = [];
    mais = false;
  };
  const pedacos = agrupar(palavras, (antes, depois) => antes.papel === depois.papel && !depois.comeca);
  for (const [i, pedaco] of pedacos.entries()) {
    const ultima = coisas.at(-1);
    mais ||= pedaco[0]?.papel !== 'coisa' && pedaco.some(({ normal }) => MAIS.has(normal));
    switch (pedaco[0]?.papel) {
      case 'quantia': {
        const quantia = lerQuantia(pedaco.map(({ normal }) => normal));
        if (ultima && !ultima.quantia && !pausou && !seguidaDeCoisa(pedacos, i)) ultima.quantia = quantia;
        else {
          if (solta) por([]);
          solta = { quantia, certeza: certezaDe(pedaco) };
        }
        break;
      }
      case 'coisa':
        por(pedaco);
        break;
      case 'jeito':
        // "Uma bem gelada": of what is only counted.
        if (ultima && !solta) ultima.jeitos.push(trecho(texto, pedaco));
        else jeitos.push(trecho(texto, pedaco));
        break;
      default:
        if (solta && normalDe(pedaco) === 'de') solta.de = true;
    }
    pausou = temPausa(pedaco);
  }
  const ultima = coisas.at(-1);
  if (solta && ultima && !ultima.quantia) ultima.quantia = (solta as { quantia: Quantia | null }).quantia;
  else if (solta || jeitos.length > 0) por([]);
  return coisas;
}

const MAIS = new Set(['mais', 'outra', 'outro', 'outras', 'outros', 'tambem']);

const temPausa = (pedaco: readonly Marcada[]): boolean =>
  pedaco.some(({ papel, normal }) => papel === 'resto' && !/[a-z0-9]/.test(normal));

const seguidaDeCoisa = (pedacos: readonly (readonly Marcada[])[], lugar: number): boolean => {
  const seguinte = pedacos[lugar + 1] ?? [];
  return (
    seguinte[0]?.papel === 'coisa' || (!temPausa(seguinte) && pedacos[lugar + 2]?.[0]?.papel === 'coisa')
  );
};

/** Neighbours that belong together. */
function agrupar<T>(todos: readonly T[], juntos: (antes: T, depois: T) => boolean): T[][] {
  const grupos: T[][] = [];
  for (const um of todos) {
    const ultimo = grupos.at(-1);
    const antes = ultimo?.at(-1);
    if (ultimo && antes !== undefined && juntos(antes, um)) ultimo.push(um);
    else grupos.push([um]);
  }
  return grupos;
}

const trecho = (texto: string, palavras: readonly Marcada[]): string =>
  texto.slice(palavras[0]?.de, palavras.at(-1)?.ate).replace(/^[\s,.;:-]+|[\s,.;:-]+$/g, '');

const normalDe = (palavras: readonly Marcada[]): string =>
  palavras
    .map(({ normal }) => normal)
    .filter((normal) => /[a-z0-9]/.test(normal))
    .join(' ');

const certezaDe = (palavras: readonly Marcada[]): number =>
  Math.min(...palavras.map(({ certeza }) => certeza));
