import { simplificar } from '../lingua/frases.ts';

/** Every rule asks the same of a catalogue of thousands: it is read once. */
export function lidoUmaVez<T, P = { nome: string }>(
  ler: (catalogo: readonly P[]) => T,
): (catalogo: readonly P[]) => T {
  const lidos = new WeakMap<readonly P[], T>();
  return (catalogo) => {
    const lido = lidos.get(catalogo) ?? ler(catalogo);
    lidos.set(catalogo, lido);
    return lido;
  };
}

/** The words of a simplified text. */
export const palavrasDe = (texto: string): string[] => texto.split(' ').filter((palavra) => palavra !== '');

export const palavrasDoCadastro = lidoUmaVez<ReadonlySet<string>>(
  (catalogo) => new Set(catalogo.flatMap(({ nome }) => palavrasDe(simplificar(nome)))),
);
