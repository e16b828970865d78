import { createHash } from 'node:crypto';
import { availableParallelism } from 'node:os';
import { isMainThread, parentPort, Worker, workerData } from 'node:worker_threads';
import { abrirLeitorDoBalcao, type LeitorDoBalcao } from '../../../app/lingua/lerBalcao.ts';
import type { ModeloEscrito } from '../../../app/lingua/marcador/modelo.ts';
import { desfechosDe } from '../../../app/voz/balcao/desfechos.ts';
import { medir } from '../../../app/voz/balcao/medidas.ts';
import { aprender, voltasPara } from '../aprender.ts';
import { abrirAssunto, DO_CAIXA, origemDo } from '../assunto.ts';
import { emPalavras } from '../exemplos.ts';
import type { Julgado, Julgados } from '../juizo.ts';
import { ateAUltima } from './ateAUltima.ts';
import { lerExemplosDeDesfechos } from './desfechos.ts';
import type { Falado } from './exemplos.ts';
import { guardado, guardar, limpar, origemDoJuizo } from './guardados.ts';
import { julgar } from './veredito.ts';

/** Each learns a reader for itself and takes two gigabytes to do it. */
const LEITORES = 3;
/** Sentences that are judged at once: each lot opens a reader, and takes half a gigabyte. */
const LOTE = 800;

/** All sentences of a shop, and the name under which their outcomes are kept. */
interface Loja {
  parte: number;
  falados: readonly Falado[];
  chave: string;
}

type Pedido = { parte: number; leitor: string } & (
  | { faz: 'aprender' }
  | { faz: 'julgar'; lojas: readonly string[] }
);

/**
 * All that the known sentences may come to. Many of them are marked for the reader as well, and it is surer of those than
 * of anything new: so each is read by one that has never seen it. What was judged before is judged again only where its
 * shop has changed, or something that judges.
 */
export async function julgarTodos(): Promise<Julgados> {
  const { leitores, lojas } = abrirLojas();
  const faltam = lojas.filter(({ chave }) => !guardado(chave));
  const partes = Map.groupBy(faltam, ({ parte }) => parte);
  await Promise.all(
    [...partes.keys()].map(async (parte) => {
      const leitor = leitores[parte] ?? '';
      if (!guardado(leitor)) await emOutraLinha({ faz: 'aprender', parte, leitor });
    }),
  );
  const lotes = [...partes].flatMap(([parte, lojas]) =>
    emLotes(lojas).map((lote) => ({
      ...({ faz: 'julgar', parte, leitor: leitores[parte] ?? '' } as const),
      lojas: lote.map(({ chave }) => chave),
    })),
  );
  await Promise.all(
    Array.from({ length: availableParallelism() }, async () => {
      for (let lote = lotes.shift(); lote; lote = lotes.shift()) await emOutraLinha(lote);
    }),
  );
  limpar(new Set([...leitores, ...lojas.map(({ chave }) => chave)]));
  return juntar(lojas);
}

function emLotes(lojas: readonly Loja[]): Loja[][] {
  const lotes: Loja[][] = [];
  let cabem = 0;
  for (const loja of lojas) {
    if (cabem < loja.falados.length) {
      lotes.push([]);
      cabem = LOTE;
    }
    lotes.at(-1)?.push(loja);
    cabem -= loja.falados.length;
  }
  return lotes;
}

function juntar(lojas: readonly Loja[]): Julgados {
  let medidas: readonly string[] = [];
  let falado = 0;
  const todos: Julgado[] = [];
  for (const { chave, falados } of lojas) {
    const daqui = guardado<Julgados>(chave)?.();
    if (!daqui) throw new Error(`not judged: ${chave}`);
    if (daqui.julgados.length > 0) medidas = daqui.medidas;
    for (const um of daqui.julgados) todos.push({ ...um, falado: um.falado + falado });
    falado += falados.length;
  }
  return { medidas, julgados: todos };
}

const emOutraLinha = (pedido: Pedido): Promise<void> =>
  new Promise((pronto, falhou) => {
    new Worker(new URL(import.meta.url), {
      workerData: pedido,
      resourceLimits: { maxOldGenerationSizeMb: 6000 },
    })
      .on('message', pronto)
      .on('error', falhou);
  });

