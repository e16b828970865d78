/*
 * Presses the till's menu buttons in a make-believe shop and compares what comes of it.
 * `abrirLoja` puts together a till, an account server, a WhatsApp connection that only notes what
 * it is given, and a clock that stands still until a test moves it. `cuidar` resolves once the
 * outcome has been told, so the lists of notices, switch positions, numbers and pauses can be
 * compared right after it. A restart is played by calling `ligar` again: the second instance
 * shares the folder and the fakes with the first, but none of its variables.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type TestContext, test } from 'node:test';
import { contaFalsa } from '../../base/contaDeProva.ts';
import type { Rotas } from '../../conta/servidorDeProva.ts';
import { type ConnectionEvent, resumo } from '../conexao.ts';
import { CaixaDeEntrada } from '../conversas.ts';
import { abrirCaixa } from '../pedido/caixaDeProva.ts';
import { criarCardapioDoDia } from './cardapioDoDia.ts';
import type { ConexaoDoDisparo } from './disparo.ts';

const PUBLICAR = 'PUT /api/stores/loja%201/cardapio';
const AGENDA = 'GET /api/stores/loja%201/clientes';
/**
 * The publishing test compares the body of the request with this very list, so a price turned into
 * a number, or a dropped `extra`, would fail it.
 */
const PRATOS = [{ codigo: 7, nome: 'Feijoada', preco: '34.90', extra: true }];
const ANA = '5511988887777';
const BIA = '5511988886666';
const CAIO = '5511988885555';

interface Opcoes {
  rotas?: Rotas;
  clientes?: object[];
  semCaixa?: boolean;
}

async function abrirLoja(t: TestContext, { rotas, clientes = [], semCaixa = false }: Opcoes = {}) {
  const dirDados = mkdtempSync(join(tmpdir(), 'razidi-'));
  t.after(() => rmSync(dirDados, { recursive: true }));
  const ligacao = semCaixa ? null : await abrirCaixa(t, { pratos: PRATOS, texto: ' Hoje tem feijoada ' });
  // Half past ten in the evening, local time (month 8 is September): one hour more is still the
  // same day, two hours more are the next one.
  const relogio = { agora: new Date(2026, 8, 5, 22, 30).getTime() };
  const agora = () => relogio.agora;
  const recados: string[] = [];
  const marcas: unknown[] = [];
  const enviadas: string[] = [];
  const esperas: number[] = [];
  const ouvintes: ((evento: ConnectionEvent) => void)[] = [];
  const caixaDeEntrada = new CaixaDeEntrada({ agora });
  const conexao = {
    vivo: {} as ConexaoDoDisparo['vivo'],
    caixaDeEntrada,
    /** WhatsApp takes what is sent and refuses it afterwards. */
    recusando: false,
    /** What happens while a message to this person is on its way. */
    aoEnviar: (_telefone: string): boolean | Promise<boolean> => true,
    // A number enters `enviadas` only after `aoEnviar` has said yes. A message turned down at
    // once, or one that never finishes, is therefore missing there, while one that is refused
    // afterwards is listed.
    async enviar(telefone: string, texto: string) {
      const ok = await conexao.aoEnviar(telefone);
      if (!ok) return { ok, erro: 'recusado' } as const;
      enviadas.push(telefone);
      // The till's text is set up with a space at both ends, so this also checks that it is
      // trimmed before the line about stopping is added.
      assert.equal(texto, 'Hoje tem feijoada\n\n_Para não receber mais o cardápio, responda *parar*._');
      const id = `menu-${enviadas.length}`;
      caixaDeEntrada.registrar({
        id,
        telefone,
        nome: null,
        minha: true,
        quando: agora(),
        tipo: 'texto',
        texto,
      });
      // The answer below is still `ok`: that the message was refused can be learned only from the
      // chat's record in the inbox.
      if (conexao.recusando) caixaDeEntrada.marcarRecusada(telefone, id);
      return { ok, id, conversa: null } as const;
    },
  };
  // `rotas` is spread last, so a route that a test brings along replaces the customer list given
  // here.
  const { conta, pedidos } = contaFalsa({ [AGENDA]: () => Response.json({ clientes }), ...rotas });
  // Each call adds one more listener and removes none: after a second call `escrever` reaches both
  // instances.
  const ligar = () =>
    criarCardapioDoDia({
      dirDados,
      conta,
      pdv: {
        lerLigacao: () => ligacao,
        recado: (texto, tipo) => void recados.push(`${tipo}: ${texto}`),
        marcar: (noAr) => void marcas.push(noAr),
      },
      whatsapp: { conexao: () => conexao, aoMudar: (ouvinte) => void ouvintes.push(ouvinte) },
      // Notes the pause without waiting, which lets a round of three hundred run through at once.
      esperar: async (ms) => void esperas.push(ms),
      agora,
    });
  // The text doubles as the message's id, so within one chat a test should not write the same text
  // twice.
  const escrever = (telefone: string, texto: string, minha = false) => {
    const quando = agora();
    const mensagem = { id: texto, telefone, nome: '', minha, quando, tipo: 'texto', texto } as const;
    const conversa = resumo(caixaDeEntrada.registrar(mensagem, { aoVivo: true })) ?? assert.fail();
    for (const ouvinte of ouvintes) ouvinte({ tipo: 'mensagem', mensagem, conversa });
  };
  return { ...ligar(), ligar, escrever, conexao, relogio, recados, marcas, enviadas, esperas, pedidos };
}

