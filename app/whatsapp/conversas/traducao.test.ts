/*
 * Pins down how a raw WhatsApp message becomes a record of the shop, an order on another message,
 * or null. Bodies alone go straight to conteudoDaMensagem; address, sender, side and quote are
 * checked on a whole message, which crua wraps around a body. Many cases sit in tables of input
 * and expected result, where the comparison is strict, so a surplus field fails too unless the
 * partial form is used.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { conteudoDaMensagem, linkDoMapa, paraMilissegundos, traduzirMensagem } from './traducao.ts';

const DA_ANA = '5511988887777@s.whatsapp.net';

/**
 * An incoming message from Ana, with its time in seconds. The given key fields are spread last, so
 * they can replace the chat or the side, or add senderPn.
 */
function crua(message: unknown, key: Record<string, unknown> = {}) {
  return {
    key: { remoteJid: DA_ANA, id: 'A1', fromMe: false, ...key },
    pushName: 'Ana',
    messageTimestamp: 1_700_000_000,
    message,
  };
}

test('each kind of body becomes what the shop reads', () => {
  // The first two rows are the two places where plain text arrives. Where a caption or mimetype is
  // absent, the label and the default type of that kind stand in. Protocol types appear both by
  // number and by name and must give the same order.
  for (const [corpo, conteudo] of [
    [{ conversation: 'oi' }, { texto: 'oi', tipo: 'texto' }],
    [{ extendedTextMessage: { text: 'oi' } }, { texto: 'oi', tipo: 'texto' }],
    [
      { imageMessage: { caption: 'Tem dessa?', mimetype: 'image/png' } },
      { texto: 'Tem dessa?', tipo: 'imagem', midia: true, mime: 'image/png' },
    ],
    [{ imageMessage: {} }, { texto: '📷 Foto', tipo: 'imagem', midia: true, mime: 'image/jpeg' }],
    [{ videoMessage: {} }, { texto: '🎥 Vídeo', tipo: 'video', midia: true, mime: 'video/mp4' }],
    [{ audioMessage: {} }, { texto: '🎤 Áudio', tipo: 'audio', midia: true, mime: 'audio/ogg' }],
    [
      { documentMessage: { fileName: 'lista.pdf', mimetype: 'application/pdf' } },
      { texto: '📎 lista.pdf', tipo: 'documento', midia: true, mime: 'application/pdf', nome: 'lista.pdf' },
    ],
    [{ contactMessage: {} }, { texto: '👤 Contato', tipo: 'contato' }],
    [
      { protocolMessage: { type: 0, key: { id: 'B2' } } },
      { protocolo: true, acao: 'apagar', alvoId: 'B2', texto: '' },
    ],
    [
      { protocolMessage: { type: 'REVOKE', key: { id: 'B2' } } },
      { protocolo: true, acao: 'apagar', alvoId: 'B2', texto: '' },
    ],
    [
      { protocolMessage: { type: 14, key: { id: 'B2' }, editedMessage: { conversation: 'dois' } } },
      { protocolo: true, acao: 'editar', alvoId: 'B2', texto: 'dois' },
    ],
    [
      {
        protocolMessage: {
          type: 'MESSAGE_EDIT',
          key: { id: 'B2' },
          editedMessage: { extendedTextMessage: { text: 'dois' } },
        },
      },
      { protocolo: true, acao: 'editar', alvoId: 'B2', texto: 'dois' },
    ],
    [
      { reactionMessage: { key: { id: 'B2' }, text: '👍' } },
      { protocolo: true, acao: 'reagir', alvoId: 'B2', texto: '👍' },
    ],
    [
      { reactionMessage: { key: { id: 'B2' } } },
      { protocolo: true, acao: 'reagir', alvoId: 'B2', texto: '' },
    ],
    // Nothing the shop could read: no empty bubble.
    [{ protocolMessage: { type: 3, key: { id: 'B2' }, editedMessage: { conversation: 'x' } } }, null],
    [{ protocolMessage: { type: 14, key: { id: 'B2' }, editedMessage: { imageMessage: {} } } }, null],
    [{ protocolMessage: { type: 0 } }, null],
    [{ pollCreationMessage: { name: 'Qual?' } }, null],
    [{ conversation: '' }, null],
    [null, null],
  ] as const) {
    // Among the nulls, a deletion without a key has no target, an edit into a photo brings no
    // plain text, and type 3 is neither deletion nor edit. The third argument names the failing
    // row.
    assert.deepEqual(conteudoDaMensagem(corpo), conteudo, JSON.stringify(corpo));
  }
});

test('a location opens on the map only when it has coordinates', () => {
  // The spaces around the name must be gone from both the label and lugar.
  const praca = { degreesLatitude: -23.5, degreesLongitude: -46.25, name: ' Praça ', address: 'Rua A, 1' };
  const esperado = {
    texto: '📍 Localização: Praça',
    tipo: 'localizacao',
    latitude: -23.5,
    longitude: -46.25,
    lugar: 'Praça',
    endereco: 'Rua A, 1',
    mapa: 'https://www.google.com/maps?q=-23.5,-46.25',
  };
  assert.deepEqual(conteudoDaMensagem({ locationMessage: praca }), esperado);
  // A live location gives the same record as a fixed one.
  assert.deepEqual(conteudoDaMensagem({ liveLocationMessage: praca }), esperado);
  // An unknown coordinate stays null and leaves mapa empty; as 0 it would point at a real place on
  // the equator.
  assert.deepEqual(conteudoDaMensagem({ locationMessage: { degreesLatitude: null } }), {
    texto: '📍 Localização',
    tipo: 'localizacao',
    latitude: null,
    longitude: null,
    lugar: '',
    endereco: '',
    mapa: '',
  });

  // String turns this number into 5e-7, so the link proves that emDecimal wrote it out.
  // Coordinates may also come as text.
  assert.match(linkDoMapa('0.0000005', -51), /q=0\.0000005,-51$/);
  // Empty text must not be read as zero, or the link would open a wrong place.
  assert.equal(linkDoMapa('', -51), '');
  assert.equal(linkDoMapa('norte', 'sul'), '');
});

