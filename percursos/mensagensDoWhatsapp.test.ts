/*
 * Tests the shop's WhatsApp connection directly, without the program's windows, against a
 * simulated WhatsApp with customers on the other end. `pareada` gives each test a linked
 * connection and a customer, Ana; the test then acts on one side and looks at the other. What
 * travels between them takes time, so results are mostly awaited with `esperar` and
 * `esperarIgual`, and a plain assertion stands where the answer must already be there. The
 * receipts on the shop's messages grow from 2, held by WhatsApp, to 3, on the customer's phone,
 * and 4, read.
 */
import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import type { OpcoesDaConexao } from '../app/whatsapp/conexao.ts';
import { esperar, esperarIgual } from '../simulacao/computador/esperar.ts';
import { ANA, montar, parear } from './apoioDoWhatsapp.ts';

/**
 * The same bytes also go out as a PDF and as a voice message: what counts is that they arrive
 * unchanged, not what they show.
 */
const JPEG = Buffer.from('ffd8ffe000104a46494600010100000100010000ffd9', 'hex');

async function pareada(t: TestContext, opcoes: Partial<OpcoesDaConexao> = {}) {
  // Pauses between messages take no time here. `opcoes` comes last, so a test can put its own
  // `esperar` or clock in place of this one.
  const tudo = await montar(t, { esperar: async () => {}, ...opcoes });
  await parear(tudo.whatsapp, tudo.conexao);
  const ana = tudo.whatsapp.cliente('Ana', { numero: ANA });
  // Undefined until Ana's conversation has a message, so `esperar(ultima)` waits for the first one
  // to come in.
  const ultima = () => tudo.conexao.conversa(ANA)?.mensagens.at(-1);
  return { ...tudo, ana, ultima };
}

test('what the shop sends arrives as it was meant, and shows how far it came', async (t) => {
  const { conexao, ana, ultima } = await pareada(t);
  const pergunta = await ana.escrever('tem pão?');
  await esperar(ultima);

  // The number is written as people write it and the text has spaces around it; the message still
  // finds Ana and arrives trimmed.
  assert.partialDeepStrictEqual(await conexao.enviar('(11) 98888-7777', ' tem sim ', { citar: pergunta }), {
    ok: true,
  });
  await esperar(() => ana.recebidas[0]);
  assert.partialDeepStrictEqual(ana.recebidas[0], { texto: 'tem sim', citada: pergunta });
  assert.deepEqual(ultima()?.citacao, { id: pergunta, texto: 'tem pão?' });
  ana.ler();
  await esperarIgual(() => ultima()?.recibo, 4);

  await conexao.enviarArquivo(ANA, { nome: 'pao.jpg', mime: 'image/jpeg', bytes: JPEG }, 'olha só');
  await conexao.enviarArquivo(ANA, { nome: 'lista.pdf', mime: 'application/pdf', bytes: JPEG }, 'preços');
  await conexao.enviarAudio(ANA, { bytes: JPEG, segundos: 3.4 });
  await esperar(() => ana.recebidas.length === 4);
  const [, foto, documento, voz] = ana.recebidas;
  // The 3.4 seconds of the recording arrive as a whole 3.
  assert.partialDeepStrictEqual(
    [foto, documento, voz],
    [{ tipo: 'foto', texto: 'olha só' }, { tipo: 'documento' }, { tipo: 'voz', segundos: 3 }],
  );
  assert.deepEqual(foto && (await ana.abrirArquivo(foto)), JPEG);
  // In the conversation every file is a line of text: a photo shows its caption, a document its
  // name and caption, a voice message a fixed label.
  assert.deepEqual(
    conexao.conversa(ANA)?.mensagens.map(({ texto }) => texto),
    ['tem pão?', 'tem sim', 'olha só', '📎 lista.pdf — preços', '🎤 Áudio'],
  );
  assert.partialDeepStrictEqual(await conexao.midia(foto?.id ?? ''), { ok: true, mime: 'image/jpeg' });
});

