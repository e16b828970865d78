/*
 * Drives a real Baileys client against the simulated WhatsApp and checks each exchange from both
 * ends: what the program receives, and what customers and the shop see on their phones. Most tests
 * begin with `montar`, let a customer or the socket act, and follow the message by its id to the
 * other side. Since delivery runs over a socket, results are mostly awaited with `esperar` or
 * `esperarIgual`. To show that something did not happen, a test first waits for a later event that
 * proves the server has got past it.
 */
import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import { encodeWAMessage, extractMessageContent, type WAMessage } from 'baileys';
import { esperar, esperarIgual } from '../computador/esperar.ts';
import { abrirPrograma } from './programaDeProva.ts';
import { abrirWhatsapp } from './whatsapp.ts';

/**
 * WhatsApp must be up before the program can link to it, and the program stops first so that it
 * does not lose its server while still running. Tests that need a past before the device is linked
 * open the two by themselves.
 */
async function montar(t: TestContext) {
  const whatsapp = await abrirWhatsapp();
  const programa = await abrirPrograma(whatsapp);
  t.after(async () => {
    await programa.parar();
    await whatsapp.fechar();
  });
  /** The message with this id, as soon as the program has it. */
  const chegar = (id: string) => esperar(() => programa.mensagens.find(({ key }) => key.id === id));
  return { whatsapp, programa, chegar };
}

/**
 * Takes the content out of wrappers such as the one for disappearing messages, so tests read all
 * messages alike. Without content it gives an empty object, and a missing field then fails its own
 * assertion.
 */
const conteudo = ({ message }: WAMessage) => extractMessageContent(message) ?? {};

test('a text, its answer, and the ticks on both sides', async (t) => {
  const { whatsapp, programa, chegar } = await montar(t);
  const maria = whatsapp.cliente('Maria');

  const pergunta = await chegar(await maria.escrever('Tem pão de queijo?'));
  const { key, pushName } = pergunta;
  assert.deepEqual([key.remoteJid, pushName], [maria.telefone.pn, 'Maria']);
  assert.equal(conteudo(pergunta).extendedTextMessage?.text, 'Tem pão de queijo?');
  // Not awaited: once the program has the message, the customer must already see it as delivered.
  // Only `readMessages` may turn it into read.
  assert.equal(maria.mensagens[0]?.situacao, 'entregue');
  await programa.socket.readMessages([key]);
  await esperarIgual(() => maria.mensagens[0]?.situacao, 'lida');

  const enviada = await programa.socket.sendMessage(
    maria.telefone.pn,
    { text: 'Tem sim!' },
    { quoted: pergunta },
  );
  const { id, texto, citada } = await esperar(() => maria.recebidas[0]);
  // The id must be the one the library gave the message, and `citada` the id of the question,
  // which ties the answer to it on the customer's phone.
  assert.deepEqual({ id, texto, citada }, { id: enviada?.key.id, texto: 'Tem sim!', citada: key.id });
  maria.ler();
  const recibos = () =>
    programa
      .eventos('messages.update')
      .flat()
      .filter((uma) => uma.key.id === id)
      .map(({ update }) => update.status);
  // In Baileys 3 means delivered and 4 means read. The whole list is compared, so a repeated or
  // reversed receipt fails too.
  await esperarIgual(recibos, [3, 4]);
  // The shop's own phone shows the same chat.
  assert.deepEqual(
    whatsapp.loja.com(maria).mensagens.map((uma) => [uma.minha, uma.texto, uma.situacao]),
    [
      [false, 'Tem pão de queijo?', 'enviada'],
      [true, 'Tem sim!', 'lida'],
    ],
  );
});

