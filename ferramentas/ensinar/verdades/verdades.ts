import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { semContatos } from '../../../app/ia/loja/verdade/contatos.ts';
import { abrirJuiz, type JuizEscrito, type Medida } from '../../../app/ia/loja/verdade/juiz.ts';
import { medir, type Pedaco } from '../../../app/ia/loja/verdade/medidas.ts';
import { type Entrada, entradaDe } from '../../../app/ia/loja/verdade/rede/entrada.ts';
import { lerResposta, oQueSeSabe } from '../../../app/ia/loja/verdade/saber.ts';
import { arquivosDe, EXEMPLOS, RAIZ } from '../assunto.ts';
import { aprenderRedes } from './licoes.ts';
import { lerPares, type Par } from './pares.ts';
import { variar } from './variar.ts';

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

export function lerExemplosDeVerdade(): { pares: Par[]; erros: string[] } {
  const lidos = readdirSync(PASTA)
    .filter((nome) => nome.endsWith('.txt'))
    .sort()
    .map((nome) => lerPares(readFileSync(join(PASTA, nome), 'utf8'), nome));
  return { pares: lidos.flatMap(({ pares }) => pares), erros: lidos.flatMap(({ erros }) => erros) };
}

/** Signs that no text has. They show where the untrue words lie once the contacts are taken out, as the reader does. */
const ABRE = '\u0001';
const FECHA = '\u0002';

/** An answer as it is judged, with what is known of it. */
export interface Julgada {
  dados: Par['dados'];
  entrada: Entrada;
  /** For each of its pieces whether it is untrue. */
  falsas: readonly boolean[];
}

function julgar({ dados, pedido, resposta, falsas }: Par): Julgada {
  const marcada = falsas.reduceRight(
    (texto, [de, ate]) => `${texto.slice(0, de)}${ABRE}${texto.slice(de, ate)}${FECHA}${texto.slice(ate)}`,
    resposta,
  );
  const nasFalsas: boolean[] = [];
  let dentro = false;
  for (const letra of semContatos(marcada)
    .normalize('NFC')
    .replace(/\bm[²³]/g, 'metro')
    .split('')) {
    if (letra === ABRE || letra === FECHA) dentro = letra === ABRE;
    else nasFalsas.push(dentro);
  }
  const frases = lerResposta(resposta, dados);
  const sabe = oQueSeSabe(dados, pedido, frases);
  const pedacos = medir(frases, sabe);
  return {
    dados,
    entrada: entradaDe(pedacos, sabe),
    falsas: pedacos.map(({ lugares, palavras }) =>
      lugares.some((lugar, i) => nasFalsas[lugar] === true && /[a-z0-9]/.test(palavras[i] ?? '')),
    ),
  };
}

/** Learns which answers the shop's data bear out. */
export async function aprenderVerdades(pares: readonly Par[], de: string): Promise<JuizEscrito> {
  const julgadas = [...pares, ...variar(pares)].map(julgar).filter(({ falsas }) => falsas.length > 0);
  const medidas = medidasDe(julgadas.flatMap(({ entrada }) => entrada.medidas));
  const { tracos, redes } = await aprenderRedes(julgadas, medidas);
  // What is learnt in one language and used in another has to come to the same.
  for (const { pesos, prova } of redes) {
    const juiz = abrirJuiz({ tracos, medidas, redes: [pesos] });
    for (const [i, ponto] of prova.entries()) {
      const julgada = julgadas[i];
      const daqui = julgada ? Math.max(...juiz(julgada.entrada, julgada.dados)) : 0;
      const dali = 1 / (1 + Math.exp(-ponto));
      if (Math.abs(daqui - dali) > 0.02)
        throw new Error(`answer ${i}: the program reckons ${daqui}, the learner ${dali}`);
    }
  }
  return { de, tracos, medidas, redes: redes.map(({ pesos }) => pesos) };
}

function medidasDe(todas: readonly Pedaco['medidas'][]): Medida[] {
  return Object.keys(todas[0] ?? {}).map((nome) => {
    const valores = todas.map((suas) => suas[nome] ?? 0);
    const media = valores.reduce((soma, um) => soma + um, 0) / valores.length;
    const longe = valores.reduce((soma, um) => soma + (um - media) ** 2, 0) / valores.length;
    return [nome, Number(media.toFixed(5)), Number((Math.sqrt(longe) + 1e-2).toFixed(5))];
  });
}
