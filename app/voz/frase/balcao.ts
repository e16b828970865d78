import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { frases } from '../../whatsapp/frases.ts';
import { palavrasDe, palavrasDoCadastro } from '../cadastro.ts';
import { valorFalado } from '../numeros.ts';
import { EMBALAGEM } from '../sons.ts';
import { depoisDe, semInicio } from './inicio.ts';

/** Not "o": it is the article of "o cliente quer um gelo". */
const ENCHIMENTO = frases(
  'e, tipo, tipo assim, assim, mano, cara, velho, veio, bicho, olha, oh, ei, opa, entao, ne, hum, hmm, ah',
  'bah, tche, uai, oxe, oxente, eita, vixe, rapaz',
);
const VOCATIVO =
  /\b(?:meu querido|minha querida|meu amigo|minha amiga|meu rei|minha rainha|meu irmao|meu chapa|parceir[oa]|chefe|patrao|patroa|querid[oa]|irmao|campeao)\b/g;
const ANTES_DO_PEDIDO = frases('e, ai, o, oh, ei, mano');
const VE_SE_TEM =
  /^(?:ve|veja|olha|olhe|confere|confira|checa|da uma olhada|sabe|me diz|me fala) (?:(?:pra mim|para mim|pra nos|para nos|ai|la) )*se ((?:tem|ainda tem|sobrou)\b.*)$/;

/** "Xis salada" and "dois PF", as their names have it. */
const COMO_SE_ESCREVE = new Map([
  ['xis', 'x'],
  ['pf', 'prato feito'],
]);

/** What people say at a counter, in the words that the rules know. */
export function fraseDoBalcao(t: string, catalogo: readonly { nome: string }[] = []): string {
  const semVocativo = semInicio(ENCHIMENTO, t).replace(VOCATIVO, ' ');
  const pergunta = semVocativo.startsWith(' ') ? null : depoisDe(ANTES_DO_PEDIDO, VE_SE_TEM, semVocativo);

  const doCadastro = palavrasDoCadastro(catalogo);
  const palavras = comNumerosGrandes(palavrasDe(pergunta?.[1] ?? semVocativo)).map((palavra) => {
    if (doCadastro.has(palavra) || doCadastro.has(palavra.replace(/s$/, ''))) return palavra;
    const escrita = COMO_SE_ESCREVE.get(palavra);
    if (escrita) return escrita;
    // A "caixinha" of cream is no case of it.
    const bases = palavra.length < 6 || /^caixinhas?$/.test(palavra) ? [] : baseDoDiminutivo(palavra);
    return bases.find((base) => doCadastro.has(base) || EMBALAGEM.has(base)) ?? palavra;
  });
  const frase = palavras.join(' ');
  const escreveDimensoes = [...doCadastro].some((palavra) => /\dx\d/.test(palavra));
  return escreveDimensoes ? frase.replace(/\b(\d+) (?:por|x) (?=\d)/g, '$1x') : frase;
}

/**
 * Sizes stand in digits in the catalogue: "trezentos e cinquenta" is 350. So do the quantities that an order would tear
 * apart at their "e": "vinte e cinco águas" are no five. Up to twelve they stay words.
 */
function comNumerosGrandes(palavras: readonly string[]): string[] {
  const prontas: string[] = [];
  for (let i = 0; i < palavras.length; i++) {
    const palavra = palavras[i] ?? '';
    const valor = POR_EXTENSO.get(palavra) ?? 0;
    let fim = i + 1;
    if (valor >= 100) {
      while (continua(palavras[fim])) fim++;
      while (palavras[fim - 1] === 'e') fim--;
    } else if (valor >= 20 && palavras[fim] === 'e' && ehUnidade(palavras[fim + 1])) {
      fim += 2;
    }
    prontas.push(valor > 12 ? String(valorFalado(palavras.slice(i, fim).join(' ')) ?? palavra) : palavra);
    i = fim - 1;
  }
  return prontas;
}

const continua = (palavra = ''): boolean => palavra === 'e' || (POR_EXTENSO.get(palavra) ?? 100) < 100;
const ehUnidade = (palavra = ''): boolean => {
  const valor = POR_EXTENSO.get(palavra) ?? 0;
  return valor > 0 && valor < 10;
};

/** What a diminutive may be made of: "coquinha" is "coca", "latinha" is "lata". */
export function baseDoDiminutivo(palavra: string): string[] {
  const [, antesDoZ, fimDoZ = ''] = /^(.{2,})zinh([oa]s?)$/.exec(palavra) ?? [];
  if (antesDoZ) return [antesDoZ, antesDoZ + fimDoZ];
  const [, raiz, vogal, s = ''] = /^(.{2,})inh([oa])(s?)$/.exec(palavra) ?? [];
  if (!raiz) return [];
  const raizes = new Set([raiz.replace(/qu$/, 'c').replace(/gu$/, 'g'), raiz]);
  const outra = vogal === 'a' ? 'o' : 'a';
  return [...raizes].flatMap((uma) => [`${uma}${vogal}${s}`, `${uma}${outra}${s}`, uma]);
}
