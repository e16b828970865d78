/**
 * A shop's Windows computer for machines that have none. A test, or the counter page, uses it like this:
 *
 *     const computador = await ligarComputador();                  // a new disk in a temporary folder
 *     const programa = computador.abrirPrograma(PASTA_DO_PROGRAMA);  // built by ferramentas/construir.ts
 *     const abas = await esperarPagina(computador, /paginas\/abas/); // Playwright's Page of a view
 *     await abas.click('text=Vitrine');                              // a real click: the window comes to the front
 *     await esperar(() => computador.area().notificacoes.length);    // what the person sees
 *     console.log(programa.saida());                                 // what the program wrote
 *     await computador.desligarDaTomada();
 *
 * `ligarComputador({ pasta })` with the folder of an earlier one starts the same computer again. A page's `dialog`
 * events belong to the computer (requests that a preload waits for travel in them): do not answer them in tests.
 */
import { existsSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { regrasDoNavegador } from '../rede/portasFixas.ts';
import { ambienteDaRede, regrasDoTerceiro } from '../rede/rede.ts';
import { lerArranque } from './arranque.ts';
import { atenderPrograma } from './atendimento.ts';
import { criarMaos } from './gestos.ts';
import { contarFoco, type Maquina, Teclado } from './maquina.ts';
import { Mesa } from './mesa.ts';
import { ligarNavegador } from './navegador/navegador.ts';
import { microfoneDe, pastaPassageira } from './pastas.ts';
import { Programas } from './programas.ts';
import { prepararRoteiros } from './roteiros.ts';
import type { Computador, OpcoesDoComputador, Tela } from './tipos.ts';

const TELA_DA_LOJA: Tela = {
  id: 1,
  x: 0,
  y: 0,
  largura: 1920,
  altura: 1080,
  barraDeTarefas: 40,
  escala: 1,
};

/** Switches a simulated Windows computer on. Its disk is one folder, which may be used again for the next start. */
export async function ligarComputador(opcoes: OpcoesDoComputador = {}): Promise<Computador> {
  const { terceiros } = opcoes;
  const pasta = resolve(opcoes.pasta ?? pastaPassageira('computador-'));
  const sistema = join(pasta, 'Sistema');
  const casca = join(sistema, 'casca');
  const navegador = ligarNavegador(join(sistema, 'navegador'), {
    microfone: microfoneDe(pasta),
    regrasDeRede: [...regrasDoNavegador(pasta), ...(terceiros?.flatMap(regrasDoTerceiro) ?? [])],
    certificados: terceiros?.map(({ certificado }) => certificado) ?? [],
    comSom: opcoes.comSom,
  });
  const roteiros = await prepararRoteiros(casca);

  let semEnergia = false;
  const vistas: Maquina['vistas'] = new Map();
  const mesa = new Mesa(opcoes.telas ?? [TELA_DA_LOJA], () => contarFoco(maquina));
  const programas = new Programas({
    pasta,
    registrar: join(casca, 'registrar.cjs'),
    ambiente: { ...(terceiros && ambienteDaRede(...terceiros)), ...opcoes.ambiente },
    atender: (programa) => atenderPrograma(maquina, programa),
    mostrarErro: (programa, { id, titulo, mensagem }) =>
      mesa.avisos.perguntar({
        id,
        programa,
        tipo: 'error',
        titulo,
        mensagem,
        detalhe: '',
        botoes: ['OK'],
      }),
    aoTerminar({ id }) {
      mesa.tirarTudoDe(id);
      maquina.atalhos.delete(id);
      maquina.acordam.delete(id);
      // A page that closes has time to write what it keeps.
      if (semEnergia) return;
      for (const [vista, { programa, viva }] of vistas) {
        if (programa !== id) continue;
        vistas.delete(vista);
        viva.fechar().catch(() => {});
      }
      if (programas.vivos.size === 0) navegador.esquecerARodada().catch(() => {});
    },
  });
  const maquina: Maquina = {
    pasta,
    mesa,
    navegador,
    programas,
    roteiros,
    vistas,
    teclado: new Teclado(vistas),
    atalhos: new Map(),
    acordam: new Set(),
    pedidosDeFoco: new Map(),
  };

  // The shop's user signs in by itself, and Windows then opens what starts with it.
  for (const { pastaDoPrograma, args, enabled } of Object.values(lerArranque(pasta))) {
    if (enabled && existsSync(pastaDoPrograma)) programas.abrir(pastaDoPrograma, args);
  }

  return {
    pasta,
    area: () => mesa.area(),
    aoMudar: (ouvinte) => mesa.aoMudar(ouvinte),
    dormeSozinho: () => maquina.acordam.size === 0,
    gesto: criarMaos(maquina),
    definirTelas(telas) {
      mesa.telas = telas;
      for (const { fio } of programas.vivos.values()) fio.avisar('telas', telas);
      mesa.mudou();
    },
    olhar(vista, aoQuadro) {
      const transparente = mesa.janelaDaVista(vista)?.transparente ?? false;
      return vistas.get(vista)?.viva.transmitir(transparente, aoQuadro) ?? (() => {});
    },
    pagina(vista) {
      const pagina = vistas.get(vista)?.viva.pagina;
      if (!pagina) throw new Error(`the browser has no page for view ${vista} yet`);
      return pagina;
    },
    abrirPrograma: (pastaDoPrograma, argumentos) => programas.abrir(pastaDoPrograma, argumentos),
    programas: () => [...programas.vivos.values()],
    async desligarDaTomada() {
      const havia = programas.vivos.size > 0;
      semEnergia = true;
      await programas.matarTodos();
      await (havia ? navegador.matar() : navegador.fechar());
    },
  };
}
