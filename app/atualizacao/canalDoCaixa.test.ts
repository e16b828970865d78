/*
 * Checks that a till opens with the right package: the one on trial, that of every shop, or the
 * one from before. Some tests start the whole program against a simulated shop, others call the
 * channel from `criarCanalDoCaixa` directly. They share one `fabricante`, whose publications and
 * recorded visits carry over from test to test, so each test publishes what it needs, mostly with
 * times it chooses. The folders and marks left on disk then show what was put in place.
 */
import assert from 'node:assert/strict';
import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { enderecosDoCobrador } from '../base/fabricante.ts';
import { abrirLoja } from '../pdv/processo/lojaDeProva.ts';
import { criarCanalDoCaixa } from './canalDoCaixa.ts';
import { abrirCobrador } from './cobrador.ts';
import { etiquetaDoBuild, pastaDoRuntime } from './pastasDoCaixa.ts';

const HORA = 3_600_000;
const { fabricante, abrirPrograma } = await abrirLoja();

/**
 * Each channel gets a new data folder, so the notes on bad packages do not pass from one test to
 * the next. The wave is left out: `emTeste` decides directly whether the shop is on trial.
 */
function abrirCanal({ runtime = pastaDoRuntime(), emTeste = true, buscar = fetch } = {}) {
  const dirDados = mkdtempSync(join(tmpdir(), 'dados-'));
  return criarCanalDoCaixa({
    canal: { lerAOnda: async () => {}, recebeOTeste: () => emTeste },
    cobrador: abrirCobrador(enderecosDoCobrador(fabricante.enderecos), buscar),
    dirDados,
    log: () => {},
    runtime,
  });
}

/** Which program the point of sale's loader has run last. */
const rodou = () => {
  const ultima = readdirSync(pastaDoRuntime())
    .filter((nome) => existsSync(join(pastaDoRuntime(), nome, '.ok')))
    .sort()
    .at(-1);
  return readFileSync(join(pastaDoRuntime(), ultima ?? '', 'nuvrapdv', 'main.py'), 'utf8');
};
const baixados = () =>
  fabricante.visitas.filter(({ caminho }) => /-(teste|anterior)\.zip$/.test(caminho)).length;

test('a shop on trial opens with the package on trial, and with the one of every shop when that is bad', async () => {
  const programa = abrirPrograma(abrirCanal());
  await programa.instalar();
  // `semearTeste` refuses a trial package that is not strictly newer than that of every shop; an
  // hour ahead makes sure that it is.
  const quando = Date.now() + HORA;
  fabricante.publicarPacote('teste', { quando });
  // The first start downloads the package and puts it in place; the second finds its mark there,
  // so the count stays at 1.
  for (let vez = 0; vez < 2; vez++) {
    assert.equal((await programa.arrancar()).ok, true);
    assert.ok(rodou().includes(new Date(quando).toISOString()));
    assert.equal(baixados(), 1);
    await programa.encerrar();
  }

  fabricante.publicarPacote('teste', { sobe: false, quando: quando + HORA });
  // The first start fetches it, sees it fail, notes its time in the data folder and deletes it.
  // The second reads that note and does not download, so the count goes from 1 to 2 and stays.
  for (let vez = 0; vez < 2; vez++) {
    assert.equal((await programa.arrancar()).ok, true);
    assert.ok(rodou().includes('SOBE = True'));
    assert.equal(baixados(), 2, 'a bad one is not fetched again');
    await programa.encerrar();
  }
});

test('every shop has a till on the day of a bad package, and the next package is everybody’s again', async () => {
  const canal = abrirCanal({ emTeste: false });
  const programa = abrirPrograma(canal);
  await programa.instalar();
  fabricante.publicarPacote('todos', { sobe: false });
  for (let vez = 0; vez < 2; vez++) {
    assert.equal((await programa.arrancar()).ok, true);
    assert.ok(rodou().includes('SOBE = True'));
    assert.equal(canal.pacoteDaqui()?.anterior, true);
    await programa.encerrar();
  }
  // A later time gives another folder name, so neither the old package nor its mark is in the way.
  const quando = Date.now() + HORA;
  fabricante.publicarPacote('todos', { quando });
  assert.equal((await programa.arrancar()).ok, true);
  assert.ok(rodou().includes(new Date(quando).toISOString()));
  const build = etiquetaDoBuild(new Date(quando).toISOString());
  assert.deepEqual(canal.pacoteDaqui(), { build, anterior: false });
  await programa.encerrar();
});

