/*
 * A simulated shop computer is served to browser pages: they receive its state as JSON and
 * pictures of the views they watch, and send back gestures and requests. Changes from the
 * computer, the printer files and the requests lead to avisar, which gathers the whole state and
 * sends it when it differs from the last one. Requests enter through atender, and larger contents
 * such as receipts and videos are fetched by path. The variable computador is shared by all of
 * this and is null while the power is off, so code that uses it has to allow for that.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pausa } from 'node:timers/promises';
import type { WebSocket } from 'ws';
import { mensagemDe } from '../../app/base/resposta.ts';
import type { Computador, Tela } from '../computador/tipos.ts';
import type { Fabricante } from '../fabricante/fabricante.ts';
import { dizerAoMicrofone } from '../fala/fala.ts';
import { desenharCupom } from '../impressora/cupom.ts';
import {
  bytesDaFolha,
  gravarImpressoras,
  lerFila,
  lerImpressoras,
  lerPapel,
} from '../impressora/impressoras.ts';
import type { Televisao } from '../tv/televisao.ts';
import type { Estado, Pedido } from './contrato.ts';
import { emFila } from './fila.ts';
import { juntarPagina } from './pagina.ts';
import { pontoNaVista } from './pontos.ts';
import { type Arquivo, abrirPorta } from './porta.ts';
import { enviarQuadros } from './quadros.ts';
import { anotarSaidas } from './saidas.ts';
import type { Telefones } from './telefones.ts';

/** What the counter needs of the computer; only tests reach into its pages. */
type Maquina = Omit<Computador, 'pagina'>;

interface Opcoes {
  /** Switches the computer on, always the same one: its disk outlives a power cut. */
  ligar(): Promise<Maquina>;
  /**
   * Narrowed to the members used here, so that a test can pass a plain object.
   */
  fabricante: Pick<
    Fabricante,
    'ficar' | 'encerrarSessoes' | 'lojas' | 'novoPedido' | 'alguemOuve' | 'pagarPix' | 'concluirNoNavegador'
  >;
  telefones: Telefones;
  televisao: Pick<Televisao, 'nome' | 'ligada' | 'ficar' | 'video' | 'vezes'>;
  conta: Estado['conta'];
  /** The program whose icon lies on the desktop; it is open when the counter opens. */
  pastaDoPrograma: string;
  porta: number;
}

/** Printers and paper are files: this is how often the counter looks at them, in ms. */
const OLHADA_NO_PAPEL = 300;

/** A panel that has just heard of one order asks for the next within this time, in ms. */
const ATE_PERGUNTAR_DE_NOVO = 1000;

