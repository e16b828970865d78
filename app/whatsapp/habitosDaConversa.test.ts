/*
 * Pins down the small decisions behind a conversation screen: how moments, receipts and delays are
 * worded, what a list or a search shows, and where the scroll stays. `Habitos` is called directly
 * with plain values, mostly from tables of input and expected result. Day labels and photo names
 * depend on local time, so hooks set a fixed zone before each test and put the machine's own back
 * afterwards.
 */
import assert from 'node:assert/strict';
import { afterEach, beforeEach, describe, it } from 'node:test';
import { msDeProcessador } from '../../simulacao/msDeProcessador.ts';
import { Habitos } from './habitosDaConversa.ts';

const FUSO_DA_MAQUINA = process.env.TZ;

function mudarDeFuso(fuso: string | undefined): void {
  // Assigning undefined would store the text "undefined" as the zone.
  if (fuso === undefined) delete process.env.TZ;
  else process.env.TZ = fuso;
}

beforeEach(() => mudarDeFuso('America/Sao_Paulo'));
afterEach(() => mudarDeFuso(FUSO_DA_MAQUINA));

/**
 * A text without an offset is read in the zone set at that moment, so call this after
 * `mudarDeFuso`.
 */
const hora = (texto: string) => new Date(texto).getTime();

describe('days', () => {
  it('names a day as seen from a Sunday afternoon', () => {
    // Monday the 31st is six dates back and still goes by its weekday; Sunday the 30th is seven
    // back and would share today's name, so it gets its date.
    for (const [quando, rotulo] of [
      ['2026-09-06T15:00', 'Hoje'],
      ['2026-09-06T00:10', 'Hoje'],
      ['2026-09-05T23:50', 'Ontem'],
      ['2026-09-04T12:00', 'sexta-feira'],
      ['2026-08-31T00:00', 'segunda-feira'],
      ['2026-08-30T23:59', '30/08/2026'],
      ['2026-09-07T01:00', '07/09/2026'], // a phone whose clock runs ahead
    ] as const) {
      assert.equal(Habitos.rotuloDoDia(hora(quando), hora('2026-09-06T15:00')), rotulo, quando);
    }
  });

  it('counts dates, not hours, around the day a clock changes', () => {
    // Midnight to midnight, 5 to 12 March is 167 hours, which holds only six full days of 24 and
    // would give a weekday name. The last row spans 20 minutes and is still yesterday, because
    // midnight jumped to 01:00.
    for (const [fuso, quando, agora, rotulo] of [
      ['America/New_York', '2026-03-08T12:00', '2026-03-09T12:00', 'Ontem'], // a day of 23 hours
      ['America/New_York', '2026-11-01T12:00', '2026-11-02T12:00', 'Ontem'], // a day of 25 hours
      ['America/New_York', '2026-03-05T12:00', '2026-03-12T12:00', '05/03/2026'],
      ['America/New_York', '2026-10-27T12:00', '2026-11-02T12:00', 'terça-feira'],
      ['America/Sao_Paulo', '2018-11-04T01:10', '2018-11-05T09:00', 'Ontem'], // a day that began at 01:00
      ['America/Sao_Paulo', '2018-11-03T23:50', '2018-11-04T01:10', 'Ontem'],
    ] as const) {
      mudarDeFuso(fuso);
      assert.equal(Habitos.rotuloDoDia(hora(quando), hora(agora)), rotulo, `${fuso} ${quando}`);
    }
  });

  it('puts one separator before each new day and leaves the messages alone', () => {
    const [a, b, c, d] = ['2026-09-04T09:00', '2026-09-04T18:00', '2026-09-05T23:59', '2026-09-06T00:01'].map(
      (quando) => ({ quando: hora(quando) }),
    );
    assert.deepEqual(Habitos.comSeparadores([a, b, c, d], hora('2026-09-06T15:00')), [
      { separador: 'sexta-feira' },
      a,
      b,
      { separador: 'Ontem' },
      c,
      { separador: 'Hoje' },
      d,
    ]);
    assert.deepEqual(Habitos.comSeparadores([]), []);
    assert.deepEqual(Habitos.comSeparadores(undefined), []);
  });

  it('takes a message without a readable time for one of the epoch', () => {
    // In São Paulo, three hours behind UTC, the epoch falls at 21:00 on 31 December 1969. 1e20
    // lies beyond the 8.64e15 milliseconds that a Date can hold.
    for (const quando of [undefined, Number.NaN, 1e20]) {
      assert.equal(Habitos.rotuloDoDia(quando), '31/12/1969');
      assert.equal(Habitos.meiaNoiteDe(quando), hora('1969-12-31T00:00'));
    }
  });
});