test('whatever a customer sends arrives, with its file', async (t) => {
  const { whatsapp, programa, chegar } = await montar(t);
  const maria = whatsapp.cliente('Maria');
  // 17 bytes repeated 5000 times, 85,000 in all, so the files are more than a few cipher blocks
  // long.
  const arquivo = Buffer.from('bytes de verdade '.repeat(5000));
  const lugar = { latitude: -23.55, longitude: -46.63, nome: 'Praça da Sé', endereco: 'Centro' };

  // Each row holds what the customer does, the part of the message it must arrive as, and some
  // fields of that part. The actions are functions so that each is sent only when its turn comes.
  for (const [mandar, parte, campos] of [
    [() => maria.mandarFoto(arquivo, { legenda: 'esse aqui' }), 'imageMessage', { caption: 'esse aqui' }],
    [() => maria.mandarVideo(arquivo), 'videoMessage', { mimetype: 'video/mp4' }],
    [() => maria.mandarVoz(arquivo, { segundos: 7 }), 'audioMessage', { ptt: true, seconds: 7 }],
    [
      () => maria.mandarDocumento(arquivo, { nome: 'nota.pdf', legenda: 'a nota' }),
      'documentMessage',
      { fileName: 'nota.pdf' },
    ],
    [() => maria.mandarLugar(lugar), 'locationMessage', { degreesLatitude: -23.55, name: 'Praça da Sé' }],
    [() => maria.mandarContato('Ana', '5511988887777'), 'contactMessage', { displayName: 'Ana' }],
  ] as const) {
    const mensagem = await chegar(await mandar());
    assert.partialDeepStrictEqual(conteudo(mensagem)[parte], campos);
    // Places and contacts travel whole inside the message, so there is no file to download.
    if (parte === 'locationMessage' || parte === 'contactMessage') continue;
    const baixado = await programa.baixar(mensagem);
    assert.ok(baixado.equals(arquivo), parte);
  }

  // From here on the stored files are expired. The first message is the photo, and downloading it
  // must still give the same bytes, which takes a new upload by the phone.
  whatsapp.vencerArquivos();
  const velha = programa.mensagens[0] ?? assert.fail();
  assert.ok((await programa.baixar(velha)).equals(arquivo), 'brought again by the phone');
});

test('what the program sends shows on the phone as the shop meant it', async (t) => {
  const { whatsapp, programa } = await montar(t);
  const { socket } = programa;
  const maria = whatsapp.cliente('Maria');
  const { pn } = maria.telefone;
  const arquivo = Buffer.from('bytes de verdade '.repeat(5000));

  // Here the first half is what the library is given and the second is what the customer's phone
  // must show. A document without a caption shows its file name as its text.
  for (const [enviar, esperado] of [
    [
      { image: arquivo, caption: 'cardápio' },
      { tipo: 'foto', texto: 'cardápio' },
    ],
    [
      { document: arquivo, mimetype: 'application/pdf', fileName: 'conta.pdf' },
      { tipo: 'documento', texto: 'conta.pdf' },
    ],
    [
      { audio: arquivo, ptt: true, mimetype: 'audio/ogg; codecs=opus', seconds: 3 },
      { tipo: 'voz', segundos: 3 },
    ],
  ] as const) {
    const enviada = await socket.sendMessage(pn, enviar);
    const mensagem = await esperar(() => maria.recebidas.find(({ id }) => id === enviada?.key.id));
    assert.partialDeepStrictEqual(mensagem, esperado);
    // Comparing the bytes checks the whole way: encryption and upload by the library, then
    // download and opening on the phone.
    assert.ok((await maria.abrirArquivo(mensagem)).equals(arquivo), esperado.tipo);
  }

  const { key } = (await socket.sendMessage(pn, { text: 'São R$ 100' })) ?? assert.fail();
  // Looked up anew each time by the original id, because the edit, the reaction and the deletion
  // all point to that key and must change the same message.
  const naTela = () => maria.recebidas.find(({ id }) => id === key.id);
  await socket.sendMessage(pn, { text: 'São R$ 10', edit: key });
  await socket.sendMessage(pn, { react: { text: '👍', key } });
  // Both are compared together, so the reaction must survive next to the corrected text.
  await esperarIgual(() => [naTela()?.texto, naTela()?.reacaoDoOutro], ['São R$ 10', '👍']);
  await socket.sendMessage(pn, { delete: key });
  await esperar(() => naTela()?.apagada);

  await socket.sendPresenceUpdate('recording', pn);
  // Used as a barrier. The tunnel treats frames in order, so once this question is answered the
  // recording signal before it has been handled, and the check that follows is not merely too
  // early.
  await socket.fetchBlocklist();
  assert.equal(maria.outroEsta, 'parado', 'what a device types while it is offline is seen by nobody');
  // From now on the device counts as online, and the same kind of signal must reach the customer.
  await socket.sendPresenceUpdate('available');
  await socket.sendPresenceUpdate('composing', pn);
  await esperarIgual(() => maria.outroEsta, 'digitando');
});

