import type { Coisa } from '../../lingua/leitura.ts';
import { lerSuperlativo } from '../procura/superlativo.ts';
import type { AddOffer, ProdutoPedido } from '../tipos.ts';

const LUGARES: readonly (readonly [RegExp, number])[] = [
  [/^(?:primeir[oa]|de cima)\b/, 0],
  [/^segund[oa]\b/, 1],
  [/^terceir[oa]\b/, 2],
  [/^(?:ultim[oa]|de baixo)\b/, -1],
];
const TODAS = /^(?:tod[oa]s|amb[oa]s|tudo)(?: (?:el[ea]s|isso|mesmo|[oa]s (?:dois|duas|tres|quatro)|\d))*$/;
const QUALQUER = /\b(?:tanto f[ae]z|qualquer|que tiver|que sabe|voce escolhe)\b/;

/** "De qualquer marca", "tanto faz"; undefined where nothing of the kind is said. */
export const qualquerUm = <T>(termo: string, opcoes: readonly T[]): T | undefined =>
  QUALQUER.test(termo) ? opcoes[0] : undefined;

/** "A segunda", of these. */
export const pelaOrdem = <T>(termo: string, quais: readonly T[]): T | undefined => {
  const [, lugar] = LUGARES.find(([forma]) => forma.test(termo)) ?? [];
  return lugar === undefined ? undefined : quais.at(lugar);
};
export const dizAOrdem = (termo: string): boolean => LUGARES.some(([forma]) => forma.test(termo));

/** An answer that picks by number, place, price or size, or takes them all; null for one that names something. */
export function escolher(
  { termo, quantia }: Coisa,
  /** With how many of each she has asked about. */
  opcoes: readonly (AddOffer & { quantidade?: number })[],
): ProdutoPedido[] | null {
  const cada = (quais: typeof opcoes, quantidade?: number) =>
    quais.map((um) => ({ ...um, quantidade: quantidade ?? um.quantidade ?? 1 }));
  const so = (lugar: number) => {
    const qual = opcoes.at(lugar);
    return qual ? cada([qual]) : null;
  };
  const [unica, outra] = opcoes;
  if (termo === '' && unica && !outra) return cada([unica], quantia?.valor);
  // "Metade de cada" is said of two.
  if (quantia?.deCada) return quantia.metade && opcoes.length !== 2 ? null : cada(opcoes, quantia.valor);
  if ((quantia?.todas && termo === '') || TODAS.test(termo)) return cada(opcoes);

  const [, numero] = /^(?:numero |opcao )?(\d{1,2})$/.exec(termo) ?? [];
  const contada = termo === '' && quantia?.contada && quantia.medida === 'unidades' ? quantia.valor : 0;
  const numeroDito = Number(numero ?? contada);
  if (numeroDito > 0 && numeroDito <= opcoes.length) return so(numeroDito - 1);
  // "A 5", of a colour 3 and a colour 5.
  const [chamada, outraDelas] = numeroDito
    ? opcoes.filter(({ nome }) => nome.split(/[^\w]+/).includes(String(numeroDito)))
    : [];
  if (chamada && !outraDelas) return cada([chamada]);
  if (termo === '') return quantia?.lugar ? so(quantia.lugar > 0 ? quantia.lugar - 1 : -1) : null;

  const daOrdem = pelaOrdem(termo, opcoes);
  if (daOrdem || dizAOrdem(termo)) return daOrdem ? cada([daOrdem]) : null;
  const superlativo = lerSuperlativo(termo);
  const naPonta = superlativo?.resto === '' ? superlativo.de(opcoes) : [];
  if (naPonta.length === 1) return cada(naPonta);
  const qualquer = superlativo ? undefined : qualquerUm(termo, opcoes);
  return qualquer ? cada([qualquer]) : null;
}
