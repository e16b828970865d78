import assert from 'node:assert/strict';
import { join } from 'node:path';
import { test } from 'node:test';
import { esperarPagina } from '../simulacao/computador/esperar.ts';
import { abrirFala, dizerAoMicrofone } from '../simulacao/fala/fala.ts';
import { entrar, montarLoja } from './apoio.ts';

test('the shopkeeper clicks the microphone, says what he wants, and it is done', async (t) => {
  const fala = await abrirFala();
  t.after(fala.desligar);
  const { computador, abrir: ligar } = await montarLoja(t, fala.terceiro);
  fala.publicar(join(computador.pasta, '..', 'programa'));
  ligar();
  await entrar(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  const abrir = async (aba: string, resposta: RegExp) => {
    dizerAoMicrofone(computador, `abre o ${aba}`);
    await barra.click('#microfone');
    await barra.locator('#vozStatus', { hasText: resposta }).waitFor({ timeout: 90_000 });
  };
  // On a slow line the files take longer than the person waits.
  await abrir('whatsapp', /Abrindo WhatsApp|Estou preparando o ouvido/);
  await abrir('encarte', /“abre o encarte” → Abrindo Encarte/);
  assert.equal(await barra.getAttribute('#encarte', 'aria-current'), 'page');
});