test('changes of earlier messages, and people under hidden addresses', async (t) => {
  const { whatsapp, programa, chegar } = await montar(t);
  const joao = whatsapp.cliente('João', { privacidade: 'oculto' });
  joao.temporaria = true;

  const { key, message } = await chegar(await joao.escrever('quero 2'));
  // With `oculto` the chat runs under the hidden address, but the phone number still comes along
  // as the alternative. Rita, further down, is `secreto`, and there the alternative must be
  // missing.
  assert.deepEqual([key.remoteJid, key.remoteJidAlt], [joao.telefone.lid, joao.telefone.pn]);
  // Read from the raw message, as `conteudo` would have removed this wrapper.
  assert.ok(message?.ephemeralMessage);
  await programa.socket.sendMessage(joao.endereco, { text: 'anotado' });
  const resposta = await esperar(() => joao.recebidas[0]);

  const reacao = conteudo(await chegar(await joao.reagir(resposta.id, '❤️'))).reactionMessage;
  // `fromMe` is true because the key names the message reacted to, which the program sent, and not
  // the reaction itself.
  assert.deepEqual([reacao?.key?.id, reacao?.key?.fromMe, reacao?.text], [resposta.id, true, '❤️']);
  // An edit arrives as a message of its own with its own id, which is what `chegar` waits for; the
  // id of the original is inside. The deletion below works the same way.
  const edicao = conteudo(await chegar(await joao.editar(key.id ?? '', 'quero 3'))).protocolMessage;
  assert.deepEqual([edicao?.key?.id, edicao?.editedMessage?.conversation], [key.id, 'quero 3']);
  const apagamento = conteudo(await chegar(await joao.apagar(key.id ?? ''))).protocolMessage;
  assert.equal(apagamento?.key?.id, key.id);

  joao.gravar();
  // One event maps each person to a presence, hence lists within a list that have to be flattened.
  const presencas = () =>
    programa.eventos('presence.update').map(({ presences }) => Object.values(presences));
  await esperar(() =>
    presencas()
      .flat()
      .some(({ lastKnownPresence }) => lastKnownPresence === 'recording'),
  );

  const secreta = whatsapp.cliente('Rita', { privacidade: 'secreto' });
  const dela = await chegar(await secreta.escrever('oi'));
  assert.deepEqual([dela.key.remoteJid, dela.key.remoteJidAlt], [secreta.telefone.lid, undefined]);
});

test('people of the shop write on its own phone, and keep names there', async (t) => {
  const { whatsapp, programa, chegar } = await montar(t);
  const { loja } = whatsapp;
  const maria = whatsapp.cliente('Maria');
  const aMao = await chegar(await loja.com(maria).escrever('Aqui é a dona'));
  // Written by hand on the shop's phone, it reaches the linked program as its own message, filed
  // under the customer's chat.
  assert.deepEqual([aMao.key.remoteJid, aMao.key.fromMe], [maria.telefone.pn, true]);
  assert.equal(maria.recebidas[0]?.texto, 'Aqui é a dona');

  await loja.salvarContato(maria, 'Maria da padaria');
  // Takes the newest event, as others may have come before; until there is one this is undefined
  // and the wait goes on.
  const [contato] = await esperar(() => programa.eventos('contacts.upsert').at(-1));
  assert.partialDeepStrictEqual(contato, { id: maria.telefone.pn, name: 'Maria da padaria' });
});

