import { createHash } from 'node:crypto';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { abrirJuiz, type JuizEscrito } from '../../../app/ia/loja/verdade/juiz.ts';
import { arquivoDoModelo, arquivosDe, EXEMPLOS, RAIZ } from '../assunto.ts';
import { julgar } from './julgar.ts';
import { lerPares, type Par } from './pares.ts';
import { fazerParte } from './parte.ts';
import { aprenderRede } from './rede.ts';

export const VERDADES = 'verdades';
const PASTA = join(EXEMPLOS, VERDADES);
const VERDADE = join(RAIZ, 'app', 'ia', 'loja', 'verdade');

/**
 * Changes with the examples, with the network, and with the names of what is measured. How a measure is taken may be
 * mended without learning anew, and so may the reader of answers.
 */
export function origemDasVerdades(): string {
  const resumo = createHash('sha256');
  const fontes = [
    ...arquivosDe(PASTA),
    ...arquivosDe(import.meta.dirname),
    ...arquivosDe(join(VERDADE, 'rede')),
    ...arquivosDe(VERDADE).filter((arquivo) => basename(arquivo).startsWith('medidas')),
  ];
  for (const arquivo of fontes) resumo.update(readFileSync(arquivo, 'utf8').replaceAll('\r\n', '\n'));
  return resumo.digest('hex').slice(0, 16);
}

const exemplos = (): string[] => arquivosDe(PASTA).filter((nome) => nome.endsWith('.txt'));

export function lerExemplosDeVerdade(): { pares: Par[]; erros: string[] } {
  const lidos = exemplos().map((arquivo) => lerPares(readFileSync(arquivo, 'utf8'), basename(arquivo)));
  return { pares: lidos.flatMap(({ pares }) => pares), erros: lidos.flatMap(({ erros }) => erros) };
}

/** To read and measure the answers takes minutes: so many do it beside each other. */
const PARTES = 4;

/** Learns which answers the shop's data bear out. */
export async function aprenderVerdades(de: string): Promise<JuizEscrito> {
  const pasta = mkdtempSync(join(tmpdir(), 'verdades-'));
  try {
    const arquivos = exemplos();
    const licoes = await Promise.all(
      Array.from({ length: PARTES }, async (_, parte) => {
        const saida = join(pasta, `${parte}.jsonl`);
        await fazerParte(
          arquivos.filter((_, i) => i % PARTES === parte),
          saida,
        );
        return saida;
      }),
    );
    const { prova, ...aprendido } = await aprenderRede(licoes, { modelo: arquivoDoModelo(VERDADES), pasta });
    const [primeiro = ''] = arquivos;
    const { pares } = lerPares(readFileSync(primeiro, 'utf8'), basename(primeiro));
    const julgadas = pares.map(julgar).filter(({ falsas }) => falsas.length > 0);
    // What is learnt in one language and used in another has to come to the same.
    const juiz = abrirJuiz(aprendido);
    for (const [i, ponto] of prova.entries()) {
      const julgada = julgadas[i];
      const daqui = julgada ? Math.max(...juiz(julgada.entrada, julgada.dados)) : 0;
      const dali = 1 / (1 + Math.exp(-ponto));
      if (Math.abs(daqui - dali) > 0.02)
        throw new Error(`answer ${i}: the program reckons ${daqui}, the learner ${dali}`);
    }
    return { de, ...aprendido };
  } finally {
    rmSync(pasta, { recursive: true });
  }
}
