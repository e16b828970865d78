import { tracosDaInteira } from '../../app/lingua/marcador/inteira.ts';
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

/** Learns to tell messages that hold such an act from all others, by what they are on the whole. */
export function aprenderInteiras(
  { exemplos, abrirLoja }: Pick<Assunto, 'exemplos' | 'abrirLoja'>,
  ato: string,
): ModeloEscrito {
  const vezes = new Map<string, number>();
  const licoes = exemplos.map(({ palavras, loja, rotulos }) => {
    const tracos = tracosDaInteira(palavras, abrirLoja(loja).olhar(palavras));
    for (const traco of tracos) vezes.set(traco, (vezes.get(traco) ?? 0) + 1);
    return { tracos, tem: Number(rotulos.some((um) => lerRotulo(um).ato === ato)) };
  });
  const nomes = [...vezes].filter(([, quantas]) => quantas > 1).map(([nome]) => nome);
  const numeroDo = new Map(nomes.map((nome, i) => [nome, i]));
  const preparadas = licoes.map(({ tracos, tem }) => ({
    tem,
    tracos: tracos.flatMap((traco) => numeroDo.get(traco) ?? []),
  }));

  const sortear = sorteio(7);
  const pesos = new Pesos(nomes.length);
  for (let volta = 1; volta <= VOLTAS; volta++) {
    for (const { tracos, tem } of embaralhar(preparadas, sortear)) {
      const falam = tracos.filter(() => sortear() < FALAM);
      const soma = falam.reduce((ate, traco) => ate + (pesos.valores[traco] ?? 0), 0);
      const erro = 1 / (1 + Math.exp(-soma)) - tem;
      if (Math.abs(erro) < POUCO) continue;
      for (const traco of falam) pesos.mudar(traco, erro + ENCOLHE * (pesos.valores[traco] ?? 0));
    }
    if (volta > VOLTAS / 2) pesos.somar();
  }
  const medios = pesos.medios();
  return escreverModelo(
    '',
    [ato],
    [],
    new Map(nomes.map((nome, i) => [nome, Float32Array.of((medios[i] ?? 0) * FALAM)])),
  );
}
