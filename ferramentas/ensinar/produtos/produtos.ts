import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { escreverModelo } from '../../../app/lingua/marcador/modelo.ts';
import {
  comLiga,
  type Dicionario,
  type DicionarioEscrito,
  lerDicionario,
} from '../../../app/produtos/procura/dicionario.ts';
import { lerEscrita } from '../../../app/produtos/procura/escrita.ts';
import { type Aprendido, type Comparado, comparar, type Juizo } from '../../../app/produtos/procura/juizo.ts';
import { type Medido, medirTermo } from '../../../app/produtos/procura/medidas.ts';
import { deUmaVez } from '../../../app/produtos/procura/passos.ts';
import { lerRegistro, type Registro } from '../../../app/produtos/procura/registro.ts';
import { type Ajustes, aprenderArvores } from '../arvores.ts';
import { arquivosDe, EXEMPLOS, RAIZ } from '../assunto.ts';
import { sorteio } from '../sorteio.ts';
import { type Dito, type Loja, lerLojas } from './exemplos.ts';
import { aprenderPesos, type Licao } from './pesos.ts';

export const PRODUTOS = 'produtos';

interface ExemplosDeProdutos {
  lojas: readonly Loja[];
  dicionario: DicionarioEscrito;
  erros: readonly string[];
}

const ehDicionario = (arquivo: string): boolean => basename(arquivo).startsWith('dicionario');

export function lerExemplosDeProdutos(arquivos = arquivosDe(join(EXEMPLOS, PRODUTOS))): ExemplosDeProdutos {
  const erros: string[] = [];
  const lojas = arquivos.filter((um) => !ehDicionario(um)).flatMap((um) => lerLojas(um, erros));
  const linhas = arquivos
    .filter(ehDicionario)
    .flatMap((um) => readFileSync(um, 'utf8').split('\n'))
    .map((linha) => linha.trim())
    .filter((linha) => linha !== '' && !linha.startsWith('#'));
  return {
    lojas,
    erros,
    dicionario: {
      nomes: linhas.filter((linha) => !/[>~]/.test(linha)).map(simplificar),
      tipos: linhas.filter((linha) => linha.includes('>')).map(simplificar),
      curtas: linhas
        .filter((linha) => linha.includes('~'))
        .flatMap(semPerdidas)
        .map(simplificar),
    },
  };
}

/** "C LEITE" and "UVA S/S" would leave "leite" and "uva" alone, which are short for nothing. */
function semPerdidas(linha: string): string[] {
  const [curtas = '', inteiras = ''] = linha.split('~');
  const ficam = curtas.split(',').filter((curta) => {
    const [uma, outra] = lerEscrita(curta);
    return uma && (outra || uma.medida || uma.liga === 'sem' || /^[\p{L}\d]+$/u.test(curta.trim()));
  });
  return ficam.length > 0 ? [`${ficam.join(',')}~${inteiras}`] : [];
}

/** Each name of a line in the words that a search compares. */
const simplificar = (linha: string): string =>
  linha.replace(
    /[^=>~,]+/g,
    (nome) => `${lerEscrita(nome).map(comLiga).join(' ')}${nome.includes('?') ? '?' : ''}`,
  );

const abrirRegistro = (loja: Loja, dicionario: Dicionario): Registro =>
  deUmaVez(lerRegistro(loja.produtos, dicionario));

/** One thing that somebody said in a shop, with all products that it may mean. */
interface Respondido {
  loja: string;
  dito: Dito;
  medidos: Medido[];
  /** Of these products nobody told whether they are meant: they only stand beside the others. */
  desde: number;
  peso: number;
}

function responder(
  loja: Loja,
  ditos: readonly Dito[],
  registro: Registro,
  dicionario: Dicionario,
): Respondido[] {
  return ditos.map((dito) => ({
    loja: loja.nome,
    dito,
    medidos: medirTermo(dito.termo, registro, dicionario, dito.entre ? new Set(dito.entre) : undefined)
      .medidos,
    desde: loja.produtos.length,
    peso: 1,
  }));
}

