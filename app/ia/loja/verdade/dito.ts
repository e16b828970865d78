import { contadas, diferencia, ehCoisa, type Produtos } from './coisas.ts';
import type { Sabe } from './saber.ts';
import type { Alegacao, Frase, Trecho } from './trechos.ts';
import { type Lido, type Mencao, quantasEm } from './valores.ts';
import { ehVazia } from './vazias.ts';

/** A part of an answer with what it names, ready to be held against what is known. */
export interface Dito {
  trecho: Trecho;
  mencoes: readonly Mencao[];
  /** With those that the shop does not have. */
  ditas: readonly Mencao[];
  /** Of the whole sentence. */
  daFrase: readonly Mencao[];
  /** What its sentence has named last before it. */
  ultima: Mencao | undefined;
  /** It names amounts. */
  temValores: boolean;
  /** It does, and each is a price or a sum. */
  valoresCertos: boolean;
  /** All that it says beside goods and amounts. */
  resto: readonly string[];
  /** Its sentence says that something ran out or is not sold. */
  negada: boolean;
}

/** How a text says that something ran out, or is not sold. */
export const ACABOU = /\b(?:acab(?:ou|aram)(?! de\b)|em falta|esgot\w+|indisponiv\w+)\b/;
const NAO_HA = /\bnao (?:tem|temos|ha|tenho|trabalhamos|vendemos)\b/;

/** These speak of goods and their prices. */
export const OFERECE: ReadonlySet<Alegacao> = new Set(['pergunta', 'vende', 'anota', 'oferta', 'soma']);

export function lerDitos(frase: Frase, lidos: readonly Lido[], { contas }: Sabe): Dito[] {
  const dita = frase.flatMap(({ palavras }) => palavras).join(' ');
  const negada = ACABOU.test(dita) || NAO_HA.test(dita) || frase.some(({ ato }) => ato === 'falta');
  const achadas = (umas: readonly Lido[]) =>
    umas.flatMap(({ mencao }) => (mencao?.produtos.length ? mencao : []));
  return frase.map((trecho, qual): Dito => {
    const daqui = lidos.filter((um) => um.trecho === trecho);
    const valores = daqui.filter(({ papel }) => papel === 'valor');
    const certo = ({ lugar }: Lido) =>
      contas.some((uma) => uma.trecho === trecho && uma.lugar === lugar && uma.como !== null);
    const mencoes = achadas(daqui);
    return {
      trecho,
      mencoes,
      ditas: daqui.flatMap(({ solta, mencao }) => (solta || !mencao ? [] : mencao)),
      daFrase: achadas(lidos),
      ultima: achadas(lidos.filter((um) => frase.indexOf(um.trecho) < qual)).at(-1),
      temValores: valores.length > 0,
      valoresCertos: valores.length > 0 && valores.every(certo),
      resto: oQueResta(trecho, mencoes),
      negada,
    };
  });
}

/** The pieces of a sentence, and which products each one means. "Os 2 pares de meia" counts them inside the name. */
export function lerMarcas(frase: Frase, { achar, conta }: Sabe): Lido[] {
  const falados = [...conta.falados, ...conta.perguntados].flatMap(({ produtos }) => produtos);
  let ultimos: Produtos = [];
  let quantas: number | null = null;
  return frase.flatMap((trecho) =>
    trecho.marcas.map((marca): Lido => {
      const { papel, palavras } = marca;
      const termo = palavras.join(' ');
      if (papel === 'quantia') quantas = quantasEm(palavras);
      if (papel !== 'coisa' || (!diferencia(termo) && !/\d/.test(termo) && ultimos.length === 0))
        return { ...marca, trecho };
      // "O litro é R$ 42,00, então 4 litros…": of what was named last.
      let produtos = diferencia(termo) || ultimos.length === 0 ? achar(termo, falados) : ultimos;
      const dentro = produtos.length === 0 ? contadas(termo) : null;
      if (dentro) {
        quantas = dentro.quantas;
        produtos = diferencia(dentro.termo) || ultimos.length === 0 ? achar(dentro.termo, falados) : ultimos;
      }
      if (produtos.length === 0 && !ehCoisa(termo)) return { ...marca, trecho };
      if (produtos.length > 0) {
        falados.push(...produtos);
        ultimos = produtos;
      }
      const mencao: Mencao = { produtos, quantas, lugar: marca.lugar };
      quantas = null;
      return { ...marca, trecho, mencao };
    }),
  );
}

/** All that a part says beside goods and amounts. */
function oQueResta({ ato, palavras, marcas }: Trecho, mencoes: readonly Mencao[]): string[] {
  const achadas = marcas.filter(
    ({ papel, lugar }) => papel === 'coisa' && mencoes.some((uma) => uma.lugar === lugar),
  );
  // "O de limão é só água e fruta" speaks of one thing, and tells the others.
  const coisas =
    OFERECE.has(ato) || ato === 'falta' ? achadas.filter(({ solta }, i) => i === 0 || !solta) : [];
  const ditos = [...coisas, ...marcas.filter(({ papel }) => papel !== 'coisa')];
  const lugares = new Set(ditos.flatMap(({ lugar, palavras }) => palavras.map((_, i) => lugar + i)));
  return palavras.filter((uma, i) => !lugares.has(i) && !ehVazia(uma));
}
