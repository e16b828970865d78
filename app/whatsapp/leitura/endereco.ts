/*
 * Finds an address in the normalised text of a Folha and takes its words out, so that later
 * readers do not see them as products. A street word is looked for first, and the text behind it
 * is followed comma by comma for as long as it still looks like an address. Without a usable
 * street, details such as "apto 12" are gathered alone and marked as not certain.
 */
import type { Folha } from '../../lingua/folha.ts';
import { frases } from '../frases.ts';

/**
 * A lone "r" counts as a street only before "da", "do" and the like, or before a word of four
 * letters or more with a digit somewhere after it, as in "r bahia 300".
 */
const LOGRADOURO =
  '(?:rua|avenida|av|travessa|alameda|estrada|rodovia|praca|beco|viela|ladeira|largo|servidao|condominio|residencial|chacara|sitio|r(?= d[aeo]s? | [a-z]{4,} .*\\d))';
/** Parts of an address that people send behind the street, or alone. */
export const REFERENCIA = frases(
  'perto, próximo, próxima, lado, frente, atrás, esquina, fundos, casa, portão, prédio, bloco, apartamento, apto, ap, bairro, quadra, lote, torre, andar, sala, condomínio, cep, número, vila, jardim, jd, centro, conjunto, edifício, ed, muro, térreo, sobrado, esquina, referência, ref, complemento, km, residencial, interfone, em cima, embaixo',
);
const PARTE =
  /^(?:(?:e|a|o|na|no|em|ao|fica|com|de|numero|n) )*(?:\d+[a-z]?(?: |$)|numero|casa|ap|apto|apartamento|bloco|bl|torre|andar|quadra|qd|lote|lt|sala|cep|bairro|jardim|jd|vila|centro|perto|proximo|proxima|ao lado|lado|em frente|frente|atras|esquina|fundos|portao|predio|edificio|condominio|muro|terreo|sobrado|referencia|ref|complemento|conjunto|interfone|em cima|embaixo)\b/;
const COMECO = new RegExp(
  `\\b(?:(?:e|pra|para|pro|na|no|em|a|entrega|entregar|entregue|entregas|manda|mandar|mande|leva|levar|traz|trazer|pode|quero|moro|meu|endereco|fica|aqui|la|o|casa|:|,|vou|estou|to) ){0,7}(?=${LOGRADOURO} [a-z0-9])`,
  'g',
);
/**
 * Cuts from the first sign of another subject to the end. In "rua bahia 300 2 coxinhas" a small
 * count after a digit ends the address, but not in "300 2 andar".
 */
const ACABA =
  /(?: (?:quero|queria|vou querer|me ve|me manda|manda|pode mandar|pode ser|obrigad[oa]|valeu|por favor|so isso|e so|fecha|fechar|e me|tem|voces|quanto)\b|(?<=\d) (?:uma?|\d{1,2}x?) (?!(?:andar|bloco|bl|ap|apto|casa|fundos|torre|sala|loja)\b)[a-z]| {2,}| [.!?\n]| ,(?= ?,)).*/s;

/** "Bloco 3", "apto 12": where somebody lives, wherever it is said. */
const SOLTO =
  /\b(?:(?:eu|moro|e|fica|to|estou|aqui|aqui e|no|na|em|meu) ){0,4}(?:apartamento|apto|ap|bloco|bl|lote|torre|quadra|cep) (?:\d+[\d-]*[a-z]?|[a-z])(?: (?:do|da|no|na|bloco|apto|ap|apartamento|torre|quadra|lote|casa) ?(?:\d+[a-z]?|[a-z]\b)?){0,4}(?=$| )/g;

/** The street that a message names, with what belongs to it; or only where the house stands in it. */
export function lerEndereco(folha: Folha): { texto: string; certo: boolean } | null {
  const { texto } = folha;
  const [comeco] = texto.matchAll(new RegExp(`${COMECO.source}`, 'g'));
  if (comeco) {
    // COMECO only looks ahead at the street word, so its match ends exactly where the street
    // begins.
    const de = comeco.index + comeco[0].length;
    const fim = de + (texto.slice(de).replace(ACABA, '').length || 0);
    const partes = texto.slice(de, fim).split(' ,');
    let ate = de + (partes[0]?.length ?? 0);
    for (const parte of partes.slice(1)) {
      // "Rua Bahia 300, 2 coxinha": what follows the comma is no part of the house.
      const dita = parte.trim();
      // Once there is a house number, one to three plain words are kept without a known address
      // word: "rua bahia 300 , santa rosa" keeps "santa rosa".
      const curta = /\d/.test(texto.slice(de, ate)) && /^[a-z]{4,}(?: [a-z]+){0,2}$/.test(dita);
      if (
        dita !== '' &&
        !curta &&
        (!PARTE.test(dita) ||
          /^\d+ (?!(?:casa|ap|apto|bloco|fundos|perto|ao|em|bairro|centro|esquina|jardim|vila)\b)[a-z]/.test(
            dita,
          ))
      )
        break;
      // The 2 gives back the " ," that split removed, so `ate` stays a position in `texto`.
      ate += parte.length + 2;
    }
    const trecho = texto.slice(de, ate).trimEnd();
    if (trecho.length > 5) {
      // Only the words that lead to it and the street itself.
      const inicio = comeco.index;
      // The lookbehind ties the match to position `de`, so the same words elsewhere are left
      // alone. The street goes before its lead-in, whose position lies ahead of it and does not
      // move.
      const escrito = folha.tirar(new RegExp(`(?<=^.{${de}})${escapar(trecho)}`, 'gs'));
      folha.tirar(
        new RegExp(`(?<=^.{${inicio}})${escapar(comeco[0].trimEnd())}(?= )`, 'gs'),
        () => comeco[0].trim() !== '',
      );
      const outras = folha.tirar(SOLTO);
      return { texto: [...escrito, ...outras].join(', '), certo: true };
    }
  }
  const soltos = folha.tirar(SOLTO);
  return soltos.length > 0 ? { texto: soltos.join(', '), certo: false } : null;
}

/**
 * Makes the customer's text literal inside a pattern; a dot or bracket in it would otherwise act
 * as syntax.
 */
const escapar = (texto: string): string => texto.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
