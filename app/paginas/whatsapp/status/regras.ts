import type { StatusPerson, StatusPost } from '../contrato.ts';

export const nomeDe = ({ nome, telefone }: StatusPerson): string => nome || telefone;

export function procurarPessoas(pessoas: readonly StatusPerson[], digitado: string): StatusPerson[] {
  const termo = digitado.trim().toLowerCase();
  return pessoas.filter(({ nome, telefone }) => `${nome} ${telefone}`.toLowerCase().includes(termo));
}

interface GrupoDeStatus {
  titulo: string;
  pessoas: StatusPerson[];
}

/** The shop's own first, then what nobody here has seen yet. */
export function emGrupos(pessoas: readonly StatusPerson[]): GrupoDeStatus[] {
  const outras = pessoas.filter(({ minha }) => !minha);
  return [
    { titulo: 'Meu status', pessoas: pessoas.filter(({ minha }) => minha) },
    { titulo: 'Recentes', pessoas: outras.filter(({ naoVistos }) => naoVistos > 0) },
    { titulo: 'Vistos', pessoas: outras.filter(({ naoVistos }) => naoVistos === 0) },
  ].filter((grupo) => grupo.pessoas.length > 0);
}

export interface NoStatus {
  pessoa: StatusPerson;
  indice: number;
}

/** A person's statuses open at the first one that was not seen. */
export const abrirEm = (pessoa: StatusPerson, jaVisto: (post: StatusPost) => boolean): NoStatus => ({
  pessoa,
  indice: Math.max(
    0,
    pessoa.status.findIndex((post) => !jaVisto(post)),
  ),
});

/** One step on or back. After the last one comes the next person with something new; null is the end. */
export function andar(
  { pessoa, indice }: NoStatus,
  passo: 1 | -1,
  pessoas: readonly StatusPerson[],
  jaVisto: (post: StatusPost) => boolean,
): NoStatus | null {
  const novo = indice + passo;
  if (novo < 0) return { pessoa, indice };
  if (novo < pessoa.status.length) return { pessoa, indice: novo };
  const proxima = pessoas.find(
    (outra) =>
      !outra.minha && outra.telefone !== pessoa.telefone && outra.status.some((post) => !jaVisto(post)),
  );
  return proxima ? abrirEm(proxima, jaVisto) : null;
}
