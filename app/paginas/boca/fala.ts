/*
 * Answers the requests for speech that arrive over the bridge. The text is made speakable, cut
 * into stretches and given to the model one stretch at a time. Live speech sends each stretch off
 * at once, while a voice note gathers them and is encoded as Opus at the end. An order to be quiet
 * only marks a number, which the work looks up whenever it pauses.
 */
import { juntar } from '../../base/bytes.ts';
import { nomesFalados } from '../../base/nomesFalados.ts';
import { mensagemDe } from '../../base/resposta.ts';
import type { Falado, SynthesisRequest } from './contrato.ts';
import { abrirModelo, type SynthesisModel } from './modelo.ts';
import { paraOpus } from './notaDeVoz.ts';
import { paraFalar } from './numerosFalados.ts';
import type { Runtime } from './tensores.ts';
import { prepararTexto, trechos } from './textoDaVoz.ts';

/** Tokens in one stretch of live speech: short ones, so that the first is soon heard. */
const TETO_DA_CONVERSA = 10;

type ComTexto = Extract<SynthesisRequest, { texto: string }>;

/** The model holds the page's only thread while it works. Here whatever came meanwhile gets its turn. */
const respirar = () => scheduler.postTask(() => {}, { priority: 'background' });

async function abrir(): Promise<void> {
  // Kept in a variable, the path is not followed by the bundler, and the runtime is fetched when
  // the page runs.
  const endereco = '/arquivos/ort.wasm.bundle.min.mjs';
  const runtime: Runtime = await import(endereco);
  runtime.env.wasm.wasmPaths = { wasm: '/arquivos/ort-wasm-simd-threaded.wasm' };
  const carregar = abrirModelo({ runtime });
  // Numbers are never taken out, which is harmless only because no request's number is used twice.
  const caladas = new Set<number>();

  /** Hands on each stretch as soon as it is made; answers how many seconds were said. */
  async function dizer(
    { id, texto }: ComTexto,
    { voz, taxa, codificar, falarTrecho }: SynthesisModel,
    aoTrecho: (amostras: Float32Array) => void,
    teto?: number,
  ): Promise<number> {
    // The pause must come before the look: an order to be quiet can only be noted while this work
    // lets go of the thread.
    const continuar = async () => {
      await respirar();
      return !caladas.has(id);
    };
    let segundos = 0;
    const inteiro = prepararTexto(paraFalar(nomesFalados(texto)))?.texto ?? '';
    for (const trecho of trechos(inteiro, (parte) => codificar(parte).length, teto)) {
      const pronto = prepararTexto(trecho);
      if (!pronto) continue;
      const amostras = await falarTrecho(codificar(pronto.texto), voz, pronto.depoisDoFim, continuar);
      // A silenced stretch comes back empty, and one finished just as the order came is dropped
      // too. Neither is handed on nor counted in the seconds.
      if (!(await continuar())) break;
      aoTrecho(amostras);
      segundos += amostras.length / taxa;
    }
    return segundos;
  }

  async function falar(pedido: SynthesisRequest): Promise<Falado> {
    const modelo = await carregar(pedido);
    if (pedido.aquecer) return { aquecida: true };
    if (pedido.aoVivo) {
      const { id } = pedido;
      const { taxa } = modelo;
      let indice = 0;
      const mandar = (amostras: Float32Array) =>
        bocaDoRazidi.pedaco({ id, indice: indice++, amostras, taxa });
      return { aoVivo: true, segundos: await dizer(pedido, modelo, mandar, TETO_DA_CONVERSA) };
    }
    const partes: Float32Array[] = [];
    const segundos = await dizer(pedido, modelo, (amostras) => partes.push(amostras));
    // With no stretch spoken there is nothing to encode, and the reply carries an empty list.
    const pacotes = partes.length > 0 ? await paraOpus(juntar(Float32Array, partes), modelo.taxa) : [];
    return { pacotes, segundos };
  }

  bocaDoRazidi.aoCalar((id) => caladas.add(id));
  bocaDoRazidi.aoPedido(async (pedido) => {
    const { id } = pedido;
    const inicio = performance.now();
    try {
      const falado = await falar(pedido);
      bocaDoRazidi.responder({ id, ...falado, ms: Math.round(performance.now() - inicio) });
    } catch (erro) {
      bocaDoRazidi.responder({ id, erro: mensagemDe(erro) });
    }
  });
  // Said last, when both listeners are in place, so that no request sent in answer to it is lost.
  bocaDoRazidi.pronta();
}

void abrir();
