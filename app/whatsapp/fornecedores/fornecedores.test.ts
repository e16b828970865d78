/*
 * Follows a supplier's price from a raw WhatsApp group message to the request that hands it to the
 * shop's account. The first tests call the line parser and the message filter directly. The later
 * ones go through `abrir`, which joins `criarFornecedores` to a fake account, a clock moved by
 * hand and two logs: request bodies in `mandados`, routes in `pedidos`. The marked groups are
 * remembered per `criarFornecedores`, so a test that needs a fresh memory opens a new one.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setImmediate } from 'node:timers/promises';
import { msDeProcessador } from '../../../simulacao/msDeProcessador.ts';
import { contaFalsa } from '../../base/contaDeProva.ts';
import type { Rotas } from '../../conta/servidorDeProva.ts';
import { criarFornecedores } from './fornecedores.ts';
import { MAIOR_TEXTO, mensagemDeGrupo } from './mensagemDeGrupo.ts';
import { lerTabelaDePrecos } from './tabelaDePrecos.ts';

const GRUPO = '120363000000001000@g.us';
/**
 * The contact line falls to the digit-run pattern: "90000-0000" is just the ten characters it asks
 * for.
 */
const TABELA = `Bom dia, pessoal! Segue a tabela 👇
COCA COLA 2LT ....... R$ 8,50
1) ARROZ TIO JOAO 5KG - 24,90
PEPSI 2L 7,99
CERVEJA BRAHMA CX 12UN 54,00
AÇÚCAR CRISTAL 25
válido até 12/09/2026
Contato: (11) 90000-0000
Obrigado!`;

test('a supplier posts a table between greetings, and its prices come out', () => {
  assert.deepEqual(
    lerTabelaDePrecos(TABELA).map(({ produto, embalagem, preco, confianca }) => [
      produto,
      embalagem,
      preco,
      confianca,
    ]),
    [
      ['COCA COLA 2LT', '2LT', 8.5, 'alta'],
      ['ARROZ TIO JOAO 5KG', '5KG', 24.9, 'alta'],
      ['PEPSI 2L', '2L', 7.99, 'alta'],
      ['CERVEJA BRAHMA CX 12UN', '12UN', 54, 'alta'],
      ['AÇÚCAR CRISTAL', '', 25, 'media'],
    ],
  );
});

test('lines as suppliers write them: a wrong price is worse than a missed one', () => {
  // Null expects no line at all. "FARDO AGUA 12 6,00" drops to "media" because the 12 is neither
  // the price nor a size. In "CERVEJA CX 12 R$ 54,00 CX" the 54,00 counts as a quantity of CX, and
  // the bare 12 left over is refused beside money. "OBS: preço 12.90" is lost because 12.90 also
  // reads as a date.
  const linhas: [linha: string, preco: number | null, confianca?: 'media'][] = [
    ['• ARROZ ......... 24,90', 24.9],
    ['*ARROZ* 24,90', 24.9],
    ['REFRIGERANTE GUARANA 2 LITROS R$ 7,49', 7.49],
    ['VODKA 900ML 29,90 cada', 29.9],
    ['DETERGENTE R$ 3', 3],
    ['MOTOR DA CAMARA 1250', 1250, 'media'],
    ['MOTOR DA CAMARA 1.250', 1250, 'media'],
    ['MOTOR DA CAMARA R$ 1.250,00', 1250],
    ['FARDO AGUA 12 6,00', 6, 'media'],
    ['SKOL LATA 350ML CX C/12 38,90', 38.9],
    ['PROMOÇÃO CAFÉ 500G 18,90', 18.9],
    ['PEDIDOS ATÉ 15 HORAS', null],
    ['att Marcos 25', null],
    ['OBS: preço 12.90', null],

    // Sizes and quantities.
    ['COCA COLA 2LT', null],
    ['tem 12 unidades sobrando', null],
    ['SKOL LATA 350ML CX C/12', null],
    ['SKOL 12x350ml', null],
    ['CERVEJA CX 12 R$ 54,00 CX', null],
    ['ARROZ R$ 24,90 fardo com 6', null],
    ['LEITE 1L 4,59 cx com 12', null],
    ['CAFÉ 500G 18,90 -10%', 18.9],

    // Slips of the finger.
    ['GUARANA 2L 8, 50', null],
    ['GUARANA 2L 8 ,50', null],
    ['GUARANA 2L ,50', null],
    ['GUARANA 2L 2O,50', null],
    ['GUARANA 2L 8,500', null],
    ['FREEZER R$ 1,250.00', null],
    ['FREEZER 2 portas 0,00', null],
    ['FREEZER 2 portas 125000', null],

    // No table.
    ['olha 15,00 mas so pra quem pegar hoje aqui na loja viu', null],
    ['12 ......... 8,50', null],
    ['ARROZ 7891234567890 24,90', null],
    ['ARROZ 24,90 26,90 28,90', null],
  ];
  for (const [linha, preco, confianca = 'alta'] of linhas) {
    // `linha` must come back without these blanks and the carriage return; the empty text after
    // the break yields nothing.
    const lidas = lerTabelaDePrecos(`  ${linha} \r\n`);
    assert.deepEqual(
      lidas.map((lida) => [lida.preco, lida.confianca, lida.linha]),
      preco === null ? [] : [[preco, confianca, linha]],
      linha,
    );
  }
  assert.equal(lerTabelaDePrecos('PARAFUSO M8 0,35\n'.repeat(300)).length, 300);
});

