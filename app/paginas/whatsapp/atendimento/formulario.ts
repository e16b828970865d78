import { estaInteira } from '../../../whatsapp/atendente/opcoes.ts';
import type { AttendantChanges, AttendantOption, AttendantRecord } from '../contrato.ts';

/** An option as it is being written. */
export interface LinhaDeOpcao extends Omit<AttendantOption, 'palavras'> {
  /** Names the row on the screen, whatever is written in it. */
  chave: number;
  /** As typed, with commas between. */
  palavras: string;
}

/** What the shopkeeper has written and not saved yet. */
export interface Rascunho {
  boasVindas?: string;
  linhaDoRobo?: string;
  opcoes?: readonly LinhaDeOpcao[];
}

let ultimaChave = 0;

export const linhaNova = (tipo: AttendantOption['tipo'], titulo = ''): LinhaDeOpcao => ({
  chave: ++ultimaChave,
  tipo,
  titulo,
  texto: '',
  palavras: '',
});

export const emLinhas = (opcoes: readonly AttendantOption[]): LinhaDeOpcao[] =>
  opcoes.map(({ palavras, ...opcao }) => ({
    ...linhaNova(opcao.tipo),
    ...opcao,
    palavras: palavras.join(', '),
  }));

export const emOpcoes = (linhas: readonly LinhaDeOpcao[]): AttendantOption[] =>
  linhas.map(({ tipo, titulo, texto, palavras }) => ({
    tipo,
    titulo: titulo.trim(),
    texto: texto.trim(),
    palavras: palavras
      .split(',')
      .map((palavra) => palavra.trim())
      .filter(Boolean),
  }));

/** Only what was written travels: the rest may have changed elsewhere since this page read it. */
export const mudancasDe = ({ opcoes, ...textos }: Rascunho): AttendantChanges => ({
  ...textos,
  ...(opcoes && { opcoes: emOpcoes(opcoes).filter(estaInteira) }),
});

/** What remains to be saved once `enviado` is: what was written meanwhile, and options that lack their answer. */
export function depoisDeSalvar(rascunho: Rascunho, enviado: Rascunho): Rascunho {
  const resta = Object.entries(rascunho).filter(
    ([campo, valor]) =>
      valor !== enviado[campo as keyof Rascunho] ||
      (campo === 'opcoes' && !emOpcoes(rascunho.opcoes ?? []).every(estaInteira)),
  );
  return Object.fromEntries(resta);
}

const DIZ_QUE_E_AUTOMATICO =
  /(?<![\p{L}\d])autom[aá]tic|(?<![\p{L}\d])rob[oô]|virtual|(?<![\p{L}\d])bot(?![\p{L}\d])|assistente/iu;

/** The law wants the customer to know; a menu without words says nothing that could be hidden. */
export function escondeQueEAutomatico({
  boasVindas,
  linhaDoRobo,
  opcoes,
}: Pick<AttendantRecord, 'boasVindas' | 'linhaDoRobo' | 'opcoes'>): boolean {
  const tudo = [boasVindas, linhaDoRobo, ...opcoes.flatMap(({ titulo, texto }) => [titulo, texto])].join(' ');
  return tudo.trim() !== '' && !DIZ_QUE_E_AUTOMATICO.test(tudo);
}