test('the shopkeeper reads what became of the menu on the web store, and the switch says the same', async (t) => {
  // `indice` counts from 0 and the notice from 1: 1 becomes "item 2". The second entry has no
  // `motivo`, and is told as "recusado".
  const recusados = [{ indice: 1, motivo: 'Sopa está sem preço' }, { indice: 2 }];
  // The last column is the switch: true while at least one dish was published, false when none is
  // left, and null after a failure, which puts it back where it was.
  for (const [destino, resposta, recado, noAr] of [
    ['vitrine', { publicados: 4 }, 'success: 4 prato(s) na Vitrine.', true],
    ['vitrine', { publicados: 1, escondidos: 2 }, 'success: 1 prato(s) na Vitrine (2 saíram do ar).', true],
    ['vitrine', { publicados: 0 }, 'success: 0 prato(s) na Vitrine.', false],
    [
      'vitrine',
      { publicados: 1, recusados },
      'warning: 1 prato(s) na Vitrine. 2 não subiu(ram): Sopa está sem preço (item 2); recusado (item 3). Corrija no cardápio e publique de novo.',
      true,
    ],
    [
      'esconder',
      { escondidos: 3 },
      'success: Cardápio fora da Vitrine (3 prato(s) saíram). Publique de novo quando quiser.',
      false,
    ],
    ['esconder', { escondidos: 0 }, 'success: O cardápio já estava fora da Vitrine.', false],
    ['vitrine', null, 'error: a loja está bloqueada', null],
  ] as const) {
    let mandado: unknown;
    const loja = await abrirLoja(t, {
      rotas: {
        [PUBLICAR]: async (pedido) => {
          mandado = await pedido.json();
          return resposta
            ? Response.json(resposta)
            : Response.json({ error: 'a loja está bloqueada' }, { status: 403 });
        },
      },
    });
    await loja.cuidar(destino);
    // The last notice is the outcome; the one before it only says that the work has begun.
    assert.equal(loja.recados.at(-1), recado);
    assert.deepEqual(loja.marcas, [noAr]);
    // Taking the menu off the store is the same request with an empty list.
    assert.deepEqual(mandado, { pratos: destino === 'vitrine' ? PRATOS : [] });
  }
});

test('a menu that could not be asked changes nothing on the web store', async (t) => {
  const { cuidar, recados, marcas, pedidos } = await abrirLoja(t, { semCaixa: true });
  await cuidar('vitrine');
  assert.match(recados.at(-1) ?? '', /^error: não consegui falar com o NuvraPDV/);
  // No request may leave at all: an empty list sent here would take down the menu that is on the
  // store.
  assert.deepEqual([marcas, pedidos], [[null], []]);
});