/** The simulated computer of a shop, with its printers and its internet, as a page of a browser. */
export async function abrirBalcao(opcoes: Opcoes) {
  const { ligar, fabricante, telefones, televisao, conta, pastaDoPrograma, porta } = opcoes;
  const arquivosDaPagina = await juntarPagina();
  arquivosDaPagina.set('/icone.png', {
    tipo: 'image/png',
    corpo: readFileSync(join(pastaDoPrograma, 'icone.png')),
  });
  const saidas = anotarSaidas();
  // For each connected page, the function that sets which views it watches; an empty list stops
  // its pictures.
  const paginas = new Map<WebSocket, (vistas: number[]) => void>();

  /** Null while it is off. */
  let computador: Maquina | null = await ligar();
  let ligando = false;
  // The latest power cut, kept after it is over so that a later start can wait for it.
  let desligando: Promise<void> | undefined;
  // Taken once from the first computer, so printers and paper stay readable while the computer is
  // off.
  const { pasta } = computador;
  computador.aoMudar(avisar);
  // Done at the opening only. After a power cut ligarDeNovo starts the computer, and the program
  // is opened here again only on request.
  computador.abrirPrograma(pastaDoPrograma);

  let internet = true;
  let pedidoSemOuvinte = false;
  // Without any shop this is true, so no order then counts as unheard.
  const todasOuvidas = () => fabricante.lojas.every(({ id }) => fabricante.alguemOuve(id));
  let papel = { impressoras: lerImpressoras(pasta), fila: lerFila(pasta), folhas: lerPapel(pasta) };
  const olhadas = setInterval(olharOPapel, OLHADA_NO_PAPEL);

  function olharOPapel() {
    papel = { impressoras: lerImpressoras(pasta), fila: lerFila(pasta), folhas: lerPapel(pasta) };
    // This can only clear the flag, never set it, and the shops are not asked while it is down.
    // Setting it is left to the request for a new order.
    pedidoSemOuvinte &&= !todasOuvidas();
    avisar();
  }

  const naTelevisao = () => ({
    nome: televisao.nome,
    ligada: televisao.ligada(),
    rodada: televisao.video() ? televisao.vezes() : 0,
  });

  let enviado = '';
  let avisado = false;
  /** The program often changes many things at once: the pages hear of them once. */
  function avisar() {
    // Further calls before the pending run change nothing, since the state is read in that run and
    // not at the time of the call.
    if (avisado) return;
    avisado = true;
    setImmediate(() => {
      avisado = false;
      saidas.anotar(computador?.programas() ?? []);
      const area = computador?.area() ?? null;
      const estado = {
        area,
        internet,
        conta,
        pedidoSemOuvinte,
        ...papel,
        telefones: telefones.estado(),
        televisao: naTelevisao(),
      };
      const novo = JSON.stringify(estado satisfies Estado);
      // The timer calls this several times a second, mostly with nothing new; comparing the text
      // spares the pages those messages.
      if (novo === enviado) return;
      enviado = novo;
      for (const pagina of paginas.keys()) pagina.send(novo);
    });
  }

  const gesticular = emFila(async (gesto) => {
    const daMao = gesto.tipo === 'mouse' || gesto.tipo === 'roda';
    // Pointer gestures get their point worked out from where the window stands now, not where the
    // page last drew it. Others get an empty object, which leaves them as they came.
    const ponto = daMao && computador ? pontoNaVista(computador.area(), gesto.vista, gesto) : {};
    // Null: the program closed the view while the pointer was still on it.
    if (ponto) await computador?.gesto({ ...gesto, ...ponto }).catch(reclamar);
    // A shutdown is first passed on to the computer as a gesture, and the power goes only after
    // that has been dealt with.
    if (gesto.tipo === 'desligar') await cortarAEnergia();
  });

  async function cortarAEnergia() {
    const desligado = computador;
    // Cleared before the first wait, so that gestures and pages arriving meanwhile already find
    // the computer off.
    computador = null;
    for (const olhar of paginas.values()) olhar([]);
    avisar();
    // When it is already off there is nothing to unplug, and the earlier cut is kept, so a second
    // call waits for that one instead of forgetting it.
    desligando = desligado?.desligarDaTomada() ?? desligando;
    await desligando;
  }

  async function ligarDeNovo() {
    // Starting takes time, during which computador is still null; ligando keeps a second click
    // from starting another computer on the same disk.
    if (computador || ligando) return;
    ligando = true;
    try {
      // The previous run must have let go before the next one begins on its folder.
      await desligando;
      computador = await ligar();
      computador.aoMudar(avisar);
      avisar();
    } finally {
      // Also reached when the start fails, so that it can be tried again.
      ligando = false;
    }
  }

  async function atender(pedido: Pedido, olhar: (vistas: number[]) => void): Promise<void> {
    switch (pedido.tipo) {
      case 'gesto':
        return gesticular(pedido.gesto);
      case 'olhar':
        return olhar(pedido.vistas);
      case 'abrirPrograma':
        computador?.abrirPrograma(pastaDoPrograma);
        return;
      case 'impressoras':
        gravarImpressoras(pasta, pedido.impressoras);
        return olharOPapel();
      case 'dizer':
        dizerAoMicrofone({ pasta }, pedido.frase);
        return;
      case 'segundoMonitor': {
        const [principal] = computador?.area().telas ?? [];
        if (!principal) return;
        // A first screen with id 1 at x 0 and 1366 wide gets a neighbour with id 2 at x 1366.
        // Switching off leaves just the first.
        return computador?.definirTelas(pedido.ligado ? [principal, aoLadoDe(principal)] : [principal]);
      }
      case 'televisao':
        televisao.ficar(pedido.ligada ? 'normal' : 'desligada');
        return avisar();
      case 'internet':
        internet = pedido.ligada;
        // The manufacturer and the telephones are told separately; both must follow the same
        // switch, or half the shop would still be online.
        fabricante.ficar(internet ? 'normal' : 'fora');
        telefones.internet(internet);
        return avisar();
      case 'pedidoNovo':
        for (const loja of fabricante.lojas) fabricante.novoPedido(loja.id);
        // A panel between two questions looks as if nobody were listening, so the verdict has to
        // wait until it has had time to ask again.
        await pausa(ATE_PERGUNTAR_DE_NOVO);
        pedidoSemOuvinte = !todasOuvidas();
        return avisar();
      case 'encerrarSessoes':
        return fabricante.encerrarSessoes();
      case 'pagarPix':
        fabricante.pagarPix(pedido.codigo);
        return;
      case 'telefone':
        await telefones.atender(pedido);
        return avisar();
      case 'concluirNoNavegador':
        fabricante.concluirNoNavegador(pedido.endereco);
        return;
      case 'ligar':
        return ligarDeNovo();
      case 'puxarDaTomada':
        return cortarAEnergia();
    }
  }

  function aoConectar(pagina: WebSocket) {
    const olhar = enviarQuadros(
      pagina,
      (vista, aoQuadro) => computador?.olhar(vista, aoQuadro) ?? (() => {}),
    );
    paginas.set(pagina, olhar);
    pagina.on('message', (texto) => atender(JSON.parse(String(texto)), olhar).catch(reclamar));
    pagina.on('close', () => {
      // The views are released before the page is forgotten; otherwise the computer would go on
      // producing pictures for a closed connection.
      olhar([]);
      paginas.delete(pagina);
    });
    // A new page gets the last state at once, as avisar would stay silent until something changes.
    // Before the first state there is nothing to send.
    if (enviado) pagina.send(enviado);
  }

  function arquivo(caminho: string): Arquivo | null {
    if (caminho === '/saida') return { tipo: 'text/plain; charset=utf-8', corpo: saidas.texto() };
    // The rest of the path does not matter: the current video is served. If there is none, the
    // search goes on below.
    const video = caminho.startsWith('/televisao/') && televisao.video();
    if (video) return { tipo: 'video/mp4', corpo: video };
    // The path is compared with the sheets already listed, so bytes are read from disk only for an
    // id that exists in that list.
    const folha = papel.folhas.find(({ id }) => caminho === `/papel/${id}`);
    if (!folha) return telefones.arquivo(caminho) ?? arquivosDaPagina.get(caminho) ?? null;
    const bytes = bytesDaFolha(pasta, folha.id);
    // Raw printer data goes out as a drawing in JSON for the page to show; other sheets are sent
    // as PNG just as they are.
    return folha.tipo === 'raw'
      ? { tipo: 'application/json', corpo: JSON.stringify(desenharCupom(bytes)) }
      : { tipo: 'image/png', corpo: bytes };
  }

  const { endereco, fechar } = await abrirPorta({ porta, arquivo, aoConectar });
  return {
    endereco,
    async fechar() {
      // The timer and the connections end first, so no request arrives during the shutdown. If the
      // computer is already off, the gesture is skipped and the last call waits for the earlier
      // power cut.
      clearInterval(olhadas);
      await fechar();
      await computador?.gesto({ tipo: 'desligar' });
      await cortarAEnergia();
    },
  };
}

/** The second monitor of a counter is a small one that shows the customer the sale. */
const aoLadoDe = (principal: Tela): Tela => ({
  ...principal,
  id: principal.id + 1,
  x: principal.x + principal.largura,
  largura: 1024,
  altura: 600,
  barraDeTarefas: 0,
});

/**
 * A gesture or request that fails ends as a line on the console; the page that sent it is not
 * told.
 */
const reclamar = (erro: unknown) => console.error('[balcão]', mensagemDe(erro));
