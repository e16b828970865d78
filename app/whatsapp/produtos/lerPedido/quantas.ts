import type { Quantia } from '../../../lingua/quantia.ts';
import { lerMedida, lerNome } from '../procura/nome.ts';
import type { BotCatalogItem } from '../tipos.ts';

/** How many of which products a count means. */
export interface Contados {
  achados: readonly BotCatalogItem[];
  quantidade: number;
  /** Counted by the piece, where the shop sells by the kilo. */
  aGranel?: true;
  /** The shop's packages do not come out even: she is asked. */
  palpite?: true;
}

const GRANDEZA = { quilos: 'g', litros: 'v', metros: 'm' } as const;

const porQuilo = ({ nome }: BotCatalogItem): boolean =>
  /\bkg\b|\bquilo\b/i.test(nome) && medidaDe(nome, 'g') === 0;

/** What one package of it holds, in grams, millilitres, millimetres or pieces; 0 where the name does not say. */
const medidaDe = (nome: string, grandeza: string): number =>
  lerNome(nome)
    .map(({ palavra }) => lerMedida(palavra))
    .find((uma) => uma?.grandeza === grandeza)?.valor ?? 0;

/** Null where only a person can tell: half a kilo, "5 reais de pão". */
export function contar(quantia: Quantia | null, achados: readonly BotCatalogItem[]): Contados | null {
  if (!quantia) return { achados, quantidade: 1, ...(achados.every(porQuilo) && { aGranel: true }) };
  const { valor, medida } = quantia;
  if (medida === 'reais' || valor <= 0) return null;
  if (medida !== 'unidades') {
    const soltos = achados.filter(medida === 'quilos' ? porQuilo : ({ nome }) => /\bmetro\b/i.test(nome));
    const embalados = emPacotes(valor * 1000, achados, ({ nome }) => medidaDe(nome, GRANDEZA[medida]));
    if (embalados && !embalados.palpite) return embalados;
    if (soltos.length > 0) return Number.isInteger(valor) ? { achados: soltos, quantidade: valor } : null;
    return (
      embalados ?? (medida === 'quilos' || !Number.isInteger(valor) ? null : { achados, quantidade: valor })
    );
  }
  if (!Number.isInteger(valor)) return null;
  if (achados.every(porQuilo)) return quantia.duzias ? null : { achados, quantidade: valor, aGranel: true };
  // "10 nuggets" are one portion of ten.
  const justas = achados.filter(({ nome }) => valor > 3 && medidaDe(nome, 'u') === valor);
  if (justas.length > 0 && justas.length === achados.length) return { achados, quantidade: 1 };
  // Eggs are counted singly, and sold in boxes.
  const emCaixas = achados.filter(({ nome }) => quantia.duzias > 0 || /^ovos?\b/i.test(nome));
  const caixas =
    valor > 3 &&
    emPacotes(valor, emCaixas, ({ nome }) => (/\bd[uú]zia\b/i.test(nome) ? 12 : medidaDe(nome, 'u')));
  const avulsos = achados.filter(({ nome }) => medidaDe(nome, 'u') <= 1 && !/\bd[uú]zia\b/i.test(nome));
  return (
    (avulsos.length === 0 && caixas) || {
      achados: quantia.duzias && avulsos.length > 0 ? avulsos : achados,
      quantidade: valor,
    }
  );
}

/** "1 kg" is one package of that weight, two of half of it, and perhaps one of a little more. */
function emPacotes(
  quanto: number,
  achados: readonly BotCatalogItem[],
  conteudo: (produto: BotCatalogItem) => number,
): Contados | null {
  const cheios = achados.filter((um) => conteudo(um) > 0);
  const exatos = cheios.filter((um) => Math.abs(conteudo(um) - quanto) <= quanto * 0.1);
  if (exatos.length > 0) return { achados: exatos, quantidade: 1 };
  const maior = Math.max(
    0,
    ...cheios
      .map(conteudo)
      .filter((um) => Math.abs(quanto / um - Math.round(quanto / um)) < 0.01 && quanto > um),
  );
  const quantos = Math.round(quanto / maior);
  // "6 litros de leite" are six, and nobody wants ten heads for "1 kg de alho" unasked.
  const inteiro = maior === 1000 || maior === 12 || quantos <= 3;
  if (maior > 0)
    return {
      achados: cheios.filter((um) => conteudo(um) === maior),
      quantidade: quantos,
      ...(!inteiro && { palpite: true }),
    };
  const menor = Math.min(...cheios.map(conteudo));
  if (cheios.length === 0) return null;
  return {
    achados: cheios.filter((um) => conteudo(um) === menor),
    quantidade: Math.ceil(quanto / menor),
    palpite: true,
  };
}
