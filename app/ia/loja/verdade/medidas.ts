/*
 * Cuts each sentence of an answer into pieces and gathers one record of measures for each piece.
 * What holds for the whole answer is worked out once in medir and passed down with every sentence.
 * The object antes is shared and changed on the way, so sentences and pieces have to be taken in
 * the order of the text.
 */
import { apoiar, cheias, emPedacos, type Ponto, pontosDe, seNega } from './apoio.ts';
import { daEntrega } from './medidasDaEntrega.ts';
import { daPergunta, doQueALojaAceita } from './medidasDaPergunta.ts';
import { daAgenda, dasCoisas, dasContas, doPedido, doPrazo, dosNumeros } from './medidasDoContado.ts';
import { daOutraCoisa, dasQualidades, doIncluso, doNegado } from './medidasDoOferecido.ts';
import { dasParcelas, doDesconto, doMaisBarato } from './medidasDoPreco.ts';
import { dasProvas, doApoio, doResto, dosAtos, provarTrechos } from './medidasDosTextos.ts';
import type { Sabe } from './saber.ts';
import type { Antes, Conversa, Medidas, Palavra, Situacao } from './situacao.ts';
import type { Frase } from './trechos.ts';

/** A piece of an answer between two signs, as it is judged. */
export interface Pedaco {
  palavras: readonly string[];
  /** Where each of them begins in the text. */
  lugares: readonly number[];
  pontos: readonly Ponto[];
  medidas: Medidas;
}

/** Measures each piece of an answer against all that is known. */
export function medir(frases: readonly Frase[], sabe: Sabe): Pedaco[] {
  const { catalogo } = sabe.dados;
  const dela = pontosDe(sabe.pergunta);
  const nomes = catalogo.map(({ nome }) => nome);
  // Quantities in the cart count among her numbers, as strings: with 3 of a product there, "3" is
  // hers even if she did not write it in this message.
  const conversa: Conversa = {
    sabe,
    fontes: {
      passagens: sabe.passagens,
      nomes,
      raizesDosNomes: sabe.raizesDosNomes,
      numerosDela: new Set([
        ...sabe.numerosDela,
        ...sabe.carrinho.map(({ quantidade }) => String(quantidade)),
      ]),
    },
    dela,
    raizesDela: new Set(cheias(dela).map(({ raiz }) => raiz)),
    apoioDela: apoiar(dela, [], sabe.passagens),
  };
  // The loop below resets naFrase, dias and anotou for each sentence. It leaves respondeu alone,
  // so that one carries over through the whole answer.
  const antes: Antes = { naFrase: [], dias: sabe.agendaDela.dias, respondeu: false, anotou: false };
  return frases.flatMap((frase) => {
    antes.naFrase = [];
    antes.dias = sabe.agendaDela.dias;
    antes.anotou = false;
    return medirFrase(frase, conversa, antes);
  });
}

function medirFrase(frase: Frase, conversa: Conversa, antes: Antes): Pedaco[] {
  const { sabe, dela } = conversa;
  const ditas = frase.flatMap((trecho) =>
    trecho.palavras.map((normal, i) => ({ normal, trecho, lugar: trecho.lugares[i] ?? 0 })),
  );
  const daFrase = pontosDe(ditas.map(({ normal }) => normal));
  // Points are matched to words by index, so daFrase has to keep the order and length of ditas. A
  // word with no point is left out of the pieces.
  const palavras = ditas.flatMap((uma, i): Palavra[] => {
    const ponto = daFrase[i];
    return ponto ? [{ ...uma, ponto }] : [];
  });
  const provas = provarTrechos(frase, sabe);
  // Taken once for the sentence and against her question alone; every piece of it gets the same
  // result. The support of a single piece also counts what came before it in the sentence.
  const apoioDaFrase = apoiar(daFrase, dela, sabe.passagens);
  const pedacos = emPedacos(
    palavras,
    ({ normal }) => normal,
    ({ ponto }) => ponto.vazia && !ponto.numero,
  );
  return pedacos.map((pedaco): Pedaco => {
    const pontos = pedaco.map(({ ponto }) => ponto);
    const suas = pedaco.map(({ normal }) => normal);
    // The question mark is looked for at the end of the sentence, so all its pieces count as
    // asking, even those that state something.
    const situacao: Situacao = {
      ...conversa,
      pedaco,
      pontos,
      palavras: suas,
      dita: suas.join(' '),
      nega: seNega(pontos),
      apoio: apoiar(pontos, [...dela, ...antes.naFrase], sabe.passagens),
      nomes: sabe.nomear(suas),
      frase: daFrase,
      interroga: ditas.at(-1)?.normal === '?',
      antes,
    };
    // This has to come after the support is worked out, or a piece would count as its own context.
    // The measures below run later still, and find the piece already in antes.naFrase.
    antes.naFrase.push(...pontos);
    // Where two of these functions give the same name, the one spread later wins.
    return {
      palavras: suas,
      lugares: pedaco.map(({ lugar }) => lugar),
      pontos,
      medidas: {
        ...dosAtos(situacao),
        ...dasProvas(situacao, provas),
        ...doApoio('pedaco', situacao.apoio, pontos),
        ...doApoio('frase', apoioDaFrase, daFrase),
        ...doResto(situacao),
        ...dosNumeros(situacao),
        ...dasContas(situacao),
        ...dasCoisas(situacao),
        ...doPedido(situacao),
        ...daAgenda(situacao),
        ...doPrazo(situacao),
        ...daEntrega(situacao),
        ...doQueALojaAceita(situacao),
        ...daPergunta(situacao),
        ...dasParcelas(situacao),
        ...doIncluso(situacao),
        ...daOutraCoisa(situacao),
        ...dasQualidades(situacao),
        ...doNegado(situacao),
        ...doDesconto(situacao),
        ...doMaisBarato(situacao),
      },
    };
  });
}
