import { LIGAM, parecem } from '../../../lingua/desfechos/medidas.ts';
import { simplificar } from '../../../lingua/frases.ts';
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
    ESCRITO.test(nome) ? comoSeFala(nome.replace(' ', '')).map((som): Nome => ({ nome, som })) : [],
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

/** Neighbouring words that sound like a name. */
interface Ouvida {
  de: number;
  ate: number;
  nome: string;
  certeza: number;
}

/**
 * What the ear does not know it writes in everyday words: "quatro rei neken", "um bom brio". Which names of this shop were
 * meant.
 */
export function nomesPeloSom(ditas: readonly string[], aVenda: readonly BotCatalogItem[]): Ouvida[] {
  const { nomes, porOssos } = abrirNomes(aVenda);
  const { dicionario } = abrirJuiz();
  const palavras = ditas.map((normal) => {
    const classe = classeDe(normal);
    const daLoja = [normal, `${normal}s`, normal.replace(/s$/, '')].some((forma) => nomes.has(forma));
    return {
      ...{ normal, daLoja },
      nomeia: /^[a-z]/.test(normal) && !POR_EXTENSO.has(normal),
      liga: LIGAM.test(classe),
      curta: /^(?:[a-z]|[ao]s|eh|ou)$/.test(normal),
      estranha: !daLoja && /^(?:nova|nome)$/.test(classe),
      nova: classe === 'nova' && !dicionario.conhece(normal),
    };
  });
  type Dita = (typeof palavras)[number];

  /** How alike they have to sound: a guess never outdoes what the shop has by its letters. */
  function basta(juntas: readonly Dita[], letras: string, ossos: number): number {
    if (juntas.some(({ estranha }) => estranha))
      return ossos > OSSOS && juntas.some(({ nova }) => nova) ? NOVAS : CONHECIDAS;
    const comuns = juntas.length > 1 && letras.length >= LETRAS && !juntas.some(({ daLoja }) => daLoja);
    return comuns ? COMUNS : 1;
  }

  const ouvidas: Ouvida[] = [];
  for (const [de, primeira] of palavras.entries())
    for (let ate = de + 1; ate <= Math.min(palavras.length, de + JUNTAS); ate++) {
      const juntas = palavras.slice(de, ate);
      const ultima = juntas.at(-1) ?? primeira;
      // "Preto e branco" is no "branca".
      if (!ultima.nomeia || ultima.curta) break;
      if (ultima.liga || juntas.every(({ daLoja }) => daLoja)) continue;
      const letras = juntas.map(({ normal }) => normal).join('');
      const som = comoSeLe(letras);
      if (som.ossos.length < OSSOS || som.vogais.every((vogal) => vogal === '')) continue;
      const minimo = basta(juntas, letras, som.ossos.length);
      for (const { nome, som: seu } of porOssos.get(som.ossos) ?? []) {
        const certeza = soamIguais(som, seu);
        // "Pepse" is found by its letters.
        if (juntas.length === 1 && parecem(nome, letras)) continue;
        if (certeza < (PAGAM.includes(nome) ? PAGANDO : minimo)) continue;
        // Of two words one was heard well, and the other sounds like nothing.
        if (juntas.some(({ normal }) => nome.split(' ').includes(normal))) continue;
        ouvidas.push({ de, ate, nome, certeza: certeza * som.ossos.length });
      }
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
  const ouvidas = nomesPeloSom(
    palavras.map(({ normal }) => normal),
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
