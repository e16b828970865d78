import { emReais, reaisDaVoz } from '../dinheiroFalado.ts';
import { linhaDa } from '../maos/acoes.ts';
import type { ActionOutcome, VoiceAction } from '../maos/tipos.ts';
import {
  comOQueEntra,
  emReaisDeCentavos,
  falaConfere,
  noCarrinho,
  semOTotal,
  somaDaConta,
} from './conferir/dinheiro.ts';
import type { TillSituation, VoiceTurnReply } from './tipos.ts';

interface Feito {
  lida: VoiceTurnReply;
  escritas: readonly VoiceAction[];
  /** One for each of them. */
  resultados: readonly ActionOutcome[];
  situacao: TillSituation;
  /** The amounts that may be named, in cents. */
  valores: ReadonlySet<number>;
}

const juntar = (...partes: readonly string[]): string => partes.filter(Boolean).join(' ');

/** The AI's own sentence as long as everything in it is so, else what the program knows that it did. */
export function falaFinal(feito: Feito): string {
  const { lida, resultados } = feito;
  const doPrograma = juntar(...resultados.map((_, lugar) => contada(feito, lugar)));

  if (lida.naoDito) return juntar(doPrograma, lida.naoDito);
  if (lida.caidas.length > 0 && doPrograma) {
    return juntar(doPrograma, 'Uma parte eu não entendi direito. Pode repetir?');
  }
  if (lida.caidas.length > 0 || (lida.falaDoPrograma && !doPrograma)) {
    return 'Não entendi direito o que fazer. Pode repetir?';
  }
  if (lida.falaDoPrograma) return doPrograma;

  const fala = falaQueConfere(feito);
  if (fala === null) return doPrograma || pelaConta(lida);
  if (fala === '') return doPrograma;
  const faltaDizer = resultados.map(({ dizer = '' }) => dizer).filter((dizer) => !fala.includes(dizer));
  return comOTotal(juntar(fala, ...faltaDizer), feito);
}

/** The program's own sentence for an action; after what it put into the cart, with what that comes to. */
function contada({ escritas, resultados }: Feito, lugar: number): string {
  const { texto = '', valores: [total] = [] } = resultados[lugar] ?? {};
  return texto && total && escritas[lugar]?.tipo === 'colocar' ? `${texto} Deu ${reaisDaVoz(total)}.` : texto;
}

/** Null when the AI's sentence may not be said. */
function falaQueConfere({ lida: { fala }, escritas, resultados, valores }: Feito): string | null {
  if (!resultados.every(({ ok }) => ok)) return null;
  if (falaConfere(fala, valores)) return fala;
  // The till says the total itself.
  const resto = soColocou(escritas) ? semOTotal(fala) : '';
  return resto && falaConfere(resto, valores) ? resto : null;
}

const soColocou = (escritas: readonly VoiceAction[]): boolean =>
  escritas.length > 0 && escritas.every(({ tipo }) => tipo === 'colocar');

function pelaConta({ conta }: VoiceTurnReply): string {
  const { total } = somaDaConta(conta);
  return total
    ? `Pela minha conta aqui, dá ${emReaisDeCentavos(total)}.`
    : 'Não consegui conferir esse valor aqui. Dá uma olhada na tela.';
}

/** Who put something into the cart hears what it comes to, unless the sentence speaks of money already. */
function comOTotal(fala: string, { escritas, resultados, situacao }: Feito): string {
  const ultima = escritas.findLastIndex(({ tipo }) => tipo === 'colocar');
  const mudou = escritas.slice(ultima + 1).some((acao) => linhaDa(acao).mudaAVenda);
  if (ultima < 0 || mudou || fala.includes('R$')) return fala;
  const lido = resultados
    .filter((_, lugar) => escritas[lugar]?.tipo === 'colocar')
    .map(({ valores = [] }) => valores.at(-1) ?? 0)
    .findLast((valor) => valor > 0);
  const total = lido ?? comOQueEntra(escritas, noCarrinho(situacao));
  return total > 0 ? `${fala} Deu ${emReais(total)}.` : fala;
}
