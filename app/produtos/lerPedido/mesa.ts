import type { Coisa } from '../../lingua/leitura.ts';
import { CONTAGEM, type Quantia } from '../../lingua/quantia.ts';
import type { ContextoDoPedido, Mostrado, Perguntado } from '../pedidoLido.ts';
import { encurta } from '../procura/encurtada.ts';
import { especieDe, lerNome } from '../procura/nome.ts';
import { noSingular } from '../procura/plural.ts';
import { abrirProcura, type Procura, type Procurado } from '../procura/procura.ts';
import type { BotCatalogItem, CartLine, OrderDoubt } from '../tipos.ts';
import type { Vaga } from './alvos.ts';
import { pelaOrdem } from './escolher.ts';

/** One thing that a message asks for, while it is being read. */
export interface Pedida extends Procurado<BotCatalogItem> {
  dita: string;
  termo: string;
  quantia: Quantia | null;
  conta: string;
  /** On top of what there is already. */
  mais: boolean;
  /** One of those before it. */
  delas: boolean;
  /** Another one, and none of those before it. */
  outra: boolean;
  jeitos: readonly string[];
  /** What stands behind it and was read as nothing. */
  atras: string;
  /** What it is one kind of: "2 pizzas, uma de calabresa". */
  parteDe: Pedida | null;
  /** That she orders it at all, from 0 to 1. */
  certeza: number;
  /** What she was asked, when this answers it. */
  responde: OrderDoubt | null;
  /** "Só uma", and no other of them. */
  so: boolean;
  /** She has said yes to it, and not yet how many. */
  soSim: boolean;
  /** Only a person can settle it with her. */
  combinar: boolean;
}

/** Half of what is read with less was not ordered at all: she is asked. */
export const CERTEZA = 0.95;

/** With less, and nothing else that speaks for it, nobody asked for it. */
export const MEIA_CERTEZA = 0.7;

/** Something that is being spoken of: what follows may only say which one. */
export type Assunto = Pick<Pedida, 'termo' | 'achados'>;

/** What lies on the table while a message is read. */
export interface Mesa extends ContextoDoPedido {
  procurar: Procura<BotCatalogItem>;
  pedidas: Pedida[];
  perguntados: Perguntado[];
  /** What the message only speaks of: "acabou o gás, manda um". */
  falados: Perguntado[];
  /** What she has been shown, each thing with all that it may be. */
  vistos: readonly Perguntado[];
  vistosAntes: readonly Perguntado[];
  /** How many of each line of the cart the message leaves. */
  ficam: Map<CartLine, number>;
  /** What the last thing that left had: what comes in its place has as many. */
  saiu: Vaga | null;
  /** Notes how what she wants made in another way should be. */
  noPreparo: ((jeito: string) => void) | null;
  respondidas: Set<OrderDoubt>;
  naoEstavam: string[];
  qualSai: string[];
  talvezSaem: string[];
  notas: string[];
}

export function porAMesa(contexto: ContextoDoPedido): Mesa {
  const { aVenda, carrinho, mostrados, antes } = contexto;
  return {
    ...contexto,
    procurar: abrirProcura(aVenda, ({ id }) => id !== ''),
    pedidas: [],
    perguntados: [],
    falados: [],
    vistos: porNome(contexto, mostrados),
    vistosAntes: porNome(contexto, antes),
    ficam: new Map(carrinho.map((linha) => [linha, linha.quantidade])),
    saiu: null,
    noPreparo: null,
    respondidas: new Set(),
    naoEstavam: [],
    qualSai: [],
    talvezSaem: [],
    notas: [],
  };
}

/** Each thing that she was shown, with all that it may be. */
const porNome = (mesa: Pick<Mesa, 'aVenda'>, mostrados: readonly Mostrado[]): Perguntado[] =>
  [...Map.groupBy(mostrados, ({ dita, nome }) => dita ?? nome)].map(([dita, opcoes]) => ({
    dita,
    quantidade: opcoes[0]?.quantidade ?? 1,
    achados: deVenda(mesa, opcoes),
    palpite: false,
    parecidos: [],
  }));

type Oferta = { produto?: string; nome: string };

export const temPratos = ({ aVenda }: Pick<Mesa, 'aVenda'>): boolean =>
  aVenda.some(({ id }) => id.startsWith('prato '));

/** A dish of today's menu, by the number that it has there. */
export const pratoDoNumero = ({ aVenda }: Pick<Mesa, 'aVenda'>, numero: number): BotCatalogItem | undefined =>
  aVenda.find(({ id }) => id.startsWith(`prato ${numero} `));

/** Products as the shop has them now; a dish of the cart is known by its name. */
export const deVenda = ({ aVenda }: Pick<Mesa, 'aVenda'>, ofertas: readonly Oferta[]): BotCatalogItem[] =>
  ofertas.flatMap(
    ({ produto, nome }) => aVenda.find((um) => (produto ? um.id === produto : um.nome === nome)) ?? [],
  );

