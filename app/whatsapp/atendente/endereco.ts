import { conjunto, frases, simplificar } from '../../lingua/frases.ts';

/** An address as it comes: in pieces, in any order, with corrections. */

const RUA = frases(
  'rua, r, avenida, av, travessa, alameda, estrada, rodovia, praça, beco, viela, ladeira, largo, servidão, condomínio, chácara, sítio',
);
const SO_O_DE_SEMPRE = frases(
  'o, a, eh, e, no, na, de, do, da, em, pra, pro, para, meu, minha, mesmo, mesma, sempre, endereço, casa, lugar, local, aqui, lá, de sempre, vocês, já, tem, têm, sabe, sabem, conhece, igual, última, vez, outra, anterior',
  'prédio, apartamento, apê, ap, apto, trabalho, serviço, portaria, loja',
  'semana, passada, ontem, antes, passei, mandei, falei, disse, escrevi, manda, entrega, está, tá, aí, cima, acima, cadastro, cadastrado, site, que',
);
/** "Em casa" says no more than that it is to be delivered. */
const LEMBRA = frases(
  'mesmo, mesma, sempre, endereço, de sempre, já, têm, tem, sabe, sabem, conhece, igual, última, outra, anterior, semana, passada, ontem, antes',
  'passei, mandei, falei, disse, escrevi, cima, acima, cadastro, cadastrado, site',
);
const EM_VOLTA_DO_NUMERO = conjunto(
  'mas o a e eh não número n na verdade certo casa endereço da tá está errado errei trocado digo sim',
);
const ESTA_ERRADO = frases('errado, errei, troca, trocar, muda, mudar, outro, corrige, corrigir');

/** "Apto 12, bloco B" tells the courier where to go once he is there. */
const DENTRO_DO_PREDIO =
  /\b(?:ap(?:to|artamento)?|conj(?:unto)?|cj|bl(?:oco)?|torre|sala|andar|interfone)\b\.? ?\w+|\d+[ºo°]? andar|\b(?:fundos|térreo)\b/gi;
/** "Rua 13 de Maio", "Avenida 7": such a number is the street's own. */
const DO_NOME_DA_RUA =
  /\b(?:rua|r|avenida|av|travessa|alameda|praça|rodovia|br)\b\.? \d+\b|\b\d+º? de [a-zç]{4,}/gi;
const DA_CASA = /\d|\bs\/n\b|(?:sem|sei) (?:o )?n[uú]mero/i;
const SO_A_CASA = /^\W*(?:(?:é|eh|a|o|casa|n|nº|num|n[uú]mero)\b\W*)*\d+ ?[a-z]?\W*$/i;

/** "Meu endereço é", "anota o endereço:". */
const ANUNCIO = /^[^:\d]*endereço[^:\d]*: *|^(?:o )?(?:meu )?endereço (?:é|eh) /i;
/** "Muda o endereço, é na Rua Setúbal", "agora é rua nova 3": what was said before the street names no place. */
const ANTES_DA_RUA = frases(
  'o, a, e, é, mas, só, que, na, no, pra, para, de, em, aqui, agora, hoje, então, certo, correto, novo, meu, endereço, vai, ser, fica, está, tá, eu, moro, mudei, me mudei',
  'muda, mudar, mudou, troca, trocar, trocou, corrige, corrigir, manda, mandar, entrega, entregar, entregue, deixa, deixar, anota, errei, errado, desculpa, desculpe, ops, opa, ah, moça, moço, por favor, pode, quero',
);
const RUA_DITA = /\b(?:rua|r\.|avenida|av\b\.?|travessa|alameda|estrada|rodovia|praça|beco|ladeira) /i;

/** "Aqui é Lourdes, da | Rua Vidal de Negreiros, 215": who says where she lives says it for the courier. */
export function comOndeMora(dito: string): readonly [quem: string, onde: string] {
  const rua = dito.search(RUA_DITA);
  const onde = rua > 0 ? dito.slice(rua) : '';
  return achaAPorta(onde) ? [dito.slice(0, rua).replace(/[, ]+(?:d[ao]|n[ao])? *$/i, ''), onde] : [dito, ''];
}

