/** A shop whose program is linked with the WhatsApp of its phone, and customers who write to it. */
import type { TestContext } from 'node:test';
import type { Page } from 'playwright-core';
import { deixarAjustes } from '../ferramentas/ajustes.ts';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import type { Terceiro } from '../simulacao/rede/rede.ts';
import { abrirWhatsapp, type Cliente, type Whatsapp } from '../simulacao/whatsapp/whatsapp.ts';
import { entrar, montarLoja } from './apoio.ts';

/** The shop on the day on which this computer was linked. */
export async function parear(
  t: TestContext,
  ajustes: Record<string, unknown> = {},
  ...terceiros: Terceiro[]
) {
  const whatsapp = await abrirWhatsapp();
  t.after(() => whatsapp.fechar());
  const montada = await montarLoja(t, whatsapp.terceiro, ...terceiros);
  await whatsapp.cliente('Seu Raimundo').escrever('Obrigado!', { quando: Date.now() - 3_600_000 });
  deixarAjustes(montada.computador.pasta, ajustes);
  const programa = montada.abrir();
  return { ...montada, whatsapp, programa, aba: await lerOCodigo(montada.computador, whatsapp) };
}

/** From a computer without an account to one that is linked. */
export async function lerOCodigo(computador: Computador, { loja }: Whatsapp): Promise<Page> {
  await entrar(computador);
  const aba = await abrirAba(computador);
  await aba.click('text=Conectar o WhatsApp');
  await aba.waitForSelector('.qr');
  await esperar(async () => loja.lerTela(await aba.screenshot()));
  // What was said before comes last.
  await aba.waitForSelector('.linha >> text=Seu Raimundo');
  return aba;
}

export async function abrirAba(computador: Computador): Promise<Page> {
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#whatsapp');
  return esperarPagina(computador, /paginas\/whatsapp/);
}

/** What the shop says to these words, as far as the part that is waited for. */
export async function perguntar(cliente: Cliente, texto: string, resposta: RegExp): Promise<string> {
  const antes = cliente.recebidas.length;
  await cliente.escrever(texto);
  const achada = await esperar(
    () => cliente.recebidas.slice(antes).find((mensagem) => resposta.test(mensagem.texto)),
    { que: `${resposta} after "${texto}"` },
  );
  return achada.texto;
}
