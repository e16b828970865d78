import { ABREVIADAS } from './marcador/abreviadas.ts';
import { numeroEm } from './numeros.ts';

/**
 * One form of what people type, for all who read it: lower case without accents, habits of typing written out ("qro",
 * "vcs", "s/"), letters drawn out shortened ("oiii"), numbers in digits. Punctuation stays, as words of its own.
 */
export interface Normal {
  texto: string;
  /** What she wrote herself where the normal form has these letters: an address keeps its capitals. */
  original(de: number, ate: number): string;
}

/** Words that the rest of the program knows in the short form, or that mean something else as well. */
const COMO_ESTAO = new Set(['ae']);
/** A dot behind one of these ends no sentence. */
const ABREVIA =
  /^(?:av|r|al|tv|jd|bl|qd|lt|dr|dra|sr|sra|prof|st|sta|n|ap|apt|apartamento|end|ref|vl|pq|cj|res|cond|tel)$/;

const RISO = /^(?:k{2,}|(?:rs){1,}|(?:ha|he|hua|hue|hau){2,}h?|h[ae]hh?|kk\w?)$/;
const UNIDADE =
  /^(?:x|un|und|l|lt|lts|litros?|ml|gr?|gramas?|kg|kgs|kilos?|quilos?|h|hs|hrs|min|cm|mm|m|gb|tb|w|v|pp|p|gg|º|ª|a|o|reais|d|k)\d*$/;

const PECAS =
  /r\$|\d+(?:[.,:]\d+)*[\p{L}\d]*|[\p{L}][\p{L}\d]*(?:['’][\p{L}]+)?|[,;.!?\n+:()/=*|]|[-–—•](?=\s|\d|$)|\p{Extended_Pictographic}/giu;
const POLEGAR = /^(?:👍|👌|✅|🆗|👊|🤝)$/u;

const CONTA_ATRAS = /^ ?\d{1,2} ?(?:x|un|und|unid|unidades?)?\)?(?: ?[,;\n]|\s*$)/i;

const semAcentos = (texto: string): string => texto.normalize('NFD').replace(/[\u0300-\u036f]+/g, '');

interface Peca {
  escrita: string;
  de: number;
  ate: number;
}

/** The words of a text. */
function pecasDe(texto: string, ficam: (palavra: string) => boolean): Peca[] {
  const pecas: Peca[] = [];
  const por = (escrita: string, de: number, ate: number) => {
    if (escrita) pecas.push({ escrita, de, ate });
  };
  /** "23 cm" is no "com". */
  const medida = (palavra: string) => palavra === 'cm' && /\d$/.test(pecas.at(-1)?.escrita ?? '');
  for (const { 0: crua, index: de } of texto.matchAll(PECAS)) {
    const ate = de + crua.length;
    const simples = semAcentos(crua.toLowerCase());
    const [, digitos = '', letras = ''] = /^(\d+)([a-z]+)$/.exec(simples) ?? [];
    if (POLEGAR.test(crua)) por('ok', de, ate);
    else if (/^\p{Extended_Pictographic}$/u.test(crua) && !/^\d$/.test(crua)) por(',', de, ate);
    // "Arroz 5kg - 1", "coca (2)": how many stands behind it.
    else if (/^[-–—(=:|)]$/.test(crua) && CONTA_ATRAS.test(texto.slice(ate, ate + 12))) continue;
    else if (/^[-–—•(*|)=]$/.test(crua)) por(',', de, ate);
    else if (crua === '.' && ABREVIA.test(pecas.at(-1)?.escrita ?? '')) continue;
    else if (digitos && !UNIDADE.test(letras) && letras.length > 2) {
      // "2cocas" are two.
      por(digitos, de, de + digitos.length);
      por(porExtenso(letras), de + digitos.length, ate);
    } else if (simples === '/') {
      const antes = pecas.at(-1);
      const curta = antes && { s: 'sem', c: 'com', p: 'pra' }[antes.escrita];
      if (antes && curta && antes.ate === de) antes.escrita = curta;
      else if (antes && /\d$/.test(antes.escrita) && /\d/.test(texto[ate] ?? '')) antes.escrita += '/';
      else por(',', de, ate);
    } else if (pecas.at(-1)?.escrita.endsWith('/') && /^\d/.test(simples)) {
      const antes = pecas.at(-1);
      if (antes) [antes.escrita, antes.ate] = [antes.escrita + simples, ate];
    } else if (ficam(simples) || medida(simples)) por(simples, de, ate);
    else if (!RISO.test(simples)) por(porExtenso(simples), de, ate);
  }
  return pecas;
}

/** "Xbacon", and no "xarope". */
const LANCHE =
  /^x(?=(?:bacon|salada|tudo|burg|egg|frango|calabresa|coracao|misto|queijo|picanha|file|lombo|duplo|carne|especial|casa|dog|infantil|veg|costela))/;

function porExtenso(palavra: string): string {
  if (!/^[a-z]/.test(palavra)) return palavra;
  if (LANCHE.test(palavra)) return palavra.replace(LANCHE, 'x ');
  const inteira = COMO_ESTAO.has(palavra) ? undefined : ABREVIADAS.get(palavra);
  if (inteira) return inteira;
  // "Oiii", "boa noitee", "simmm".
  const curta = palavra.replace(/([a-z])\1{2,}/g, '$1').replace(/([aeiou])\1$/, '$1');
  return COMO_ESTAO.has(curta) ? curta : (ABREVIADAS.get(curta) ?? curta);
}

/** What the shop writes in its register is no habit of typing: `ficam` tells which words stay as they are. */
export function normalizar(escrito: string, ficam: (palavra: string) => boolean = () => false): Normal {
  const pecas = pecasDe(escrito, ficam);
  const palavras = pecas.map(({ escrita }) => escrita);
  let texto = '';
  const inicios: number[] = [];
  const fins: number[] = [];
  const juntar = (escrita: string, de: number, ate: number) => {
    if (texto) {
      texto += ' ';
      inicios.push(de);
      fins.push(de);
    }
    texto += escrita;
    for (let i = 0; i < escrita.length; i++) {
      inicios.push(de);
      fins.push(ate);
    }
  };
  for (let i = 0; i < pecas.length; ) {
    const peca = pecas[i];
    if (!peca) break;
    const numero = numeroEm(palavras, i);
    const quantas = numero?.palavras ?? 1;
    // "Coca lt" is a can, "2 lt" are litres.
    if (peca.escrita === 'lt' && !/^\d/.test(palavras[i - 1] ?? '')) peca.escrita = 'lata';
    // "N 45" is a house, "n quero" refuses.
    const ene = peca.escrita === 'n' ? (/^\d/.test(palavras[i + 1] ?? '') ? 'numero' : 'nao') : null;
    juntar(
      numero ? String(numero.valor) : (ene ?? peca.escrita),
      peca.de,
      pecas[i + quantas - 1]?.ate ?? peca.ate,
    );
    i += quantas;
  }
  return {
    texto,
    original: (de, ate) => escrito.slice(inicios[de] ?? 0, fins[Math.max(de, ate - 1)] ?? escrito.length),
  };
}
