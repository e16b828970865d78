import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { dizemOMesmo, type Ponto, pontosDe } from './verdade/apoio.ts';
import { palavrasDe } from './verdade/oracoes.ts';
import { dizQueAnotou } from './verdade.ts';

/** So much has to speak for a text, and so much more than for any other. */
const FORCA = 2;
const VANTAGEM = 1;

/**
 * What the shop itself has written about what is spoken of: always true, where the model's words may not be. Those words
 * tell which text is meant even where the customer's do not: "faz boleto?" is answered under "Pagamento". Empty where no
 * text clearly is about it.
 */
export function palavraDaLoja(dito: string, dados: AiConversationInput): string {
  // Who has ordered something waits for her cart and not for rules.
  if (dizQueAnotou(dito, dados)) return '';
  const { mensagem, textosDaLoja } = dados;
  const textos = textosDaLoja.map(queDizem);
  const forcas = textos.map(() => 0);
  const faladas = new Map<string, { ponto: Ponto; vezes: number }>();
  for (const ponto of [mensagem, dito].flatMap((um) => [...new Set(queDizem(um))]))
    faladas.set(ponto.raiz, { ponto, vezes: (faladas.get(ponto.raiz)?.vezes ?? 0) + 1 });
  for (const { ponto, vezes } of faladas.values()) {
    const emCada = textos.map((texto) => quantoDiz(ponto, texto));
    // A word that stands in many texts tells little of which one is meant.
    const emTodos = emCada.reduce((soma, um) => soma + um, 0);
    if (emTodos === 0) continue;
    for (const [i, quanto] of emCada.entries())
      forcas[i] = (forcas[i] ?? 0) + (Math.min(2, vezes) * quanto ** 2) / emTodos;
  }
  const [melhor = 0, segunda = 0] = forcas.toSorted((um, outro) => outro - um);
  if (melhor < FORCA || melhor - segunda < VANTAGEM) return '';
  const escolhido = textosDaLoja[forcas.indexOf(melhor)] ?? '';
  return escolhido.slice(escolhido.indexOf('\n') + 1).trim();
}

const queDizem = (texto: string): Ponto[] =>
  pontosDe(palavrasDe(texto)).filter(
    ({ vazia, numero, normal }) => !vazia && !numero && /[a-z]/.test(normal),
  );

function quantoDiz(ponto: Ponto, texto: readonly Ponto[]): number {
  if (texto.some(({ raiz }) => raiz === ponto.raiz)) return 1;
  return texto.some((um) => dizemOMesmo(ponto, um)) ? 0.6 : 0;
}
