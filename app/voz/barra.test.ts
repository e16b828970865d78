import { deepEqual, equal } from 'node:assert/strict';
import { test } from 'node:test';
import { DISCO_CHEIO } from '../base/arquivos.ts';
import { QUEDA } from '../base/baixar.ts';
import { mercadoDeProva } from '../produtos/catalogoDeProva.ts';
import { atenderOMicrofone, type Ouvido } from './barra.ts';
import { JS_DO_CATALOGO } from './caixa/leituras.ts';
import type { FalaParaAIA, RespostaDaIA } from './conversa/tipos.ts';
import type { TillProduct } from './tipos.ts';
import { criarVozNoPrograma } from './voz.ts';

/**
 * The length matters, since an empty recording is answered before ear or AI is asked. Eight zero
 * bytes become 'AAAAAAAAAAA=' in base64.
 */
const SOM = new Uint8Array(8);
/**
 * One turn of the event loop. Promise callbacks already queued run first, so a command gets as far
 * as it can without outside help.
 */
const respirar = () => new Promise(setImmediate);

const FEITA: RespostaDaIA = {
  fase: 'feito',
  ouvido: 'duas coxinhas',
  resposta: '',
};

/**
 * Null sends the handler on to its own ear and rules; a promise lets a test hold the AI's reply
 * back.
 */
type Passo = RespostaDaIA | null | Promise<RespostaDaIA | null>;

interface Loja {
  ouvido?: Partial<Ouvido>;
  /** Where the shop has a key: what the AI makes of what it hears. */
  conversar?: (fala: FalaParaAIA) => Passo;
  catalogo?: () => TillProduct[];
}

/** The recordings are heard in the order in which the test says what they hold. */
function montar({ ouvido, conversar, catalogo }: Loja = {}) {
  const idas: string[] = [];
  // Resolvers of the recordings still being heard, in the order in which the ear was asked.
  const esperando: ((dita: string | null) => void)[] = [];
  const dicas: string[] = [];
  const adiantadas: string[] = [];
  const microfone = atenderOMicrofone({
    voz: criarVozNoPrograma({
      programa: {
        trocar: (aba) => idas.push(aba),
        // Answers just the script that reads the catalogue; any other script, or a shop without
        // one, gets null.
        noCaixa: async (codigo) => (codigo === JS_DO_CATALOGO && catalogo?.()) || null,
        naVitrine: async () => null,
        abrirNaVitrine: () => {},
      },
      // Takes the name off the front only: 'Vuzevi, abre a vitrine' becomes 'abre a vitrine', and
      // a sentence without it keeps its words.
      semOChamado: (frase) => frase.replace(/^Vuzevi\W*/, '').trim(),
    }),
    ouvido: {
      pronto: () => true,
      preparar: async () => true,
      falha: () => null,
      ouvir: (_, dica) => {
        dicas.push(dica);
        return new Promise((ouvir) => esperando.push(ouvir));
      },
      ...ouvido,
    },
    conversa: conversar && { pronta: () => true, conversar: async (fala) => conversar(fala) },
    lerIA: () => ({ nomeDaIA: 'Vuzevi', generoDaIA: 'feminina', vozDaIA: 'eve', falaDaConversa: 'robo' }),
    aoJaVaiFalar: ({ pedido, paraLer }) => adiantadas.push(`${pedido}: ${paraLer}`),
    aoSom: () => {},
  });
  const comando = (exigeChamado = false, som = SOM, tipo = 'audio/webm;codecs=opus') =>
    microfone.comando(som, tipo, { exigeChamado, pedido: 7 });
  /** Whoever speaks; the answer comes once the ear has said what it heard. */
  const falar = async (exigeChamado = false) => {
    const resposta = comando(exigeChamado);
    await respirar();
    // The newest resolver belongs to this sentence, because the turn above let its command reach
    // the ear. If the ear was never asked, this does nothing.
    const ouvir = esperando.at(-1) ?? (() => {});
    // Wrapped in an object on purpose: an async function that returned the bare promise would wait
    // for the reply, which cannot come before the test calls ouvir.
    return { resposta, ouvir };
  };
  return { microfone, comando, falar, idas, dicas, adiantadas };
}

