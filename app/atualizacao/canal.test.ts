/*
 * Checks which release a shop is offered, from the comparing of version numbers up to whole
 * channels that read a maker's storage. The first tests call the helpers for versions, waves and
 * addresses directly. The later ones build channels through `criarCanal`, with answers from a
 * table in memory or from the simulated maker that `ligarFabricante` starts. A channel remembers
 * the last wave percentage it could read, so the steps inside the wave tests depend on their
 * order.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { ligarFabricante } from '../../simulacao/fabricante/fabricante.ts';
import { criarCanal } from './canal.ts';
import { naOnda, urlDaOnda, urlDoPonteiroDeTeste } from './onda.ts';
import { comoAtualizar } from './ponteiro.ts';
import { compararVersoes } from './versoes.ts';

const RAZIDI = 'https://armazem.example/razidi';
/**
 * A tenth of 5000 is 500 shops, enough for the share that a wave takes to lie near its percentage.
 */
const lojas = Array.from({ length: 5000 }, (_, i) => `loja${i}@exemplo.example`);

test('versions are compared by their numbers', () => {
  for (const [uma, outra, sinal] of [
    ['1.10.0', '1.9.0', 1],
    ['2.0.0', '1.99.99', 1],
    ['1.2', '1.2.0', 0],
    ['1.2.3-beta', '1.2.3', 0],
    ['v2.0.0', '1.229.0', -1],
    [null, '0.0.1', -1],
  ] as const) {
    // Only the sign counts, not the size of the difference. Parts compare as numbers, so 10 beats
    // 9, and a missing last part counts as 0. A leading `v` makes 2.0.0 rank below 1.229.0.
    assert.equal(Math.sign(compararVersoes(uma, outra)), sinal, `${uma} ${outra}`);
  }
});

test('only another Electron needs the full installer', () => {
  const tudo = {
    versao: '2.0.0',
    url: 'a',
    sha256: 'b',
    electron: '33.2.1',
    instalador: 'c',
    sha256_instalador: 'd',
  };
  for (const [mudado, motor, como] of [
    [{}, '33.2.1', 'carga'],
    [{}, '31.0.0', 'instalador'],
    [{ electron: '' }, '31.0.0', 'carga'],
    [{ sha256_instalador: '' }, '31.0.0', 'nada'],
    [{ sha256: '' }, '33.2.1', 'nada'],
  ] as const) {
    // The row's fields overwrite those of the complete manifest. When no Electron is named, the
    // package alone will do; when the installer is needed but has no checksum, the package does
    // not stand in for it.
    assert.equal(comoAtualizar({ ...tudo, ...mudado }, motor), como);
  }
});

test('a wave takes the same shops each time, and keeps them when it grows', () => {
  // Pins the place of one e-mail: `abc` stays out at 17 percent and is in at 18. Another way of
  // computing it would move shops in and out of a running wave.
  assert.deepEqual([naOnda('abc', 17), naOnda('abc', 18)], [false, true]);
  const [pequena, grande] = [10, 50].map((percentual) => lojas.filter((email) => naOnda(email, percentual)));
  assert.ok(pequena && grande && pequena.length > 400 && pequena.length < 600, String(pequena?.length));
  assert.ok(pequena.every((email) => grande.includes(email)));
  // Without an e-mail a shop is in no wave, not even one of 100 percent.
  assert.deepEqual([naOnda('', 100), lojas.some((email) => naOnda(email, 0))], [false, false]);
});

test('the files of the test channel lie beside the pointer', () => {
  assert.equal(urlDoPonteiroDeTeste(`${RAZIDI}/versao.json?t=1`), `${RAZIDI}/versao-teste.json?t=1`);
  // The query is dropped here but kept for the test pointer, because `lerAOnda` appends its own
  // `?t=` to this address.
  assert.equal(urlDaOnda(`${RAZIDI}/versao.json?t=1`), `${RAZIDI}/onda.json`);
  // An empty address makes `lerAOnda` return before it asks, so the wave stays at 0.
  for (const outro of ['', `${RAZIDI}/versao.json.zip`, `${RAZIDI}/outra.json`])
    assert.equal(urlDaOnda(outro), '');
});

/** The maker's storage by file name; what is not there is answered with 404, and a function as it likes. */
function abrir(email: string, arquivos: Record<string, unknown>) {
  const pedidos: string[] = [];
  const canal = criarCanal({
    conta: { estado: () => ({ logado: false, ultimo_email: email }) },
    contasDeTeste: ['teste@exemplo.example'],
    ponteiro: `${RAZIDI}/versao.json`,
    buscar: async (endereco) => {
      const nome = /[\w-]+\.json/.exec(String(endereco))?.[0] ?? '';
      pedidos.push(nome);
      const arquivo = arquivos[nome];
      // Called anew for each request, since the body of a `Response` can be read just once.
      if (typeof arquivo === 'function') return arquivo();
      return arquivo === undefined ? new Response('', { status: 404 }) : Response.json(arquivo);
    },
  });
  return { canal, pedidos };
}

