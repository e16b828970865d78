import assert from 'node:assert/strict';
import { join } from 'node:path';
import { test } from 'node:test';
import { esperarPagina } from '../simulacao/computador/esperar.ts';
import { abrirFala, dizerAoMicrofone } from '../simulacao/fala/fala.ts';
import { instalarOCaixa, montarLoja } from './apoio.ts';

test('the shopkeeper clicks the microphone, says what he sells, and asks who owes', async (t) => {
  const fala = await abrirFala();
  t.after(fala.desligar);
  const { computador, abrir: ligar } = await montarLoja(t, fala.terceiro);
  fala.publicar(join(computador.pasta, '..', 'programa'));
  ligar();
  const caixa = await instalarOCaixa(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  const dizer = async (frase: string, resposta: RegExp) => {
    dizerAoMicrofone(computador, frase);
    await barra.click('#microfone');
    await barra.locator('#vozStatus', { hasText: resposta }).waitFor({ timeout: 90_000 });
  };
  // On a slow line the files take longer than the person waits.
  await dizer('abre o encarte', /Abrindo Encarte|Estou preparando o ouvido/);
  await dizer('coloca duas coxinha', /“coloca duas coxinha” → Coloquei 2 Coxinha de frango/);
  assert.equal(await barra.getAttribute('#pdv', 'aria-current'), 'page');
  await caixa.waitForSelector('text=R$ 15,00');
  await dizer('quanto o benedito deve', /Seu Benedito deve R\$ 12,00\./);
  await caixa.waitForSelector('#modalDaIA >> text=Da ficha do cliente no caixa.');
});
