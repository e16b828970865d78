/*
 * Drives the casting controller against simulated televisions and a simulated Chromecast on
 * loopback. loja switches the televisions on, and procurar builds the controller, records each
 * state it announces and waits until every named device is found. The tests then put a device into
 * some condition and compare three things: the recorded states, the orders the device received,
 * and how often it played.
 */
import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import { esperar } from '../../simulacao/computador/esperar.ts';
import { ligarChromecast } from '../../simulacao/tv/chromecast.ts';
import { type Jeito, ligarTelevisao } from '../../simulacao/tv/televisao.ts';
import { criarTransmissao } from './transmissao.ts';

/** An MP4 as far as anybody here looks at it. */
const video = (tamanho = 300_000) => {
  const bytes = Buffer.alloc(tamanho, 7);
  // The type of an MP4's first box stands at offset 4, after the four bytes of its length.
  bytes.write('ftypisom', 4);
  return bytes;
};

/** The shop's televisions and a program that has found them; its hours are fractions of a second. */
async function loja(t: TestContext, ...nomes: string[]) {
  const tvs = await Promise.all(nomes.map((nome) => ligarTelevisao({ nome })));
  t.after(() => Promise.all(tvs.map((tv) => tv.desligar())));
  return { tvs, ...(await procurar(t, nomes)) };
}

async function procurar(t: TestContext, nomes: string[]) {
  // The checks come 20 ms apart, so the short waits further down still span many of them.
  const transmissao = criarTransmissao({
    ms: 500,
    enderecos: ['127.0.0.1'],
    msDaBusca: 3000,
    msEntreConferencias: 20,
    endereco: () => '127.0.0.1',
  });
  const estados: string[] = [];
  transmissao.eventos.on('mudou', ({ estado }) => estados.push(estado));
  t.after(transmissao.parar);
  const achadas = await esperar(async () => {
    const todas = await transmissao.procurar();
    // Gives false until every name is in the list, then the list itself, which becomes achadas.
    return nomes.every((nome) => todas.some((uma) => uma.nome === nome)) && todas;
  });
  // Same order as the names, so transmitir(1) means the second one. A name that is not found
  // becomes an empty id.
  const ids = nomes.map((nome) => achadas.find((uma) => uma.nome === nome)?.id ?? '');
  const transmitir = (qual = 0, bytes = video()) =>
    transmissao.transmitir({ id: ids[qual] ?? '', bytes, titulo: 'Ofertas & Cia' });
  return { transmissao, estados, achadas, transmitir };
}

test('a television plays the whole video, again and again, until it is stopped', async (t) => {
  const { tvs, transmissao, estados, achadas, transmitir } = await loja(t, 'TV do Balcão & Cia');
  const [tv] = tvs;
  assert.ok(tv);
  // Compares the names of the fields and their order, not the values, since the id and model are
  // not fixed here.
  assert.deepEqual(
    achadas.filter(({ nome }) => nome === tv.nome).map((uma) => Object.keys(uma)),
    [['id', 'nome', 'tipo', 'modelo']],
  );
  const situacao = await transmitir();
  assert.equal(situacao.estado === 'transmitindo' && situacao.tv.nome, 'TV do Balcão & Cia');
  await esperar(() => tv.video(), { que: 'the picture' });
  assert.deepEqual(Buffer.from(tv.video() ?? []), video());
  // One play would only prove the start; more than two prove that it is told to begin again.
  await esperar(() => tv.vezes() > 2, { que: 'the third round' });
  await transmissao.parar();
  assert.equal(tv.ordens.at(-1), 'Stop');
  assert.deepEqual(estados, ['parada', 'ligando', 'transmitindo', 'parada']);
  // The 200 ms afterwards cover about ten checks. A watcher that outlived the stop would have sent
  // another order by then.
  const ate = tv.ordens.length;
  await new Promise((pronto) => setTimeout(pronto, 200));
  assert.equal(tv.ordens.length, ate);
});

// In each of these the television never came for the video, so naoBuscou is true. The page's
// answers rely on that flag to decide whether Windows is asked.
for (const [jeito, motivo, naoBuscou] of [
  ['longe', /^A TV aceitou o vídeo, mas não começou a tocar\. A TV não chegou a buscar/, true],
  ['recusa', /Illegal MIME-type\. A TV não chegou a buscar/, true],
  ['desligada', /^Não consegui falar com a TV\./, true],
] as const satisfies [Jeito, RegExp, boolean][]) {
  test(`a television that is "${jeito}" is not said to play`, async (t) => {
    const { tvs, transmissao, estados, transmitir } = await loja(t, `TV ${jeito}`);
    tvs[0]?.ficar(jeito);
    await assert.rejects(transmitir(), { message: motivo, naoBuscou });
    // The list has no 'transmitindo': a failed start must not be announced as playing, even for a
    // moment.
    assert.deepEqual(estados, ['parada', 'ligando', 'erro']);
    assert.equal(transmissao.situacao().estado, 'erro');
  });
}

