import {
  conta,
  type Frase,
  type Medidas,
  maior,
  menor,
  palavrasDoNome,
  parecem,
  simples,
} from '../../../lingua/desfechos/medidas.ts';
import { medidaQueSepara } from '../../../lingua/medidas.ts';
import type { TillProduct } from '../../tipos.ts';
import type { NoBalcao } from '../decidir.ts';
import { GRANDE, PEQUENO } from '../naVenda/apontadas.ts';
import type { Ordem } from '../ordem.ts';
import { ditosNaFrase } from './indice.ts';

/** Goods that are called alike, of which people mean one and do not say so: "um leite" is whole milk. */
export interface Rivais {
  /** Those whose names begin with a word that was said. */
  deCabeca: ReadonlySet<string>;
  /** Those that hold as many of the words that were said, itself among them. */
  de(id: string): readonly TillProduct[];
}

export function acharRivais(frase: Frase, { prateleira }: NoBalcao): Rivais {
  const deCada = ditosNaFrase(frase, prateleira.aVenda);
  const ditos = [...deCada.keys()].flatMap((id) => prateleira.porId.get(id) ?? []);
  const comeca = ({ nome }: TillProduct) => {
    const [cabeca = ''] = palavrasDoNome(nome);
    return frase.pesadas.some((dita) => parecem(cabeca, dita));
  };
  return {
    deCabeca: new Set(ditos.filter(comeca).map(({ id }) => id)),
    de: (id) => {
      const seus = deCada.get(id) ?? 0;
      return seus === 0 ? [] : ditos.filter((um) => (deCada.get(um.id) ?? 0) >= seus);
    },
  };
}

/** Whether it is the one that such goods are sold as. */
export function entreRivais({ acoes, pergunta }: Ordem, { deCabeca, de }: Rivais): Medidas {
  const entram = acoes.flatMap((acao) => (acao.tipo === 'colocar' ? acao.produto : []));
  const semCabeca = conta(entram, ({ id }) => !deCabeca.has(id));
  const parteDoEstoque = ({ id, estoque }: TillProduct) =>
    Math.max(0, estoque) / Math.max(1, ...de(id).map((um) => um.estoque));
  const chamadosAssim = (quais: readonly { id: string }[]) => conta(quais, ({ id }) => deCabeca.has(id));
  const duvidas = pergunta?.tipo === 'qual' ? pergunta.duvidas : [];
  return {
    semCabeca,
    // "Uma torneira" is no adapter for one: where only one thing is called so, nobody asks which.
    rivaisDeCabeca: maior(entram.map(({ id }) => chamadosAssim(de(id)))),
    opcoesDeCabeca: maior(
      duvidas.map(({ opcoes }) => chamadosAssim(opcoes.map(({ produto }) => ({ id: produto })))),
    ),
    cabecaDeOutro: Number(semCabeca > 0 && [...deCabeca].some((id) => entram.every((um) => um.id !== id))),
    rivais: maior(entram.map(({ id }) => de(id).length)),
    parteDoEstoque: menor(entram.map(parteDoEstoque)),
  };
}

/** Said of small things, and of all that one is fond of. */
const DIMINUTIVO = /^\w{3,}(?:inh[oa]s?|zim|im)$/;

/** Where it stands among its kind, from -1, the smallest, to 1; 0 where no measure tells them apart. */
function lugarNoTamanho({ id }: TillProduct, grupo: readonly TillProduct[]): number {
  const lugar = grupo.findIndex((um) => um.id === id);
  const valores = lugar < 0 || grupo.length < 2 ? null : medidaQueSepara(grupo.map(({ nome }) => nome));
  const [menos, mais] = [Math.min(...(valores ?? [0])), Math.max(...(valores ?? [0]))];
  return valores && mais > menos ? (2 * ((valores[lugar] ?? 0) - menos)) / (mais - menos) - 1 : 0;
}

const COMPARAM = 12;

/** "Um ossão", "o pacote pequeno", "a baciinha": whether what is sold is as big as it was said to be. */
export function doTamanhoDito(
  { acoes }: Ordem,
  qual: Ordem | undefined,
  { normais }: Frase,
  { de }: Rivais,
  { prateleira }: NoBalcao,
): Medidas {
  const [grandes, pequenos, diminutivos] = [GRANDE, PEQUENO, DIMINUTIVO].map((forma) =>
    conta(normais, (uma) => forma.test(uma)),
  );
  const opcoes = qual?.pergunta?.tipo === 'qual' ? qual.pergunta.duvidas.map(({ opcoes }) => opcoes) : [];
  const lugares = acoes.flatMap((acao) => {
    if (acao.tipo !== 'colocar') return [];
    const dela = opcoes.find((umas) => umas.some(({ produto }) => produto === acao.produto.id));
    const grupo = dela?.flatMap(({ produto }) => prateleira.porId.get(produto) ?? []) ?? de(acao.produto.id);
    return lugarNoTamanho(acao.produto, grupo.slice(0, COMPARAM));
  });
  const soma = lugares.reduce((ate, lugar) => ate + lugar, 0);
  return {
    tamanhoEntreIguais: soma,
    grandeDito: soma * ((grandes ?? 0) - (pequenos ?? 0)),
    diminutivoDito: soma * (diminutivos ?? 0),
  };
}

/** What its name says and nobody did, where others are called alike: "óleo, soja" is what people mean, and "coco" is not. */
export const caladas = ({ acoes }: Ordem, { normais }: Frase, { de }: Rivais): string[] =>
  acoes.flatMap((acao) => {
    if (acao.tipo !== 'colocar' || de(acao.produto.id).length < 2) return [];
    const [cabeca = '', ...outras] = simples(acao.produto.nome).match(/[a-z]{2,}/g) ?? [];
    return outras
      .filter((uma) => !normais.some((dita) => parecem(uma, dita)))
      .flatMap((uma) => [`cala ${uma}`, `cala ${cabeca} ${uma}`]);
  });
