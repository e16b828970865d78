import { numeroEm, POR_EXTENSO } from './numeros.ts';

/** How many, or how much, somebody asked for. */
export interface Quantia {
  /** Pieces, kilos, litres, metres or reais. */
  valor: number;
  medida: Medida;
  /** "Dúzia": twelve pieces, or one box of twelve. */
  duzias: number;
  /** "Um par": two pieces, or one of what is sold so. */
  pares: number;
  /** "Um de cada". */
  deCada: boolean;
  /** "As duas", "tudo": all that was named, and not so many of each. */
  todas: boolean;
  /** "Metade carne, metade queijo": of what was counted before. */
  metade: boolean;
  /** "A segunda": a place in a list, from 1; -1 is the last. 0 where none was said. */
  lugar: number;
  /** "Uma coca" may be a count or an article; "duas" counts. */
  contada: boolean;
}

type Medida = 'unidades' | 'quilos' | 'litros' | 'metros' | 'reais';

const MEDIDAS: ReadonlyMap<string, { medida: Medida; fator: number }> = new Map(
  (
    [
      ['quilos', 1, 'kg kgs kilo kilos quilo quilos k'],
      ['quilos', 0.001, 'g gr grs grama gramas'],
      ['litros', 1, 'l lt lts litro litros'],
      ['litros', 0.001, 'ml'],
      ['metros', 1, 'm mt mts metro metros'],
      ['metros', 0.01, 'cm centimetro centimetros'],
      ['reais', 1, 'reais real conto contos pila pilas'],
    ] as const
  ).flatMap(([medida, fator, escritas]) =>
    escritas.split(' ').map((escrita) => [escrita, { medida, fator }] as const),
  ),
);

/** In front of Portuguese goods too. */
const EM_ESPANHOL: ReadonlyMap<string, number> = new Map(
  Object.entries({ un: 1, dos: 2, cuatro: 4, siete: 7, ocho: 8, nueve: 9, diez: 10, doce: 12 }),
);

const MUITAS: ReadonlyMap<string, number> = new Map([
  ['cento', 100],
  ['centos', 100],
  ['centena', 100],
  ['dezena', 10],
  ['dezenas', 10],
  ['mil', 1000],
  ['milheiro', 1000],
  ['milheiros', 1000],
]);

const LUGARES = ['ultim', 'primeir', 'segund', 'terceir', 'quart', 'quint', 'sext'];
const lugarDe = (palavra: string): number => LUGARES.indexOf(palavra.replace(/[oa]$/, '')) || -1;

/** So many pieces, and nothing else said of them. */
export const CONTAGEM: Quantia = {
  valor: 1,
  medida: 'unidades',
  duzias: 0,
  pares: 0,
  deCada: false,
  todas: false,
  metade: false,
  lugar: 0,
  contada: true,
};