/** "Molho de tomate" is no extract any more where there is sauce. */
function servem({ dito, medidos }: Respondido): boolean {
  const cobre = (estes: readonly Medido[]) => Math.max(0, ...estes.map(({ medidas }) => medidas.cobre ?? 0));
  const seus = medidos.filter(({ lugar }) => dito.quais.has(lugar));
  return seus.length === 0 || cobre(seus) > cobre(medidos) - 0.06;
}

const OUTRAS = 2;
const ENTRE_OUTRAS = 0.5;
const PESO_ENTRE_OUTRAS = 0.4;

/**
 * The marked shops are small. What is said in one is said once more where the goods of the shops most like it stand on the
 * same shelves, so that a supermarket's seven kinds of rice are all rice.
 */
function comOutrasLojas(lojas: readonly Loja[], dicionario: Dicionario): Respondido[][] {
  const especies = lojas.map(
    ({ produtos }) =>
      new Set(
        produtos.map(({ nome }) => dicionario.porInteiro(lerEscrita(nome))[0]?.[0]?.palavras[0] ?? nome),
      ),
  );
  return lojas.map((loja, i) => {
    const sortear = sorteio(i + 1);
    const comuns = (outra: number) =>
      [...(especies[outra] ?? [])].filter((uma) => especies[i]?.has(uma)).length;
    const outras = [...lojas.keys()]
      .filter((outra) => outra !== i)
      .sort((a, b) => comuns(b) - comuns(a))
      .slice(0, OUTRAS);
    const produtos = [...loja.produtos, ...outras.flatMap((outra) => lojas[outra]?.produtos ?? [])];
    const ditos = loja.ditos.filter(({ entre }) => !entre && sortear() < ENTRE_OUTRAS);
    return responder(loja, ditos, abrirRegistro({ ...loja, produtos }, dicionario), dicionario)
      .filter(servem)
      .map((um) => ({ ...um, peso: PESO_ENTRE_OUTRAS }));
  });
}

/**
 * Whoever is asked "which of these?" may speak of something else: what people call other goods is no answer. Each is said
 * among those that begin with one word, and to a single thing.
 */
function deOutraCoisa({ nome, ditos }: Loja, { produtos }: Registro): Dito[] {
  // Where nobody answers, nothing tells what an answer is.
  if (!ditos.some(({ entre }) => entre)) return [];
  const sortear = sorteio(nome.length);
  const grupos = [...Map.groupBy(produtos.keys(), (lugar) => produtos[lugar]?.nome[0]?.inteira).values()];
  const um = <T>(todos: readonly T[]): T | undefined => todos[Math.floor(sortear() * todos.length)];
  return ditos
    .filter(({ entre, quais }) => !entre && quais.size > 0)
    .flatMap((dito) => {
      const seus = grupos.find((grupo) => grupo.some((lugar) => dito.quais.has(lugar))) ?? [];
      const grupo = um(sortear() < 0.3 ? [seus] : grupos) ?? [];
      const so = um([...produtos.keys()]) ?? 0;
      return [grupo, [so]].map((entre) => ({
        ...dito,
        entre,
        quais: new Set(entre.filter((lugar) => dito.quais.has(lugar))),
      }));
    });
}

/** What an attendant would ask about is half meant: neither sold unasked nor left out. */
const comoQuer = ({ quais, palpite }: Dito, lugar: number, peso: number): { sim: boolean; peso: number }[] =>
  palpite && quais.has(lugar)
    ? [
        { sim: true, peso: peso / 2 },
        { sim: false, peso: peso / 2 },
      ]
    : [{ sim: quais.has(lugar), peso }];

const licoesDe = (respondidos: readonly Respondido[]): Licao[] =>
  respondidos.flatMap(({ loja, dito, medidos, desde, peso }) =>
    medidos.flatMap((medido) =>
      dito.entre || medido.lugar >= desde
        ? []
        : comoQuer(dito, medido.lugar, peso).map((quer) => ({ ...medido, loja, ...quer })),
    ),
  );