const CERTO = { como: 'certo', achados: [], pontos: 1, sobrou: false, parecidos: [] } as const;

export function por(
  { pedidas }: Mesa,
  { dita, termo, quantia, conta, jeitos, atras, mais, so, delas, outra, certeza }: Coisa,
  achado: Partial<Pedida>,
): void {
  const ja = {
    dita,
    termo,
    quantia,
    conta,
    jeitos,
    atras,
    mais,
    so,
    delas,
    outra,
    certeza,
    parteDe: null,
    responde: null,
    soSim: false,
    combinar: false,
  };
  pedidas.push({ ...CERTO, ...ja, ...achado });
}

/** Products that she chose, so many of each. */
export function porEstes(
  mesa: Mesa,
  coisa: Coisa,
  quais: readonly (Oferta & { quantidade: number })[],
  achado: Partial<Pedida> = {},
): void {
  for (const um of quais) {
    const deste = { dita: um.nome, termo: um.nome, achados: deVenda(mesa, [um]) };
    por(mesa, coisa, { ...deste, quantia: contagem(um.quantidade), ...achado });
  }
}

/** The line that "tira", "mais uma" and "na verdade 3" mean. */
export function linhaDeAntes({ carrinho, entraram, ficam }: Mesa): CartLine | undefined {
  const nome = entraram.at(-1)?.nome ?? (carrinho.length === 1 ? carrinho[0]?.nome : undefined);
  return carrinho.find((linha) => linha.nome === nome && (ficam.get(linha) ?? 0) > 0);
}

/** "A segunda", and the second dish of the menu: "tira o 2" is no bottle of 2 litres. */
export const linhaDoLugar = (linhas: readonly CartLine[], termo: string): CartLine | undefined =>
  pelaOrdem(termo, linhas) ??
  (/^\d\d?$/.test(termo) ? linhas.find(({ numero }) => numero === Number(termo)) : undefined);

/** The lines that a name fits. */
export function linhasChamadas({ carrinho, ficam }: Mesa, termo: string): readonly CartLine[] {
  const linhas = carrinho.filter((linha) => (ficam.get(linha) ?? 0) > 0);
  const doLugar = linhaDoLugar(linhas, termo);
  if (doLugar || /^\d\d?$/.test(termo)) return doLugar ? [doLugar] : [];
  return abrirProcura(linhas)(termo).achados;
}

/** What is being spoken of, the nearest first. */
export function assuntos(mesa: Mesa): Assunto[] {
  const ultima = mesa.pedidas.at(-1);
  if (ultima) {
    const todo = ultima.parteDe ?? ultima;
    const [unico, outro] = todo.achados;
    // "Dois livres e um infantil", of a "BUFFET LIVRE".
    return [comEspecie(todo), ...(unico && !outro ? [{ termo: unico.nome, achados: todo.achados }] : [])];
  }
  const linha = linhaDeAntes(mesa);
  return [
    ...[...mesa.perguntados.toReversed(), ...mesa.vistos].map(({ dita, achados }) => ({
      termo: dita,
      achados,
    })),
    ...(linha ? [{ termo: linha.nome, achados: deVenda(mesa, [linha]) }] : []),
    ...mesa.faltaram.map(({ termo, produtos }) => ({ termo, achados: deVenda(mesa, produtos) })),
    // "Minha mãe toma losartana, a de 50": what is only spoken of tells of what.
    ...mesa.falados.toReversed().map(({ dita, achados }) => ({ termo: dita, achados })),
  ];
}

/** "De 300" was said of an açaí. */
function comEspecie({ termo, achados }: Assunto): Assunto {
  const [primeira] = lerNome(termo);
  const [unico, outro] = achados;
  const nomeia = primeira?.tipo === 'nome' && primeira.depoisDe === '' && !/^\d/.test(primeira.palavra);
  return { termo: nomeia || !unico || outro ? termo : unico.nome, achados };
}

