/*
 * Checks how media are kept, found and named, using connections that are never opened, so whatever
 * would need WhatsApp ends in its "not connected" answer. Maps and sets stand in for the disk,
 * which lets a test decide what is in memory, what is on disk and what is nowhere. The last tests
 * cover the size limit for sending and the file names made from message ids.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ConexaoWhatsapp } from './conexao.ts';
import { nomeDoArquivoDaMidia } from './guardaDeMidias.ts';
import { guardarMidia } from './midias.ts';
import type { GuardaDeMidias } from './tipos.ts';

const BYTES = new Uint8Array([1, 2, 3]);

test('a file comes from memory, then from the disk, and only then from WhatsApp', async () => {
  const disco = new Map<string, Uint8Array>();
  let leituras = 0;
  const guardaDeMidias: GuardaDeMidias = {
    guardar: (id, bytes) => disco.set(id, bytes),
    ler(id) {
      leituras += 1;
      return disco.get(id) ?? null;
    },
    tem: (id) => disco.has(id),
  };
  const conexao = new ConexaoWhatsapp({ pastaDaSessao: '', guardaDeMidias });
  guardarMidia(conexao, 'minha', { bytes: BYTES, mime: 'image/png', nome: 'a.png' });
  assert.deepEqual(await conexao.midia('minha'), {
    ok: true,
    mime: 'image/png',
    nome: 'a.png',
    bytes: BYTES,
  });
  // Bytes in memory must answer without touching the disk.
  assert.equal(leituras, 0);

  const crua = { key: {}, message: { documentMessage: { fileName: 'b.pdf', mimetype: 'application/pdf' } } };
  // These make 301 entries, one too many, and `minha` is the one that leaves. The disk keeps bytes
  // only, so its type and name fall back to the defaults.
  for (let i = 0; i < 300; i++) guardarMidia(conexao, `dela ${i}`, { crua });
  assert.deepEqual(await conexao.midia('minha'), {
    ok: true,
    mime: 'application/octet-stream',
    nome: '',
    bytes: BYTES,
  });
  // Here the raw message is still in memory, so type and name come from it although the bytes come
  // from disk.
  disco.set('dela 1', BYTES);
  assert.partialDeepStrictEqual(await conexao.midia('dela 1'), { mime: 'application/pdf', nome: 'b.pdf' });
  assert.deepEqual(await conexao.midia('dela 2'), {
    ok: false,
    erro: 'o WhatsApp não está conectado para baixar',
  });
  // Neither memory nor disk knows this id, so a connection would not help either, and the answer
  // differs from the one above.
  assert.deepEqual(await conexao.midia('outra'), { ok: false, erro: 'essa mídia já não está mais aqui' });
});

test("after pairing today's photos open: those of older chats, which come later, do not push them out", () => {
  const conexao = new ConexaoWhatsapp({ pastaDaSessao: '' });
  const foto = (messageTimestamp: number) => ({
    crua: { key: {}, message: { imageMessage: {} }, messageTimestamp },
  });
  guardarMidia(conexao, 'de hoje', foto(2000));
  // Times run from 1000 down to 601. From `antiga 299` on, each newcomer is itself the oldest of
  // 301 and leaves at once, while `de hoje`, first in but latest by time, stays.
  for (let i = 0; i < 400; i++) guardarMidia(conexao, `antiga ${i}`, foto(1000 - i));
  assert.deepEqual([conexao.midias.size, conexao.midias.has('de hoje')], [300, true]);
});

test('many large files stay on the disk instead of filling the memory', () => {
  const disco = new Set<string>();
  const guardaDeMidias: GuardaDeMidias = {
    guardar: (id) => disco.add(id),
    ler: () => null,
    tem: (id) => disco.has(id),
  };
  const conexao = new ConexaoWhatsapp({ pastaDaSessao: '', guardaDeMidias });
  const video = new Uint8Array(60 * 1024 * 1024);
  for (const id of ['a', 'b', 'c', 'd', 'e']) guardarMidia(conexao, id, { bytes: video, mime: 'video/mp4' });
  // Counted from the newest, e, d and c make 180 MB; b would bring it to 240, above the 200
  // allowed. The entries of a and b stay, without their bytes.
  assert.deepEqual(
    [...conexao.midias.values()].map(({ bytes }) => bytes !== undefined),
    [false, false, true, true, true],
  );
});

test('what is larger than WhatsApp takes is refused before it leaves', async () => {
  const conexao = new ConexaoWhatsapp({ pastaDaSessao: '' });
  // Exactly 16 MB passes the size check and fails on the connection; one byte more is refused for
  // its size, which shows that size is checked first.
  for (const [bytes, erro] of [
    [new Uint8Array(16 * 1024 * 1024), /não está conectado/],
    [new Uint8Array(16 * 1024 * 1024 + 1), /grande demais/],
  ] as const) {
    for (const resposta of [
      await conexao.enviarArquivo('5511988887777', { bytes }),
      await conexao.enviarAudio('5511988887777', { bytes }),
    ])
      assert.match(resposta.ok ? '' : resposta.erro, erro);
  }
});

test('each message has a file of its own, whatever the sender’s phone calls it, and none is a device', () => {
  const ids = ['3EB0AA11', '3EB0AA11.', '3eb0aa11', '3EB0_AA11', '../3EB0AA11', 'C:\\3EB0AA11', '..', ' '];
  // 120 characters still serve as a name. 121 and 122 must not be cut to that length, or all three
  // would share one file.
  ids.push('COM1', 'com1', 'C.O.M1', 'A'.repeat(120), 'A'.repeat(121), 'A'.repeat(122));
  const nomes = ids.map((id) => nomeDoArquivoDaMidia(id) ?? '');
  // Compared in lower case because Windows does not tell `3EB0AA11` from `3eb0aa11`.
  assert.equal(new Set(nomes.map((nome) => nome.toLowerCase())).size, ids.length);
  for (const nome of nomes) assert.match(nome, /^(?!com\d$)[\w=-]{1,120}$/i);
  // Files of earlier versions are found again.
  assert.equal(nomes[0], '3EB0AA11');
  assert.deepEqual([nomeDoArquivoDaMidia(''), nomeDoArquivoDaMidia(42)], [null, null]);
});
