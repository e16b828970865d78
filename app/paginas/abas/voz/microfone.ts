import { comLimite, PRAZO_ESTOURADO } from '../../../base/prazo.ts';
import type { EarlyAnswer, RespostaDaVoz } from '../contrato.ts';
import type { Fala } from './fala.ts';
import type { Gravacao, Som } from './gravacao.ts';
import { decisaoDoSilencio, falouPorCima, novaEscuta } from './silencio.ts';

/** A headset without a cable takes seconds; a sound service that hangs would take for ever. */
const ATE_ABRIR_MS = 10_000;
const MAXIMO_MS = 15_000;
const ATE_OUVIR_DE_NOVO_MS = 150;
const CLIQUE_DUPLO_MS = 300;
const ATE_SUMIR_MS = 12_000;

/** Why the microphone is open: somebody clicked, the AI asked something, or it always is. */
type Motivo = 'clique' | 'pergunta' | 'sempre';

const ESPERA_MS: Record<Motivo, number> = { clique: 7000, pergunta: 5000, sempre: 25_000 };

const CONVITE: Record<Motivo, string> = {
  clique: '🔴 Ouvindo… (paro sozinho quando você parar de falar)',
  pergunta: '🔴 Pode responder…',
  sempre: '👂 Sempre ouvindo — dois cliques no 🎤 para desligar',
};

export interface Mostrado {
  /** What was heard, before the answer to it. */
  ouvido: string;
  texto: string;
  /** What the microphone is at; empty when it rests. */
  aparencia: '' | 'gravando' | 'gravando sempre' | 'pensando';
}

interface Mundo {
  gravar(aoMedir: (nivel: number) => void): Promise<Gravacao>;
  comando(som: Som, opcoes: { exigeChamado: boolean; pedido: number }): Promise<RespostaDaVoz>;
  /** Stops what was asked for and is not done yet. */
  cancelar(): void;
  fala: Pick<Fala, 'falar' | 'calar' | 'falando'>;
  mostrar(mostrado: Mostrado): void;
  agora?: () => number;
}