const semOComeco = (dito: string): string => {
  const rua = dito.search(RUA_DITA);
  return rua > 0 && ANTES_DA_RUA.formam(simplificar(dito.slice(0, rua))) ? dito.slice(rua) : dito;
};

/** "Moro na rua do campo", "é rua nova 3", "pra obra da rua nova", "aqui é a Lia, da rua nova 3". */
const CAMINHO =
  /^(?:(?:é )?aqui n[ao]|(?:(?:eu|el[ea]) )?(?:mor[ao]|é|fica|tá|está) (?:n[ao]|em)|pr[ao]|d[ao]|é(?= (?:r|rua|av|avenida|travessa)\b)) (?=\S+ \S)/i;

/** "Entregar na Alcindo", and then "Cacela 950": a street's name may have been cut in two. */
const COMECO_DA_RUA = / (?:n[ao]|em|pr[ao]) ((?:(?!casa\b|loja\b|minha\b|meu\b|mesm)[a-zà-ú.]{3,} ?){1,3})$/i;

/** "Aqui é o seu Ivo da Felipe Camarão", and then "512, Bom Fim". */
const DE_QUE_RUA = /^(?:.* )?aqui (?:é|eh|quem fala é) .+? d[ao] ((?:[a-zà-ú.]{3,} ?){1,3})$/i;

/** "O guri aprendeu a pedalar! Bento", and then "Gonçalves 3395". */
const NOME_NO_FIM = /[.!?,;] ((?:[A-ZÀ-Ú][a-zà-ú]+ ?){1,3})$/;

/** A street with the first words of its name, where they were taken for a part of what was said before it. */
export const comOComeco = (dito: string, antes = ''): string => {
  const cortada =
    COMECO_DA_RUA.exec(antes.trim()) ?? DE_QUE_RUA.exec(antes.trim()) ?? NOME_NO_FIM.exec(antes.trim());
  const [, comeco] = RUA.estaEm(simplificar(dito)) ? [] : (cortada ?? []);
  return comeco && achaAPorta(dito) ? `${comeco.trim()} ${dito}` : dito;
};

/** "Cacela 950, é pro pessoal do trabalho": what stands behind the door is for whoever brings it. */
export const semORecado = (dito: string): readonly [onde: string, recado: string] => {
  const [, onde = dito, recado = ''] = /^(.*\d.*?), ?((?:é|eh) (?:pr[oa]s?|para) .+)$/i.exec(dito) ?? [];
  return [onde, recado];
};

const temNumero = (onde: string): boolean =>
  DA_CASA.test(onde.replace(DO_NOME_DA_RUA, '').replace(DENTRO_DO_PREDIO, ''));

/** "1290, apartamento 101", without a word of the street. */
const ehSoAPorta = (onde: string): boolean => SO_A_CASA.test(onde.replace(DENTRO_DO_PREDIO, ''));

export const dizOApartamento = (endereco: string): boolean => endereco.search(DENTRO_DO_PREDIO) >= 0;

/** "Condomínio Bela Vista, bloco 3 ap 204": whoever brings things there knows it by its name. */
const CONDOMINIO = /\b(?:condom[ií]nio|residencial|edif[ií]cio) (?!d[eoa]\b)[a-zà-ú]{3,}/i;
/** "Sítio Lajedo, depois do posto": out there no street has a name, and no house a number. */
const NA_ROCA =
  /\b(?:s[ií]tio|ch[aá]cara|fazenda|granja|ro[cç]a|povoado|assentamento|ro[cç]ado) (?!d[eoa]\b)[a-zà-ú]{3,}[^,]*,|,[^,]*\b(?:s[ií]tio|ch[aá]cara|fazenda|granja|povoado|assentamento) [a-zà-ú]{2,}/i;
/** "Barraca do Gaúcho, praia de Taperapuã", "pousada Recanto": everybody there knows where that is. */
const TODOS_CONHECEM =
  /\b(?:barraca|quiosque|pousada|hotel|hospital) (?:d[eoa]s? )?(?!(?:praia|aqui|ali|lado|perto|minha|meu)\b)[a-zà-ú]{3,}/i;

