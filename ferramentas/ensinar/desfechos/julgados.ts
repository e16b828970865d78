import { availableParallelism } from 'node:os';
import { isMainThread, parentPort, Worker, workerData } from 'node:worker_threads';
import { abrirLeitorDoBalcao, type LeitorDoBalcao } from '../../../app/lingua/lerBalcao.ts';
import type { ModeloEscrito } from '../../../app/lingua/marcador/modelo.ts';
import type { NoBalcao } from '../../../app/voz/balcao/decidir.ts';
import { desfechosDe } from '../../../app/voz/balcao/desfechos.ts';
import { medir } from '../../../app/voz/balcao/medidas.ts';
import type { Pergunta } from '../../../app/voz/balcao/pergunta.ts';
import { aprender, voltasPara } from '../aprender.ts';
import { abrirAssunto, DO_CAIXA } from '../assunto.ts';
import { emPalavras } from '../exemplos.ts';
import type { Julgado } from '../juizo.ts';
import { lerExemplosDeDesfechos } from './desfechos.ts';
import type { Falado } from './exemplos.ts';
import { depoisDe, emTexto, julgar } from './veredito.ts';

/** One outcome of a sentence, and how good it would be. */
export interface DesfechoJulgado extends Julgado {
  /** What is done and said, for people. */
  texto: string;
}

/** Each learns a reader for itself and takes two gigabytes to do it. */
const LEITORES = 3;
/** Sentences that are judged at once: each lot opens a reader, and takes half a gigabyte. */
const LOTE = 800;

type Pedido =
  | { faz: 'aprender'; parte: number }
  | { faz: 'julgar'; parte: number; leitor: ModeloEscrito; de: number; ate: number };

/**
 * All that the known sentences may come to. Many of them are marked for the reader as well, and it is surer of those than
 * of anything new: so each is read by one that has never seen it.
 */
export async function julgarTodos(): Promise<DesfechoJulgado[]> {
  const partes = partesDe(lerExemplosDeDesfechos().falados);
  const leitores = await Promise.all(
    partes.map((_, parte) => emOutraLinha<ModeloEscrito>({ faz: 'aprender', parte })),
  );
  const lotes = leitores.flatMap((leitor, parte) =>
    Array.from({ length: Math.ceil((partes[parte]?.length ?? 0) / LOTE) }, (_, i) => {
      const de = i * LOTE;
      return { faz: 'julgar', parte, leitor, de, ate: de + LOTE } as const;
    }),
  );
  const julgados: DesfechoJulgado[] = [];
  await Promise.all(
    Array.from({ length: availableParallelism() }, async () => {
      for (let lote = lotes.shift(); lote; lote = lotes.shift())
        for (const julgado of await emOutraLinha<DesfechoJulgado[]>(lote)) julgados.push(julgado);
    }),
  );
  return julgados.sort((a, b) => a.falado - b.falado);
}

const emOutraLinha = <Resposta>(pedido: Pedido): Promise<Resposta> =>
  new Promise((pronto, falhou) => {
    new Worker(new URL(import.meta.url), {
      workerData: pedido,
      resourceLimits: { maxOldGenerationSizeMb: 6000 },
    })
      .on('message', pronto)
      .on('error', falhou);
  });

/** The sentences of each reader, by their places: those of one shop belong together. */
function partesDe(falados: readonly Falado[]): (readonly [number, Falado])[][] {
  const lojas = new Map([...new Set(falados.map(({ loja }) => loja.nome))].map((nome, i) => [nome, i]));
  return Array.from({ length: LEITORES }, (_, parte) =>
    [...falados.entries()].filter(([, { loja }]) => (lojas.get(loja.nome) ?? 0) % LEITORES === parte),
  );
}

/** Knows all but the sentences that it is to read. */
function aprenderSem(daqui: readonly (readonly [number, Falado])[]): ModeloEscrito {
  const ditas = new Set(daqui.flatMap(([, { ditas }]) => ditas.map(emPalavras)));
  const { exemplos, licoesDe } = abrirAssunto(DO_CAIXA);
  const licoes = licoesDe(exemplos.filter(({ texto }) => !ditas.has(emPalavras(texto))));
  return aprender(licoes, '', { voltas: voltasPara(licoes.length) });
}

function fazer(pedido: Pedido): ModeloEscrito | DesfechoJulgado[] {
  const daqui = partesDe(lerExemplosDeDesfechos().falados)[pedido.parte] ?? [];
  if (pedido.faz === 'aprender') return aprenderSem(daqui);
  const ler = abrirLeitorDoBalcao(pedido.leitor);
  return daqui.slice(pedido.de, pedido.ate).flatMap(([i, falado]) => julgarDesfechos(falado, i, ler));
}

function julgarDesfechos(falado: Falado, qual: number, ler: LeitorDoBalcao): DesfechoJulgado[] {
  const { loja, ditas } = falado;
  let linhas = falado.linhas;
  let entraram: readonly string[] = [];
  let perguntados: NoBalcao['perguntados'] = [];
  let pergunta: Pergunta | null = null;
  for (const dita of ditas.slice(0, -1)) {
    const balcao = { prateleira: loja.prateleira, linhas, entraram, perguntados };
    const [primeiro] = desfechosDe(dita, balcao, pergunta, ler);
    if (!primeiro) return [];
    linhas = depoisDe(linhas, primeiro.ordem, loja);
    entraram = primeiro.ordem.acoes.flatMap((acao) => (acao.tipo === 'colocar' ? acao.produto.id : []));
    perguntados = primeiro.ordem.perguntados ?? [];
    pergunta = primeiro.ordem.pergunta;
  }
  const balcao = { prateleira: loja.prateleira, linhas, entraram, perguntados };
  const desfechos = desfechosDe(ditas.at(-1) ?? '', balcao, pergunta, ler);
  const medidos = medir(desfechos, balcao, pergunta);
  return desfechos.flatMap(({ ordem }, i) => {
    const medido = medidos[i];
    const texto = [...ordem.acoes.map(emTexto), ...ordem.falas].join(' | ');
    return medido
      ? { ...medido, loja: loja.nome, falado: qual, texto, veredito: julgar(ordem, linhas, falado) }
      : [];
  });
}

if (!isMainThread && workerData?.faz) parentPort?.postMessage(fazer(workerData));
