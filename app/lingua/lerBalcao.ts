import { aprendido } from './aprendido.ts';
import { lerAtos } from './leitura/atos.ts';
import type { Ato } from './leitura.ts';
import { abrirMarcador, type Marcador } from './marcador/marcador.ts';
import type { PalavrasDaLoja } from './marcador/palavrasDaLoja.ts';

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

/** Made at the first sentence: the program starts without it. */
let marcador: Marcador | undefined;

/** What a sentence at the counter does, in its order. */
export function lerBalcao(
  texto: string,
  pergunta: PerguntaDoBalcao,
  loja: PalavrasDaLoja,
): Ato<AtoDoBalcao>[] {
  marcador ??= abrirMarcador(aprendido('balcao'));
  // The ear ends a question in a full stop as often as not.
  return lerAtos(texto.replace(/[\s.?!…]+$/, ''), { marcar: marcador, pergunta, loja }) as Ato<AtoDoBalcao>[];
}
