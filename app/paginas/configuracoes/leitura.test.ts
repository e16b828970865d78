/*
 * Checks the order and timing rules of `criarLeitura` without a server or a real clock. `abrir`
 * hands each test the pending answers and a clock to set by hand, so the test decides which
 * reading ends first and how much time has passed.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { SettingsState } from './contrato.ts';
import { criarLeitura, type Recebimento } from './leitura.ts';

const RECEBE: Recebimento = { ok: true, configurado: true, final: '1234', separado: true, conectado: true };
const dentro = (vitrine: (SettingsState & { logado: true })['vitrine']): SettingsState => ({
  logado: true,
  email: 'ana@loja.example',
  vitrine,
  caixa: { sem_pdv: true },
  nuvraos: null,
});

/** Each reading waits to be answered by the test. */
function abrir() {
  // The resolvers, in the order of asking: `respostas[1]` answers the second reading.
  const respostas: ((estado: SettingsState) => void)[] = [];
  const relogio = { agora: 0 };
  const leitura = criarLeitura({
    perguntar: () => new Promise((responder) => respostas.push(responder)),
    agora: () => relogio.agora,
  });
  return { ...leitura, respostas, relogio };
}

test('of two readings the later one is shown, whichever ends first', async () => {
  const { carregar, lido, respostas } = abrir();
  const leituras = [carregar(), carregar()];
  respostas[1]?.(dentro(RECEBE));
  respostas[0]?.({ logado: false });
  await Promise.all(leituras);
  assert.equal(lido.ler()?.estado.logado, true);
});

test('a server that cannot be asked takes back nothing of what it said, nor of what it has just stored', async () => {
  const { carregar, lido, respostas } = abrir();
  const primeira = carregar();
  respostas[0]?.(dentro(RECEBE));
  await primeira;

  const salvo = { ...RECEBE, separado: false };
  const segunda = carregar(salvo);
  // Strict `equal` compares identity: the very object given to `carregar` is on show before the
  // reading is answered.
  assert.equal(lido.ler()?.recebimento, salvo);
  respostas[1]?.(dentro({ ok: false, erro: 'fora' }));
  await segunda;
  assert.equal(lido.ler()?.recebimento, salvo);
});

test('switching windows to and fro reads once', async () => {
  const { voltou, respostas, relogio } = abrir();
  // 0 reads, since no return came before it; 1500 and 1999 fall within 2000 of it and are skipped;
  // 2000 reads again, which makes two.
  for (const agora of [0, 1500, 1999, 2000]) {
    relogio.agora = agora;
    voltou();
  }
  assert.equal(respostas.length, 2);
});
