import { conjunto, frases, simplificar } from '../../whatsapp/frases.ts';
import { palavrasDe, palavrasDoCadastro } from '../cadastro.ts';
import { ehRecusado } from '../comando.ts';
import { comAlgarismos, numerosDitos } from '../conversa/conferir/numeros.ts';
import { palavrasDaTela } from '../destinos.ts';
import { depoisDe } from '../frase/inicio.ts';
import { falaDePreco } from '../frase/perguntas.ts';
import { preferenciasDaFrase } from '../opcoes.ts';
import { parecido, soaParecido, som } from '../sons.ts';
import { INICIO_DO_COMANDO } from './instrucao.ts';

type Catalogo = readonly { nome: string }[];

const ANTES_DE_POR = frases('e, ai, o, oh, ei, opa, agora');
const PONDO =
  /^(?:inclui|inclua|adicion[ae]|acrescenta|coloca|coloque|bota|bote|joga|poe|ponha|separ[ae]|lanca|lance|registra|manda|mande|me ve|me da|me de|traz|traga|(?:eu )?(?:quero|queria|vou querer|vou levar)(?! saber))\b/;
const ANTES_DE_TIRAR = frases('e, ai, pode, entao, agora, so, ne');
const TIRANDO = /^(?:tira|tirar|tire|remove|remover|retira|retirar|troca|trocar|muda|mudar)\b/;

/** What a command may not come from: each command, and the phrases that never meant it. */
const NUNCA: readonly (readonly [comando: RegExp, frase: (s: string) => boolean])[] = [
  [/^abre (?:o )?caixa\b/, (s) => !/\babr/.test(s) || !/\bcaixa\b/.test(s)],
  [/^fecha (?:o )?caixa\b/, (s) => !/\b(?:fech|encerr)/.test(s) || !/\bcaixa\b/.test(s)],
  [/^tem\b/, falaDePreco],
  [/^(?:tem|quanto custa)\b/, (s) => depoisDe(ANTES_DE_POR, PONDO, s) !== null],
  [/^coloca\b/, (s) => /\b(?:quanto|qto)\b/.test(s)],
  [/^(?:coloca|quanto da)\b/, (s) => depoisDe(ANTES_DE_TIRAR, TIRANDO, s) !== null],
  [
    /^formas de pagamento\b/,
    (s) => !/\b(?:pix|cartao|credito|debito|dinheiro|formas?|pagamentos?|pagaram|entrou no)\b/.test(s),
  ],
];

/** Whether a rewriting says something that the person did not, or lacks what matters. */
export function aIAInventou(reescrita: string, frase: string, catalogo: Catalogo = []): boolean {
  const t = simplificar(reescrita);
  const s = simplificar(frase);
  return (
    NUNCA.some(([comando, naoPede]) => comando.test(t) && naoPede(s)) ||
    perdeuOJeito(t, s, catalogo) ||
    abreOutraTela(t, s) ||
    (!t.startsWith('cancela') && ehRecusado(s, catalogo)) ||
    contouSozinha(reescrita, frase) ||
    oQueAIACorrigiu(reescrita, frase, catalogo) === null
  );
}

/** "The cheapest wine" is not "wine". */
function perdeuOJeito(t: string, s: string, catalogo: Catalogo): boolean {
  const pedido = preferenciasDaFrase(s, catalogo);
  const escrito = preferenciasDaFrase(t, catalogo);
  return (['normal', 'maior', 'menor', 'barato', 'caro'] as const).some(
    (jeito) => pedido[jeito] && !escrito[jeito],
  );
}

function abreOutraTela(t: string, s: string): boolean {
  const [, tela] = /^abre (?!(?:o )?caixa\b)(.+)$/.exec(t) ?? [];
  const ditas = palavrasDe(s);
  return !palavrasDaTela(tela ?? '').every((palavra) =>
    ditas.some((dita) => dita === palavra || parecido(dita, palavra)),
  );
}

/** Quantities and the money in the till come from the person alone. One of a thing goes without saying. */
function contouSozinha(reescrita: string, frase: string): boolean {
  const ditos = numerosDitos([frase]);
  const escrita = comAlgarismos(reescrita);
  const semDizer = escrita.startsWith('abre') ? [] : [1];
  return [...escrita.matchAll(/\d+(?:[.,]\d+)?/g)]
    .map(([numero]) => Number(numero.replace(',', '.')))
    .some((numero) => !ditos.has(numero) && !semDizer.includes(numero));
}

/** They belong to the command, and need not have been said. */
const SEM_CONFERIR = conjunto('e de da do das dos a o as os com um uma hoje ontem semana mes caixa tela');
const PALAVRAS_CORRIGIDAS = 2;

/**
 * The words that the AI brought along and that sound like what was said: the ear had misheard a name. Null when they
 * are its own invention.
 */
export function oQueAIACorrigiu(reescrita: string, frase: string, catalogo: Catalogo = []): string[] | null {
  const ditas = palavrasDe(simplificar(frase));
  const novas = palavrasDe(simplificar(reescrita).replace(INICIO_DO_COMANDO, '')).filter(
    (palavra) => temNome(palavra) && !ditas.some((dita) => ehAMesma(dita, palavra)),
  );
  const corrigidas = [...new Set(novas)];
  if (corrigidas.length === 0) return [];

  const doCadastro = palavrasDoCadastro(catalogo);
  const ehDoCadastro = (palavra: string) =>
    palavra.length >= 3 && !/\d/.test(palavra) && doCadastro.has(palavra);
  const estranhas = ditas.filter(
    (palavra) => palavra.length >= 3 && temNome(palavra) && !ehDoCadastro(palavra),
  );
  // The ear cuts names in two.
  const ouvidas = [...estranhas, ...estranhas.map((palavra, i) => palavra + (estranhas[i + 1] ?? ''))];
  return corrigidas.length <= PALAVRAS_CORRIGIDAS &&
    corrigidas.every((nova) => ehDoCadastro(nova) && ouvidas.some((ouvida) => soaParecido(ouvida, nova)))
    ? corrigidas
    : null;
}

const temNome = (palavra: string): boolean => !/^\d+$/.test(palavra) && !SEM_CONFERIR.has(palavra);

const raiz = (palavra: string): string =>
  palavra.replace(/([aeou])is$/, '$1l').replace(/(?:oes|aes|es|s)$/, '');

const ehAMesma = (dita: string, escrita: string): boolean =>
  dita === escrita ||
  raiz(dita) === raiz(escrita) ||
  parecido(dita, escrita) ||
  (escrita.length >= 4 && som(dita) === som(escrita));