test('two hundred chats of the past reach a new device, with names and what is unread', async (t) => {
  // `montar` would link the program too early: the chats, the saved name and Maria's message have
  // to exist before the new device asks for the past.
  const whatsapp = await abrirWhatsapp();
  t.after(() => whatsapp.fechar());
  await whatsapp.encher({ conversas: 200, mensagens: 50 });
  const maria = whatsapp.cliente('Maria');
  await whatsapp.loja.salvarContato(maria, 'Maria da padaria');
  // 86,400,000 milliseconds are one day, so this message lies in the past like the others.
  await maria.escrever('ontem', { quando: Date.now() - 86_400_000 });

  const programa = await abrirPrograma(whatsapp);
  t.after(() => programa.parar());
  // 200 chats of 50 messages make 10,000, and Maria's one makes 10,001. An exact count catches
  // both lost and repeated messages.
  assert.equal(programa.historico.length, 200 * 50 + 1);
  // The past comes in several batches, so chats and contacts are gathered from all of them before
  // looking for Maria.
  const lotes = programa.eventos('messaging-history.set');
  const conversa = lotes.flatMap(({ chats }) => chats).find(({ id }) => id === maria.telefone.pn);
  assert.equal(conversa?.unreadCount, 1);
  // A person may appear more than once among the contacts, and not every entry needs to carry the
  // saved name.
  const nomes = lotes.flatMap(({ contacts }) => contacts).filter(({ id }) => id === maria.telefone.pn);
  assert.ok(nomes.some(({ name }) => name === 'Maria da padaria'));
});

test('groups, posts and pictures', async (t) => {
  const { whatsapp, programa, chegar } = await montar(t);
  const { socket } = programa;
  const maria = whatsapp.cliente('Maria');
  const grupo = whatsapp.grupo('Fornecedores do bairro', [maria]);
  const grupos = Object.values(await socket.groupFetchAllParticipating());
  assert.deepEqual(
    grupos.map(({ id, subject }) => [id, subject]),
    [[grupo.id, 'Fornecedores do bairro']],
  );
  const tabela = await chegar(await maria.escreverNoGrupo(grupo, 'Mussarela kg 32,90'));
  // In a group `remoteJid` is the group and `participant` the person who wrote. Posts follow the
  // same pattern, with `status@broadcast` in place of the group.
  assert.deepEqual([tabela.key.remoteJid, tabela.key.participant], [grupo.id, maria.telefone.pn]);

  const { key } = await chegar(await maria.publicar('Hoje tem feira!'));
  assert.deepEqual([key.remoteJid, key.participant], ['status@broadcast', maria.telefone.pn]);
  await socket.readMessages([key]);
  await esperar(() => maria.publicacoes[0]?.vista);
  const retirada = await chegar(await maria.tirarPublicacao(key.id ?? ''));
  assert.equal(conteudo(retirada).protocolMessage?.key?.id, key.id);

  // A function, because the same question is asked three times with different answers: no picture,
  // a picture, and one that only contacts may see.
  const foto = () => socket.profilePictureUrl(maria.telefone.pn);
  await assert.rejects(foto, /item-not-found/);
  maria.telefone.foto = Buffer.from('um rosto');
  // The address that came back is really fetched, so the picture must be served there too and not
  // just announced.
  assert.equal(await (await fetch((await foto()) ?? '')).text(), 'um rosto');
  maria.fotoSoParaContatos = true;
  await assert.rejects(foto, /not-authorized/);
});

test('a phone that is off gets its messages later, a new one too, and old numbers are found', async (t) => {
  const { whatsapp, programa } = await montar(t);
  const { socket } = programa;
  const ana = whatsapp.cliente('Ana', { numero: '551188887777' });
  const achados = await socket.onWhatsApp('5511988887777', '5511977776666');
  // Ana's account lacks the ninth digit: `mesmoNumero` reduces 5511988887777 to 551188887777,
  // which is hers. The result must carry her registered address, and the second number, which
  // nobody has, is left out.
  assert.deepEqual(achados, [{ jid: ana.telefone.pn, exists: true }]);

  ana.desligar();
  await socket.sendMessage(ana.telefone.pn, { text: 'Seu pedido saiu' });
  // Another barrier: when this answer comes, the message before it has reached the server, so the
  // empty list shows that it is being held back for the phone.
  await socket.fetchBlocklist();
  assert.deepEqual(ana.recebidas, []);
  await ana.ligar();
  await esperarIgual(() => ana.recebidas.map(({ texto }) => texto), ['Seu pedido saiu']);

  // Nobody can open what was encrypted for the old phone; the new one asks for it again.
  ana.telefone.trocar();
  // The program still encrypts for the old phone's keys. The text shows up only after the new
  // phone has asked again and the library has encrypted it anew.
  await socket.sendMessage(ana.telefone.pn, { text: 'Chegou aí?' });
  await esperarIgual(() => ana.recebidas.at(-1)?.texto, 'Chegou aí?');
});

