import { aprendido } from './aprendido.ts';
import { lerAtos } from './leitura/atos.ts';
import type { Ato } from './leitura.ts';
import { abrirMarcador, type Marcador } from './marcador/marcador.ts';
import { abrirPalavrasDaLoja, type PalavrasDaLoja } from './marcador/palavrasDaLoja.ts';
import { redeDe } from './redeDe.ts';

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
let marcar: Marcador | undefined;

interface DaLoja {
  palavras: PalavrasDaLoja;
  /** The message that was read last: several ask about it, one behind the other. */
  ultima: { texto: string; pergunta: PerguntaNoAr; atos: readonly Ato[] } | null;
}

/** Weak, so that the words of a catalogue leave with it. */
const lojas = new WeakMap<readonly AVenda[], DaLoja>();

function daLoja(aVenda: readonly AVenda[]): DaLoja {
  const ja = lojas.get(aVenda);
  if (ja) return ja;
  const palavras = abrirPalavrasDaLoja(
    aVenda.flatMap(({ nome, apelidos = '' }) => [nome, ...apelidos.split(',')].filter(Boolean)),
  );
  const nova: DaLoja = { palavras, ultima: null };
  lojas.set(aVenda, nova);
  return nova;
}

/** The words that the shop's goods are called by. */
export const palavrasDaVenda = (aVenda: readonly AVenda[]): PalavrasDaLoja => daLoja(aVenda).palavras;

const NUMERO_DA_LINHA = /^[ \t]*(\d{1,2})[ \t]*([).ºª-]+)[ \t]*(?=\S)/;

/** "1) arroz ⏎ 2) feijão": the numbers of the lines count no goods. */
function semNumeracao(texto: string): string {
  const linhas = texto.split('\n');
  let numeradas = 0;
  const sem = linhas.map((linha) => {
    const [inicio, numero] = NUMERO_DA_LINHA.exec(linha) ?? [];
    if (!inicio || Number(numero) !== numeradas + 1) return linha;
    numeradas++;
    return linha.slice(inicio.length);
  });
  const todas = linhas.filter((linha) => /^\s*\d/.test(linha)).length;
  // "1- arroz ⏎ 2- feijão" may count them.
  const bastam = /^\s*1\s*\)/m.test(texto) ? 2 : 3;
  return numeradas >= bastam && numeradas === todas ? sem.join('\n') : texto;
}

/** What a customer's message does, in its order. */
export function lerConversa(
  texto: string,
  pergunta: PerguntaNoAr,
  aVenda: readonly AVenda[],
): readonly Ato[] {
  const loja = daLoja(aVenda);
  if (loja.ultima?.texto === texto && loja.ultima.pergunta === pergunta) return loja.ultima.atos;
  marcar ??= abrirMarcador(aprendido('conversas'), redeDe('conversas'));
  const atos = lerAtos(semNumeracao(texto), { marcar, pergunta, loja: loja.palavras });
  loja.ultima = { texto, pergunta, atos };
  return atos;
}
