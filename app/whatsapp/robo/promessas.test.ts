/*
 * Breaks the line or ends the program around a customer's yes and checks that she still gets her
 * answer, and gets it once. `abrir` sets up a shop on a temporary folder with a line that can be
 * cut. Given an earlier shop, it stands for the next start of the program: the folder, the chats
 * and the clock carry over, and what was only in memory is gone. The tests then look at what was
 * said, whether a person was called, and what is left on the disk.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { guardarTudoAgora } from '../../base/gravacoes.ts';
import { ANA, abrirLoja, CRIAR, SOMAR } from './lojaDeProva.ts';

/**
 * The code leaves as a message of its own, so the tests look for it by equality and not by a
 * pattern.
 */
const PIX = '00020126580014br.gov.bcb.pix';
const PEDIDO = { id: 'p1', numero_exibicao: '0042', total_price: 15, status: 'pending', qr_code: PIX };
const MINUTO = 60_000;
type Loja = ReturnType<typeof abrirLoja>;

/** A shop whose program may end at any moment and start again, as long as it is given the same folder. */
function abrir(pasta: string, rotas: Record<string, () => Response | Promise<Response>>, antes?: Loja) {
  // Lines that had left before the restart are found in these chats under their ids. Without them
  // `ondeEsta` would answer 'aqui', and they would be said again.
  const conversas = antes?.caixa.paraGuardar() ?? [];
  const loja = abrirLoja({ rotas, conversas, robo: { pastaDosPedidos: pasta } });
  // The age of a promise is the clock minus its `desde`, so both programs have to tell the same
  // time.
  if (antes) loja.relogio.agora = antes.relogio.agora;
  const { enviar } = loja.conexao;
  let caiu = false;
  loja.conexao.enviar = async (telefone, texto, opcoes) => {
    // A refusal ends `dizer` at this line and leaves the promise open for the next connection.
    if (caiu) return { ok: false, erro: 'o WhatsApp não está conectado' };
    return enviar(telefone, texto, opcoes);
  };
  // Comes after the clock and the line are in place, so that whatever it takes up again meets
  // both.
  loja.robo.retomar();
  return {
    ...loja,
    cair: () => {
      caiu = true;
    },
    async voltar() {
      caiu = false;
      await loja.robo.atendimento.aoLigar('5511999990000');
      await loja.robo.terminar();
    },
    // The reasons given when a person was called. Events of other kinds become empty lists and
    // vanish in `flatMap`.
    chamadas: () =>
      loja.eventos.flatMap((evento) => (evento.tipo === 'pedido-do-whatsapp-falhou' ? evento.erro : [])),
  };
}

const novaPasta = () => mkdtempSync(join(tmpdir(), 'razidi-'));
const guardadas = (pasta: string): unknown[] =>
  JSON.parse(readFileSync(join(pasta, 'whatsapp-promessas.json'), 'utf8'));

/**
 * Gives back only what the last word, the yes, has brought.
 */
async function pedirNoPix({ escrever }: Loja): Promise<string[]> {
  for (const texto of ['me vê 2 coxinha', 'fechar', '2', '3']) await escrever(texto);
  return escrever('sim');
}

test('a line that breaks after the yes only delays the code, which comes once', async () => {
  const pasta = novaPasta();
  const loja = abrir(pasta, {
    // The line goes before the server's answer is returned: the order is in, and no word about it
    // can leave.
    [CRIAR]: () => {
      loja.cair();
      return Response.json(PEDIDO);
    },
  });
  assert.deepEqual(await pedirNoPix(loja), []);
  // Still the last message of the chat, since no answer has got out after it.
  const sim = loja.caixa.conversa(ANA)?.mensagens.at(-1);
  await loja.voltar();
  // A second connection finds nothing owed, which the count of one code below confirms.
  await loja.voltar();
  // A message whose answer could not leave may be heard again.
  assert.deepEqual(await loja.escrever('sim', { id: sim?.id ?? '' }), []);
  const [feito = '', ...pix] = loja.ditas.slice(-3);
  assert.match(feito, /^Pronto! ✅.*\*0042\*/s);
  assert.deepEqual([pix[1], loja.ditas.filter((dita) => dita === PIX).length], [PIX, 1]);
  assert.deepEqual(loja.chamadas(), []);
});

test('a program that ends before, between or after its words says the rest at the next start', async () => {
  // How many of the three lines had left when the program ended: none, the confirmation alone, or
  // all.
  for (const ditasAntes of [0, 1, 3]) {
    const pasta = novaPasta();
    const antes = abrir(pasta, { [CRIAR]: () => Response.json(PEDIDO) });
    const { enviar } = antes.conexao;
    let faladas = 0;
    antes.conexao.enviar = async (telefone, texto, opcoes) => {
      // Counts only lines with an id, which are those of a promise; ordinary answers pass. With 1,
      // the first sees 0 >= 1 and leaves, the second sees 1 >= 1 and fails.
      if (opcoes?.id && faladas++ >= ditasAntes) return { ok: false, erro: 'o programa fechou' };
      return enviar(telefone, texto, opcoes);
    };
    await pedirNoPix(antes);
    const sim = antes.caixa.conversa(ANA)?.mensagens.find(({ texto }) => texto === 'sim');

    const depois = abrir(pasta, {}, antes);
    await depois.voltar();
    assert.equal(depois.ditas.length, 3 - ditasAntes);
    if (ditasAntes < 3) assert.equal(depois.ditas.at(-1), PIX);
    // WhatsApp, or the inbox, may bring it again: it has had its answer.
    assert.deepEqual(await depois.escrever('sim', { id: sim?.id ?? '' }), []);
    // A promise keeps its `pedido` after its lines are said, until it is an hour old, so the order
    // is known across the restart.
    assert.match((await depois.escrever('cadê meu pedido?')).join(), /\*0042\*/);
    await depois.escrever('mais um pão de queijo');
    assert.match((await depois.escrever('fechar')).join(), /juntar ao seu pedido \*0042\*/);
  }
});

