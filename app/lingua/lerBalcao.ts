import { aprendido } from './aprendido.ts';
import { lerAtos } from './leitura/atos.ts';
import type { Ato } from './leitura.ts';
import { abrirLeituras, type Pesada } from './marcador/marcador.ts';
import type { ModeloEscrito } from './marcador/modelo.ts';
import type { PalavrasDaLoja } from './marcador/palavrasDaLoja.ts';
import { redeDe } from './redeDe.ts';

/** What somebody at the till wants, as the examples name it. */
export type AtoDoBalcao =
  | 'quer'
  | 'tira'
  | 'entra'
  | 'corrige'
  | 'preco'
  | 'pergunta'
  | 'escolhe'
  | 'paga'
  | 'espera'
  | 'total'
  | 'troco'
  | 'desconto'
  | 'fazpor'
  | 'acrescimo'
  | 'cancela'
  | 'outro'
  | 'quita'
  | 'abre'
  | 'fecha'
  | 'sangria'
  | 'suprimento'
  | 'gaveta'
  | 'tela'
  | 'vendas'
  | 'formas'
  | 'maisvende'
  | 'deve'
  | 'comanda'
  | 'acabando'
  | 'caixa'
  | 'dados'
  | 'manda'
  | 'sim'
  | 'nao'
  | 'conversa';

/** The question that waits for an answer, as the examples name it; empty where none does. */
export type PerguntaDoBalcao = '' | 'qual' | 'certo' | 'gaveta';

/** One way to understand a sentence at the counter. */
export interface LeituraDoBalcao {
  /** In their order. */
  atos: Ato<AtoDoBalcao>[];
  palavras: readonly Pesada[];
  /** How far it lies behind the likeliest one. */
  atras: number;
}

/** The ways to understand a sentence at the counter, the likeliest first. */
export type LeitorDoBalcao = (
  texto: string,
  pergunta: PerguntaDoBalcao,
  loja: PalavrasDaLoja,
) => LeituraDoBalcao[];

const LEITURAS = 10;

export function abrirLeitorDoBalcao(escrito: ModeloEscrito): LeitorDoBalcao {
  const ler = abrirLeituras(escrito, redeDe('balcao'));
  return (texto, pergunta, loja) => {
    // The ear ends a question in a full stop as often as not.
    const dito = texto.replace(/[\s.?!…]+$/, '');
    return ler(dito, { pergunta, loja }, LEITURAS, true).map(({ palavras, atras }) => ({
      atos: lerAtos(dito, { marcar: () => [...palavras], pergunta, loja }) as Ato<AtoDoBalcao>[],
      palavras,
      atras,
    }));
  };
}

/** Made at the first sentence: the program starts without it. */
let leitor: LeitorDoBalcao | undefined;

export const lerBalcao: LeitorDoBalcao = (texto, pergunta, loja) => {
  leitor ??= abrirLeitorDoBalcao(aprendido('balcao'));
  return leitor(texto, pergunta, loja);
};
