import { separarPalavras } from '../../../lingua/marcador/palavras.ts';
import { numeroEm } from '../../../lingua/numeros.ts';
import { noSingular } from '../../../produtos/procura/plural.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { centavosDe } from './custos.ts';
import type { Sabe } from './saber.ts';
import type { Frase } from './trechos.ts';

/** "Cerveja Long Neck 6un", "Kit 3 Meias", "Caixa com 12 Ovos"; but not "Leite 1 L". */
const QUANTOS_TRAZ =
  /(?<![\d,])(\d{1,3})(?![\d,]| ?(?:m?l|k?g|c?m|litros?|metros?|w|v|anos?|dias?|horas?|mes\w*)\b)/i;
const PACOTE =
  /^(?:pacot\w+|pack\w*|caix(?:a|as|inhas?)|kits?|fard\w+|combos?|jogos?|cartel\w+|bandej\w+|unidades?|un|und|com)$/;

/** What it is, whatever it is packed in. */
const semPacote = ({ nome }: BotCatalogItem): string[] =>
  separarPalavras(nome)
    .flatMap(({ normal }) =>
      PACOTE.test(normal) || /^(?:\d+|\d+un|d[aeo]s?)$/.test(normal) ? [] : noSingular(normal),
    )
    .sort();

interface Pacote {
  quantos: number;
  coisa: readonly string[];
  /** In cents, against as many single ones. */
  poupa: number;
}

/** Each pack of what is also sold one by one. */
const pacotesDe = (catalogo: readonly BotCatalogItem[]): Pacote[] =>
  catalogo.flatMap((pacote) => {
    const quantos = Number(QUANTOS_TRAZ.exec(pacote.nome)?.[1] ?? 0);
    if (quantos < 2) return [];
    const coisa = semPacote(pacote);
    const [avulso, outro] = catalogo.filter(
      (um) => um.preco < pacote.preco && !QUANTOS_TRAZ.test(um.nome) && semPacote(um).join() === coisa.join(),
    );
    return avulso && !outro
      ? [{ quantos, coisa, poupa: quantos * centavosDe(avulso) - centavosDe(pacote) }]
      : [];
  });

/** What may be saved on the one pack that some words speak of, and on as many as they count. */
export function poupadosEm(ditas: readonly string[], catalogo: readonly BotCatalogItem[]): number[] {
  const faladas = new Set(ditas.map(noSingular));
  const numeros = ditas.flatMap((uma, i) =>
    /^\d{1,3}$/.test(uma) ? Number(uma) : (numeroEm(ditas, i)?.valor ?? []),
  );
  const [pacote, outro] = pacotesDe(catalogo).filter(
    ({ coisa, quantos }) =>
      coisa.some((uma) => faladas.has(uma)) &&
      (numeros.includes(quantos) || ditas.some((uma) => uma !== 'com' && PACOTE.test(uma))),
  );
  return pacote && !outro ? [1, ...numeros].map((n) => n * pacote.poupa) : [];
}

const ECONOMIZA = /^(?:economi|poup)\w+$/;
/** Between the word and its amount. */
const PERTO = 5;
const POR_OUTRA_COISA = /%|\b(?:pix|vista|promoc\w*|desconto|antes|frete|entrega|cada|por)\b/;

/** "Na caixa você economiza R$ 10,00", where it saves three. */
export function economiaErrada(
  frases: readonly Frase[],
  { dados, pergunta, contas }: Pick<Sabe, 'dados' | 'pergunta' | 'contas'>,
): boolean {
  return frases.some((frase) => {
    const ditas = [...pergunta, ...frase.flatMap(({ palavras }) => palavras)];
    if (!ditas.some((uma) => ECONOMIZA.test(uma)) || POR_OUTRA_COISA.test(ditas.join(' '))) return false;
    const valores = contas.flatMap(({ trecho, lugar, centavos }) => {
      const verbo = trecho.palavras.findIndex((uma) => ECONOMIZA.test(uma));
      const entre = trecho.palavras.slice(Math.min(lugar, verbo), Math.max(lugar, verbo));
      const dele = verbo >= 0 && entre.length <= PERTO && !entre.some((uma) => /^[,;:.]$/.test(uma));
      return centavos !== null && frase.includes(trecho) && dele ? centavos : [];
    });
    if (valores.length !== 1) return false;
    const poupados = poupadosEm(ditas, dados.catalogo);
    return poupados.length > 0 && !valores.some((um) => poupados.includes(um));
  });
}

/** "De R$ 350,00 por R$ 290,00", where nobody has written that it ever cost more. */
export const inventaPrecoAntigo = ({
  contas,
  valoresEscritos,
}: Pick<Sabe, 'contas' | 'valoresEscritos'>): boolean =>
  !contas.some(({ como }) => como === 'porCento' || como === 'soma') &&
  contas.some(
    ({ trecho, lugar, centavos, como }) =>
      centavos !== null &&
      como === null &&
      !valoresEscritos.has(centavos) &&
      /\bde (?:r\$ )?[\d.,]+(?: reais)? por (?:r\$ )?\d/.test(
        trecho.palavras.slice(Math.max(0, lugar - 1), lugar + 6).join(' '),
      ),
  );
