import { POR_EXTENSO } from '../lingua/numeros.ts';
import { conjunto, simplificar } from '../whatsapp/frases.ts';
import { PRATELEIRAS } from '../whatsapp/produtos/marcasDoCatalogo.ts';
import { lidoUmaVez, palavrasDe, palavrasDoCadastro } from './cadastro.ts';

/** Words of the phrase itself, whatever a product is called. */
const DA_FRASE = conjunto(`
  coloca coloque colocar bota bote botar manda mande mandar quero queria traz traga separa anota adiciona adicione
  adiciono acrescenta lanca passa registra inclui joga mais tambem pode dois duas tres quatro cinco seis sete oito nove
  dez doze lata latas litro litros caixa fardo garrafa long neck grande pequeno pequena gelada gelado pra para mim favor
  porfavor aquela aquele essa esse dessa desse quanto quantos quantas quanta custa custando preco valor tem temos sobrou
  sobraram resta restam falta faltam acabar acabando estoque ainda qual saindo vendendo
  pacote pacotes saco sacos unidade unidades cartela bandeja porcao dose copo fatia pedaco tubo barra rolo galao
  quilo quilos grama gramas metro metros meio meia duzia total resto metade tudo nada obrigado obrigada valeu beleza
  pix cartao credito debito dinheiro troco conta outra outro hoje agora
`);

export const LIGACAO = conjunto(`
  a o as os da do das dos de e essa esse esta este aquela aquele quero queria quer pode ser me ve manda coloca bota poe
  pega so mesmo entao isso ela ele dela dele uma um sim pra mim ai por favor vai la opcao numero dessa desse
`);

export const EMBALAGEM = conjunto(
  'lata latas garrafa garrafas cerveja cervejas agua aguas gelada gelado caixa pacote',
);

/** The same word or one letter away from it. */
function aUmaLetra(a: string, b: string): boolean {
  if (Math.abs(a.length - b.length) > 1) return false;
  let igual = 0;
  while (igual < a.length && a[igual] === b[igual]) igual++;
  const restoDe = (palavra: string, outra: string) =>
    palavra.slice(palavra.length >= outra.length ? igual + 1 : igual);
  return a === b || restoDe(a, b) === restoDe(b, a);
}

/** Short words are too close to each other to be taken for one another. */
export const parecido = (a: string, b: string): boolean => a.length >= 5 && aUmaLetra(a, b);

/** How a word sounds: "escol" and "Skol" are one. */
export const som = (palavra: string): string =>
  palavra
    .replace(/^e(?=s[bcdfgklmnpqtv])/, '')
    .replace(/qu|ck|c(?=[aou])/g, 'k')
    .replace(/ph/g, 'f')
    .replace(/w/g, 'v')
    .replace(/y/g, 'i')
    .replace(/h/g, '')
    .replace(/m$/, 'n')
    .replace(/(.)\1+/g, '$1');

/** "Scall" and "Skol": the same consonants, with a vowel at the same places. */
const esqueleto = (palavra: string): string => som(palavra).replace(/[aeiou]/g, '*');

/** Looser: "rainequem" and "Heineken" are one. Good enough to ask, never to sell. */
export const chaveDeSom = (palavra: string): string =>
  palavra
    .replace(/^h(?=[aeiou])/, 'r')
    .replace(/ph/g, 'f')
    .replace(/qu|ck|c(?=[aou])/g, 'k')
    .replace(/c(?=[ei])/g, 's')
    .replace(/w/g, 'v')
    .replace(/h/g, '')
    .replace(/m$/, 'n')
    .replace(/[aeiouy]/g, '')
    .replace(/(.)\1+/g, '$1');

export const soaParecido = (falada: string, doCadastro: string): boolean =>
  soaComo(falada, chaveDeSom(falada), doCadastro, chaveDeSom(doCadastro));

function soaComo(falada: string, a: string, doCadastro: string, b: string): boolean {
  if (parecido(falada, doCadastro)) return true;
  // A little word stuck to it: "dialho".
  const sobra = falada.length - doCadastro.length;
  if (doCadastro.length >= 4 && sobra <= 2 && falada.endsWith(doCadastro)) return true;
  return b.length >= 2 && (a === b || (a.length >= 4 && b.length >= 4 && aUmaLetra(a, b)));
}