/** What is learnt from some shops judges others, so that nothing counts on knowing the answer. */
const PARTES = 4;

const ENTRE_POUCOS = { arvores: 150, folhas: 12, passo: 0.08, poucos: 10 };
const AJUSTES = { arvores: 400, folhas: 14, passo: 0.035, poucos: 12 };

/** What was said in each shop, with the measures of all that it may mean. */
export function medirLojas(lojas: readonly Loja[], dicionario: DicionarioEscrito): Respondido[][] {
  const aberto = deUmaVez(lerDicionario(dicionario));
  const entreOutras = comOutrasLojas(lojas, aberto);
  return lojas.map((loja, i) => {
    const registro = abrirRegistro(loja, aberto);
    const ditos = [...loja.ditos, ...deOutraCoisa(loja, registro)];
    return [...responder(loja, ditos, registro, aberto), ...(entreOutras[i] ?? [])];
  });
}

export function aprenderProdutos(
  respondidos: readonly (readonly Respondido[])[],
  dicionario: DicionarioEscrito,
  de: string,
): Aprendido {
  const daParte = (parte: number, dela: boolean) =>
    respondidos.flatMap((uma, i) => ((i % PARTES === parte) === dela ? uma : []));
  const comparados = Array.from({ length: PARTES }, (_, parte) => {
    const pesos = aprenderPesos(licoesDe(daParte(parte, false)));
    return daParte(parte, true).flatMap(({ dito, medidos, desde, peso }) =>
      comparar(medidos, pesos).flatMap((medidas, i) => {
        const lugar = medidos[i]?.lugar ?? desde;
        return lugar >= desde
          ? []
          : comoQuer(dito, lugar, peso).map((quer) => ({ medidas, entre: dito.entre !== null, ...quer }));
      }),
    );
  }).flat();
  const { tracos, base, medidas } = aprenderPesos(licoesDe(respondidos.flat()));
  return {
    de,
    dicionario,
    pesos: escreverModelo(de, ['sim'], [], tracos),
    base,
    medidas,
    juizo: aprenderJuizo(
      comparados.filter(({ entre }) => !entre),
      AJUSTES,
    ),
    entre: aprenderJuizo(
      comparados.filter(({ entre }) => entre),
      ENTRE_POUCOS,
    ),
  };
}

function aprenderJuizo(
  comparados: readonly { medidas: Comparado; sim: boolean; peso: number }[],
  ajustes: Ajustes,
): Juizo {
  const medidas = Object.keys(comparados[0]?.medidas ?? {});
  return {
    medidas,
    ...aprenderArvores(
      {
        colunas: medidas.map((qual) => Float64Array.from(comparados, (um) => um.medidas[qual] ?? 0)),
        sim: Uint8Array.from(comparados, ({ sim }) => Number(sim)),
        peso: Float64Array.from(comparados, ({ peso }) => peso),
        entre: null,
      },
      ajustes,
    ),
  };
}

/** Changes with the examples, and with what a search looks at. */
export function origemDosProdutos(): string {
  const resumo = createHash('sha256');
  const fontes = [
    ...arquivosDe(join(EXEMPLOS, PRODUTOS)),
    ...LEEM.map((nome) => join(RAIZ, 'app', 'produtos', 'procura', nome)),
    ...arquivosDe(import.meta.dirname),
    join(import.meta.dirname, '..', 'arvores.ts'),
  ];
  for (const arquivo of fontes) resumo.update(readFileSync(arquivo, 'utf8').replaceAll('\r\n', '\n'));
  return resumo.digest('hex').slice(0, 16);
}

/** What reads, measures and compares; all else of the search only uses what was learnt. */
const LEEM = [
  'escrita.ts',
  'plural.ts',
  'parecidas.ts',
  'dicionario.ts',
  'registro.ts',
  'medidas.ts',
  join('palavras', 'seExcluem.ts'),
  'juizo.ts',
];
