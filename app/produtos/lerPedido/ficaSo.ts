import type { Coisa } from '../../lingua/leitura.ts';
import { alvoChamado, alvos } from './alvos.ts';
import { contagem, type Mesa } from './mesa.ts';

/** "Só o suco, na verdade": the rest goes. */
export function ficaSo(mesa: Mesa, ditas: readonly Coisa[], soEssas = false): boolean {
  // "Lula tá cara, só o coentro": what is named before goes too.
  const coisas = soEssas
    ? ditas
    : ditas.slice(
        Math.max(
          0,
          ditas.findIndex(({ so }) => so),
        ),
      );
  const soEstas = soEssas || (coisas.some(({ so }) => so) && coisas.every(({ quantia }) => !quantia));
  if (!soEstas) return false;
  const ficam = coisas.map((coisa) => alvoChamado(mesa, coisa)?.termo);
  // "Um arroz, um feijão… não, só o arroz".
  const restam = coisas.map(({ termo }) => {
    const { achados } = mesa.procurar(termo);
    return mesa.pedidas.find((uma) => uma.achados.some((um) => achados.includes(um)));
  });
  if (mesa.pedidas.length > 1 && !restam.includes(undefined)) {
    mesa.pedidas.splice(0, mesa.pedidas.length, ...mesa.pedidas.filter((uma) => restam.includes(uma)));
    return true;
  }
  if (ficam.length === 0 || ficam.includes(undefined) || mesa.pedidas.length > 0) return false;
  for (const alvo of alvos(mesa)) if (!ficam.includes(alvo.termo)) alvo.deixar(contagem(0));
  return true;
}
