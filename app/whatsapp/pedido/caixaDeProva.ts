import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { TestContext } from 'node:test';
import type { TodaysMenu } from './tipos.ts';

/** For tests: a point of sale on this computer that has this menu today, changes included. */
export async function abrirCaixa(t: TestContext, cardapio: Partial<TodaysMenu>) {
  const servidor = createServer((_, resposta) =>
    resposta.end(JSON.stringify({ success: true, ...cardapio })),
  ).listen(0, '127.0.0.1');
  await once(servidor, 'listening');
  t.after(() => servidor.close());
  const { port: porta } = servidor.address() as AddressInfo;
  return { chave: 'k', porta };
}
