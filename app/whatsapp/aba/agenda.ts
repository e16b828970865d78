import { soDigitos } from '../../base/telefones.ts';
import { numeroDe, registroDe, textoDe } from '../../base/valores.ts';
import type { ContactsAnswer, MergedContact, OrigemDoContato } from '../../paginas/whatsapp/contrato.ts';

/** The rows of each book as it gave them. */
type Agendas = Record<OrigemDoContato, readonly unknown[]>;

const ALFABETO = new Intl.Collator('pt-BR');

/**
 * All the people that the shop knows, by name. Who stands in two books stands here twice: the list also tells where
 * the shop knows her from.
 */
export function juntarAsAgendas(agendas: Agendas): Pick<ContactsAnswer, 'lista' | 'incompletos'> {
  const lidas = {
    pdv: ler('pdv', agendas),
    vitrine: ler('vitrine', agendas),
    whatsapp: ler('whatsapp', agendas),
  };
  const fora = (origem: OrigemDoContato) => agendas[origem].length - lidas[origem].length;
  return {
    lista: [...lidas.pdv, ...lidas.vitrine, ...lidas.whatsapp].sort((a, b) =>
      ALFABETO.compare(a.nome, b.nome),
    ),
    incompletos: { pdv: fora('pdv'), vitrine: fora('vitrine'), whatsapp: fora('whatsapp') },
  };
}

/** Without those that lack a name or a number. */
function ler(origem: OrigemDoContato, agendas: Agendas): MergedContact[] {
  return agendas[origem]
    .map(registroDe)
    .map(({ id, nome, telefone, divida }) => ({
      // The till ties sales to its customers, and the phone keeps its own: only the web store's are changed here.
      ...(origem === 'vitrine' && { id: textoDe(id) }),
      nome: textoDe(nome).trim(),
      telefone: soDigitos(telefone),
      origem,
      marca: `(${origem})`,
      divida: numeroDe(divida) || 0,
    }))
    .filter(({ nome, telefone }) => nome !== '' && telefone !== '');
}
