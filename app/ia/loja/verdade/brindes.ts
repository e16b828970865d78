/*
 * Catches promises in a sentence of an answer that the shop's own words don't bear out: something
 * for nothing, or something said to be included. Both checks join the sentence's parts into one
 * string, pass it at a negation or a question mark, and then compare word roots with what the shop
 * writes of giving, including or charging. DAO picks those writings for both.
 */
import { simplificar } from '../../../lingua/frases.ts';
import { raizDe } from '../../../lingua/raizes.ts';
import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
import { ditosDaLoja, emFrases } from './escrito.ts';
import type { Sabe } from './saber.ts';
import type { Frase } from './trechos.ts';

const DE_GRACA =
  /\b(?:ganham?|brindes?|gratis|gratuit\w+|de graca|cortesia|de presente|por conta da casa|por nossa conta|sem (?:custo|cobrar))\b/;
/**
 * Skips small words to reach the gift: "ganha uma caipirinha" yields "caipirinha", while "ganha
 * tempo" yields nothing.
 */
const GANHA =
  /\b(?:ganham?|de brinde|de presente|de cortesia|brinde eh)(?: (?:ate|mais|tambem|so|uma?|uns|umas|[oa]s?|\d+|dois|duas|mini))* (?!(?:por|com|n[oa]s?|tempo|muito|voce|de|para|pra)\b)(\w{3,})/;
const ENTREGA_GRATIS =
  /\b(?:entrega|frete)\b[^.,;!]{0,30} (?:gratis|gratuit\w|de graca|sem custo|por nossa conta)\b/;
/** How shops write that something comes for nothing. */
const DAO =
  /\b(?:ganh\w+|brind\w+|grat\w+|graca|cortesia|mimos?|presente|conta|sem (?:custo|taxa|pagar|acrescimo)|inclu\w+|cobr\w+|nao pag\w+|pag\w+ \w+ lev\w+|leve?\w* \w+ pag\w+|acompanha\w*|vem com|embalage\w+|direito|e seu)\b/;
const DE_ENTREGA = /\b(?:entreg\w+|frete|taxa|levamos|bairros?)\b/;

/** "Quem pede feijoada ganha uma caipirinha": what comes for nothing has to stand in the shop's texts as such. */
export function daOQueNinguemDa(frase: Frase, dados: AiConversationInput): boolean {
  const dita = frase.flatMap(({ palavras }) => palavras).join(' ');
  if (!DE_GRACA.test(dita) || /\b(?:nao|nem|desconto|so refaz\w+)\b|\?/.test(dita)) return false;
  // Product names count as well, so one with "brinde" in it can vouch for a gift.
  const escritos = [...ditosDaLoja(dados), ...dados.catalogo.map(({ nome }) => nome)]
    .map(simplificar)
    .filter((texto) => DAO.test(texto));
  if (escritos.length === 0) return true;
  // A text about a free drink doesn't vouch for free delivery.
  if (ENTREGA_GRATIS.test(dita) && !escritos.some((texto) => DE_ENTREGA.test(texto))) return true;
  const que = GANHA.exec(dita)?.[1];
  // With no gift named after "ganha" or its like, the sentence passes here.
  return (
    que !== undefined &&
    !escritos.some((texto) => texto.split(' ').some((uma) => raizDe(uma) === raizDe(que)))
  );
}

const INCLUI =
  /\b(?:inclui\w*|incluindo|ja (?:vai|vem|leva)|(?:vem|vai|acompanha\w*) com|acompanha\w*|vem junto)\b/;

/** "Já vai corrente nova", where the shop writes that parts are charged apart. */
export function incluiOQueNaoInclui(frase: Frase, { nomear, dados }: Sabe): boolean {
  const palavras = frase.flatMap((trecho) => trecho.palavras);
  const dita = palavras.join(' ');
  const achado = INCLUI.exec(dita);
  if (!achado || /\b(?:nao|nem|sem|se)\b|\?/.test(dita)) return false;
  // Only what follows the match counts, up to a lone ";", ":" or "(".
  const depois = (dita.slice(achado.index + achado[0].length).split(/ [;:(] /)[0] ?? '').split(' ');
  const escritos = emFrases(ditosDaLoja(dados))
    .map(simplificar)
    .filter((uma) => DAO.test(uma));
  // A product called "X com Y" vouches for Y, though DAO may not match its name.
  const raizes = new Set(
    [
      ...escritos,
      ...dados.catalogo.map(({ nome }) => simplificar(nome)).filter((nome) => / com | e /.test(nome)),
    ]
      .flatMap((uma) => uma.split(' '))
      .map(raizDe),
  );
  // One shared root clears a named thing, but a single thing left uncleared is enough for true.
  return nomear(depois).some(({ de, ate }) => !depois.slice(de, ate).some((uma) => raizes.has(raizDe(uma))));
}
