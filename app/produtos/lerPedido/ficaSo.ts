import { simplificar } from '../../lingua/frases.ts';
import type { Coisa } from '../../lingua/leitura.ts';
import { type Alvo, alvoChamado, alvos } from './alvos.ts';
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
  // "Só a maminha em bife", "só queria a maminha mais magra" tell how one of them should be.
  const soNomeia = ({ quantia, jeitos }: Coisa) => !quantia && jeitos.length === 0;
  const soEstas = soEssas || (coisas.some(({ so }) => so) && coisas.every(soNomeia));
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
  // "Sem kiwi então, só o morango", of what had run out: the rest of her cart is not spoken of.
  if (mesa.naoEstavam.length > 0) return true;
  const todos = alvos(mesa);
  // "Só o morango" leaves the açaí that it goes on.
  const soEmCima = todos.filter(({ termo }) => ficam.includes(termo)).every(vaiEmCima);
  for (const alvo of todos)
    if (!ficam.includes(alvo.termo) && (!soEmCima || vaiEmCima(alvo))) alvo.deixar(contagem(0));
  return true;
}

/** Nobody buys it by itself. */
const vaiEmCima = ({ termo, achados }: Alvo): boolean =>
  EM_CIMA.test(simplificar(`${termo} ${achados[0]?.categoria ?? ''}`));

const EM_CIMA = /\b(?:adic|adiciona(?:l|is)|acrescimos?|complementos?|coberturas?|bordas?)\b/;
