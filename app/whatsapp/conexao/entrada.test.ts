/*
 * Drives the handlers of `entrada` and `receberHistorico` against a real `ConexaoWhatsapp` and
 * checks what comes out on the other side. `montar` builds a connection whose helpers only write
 * down that they were called: `feito` holds those calls and `eventos` what the screens would hear,
 * both in order. `crua` makes the raw messages that are fed in. Every `montar` starts with empty
 * lists, but the message counter is shared by the whole module, so no two calls of `crua` give the
 * same id.
 */
import assert from 'node:assert/strict';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import type { ClienteWhatsapp, MensagemCrua } from './cliente.ts';
import { ConexaoWhatsapp, type OpcoesDaConexao } from './conexao.ts';
import { entrada, receberHistorico } from './entrada.ts';
import { criarGuardaDasEnviadas } from './enviadas.ts';
import type { ConnectionEvent } from './tipos.ts';

const ANA = '5511988887777';
const BIA = '5521977776666';
const jid = (telefone: string) => `${telefone}@s.whatsapp.net`;

/**
 * Serves as id and as time. Read as seconds it lies in 1970, so in a history such a message is far
 * too old to be answered.
 */
let proxima = 0;

function crua(
  de: string,
  message: object,
  { fromMe = false, ...resto }: { fromMe?: boolean; [campo: string]: unknown } = {},
): MensagemCrua {
  // The id must differ from call to call, since the inbox files an id once. To deliver a message
  // twice, a test passes the same object again.
  proxima += 1;
  // `resto` is spread last and so replaces the time or the name; `fromMe` is taken out before,
  // because it belongs inside `key`.
  return {
    key: { remoteJid: de, fromMe, id: `M${proxima}` },
    message,
    messageTimestamp: proxima,
    pushName: 'Aninha 🌸',
    ...resto,
  };
}

function montar(opcoes: Partial<OpcoesDaConexao> = {}) {
  const eventos: ConnectionEvent[] = [];
  const feito: string[] = [];
  const conexao = new ConexaoWhatsapp({
    pastaDaSessao: '',
    aoMudar: (evento) => eventos.push(evento),
    atendimento: {
      lerPrecoDeGrupo: ({ key }) => feito.push(`preços de ${key.remoteJid}`),
      salvarContato: ({ telefone }) => feito.push(`contato ${telefone}`),
      // True means that the text was a sign-in code, and then the robot is not called.
      confirmarLogin: ({ texto }) => texto.startsWith('Entrar'),
      atenderEmOrdem: ({ telefone, texto }) => feito.push(`robô ${telefone} ${texto}`),
    },
    ...opcoes,
  });
  // `tipos` is a function because `eventos` goes on growing after the test has taken it.
  return { conexao, eventos, feito, ...entrada(conexao), tipos: () => eventos.map(({ tipo }) => tipo) };
}

test('each message goes where it belongs, and what is no news goes nowhere', () => {
  // Each row holds a name, the message, the events expected and the helper calls expected. The
  // price reader is left out of the rows, since it is called for every message, even for a group
  // or a poll.
  for (const [nome, mensagem, tipos, feito] of [
    ['text', crua(jid(ANA), { conversation: 'oi' }), ['mensagem'], [`contato ${ANA}`, `robô ${ANA} oi`]],
    [
      'voice',
      crua(jid(ANA), { audioMessage: {} }),
      ['mensagem', 'tem-audio'],
      [`contato ${ANA}`, `robô ${ANA} 🎤 Áudio`],
    ],
    ['sign-in code', crua(jid(ANA), { conversation: 'Entrar 730541' }), ['mensagem'], [`contato ${ANA}`]],
    [
      'written on the shop phone',
      crua(jid(ANA), { conversation: 'Entrar 730541' }, { fromMe: true }),
      ['mensagem'],
      [`robô ${ANA} Entrar 730541`],
    ],
    ['group', crua('12036304@g.us', { conversation: 'arroz 5,99' }), [], []],
    ['poll', crua(jid(ANA), { pollCreationMessage: {} }), [], []],
  ] as const) {
    const { mensagens, ...montada } = montar();
    // Not awaited: the handler deals with the whole batch before its first `await`, so the results
    // are there when the call returns.
    mensagens([mensagem]);
    const precos = `preços de ${mensagem.key.remoteJid}`;
    assert.deepEqual([montada.tipos(), montada.feito], [[...tipos], [precos, ...feito]], nome);
    // The same id again: the price reader runs before the filing and sees it twice, while the
    // inbox refuses it, so no event, contact or robot call follows.
    mensagens([mensagem]);
    assert.deepEqual(
      [montada.tipos(), montada.feito],
      [[...tipos], [precos, ...feito, precos]],
      `${nome}, again`,
    );
  }
});