/** The loader's folders with every shop's package in them, as it is published. */
function pastasDoCaixa() {
  const quando = Date.now() - 2 * HORA;
  // Three hours ago, then two: the first is left as the package from before, the second is that of
  // every shop.
  for (const um of [quando - HORA, quando]) fabricante.publicarPacote('todos', { quando: um });
  const runtime = mkdtempSync(join(tmpdir(), 'runtime-'));
  const deTodos = join(runtime, etiquetaDoBuild(new Date(quando).toISOString()));
  mkdirSync(join(deTodos, 'nuvrapdv'), { recursive: true });
  for (const nome of ['.ok', join('nuvrapdv', 'main.py')]) writeFileSync(join(deTodos, nome), 'de todos');
  return { runtime, deTodos };
}

/** Answers what the storage has, but for the routes that are named here. */
const comOutraResposta =
  (rotas: RegExp, responder: (resposta: Response) => Response | Promise<Response>): typeof fetch =>
  async (endereco, opcoes) => {
    const resposta = await fetch(endereco, opcoes);
    return rotas.test(String(endereco)) ? responder(resposta) : resposta;
  };

// The rows fail at different depths. `PK…` is 5 bytes and fails on the size; the false `sha256`
// passes the size and fails on the sum; `tamanho: null` switches the size check off, so the HTML
// is refused when the package is opened. With `aindaPode` false, the package is unpacked and
// checked, then dropped just before the swap.
for (const [caso, motivo, { aindaPode = true, ...opcoes }] of [
  ['is for others', 'nao-e-conta-de-teste', { emTeste: false }],
  [
    'was cut off',
    'pacote-de-teste-incompleto',
    { buscar: comOutraResposta(/teste\.zip/, () => new Response('PK…')) },
  ],
  [
    'is another one',
    'pacote-de-teste-torto: não bate com o publicado',
    {
      buscar: comOutraResposta(/teste-info/, async (resposta) =>
        Response.json({ ...(await resposta.json()), sha256: 'a1'.repeat(32) }),
      ),
    },
  ],
  [
    'is no package of the point of sale',
    /^pacote-de-teste-torto: /,
    {
      buscar: comOutraResposta(/teste/, async (resposta) =>
        resposta.headers.get('content-type') === 'application/zip'
          ? new Response('<html>'.repeat(9))
          : Response.json({ ...(await resposta.json()), tamanho: null }),
      ),
    },
  ],
  ['comes after the till has gone on', 'tarde-demais', { aindaPode: false }],
  [
    'cannot be asked for',
    'canal-indisponivel: sem internet',
    { buscar: () => Promise.reject(new Error('sem internet')) },
  ],
] as const) {
  test(`a package on trial that ${caso} changes nothing`, async () => {
    const { runtime, deTodos } = pastasDoCaixa();
    fabricante.publicarPacote('teste');
    const resultado = await abrirCanal({ runtime, ...opcoes }).antesDeArrancar(() => aindaPode);
    assert.equal(resultado.semeou, false);
    if (typeof motivo === 'string') assert.equal(resultado.motivo, motivo);
    else assert.match(resultado.motivo, motivo);
    // One folder means that the `-novo` and `-velho` ones beside it are gone too.
    assert.deepEqual(readdirSync(runtime).length, 1);
    assert.equal(readFileSync(join(deTodos, 'nuvrapdv', 'main.py'), 'utf8'), 'de todos');
  });
}

test('the package from before replaces only one that never came up here', async () => {
  const { runtime, deTodos } = pastasDoCaixa();
  const canal = abrirCanal({ runtime });
  const ok = join(deTodos, '.ok');
  const ontem = new Date(Date.now() - 25 * HORA);
  // An `.ok` that is 25 hours old counts as proof that the package came up, even without
  // `.ja-subiu`.
  utimesSync(ok, ontem, ontem);
  const JA_SUBIU = 'o-pacote-de-todos-ja-subiu-aqui';
  assert.equal((await canal.aoNaoSubirComTodos()).motivo, JA_SUBIU);
  utimesSync(ok, new Date(), new Date());
  canal.aoSubir();
  assert.equal((await canal.aoNaoSubirComTodos()).motivo, JA_SUBIU);
  // Throws when the file is missing, so it also proves that `aoSubir` had written the mark.
  rmSync(join(deTodos, '.ja-subiu'));
  const anterior = await canal.aoNaoSubirComTodos();
  assert.equal(anterior.motivo, 'anterior-no-lugar');
  const deNovo = await canal.aoNaoSubirComTodos();
  assert.deepEqual([deNovo.motivo, deNovo.pasta], ['ja-esta-no-anterior', deTodos]);
  await canal.aoNaoSubirComOAnterior(deNovo);
  assert.deepEqual(readdirSync(runtime), []);
});

test('only a shop on trial is asked to restart its till for a package on trial', async () => {
  const quando = Date.now() + HORA;
  fabricante.publicarPacote('teste', { quando });
  // The later of the two times is told; that of every shop's package lies two hours back, from
  // `pastasDoCaixa`.
  assert.equal(await abrirCanal().quandoFoiPublicado(), quando);
  assert.equal(await abrirCanal({ emTeste: false }).quandoFoiPublicado(), 0);
});
