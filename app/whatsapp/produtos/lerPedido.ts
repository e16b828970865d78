import type { Ato, Coisa } from '../../lingua/leitura.ts';
import { arrumar } from './lerPedido/arrumar.ts';
import { dizSim, escolhe } from './lerPedido/escolhe.ts';
import { assuntos, completar, contagem, type Mesa, porAMesa } from './lerPedido/mesa.ts';
import { corrige, entra, tira } from './lerPedido/muda.ts';
import { quer } from './lerPedido/quer.ts';
import type { ContextoDoPedido, PedidoLido, Perguntado } from './pedidoLido.ts';

/** From what a message does with goods to what changes in the cart, and what has to be asked about. */
export function lerPedido(atos: readonly Ato[], contexto: ContextoDoPedido): PedidoLido {
  const mesa = porAMesa(contexto);
  const { pedidas, perguntados, falados, duvidas, respondidas } = mesa;
  for (const { ato, coisas } of atos) {
    const antes = pedidas.length;
    switch (ato) {
      case 'quer':
        for (const coisa of coisas) quer(mesa, coisa);
        break;
      case 'tira':
        for (const coisa of coisas) tira(mesa, coisa);
        break;
      case 'entra':
        for (const coisa of coisas) entra(mesa, coisa);
        break;
      case 'corrige':
        corrige(mesa, coisas);
        break;
      case 'escolhe':
        escolhe(mesa, coisas);
        break;
      case 'pergunta':
        perguntados.push(...deQueFala(mesa, coisas));
        break;
      case 'fala':
        falados.push(...deQueFala(mesa, coisas));
        break;
      case 'sim':
        dizSim(mesa);
        break;
      case 'nao':
        if (duvidas[0] && respondidas.size === 0) respondidas.add(duvidas[0]);
    }
    deCadaUma(mesa, coisas, antes);
  }
  return fechar(mesa);
}

const deQueFala = (mesa: Mesa, coisas: readonly Coisa[]): Perguntado[] =>
  coisas
    .filter(({ termo }) => termo !== '')
    .map(({ dita, termo, quantia }) => {
      const { achados, parecidos } = completar(mesa, termo, assuntos(mesa));
      return { dita, quantidade: quantia?.valor ?? 1, achados, parecidos };
    });

/** "Café e açúcar, 2 de cada". */
function deCadaUma({ pedidas }: Mesa, coisas: readonly Coisa[], antes: number): void {
  const cada = coisas.find(({ quantia }) => quantia?.deCada)?.quantia;
  if (!cada) return;
  for (const uma of pedidas.slice(antes))
    if (!uma.quantia?.contada || uma.quantia.deCada) uma.quantia = contagem(cada.valor);
}

function fechar(mesa: Mesa): PedidoLido {
  const { pedidas, carrinho, entraram, ficam, notas, respondidas, naoEstavam, perguntados } = mesa;
  const arrumadas = arrumar(pedidas);
  const entram = arrumadas.entram.filter(({ produto, quantidade, soma }) => {
    const linha = carrinho.find((uma) => uma.produto === produto);
    const tem = linha && ficam.get(linha);
    if (!linha || !tem || soma || !entraram.some((uma) => uma.produto === produto)) return true;
    // "Fralda e lenço", and then "2 de fralda": two in all.
    if (quantidade > 1 && tem > 1) return true;
    ficam.set(linha, Math.max(tem, quantidade));
    return false;
  });
  return {
    ...arrumadas,
    entram: entram.map(({ soma: _, ...item }) => item),
    notas: [...notas, ...arrumadas.notas],
    mudam: [...ficam].flatMap(([linha, quantidade]) =>
      quantidade === linha.quantidade ? [] : { linha, quantidade },
    ),
    respondidas: [...respondidas],
    naoEstavam,
    perguntados,
  };
}
