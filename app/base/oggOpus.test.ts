/*
 * Writes files with `montarOgg` and reads them back with `lerPaginas`, so that each checks the
 * other. The header is compared with fixed bytes as well, since a mistake made on both sides would
 * not show in a round trip.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { cabecalhoOpus, lerPaginas, montarOgg } from './oggOpus.ts';

/**
 * The bytes depend on `i`, so packets that changed places would be noticed.
 */
const pacote = (tamanho: number, i = 0) => Uint8Array.from({ length: tamanho }, (_, b) => (b * 7 + i) & 0xff);

test('two seconds and a bit of voice read back whole, page by page', () => {
  const pacotes = Array.from({ length: 120 }, (_, i) => pacote(30 + (i % 5), i));
  // The empty packet is left out. The other 120 make pages of 50, 50 and 20, which end at 50, 100
  // and 120 times 960 samples.
  const paginas = lerPaginas(montarOgg([new Uint8Array(), ...pacotes]));
  assert.deepEqual(
    paginas.map(({ tipo, granule, sequencia, crcOk, pacotes }) => [
      tipo,
      granule,
      sequencia,
      crcOk,
      pacotes.length,
    ]),
    [
      [0x02, 0, 0, true, 1],
      [0, 0, 1, true, 1],
      [0, 48000, 2, true, 50],
      [0, 96000, 3, true, 50],
      [0x04, 115200, 4, true, 20],
    ],
  );
  assert.equal(new Set(paginas.map(({ serial }) => serial)).size, 1);
  assert.deepEqual(
    paginas.slice(2).flatMap((pagina) => pagina.pacotes),
    pacotes,
  );
});

test('a Buffer, which shares its memory with others, is read like any file and stays as it was', () => {
  const ogg = Buffer.from(montarOgg([pacote(80)]));
  const antes = ogg.toString('hex');
  const [, , pagina] = lerPaginas(ogg);
  assert.deepEqual([pagina?.crcOk, pagina?.granule], [true, 960]);
  assert.equal(ogg.toString('hex'), antes);
  // Wiping the source shows that the packets read are copies.
  ogg.fill(0);
  assert.deepEqual(pagina?.pacotes, [pacote(80)]);
});

test('the header says one voice at 48 kHz', () => {
  // Numbers stand with the low byte first: 38 01 is 312, the samples to skip, and 80 bb 0 0 is
  // 48000.
  const cabecalho = 'OpusHead\x01\x01\x38\x01\x80\xbb\0\0\0\0\0';
  assert.equal(Buffer.from(cabecalhoOpus()).toString('latin1'), cabecalho);
});

test('a packet whose length is a multiple of 255 still ends', () => {
  for (const [tamanho, segmentos] of [
    [600, [255, 255, 90]],
    [255, [255, 0]],
  ] as const) {
    const [, , pagina] = lerPaginas(montarOgg([pacote(tamanho)]));
    assert.deepEqual(pagina?.segmentos, segmentos);
    assert.deepEqual(pagina?.pacotes, [pacote(tamanho)]);
  }
});

test('damage shows, and silence makes no file', () => {
  const ogg = montarOgg([pacote(80)]);
  // One flipped bit in the sound leaves the page's lengths whole, so it is still read and only the
  // checksum tells.
  ogg[ogg.length - 1] = (ogg.at(-1) ?? 0) ^ 1;
  assert.equal(lerPaginas(ogg).at(-1)?.crcOk, false);
  assert.throws(() => montarOgg([new Uint8Array()]), /sem pacotes de áudio/);
});
