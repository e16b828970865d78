import { LIGAM, parecem } from '../../../lingua/desfechos/medidas.ts';
import { semAcentos, simplificar } from '../../../lingua/frases.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { separarPalavras } from '../../../lingua/marcador/palavras.ts';
import { POR_EXTENSO } from '../../../lingua/numeros.ts';
import { abrirIndice } from '../../../produtos/procura/indice.ts';
import { abrirJuiz } from '../../../produtos/procura/julgar.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { lidoUmaVez, palavrasDe } from '../../cadastro.ts';
import { comoSeFala, comoSeLe, type Pronuncia, soamIguais } from '../../pronuncia.ts';

/** Said at every till, whatever it sells. */
const PAGAM = ['pix', 'debito', 'credito', 'dinheiro'];

interface Nome {
  nome: string;
  som: Pronuncia;
}

/** "Red bull" is said as one word. */
const ESCRITO = /^(?:pix|[a-z]{4,}|[a-z]{2,} [a-z]{2,})$/;

/** The words of all names, and two neighbours as one, by their consonants. */
const abrirNomes = lidoUmaVez((aVenda: readonly BotCatalogItem[]) => {
  const escritos = aVenda.flatMap(({ nome }) => {
    const palavras = palavrasDe(simplificar(nome));
    return palavras.flatMap((uma, i) => [uma, `${uma} ${palavras[i + 1] ?? ''}`]);
  });
  // "PARAF" is a "parafuso".
  const inteiras = abrirIndice(aVenda).registro.produtos.flatMap(({ nome }) =>
    nome.map(({ inteira }) => inteira),
  );
  const nomes = new Set([...PAGAM, ...escritos, ...inteiras]);
  const falados = [...nomes].flatMap((nome) =>
    ESCRITO.test(nome) ? comoSeFala(nome).map((som): Nome => ({ nome, som })) : [],
  );
  return { nomes, porOssos: Map.groupBy(falados, ({ som }) => som.ossos) };
});

/** "Rei ne quem". */
const JUNTAS = 3;
/** With fewer consonants too much sounds alike. */
const OSSOS = 2;
/** How alike words have to sound of which nobody knows one, all others, and those that are said every day. */
const NOVAS = 0.8;
const CONHECIDAS = 0.9;
const COMUNS = 0.93;
/** "Vai pagar no piques": there are few ways to pay. */
const PAGANDO = 0.95;
/** So long are names that everyday words come to by no chance. */
const LETRAS = 7;

/** "Tis cake": some words the ear writes as they are written abroad. */
const DE_FORA = /[kwy]|ee|oo/;

/** Neighbouring words that sound like a name. */
interface Ouvida {
  de: number;
  ate: number;
  nome: string;
  certeza: number;
}

/** These stand between names, */
const LIGA = /^(?:e|eh|ou)$/;
/** and with none of these one ends. */
const CURTA = /^(?:[a-z]|[ao]s|d[aeo]s?|n[ao]s?|eh|ou|com|que|pra|pro)$/;

interface Dita {
  dita: string;
  normal: string;
  /** It stands in a name of this shop, and was heard well. */
  daLoja: boolean;
  liga: boolean;
  /** Nothing that people say every day. */
  estranha: boolean;
  /** Nor anything that is known to be sold. */
  nova: boolean;
}

function lerDita(crua: string, nomes: ReadonlySet<string>): Dita {
  const dita = crua.normalize('NFC').toLowerCase();
  const normal = dita === 'é' ? 'eh' : semAcentos(dita);
  const classe = classeDe(normal);
  const liga = LIGAM.test(classe);
  const daLoja = !liga && [normal, `${normal}s`, normal.replace(/s$/, '')].some((forma) => nomes.has(forma));
  return {
    ...{ dita, normal, daLoja, liga },
    estranha: !daLoja && /^(?:nova|nome)$/.test(classe),
    nova: classe === 'nova' && !abrirJuiz().dicionario.conhece(normal),
  };
}

