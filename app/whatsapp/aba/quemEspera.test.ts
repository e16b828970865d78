/*
 * Follows one customer through the mark that says she waits for a person: what sets it, what
 * clears it, and that it outlives a restart. Messages enter as WhatsApp would deliver them, and
 * `conexao` is replaced halfway by a second one opened on the same folder.
 */
import assert from 'node:assert/strict';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { abrirConfiguracao } from '../../base/configuracao.ts';
import { guardarTudoAgora } from '../../base/gravacoes.ts';
import { TEXTO_PADRAO_HUMANO } from '../atendente/menu.ts';
import { avisar } from '../conexao/avisos.ts';
import { entrada } from '../conexao/entrada.ts';
import { abrirConexao } from './umaConexao.ts';

const ANA = '5511988887777';
const DELA = { telefone: ANA, nome: 'Ana' };

test('who was told that a person answers stands out until one has, over a restart too', async () => {
  const dirDados = mkdtempSync(join(tmpdir(), 'razidi-'));
  const abrir = () =>
    abrirConexao({ dirDados, config: abrirConfiguracao(dirDados), atendimento: {}, aoMudar() {} });
  let { conexao, encerrar } = abrir();
  let id = 0;
  const agora = Math.floor(Date.now() / 1000);
  // `segundos` is counted from the start of the test, and each message gets a new id.
  const chega = (segundos: number, fromMe = false, conversation = 'oi') =>
    entrada(conexao).mensagens([
      {
        key: { remoteJid: `${ANA}@s.whatsapp.net`, fromMe, id: `M${++id}` },
        message: { conversation },
        messageTimestamp: agora + segundos,
      },
    ]);
  const espera = () => (conexao.conversa(ANA)?.esperaGenteDesde ?? 0) > 0;

  await chega(0);
  assert.equal(espera(), false);
  avisar(conexao, { tipo: 'quer-gente', ...DELA });
  await encerrar();
  guardarTudoAgora();
  ({ conexao, encerrar } = abrir());
  assert.equal(espera(), true);

  await chega(60);
  // One second after hers is too soon for a person; the reply at 90, half a minute after, clears
  // the mark.
  await chega(61, true);
  assert.equal(espera(), true, "the phone's own greeting answers nobody");
  await chega(90, true);
  assert.equal(espera(), false);

  await chega(95, true, TEXTO_PADRAO_HUMANO);
  assert.equal(espera(), true, 'the robot of another computer has promised it');

  // Marking her as attended, archiving the chat and pausing the robot each end the wait, so it is
  // set again before each one.
  for (const atender of [
    () => conexao.marcarConversa(ANA, { esperaGente: false }),
    () => conexao.marcarConversa(ANA, { arquivada: true }),
    () => avisar(conexao, { tipo: 'robo-pausado', telefone: ANA, pausadoAte: 0 }),
  ]) {
    avisar(conexao, { tipo: 'ficou-com-a-loja', telefone: ANA });
    assert.equal(espera(), true);
    atender();
    assert.equal(espera(), false);
  }
  await encerrar();
});
