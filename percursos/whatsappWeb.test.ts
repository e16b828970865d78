/*
 * A local server stands in for web.whatsapp.com and notes how the browser introduces itself, path
 * by path. The page registers a service worker and the worker makes a request of its own, so both
 * are covered. At the end a link to another site must open in the computer's browser while the
 * window stays where it was.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import { ligarTerceiro } from '../simulacao/rede/rede.ts';
import { entrar, montarLoja, naBandeja } from './apoio.ts';

const PAGINA = `<!doctype html><title>WhatsApp</title><a href="https://mapas.example/">Ver no mapa</a>
<script>navigator.serviceWorker.register('/trabalhador.js')</script>`;

const arquivo = (texto: string, tipo: string) => new Response(texto, { headers: { 'Content-Type': tipo } });

test('WhatsApp Web finds an ordinary browser, also behind its page, and its window goes nowhere else', async (t) => {
  const navegadores = new Map<string, string>();
  const whatsappWeb = await ligarTerceiro(['web.whatsapp.com'], ({ url, headers }) => {
    const { pathname } = new URL(url);
    navegadores.set(pathname, headers.get('User-Agent') ?? '');
    if (pathname === '/') return arquivo(PAGINA, 'text/html');
    // Every path but the root gets the worker's script, including the worker's own request, whose
    // answer is not used.
    return arquivo(`fetch('/do-trabalhador')`, 'text/javascript');
  });
  t.after(() => whatsappWeb.desligar());
  const { computador, abrir } = await montarLoja(t, whatsappWeb);
  abrir();
  await entrar(computador);
  await naBandeja(computador, 'Abrir WhatsApp');
  const pagina = await esperarPagina(computador, /web\.whatsapp\.com/);
  // The worker's request comes some time after the page, and the loop below would miss it if it
  // ran at once.
  await esperar(() => navegadores.has('/do-trabalhador'));
  for (const [onde, navegador] of navegadores) {
    assert.match(navegador, /Chrome\//, onde);
    assert.doesNotMatch(navegador, /razidi|electron/i, onde);
  }

  await pagina.click('text=Ver no mapa');
  await esperar(() => computador.area().navegador.at(-1) === 'https://mapas.example/');
  assert.equal(pagina.url(), 'https://web.whatsapp.com/');
});
