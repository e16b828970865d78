import { aprendido } from './aprendido.ts';
import { lerAtos } from './leitura/atos.ts';
import { comOTodo } from './leitura/noTodo.ts';
import type { Ato } from './leitura.ts';
import { abrirJuizo, type Juizo, NO_TODO } from './marcador/inteira.ts';
import { abrirMarcador, type Marcador } from './marcador/marcador.ts';
import type { ModeloEscrito } from './marcador/modelo.ts';
import { abrirPalavrasDaLoja, type PalavrasDaLoja } from './marcador/palavrasDaLoja.ts';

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

interface Leitor {
  marcar: Marcador;
  /** What a message is on the whole. */
  julgar(...dito: Parameters<ReturnType<typeof abrirJuizo>>): Juizo;
}

/** Made at the first message: the program starts without it. */
let leitor: Leitor | undefined;

function abrirLeitor(): Leitor {
  const { inteiras, ...palavras } = aprendido<ModeloEscrito & { inteiras: ModeloEscrito }>('conversas');
  return { marcar: abrirMarcador(palavras), julgar: abrirJuizo(inteiras) };
}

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

/**
 * How much the judgement of the whole counts beside the words: read so, a tenth fewer of the messages that were in no
 * example are misunderstood. Where goods are named the words know best.
 */
const PESO_DO_TODO = { comBens: 0.15, semBens: 0.5 };
const DE_BENS = ['quer', 'tira', 'entra', 'corrige', 'escolhe'];
const QUASE_NUNCA = 0.003;
const TALVEZ_PEDE = 0.1;
const NUNCA = -50;

function aFavorDe(noTodo: Juizo): (ato: string) => number {
  const peso = DE_BENS.some((ato) => noTodo(ato) >= 0.5) ? PESO_DO_TODO.comBens : PESO_DO_TODO.semBens;
  // A greeting is nearly always there, and must not swallow what stands behind it.
  const provavel = Math.max(...NO_TODO.filter((ato) => ato !== 'cumprimenta').map(noTodo));
  return (ato) => {
    const chance = noTodo(ato);
    // The whole was not judged by this act.
    if (chance === 0) return 0;
    const maior = ato === 'cumprimenta' ? 1 : provavel;
    return peso * Math.min(0, Math.log((chance + QUASE_NUNCA) / (maior + QUASE_NUNCA)));
  };
}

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
  leitor ??= abrirLeitor();
  const { marcar, julgar } = leitor;
  const contexto = { pergunta, loja: loja.palavras };
  const noTodo = julgar(texto, contexto);
  const aFavor = aFavorDe(noTodo);
  const ler = (quanto: typeof aFavor) =>
    lerAtos(semNumeracao(texto), {
      ...contexto,
      marcar: (dito, onde) => marcar(dito, { ...onde, aFavor: quanto }),
    });
  const comoVem = ler(aFavor);
  // "3 kg de sardinha, limpa e sem a cabeça": what may as well be an order is read again as if nobody complained.
  const pede = noTodo('quer') >= TALVEZ_PEDE && 2 * noTodo('quer') >= noTodo('reclama');
  const lidos =
    pede && comoVem.some(({ ato }) => ato === 'reclama')
      ? ler((ato) => (ato === 'reclama' ? NUNCA : aFavor(ato)))
      : comoVem;
  const abre = pergunta === '' || pergunta === 'menu';
  const atos = comOTodo(lidos, (dito) => julgar(dito, contexto), { texto, abre });
  loja.ultima = { texto, pergunta, atos };
  return atos;
}