describe('marks under a message', () => {
  it('tells delivered from read', () => {
    // Levels 3 and 4 show the same two ticks; `lida` and the title tell them apart.
    for (const [recibo, marca, lida, titulo] of [
      [undefined, '🕓', false, 'Saindo…'],
      [Number.NaN, '🕓', false, 'Saindo…'],
      [0, '🕓', false, 'Saindo…'],
      [1, '✓', false, 'Enviada'],
      [2, '✓', false, 'Enviada'],
      [3, '✓✓', false, 'Entregue no aparelho'],
      [4, '✓✓', true, 'Lida'],
      [5, '✓✓', true, 'Lida'],
    ] as const) {
      assert.deepEqual(Habitos.marcaDoRecibo({ minha: true, recibo }), { marca, lida, titulo }, `${recibo}`);
    }
    assert.equal(Habitos.marcaDoRecibo({ minha: false, recibo: 4 }), null);
    assert.equal(Habitos.marcaDoRecibo(undefined), null);
  });

  it('writes a duration short', () => {
    // Values are rounded, not cut: 59.5 s becomes 1 min, 89 s is 1.48 minutes and stays at 1, 90 s
    // becomes 2. Fifty hours stay hours.
    for (const [segundos, texto] of [
      [-3, '0 s'],
      [0.4, '0 s'],
      [59.4, '59 s'],
      [59.5, '1 min'],
      [89, '1 min'],
      [90, '2 min'],
      [59 * 60 + 29, '59 min'],
      [59 * 60 + 30, '1 h 00'],
      [3 * 3600 + 5 * 60, '3 h 05'],
      [50 * 3600, '50 h 00'],
    ] as const) {
      assert.equal(Habitos.tempoCurto(segundos * 1000), texto);
    }
  });

  it('says how long the robot took, stage by stage', () => {
    // A null stage is left out of the title, while one of 0 ms keeps its line.
    const etapas = { chegada: 800, fila: 0, dados: 300, pensar: null, pausa: 3000, envio: 90 };
    const a = { quando: hora('2026-09-06T09:05'), texto: 'tem coxinha?' };
    assert.deepEqual(Habitos.marcaDoRobo({ minha: true, robo: { total: 4200, ...etapas, a } }), {
      marca: '🤖 4 s',
      lenta: false,
      titulo: [
        'O robô respondeu 4 s depois da mensagem dela.',
        'Respondendo à mensagem das 09:05: "tem coxinha?"',
        '• 1 s: a mensagem levou para chegar a este computador',
        '• 0 s: esperando a mensagem anterior dela ser respondida',
        '• 0 s: buscando os dados da loja',
        '• 3 s: pausa para não parecer máquina',
        '• 0 s: o WhatsApp levou para aceitar o envio',
      ].join('\n'),
    });
    // With no text the title stops after the time, without a colon or empty quotes. As no stages
    // are given either, `$` can match right there.
    const semTexto = Habitos.marcaDoRobo({ minha: true, robo: { total: 1, a: { ...a, texto: '' } } });
    assert.match(semTexto?.titulo ?? '', /das 09:05$/);
  });

  it('warns of a slow robot from a full minute on, and marks nothing else', () => {
    const marca = (total: number | null, minha = true) => Habitos.marcaDoRobo({ minha, robo: { total } });
    // Both totals read "1 min" after rounding, but slowness is decided on the unrounded
    // milliseconds.
    assert.deepEqual([marca(59_999)?.marca, marca(59_999)?.lenta], ['🤖 1 min', false]);
    assert.deepEqual([marca(60_000)?.marca, marca(60_000)?.lenta], ['🤖 1 min ⚠', true]);
    assert.equal(marca(null), null);
    assert.equal(marca(4200, false), null);
    assert.equal(Habitos.marcaDoRobo({ minha: true }), null);
  });
});

