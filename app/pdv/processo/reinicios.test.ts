/*
 * Puts the till's restart rules through their cases with a real HTTP server as the till's screen,
 * a simulated maker, and a keeper that only notes what it was told. The tests open a program with
 * abrirPrograma, call its methods and compare the verdicts, and mostly also `feitos`, which holds
 * the keeper's orders and the page reload in the order they came. The till's server takes the
 * fixed PORTA_PDV, so the tests must run one after another, and those that open no server count on
 * that port being closed.
 */
import assert from 'node:assert/strict';
import { mkdirSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { join } from 'node:path';
import { after, afterEach, type TestContext, test } from 'node:test';
import { ligarFabricante } from '../../../simulacao/fabricante/fabricante.ts';
import { ligarWindows } from '../../../simulacao/windows/ligar.ts';
import { enderecosDoCobrador } from '../../base/fabricante.ts';
import { PORTA_PDV } from '../ligacao.ts';
import type { PacoteDaqui } from './canal.ts';
import type { PdvRestartAnswer } from './cuidador.ts';
import { criarReinicios } from './reinicios.ts';

ligarWindows();
/** It publishes a package as it opens. */
const fabricante = await ligarFabricante();
after(() => fabricante.desligar());
// The first test ends with the maker still in the state 'fora'; without this the next one would
// begin in it.
afterEach(() => fabricante.ficar('normal'));

/** The till's server; its screen says of itself what comes next in the list, and the last word for good. */
async function abrirCaixa(t: TestContext, ...ocioso: (boolean | string)[]): Promise<void> {
  const servidor = createServer((_, resposta) => {
    // With (true, false, 'sim') the answers are true, then false, then 'sim' to every further
    // question, as the last item is not taken off.
    resposta.end(JSON.stringify({ ocioso: ocioso.length > 1 ? ocioso.shift() : ocioso[0] }));
  });
  await new Promise<void>((pronto) => servidor.listen(PORTA_PDV, '127.0.0.1', pronto));
  // fetch may keep a connection open for reuse; it is cut here so that no later test reaches this
  // server through it.
  t.after(() => servidor.close().closeAllConnections());
}

/** A program whose till was started an hour before all else. */
function abrirPrograma(
  reiniciar = async (_porOrdem: boolean): Promise<PdvRestartAnswer> => ({ ok: true }),
  temFilho = true,
  emCurso: Promise<{ ok: true }> | null = null,
  pacotes: (PacoteDaqui | null)[] = [],
) {
  const feitos: string[] = [];
  const programa = criarReinicios({
    cuidador: {
      // It stays an hour back even after a restart, so in the next check only the remembered
      // publication time can tell that the package was taken.
      arrancadoEm: () => Date.now() - 3_600_000,
      temFilho: () => temFilho,
      // With the port reported closed, pegarAVersaoNova chooses between restart and start by
      // temFilho alone.
      estado: async () => ({ portaAberta: false, intruso: null, exeExiste: true, emVoo: false }),
      emCurso: () => emCurso,
      async arrancar() {
        feitos.push('arrancou');
        return { ok: true };
      },
      reiniciarParaPegarAVersaoNova({ porOrdemDoLojista = false } = {}) {
        feitos.push(porOrdemDoLojista ? 'reiniciou por ordem' : 'reiniciou');
        return reiniciar(porOrdemDoLojista);
      },
    },
    cobradores: enderecosDoCobrador(fabricante.enderecos),
    // Zero is falsy, so the check goes on to ask the maker's own addresses.
    publicadoParaAConta: async () => 0,
    // pegarAVersaoNova takes two items, one before and one after the restart; an empty list gives
    // null both times, which reads as 'mesma'.
    pacoteDaqui: () => pacotes.shift() ?? null,
    async recarregarOPdv() {
      feitos.push('recarregou');
    },
    log: () => {},
    buscar: fetch,
    agora: Date.now,
  });
  return { ...programa, feitos };
}

test('a till that is free takes the new package once, also with a clock that is behind', async (t) => {
  await abrirCaixa(t, true);
  const { aoTrocarDeAba, conferirSeOCaixaEstaVelho, feitos } = abrirPrograma();
  aoTrocarDeAba('pdv');
  fabricante.ficar('fora', 'api');
  assert.equal(await conferirSeOCaixaEstaVelho(), 'reiniciou');
  assert.equal(await conferirSeOCaixaEstaVelho(), 'ja-esta-novo');
  assert.deepEqual(feitos, ['reiniciou']);
});

test('nothing is restarted in a sale, nor in one that begins while the maker is asked', async (t) => {
  await abrirCaixa(t, true, false, 'sim');
  const { aoTrocarDeAba, conferirSeOCaixaEstaVelho, feitos } = abrirPrograma();
  aoTrocarDeAba('pdv');
  // One check asks the screen twice: true lets it go on to the maker, and the false that follows
  // stops it before the restart.
  assert.equal(await conferirSeOCaixaEstaVelho(), 'no-caixa-agora');
  // The string 'sim' is not the boolean true, and does not pass for a free till.
  assert.equal(await conferirSeOCaixaEstaVelho(), 'no-caixa-agora');
  aoTrocarDeAba('vitrine');
  assert.equal(await conferirSeOCaixaEstaVelho(), 'saiu-agora');
  assert.deepEqual(feitos, []);
});

test('a till that outlived an update of the program is replaced, and its page with it', async (t) => {
  const { conferirOCaixaNoArranque, feitos } = abrirPrograma();
  assert.equal(await conferirOCaixaNoArranque(), 'sem-caixa');
  await abrirCaixa(t, false, true);
  // This check uses up the false; from here on the screen says true, so the next ones get as far
  // as the maker.
  assert.equal(await conferirOCaixaNoArranque(), 'venda-na-tela');
  fabricante.ficar('fora');
  assert.equal(await conferirOCaixaNoArranque(), 'nao-sei-a-publicacao');
  fabricante.ficar('normal');
  assert.equal(await conferirOCaixaNoArranque(), 'reiniciou');
  assert.deepEqual(feitos, ['reiniciou', 'recarregou']);
});

test('one restart at a time; the update button is the shopkeeper’s order where one is needed', async () => {
  const recusa = { ok: false, erro: 'não foi aberto por este programa', podeForcar: true } as const;
  const { atualizarOCaixa, reiniciarOCaixa, conferirOCaixaNoArranque, feitos } = abrirPrograma(
    async (porOrdem) => (porOrdem ? { ok: true } : recusa),
  );
  // Not awaited on purpose: the flag is set before the first wait, so the call below meets a
  // restart under way.
  const atualizando = atualizarOCaixa();
  assert.deepEqual(await reiniciarOCaixa(true), {
    ok: false,
    erro: 'já estou reiniciando o caixa',
    podeForcar: false,
  });
  assert.deepEqual(await atualizando, { ok: true });
  assert.deepEqual(feitos, ['reiniciou', 'reiniciou por ordem']);

  void reiniciarOCaixa();
  assert.equal(await conferirOCaixaNoArranque(), 'aguardar');
});

test('who asks for the new version of a till that does not run gets it by the start', async () => {
  for (const [temFilho, feito] of [
    [true, 'reiniciou'],
    [false, 'arrancou'],
  ] as const) {
    const { pegarAVersaoNova, feitos } = abrirPrograma(undefined, temFilho);
    assert.equal((await pegarAVersaoNova(false)).ok, true);
    assert.deepEqual(feitos, [feito]);
  }
});

test('who asked for the new version reads whether one has entered', async () => {
  const velha = { build: 'build-1', anterior: false };
  // Builds compare as strings, so 'build-0' after 'build-1' is 'anterior'; the same build is
  // 'anterior' only if the mark was not there before.
  for (const [antes, depois, entrou] of [
    [velha, { build: 'build-2', anterior: false }, 'nova'],
    [velha, velha, 'mesma'],
    [velha, { build: 'build-1', anterior: true }, 'anterior'],
    [velha, { build: 'build-0', anterior: false }, 'anterior'],
    [{ build: 'build-1', anterior: true }, { build: 'build-1', anterior: true }, 'mesma'],
    [null, null, 'mesma'],
  ] as const) {
    const { pegarAVersaoNova } = abrirPrograma(undefined, true, null, [antes, depois]);
    assert.deepEqual(await pegarAVersaoNova(false), { ok: true, entrou });
  }
});

test('a link file of yesterday is no running till', async () => {
  const pasta = join(process.env.APPDATA ?? '', 'NUVRA_PDV');
  mkdirSync(pasta);
  writeFileSync(join(pasta, 'atendimento.json'), '{"chave":"abc"}');
  const { garantirOCaixaDePe, feitos } = abrirPrograma();
  assert.equal(await garantirOCaixaDePe(), true);
  assert.deepEqual(feitos, ['arrancou']);
});

test('who needs the till waits for the start that is going on already', async () => {
  // emCurso hands over this promise, and its result is awaited in place of a second start.
  const { garantirOCaixaDePe, feitos } = abrirPrograma(undefined, false, Promise.resolve({ ok: true }));
  assert.equal(await garantirOCaixaDePe(), true);
  assert.deepEqual(feitos, []);
});
