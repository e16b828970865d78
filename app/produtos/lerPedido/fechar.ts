import { MAXIMO_CONFIRMADO, MAXIMO_POR_ITEM } from '../limites.ts';
import type { Falta, PedidoLido } from '../pedidoLido.ts';
import { especieDe } from '../procura/nome.ts';
import type { AddOffer, CartLine, OrderDoubt, ProdutoPedido } from '../tipos.ts';
import type { Vaga } from './alvos.ts';
import { arrumar, type Entrada, paraOferta } from './arrumar.ts';
import { deVenda, type Mesa } from './mesa.ts';

/** What lies on the table once a message is read, as changes of the cart and things to ask about. */
export function fechar(mesa: Mesa): PedidoLido {
  const { carrinho, ficam, notas, respondidas, naoEstavam, qualSai, perguntados } = mesa;
  const arrumadas = arrumar(mesa);
  const entram = semRepetir(mesa, arrumadas.entram);
  const mudam = carrinho.flatMap((linha) => {
    const quantidade = ficam.get(linha) ?? linha.quantidade;
    return quantidade === linha.quantidade ? [] : { linha, quantidade };
  });
  const saltam = mudam.filter((uma) => ehSalto(mesa, uma));
  const demais = saltam.filter(({ quantidade }) => quantidade > MAXIMO_CONFIRMADO);
  return {
    ...arrumadas,
    entram,
    duvidas: [
      ...arrumadas.duvidas,
      ...saltam.flatMap((uma) => (demais.includes(uma) ? [] : saoTantas(mesa, uma))),
    ],
    demais: [...arrumadas.demais, ...demais.map(({ linha }) => linha.nome)],
    notas: [
      ...notas,
      ...arrumadas.notas,
      ...demais.map(({ linha, quantidade }) => `a combinar: ${quantidade} ${linha.nome}`),
    ],
    mudam: mudam.filter((uma) => !saltam.includes(uma)),
    respondidas: [...respondidas],
    naoEstavam,
    qualSai,
    perguntados,
    falados: mesa.falados,
    faltaram: [...arrumadas.faltaram, ...(mesa.saiu && !mesa.saiu.ocupada ? [oQueSaiu(mesa.saiu)] : [])],
    talvezSaem: mesa.talvezSaem,
  };
}

type Mudanca = PedidoLido['mudam'][number];

/** Whether there are to be so many in all, and not on top of what the cart has. */
interface EmTudo extends OrderDoubt {
  emTudo: true;
}

const disseQuantas = ({ respondidas }: Mesa, item: AddOffer): boolean =>
  [...respondidas].some((uma) => 'emTudo' in uma && uma.opcoes[0]?.produto === item.produto);

/** "Muda pra 50" may be a size or a slip: so many more than there are come only with her yes. */
const ehSalto = (mesa: Mesa, { linha, quantidade }: Mudanca): boolean =>
  quantidade > Math.max(MAXIMO_POR_ITEM, linha.quantidade) &&
  !deVenda(mesa, [linha]).some((um) => disseQuantas(mesa, paraOferta(um)));

const saoTantas = (mesa: Mesa, { linha, quantidade }: Mudanca): EmTudo[] =>
  deVenda(mesa, [linha]).map((um) => ({
    termo: linha.nome,
    quantidade,
    palpite: true,
    emTudo: true,
    opcoes: [paraOferta(um)],
  }));

const oQueSaiu = ({ termo, achados, quantas }: Vaga): Falta => ({
  termo,
  quantidade: quantas,
  produtos: achados.map(paraOferta),
  saiu: true,
});

/**
 * People repeat themselves: a name that the cart holds is no second one, and right after "fralda" 2 of it make two in
 * all. "Bota 4 coxinhas que chegou gente", with three of them in the cart, makes four, and "uma sem vinagrete" is one of
 * the two that she has. Only "mais" adds up.
 */
function semRepetir(mesa: Mesa, entram: readonly Entrada[]): ProdutoPedido[] {
  const { carrinho, entraram, ficam } = mesa;
  const [unica, outra] = entraram;
  const soma = entram.reduce((total, { quantidade }) => total + quantidade, 0);
  const daMesma = entram.every(({ nome }) => especieDe(nome) === especieDe(unica?.nome ?? ''));
  const reparte = unica && !outra && entram.length > 1 && soma === unica.quantidade && daMesma;
  return entram.flatMap(({ mais, semConta, outra: seguinte, jeitos, ...item }) => {
    // A dish of today's menu is known by its name.
    const eEssa = ({ produto, nome }: CartLine) => (produto ? produto === item.produto : nome === item.nome);
    const linha = carrinho.find(eEssa);
    const tem = linha && ficam.get(linha);
    if (linha && disseQuantas(mesa, item)) {
      ficam.set(linha, item.quantidade);
      return [];
    }
    const deAgora = entraram.some(eEssa);
    // What has just left and comes back is only counted anew.
    const volta = linha && tem === 0;
    // "1 x-salada sem tomate", and then "1 x-salada normal".
    const somaMais =
      mais || (!semConta && item.quantidade >= (tem ?? 0) && jeitos.some((um) => COMUM.test(um)));
    const emSeguida = seguinte && entram.length === 1;
    const contaDeNovo =
      tem && !emSeguida && (item.quantidade > tem || (jeitos.length > 0 && item.quantidade < tem));
    if (!volta && (!linha || !tem || somaMais || !(deAgora || semConta || contaDeNovo))) return item;
    // "2 hot dog", and then "um simples e um completo".
    ficam.set(linha, reparte ? item.quantidade : Math.max(tem ?? 0, item.quantidade));
    return [];
  });
}

const COMUM = /^(?:normal|comum|com tudo)$/i;
