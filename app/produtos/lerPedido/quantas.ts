import { semAcentos } from '../../lingua/frases.ts';
import type { Quantia } from '../../lingua/quantia.ts';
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
  /** She wants less than that, and no cart holds a part: the shop has to weigh it. */
  pesar?: true;
}

/** Null where only a person can tell: half a kilo, "5 reais de pão". */
export function contar(quantia: Quantia | null, achados: readonly BotCatalogItem[]): Contados | null {
  if (!quantia) return { achados, quantidade: 1, ...(achados.every(porQuilo) && { aGranel: true }) };
  const { valor, medida } = quantia;
  if (medida === 'reais') return peloDinheiro(valor, achados);
  if (valor <= 0) return null;
  if (medida === 'unidades') return Number.isInteger(valor) ? contarPecas(quantia, achados) : null;
  const grandeza = GRANDEZA[medida];
  const soltos = achados.filter(medida === 'quilos' ? porQuilo : porMetro);
  const emRolos = achados.filter((um) => !soltos.includes(um));
  const conteudo = ({ nome }: BotCatalogItem) => {
    const medido = medidaDe(nome, grandeza);
    return medida === 'metros' && medido < MENOR_ROLO ? 0 : medido;
  };
  const embalados = emPacotes(valor * 1000, emRolos, conteudo, [1000]);
  if (embalados && !embalados.palpite) return embalados;
  const inteiro = Number.isInteger(valor);
  if (soltos.length > 0)
    return { achados: soltos, quantidade: Math.ceil(valor), ...(!inteiro && { pesar: true }) };
  // Many a butcher's names say nothing of kilos.
  return embalados ?? (inteiro ? { achados, quantidade: valor, palpite: true } : null);
}

/** "5 reais de pão", of what is sold by the piece: as many as that buys. */
function peloDinheiro(reais: number, [um, outro]: readonly BotCatalogItem[]): Contados | null {
  const quantidade = um && !outro && um.preco > 0 && !porQuilo(um) ? Math.floor(reais / um.preco) : 0;
  return um && quantidade >= VARIOS ? { achados: [um], quantidade } : null;
}
/** Fewer, and it was said of something else, or of its price. */
const VARIOS = 3;

const GRANDEZA = { quilos: 'g', litros: 'v', metros: 'm' } as const;
/** In millimetres: what is shorter is no roll, but how thick a thing is. */
const MENOR_ROLO = 1000;

/**
 * What one package of it holds, in grams, millilitres, millimetres or pieces; 0 where the name does not say. Of "FIO
 * 2,5MM 100M" the longer one.
 */
const medidaDe = (nome: string, grandeza: string): number =>
  Math.max(
    0,
    ...lerNome(nome).map(({ palavra }) => {
      const lida = lerMedida(palavra);
      return lida?.grandeza === grandeza ? lida.valor : 0;
    }),
  );

/** "PREGO 17X27 KG" weighs no 27 kilos. */
const DE_QUANTO = /\d+ ?x ?\d+(?= kg\b)/i;

export const porQuilo = ({ nome }: BotCatalogItem): boolean =>
  /\b(?:kg|quilo)\b/i.test(nome) && medidaDe(nome.replace(DE_QUANTO, ''), 'g') === 0;

const porMetro = ({ nome }: BotCatalogItem): boolean => /(?<!\d ?)\b(?:metros?|mts?|m3|m2)\b/i.test(nome);

export function pecasEm({ nome }: Pick<BotCatalogItem, 'nome'>): number {
  if (/\b(?:cento|cto)\b/i.test(nome)) return /(?:\bmeio|1\/2) (?:cento|cto)\b/i.test(nome) ? 50 : 100;
  if (/\bmilheiro\b/i.test(nome)) return 1000;
  return /\b(?:d[uú]zia|dz)\b/i.test(nome) ? 12 : medidaDe(nome, 'u');
}

/** People count these singly, whatever box they come in. */
const CONTADOS_UM_A_UM = /^ovos?\b|\bd[uú]zia\b|\bdz\b|\b(?:cento|cto)\b|\bmilheiro\b/i;

const EM_DUZIAS = /\b(?:d[uú]zia|dz)\b/i;

/** Nobody buys one of them. */
const EM_PARES =
  /\b(?:par|meias?|luvas?|t[eê]nis|chinelos?|sapatos?|sapatilhas?|sand[aá]lias?|botas?|botinas?|brincos?|cadar[cç]os?)\b/i;

