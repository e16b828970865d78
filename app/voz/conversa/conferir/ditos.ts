import { semAcentos } from '../../../lingua/frases.ts';
import { valorFalado } from '../../../lingua/valor.ts';
import { linhaDa } from '../../maos/acoes.ts';
import type { Acao, VoiceAction } from '../../maos/tipos.ts';
import { ehPesado, unidadeDe } from '../../unidades.ts';
import type { RememberedUtterance, VoiceTurnReply } from '../tipos.ts';
import { oCadastroNaoMexeNoVizinho } from './cadastro.ts';
import { confirmou } from './confirmacao.ts';
import { comOQueEntra } from './dinheiro.ts';
import { digitosDitos, medidas, numerosDitos } from './numeros.ts';

const FALAS_LEMBRADAS = 2;
const MEIO_CENTAVO = 0.005;
const MEIA_GRAMA = 0.0005;

const SEM_VALOR = 'Não peguei o valor direito. Fala de novo?';
const SEM_NUMEROS = 'Não peguei os números direito. Fala de novo, devagar?';

/** What the person said, as far as it can vouch for a number. */
interface Dito {
  numero(valor: number): boolean;
  /** Ten loaves are no ten kilos. */
  peso(quilos: number, preco: number): boolean;
  medida(medida: string): boolean;
  algarismos(codigo: string): boolean;
}

/**
 * The answer without what moves money or stock by a number that nobody said. `naoDito` then asks for the last one.
 * `historico` is what the voice still remembers, oldest first, and `total` what the cart comes to.
 */
export function semOQueNaoFoiDito(
  lida: VoiceTurnReply,
  historico: readonly RememberedUtterance[] = [],
  total = 0,
): VoiceTurnReply {
  const dobrada = oCadastroNaoMexeNoVizinho(lida);
  const dito = oQueFoiDito(falasQueValem(lida.ouvi, historico));
  const confirmado = confirmou(lida.ouvi, historico);

  const aPagar = comOQueEntra(dobrada.acoes, total);

  const perguntas: string[] = [];
  const acoes = dobrada.acoes.filter((acao) => {
    const pergunta = fazPor(acao, aPagar, dito) ? null : oQueFalta(acao, dito);
    if (pergunta) perguntas.push(pergunta);
    return !pergunta;
  });
  const naoDito = perguntas.at(-1);
  return {
    ...dobrada,
    acoes: acoes.map((acao) => comOQueFoiDito(acao, dito, confirmado)),
    ...(naoDito && { naoDito }),
  };
}

/** The sentence, and the last ones before it: "tira cinquenta", "da gaveta", "isso". */
export const falasQueValem = (ouvi: string, historico: readonly RememberedUtterance[]): string[] => [
  ouvi,
  ...historico
    .filter(({ quem }) => quem === 'eu')
    .slice(-FALAS_LEMBRADAS)
    .map(({ texto }) => texto),
];

function oQueFoiDito(textos: readonly string[]): Dito {
  const numeros = [...numerosDitos(textos)];
  const tamanhos = new Set(textos.flatMap(medidas));
  const digitos = digitosDitos(textos);
  const numero = (valor: number) => numeros.some((numero) => Math.abs(numero - valor) < MEIO_CENTAVO);
  const emQuilos = textos.some((texto) => /\b(?:kgs?|quilos?|kilos?)\b|\dkg/i.test(texto));
  return {
    numero,
    peso: (quilos, preco) =>
      (emQuilos && numero(quilos)) ||
      numeros.some((gramas) => gramas >= 20 && Math.abs(gramas / 1000 - quilos) < MEIA_GRAMA) ||
      // "Cinco reais de mortadela."
      (!Number.isInteger(quilos) && numero(Math.round(quilos * preco * 10) / 10)),
    medida: (medida) => tamanhos.has(medida),
    algarismos: (codigo) => digitos.includes(codigo),
  };
}

/** "Faz por vinte": what is left to pay was said, and the discount follows from it. */
const fazPor = (acao: VoiceAction, aPagar: number, dito: Dito): boolean =>
  acao.tipo === 'desconto' &&
  acao.valor !== undefined &&
  dito.numero((acao.produto?.preco ?? aPagar) - acao.valor);

/** The question to ask when an action stands on something unsaid; null when all of it was said. */
function oQueFalta(acao: VoiceAction, dito: Dito): string | null {
  if (acao.tipo === 'vitrine') {
    if ('valor' in acao && !dito.numero(acao.valor)) {
      return acao.campo === 'preco'
        ? 'Não peguei o preço direito. Fala o valor de novo?'
        : 'Não peguei o número direito. Fala de novo?';
    }
    const [palavra] = acao.termo.split(' ');
    return medidas(acao.termo).every(dito.medida)
      ? null
      : `Qual ${palavra}? Fala o tamanho ou o nome inteiro.`;
  }
  if (acao.tipo === 'colocar' || acao.tipo === 'anotar') {
    const { produto, quantidade } = acao;
    const unidade = unidadeDe(produto);
    // "Um metro e vinte", "setenta centímetros".
    const emPartes = [quantidade, quantidade * 100, (quantidade % 1) * 100];
    const disse = ehPesado(produto) ? dito.peso(quantidade, produto.preco) : emPartes.some(dito.numero);
    return !unidade || disse ? null : `${unidade.quanto} de ${produto.nome}?`;
  }
  if (acao.tipo === 'preencher') return podePreencher(acao, dito) ? null : SEM_VALOR;
  const { numeros, codigos } = linhaDa(acao);
  if (codigos?.(acao).some((codigo = '') => !dito.algarismos(codigo))) return SEM_NUMEROS;
  return numeros?.(acao).some((valor) => valor !== undefined && !dito.numero(valor)) ? SEM_VALOR : null;
}

/** Fields of the till's screen in which a number is money or stock, by any name that the page gives them. */
const DE_DINHEIRO =
  /preco|valor|custo|desconto|acrescimo|troco|recebido|dinheiro|taxa|total|sangria|suprimento|estoque|r\$|0,00/;

/** A field answers to any part of its name, so one that seems to be no money may be. Codes are said in groups. */
function podePreencher({ campo, texto }: Acao<'preencher'>, dito: Dito): boolean {
  const ehDinheiro = DE_DINHEIRO.test(semAcentos(campo));
  const valor = valorFalado(texto.replace('%', ''));
  if (valor === null) return !ehDinheiro || !/\d/.test(texto);
  return dito.numero(valor) || (!ehDinheiro && dito.algarismos(texto.replace(/\D/g, '')));
}

/** Where the till asks for an amount by itself, one that nobody said is left for it to ask. */
function comOQueFoiDito(acao: VoiceAction, dito: Dito, confirmado: boolean): VoiceAction {
  switch (acao.tipo) {
    case 'clicar':
    case 'apertar':
      return { ...acao, confirmado };
    case 'abrir_caixa':
      return { ...acao, valor: seDito(acao.valor, dito) };
    case 'pagar':
      return { ...acao, recebido: seDito(acao.recebido, dito) };
    default:
      return acao;
  }
}

const seDito = (valor: number | null, dito: Dito): number | null =>
  valor !== null && dito.numero(valor) ? valor : null;
