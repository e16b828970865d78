import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abrirLoja } from '../lojaDeProva.ts';
import type { Boca } from './voz.ts';

const AUDIO = { id: 'a1', tipo: 'audio', midia: true } as const;
const FALA: Boca = { falar: async () => ({ bytes: new Uint8Array(9), segundos: 4 }) };

function abrir(ouvido: { texto: string } | { longo: true } | null, boca?: Boca) {
  const ditos: { dica: string; mime: string }[] = [];
  const loja = abrirLoja({
    midias: new Map([['a1', { mime: 'audio/ogg', bytes: new Uint8Array(3) }]]),
    robo: {
      ouvido: {
        pronto: () => true,
        async ouvir(_, opcoes) {
          ditos.push(opcoes);
          return ouvido;
        },
      },
      ...(boca && { boca }),
    },
  });
  return { ...loja, ditos, falar: () => loja.escrever('🎤 Áudio', AUDIO) };
}

test('who speaks is heard, and reads what was understood', async () => {
  const loja = abrir({ texto: ' quero duas coxinhas ' });
  assert.match((await loja.falar()).join(), /^🎤 Entendi: "quero duas coxinhas"\n\n.*R\$ 14,00/s);
  assert.match(loja.ditos[0]?.dica ?? '', /Heineken/);
  assert.ok(
    loja.eventos.some((evento) => evento.tipo === 'audio-ouvido' && evento.texto === 'quero duas coxinhas'),
  );
});

test('what could not be heard is told as it is', async () => {
  assert.match((await abrir({ texto: '' }).falar()).join(), /repetir|de novo|entend/i);
  assert.match((await abrir({ longo: true }).falar()).join(), /longo|comprido/i);
  assert.doesNotMatch((await abrir(null).falar()).join(), /Entendi/);
});

test('a spoken answer has its prices in writing too; without a voice it is written once', async () => {
  const loja = abrir({ texto: 'quero duas coxinhas' }, FALA);
  const [voz, texto, ...mais] = await loja.falar();
  assert.deepEqual([voz, mais], ['(4 s de voz)', []]);
  assert.match(texto ?? '', /R\$ 14,00/);
  await new Promise(setImmediate);
  assert.deepEqual(
    loja.presencas.filter((uma) => !uma.endsWith('available')),
    ['composing', 'paused', 'recording', 'paused'],
  );
  assert.equal((await loja.escrever('quanto deu?')).length, 1, 'a typed question gets a written answer');

  for (const boca of [
    { falar: async () => null },
    { falar: async () => ({ bytes: new Uint8Array(), segundos: 0 }) },
    { falar: () => Promise.reject(new Error('sem memória')) },
  ]) {
    const escritas = await abrir({ texto: 'quero duas coxinhas' }, boca).falar();
    assert.equal(escritas.length, 1);
    assert.match(escritas[0] ?? '', /Coxinha/);
  }
});
