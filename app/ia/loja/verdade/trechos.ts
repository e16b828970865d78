import { aprendido } from '../../../lingua/aprendido.ts';
import { dinheiroEm } from '../../../lingua/dinheiro.ts';
import { abrirMarcador, type Marcada, type Pesada } from '../../../lingua/marcador/marcador.ts';
import type { PalavrasDaLoja } from '../../../lingua/marcador/palavrasDaLoja.ts';
import { POR_EXTENSO } from '../../../lingua/numeros.ts';
import { nomeia } from './coisas.ts';
import { conteudo } from './escrito.ts';

/** What a part of an answer claims, as the examples name it. */
export type Alegacao =
  | 'gentil'
  | 'pergunta'
  | 'naosei'
  | 'como'
  | 'dica'
  | 'sim'
  | 'vende'
  | 'falta'
  | 'oferta'
  | 'soma'
  | 'agrado'
  | 'anota'
  | 'promete'
  | 'fato'
  | 'horario'
  | 'prazo'
  | 'taxa'
  | 'minimo'
  | 'entrega'
  | 'paga'
  | 'onde'
  | 'contato'
  | 'loja';

/** Goods, a count of them, money, or the case in which something holds. */
export interface Marca {
  papel: Exclude<Marcada['papel'], 'resto'>;
  palavras: readonly string[];
  /** Place of its first word in the part. */
  lugar: number;
  /** Words of the shop's goods that nobody marked: they tell what an amount is for, and claim nothing. */
  solta: boolean;
}

/** Words beside each other that claim one thing, within one sentence. */
export interface Trecho {
  ato: Alegacao;
  /** How likely it claims each thing, from 0 to 1. */
  chances: ReadonlyMap<string, number>;
  palavras: readonly string[];
  /** Where each of them begins in the text. */
  lugares: readonly number[];
  marcas: readonly Marca[];
}

export type Frase = readonly Trecho[];

type Palavra = Pesada & { naLoja: boolean };

let marcador: ReturnType<typeof abrirMarcador> | undefined;

/** Reads what a text in the shop's name claims: an answer, or (`daLoja`) what the shop itself has written. */
export function lerFrases(texto: string, loja: PalavrasDaLoja, daLoja = false): Frase[] {
  marcador ??= abrirMarcador(aprendido('respostas'));
  const marcadas = marcador(texto.normalize('NFC').replace(/\bm[²³]/g, 'metro'), {
    pergunta: daLoja ? 'loja' : '',
    loja,
  });
  const olhadas = loja.olhar(marcadas.map(({ normal }) => normal));
  const frases: Palavra[][] = [[]];
  for (const [i, marcada] of marcadas.entries()) {
    frases.at(-1)?.push({ ...marcada, naLoja: (olhadas[i]?.quantos ?? 0) > 0 });
    // Behind the dot of an address comes no blank.
    if (
      FIM.test(marcada.normal) &&
      (marcada.normal !== '.' ||
        (marcadas[i + 1]?.de !== marcada.ate && !ABREVIADA.test(marcadas[i - 1]?.normal ?? '')))
    )
      frases.push([]);
  }
  return frases
    .filter((frase) => frase.some(({ normal }) => /[a-z0-9]/.test(normal)))
    .map((frase) => partes(frase).map(trechoDe));
}

const FIM = /^(?:[.!?⏎…]|\p{Extended_Pictographic})$/u;
const ABREVIADA = /^(?:av|r|dr|dra|sr|sra|tel|jd|pca|seg|ter|qua|qui|sex|sab|dom|min|aprox)$/;
/** Nothing that is claimed ends with one of these. */
const NAO_TERMINA = /^(?:r\$|[oa]s?|d[aeo]s?|n[ao]s?|em|e|ou|mas|por|pra|pro|para|com|uma?|que|eh|sao)$/;

