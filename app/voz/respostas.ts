/*
 * Reads the utterance that follows a question of the voice assistant and turns it into a command,
 * or into null when it is no answer and must be read afresh. For a choice between products, the
 * reply is normalised, checked for giving up, stripped of a quantity, and then matched by ordinal,
 * by name or by preference. One match becomes a cart, several become a narrower question, and
 * whatever was waiting behind the question travels along. For a held command, only a phrase that
 * is a yes from end to end releases it. Nothing is stored here: the caller passes in the pending
 * question each time.
 */
import { POR_EXTENSO } from '../lingua/numeros.ts';
import { frases, simplificar } from '../whatsapp/frases.ts';
import { outrasEscritas } from '../whatsapp/produtos/pedidoPorNome.ts';
import { palavrasDe, produtosDitos, produtosParecidos } from './cadastro.ts';
import { fraseDoBalcao } from './frase/balcao.ts';
import { NUMERO_DITO } from './frase/inicio.ts';
import { afinarAsOpcoes, duvidaDe, preferenciasDaFrase, temPreferencia } from './opcoes.ts';
import { LIGACAO } from './sons.ts';
import type { Escolha, ItemDito, PendingQuestion, TillProduct, VoiceCommand } from './tipos.ts';

/**
 * Matched against the whole reply: "cancela isso" drops the question, but "cancela essa venda"
 * does not and can still be read as a command.
 */
const DESISTE = frases(`
  nenhuma, nenhum, nenhuma delas, deixa, deixa pra la, deixa quieto, esquece, esquece isso, cancela, cancela isso,
  nao quero, nao, nada, nenhuma nao
`);
const DOIS_PEDIDOS = /[a-z0-9] e [a-z0-9]/;
/** "350 ml" and "2 litros" say which one, not how many. */
const QUANTOS = new RegExp(
  `^(?:(coloca|bota|poe|manda|quero) |pode ser |e |[oa]s (?=dois|duas|tres|\\d))?(?!0|\\d{3})(${NUMERO_DITO})\\b(?! *(?:ml|l|lts?|litros?|kg|quilos?|g|gramas?)\\b)`,
);
/**
 * The numbers are positions for Array.at, which is why -1 works for the last whatever the length
 * of the list.
 */
const ORDINAIS = new Map([
  ...['primeira', 'primeiro'].map((dito) => [dito, 0] as const),
  ...['segunda', 'segundo'].map((dito) => [dito, 1] as const),
  ...['terceira', 'terceiro'].map((dito) => [dito, 2] as const),
  ...['quarta', 'quarto'].map((dito) => [dito, 3] as const),
  ...['ultima', 'ultimo'].map((dito) => [dito, -1] as const),
]);

/** Counted from 0, and from the end for "a última". */
export const lugarDoOrdinal = (dito: string): number | undefined =>
  palavrasDe(dito)
    .map((palavra) => ORDINAIS.get(palavra))
    .find((lugar) => lugar !== undefined);

const umNoCarrinho = (
  { id, nome }: Escolha,
  quantos: Pick<ItemDito, 'quantidade' | 'pesado'>,
): VoiceCommand => ({
  tipo: 'carrinho',
  itens: [{ id, nome, ...quantos }],
  naoAchei: [],
});

/** What the utterance after "Qual …?" settles; null when it answers nothing and is to be read as any other. */
export function respostaDaDuvida(
  frase: string,
  pendente: PendingQuestion | null,
  catalogo: readonly TillProduct[] = [],
): VoiceCommand | null {
  const resposta = escolhaDaDuvida(frase, pendente, catalogo);
  // The rest of the order waits behind the question. It is attached to a finished cart as the next
  // question and carried on by a narrower one; giving up drops it.
  const depois = pendente?.tipo === 'duvida' ? pendente.depois : undefined;
  if (!depois) return resposta;
  if (resposta?.tipo === 'carrinho') return { ...resposta, duvida: depois };
  return resposta?.tipo === 'duvida' ? { ...resposta, depois } : resposta;
}