test('an answer that was on its way while the customer had to repeat herself opens, and what does not open keeps its place', async (t) => {
  const { whatsapp, programa, chegar } = await montar(t);
  // `sendNode` goes below `sendMessage`, which lets the test decide when a text is encrypted, when
  // it leaves and under which id.
  const { sendNode, signalRepository: cifra } = programa.socket;
  const maria = whatsapp.cliente('Maria');
  const jid = maria.telefone.pn;
  const fechar = (conversation: string) =>
    cifra.encryptMessage({ jid, data: encodeWAMessage({ conversation }) });
  // The `type` from the encryption goes along, as the receiver needs it to tell a message that
  // opens a session from one within a session.
  const mandar = (id: string, { type, ciphertext }: Awaited<ReturnType<typeof fechar>>) => {
    const fechada = { tag: 'enc', attrs: { v: '2', type }, content: ciphertext };
    return sendNode({ tag: 'message', attrs: { id, to: jid, type: 'text' }, content: [fechada] });
  };
  const ouvidas = () => maria.recebidas.map(({ texto }) => texto);

  await chegar(await maria.escrever('Tem pão?'));
  // Encrypted now but sent only after the repetition below, like an answer that was still on its
  // way.
  const aCaminho = await fechar('Tem sim!');
  const { decryptMessage } = cifra;
  // Fails exactly once: it puts the real function back before throwing, so the repeated message
  // can be opened.
  cifra.decryptMessage = async () => {
    cifra.decryptMessage = decryptMessage;
    throw new Error('it does not open');
  };
  await maria.escrever('E bolo?');
  await esperar(() =>
    programa.mensagens.some((uma) => conteudo(uma).extendedTextMessage?.text === 'E bolo?'),
  );
  await mandar('1', aCaminho);
  // The text encrypted before the repetition must still open afterwards.
  await esperarIgual(ouvidas, ['Tem sim!']);

  // Number 2 cannot be opened at first and number 3 arrives meanwhile. When 2 comes again
  // readable, it must stand before 3, in the place of its first arrival.
  await mandar('2', { type: 'msg', ciphertext: Buffer.from('rabiscos') });
  await mandar('3', await fechar('De fubá'));
  await mandar('2', await fechar('Bolo também!'));
  await esperarIgual(ouvidas, ['Tem sim!', 'Bolo também!', 'De fubá']);
});

test('refusals: every message, those to people who never wrote, or only files', async (t) => {
  const { whatsapp, programa } = await montar(t);
  const maria = whatsapp.cliente('Maria');
  const estranho = whatsapp.cliente('Estranho');
  // Having written once is what sets Maria apart from the stranger when the restriction comes.
  await maria.escrever('oi');
  // Status 0 is an error in Baileys, and the first stub parameter carries the server's code. A
  // refused message does not make `sendMessage` fail; it shows up only here.
  const erros = () =>
    programa
      .eventos('messages.update')
      .flat()
      .filter(({ update }) => update.status === 0)
      .map(({ key, update }) => [key.remoteJid, update.messageStubParameters?.[0]]);

  whatsapp.restringir(true);
  // The stranger comes first, so when Maria has her message the other one has already been sent,
  // and his empty list means something.
  for (const { telefone } of [estranho, maria])
    await programa.socket.sendMessage(telefone.pn, { text: 'Promoção!' });
  await esperar(() => maria.recebidas.length);
  assert.deepEqual(estranho.recebidas, []);
  await esperarIgual(erros, [[estranho.telefone.pn, '463']]);

  // This refusal makes no exceptions: even Maria, who could be answered under the restriction,
  // gets nothing.
  whatsapp.recusarMensagens('479');
  await programa.socket.sendMessage(maria.telefone.pn, { text: 'de novo' });
  await esperarIgual(() => erros().at(-1), [maria.telefone.pn, '479']);

  whatsapp.recusarMensagens(null);
  // Messages pass again and only files are refused. The upload comes before the message, so this
  // time the call itself rejects.
  whatsapp.pararArquivos(true);
  const foto = { image: Buffer.from('cardápio') };
  await assert.rejects(programa.socket.sendMessage(maria.telefone.pn, foto), /upload failed/);
});