test('the last press counts, also while the one before it is still on its way', async (t) => {
  const chegaram: unknown[] = [];
  const { cuidar } = await abrirLoja(t, {
    rotas: {
      [PUBLICAR]: async (pedido) => {
        chegaram.push(Object(await pedido.json()).pratos.length);
        return Response.json({});
      },
    },
  });
  // Both presses are made before either has finished. The second has to queue behind the first; if
  // it overtook it, the dish would end up on the store although the last press was to hide it.
  await Promise.all([cuidar('vitrine'), cuidar('esconder')]);
  assert.deepEqual(chegaram, [1, 0]);
});

// Ana is in the list three times, once in the old form without the extra 9, and gets one message.
// The number without an area code gets none.
test('each customer gets the menu once a day, with a pause between them, and nobody who asked to stop', async (t) => {
  const { cuidar, escrever, relogio, recados, enviadas, esperas } = await abrirLoja(t, {
    clientes: [
      { telefone: '(11) 98888-7777', nome: 'Ana' },
      { telefone: ANA, nome: 'Ana de novo' },
      { telefone: '11 8888-7777', nome: 'Ana, como era antes' },
      { telefone: '98888-1111', nome: 'sem DDD' },
      { telefone: BIA, nome: 'Bia' },
      { telefone: CAIO, nome: 'Caio' },
      { telefone: '5511988884444', nome: 'Duda' },
    ],
  });
  // Neither of Ana's lines takes her off the list: the first was written by the shop, and the
  // second merely contains the word. Bia's counts despite its capitals and full stop.
  escrever(ANA, 'parar', true);
  escrever(ANA, 'vou parar aí amanhã');
  escrever(BIA, 'PARAR.');
  escrever(CAIO, 'Não quero');
  await cuidar('whatsapp');
  assert.deepEqual(enviadas, [ANA, '5511988884444']);
  // Two messages have one pause between them, and none follows the last.
  assert.deepEqual(esperas, [4000]);
  assert.equal(recados.at(-1), 'success: Cardápio enviado para 2 cliente(s).');

  // 23:30, still the same day; the next step makes it 00:30, and the same two are served again: 2
  // + 2 = 4.
  relogio.agora += 60 * 60_000;
  await cuidar('whatsapp');
  assert.equal(recados.at(-1), 'error: todo mundo da sua agenda já recebeu o cardápio hoje');
  relogio.agora += 60 * 60_000;
  await cuidar('whatsapp');
  assert.equal(enviadas.length, 4, 'after midnight it is another day');
});

test('after a power cut in the middle only the others get it, and who asked to stop is not forgotten', async (t) => {
  const clientes = [ANA, BIA, CAIO, '5511988884444'].map((telefone) => ({ telefone }));
  const { cuidar, ligar, escrever, conexao, enviadas } = await abrirLoja(t, { clientes });
  const { promise: faltouLuz, resolve } = Promise.withResolvers<void>();
  // Bia's message never comes to an end, and Caio asks to stop while it is under way. The first
  // round hangs there for good, which is why it is not awaited.
  conexao.aoEnviar = (telefone) => {
    if (telefone !== BIA) return true;
    escrever(CAIO, 'sair');
    resolve();
    return new Promise(() => {});
  };
  void cuidar('whatsapp');
  await faltouLuz;

  conexao.aoEnviar = () => true;
  // The new inbox holds no chats, so Caio's wish can come only from what was kept in the folder.
  conexao.caixaDeEntrada = new CaixaDeEntrada({});
  await ligar().cuidar('whatsapp');
  assert.deepEqual(enviadas, [ANA, '5511988884444'], 'whether Bia got hers nobody knows');
});

