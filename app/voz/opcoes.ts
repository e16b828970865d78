import { medidaQueSepara } from '../lingua/medidas.ts';
import { conjunto, frases, simplificar } from '../whatsapp/frases.ts';
import { idsPorPeso, palavrasDe, palavrasDoCadastro } from './cadastro.ts';
import type { Duvida, TillProduct, VoiceCommand } from './tipos.ts';

/** How the person wants it, where that names no product. */
export interface PhrasePreferences {
  normal: boolean;
  maior: boolean;
  menor: boolean;
  barato: boolean;
  caro: boolean;
  /** The phrase without those words. */
  texto: string;
}

const DIZ_BARATO = /\b(?:(?:o|a|os|as) )?(?:mais barat[oa]s?|mais em conta|baratinh[oa]s?)\b/g;
const DIZ_CARO = /\b(?:(?:o|a|os|as) )?mais car[oa]s?\b/g;
const DIZ_NORMAL = conjunto('normal normais comum comuns tradicional tradicionais');
const DIZ_MAIOR = conjunto(`
  maior maiores maiorzinho maiorzinha maiorzinhos maiorzinhas grande grandes grandona grandao grandinho grandinha
`);
const DIZ_MENOR = conjunto(`
  menor menores menorzinho menorzinha menorzinhos menorzinhas pequeno pequena pequenos pequenas pequenininho
  pequenininha pequenininhos pequenininhas pequeninho pequeninha pequeninhos pequeninhas
`);
const SOBRA_NO_FIM = /(?:^| )(?:a|o|as|os|da|do|de)$/;
const VARIANTE = frases('zero, diet, light, lite, sem açúcar, sem álcool');

/** A word that some product is called by says which product, not how. */
export function preferenciasDaFrase(
  t: string,
  catalogo: readonly { nome: string }[] = [],
): PhrasePreferences {
  const doCadastro = palavrasDoCadastro(catalogo);
  const achou = { normal: false, maior: false, menor: false, barato: false, caro: false };
  const semPreco = (texto: string, forma: RegExp, qual: 'barato' | 'caro') =>
    texto.replace(forma, (dito) => {
      // A product called "MAIS VITA" does not keep anybody from asking for the cheapest.
      if (doCadastro.has(palavrasDe(dito).at(-1) ?? '')) return dito;
      achou[qual] = true;
      return ' ';
    });

  const ficam = palavrasDe(semPreco(semPreco(t, DIZ_BARATO, 'barato'), DIZ_CARO, 'caro')).filter(
    (palavra) => {
      if (doCadastro.has(palavra)) return true;
      const qual = DIZ_NORMAL.has(palavra)
        ? 'normal'
        : DIZ_MAIOR.has(palavra)
          ? 'maior'
          : DIZ_MENOR.has(palavra)
            ? 'menor'
            : null;
      if (qual) achou[qual] = true;
      return qual === null;
    },
  );
  return { ...achou, texto: ficam.join(' ').replace(SOBRA_NO_FIM, '') };
}

export const temPreferencia = ({ normal, maior, menor, barato, caro }: PhrasePreferences): boolean =>
  normal || maior || menor || barato || caro;

/** Those that the person meant without saying it. What cannot be decided stays, and is asked about. */
export function afinarAsOpcoes<T extends { nome: string; preco?: number }>(
  todas: readonly T[],
  termo: string,
  { maior = false, menor = false, barato = false, caro = false }: Partial<PhrasePreferences> = {},
): T[] {
  const opcoes = asQueComecamAssim(todas, termo);
  const simples = opcoes.filter(({ nome }) => !VARIANTE.estaEm(simplificar(nome)));
  const semVariante = VARIANTE.estaEm(simplificar(termo)) || simples.length === 0 ? [...opcoes] : simples;

  const tamanhos = maior || menor ? medidaQueSepara(semVariante.map(({ nome }) => nome)) : null;
  const doTamanho = tamanhos ? osDaPonta(semVariante, tamanhos, maior) : semVariante;

  const precos = doTamanho.map(({ preco }) => preco ?? 0);
  const todosTemPreco = precos.every((preco) => Number.isFinite(preco) && preco > 0);
  const doPreco = (barato || caro) && todosTemPreco ? osDaPonta(doTamanho, precos, caro) : doTamanho;
  const puro = oQueSeChamaSoAssim(doPreco, termo);
  return puro ? [puro] : doPreco;
}

/** "Presunto" is the ham, and no croissant with it. */
function asQueComecamAssim<T extends { nome: string }>(opcoes: readonly T[], termo: string): readonly T[] {
  const ditas = palavrasDe(simplificar(termo)).filter((palavra) => palavra.length >= 4);
  const comecam = opcoes.filter(({ nome }) => {
    const [primeira = ''] = palavrasDe(simplificar(nome)).filter((palavra) => !ESPECIE.has(palavra));
    return ditas.some((dita) => dita === primeira || dita === `${primeira}s`);
  });
  return comecam.length > 0 ? comecam : opcoes;
}