const resumir = (...partes: readonly string[]): string => {
  const resumo = createHash('sha256');
  for (const parte of partes) resumo.update(parte).update('\0');
  return resumo.digest('hex').slice(0, 24);
};

/** Those of one shop belong together, and stay with their reader whatever other shops there are. */
function abrirLojas(): { leitores: readonly string[]; lojas: readonly Loja[] } {
  const parteDe = (nome: string) => Number.parseInt(resumir(nome).slice(0, 6), 16) % LEITORES;
  const porLoja = Map.groupBy(lerExemplosDeDesfechos().falados, ({ loja }) => loja);
  const semChave = [...porLoja].map(([loja, falados]) => ({ loja, falados, parte: parteDe(loja.nome) }));
  const marcados = new Set(abrirAssunto(DO_CAIXA).exemplos.map(({ texto }) => emPalavras(texto)));
  const leitores = Array.from({ length: LEITORES }, (_, parte) => {
    const seus = semChave.filter((loja) => loja.parte === parte).flatMap(({ falados }) => falados);
    const ditas = new Set(seus.flatMap(({ ditas }) => ditas.map(emPalavras)));
    return resumir(origemDo(DO_CAIXA), ...[...ditas].filter((dita) => marcados.has(dita)).sort());
  });
  const juizo = origemDoJuizo();
  return {
    leitores,
    lojas: semChave.map(({ loja: { nome, prateleira, clientes }, falados, parte }) => {
      const ditos = falados.map(({ linhas, ditas, certos }) => [linhas, ditas, certos]);
      const daLoja = JSON.stringify([nome, prateleira.produtos, clientes, ditos]);
      return { parte, falados, chave: resumir(juizo, leitores[parte] ?? '', daLoja) };
    }),
  };
}

/** Knows all but the sentences that it is to read. */
function aprenderSem(daqui: readonly Falado[]): ModeloEscrito {
  const ditas = new Set(daqui.flatMap(({ ditas }) => ditas.map(emPalavras)));
  const { exemplos, licoesDe } = abrirAssunto(DO_CAIXA);
  const licoes = licoesDe(exemplos.filter(({ texto }) => !ditas.has(emPalavras(texto))));
  return aprender(licoes, '', { voltas: voltasPara(licoes.length) });
}

function fazer(pedido: Pedido): void {
  const daqui = abrirLojas().lojas.filter(({ parte }) => parte === pedido.parte);
  if (pedido.faz === 'aprender') {
    guardar(pedido.leitor, aprenderSem(daqui.flatMap(({ falados }) => falados)));
    return;
  }
  const leitor = guardado<ModeloEscrito>(pedido.leitor)?.();
  if (!leitor) throw new Error('no reader');
  const ler = abrirLeitorDoBalcao(leitor);
  for (const { chave, falados } of daqui)
    if (pedido.lojas.includes(chave)) guardar(chave, julgarLoja(falados, ler));
}

function julgarLoja(falados: readonly Falado[], ler: LeitorDoBalcao): Julgados {
  let nomes: readonly string[] = [];
  const julgados = falados.flatMap((falado, i) =>
    julgarDesfechos(falado, ler).map(({ medidas, tracos, veredito }): Julgado => {
      if (nomes.length === 0) nomes = Object.keys(medidas);
      const valores = Float64Array.from(nomes, (nome) => medidas[nome] ?? 0);
      return { loja: falado.loja.nome, falado: i, medidas: valores, tracos, veredito };
    }),
  );
  return { medidas: nomes, julgados };
}

function julgarDesfechos(falado: Falado, ler: LeitorDoBalcao) {
  const tentados = [];
  for (const { balcao, pergunta } of ateAUltima(falado, ler)) {
    const desfechos = desfechosDe(falado.ditas.at(-1) ?? '', balcao, pergunta, ler);
    const julgados = medir(desfechos, balcao, pergunta).flatMap((medido, i) => {
      const ordem = desfechos[i]?.ordem;
      return ordem ? { ...medido, veredito: julgar(ordem, balcao.linhas, falado) } : [];
    });
    if (julgados.some(({ veredito }) => veredito === 'certo')) return julgados;
    tentados.push(julgados);
  }
  return tentados[0] ?? [];
}

if (!isMainThread && workerData?.faz) {
  fazer(workerData);
  parentPort?.postMessage(null);
}