test('who left the menu comes back by her own word, and the last word counts', async (t) => {
  const clientes = [ANA, BIA, CAIO].map((telefone) => ({ telefone }));
  const { cuidar, ligar, escrever, conexao, enviadas } = await abrirLoja(t, { clientes });
  escrever(ANA, 'sair');
  escrever(BIA, 'não quero');
  escrever(CAIO, 'Voltar');
  escrever(CAIO, 'Parar');
  escrever(ANA, 'Quero receber o cardápio');
  escrever(BIA, 'voltar.');
  await cuidar('whatsapp');
  assert.deepEqual(enviadas, [ANA, BIA]);

  // Caio's word is heard by the first instance and has to reach the second through the folder. Ana
  // and Bia are left out because they had theirs today.
  conexao.caixaDeEntrada = new CaixaDeEntrada({});
  escrever(CAIO, 'voltar');
  await ligar().cuidar('whatsapp');
  assert.deepEqual(enviadas, [ANA, BIA, CAIO]);
});

test('what goes wrong on the way is counted, may go later, and is never a success', async (t) => {
  const clientes = [ANA, BIA, CAIO].map((telefone) => ({ telefone }));
  const { cuidar, conexao, recados, enviadas, pedidos } = await abrirLoja(t, { clientes });
  const { vivo } = conexao;
  conexao.vivo = null;
  await cuidar('whatsapp');
  assert.equal(recados.at(-1), 'error: o WhatsApp não está conectado');
  // Without a connection the round gives up before it even asks for the customer list.
  assert.deepEqual(pedidos, []);

  conexao.vivo = vivo;
  conexao.aoEnviar = () => false;
  await cuidar('whatsapp');
  assert.equal(recados.at(-1), 'error: Cardápio enviado para 0 cliente(s). 3 não receberam.');

  // The three who failed are tried again, since a failure does not count as served. The press made
  // during Ana's message must return at once: if it waited for the round, each would wait for the
  // other.
  conexao.aoEnviar = async (telefone) => {
    if (telefone === ANA) await cuidar('whatsapp');
    return telefone !== BIA;
  };
  await cuidar('whatsapp');
  assert.ok(
    recados.includes('info: O cardápio já está sendo mandado.'),
    'a second press starts no second round',
  );
  assert.equal(recados.at(-1), 'success: Cardápio enviado para 2 cliente(s). 1 não receberam.');
  assert.deepEqual(enviadas, [ANA, CAIO]);
});

test('where WhatsApp refuses what it took the round ends, and nobody counts as served', async (t) => {
  const clientes = Array.from({ length: 9 }, (_, i) => ({ telefone: `551198800000${i}` }));
  const { cuidar, conexao, recados, enviadas } = await abrirLoja(t, { clientes });
  conexao.aoEnviar = () => {
    // Looked at before the number is added: messages 1 and 2 pass, 3 to 5 are refused, and the
    // round stops there. The next one serves the three refused and the four not yet tried, 7 in
    // all.
    conexao.recusando = enviadas.length >= 2;
    return true;
  };
  await cuidar('whatsapp');
  assert.equal(
    recados.at(-1),
    'warning: Cardápio enviado para 2 cliente(s). 3 não receberam. O WhatsApp está recusando, e parei para ele não bloquear o seu número.',
  );
  conexao.aoEnviar = () => true;
  conexao.recusando = false;
  await cuidar('whatsapp');
  assert.equal(recados.at(-1), 'success: Cardápio enviado para 7 cliente(s).');
});

test('a round ends after three hundred, says how far it is, and the next one goes on from there', async (t) => {
  const clientes = Array.from({ length: 301 }, (_, i) => ({ telefone: `55119${88000000 + i}` }));
  const { cuidar, recados, enviadas } = await abrirLoja(t, { clientes });
  await cuidar('whatsapp');
  assert.equal(enviadas.length, 300);
  // The total is the 300 of this round, not the 301 customers. Progress is told at every fifteenth
  // message, and 150 is one of those.
  assert.ok(recados.includes('info: Cardápio no WhatsApp: 150 de 300 clientes até agora.'));
  await cuidar('whatsapp');
  assert.equal(new Set(enviadas).size, 301);
});
