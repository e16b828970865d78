import type { Coisa } from '../../../lingua/leitura.ts';
import { lerNome } from '../../../produtos/procura/nome.ts';
import { noSingular } from '../../../produtos/procura/plural.ts';
import { abrirProcura, type Procura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { comOsNomesDoCaixa, corrigirPeloSom } from '../../sons.ts';
import { comAlgarismos } from './algarismos.ts';
import { pelaMedida } from './pelaMedida.ts';
import { peloPreco } from './peloPreco.ts';
import type { Prateleira } from './prateleira.ts';

/** "Chopp desse", "cocas iguais", "brahma aqui": whatever is pointed at has a name already. */
const APONTA =
  /\b(?:d?ess[ea]s?|d?est[ea]s?|d?aquel[ea]s?|(?<!d[ao] )mesm[oa]s?|mesm[oa]s?$|igua(?:l|is)|aqui|ai|ali)\b/g;

const PACOTES = 'pacote|pacotinho|saco|saquinho|caixinha|pote|tubo|barra|rolo|vidro|unidade';
/** What goods are sold in. */
export const RECIPIENTES: ReadonlySet<string> = new Set([
  ...PACOTES.split('|'),
  ...'caixa fardo engradado lata latao garrafa litrao galao balde jarra copo porcao'.split(' '),
]);
/** "Silicone, dois tubos" counts the silicone. */
export const SO_EMBALAGEM = new RegExp(`^(?:${PACOTES})s?$`);
/** "Caixinha de creme de leite", where no product is called a box. A little box of beer holds twelve. */
export const EMBALADO = new RegExp(`^(?:${PACOTES})s? d[eao] `);
const EM_LATA = /\b(?:lata|long neck)\b/i;
/** "A caixa do copo" is one of copos. */
const DE_UM_SO = new RegExp(`^(caixa|fardo|engradado|${PACOTES})(s?) d[ao] `);
/** "Óleo 5w30", of which the ear makes two words. */
const DO_MOTOR = /\b(\d{1,2}) ?w ?(\d\d)\b/;
const EM_PRETO_E_BRANCO = /\bpret[oa]s?(?: e)? branc[oa]s?\b/;
/** What a register leaves out. */
const DE_SOBRA = new RegExp(
  `^(?:${PACOTES}|lata|galao|balde|garrafa)s? d[eao] |\\b(?:tamanho|porte|numero|modelo) `,
  'g',
);

/**
 * A thing by the name that the shop has for it: its numbers in digits, and what the ear misheard as it sounds. `palpite`
 * where that is good enough to ask, and not to sell.
 */
export function chamarPeloNome(coisa: Coisa, prateleira: Prateleira): { coisa: Coisa; palpite: boolean } {
  const { aVenda } = prateleira;
  const apontado = coisa.termo.replace(APONTA, ' ').replace(/ +/g, ' ').trim();
  if (apontado === '') return { coisa, palpite: false };
  const escrito = comAlgarismos(apontado).replace(DE_UM_SO, '$1$2 de ').replace(DO_MOTOR, '$1w$2');
  const emPB = EM_PRETO_E_BRANCO.test(escrito) && aVenda.some(({ nome }) => /\bPB\b/i.test(nome));
  const termo = emPB ? escrito.replace(EM_PRETO_E_BRANCO, 'pb') : escrito;
  const doPreco = peloPreco(termo, aVenda);
  if (doPreco) return { coisa: { ...coisa, termo: doPreco.nome }, palpite: false };
  const procurar = abrirProcura(aVenda);
  const { como } = procurar(termo);
  const semCaixa = termo.replace(EMBALADO, '');
  const simples = como === 'palpite' && semCaixa !== termo ? procurar(semCaixa) : null;
  const cabe = simples?.como === 'certo' && simples.achados.every(({ nome }) => !EM_LATA.test(nome));
  const escritas = [
    cabe ? semCaixa : termo,
    // "Água de um litro e meio" is found as it is said.
    apontado,
    termo.replace(DE_SOBRA, ''),
    // "Cano de meia", of half an inch; a "kit de meia" is one of socks.
    termo.replace(/ meia$/, ' 1/2'),
    // "Zero dez" is 0,10 of a fishing line, and 010 of a guitar string.
    termo.replace(/\b0,(?=\d\d\b)/, '0'),
    // "Linha quarenta" is one of 0,40 mm.
    termo.replace(/(?<=[a-z] )(?:de )?(?=\d[05]$)/, '0,'),
    // "Três tês", as the letter is called.
    termo.replace(/^t[eê]s?(?= |$)/, 'te'),
    // "Um pacote de A4": nobody names the paper.
    termo.replace(/^(?:(?:pacote|resma)s? )?(?:de )?a 4$/, 'papel a 4'),
    // "Caixa d'água" is written in two ways.
    termo.replace(/\bd (?=[aeiou])/g, 'd'),
    comOsNomesDoCaixa(termo, aVenda),
    // "Bodies", "gazes".
    termo.replace(/(?<=[a-z]{2})ies\b/g, 'y').replace(/(?<=[a-z]{2}[cgsz]e)s\b/g, ''),
  ];
  const achadas = escritas.map((uma) => procurar(uma).como);
  const certa = achadas.indexOf('certo');
  const escrita = escritas[certa < 0 ? achadas.indexOf('palpite') : certa];
  if (escrita) return { coisa: { ...coisa, termo: chamadaSo(coisa, escrita, procurar) }, palpite: false };
  // "Uma média" is the coffee, where one name alone holds that word.
  const [unico, outro] = procurar.comEscrito(termo);
  if (unico && !outro) return { coisa: { ...coisa, termo: unico.nome }, palpite: true };
  const medido = pelaMedida(coisa, prateleira);
  if (medido) return { coisa: { ...coisa, termo: medido.nome }, palpite: true };
  const parecido = corrigirPeloSom(termo, aVenda);
  return parecido && procurar(parecido).como !== 'nada'
    ? { coisa: { ...coisa, termo: parecido }, palpite: true }
    : { coisa: { ...coisa, termo }, palpite: false };
}

const SO_ISSO = 0.95;

/**
 * "Duas geladas": what elsewhere only tells how a thing is, counted by itself, is the one that people call so. "Dois copos",
 * beside a beer, are no water that is sold in them.
 */
function chamadaSo({ quantia }: Coisa, termo: string, procurar: Procura<BotCatalogItem>): string {
  const soDizComoVem =
    !procurar.nomeia(termo) &&
    !RECIPIENTES.has(noSingular(termo)) &&
    lerNome(termo).every(({ tipo }) => tipo === 'enfeite');
  if (!quantia || !soDizComoVem) return termo;
  const {
    achados: [unico, outro],
    pontos,
  } = procurar(termo);
  return unico && !outro && pontos > SO_ISSO ? unico.nome : termo;
}
