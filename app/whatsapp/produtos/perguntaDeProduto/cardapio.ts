import { simplificar } from '../../frases.ts';
import { cardapioNumerado, type NumberedDish } from '../../pedido/carrinhoDaConversa.ts';
import type { MenuDish } from '../../pedido/tipos.ts';
import { lerNome } from '../procura/nome.ts';
import { abrirProcura } from '../procura/procura.ts';

export interface MenuMatch extends NumberedDish {
  /** The name alone would not have been found; what the dish holds was. */
  pela_descricao: boolean;
  /** A guess. */
  por_aproximacao: boolean;
}

/** Today's menu, opened once for all that a reply looks up in it. */
export interface CardapioAberto {
  vazio: boolean;
  procurar(termo: string): MenuMatch[];
  /** The number of the dish with that very name; none when the kitchen does not have it today. */
  numeroDe(nome: string): number | undefined;
}

export function abrirCardapio(pratos: readonly MenuDish[]): CardapioAberto {
  const numerados = cardapioNumerado(pratos);
  const procurar = abrirProcura(numerados);
  const numeros = new Map(numerados.toReversed().map(({ nome, numero }) => [simplificar(nome), numero]));
  return {
    vazio: numerados.length === 0,
    procurar(termo) {
      const { como, achados } = procurar(termo);
      const levam = como === 'certo' || procurar.nomeia(termo) ? numerados.filter(leva(termo)) : [];
      const certos = como === 'certo' ? achados : [];
      const achou = [
        ...certos.map((prato) => ({ ...prato, pela_descricao: false, por_aproximacao: false })),
        ...levam
          .filter((prato) => !certos.includes(prato))
          .map((prato) => ({ ...prato, pela_descricao: true, por_aproximacao: false })),
      ];
      return esgotadosNoFim(
        achou.length > 0
          ? achou
          : achados.map((prato) => ({ ...prato, pela_descricao: false, por_aproximacao: true })),
      );
    },
    numeroDe: (nome) => numeros.get(simplificar(nome)),
  };
}

/** Whether the kitchen puts all of it into a dish. */
function leva(termo: string): (prato: NumberedDish) => boolean {
  const ditas = palavrasDe(termo);
  return ({ descricao }) => {
    const postas = palavrasDe(descricao);
    return ditas.length > 0 && ditas.every((palavra) => postas.includes(palavra));
  };
}

/** Those that name something. */
export const palavrasDe = (texto: string): string[] =>
  lerNome(texto).flatMap(({ tipo, palavra }) => (tipo === 'nome' ? palavra : []));

export const esgotadosNoFim = <T extends { esgotado?: unknown }>(achados: readonly T[]): T[] => [
  ...achados.filter(({ esgotado }) => !esgotado),
  ...achados.filter(({ esgotado }) => esgotado),
];
