/** From where to where something holds: "até 3 km", "de 25 a 40 minutos", "acima de R$ 50,00", or a number by itself. */
export interface Faixa {
  /**
   * Empty when the number is written without one.
   */
  unidade: string;
  de: number;
  ate: number;
}

const ATE = /^(?:ate|maximo|menos|abaixo|inferior|menor)$/;
const DESDE = /^(?:acima|mais|partir|passando|passar|passou|passam|superior|maior|minimo|apos|depois)$/;
const LIGA = /^(?:d[eao]s?|que|os|as?|o|em|r\$|uns|umas|cerca|valor|compras?)$/;

/** The ranges that some words tell; `numeros` holds for the place of each number what it counts: "30min". */
export function faixasDe(palavras: readonly string[], numeros: ReadonlyMap<number, string>): Faixa[] {
  const lidos = [...numeros]
    .map(([lugar, escrito]) => {
      const [, valor = '', unidade = ''] = /^([\d.,:]+)(.*)$/.exec(escrito) ?? [];
      // The comma becomes a point and so do the minutes: "2,5km" gives 2.5 and "19:30" gives 19.3.
      // Hours can thus be put in order, but not subtracted.
      return { lugar, valor: Number(valor.replace(',', '.').replace(/:(\d\d)$/, '.$1')), unidade };
    })
    .filter(({ valor }) => Number.isFinite(valor));
  const faixas: Faixa[] = [];
  for (let i = 0; i < lidos.length; i++) {
    const { lugar, valor, unidade } = lidos[i] ?? { lugar: 0, valor: 0, unidade: '' };
    const seguinte = lidos[i + 1];
    const entre = seguinte && palavras.slice(lugar + 1, seguinte.lugar).filter((uma) => uma !== 'r$');
    const antes = antesDe(palavras, lugar);
    // Two numbers make one range only if they rise and their units agree or the first has none:
    // "de 25 a 40 minutos" gives 25 to 40 in the unit of the second. With "e" between them,
    // "entre" must stand in front.
    if (
      seguinte &&
      entre &&
      valor < seguinte.valor &&
      (unidade === seguinte.unidade || !unidade) &&
      /^(?:(?:km |min\w* |reais )?(?:a|ate|-|ou|e))$/.test(entre.join(' ')) &&
      (entre.at(-1) !== 'e' || antes === 'entre')
    ) {
      faixas.push({ unidade: seguinte.unidade, de: valor, ate: seguinte.valor });
      // The second number is already used as the upper end and must not be read again by itself.
      i++;
    } else if (ATE.test(antes)) faixas.push({ unidade, de: Number.NEGATIVE_INFINITY, ate: valor });
    else if (DESDE.test(antes)) faixas.push({ unidade, de: valor, ate: Number.POSITIVE_INFINITY });
    else faixas.push({ unidade, de: valor, ate: valor });
  }
  return faixas;
}

/**
 * Steps back over linking words, so "acima de r$ 50" gives "acima"; at the start of the text it
 * gives an empty string, which ends the loop.
 */
function antesDe(palavras: readonly string[], lugar: number): string {
  let i = lugar - 1;
  while (LIGA.test(palavras[i] ?? '')) i--;
  return palavras[i] ?? '';
}
