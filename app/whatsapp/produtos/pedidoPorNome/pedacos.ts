import { conjunto } from '../../frases.ts';
import { palavras as palavrasDoNome } from '../perguntaDeProduto/palavras.ts';
import type { CatalogMatch } from '../tipos.ts';
import {
  depoisDaAbertura,
  MEDIDA,
  PERGUNTA_NO_MEIO,
  SE_TIVER,
  semAbertura,
  separarOsVerbos,
  tirarAbertura,
} from './falas.ts';
import { NUMERO, quantidadeETermo, valorDoNumero } from './quantidade.ts';

export interface OpcoesDoCorte {
  /** Searches the whole catalogue. */
  procurar: (termo: string) => readonly CatalogMatch[];
  /** A bare number is a quantity, and no dish of today's menu. */
  numerosSaoQuantidade: boolean;
  /** More of one thing nobody orders. */
  maximo: number;
}

/**
 * The pieces of an order that each name one thing, made one by one as they are asked for: a pasted page costs no more
 * than the pieces that are read.
 */
export function* pedacosDoPedido(mensagem: string, opcoes: OpcoesDoCorte): Generator<string> {
  yield* repetirONome(costurarOsNumeros(pedacosCrus(mensagem, opcoes), opcoes));
}

const COMECA_CONTADO = new RegExp(`^(?:\\d+ ?|${NUMERO} )`);
const SO_A_ESPECIE = new RegExp(
  `^(mais )?(?!duzia)(${NUMERO}|outr[oa]) (?:de (?!cada\\b)(.+)|(pp|p|m|gg|g|\\d{3}(?: ?ml)?))$`,
);

/** "Dois pastel de carne e um de queijo" is no cheese bread, and "duas marmitex M e uma G" are three. */
function* repetirONome(pedacos: Iterable<string>): Generator<string> {
  let nome = '';
  for (const pedaco of pedacos) {
    const [, mais = '', conta = '', qual, tamanho] = SO_A_ESPECIE.exec(pedaco) ?? [];
    const especie = qual ? `de ${qual}` : tamanho;
    if (nome && especie) {
      yield `${mais}${conta.startsWith('outr') ? 'um' : conta} ${nome} ${especie}`;
    } else {
      yield pedaco;
      // "2 de carne e 2 de queijo": nothing was named yet.
      if (especie) continue;
      // "Um quilo de feijão e um de arroz": of a kilo.
      [nome = ''] = quantidadeETermo(pedaco).termo.replace(COMECA_CONTADO, '').split(' ');
    }
  }
}

function* pedacosCrus(mensagem: string, { procurar }: OpcoesDoCorte): Generator<string> {
  for (const cru of semAbertura(mensagem).split(/[,;+\n]+/)) {
    const trecho = tirarAbertura(cru.trim()).trim();
    // "Tem doritos e água" is one question, and "2 de cada" after it is about both. "2 skol e quanto tá a coca" orders.
    const [comeco = ''] = trecho.split(/ e (?=quanto\b)/, 1);
    if (PERGUNTA_NO_MEIO.test(comeco) && !pedeSeTiver(comeco)) yield trecho;
    else yield* juntarNomes(cortar(trecho, procurar), procurar);
  }
}

/** "Se tiver quero 2 e um gelo". */
const pedeSeTiver = (trecho: string): boolean =>
  SE_TIVER.test(trecho) && depoisDaAbertura(trecho.replace(SE_TIVER, '')) !== null;

/** What stands before a number that belongs to it: "caixa de 12", "apto 3". */
const PRENDE_O_NUMERO = conjunto(
  'de do da com por cada so tipo uns umas mais numero em no na pra para x ate a o as os caixa fardo pack cada nao menos',
);
const CONTA_SOLTA = new RegExp(`^(?:\\d{1,2}x?|${NUMERO})$`);
const SO_MEDIDA = new RegExp(`^${MEDIDA}$`);

/** "Pizza 4 queijos", "café 3 corações": the number belongs to what follows it. */
function ehDoNome(numero: string, seguinte: string, procurar: OpcoesDoCorte['procurar']): boolean {
  const valor = String(valorDoNumero(numero));
  return procurar(seguinte).some(({ nome }) => {
    const doNome = palavrasDoNome(nome);
    const lugar = doNome.findIndex((uma) => uma.startsWith(seguinte.slice(0, 4)));
    return Number(valor) > 1 && doNome[lugar - 1] === valor;
  });
}

