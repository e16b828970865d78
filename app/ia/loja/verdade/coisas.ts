import { simplificar } from '../../../lingua/frases.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { lerQuantia } from '../../../lingua/quantia.ts';
import { noSingular } from '../../../produtos/procura/plural.ts';
import { abrirProcura, doTamanho } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';

/** Products that one mention may mean. */
export type Produtos = readonly BotCatalogItem[];

/** Whether nothing of it is left. */
export const acabaram = (produtos: Produtos): boolean =>
  produtos.length > 0 && produtos.every(({ esgotado }) => esgotado);

/** What a text means by some words; empty where the shop has nothing of the kind. `falados` are spoken of already. */
export type Achar = (termo: string, falados: Produtos) => Produtos;

/** Packages, kinds and measures say nothing of which product is meant. */
const SEM_NOME =
  /^(?:combo|pacot\w*|sac[oa]l?\w*|caix\w*|lat\w+|garraf\w+|pot\w+|unidade|peca|pagina|folha|copo|tamanho|opca\w+|sabor\w*|produto|item|servico|litro|quilo|kg|grama|metro|m|l|ml|g|par|mais|menor|maior|grande|pequen\w+|inteir\w+|avuls\w+|cada|uma?|outr\w+|ultim\w+|primeir\w+|d[aeo]|em|com|e|[ao]|n[ao]s?|noss\w+|mesm\w+)$/;

/** "O milheiro tem 1.000 tijolos." */
const QUANTOS = new Map([
  ['milheiro', '1000'],
  ['cento', '100'],
  ['duzia', '12'],
]);

const palavrasDe = (texto: string): string[] =>
  simplificar(texto.replace(/(\d)\.(?=\d{3})/g, '$1').replace(/(\d),(?=\d)/g, '$1virgula'))
    .replace(/(\d)(?=[a-z])|([a-z])(?=\d)/g, '$& ')
    .split(' ')
    .map(noSingular)
    .filter((uma) => uma !== '');

/** Whether some words name a thing, and not only its package. */
export const nomeia = (termo: string): boolean => palavrasDe(termo).some((uma) => !SEM_NOME.test(uma));

/** "Os 2 pares de meia", "meio kg de pão": some people, and some readers, count inside the name. */
export function contadas(termo: string): { quantas: number; termo: string } | null {
  const [, conta = '', resto = ''] = CONTA_DENTRO.exec(termo) ?? [];
  const quantas = lerQuantia(conta.split(' ').filter((uma) => !/^pares?$/.test(uma)))?.valor;
  return resto && quantas ? { quantas, termo: resto } : null;
}

const CONTA_DENTRO =
  /^(?:[oa]s |mais )?((?:\d{1,3}|mei[ao]|dois|duas|tres|quatro|cinco|seis|dez)x?(?: (?:k?g|quilos?|gramas?|litros?|metros?|duzias?|pares)(?= ))?) (?:de )?(.+)$/;

/** Adjectives and small words that a reader took for a thing are none. */
export const ehCoisa = (termo: string): boolean =>
  termo
    .split(' ')
    .some(
      (uma) => /\d/.test(uma) || TAMANHO.test(uma) || (nomeia(uma) && !NAO_SAO_COISAS.has(classeDe(uma))),
    );

/** Whether it says which one of several it is. */
export const diferencia = (termo: string): boolean =>
  nomeia(termo) || termo.split(' ').some((uma) => TAMANHO.test(uma));

const TAMANHO = /^(?:pequen\w+|medi[ao]s?|grandes?|maior|menor|gigante|[pmg]|gg)$/;

const NAO_SAO_COISAS = new Set(
  'adjetivo bom ruim adverbio preposicao artigo esse ele liga tempo sim nao voce eu'.split(' '),
);

export function abrirCoisas(catalogo: Produtos): Achar {
  const procura = abrirProcura(catalogo);
  const nomes = new Map(
    catalogo.map((um) => {
      const dele = palavrasDe(`${um.nome} ${um.apelidos}`);
      return [um, new Set([...dele, ...dele.flatMap((uma) => QUANTOS.get(uma) ?? [])])];
    }),
  );
  const comTodas = (ditas: readonly string[], quais: Produtos): Produtos =>
    ditas.length === 0 ? [] : quais.filter((um) => ditas.every((uma) => nomes.get(um)?.has(uma)));
  /** "Caixa com 10", "pacote de 4kg": a number alone names nothing. */
  const peloNome = (termo: string, quais: Produtos): Produtos => {
    const ditas = palavrasDe(termo).filter((uma) => !LIGA.test(uma));
    const inteiros = comTodas(ditas, quais);
    if (inteiros.length > 0) return inteiros;
    const numeros = ditas.some((uma) => /^\d/.test(uma));
    return comTodas(
      ditas.filter((uma) => !SEM_NOME.test(uma) || (numeros && MEDIDA.test(uma))),
      quais,
    );
  };
  return (termo, falados) => {
    // "Pão sem glúten" is none of the others.
    const [, falta] = /\bsem (\w+)/.exec(termo) ?? [];
    return acharDe(termo, falados).filter(({ nome }) => !falta || simplificar(nome).includes(`sem ${falta}`));
  };

  function acharDe(termo: string, falados: Produtos): Produtos {
    const { como, achados } = procura(termo);
    if (como === 'certo') {
      const deles = achados.filter((um) => falados.includes(um));
      return deles.length > 0 ? deles : achados;
    }
    const entre = falados.length > 0 ? procura.entre(termo, falados) : null;
    if (entre?.como === 'certo') return entre.achados;
    const dosFalados = peloNome(termo, falados);
    if (dosFalados.length > 0) return dosFalados;
    // "A lata grande": of several the biggest.
    const tamanho = nomeia(termo) ? undefined : termo.split(' ').find((uma) => TAMANHO.test(uma));
    if (tamanho) return doTamanho(falados, noMasculino(tamanho));
    return ehCoisa(termo) ? peloNome(termo, catalogo) : falados;
  }
}

const noMasculino = (tamanho: string): string =>
  /^(?:g|maior|grandes?)$/.test(tamanho) ? 'grande' : /^m(?:edi[ao]s?)?$/.test(tamanho) ? 'medio' : tamanho;

const LIGA = /^(?:d[aeo]|em|com|e|[ao]|n[ao]|um|uma)$/;
const MEDIDA = /^(?:litro|l|ml|kg|quilo|g|grama|metro|m|cm)$/;
