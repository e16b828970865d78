import { join } from 'node:path';
import type { TestContext } from 'node:test';
import type { Page } from 'playwright-core';
import { deixarAjustes } from '../ferramentas/ajustes.ts';
import { esperarPagina } from '../simulacao/computador/esperar.ts';
import { abrirFala, dizerAoMicrofone } from '../simulacao/fala/fala.ts';
import { lerTons } from '../simulacao/fala/tons.ts';
import type { Terceiro } from '../simulacao/rede/rede.ts';
import { instalarOCaixa, montarLoja } from './apoio.ts';

/** A shop at its open till. `dizer` clicks the microphone, speaks, and waits for the answer on the tab bar. */
export async function abrirCaixaQueOuve(t: TestContext, ajustes = {}, ...terceiros: Terceiro[]) {
  const fala = await abrirFala();
  t.after(fala.desligar);
  const { computador, abrir: ligar } = await montarLoja(t, fala.terceiro, ...terceiros);
  deixarAjustes(computador.pasta, ajustes);
  fala.publicar(join(computador.pasta, '..', 'programa'));
  const programa = ligar();
  const caixa = await instalarOCaixa(computador);
  const barra = await esperarPagina(computador, /paginas\/abas/);
  const escrito = (resposta: RegExp) =>
    barra.locator('#vozStatus', { hasText: resposta }).waitFor({ timeout: 90_000 });
  return {
    computador,
    programa,
    caixa,
    barra,
    async dizer(frase: string, resposta: RegExp): Promise<void> {
      dizerAoMicrofone(computador, frase);
      await barra.click('#microfone');
      await escrito(resposta);
    },
    /** The program has a question, after which the microphone opens by itself. */
    async responder(frase: string, resposta: RegExp): Promise<void> {
      dizerAoMicrofone(computador, frase);
      await escrito(resposta);
    },
  };
}

const CABECALHO_DO_WAV = 44;

/** Answers what the program's own voice says on the tab bar from now on. */
export async function escutar(barra: Page): Promise<() => Promise<string[]>> {
  const tocados = await barra.evaluateHandle(() => {
    const sons: Blob[] = [];
    const criar = URL.createObjectURL;
    URL.createObjectURL = (som: Blob) => {
      sons.push(som);
      return criar(som);
    };
    return sons;
  });
  return async () => {
    const sons = await tocados.evaluate((todos) =>
      Promise.all(todos.map(async (um) => [...(await um.bytes())])),
    );
    return sons.map((bytes) =>
      lerTons(new Float32Array(Uint8Array.from(bytes.slice(CABECALHO_DO_WAV)).buffer), 24_000).trim(),
    );
  };
}
