import { classeDe } from '../../lingua/marcador/classes.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import type { AtoDito, NoBalcao } from './decidir.ts';

/** What is read worse than that asks nothing and answers nothing: only goods and money that it names are asked about. */
export const MAL_OUVIDO = 0.5;
/** Half-sure, a reading asks before it does anything. */
const SEGURO = 0.95;

const PEDEM: ReadonlySet<string> = new Set(['quer', 'entra', 'corrige', 'escolhe']);
const TIRA_OU_FALA: ReadonlySet<string> = new Set(['tira', 'conversa']);
const MEXEM: ReadonlySet<string> = new Set([...PEDEM, 'tira']);

/**
 * Whether one act of the sentence is too doubtful for something to be done without a question. `faltou`: not all that it
 * names was found.
 */
export function ehIncerto(dito: AtoDito, acao: VoiceAction, balcao: NoBalcao, faltou: boolean): boolean {
  const { ato, certeza, coisas } = dito;
  if (ato === 'conversa') return certeza < MAL_OUVIDO;
  // The payment opens on the screen, and nothing is charged yet.
  if (ato === 'paga') return certeza < (coisas.length > 0 ? MAL_OUVIDO : 0.8);
  // "Não tem?" corrects nothing, and "foram só dez" whatever was spoken of.
  const semNome = ato === 'corrige' && coisas.every(({ termo }) => termo === '');
  if (!MEXEM.has(ato) || semNome || faltou) return certeza < SEGURO;
  const algumDe = (atos: ReadonlySet<string>) => dito.algumDe?.(atos) ?? certeza;
  switch (acao.tipo) {
    case 'colocar': {
      if (jaTemDaEspecie(acao.produto.nome, balcao)) return certeza < 0.9;
      // "São dois pneus" orders or corrects: that is the same where the sale has no tyre yet. And nobody counts or weighs
      // goods by their names in mere talk, unless he tells what was done with them.
      const lida = PEDEM.has(ato) ? algumDe(PEDEM) : certeza;
      return lida < (contaOQueFoi(dito) ? SEGURO : acao.quantidade === 1 ? 0.9 : 0.65);
    }
    // What is named stands in the sale: hardly anybody just talks of it. But "era de queijo" leaves something in its place.
    case 'tirar':
      return ato === 'tira' ? certeza < 0.7 || algumDe(TIRA_OU_FALA) < 0.9 : algumDe(MEXEM) < 0.7;
    case 'trocar':
      return algumDe(MEXEM) < 0.9;
    default:
      return certeza < SEGURO;
  }
}

/** "Meu sogro trouxe cinco quilos de queijo". */
function contaOQueFoi({ normal, coisas: [coisa] }: AtoDito): boolean {
  const antes = normal.slice(0, Math.max(0, normal.indexOf(coisa?.termo ?? '')));
  return antes.split(' ').some((palavra) => /^passado/.test(classeDe(palavra)));
}

function jaTemDaEspecie(nome: string, { prateleira, linhas }: NoBalcao): boolean {
  if (linhas.length === 0) return false;
  const daEspecie = abrirProcura(prateleira.aVenda).daEspecie(nome);
  return linhas.some(({ id }) => daEspecie.some((um) => um.id === id));
}
