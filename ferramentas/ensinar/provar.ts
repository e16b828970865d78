/*
 * Measures how well labels are read in messages that were not learnt from. The main thread hands
 * out parts to other threads, which load this same module, learn from the remaining examples and
 * send back their counts. These are added up, and the disagreements are sorted with the surest
 * first, where either the reader or the marking may be mistaken.
 */
import { availableParallelism } from 'node:os';
import { isMainThread, parentPort, workerData } from 'node:worker_threads';
import { abrirMarcador } from '../../app/lingua/marcador/marcador.ts';
import { abrirModelo } from '../../app/lingua/marcador/modelo.ts';
import { passagemDe, tracosDe } from '../../app/lingua/marcador/tracos.ts';
import { aprender, voltasPara } from './aprender.ts';
import { type Assunto, abrirAssunto } from './assunto.ts';
import { emOutraLinha } from './emOutraLinha.ts';
import { escreverMarcado } from './escrever.ts';
import type { Exemplo } from './exemplos.ts';

interface Desacordo {
  onde: string;
  marcado: string;
  lido: string;
  /** How many times likelier the reader holds its own reading, as a logarithm. */
  certeza: number;
}

interface Parte {
  palavras: number;
  certas: number;
  mensagens: number;
  desacordos: Desacordo[];
}

/**
 * The part to leave out, from 0 to one less than the number of parts.
 */
interface Pedido {
  assunto: string;
  qual: number;
  de: number;
}

/** Each of so many parts is left out in turn, and read by what was learnt from the others. */
export async function provar(assunto: string, partes: number): Promise<Parte> {
  const faltam = Array.from({ length: partes }, (_, qual) => qual);
  const feitas: Parte[] = [];
  // Each learns for itself and takes two gigabytes to do it.
  await Promise.all(
    Array.from({ length: Math.min(partes, 6, availableParallelism()) }, async () => {
      // All runners take from one list. Nothing waits between looking and taking, so no part is
      // read twice; with ten parts and eight processors, six start and the other four follow as
      // places come free.
      for (let qual = faltam.shift(); qual !== undefined; qual = faltam.shift())
        feitas.push(await emOutraLinha(import.meta.url, { assunto, qual, de: partes } satisfies Pedido));
    }),
  );
  const soma = (quantas: (uma: Parte) => number) => feitas.reduce((ate, uma) => ate + quantas(uma), 0);
  return {
    palavras: soma(({ palavras }) => palavras),
    certas: soma(({ certas }) => certas),
    mensagens: soma(({ mensagens }) => mensagens),
    desacordos: feitas.flatMap(({ desacordos }) => desacordos).sort((a, b) => b.certeza - a.certeza),
  };
}

/**
 * Every thread opens the examples for itself, so the parts fit together only if all see them in
 * the same order.
 */
function provarParte({ assunto, qual, de }: Pedido): Parte {
  const { exemplos, licoesDe, abrirLoja } = abrirAssunto(assunto);
  // With ten parts, part 3 leaves out the examples 3, 13, 23 and so on; the loop below must take
  // exactly these.
  const licoes = licoesDe(exemplos.filter((_, i) => i % de !== qual));
  const modelo = aprender(licoes, '', { voltas: voltasPara(licoes.length) });
  const marcar = abrirMarcador(modelo);
  const pesar = abrirBalanca(abrirModelo(modelo), abrirLoja);
  const parte: Parte = { palavras: 0, certas: 0, mensagens: 0, desacordos: [] };
  for (const um of exemplos.filter((_, i) => i % de === qual)) {
    const lidas = marcar(um.texto, { pergunta: um.pergunta, loja: abrirLoja(um.loja) });
    const rotulos = lidas.map(({ rotulo }) => rotulo);
    // Labels are compared by position, so the reader has to split the text into the same words as
    // the example.
    const errados = rotulos.filter((rotulo, i) => rotulo !== um.rotulos[i]).length;
    parte.palavras += rotulos.length;
    parte.certas += rotulos.length - errados;
    parte.mensagens++;
    // Faultless messages are already counted above and only need no entry among the disagreements.
    if (errados === 0) continue;
    const marcadas = lidas.map((lida, i) => ({ ...lida, rotulo: um.rotulos[i] ?? '' }));
    // Both readings are weighed by the same model, so their difference tells how much it prefers
    // its own.
    parte.desacordos.push({
      onde: `${um.arquivo}:${um.linha}`,
      marcado: `${um.pergunta}> ${escreverMarcado(um.texto, marcadas)}`,
      lido: `${um.pergunta}> ${escreverMarcado(um.texto, lidas)}`,
      certeza: pesar(um, rotulos) - pesar(um, um.rotulos),
    });
  }
  return parte;
}

/** What speaks for these labels of a message. */
function abrirBalanca(
  { rotulos, passagens, somar }: ReturnType<typeof abrirModelo>,
  abrirLoja: Assunto['abrirLoja'],
) {
  const lugarDo = new Map(rotulos.map((um, i) => [um, i]));
  return ({ palavras, pergunta, loja }: Exemplo, estes: readonly string[]): number => {
    const lugares = estes.map((um) => lugarDo.get(um) ?? 0);
    // The traits come from the message and its shop, not from the labels, so two readings of one
    // message differ only in the points picked below.
    const tracos = tracosDe({ palavras, naLoja: abrirLoja(loja).olhar(palavras), pergunta });
    return tracos.reduce((soma, daPalavra, i) => {
      // Fresh for each word, or the points of earlier words would count again.
      const pontos = new Float64Array(rotulos.length);
      for (const traco of daPalavra) somar(traco, pontos);
      const daqui = lugares[i] ?? 0;
      // Previous label times the number of labels, plus the present one: with five labels, going
      // from 2 to 3 is at 13. The first word has no previous label and gets nothing for the
      // passage.
      const passagem = (lugares[i - 1] ?? 0) * rotulos.length + daqui;
      const vindo = i > 0 ? (passagens[passagemDe(palavras[i] ?? '')]?.[passagem] ?? 0) : 0;
      return soma + (pontos[daqui] ?? 0) + vindo;
    }, 0);
  };
}

// On the main thread, importing this only offers the function above; in any other thread it starts
// at once on the data given to that thread.
if (!isMainThread) parentPort?.postMessage(provarParte(workerData));
