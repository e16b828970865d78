/*
 * Two journeys put the shop's offers on a screen, one on a simulated television over the network
 * and one on a second monitor of the computer. Both open the tab of offers, choose a target, wait
 * until the page says that it is transmitting, and then look at the receiving end for proof. The
 * first starts behind a closed firewall and must open it before the second attempt; the other goes
 * through a power cut while the offers run.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { enderecoLocal } from '../simulacao/rede/portasFixas.ts';
import { ligarTelevisao } from '../simulacao/tv/televisao.ts';
import { deixaEntrar, mudarFirewall } from '../simulacao/windows/firewall.ts';
import { entrar, instalarOCaixa, montarLoja } from './apoio.ts';

test("today's offers run on the shop's television, once Windows lets it in", async (t) => {
  const { computador, abrir } = await montarLoja(t);
  const { pasta } = computador;
  const tv = await ligarTelevisao({
    nome: 'TV do Balcão',
    vizinho: enderecoLocal(pasta),
    // Passed as a function, so that what the click on the firewall changes later can count for a
    // television that is already on.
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
  // An MP4 file begins with the length of its first box in four bytes, followed by the type of
  // that box, hence ftyp between offsets 4 and 8.
  const video = Buffer.from(await esperar(() => tv.video(), { que: 'the picture' }));
  // What televisions play: H.264 in an MP4 file.
  assert.deepEqual([video.toString('latin1', 4, 8), video.includes('avc1')], ['ftyp', true]);
  await esperar(() => tv.vezes() > 1, { que: 'the second round' });
  await encarte.click('text=Parar');
  await esperar(() => tv.estado() === 'STOPPED', { que: 'the end' });
});

test('the monitor on the cable shows the offers between sales, also after a power cut, until they are stopped', async (t) => {
  const { computador, abrir, faltarLuz } = await montarLoja(t);
  const ligarMonitor = (onde: Computador) => {
    const telas = onde.area().telas;
    // A copy of the present screen is added with id 2 and its left edge at 1920. This expects one
    // screen: with two, both copies would get the same id.
    onde.definirTelas([...telas, ...telas.map((tela) => ({ ...tela, id: 2, x: 1920 }))]);
  };
  const passando = async (onde: Computador) => {
    const visor = await esperarPagina(onde, /paginas\/visor/);
    // A video element may exist without playing, so its clock has to have moved; without an
    // element the time counts as 0 and the wait goes on.
    await visor.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0);
    return visor;
  };
  ligarMonitor(computador);
  abrir();
  await instalarOCaixa(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#config');
  await (await esperarPagina(computador, /paginas\/configuracoes/)).click('text=Mostrar o visor');
  await esperarPagina(computador, /paginas\/visor/);
  await barra.click('#encarte');
  const encarte = await esperarPagina(computador, /\/encarte/);
  await encarte.click('text=Procurar TVs');
  await encarte.click('text=Monitor ou TV no cabo');
  await encarte.waitForSelector('text=Transmitindo');
  await passando(computador);

  const deNovo = await faltarLuz();
  ligarMonitor(deNovo);
  // Nobody has clicked since the power came back, so the offers must have resumed by themselves.
  const visor = await passando(deNovo);
  await (await esperarPagina(deNovo, /paginas\/abas/)).click('#encarte');
  await (await esperarPagina(deNovo, /\/encarte/)).click('text=Parar');
  await visor.waitForSelector('video', { state: 'hidden' });
});
