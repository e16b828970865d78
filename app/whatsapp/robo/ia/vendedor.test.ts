import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ANA, abrirLoja, CATALOGO } from '../lojaDeProva.ts';
import { pediuGente } from './vendedor.ts';

const SITE = 'https://fabricante.teste.example';
const HORA = 60 * 60_000;

/** The maker's number. An empty answer is an AI that has none. */
function abrir(respostas: string[], ativo = true) {
  const perguntas: string[] = [];
  const loja = abrirLoja({
    robo: {
      vendedor: {
        ativo: () => ativo,
        async conversar({ mensagem }) {
          perguntas.push(mensagem);
          return respostas.shift() || null;
        },
        site: SITE,
      },
    },
  });
  return {
    ...loja,
    perguntas,
    chamadas: () => loja.tiposDosEventos().filter((um) => um === 'quer-gente').length,
  };
}

test('on the maker’s number a seller answers, and nothing of a shop', async () => {
  const loja = abrir(['O NuvraPDV custa R$ 79,90 por mês.']);
  assert.deepEqual(await loja.escrever('Quem valor? Vc tem entregador?'), [
    'O NuvraPDV custa R$ 79,90 por mês.',
  ]);
  await new Promise(setImmediate);
  assert.deepEqual(loja.presencas, ['available', 'composing', 'paused', 'unavailable']);
  assert.ok(!loja.pedidos.includes(CATALOGO));
  assert.deepEqual(loja.esperas, []);
  const daLoja = abrir(['não'], false);
  assert.match((await daLoja.escrever('tem coxinha?')).join(), /R\$ 7,00/);
  assert.deepEqual(daLoja.perguntas, []);
});

test('without an answer the owner is called each time, and the person told once in six hours', async () => {
  const loja = abrir([]);
  assert.match(
    (await loja.escrever('quanto custa a mensalidade?')).join(),
    new RegExp(`Já te respondo.*${SITE}$`),
  );
  assert.deepEqual(await loja.escrever('e mais barato?'), []);
  assert.equal(loja.chamadas(), 2);
  loja.relogio.agora += 6 * HORA;
  assert.equal((await loja.escrever('oi?')).length, 1);
});

test('who asks for a person gets one, and the robot leaves', async () => {
  const loja = abrir(['oi', 'oi']);
  assert.match((await loja.escrever('quero falar com um atendente')).join(), /Já chamei/);
  assert.deepEqual(await loja.escrever('oi?'), []);
  assert.deepEqual([loja.perguntas, loja.chamadas()], [[], 1]);
  assert.ok(loja.atendente.pausaDe(ANA) > 0);
  for (const [texto, pediu] of [
    ['pode me ligar?', true],
    ['dá pra falar com você?', true],
    ['o atendente automático de vocês é bom?', true],
    ['quero falar com meus clientes', false],
    ['o sistema liga na maquininha?', false],
  ] as const) {
    assert.equal(pediuGente(texto), pediu, texto);
  }
});

test('with the attendant switched off, or a person of the house in the chat, nobody sells', async () => {
  const loja = abrir(['oi', 'oi']);
  loja.atendente.configurar({ ligado: false });
  assert.deepEqual(await loja.escrever('oi'), []);
  loja.atendente.configurar({ ligado: true });
  loja.relogio.agora += 20_000;
  await loja.escrever('bom dia!', { minha: true });
  assert.deepEqual(await loja.escrever('oi'), []);
  assert.deepEqual(loja.perguntas, []);
});