// The first of all: what has been learnt is opened once.
test('what a sentence is understood with is read while the ear listens, and again only for other prices', async () => {
  let produtos = mercadoDeProva(3000).map(({ id, nome, preco }) => ({
    ...{ id, nome, preco, estoque: 9, vendido_por_peso: false },
  }));
  // CPU time of this thread in microseconds, so idle waiting does not count.
  const trabalhou = (desde: NodeJS.CpuUsage) => process.threadCpuUsage(desde).user;
  let ouvindo = 0;
  const { comando } = montar({
    catalogo: () => produtos,
    ouvido: {
      async ouvir() {
        const comeco = process.threadCpuUsage();
        // Many turns leave room for the handler to prepare the catalogue meanwhile; that work then
        // falls within the time measured here.
        for (let vez = 0; vez < 2000; vez++) await respirar();
        ouvindo = trabalhou(comeco);
        return 'duas cocas e um arroz';
      },
    },
  });
  for (const [quando, mudar, leu] of [
    ['after the start', {}, true],
    ['one was sold', { estoque: 8 }, false],
    ['another price', { preco: 77 }, true],
  ] as const) {
    // A new array each round, though only the first product may differ, so a round passes without
    // a new reading only if contents are compared. Changes add up: the last round has both the
    // lower stock and the new price.
    produtos = produtos.map((um, i) => (i === 0 ? { ...um, ...mudar } : um));
    const comeco = process.threadCpuUsage();
    await comando();
    const entendendo = trabalhou(comeco) - ouvindo;
    // Reading shows as work done during listening. With 4000 µs while listening and 8000 µs
    // outside it, 4000 exceeds 2000 and counts as read.
    equal(ouvindo > entendendo / 4, leu, `${quando}: ${ouvindo} and then ${entendendo} µs`);
  }
});

test('a sentence that is heard is carried out and answered', async () => {
  const { falar, idas, dicas } = montar();
  const { resposta, ouvir } = await falar();
  ouvir('Abre o WhatsApp.');
  deepEqual(await resposta, {
    fase: 'feito',
    silencio: false,
    ouvido: 'Abre o WhatsApp.',
    resposta: 'Abrindo WhatsApp.',
    paraLer: 'Abrindo WhatsApp.',
    genero: 'feminina',
  });
  deepEqual(idas, ['whatsapp']);
  equal(dicas[0]?.startsWith('Vuzevi Dashboard, Vitrine'), true);
});

test('two sentences in a row do not cross, and a customer talking stops neither', async () => {
  const { falar, idas, microfone } = montar();
  const primeira = await falar(true);
  const freguesa = await falar(true);
  // Without the name this ends as ignored before it is accepted, so the first sentence stays
  // alive.
  freguesa.ouvir('abre o encarte');
  equal((await freguesa.resposta).fase, 'ignorada');
  const segunda = await falar(true);
  segunda.ouvir('Vuzevi, abre a vitrine');
  equal((await segunda.resposta).resposta, 'Abrindo Vitrine.');
  // Heard last although spoken first. The second was accepted meanwhile, so even with the name it
  // opens nothing.
  primeira.ouvir('Vuzevi, abre o WhatsApp');
  equal((await primeira.resposta).fase, 'cancelada');

  const terceira = await falar();
  microfone.cancelar();
  terceira.ouvir('abre o início');
  equal((await terceira.resposta).fase, 'cancelada');
  deepEqual(idas, ['vitrine']);
});

test('what was not heard changes nothing, and is said unless the microphone is always open', async () => {
  const { falar, comando } = montar();
  for (const [exigeChamado, resposta] of [
    [false, 'Não consegui ouvir. Fale de novo, perto do microfone.'],
    [true, ''],
  ] as const) {
    const fala = await falar(exigeChamado);
    fala.ouvir(null);
    equal((await fala.resposta).resposta, resposta);
  }
  equal((await comando(false, new Uint8Array())).fase, 'vazio');
  const quebrado = montar({ ouvido: { ouvir: () => Promise.reject(new Error('sem memória')) } });
  equal((await quebrado.comando()).paraLer, 'Não consegui ouvir agora.');
  // The error keeps its written text, but with the microphone always open any outcome other than
  // 'feito' is left unspoken.
  const sempre = await quebrado.comando(true);
  deepEqual([sempre.resposta, sempre.paraLer], ['Não consegui ouvir agora.', ''], 'written, not spoken');
});

