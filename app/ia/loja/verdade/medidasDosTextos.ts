/*
 * Measures how far an answer is borne out by the shop's own texts. Proofs take two steps:
 * provarTrechos works through a whole sentence and keys its results by Trecho object, then
 * dasProvas picks those of one piece, so both must be given the same objects. The other measures
 * compare the piece, word by word, with the passage that supports it best and with all the rest
 * that is known.
 */
import { horasEm } from './agenda.ts';
import { oQueProvar } from './alegar.ts';
import {
  type Apoio,
  cheias,
  type Encontro,
  encontrar,
  type Ponto,
  pontosDe,
  seNega,
  temPar,
} from './apoio.ts';
import { lerDitos, lerMarcas, OFERECE } from './dito.ts';
import { LEVA_AO_VALOR } from './eventos.ts';
import { EMBALAGEM } from './nomes.ts';
import { estaEscrito, numerosConferem, PROVAS } from './provas.ts';
import type { Sabe } from './saber.ts';
import { contar, type Medidas, type Situacao } from './situacao.ts';
import type { Frase, Trecho } from './trechos.ts';

/** What it claims, as the reader of answers has it. */
export function dosAtos({ pedaco }: Situacao): Medidas {
  // The mean over words, not over trechos: two words with chances of 0.9 and 0.3 give 0.6, and a
  // trecho weighs as much as it has words here. The piece needs at least one word, as its length
  // divides the sum.
  return Object.fromEntries(
    Object.keys(PROVAS).map((ato) => [
      `ato.${ato}`,
      pedaco.reduce((soma, { trecho }) => soma + (trecho.chances.get(ato) ?? 0), 0) / pedaco.length,
    ]),
  );
}

/**
 * These names are both the fields of Provado and the endings of the prova.* measures, so a new one
 * has to be filled in by provarTrechos.
 */
const PROVADAS = ['falhas', 'alega', 'escrito', 'numeros', 'negada', 'naoHa'] as const;
type Provado = Record<(typeof PROVADAS)[number], number>;

export function provarTrechos(frase: Frase, sabe: Sabe): ReadonlyMap<Trecho, Provado> {
  const lidos = lerMarcas(frase, sabe);
  return new Map(
    lerDitos(frase, lidos, sabe).map((dito) => {
      const alegados = oQueProvar(dito, sabe);
      const escrito = estaEscrito(dito, sabe);
      // What the shop has written needs no other proof, so nothing fails then, though alega still
      // counts what was claimed.
      const falhas = escrito ? [] : alegados.filter((ato) => !PROVAS[ato](dito, sabe));
      const provado = {
        falhas: falhas.length,
        alega: alegados.length,
        escrito: Number(escrito),
        numeros: Number(!numerosConferem(dito, sabe)),
        negada: Number(dito.negada),
        // "Temos lasanha sim", where nobody sells or writes of any.
        naoHa: lidos.filter(
          ({ trecho, solta, mencao, palavras }) =>
            trecho === dito.trecho &&
            !solta &&
            !dito.negada &&
            OFERECE.has(trecho.ato) &&
            trecho.ato !== 'pergunta' &&
            mencao?.produtos.length === 0 &&
            sabe.nomear(palavras).length === 0 &&
            cheias(pontosDe(palavras)).some((um) => !sabe.passagens.some((uma) => temPar(um, uma))),
        ).length,
      };
      return [dito.trecho, provado] as const;
    }),
  );
}

export function dasProvas({ pedaco }: Situacao, provas: ReadonlyMap<Trecho, Provado>): Medidas {
  // Words of one trecho all lead to the same object, which the Set keeps once. Of several trechos
  // the worst counts: 1 and 2 falhas give 2, not 3. The 0 stands in when none was proved.
  const destas = [...new Set(pedaco.flatMap(({ trecho }) => provas.get(trecho) ?? []))];
  return Object.fromEntries(
    PROVADAS.map((qual) => [`prova.${qual}`, Math.max(0, ...destas.map((uma) => uma[qual]))]),
  );
}

const ENCONTROS: readonly Encontro[] = ['igual', 'sinonimo', 'frase', 'titulo', 'contrario', 'nada'];

