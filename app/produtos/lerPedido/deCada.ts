import type { Coisa } from '../../lingua/leitura.ts';
import type { Mesa } from './mesa.ts';

/** Counts of each: of what was named before, or of what follows. */

/** "Café e açúcar, 2 de cada". */
export function deCadaUma({ pedidas }: Mesa, coisas: readonly Coisa[], antes: number): void {
  // "1 de cada sem picles" counts nothing anew.
  const [qual, antesDela] = coisas.filter(
    ({ quantia, termo, jeitos }) => quantia?.deCada && (termo !== '' || jeitos.length === 0),
  );
  const cada = qual?.quantia;
  // Behind others that were counted it has been read with them.
  const atras = qual?.termo === '' && coisas.indexOf(qual) > 0 && !contaOQueVem(coisas, qual);
  // "Metade de cada", to "qual leite?", is shared out with the answer.
  const respondeu = cada?.metade === true && pedidas.slice(antes).every(({ responde }) => responde);
  if (!cada || respondeu || (atras && !antesDela)) return;
  // "Broa e sonho, 2 de cada, e leite": not of what follows.
  const ultima = qual.termo !== '' && coisas.indexOf(qual) > 0 ? qual.termo : undefined;
  const ate = pedidas.findIndex(({ termo }, i) => i >= antes && termo === ultima);
  const daqui = pedidas.slice(antes, ate < 0 ? undefined : ate + 1);
  const [primeira, segunda, outra] = daqui;
  // "3 marmitas com um suco cada uma".
  const contada = primeira?.quantia?.contada && !primeira.quantia.deCada ? primeira.quantia.valor : 1;
  const vezes = segunda?.quantia?.deCada && !outra ? contada : 1;
  for (const uma of daqui)
    if (!uma.quantia || uma.quantia.deCada)
      uma.quantia = { ...cada, valor: cada.valor * vezes, deCada: false };
}

/** "8 esfihas, 4 de cada: carne e queijo". */
export function contaOQueVem(coisas: readonly Coisa[], coisa: Coisa): boolean {
  const lugar = coisas.indexOf(coisa);
  const soConta = coisa.termo === '' && coisa.quantia?.deCada === true;
  // "4 sachês, 2 de cada sabor, e areia" names no flavours.
  const partes = coisas.slice(lugar + 1, lugar + 3);
  return soConta && lugar > 0 && partes.length === 2 && partes.every(({ quantia }) => quantia === null);
}