test('when the program ends before the server has answered, she hears that a person sees to it, and one is called', async () => {
  const pasta = novaPasta();
  const semFim = Promise.withResolvers<Response>();
  const antes = abrir(pasta, { [CRIAR]: () => semFim.promise });
  void pedirNoPix(antes);
  // The request must be on its way before the second shop reads the folder; otherwise it would
  // find an order that was never sent.
  while (!antes.pedidos.includes(CRIAR)) await new Promise(setImmediate);

  const depois = abrir(pasta, {}, antes);
  await pausa(20);
  // The reasons are joined by commas, so forbidding a comma up to the end also proves that a
  // person was called just once.
  assert.match(depois.chamadas().join(), /^o programa fechou enquanto o pedido ia para a loja[^,]*$/);
  await depois.voltar();
  assert.match(depois.ditas.join(), /^Deu um problema.*não precisa mandar de novo\.$/);
  assert.ok(!depois.pedidos.includes(CRIAR), 'a second order would send the food twice');
});

test('a refusal that she had not read yet comes with the cart that it speaks of', async () => {
  const pasta = novaPasta();
  const error = 'A loja atende a partir de R$ 20,00.';
  const antes = abrir(pasta, {
    [CRIAR]: () => {
      antes.cair();
      return Response.json({ error }, { status: 409 });
    },
  });
  await pedirNoPix(antes);
  const depois = abrir(pasta, {}, antes);
  await depois.voltar();
  assert.match(depois.ditas.join(), /a partir de R\$ 20,00\. 😕\n\nO seu carrinho continua aqui/);
  // The cart is not only spoken of: the new program can go on with it.
  assert.match((await depois.escrever('fechar')).join(), /2x Coxinha/);
});

test('who waits too long for the code is told to a person once, and after an hour nothing old is said', async () => {
  const pasta = novaPasta();
  const loja = abrir(pasta, {
    [CRIAR]: () => {
      loja.cair();
      return Response.json(PEDIDO);
    },
  });
  await pedirNoPix(loja);
  // Moves the clock, lets the robot look, and waits a moment for what that sets off.
  const passar = async (minutos: number) => {
    loja.relogio.agora += minutos * MINUTO;
    loja.robo.conferir();
    await pausa(20);
    return loja.chamadas();
  };
  // Four minutes are still under the five after which a person is called.
  assert.deepEqual(await passar(4), []);
  // One round for each letter, so four: at 6, 8, 10 and 12 minutes. `jaChamou` keeps the later
  // ones from calling again.
  for (const _ of 'duas')
    assert.deepEqual(await passar(2), [
      'o pedido entrou, mas o código do PIX ainda não chegou até o cliente',
    ]);
  const amanha = abrir(pasta, {}, loja);
  // Moved after the shop is open: the promise is read at 12 minutes old, and is far past its hour
  // when the line returns.
  amanha.relogio.agora += 600 * MINUTO;
  await amanha.voltar();
  // Too old to be said, but the new program has not called anybody yet and does so once. With no
  // lines left and its hour over, the promise also leaves the disk.
  assert.deepEqual([amanha.ditas, amanha.chamadas().length, guardadas(pasta)], [[], 1, []]);
});

test('of an order that has grown no code reaches her but the one that counts', async () => {
  const loja = abrir(novaPasta(), {
    [CRIAR]: () => Response.json(PEDIDO),
    [SOMAR]: () => Response.json({ ...PEDIDO, qr_code: `${PIX}novo` }),
  });
  const { enviar } = loja.conexao;
  let semCodigos = true;
  // Lets the confirmation through and holds back the other lines of a promise, so the first code
  // is still owed when the order grows.
  loja.conexao.enviar = async (telefone, texto, opcoes) =>
    opcoes?.id && semCodigos && !texto.startsWith('Pronto')
      ? { ok: false, erro: 'o WhatsApp caiu' }
      : enviar(telefone, texto, opcoes);
  await pedirNoPix(loja);
  await loja.escrever('mais um pão de queijo');
  await loja.escrever('fechar');
  await loja.escrever('1');
  semCodigos = false;
  await loja.voltar();
  // `esquecerOCodigo` has cut the older promise down to its first line, which she already has.
  assert.ok(!loja.ditas.includes(PIX));
  assert.equal(loja.ditas.at(-1), `${PIX}novo`);
});

test('a restart in the middle of an order loses neither what she asked for nor how', async () => {
  const pasta = novaPasta();
  const antes = abrir(pasta, {});
  for (const texto of ['me vê 2 coxinha', 'fechar', '1', 'Rua das Flores, 10', 'pular', '3']) {
    await antes.escrever(texto);
  }
  assert.match((await antes.escrever('mais um pão de queijo')).join(), /Pão de Queijo/);
  // Has to come before the next shop is opened, which reads the folder as it starts.
  guardarTudoAgora();
  const depois = abrir(pasta, { [CRIAR]: () => Response.json(PEDIDO) }, antes);
  // Address and way of paying come back without being asked again.
  assert.match(
    (await depois.escrever('fechar')).join(),
    /Confere.*2x Coxinha.*Pão de Queijo.*Rua das Flores, 10.*PIX/s,
  );
  assert.match((await depois.escrever('sim')).join(), /Pronto!/);
  // The order is in, and what the disk still says of its cart is old.
  const amanha = abrir(pasta, {}, depois);
  assert.ok(!amanha.atendente.montandoPedido(ANA));
});
