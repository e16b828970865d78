import * as runtime from 'onnxruntime-web';
import { abrirModelo } from '../../app/paginas/boca/modelo.ts';
import { fazerBoca } from '../../simulacao/fala/modeloDaBoca.ts';
import { type Medida, mediana } from './medida.ts';

const QUADROS_POR_SEGUNDO = 12.5;
const VEZES = 5;

/**
 * What the program's own voice costs beside the model's arithmetic: the stand-in has the real one's memory and hardly
 * computes. A frame lasts 80 ms, and all but a few of them belong to the model.
 */
export async function medir(): Promise<Medida[]> {
  const arquivos = fazerBoca({ camadas: 24, cabecas: 16, dim_cabeca: 64 });
  const buscar = async (caminho: string) =>
    new Response(new Uint8Array(arquivos[caminho.replace('/arquivos/', '')] ?? []));
  const { voz, taxa, codificar, falarTrecho } = await abrirModelo({ runtime, buscar })({
    threads: 1,
    partes: Object.keys(arquivos).filter((nome) => nome.startsWith('principal.')),
    voz: { arquivo: 'voz_rafael.f16', posicoes: 126, temperatura: 0.1 },
  });
  const tempos: number[] = [];
  for (let vez = 0; vez < VEZES; vez++) {
    const inicio = performance.now();
    const som = await falarTrecho(codificar('Mais um?'), voz, 3);
    tempos.push((performance.now() - inicio) / ((som.length / taxa) * QUADROS_POR_SEGUNDO));
  }
  return [
    {
      nome: 'Um quadro de fala (80 ms de som), fora das contas do modelo',
      valor: mediana(tempos),
      unidade: 'ms',
      alvo: 20,
    },
  ];
}
