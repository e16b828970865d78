import { simplificar } from '../../frases.ts';
import { cardapioNumerado, type NumberedDish } from '../../pedido/carrinhoDaConversa.ts';
import type { MenuDish } from '../../pedido/tipos.ts';
import { esgotadosNoFim } from './busca.ts';
import { abrirLista } from './indice.ts';
import { palavrasParaProcurar } from './palavras.ts';
import { casa, casaComErro } from './semelhanca.ts';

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
  const { comTodas } = abrirLista(numerados.map(({ nome, descricao }) => ({ nome, apelidos: descricao })));
  const numeros = new Map(numerados.toReversed().map(({ nome, numero }) => [simplificar(nome), numero]));

  const acertos = (
    lugares: readonly number[],
    comoAchou: (lugar: number) => Omit<MenuMatch, keyof NumberedDish>,
  ) =>
    numerados.flatMap((prato, lugar) => (lugares.includes(lugar) ? [{ ...prato, ...comoAchou(lugar) }] : []));

  return {
    vazio: numerados.length === 0,
    procurar(termo) {
      const palavras = palavrasParaProcurar(termo);
      const peloNome = comTodas(palavras, casa, 'nome');
      const certos = acertos(comTodas(palavras, casa, 'nome', 'apelidos'), (lugar) => ({
        pela_descricao: !peloNome.includes(lugar),
        por_aproximacao: false,
      }));
      if (certos.length > 0) return esgotadosNoFim(certos);
      const palpites = comTodas(palavras, casaComErro, 'nome', 'apelidos');
      return esgotadosNoFim(acertos(palpites, () => ({ pela_descricao: false, por_aproximacao: true })));
    },
    numeroDe: (nome) => numeros.get(simplificar(nome)),
  };
}
