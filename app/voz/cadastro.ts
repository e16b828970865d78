import { simplificar } from '../whatsapp/frases.ts';
import { abrirBusca, procurarNoCatalogo } from '../whatsapp/produtos/perguntaDeProduto.ts';
import type { TillProduct } from './tipos.ts';

interface ComNome {
  id: string;
  nome: string;
}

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

export const idsPorPeso = lidoUmaVez(
  (catalogo: readonly TillProduct[]): ReadonlySet<string> =>
    new Set(catalogo.flatMap(({ id, vendido_por_peso }) => (vendido_por_peso ? id : []))),
);

/** Those that were surely meant: "maçã" is no macaroni. */
export const produtosDitos = <T extends ComNome>(termo: string, catalogo: readonly T[]): T[] =>
  abrirBusca(catalogo, { aoPeDaLetra: true })(termo).filter(({ por_aproximacao }) => !por_aproximacao);

/** Where somebody looks or chooses before anything is sold, the beginning of a word will do. */
export function produtosParecidos<T extends ComNome>(termo: string, catalogo: readonly T[]): T[] {
  const ditos = produtosDitos(termo, catalogo);
  return ditos.length > 0
    ? ditos
    : procurarNoCatalogo(termo, catalogo).filter(({ por_aproximacao }) => !por_aproximacao);
}