test('whoever answers gets the phone that the inbox knows behind a hidden address', () => {
  const { feito, mensagens, mesmaPessoa } = montar();
  // The pair is made known before any conversation exists, so the link itself must be remembered
  // for the message that follows.
  mesmaPessoa('123456789012345@lid', jid(ANA));
  mensagens([crua('123456789012345@lid', { conversation: 'oi' })]);
  assert.equal(feito.at(-1), `robô ${ANA} oi`);
});

test('the screens hear, once, that two conversations turned out to be one person', () => {
  const { conexao, mensagens, mesmaPessoa, tipos } = montar();
  mensagens([
    crua('123456789012345@lid', { conversation: 'oi' }),
    crua(jid(ANA), { conversation: 'sou eu' }),
  ]);
  // The first call moves the hidden conversation under Ana's phone, and that change of key raises
  // `contatos`. The second finds the key already changed and stays silent.
  for (let i = 0; i < 2; i++) mesmaPessoa(jid(ANA), '123456789012345@lid');
  assert.deepEqual(tipos(), ['mensagem', 'mensagem', 'contatos']);
  assert.equal(conexao.situacao().conversas.length, 1);
});

test('a screen or a helper with a fault stops no message', (t) => {
  t.mock.method(console, 'error', () => {});
  const falhar = () => {
    throw new Error('defeito');
  };
  const conexao = new ConexaoWhatsapp({
    pastaDaSessao: '',
    aoMudar: falhar,
    atendimento: { lerPrecoDeGrupo: falhar, salvarContato: falhar, atenderEmOrdem: falhar },
  });
  // Every helper and the screen throw at the first message; the second must be filed all the same.
  entrada(conexao).mensagens([crua(jid(ANA), { conversation: 'a' }), crua(jid(ANA), { conversation: 'b' })]);
  assert.equal(conexao.conversa(ANA)?.mensagens.length, 2);
});

test('history fills the inbox without a sound, with what the phone says is unread', async () => {
  const { conexao, feito, tipos } = montar();
  const lote = {
    conversas: [
      { jid: jid(ANA), naoLidas: 1 },
      { jid: jid(BIA), naoLidas: 9 },
    ],
    contatos: [{ jids: [jid(ANA)], salvo: 'Dona Ana', proprio: 'Aninha 🌸' }],
    // The newest first, as the phone sends them.
    mensagens: [
      crua(jid(ANA), { conversation: 'três' }, { messageTimestamp: 9 }),
      crua(jid(ANA), { conversation: 'dois' }, { messageTimestamp: 9 }),
      crua(jid(BIA), { conversation: 'oi' }),
      crua('12036304@g.us', { conversation: 'grupo' }),
    ],
  };
  // Three of the four count, because the group message is not filed.
  assert.deepEqual(await receberHistorico(conexao, lote), { mensagens: 3, conversas: 2 });
  // `feito` is empty even of price readings: old messages do not pass through `receber`.
  assert.deepEqual([tipos(), feito], [['historico'], []]);
  // Both messages carry the time 9, so only the reversal of the batch can put "dois" before
  // "três".
  assert.partialDeepStrictEqual(conexao.conversa(ANA), {
    nome: 'Dona Ana',
    naoLidas: 1,
    mensagens: [{ texto: 'dois' }, { texto: 'três' }],
  });
  // The phone said 9, but one message was filed: the count is held between 0 and the number of
  // messages there.
  assert.equal(conexao.conversa(BIA)?.naoLidas, 1);
  // Every id is known by now, so nothing enters, and a batch that adds nothing raises no event.
  assert.deepEqual(await receberHistorico(conexao, lote), { mensagens: 0, conversas: 0 });
  assert.deepEqual(tipos(), ['historico']);
});

