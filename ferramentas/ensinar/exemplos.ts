/*
 * Reads messages whose words were marked by hand and gives each word a label. The marks are taken
 * out of a line while act and part are noted for every letter of the plain text; then the text is
 * cut into words, and each word takes its label from its first letter. Faulty lines are gathered
 * as errors, and the rest is still read.
 */
import { separarPalavras } from '../../app/lingua/marcador/palavras.ts';

/** A message whose words somebody has marked. */
export interface Exemplo {
  arquivo: string;
  linha: number;
  loja: string;
  pergunta: string;
  texto: string;
  palavras: string[];
  rotulos: string[];
}

interface Lidos {
  exemplos: Exemplo[];
  erros: string[];
  /** What each shop sells. */
  lojas: ReadonlyMap<string, readonly string[]>;
}

/** The same sentence, whatever its signs. */
export const emPalavras = (texto: string): string =>
  separarPalavras(texto)
    .map(({ normal }) => normal)
    .filter((normal) => /[a-z0-9]/.test(normal))
    .join(' ');

/**
 * Only an act fills the group, which is how the loop below tells it from the other marks. The
 * space behind an act belongs to the mark, not to the text.
 */
const MARCA = /\[([a-z]+)\] ?|<|>|\{|\}|~|\|/g;
const PARTE = { '<': 'q', '{': 'p', '~': 'n', '|': 'v' } as const;
const FECHA = { q: '>', p: '}', n: '~', v: '|' } as const;
/** These speak of goods, even where they name none. */
const DE_COISAS = new Set(['quer', 'tira', 'entra', 'corrige', 'pergunta', 'fala', 'escolhe']);

/** `mais> [quer] me vê <2> {pão de queijo} ~bem quente~ [fecha] só isso`, below `# loja padaria`. */
export function lerExemplos(conteudo: string, arquivo: string): Lidos {
  const exemplos: Exemplo[] = [];
  const erros: string[] = [];
  const lojas = new Map<string, string[]>();
  let loja = '';
  for (const [i, linha] of conteudo.split('\n').entries()) {
    const [, nome, vende] = /^# loja ([^:]+)(?:: *(.+))?$/.exec(linha) ?? [];
    if (nome) loja = nome.trim();
    if (vende) lojas.set(loja, vende.split(/ *; */).filter(Boolean));
    if (linha.trim() === '' || linha.startsWith('#')) continue;
    // The name before `>` may be empty or missing; the question is an empty string either way.
    const [, pergunta = '', marcado = ''] = /^(?:([a-z]*)> ?)?(.*)$/.exec(linha) ?? [];
    try {
      exemplos.push({ arquivo, linha: i + 1, loja, pergunta, ...lerMarcado(marcado) });
    } catch (erro) {
      erros.push(`${arquivo}:${i + 1}: ${(erro as Error).message}: ${linha}`);
    }
  }
  return { exemplos, erros, lojas };
}

function lerMarcado(marcado: string): Pick<Exemplo, 'texto' | 'palavras' | 'rotulos'> {
  const escrito = marcado.replaceAll(' ⏎ ', '\n').replaceAll('⏎', '\n');
  let texto = '';
  let ato = '';
  let parte: keyof typeof FECHA | '' = '';
  let numero = 0;
  let lido = 0;
  /** For each letter of the text: its act, and its part with a number that tells neighbours apart. */
  const daLetra: { ato: string; parte: string; numero: number }[] = [];
  const juntar = (trecho: string) => {
    // Blank text may stand before the first act, but words may not, as they would have no label.
    if (trecho.trim() && !ato) throw new Error('no act');
    texto += trecho;
    // Keeps `daLetra` as long as `texto`, so that the place of a word in the text finds its entry.
    for (let i = 0; i < trecho.length; i++) daLetra.push({ ato, parte, numero });
  };
  for (const { 0: marca, 1: novo, index } of escrito.matchAll(MARCA)) {
    juntar(escrito.slice(lido, index));
    lido = index + marca.length;
    if (novo) {
      // An act may only change between parts, so no thing ever belongs to two acts.
      if (parte) throw new Error('an act begins inside a thing');
      ato = novo;
    } else if (parte) {
      if (marca !== FECHA[parte]) throw new Error(`${marca} inside ${parte}`);
      parte = '';
    } else if (marca === '>' || marca === '}') throw new Error(`${marca} closes nothing`);
    else {
      parte = PARTE[marca as keyof typeof PARTE];
      numero++;
    }
  }
  if (parte) throw new Error('not closed');
  juntar(escrito.slice(lido));
  const palavras: string[] = [];
  const rotulos: string[] = [];
  let antes = 0;
  for (const { normal, de } of separarPalavras(texto)) {
    const letra = daLetra[de];
    if (!letra) continue;
    palavras.push(normal);
    // Outside any part, `paga` stays bare, while an act that speaks of goods gets `o`: `[quer] me`
    // gives `quer:o`, and `<2>` gives `quer:q`.
    if (!letra.parte && !DE_COISAS.has(letra.ato)) rotulos.push(letra.ato);
    else if (letra.parte !== 'p') rotulos.push(`${letra.ato}:${letra.parte || 'o'}`);
    else {
      // The `+` marks the first word of a thing: `{pão de queijo}` gives `quer:p+`, `quer:p`,
      // `quer:p`. Numbers begin at 1 and `antes` at 0, so the first thing gets its `+` too.
      rotulos.push(`${letra.ato}:p${letra.numero === antes ? '' : '+'}`);
      antes = letra.numero;
    }
  }
  return { texto, palavras, rotulos };
}