/** How alike words have to sound to a name: a guess never outdoes what the shop has by its letters. */
function basta(juntas: readonly Dita[], { ossos }: Pronuncia): number {
  if (juntas.some(({ estranha }) => estranha))
    return ossos.length > OSSOS && juntas.some(({ nova }) => nova) ? NOVAS : CONHECIDAS;
  const letras = juntas.reduce((soma, { normal }) => soma + normal.length, 0);
  return juntas.length > 1 && letras >= LETRAS && !juntas.some(({ daLoja }) => daLoja) ? COMUNS : 1;
}

/**
 * What the ear does not know it writes in everyday words: "quatro rei neken", "um bom brio". Which names of this shop were
 * meant.
 */
export function nomesPeloSom(ditas: readonly string[], aVenda: readonly BotCatalogItem[]): Ouvida[] {
  const { nomes, porOssos } = abrirNomes(aVenda);
  const palavras = ditas.map((uma) => lerDita(uma, nomes));

  function* quaisSoamComo(juntas: readonly Dita[]): Iterable<Pick<Ouvida, 'nome' | 'certeza'>> {
    const inteira = juntas.map(({ dita }) => dita).join('');
    const [propria, outra] = juntas.filter(({ liga }) => !liga);
    for (const som of DE_FORA.test(inteira) ? comoSeFala(inteira) : [comoSeLe(inteira)]) {
      if (som.ossos.length < OSSOS || som.vogais.every((vogal) => vogal === '')) continue;
      const minimo = basta(juntas, som);
      for (const { nome, som: seu } of porOssos.get(som.ossos) ?? []) {
        const certeza = soamIguais(som, seu);
        // "Pepse" is found by its letters, and of "rede bull" one word was heard well.
        const peloNome =
          (propria && !outra && parecem(nome, propria.normal)) ||
          juntas.some(({ normal }) => nome.split(' ').includes(normal));
        if (!peloNome && certeza >= (PAGAM.includes(nome) ? PAGANDO : minimo))
          yield { nome, certeza: certeza * som.ossos.length };
      }
    }
  }

  const ouvidas: Ouvida[] = [];
  for (const de of palavras.keys())
    for (let ate = de + 1; ate <= Math.min(palavras.length, de + JUNTAS); ate++) {
      const juntas = palavras.slice(de, ate);
      const ultima = palavras[ate - 1]?.normal ?? '';
      // "Preto e branco" is no "branca".
      if (LIGA.test(ultima) || !/^[a-z]/.test(ultima) || POR_EXTENSO.has(ultima)) break;
      if (!CURTA.test(ultima) && !juntas.every(({ daLoja }) => daLoja))
        for (const uma of quaisSoamComo(juntas)) ouvidas.push({ de, ate, ...uma });
    }
  ouvidas.sort((a, b) => b.certeza - a.certeza || a.ate - a.de - (b.ate - b.de));
  const certas: Ouvida[] = [];
  for (const uma of ouvidas)
    if (certas.every(({ de, ate }) => ate <= uma.de || uma.ate <= de)) certas.push(uma);
  return certas;
}

/** A sentence with the names that were meant; null where nothing sounds like one. */
export function peloSom(dita: string, aVenda: readonly BotCatalogItem[]): string | null {
  const palavras = separarPalavras(dita);
  // "Dra mim" is no doctor: nothing is shortened that was heard.
  const ouvidas = nomesPeloSom(
    palavras.map(({ de, ate }) => dita.slice(de, ate)),
    aVenda,
  );
  const soa = ouvidas
    .sort((a, b) => b.de - a.de)
    .reduce(
      (texto, { de, ate, nome }) =>
        texto.slice(0, palavras[de]?.de) + nome + texto.slice(palavras[ate - 1]?.ate),
      dita,
    );
  return soa === dita ? null : soa;
}