it('lets a typing signal live eight seconds', () => {
  const desde = hora('2026-09-06T15:00');
  for (const [idade, vale] of [
    [-1000, true],
    [7999, true],
    [8000, false],
  ] as const) {
    assert.equal(Habitos.aindaDigitando(desde, desde + idade), vale, `${idade} ms`);
  }
  assert.equal(Habitos.aindaDigitando(undefined, 1000), false);
  // A start of 0 means no signal, even though only one second has passed.
  assert.equal(Habitos.aindaDigitando(0, 1000), false);
});

it('cuts a quote to one line of 90 units', () => {
  // The limit includes the ellipsis: 300 letters become 89 and "…". In the pizza row a cut after
  // 89 units would split the first emoji, so it falls back to 88.
  for (const [texto, resumo] of [
    ['  duas\r\n\n coxinhas\t e\u00a0\u00a0um suco ', 'duas coxinhas e um suco'],
    ['a'.repeat(90), 'a'.repeat(90)],
    ['a'.repeat(300), `${'a'.repeat(89)}…`],
    [`${'a'.repeat(88)}🍕🍕`, `${'a'.repeat(88)}…`], // never half an emoji
    [' \n ', ''],
    [undefined, ''],
  ] as const) {
    assert.equal(Habitos.resumoDaCitacao(texto), resumo);
  }
});

it('moves the scroll only for a reader at the end, an opened conversation or a sent message', () => {
  // Before the redraw the end is at 3000 - 500 = 2500, after it at 3100 - 500 = 2600. A reader up
  // to 80 above the old end is taken to the new one; at 2419, 81 above, the position stays.
  const redesenho = {
    abriuAgora: false,
    lojaMandou: false,
    alturaVisivel: 500,
    alturaAntes: 3000,
    alturaDepois: 3100,
  };
  // Results stay between 0 and the new end: a page shrunk to 1200 allows at most 700, and 400 in a
  // view of 500 gives 0, not -100.
  for (const [medidas, topo] of [
    [{ topo: 200 }, 200],
    [{ topo: 2500 }, 2600],
    [{ topo: 2420 }, 2600], // 80 short of the end
    [{ topo: 2419 }, 2419],
    [{ topo: 100, abriuAgora: true }, 2600],
    [{ topo: 100, lojaMandou: true }, 2600],
    [{ topo: 2000, alturaDepois: 1200 }, 700],
    [{ topo: -30 }, 0],
    [{ topo: Number.NaN }, 0],
    [{ topo: 0, alturaAntes: 300, alturaDepois: 400 }, 0], // everything fits
  ] as const) {
    assert.equal(Habitos.ondeFicaARolagem({ ...redesenho, ...medidas }), topo, JSON.stringify(medidas));
  }
});

it('names a saved photo by its moment and type', () => {
  const momento = new Date('2026-11-19T09:05:07');
  // Case, blanks and parameters after the semicolon do not count. "constructor" must not find the
  // property that plain objects inherit.
  for (const [tipo, extensao] of [
    ['image/png', 'png'],
    ['image/jpeg', 'jpg'],
    [' IMAGE/WebP ; codecs="vp8"', 'webp'],
    ['application/octet-stream', 'jpg'],
    ['constructor', 'jpg'],
    ['', 'jpg'],
    [undefined, 'jpg'],
  ] as const) {
    assert.equal(Habitos.nomeDaFoto(tipo, momento), `foto-2026-11-19-090507.${extensao}`);
  }
  for (const semMomento of [undefined, null, Number.NaN]) {
    // A name that misses the pattern leaves `ano` undefined, and NaN fails the comparison. The
    // year also rules out the epoch, which `new Date(null)` would give.
    const [, ano] =
      /^foto-(\d{4})-\d\d-\d\d-\d{6}\.png$/.exec(Habitos.nomeDaFoto('image/png', semMomento)) ?? [];
    assert.ok(Number(ano) >= 2026, `${semMomento}`);
  }
});

