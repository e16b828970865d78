/*
 * Builds the table of operations through which one program drives the computer, in the form that a
 * line between two processes answers from. The program's number is bound in, so that windows, tray
 * icons, notifications and boxes carry their owner. Pages are found by view number in the shared
 * `vistas`, which `nascer` fills and `fecharVista` empties. What the person sees goes to `mesa`,
 * and cookies and stored data go to a partition of the browser.
 */
import { lerImpressoras, spoolerResponde } from '../impressora/impressoras.ts';
import type { Atende } from './fio.ts';
import { contarFoco, darOTeclado, fioDe, type Maquina } from './maquina.ts';
import { alturaDoTitulo, tamanhoDasTelas } from './medidas.ts';
import { limparDados } from './navegador/armazem.ts';
import { lerCookies, porCookie, tirarCookie } from './navegador/cookies.ts';
import type { NoComputador, PreferenciasDaVista } from './protocolo.ts';
import { ouvirVista } from './vista/conversa.ts';
import { imprimir } from './vista/impressao.ts';
import { VistaViva } from './vista/vista.ts';

/** What one program may ask of the computer. */
export function atenderPrograma(maquina: Maquina, programa: number): Atende<NoComputador> {
  const { mesa, vistas, navegador, teclado } = maquina;
  // Throws for an unknown view, so that the request fails; `janela` looks in the map itself and
  // passes over such views.
  const viva = (vista: number): VistaViva => {
    const aberta = vistas.get(vista);
    if (!aberta) throw new Error('the page is gone');
    return aberta.viva;
  };

  // The preferences are kept beside the page because `inteira` needs them to build its successor.
  function nascer(vista: number, preferencias: PreferenciasDaVista): VistaViva {
    const ouvintes = ouvirVista(maquina, programa, vista);
    const nova = new VistaViva(preferencias, navegador, maquina.roteiros, ouvintes);
    vistas.set(vista, { programa, preferencias, viva: nova });
    return nova;
  }

  /** The next load after a crash gets a new tab in the place of the old one. */
  function inteira(vista: number): VistaViva {
    const antes = viva(vista);
    const aberta = vistas.get(vista);
    if (!antes.caida || !aberta) return antes;
    // Not awaited, and its failure is dropped: trouble with the crashed tab must not hold up the
    // new load.
    antes.fechar().catch(() => {});
    const nova = nascer(vista, aberta.preferencias);
    // The keyboard's owner is an object, not a number. `nascer` has just put another object under
    // this number, so the keyboard is given again.
    if (teclado.dono === antes) teclado.dar(vista);
    // The new tab takes the old place at once, without waiting for the next `janela`.
    if (antes.lugar) nova.arrumar(antes.lugar).catch(() => {});
    return nova;
  }

  return {
    ola: () => ({ telas: mesa.telas }),

    janela(janela) {
      mesa.porJanela({ ...janela, programa });
      // Views are placed from below the title bar: with a window at y 100, a title of, say, 30 and
      // a view at y 10, the page lies at 140.
      const topo = janela.y + alturaDoTitulo(janela);
      const tela = tamanhoDasTelas(mesa.telas);
      for (const { id, x, y, largura, altura, acordada } of janela.vistas) {
        const lugar = { x: janela.x + x, y: topo + y, largura, altura, acordada, tela };
        // A page that closes meanwhile needs no place.
        vistas
          .get(id)
          ?.viva.arrumar(lugar)
          .catch(() => {});
      }
    },
    fecharJanela: (janela) => mesa.tirarJanela(janela),
    focar(janela, pedido) {
      // Stored first, so that the number is in place when `contarFoco` runs.
      maquina.pedidosDeFoco.set(programa, pedido);
      mesa.focar(janela);
      contarFoco(maquina);
    },

    criarVista: (vista, preferencias) => void nascer(vista, preferencias),
    async fecharVista(vista) {
      const aberta = vistas.get(vista);
      // Taken out before the slow part, so that requests arriving while the tab closes fail as
      // gone.
      vistas.delete(vista);
      // The browser puts another tab in the place of the one in front, and gives it the size of its own window.
      if (teclado.dono === aberta?.viva) teclado.dar(null);
      await teclado.pronto();
      await aberta?.viva.fechar();
    },
    despedirVista: (vista) => viva(vista).despedir(),
    focarVista: (vista) => darOTeclado(maquina, vista),
    // Only loading replaces a crashed page; the other operations act on the page as it is.
    carregar: (vista, carga) => inteira(vista).carregar(carga),
    recarregar: (vista, semCache) => viva(vista).recarregar(semCache),
    identificar: (vista, agente) => viva(vista).identificar(agente),
    executar: (vista, codigo, comGesto) => viva(vista).executar(codigo, comGesto),
    dizer: (vista, canal, args) => viva(vista).dizer(canal, args),
    derrubar: (vista) => viva(vista).derrubar(),
    imprimir: (vista, como) => imprimir(maquina, viva(vista), como),
    listarImpressoras() {
      // A promise that never settles: the request stays open without an error until the line
      // closes, so a program that must go on needs its own time limit.
      if (!spoolerResponde(maquina.pasta)) return new Promise(() => {});
      return lerImpressoras(maquina.pasta).map(({ nome }) => nome);
    },

    fotografar: (vista, recorte) => viva(vista).fotografar(recorte),

    cookies: async (particao, filtro) => lerCookies(await navegador.particao(particao), filtro),
    porCookie: async (particao, cookie) => porCookie(await navegador.particao(particao), cookie),
    tirarCookie: async (particao, url, nome) => tirarCookie(await navegador.particao(particao), url, nome),
    limparDados: async (particao, quais) => limparDados(await navegador.particao(particao), quais),
    gravarDados: async (particao) => (await navegador.particao(particao)).gravar(),
    bandeja(bandeja) {
      // `programa` comes last, so the owner is this program whatever the record holds. An icon
      // with a known `id` replaces the earlier one.
      mesa.bandejas.set(bandeja.id, { ...bandeja, programa });
      mesa.mudou();
    },
    tirarBandeja(bandeja) {
      mesa.bandejas.delete(bandeja);
      mesa.mudou();
    },
    notificar(notificacao) {
      // The line is looked up when something happens, not now: the program may have ended by then,
      // and nothing is sent.
      mesa.avisos.mostrar({ ...notificacao, programa }, (acontecimento) =>
        fioDe(maquina, programa)?.avisar('notificacao', notificacao.id, acontecimento),
      );
    },
    // Takes the same way as a notification whose time is over, so the program hears 'close' here
    // too.
    tirarNotificacao: (notificacao) => mesa.avisos.responder(notificacao, 'close'),
    perguntar: (caixa) => mesa.avisos.perguntar({ ...caixa, programa }),
    abrirNoNavegador(url) {
      mesa.navegador.push(url);
      // The browser's window is in front now.
      mesa.focar(null);
      mesa.mudou();
    },
    // `void` drops the Map that `set` returns, which would otherwise become the answer.
    atalhos: (teclas) => void maquina.atalhos.set(programa, teclas),
    manterAcordado(sim) {
      // A set is enough, since the program counts its own requests and sends only yes or no.
      if (sim) maquina.acordam.add(programa);
      else maquina.acordam.delete(programa);
    },
  };
}