test('the longest text that is read takes no time, whatever it is made of', () => {
  for (const pedaco of ['.', '1', '1.', '1,', 'R$ ', 'A 1 ', 'C/ ', '- ', 'é']) {
    // The leading A keeps the bullet stripping from eating the run, and the x keeps the run off
    // the end, where a backtracking pattern would retry from each position.
    const texto = `A${pedaco.repeat(MAIOR_TEXTO / pedaco.length)}x`;
    const tempo = msDeProcessador(() => lerTabelaDePrecos(texto));
    assert.ok(tempo < 500, `"${pedaco}" ${tempo}`);
  }
});

test('only what others write in groups can be a table', () => {
  const crua = (key: object, message: object = { conversation: ' COCA 2LT 8,50 ' }) => ({
    key: { remoteJid: GRUPO, fromMe: false, id: 'm1', ...key },
    message,
  });
  const lida = { grupoId: GRUPO, mensagemId: 'm1', texto: 'COCA 2LT 8,50' };
  assert.deepEqual(mensagemDeGrupo(crua({})), lida);
  assert.deepEqual(mensagemDeGrupo(crua({}, { imageMessage: { caption: 'COCA 2LT 8,50' } })), lida);
  // Apart from the last two, each record spoils one thing in a message that would otherwise pass;
  // the long text is one character over the limit.
  for (const outra of [
    crua({ remoteJid: '5511988887777@s.whatsapp.net' }),
    crua({ remoteJid: 'status@broadcast' }),
    crua({ fromMe: true }),
    crua({ id: '' }),
    crua({}, { audioMessage: {} }),
    crua({}, { conversation: 'a'.repeat(MAIOR_TEXTO + 1) }),
    crua({ remoteJid: 7 }),
    { key: null },
    undefined,
  ]) {
    assert.equal(mensagemDeGrupo(outra), null);
  }
});

const GRUPOS = 'GET /api/compras/grupos';
const SINCRONIZAR = 'PUT /api/compras/grupos';
const PRECOS = 'POST /api/compras/precos';

/**
 * Routes given in `rotas` replace the defaults. The default answer to prices says they were
 * already there, which `mandarPrecos` still counts as success: it looks for an answer, not at its
 * numbers.
 */
