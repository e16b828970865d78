import type { Ato } from '../leitura.ts';
import { type Juizo, NO_TODO } from '../marcador/inteira.ts';

/**
 * What a message is on the whole, against what its words were read as. Wishes, questions and stories are told in words
 * that no example holds: where the first reader is not sure, the second one knows them for what they are.
 */

/** Complaints are rare, and each one that is missed costs a customer. */
const QUEIXA = { parece: 0.2, talvez: 0.1, certeza: 0.6 };
const NAO_PARECE = 0.01;
const NAO_PEDE = 0.12;
const TALVEZ_FALA = 0.1;
/** Above it an act is what it was read as, whatever else the message tells. */
const CERTO = { pedido: 0.95, queixa: 0.9, conto: 0.7 };
/** How sure another reading has to be. */
const DIZ = { nota: 0.4, recado: 0.5, outro: 0.5, decide: 0.8 };
/** How likely what was read may still be: alone, or as one of several. */
const NAO_DIZ = { so: 0.3, entreOutros: 0.03 };

const FALAM = new Set(['conversa', 'fala']);
/** What a story is read as, when it is no complaint. */
const CONTAM = new Set([...FALAM, 'quer', 'pergunta', 'detalhe', 'nota']);
const CORTESIAS = new Set(['cumprimenta', 'nome', 'agradece']);
const RECADOS: readonly string[] = ['nota', 'nome', 'hora'];
/** Goods have to be marked, and complaints are heard sooner. */
const SO_MARCADOS = new Set('quer pergunta fala conversa reclama tira entra corrige escolhe'.split(' '));
const DIZEM = NO_TODO.filter((ato) => ato !== 'cumprimenta');
/** An order leaves with them, or is given up. */
const DECIDEM = new Set(['sim', 'limpa', 'fecha', 'junta']);

const pedeMesmo = ({ ato, coisas, certeza }: Ato): boolean =>
  ato === 'quer' && coisas.length > 0 && certeza >= CERTO.pedido;

/** `abre`: nothing was asked before. */
export function comOTodo(
  lidos: readonly Ato[],
  julgar: (texto: string) => Juizo,
  { texto, abre }: { texto: string; abre: boolean },
): readonly Ato[] {
  const noTodo = julgar(texto);
  const pede = lidos.some(pedeMesmo);
  const atos = lidos.map((um) =>
    soParecia(um, noTodo, { pede, abre })
      ? { ...um, ato: um.ato === 'pessoa' || !abre ? 'nota' : 'conversa' }
      : lidos.length > 1
        ? comORecado(um, julgar)
        : um,
  );
  if (pede) return atos;
  if (ehQueixa(atos, noTodo)) {
    const queixa = { ato: 'reclama', coisas: [], certeza: Math.max(noTodo('reclama'), QUEIXA.certeza) };
    return atos.map((um) => (CONTAM.has(um.ato) ? { ...um, ...queixa } : um));
  }
  const ditos = comOQueDiz(atos, noTodo);
  return abre && noTodo('quer') < NAO_PEDE ? ditos.map(semPedido) : ditos;
}

function maisProvavel(atos: readonly string[], juizo: Juizo): Pick<Ato, 'ato' | 'certeza'> {
  const [ato = ''] = atos.toSorted((a, b) => juizo(b) - juizo(a));
  return { ato, certeza: juizo(ato) };
}

/**
 * "Chegou o frio e o Léo tá sem meia. Me vê três": no person is called for the story beside an order, and "me liga"
 * beside one is for whoever brings it. In the middle of an order nobody complains of what has not come yet.
 */
const soParecia = (
  { ato, certeza }: Ato,
  noTodo: Juizo,
  { pede, abre }: { pede: boolean; abre: boolean },
): boolean =>
  (ato === 'reclama' || (ato === 'pessoa' && pede)) &&
  (pede || !abre || certeza < CERTO.queixa) &&
  noTodo(ato) < NAO_PARECE;

/** "Entrega às 15h, é surpresa, não liga pra ela": talk beside something else is judged by itself. */
function comORecado(um: Ato, julgar: (texto: string) => Juizo): Ato {
  if (!FALAM.has(um.ato) || um.coisas.length > 0) return um;
  const recado = maisProvavel(RECADOS, julgar(um.dito));
  return recado.certeza >= DIZ.recado ? { ...um, ...recado } : um;
}

function ehQueixa(atos: readonly Ato[], noTodo: Juizo): boolean {
  const chance = noTodo('reclama');
  const conta = atos.some(({ ato }) => CONTAM.has(ato));
  const soConta = atos.every(({ ato }) => CONTAM.has(ato) || CORTESIAS.has(ato));
  const leuAlgo = atos.some(({ certeza }) => certeza >= CERTO.conto);
  const outra = Math.max(noTodo('agradece'), 2 * noTodo('quer'));
  const bastante = Math.max(leuAlgo ? QUEIXA.parece : QUEIXA.talvez, outra);
  return conta && soConta && chance >= bastante;
}

/** "Fala alto que ela é meio surda" is no mere talk, and "minha irmã paga, ela passa aí" is one thing. */
function comOQueDiz(atos: readonly Ato[], noTodo: Juizo): readonly Ato[] {
  const lidos = new Set(atos.map(({ ato }) => ato).filter((ato) => ato !== 'cumprimenta'));
  const diz = maisProvavel(DIZEM, noTodo);
  const soFala = [...lidos].every((ato) => FALAM.has(ato) || CORTESIAS.has(ato));
  const bastante = DECIDEM.has(diz.ato) ? DIZ.decide : soFala && diz.ato === 'nota' ? DIZ.nota : DIZ.outro;
  const talvez = lidos.size > 1 ? NAO_DIZ.entreOutros : NAO_DIZ.so;
  const outros = [...lidos].filter((ato) => ato !== diz.ato);
  const enganou = outros.every((ato) => NO_TODO.includes(ato) && noTodo(ato) < talvez);
  const pode = enganou && !SO_MARCADOS.has(diz.ato) && atos.every(({ coisas }) => coisas.length === 0);
  return pode && diz.certeza >= bastante
    ? atos.map((um) =>
        lidos.has(um.ato) ? { ...um, ato: diz.ato, certeza: Math.max(um.certeza, diz.certeza) } : um,
      )
    : atos;
}

/** "Chá de boldo cura tudo": what may be meant is offered, and not sold. */
const semPedido = (um: Ato): Ato => {
  if (um.ato !== 'quer' || um.coisas.length === 0) return um;
  return { ...um, ato: (um.talvez?.('fala') ?? 0) >= TALVEZ_FALA ? 'fala' : 'pergunta' };
};
