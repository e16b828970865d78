import { aprendido } from '../../lingua/aprendido.ts';
import { type Linha, linhasDe } from '../../lingua/escrito/linhas.ts';
import { abrirRede, type RedeEscrita } from '../../lingua/escrito/rede.ts';
import { palavrasDaVenda } from '../../lingua/lerConversa.ts';
import { comOTitulo } from './menu.ts';
import type { Vez } from './tipos.ts';

/** With less she is told that somebody looks at it too. */
const CERTEZA = 0.9;
/** With less, what the question was read as decides. */
const PROVAVEL = 0.5;
/** A text that she surely does not ask for, whatever the question was read as. */
const IMPROVAVEL = 0.25;
/** So much is read at a glance. Of more she gets what answers her. */
const LETRAS = 200;
/** Nobody asks more at a time. */
const PERGUNTAS = 3;
/** A sentence beside the answer that may belong to it. */
const TALVEZ_JUNTO = 0.02;

/** Made at the first question: the program starts without it. */
let responder: ReturnType<typeof abrirRede> | undefined;

/** What the shop has written that answers a question. */
export interface Escrito {
  /** In its own words; empty where nothing answers her. */
  texto: string;
  /** The one sentence of it that she asked for. */
  frase: string;
  chance: number;
  certo: boolean;
  /** Whether one of its texts may be what she asks for. */
  podeSer(texto: string): boolean;
}

/** Of what nobody has looked for. */
export const NADA_ESCRITO: Escrito = { texto: '', frase: '', chance: 0, certo: false, podeSer: () => true };

export function oQueEstaEscrito(vez: Vez, dito: string): Escrito {
  // "Vocês medem pressão? Cobram?", "posso levar de volta? o menino tá enorme": one sentence may hide the question.
  const perguntas = dito.match(/[^.!?\n]+\?/g) ?? [];
  return [dito, ...perguntas.slice(0, PERGUNTAS)]
    .map((pergunta) => procurar(vez, pergunta))
    .reduce((melhor, uma) => (uma.chance > melhor.chance ? uma : melhor), NADA_ESCRITO);
}

function procurar({ opcoes, aVenda, boasVindas }: Vez, pergunta: string): Escrito {
  const escritas = [
    ...opcoes.filter(({ tipo }) => tipo === 'texto'),
    { titulo: '', texto: boasVindas },
  ].flatMap(({ titulo, texto }) => linhasDe(titulo, texto).map((linha) => ({ linha, inteiro: texto })));
  if (escritas.length === 0) return NADA_ESCRITO;
  responder ??= abrirRede(aprendido<RedeEscrita>('escrito'));
  const linhas = escritas.map(({ linha }) => linha);
  const { linhas: chances } = responder(pergunta, linhas, palavrasDaVenda(aVenda));
  const qual = chances.indexOf(Math.max(...chances));
  const { inteiro = '' } = escritas[qual] ?? {};
  // Two sentences of one text may share the answer.
  const chanceDe = (texto: string) =>
    chances.reduce((soma, chance, i) => soma + (escritas[i]?.inteiro === texto ? chance : 0), 0);
  const chance = chanceDe(inteiro);
  const responde = () => {
    const { titulo = '' } = linhas[qual] ?? {};
    if (inteiro !== boasVindas && inteiro.length <= LETRAS) return comOTitulo(titulo, inteiro);
    const daqui = (i: number) => escritas[i]?.inteiro === inteiro;
    return comOTitulo(titulo, emVoltaDe(qual, { linhas, chances, daqui }));
  };
  return {
    texto: chance >= PROVAVEL ? responde() : '',
    frase: linhas[qual]?.texto ?? '',
    chance,
    certo: chance >= CERTEZA,
    podeSer: (texto) => chanceDe(texto) >= IMPROVAVEL,
  };
}

interface Lidas {
  linhas: readonly Linha[];
  chances: readonly number[];
  /** Whether a line stands in the same text. */
  daqui(i: number): boolean;
}

/** The sentence that answers, with those beside it that may belong to the answer. */
function emVoltaDe(qual: number, { linhas, chances, daqui }: Lidas): string {
  const junto = (i: number) => daqui(i) && (chances[i] ?? 0) >= TALVEZ_JUNTO;
  let [de, ate] = [qual, qual];
  while (junto(de - 1)) de--;
  while (junto(ate + 1)) ate++;
  return linhas
    .slice(de, ate + 1)
    .map(({ texto }) => texto)
    .join(' ')
    .replace(/;$/, '.');
}