test('who wrote while the shop paired rings and is answered, though the phone tells it as history', async () => {
  // In whole seconds, the unit of `messageTimestamp`, while `Date.now()` counts milliseconds.
  const haMinutos = (minutos: number) => ({ messageTimestamp: Math.floor(Date.now() / 1000) - minutos * 60 });
  const { conexao, feito, tipos, mensagens } = montar();
  const pedido = crua(jid(ANA), { conversation: 'quero 2 pães' }, haMinutos(1));
  const lote = {
    conversas: [
      { jid: jid(ANA), naoLidas: 3 },
      { jid: jid(BIA), naoLidas: 1 },
      { jid: '12036304@g.us', naoLidas: 1 },
    ],
    contatos: [],
    mensagens: [
      crua(jid(ANA), { conversation: 'e 1 leite' }, haMinutos(0)),
      pedido,
      crua(jid(ANA), { conversation: 'bom dia' }, haMinutos(40)),
      crua(jid(ANA), { conversation: 'valeu' }, haMinutos(50)),
      // Somebody of the shop answered on the phone, which still counts the chat as unread.
      crua(jid(BIA), { conversation: 'tem sim' }, { ...haMinutos(0), fromMe: true }),
      crua(jid(BIA), { conversation: 'tem pão?' }, haMinutos(1)),
      crua('12036304@g.us', { conversation: 'arroz 5,99' }, haMinutos(0)),
    ],
  };
  // Four of Ana's and two of Bia's; the group adds neither a message nor a conversation.
  assert.deepEqual(await receberHistorico(conexao, lote), { mensagens: 6, conversas: 2 });
  assert.deepEqual(tipos(), ['mensagem', 'mensagem', 'historico']);
  const robo = () => feito.filter((uma) => uma.startsWith('robô'));
  // Three are unread: "bom dia", "quero 2 pães" and "e 1 leite". The first is 40 minutes old and
  // no longer news, so two are answered, the older one first. Bia gets nothing, since the shop
  // wrote last.
  assert.deepEqual(robo(), [`robô ${ANA} quero 2 pães`, `robô ${ANA} e 1 leite`]);
  assert.partialDeepStrictEqual(conexao.conversa(ANA), {
    naoLidas: 3,
    mensagens: [{ texto: 'valeu' }, { texto: 'bom dia' }, { texto: 'quero 2 pães' }, { texto: 'e 1 leite' }],
  });
  // WhatsApp may deliver live what the history has already brought; the id is filed, so the robot
  // does not answer twice.
  await mensagens([pedido]);
  assert.equal(robo().length, 2);
});