/** "4 amstel 2 skol uma brahma" are three pieces, "1 coca 2 litros" is one. */
function cortarNasContas(parte: string, procurar: OpcoesDoCorte['procurar']): string[] {
  // "Tira uma heineken" orders none.
  if (/^(?:tira|tirar|retira|retirar|remove|remover|cancela|cancelar|menos|nao)\b/.test(parte))
    return [parte];
  const palavras = parte.split(' ');
  const cortes = palavras.flatMap((palavra, i) => {
    const seguinte = palavras[i + 1] ?? '';
    const conta =
      i > 0 &&
      CONTA_SOLTA.test(palavra) &&
      /^[a-z]/.test(seguinte) &&
      !SO_MEDIDA.test(seguinte) &&
      (seguinte !== 'x' || /^[a-z]/.test(palavras[i + 2] ?? '')) &&
      !PRENDE_O_NUMERO.has(palavras[i - 1] ?? '') &&
      !ehDoNome(palavra, seguinte, procurar);
    return conta ? [i] : [];
  });
  if (cortes.length === 0) return [parte];
  // "2 café 3 corações" is one thing.
  const inteira = procurar(quantidadeETermo(parte).termo.replace(/ \d{1,2}$/, ''));
  if (inteira.some(({ por_aproximacao }) => !por_aproximacao)) return [parte];
  return [0, ...cortes].map((corte, i) => palavras.slice(corte, cortes[i]).join(' '));
}

const cortar = (trecho: string, procurar: OpcoesDoCorte['procurar']): string[] =>
  trecho
    // "Mais" stays with what it adds, and "não quero mais coca" adds nothing.
    .split(/ (?:e |(?=mais )(?<!\bnao [a-z]+ (?:[a-z]+ )?))/)
    .flatMap((parte) => separarOsVerbos(tirarAbertura(parte.trim()).trim()))
    .flatMap((parte) => cortarNasContas(parte, procurar))
    .filter((parte) => parte !== '');

const COMECA_COM_NUMERO = new RegExp(`^(?:mais |\\d|${NUMERO}\\b)`);

/**
 * "Romeu e julieta" is one sweet: parts are joined when together they find one product, and none of them alone finds
 * another. A part with a count of its own is a thing of its own.
 */
function* juntarNomes(partes: readonly string[], procurar: OpcoesDoCorte['procurar']): Generator<string> {
  const unico = (texto: string): string => {
    const { termo } = quantidadeETermo(texto);
    const [achado, ...outros] = termo ? procurar(termo) : [];
    return achado && outros.length === 0 ? achado.id || achado.nome : '';
  };
  /** "Gelo" alone is a thing, whichever it is. */
  const eDeSi = (texto: string): boolean => {
    const achados = procurar(quantidadeETermo(texto).termo);
    return (
      achados.length > 1 &&
      achados.length < 5 &&
      achados.every((um) => !um.por_aproximacao && !um.pela_categoria)
    );
  };
  const saoUmSo = (janela: readonly string[]): boolean => {
    if (janela.slice(1).some((parte) => COMECA_COM_NUMERO.test(parte))) return false;
    if (janela.every((parte) => unico(parte) !== '' || eDeSi(parte)) && janela.some(eDeSi)) return false;
    const produtos = new Set(janela.map(unico).filter((produto) => produto !== ''));
    if (produtos.size > 1) return false;
    const juntos = unico(janela.join(' e '));
    return juntos !== '' && (produtos.size === 0 || produtos.has(juntos));
  };

  for (let i = 0; i < partes.length; ) {
    const tamanhos = [4, 3, 2].filter((tamanho) => i + tamanho <= partes.length);
    const tamanho = tamanhos.find((quantas) => saoUmSo(partes.slice(i, i + quantas))) ?? 1;
    yield partes.slice(i, i + tamanho).join(' e ');
    i += tamanho;
  }
}

const SO_O_TAMANHO = /^\d{3,4} *(?:ml|l)?$/;
const SO_A_CONTA = new RegExp(`^${NUMERO}$`);

/** A size alone belongs to what stands before it ("amstel lata, 350"), a count alone to what follows ("3, amstel"). */
function* costurarOsNumeros(
  pedacos: Iterable<string>,
  { numerosSaoQuantidade, maximo }: OpcoesDoCorte,
): Generator<string> {
  /** The last piece: a size may still follow it, or the thing that it counts. */
  let ultimo = '';
  for (const pedaco of pedacos) {
    if (ultimo && SO_O_TAMANHO.test(pedaco)) {
      ultimo += ` ${pedaco}`;
      continue;
    }
    const conta = numerosSaoQuantidade && SO_A_CONTA.test(ultimo) ? valorDoNumero(ultimo) : 0;
    if (conta >= 1 && conta <= maximo && !COMECA_COM_NUMERO.test(pedaco)) {
      ultimo = `${conta} ${pedaco.replace(/^(?:os?|as?) /, '')}`;
      continue;
    }
    if (ultimo) yield ultimo;
    ultimo = pedaco;
  }
  if (ultimo) yield ultimo;
}
