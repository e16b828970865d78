/*
 * Turns the stored settings into the name, voice and gender with which the assistant presents
 * itself. The name is settled first, because an "auto" voice is read from the finished name, the
 * default one included. The gender then follows the voice and not the name: "Ana" with the voice
 * "rafael" is "masculina".
 */
import type { ProgramConfig } from '../base/configuracao.ts';
import { textoDe } from '../base/valores.ts';
import { conjunto, simplificar } from '../lingua/frases.ts';

const NOME_PADRAO_DA_IA = 'Vuzevi';
const LETRAS_DO_NOME = 20;

/** "auto" goes by the name. */
export const ESCOLHAS_DA_VOZ_DA_IA = ['auto', 'rafael', 'eve'] as const;
type EscolhaDaVoz = (typeof ESCOLHAS_DA_VOZ_DA_IA)[number];

export interface AiNameSettings {
  nomeDaIA: string;
  nomeDaIAPadrao: string;
  vozDaIAEscolha: EscolhaDaVoz;
  vozDaIA: 'rafael' | 'eve';
  generoDaIA: 'masculina' | 'feminina';
  /** Who speaks for it at the till: its own voice, or the computer's. */
  falaDaConversa: 'robo' | 'sistema';
}

/** The name as it is stored and used. */
export function nomeLimpo(nome: string): string {
  // The second trim is for a cut that falls right after a word and would leave a space at the end.
  const limpo = nome
    .replace(/[^\p{L}\s'’-]/gu, ' ')
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, LETRAS_DO_NOME)
    .trim();
  return limpo.length >= 2 ? limpo : NOME_PADRAO_DA_IA;
}

/**
 * Unknown or missing values become "auto", so a bad setting never reaches the voice.
 */
export const escolhaDaVoz = (valor: unknown): EscolhaDaVoz =>
  ESCOLHAS_DA_VOZ_DA_IA.find((escolha) => escolha === valor) ?? 'auto';

export function comoEstaONomeDaIA({
  atendimentoNomeDaIA,
  atendimentoVozDaIA,
  atendimentoFalaDaConversa,
}: ProgramConfig): AiNameSettings {
  const nomeDaIA = nomeLimpo(textoDe(atendimentoNomeDaIA));
  const vozDaIAEscolha = escolhaDaVoz(atendimentoVozDaIA);
  const vozDaIA = vozDaIAEscolha === 'auto' ? vozDoNome(nomeDaIA) : vozDaIAEscolha;
  return {
    nomeDaIA,
    nomeDaIAPadrao: NOME_PADRAO_DA_IA,
    vozDaIAEscolha,
    vozDaIA,
    generoDaIA: vozDaIA === 'rafael' ? 'masculina' : 'feminina',
    falaDaConversa: atendimentoFalaDaConversa === 'sistema' ? 'sistema' : 'robo',
  };
}

/** First names whose last letter misleads. */
const DE_HOMEM = conjunto('luca nicola juca zeca joca sacha noa');
/**
 * The default name needs its place here, since its ending matches none of those in vozDoNome.
 */
const DE_MULHER = conjunto(`
  ${NOME_PADRAO_DA_IA} eve raquel isabel mabel carmen ester esther ruth rute miriam beatriz thais tais lais alice sol
  bel liz iris ines jade suely sueli carol bia mel karen helen ellen solange simone rose irene cleide lurdes mercedes
`);

/** As Brazilian first names end. */
function vozDoNome(nome: string): 'rafael' | 'eve' {
  const [primeiro = ''] = simplificar(nome).split(' ');
  if (DE_MULHER.has(primeiro)) return 'eve';
  // "Ana" matches by its final a; "joao" matches nothing and gets "rafael", as does any unlisted
  // name with another ending.
  return /(?:a|[ei]te|[ei]lle|[ia]ne|ice)$/.test(primeiro) && !DE_HOMEM.has(primeiro) ? 'eve' : 'rafael';
}
