import { numeroEm, POR_EXTENSO } from './numeros.ts';

/** How many, or how much, somebody asked for. */
export interface Quantia {
  /** Pieces, kilos or litres. */
  valor: number;
  medida: 'unidades' | 'quilos' | 'litros';
  /** "Dúzia": twelve pieces, or one box of twelve. */
  duzias: number;
  /** "Um de cada". */
  deCada: boolean;
  /** "Uma coca" may be a count or an article; "duas" counts. */
  contada: boolean;
}

const MEDIDAS = new Map<string, { medida: Quantia['medida']; fator: number }>([
  ...['kg', 'kgs', 'kilo', 'kilos', 'quilo', 'quilos', 'k'].map(
    (um) => [um, { medida: 'quilos', fator: 1 }] as const,
  ),
  ...['g', 'gr', 'grs', 'grama', 'gramas'].map((um) => [um, { medida: 'quilos', fator: 0.001 }] as const),
  ...['l', 'lt', 'lts', 'litro', 'litros'].map((um) => [um, { medida: 'litros', fator: 1 }] as const),
  ...['ml'].map((um) => [um, { medida: 'litros', fator: 0.001 }] as const),
]);

/** Reads the words of a count: "meia dúzia", "2x", "um quilo e meio", "300 g", "uns 3", "um par". Null where none says it. */
export function lerQuantia(palavras: readonly string[]): Quantia | null {
  const quantia: Quantia = { valor: 0, medida: 'unidades', duzias: 0, deCada: false, contada: false };
  let lido = false;
  const somar = (valor: number) => {
    quantia.valor += valor;
    lido = true;
  };
  for (let i = 0; i < palavras.length; i++) {
    const palavra = palavras[i] ?? '';
    const [, digitos = '', unidade = ''] = /^(\d+(?:[.,]\d+)?)([a-z]*)$/.exec(palavra) ?? [];
    const [, cima, baixo] = /^(\d)\/(\d)$/.exec(palavra) ?? [];
    const escrito = numeroEm(palavras, i);
    const medida = MEDIDAS.get(digitos ? unidade : palavra);
    // "3 ou 4" leaves it to the shop; "1 (um)" says it twice.
    if (lido && (palavra === 'ou' || palavra === '(')) break;
    if (digitos) {
      somar(Number(digitos.replace(',', '.')));
      quantia.contada = true;
    } else if (cima && baixo) somar(Number(cima) / Number(baixo));
    else if (escrito) {
      somar(escrito.valor);
      quantia.contada = true;
      i += escrito.palavras - 1;
    } else if (palavra === 'meia' || palavra === 'meio') somar(0.5);
    else if (POR_EXTENSO.get(palavra) === 1 || /^outr[oa]$/.test(palavra)) somar(1);
    if (palavra === 'cada') quantia.deCada = true;
    if (/^par(?:es)?$/.test(palavra)) quantia.valor = (quantia.valor || 1) * 2;
    if (/^duzias?$/.test(palavra)) {
      quantia.duzias = quantia.valor || 1;
      quantia.valor = quantia.duzias * 12;
      quantia.contada = true;
      lido = true;
    }
    if (medida) {
      quantia.valor = (quantia.valor || 1) * medida.fator;
      quantia.medida = medida.medida;
      quantia.contada = true;
      lido = true;
    }
  }
  if (quantia.deCada && !lido) somar(1);
  return lido ? quantia : null;
}
