import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ligarComputador } from '../computador/computador.ts';
import { esperarPagina } from '../computador/esperar.ts';
import { anotado, escreverPrograma } from '../computador/programaDeProva.ts';
import { enderecoLocal } from './portasFixas.ts';

/** Serves its name on the fixed port, asks for it in each way that a program may, and shows it in a window. */
const caixa = (nome: string) =>
  escreverPrograma(nome, async ({ app, BrowserWindow }, { anotar }) => {
    const http = process.getBuiltinModule('node:http');
    await app.whenReady();
    const servidor = http.createServer((_, resposta) => resposta.end(app.getName()));
    await new Promise<void>((pronto) => servidor.listen(5000, '127.0.0.1', pronto));
    const endereco = 'http://127.0.0.1:5000/';
    const porHttp = new Promise((chegou) => {
      http.get(endereco, (resposta) => resposta.on('data', (dados) => chegou(String(dados))));
    });
    anotar('ouvi', await (await fetch(endereco)).text(), await porHttp);
    await new BrowserWindow().loadURL(endereco);
  });

test('every computer has the fixed ports to itself', async (t) => {
  const computadores = await Promise.all([ligarComputador(), ligarComputador()]);
  t.after(() => Promise.all(computadores.map((computador) => computador.desligarDaTomada())));
  for (const [i, computador] of computadores.entries()) {
    const nome = `caixa${i}`;
    assert.deepEqual(await anotado(computador.abrirPrograma(caixa(nome)), 'ouvi'), [nome, nome]);
    const pagina = await esperarPagina(computador, /^http:\/\/127\.0\.0\.1:5000/);
    assert.equal(await pagina.textContent('body'), nome);
    const deFora = await fetch(`http://${enderecoLocal(computador.pasta)}:5000`);
    assert.equal(await deFora.text(), nome);
  }
});