/** Registers begin with them, and nobody says them. */
const ESPECIE = conjunto(`
  cerveja refrigerante energetico cigarro biscoito salgadinho achocolatado de da do com un und unidade
`);

/** "Brahma lata", where there is a "BRAHMA DUPLO MALTE LATA" as well: the one whose name says nothing more. */
function oQueSeChamaSoAssim<T extends { nome: string }>(opcoes: readonly T[], termo: string): T | null {
  const ditas = new Set(palavrasDe(simplificar(termo)));
  const nomes = opcoes.map(({ nome }) => palavrasDe(simplificar(nome)));
  const lugar = nomes.findIndex(
    (nome) =>
      nome.every((palavra) => ditas.has(palavra) || /\d/.test(palavra) || ESPECIE.has(palavra)) &&
      nomes.every((outro) => outro === nome || nome.every((palavra) => outro.includes(palavra))),
  );
  return opcoes.length > 1 ? (opcoes[lugar] ?? null) : null;
}

function osDaPonta<T>(opcoes: readonly T[], valores: readonly number[], emCima: boolean): T[] {
  const ponta = emCima ? Math.max(...valores) : Math.min(...valores);
  return opcoes.filter((_, i) => valores[i] === ponta);
}

/** What sets each name apart from the others, in few words. */
export function rotulosDasOpcoes(nomes: readonly string[]): string[] {
  // Without its comma "1,5x2m" would be read as two numbers.
  const inteiros = nomes.map((nome) =>
    nome
      .split(/(?<=\d),(?=\d)/)
      .map(simplificar)
      .join(','),
  );
  const palavras = inteiros.map(palavrasDe);
  const comuns = new Set(palavras[0]?.filter((palavra) => palavras.every((nome) => nome.includes(palavra))));
  const rotulos = palavras.map((nome, i) => oQueSepara(nome, comuns).join(' ') || (inteiros[i] ?? ''));
  return new Set(rotulos).size === rotulos.length ? rotulos : inteiros;
}

const PEDE_OUTRA = conjunto('de da do com sem para e');

/** "Sem gás", and not "sem", where the others are "com gás". */
function oQueSepara(nome: readonly string[], comuns: ReadonlySet<string>): string[] {
  let ficaAProxima = false;
  return nome.filter((palavra) => {
    const fica = ficaAProxima || !comuns.has(palavra);
    ficaAProxima = fica && PEDE_OUTRA.has(palavra);
    return fica;
  });
}

const OFERECIDAS = 6;
const ESCOLHAS = 8;
const FALADAS = 4;

type Opcao = { produto: string; nome: string };

/** Asks which of `opcoes` was meant. The answer may also pick one of `todas`: "a zero". */
export function duvidaDe(
  termo: string,
  quantidade: number,
  opcoes: readonly Opcao[],
  todas: readonly Opcao[] = opcoes,
): Duvida {
  const oferecidas = opcoes.slice(0, OFERECIDAS);
  const outras = todas.filter(({ produto }) => oferecidas.every((uma) => uma.produto !== produto));
  const nomes = oferecidas.map(({ nome }) => nome);
  return {
    tipo: 'duvida',
    termo,
    quantidade,
    escolhas: [...oferecidas, ...outras]
      .slice(0, ESCOLHAS)
      .map(({ produto, nome }) => ({ id: produto, nome })),
    oferecidas: oferecidas.length,
    opcoes: nomes.slice(0, FALADAS),
    rotulos: rotulosDasOpcoes(nomes).slice(0, FALADAS),
    mais: Math.max(0, opcoes.length - FALADAS),
  };
}

/** Ten loaves are no ten kilos: of goods from the scales, a count without a weight waits for a yes. */
export function comOPesoConfirmado(comando: VoiceCommand, catalogo: readonly TillProduct[]): VoiceCommand {
  if (comando.tipo === 'emOrdem')
    return { ...comando, comandos: comando.comandos.map((um) => comOPesoConfirmado(um, catalogo)) };
  if (comando.tipo !== 'carrinho') return comando;
  const porPeso = idsPorPeso(catalogo);
  if (comando.itens.every(({ id, pesado }) => pesado || !porPeso.has(id))) return comando;
  const itens = comando.itens.map((item) => {
    if (!porPeso.has(item.id)) return item;
    return { ...item, emQuilos: true, quantidade: item.pesado ? item.quantidade : 1 };
  });
  return { tipo: 'confirmar', corrigiu: [], comando: { ...comando, itens } };
}

/** Nobody answers two questions at once. */
export const umaDepoisDaOutra = (duvidas: readonly Duvida[]): Duvida | null =>
  duvidas.reduceRight<Duvida | null>((depois, duvida) => (depois ? { ...duvida, depois } : duvida), null);
