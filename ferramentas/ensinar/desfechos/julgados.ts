import { createHash } from 'node:crypto';
import { availableParallelism } from 'node:os';
import { isMainThread, parentPort, workerData } from 'node:worker_threads';
import { abrirLeitorDoBalcao, type LeitorDoBalcao } from '../../../app/lingua/lerBalcao.ts';
import type { ModeloEscrito } from '../../../app/lingua/marcador/modelo.ts';
import { desfechosDe } from '../../../app/voz/balcao/desfechos.ts';
import { comparar } from '../../../app/voz/balcao/juizo/comparar.ts';
import { medir } from '../../../app/voz/balcao/juizo/medidas.ts';
import { aprender, voltasPara } from '../aprender.ts';
import { abrirAssunto, DO_CAIXA, origemDo } from '../assunto.ts';
import { emOutraLinha } from '../emOutraLinha.ts';
import { emPalavras } from '../exemplos.ts';
import { ateAUltima } from './ateAUltima.ts';
import { lerExemplosDeDesfechos, lerLojas } from './desfechos.ts';
import type { Falado } from './exemplos.ts';
import { guardado, guardar, limpar, origemDoJuizo } from './guardados.ts';
import { type FaladoJulgado, type Julgados, juntar } from './juntar.ts';
import { julgar } from './veredito.ts';

/** Each learns a reader for itself and takes two gigabytes to do it. */
const LEITORES = 3;
/** Sentences that are judged at once: each lot opens a reader, and takes a gigabyte. */
const LOTE = 2000;

/** All sentences of a shop, and the name under which their outcomes are kept. */
interface Loja {
  nome: string;
  arquivo: string;
  /** Which one of that file. */
  lugar: number;
  parte: number;
  falados: readonly Falado[];
  chave: string;
}

type Pedido = { leitor: string } & (
  | { faz: 'aprender'; ditas: ReadonlySet<string> }
  | { faz: 'julgar'; lojas: readonly Pick<Loja, 'arquivo' | 'lugar' | 'chave'>[] }
);

/**
 * All that the known sentences may come to. Many of them are marked for the reader as well, and it is surer of those than
 * of anything new: so each is read by one that has never seen it. What was judged before is judged again only where its
 * shop has changed, or something that judges. In `pasta` the lessons of the network are written.
 */