test('what a customer sends opens, also when it travels in an envelope or has left the server', async (t) => {
  const { whatsapp, conexao, ana, textos } = await pareada(t);
  // Set before the first file, so that the photo and the list both travel in the envelope.
  ana.temporaria = true;
  const foto = await ana.mandarFoto(JPEG, { legenda: 'desse' });
  const lista = await ana.mandarDocumento(JPEG, { nome: 'lista.pdf', legenda: 'o que falta' });
  // Sorted because the two may come in either order.
  await esperarIgual(() => textos()?.toSorted(), ['desse', '📎 lista.pdf — o que falta']);

  await ana.escrever('esta', { citando: lista });
  // A quoted document shows its name without the caption, unlike its line in the conversation.
  await esperarIgual(() => conexao.conversa(ANA)?.mensagens.at(-1)?.citacao?.texto, '📎 lista.pdf');

  whatsapp.vencerArquivos();
  // A photo keeps its type and has no name; the document comes back under the general type, with
  // the name it was sent with.
  for (const [id, mime, nome] of [
    [foto, 'image/jpeg', ''],
    [lista, 'application/octet-stream', 'lista.pdf'],
  ] as const) {
    assert.deepEqual(await conexao.midia(id), { ok: true, mime, nome, bytes: JPEG });
  }
  // The round films that phones take with one finger.
  await ana.mandar({ ptvMessage: { mimetype: 'video/mp4' } });
  await esperarIgual(() => conexao.conversa(ANA)?.ultima?.texto, '🎥 Vídeo');

  conexao.guardarSessao();
  assert.partialDeepStrictEqual(await conexao.midia(foto), { ok: true });
});

test('people who never wrote get the shop one by one, at the address that WhatsApp knows', async (t) => {
  // The pauses are noted down instead of waited for. With the clock standing still at one instant,
  // each figure counts from the same start.
  const esperas: number[] = [];
  const { whatsapp, conexao } = await pareada(t, {
    agora: () => 1_000_000,
    esperar: async (ms) => esperas.push(ms),
  });
  // Her account is older than the ninth digit that everybody dials today.
  const lurdes = whatsapp.cliente('Dona Lurdes', { numero: '551187776666' });
  const outros = ['Bia', 'Caio'].map((nome) => whatsapp.cliente(nome));
  const numeros = ['11 98777-6666', ...outros.map(({ telefone }) => telefone.numero)];

  const envios = await Promise.all(numeros.map((numero) => conexao.enviar(numero, 'Seu pedido saiu')));
  assert.deepEqual(
    envios.map(({ ok }) => ok),
    [true, true, true],
  );
  // The first of the three goes at once and needs no pause; the others follow at steps of 6000,
  // giving 6000 and 12000.
  assert.deepEqual(esperas, [6000, 12000]);
  await esperar(() => [lurdes, ...outros].every(({ recebidas }) => recebidas.length === 1));
  // Dialled with the ninth digit, she is still reached at the shorter number of her account.
  assert.equal(conexao.caixaDeEntrada.jidPara('5511987776666'), lurdes.telefone.pn);

  // The second part of a message waits with the first, not before it.
  await Promise.all([conexao.enviar('11 97777-0000', 'um'), conexao.enviar('11 97777-0000', 'dois')]);
  // Both parts share one place in the line, the next after 12000, so 18000 appears twice and not
  // 18000 and 24000.
  assert.deepEqual(esperas.slice(2), [18000, 18000]);
  assert.deepEqual(await conexao.enviar('11 97777-0000', 'três'), {
    ok: false,
    erro: 'esse número não tem WhatsApp (ou está errado) — confira o DDD e o nono dígito',
  });
});

test('what WhatsApp refuses after all is marked, and a line that is down says so at once', async (t) => {
  const { whatsapp, conexao, ana, ultima } = await pareada(t);
  await ana.escrever('oi');
  await esperar(ultima);
  whatsapp.recusarMensagens('479');
  // The refusal comes after the message has left, so the send itself succeeds and the mark appears
  // on the message later.
  assert.equal((await conexao.enviar(ANA, 'olá')).ok, true);
  await esperarIgual(() => ultima()?.recusada, true);

  whatsapp.cortar();
  // Without this wait the send could still meet a connection that believes it is up, and its
  // answer would be a different one.
  await esperar(() => conexao.estado === 'caiu');
  const semConexao = { ok: false, erro: 'o WhatsApp não está conectado' };
  assert.deepEqual(await conexao.enviar(ANA, 'alô'), semConexao);
  assert.deepEqual(await conexao.reagir(ANA, ultima()?.id ?? '', '👍'), semConexao);
  // Blank text is refused before the connection is looked at, so the error is about the text
  // although the line is down.
  assert.partialDeepStrictEqual(await conexao.enviar(ANA, '  '), { erro: 'faltou número ou texto' });
});