/** Where one claim ends and the next begins. What has no word of its own goes with what stands before it. */
function partes(frase: readonly Palavra[]): Palavra[][] {
  const atos = frase.map(({ ato }) => ato);
  for (let i = frase.length - 2; i >= 0; i--)
    if (NAO_TERMINA.test(frase[i]?.normal ?? '')) atos[i] = atos[i + 1] ?? '';
  const grupos: Palavra[][] = [];
  let antes = '';
  for (const [i, palavra] of frase.entries()) {
    if (atos[i] === antes) grupos.at(-1)?.push(palavra);
    else grupos.push([palavra]);
    antes = atos[i] ?? '';
  }
  const inteiros: Palavra[][] = [];
  for (const grupo of grupos) {
    const ultimo = inteiros.at(-1);
    const semPausa = !PAUSA.test(ultimo?.at(-1)?.normal ?? '') && !PAUSA.test(grupo[0]?.normal ?? '');
    const minimo = semPausa ? 2 : 1;
    if (ultimo && (palavrasProprias(grupo) < minimo || palavrasProprias(ultimo) < minimo))
      ultimo.push(...grupo);
    else inteiros.push(grupo);
  }
  return inteiros;
}

const PAUSA = /^[,:;()-]$/;

/** Those that say what is claimed, and not of what. */
const palavrasProprias = (grupo: readonly Palavra[]): number =>
  conteudo(grupo.map(({ normal }) => normal)).filter((uma) => !/^\d/.test(uma)).length;

function trechoDe(grupo: readonly Palavra[]): Trecho {
  const ditas = grupo.filter(({ normal }) => /[a-z0-9]/.test(normal));
  const chances = new Map<string, number>();
  for (const { chances: deCada } of ditas)
    for (const [ato, chance] of deCada) chances.set(ato, (chances.get(ato) ?? 0) + chance / ditas.length);
  const [[ato] = ['gentil']] = [...chances].sort(([, a], [, b]) => b - a);
  const palavras = grupo.map(({ normal }) => normal);
  const marcas = marcasDe(grupo, palavras);
  // "O mínimo é R$ 25,00" is the price of nothing.
  const doMinimo =
    /\bminimo (?:eh|de|fica)\b/.test(palavras.join(' ')) && marcas.some(({ papel }) => papel === 'valor');
  return {
    ato: doMinimo ? 'minimo' : (ato as Alegacao),
    chances,
    palavras,
    lugares: grupo.map(({ de }) => de),
    marcas,
  };
}

function marcasDe(grupo: readonly Palavra[], palavras: readonly string[]): Marca[] {
  const deDinheiro = dinheiroEm(palavras);
  const marcas: (Marca & { palavras: string[] })[] = [];
  let antes: Palavra | undefined;
  for (const [lugar, palavra] of grupo.entries()) {
    const { papel: marcado, comeca, normal, naLoja } = palavra;
    const nome = naLoja && !ehNumero(normal) && nomeia(normal) && conteudo([normal]).length > 0;
    const solta = marcado === 'resto' && nome && !deDinheiro.has(lugar);
    const ultimo = marcas.at(-1);
    const aoLado = ultimo !== undefined && ultimo.lugar + ultimo.palavras.length === lugar;
    // "FPS 50" is no amount.
    const deUmNome = aoLado && ultimo.papel === 'coisa' && antes?.papel === 'valor' && marcado === 'valor';
    const conta = marcado === 'resto' && CONTA_PESO.test(`${normal} ${palavras[lugar + 1]}`);
    const pesa = marcado === 'resto' && CONTA_PESO.test(`${palavras[lugar - 1]} ${normal}`);
    // "Doze latas dariam": only words beside it make a number an amount.
    const contaAlgo =
      marcado === 'valor' &&
      !deDinheiro.has(lugar) &&
      ehNumero(normal) &&
      /^(?!reais|contos)[a-z]{3,}s$/.test(palavras[lugar + 1] ?? '');
    const papel =
      conta || pesa || contaAlgo
        ? 'quantia'
        : deDinheiro.has(lugar)
          ? 'valor'
          : solta || (marcado === 'valor' && (nome || deUmNome))
            ? 'coisa'
            : marcado;
    antes = palavra;
    if (papel === 'resto') continue;
    const comecaOutra = papel === 'valor' ? normal === 'r$' : comeca;
    if (aoLado && !comecaOutra && ultimo.papel === papel && ultimo.solta === solta)
      ultimo.palavras.push(normal);
    else marcas.push({ papel, palavras: [normal], lugar, solta });
  }
  return marcas;
}

const ehNumero = (palavra: string): boolean => /^\d[\d.,]*$/.test(palavra) || POR_EXTENSO.has(palavra);
/** "Meio quilo", "2 metros". */
const CONTA_PESO = /^(?:mei[ao]|\d+|dois|duas|tres|quatro|cinco|dez) (?:quilos?|kgs?|metros?|duzias?)$/;
