import { simplificar } from '../../../lingua/frases.ts';
import type { Perguntado } from '../../../produtos/pedidoLido.ts';
import { lerNome } from '../../../produtos/procura/nome.ts';
import { cardapioNumerado, type NumberedDish } from '../../pedido/carrinhoDaConversa.ts';
import type { MenuDish } from '../../pedido/tipos.ts';

export interface MenuMatch extends NumberedDish {
  /** The name alone would not have been found; what the dish holds was. */
  pela_descricao: boolean;
  /** A guess. */
  por_aproximacao: boolean;
}

/** Today's menu, opened once for all that a reply looks up in it. */
export interface CardapioAberto {
  vazio: boolean;
  /** The dishes among what was found, and those that the kitchen makes with it. */
  pratosDe(perguntado: Perguntado): MenuMatch[];
  /** The number of the dish with that very name; none when the kitchen does not have it today. */
  numeroDe(nome: string): number | undefined;
}

export function abrirCardapio(pratos: readonly MenuDish[]): CardapioAberto {
  const numerados = cardapioNumerado(pratos);
  const porNome = new Map(numerados.toReversed().map((prato) => [simplificar(prato.nome), prato]));
  return {
    vazio: numerados.length === 0,
    pratosDe({ dita, achados, palpite }) {
      const peloNome = achados.flatMap(({ nome }) => porNome.get(simplificar(nome)) ?? []);
      const soPratos = peloNome.length === achados.length && !palpite;
      const levam = soPratos
        ? numerados.filter((prato) => !peloNome.includes(prato) && leva(prato, dita))
        : [];
      return esgotadosNoFim([
        ...peloNome.map((prato) => ({ ...prato, pela_descricao: false, por_aproximacao: palpite })),
        ...levam.map((prato) => ({ ...prato, pela_descricao: true, por_aproximacao: false })),
      ]);
    },
    numeroDe: (nome) => porNome.get(simplificar(nome))?.numero,
  };
}

/** Those that name something. */
export const palavrasDe = (texto: string): string[] =>
  lerNome(texto).flatMap(({ tipo, palavra }) => (tipo === 'nome' ? palavra : []));

/** Whether the kitchen puts all of it into a dish. */
function leva({ descricao }: NumberedDish, dita: string): boolean {
  const ditas = palavrasDe(dita);
  const postas = palavrasDe(descricao);
  return ditas.length > 0 && ditas.every((palavra) => postas.includes(palavra));
}

export const esgotadosNoFim = <T extends { esgotado?: unknown }>(achados: readonly T[]): T[] => [
  ...achados.filter(({ esgotado }) => !esgotado),
  ...achados.filter(({ esgotado }) => esgotado),
];
