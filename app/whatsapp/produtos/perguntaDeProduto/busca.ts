import { conjunto } from '../../frases.ts';
import type { Achado, CatalogMatch, Procuravel } from '../tipos.ts';
import { pelaEmbalagem } from './embalagem.ts';
import { abrirLista, type ListaAberta } from './indice.ts';
import { palavras, palavrasParaProcurar } from './palavras.ts';
import {
  casa,
  casaAbreviada,
  casaComErro,
  casaInteira,
  casaNaOutraGrafia,
  casaNoOutroGenero,
  type Regra,
} from './semelhanca.ts';

interface OpcoesDaBusca<T> {
  /** Only records that serve are looked at. */
  serve?: (registro: T) => boolean;
  aberto?: ListaAberta;
  /** For what is sold as soon as it is said: "sal" is surely salt, and only perhaps the salami. */
  aoPeDaLetra?: boolean;
}

/**
 * The one way from words to products: what the robot says is there, an order finds too. To be opened once for all that
 * a message asks: it keeps its answers, and customers repeat themselves.
 */
export function abrirBusca<T extends Procuravel>(
  lista: readonly T[],
  { serve = () => true, aberto = abrirLista(lista), aoPeDaLetra = false }: OpcoesDaBusca<T> = {},
): (termo: string) => CatalogMatch<T>[] {
  const { comTodas, comAlguma } = aberto;
  const respondidas = new Map<string, CatalogMatch<T>[]>();

  const acertos = (lugares: readonly number[], comoAchou: (lugar: number) => Partial<Achado>) => {
    const achados: CatalogMatch<T>[] = [];
    for (const lugar of lugares) {
      const registro = lista[lugar];
      if (registro && serve(registro)) achados.push({ ...registro, ...PELO_NOME, ...comoAchou(lugar) });
    }
    return achados;
  };

  function porNomeOuApelido(palavras: readonly string[], regra: Regra = casa): CatalogMatch<T>[] {
    const lugares = comTodas(palavras, regra, 'nome', 'apelidos');
    if (lugares.length === 0) return [];
    const peloNome = new Set(comTodas(palavras, regra, 'nome'));
    return acertos(lugares, (lugar) => ({ pelo_apelido: !peloNome.has(lugar) }));
  }

  /** A shop may write one brand in two ways; both are meant. */
  function nasDuasGrafias(palavras: readonly string[]): CatalogMatch<T>[] {
    const escritos = porNomeOuApelido(palavras);
    if (palavras.every((palavra) => palavra.length < 8)) return escritos;
    const ja = new Set(escritos.map(({ id, nome }) => id || nome));
    const outros = porNomeOuApelido(palavras, casaNaOutraGrafia);
    return [...escritos, ...outros.filter(({ id, nome }) => !ja.has(id || nome))];
  }

  /** "Energetico", where the names only say Red Bull and Monster. */
  function pelaPrateleira(palavras: readonly string[]): CatalogMatch<T>[] {
    const naPrateleira = comAlguma(palavras, casa, 'categoria');
    const lugares = comTodas(palavras, casa, 'nome', 'apelidos', 'categoria');
    return acertos(
      lugares.filter((lugar) => naPrateleira.has(lugar)),
      () => ({ pela_categoria: true }),
    );
  }

  const comErros = (palavras: readonly string[]): CatalogMatch<T>[] =>
    acertos(comTodas(palavras, casaComErro, 'nome', 'apelidos'), () => ({ por_aproximacao: true }));

  function inteirosOuPalpites(palavras: readonly string[]): CatalogMatch<T>[] {
    const palpites = (achados: readonly CatalogMatch<T>[]) =>
      achados.map((achado) => ({ ...achado, por_aproximacao: true }));
    const inteiros = porNomeOuApelido(palavras, casaInteira);
    if (inteiros.some((achado) => nomeia(palavras, achado))) return inteiros;
    const noOutroGenero = porNomeOuApelido(palavras, casaNoOutroGenero);
    if (noOutroGenero.some((achado) => nomeia(palavras, achado))) return noOutroGenero;
    const abreviados = porNomeOuApelido(palavras, casaAbreviada);
    if (abreviados.length > inteiros.length) {
      // "Leite integral" is surely a "LEITE ITALAC INT", and "macarrão" only perhaps a "MAC".
      const certos = abreviados.filter((achado) => temUma(palavras, achado) && nomeia(palavras, achado));
      return certos.length > 0 ? certos : palpites(abreviados);
    }
    return palpites(inteiros.length > 0 ? inteiros : nasDuasGrafias(palavras));
  }

  const semEmbalagem = (palavras: readonly string[]): CatalogMatch<T>[] =>
    pelaEmbalagem(palavras, {
      procurar,
      porNomeOuApelido: aoPeDaLetra ? inteirosOuPalpites : porNomeOuApelido,
    });

  const peloNome = aoPeDaLetra ? inteirosOuPalpites : nasDuasGrafias;

  /** Each step costs more than the one before and knows less. */
  function procurar(palavras: readonly string[]): CatalogMatch<T>[] {
    for (const passo of [peloNome, pelaPrateleira, comErros, semEmbalagem]) {
      const achados = passo(palavras);
      if (achados.length > 0) return achados;
    }
    return [];
  }

  return (termo) => {
    const pronta = respondidas.get(termo);
    if (pronta) return pronta;
    const achados = esgotadosNoFim(procurar(palavrasParaProcurar(termo)));
    const resposta = comAsPalavrasSoltas(termo, achados);
    respondidas.set(termo, resposta);
    return resposta;
  };
}