// The address carries device 4 and no country code. The device goes from both telefone and jid,
// but the country code is added to telefone alone: jid is the address to answer on and keeps
// WhatsApp's own digits.
test("a customer's message becomes the shop's record", () => {
  assert.deepEqual(
    traduzirMensagem(crua({ conversation: 'oi' }, { remoteJid: '11988887777:4@s.whatsapp.net' })),
    {
      id: 'A1',
      telefone: '5511988887777',
      lid: null,
      jid: '11988887777@s.whatsapp.net',
      nome: 'Ana',
      minha: false,
      quando: 1_700_000_000_000,
      citacao: null,
      texto: 'oi',
      tipo: 'texto',
    },
  );
});

test("a document keeps the sender's name beside its own", () => {
  // The content calls the file's name nome, just as the header calls the sender's; without the
  // renaming in traduzirMensagem one would overwrite the other.
  const mensagem = traduzirMensagem(crua({ documentMessage: { fileName: 'lista.pdf' } }));
  assert.partialDeepStrictEqual(mensagem, { nome: 'Ana', nomeDoArquivo: 'lista.pdf', texto: '📎 lista.pdf' });
});

test('a hidden address takes the phone of the customer who wrote, never the phone of the shop', () => {
  const lid = 'lid:123456789012345';
  // Only the first row yields a phone. Then senderPn is absent, is itself a hidden address, or
  // belongs to the shop because fromMe is true, and the lid key stays. In each row lid and jid
  // still hold the hidden address.
  for (const [key, telefone] of [
    [{ senderPn: DA_ANA }, '5511988887777'],
    [{}, lid],
    [{ senderPn: '999999999999999@lid' }, lid],
    [{ senderPn: '5511900000000@s.whatsapp.net', fromMe: true }, lid],
  ] as const) {
    const mensagem = traduzirMensagem(
      crua({ conversation: 'oi' }, { remoteJid: '123456789012345@lid', ...key }),
    );
    assert.partialDeepStrictEqual(mensagem, { telefone, lid, jid: '123456789012345@lid' });
  }
});

test('only conversations with a person are translated', () => {
  // A group, the status posts and a channel fail by their server. 16500 is on the phone server,
  // but comDdi finds no phone in it.
  for (const remoteJid of [
    '1203630@g.us',
    'status@broadcast',
    '1203630@newsletter',
    '16500@s.whatsapp.net',
    null,
  ]) {
    assert.equal(traduzirMensagem(crua({ conversation: 'oi' }, { remoteJid })), null, `${remoteJid}`);
  }
  // Here the chat is good and the body cannot be read; in the next case the body is good and the
  // key is absent.
  assert.equal(traduzirMensagem(crua({ pollCreationMessage: {} })), null);
  assert.equal(traduzirMensagem({ message: { conversation: 'oi' } }), null);
  assert.equal(traduzirMensagem(null), null);
});

test('an answer carries the message it quotes', () => {
  // A quote whose content did not come along keeps its id with an empty text. Without a stanzaId
  // nothing is quoted.
  for (const [corpo, citacao] of [
    [
      {
        extendedTextMessage: {
          text: 'essa',
          contextInfo: { stanzaId: 'B2', quotedMessage: { imageMessage: { caption: 'Azul' } } },
        },
      },
      { id: 'B2', texto: 'Azul' },
    ],
    [{ audioMessage: { contextInfo: { stanzaId: 'B2' } } }, { id: 'B2', texto: '' }],
    [{ extendedTextMessage: { text: 'essa', contextInfo: {} } }, null],
  ] as const) {
    assert.deepEqual(traduzirMensagem(crua(corpo))?.citacao, citacao);
  }
});

test('an order keeps the side it came from', () => {
  // The order's own id is A1, while alvoId names the message it changes. It gets the same header
  // as a message, so its conversation and side are known when it is applied.
  const ordem = traduzirMensagem(crua({ protocolMessage: { type: 0, key: { id: 'B2' } } }, { fromMe: true }));
  assert.partialDeepStrictEqual(ordem, {
    protocolo: true,
    acao: 'apagar',
    alvoId: 'B2',
    minha: true,
    telefone: '5511988887777',
  });
});

test('WhatsApp counts in seconds, and a message without a time is of now', (t) => {
  // With the clock frozen at 5000, the fallback to the present gives an exact value.
  t.mock.timers.enable({ apis: ['Date'], now: 5000 });
  // 0 is a readable time and stays 0. Null, empty text and a record without toNumber are not
  // readable and become now.
  for (const [quando, ms] of [
    [1_700_000_000, 1_700_000_000_000],
    ['1700000000', 1_700_000_000_000],
    [{ toNumber: () => 1_700_000_000 }, 1_700_000_000_000],
    [0, 0],
    [null, 5000],
    ['', 5000],
    [{ low: 1, high: 0 }, 5000],
  ] as const) {
    assert.equal(paraMilissegundos(quando), ms, JSON.stringify(quando));
  }
});