/** "No prédio do mercado" finds nobody, and neither does "casa 5". */
export const achaAPorta = (endereco: string): boolean =>
  (temNumero(endereco) && !ehSoAPorta(endereco)) ||
  (CONDOMINIO.test(endereco) && dizOApartamento(endereco)) ||
  NA_ROCA.test(endereco) ||
  TODOS_CONHECEM.test(endereco);

/**
 * The address with what she has just said of it; empty when she takes it back, null for "o de sempre", which only the
 * shop may know.
 */
export function juntarOEndereco(
  endereco: string,
  dito: string,
  { deNovo, noResumo }: { deNovo: boolean; noResumo: boolean },
): string | null {
  const normal = simplificar(dito);
  const onde = semOComeco(dito.replace(ANUNCIO, '').replace(CAMINHO, ''));
  if (!/\d/.test(normal)) {
    if (ESTA_ERRADO.estaEm(normal)) return '';
    if (SO_O_DE_SEMPRE.formam(normal)) return LEMBRA.estaEm(normal) ? null : endereco;
  }
  const [ja, agora] = [endereco.toLowerCase(), onde.toLowerCase()];
  if (ja.includes(agora) || agora.includes(ja)) return ja.length > agora.length ? endereco : onde;
  if (noResumo) {
    const certo = comOutroNumero(endereco, normal);
    if (certo) return certo;
  }

  const rua = { ja: RUA.estaEm(simplificar(endereco)), agora: RUA.estaEm(normal) };
  const porta = { ja: temNumero(endereco), agora: temNumero(onde) };
  // The street stands first, then its number, then what it is beside.
  const antes = `${onde}, ${endereco}`;
  const atras = `${endereco}, ${onde}`;
  if (rua.ja !== rua.agora && !(porta.ja && porta.agora && !ehSoAPorta(endereco)))
    return rua.ja ? atras : antes;
  if (!rua.ja && porta.agora && !porta.ja) return antes;
  // A door takes no street away.
  if (ehSoAPorta(onde)) return `${endereco}, ${semONumeroDe(endereco, onde)}`;
  return deNovo || (porta.agora && rua.agora) ? onde : atras;
}

/** "É 12", "tá errado, é 58 e não 85"; null where she says more than a number. */
function comOutroNumero(endereco: string, normal: string): string | null {
  const ja: readonly string[] = endereco.match(/\d+/g) ?? [];
  const [errado, outroErrado] = (normal.match(/\d+/g) ?? []).filter((um) => ja.includes(um));
  const [numero = '', outro] = normal
    .split(' ')
    .filter((palavra) => !ja.includes(palavra) && !EM_VOLTA_DO_NUMERO.has(palavra));
  if (ja.length === 0 || outro || outroErrado || !/^\d+$/.test(numero)) return null;
  return errado ? endereco.replace(new RegExp(`\\b${errado}\\b`), numero) : comONumero(endereco, numero);
}

/** "Rua 13 de Maio, 200, ap 5" has one number that can be wrong. */
function comONumero(endereco: string, numero: string): string {
  const outros = [DO_NOME_DA_RUA, DENTRO_DO_PREDIO].flatMap((quais) => [...endereco.matchAll(quais)]);
  const daCasa = [...endereco.matchAll(/\d+/g)].find(
    ({ index }) => !outros.some((um) => um.index <= index && index < um.index + um[0].length),
  );
  if (!daCasa) return `${endereco}, ${numero}`;
  const fim = daCasa.index + daCasa[0].length;
  return `${endereco.slice(0, daCasa.index)}${numero}${endereco.slice(fim)}`;
}

/** "1290, apartamento 101", behind a street that has its 1290 already. */
const semONumeroDe = (endereco: string, porta: string): string =>
  porta.replace(/^\W*(\d+)\W+(?=\w)/, (inicio, numero: string) =>
    endereco.match(/\d+/g)?.includes(numero) ? '' : inicio,
  );
