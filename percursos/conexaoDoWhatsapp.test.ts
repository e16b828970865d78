/*
 * These tests connect the shop's side of WhatsApp to a simulated service and break that link in
 * several ways: a saved and reopened session, a computer removed from the phone, a foreign network
 * and lines cut at random. Each begins with montar, pairs by reading the code, and then compares
 * what customers wrote with the texts and events on the shop's side. A session lives in a folder,
 * so opening the same folder again stands for the next day.
 */
import assert from 'node:assert/strict';
import { existsSync } from 'node:fs';
import { test } from 'node:test';
import { temSessaoGravada } from '../app/whatsapp/conexao.ts';
import { esperar, esperarIgual } from '../simulacao/computador/esperar.ts';
import { desviar, ligarTerceiro } from '../simulacao/rede/rede.ts';
import { ANA, abrir, montar, parear } from './apoioDoWhatsapp.ts';

test('a phone reads the code once; history, news and restarts follow, until somebody removes the computer', async (t) => {
  const { whatsapp, pasta, conexao, eventos, textos } = await montar(t);
  const ana = whatsapp.cliente('Ana', { numero: ANA });
  await ana.escrever('bom dia');
  await whatsapp.loja.com(ana).escrever('olá');

  await conexao.conectar();
  await esperar(() => conexao.estado === 'esperando-qr');
  assert.match(conexao.qr ?? '', /^data:image\/png;base64,/);
  // Showing a code is not yet being paired: no session may count as saved before the phone reads
  // it.
  assert.equal(temSessaoGravada(conexao.pastaDaSessao), false);
  whatsapp.loja.lerCodigo(conexao.textoDoQr);
  await esperarIgual(() => textos(), ['bom dia', 'olá']);
  assert.partialDeepStrictEqual(conexao.situacao(), {
    estado: 'ligado',
    qr: null,
    meuNumero: '5511999990000',
  });
  // History fills the conversation but raises no message event, so old lines are not taken for new
  // ones.
  assert.deepEqual(
    eventos.filter(({ tipo }) => tipo === 'mensagem'),
    [],
  );

  await ana.escrever('tem pão?');
  await esperarIgual(() => textos(), ['bom dia', 'olá', 'tem pão?']);
  // The wait for 'desligado' comes before Ana writes again, so that 'alô?' finds nobody connected
  // and is left for the next opening.
  conexao.guardarSessao();
  await esperar(() => conexao.estado === 'desligado');
  await ana.escrever('alô?');

  const amanha = abrir(t, pasta);
  assert.equal(temSessaoGravada(amanha.conexao.pastaDaSessao), true);
  await amanha.conexao.reconectar();
  // Only the line missed meanwhile shows up here; the earlier ones come back with the history of
  // the second pairing, below.
  await esperarIgual(() => amanha.textos(), ['alô?']);

  whatsapp.loja.desconectarAparelhos();
  await esperar(() => amanha.conexao.estado === 'desligado');
  assert.partialDeepStrictEqual(amanha.eventos.at(-1), { motivo: 'desconectado-no-celular' });
  assert.equal(existsSync(amanha.conexao.pastaDaSessao), false);

  // Paired again, it goes on where it was.
  await parear(whatsapp, amanha.conexao);
  await esperarIgual(() => amanha.textos()?.toSorted(), ['alô?', 'bom dia', 'olá', 'tem pão?']);
});

test('a customer can open every answer that is sent the moment she writes', async (t) => {
  const { whatsapp, conexao } = await montar(t, {
    aoMudar(evento) {
      // The shop's own messages are skipped, or an answer could set off further answers.
      if (evento.tipo !== 'mensagem' || evento.mensagem.minha) return;
      const { texto } = evento.mensagem;
      // The second answer is sent only once the first has gone through, which fixes their order on
      // Ana's phone.
      void conexao.enviar(ANA, `${texto}: um`).then(() => conexao.enviar(ANA, `${texto}: dois`));
    },
  });
  await parear(whatsapp, conexao);
  const ana = whatsapp.cliente('Ana', { numero: ANA });
  const respostas: string[] = [];
  for (const texto of ['pão', 'leite', 'café']) {
    await ana.escrever(texto);
    respostas.push(`${texto}: um`, `${texto}: dois`);
    // Compares everything received so far, so after 'leite' there must be exactly four answers in
    // order.
    await esperarIgual(() => ana.recebidas.map((uma) => uma.texto), respostas);
  }
});