test('what a dead line swallowed arrives over the next one, once', async (t) => {
  const { whatsapp, conexao, ana, ultima } = await pareada(t);
  await ana.escrever('saiu?');
  await esperar(ultima);
  await conexao.enviar(ANA, 'ainda não');
  await esperarIgual(() => ultima()?.recibo, 3);

  whatsapp.ficar('mudo');
  assert.equal((await conexao.enviar(ANA, 'Seu pedido saiu')).ok, true);
  // The send was reported as done, but no receipt has come: this is the message that the next line
  // has to carry.
  assert.equal(ultima()?.recibo, undefined);
  whatsapp.cortar();
  whatsapp.ficar('normal');
  // Nothing in the test calls `conectar`: the connection comes back on its own and sends the
  // message again.
  await esperarIgual(() => ultima()?.recibo, 3);
  assert.deepEqual(
    ana.recebidas.map(({ texto }) => texto),
    ['ainda não', 'Seu pedido saiu'],
  );

  // Her phone is off: WhatsApp has the message, and the shop need not send it again.
  ana.desligar();
  await conexao.enviar(ANA, 'Chegou?');
  await esperarIgual(() => ultima()?.recibo, 2);
});

test('whenever the line breaks, what is said to have failed did not arrive, and the rest stands in the conversation', async (t) => {
  const { whatsapp, conexao, ana, ultima, textos } = await pareada(t);
  // Tries to connect again and again until the state says so, since the attempt itself may fall
  // victim to a cut.
  const ligar = () => esperar(() => conexao.conectar().then(() => conexao.estado === 'ligado'));
  await ana.escrever('oi');
  await esperar(ultima);
  const sairam: string[] = [];
  for (let i = 0; i < 40; i++) {
    await ligar();
    // The cut moves from 1 to 5 and starts over, so in 40 rounds each of the five points is hit
    // eight times.
    whatsapp.cortarDepoisDe(1 + (i % 5));
    if ((await conexao.enviar(ANA, `${i}`)).ok) sairam.push(`${i}`);
  }
  whatsapp.cortarDepoisDe(Number.POSITIVE_INFINITY);
  await ligar();
  // One comparison catches both mistakes: a message reported as failed that arrived after all, and
  // one reported as sent that was lost, doubled or out of order.
  await esperarIgual(() => ana.recebidas.map(({ texto }) => texto), sairam);
  assert.deepEqual(textos(), ['oi', ...sairam]);
});

test('each side changes its own messages, and the other sees it', async (t) => {
  const { conexao, ana, eventos } = await pareada(t);
  const dela = await ana.escrever('quero dois');
  await esperar(() => conexao.conversa(ANA));
  const enviada = await conexao.enviar(ANA, 'São R$ 120,00');
  // `assert.fail` never returns, which leaves `daLoja` a plain string, and a send without an id
  // stops the test here.
  const daLoja = (enviada.ok && enviada.id) || assert.fail();
  await esperar(() => ana.recebidas[0]);
  const linha = (id: string) => conexao.conversa(ANA)?.mensagens.find((mensagem) => mensagem.id === id);

  await ana.editar(dela, 'quero três');
  await ana.reagir(daLoja, '👍');
  await esperarIgual(() => [linha(dela)?.texto, linha(daLoja)?.reacoes], ['quero três', { cliente: '👍' }]);
  assert.deepEqual(await conexao.reagir(ANA, dela, ' ❤️ '), { ok: true });
  assert.partialDeepStrictEqual(await conexao.editarMensagem(ANA, daLoja, 'São R$ 180,00'), { ok: true });
  // The count of 1 shows that the edit changed the message in place and did not send another.
  await esperarIgual(
    () => [ana.mensagens[0]?.reacaoDoOutro, ana.recebidas[0]?.texto, ana.recebidas.length],
    ['❤️', 'São R$ 180,00', 1],
  );

  // A changed client may ask for anything; the shop's price stays.
  await ana.editar(daLoja, 'São R$ 1,00');
  await ana.apagar(daLoja);
  // Sent last on purpose: once her own message shows as deleted, the two attempts on the shop's
  // message have had their turn, and the check of the price is not too early.
  await ana.apagar(dela);
  await esperar(() => linha(dela)?.apagada);
  assert.equal(linha(daLoja)?.texto, 'São R$ 180,00');

  assert.partialDeepStrictEqual(await conexao.apagarMensagem(ANA, dela), {
    erro: 'só dá para apagar ou editar o que a loja mandou',
  });
  assert.partialDeepStrictEqual(await conexao.apagarMensagem(ANA, daLoja), { ok: true });
  await esperar(() => ana.recebidas[0]?.apagada);
  // Has to follow the deletion, because it is the deletion that this error speaks of.
  assert.partialDeepStrictEqual(await conexao.editarMensagem(ANA, daLoja, 'x'), {
    erro: 'essa mensagem já foi apagada',
  });
  // Only her first message counts as a new one; edits, reactions, deletions and what the shop
  // sends raise no event of this type.
  assert.equal(eventos.filter(({ tipo }) => tipo === 'mensagem').length, 1);
});

