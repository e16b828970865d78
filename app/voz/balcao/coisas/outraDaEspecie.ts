import { LIGAM, parecem, simples } from '../../../lingua/desfechos/medidas.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { TillProduct } from '../../tipos.ts';
import type { NoBalcao } from '../decidir.ts';
import { COMUM, comecamComo, daEspecieDela, noLugarDela } from '../naVenda/apontadas.ts';
import type { LinhaDaVenda } from '../naVenda/venda.ts';
import { comAlgarismos } from './algarismos.ts';
import { ditosDeCada } from './indice.ts';

/** How registers write what people call by its size. */
const TAMANHOS: readonly (readonly [RegExp, RegExp])[] = [
  [/^grand/, /^(?:g|gd|gde|gr)$/],
  [/^medi/, /^(?:m|md|med)$/],
  [/^pequen/, /^(?:p|pq|peq)$/],
];

/** The words, sizes and numbers of a name: "5A" is a 5 as well. */
const partesDe = (nome: string): string[] => {
  const inteiras = comAlgarismos(
    simples(nome)
      .match(/[a-z]+|[\d.,/]*\d[a-z]*/g)
      ?.join(' ') ?? '',
  ).split(' ');
  return inteiras.flatMap((uma) => [uma, ...(/^[\d.,/]+(?=[a-z])/.exec(uma) ?? [])]);
};

function chama(dita: string, parte: string): boolean {
  if (dita === parte || TAMANHOS.some(([fala, escreve]) => fala.test(dita) && escreve.test(parte)))
    return true;
  // "A de trinta", of a line of 0.30 mm.
  if (/^\d/.test(dita)) return parte === `0,${dita}`;
  return (
    /^[a-z]{3}/.test(dita) && /^[a-z]{3}/.test(parte) && !LIGAM.test(classeDe(parte)) && parecem(parte, dita)
  );
}

/** "Um quilo", "a de litro" and "meio quilo" tell sizes too. */
const ditasEm = (palavras: readonly string[]): string[] =>
  comAlgarismos(
    palavras
      .join(' ')
      .replace(/\bmeio (?:quilo|litro)\b/g, '500')
      .replace(/\b(?:uma?|de) (?:quilo|litro|metro)\b/g, '1'),
  )
    .split(' ')
    .filter((uma) => !LIGAM.test(classeDe(uma)) && !/^uma?$/.test(uma));

const quantasEm = (ditas: readonly string[], partes: readonly string[]): number =>
  ditas.filter((dita) => partes.some((parte) => chama(dita, parte))).length;

/** All that a line could have been instead, the most alike first, and what each has in common with it. */
export function comoALinha(
  linha: LinhaDaVenda,
  { prateleira }: NoBalcao,
): { produto: TillProduct; partes: readonly string[]; emComum: readonly string[] }[] {
  const daLinha = new Set(partesDe(linha.nome));
  const especie = daEspecieDela(
    linha,
    abrirProcura(prateleira.aVenda).daEspecie(linha.nome),
    prateleira.aVenda,
  );
  // The search takes "pote" for what wraps something.
  const comoEla = comecamComo(linha, prateleira.aVenda);
  return [...new Set([...especie, ...comoEla])]
    .flatMap(({ id }) => prateleira.porId.get(id) ?? [])
    .map((produto) => {
      const partes = partesDe(produto.nome);
      return { produto, partes, emComum: [...daLinha].filter((uma) => partes.includes(uma)) };
    })
    .sort((a, b) => b.emComum.length - a.emComum.length);
}

/**
 * Which one words mean beside a line of the sale: "preto fosco", "de cinco", "trinta", "da grande" are the one of its kind that
 * is most like it, and only what none of them is called is looked for among all goods. The line itself may be what is meant.
 */
export function chamadaAssim(
  normais: readonly string[],
  linha: LinhaDaVenda,
  balcao: NoBalcao,
): TillProduct | undefined {
  const ditas = ditasEm(normais);
  const especie = comoALinha(linha, balcao);
  const [melhor] = especie
    .map((um) => ({ ...um, ditos: quantasEm(ditas, um.partes) }))
    .sort((a, b) => b.ditos - a.ditos);
  const { aVenda, porId } = balcao.prateleira;
  const [[fora, deFora] = ['', 0]] = [
    ...ditosDeCada(
      ditas.filter((uma) => !COMUM.test(uma)),
      aVenda,
    ),
  ].sort(([, a], [, b]) => b - a);
  if (deFora > (melhor?.ditos ?? 0)) return porId.get(fora);
  if (melhor?.ditos) return melhor.produto;
  const [apontada] = noLugarDela(
    { normais },
    linha,
    especie.map(({ produto }) => produto),
  );
  return apontada;
}

/** The only one that is so much like a line: "o resto da comum", of two kinds of feed for dogs. */
export function aMaisParecida(linha: LinhaDaVenda, balcao: NoBalcao): TillProduct | undefined {
  const [uma, outra] = comoALinha(linha, balcao).filter(({ produto }) => produto.id !== linha.id);
  return uma && uma.emComum.length > (outra?.emComum.length ?? 0) ? uma.produto : undefined;
}

/** The one that is most like a line, of those that are called what it is not: "a do garoto é trinta", "quer quatro queijos". */
export function outraChamada(
  palavras: readonly string[],
  linha: LinhaDaVenda,
  balcao: NoBalcao,
): TillProduct | undefined {
  const ditas = ditasEm(palavras);
  const [melhor] = comoALinha(linha, balcao)
    .filter(({ produto }) => produto.id !== linha.id)
    .map(({ produto, partes, emComum }) => ({
      produto,
      ditos: quantasEm(
        ditas,
        partes.filter((uma) => !emComum.includes(uma)),
      ),
    }))
    .sort((a, b) => b.ditos - a.ditos);
  return melhor?.ditos ? melhor.produto : undefined;
}

/** Whether a number that was said is one of its name: "quatro queijos", or "trinta" of 0.30 mm. */
export const nomeiaONumero = ({ nome }: { nome: string }, numero: number): boolean =>
  partesDe(nome).some((parte) => chama(String(numero).replace('.', ','), parte));

/** Whether a sentence says of a line what it is. */
export const ehChamada = (palavras: readonly string[], { nome }: LinhaDaVenda): boolean =>
  quantasEm(ditasEm(palavras), partesDe(nome)) > 0;