/** The microphone on the tab bar: one click for one sentence, two to be heard all the time. */
export function criarMicrofone(mundo: Mundo) {
  const { fala, agora = () => performance.now() } = mundo;
  let gravacao: Gravacao | undefined;
  let iniciando = false;
  let sempre = false;
  // An early answer to an earlier page may still be on its way.
  let ultimo = Date.now();
  /** The sentences whose answers still count. */
  const esperados = new Set<number>();
  let adiantada: { pedido: number; dita: Promise<boolean> } | undefined;
  let mostrado: 'ouvindo' | 'pensando' | 'resposta' | 'nada' = 'nada';
  let sumir: ReturnType<typeof setTimeout> | undefined;
  let clique: ReturnType<typeof setTimeout> | undefined;

  function mostrar(oque: typeof mostrado, texto = '', ouvido = ''): void {
    clearTimeout(sumir);
    mostrado = oque;
    const ouvindo = sempre ? 'gravando sempre' : oque === 'ouvindo' ? 'gravando' : '';
    mundo.mostrar({ ouvido, texto, aparencia: oque === 'pensando' && !sempre ? 'pensando' : ouvindo });
    if (oque === 'resposta') sumir = setTimeout(descansar, ATE_SUMIR_MS);
  }

  /** Nobody may forget that every word at the counter is heard. */
  const descansar = () => (sempre ? mostrar('ouvindo', CONVITE.sempre) : mostrar('nada'));

  /** Whoever speaks again does not wait for the answer to what was said before. */
  function interromper(): void {
    fala.calar();
    if (esperados.size === 0) return;
    esperados.clear();
    mundo.cancelar();
  }

  async function ouvir(motivo: Motivo, pergunta = ''): Promise<void> {
    const continua = motivo === 'sempre';
    if (gravacao || iniciando || (continua && !sempre)) return;
    iniciando = true;
    if (!continua) interromper();
    try {
      gravacao = await abrir(motivo);
    } catch {
      semMicrofone();
      return;
    } finally {
      iniciando = false;
    }
    // Switched while the microphone was opening.
    if (continua !== sempre) gravacao.descartar();
    else if (esperados.size === 0) mostrar('ouvindo', `${CONVITE[motivo]} ${pergunta}`.trim());
    const som = await gravacao.som;
    gravacao = undefined;
    if (som === 'sumiu') {
      semMicrofone();
      return;
    }
    if (sempre) setTimeout(() => ouvir('sempre'), ATE_OUVIR_DE_NOVO_MS);
    if (som) await mandar(som, continua);
    else if (!sempre && mostrado === 'ouvindo') mostrar('nada');
  }

  function semMicrofone(): void {
    sempre = false;
    mostrar('resposta', 'Não consegui usar o microfone. Confira se ele está ligado.');
  }

  async function abrir(motivo: Motivo): Promise<Gravacao> {
    const abrindo = gravarAteOSilencio(motivo);
    const aberta = await comLimite(abrindo, ATE_ABRIR_MS);
    if (aberta !== PRAZO_ESTOURADO) return aberta;
    abrindo.then(
      (tardia) => tardia.descartar(),
      () => {},
    );
    throw new Error('o microfone não abriu');
  }

  async function gravarAteOSilencio(motivo: Motivo): Promise<Gravacao> {
    const escuta = novaEscuta(agora());
    const nova = await mundo.gravar((nivel) => {
      if (fala.falando()) {
        if (falouPorCima(escuta, nivel, agora())) fala.calar();
        else if (!escuta.falou) {
          // It hears itself, and would answer its own questions.
          escuta.comeco = agora();
          return;
        }
      }
      const decisao = decisaoDoSilencio(escuta, nivel, agora(), { esperaMs: ESPERA_MS[motivo] });
      if (decisao === 'mandar') nova.mandar();
      if (decisao === 'desistir') nova.descartar();
    });
    // Opening the microphone may have taken a while.
    escuta.comeco = agora();
    const teto = setTimeout(
      () => (escuta.falou ? nova.mandar() : nova.descartar()),
      motivo === 'sempre' ? 2 * MAXIMO_MS : MAXIMO_MS,
    );
    void nova.som.then(() => clearTimeout(teto));
    return nova;
  }

  async function mandar(som: Som, exigeChamado: boolean): Promise<void> {
    const pedido = ++ultimo;
    esperados.add(pedido);
    mostrar(
      'pensando',
      sempre ? '⏳ Fazendo… — pode falar por cima' : '⏳ Entendendo… — clique no 🎤 para falar por cima',
    );
    const resposta = await mundo.comando(som, { exigeChamado, pedido }).catch(() => falha(exigeChamado));
    if (!esperados.delete(pedido)) return;
    if (!resposta.silencio) await responder(pedido, resposta);
    else if (esperados.size === 0 && mostrado === 'pensando') descansar();
  }

  async function responder(pedido: number, resposta: RespostaDaVoz): Promise<void> {
    const { resposta: escrita, conversa = false } = resposta;
    mostrar('resposta', escrita, oQueOuviu(resposta));
    const inteira = await dizer(pedido, resposta);
    const perguntou = conversa && escrita.trimEnd().endsWith('?');
    if (inteira && perguntou && !sempre && esperados.size === 0) await ouvir('pergunta', escrita);
  }

  /** False when somebody cut it off. */
  async function dizer(pedido: number, resposta: RespostaDaVoz): Promise<boolean> {
    const { paraLer, resto = '', continuaAdiantada, genero, conversa = false } = resposta;
    const jaDita = continuaAdiantada && adiantada?.pedido === pedido ? adiantada.dita : undefined;
    if (jaDita && !(await jaDita)) return false;
    const falta = jaDita ? resto : paraLer;
    return falta === '' || fala.falar(falta, genero, conversa);
  }

  function desligar(): void {
    sempre = false;
    gravacao?.descartar();
    fala.calar();
    mostrar('resposta', 'Escuta contínua desligada.');
  }

  /** One click, or the key. */
  function alternar(): void {
    if (sempre) desligar();
    else if (gravacao) gravacao.mandar();
    else void ouvir('clique');
  }

  return {
    alternar,

    /** Said while its actions still run. */
    adiantar({ pedido, texto, paraLer, genero }: EarlyAnswer): void {
      if (pedido !== ultimo || !esperados.has(pedido)) return;
      mostrar('resposta', texto);
      adiantada = { pedido, dita: fala.falar(paraLer, genero, true) };
    },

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
      else void ouvir('sempre');
    },
  };
}

const oQueOuviu = ({ ouvido, entendi }: RespostaDaVoz): string =>
  ouvido ? `“${ouvido}”${entendi ? ` (entendi: ${entendi})` : ''} → ` : '';

/** Nobody is told aloud what became of a customer's talk. */
function falha(exigeChamado: boolean): RespostaDaVoz {
  const resposta = 'Não consegui ouvir agora.';
  return {
    fase: 'erro',
    silencio: false,
    resposta,
    paraLer: exigeChamado ? '' : resposta,
    genero: 'feminina',
  };
}
