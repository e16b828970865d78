import type { Ato } from '../leitura.ts';

/** Most complaints are told by the words of other stories: two readers hear them better than one. */

/** Complaints are rare, and each one that is missed costs a customer. */
const PARECE = 0.2;
/** Enough where nothing else was read for sure either. */
const TALVEZ = 0.1;
const NAO_PARECE = 0.01;
/** Above it an act is what it was read as, whatever else the message tells. */
const CERTO = { pedido: 0.95, queixa: 0.9, conto: 0.7 };

/** What a story is read as, when it is no complaint. */
const CONTAM = new Set(['fala', 'conversa', 'quer', 'pergunta', 'detalhe', 'nota', 'reclama']);
const CORTESIAS = new Set(['cumprimenta', 'nome', 'agradece']);

const pedeMesmo = ({ ato, coisas, certeza }: Ato): boolean =>
  ato === 'quer' && coisas.length > 0 && certeza >= CERTO.pedido;

/** The acts of a message, with how likely it is on the whole that it complains. */
export function comAQueixa(atos: readonly Ato[], chance: number): readonly Ato[] {
  const pede = atos.some(pedeMesmo);
  if (atos.some(({ ato }) => ato === 'reclama')) {
    if (chance >= NAO_PARECE) return atos;
    // "Chegou o frio e o Léo tá sem meia. Me vê três."
    return atos.map((um) =>
      um.ato === 'reclama' && (pede || um.certeza < CERTO.queixa) ? { ...um, ato: 'conversa' } : um,
    );
  }
  const conta = atos.some(({ ato }) => CONTAM.has(ato));
  const soConta = atos.every(({ ato }) => CONTAM.has(ato) || CORTESIAS.has(ato));
  const bastante = atos.some(({ certeza }) => certeza >= CERTO.conto) ? PARECE : TALVEZ;
  if (chance < bastante || pede || !conta || !soConta) return atos;
  return atos.map((um) => (CONTAM.has(um.ato) ? { ...um, ato: 'reclama', coisas: [], certeza: 1 } : um));
}
