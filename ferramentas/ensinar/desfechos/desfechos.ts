import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { escreverModelo } from '../../../app/lingua/marcador/modelo.ts';
import type { JuizoEscrito, Sabido } from '../../../app/voz/balcao/juizo.ts';
import { aprenderArvores } from '../arvores.ts';
import { arquivosDe, EXEMPLOS, origemDo, RAIZ } from '../assunto.ts';
import { aprenderPalavras, somar } from '../palavras.ts';
import { origemDosProdutos } from '../produtos/produtos.ts';
import { type Falado, lerFalados } from './exemplos.ts';
import type { Julgado } from './julgados.ts';
import type { Veredito } from './veredito.ts';

export const DESFECHOS = 'desfechos';
const PASTA = join(EXEMPLOS, DESFECHOS);

/** They only use what was learnt. */
const USAM = new Set(['entender.ts', 'juizo.ts']);

/** Changes with the examples, with what becomes of a reading, with the reader and with the search of goods. */
export function origemDosDesfechos(): string {
  const resumo = createHash('sha256').update(origemDo('balcao')).update(origemDosProdutos());
  const fontes = [
    ...arquivosDe(PASTA),
    ...arquivosDe(join(RAIZ, 'app', 'voz', 'balcao')).filter((arquivo) => !USAM.has(basename(arquivo))),
    ...arquivosDe(import.meta.dirname),
  ];
  for (const arquivo of fontes) resumo.update(readFileSync(arquivo, 'utf8').replaceAll('\r\n', '\n'));
  return resumo.digest('hex').slice(0, 16);
}

export function lerExemplosDeDesfechos(): { falados: Falado[]; erros: string[] } {
  const lidos = arquivosDe(PASTA).map((arquivo) =>
    lerFalados(readFileSync(arquivo, 'utf8'), basename(arquivo)),
  );
  return { falados: lidos.flatMap(({ falados }) => falados), erros: lidos.flatMap(({ erros }) => erros) };
}

/** What every shop says every day counts as often. */
const DE_TODO_DIA = /^(?:todo-dia|respostas)\.txt /;
const PESO_DO_DIA = 3;

const DOBRAS = 5;
const AJUSTES = { arvores: 150, folhas: 20, passo: 0.08, poucos: 10 };

/** Learns from the outcomes of known sentences which ones to trust. */
export function aprenderDesfechos(julgados: readonly Julgado[], de: string): JuizoEscrito {
  const medidas = Object.keys(julgados[0]?.medidas ?? {});
  const lojas = [...new Set(julgados.map(({ loja }) => loja))];
  const dobraDe = new Map(lojas.map((loja, i) => [loja, i % DOBRAS]));
  const aprender = (qual: Veredito, julgados: readonly Julgado[]): Sabido => {
    const ditos = julgados.map(({ loja, tracos, veredito }) => ({ loja, tracos, falsa: veredito === qual }));
    // What the words say of an outcome has to come from other shops, or the trees would trust them too much.
    const pesosSem = Array.from({ length: DOBRAS }, (_, dobra) =>
      aprenderPalavras(ditos.filter(({ loja }) => dobraDe.get(loja) !== dobra)),
    );
    const medidos = julgados.map(({ loja, tracos, medidas: suas, veredito }) => ({
      sim: veredito === qual,
      peso: DE_TODO_DIA.test(loja) ? PESO_DO_DIA : 1,
      medidas: Float64Array.from([
        ...medidas.map((medida) => suas[medida] ?? 0),
        somar(tracos, pesosSem[dobraDe.get(loja) ?? 0] ?? new Map()),
      ]),
    }));
    const palavras = [...aprenderPalavras(ditos)].map(
      ([traco, peso]) => [traco, Float32Array.of(peso)] as const,
    );
    return {
      ...aprenderArvores(medidos, AJUSTES),
      palavras: escreverModelo(de, [qual], [], new Map(palavras)),
    };
  };
  return {
    de,
    medidas,
    certo: aprender('certo', julgados),
    errado: aprender(
      'errado',
      julgados.filter(({ veredito }) => veredito !== 'certo'),
    ),
  };
}
