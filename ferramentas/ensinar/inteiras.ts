import { NO_TODO, tracosDaInteira } from '../../app/lingua/marcador/inteira.ts';
import { escreverModelo, type ModeloEscrito } from '../../app/lingua/marcador/modelo.ts';
import { lerRotulo } from '../../app/lingua/marcador/rotulos.ts';
import { Pesos } from './aprender.ts';
import type { Assunto } from './assunto.ts';
import { embaralhar, sorteio } from './sorteio.ts';

const VOLTAS = 12;
const ENCOLHE = 2e-4;
/** So much speaks at a time, as where each word is learnt: a new message has few of the pairs that were learnt from. */
const FALAM = 0.6;
const POUCO = 1e-3;

interface Licao {
  tracos: readonly number[];
  atos: ReadonlySet<string>;
}

/** Learns to tell messages that hold one of these acts from all others, by what they are on the whole. */
export function aprenderInteiras({ exemplos, abrirLoja }: Assunto): ModeloEscrito {
  const vezes = new Map<string, number>();
  const lidas = exemplos.map(({ palavras, pergunta, loja, rotulos }) => {
    const tracos = tracosDaInteira({ palavras, naLoja: abrirLoja(loja).olhar(palavras), pergunta });
    for (const traco of tracos) vezes.set(traco, (vezes.get(traco) ?? 0) + 1);
    return { tracos, atos: new Set(rotulos.map((um) => lerRotulo(um).ato)) };
  });
  const nomes = [...vezes].filter(([, quantas]) => quantas > 1).map(([nome]) => nome);
  const numeroDo = new Map(nomes.map((nome, i) => [nome, i]));
  const licoes = lidas.map((uma) => ({
    ...uma,
    tracos: uma.tracos.flatMap((traco) => numeroDo.get(traco) ?? []),
  }));
  const pesos = pesarOsAtos(licoes, nomes.length);
  const quantos = NO_TODO.length;
  return escreverModelo(
    '',
    NO_TODO,
    [],
    new Map(
      nomes.map((nome, i) => [
        nome,
        pesos.subarray(i * quantos, (i + 1) * quantos).map((peso) => peso * FALAM),
      ]),
    ),
  );
}

/** What each feature says for each act, one feature behind the other. */
function pesarOsAtos(licoes: readonly Licao[], tracos: number): Float32Array {
  const sortear = sorteio(7);
  const quantos = NO_TODO.length;
  const pesos = new Pesos(tracos * quantos);
  for (let volta = 1; volta <= VOLTAS; volta++) {
    for (const { tracos, atos } of embaralhar(licoes, sortear)) {
      const falam = tracos.filter(() => sortear() < FALAM);
      for (const [qual, ato] of NO_TODO.entries()) {
        let soma = 0;
        for (const traco of falam) soma += pesos.valores[traco * quantos + qual] ?? 0;
        const erro = 1 / (1 + Math.exp(-soma)) - Number(atos.has(ato));
        if (Math.abs(erro) < POUCO) continue;
        for (const traco of falam) {
          const lugar = traco * quantos + qual;
          pesos.mudar(lugar, erro + ENCOLHE * (pesos.valores[lugar] ?? 0));
        }
      }
    }
    if (volta > VOLTAS / 2) pesos.somar();
  }
  return pesos.medios();
}
