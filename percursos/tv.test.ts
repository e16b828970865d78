import assert from 'node:assert/strict';
import { test } from 'node:test';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import { enderecoLocal } from '../simulacao/rede/portasFixas.ts';
import { ligarTelevisao } from '../simulacao/tv/televisao.ts';
import { deixaEntrar, mudarFirewall } from '../simulacao/windows/firewall.ts';
import { entrar, montarLoja } from './apoio.ts';

test("today's offers run on the shop's television, once Windows lets it in", async (t) => {
  const { computador, abrir } = await montarLoja(t);
  const { pasta } = computador;
  const tv = await ligarTelevisao({
    nome: 'TV do Balcão',
    vizinho: enderecoLocal(pasta),
    deixaEntrar: () => deixaEntrar(pasta),
  });
  t.after(() => tv.desligar());
  mudarFirewall(pasta, { rede: 'Public' });
  abrir();
  await entrar(computador);
  await (await esperarPagina(computador, /paginas\/abas/)).click('#encarte');
  const encarte = await esperarPagina(computador, /\/encarte/);

  await encarte.click('text=Procurar TVs');
  await encarte.click('text=TV do Balcão');
  await encarte.waitForSelector('text=/rede PÚBLICA.*não chegou a buscar/');
  assert.equal(await encarte.isVisible('text=Transmitindo'), false);
  await encarte.click('text=Liberar no Windows');
  await encarte.waitForSelector('text=/Pronto: o Windows liberou/');

  await encarte.click('button:text-is("TV do Balcão")');
  await encarte.waitForSelector('text=Transmitindo');
  const video = Buffer.from(await esperar(() => tv.video(), { que: 'the picture' }));
  // What televisions play: H.264 in an MP4 file.
  assert.deepEqual([video.toString('latin1', 4, 8), video.includes('avc1')], ['ftyp', true]);
  await esperar(() => tv.vezes() > 1, { que: 'the second round' });
  await encarte.click('text=Parar');
  await esperar(() => tv.estado() === 'STOPPED', { que: 'the end' });
});
