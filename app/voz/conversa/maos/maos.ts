import { JS_DA_SITUACAO } from '../../caixa/leituras.ts';
import { JS_DA_TELA } from '../../caixa/tela.ts';
import {
  lerNoCaixa,
  type Mundo,
  type ProgramBridge,
  TERMINANDO_NA_TELA,
  TerminandoNaTela,
} from '../../fazer/programa.ts';
import { criarRazidiPelaVoz } from '../../painel.ts';
import type { TillProduct } from '../../tipos.ts';
import { MUDAM_A_VENDA } from '../acoes.ts';
import type {
  ActionOutcome,
  NumberedCatalogue,
  ScreenSnapshot,
  TillSituation,
  VoiceAction,
} from '../tipos.ts';
import { colocar } from './carrinho.ts';
import { anotar } from './fiado.ts';
import { NAO_CONSEGUI, naoDeu } from './resultado.ts';
import { umaAcao } from './umaAcao.ts';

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
    async fazerAcoesDaConversa(acoes: readonly VoiceAction[], contexto: Contexto): Promise<ActionOutcome[]> {
      const maos = { programa, perguntar, razidi, ...contexto };
      const feitas: ActionOutcome[] = [];
      for (const passo of emPassos(acoes)) {
        const falta = acoes.some(({ tipo }, i) => MUDAM_A_VENDA.includes(tipo) && feitas[i]?.ok === false);
        feitas.push(
          ...(passo[0].tipo === 'pagar' && falta
            ? [naoDeu('Não cobrei: a venda não ficou como você pediu.')]
            : await darOPasso(passo, maos).catch((erro) => deTodas(passo, oQueHouve(erro)))),
        );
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
    if (passo && vaoJuntas(passo[0], acao)) passo.push(acao);
    else passos.push([acao]);
  }
  return passos;
}

const vaoJuntas = (uma: VoiceAction, outra: VoiceAction): boolean =>
  (uma.tipo === 'colocar' && outra.tipo === 'colocar') ||
  (uma.tipo === 'anotar' && outra.tipo === 'anotar' && uma.cliente === outra.cliente);

async function darOPasso(passo: Passo, maos: Maos): Promise<ActionOutcome[]> {
  const [acao] = passo;
  if (acao.tipo === 'colocar') {
    const juntas = passo.filter((uma) => uma.tipo === 'colocar');
    return colocar(juntas, maos);
  }
  if (acao.tipo === 'anotar') {
    const juntas = passo.filter((uma) => uma.tipo === 'anotar');
    return deTodas(passo, await anotar(acao.cliente, juntas, maos));
  }
  return [await umaAcao(acao, maos)];
}

/** What was done at once is told once. */
const deTodas = (passo: Passo, resultado: ActionOutcome): ActionOutcome[] =>
  passo.map((_, lugar) => (lugar === 0 ? resultado : { ok: resultado.ok, texto: '' }));

/** What the page is still busy with counts as done: whoever hears of a failure asks for it again. */
const oQueHouve = (erro: unknown): ActionOutcome =>
  erro instanceof TerminandoNaTela ? TERMINANDO_NA_TELA : NAO_CONSEGUI;
