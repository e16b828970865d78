import type { AtoDito } from '../decidir.ts';

/** What only asks. Nobody asks for two things in one breath: the second is a piece of the first, badly read. */
const PERGUNTAM: ReadonlySet<AtoDito['ato']> = new Set([
  ...(['preco', 'pergunta', 'total', 'troco', 'deve', 'comanda'] as const),
  ...(['acabando', 'caixa', 'dados', 'vendas', 'formas', 'maisvende'] as const),
]);

const nomeia = ({ coisas, valores }: AtoDito): boolean => coisas.length + valores.length > 0;

/** The sentence with one question at most, and with all that it asks about. */
export function comUmaPergunta(atos: readonly AtoDito[]): AtoDito[] {
  const [pergunta] = atos
    .filter(({ ato }) => PERGUNTAM.has(ato))
    .toSorted((a, b) => Number(nomeia(b)) - Number(nomeia(a)) || b.certeza - a.certeza);
  if (!pergunta) return [...atos];
  const so = atos.filter(({ ato }) => !PERGUNTAM.has(ato) || ato === pergunta.ato);
  if ((pergunta.ato !== 'preco' && pergunta.ato !== 'pergunta') || nomeia(pergunta)) return so;
  // "Quanto é a" and "troca de tela": what is asked about was not ordered.
  const lugar = so.indexOf(pergunta);
  const dela = [so[lugar + 1], so[lugar - 1]].find((um) => um?.ato === 'quer' && nomeia(um));
  return dela
    ? so.flatMap((um) => (um === dela ? [] : um === pergunta ? { ...um, coisas: dela.coisas } : um))
    : so;
}
