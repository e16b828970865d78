import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type TestContext, test } from 'node:test';
import { esperar } from '../../simulacao/computador/esperar.ts';
import { type Jeito, ligarTelevisao } from '../../simulacao/tv/televisao.ts';
import { lerFicha, lerResposta, pedidoDeBusca, procurarTvs } from './dlna.ts';
import { enderecoParaATv } from './rede.ts';
import { abrirServidor } from './servidorDoVideo.ts';
import { tocar } from './tocarNaTv.ts';

test('the search and what is read of its answers', () => {
  // With the `s` flag `.*` runs over line ends, so only the first line, the last header and the
  // closing blank line are fixed.
  assert.match(pedidoDeBusca(), /^M-SEARCH \* HTTP\/1\.1\r\n.*\r\nST: urn:[^\r]+MediaRenderer:1\r\n\r\n$/s);
  const resposta = (status: string, location: string) =>
    `HTTP/1.1 ${status}\r\nlocation: ${location}\r\nUSN: uuid:1\r\n\r\n`;
  const location = 'http://10.0.0.9:80/f.xml';
  assert.deepEqual(lerResposta(resposta('200 OK', location)), { location, usn: 'uuid:1' });
  assert.equal(lerResposta(resposta('404 Not Found', location)), null);
  // The address in an answer is fetched later, so anything but http or https drops the whole
  // answer.
  assert.equal(lerResposta(resposta('200 OK', 'file:///etc/passwd')), null);
});

test('a description is read whatever its prefixes, and one that takes no video orders is no television', () => {
  // The first service is a decoy: taking its `controlURL` would give `/errado`. The empty
  // `modelName` must read as an empty text.
  const ficha = (
    servico: string,
    controle: string,
  ) => `<d:root><URLBase>http://10.0.0.9:80/</URLBase><modelName/>
    <d:friendlyName lang="pt">Sala &amp;amp; Bar</d:friendlyName><d:serviceList>
    <d:service><serviceType>RenderingControl:1</serviceType><controlURL>/errado</controlURL></d:service>
    <d:service><serviceType>${servico}</serviceType><controlURL>${controle}</controlURL></d:service></d:root>`;
  // The relative control address is resolved against `URLBase`, not against the second argument,
  // and `URL` drops port 80 as the default of http. The name is unescaped just once: `&amp;amp;`
  // becomes `&amp;`.
  assert.deepEqual(lerFicha(ficha('x:AVTransport:2', 'av/controle'), 'http://outro/'), {
    nome: 'Sala &amp; Bar',
    modelo: '',
    controle: 'http://10.0.0.9/av/controle',
    servico: 'x:AVTransport:2',
  });
  for (const nada of ['', ficha('x:Outro:1', 'c'), ficha('x:AVTransport:1', 'file:///c')]) {
    assert.equal(lerFicha(nada, 'http://outro/'), null);
  }
});

/** Four seconds. */
const OFERTAS = readFileSync(join(import.meta.dirname, '..', '..', 'simulacao', 'tv', 'ofertas.mp4'));

async function ligar(t: TestContext, jeito: Jeito) {
  // The process number in the name keeps a simulated television of another test process from being
  // taken for this one.
  const tv = await ligarTelevisao({ nome: `TV ${jeito} de ${process.pid}` });
  const servidor = await abrirServidor({ video: OFERTAS, endereco: '127.0.0.1' });
  t.after(() => Promise.all([tv.desligar(), servidor.fechar()]));
  const achada = await esperar(async () => {
    const achadas = await procurarTvs({ ms: 500, enderecos: ['127.0.0.1'] });
    return achadas.find(({ nome }) => nome === tv.nome);
  });
  // Set after the search, so that the behaviour under test cannot disturb the finding.
  tv.ficar(jeito);
  return { tv, tocar: () => tocar(achada, servidor.url, { titulo: 'Ofertas', msParaTocar: 300 }) };
}

test('a television that answers late but has the video is told to play', async (t) => {
  const { tv, tocar } = await ligar(t, 'lenta');
  await tocar();
  assert.equal(tv.estado(), 'PLAYING');
  assert.deepEqual(tv.ordens, ['SetAVTransportURI', 'GetMediaInfo', 'Play', 'GetTransportInfo']);
});

test('a television that answers late and has nothing is not', async (t) => {
  const { tv, tocar } = await ligar(t, 'distraida');
  await assert.rejects(tocar(), { message: 'a TV não respondeu em 1 s ao pedido de receber o vídeo' });
  // No `Play` follows once `GetMediaInfo` has failed to show the video there.
  assert.deepEqual(tv.ordens, ['SetAVTransportURI', 'GetMediaInfo']);
});

test('the television gets the address of its own network', () => {
  const rede = (address: string, netmask: string, internal = false) => [
    { address, netmask, internal, family: 'IPv4' as const, mac: '', cidr: null },
  ];
  const daqui = {
    lo: rede('127.0.0.1', '255.0.0.0', true),
    virtual: rede('172.25.80.1', '255.255.240.0'),
    wifi: rede('192.168.0.15', '255.255.255.0'),
    cabo: rede('10.0.0.7', '255.255.255.0'),
  };
  // The empty address matches no network, so the first one that is not internal wins: `virtual`,
  // ahead of `wifi` and `cabo`.
  for (const [tv, endereco] of [
    ['192.168.0.42', '192.168.0.15'],
    ['10.0.0.99', '10.0.0.7'],
    ['', '172.25.80.1'],
  ] as const) {
    assert.equal(enderecoParaATv(tv, daqui), endereco);
  }
  assert.equal(enderecoParaATv('10.0.0.99', { lo: daqui.lo }), null);
});