test('an ear whose files are missing says whether they are on their way, or when they are tried again', async () => {
  const dizer = async (falha: ReturnType<Ouvido['falha']>, preparar: Ouvido['preparar']) => {
    const { comando } = montar({ ouvido: { pronto: () => false, falha: () => falha, preparar } });
    return (await comando()).resposta;
  };
  // A rejected preparation counts as not ready, and with no failure on record the reply is that
  // the files are on their way.
  equal(
    await dizer(null, () => Promise.reject(new Error('still looking'))),
    'Estou preparando o ouvido pela primeira vez (276 MB). Tente de novo em alguns minutos.',
  );
  // Minutes are rounded up, 27.2 to 28, so nobody is sent back too early.
  equal(
    await dizer({ motivo: QUEDA, espera: 27.2 * 60_000 }, async () => false),
    'Não consegui baixar o ouvido. Confira a internet e tente de novo em 28 minutos.',
  );
  equal(
    await dizer({ motivo: DISCO_CHEIO, espera: 60_000 }, async () => false),
    'Não consegui baixar o ouvido: o disco deste computador está cheio. Libere espaço e tente de novo em 1 minuto.',
  );
});

test('the AI speaks while it acts, and afterwards only what is new', async () => {
  for (const [resposta, continuaAdiantada, resto] of [
    ['Coloquei 2 coxinhas. Deu R$ 12,00.', true, 'Deu 12 reais.'],
    ['Coloquei 2 coxinhas.', true, ''],
    ['O caixa está fechado.', false, ''],
  ] as const) {
    const { comando, adiantadas } = montar({
      conversar({ audio, aceita, jaPodeFalar }) {
        // A mismatch here is caught by the command and turned into an error reply; it surfaces
        // below as a missing early answer.
        deepEqual(audio, { base64: 'AAAAAAAAAAA=', mime: 'audio/webm' });
        // On this path the AI's side has to accept the sentence itself; the handler does so only
        // under its own rules.
        aceita();
        jaPodeFalar?.('Coloquei 2 coxinhas.');
        return { ...FEITA, resposta, jaFalado: 'Coloquei 2 coxinhas.' };
      },
    });
    const dita = await comando();
    deepEqual(adiantadas, ['7: Coloquei 2 coxinhas.']);
    // The rest is what follows the early words, if the reply begins with them: ' Deu R$ 12,00.' is
    // read as 'Deu 12 reais.'. A reply that begins otherwise has no rest.
    deepEqual([dita.conversa, dita.continuaAdiantada, dita.resto], [true, continuaAdiantada, resto]);
  }
});

test('without an answer of the AI the ear and the rules go on; a sentence that was called off says nothing early', async () => {
  const { falar } = montar({ conversar: () => null });
  const { resposta, ouvir } = await falar();
  ouvir('abre o encarte');
  deepEqual([(await resposta).resposta, (await resposta).conversa], ['Abrindo Encarte.', undefined]);

  const pensando = Promise.withResolvers<void>();
  const { comando, microfone, adiantadas } = montar({
    async conversar({ jaPodeFalar }) {
      await pensando.promise;
      jaPodeFalar?.('Abri o caixa.');
      return { ...FEITA, resposta: 'Abri o caixa.' };
    },
  });
  const dita = comando();
  // Called off while the AI is still thinking: its early words are then dropped, and its finished
  // reply gives way to a silent one.
  microfone.cancelar();
  pensando.resolve();
  deepEqual([(await dita).fase, (await dita).silencio, adiantadas], ['cancelada', true, []]);
});

test('the ear is not kept busy with a sentence that was called off while the AI was out of reach', async () => {
  const rede = Promise.withResolvers<null>();
  const { comando, microfone, dicas } = montar({ conversar: () => rede.promise });
  const dita = comando();
  microfone.cancelar();
  rede.resolve(null);
  await respirar();
  // Looked at before the reply is awaited, because an ear that had been asked would never settle
  // here.
  deepEqual(dicas, []);
  equal((await dita).fase, 'cancelada');
});

test('the AI is told what kind of sound it gets', async () => {
  for (const [tipo, recipiente] of [
    ['audio/ogg; codecs=opus', 'audio/ogg'],
    ['video/mp4', 'audio/webm'],
    ['audio/webm;codecs="opus"', 'audio/webm'],
    ['', 'audio/webm'],
  ] as const) {
    const ouvidos: (string | undefined)[] = [];
    const { comando } = montar({
      conversar({ audio }) {
        ouvidos.push(audio?.mime);
        // Any answer but null ends the command, so the ear, which nobody would settle, is not
        // asked.
        return { fase: 'naoOuvi', ouvido: '' };
      },
    });
    await comando(false, SOM, tipo);
    deepEqual(ouvidos, [recipiente]);
  }
});
