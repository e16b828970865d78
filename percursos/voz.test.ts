import assert from 'node:assert/strict';
import { join } from 'node:path';
import { test } from 'node:test';
import { esperarPagina } from '../simulacao/computador/esperar.ts';
import { abrirFala, dizerAoMicrofone } from '../simulacao/fala/fala.ts';
import { entrar, montarLoja } from './apoio.ts';

test('the shopkeeper clicks the microphone, says what he wants, and it is done', async (t) => {
  const fala = await abrirFala();
  t.after(fala.desligar);
  const { computador, abrir } = await montarLoja(t, fala.terceiro);
  fala.publicar(join(computador.pasta, '..', 'programa'));
  abrir();
  await entrar(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  const pedir = async (frase: string, resposta: string) => {
    dizerAoMicrofone(computador, frase);
    await barra.click('#microfone');
    await barra.locator('#vozStatus', { hasText: resposta }).waitFor({ timeout: 90_000 });
  };
  await pedir('abre o encarte', 'Estou preparando o ouvido pela primeira vez');
  await pedir('abre o encarte', '“abre o encarte” → Abrindo Encarte.');
  assert.equal(await barra.getAttribute('#encarte', 'aria-current'), 'page');
});
