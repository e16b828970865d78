import type { Falta, PedidoLido } from '../pedidoLido.ts';
import { especieDe } from '../procura/nome.ts';
import type { CartLine, ProdutoPedido } from '../tipos.ts';
import type { Vaga } from './alvos.ts';
import { arrumar, type Entrada, paraOferta } from './arrumar.ts';
import type { Mesa } from './mesa.ts';

/** What lies on the table once a message is read, as changes of the cart and things to ask about. */
export function fechar(mesa: Mesa): PedidoLido {
  const { carrinho, ficam, notas, respondidas, naoEstavam, qualSai, perguntados } = mesa;
  const arrumadas = arrumar(mesa.pedidas);
  return {
    ...arrumadas,
    entram: semRepetir(mesa, arrumadas.entram),
    notas: [...notas, ...arrumadas.notas],
    mudam: carrinho.flatMap((linha) => {
      const quantidade = ficam.get(linha) ?? linha.quantidade;
      return quantidade === linha.quantidade ? [] : { linha, quantidade };
    }),
    respondidas: [...respondidas],
    naoEstavam,
    qualSai,
    perguntados,
    falados: mesa.falados,
    faltaram: [...arrumadas.faltaram, ...(mesa.saiu && !mesa.saiu.ocupada ? [oQueSaiu(mesa.saiu)] : [])],
    talvezSaem: mesa.talvezSaem,
  };
}

const oQueSaiu = ({ termo, achados, quantas }: Vaga): Falta => ({
  termo,
  quantidade: quantas,
  produtos: achados.map(paraOferta),
  saiu: true,
});

/**
 * People repeat themselves: a name that the cart holds is no second one, and right after "fralda" 2 of it make two in
 * all. Only "mais" adds up.
 */
function semRepetir({ carrinho, entraram, ficam }: Mesa, entram: readonly Entrada[]): ProdutoPedido[] {
  const [unica, outra] = entraram;
  const soma = entram.reduce((total, { quantidade }) => total + quantidade, 0);
  const daMesma = entram.every(({ nome }) => especieDe(nome) === especieDe(unica?.nome ?? ''));
  const reparte = unica && !outra && entram.length > 1 && soma === unica.quantidade && daMesma;
  return entram.flatMap(({ mais, semConta, ...item }) => {
    // A dish of today's menu is known by its name.
    const eEssa = ({ produto, nome }: CartLine) => (produto ? produto === item.produto : nome === item.nome);
    const linha = carrinho.find(eEssa);
    const tem = linha && ficam.get(linha);
    const deAgora = entraram.some(eEssa);
    // What has just left and comes back is only counted anew.
    const volta = linha && tem === 0;
    if (!volta && (!linha || !tem || mais || !(deAgora || semConta))) return item;
    // "2 hot dog", and then "um simples e um completo".
    ficam.set(linha, reparte ? item.quantidade : Math.max(tem ?? 0, item.quantidade));
    return [];
  });
}
