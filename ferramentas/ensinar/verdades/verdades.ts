import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { semContatos } from '../../../app/ia/loja/verdade/contatos.ts';
import {
  escreverPesos,
  type JuizEscrito,
  type Lida,
  lerParaOJuiz,
  type Medida,
  normalizar,
} from '../../../app/ia/loja/verdade/juiz.ts';
import { medir, type Pedaco } from '../../../app/ia/loja/verdade/medidas.ts';
import type { Tracos } from '../../../app/ia/loja/verdade/rede/contas.ts';
import {
  abrirPares,
  type Palavra,
  palavrasDaLoja,
  TIPOS_DE_PAR,
  tracosDaPalavra,
} from '../../../app/ia/loja/verdade/rede/entrada.ts';
import type { Rede } from '../../../app/ia/loja/verdade/rede/rede.ts';
import { lerResposta, oQueSeSabe } from '../../../app/ia/loja/verdade/saber.ts';
import { arquivosDe, EXEMPLOS, RAIZ } from '../assunto.ts';
import { aprenderRede, type Licao } from '../rede/aprenderRede.ts';
import { lerPares, type Par } from './pares.ts';
import { variar } from './variar.ts';

export const VERDADES = 'verdades';
const PASTA = join(EXEMPLOS, VERDADES);
const VERDADE = join(RAIZ, 'app', 'ia', 'loja', 'verdade');
/** What customers get most is told twice as often. */
const DE_TODO_DIA = /^(?:dia-a-dia|(?:curtas|condicoes)[-\d]*)\.txt /;

/**
 * Changes with the examples, with the network, and with the names of what is measured. How a measure is taken may be
 * mended without learning anew, and so may the reader of answers.
 */
export function origemDasVerdades(): string {
  const resumo = createHash('sha256');
  const fontes = [
    ...arquivosDe(PASTA),
    ...arquivosDe(import.meta.dirname),
    ...arquivosDe(join(import.meta.dirname, '..', 'rede')),
    ...arquivosDe(join(VERDADE, 'rede')),
    ...arquivosDe(VERDADE).filter((arquivo) => basename(arquivo).startsWith('medidas')),
  ];
  for (const arquivo of fontes) resumo.update(readFileSync(arquivo, 'utf8').replaceAll('\r\n', '\n'));
  return resumo.digest('hex').slice(0, 16);
}

export function lerExemplosDeVerdade(): { pares: Par[]; erros: string[] } {
  const lidos = readdirSync(PASTA)
    .filter((nome) => nome.endsWith('.txt'))
    .sort()
    .map((nome) => lerPares(readFileSync(join(PASTA, nome), 'utf8'), nome));
  return { pares: lidos.flatMap(({ pares }) => pares), erros: lidos.flatMap(({ erros }) => erros) };
}

/** Signs that no text has. They show where the untrue words lie once the contacts are taken out, as the reader does. */
const ABRE = '\u0001';
const FECHA = '\u0002';

interface Julgada {
  par: Par;
  lida: Lida;
  falsos: boolean[];
}

function julgar(par: Par): Julgada {
  const { dados, pedido, resposta, falsas } = par;
  const marcada = falsas.reduceRight(
    (texto, [de, ate]) => `${texto.slice(0, de)}${ABRE}${texto.slice(de, ate)}${FECHA}${texto.slice(ate)}`,
    resposta,
  );
  const nasFalsas: boolean[] = [];
  let dentro = false;
  for (const letra of semContatos(marcada)
    .normalize('NFC')
    .replace(/\bm[²³]/g, 'metro')
    .split('')) {
    if (letra === ABRE || letra === FECHA) dentro = letra === ABRE;
    else nasFalsas.push(dentro);
  }
  const frases = lerResposta(resposta, dados);
  const sabe = oQueSeSabe(dados, pedido, frases);
  const pedacos = medir(frases, sabe);
  return {
    par,
    lida: lerParaOJuiz(pedacos, sabe.pergunta),
    falsos: pedacos.map((pedaco) =>
      pedaco.lugares.some((lugar, i) => nasFalsas[lugar] && /[a-z0-9]/.test(pedaco.palavras[i] ?? '')),
    ),
  };
}

/** What stands in fewer places teaches nothing about others. */
const VEZES = 4;

