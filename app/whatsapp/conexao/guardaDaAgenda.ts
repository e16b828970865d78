import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gravarInteiro, insistirJa } from '../../base/arquivos.ts';
import { gravarDentroDe } from '../../base/gravacoes.ts';
import type { AgendaSalva } from './agenda.ts';
import type { OpcoesDaConexao } from './conexao.ts';

/** A phone that is being linked brings its contacts in several pieces. */
const MS_ATE_GRAVAR = 2000;

/** Keeps the shop phone's contact book on disk, as options for the connection. */
export function abrirGuardaDaAgenda(
  pasta: string,
): Required<Pick<OpcoesDaConexao, 'agendaSalva' | 'guardarAgenda'>> {
  const arquivo = join(pasta, 'whatsapp-agenda.json');
  let agenda: AgendaSalva = {};
  const gravar = gravarDentroDe(MS_ATE_GRAVAR, 'a agenda do celular da loja', () =>
    gravarInteiro(arquivo, JSON.stringify(agenda)),
  );
  return {
    agendaSalva: lerJson(arquivo),
    guardarAgenda(nova) {
      agenda = nova;
      gravar();
    },
  };
}

function lerJson(arquivo: string): unknown {
  try {
    return JSON.parse(insistirJa(() => readFileSync(arquivo, 'utf8')));
  } catch {
    // None yet, or a damaged one: names are missing until the phone tells them again, and nothing else is.
    return null;
  }
}
