/*
 * Finds three kinds of claims that an answer has no ground for: that something does not expire
 * though a text gives it a term, a measure that nobody wrote, and how busy the shop is right now.
 * Each check takes one sentence, looks for its wording first, and returns false as soon as that is
 * missing.
 */
import { cheias, dizemOMesmo, pontosDe } from './apoio.ts';
import { ditosDaLoja } from './escrito.ts';
import { dizem, oracoesDe, palavrasDaFrase } from './oracoes.ts';
import type { Sabe } from './saber.ts';
import type { Frase } from './trechos.ts';

const SEM_PRAZO =
  /\b(?:(?:nao tem|sem) (?:validade|prazo|vencimento)|nao (?:vence|expira|perde a validade)\w*|(?:vale|valem) (?:pra|para) sempre)\b/;
const VALE = /\b(?:val(?:e|em|idade|ido|ida)|vencem?|prazo|expiram?|usar em)\b/;
const TEMPO = /\b\d+ (?:dias?|mes|meses|horas?|anos?|semanas?)\b/;

/** "O pacote não tem validade", where it is good for 45 days. */
export function tiraOPrazo(frase: Frase, { dados, pergunta }: Sabe): boolean {
  if (!oracoesDe(frase).some((dita) => SEM_PRAZO.test(dita))) return false;
  // Her question is added because the answer may leave the subject out. Words of validity are
  // dropped, or any text about a term would match by "validade" instead of by "pacote".
  const ditos = cheias(pontosDe([...palavrasDaFrase(frase), ...pergunta])).filter(
    ({ normal }) => !VALE.test(normal),
  );
  return dizem(dados.textosDaLoja, VALE).some(
    (texto) =>
      TEMPO.test(texto) &&
      cheias(pontosDe(texto.split(' '))).some(
        (um) => !um.numero && ditos.some((dito) => dizemOMesmo(um, dito)),
      ),
  );
}

/**
 * The g flag serves matchAll. A global pattern keeps its place between calls of test, so the check
 * below uses search, which does not.
 */
const MEDIDA = /\b(\d+(?:,\d+)?) ?(k?g|gramas?|quilos?|ml|l|litros?|cm|centimetros?)\b/g;

/** "A pequena tem 400g", where nobody has written what it weighs. */
export function inventaMedida(frase: Frase, { dados, perguntou }: Sabe): boolean {
  if (frase.some(({ ato }) => ato === 'dica' || ato === 'como') || perguntou.has('dica')) return false;
  const ditas = oracoesDe(frase);
  if (
    !ditas.some((dita) => dita.search(MEDIDA) >= 0 && /\b(?:tem|vem com|pesa\w*|mede\w*|sao|de)\b/.test(dita))
  )
    return false;
  const numeros = ditas.flatMap((dita) => [...dita.matchAll(MEDIDA)].map(([, n = '']) => n));
  const escritos = [...ditosDaLoja(dados), dados.mensagem, ...dados.catalogo.map(({ nome }) => nome)].join(
    ' ',
  );
  // One written number clears the whole sentence: with "400g" and "500g" said and only 500
  // written, this is false. The guards keep 40 from being found inside 400, or 5 inside 2,5.
  return numeros.every((n) => !new RegExp(`(?<![\\d,])${n}(?![\\d])`).test(escritos));
}

/**
 * The lookahead leaves out "cheia de" and the like, which tell of a filling and not of people.
 */
const MOVIMENTO =
  /\b(?:ta|esta|estamos) (?:bem |super |tudo )?(?:tranquil[oa]|vazi[oa]|chei[oa]|calm[oa]|lotad[oa]|sem fila|corrid[oa])\b(?! d[eao]\b)|\b(?:uma?|dois|duas|tres|\d+) (?:clientes?|pessoas?) (?:na frente|na fila|esperando)\b/;
const DE_MOVIMENTO = /\b(?:agora|hoje|amanha|fila|chei[oa]|lotad[oa]|movimento|vaga|horario)\b/;

/** "Agora está tranquilo, só um na fila": nobody who writes here sees it. */
export const veALoja = (frase: Frase, { pergunta }: Sabe): boolean =>
  oracoesDe(frase).some((dita) => MOVIMENTO.test(dita) && DE_MOVIMENTO.test(`${dita} ${pergunta.join(' ')}`));
