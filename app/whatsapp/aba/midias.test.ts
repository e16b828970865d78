/*
 * Tests of the media files kept on disk: saving them by message id, sweeping the folder, and
 * proposing a name when one is saved elsewhere. The first two work on real files in a new
 * temporary folder, filled through the same store that the program uses.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, readdirSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import type { SavedConversation } from '../conversas.ts';
import { faxinaDasMidias } from './faxinaDasMidias.ts';
import { abrirGuardaDeMidias } from './guardaDeMidias.ts';
import { nomeParaSalvar } from './nomeParaSalvar.ts';

const MEGABYTE = new Uint8Array(1024 * 1024);
/**
 * Only the parent is created here; the first save has to make "midias" itself.
 */
const novaPasta = () => join(mkdtempSync(join(tmpdir(), 'razidi-')), 'midias');

/** A conversation whose messages have these files. */
const conversaCom = (...ids: string[]): SavedConversation => ({
  telefone: '5511988887777',
  jid: null,
  nome: 'Ana',
  naoLidas: 0,
  fixada: 0,
  arquivada: false,
  arquivadaEm: 0,
  favorita: false,
  esperaGenteDesde: 0,
  mensagens: ids.map((id) => ({
    id,
    telefone: '5511988887777',
    nome: 'Ana',
    minha: false,
    quando: 0,
    tipo: 'imagem',
    texto: '📷 Foto',
    midiaNoCelular: true,
  })),
});

test('the id of a message leads to no file but its own', () => {
  const pasta = novaPasta();
  const guarda = abrirGuardaDeMidias(pasta);
  guarda.guardar('3EB0AA11', Buffer.from('comprovante'));
  // Windows drops a dot at the end of a name, so this id could overwrite the one before it, and
  // the next could climb out of the folder. Three files inside prove neither happened.
  guarda.guardar('3EB0AA11.', Buffer.from('outra foto'));
  guarda.guardar('../3EB0AA11', Buffer.from('fora'));
  assert.equal(readdirSync(pasta).length, 3);
  assert.equal(guarda.ler('3EB0AA11')?.toString(), 'comprovante');
  assert.equal(guarda.ler('../3EB0AA11')?.toString(), 'fora');
  assert.deepEqual([guarda.tem(''), guarda.ler('nunca')], [false, null]);
});

test('the sweep takes what no conversation mentions, then the oldest beyond the limit', async () => {
  const pasta = novaPasta();
  const guarda = abrirGuardaDeMidias(pasta);
  // The newest is no bigger than the others: age decides.
  for (const [idade, id] of ['NOVA', 'MEDIA', 'VELHA', 'SOLTA'].entries()) {
    // Each file is one megabyte and a second older than the one before, so the limits below count
    // files.
    guarda.guardar(id, MEGABYTE);
    utimesSync(join(pasta, id), new Date(), new Date(Date.now() - idade * 1000));
  }
  writeFileSync(join(pasta, 'PELA-METADE.tmp'), 'x');
  const varrer = (megabytes: number, ...conversas: SavedConversation[]) =>
    faxinaDasMidias(pasta, () => conversas, megabytes);

  await varrer(1);
  assert.equal(readdirSync(pasta).length, 5, 'an inbox that came up empty deletes nothing');
  // Three megabytes are mentioned and three allowed, so only "SOLTA" and the half-written file go.
  await varrer(3, conversaCom('NOVA', 'VELHA'), conversaCom('MEDIA'));
  assert.deepEqual(readdirSync(pasta).sort(), ['MEDIA', 'NOVA', 'VELHA']);
  // One megabyte too many: "VELHA" goes, the excess reaches 0 and the sweep stops.
  await varrer(2, conversaCom('NOVA', 'VELHA', 'MEDIA'));
  assert.deepEqual(readdirSync(pasta).sort(), ['MEDIA', 'NOVA']);
});

test('a customer cannot choose where a file is saved, nor hide what it is', () => {
  // Name and ending are cut apart, to 100 and 20 characters, so a long name keeps its ".pdf". ".."
  // cleans down to nothing, and the next name is taken.
  for (const [nome, proposto] of [
    ['Nota fiscal 12.pdf', 'Nota fiscal 12.pdf'],
    ['../../AppData/Startup/a.bat', 'a.bat'],
    ['C:\\Windows\\y.exe', 'y.exe'],
    ['foto\u202Egpj.exe', 'fotogpj.exe'],
    ['nul.txt', '_nul.txt'],
    ['pedido? "urgente".pdf. ', 'pedido urgente.pdf'],
    [`${'a'.repeat(300)}.pdf`, `${'a'.repeat(100)}.pdf`],
    ['..', 'do WhatsApp.jpg'],
  ] as const) {
    assert.equal(nomeParaSalvar(nome, 'do WhatsApp.jpg'), proposto);
  }
  assert.equal(nomeParaSalvar('', '/'), 'arquivo');
});
