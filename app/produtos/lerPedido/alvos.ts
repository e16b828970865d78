import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import type { Quantia } from '../../lingua/quantia.ts';
import type { BotCatalogItem, CartLine, OrderDoubt } from '../tipos.ts';
import { contaADuvida } from './duvida.ts';
import { contagem, deVenda, linhaDoLugar, type Mesa, naoNomeia, type Pedida, por } from './mesa.ts';

/** Something on the table that a change of mind may be about: said just now, asked about, or in the cart. */
export interface Alvo {
  /** What it is called. */
  termo: string;
  achados: readonly BotCatalogItem[];
  quantas: number;
  /** It came onto the table with this message or the last one. */
  deAgora: boolean;
  jeitos: readonly string[];
  /** It is in the cart, which holds no halves. */
  soInteiras: boolean;
  /** So many of it stay. */
  deixar(quantia: Quantia): void;
  notar(jeitos: readonly string[]): void;
}

/** The nearest first. */
export function alvos(mesa: Mesa): Alvo[] {
  const { carrinho, entraram, ficam, pedidas, duvidas, respondidas } = mesa;
  const deAgora = (linha: CartLine) =>
    carrinho.length === 1 || entraram.some(({ nome }) => nome === linha.nome);
  const linhas = carrinho.filter((linha) => (ficam.get(linha) ?? 0) > 0).toReversed();
  return [
    ...pedidas.toReversed().map((pedida) => daPedida(mesa, pedida)),
    ...duvidas.filter((uma) => !respondidas.has(uma)).map((uma) => daDuvida(mesa, uma)),
    ...[...linhas.filter(deAgora), ...linhas.filter((linha) => !deAgora(linha))].map((linha) =>
      daLinha(mesa, linha, deAgora(linha)),
    ),
  ];
}

export const daPedida = ({ pedidas }: Mesa, pedida: Pedida): Alvo => ({
  termo: pedida.termo,
  achados: pedida.achados,
  quantas: pedida.quantia?.valor ?? 1,
  deAgora: true,
  jeitos: pedida.jeitos,
  soInteiras: false,
  deixar(quantia) {
    const lugar = pedidas.indexOf(pedida);
    if (quantia.valor > 0) pedida.quantia = quantia;
    else pedidas.splice(lugar, 1);
    if (quantia.valor > 0 && lugar < 0) pedidas.push(pedida);
  },
  notar(jeitos) {
    pedida.jeitos = [...pedida.jeitos, ...jeitos];
  },
});

export const daDuvida = (mesa: Mesa, duvida: OrderDoubt): Alvo => ({
  termo: duvida.termo,
  achados: deVenda(mesa, duvida.opcoes),
  quantas: duvida.quantidade,
  deAgora: true,
  jeitos: [],
  soInteiras: false,
  deixar(quantia) {
    if (quantia.valor === duvida.quantidade) mesa.respondidas.delete(duvida);
    else if (quantia.valor > 0) contaADuvida(mesa, duvida, quantia);
    else mesa.respondidas.add(duvida);
  },
  notar(jeitos) {
    mesa.notas.push(`${duvida.termo}: ${jeitos.join(', ')}`);
  },
});

export const daLinha = (mesa: Mesa, linha: CartLine, deAgora = true): Alvo => ({
  termo: linha.nome,
  achados: deVenda(mesa, [linha]),
  quantas: mesa.ficam.get(linha) ?? 0,
  deAgora,
  jeitos: [],
  soInteiras: true,
  deixar: ({ valor }) => mesa.ficam.set(linha, valor),
  notar: (jeitos) => mesa.notas.push(`${linha.nome}: ${jeitos.join(', ')}`),
});

/** What went, or was not to be had: what takes its place has as many. */
export interface Vaga extends Pick<Alvo, 'termo' | 'achados' | 'quantas' | 'jeitos'> {
  /** Something has taken its place. */
  ocupada: boolean;
  /** Some of it stay. */
  emParte?: boolean;
  /** She has said how many go. */
  contada?: boolean;
  /** It comes back after all, and perhaps not as many. */
  voltar(quantia?: Quantia): void;
}

/** So many of it go. */
export function esvaziar({ termo, achados, quantas, jeitos, deixar }: Alvo, saem = quantas): Vaga {
  const ficam = Math.max(0, quantas - saem);
  deixar(contagem(ficam));
  return {
    ...{ termo, achados, jeitos },
    quantas: quantas - ficam,
    emParte: ficam > 0,
    ocupada: false,
    voltar: (quantia = contagem(quantas)) => deixar(quantia),
  };
}

/** What the message before has left free. */
export function vagaDeAntes(mesa: Mesa): Vaga | undefined {
  const falta = mesa.faltaram.at(-1);
  if (!falta) return undefined;
  const { termo, quantidade: quantas, produtos } = falta;
  const achados = deVenda(mesa, produtos);
  const voltar = (quantia = contagem(quantas)) =>
    por(mesa, { ...SEM_NOME, dita: termo, termo, quantia }, { achados });
  return { termo, achados, quantas, jeitos: [], ocupada: false, voltar };
}

/** What a name or a word of it means, of all that is on the table. */
export function alvoChamado(mesa: Mesa, { termo }: Coisa): Alvo | undefined {
  if (naoNomeia(mesa, termo)) return undefined;
  const { procurar, carrinho } = mesa;
  const todos = alvos(mesa);
  const doLugar = linhaDoLugar(carrinho, termo);
  if (doLugar) return todos.find((alvo) => alvo.termo === doLugar.nome);
  // "O tênis branco é de couro", of the only shoes that there are.
  const {
    achados: [unico, outro],
  } = procurar(termo);
  // Those that have just come in stand before the others.
  return todos.find(({ termo: nome, achados }) => {
    const soEssa = unico && !outro && achados[0] === unico && !achados[1];
    if (!procurar.dizQual(termo)) return soEssa || procurar.entre(termo, achados).como === 'certo';
    // "Normal" is the coke with sugar, where there is one without.
    const irmas = procurar.daEspecie(nome);
    const dessas = procurar.entre(termo, irmas).achados;
    return dessas.length < irmas.length && dessas.some((um) => achados.includes(um));
  });
}