// tocar accepts a refused Play when the television, asked for its state, says that it is playing
// or about to.
test('a television that refuses to play what it is already playing plays', async (t) => {
  const { tvs, transmitir } = await loja(t, 'TV teimosa');
  tvs[0]?.ficar('teimosa');
  assert.equal((await transmitir()).estado, 'transmitindo');
});

test('what cannot be played is refused, and what runs goes on', async (t) => {
  const { transmissao, transmitir } = await loja(t, 'TV ocupada');
  await transmitir();
  // The id is unknown to the search. This refusal, like the two below, must come without
  // disturbing the cast already running.
  await assert.rejects(
    transmissao.transmitir({ id: 'dlna:outra', bytes: video(), titulo: '' }),
    /Procure de novo/,
  );
  // The first has its ftyp at offset 0 instead of 4, the second has none.
  for (const bytes of [Buffer.from('ftyp'), Buffer.from('\x1aE\xdf\xa3webm, a lot of it')]) {
    await assert.rejects(transmitir(0, bytes), /MP4/);
  }
  assert.equal(transmissao.situacao().estado, 'transmitindo');
});

test('presses in a row leave one video on one television', async (t) => {
  const { tvs, transmissao, transmitir } = await loja(t, 'TV um', 'TV dois');
  const [um, dois] = tvs;
  // None waits for the one before it. Promise.all also demands that the overtaken calls resolve
  // rather than reject; only the last has to end up playing.
  const todas = [transmitir(0), transmitir(1), transmitir(0), transmitir(1)];
  const fins = await Promise.all(todas);
  assert.equal(fins.at(-1)?.estado, 'transmitindo');
  await esperar(() => dois?.video(), { que: 'the second one to play' });
  await esperar(() => um?.estado() !== 'PLAYING', { que: 'the first one to stand still' });
  const vezes = um?.vezes();
  // Long enough for about fifteen checks, so a leftover watcher on the first television would
  // raise its count.
  await new Promise((pronto) => setTimeout(pronto, 300));
  assert.equal(um?.vezes(), vezes);

  // Stopped while still starting: the pending call resolves with 'parada' instead of failing, and
  // nothing may begin to play afterwards.
  const meio = transmitir(0);
  await transmissao.parar();
  assert.equal((await meio).estado, 'parada');
  await esperar(() => tvs.every((tv) => tv.estado() !== 'PLAYING'), { que: 'silence' });
  assert.equal(transmissao.situacao().estado, 'parada');
});

test('a television that was off shows the video again by itself', async (t) => {
  const { tvs, transmissao, estados, transmitir } = await loja(t, 'TV que cai');
  const [tv] = tvs;
  await transmitir();
  tv?.ficar('desligada');
  // vigiar reports a fall only at the tenth failed check in a row, so a single lost answer does
  // not get this far.
  await esperar(() => estados.at(-1) === 'caiu', { que: 'the fall' });
  // Counted while it is off, so a higher number at the end proves a new start and not just a
  // changed state.
  const vezes = tv?.vezes() ?? 0;
  tv?.ficar('normal');
  await esperar(() => transmissao.situacao().estado === 'transmitindo', { que: 'the way back' });
  assert.ok((tv?.vezes() ?? 0) > vezes);
});

test('a television that comes back under another address shows the video again too', async (t) => {
  const { tvs, transmissao, estados, transmitir } = await loja(t, 'TV do roteador novo');
  const [tv] = tvs;
  await transmitir();
  // The controller still holds the old address, so the way back needs a fresh search. The Stop at
  // the end must reach the new address too.
  await tv?.mudarDeEndereco();
  await esperar(() => estados.at(-1) === 'caiu', { que: 'the fall' });
  await esperar(() => transmissao.situacao().estado === 'transmitindo', { que: 'the way back' });
  await transmissao.parar();
  assert.equal(tv?.ordens.at(-1), 'Stop');
});

test('a Chromecast goes on until another phone takes it over, and lets go when it is stopped', async (t) => {
  const chromecast = await ligarChromecast({ nome: 'TV da Vitrine' });
  t.after(() => chromecast.desligar());
  const { transmissao, estados, transmitir } = await procurar(t, ['TV da Vitrine']);
  await transmitir();
  chromecast.tomar();
  await esperar(() => estados.at(-1) === 'caiu', { que: 'the fall' });
  // Casting again straight from 'caiu' works without another search, as the id stays valid.
  await transmitir();
  await transmissao.parar();
  assert.equal(chromecast.ordens.at(-1), 'STOP receiver-0');
  const meio = transmitir();
  // Waits for the connection to be open, so that the stop falls in the middle of the start and not
  // before it.
  await esperar(() => chromecast.ligacoes(), { que: 'the connection' });
  await transmissao.parar();
  assert.equal((await meio).estado, 'parada');
  // The call has already ended as 'parada'; this makes sure that its connection does not stay open
  // behind it.
  await esperar(() => chromecast.ligacoes() === 0, { que: 'the line to close' });
});
