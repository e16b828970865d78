import { classeDe } from '../../lingua/marcador/classes.ts';
import type { Indice, Mencao } from './indice.ts';
import { COMUNS, COR, lerNome, type Peca } from './nome.ts';
import { CHAMADAS_PELO_TAMANHO, PARA_QUEM, RECIPIENTES, SENAO, SOZINHAS } from './palavras/especies.ts';
import { noSingular } from './plural.ts';

/** Longer words are not two, written together. */
const LETRAS_DE_DUAS = 24;

export const lerTermo = (termo: string, indice: Indice): Peca[] => nasPalavrasDaLoja(lerNome(termo), indice);

/** The words of a term in the shop's own: "xbacon" is "x bacon" where there is one. */
export function nasPalavrasDaLoja(lidas: readonly Peca[], indice: Indice): Peca[] {
  const { mencoes, nomeadas, semelhantes } = indice;
  const cruas = lidas.map((uma) => {
    const senao = mencoes.has(uma.palavra) ? undefined : SENAO.get(uma.palavra);
    return senao && semelhantes(senao).size > 0 ? { ...uma, palavra: senao } : uma;
  });
  // "Copo de 300".
  const semNome = cruas.every(({ tipo, palavra }) => tipo !== 'nome' || /^\d/.test(palavra));
  const primeira = cruas.findIndex(({ tipo }) => tipo === 'nome');
  const nomeiam = cruas.filter(({ tipo, palavra }) => tipo === 'nome' && !/^\d/.test(palavra)).length;
  const pecas = cruas.map((uma, i): Peca => {
    if (semNome && nomeadas.has(uma.palavra)) return { ...uma, tipo: 'nome' };
    // "30 pratinhos", where plates are sold.
    const vendeSe = nomeiam === 1 && semelhantes(uma.palavra).size > 0;
    if (RECIPIENTES.has(noSingular(uma.palavra)) && !mencoes.has(uma.palavra) && !vendeSe)
      return { ...uma, tipo: 'enfeite' };
    // "3 skol tudo gelada".
    if (uma.palavra === 'tudo' && (!mencoes.has('tudo') || cruas[i + 1]?.tipo === 'enfeite'))
      return { ...uma, tipo: 'enfeite' };
    // "Amstel gelo" wants a cold one.
    return uma.palavra === 'gelo' && i > primeira ? { ...uma, tipo: 'enfeite' } : uma;
  });
  const nomes = pecas.filter(({ tipo }) => tipo === 'nome');
  const [unica, outra] = nomes.length > 0 ? nomes : pecas;
  const chamada = unica && !outra ? unica.palavra : '';
  const sozinha = SOZINHAS.get(chamada) ?? SOZINHAS.get(noSingular(chamada));
  if (sozinha && mencoes.has(sozinha))
    return pecas.map((uma) => (uma === unica ? { ...uma, palavra: sozinha, tipo: 'nome' } : uma));
  return juntas(pecas, indice).flatMap((uma) => {
    const soTamanho = !mencoes.has(uma.palavra) && (uma.palavra === 'litrao' || nomes.length > 1);
    const tamanho = soTamanho ? CHAMADAS_PELO_TAMANHO.get(uma.palavra) : undefined;
    return tamanho ? { ...uma, palavra: tamanho, tipo: 'medida' as const } : emDuas(uma, indice);
  });
}

/** "Mata bicheira", which the shop writes as one. */
const juntas = (pecas: readonly Peca[], { mencoes }: Indice): Peca[] =>
  pecas.flatMap((uma, i) => {
    const junta = (a?: Peca, b?: Peca) => mencoes.has(`${a?.palavra}${b?.palavra}`);
    if (junta(pecas[i - 1], uma)) return [];
    return junta(uma, pecas[i + 1]) ? { ...uma, palavra: `${uma.palavra}${pecas[i + 1]?.palavra}` } : uma;
  });