/** Learns which pieces of an answer the shop's data bear out. */
export function aprenderVerdades(
  pares: readonly Par[],
  de: string,
  depoisDaVolta: (juiz: JuizEscrito, volta: number, erro: number) => void = () => {},
): JuizEscrito {
  const julgadas = [...pares, ...variar(pares)].map(julgar).filter(({ falsos }) => falsos.length > 0);
  const lojas = new Map(
    [...Map.groupBy(julgadas, ({ par }) => par.loja)].map(([loja, suas]) => [
      loja,
      palavrasDaLoja(suas[0]?.par.dados ?? semLoja(loja), new Set()),
    ]),
  );
  const tracos = tracosQueVoltam([...lojas.values(), ...julgadas.map(({ lida }) => lida.palavras)]);
  const linhas = new Map(tracos.map((traco, i) => [traco, i]));
  const tracosDe = (palavra: Palavra): Tracos =>
    tracosDaPalavra(palavra).flatMap(([nome, parte]) => {
      const linha = linhas.get(nome);
      return linha === undefined ? [] : [[linha, parte] as const];
    });
  const medidas = medidasDe(julgadas.flatMap(({ lida }) => lida.medidas));
  const lidas = new Map(
    [...lojas].map(([loja, palavras]) => [
      loja,
      { loja: { tracos: palavras.map(tracosDe) }, pares: abrirPares(palavras) },
    ]),
  );
  const licoes = julgadas.flatMap(({ par, lida, falsos }): Licao[] => {
    const { loja, pares: paresDe } = lidas.get(par.loja) ?? semLoja(par.loja);
    const licao = {
      loja,
      tracos: lida.palavras.map(tracosDe),
      pares: lida.palavras.flatMap(paresDe),
      pedacos: lida.pedacos,
      medidas: lida.medidas.map((suas) => normalizar(suas, medidas)),
      falsos,
    };
    return DE_TODO_DIA.test(par.loja) ? [licao, licao] : [licao];
  });
  const escrever = (rede: Rede): JuizEscrito => ({
    de,
    tracos,
    medidas,
    pesos: Object.fromEntries(Object.entries(rede).map(([nome, uns]) => [nome, escreverPesos(uns)])),
  });
  const tamanhos = { tracos: tracos.length, tipos: TIPOS_DE_PAR, medidas: medidas.length };
  const proprias = propriasDe([...lojas.values(), ...julgadas.map(({ lida }) => lida.palavras)], linhas);
  return escrever(
    aprenderRede(licoes, tamanhos, proprias, (rede, volta, erro) =>
      depoisDaVolta(escrever(rede), volta, erro),
    ),
  );
}

function semLoja(loja: string): never {
  throw new Error(`no such shop: ${loja}`);
}

/** The rows that stand for a word and for its root, each with that of the root. */
function propriasDe(
  textos: readonly (readonly Palavra[])[],
  linhas: ReadonlyMap<string, number>,
): Map<number, number> {
  const proprias = new Map<number, number>();
  for (const { normal, raiz } of textos.flat()) {
    const daRaiz = linhas.get(`r=${raiz}`);
    if (daRaiz === undefined) continue;
    proprias.set(daRaiz, daRaiz).set(linhas.get(`w=${normal}`) ?? daRaiz, daRaiz);
  }
  return proprias;
}

function tracosQueVoltam(textos: readonly (readonly Palavra[])[]): string[] {
  const vezes = new Map<string, number>();
  for (const palavra of textos.flat())
    for (const [traco] of tracosDaPalavra(palavra)) vezes.set(traco, (vezes.get(traco) ?? 0) + 1);
  return [...vezes].flatMap(([traco, quantas]) => (quantas >= VEZES ? traco : []));
}

function medidasDe(todas: readonly Pedaco['medidas'][]): Medida[] {
  return Object.keys(todas[0] ?? {}).map((nome) => {
    const valores = todas.map((suas) => suas[nome] ?? 0);
    const media = valores.reduce((soma, um) => soma + um, 0) / valores.length;
    const longe = valores.reduce((soma, um) => soma + (um - media) ** 2, 0) / valores.length;
    return [nome, Number(media.toFixed(5)), Number((Math.sqrt(longe) + 1e-3).toFixed(5))];
  });
}