function contarPecas({ valor, duzias, pares }: Quantia, achados: readonly BotCatalogItem[]): Contados | null {
  if (pares > 0 && achados.every(({ nome }) => EM_PARES.test(nome))) return { achados, quantidade: pares };
  // "Duas dúzias de laranja", of what is called so.
  const emDuzias =
    duzias >= 1 && valor === duzias * 12
      ? achados.filter((um) => EM_DUZIAS.test(um.nome) || pecasEm(um) === 12)
      : [];
  if (emDuzias.length > 0) return { achados: emDuzias, quantidade: duzias };
  // "200 de mussarela" are grams.
  const pesados = valor >= 50 ? achados.filter(({ nome }) => medidaDe(nome, 'g') === valor) : [];
  if (pesados.length > 0) return { achados: pesados, quantidade: 1 };
  const emGramas = valor >= 100 && achados.every((um) => medidaDe(um.nome, 'g') >= 50);
  const emPesos = emGramas ? emPacotes(valor, achados, ({ nome }) => medidaDe(nome, 'g'), [100]) : null;
  if (emPesos) return emPesos;
  // "2 uvas" are two kilos, and "2 cebolas" may be two.
  if (achados.every((um) => porQuilo(um) && MIUDO.test(semAcentos(um.nome))) && valor <= VARIOS)
    return { achados, quantidade: valor };
  if (achados.every(porQuilo)) return valor < 50 ? { achados, quantidade: valor, aGranel: true } : null;
  // A dozen oranges is no dozen of bags.
  if (duzias > 0 && achados.every(({ nome }) => medidaDe(nome, 'g') >= 1000))
    return { achados, quantidade: 1, palpite: true };
  const avulsos = achados.filter((um) => pecasEm(um) <= 1);
  if (avulsos.length > 0) return { achados: duzias > 0 ? avulsos : achados, quantidade: valor };
  const umAUm = duzias > 0 || achados.every(({ nome }) => CONTADOS_UM_A_UM.test(nome));
  // Two are two boxes, and "10 nuggets" one portion of ten.
  const emCaixas = valor > 3 ? emPacotes(valor, achados, pecasEm, [12, 100, 1000]) : null;
  if (emCaixas && (umAUm || (emCaixas.quantidade === 1 && !emCaixas.palpite))) return emCaixas;
  // "16 hot rolls", which come in eights, are hardly sixteen portions.
  const emPorcoes = emCaixas?.quantidade && emCaixas.achados.every((um) => sobraPouco(valor / pecasEm(um)));
  return emPorcoes ? { ...emCaixas, palpite: true } : { achados, quantidade: valor };
}

/** Nobody buys one of them. */
const MIUDO =
  /^(?:uva|jabuticaba|acerola|amora|cereja|feijao|arroz|lentilha|ervilha|farinha|polvilho|camarao|vagem|quiabo|carne moida)\b/;

/** "1 kg" is one package of that weight, two of half of it, and perhaps one of a little more. */
function emPacotes(
  quanto: number,
  achados: readonly BotCatalogItem[],
  conteudo: (produto: BotCatalogItem) => number,
  /** In which things are asked for anyway: a litre, a kilo, a dozen, a hundred. */
  usuais: readonly number[],
): Contados | null {
  const cheios = achados.filter((um) => conteudo(um) > 0);
  if (cheios.length === 0) return null;
  const com = (quantos: number) => cheios.filter((um) => conteudo(um) === quantos);
  const exatos = cheios.filter((um) => Math.abs(conteudo(um) - quanto) <= quanto * 0.1);
  if (exatos.length > 0) return { achados: exatos, quantidade: 1 };
  const justos = cheios.map(conteudo).filter((um) => um < quanto && sobraPouco(quanto / um));
  const maior = Math.max(0, ...justos);
  if (maior === 0) {
    const menor = Math.min(...cheios.map(conteudo));
    return { achados: com(menor), quantidade: Math.ceil(quanto / menor), palpite: true };
  }
  const quantidade = Math.round(quanto / maior);
  // "6 litros de leite" are six, and nobody wants ten heads for "1 kg de alho" unasked.
  const certo = quantidade <= 3 || usuais.includes(maior);
  return { achados: com(maior), quantidade, ...(!certo && { palpite: true }) };
}

const sobraPouco = (vezes: number): boolean => Math.abs(vezes - Math.round(vezes)) < 0.01;
