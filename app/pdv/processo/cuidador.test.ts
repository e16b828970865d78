/*
 * Drives the till's keeper through installing, starting, replacing and stopping, against a
 * simulated shop and maker, and looks at processes, files and the port as well as at the answers.
 * One shop is opened before the first test and serves the whole run, so a published package or a
 * changed situation stays in it until something changes it again. The last tests come from a table
 * and follow a start whose package does not come up, recording which callbacks of the updater were
 * told and in what order.
 */
import assert from 'node:assert/strict';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { esperar } from '../../../simulacao/computador/esperar.ts';
import { mudarSituacao } from '../../../simulacao/pdv/situacao.ts';
import { portaResponde } from '../../base/portaLocal.ts';
import { PORTA_PDV } from '../ligacao.ts';
import type { SeedResult } from './canal.ts';
import { abrirLoja } from './lojaDeProva.ts';

const { pasta, processos, acabaram, fabricante, bilhete, abrirPrograma, comOCaixaAberto } = await abrirLoja();

test('the till is installed, started, replaced by a newer one, and ends with all that it started', async () => {
  const cuidador = abrirPrograma();
  const decisao = async () => cuidador.decidir(await cuidador.estado());
  const passos = new Set<string>();
  const arrancar = () => cuidador.arrancar(({ passo }) => passos.add(passo));

  assert.equal(await decisao(), 'instalar');
  assert.deepEqual(await cuidador.instalar(), { ok: true });
  assert.equal(await decisao(), 'arrancar');

  // The order in this list matters. The first call marks the start as going on before it first
  // waits, so the second is refused at once, and `emCurso` hands out the promise of the first.
  const [primeiro, segundo, emCurso] = await Promise.all([arrancar(), arrancar(), cuidador.emCurso()]);
  assert.deepEqual([primeiro.ok, segundo.ok, emCurso?.ok, processos().length], [true, false, true, 2]);
  // The set keeps the order of first arrival and folds the repeated 'esperando' into one. The
  // refused start adds nothing, since its work never ran.
  assert.deepEqual([...passos], ['conferindo', 'arrancando', 'esperando']);
  assert.equal(await decisao(), 'carregar');
  // Fails for an unknown time as well: `arrancadoEm` would be 0, and the difference would be the
  // whole time since 1970.
  assert.ok(Date.now() - cuidador.arrancadoEm() < 60_000);

  assert.equal(await cuidador.encerrar(), true);
  assert.equal(existsSync(bilhete), false);
  await acabaram();

  fabricante.publicarExe();
  assert.equal((await arrancar()).ok, true);
  assert.ok(passos.has('baixando'));
  assert.match(readFileSync(cuidador.caminhoDoExe(), 'utf8').slice(0, 100), /NUVRA_PDV 1\.2/);
});

// The causes build on each other, so their order counts. The block set by the second is lifted by
// the third, which also deletes the unpacked packages, so that being offline matters. The last
// removes the executable, and the start ends at its first check.
test('the shopkeeper reads why the till did not start', async () => {
  const cuidador = await comOCaixaAberto();
  await cuidador.encerrar();
  const pacotes = join(process.env.TEMP ?? '', 'nuvra_pdv_runtime');
  for (const [erro, acontecer] of [
    [/^o servidor do PDV não subiu/, () => fabricante.publicarPacote('todos', { sobe: false })],
    [/^o Windows bloqueou o NuvraPDV\./, () => mudarSituacao(pasta, { bloqueado: true })],
    [
      /^sem internet para baixar o pacote/,
      () => {
        mudarSituacao(pasta, { bloqueado: false });
        rmSync(pacotes, { recursive: true });
        fabricante.ficar('fora');
      },
    ],
    [/^o NuvraPDV não está instalado/, () => rmSync(cuidador.caminhoDoExe())],
  ] as const) {
    acontecer();
    const resposta = await cuidador.arrancar();
    // A start that succeeds becomes an empty text, which none of the patterns matches.
    assert.match(resposta.ok ? '' : resposta.erro, erro);
    assert.match(cuidador.ultimoErro(), erro);
    assert.equal(cuidador.temFilho(), false);
  }
});