function abrir(rotas: Rotas = {}) {
  const relogio = { agora: 1_000_000 };
  const mandados: unknown[] = [];
  const anotar = (resposta: object) => async (pedido: Request) => {
    mandados.push(await pedido.json());
    return Response.json(resposta);
  };
  const { conta, pedidos } = contaFalsa({
    [GRUPOS]: () =>
      Response.json({
        grupos: [
          { grupo_id: GRUPO, marcado: true },
          { grupo_id: 'vizinhos@g.us', marcado: false },
        ],
      }),
    [SINCRONIZAR]: anotar({ novos: 1 }),
    [PRECOS]: anotar({ ja_tinha: true, gravadas: 0 }),
    ...rotas,
  });
  const fornecedores = criarFornecedores({
    conta,
    grupos: async () => [
      { id: GRUPO, nome: ' Atacado ' },
      { id: '', nome: 'sem endereço' },
    ],
    agora: () => relogio.agora,
  });
  // Leaves out `fromMe`, which the filter takes for somebody else's message.
  const escrever = (remoteJid = GRUPO, conversation = 'Bom dia!\nCOCA 2LT 8,50') =>
    fornecedores.lerPrecoDeGrupo({ key: { remoteJid, id: 'm1' }, message: { conversation } });
  return { fornecedores, escrever, relogio, mandados, pedidos };
}

test('prices of a marked group reach the purchases; nothing else of any group does', async () => {
  const { fornecedores, escrever, mandados, pedidos } = abrir();
  await fornecedores.mandarOsGrupos();
  assert.deepEqual(mandados.pop(), { grupos: [{ grupo_id: GRUPO, nome: 'Atacado' }] });
  assert.equal(await escrever(), true);
  const linha = 'COCA 2LT 8,50';
  assert.deepEqual(mandados.pop(), {
    grupo_id: GRUPO,
    mensagem_id: 'm1',
    linhas: [{ produto: 'COCA 2LT', embalagem: '2LT', preco: 8.5, confianca: 'alta', linha }],
  });
  assert.equal(await escrever('vizinhos@g.us'), false);
  assert.equal(await escrever(GRUPO, 'Bom dia!'), false);
  // One question about groups serves all three messages: the forced one inside `mandarOsGrupos` is
  // remembered while the clock stands still. The unmarked group and the bare greeting cause no
  // request.
  assert.deepEqual(pedidos, [SINCRONIZAR, GRUPOS, PRECOS]);
});

test('hundreds of messages after a night ask once; an old answer never replaces a newer one', async () => {
  const respostas: ((marcado: boolean) => void)[] = [];
  const { fornecedores, escrever, relogio, pedidos } = abrir({
    [GRUPOS]: () =>
      new Promise((responder) => {
        respostas.push((marcado) => responder(Response.json({ grupos: [{ grupo_id: GRUPO, marcado }] })));
      }),
  });
  // None is awaited yet: the first call stores its promise before it yields, and the other 199
  // share it.
  const lote = Array.from({ length: 200 }, () => escrever());
  const sincronizado = fornecedores.mandarOsGrupos();
  // Both questions must have reached the fake account before either is answered, or their order
  // could not be turned round.
  while (respostas.length < 2) await setImmediate();
  respostas[1]?.(true);
  await sincronizado;
  // The older question is answered last, with no mark. That reaches the batch waiting on it, but
  // the memory already holds the newer promise, so the next message is read.
  respostas[0]?.(false);
  assert.ok((await Promise.all(lote)).every((lida) => !lida));
  assert.equal(await escrever(), true);
  assert.equal(pedidos.filter((rota) => rota === GRUPOS).length, 2);

  // Exactly five minutes is enough, as the age is compared with `>=`.
  relogio.agora += 5 * 60_000;
  const depois = escrever();
  while (respostas.length < 3) await setImmediate();
  respostas[2]?.(false);
  assert.equal(await depois, false, 'the mark is gone within five minutes');
});

test('without an answer no group is read', async () => {
  // A failed status, and a page with status 200 that is not the server's JSON. Each request builds
  // its own Response, because a body can be read once.
  for (const resposta of [() => Response.json({}, { status: 500 }), () => new Response('<h1>Wi-Fi</h1>')]) {
    const { fornecedores, escrever } = abrir({ [GRUPOS]: resposta, [SINCRONIZAR]: resposta });
    await fornecedores.mandarOsGrupos();
    assert.equal(await escrever(), false);
  }
  const { escrever } = abrir({ [PRECOS]: () => new Response('', { status: 503 }) });
  assert.equal(await escrever(), false);
});
