import { parecem, simples } from '../../../lingua/desfechos/medidas.ts';
import type { Coisa } from '../../../lingua/leitura.ts';
import { lerNome } from '../../../produtos/procura/nome.ts';
import { noSingular } from '../../../produtos/procura/plural.ts';
import type { Procura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import type { Escolha } from '../../tipos.ts';

const palavrasEm = (texto: string): string[] => [
  ...lerNome(texto).map(({ palavra }) => noSingular(palavra)),
  ...simples(texto).split(/[^a-z0-9]+/),
];

/**
 * Goods that were ordered by their names, and of which nothing is done or said. "Três pratos, dois garfos e um copo" may be
 * three in all or six: whoever hears that the forks are in believes the same of the plates.
 */
export function esquecidas(
  pedidas: readonly Coisa[],
  lidas: readonly Pick<Escolha, 'id' | 'nome'>[],
  falas: readonly string[],
  procurar: Procura<BotCatalogItem>,
): Coisa[] {
  const ids = new Set(lidas.map(({ id }) => id));
  const ditas = [...new Set([...lidas.map(({ nome }) => nome), ...falas].flatMap(palavrasEm))].filter((uma) =>
    /^[a-z]{3}/.test(uma),
  );
  const falada = (palavra: string) =>
    /^[a-z]{3}/.test(palavra) && ditas.some((uma) => uma === palavra || parecem(uma, palavra));
  return pedidas.filter(({ termo }) => {
    // "Quatro da grande, duas da pequena"; "três long necks" are beer.
    const soQual = procurar.dizQual(termo) && lerNome(termo).every(({ tipo }) => tipo !== 'embalagem');
    if (!/[a-z]{3}/.test(termo) || soQual) return false;
    const { achados } = procurar(termo);
    return achados.length > 0 && !achados.some(({ id }) => ids.has(id)) && !palavrasEm(termo).some(falada);
  });
}
