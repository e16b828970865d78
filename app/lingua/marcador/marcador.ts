import { abrirModelo, type ModeloEscrito } from './modelo.ts';
import { separarPalavras } from './palavras.ts';
import type { PalavrasDaLoja } from './palavrasDaLoja.ts';
import { lerRotulo, podeSeguir, type Rotulo } from './rotulos.ts';
import { passagemDe, tracosDe } from './tracos.ts';

/** A word with what it does in its message. */
export interface Marcada extends Rotulo {
  /** As the examples are marked. */
  rotulo: string;
  normal: string;
  de: number;
  ate: number;
  /** How sure it is, from 0 to 1, that the word belongs to this act. */
  certeza: number;
}

/** Tells for each word of a message what it is doing there. */
export type Marcador = (texto: string, contexto: { pergunta: string; loja: PalavrasDaLoja }) => Marcada[];

export function abrirMarcador(escrito: ModeloEscrito): Marcador {
  const { rotulos, passagens, somar } = abrirModelo(escrito);
  const quantos = rotulos.length;
  const passar = passagens.map((pesos) =>
    pesos.map((peso, i) =>
      podeSeguir(rotulos[Math.floor(i / quantos)] ?? '', rotulos[i % quantos] ?? '')
        ? peso
        : Number.NEGATIVE_INFINITY,
    ),
  );
  const atos = rotulos.map((rotulo) => lerRotulo(rotulo).ato);
  const podeComecar = rotulos.map((rotulo) => (podeSeguir(null, rotulo) ? 0 : Number.NEGATIVE_INFINITY));

  return (texto, { pergunta, loja }) => {
    const palavras = separarPalavras(texto);
    if (palavras.length === 0) return [];
    const normais = palavras.map(({ normal }) => normal);
    const pontos = tracosDe({ palavras: normais, naLoja: loja.olhar(normais), pergunta }).map((daPalavra) => {
      const soma = new Float64Array(quantos);
      for (const traco of daPalavra) somar(traco, soma);
      return soma;
    });
    const passos = normais.map((normal) => passar[passagemDe(normal)] ?? new Float64Array());
    const { melhor, certezas } = decifrar(pontos, passos, podeComecar, atos);
    return palavras.map((palavra, i) => {
      const rotulo = rotulos[melhor[i] ?? 0] ?? '';
      return { ...palavra, rotulo, ...lerRotulo(rotulo), certeza: certezas[i] ?? 0 };
    });
  };
}

/** The likeliest labels of all words together, and how likely the act of each one is by itself. */
function decifrar(
  pontos: readonly Float64Array[],
  passos: readonly Float64Array[],
  comeco: readonly number[],
  atos: readonly string[],
): { melhor: number[]; certezas: number[] } {
  const n = pontos.length;
  const quantos = comeco.length;
  const nada = () => Array.from({ length: n }, () => new Float64Array(quantos));
  const [alto, frente, tras] = [nada(), nada(), nada()];
  const veio = Array.from({ length: n }, () => new Int16Array(quantos));
  const em = (linhas: readonly Float64Array[], i: number): Float64Array =>
    linhas[i] ?? new Float64Array(quantos);

  for (let y = 0; y < quantos; y++) {
    em(alto, 0)[y] = (em(pontos, 0)[y] ?? 0) + (comeco[y] ?? 0);
    em(frente, 0)[y] = em(alto, 0)[y] ?? 0;
  }
  const termos = new Float64Array(quantos);
  for (let i = 1; i < n; i++) {
    const passo = em(passos, i);
    for (let y = 0; y < quantos; y++) {
      let maior = Number.NEGATIVE_INFINITY;
      let de = 0;
      for (let x = 0; x < quantos; x++) {
        const peso = passo[x * quantos + y] ?? 0;
        const soma = (em(alto, i - 1)[x] ?? 0) + peso;
        if (soma > maior) [maior, de] = [soma, x];
        termos[x] = (em(frente, i - 1)[x] ?? 0) + peso;
      }
      const ponto = em(pontos, i)[y] ?? 0;
      em(alto, i)[y] = maior + ponto;
      (veio[i] ?? termos)[y] = de;
      em(frente, i)[y] = somaDosExp(termos) + ponto;
    }
  }
  for (let i = n - 2; i >= 0; i--) {
    const passo = em(passos, i + 1);
    for (let x = 0; x < quantos; x++) {
      for (let y = 0; y < quantos; y++) {
        termos[y] = (passo[x * quantos + y] ?? 0) + (em(pontos, i + 1)[y] ?? 0) + (em(tras, i + 1)[y] ?? 0);
      }
      em(tras, i)[x] = somaDosExp(termos);
    }
  }
  const tudo = somaDosExp(em(frente, n - 1));
  const melhor = Array.from({ length: n }, () => 0);
  const ultimos = em(alto, n - 1);
  melhor[n - 1] = ultimos.indexOf(Math.max(...ultimos));
  for (let i = n - 1; i > 0; i--) melhor[i - 1] = veio[i]?.[melhor[i] ?? 0] ?? 0;
  const certezas = melhor.map((qual, i) =>
    atos.reduce(
      (soma, ato, y) =>
        ato === atos[qual] ? soma + Math.exp((em(frente, i)[y] ?? 0) + (em(tras, i)[y] ?? 0) - tudo) : soma,
      0,
    ),
  );
  return { melhor, certezas };
}

/** The logarithm of a sum of exponentials. */
function somaDosExp(termos: Float64Array): number {
  let maior = Number.NEGATIVE_INFINITY;
  for (const termo of termos) if (termo > maior) maior = termo;
  if (maior === Number.NEGATIVE_INFINITY) return maior;
  let soma = 0;
  for (const termo of termos) soma += Math.exp(termo - maior);
  return maior + Math.log(soma);
}