/** "Xbacon", "milkshakemorango". */
function emDuas(uma: Peca, { mencoes, semelhantes }: Indice): Peca[] {
  const { tipo, palavra } = uma;
  if (tipo !== 'nome' || palavra.length < 4 || palavra.length > LETRAS_DE_DUAS) return [uma];
  if ([...semelhantes(palavra).values()].some((quanto) => quanto >= 0.89)) return [uma];
  for (let i = 1; i < palavra.length - 2; i++) {
    const [a, b] = [palavra.slice(0, i), palavra.slice(i)];
    if ((i >= 3 || a === 'x') && mencoes.has(a) && (mencoes.has(b) || mencoes.has(noSingular(b))))
      return [a, b].map((parte) => ({ ...uma, palavra: parte }));
  }
  return [uma];
}

/** Those that name a thing wherever they stand: "12 long neck". */
const CONTINENTES = new Set(['lata', 'longneck', 'latao', 'galao']);

/** "De 2 litros", "a garrafa". */
export const semNomeNenhum = (pecas: readonly Peca[]): boolean =>
  pecas.every(
    ({ tipo, palavra }) =>
      /^\d{3,}$/.test(palavra) ||
      (tipo !== 'nome' && tipo !== 'tamanho' && !CONTINENTES.has(palavra)) ||
      PARA_QUEM.has(palavra),
  );

/** Whether a term names a thing, and no package or way of wanting it. */
export const nomeiaAlgo = (pecas: readonly Peca[]): boolean =>
  pecas.some(
    ({ tipo, palavra }) =>
      (tipo !== 'enfeite' || COMUNS.has(palavra)) && palavra !== 'caixa' && !PARA_QUEM.has(palavra),
  );

const TAMANHO = /^(?:pequeno|medio|grande|gigante)$/;
const NUMERACAO = /^\d{1,2}$/;

/**
 * "Branca", "a pequena", "de 500 mg": which one of something, and never what, whatever single product has the word. A
 * thing may be called so: "LARANJA KG".
 */
export const soDizQual = (pecas: readonly Peca[], { mencoes, lidos }: Indice): boolean =>
  pecas.every(({ palavra, tipo }, i) => {
    // "BARRA 70%" is called a bar.
    const chama = ({ lugar, nomeia }: Mencao) => {
      const [primeira] = lidos[lugar]?.nomes[0] ?? [];
      return nomeia === 1 && (primeira?.tipo === 'nome' || primeira?.palavra === palavra);
    };
    const qualidade = tipo !== 'nome' || COR.test(palavra) || /^\d/.test(palavra) || ehUnidade(pecas, i);
    const nomeia =
      tipo !== 'tamanho' && [palavra, noSingular(palavra)].some((uma) => mencoes.get(uma)?.some(chama));
    return qualidade && !nomeia && (palavra === 'lata' || !CONTINENTES.has(palavra));
  });

/** The "mg" of "500 mg", the "pol" of "2 pol". */
const ehUnidade = (pecas: readonly Peca[], i: number): boolean =>
  /^\d/.test(pecas[i - 1]?.palavra ?? '') && (pecas[i]?.palavra.length ?? 0) <= 3;

/** "Café forte", "arroz soltinho". */
const JEITO = /^(?:fort|frac|maci|soltinh)[aeo]s?$/;

/** Colours, sizes, praise and whose it is, where no name of the kind tells any: "saia 38", "capinha preta do moto". */
export function soDizComo(
  { palavra, tipo, depoisDe }: Peca,
  parentes: readonly ReadonlySet<string>[],
): boolean {
  if (depoisDe === 'do') return true;
  if (classeDe(palavra) === 'bom' || JEITO.test(palavra))
    return !parentes.some((palavras) => palavras.has(palavra));
  const classe = [COR, TAMANHO, NUMERACAO].find((uma) => uma.test(palavra));
  if (!classe || tipo === 'medida') return false;
  // "Amstel 35" is no size of a can.
  return !parentes.some((palavras) =>
    [...palavras].some((uma) => classe.test(uma) || (classe === NUMERACAO && uma.startsWith('#'))),
  );
}