test('what a customer sends keeps its order, all at once or half of it while the shop is away', async (t) => {
  const { whatsapp, conexao, eventos, textos } = await montar(t);
  await parear(whatsapp, conexao);
  const pedido = ['oi', 'quero 2 pães', 'e 1 leite', 'sem o leite'];
  // Even numbers are 'aberto' and odd ones 'oculto', six customers of each.
  const clientes = Array.from({ length: 12 }, (_, i) =>
    whatsapp.cliente(`Cliente ${i}`, { privacidade: i % 2 ? 'oculto' : 'aberto' }),
  );
  // Nothing is awaited between the calls: the first round puts 12 * 4 = 48 messages on their way
  // together.
  const escrever = (...falas: string[]) =>
    Promise.all(clientes.flatMap((cliente) => falas.map((texto) => cliente.escrever(texto))));
  // Order is checked within each customer's conversation, not between customers.
  const todosTem = async (...falas: string[]) => {
    for (const { telefone } of clientes) await esperarIgual(() => textos(telefone.numero), falas);
  };
  await escrever(...pedido);
  await todosTem(...pedido);

  whatsapp.cortar();
  await esperar(() => conexao.estado === 'caiu');
  await escrever('mais 3 pães', 'e café');
  // Events before this point are left out, so the wait below ends on a message that came after the
  // reconnection. 'sem o café' is then written while others may still be arriving, and must
  // nevertheless come last.
  const antes = eventos.length;
  await conexao.conectar();
  await esperar(() => eventos.slice(antes).some(({ tipo }) => tipo === 'mensagem'));
  await escrever('sem o café');
  await todosTem(...pedido, 'mais 3 pães', 'e café', 'sem o café');
});

test('a hotel-like network that asks for a password does not unpair the shop', async (t) => {
  const { whatsapp, pasta, conexao } = await montar(t);
  await parear(whatsapp, conexao);
  conexao.guardarSessao();
  // Answers 401 in the name of WhatsApp's host. The connection has to treat that as a fallen line
  // and keep its saved session.
  const porteiro = await ligarTerceiro(['web.whatsapp.com'], () => new Response(null, { status: 401 }));
  t.after(desviar(porteiro));
  t.after(() => porteiro.desligar());

  const depois = abrir(t, pasta);
  await depois.conexao.reconectar();
  await esperar(() => depois.conexao.estado === 'caiu');
  assert.equal(temSessaoGravada(depois.conexao.pastaDaSessao), true);
});

test('no message is lost and none comes twice, however often the line breaks', async (t) => {
  const { whatsapp, conexao, eventos } = await montar(t);
  await parear(whatsapp, conexao);
  const clientes = ['Ana', 'Bia', 'Caio'].map((nome) => whatsapp.cliente(nome));
  // Holds the ids that escrever gives back, to be matched with the ids in the events.
  const escritas: string[] = [];
  const conversar = async () => {
    for (const cliente of clientes)
      escritas.push(await cliente.escrever('oi'), await cliente.escrever('e aí?'));
  };

  for (let queda = 0; queda < 50; queda++) {
    // Ten of the fifty rounds, 0, 5, 10 and so on, also ask for a cut while catching up.
    if (queda % 5 === 0) whatsapp.cortarAoPorEmDia();
    whatsapp.cortarDepoisDe(1 + Math.floor(Math.random() * 40));
    await conversar();
    // The cut is repeated at each try, so the round goes on only when the connection itself
    // reports 'caiu'.
    await esperar(() => {
      whatsapp.cortar();
      return conexao.estado === 'caiu';
    });
    // These are written while the line is down, and the reconnection has to bring them.
    await conversar();
    await conexao.conectar();
  }
  // Lifts the limit left by the last round, so the final connection can stay up.
  whatsapp.cortarDepoisDe(Number.POSITIVE_INFINITY);
  await esperar(() => conexao.conectar().then(() => conexao.estado === 'ligado'));
  const chegadas = () => eventos.flatMap((evento) => (evento.tipo === 'mensagem' ? evento.mensagem.id : []));
  // Both lists are sorted, since order is not the point here, but repeats stay in: a lost message
  // makes one list shorter and a doubled one makes it longer.
  await esperarIgual(() => chegadas().toSorted(), escritas.toSorted());
});
