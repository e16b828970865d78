import { JS_DA_SITUACAO } from '../caixa/leituras.ts';
import { JS_DA_TELA } from '../caixa/tela.ts';
import type { NumberedCatalogue, ScreenSnapshot, TillSituation } from '../conversa/tipos.ts';
import { criarRazidiPelaVoz } from '../painel.ts';
import type { TillProduct } from '../tipos.ts';
import { linhaDa } from './acoes.ts';
import {
  lerNoCaixa,
  type Mundo,
  type ProgramBridge,
  TERMINANDO_NA_TELA,
  TerminandoNaTela,
} from './programa.ts';
import { NAO_CONSEGUI, naoDeu } from './resultado.ts';
import type { ActionOutcome, VoiceAction } from './tipos.ts';

interface Opcoes {
  programa: ProgramBridge;
  /** Leaves a question for the next utterance. */
  perguntar: Mundo['perguntar'];
}

/** What the AI chose from in this turn. */
export interface Contexto {
  catalogo: readonly TillProduct[];
  numerado: Pick<NumberedCatalogue, 'porId'>;
}

/** What an action reaches. */
export interface Maos extends Mundo, Contexto {
  razidi: ReturnType<typeof criarRazidiPelaVoz>;
}

export type MaosDaConversa = ReturnType<typeof criarMaosDaConversa>;

/** The hands of the conversation: they do what was checked, and tell it in the program's own words. */
export function criarMaosDaConversa({ programa, perguntar }: Opcoes) {
  const razidi = criarRazidiPelaVoz({
    naVitrine: programa.naVitrine,
    mostrarAVitrine: () => programa.trocar('vitrine'),
  });

  return {
    /**
     * One outcome for each action, in their order. Never fails, and no failure keeps the next from being done, but for a
     * payment: nobody goes home with what did not get into the cart.
     */
    async fazerAcoes(acoes: readonly VoiceAction[], contexto: Contexto): Promise<ActionOutcome[]> {
      const maos = { programa, perguntar, razidi, ...contexto };
      const feitas: ActionOutcome[] = [];
      for (const passo of emPassos(acoes)) {
        const [acao] = passo;
        const cobra = acao.tipo === 'pagar' || acao.tipo === 'cobrar';
        const falta = acoes.some((uma, i) => linhaDa(uma).mudaAVenda && feitas[i]?.ok === false);
        const feita =
          cobra && falta
            ? naoDeu('Não cobrei: a venda não ficou como você pediu.')
            : await (async () => linhaDa(acao).fazer(acao, maos, passo))().catch(oQueHouve);
        feitas.push(...deTodas(passo, feita));
      }
      return feitas;
    },

    /** What stands at the till, for the AI to know before it answers. */
    async situacaoDoCaixa(): Promise<TillSituation> {
      const [situacao, tela] = await Promise.all([
        lerNoCaixa<TillSituation>(programa, JS_DA_SITUACAO),
        lerNoCaixa<ScreenSnapshot>(programa, JS_DA_TELA),
      ]);
      return situacao ? { ...situacao, ...(tela && { tela }) } : { semCaixa: true };
    },
  };
}

type Passo = [VoiceAction, ...VoiceAction[]];

/** Products that follow each other go into the cart at once, or onto one customer's account as one sale. */
function emPassos(acoes: readonly VoiceAction[]): Passo[] {
  const passos: Passo[] = [];
  for (const acao of acoes) {
    const passo = passos.at(-1);
    const junta = linhaDa(acao).junta?.(acao);
    if (passo && junta && passo[0].tipo === acao.tipo && junta === linhaDa(passo[0]).junta?.(passo[0]))
      passo.push(acao);
    else passos.push([acao]);
  }
  return passos;
}

/** What was done at once is told once. */
const deTodas = (passo: Passo, resultado: ActionOutcome): ActionOutcome[] =>
  passo.map((_, lugar) => (lugar === 0 ? resultado : { ok: resultado.ok, texto: '' }));

/** What the page is still busy with counts as done: whoever hears of a failure asks for it again. */
const oQueHouve = (erro: unknown): ActionOutcome =>
  erro instanceof TerminandoNaTela ? TERMINANDO_NA_TELA : NAO_CONSEGUI;
