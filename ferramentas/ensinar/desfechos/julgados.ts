import { isMainThread, parentPort, Worker, workerData } from 'node:worker_threads';
import { abrirLeitorDoBalcao, type LeitorDoBalcao } from '../../../app/lingua/lerBalcao.ts';
import type { NoBalcao } from '../../../app/voz/balcao/decidir.ts';
import { desfechosDe } from '../../../app/voz/balcao/desfechos.ts';
import { medir } from '../../../app/voz/balcao/medidas.ts';
import type { Pergunta } from '../../../app/voz/balcao/pergunta.ts';
import { aprender, voltasPara } from '../aprender.ts';
import { abrirAssunto } from '../assunto.ts';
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
const PARTES = 3;

/**
 * All that the known sentences may come to. Many of them are marked for the reader as well, and it is surer of those than
 * of anything new: so each is read by one that has never seen it.
 */
export async function julgarTodos(): Promise<DesfechoJulgado[]> {
  const partes = await Promise.all(Array.from({ length: PARTES }, (_, parte) => emOutraLinha(parte)));
  return partes.flat().sort((a, b) => a.falado - b.falado);
}

const emOutraLinha = (parte: number): Promise<DesfechoJulgado[]> =>
  new Promise((pronto, falhou) => {
    new Worker(new URL(import.meta.url), {
      workerData: { julgar: parte },
      resourceLimits: { maxOldGenerationSizeMb: 6000 },
    })
      .on('message', pronto)
      .on('error', falhou);
  });

function julgarParte(parte: number): DesfechoJulgado[] {
  const { falados } = lerExemplosDeDesfechos();
  const lojas = [...new Set(falados.map(({ loja }) => loja.nome))];
  const daqui = [...falados.entries()].filter(([, { loja }]) => lojas.indexOf(loja.nome) % PARTES === parte);
  const ditas = new Set(daqui.flatMap(([, { ditas }]) => ditas.map(emPalavras)));
  const { exemplos, licoesDe } = abrirAssunto('balcao');
  const licoes = licoesDe(exemplos.filter(({ texto }) => !ditas.has(emPalavras(texto))));
  const ler = abrirLeitorDoBalcao(aprender(licoes, '', { voltas: voltasPara(licoes.length) }));
  return daqui.flatMap(([i, falado]) => julgarDesfechos(falado, i, ler));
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

if (!isMainThread && workerData?.julgar !== undefined)
  parentPort?.postMessage(julgarParte(workerData.julgar));