function escolhaDaDuvida(
  frase: string,
  pendente: PendingQuestion | null,
  catalogo: readonly TillProduct[],
): VoiceCommand | null {
  if (!pendente || !('escolhas' in pendente) || pendente.escolhas.length === 0) return null;
  const dito = fraseDoBalcao(simplificar(frase), catalogo);
  if (dito === '') return null;
  if (DESISTE.eh(dito)) return { tipo: 'deixaPraLa' };
  if (DOIS_PEDIDOS.test(dito)) return null;

  // The catalogue entry brings the price and other details that a preference may need. A product
  // no longer listed keeps the id and name stored with the question.
  const candidatas: (Escolha & { preco?: number })[] = pendente.escolhas.map(
    (escolha) => catalogo.find(({ id }) => id === escolha.id) ?? escolha,
  );
  // A missing or zero count means that all choices were offered, since slice up to undefined takes
  // the whole list.
  const oferecidas = candidatas.slice(0, pendente.oferecidas || undefined);
  const { quantidade, resto } = quantosDaResposta(dito, pendente.quantidade ?? 1);
  // A weight stays a weight only while its number stands; a new quantity in the reply is not taken
  // for one.
  const pesado = 'pesado' in pendente && pendente.pesado && quantidade === pendente.quantidade;
  const quantos = { quantidade, ...(pesado && { pesado }) };

  // Positions count only what was offered. With three offered, "a quarta" finds nothing and gives
  // null instead of a product the speaker never heard.
  const ordinal = lugarDoOrdinal(resto);
  if (ordinal !== undefined) {
    const escolhida = oferecidas.at(ordinal);
    return escolhida ? umNoCarrinho(escolhida, quantos) : null;
  }

  const preferencias = preferenciasDaFrase(resto, catalogo);
  const termo = palavrasDe(preferencias.texto)
    .filter((palavra) => !LIGACAO.has(palavra))
    .join(' ');
  if (termo === '' && !temPreferencia(preferencias)) return null;
  // A named product is sought among all choices, even those not read out, but a bare preference
  // such as "a maiorzinha" compares only the offered ones.
  let achadas = termo ? asDoTermo(termo, candidatas) : oferecidas;
  // Of ten kinds of Coke a few were offered: "a retornável" is still as many as were asked for.
  if (achadas.length === 0 && pendente.tipo === 'duvida')
    achadas = asDoTermo(termo, produtosDitos(pendente.termo, catalogo));
  const [unica, ...outras] = afinarAsOpcoes(achadas, termo, preferencias);
  if (!unica) return null;
  if (outras.length === 0) return umNoCarrinho(unica, quantos);
  // A preference that rules nothing out settles nothing: with three offered and three left, asking
  // the same again would not help.
  if (termo === '' && outras.length + 1 >= oferecidas.length) return null;
  const restam = [unica, ...outras].map(({ id, nome }) => ({ produto: id, nome }));
  return { ...duvidaDe(pendente.termo, quantidade, restam), ...(pesado && { pesado }) };
}

function asDoTermo<T extends Escolha>(termo: string, candidatas: readonly T[]): T[] {
  // Spellings are tried in order, and the first that finds something wins; results of different
  // spellings are never mixed.
  for (const escrito of [termo, ...outrasEscritas(termo)]) {
    const achadas = produtosParecidos(escrito, candidatas);
    if (achadas.length > 0) return achadas;
  }
  // "O moça", of two brands of condensed milk: the search takes it for talk.
  return candidatas.filter(({ nome }) => {
    const doNome = palavrasDe(simplificar(nome));
    return palavrasDe(termo).every((palavra) => doNome.includes(palavra));
  });
}

/** "Quero uma lata" makes one; "uma lata" only says which, and the number said first holds. */
function quantosDaResposta(dito: string, antes: number): { quantidade: number; resto: string } {
  const [comeco, verbo, numero] = QUANTOS.exec(dito) ?? [];
  // Without one of the listed verbs, "um" or "uma" is an article, and the phrase stays whole.
  // "Três da lata" gives 3 and leaves "da lata".
  if (!comeco || !numero || (!verbo && /^uma?$/.test(numero))) return { quantidade: antes, resto: dito };
  return {
    quantidade: POR_EXTENSO.get(numero) ?? Number(numero),
    resto: dito.slice(comeco.length).trim(),
  };
}

const POR_EDUCACAO = frases('por favor, ai, la, entao, ue, uai');
const CONFIRMA = frases(`
  sim, isso, isso mesmo, isso ai, e isso, e essa, essa mesmo, esse mesmo, pode, pode ser, pode colocar, pode por,
  pode botar, coloca, bota, exato, certo, claro, uhum, aham, quero, ok, beleza, confirmo, confirma, sim pode, sim senhor,
  sim coloca, correto
`);
const NEGA = frases(`
  nao, nao e, nao e essa, nao e esse, nao e isso, errado, errou, nenhum, nenhuma, deixa, deixa pra la, esquece, cancela,
  nao quero, nao nao
`);

/** Only a plain yes lets in what was held: "sim, e uma coca" is an order of its own. */
export function respostaDaConfirmacao(frase: string, pendente: PendingQuestion | null): VoiceCommand | null {
  if (pendente?.tipo !== 'confirmar') return null;
  // Both forms are compared because some listed answers, such as "isso ai" and "deixa pra la", end
  // in a word that also counts as politeness.
  const inteira = simplificar(frase);
  const dita = POR_EDUCACAO.tirar(inteira);
  if (CONFIRMA.eh(dita) || CONFIRMA.eh(inteira)) return pendente.comando;
  return NEGA.eh(dita) || NEGA.eh(inteira) ? { tipo: 'deixaPraLa' } : null;
}