export async function julgarTodos(pasta: string): Promise<Julgados> {
  const { leitores, lojas } = abrirLojas();
  const faltam = lojas.filter(({ chave }) => !guardado(chave));
  const partes = Map.groupBy(faltam, ({ parte }) => parte);
  await Promise.all(
    [...partes.keys()].map(async (parte) => {
      const { chave: leitor = '', ditas = new Set<string>() } = leitores[parte] ?? {};
      if (!guardado(leitor)) await pedir({ faz: 'aprender', leitor, ditas });
    }),
  );
  const lotes = [...partes].flatMap(([parte, lojas]) =>
    emLotes(lojas).map(
      (lote): Pedido => ({
        faz: 'julgar',
        leitor: leitores[parte]?.chave ?? '',
        lojas: lote.map(({ arquivo, lugar, chave }) => ({ arquivo, lugar, chave })),
      }),
    ),
  );
  await Promise.all(
    Array.from({ length: availableParallelism() }, async () => {
      for (let lote = lotes.shift(); lote; lote = lotes.shift()) await pedir(lote);
    }),
  );
  limpar(new Set([...leitores, ...lojas].map(({ chave }) => chave)));
  return juntar(
    lojas.map(({ nome, chave }) => ({
      nome,
      abrir: () => {
        const falados = guardado<FaladoJulgado[]>(chave)?.();
        if (!falados) throw new Error(`not judged: ${chave}`);
        return falados;
      },
    })),
    pasta,
  );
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

const pedir = (pedido: Pedido): Promise<void> => emOutraLinha(import.meta.url, pedido);

const resumir = (...partes: readonly string[]): string => {
  const resumo = createHash('sha256');
  for (const parte of partes) resumo.update(parte).update('\0');
  return resumo.digest('hex').slice(0, 24);
};

/** Those of one shop belong together, and stay with their reader whatever other shops there are. */
function abrirLojas() {
  const semChave = lerExemplosDeDesfechos().lojas.map((loja) => ({
    ...loja,
    parte: Number.parseInt(resumir(loja.nome).slice(0, 6), 16) % LEITORES,
  }));
  const marcados = new Set(abrirAssunto(DO_CAIXA).exemplos.map(({ texto }) => emPalavras(texto)));
  const leitores = Array.from({ length: LEITORES }, (_, parte) => {
    const seus = semChave.filter((loja) => loja.parte === parte).flatMap(({ falados }) => falados);
    const ditas = new Set(
      seus.flatMap(({ ditas }) => ditas.map(emPalavras)).filter((dita) => marcados.has(dita)),
    );
    return { ditas, chave: resumir(origemDo(DO_CAIXA), ...[...ditas].sort()) };
  });
  const juizo = origemDoJuizo();
  const lojas = semChave.map((loja): Loja => {
    const ditos = loja.falados.map(({ linhas, ditas, certos }) => [linhas, ditas, certos]);
    const { prateleira, clientes } = loja.falados[0]?.loja ?? {};
    const daLoja = JSON.stringify([loja.nome, prateleira?.produtos, clientes, ditos]);
    return { ...loja, chave: resumir(juizo, leitores[loja.parte]?.chave ?? '', daLoja) };
  });
  return { leitores, lojas };
}

/** Knows all but the sentences that it is to read. */
function aprenderSem(ditas: ReadonlySet<string>): ModeloEscrito {
  const { exemplos, licoesDe } = abrirAssunto(DO_CAIXA);
  const licoes = licoesDe(exemplos.filter(({ texto }) => !ditas.has(emPalavras(texto))));
  return aprender(licoes, '', { voltas: voltasPara(licoes.length) });
}

function fazer(pedido: Pedido): void {
  if (pedido.faz === 'aprender') {
    guardar(pedido.leitor, aprenderSem(pedido.ditas));
    return;
  }
  const leitor = guardado<ModeloEscrito>(pedido.leitor)?.();
  if (!leitor) throw new Error('no reader');
  const ler = abrirLeitorDoBalcao(leitor);
  for (const [arquivo, lojas] of Map.groupBy(pedido.lojas, ({ arquivo }) => arquivo)) {
    const daqui = lerLojas(arquivo).lojas;
    for (const { lugar, chave } of lojas)
      guardar(
        chave,
        (daqui[lugar]?.falados ?? []).map((falado) => julgarFalado(falado, ler)),
      );
  }
}

/** What all that a sentence may come to is worth. */
function julgarFalado(falado: Falado, ler: LeitorDoBalcao): FaladoJulgado {
  const dita = falado.ditas.at(-1) ?? '';
  const tentados: FaladoJulgado[] = [];
  for (const { balcao, pergunta } of ateAUltima(falado, ler)) {
    const desfechos = desfechosDe(dita, balcao, pergunta, ler);
    const medidos = medir(desfechos, balcao, pergunta);
    const vereditos = desfechos.map(({ ordem }) => julgar(ordem, balcao.linhas, falado));
    tentados.push({
      ...comparar(dita, desfechos, balcao, pergunta),
      medidas: Object.keys(medidos[0]?.medidas ?? {}),
      medidos: medidos.map(({ medidas }) => Float64Array.from(Object.values(medidas))),
      tracos: medidos.map(({ tracos }) => tracos),
      vereditos,
    });
    if (vereditos.includes('certo')) break;
  }
  const [primeiro] = tentados;
  const certo = tentados.find(({ vereditos }) => vereditos.includes('certo')) ?? primeiro;
  if (!certo) throw new Error(`nothing comes of it: ${dita}`);
  return certo;
}

if (!isMainThread && workerData?.faz) {
  fazer(workerData);
  parentPort?.postMessage(null);
}
