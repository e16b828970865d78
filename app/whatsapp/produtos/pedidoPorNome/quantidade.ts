import { simplificar } from '../../frases.ts';
import { POR_EXTENSO } from '../perguntaDeProduto/palavras.ts';
import { MEDIDA } from './falas.ts';

const EXTENSOS = [...POR_EXTENSO.keys()].join('|');
/** A number in a pattern, in digits or in words. */
export const NUMERO = `(?:\\d+|${EXTENSOS}|duzia)`;

/** Of what `NUMERO` matched. */
export const valorDoNumero = (escrito: string): number =>
  escrito === 'duzia' ? 12 : (POR_EXTENSO.get(escrito) ?? Number(escrito));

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

/** "Uns quatro kibes", "são 2 coxinha": said before a count, and not of the name. */
const ANTES_DA_CONTA = new RegExp(
  `^(?:(?:uns|umas|tipo|ai|sao|eram|foram|seriam|so|digo|alias) +)+(?=${NUMERO}\\b)`,
);

/** "2 coxinha", "2x coxinha", "duas coxinhas". */
const NA_FRENTE = new RegExp(`^(?:(\\d+)(?: *x? +|x)|(${EXTENSOS}) +(?:de +)?)(.+)$`);
/** "Coxinha 3x", "coxinha x3". Without an "x" a number at the end belongs to the name: "coca 350". */
const NO_FIM = /^(.+?) +(?:x *(\d+) *x?|(\d+) *x)$/;
/** "2 litros de coca" is one bottle of that size, and "5 reais de pão" no number of anything. */
const CONTA_OUTRA_COISA = new RegExp(`^(?:${MEDIDA}|(?:reais|real|contos?) de)\\b`);

/** One piece of an order. */
export function lerPeca(pedaco: string): PecaLida {
  const texto = pedaco.trim();
  const dito = texto
    .replace(/^(?:(?:e|mais|tambem) +)+/, '')
    .replace(ANTES_DA_CONTA, '')
    .replace(/^outr[oa] (?=[a-z])/, 'um ');
  const { numero, nome } = separar(dito);
  const termo = simplificar(nome).replace(/^(?:d[eoa]|os?|as?) /, '');
  return {
    quantidade: numero && nome !== dito ? valorDoNumero(numero) : 1,
    termo,
    contada: numero ? !/^uma?$/.test(numero) : DUZIA.test(termo),
    mais: /^(?:e +)?(?:mais|outr[oa]) /.test(texto),
  };
}

/** The number that was said, and the name: all of it where the number is part of it. */
function separar(dito: string): { numero?: string | undefined; nome: string } {
  const [, digitos, extenso, contado] = NA_FRENTE.exec(dito) ?? [];
  if (contado) return { numero: digitos ?? extenso, nome: CONTA_OUTRA_COISA.test(contado) ? dito : contado };
  const [, nome, depoisDoX, antesDoX] = NO_FIM.exec(dito) ?? [];
  return nome ? { numero: depoisDoX ?? antesDoX, nome } : { nome: dito };
}

/** The same for who has no catalogue at hand: half a dozen is six. */
export function quantidadeETermo(pedaco: string): PecaLida {
  const peca = lerPeca(pedaco);
  const [, meia, nome] = DUZIA.exec(peca.termo) ?? [];
  return meia && nome ? { ...peca, quantidade: 6 * peca.quantidade, termo: nome } : peca;
}