/** "Balas" is heard well where the shop writes "BALA". */
const ehDoCadastro = (palavra: string, doCadastro: ReadonlySet<string>): boolean =>
  [palavra, `${palavra}s`, palavra.replace(/s$/, '')].some((uma) => doCadastro.has(uma));

const temAlgarismo = (palavra: string): boolean => /\d/.test(palavra);

/** What belongs to the sentence is never a misheard product. */
const ehDaFrase = (palavra: string): boolean =>
  palavra.length < 3 ||
  temAlgarismo(palavra) ||
  DA_FRASE.has(palavra) ||
  LIGACAO.has(palavra) ||
  POR_EXTENSO.has(palavra);

/** The words of product names by how they sound; null where two sound the same. */
const porSom = lidoUmaVez((catalogo) => {
  const sons = new Map<string, string | null>();
  const esqueletos = new Map<string, string | null>();
  const guardar = (mapa: Map<string, string | null>, chave: string, palavra: string) =>
    mapa.set(chave, mapa.has(chave) ? null : palavra);
  for (const palavra of palavrasDoCadastro(catalogo)) {
    if (palavra.length < 3 || temAlgarismo(palavra)) continue;
    guardar(sons, som(palavra), palavra);
    const ossos = esqueleto(palavra);
    if (ossos.replaceAll('*', '').length >= 3) guardar(esqueletos, ossos, palavra);
  }
  return { sons, esqueletos };
});

/** The phrase with the shop's own spelling, where a heard word can be one word of the catalogue alone. */
export function comOsNomesDoCaixa(t: string, catalogo: readonly { nome: string }[]): string {
  const doCadastro = palavrasDoCadastro(catalogo);
  const { sons, esqueletos } = porSom(catalogo);
  return palavrasDe(t)
    .map((palavra) =>
      ehDaFrase(palavra) || ehDoCadastro(palavra, doCadastro)
        ? palavra
        : (sons.get(som(palavra)) ?? esqueletos.get(esqueleto(palavra)) ?? palavra),
    )
    .join(' ');
}

const podeSerMarca = (palavra: string): boolean =>
  palavra.length >= 3 && !temAlgarismo(palavra) && !PRATELEIRAS.has(palavra) && !EMBALAGEM.has(palavra);

export const palavrasDeMarca = lidoUmaVez<ReadonlySet<string>>(
  (catalogo) =>
    new Set(
      [...palavrasDoCadastro(catalogo)].filter((palavra) => podeSerMarca(palavra) && !DA_FRASE.has(palavra)),
    ),
);

export function marcaDoNome(nome: string): string {
  const simples = simplificar(nome);
  return palavrasDe(simples).find(podeSerMarca) ?? simples;
}

/** A stranger's talk is compared with every brand of the shop. */
const marcasComChave = lidoUmaVez((catalogo) =>
  [...palavrasDeMarca(catalogo)].map((marca) => ({ marca, chave: chaveDeSom(marca) })),
);

/** Guesses the brands behind unknown words. Whoever sells by it asks first; between two brands nobody chooses. */
export function corrigirPeloSom(
  t: string,
  catalogo: readonly { nome: string }[],
): { texto: string; corrigiu: string[] } {
  const doCadastro = palavrasDoCadastro(catalogo);
  const marcas = marcasComChave(catalogo);
  const corrigiu = new Set<string>();
  const palavras = palavrasDe(t).map((palavra) => {
    if (ehDaFrase(palavra) || ehDoCadastro(palavra, doCadastro)) return palavra;
    const chaveDita = chaveDeSom(palavra);
    const [achada, outra] = marcas.filter(({ marca, chave }) => soaComo(palavra, chaveDita, marca, chave));
    if (!achada || outra) return palavra;
    corrigiu.add(achada.marca);
    return achada.marca;
  });
  return { texto: palavras.join(' '), corrigiu: [...corrigiu] };
}
