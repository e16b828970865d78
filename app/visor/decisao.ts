import type { DisplayScene } from '../paginas/visor/contrato.ts';
import { carrinhoFiltrado, ehContaLancada, tipoDaCena } from './cenas.ts';
import type { OpcoesDoVisor } from './opcoes.ts';

export interface Agradecimento {
  cena: DisplayScene;
  /** On the program's clock, in ms. */
  ate: number;
}

export interface Momento {
  /** What the till sent last. */
  ultima: DisplayScene | null;
  /** What stood there before a passing message. */
  base: DisplayScene | null;
  opcoes: OpcoesDoVisor;
  /** The shop's cover. */
  parada: DisplayScene;
  /** The thanks, while their time lasts. */
  agradecimento?: Agradecimento | null;
  obrigadoExpirou?: boolean;
  contaExpirou?: boolean;
  agora?: number;
}

const TELA_VAZIA: DisplayScene = { acao: 'descanso', pedacos: ['', ''] };

/** The one rule for what the customer sees at this moment. Null: the till has said nothing yet. */
export function decidirACena(momento: Momento): DisplayScene | null {
  const { ultima, base, opcoes, agradecimento, obrigadoExpirou, agora = 0 } = momento;
  if (!ultima) return null;
  const parada = opcoes.capa ? momento.parada : TELA_VAZIA;
  const tipo = tipoDaCena(ultima);
  const agradecendo = agradecimento && agora < agradecimento.ate && opcoes.agradecimento;
  switch (tipo) {
    case 'agradecimento':
      if (agradecendo) return agradecimento.cena;
      return opcoes.agradecimento && !obrigadoExpirou ? ultima : parada;
    case 'descanso':
    case 'boasvindas':
      // The till is quicker to rest than a customer is to read.
      return agradecendo ? agradecimento.cena : (deFundo(ultima, momento) ?? parada);
    case 'troco':
    case 'pagamento':
      // In the place of a hidden notice stays what it would have covered.
      return opcoes[tipo] ? ultima : ((base && deFundo(base, momento)) ?? parada);
    case 'outro':
      return ultima;
    default:
      return deFundo(ultima, momento) ?? parada;
  }
}

/** A scene that stays until the next one; null when the shopkeeper hides it, or its time is over. */
function deFundo(cena: DisplayScene, { opcoes, contaExpirou }: Momento): DisplayScene | null {
  switch (tipoDaCena(cena)) {
    case 'carrinho':
      return carrinhoFiltrado(cena, opcoes);
    case 'pix':
      return opcoes.qr ? cena : null;
    case 'fiado':
      return opcoes.fiado && !(contaExpirou && ehContaLancada(cena)) ? cena : null;
    case 'boasvindas':
      return opcoes.boasvindas ? cena : null;
    case 'descanso':
      return opcoes.capa ? cena : null;
    default:
      return null;
  }
}
