/*
 * Opens a connection over a temporary data folder holding one media file, and checks whether the
 * sweep at shutdown deletes it.
 */
import assert from 'node:assert/strict';
import { mkdirSync, mkdtempSync, readdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { abrirConfiguracao } from '../../base/configuracao.ts';
import { abrirConexao } from './umaConexao.ts';

test('after a damaged file of conversations the media of the lost ones stay', async () => {
  // Cut-off JSON cannot be read, so ANTIGA stays; a readable empty list shows that no conversation
  // uses it, so it goes.
  for (const [guardadas, ficam] of [
    ['[{"telefone": "55119', ['ANTIGA']],
    ['[]', []],
  ] as const) {
    const dirDados = mkdtempSync(join(tmpdir(), 'razidi-'));
    const midias = join(dirDados, 'whatsapp-midias');
    mkdirSync(midias);
    writeFileSync(join(midias, 'ANTIGA'), 'foto');
    writeFileSync(join(dirDados, 'whatsapp-conversas.json'), guardadas);

    const config = abrirConfiguracao(dirDados);
    const { conexao, encerrar } = abrirConexao({ dirDados, config, atendimento: {}, aoMudar() {} });
    const nova = { id: 'N1', telefone: '5511988887777', nome: 'Ana', minha: false, texto: 'oi' } as const;
    conexao.caixaDeEntrada.registrar({ ...nova, quando: Date.now(), tipo: 'texto' }, { aoVivo: true });
    // encerrar sweeps at once instead of after the five-minute timer, so the folder can be listed
    // right away.
    await encerrar();
    assert.deepEqual(readdirSync(midias), ficam);
  }
});
