import type { Genero, RespostaDaVoz } from '../contrato.ts';
import type { Gravacao } from './gravacao.ts';
import { decisaoDoSilencio, falouPorCima, novaEscuta } from './silencio.ts';

const MAXIMO_MS = 15_000;
const ATE_OUVIR_DE_NOVO_MS = 150;
const CLIQUE_DUPLO_MS = 300;
const ATE_SUMIR_MS = 12_000;

/** Their answer is a window full of figures. */
const SO_MOSTRA = new Set(['relatorio', 'vendasDeHoje']);

const FALHA: RespostaDaVoz = {
  silencio: false,
  resposta: 'Não consegui ouvir agora.',
  paraLer: 'Não consegui ouvir agora.',
  genero: 'feminina',
};

export interface Mostrado {
  texto: string;
  /** What the microphone is at; empty when it rests. */
  aparencia: '' | 'gravando' | 'gravando sempre' | 'pensando';
}

interface Mundo {
  gravar(aoMedir: (nivel: number) => void): Promise<Gravacao>;
  comando(som: Uint8Array, exigeChamado: boolean): Promise<RespostaDaVoz>;
  /** Stops what was asked for and is not done yet. */
  cancelar(): void;
  falar(texto: string, genero: Genero): Promise<void>;
  calar(): void;
  mostrar(mostrado: Mostrado): void;
  agora?: () => number;
}

/** The microphone on the tab bar: one click for one sentence, two to be heard all the time. */
export function criarMicrofone(mundo: Mundo) {
  const { agora = () => performance.now() } = mundo;
  let gravacao: Gravacao | undefined;
  let iniciando = false;
  let sempre = false;
  let falando: Promise<void> | undefined;
  /** The sentences whose answers still count. */
  const esperados = new Set<symbol>();
  let mostrado: 'ouvindo' | 'pensando' | 'fim' = 'fim';
  let sumir: ReturnType<typeof setTimeout> | undefined;
  let clique: ReturnType<typeof setTimeout> | undefined;

  function mostrar(oque: typeof mostrado, texto: string): void {
    clearTimeout(sumir);
    mostrado = oque;
    const ouvindo = sempre ? 'gravando sempre' : oque === 'ouvindo' ? 'gravando' : '';
    mundo.mostrar({ texto, aparencia: oque === 'pensando' && !sempre ? 'pensando' : ouvindo });
    if (oque === 'fim' && texto) sumir = setTimeout(() => mostrar('fim', ''), ATE_SUMIR_MS);
  }

  const mostrarQueOuve = () =>
    mostrar(
      'ouvindo',
      sempre
        ? '👂 Sempre ouvindo — dois cliques no 🎤 para desligar'
        : '🔴 Ouvindo… (paro sozinho quando você parar de falar)',
    );

  function calar(): void {
    falando = undefined;
    mundo.calar();
  }

  /** Whoever speaks again does not wait for the answer to what was said before. */
  function interromper(): void {
    calar();
    if (esperados.size === 0) return;
    esperados.clear();
    mundo.cancelar();
  }

  async function ouvir(continua: boolean): Promise<void> {
    if (gravacao || iniciando || (continua && !sempre)) return;
    iniciando = true;
    if (!continua) interromper();
    try {
      gravacao = await gravarAteOSilencio(continua);
    } catch {
      sempre = false;
      mostrar('fim', 'Não consegui usar o microfone. Confira se ele está ligado.');
      return;
    } finally {
      iniciando = false;
    }
    // Switched while the microphone was opening.
    if (continua !== sempre) gravacao.descartar();
    else if (esperados.size === 0) mostrarQueOuve();
    const teto = setTimeout(gravacao.mandar, continua ? 2 * MAXIMO_MS : MAXIMO_MS);
    const som = await gravacao.som;
    clearTimeout(teto);
    gravacao = undefined;
    if (sempre) setTimeout(() => ouvir(true), ATE_OUVIR_DE_NOVO_MS);
    if (som) await mandar(som, continua);
    else if (!sempre && mostrado === 'ouvindo') mostrar('fim', '');
  }

  async function gravarAteOSilencio(continua: boolean): Promise<Gravacao> {
    const escuta = novaEscuta(agora());
    const nova = await mundo.gravar((nivel) => {
      if (falando && falouPorCima(escuta, nivel, agora())) calar();
      const decisao = decisaoDoSilencio(escuta, nivel, agora(), { esperaMs: continua ? 25_000 : 7000 });
      if (decisao === 'mandar') nova.mandar();
      if (decisao === 'desistir') nova.descartar();
    });
    // Opening the microphone may have taken a while.
    escuta.comeco = agora();
    return nova;
  }

  async function mandar(som: Uint8Array, exigeChamado: boolean): Promise<void> {
    const esta = Symbol();
    esperados.add(esta);
    mostrar(
      'pensando',
      sempre ? '⏳ Fazendo… — pode falar por cima' : '⏳ Entendendo… — clique no 🎤 para falar por cima',
    );
    const resposta = await mundo.comando(som, exigeChamado).catch(() => FALHA);
    if (!esperados.delete(esta)) return;
    if (resposta.silencio) {
      if (esperados.size > 0 || mostrado === 'fim') return;
      if (sempre) mostrarQueOuve();
      else if (!gravacao) mostrar('fim', '');
      return;
    }
    await responder(resposta);
  }

  async function responder({ ouvido, resposta, paraLer, comando, genero }: RespostaDaVoz): Promise<void> {
    mostrar('fim', ouvido ? `“${ouvido}” → ${resposta}` : resposta);
    if (comando && SO_MOSTRA.has(comando.tipo)) return;
    const fala = mundo.falar(paraLer, genero);
    falando = fala;
    await fala;
    if (falando === fala) falando = undefined;
  }

  function desligar(): void {
    sempre = false;
    gravacao?.descartar();
    calar();
    mostrar('fim', 'Escuta contínua desligada.');
  }

  /** One click, or the key. */
  function alternar(): void {
    if (sempre) desligar();
    else if (gravacao) gravacao.mandar();
    else void ouvir(false);
  }

  return {
    alternar,
    clicar(): void {
      if (!clique) {
        clique = setTimeout(() => {
          clique = undefined;
          alternar();
        }, CLIQUE_DUPLO_MS);
        return;
      }
      clearTimeout(clique);
      clique = undefined;
      if (sempre) {
        desligar();
        return;
      }
      sempre = true;
      if (gravacao) gravacao.descartar();
      else void ouvir(true);
    },
  };
}
