/*
 * Drives `criarSituacao` without a browser, through a bridge that has nothing but `situacao`, and
 * reads from `valor` what the page would be shown. The tests vary what that bridge answers, or
 * feed events to `receber`, and compare the outcome. The first `recarregar` has to be awaited,
 * because `valor` is null until an answer is in.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { criarValor } from '../../pecas/valor.ts';
import type { ConnectionSnapshot } from '../contrato.ts';
import { conversaNova } from './regras.ts';
import { criarSituacao } from './situacao.ts';

const FOTO: ConnectionSnapshot = {
  estado: 'ligado',
  qr: null,
  meuNumero: null,
  conversas: [],
  digitando: {},
};

test('a code that was just read is no lost connection; a lost connection is', async () => {
  let estado: ConnectionSnapshot['estado'] = 'desligado';
  const situacao = criarSituacao({
    ponte: { situacao: async () => ({ ...FOTO, estado }) },
    noCelular: false,
    aberta: criarValor(''),
  });
  const vistos: (string | undefined)[] = [];
  // The loop assigns the outer `estado`, which the bridge reads at each question. The first `caiu`
  // follows `esperando-qr` and the second follows a `caiu` already excused, so both show as
  // `abrindo`; the last one follows `ligado` and is shown as it is.
  for (estado of ['esperando-qr', 'caiu', 'caiu', 'abrindo', 'ligado', 'caiu'] as const) {
    await situacao.recarregar();
    vistos.push(situacao.valor.ler()?.estado);
  }
  assert.deepEqual(vistos, ['esperando-qr', 'abrindo', 'abrindo', 'abrindo', 'ligado', 'caiu']);
});

test('a program that cannot be asked, or refuses, shows no conversation as if all were well', async () => {
  const falhas = {
    recusa: async () => ({ ok: false, erro: 'não' }) as const,
    queda: async () => {
      throw Object.assign(new Error('sem robô'), { diagnostico: 'sem memória' });
    },
  };
  // An error's own `diagnostico` wins over its message, and only a throw on the phone gives
  // `naoligou`.
  for (const [falha, noCelular, estado, diagnostico] of [
    ['recusa', false, 'sem-resposta', ''],
    ['queda', false, 'sem-resposta', 'sem memória'],
    ['queda', true, 'naoligou', 'sem memória'],
  ] as const) {
    const situacao = criarSituacao({ ponte: { situacao: falhas[falha] }, noCelular, aberta: criarValor('') });
    await situacao.recarregar();
    const agora = situacao.valor.ler();
    assert.deepEqual([agora?.estado, agora?.diagnostico], [estado, diagnostico]);
  }
});

test('a message is drawn from its own event; only the order of the pinned needs the whole inbox', async () => {
  let perguntas = 0;
  const ana = { ...conversaNova('5511988887777'), ultima: { texto: 'oi', quando: 1, minha: false } };
  const situacao = criarSituacao({
    ponte: {
      async situacao() {
        perguntas++;
        return { ...FOTO, conversas: [ana] };
      },
    },
    noCelular: false,
    aberta: criarValor(''),
  });
  await situacao.recarregar();
  const conversa = { ...ana, naoLidas: 3 };
  situacao.receber({ tipo: 'mensagem-mudou', telefone: ana.telefone, conversa });
  situacao.receber({ tipo: 'digitando', telefone: ana.telefone });
  situacao.receber({ tipo: 'tem-audio', telefone: ana.telefone, nome: '' });
  assert.deepEqual(situacao.valor.ler()?.conversas, [conversa]);
  assert.equal(perguntas, 1);
  // Pinned now and not before, so `trocar` asks at once; that question also clears the timer that
  // the first event started.
  situacao.receber({ tipo: 'mensagem-mudou', telefone: ana.telefone, conversa: { ...ana, fixada: true } });
  assert.equal(perguntas, 2);
});
