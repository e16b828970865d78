/** An amount that may be part of another one: of a product, in a text, or told beside it in the answer. */
export interface Parcela {
  lugar: number;
  centavos: number;
  /** How much speaks for its being meant, from 0 to 1. */
  falada: number;
  /** What one of it holds: 500 cards, a dozen. */
  cabem: readonly number[];
}

/** How an amount may have been reckoned, and from what. */
export interface Calculo {
  como: (typeof CALCULOS)[number];
  de: readonly Parcela[];
}

export const CALCULOS = ['igual', 'soma', 'porCento', 'parte', 'diferenca', 'nada'] as const;

interface Termo {
  valor: number;
  de: readonly Parcela[];
  forca: number;
}

const PARCELAS = 5;
/** So many of what is most spoken of are tried. */
const TERMOS = 40;

/** What is simpler is meant more often, where as much speaks for its parts. */
const SIMPLES = { igual: 0.25, soma: 0, porCento: 0, parte: -0.15, diferenca: -0.45 } as const;

/**
 * The reckoning that gives an amount: of all that are possible, the one with the parts that are most spoken of. "Total de
 * R$ 90,00" is the sum of two things that were named, and not the price of a third. Whether it is also the one that was
 * asked for is not said with that.
 */
export function calcular(
  centavos: number,
  parcelas: readonly Parcela[],
  { contados, fracoes }: { contados: readonly number[]; fracoes: readonly number[] },
): Calculo {
  const iguais = parcelas.filter((uma) => uma.centavos === centavos);
  const maior = Math.max(0, ...iguais.map(({ falada }) => falada));
  const igual = iguais.filter(({ falada }) => falada === maior);
  // Nothing else could be surer.
  if (igual.length > 0 && maior + SIMPLES.igual >= 1) return { como: 'igual', de: igual };
  const termos = parcelas
    .flatMap((uma): Termo[] => {
      const vezes = new Set(
        contados
          .flatMap((n) => [n, ...uma.cabem.map((cabem) => n / cabem)])
          .filter((n) => n > 1 && n <= 500 && (Number.isInteger(n) || n < 10)),
      );
      return [
        { valor: uma.centavos, de: [uma], forca: uma.falada },
        ...[...vezes].map((n) => ({
          valor: Math.round(uma.centavos * n),
          de: [uma],
          forca: uma.falada - 0.05,
        })),
      ];
    })
    .sort((a, b) => b.forca - a.forca)
    .slice(0, TERMOS);
  const perto = (valor: number) => Math.abs(valor - centavos) <= 1;
  const bases = [...termos, ...aosPares(termos)].sort((a, b) => b.forca - a.forca);
  const soma = somar(centavos, termos);
  const porCento = bases.find(({ valor }) =>
    fracoes.some((parte) => [parte, 1 - parte, 1 + parte].some((vezes) => perto(valor * vezes))),
  );
  const parte = bases.find(({ valor }) => contados.some((n) => n > 1 && perto(valor / n)));
  const [diferenca] = termos
    .flatMap((um) =>
      termos.flatMap((outro) =>
        um.de[0] !== outro.de[0] && um.valor - outro.valor === centavos
          ? { de: [...um.de, ...outro.de], forca: (um.forca + outro.forca) / 2 - CADA_UMA }
          : [],
      ),
    )
    .sort((a, b) => b.forca - a.forca);
  const possiveis = [
    { como: 'igual', conta: igual.length > 0 ? { de: igual, forca: maior } : null },
    { como: 'soma', conta: soma },
    { como: 'porCento', conta: porCento },
    { como: 'parte', conta: parte },
    { como: 'diferenca', conta: diferenca },
  ] as const;
  const [melhor] = possiveis
    .flatMap(({ como, conta }) => (conta ? { como, de: conta.de, forca: conta.forca + SIMPLES[como] } : []))
    .sort((a, b) => b.forca - a.forca);
  return melhor ? { como: melhor.como, de: melhor.de } : { como: 'nada', de: [] };
}

const aosPares = (termos: readonly Termo[]): Termo[] =>
  termos.flatMap((um, i) =>
    termos.slice(i + 1).flatMap((outro) =>
      outro.de[0] === um.de[0]
        ? []
        : {
            valor: um.valor + outro.valor,
            de: [...um.de, ...outro.de],
            forca: (um.forca + outro.forca) / 2 - CADA_UMA,
          },
    ),
  );

/** A shorter sum is the likelier one. */
const CADA_UMA = 0.05;
/** Of what is hardly spoken of no long sums are made: there one is found for nearly every amount. */
const FALADA = 0.5;

function somar(centavos: number, termos: readonly Termo[]): Termo | null {
  let melhor: Termo | null = null;
  const juntar = (de: number, falta: number, parcelas: readonly Parcela[], forca: number): void => {
    if (falta === 0) {
      const media = forca / parcelas.length - CADA_UMA * (parcelas.length - 1);
      if (media > (melhor?.forca ?? Number.NEGATIVE_INFINITY))
        melhor = { valor: centavos, de: parcelas, forca: media };
      return;
    }
    if (parcelas.length === PARCELAS) return;
    for (const [i, um] of termos.slice(de).entries()) {
      if (parcelas.length >= 2 && um.forca < FALADA) return;
      const [sua] = um.de;
      if (!sua || um.valor <= 0 || um.valor > falta || parcelas.includes(sua)) continue;
      if (parcelas.length === PARCELAS - 1 && um.valor !== falta) continue;
      juntar(de + i + 1, falta - um.valor, [...parcelas, sua], forca + um.forca);
    }
  };
  juntar(0, centavos, [], 0);
  return melhor;
}
