import { type Ato, lerAtos } from './leitura.ts';
import { abrirMarcador, type Marcador } from './marcador/marcador.ts';
import { abrirPalavrasDaLoja, type PalavrasDaLoja } from './marcador/palavrasDaLoja.ts';
import conversas from './modelos/conversas.json' with { type: 'json' };

/** The question that waits for a customer's answer, as the examples name it; empty where none does. */
export type PerguntaNoAr =
  | ''
  | 'mais'
  | 'qual'
  | 'palpite'
  | 'como'
  | 'endereco'
  | 'pino'
  | 'pagamento'
  | 'troco'
  | 'confere'
  | 'aqui'
  | 'juntar'
  | 'minimo'
  | 'menu';

interface AVenda {
  nome: string;
  apelidos?: string;
}

/** Made at the first message: the program starts without it. */
let marcador: Marcador | undefined;
/** Weak, so that the words of a catalogue leave with it. */
const lojas = new WeakMap<readonly AVenda[], PalavrasDaLoja>();

function palavrasDe(aVenda: readonly AVenda[]): PalavrasDaLoja {
  const ja = lojas.get(aVenda);
  if (ja) return ja;
  const nova = abrirPalavrasDaLoja(
    aVenda.flatMap(({ nome, apelidos = '' }) => [nome, ...apelidos.split(',')].filter(Boolean)),
  );
  lojas.set(aVenda, nova);
  return nova;
}

/** What a customer's message does, in its order. */
export function lerConversa(texto: string, pergunta: PerguntaNoAr, aVenda: readonly AVenda[]): Ato[] {
  marcador ??= abrirMarcador(conversas);
  return lerAtos(texto, { marcar: marcador, pergunta, loja: palavrasDe(aVenda) });
}
