import { conta, type Medidas } from '../../../lingua/desfechos/medidas.ts';
import type { LeituraDoBalcao } from '../../../lingua/lerBalcao.ts';
import { abrirIndice } from '../../../produtos/procura/indice.ts';
import { chamarTodos } from '../coisas/chamadas.ts';
import type { NoBalcao } from '../decidir.ts';
import type { Desfecho } from '../desfechos.ts';
import { mudancas } from '../naVenda/mudancas.ts';

/** No name says more than this for a product, or against it. */
const NO_MAXIMO = 7;

/** From here on a product is what a thing was called, */
const PROVAVEL = 1;
/** and so much speaks for it before another one. */
const MUITO_MAIS = 2;

/** How much more likely it is than not. */
const forcaDe = (chance: number): number =>
  Math.max(-NO_MAXIMO, Math.min(NO_MAXIMO, Math.log(chance / (1 - chance))));

/** What speaks for each product, by its id, being what a thing was called; those that are not there were not meant. */
type Chamada = ReadonlyMap<string, number>;

/** What a reading calls its things, and how many there are, named or not. */
interface Lidas {
  chamadas: readonly Chamada[];
  coisas: number;
}

/**
 * Looks at each thing of an order by itself: "uma água sanitária, um sal" says two words of `BISCOITO AGUA SAL`, and neither
 * thing was called so.
 */
export function abrirUmaPorUma(balcao: NoBalcao): (desfecho: Desfecho) => Medidas {
  const { aVenda } = balcao.prateleira;
  const { julgar } = abrirIndice(aVenda);
  const jaLidas = new Map<LeituraDoBalcao['atos'], Lidas>();

  const chamar = (termo: string): Chamada =>
    new Map(
      julgar(termo).flatMap(({ lugar, chance }) => {
        const id = aVenda[lugar]?.id;
        return id && chance > 0 ? [[id, forcaDe(chance)] as const] : [];
      }),
    );

  function lidasEm({ atos }: LeituraDoBalcao): Lidas {
    const ja = jaLidas.get(atos);
    if (ja) return ja;
    const coisas = chamarTodos(atos, balcao).pelosNomes.flatMap((ato) => ato.coisas);
    const chamadas = coisas.flatMap(({ termo }) => (termo === '' ? [] : chamar(termo)));
    const novas = { chamadas, coisas: coisas.length };
    jaLidas.set(atos, novas);
    return novas;
  }

  return ({ ordem: { acoes }, leitura }) => {
    const entram = mudancas(acoes, balcao).flatMap(({ id, muda }) => (muda > 0 ? id : []));
    const { chamadas, coisas } = lidasEm(leitura);
    const aMais = Math.max(0, entram.length - Math.max(1, coisas));
    if (entram.length === 0 || chamadas.length === 0)
      return { aMais, chamadaPior: 0, folgaPior: 0, semDono: 0, daMesma: 0 };
    const forcaEm = (chamada: Chamada, id: string) => chamada.get(id) ?? -NO_MAXIMO;
    const deOutro = (chamada: Chamada) =>
      Math.max(-NO_MAXIMO, ...[...chamada].flatMap(([id, forca]) => (entram.includes(id) ? [] : forca)));
    const suas = entram.map((id) => {
      const sua = chamadas.reduce((uma, outra) => (forcaEm(outra, id) > forcaEm(uma, id) ? outra : uma));
      const forca = forcaEm(sua, id);
      return { sua, forca, folga: forca > -NO_MAXIMO ? forca - deOutro(sua) : -NO_MAXIMO };
    });
    const temDono = (chamada: Chamada) =>
      deOutro(chamada) <= Math.max(PROVAVEL, ...entram.map((id) => forcaEm(chamada, id) + MUITO_MAIS));
    return {
      aMais,
      chamadaPior: Math.min(...suas.map(({ forca }) => forca)),
      folgaPior: Math.min(...suas.map(({ folga }) => folga)),
      semDono: conta(chamadas, (uma) => !temDono(uma)),
      daMesma: entram.length - new Set(suas.map(({ sua }) => sua)).size,
    };
  };
}
