import type { DisplayScene } from '../paginas/visor/contrato.ts';
import { ehCenaParada, ehContaLancada, type TipoDaCena, tipoDaCena } from './cenas.ts';
import { type Agradecimento, decidirACena } from './decisao.ts';
import type { OpcoesDoVisor } from './opcoes.ts';

/** A timer may fire a little early, and the thanks would then still be within their time. */
const FOLGA_MS = 20;
/** A till that has not answered for so long may be closed, and its last customer is gone. */
const SILENCIO_MS = 30_000;
/** Comes back when a notice over it is hidden. A payment code does not: by then it is paid. */
const DE_FUNDO: readonly TipoDaCena[] = ['carrinho', 'fiado', 'boasvindas', 'descanso'];

interface Opcoes {
  lerOpcoes(): OpcoesDoVisor;
  /** A scene has had its time: there is something else to show. */
  aoVencer(): void;
}

/** What the till said, and for how long each of it counts. The clock is the program's: the till may be late. */
export function criarCenaAtual({ lerOpcoes, aoVencer }: Opcoes) {
  let ultima: DisplayScene | null = null;
  let base: DisplayScene | null = null;
  let capa: DisplayScene = { acao: 'descanso', pedacos: ['', ''] };
  let agradecimento: Agradecimento | null = null;
  const obrigado = criarPrazo(() => {
    agradecimento = null;
    aoVencer();
  });
  const conta = criarPrazo(aoVencer);
  const silencio = criarPrazo(aoVencer);

  function comecarOObrigado(cena: DisplayScene): void {
    const ms = lerOpcoes().segundosDoObrigado * 1000;
    agradecimento = { cena, ate: Date.now() + ms };
    obrigado.comecar(ms + FOLGA_MS);
  }

  function cancelarOObrigado(): void {
    agradecimento = null;
    obrigado.cancelar();
  }

  return {
    /** The till has answered; without a scene, that nothing changed. Answers whether there is something to show. */
    receber(nova: DisplayScene | null): boolean {
      const voltou = silencio.venceu();
      silencio.comecar(SILENCIO_MS);
      if (!nova) return voltou;
      // Nobody knows how long a tab stood there before the first question: its customer may be gone.
      const cena = !ultima && ehContaLancada(nova) ? capa : nova;
      ultima = cena;
      const tipo = tipoDaCena(cena);
      const lancada = ehContaLancada(cena);
      if (ehCenaParada(cena)) capa = cena;
      if (tipo === 'agradecimento' || lancada) base = null;
      else if (DE_FUNDO.includes(tipo)) base = cena;
      if (tipo === 'carrinho' || tipo === 'pix') cancelarOObrigado();
      else if (tipo === 'agradecimento') comecarOObrigado(cena);
      else obrigado.perdoar();
      if (lancada) conta.comecar(lerOpcoes().segundosDaConta * 1000 + FOLGA_MS);
      else conta.cancelar();
      return true;
    },

    ler: (): DisplayScene | null =>
      decidirACena({
        ultima: ultima && silencio.venceu() ? capa : ultima,
        base,
        opcoes: lerOpcoes(),
        parada: capa,
        agradecimento,
        obrigadoExpirou: obrigado.venceu(),
        contaExpirou: conta.venceu(),
        agora: Date.now(),
      }),

    /** The thanks that are on the screen follow the new rule at once. */
    mudaramAsOpcoes(): void {
      if (agradecimento) comecarOObrigado(agradecimento.cena);
    },

    /** Nobody asks the till any more: what it said is of a customer who is gone by the next question. */
    esquecer(): void {
      ultima = null;
      base = null;
      cancelarOObrigado();
      conta.cancelar();
      silencio.cancelar();
    },
  };
}

/** A time that runs out once, and is remembered to have done so until something new begins. */
function criarPrazo(aoVencer: () => void) {
  let relogio: ReturnType<typeof setTimeout> | undefined;
  let venceu = false;
  function cancelar(): void {
    clearTimeout(relogio);
    venceu = false;
  }
  return {
    comecar(ms: number): void {
      cancelar();
      relogio = setTimeout(() => {
        venceu = true;
        aoVencer();
      }, ms);
      relogio.unref();
    },
    cancelar,
    /** What ran out counts no more, and what still runs goes on. */
    perdoar(): void {
      venceu = false;
    },
    venceu: () => venceu,
  };
}
