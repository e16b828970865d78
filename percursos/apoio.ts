import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { TestContext } from 'node:test';
import type { Page } from 'playwright-core';
import { construir } from '../ferramentas/construir.ts';
import { ligarComputador } from '../simulacao/computador/computador.ts';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import { ambienteDe, processosDe } from '../simulacao/computador/processos.ts';
import type { Computador, Janela, Programa } from '../simulacao/computador/tipos.ts';
import { ligarFabricante } from '../simulacao/fabricante/fabricante.ts';
import { textoDoCupom } from '../simulacao/impressora/cupom.ts';
import { bytesDaFolha, lerPapel } from '../simulacao/impressora/impressoras.ts';
import type { Terceiro } from '../simulacao/rede/rede.ts';

/** How Windows starts the program in the morning. */
export const NA_BANDEJA = '--na-bandeja';

export const CONTA = { email: 'marina@loja.example', senha: 'balcao', nomeDaLoja: 'Lanches da Marina' };

/**
 * A shop with an account at the maker's, and its computer with the program installed but not started. Of the internet
 * it reaches these third parties, such as a WhatsApp, and the maker.
 */
export async function montarLoja(t: TestContext, ...terceiros: Terceiro[]) {
  const pasta = mkdtempSync(join(tmpdir(), 'percurso-'));
  const programa = join(pasta, 'programa');
  const fabricante = await ligarFabricante();
  const { loja } = fabricante.criarConta(CONTA);
  const { enderecos, urlDaVersao } = fabricante;
  const ligados = new Map<string, Promise<Computador>>();
  const ligar = (nome: string) => {
    const ligando = ligarComputador({
      pasta: join(pasta, nome),
      terceiros: [fabricante.entrega, ...terceiros],
    });
    ligados.set(nome, ligando);
    return ligando;
  };
  t.after(async () => {
    for (const ligado of ligados.values()) await (await ligado).desligarDaTomada();
    await fabricante.desligar();
    rmSync(pasta, { recursive: true, force: true });
  });
  const [computador] = await Promise.all([
    ligar('computador'),
    construir(programa, { enderecos, urlDaVersao, contasDeTeste: [CONTA.email] }),
  ]);
  return {
    computador,
    fabricante,
    loja,
    abrir: (...args: string[]) => computador.abrirPrograma(programa, args),
    /** The power fails, and the same computer starts again with the program on it. */
    async faltarLuz(): Promise<Computador> {
      await computador.desligarDaTomada();
      const deNovo = await ligar('computador');
      deNovo.abrirPrograma(programa);
      return deNovo;
    },
    /** The shop's second counter, with the program installed there too. */
    async ligarOutro() {
      const outro = await ligar('outro');
      return { computador: outro, abrir: () => outro.abrirPrograma(programa) };
    },
  };
}

/** Signs in on the screen that opens by itself on a computer without an account. */
export async function entrar(computador: Computador, { email, senha } = CONTA): Promise<void> {
  const tela = await esperarPagina(computador, /paginas\/entrar/);
  await tela.fill('#email', email);
  await tela.fill('#senha', senha);
  await tela.keyboard.press('Enter');
  await tela.click('#telaLogada >> text=Continuar');
}

/** From a computer without a point of sale to one that is open and signed in. */
export async function instalarOCaixa(computador: Computador): Promise<Page> {
  await entrar(computador);
  return criarOCaixa(computador);
}

/** The same for a shop that has signed in already. */
export async function criarOCaixa(computador: Computador): Promise<Page> {
  const barra = await esperarPagina(computador, /paginas\/abas/);
  await barra.click('#pdv');
  const aba = await esperarPagina(computador, /paginas\/sem-pdv/);
  await aba.click('text=Instalar o NuvraPDV agora');
  await aba.click('text=Criar o meu caixa');
  const conta = await esperarPagina(computador, /paginas\/entrar/);
  // Nobody is faster than the store's own name, which the form looks up.
  await esperar(() => conta.inputValue('#pdvLoja'), { que: "the store's name" });
  await conta.click('button:text-is("Criar o caixa")');
  await conta.click('#comecar');
  await aba.waitForSelector('text=Toque num produto para começar');
  return aba;
}

/** One sale at the till, paid at once. */
export async function vender(aba: Page): Promise<void> {
  await aba.click('.grade >> text=X-salada');
  await aba.click('text=Receber');
  await aba.click('.formas >> text=PIX');
  await aba.click('text=Confirmar');
  await aba.waitForSelector('text=Venda recebida');
}

/** The till's own processes on this computer. */
export const processosDoCaixa = ({ pasta }: Computador) =>
  processosDe(pasta).filter((pid) => ambienteDe(pid).includes('SIMULACAO_IMAGEM=NUVRA_PDV.exe'));

/** Chooses an entry of the tray's menu, also inside a submenu, as soon as it is there. */
export async function naBandeja(computador: Computador, rotulo: string): Promise<void> {
  const gesto = await esperar(
    () => {
      const [bandeja] = computador.area().bandejas;
      const item = bandeja?.menu.flatMap((um) => [um, ...um.itens]).find((um) => um.rotulo === rotulo);
      return bandeja && item && { tipo: 'menu' as const, bandeja: bandeja.id, item: item.id };
    },
    { que: `"${rotulo}" in the tray's menu` },
  );
  await computador.gesto(gesto);
}

/** The program's start has come to its end. */
export const bandejaPronta = (computador: Computador) =>
  esperar(() => computador.area().bandejas[0]?.menu.length, { que: "the tray's menu" });

/** Ends the program as the shopkeeper does. */
export async function sair(computador: Computador, programa: Programa): Promise<void> {
  await naBandeja(computador, 'Sair');
  assert.equal((await programa.fim).codigo, 0);
}

/** The page's process dies under it. */
export async function derrubar(pagina: Page): Promise<void> {
  const sessao = await pagina.context().newCDPSession(pagina);
  // Nobody is left to answer.
  sessao.send('Page.crash').catch(() => {});
}

/** The program's one window with a place in the taskbar. */
export const janelaDoPrograma = (computador: Computador): Janela | undefined =>
  computador.area().janelas.find(({ naBarraDeTarefas }) => naBarraDeTarefas);

/** All that was printed raw, as read on the paper, oldest first. */
export const cupons = (computador: Computador) =>
  lerPapel(computador.pasta).map(({ id, impressora }) => ({
    impressora,
    texto: textoDoCupom(bytesDaFolha(computador.pasta, id)),
  }));