describe('conversation list', () => {
  const conversa = (nome: string | null, telefone: string, marcas = {}) => ({
    nome,
    telefone,
    naoLidas: 0,
    arquivada: false,
    favorita: false,
    ...marcas,
  });
  const ana = conversa('Ana Padaria', '5511911112222', { naoLidas: 2 });
  const bia = conversa('Bia', '5511933334444', { favorita: true });
  const caio = conversa('Caio da PADARIA', '5521955556666', { naoLidas: 5, arquivada: true, favorita: true });
  const semNome = conversa(null, 'lid:77778888');
  // Holes in the list must be skipped. Caio is archived, favourite and unread at once, to show
  // which of these counts in each tab.
  const lista = [ana, undefined, bia, caio, null, semNome];

  it('shows what belongs to the tab, and finds archived people too', () => {
    // Without a search, archived people are missing from the full list and the unread tab but stay
    // among the favourites; with one, both find them. Phones match as stored, so "+55 11" finds
    // nobody, and accents count.
    for (const [filtro, esperadas] of [
      [undefined, [ana, bia, semNome]],
      [{ texto: '   ', aba: 'todas' }, [ana, bia, semNome]],
      [{ aba: 'naoLidas' }, [ana]],
      [{ aba: 'favoritas' }, [bia, caio]],
      [{ aba: 'arquivadas' }, [caio]],
      [{ texto: ' padaria ' }, [ana, caio]],
      [{ texto: 'padaria', aba: 'naoLidas' }, [ana, caio]],
      [{ texto: 'padaria', aba: 'favoritas' }, [caio]],
      [{ texto: 'padaria', aba: 'arquivadas' }, [caio]],
      [{ texto: '119333' }, [bia]],
      [{ texto: '+55 11' }, []],
      [{ texto: 'padária' }, []],
    ] as const) {
      assert.deepEqual(Habitos.filtrarConversas(lista, filtro), esperadas, JSON.stringify(filtro));
    }
    assert.deepEqual(Habitos.filtrarConversas(undefined), []);
  });

  it('counts conversations for each tab, the archive kept out of the unread', () => {
    // Ana's two unread messages make one conversation; Caio's five are left out, yet he counts
    // among the favourites.
    assert.deepEqual(Habitos.contagemDasAbas(lista), { naoLidas: 1, favoritas: 2, arquivadas: 1 });
    assert.deepEqual(Habitos.contagemDasAbas(null), { naoLidas: 0, favoritas: 0, arquivadas: 0 });
  });
});

describe('search inside a conversation', () => {
  it('gives the ids found, oldest first', () => {
    const mensagens = [
      { id: '1', texto: 'Quero COXINHA' },
      { id: '2', texto: 'quantas?' },
      { id: '3', texto: 'coxinha', apagada: true },
      { id: null, texto: 'coxinha' },
      { id: '5', texto: '10 coxinhas' },
    ];
    assert.deepEqual(Habitos.acharNaConversa(mensagens, ' Coxinha '), ['1', '5']);
    assert.deepEqual(Habitos.acharNaConversa(mensagens, 'pastel'), []);
    assert.deepEqual(Habitos.acharNaConversa(mensagens, '  '), []);
    assert.deepEqual(Habitos.acharNaConversa(undefined, 'coxinha'), []);
  });

  it('goes through 200 full conversations in under 5 ms', () => {
    const conversas = Array.from({ length: 200 }, (_, c) =>
      Array.from({ length: 50 }, (_, m) => ({
        id: `${c}-${m}`,
        texto: `Boa tarde! Quero fazer o pedido ${m}: duas coxinhas, um suco de laranja e um café com leite`,
      })),
    );
    // "PEDIDO 49" stands in the last of the 50 messages, so each conversation gives one id, and
    // 10,000 texts are searched in all.
    const procurar = () => conversas.flatMap((mensagens) => Habitos.acharNaConversa(mensagens, 'PEDIDO 49'));
    assert.equal(procurar().length, 200);
    // The best of several: the first ones are not compiled yet.
    const tempos = Array.from({ length: 20 }, () => msDeProcessador(procurar));
    assert.ok(Math.min(...tempos) < 5, `${Math.min(...tempos)} ms`);
  });
});