test('a test account is known by its whole e-mail, also while it is signed out', () => {
  assert.ok(abrir(' Teste@Exemplo.example ', {}).canal.ehContaDeTeste());
  for (const outro of ['', 'xteste@exemplo.example', 'teste@exemplo.example.br', 'exemplo.example']) {
    assert.ok(!abrir(outro, {}).canal.ehContaDeTeste(), outro);
  }
});

test('the test accounts follow the test channel for as long as it is ahead', async () => {
  for (const [paraTodos, deTeste, versao] of [
    [{ versao: '1.9.0' }, { versao: '1.10.0' }, '1.10.0'],
    [{ versao: '1.10.0' }, { versao: '1.10.0' }, '1.10.0'],
    [{ versao: '1.9.0' }, undefined, '1.9.0'],
    [{ versao: '1.9.0' }, { sem: 'versão' }, '1.9.0'],
    [() => new Response('<html>Acesso à rede</html>'), { versao: '1.10.0' }, '1.10.0'],
    [() => new Response('<html>Acesso à rede</html>'), undefined, undefined],
  ]) {
    // There is no `onda.json` here: the wave stays at 0, and the account gets the test channel by
    // its e-mail alone.
    const { canal } = abrir(' Teste@Exemplo.example ', {
      'versao.json': paraTodos,
      'versao-teste.json': deTeste,
    });
    assert.equal((await canal.lerPublicado()).publicado?.versao, versao);
  }
});

test('an ordinary shop gets the test channel while the wave holds it', async () => {
  const daOnda = lojas.find((email) => naOnda(email, 10)) ?? '';
  const arquivos: Record<string, unknown> = {
    'versao.json': { versao: '1.9.0' },
    'versao-teste.json': { versao: '1.10.0' },
  };
  const { canal, pedidos } = abrir(daOnda, arquivos);
  const agora = async (onda: unknown) => {
    arquivos['onda.json'] = onda;
    return (await canal.lerPublicado()).publicado?.versao;
  };
  assert.equal(await agora(undefined), '1.9.0');
  assert.ok(!pedidos.includes('versao-teste.json'));
  assert.equal(await agora({ percentual: 10 }), '1.10.0');
  // What cannot be read changes nothing; what says something else does.
  assert.equal(await agora(() => Promise.reject(new Error('sem internet'))), '1.10.0');
  // `json()` throws before `onda` is assigned, so the 10 from the earlier answer holds.
  assert.equal(await agora(() => new Response('<html>')), '1.10.0');
  // This answer is readable JSON, so it replaces the 10, and a percentage that is no number takes
  // the shop out.
  assert.equal(await agora({ percentual: 'dez' }), '1.9.0');
  assert.equal(canal.ehContaDeTeste(), false);
});

test('the maker publishes to the test accounts, then to some shops, then to all', async (t) => {
  const fabricante = await ligarFabricante();
  t.after(fabricante.desligar);
  const publicar = (versao: string, para: 'todos' | 'teste') => {
    const pasta = mkdtempSync(join(tmpdir(), 'pacotes-'));
    const url = new URL(`razidi-${versao}.zip`, fabricante.urlDaVersao).href;
    writeFileSync(join(pasta, 'versao.json'), JSON.stringify({ versao, url }));
    fabricante.publicarVersao(pasta, para);
  };
  const dentro = lojas.find((email) => naOnda(email, 10)) ?? '';
  // Out even at 99 percent, so the wave of 10 below cannot reach it.
  const fora = lojas.find((email) => !naOnda(email, 99)) ?? '';
  const canais = ['teste@exemplo.example', dentro, fora].map((ultimo_email) =>
    criarCanal({
      conta: { estado: () => ({ logado: false, ultimo_email }) },
      contasDeTeste: ['teste@exemplo.example'],
      ponteiro: fabricante.urlDaVersao,
    }),
  );
  const versoes = () =>
    Promise.all(canais.map(async (canal) => (await canal.lerPublicado()).publicado?.versao));

  publicar('1.0.0', 'todos');
  publicar('1.1.0', 'teste');
  assert.deepEqual(await versoes(), ['1.1.0', '1.0.0', '1.0.0']);
  fabricante.definirOnda(10);
  assert.deepEqual(await versoes(), ['1.1.0', '1.1.0', '1.0.0']);
  publicar('1.1.0', 'todos');
  assert.deepEqual(await versoes(), ['1.1.0', '1.1.0', '1.1.0']);
});