/** Reads the words of a count: "meia dúzia", "2x", "um quilo e meio", "300 g", "uns 3", "um par". Null where none says it. */
export function lerQuantia(palavras: readonly string[]): Quantia | null {
  const quantia: Quantia = { ...CONTAGEM, valor: 0, contada: false };
  const [unica = '', outra] = palavras;
  const estrangeira = outra === undefined ? EM_ESPANHOL.get(unica) : undefined;
  if (estrangeira) return { ...CONTAGEM, valor: estrangeira, contada: estrangeira > 1 };
  let lido = false;
  /** In whole kilos, litres or metres. */
  let medido = 0;
  const somar = (valor: number) => {
    // "Um e duzentos" is said of what is weighed.
    if (valor >= 100 && quantia.valor > 0 && quantia.valor < 100 && !medido) {
      medido = quantia.valor;
      quantia.medida = 'quilos';
      quantia.valor = 0;
    }
    quantia.valor += valor;
    lido = true;
  };
  for (let i = 0; i < palavras.length; i++) {
    const palavra = palavras[i] ?? '';
    const antes = palavras[i - 1] ?? '';
    const [, digitos = '', unidade = ''] = /^x?(\d+(?:[.,]\d+)?)([a-z]*)$/.exec(palavra) ?? [];
    const [, cima, baixo] = /^(\d)\/([1-9])$/.exec(palavra) ?? [];
    const escrito = numeroEm(palavras, i);
    const medida = MEDIDAS.get(digitos ? unidade : palavra);
    const muitas = MUITAS.get(palavra);
    // "Meio cento", and no "cento e vinte".
    if (muitas && palavras[i + 1] !== 'e') {
      quantia.valor = (quantia.valor || 1) * muitas;
      quantia.contada = true;
      lido = true;
      continue;
    }
    // "3 ou 4" leaves it to the shop; "1 (um)" says it twice.
    if (lido && (palavra === 'ou' || palavra === '(')) break;
    if (digitos && !escrito) {
      // "1.000" is a thousand, "1.5" one and a half.
      somar(Number(digitos.replace(/\.(?=\d{3}$)/, '').replace(',', '.')));
      quantia.contada = true;
    } else if (cima && baixo) somar(Number(cima) / Number(baixo));
    else if (escrito) {
      // "Uma lixa 120 e duas 80": two numbers beside each other are no count.
      if (quantia.valor > 0 && /[a-z\d]/.test(antes) && antes !== 'e') return null;
      // "Um e vinte" is said of what is cut or weighed, and is no 21.
      const centesimos =
        quantia.valor >= 1 && quantia.valor < 10 && !medido && escrito.valor >= 10 && escrito.valor < 100;
      somar(centesimos ? escrito.valor / 100 : escrito.valor);
      quantia.contada = true;
      if (/^[oa]s$/.test(antes)) quantia.todas = true;
      i += escrito.palavras - 1;
    } else if (palavra === 'meia' || palavra === 'meio') somar(0.5);
    // "Dez envelopes, uma caixa" are no eleven.
    else if (
      palavra === 'uma' &&
      /^[a-z]{4,}s$/.test(antes) &&
      !POR_EXTENSO.has(antes) &&
      !MEDIDAS.has(antes)
    )
      break;
    // "Fator 60, um" is no 61.
    else if (POR_EXTENSO.get(palavra) === 1 && quantia.valor > 1 && /^\d+$/.test(antes)) return null;
    else if (POR_EXTENSO.get(palavra) === 1 || /^(?:outr[oa]|u[nm]a?zinh[oa])$/.test(palavra)) somar(1);
    else if (palavra === 'metade') {
      quantia.metade = true;
      somar(0.5);
    } else if (/^(?:tudo|tod[oa]s|amb[oa]s)$/.test(palavra)) {
      quantia.todas = true;
      somar(1);
    } else if (!lido && LUGARES.includes(palavra.replace(/[oa]$/, ''))) {
      return { ...quantia, valor: 1, lugar: lugarDe(palavra) };
    }
    if (palavra === 'cada') {
      quantia.deCada = true;
      // "Dois de cada um" are no three.
      if (lido && /^uma?$/.test(palavras[i + 1] ?? '')) i++;
    }
    // "Hora e meia".
    if (palavra === 'hora' && !lido && palavras[i + 1] === 'e') somar(1);
    if (/^quartos?$/.test(palavra) && lido) quantia.valor /= 4;
    if (/^par(?:es)?$/.test(palavra)) {
      quantia.pares = quantia.valor || 1;
      quantia.valor = quantia.pares * 2;
      lido = true;
    }
    if (/^(?:du[sz]i?as?|dz)$/.test(palavra)) {
      quantia.duzias = quantia.valor || 1;
      if (palavras[i + 1] === 'e' && palavras[i + 2] === 'meia') {
        quantia.duzias += 0.5;
        i += 2;
      }
      quantia.valor = quantia.duzias * 12;
      quantia.contada = true;
      lido = true;
    }
    // "Quilo de tomate" is one; "gramas" alone are none.
    if (medida && (quantia.valor > 0 || medida.fator === 1)) {
      medido += (quantia.valor || 1) * medida.fator;
      quantia.valor = 0;
      quantia.medida = medida.medida;
      quantia.contada = true;
      lido = true;
    }
  }
  if (quantia.deCada && !lido) somar(1);
  // "Um quilo e duzentos", "três metros e meio".
  const { valor } = quantia;
  const resto = medido && valor >= 10 ? valor / (quantia.medida === 'metros' ? 100 : 1000) : valor;
  quantia.valor = Math.round((medido + resto) * 1000) / 1000;
  return lido ? quantia : null;
}
