import { simplificar } from '../../../lingua/frases.ts';
import { SEM_NOME } from '../../../lingua/leitura.ts';
import { numeroEm, POR_EXTENSO } from '../../../lingua/numeros.ts';
import { lerValor, type Valor } from '../../../lingua/valor.ts';
import type { AtoDito } from '../decidir.ts';
import { notasDitas } from './doDinheiro.ts';

/** A word that tells how somebody pays. */
export const FORMA = /^(?:pix|debito|credito|cartao|maquininha|dinheiro|especie|fiado)$/;
const ENTREGA =
  /^(?:mao|certinho|deu|deram|dei|trouxe|entregou|pagou|pagaram|pagando|paga|pagar|notas?|trocado)$/;
/** They lead up to the word that tells it. */
const LEVA = /^(?:e|em|no|na|com|uma|pra|ele|ela|eles|elas|me|ja|vai|ta|cliente|o|a|cobra|passa|fecha)$/;
const CABE = /^(?:mao|um|de|do|da|tudo|so|certinho|certo|mesmo|ai|aqui|reais|real|conto|centavos?)$/;
const EM_DINHEIRO = /^(?:e|de|reais|real|centavos?)$/;

/** What is sold, and how it is paid for. */
interface Pagando {
  /** The sentence without the payment. */
  resto: string;
  paga: AtoDito;
}

const pagaCom = (dito: string, forma: string | undefined, valor: Valor | null): AtoDito => ({
  ...{ ato: 'paga', dito, normal: simplificar(dito), certeza: 1 },
  coisas: forma ? [{ ...SEM_NOME, dita: forma, termo: forma }] : [],
  valores: valor ? [valor] : [],
});

const NA_FRENTE =
  /^(?:(?:(?:[oa] [a-z]+|el[ea]|cliente) )?(?:me )?(?:deu|trouxe|pagou|entregou)(?: com)?|com)(?: uma nota de| uma de| nota de)? /;

/** "Com uma nota de cem, dois cafés", "me deu dez num café". */
export function pagandoNaFrente(dita: string): Pagando[] {
  const palavras = dita.split(/\s+/).filter(Boolean);
  const normais = palavras.map(simplificar);
  const [comeco] = NA_FRENTE.exec(normais.join(' ')) ?? [];
  const quantas = comeco ? comeco.trim().split(' ').length : 0;
  const numero = comeco ? numeroEm(normais, quantas) : null;
  if (!numero) return [];
  let fim = quantas + numero.palavras;
  while (DE_ENTREMEIO.test(normais[fim] ?? '')) fim++;
  const resto = palavras.slice(fim).join(' ');
  return resto
    ? [{ resto, paga: pagaCom(palavras.slice(0, fim).join(' '), undefined, { reais: numero.valor }) }]
    : [];
}

const DE_ENTREMEIO = /^(?:reais|em|dinheiro|e|num|numa|por|pra|pro|quer|levou|leva)$/;

/**
 * "Uma água sanitária, deu dez": a payment behind the goods, wherever it may begin. Whether that number counts the bottles or
 * was handed over is for the judgement to say.
 */
export function pagandoAtras(dita: string): Pagando[] {
  const palavras = dita.split(/\s+/).filter(Boolean);
  const normais = palavras.map(simplificar);
  const numero = (i: number) => POR_EXTENSO.has(normais[i] ?? '') || /^\d+$/.test(normais[i] ?? '');
  const diz = (i: number) => {
    const uma = normais[i] ?? '';
    return FORMA.test(uma) || ENTREGA.test(uma) || (uma === 'com' && numero(i + 1));
  };
  const cabe = (i: number) =>
    diz(i) || numero(i) || LEVA.test(normais[i] ?? '') || CABE.test(normais[i] ?? '');
  const comeco = normais.findLastIndex((_, i) => !cabe(i)) + 1;
  // "Água e suco, quinze".
  const soValor = (i: number) =>
    /,$/.test(palavras[i - 1] ?? '') && (numeroEm(normais, i)?.valor ?? 0) >= MENOR_NOTA;
  const dito = normais.findIndex((_, i) => i >= comeco && diz(i));
  const sinal = dito < 0 ? normais.findIndex((_, i) => i >= comeco && soValor(i)) : dito;
  if (comeco === 0 || sinal < 0) return [];
  // "Suco um, deu dez", "recarga de vinte no pix": what stands before may count the goods, or name them.
  let perto = sinal;
  while (perto > comeco && LEVA.test(normais[perto - 1] ?? '')) perto--;
  return [...new Set([comeco, perto])].map((lugar) => {
    const ditas = normais.slice(lugar);
    const forma = ditas.find((uma) => FORMA.test(uma));
    // "Quarenta e cinco, me deu cinquenta": before it stands what it costs.
    const de = normais.some((_, i) => i > sinal && numero(i)) ? sinal : lugar;
    const notas = notasDitas(normais.slice(lugar));
    const valor = notas
      ? { reais: notas }
      : valorDito(
          normais
            .slice(de)
            .filter((uma, i) => numero(de + i) || EM_DINHEIRO.test(uma) || /^notas$/.test(uma)),
        );
    return {
      resto: palavras.slice(0, lugar).join(' '),
      paga: pagaCom(palavras.slice(lugar).join(' '), forma, valor),
    };
  });
}

const MENOR_NOTA = 5;

/** "Uma nota de vinte" is twenty, and "duas notas de vinte" are forty. */
function valorDito(palavras: readonly string[]): Valor | null {
  const notas = palavras.indexOf('notas');
  const ditas = notas > 0 ? palavras : palavras.slice(palavras.lastIndexOf('de') + 1);
  const de = ditas.findIndex((uma) => !EM_DINHEIRO.test(uma));
  return de < 0 ? null : lerValor(ditas.slice(de));
}
