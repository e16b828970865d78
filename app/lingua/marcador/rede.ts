import { abrirPesos, type Matriz, type PesosEscritos } from '../pesos.ts';
import { classeDe } from './classes.ts';
import { letrasDe } from './palavras.ts';
import type { NaLoja } from './palavrasDaLoja.ts';
import { PASSAGENS } from './tracos.ts';

/**
 * A network that reads a message from both ends, so that each word is known with all that stands around it. It
 * understands those who say in other words what the examples say; the weighted features of `tracos.ts` know the words of
 * the examples best. Their votes add up.
 */

/** What was learnt, as it is kept in a file. All subjects share it, but for the labels. */
export interface RedeEscrita {
  /** Tells which examples it was learnt from. */
  de: string;
  /** What a word may be known by, in the order of the rows that tell what it means. */
  tracos: readonly string[];
  rotulos: Readonly<Record<string, readonly string[]>>;
  pesos: Readonly<Record<string, PesosEscritos>>;
}

interface Dita {
  palavras: readonly string[];
  naLoja: readonly NaLoja[];
  /** What was asked last; empty where nothing waits. */
  pergunta: string;
}

/** Speaks for the labels of one subject, in the order of those who ask. */
export interface Rede {
  /** From label to label, for each kind of passage. */
  passagens: readonly Float32Array[];
  /** What speaks for each label of each word. */
  pontuar(dita: Dita): Float32Array[];
}

/** Stands for every word that was hardly ever met. */
export const DESCONHECIDA = 'w=';

export const tracoDaPalavra = (palavra: string): string => `w=${palavra}`;
export const tracoDaClasse = (palavra: string): string => `g=${classeDe(palavra)}`;
export const tracoNaLoja = ({ quantos, comeca, seguidas }: NaLoja): string =>
  `c=${quantos}${comeca ? 'c' : ''}${seguidas}`;
export const tracoDaPergunta = (assunto: string, pergunta: string): string => `q=${assunto} ${pergunta}`;

/** What reads in one direction. */
interface Memoria {
  entra: Matriz;
  volta: Matriz;
  base: Matriz;
}

const ANDARES = [0, 1] as const;
const SENTIDOS = ['frente', 'tras'] as const;

/** Labels that are new since it has learnt are not its business. */
const NAO_CONHECE = -20;

export function abrirRede({
  tracos,
  rotulos: conhecidos,
  pesos,
}: RedeEscrita): (assunto: string, rotulos: readonly string[]) => Rede {
  const linhas = new Map(tracos.map((traco, i) => [traco, i]));
  const abrir = (nome: string): Matriz => {
    const escritos = pesos[nome];
    if (!escritos) throw new Error(`no weights: ${nome}`);
    return abrirPesos(escritos);
  };
  const significados = abrir('significados');
  const largura = significados.colunas;
  const andares = ANDARES.map((andar) =>
    SENTIDOS.map((sentido): Memoria => {
      const de = (parte: string) => abrir(`${andar}.${sentido}.${parte}`);
      return { entra: de('entra'), volta: de('volta'), base: de('base') };
    }),
  );

  const somar = (soma: Float32Array, linha: number | undefined, parte: number) => {
    if (linha === undefined) return;
    const de = linha * largura;
    for (let c = 0; c < largura; c++)
      soma[c] = (soma[c] as number) + parte * (significados.valores[de + c] as number);
  };

  return (assunto, rotulos) => {
    const lugares = rotulos.map((um) => conhecidos[assunto]?.indexOf(um) ?? -1);
    const emOrdem = ({ linhas, colunas, valores }: Matriz, semEle: number): Float32Array =>
      Float32Array.from({ length: linhas * lugares.length }, (_, i) => {
        const lugar = lugares[i % lugares.length] ?? -1;
        return lugar < 0 ? semEle : (valores[Math.floor(i / lugares.length) * colunas + lugar] ?? 0);
      });
    const dizem = emOrdem(abrir(`${assunto}.dizem`), 0);
    const base = emOrdem(abrir(`${assunto}.base`), NAO_CONHECE);
    const vao = abrir(`${assunto}.passagens`);
    return {
      passagens: Array.from({ length: PASSAGENS }, (_, tipo) => {
        const linhas = lugares.map((lugar) => tipo * vao.colunas + Math.max(0, lugar));
        const daqui = linhas.flatMap((linha) => [...linhasDe(vao, linha)]);
        return emOrdem({ linhas: linhas.length, colunas: vao.colunas, valores: Float32Array.from(daqui) }, 0);
      }),
      pontuar({ palavras, naLoja, pergunta }) {
        const daPergunta = linhas.get(tracoDaPergunta(assunto, pergunta));
        let lidas: readonly Float32Array[] = palavras.map((palavra, i) => {
          const entrada = new Float32Array(largura);
          somar(entrada, linhas.get(tracoDaPalavra(palavra)) ?? linhas.get(DESCONHECIDA), 1);
          somar(entrada, linhas.get(tracoDaClasse(palavra)), 1);
          somar(entrada, linhas.get(tracoNaLoja(naLoja[i] ?? FORA)), 1);
          somar(entrada, daPergunta, 1);
          const letras = letrasDe(palavra).flatMap((uma) => linhas.get(uma) ?? []);
          for (const linha of letras) somar(entrada, linha, 1 / letras.length);
          return entrada;
        });
        for (const [andar, [frente, tras]] of andares.entries()) {
          if (!frente || !tras) continue;
          const indo = lembrar(lidas, frente);
          const vindo = lembrar(lidas.toReversed(), tras).reverse();
          lidas = lidas.map((antes, i) => {
            const juntas = aoLado(indo[i] ?? antes, vindo[i] ?? antes);
            return andar === 0 ? juntas : juntas.map((um, c) => um + (antes[c] as number));
          });
        }
        return lidas.map((lida) => {
          const pontos = base.slice();
          juntar(pontos, lida, dizem);
          return pontos;
        });
      },
    };
  };
}

