/*
 * Runs the speaking page in a real Chromium and reads back as text what it says. `abrirPagina`
 * bundles the page's script, answers its requests from memory and disk, and puts window events in
 * place of the bridge. `pedir` then sends one request and gathers the pieces and the reply, and
 * `lerTons` turns the samples into words. Both tests share one page and therefore one loaded
 * model, and each request is awaited before the next is sent.
 */
import { deepEqual, equal, ok } from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { after, test } from 'node:test';
import { build } from 'esbuild';
import { chromium } from 'playwright-core';
import { acharChromium } from '../../../ferramentas/chromium.ts';
import { arquivosDaBoca } from '../../../simulacao/fala/modeloDaBoca.ts';
import { lerTons } from '../../../simulacao/fala/tons.ts';
import { montarOgg } from '../../base/oggOpus.ts';
import type { SynthesisPiece } from './contrato.ts';

const PASTA = import.meta.dirname;
const RUNTIME = join(PASTA, '..', '..', '..', 'node_modules', 'onnxruntime-da-boca', 'dist');
const TIPOS: Readonly<Record<string, string>> = {
  html: 'text/html',
  js: 'text/javascript',
  mjs: 'text/javascript',
  wasm: 'application/wasm',
};
const TAXA = 24_000;
const PEDIDO = {
  threads: 2,
  partes: Object.keys(arquivosDaBoca()).filter((nome) => nome.startsWith('principal.')),
  voz: { arquivo: 'vozes/vera.f16', posicoes: 137, temperatura: 0.1 },
};

interface Resposta {
  aquecida?: true;
  pacotes?: Uint8Array[];
  segundos?: number;
  erro?: string;
}

/** The page in a browser, served as the program does, and the other end of its bridge. */
async function abrirPagina() {
  const { outputFiles } = await build({
    entryPoints: [join(PASTA, 'fala.ts')],
    bundle: true,
    format: 'iife',
    write: false,
  });
  // The runtime's files are known by their "ort" prefix, and other names are looked up among the
  // model's files. Undefined becomes a 404, which the page reports as a missing file.
  const ler = (nome: string): Uint8Array | undefined => {
    if (nome === 'fala.js') return outputFiles[0]?.contents;
    if (nome === 'fala.html') return readFileSync(join(PASTA, nome));
    return nome.startsWith('ort') ? readFileSync(join(RUNTIME, nome)) : arquivosDaBoca()[nome];
  };
  const navegador = await chromium.launch({ executablePath: acharChromium() });
  const pagina = await navegador.newPage();
  // Every request of the page is answered here, so the host in the address need not exist.
  await pagina.route('**', (rota) => {
    const nome = new URL(rota.request().url()).pathname.replace(/^\/(arquivos\/)?/, '');
    const corpo = ler(nome);
    // The two cross-origin headers make the page isolated, without which it has no shared memory
    // and `carregar` falls back to one thread. The count of workers below would then fail.
    return rota.fulfill({
      status: corpo ? 200 : 404,
      body: Buffer.from(corpo ?? ''),
      headers: {
        'content-type': TIPOS[nome.split('.').at(-1) ?? ''] ?? 'application/octet-stream',
        'cross-origin-opener-policy': 'same-origin',
        'cross-origin-embedder-policy': 'require-corp',
      },
    });
  });
  // This runs before the page's own script, which needs the bridge as soon as it starts. The title
  // set by `pronta` is what `waitForFunction` waits for.
  await pagina.addInitScript(() => {
    const dizer = (nome: string) => (detail: unknown) => dispatchEvent(new CustomEvent(nome, { detail }));
    const ouvir = (nome: string) => (receptor: (dados: unknown) => void) =>
      addEventListener(nome, (evento) => receptor((evento as CustomEvent).detail));
    Object.assign(globalThis, {
      bocaDoRazidi: {
        pronta: () => Object.assign(document, { title: 'pronta' }),
        responder: dizer('resposta'),
        pedaco: dizer('pedaco'),
        aoPedido: ouvir('pedido'),
        aoCalar: ouvir('calar'),
      },
    });
  });
  await pagina.goto('https://boca.teste/fala.html');
  await pagina.waitForFunction(() => document.title === 'pronta');
  let id = 0;

  return {
    pagina,
    /** All that it says to a request. `calar` silences it at its first piece, or before. */
    pedir: (pedido: object, calar?: 'antes' | 'no primeiro') =>
      pagina.evaluate(
        async ({ pedido, calar }) => {
          // Defined again because this function is carried over into the page as text and sees
          // nothing of the test's scope.
          const dizer = (nome: string, detail: unknown) => dispatchEvent(new CustomEvent(nome, { detail }));
          const pedacos: { indice: number; amostras: number[] }[] = [];
          const aoPedaco = (evento: Event) => {
            const { indice, amostras } = (evento as CustomEvent<SynthesisPiece>).detail;
            // Copied into a plain array, to be carried back out of the page as an ordinary list of
            // numbers.
            pedacos.push({ indice, amostras: [...amostras] });
            // The order is on its way while the page works on.
            if (calar) setTimeout(dizer, 0, 'calar', pedido.id);
          };
          addEventListener('pedaco', aoPedaco);
          // The reply is not matched by its number: the first one to come is taken, so two
          // requests must not overlap.
          const resposta = await new Promise<Resposta>((chegou) => {
            addEventListener('resposta', (evento) => chegou((evento as CustomEvent).detail), { once: true });
            // Events are delivered at once: the page takes the request and runs to its first wait,
            // and a "calar" sent right after is noted before any speech is made.
            dizer('pedido', pedido);
            if (calar === 'antes') dizer('calar', pedido.id);
          });
          removeEventListener('pedaco', aoPedaco);
          const { pacotes = [], ...resto } = resposta;
          return { ...resto, pedacos, pacotes: pacotes.map((pacote) => [...pacote]) };
        },
        { pedido: { id: ++id, ...PEDIDO, ...pedido }, calar },
      ),
  };
}

