import { aprendido } from '../../../lingua/aprendido.ts';
import { emChance } from '../../../lingua/arvores.ts';
import { pontosDe } from './apoio.ts';
import type { Pedaco } from './medidas.ts';
import { Contas, type Matriz, type Parte, type Tracos } from './rede/contas.ts';
import { abrirPares, type Palavra, palavraDe, palavrasDaLoja, tracosDaPalavra } from './rede/entrada.ts';
import { type Lote, pesar, type Rede } from './rede/rede.ts';
import type { Sabe } from './saber.ts';

/** What was learnt from the marked answers, as it is kept in a file. */
export interface JuizEscrito {
  /** Tells which examples it was learnt from. */
  de: string;
  /** What a word may be known by, in the order of the rows that tell what it means. */
  tracos: readonly string[];
  medidas: readonly Medida[];
  pesos: Readonly<Record<string, PesosEscritos>>;
}

/** A measure of a piece, with its mean and how far it strays from it. */
export type Medida = readonly [nome: string, media: number, desvio: number];

/** Whole numbers from -127 to 127 in base64, and for each row what one of them is worth. */
interface PesosEscritos {
  linhas: number;
  colunas: number;
  escalas: string;
  valores: string;
}

/** An answer as the network reads it. */
export interface Lida {
  palavras: readonly Palavra[];
  pedacos: readonly Parte[];
  medidas: readonly Pedaco['medidas'][];
}

/** Her message and the answer, one behind the other. */
export function lerParaOJuiz(pedacos: readonly Pedaco[], pergunta: readonly string[]): Lida {
  const palavras = pontosDe(pergunta.slice(-PALAVRAS_DELA)).map((um) => palavraDe(um, 'pergunta'));
  const partes = pedacos.map((pedaco): Parte => {
    const de = palavras.length;
    palavras.push(...pedaco.pontos.map((um) => palavraDe(um, 'resposta')));
    return [de, palavras.length];
  });
  return { palavras, pedacos: partes, medidas: pedacos.map(({ medidas }) => medidas) };
}

const PALAVRAS_DELA = 40;
/** Nothing that is measured counts more than so many times its usual way from the mean. */
const MAIS_LONGE = 4;

export const normalizar = (medidas: Pedaco['medidas'], todas: readonly Medida[]): number[] =>
  todas.map(([nome, media, desvio]) =>
    Math.max(-MAIS_LONGE, Math.min(MAIS_LONGE, ((medidas[nome] ?? 0) - media) / desvio)),
  );

function abrirPesos({ linhas, colunas, escalas, valores }: PesosEscritos): Matriz {
  const inteiros = new Int8Array(Uint8Array.from(Buffer.from(valores, 'base64')).buffer);
  const daLinha = new Float32Array(Uint8Array.from(Buffer.from(escalas, 'base64')).buffer);
  return {
    linhas,
    colunas,
    valores: Float32Array.from(inteiros, (um, i) => um * (daLinha[Math.floor(i / colunas)] ?? 0)),
  };
}

export function escreverPesos({ linhas, colunas, valores }: Matriz): PesosEscritos {
  const escalas = Float32Array.from({ length: linhas }, (_, i) => {
    const linha = valores.subarray(i * colunas, (i + 1) * colunas);
    return linha.reduce((maior, um) => Math.max(maior, Math.abs(um)), 1e-9) / 127;
  });
  const inteiros = Int8Array.from(valores, (um, i) =>
    Math.round(um / (escalas[Math.floor(i / colunas)] ?? 1)),
  );
  return {
    linhas,
    colunas,
    escalas: Buffer.from(escalas.buffer).toString('base64'),
    valores: Buffer.from(inteiros.buffer).toString('base64'),
  };
}

/** Tells how likely each piece of an answer is untrue, from 0 to 1. */
function abrirJuiz({ tracos, medidas, pesos }: JuizEscrito) {
  const linhas = new Map(tracos.map((traco, i) => [traco, i]));
  const rede: Rede = Object.fromEntries(Object.entries(pesos).map(([nome, uns]) => [nome, abrirPesos(uns)]));
  const tracosDe = (palavra: Palavra): Tracos =>
    tracosDaPalavra(palavra).flatMap(([nome, parte]) => {
      const linha = linhas.get(nome);
      return linha === undefined ? [] : [[linha, parte] as const];
    });
  return (pedacos: readonly Pedaco[], { dados, pergunta }: Pick<Sabe, 'dados' | 'pergunta'>): number[] => {
    if (pedacos.length === 0) return [];
    const lida = lerParaOJuiz(pedacos, pergunta);
    const daLoja = palavrasDaLoja(dados, new Set(lida.palavras.map(({ raiz }) => raiz)));
    const pares = abrirPares(daLoja);
    const toda: Parte = [0, lida.palavras.length];
    const lote: Lote = {
      textos: { tracos: daLoja.map(tracosDe), lojas: [[0, daLoja.length]] },
      respostas: { tracos: lida.palavras.map(tracosDe), cada: [toda] },
      olhares: [{ quem: toda, para: [0, daLoja.length] }],
      pares: lida.palavras.flatMap(pares),
      pedacos: lida.pedacos,
      medidas: {
        linhas: pedacos.length,
        colunas: medidas.length,
        valores: Float32Array.from(lida.medidas.flatMap((suas) => normalizar(suas, medidas))),
      },
    };
    return Array.from(pesar(new Contas(), rede, lote).valores, emChance);
  };
}

let juiz: ReturnType<typeof abrirJuiz> | undefined;

/** Opened at the first answer: no start waits for it. */
export function duvidasDe(...dados: Parameters<ReturnType<typeof abrirJuiz>>): number[] {
  juiz ??= abrirJuiz(aprendido<JuizEscrito>('verdades'));
  return juiz(...dados);
}
