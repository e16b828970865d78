/*
 * Builds a counter for tests: the real conversation runs over a fake model, a fixed catalogue and
 * till, and a clock that moves only when told. An utterance given to `falar` takes its model
 * answers from a queue, and what the conversation asks, says early and does lands in the arrays
 * that `balcao` returns. The knobs in `loja` are read at the moment of use, so a test may change
 * them after `balcao()`.
 */
import { criarFilas } from '../../base/filas.ts';
import { catalogoDoCaixa } from '../catalogoDoCaixa.ts';
import type { ActionOutcome, VoiceAction } from '../maos/tipos.ts';
import { criarConversaDaVoz } from './conversa.ts';
import type { montarPedido } from './pedido.ts';
import type { FalaParaAIA, RespostaDaIA, TillSituation } from './tipos.ts';

/** One answer of the model, as it writes it. */
export interface DaIA {
  ouvi?: string;
  fala?: string;
  acoes?: object[];
  conta?: object[];
}

const CATALOGO = catalogoDoCaixa(['COCA LATA', 7], ['PÃO DE QUEIJO', 5]);
export const COCA = { tipo: 'colocar', produto: 1, quantidade: 2 };
export const PAO = { tipo: 'colocar', produto: 2, quantidade: 1 };
export const FEITO: ActionOutcome = { ok: true, texto: 'Feito.' };

/**
 * The total stands by itself and no action changes it: two cocas and one pão come to 10 + 14 + 5 =
 * 29.
 */
const CAIXA: TillSituation = {
  caixaAberto: true,
  carrinho: { comanda: false, total: 10, itens: [{ codigo: '101', nome: 'COCA LATA', quantidade: 1 }] },
};

/** A counter with a model that says what the test writes, and hands that note what they do. */
export function balcao() {
  const respostas: (DaIA | null | Promise<DaIA>)[] = [];
  const pedidos: ReturnType<typeof montarPedido>[] = [];
  const prazos: number[] = [];
  const ditas: string[] = [];
  const feitas: VoiceAction['tipo'][][] = [];
  const loja = {
    chave: true,
    hora: 0,
    /** How long each answer of the model takes. */
    demora: 0,
    fazer: async (acoes: readonly VoiceAction[]): Promise<ActionOutcome[]> => acoes.map(() => FEITO),
  };
  const filas = criarFilas();
  const conversa = criarConversaDaVoz({
    ia: {
      temChave: () => loja.chave,
      lerNome: () => ({ nomeDaIA: 'Vuzevi' }),
      nomeDaLoja: () => 'Mercadinho',
      // An empty queue answers like a null one, as a failure. The clock moves after the answer: a
      // `demora` of 5000 leaves 9000 of the 14,000 ms.
      async perguntar(pedido, prazoMs) {
        pedidos.push(pedido);
        prazos.push(prazoMs);
        const resposta = await respostas.shift();
        loja.hora += loja.demora;
        return resposta
          ? { ok: true, texto: JSON.stringify({ ouvi: 'coca e pão', ...resposta }) }
          : { ok: false };
      },
    },
    lerCatalogo: async () => CATALOGO,
    maos: {
      situacaoDoCaixa: async () => CAIXA,
      // The conversation also passes this on detached, for reading, so it must not use `this`.
      fazerAcoes(acoes) {
        feitas.push(acoes.map(({ tipo }) => tipo));
        return loja.fazer(acoes);
      },
    },
    umDeCadaVez: (trabalho) => filas('caixa', trabalho),
    agora: () => loja.hora,
  });
  const falar = (daIA: (DaIA | null | Promise<DaIA>)[], fala: Partial<FalaParaAIA> = {}) => {
    respostas.push(...daIA);
    return conversa.conversar({
      frase: '',
      exigeChamado: false,
      cancelada: () => false,
      aceita: () => {},
      jaPodeFalar: (texto) => ditas.push(texto),
      ...fala,
    });
  };
  return { conversa, loja, pedidos, prazos, ditas, feitas, falar };
}

/**
 * Null gives undefined, and a phase without an answer gives its own name.
 */
export const dita = (resposta: RespostaDaIA | null): string | undefined =>
  resposta?.fase === 'feito' ? resposta.resposta : resposta?.fase;