test('a till that is given up does not run beside the next one', async () => {
  const cuidador = await comOCaixaAberto();
  await cuidador.encerrar();
  mudarSituacao(pasta, { demora: 3_600_000 });
  // The wait for the server adds up its own seconds and reads no clock. With pauses of 20 ms, the
  // 120 seconds become 60 pauses, a little over a second.
  const apressado = abrirPrograma({}, { pausa: () => pausa(20) });
  assert.deepEqual(await apressado.arrancar(), { ok: false, erro: 'o PDV não respondeu a tempo' });
  // Running out of time does not stop the process; the next start does, before it opens another.
  assert.equal(apressado.temFilho(), true);
  const perdidos = processos();

  mudarSituacao(pasta, { demora: 0 });
  // Not awaited, because the short pauses also shorten this start's patience: it may give up
  // before the server answers. The port is watched instead.
  void apressado.arrancar();
  await acabaram(perdidos);
  await esperar(() => portaResponde(PORTA_PDV));
  assert.equal(processos().length, 2);
});

test('a program that is closing starts no till any more', async () => {
  const cuidador = await comOCaixaAberto();
  await cuidador.encerrar();
  // Left unawaited so that the closing falls in the middle of the start.
  const arrancando = cuidador.arrancar();
  await cuidador.encerrar(true);
  assert.equal((await arrancando).ok, false);
  assert.deepEqual(processos(), []);
});

const ANTERIOR: SeedResult = { semeou: true, motivo: 'anterior-no-lugar', pasta: 'a' };
const JA_ESTAVA: SeedResult = { semeou: false, motivo: 'ja-esta-no-anterior', pasta: 'b' };
const TESTE: SeedResult = { semeou: true, motivo: 'semeado', pasta: 'c' };
const JA_EM_TESTE: SeedResult = { semeou: false, motivo: 'ja-esta-em-teste', pasta: 'd' };
const SEM_ANTERIOR: SeedResult = { semeou: false, motivo: 'sem-pacote-anterior' };

// `contado` is what the updater hears, in order. Without `teste` no package is on trial; without
// `anterior` the question about the previous one is never answered; `outroSobe` makes the
// replacement a package that works.
for (const { nome, teste, anterior, outroSobe = false, sobe, contado } of [
  {
    nome: 'the previous one takes its place',
    anterior: ANTERIOR,
    outroSobe: true,
    sobe: true,
    contado: ['subiu'],
  },
  { nome: 'the previous one fails too', anterior: ANTERIOR, sobe: false, contado: [ANTERIOR] },
  { nome: 'the previous one was there already', anterior: JA_ESTAVA, sobe: false, contado: [JA_ESTAVA] },
  { nome: 'there is no previous one', anterior: SEM_ANTERIOR, sobe: false, contado: [] },
  { nome: 'nobody says whether there is another one', sobe: false, contado: [] },
  {
    nome: "it was on trial, and every shop's package takes its place",
    teste: TESTE,
    outroSobe: true,
    sobe: true,
    contado: [TESTE, 'subiu'],
  },
  {
    nome: "it was on trial since an earlier start, and every shop's package fails too",
    teste: JA_EM_TESTE,
    sobe: false,
    contado: [JA_EM_TESTE],
  },
]) {
  test(`a package that does not come up: ${nome}`, async () => {
    const contados: unknown[] = [];
    const programa = abrirPrograma(
      {
        // The rejection counts as no package on trial, and the start goes on.
        antesDeArrancar: async () => teste ?? Promise.reject(new Error('sem internet')),
        aoNaoSubirComTodos() {
          assert.equal(teste, undefined);
          if (outroSobe) fabricante.publicarPacote();
          // A promise that never settles leaves only the limit of 0.1 seconds to end the wait; the
          // start then returns its first failure and tells the updater nothing.
          return anterior ? Promise.resolve(anterior) : new Promise(() => {});
        },
        aoSubir: () => contados.push('subiu'),
        aoNaoSubirComOAnterior: (desfazer) => contados.push(desfazer),
        aoNaoSubirComTeste(desfazer) {
          contados.push(desfazer);
          // Published inside the callback because the start waits for it before opening the till a
          // second time.
          if (outroSobe) fabricante.publicarPacote();
        },
      },
      { segundosDoCanal: 0.1 },
    );
    await programa.instalar();
    fabricante.publicarPacote('todos', { sobe: false });
    assert.equal((await programa.arrancar()).ok, sobe);
    // Complete by now although the start does not wait for `aoSubir` or `aoNaoSubirComOAnterior`:
    // both are called before it returns.
    assert.deepEqual(contados, contado);
  });
}