/** "Leite moça" and "cigarro solto" are products, though customers also say "tem leite, moça?". */
function comAsPalavrasSoltas<T extends Procuravel>(
  termo: string,
  achados: CatalogMatch<T>[],
): CatalogMatch<T>[] {
  const procuradas = palavrasParaProcurar(termo);
  const soltas = palavras(termo).filter((palavra) => palavra.length >= 4 && !procuradas.includes(palavra));
  if (achados.length < 2 || soltas.length === 0) return achados;
  const comElas = achados.filter(({ nome }) => palavras(nome).some((palavra) => soltas.includes(palavra)));
  return comElas.length > 0 ? comElas : achados;
}

const DESCREVE = conjunto('ao de da do com sem sabor em para');

/** Whether the words name the thing, and do not only tell what is in it: "leite" is no "CHOC AO LEITE". */
function nomeia(ditas: readonly string[], { nome }: Procuravel): boolean {
  const doNome = palavras(nome);
  return doNome.some(
    (palavra, i) => !DESCREVE.has(doNome[i - 1] ?? '') && ditas.some((dita) => comecaIgual(dita, palavra)),
  );
}

const comecaIgual = (dita: string, doNome: string): boolean =>
  dita.slice(0, 3) === doNome.slice(0, 3) && !DESCREVE.has(doNome);

const temUma = (ditas: readonly string[], { nome }: Procuravel): boolean => {
  const doNome = palavras(nome);
  return ditas.some(
    (dita) => !/\d/.test(dita) && [dita, dita.replace(/s$/, '')].some((uma) => doNome.includes(uma)),
  );
};

const PELO_NOME: Achado = { pelo_apelido: false, pela_categoria: false, por_aproximacao: false };

export const esgotadosNoFim = <T extends { esgotado?: unknown }>(achados: readonly T[]): T[] => [
  ...achados.filter(({ esgotado }) => !esgotado),
  ...achados.filter(({ esgotado }) => esgotado),
];

export const procurarNoCatalogo = <T extends Procuravel>(
  termo: string,
  lista: readonly T[],
): CatalogMatch<T>[] => abrirBusca(lista)(termo);

/**
 * For a message that is nothing but a name: whole words of something that can be had now. Anything less, and the
 * robot would answer "vou" with a voucher.
 */
export function achaPeloNomeExato(termo: string, lista: readonly Procuravel[]): boolean {
  return abrirLista(lista)
    .comTodas(palavrasParaProcurar(termo), casaInteira, 'nome', 'apelidos')
    .some((lugar) => !lista[lugar]?.esgotado);
}