test('a line that breaks, at any moment, loses nothing that customers wrote', async (t) => {
  const { whatsapp, programa } = await montar(t);
  const maria = whatsapp.cliente('Maria');
  const textos = () => programa.mensagens.map((uma) => conteudo(uma).extendedTextMessage?.text);

  whatsapp.ficar('fora');
  await esperar(() => programa.quedas.length > 1);
  // Both are written while nobody can get in, so they can reach the program only after the line is
  // back.
  await maria.escrever('um');
  await maria.escrever('dois');
  // The returning device loses its line while catching up and has to return once more. The exact
  // list below demands both texts, in order and without repeats.
  whatsapp.cortarAoPorEmDia();
  whatsapp.ficar('normal');
  await esperarIgual(textos, ['um', 'dois']);

  // Earlier breaks are already in the list, so the new one is recognised by the list growing.
  const quedas = programa.quedas.length;
  // The third thing the server says from now on still goes out, then the lines break: the count
  // runs 3, 2, 1, 0 and cuts at 0.
  whatsapp.cortarDepoisDe(3);
  for (const texto of ['três', 'quatro', 'cinco', 'seis']) await maria.escrever(texto);
  await esperar(() => programa.quedas.length > quedas);
  // The library may drop what it has just confirmed when its line breaks; a program has to take it earlier. WhatsApp owes
  // only what nobody has confirmed.
  await esperarIgual(
    () => maria.mensagens.filter((uma) => uma.situacao === 'enviada' && !textos().includes(uma.texto)),
    [],
  );
});

test('a silent server, a slow one, and a device that the owner removes on the phone', async (t) => {
  const { whatsapp, programa } = await montar(t);
  whatsapp.ficar('mudo');
  // The question gets no answer and runs out after 300 milliseconds; the catch turns that into a
  // value to compare. An answer would make the test fail.
  assert.equal(await programa.socket.query(PERGUNTA, 300).catch(() => 'calado'), 'calado');
  whatsapp.ficar('lento');
  const inicio = performance.now();
  assert.ok(await programa.socket.fetchBlocklist());
  // The server holds each answer for 1000 milliseconds; 900 leaves room for inexact timers.
  assert.ok(performance.now() - inicio > 900);
  whatsapp.ficar('normal');

  whatsapp.loja.desconectarAparelhos();
  await esperar(() => programa.quedas.at(-1) === 401);
  // Connecting again with the old credentials must be refused as well, since the server no longer
  // knows the device. Two 401s are counted because the last one alone would already match from the
  // removal.
  await programa.conectar();
  await esperar(
    () => programa.quedas.at(-1) === 401 && programa.quedas.filter((uma) => uma === 401).length === 2,
  );
});

test('two computers of the shop see what each of them sends', async (t) => {
  const { whatsapp, programa } = await montar(t);
  const outro = await abrirPrograma(whatsapp);
  t.after(() => outro.parar());
  const maria = whatsapp.cliente('Maria');
  const enviada = await programa.socket.sendMessage(maria.telefone.pn, { text: 'do balcão' });
  // The second computer must get the message under the same id and marked as its own, although it
  // did not send it.
  const vista = await esperar(() => outro.mensagens.find(({ key }) => key.id === enviada?.key.id));
  assert.deepEqual([vista.key.remoteJid, vista.key.fromMe], [maria.telefone.pn, true]);
  // With two linked devices the customer must still receive a single message.
  assert.equal(maria.recebidas.length, 1);
});

/**
 * The same question that `fetchBlocklist` asks, written out so that `query` can be given its own
 * short time limit.
 */
const PERGUNTA = { tag: 'iq', attrs: { to: 's.whatsapp.net', type: 'get', xmlns: 'blocklist' } };
