/*
 * Plays three customers who say yes to an order while something breaks right afterwards: the
 * connection is cut, the process is killed, or the program is closed. For each one, montarPedido
 * leads up to the summary, dizerSim sends the yes and waits for the order on the server, and
 * conferir checks the answers. The break has to come between the last two, when the order exists
 * but the customer may not have heard of it.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { CHAVE_DA_IA } from '../ferramentas/ajustes.ts';
import { esperar } from '../simulacao/computador/esperar.ts';
import type { Cliente } from '../simulacao/whatsapp/whatsapp.ts';
import { sair } from './apoio.ts';
import { parear, perguntar } from './lojaNoWhatsapp.ts';

test('whoever says yes to an order gets her code once, whatever breaks or ends within the next seconds', async (t) => {
  const { whatsapp, computador, fabricante, loja, programa, abrir } = await parear(t, {
    atendimentoLigado: true,
    atendimentoGemini: CHAVE_DA_IA,
  });
  const pedidoDe = ({ telefone }: Cliente) =>
    fabricante.pedidos(loja.id).find(({ cliente }) => cliente === telefone.nome);

  /** Up to the summary, which waits for the yes. */
  async function montarPedido(nome: string): Promise<Cliente> {
    const cliente = whatsapp.cliente(nome);
    await perguntar(cliente, 'quero 2 guaraná', /2x Guaraná lata/);
    await perguntar(cliente, 'fechar', /http/);
    await perguntar(cliente, 'aqui', /\*entrega\* ou \*retirada\*/);
    await perguntar(cliente, 'retirada', /PIX/);
    await perguntar(cliente, 'pix', /Confere o seu pedido/);
    return cliente;
  }
  /** Answers what she reads from then on, with her order on the server. */
  async function dizerSim(cliente: Cliente) {
    // Marks where the answers to the yes begin; the returned function reads the list anew at each
    // call, so later messages show up too.
    const antes = cliente.recebidas.length;
    await cliente.escrever('sim');
    await esperar(() => pedidoDe(cliente), { que: 'her order on the server' });
    return () => cliente.recebidas.slice(antes).map(({ texto }) => texto);
  }
  async function conferir(cliente: Cliente, lidas: () => string[]) {
    await esperar(() => lidas().length >= 4, { que: 'all that she waits for' });
    // The third message must be the bare PIX code, the same as on the server, so that she can copy
    // it whole.
    const [feito = '', , codigo] = lidas();
    assert.match(feito, /^Pronto!/);
    assert.equal(codigo, pedidoDe(cliente)?.pix?.codigo);
  }

  const [ana, bia, caio] = await Promise.all(['Ana', 'Bia', 'Caio'].map(montarPedido));
  assert.ok(ana && bia && caio);
  const daAna = await dizerSim(ana);
  whatsapp.cortar();
  await conferir(ana, daAna);

  const daBia = await dizerSim(bia);
  // A different moment on each run, up to 5 seconds, so that the kill can fall before, between or
  // after the messages.
  await pausa(Math.random() * 5000);
  process.kill(programa.pid, 'SIGKILL');
  await programa.fim;
  const deNovo = abrir();
  await conferir(bia, daBia);
  await perguntar(bia, 'cadê meu pedido?', /esperando a loja/);

  // His yes comes to a program that has not seen him before: what he ordered is there all the same.
  await perguntar(caio, 'sim', /Confere o seu pedido.*2x Guaraná lata.*Retirada.*PIX/s);
  const doCaio = await dizerSim(caio);
  await sair(computador, deNovo);
  await conferir(caio, doCaio);
  // Four messages for each yes; Bia has a fifth, the answer to her question. A repeated message
  // would make a number larger, just as a lost one would make it smaller.
  assert.deepEqual([daAna().length, daBia().length, doCaio().length], [4, 5, 4]);
  assert.equal(fabricante.pedidos(loja.id).length, 3);
});
