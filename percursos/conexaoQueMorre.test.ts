/*
 * A paired shop runs in a child process that is killed again and again while customers write, and
 * the next process carries on from the same folder. Each round collects the message ids the child
 * prints. At the end the shop is opened inside the test itself, and three views of each
 * conversation are compared: what the shop holds, what it answered and what the customer received.
 */
import assert from 'node:assert/strict';
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';
import { test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { guardarTudoAgora } from '../app/base/gravacoes.ts';
import { esperar, esperarIgual } from '../simulacao/computador/esperar.ts';
import { ambienteDaRede } from '../simulacao/rede/rede.ts';
import type { Cliente } from '../simulacao/whatsapp/whatsapp.ts';
import { montar, parear } from './apoioDoWhatsapp.ts';
import { abrirLojaQueResponde, respostaPara } from './lojaQueResponde.ts';

const MORTES = 25;
/** A conversation keeps fifty lines, half of them answers. */
const FALAS_DE_CADA = 20;

const sorteio = (quantos: number) => Math.floor(Math.random() * quantos);
/**
 * Here minha is seen from the customer's phone, so these are the customer's own lines.
 */
const falasDe = ({ mensagens }: Cliente) => mensagens.filter(({ minha }) => minha);

test('however often the program is killed, each message rings and is answered, once and in order', async (t) => {
  const { whatsapp, pasta, conexao } = await montar(t);
  await parear(whatsapp, conexao);
  // The children start from this folder, so the pairing has to be saved there first.
  conexao.guardarSessao();

  const comecar = () => {
    const programa = spawn(process.execPath, [join(import.meta.dirname, 'programaQueMorre.ts'), pasta], {
      env: { ...process.env, ...ambienteDaRede(whatsapp.terceiro) },
      stdio: ['pipe', 'pipe', 'inherit'],
    });
    t.after(() => programa.kill('SIGKILL'));
    // Output comes in pieces that may break in the middle of an id, so they are joined before
    // being split into lines.
    const tocadas: string[] = [];
    programa.stdout.on('data', (parte) => tocadas.push(`${parte}`));
    // 'close' comes after the output streams have ended, so once fim is awaited tocadas is
    // complete.
    return { programa, tocadas, fim: once(programa, 'close') };
  };
  const escrever = async () => {
    const novo = whatsapp.cliente('Cliente', { privacidade: sorteio(2) ? 'oculto' : 'aberto' });
    // Somebody with 19 lines may still be picked and say three more: 22 lines and 22 answers make
    // 44, within the fifty kept.
    const antigos = whatsapp.clientes.filter((cliente) => falasDe(cliente).length < FALAS_DE_CADA);
    await Promise.all(
      [novo, antigos[sorteio(antigos.length)] ?? novo].flatMap((cliente) => {
        const jaDisse = falasDe(cliente).length;
        // One to three lines, numbered on from what was said before: after five lines come '5',
        // '6' and '7' at most.
        return Array.from({ length: 1 + sorteio(3) }, (_, i) => cliente.escrever(`${jaDisse + i}`));
      }),
    );
  };

  const responderamATodos = () =>
    whatsapp.clientes.every((cliente) => cliente.recebidas.length === falasDe(cliente).length);

  const tocaram = new Set<string>();
  let seguinte = comecar();
  for (let morte = 0; morte < MORTES; morte++) {
    const { programa, tocadas, fim } = seguinte;
    // The next program is started while this one is still alive. After the last round one is left
    // over, and the cleanup in comecar kills it.
    seguinte = comecar();
    await escrever();
    programa.stdin.end(`${1 + sorteio(400)}`);
    const morreu = fim.then(() => true);
    await Promise.race([morreu, pausa(sorteio(600))]);
    await escrever();
    // Ends when the program dies by itself or when everybody has an answer, so the kill below
    // strikes both busy and idle programs.
    await Promise.race([morreu, esperar(responderamATodos)]);
    programa.kill('SIGKILL');
    await fim;
    for (const id of tocadas.join('').split('\n')) tocaram.add(id);
  }

  // Rings from this last opening join the same set, for messages no child got round to.
  const loja = abrirLojaQueResponde(pasta, (id) => tocaram.add(id));
  t.after(async () => {
    loja.guardarSessao();
    await esperar(() => loja.estado === 'desligado');
    guardarTudoAgora();
  });
  await loja.reconectar();
  const daConversa = ({ telefone }: Cliente, daLoja: boolean) =>
    loja.conversa(telefone.numero)?.mensagens.flatMap(({ minha, texto }) => (minha === daLoja ? texto : []));
  // The lists are compared whole and in order, so an answer that is missing, doubled or out of
  // place fails.
  await esperarIgual(
    () =>
      whatsapp.clientes.map((cliente) => ({
        naLoja: daConversa(cliente, false),
        respondido: daConversa(cliente, true),
        ouvido: cliente.recebidas.map(({ texto }) => texto),
      })),
    whatsapp.clientes.map((cliente) => {
      const disse = falasDe(cliente).map(({ texto }) => texto);
      return { naLoja: disse, respondido: disse.map(respostaPara), ouvido: disse.map(respostaPara) };
    }),
  );
  assert.deepEqual(
    whatsapp.clientes.flatMap(falasDe).filter(({ id }) => !tocaram.has(id)),
    [],
    'noted, but never rang',
  );
});
