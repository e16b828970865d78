import type { Ato } from '../leitura.ts';
import type { Juizo } from '../marcador/inteira.ts';

/**
 * What a message is on the whole, against what its words were read as. Stories are told in words that no example holds:
 * where the first reader is not sure, the second one knows them for what they are.
 */

/** Complaints are rare, and each one that is missed costs a customer. */
const QUEIXA = { parece: 0.2, talvez: 0.1 };
const NAO_PARECE = 0.01;
const NAO_PEDE = 0.12;
const TALVEZ_FALA = 0.1;
/** Above it an act is what it was read as, whatever else the message tells. */
const CERTO = { pedido: 0.95, queixa: 0.9, conto: 0.7 };

/** What a story is read as, when it is no complaint. */
const CONTAM = new Set(['fala', 'conversa', 'quer', 'pergunta', 'detalhe', 'nota']);
const CORTESIAS = new Set(['cumprimenta', 'nome', 'agradece']);

const pedeMesmo = ({ ato, coisas, certeza }: Ato): boolean =>
  ato === 'quer' && coisas.length > 0 && certeza >= CERTO.pedido;

/** `abre`: nothing was asked before, which the judgement of a whole message knows nothing of. */
export function comOTodo(atos: readonly Ato[], noTodo: Juizo, { abre }: { abre: boolean }): readonly Ato[] {
  const pede = atos.some(pedeMesmo);
  const lidos = atos.map((um) =>
    soParecia(um, noTodo, pede) ? { ...um, ato: um.ato === 'pessoa' ? 'nota' : 'conversa' } : um,
  );
  if (pede) return lidos;
  if (ehQueixa(lidos, noTodo('reclama')))
    return lidos.map((um) => (CONTAM.has(um.ato) ? { ...um, ato: 'reclama', coisas: [], certeza: 1 } : um));
  return abre && noTodo('quer') < NAO_PEDE ? lidos.map(semPedido) : lidos;
}

/**
 * "Chegou o frio e o Léo tá sem meia. Me vê três": no person is called for the story beside an order, and "me liga"
 * beside one is for whoever brings it.
 */
const soParecia = ({ ato, certeza }: Ato, noTodo: Juizo, pede: boolean): boolean =>
  (ato === 'reclama' || (ato === 'pessoa' && pede)) &&
  (pede || certeza < CERTO.queixa) &&
  noTodo(ato) < NAO_PARECE;

function ehQueixa(atos: readonly Ato[], chance: number): boolean {
  const conta = atos.some(({ ato }) => CONTAM.has(ato));
  const soConta = atos.every(({ ato }) => CONTAM.has(ato) || CORTESIAS.has(ato));
  const leuAlgo = atos.some(({ certeza }) => certeza >= CERTO.conto);
  return conta && soConta && chance >= (leuAlgo ? QUEIXA.parece : QUEIXA.talvez);
}

/** "Chá de boldo cura tudo": what may be meant is offered, and not sold. */
const semPedido = (um: Ato): Ato => {
  if (um.ato !== 'quer' || um.coisas.length === 0) return um;
  return { ...um, ato: (um.talvez?.('fala') ?? 0) >= TALVEZ_FALA ? 'fala' : 'pergunta' };
};