test('a person behind a hidden address is one conversation, whoever of the shop writes to her', async (t) => {
  const { whatsapp, conexao, textos } = await pareada(t);
  const bia = whatsapp.cliente('Bia', { numero: '5511977776666', privacidade: 'oculto' });
  await bia.escrever('oi');
  await esperarIgual(() => textos('5511977776666'), ['oi']);
  // This one is written on the shop's phone, not by the program, and must land in the same
  // conversation.
  await whatsapp.loja.com(bia).escrever('do celular');
  await esperarIgual(() => textos('5511977776666'), ['oi', 'do celular']);
  await conexao.enviar('5511977776666', 'do computador');
  await esperar(() => bia.recebidas.length === 2);
  bia.ler();
  await esperarIgual(() => conexao.conversa('5511977776666')?.mensagens.at(-1)?.recibo, 4);
  bia.digitar();
  // The typing sign is found under her number too, not under the hidden address.
  await esperar(() => conexao.situacao().digitando['5511977776666']);
  assert.equal(conexao.situacao().conversas.length, 1);
});

test('an account without the ninth digit is one conversation, however people dial its number', async (t) => {
  const { whatsapp, conexao, textos } = await pareada(t);
  // The two cover both orders: Cida writes before the shop does, and Rui is written to first.
  // Dialled as (31) 98888-7777, Cida's account is 553188887777, one digit shorter.
  const [cida, rui] = ['553188887777', '553177776666'].map((numero) => whatsapp.cliente(numero, { numero }));
  await cida?.escrever('a conta?');
  await esperar(() => textos('553188887777'));
  await conexao.enviar('(31) 98888-7777', 'R$ 50');
  await conexao.enviar('(31) 97777-6666', 'Seu pedido saiu');
  await rui?.escrever('obrigado');
  await esperarIgual(() => textos('31 97777-6666'), ['Seu pedido saiu', 'obrigado']);
  assert.deepEqual(textos('31 98888-7777'), ['a conta?', 'R$ 50']);
  assert.equal(conexao.situacao().conversas.length, 2);
});

test('posts of contacts and their pictures are looked at without a trace in the inbox', async (t) => {
  const { whatsapp, conexao, ana } = await pareada(t);
  const bia = whatsapp.cliente('Bia', { privacidade: 'oculto' });
  await ana.publicar('bom dia');
  const foto = await ana.publicarFoto(JPEG, 'bolo');
  const daBia = await bia.publicar('vendo bicicleta');
  // Counts the posts not yet seen, by contact: two from Ana, the text and the photo, and one from
  // Bia.
  await esperarIgual(
    () =>
      Object.fromEntries(conexao.statusDosContatosAgora().map(({ nome, naoVistos }) => [nome, naoVistos])),
    { Ana: 2, Bia: 1 },
  );
  assert.partialDeepStrictEqual(await conexao.midia(foto), { ok: true, bytes: JPEG });
  assert.deepEqual(await conexao.verStatus(foto), { ok: true });
  // Looking at a post is not a private matter: Ana's side learns of it.
  await esperar(() => ana.publicacoes.find(({ id }) => id === foto)?.vista);
  await bia.tirarPublicacao(daBia);
  // Bia's single post is withdrawn, so she leaves the list and Ana alone remains.
  await esperarIgual(() => conexao.statusDosContatosAgora().length, 1);
  assert.deepEqual(conexao.situacao().conversas, []);

  ana.telefone.foto = JPEG;
  const comFoto = await conexao.fotoDoContato(ANA);
  assert.match((comFoto.ok && comFoto.url) || '', /^https:\/\//);
  ana.telefone.foto = null;
  // The small picture is answered as before although she has removed it, while the large one is
  // asked for anew and comes back as null.
  assert.deepEqual(await conexao.fotoDoContato(ANA), comFoto);
  assert.deepEqual(await conexao.fotoGrandeDoContato(ANA), { ok: true, url: null });
});