const dito = ({ amostras }: { amostras: number[] }) => lerTons(Float32Array.from(amostras), TAXA);

const { pedir, pagina } = await abrirPagina();
after(() => pagina.context().browser()?.close());

test('the page speaks in stretches, each sent as soon as it is made, until it is silenced', async () => {
  equal((await pedir({ aquecer: true })).aquecida, true);
  // The page's own thread counts as one of the two, which leaves one worker.
  equal(pagina.workers().length, PEDIDO.threads - 1);
  const fala = await pedir({ aoVivo: true, texto: 'Coloquei 2 COXINHAS, 1 água: mais alguma coisa?' });
  deepEqual(
    fala.pedacos.map(({ indice }) => indice),
    [0, 1, 2],
  );
  deepEqual(fala.pedacos.map(dito), [' Coloquei duas coxinhas.', ' Uma água.', ' Mais alguma coisa?']);
  // The seconds told must agree with the samples sent: 48,000 of them at 24,000 a second would be
  // 2.00.
  equal(
    fala.segundos?.toFixed(2),
    (fala.pedacos.flatMap(({ amostras }) => amostras).length / TAXA).toFixed(2),
  );

  const longa = { aoVivo: true, texto: 'Um. Dois mais dois. Três mais três.' };
  // The order arrives after the first piece and is noticed at the page's next pause, so the second
  // stretch is given up unheard.
  deepEqual((await pedir(longa, 'no primeiro')).pedacos.map(dito), [' Um.']);
  // Even a request silenced beforehand gets a normal reply, with no pieces and 0 seconds, so
  // whoever waits for it is released.
  const muda = await pedir(longa, 'antes');
  deepEqual([muda.pedacos, muda.segundos], [[], 0]);
});

test('a voice message is Opus that a player understands, and each failure is told', async () => {
  // One place more than the 137 the file holds, so the length of its values no longer fits.
  const voz = { ...PEDIDO.voz, posicoes: 138 };
  equal((await pedir({ texto: 'Oi', voz })).erro, 'a voz escolhida não confere com o modelo');
  equal(
    (await pedir({ texto: 'Oi', voz: { ...voz, arquivo: 'vozes/x.f16' } })).erro,
    'faltou o arquivo vozes/x.f16',
  );

  // Text with nothing to say is no failure: the reply has no packets and lasts 0 seconds.
  const nada = await pedir({ texto: '👍' });
  deepEqual([nada.pacotes, nada.segundos], [[], 0]);
  const nota = await pedir({ texto: 'O total ficou R$ 12,50.' });
  // The packets come bare, and the browser's decoder needs them in an Ogg container.
  const ogg = montarOgg(nota.pacotes.map((pacote) => Uint8Array.from(pacote)));
  const ouvido = await pagina.evaluate(
    async ({ bytes, taxa }) => {
      const arquivo = Uint8Array.from(bytes).buffer;
      // Decoding resamples to the rate of the context, so `lerTons` gets the 24,000 samples a
      // second it is told of.
      const som = await new OfflineAudioContext(1, 1, taxa).decodeAudioData(arquivo);
      return [...som.getChannelData(0)];
    },
    { bytes: [...ogg], taxa: TAXA },
  );
  equal(dito({ amostras: ouvido }), ' O total ficou doze reais e cinquenta centavos.');
  // Opus comes in whole packets of 20 ms, so the length may differ a little: 0.05 s is 1,200
  // samples.
  ok(Math.abs(ouvido.length / TAXA - Number(nota.segundos)) < 0.05);
});
