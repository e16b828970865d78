import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { abrirPalavrasDaLoja, type PalavrasDaLoja } from '../../app/lingua/marcador/palavrasDaLoja.ts';
import { tracosDe } from '../../app/lingua/marcador/tracos.ts';
import { nomeInteiro } from '../../app/voz/nomesInteiros.ts';
import type { Licao } from './aprender.ts';
import { type Exemplo, lerExemplos } from './exemplos.ts';

export const RAIZ = join(import.meta.dirname, '..', '..');
export const EXEMPLOS = join(RAIZ, 'exemplos');
export const MARCADOR = join(RAIZ, 'app', 'lingua', 'marcador');

/** Each one is a folder of examples with marked words, and learnt by itself. */
export const ASSUNTOS = ['balcao', 'conversas', 'respostas'];

export const arquivoDoModelo = (assunto: string): string =>
  join(RAIZ, 'app', 'lingua', 'modelos', `${assunto}.json`);

export interface Assunto {
  exemplos: readonly Exemplo[];
  erros: readonly string[];
  abrirLoja(nome: string): PalavrasDaLoja;
  /** What is learnt from these examples. */
  licoesDe(exemplos: readonly Exemplo[]): Licao[];
}

/** Its registers shorten names, and the till reads them whole. */
export const DO_CAIXA = 'balcao';
/** The only subject whose readers hear answers to questions. */
const DE_CLIENTES = 'conversas';

/** These mean something only to the question that was asked. */
const RESPONDE = /^(?:escolhe|sim|nao|aqui|junta|novo|corrige)\b/;
const DO_LUGAR = new Set(['endereco', 'pino']);

/** Customers order, ask and complain whatever they were asked: this is a whole sentence that answers nothing. */
export const naoResponde = (assunto: string, { palavras, rotulos, pergunta }: Exemplo): boolean =>
  assunto === DE_CLIENTES &&
  palavras.length > 3 &&
  !DO_LUGAR.has(pergunta) &&
  !rotulos.some((um) => RESPONDE.test(um));

/** Such sentences are learnt under another question as well. */
function sobOutraPergunta(assunto: string, exemplos: readonly Exemplo[]): Exemplo[] {
  const perguntas = [...new Set(exemplos.map(({ pergunta }) => pergunta))].sort();
  return exemplos
    .filter((um) => naoResponde(assunto, um))
    .map((um, i) => ({ ...um, pergunta: perguntas[i % perguntas.length] ?? '' }));
}

/** Neither tests nor what people read. */
export const arquivosDe = (pasta: string): string[] =>
  readdirSync(pasta)
    .filter((nome) => !/\.(?:test\.ts|md)$/.test(nome))
    .sort()
    .map((nome) => join(pasta, nome));

export function abrirAssunto(assunto: string): Assunto {
  const exemplos: Exemplo[] = [];
  const erros: string[] = [];
  const lojas = new Map<string, PalavrasDaLoja>();
  for (const arquivo of arquivosDe(join(EXEMPLOS, assunto))) {
    const lidos = lerExemplos(readFileSync(arquivo, 'utf8'), arquivo.slice(EXEMPLOS.length + 1));
    exemplos.push(...lidos.exemplos);
    erros.push(...lidos.erros);
    for (const [nome, vende] of lidos.lojas)
      lojas.set(nome, abrirPalavrasDaLoja(assunto === DO_CAIXA ? vende.map(nomeInteiro) : vende));
  }
  const vazia = abrirPalavrasDaLoja([]);
  const abrirLoja = (nome: string) => lojas.get(nome) ?? vazia;
  const licaoDe = ({ palavras, rotulos, pergunta, loja }: Exemplo): Licao => ({
    palavras,
    rotulos,
    tracos: tracosDe({ palavras, naLoja: abrirLoja(loja).olhar(palavras), pergunta }),
  });
  return {
    exemplos,
    erros,
    abrirLoja,
    licoesDe: (estes) => [...estes, ...sobOutraPergunta(assunto, estes)].map(licaoDe),
  };
}

/** They only use what was learnt, or belong to the network. */
const LEEM = new Set(['marcador.ts', 'rede.ts']);

/** Changes with the examples, and with what a reading looks at. */
export function origemDo(assunto: string): string {
  const resumo = createHash('sha256');
  const daFonte = [
    ...arquivosDe(MARCADOR).filter((arquivo) => !LEEM.has(basename(arquivo))),
    ...['aprender.ts', 'assunto.ts'].map((nome) => join(import.meta.dirname, nome)),
  ];
  for (const arquivo of [...daFonte, ...arquivosDe(join(EXEMPLOS, assunto))])
    resumo.update(readFileSync(arquivo, 'utf8').replaceAll('\r\n', '\n'));
  return resumo.digest('hex').slice(0, 16);
}
