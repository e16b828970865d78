/*
 * Turns recent utterances into search words for products, such as catalogoNumerado looks for
 * inside unaccented names. A named occasion brings in the goods of its kit, and the remaining
 * words follow once filler is dropped.
 */
import { conjunto, simplificar } from '../../lingua/frases.ts';

const PALAVRAS_QUE_NAO_SAO_ASSUNTO = conjunto(`
  vuzevi gemini quanto quero coloca colocar pode esse essa isso aquele aquela tem voce para pra com sem mais menos uma
  dois duas tres reais real fecha fechar venda caixa agora entao beleza obrigado valeu qual quais diferenca melhor
`);

/** What belongs to an occasion, by the words in product names. */
const KITS = Object.entries({
  churrasco:
    'carvao,picanha,linguica,costela,alcatra,fraldinha,maminha,contrafile,cupim,coracao,asa,coxa,sal grosso,farofa,pao de alho,cerveja,refrigerante,gelo,espeto,acendedor',
  'cesta basica': 'arroz,feijao,oleo,acucar,cafe,macarrao,farinha,sal,leite,sabao,papel higienico',
  'cafe da manha': 'cafe,leite,pao,manteiga,margarina,queijo,presunto,acucar,achocolatado,biscoito',
  festa: 'refrigerante,cerveja,gelo,salgadinho,copo,prato,guardanapo,bala,doce',
  feijoada: 'feijao preto,calabresa,bacon,costelinha,paio,carne seca,linguica,couve,laranja,farofa',
}).map(([nome, palavras]) => ({ nome, palavras: palavras.split(',') }));

const LETRAS_DE_UM_ASSUNTO = 4;
const ASSUNTOS_NO_MAXIMO = 12;

/** What the last utterances are about: the goods of the occasions they name, then their own words. */
export function assuntosDaConversa(textos: readonly string[]): string[] {
  const ditos = textos.map(simplificar);
  // The spaces around both sides make this a match of whole words, plural included: "festas"
  // counts as "festa", "manifesta" does not.
  const doKit = KITS.filter(({ nome }) =>
    ditos.some((dito) => [`${nome} `, `${nome}s `].some((kit) => ` ${dito} `.includes(` ${kit}`))),
  ).flatMap(({ palavras }) => palavras);
  // Length is checked before the final s goes, so "ovos" passes with four letters and becomes
  // "ovo".
  const palavras = ditos
    .flatMap((dito) => dito.split(' '))
    .filter(
      (palavra) =>
        palavra.length >= LETRAS_DE_UM_ASSUNTO &&
        !PALAVRAS_QUE_NAO_SAO_ASSUNTO.has(palavra) &&
        !KITS.some(({ nome }) => nome === palavra),
    )
    .map((palavra) => palavra.replace(/s$/, ''));
  // The limit applies to the spoken words, earliest first; kit goods come in full.
  return [...new Set(doKit), ...[...new Set(palavras)].slice(0, ASSUNTOS_NO_MAXIMO)];
}