const linhasDe = ({ colunas, valores }: Matriz, linha: number): Float32Array =>
  valores.subarray(linha * colunas, (linha + 1) * colunas);

const FORA: NaLoja = { quantos: 0, comeca: false, seguidas: 0 };

function aoLado(uma: Float32Array, outra: Float32Array): Float32Array {
  const juntas = new Float32Array(uma.length + outra.length);
  juntas.set(uma);
  juntas.set(outra, uma.length);
  return juntas;
}

/** `soma` += `linha` · `matriz`, four rows at a time: their number is always a multiple of it. */
function juntar(soma: Float32Array, linha: Float32Array, matriz: Float32Array): void {
  const n = soma.length;
  for (let p = 0; p < linha.length; p += 4) {
    const a = linha[p] as number;
    const b = linha[p + 1] as number;
    const c = linha[p + 2] as number;
    const d = linha[p + 3] as number;
    const deA = p * n;
    const deB = deA + n;
    const deC = deB + n;
    const deD = deC + n;
    for (let j = 0; j < n; j++)
      soma[j] =
        (soma[j] as number) +
        a * (matriz[deA + j] as number) +
        b * (matriz[deB + j] as number) +
        c * (matriz[deC + j] as number) +
        d * (matriz[deD + j] as number);
  }
}

const logistica = (x: number): number => 1 / (1 + Math.exp(-x));

/** What is in mind at each word, of it and of those before it: a long short-term memory. */
function lembrar(entradas: readonly Float32Array[], { entra, volta, base }: Memoria): Float32Array[] {
  const quantas = volta.linhas;
  const cela = new Float32Array(quantas);
  let saida = new Float32Array(quantas);
  return entradas.map((entrada) => {
    const portas = base.valores.slice();
    juntar(portas, entrada, entra.valores);
    juntar(portas, saida, volta.valores);
    saida = new Float32Array(quantas);
    for (let j = 0; j < quantas; j++) {
      const deixaEntrar = logistica(portas[j] as number);
      const guarda = logistica(portas[j + quantas] as number);
      const novo = Math.tanh(portas[j + 2 * quantas] as number);
      const deixaSair = logistica(portas[j + 3 * quantas] as number);
      const agora = guarda * (cela[j] as number) + deixaEntrar * novo;
      cela[j] = agora;
      saida[j] = deixaSair * Math.tanh(agora);
    }
    return saida;
  });
}