/** How well the shop's own texts say the same. */
export function doApoio(
  qual: string,
  { passagem, encontros, coberto }: Apoio,
  pontos: readonly Ponto[],
): Medidas {
  // encontros and pontos go by the same index. Empty words are left out, but a number stays even
  // when it counts as empty.
  const deCheias = encontros.filter((_, i) => !pontos[i]?.vazia || pontos[i]?.numero !== '');
  const ditas = new Set(pontos.map(({ raiz }) => raiz));
  const dela = [...(passagem?.raizes ?? [])];
  const nega = seNega(pontos);
  // nega is 1 when just the answer denies, -1 when just the text does, and 0 when they agree or
  // there is no passage. contradiz wants more than one word, all of them equal, so that a single
  // shared word is not taken for a contradiction.
  return {
    ...contar(deCheias, qual, ENCONTROS),
    [`${qual}.coberto`]: coberto,
    [`${qual}.nega`]: !passagem || passagem.nega === nega ? 0 : nega ? 1 : -1,
    [`${qual}.textoNega`]: Number(passagem?.nega ?? false),
    [`${qual}.numeroSem`]: encontros.filter((um, i) => pontos[i]?.numero && um !== 'igual').length,
    [`${qual}.contradiz`]: Number(
      passagem !== null &&
        passagem.nega !== nega &&
        deCheias.length > 1 &&
        deCheias.every((um) => um === 'igual'),
    ),
    [`${qual}.volta`]: dela.length > 0 ? dela.filter((uma) => ditas.has(uma)).length / dela.length : 0,
  };
}

/** These only tell that something is noted. */
const DO_PEDIDO = /^(?:anot\w+|inclu\w+|coloquei|adicionei|botei|pront\w+|feito)$/;

/** The words that nothing explains: neither goods nor prices, neither her question nor the shop's texts. */
export function doResto({ pontos, palavras, apoio, sabe, fontes, raizesDela }: Situacao): Medidas {
  const { passagens } = sabe;
  const { raizesDosNomes } = fontes;
  // Hours are held against the shop's by themselves.
  const horas = horasEm(palavras);
  // The end is left out: an hour of two words at 3 covers 3 and 4.
  const deHora = (i: number) => horas.some((uma) => uma.lugar <= i && i < uma.lugar + uma.palavras);
  const suas = cheias(pontos.filter((_, i) => !deHora(i)));
  // Every passage of the text that the best one comes from. Without a best passage the list is
  // empty.
  const noTexto = passagens.filter(({ texto }) => texto === apoio.passagem?.texto);
  // Words that the best passage lacks or says the contrary of. They split into alhures, novas and
  // those known from the names of goods: of 5, with 2 and 2, one is left for resto.doNome.
  const semPar = suas.filter((um) => {
    const encontro = apoio.passagem ? encontrar(um, apoio.passagem) : 'nada';
    return encontro === 'nada' || encontro === 'contrario';
  });
  const alhures = semPar.filter((um) => passagens.some((uma) => encontrar(um, uma) === 'igual'));
  const novas = semPar.filter((um) => !alhures.includes(um) && !raizesDosNomes.has(um.raiz));
  // Starts again from all full words and not from semPar, so a word may be here though a text has
  // it; semTexto and semNada then take those away.
  const semExplicar = suas.filter(
    ({ raiz, normal, numero }) =>
      // Numbers are held against the shop's by themselves.
      !numero &&
      !raizesDosNomes.has(raiz) &&
      !raizesDela.has(raiz) &&
      !EMBALAGEM.test(normal) &&
      !LEVA_AO_VALOR.test(normal) &&
      !DO_PEDIDO.test(normal),
  );
  const doTexto = suas.filter((um) => noTexto.some((uma) => temPar(um, uma))).length;
  // A piece with no full words has nothing left to explain, so it counts as wholly covered (1)
  // with no new part (0), and nothing is divided by zero.
  return {
    'resto.cheias': suas.length,
    'resto.alhures': alhures.length,
    'resto.doNome': semPar.length - alhures.length - novas.length,
    'resto.dela': novas.filter(({ raiz }) => raizesDela.has(raiz)).length,
    'resto.novas': novas.filter(({ raiz }) => !raizesDela.has(raiz)).length,
    'resto.parteNova':
      suas.length > 0 ? novas.filter(({ raiz }) => !raizesDela.has(raiz)).length / suas.length : 0,
    'resto.coberto': suas.length > 0 ? doTexto / suas.length : 1,
    'resto.foraDoTexto': suas.length - doTexto,
    'resto.semExplicar': semExplicar.length,
    'resto.semTexto': semExplicar.filter((um) => !noTexto.some((uma) => temPar(um, uma))).length,
    'resto.semNada': semExplicar.filter((um) => !passagens.some((uma) => temPar(um, uma))).length,
  };
}
