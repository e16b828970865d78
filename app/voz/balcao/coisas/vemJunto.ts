import type { AtoDito } from '../decidir.ts';

/** Put on the table with what is sold; but a "copinho de sorvete" is sold itself. */
const VEM_JUNTO =
  /^(?:par(?:es)? de )?(?:(?:cop|copinh|canud|pratinh|garf|garfinh|guardanap|palit|palitinh)os?|(?:tac|colherinh|colherzinh|fac|faquinh|pazinh|sacol|sacolinh|pedr|pedrinh|rodel)as?|colher(?:es)?|hashis?|gelo)(?!\w)(?! d[eo] (?!gelo|limao|madeira|papel|plastico|vidro))/;

/** "Uma skol e dois copos", "um açaí e duas colheres": the same without them; null where there are none, or nothing else. */
export function semOQueVemJunto(atos: readonly AtoDito[]): AtoDito[] | null {
  let ficou = false;
  let mudou = false;
  const sem = atos.map((ato) => {
    const coisas = ato.coisas.filter(({ termo }) => !VEM_JUNTO.test(termo));
    ficou ||= coisas.some(({ termo }) => termo !== '');
    mudou ||= coisas.length < ato.coisas.length;
    return { ...ato, coisas };
  });
  return ficou && mudou ? sem : null;
}