test('the name that the shop saved outlives the ones people choose, and the program', async () => {
  let agendaSalva: unknown;
  const opcoes = {
    pastaDaSessao: join(tmpdir(), 'sem-sessao'),
    guardarAgenda(agenda: unknown) {
      agendaSalva = agenda;
    },
  };
  const hoje = montar(opcoes);
  const { conexao, eventos, contatos } = hoje;
  // Sends a fresh message under the given profile name and returns the name that the conversation
  // then bears.
  const escreveu = async (
    { conexao, mensagens }: ReturnType<typeof montar>,
    quem: string,
    pushName: string,
  ) => {
    await mensagens([
      crua(jid(quem), { conversation: 'oi' }, { pushName, messageTimestamp: Date.now() / 1000 }),
    ]);
    return conexao.conversa(quem)?.nome;
  };
  contatos([
    { jids: [jid(ANA)], salvo: 'Dona Ana', proprio: '' },
    { jids: [jid(BIA)], salvo: '', proprio: 'bia!' },
    { jids: ['12036304@g.us'], salvo: 'Fornecedores', proprio: '' },
  ]);
  // Three entries came in and two count: the group is no contact.
  assert.deepEqual(eventos, [{ tipo: 'contatos', quantos: 2 }]);
  // An entry without a saved name must neither wipe the saved one nor raise an event.
  contatos([{ jids: [jid(ANA)], salvo: '', proprio: 'Aninha 🌸' }]);
  assert.equal(eventos.length, 1);
  assert.equal(await escreveu(hoje, ANA, 'Aninha 🌸'), 'Dona Ana');
  // Without a saved name the latest one that she chose wins, here over "bia!".
  assert.equal(await escreveu(hoje, BIA, 'Bia'), 'Bia');
  assert.deepEqual(conexao.contatosDoAparelho(' ana'), [{ telefone: ANA, nome: 'Dona Ana' }]);
  // Her number contains 219, so the search would find her if the shop had saved her.
  assert.deepEqual(conexao.contatosDoAparelho('(21) 9'), [], 'she is not in the phone');

  const conversasGuardadas = conexao.conversasParaGuardar();
  // A second connection built from what the first one handed over plays the restart.
  const amanha = montar({ ...opcoes, agendaSalva, conversasGuardadas });
  assert.equal(amanha.conexao.conversa(ANA)?.nome, 'Dona Ana');
  assert.equal(await escreveu(amanha, ANA, 'Aninha 🌸'), 'Dona Ana');
  assert.deepEqual(amanha.conexao.contatosDoAparelho(), [{ telefone: ANA, nome: 'Dona Ana' }]);
  await amanha.conexao.desconectar();
  assert.deepEqual(agendaSalva, {}, 'the next phone brings its own');
});

test('an answer that WhatsApp confirms before it is filed goes on counting as unanswered until then', async () => {
  const notas: (number | undefined)[] = [];
  const { conexao, recibos } = montar({ anotar: async ({ recibo }) => void notas.push(recibo) });
  // No file and an empty coding: only the mark of being unanswered matters here, not the content.
  const enviadas = criarGuardaDasEnviadas({ codificar: () => new Uint8Array(), decodificar: () => null });
  const { promise: saiu, resolve: sair } = Promise.withResolvers<void>();
  // Keeps the message as unanswered, then holds the send open until `sair` is called.
  const socket: Partial<ClienteWhatsapp> = {
    async enviar(remoteJid, _, { id } = {}) {
      await enviadas.guardar({ key: { remoteJid, id }, message: {} }, {});
      await saiu;
    },
  };
  Object.assign(conexao, { enviadas, socket, estado: 'ligado' });
  const ida = conexao.enviar(ANA, 'olá', { daAgendaDaLoja: true, id: 'A' });
  // Gives the send time to pass the gate and reach the socket; before that nothing is kept.
  await new Promise(setImmediate);
  // The send is still in `saindo`, so the receipt is put off until it ends, and the message goes
  // on counting as unanswered.
  recibos([{ remoteJid: jid(ANA), fromMe: true, id: 'A', estado: 2 }]);
  assert.equal(enviadas.semResposta().length, 1);
  sair();
  await ida;
  // The postponed receipt hangs on the end of the send and nobody awaits it, so it needs one more
  // turn.
  await new Promise(setImmediate);
  assert.equal(enviadas.semResposta().length, 0);
  // The line is noted first without a receipt, when it is filed, and then with receipt 2.
  assert.deepEqual(notas, [undefined, 2]);
});