/** "De queijo", "a grande", "5 preta": only what was named before says of what. */
export function completar(
  { procurar, pedidas }: Mesa,
  termo: string,
  antes: readonly Assunto[],
  /** It comes in the place of that, so its like is meant before all else. */
  noLugar = false,
): Procurado<BotCatalogItem> & { assunto: string } {
  const achado = { ...procurar(termo), assunto: '' };
  const pecas = lerNome(termo);
  const qualidade = procurar.dizQual(termo);
  const soDizQual = qualidade || pecas.every(({ tipo }) => tipo !== 'nome') || pecas[0]?.depoisDe !== '';
  for (const { termo: dito, achados } of antes) {
    // "4 tapiocas de frango, duas com queijo" are no other ones; "uma com catupiry" may be, of plain coxinhas.
    const maisAlgo = pecas[0]?.depoisDe === 'com';
    const especie = procurar.daEspecie(dito).filter(
      // "Classic e fritas" is no combo of both.
      ({ nome }) => (!maisAlgo || dizTudo(nome, dito)) && (!ehJogo(nome) || ehJogo(dito)),
    );
    for (const entre of [achados, especie]) {
      // "Branca mesmo", of paint that there is only in white.
      const destes = entre === achados && (pedidas.length === 0 || entre.length > 1);
      const todos = qualidade && !noLugar && destes;
      if (entre.length < 2 && !todos) continue;
      const qual = procurar.entre(termo, entre);
      if (qual.como !== 'certo') continue;
      if (todos) return { ...qual, assunto: dito };
      if (qual.achados.length === entre.length) continue;
      // "Laranja" is a fruit where there are any, and else a juice; "um Amstel", after a draught beer, is one too.
      const [primeira] = pecas;
      const temNome = achado.achados.some(({ nome }) => lerNome(nome)[0]?.palavra === primeira?.palavra);
      if (noLugar || soDizQual || !temNome || achado.como !== 'certo' || achado.pontos < 0.97) {
        return { ...qual, achados: comoA(qual.achados, achados), assunto: dito };
      }
    }
  }
  // "Duas latas de coca e uma de guaraná".
  const ditos = antes[0]?.achados ?? [];
  return soDizQual ? { ...achado, achados: comoA(achado.achados, ditos) } : achado;
}

/** Whether a name holds every word that names the other one. */
const dizTudo = (nome: string, outro: string): boolean => {
  const palavras = new Set(lerNome(nome).map(({ palavra }) => noSingular(palavra)));
  return lerNome(outro).every(({ tipo, palavra }) => tipo !== 'nome' || palavras.has(noSingular(palavra)));
};

/** Of several, those in the size and package of the one that was named before: "a de calabresa grande e uma de queijo". */
function comoA(
  quais: readonly BotCatalogItem[],
  antes: readonly BotCatalogItem[],
): readonly BotCatalogItem[] {
  const [uma, outra] = antes;
  if (quais.length < 2 || !uma || outra) return quais;
  const jeitoDe = ({ nome }: BotCatalogItem) =>
    lerNome(nome).flatMap(({ tipo, palavra }) => (tipo === 'nome' || tipo === 'enfeite' ? [] : palavra));
  const jeito = jeitoDe(uma);
  const iguais = quais.filter((um) => jeitoDe(um).every((palavra) => jeito.includes(palavra)));
  return iguais.length > 0 ? iguais : quais;
}

/** What comes in one belongs to it: "combo com coca zero". */
export const ehJogo = (nome: string): boolean =>
  nome.includes(' + ') || /^(?:combo|kit|cesta|promocao|barca)$/.test(especieDe(nome) ?? '');

/** Whether some product is called so, and does not only have the word: "creme", of a "Sorvete de Creme". */
export const chamaSeAssim = (termo: string, { achados }: Pick<Pedida, 'achados'>): boolean =>
  achados.some(({ nome }) => {
    const [doNome = '', dita = ''] = [especieDe(nome), especieDe(termo)];
    // A package that is sold by itself: "copo", of a "COPO DESC 200ML".
    const [noNome, noTermo] = [lerNome(nome)[0], lerNome(termo)[0]];
    // "EXT TOM" is called "extrato".
    return doNome === dita || noNome?.palavra === noTermo?.palavra || encurta(doNome, dita) > ENCURTADA;
  });

const ENCURTADA = 0.8;

/** One thing, and the last one. */
const ESSE = 'esse essa isso ele ela desse dessa disso dele dela';
const REPETE = new Set(
  ` ${ESSE} mesma mesmo coisa igual outra outro nova novo novas novos deles quero querer levar aceito`.split(
    ' ',
  ),
);
export const soEsse = (termo: string): boolean => ESSE.split(' ').includes(termo);

/** "Manda 2", "2 caixinhas", "mais uma dessa": of what was named before. */
export const naoNomeia = ({ procurar }: Pick<Mesa, 'procurar'>, termo: string): boolean =>
  soRepete(termo) || !procurar.nomeia(termo);
export const soRepete = (termo: string): boolean => termo.split(' ').every((palavra) => REPETE.has(palavra));

export const contagem = (valor: number): Quantia => ({ ...CONTAGEM, valor });

/** "A grande pela média": what is not said of the new one is as it was. */
export function parentes(achados: readonly BotCatalogItem[], saiu: string): readonly BotCatalogItem[] {
  const nomesDe = (nome: string) =>
    lerNome(nome).flatMap(({ tipo, palavra }) => (tipo === 'nome' ? palavra : []));
  const tinha = nomesDe(saiu);
  const comuns = achados.map(({ nome }) => nomesDe(nome).filter((uma) => tinha.includes(uma)).length);
  return achados.filter((_, i) => comuns[i] === Math.max(...comuns));
}
