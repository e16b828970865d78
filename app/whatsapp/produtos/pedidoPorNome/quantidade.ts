import { simplificar } from '../../frases.ts';

const POR_EXTENSO = new Map([
  ['um', 1],
  ['uma', 1],
  ['dois', 2],
  ['duas', 2],
  ['tres', 3],
  ['quatro', 4],
  ['cinco', 5],
  ['seis', 6],
  ['sete', 7],
  ['oito', 8],
  ['nove', 9],
  ['dez', 10],
  ['onze', 11],
  ['doze', 12],
  ['duzia', 12],
]);

/** A number in a pattern, in digits or in words. */
export const NUMERO = `(?:\\d+|${[...POR_EXTENSO.keys()].join('|')})`;

const NUMERO_E_NOME = new RegExp(
  `^(${[...POR_EXTENSO.keys()].filter((escrito) => escrito !== 'duzia').join('|')}) +(?:de +)?(.+)$`,
);

/** Of what `NUMERO` matched. */
export const valorDoNumero = (escrito: string): number => POR_EXTENSO.get(escrito) ?? Number(escrito);

export interface PecaLida {
  quantidade: number;
  /** In the form that the search reads. */
  termo: string;
  /** A quantity was said. "Um" is none: "quero uma informação" begins the same way. */
  contada: boolean;
  /** Comes on top of what the message already asked for. */
  mais: boolean;
}

/** A dozen stays with the name: only the catalogue knows whether eggs come by the dozen or singly. */
export const DUZIA = /^(meia )?duzias? (?:de )?(.+)$/;

/** One piece of an order. A number at the end belongs to the name, unless an "x" says that it counts: "coca 350 2x". */
export function lerPeca(pedaco: string): PecaLida {
  const texto = pedaco.trim();
  const dito = texto.replace(/^(?:(?:e|mais|tambem) +)+/, '').replace(/^(?:uns|umas|tipo|ai) +(?=\d)/, '');
  const [quantidade, nome] = separar(dito);
  const termo = simplificar(nome).replace(/^(?:d[eoa]|os?|as?) /, '');
  return {
    quantidade: quantidade ?? 1,
    termo,
    contada: (quantidade !== undefined && !/^uma? /.test(dito)) || DUZIA.test(termo),
    mais: /^(?:e +)?mais /.test(texto),
  };
}

function separar(dito: string): [quantidade: number | undefined, nome: string] {
  const [, naFrente, contado] = /^(\d+)(?: *x? +|x)(.+)$/.exec(dito) ?? NUMERO_E_NOME.exec(dito) ?? [];
  if (naFrente && contado) return [valorDoNumero(naFrente), contado];
  const [, nome, depoisDoX, antesDoX] = /^(.+?) +(?:x *(\d+) *x?|(\d+) *x)$/.exec(dito) ?? [];
  return nome ? [Number(depoisDoX ?? antesDoX), nome] : [undefined, dito];
}

/** The same for who has no catalogue at hand: half a dozen is six. */
export function quantidadeETermo(pedaco: string): PecaLida {
  const peca = lerPeca(pedaco);
  const [, meia, nome] = DUZIA.exec(peca.termo) ?? [];
  return meia && nome ? { ...peca, quantidade: 6 * peca.quantidade, termo: nome } : peca;
}
