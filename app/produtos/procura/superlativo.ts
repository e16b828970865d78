import { medidaQueSepara } from '../../lingua/medidas.ts';
import type { Procuravel } from '../tipos.ts';

/** "A mais comprida", "o menorzinho", "a mais em conta": the one at an end of all that is spoken of. */
export interface Superlativo {
  /** The words that name the thing: "cimento", of "cimento mais barato"; empty for "o mais barato". */
  resto: string;
  /** Several where they are equal; none where nothing tells them apart in that way. */
  de<T extends Procuravel>(quais: readonly T[]): readonly T[];
}

type Ponta = 'maior' | 'menor' | 'do meio';

const FORMAS: readonly (readonly [RegExp, Ponta, 'preco' | 'medida'])[] = [
  [
    // "Gel de barata" is for cockroaches.
    /\b(?:(?:o |a |d[oa] )?mais )?(?:(?<!\b(?:de|pr[ao]|para|contra|mata) )barat\w+|em conta)\b|\bmenor preco\b|\bque custar menos\b/,
    'menor',
    'preco',
  ],
  [/\bmais car[oa]s?\b|^(?:d?[oa] )?melhor$/, 'maior', 'preco'],
  [
    /\bmai?or(?:es|zinh\w+|zao)?\b|\bmais (?:grand|comprid|long|alt|fort|potent|larg|gross|pesad)\w+/,
    'maior',
    'medida',
  ],
  [/\bmenor(?:es|zinh\w+)?\b|\bmais (?:pequen|curt|baix|frac|estreit|fin|lev)\w+/, 'menor', 'medida'],
  // "De meio quilo" weighs.
  [/\b(?:d[oe] meio(?! (?:[kq]u?ilo|kg|litro|metro))|intermediari[oa])\b/, 'do meio', 'medida'],
];

/** What is said behind any of them. */
const EM_VOLTA =
  /\b(?:d?aquel[ea]|d?ess[ea]|que (?:tiver|tem|houver|voces? t[ei]m|der)|de tod[oa]s|possivel)\b|^[oa] | [oa]$/g;

/** "O pacote maior", of paper. "A lata maior" is none of the bottles. */
const SO_O_PACOTE = /^(?:pacote|tamanho|embalagem)$/;

export function lerSuperlativo(termo: string): Superlativo | null {
  for (const [forma, ponta, pelo] of FORMAS) {
    const [dito] = forma.exec(termo) ?? [];
    if (!dito) continue;
    const resto = termo
      .replace(dito, ' ')
      .replace(EM_VOLTA, ' ')
      .replace(/\s+/g, ' ')
      .trim()
      .replace(SO_O_PACOTE, '');
    return { resto, de: (quais) => naPonta(quais, ponta, pelo) };
  }
  return null;
}

function naPonta<T extends Procuravel>(
  todos: readonly T[],
  ponta: Ponta,
  pelo: 'preco' | 'medida',
): readonly T[] {
  const aVenda = todos.filter(({ esgotado }) => !esgotado);
  const quais = aVenda.length > 0 ? aVenda : todos;
  if (quais.length < 2) return quais;
  const valores =
    pelo === 'preco' ? quais.map(({ preco = 0 }) => preco) : medidaQueSepara(quais.map(({ nome }) => nome));
  if (!valores) return [];
  const emOrdem = [...new Set(valores)].sort((a, b) => a - b);
  const lugar = { menor: 0, 'do meio': (emOrdem.length - 1) / 2, maior: emOrdem.length - 1 }[ponta];
  return quais.filter((_, i) => valores[i] === emOrdem[lugar]);
}
