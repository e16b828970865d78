import { conjunto, semAcentos, simplificar } from '../../lingua/frases.ts';
import type { Coisa } from '../../lingua/leitura.ts';
import { CONTAGEM, type Quantia } from '../../lingua/quantia.ts';
import type { ContextoDoPedido, Mostrado, Perguntado } from '../pedidoLido.ts';
import { ehJogo, lerNome } from '../procura/nome.ts';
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
  /** On top of what stands before it. */
  com: boolean;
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
    procurar: peloNomeInteiro(abrirProcura(aVenda, true)),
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

const DE_CASA: readonly (readonly [RegExp, RegExp])[] = [
  [
    /^(?:(?:gas|(?:botij|buj)(?:ao|oes))(?: de gas)?|gas de cozinha)$/,
    /^(?:gas|botijao|bujao)\b.*\b(?:p ?13|13 ?kg)\b/,
  ],
  [/^(?:gal|garraf)(?:ao|oes)(?: de agua)?(?: mineral)?$/, /^(?:agua|galao|garrafao)\b.*\b20 ?l/],
];

/** "Gás" is the bottle of every kitchen, and a "garrafão" the one of every cooler; none where nothing is called so. */
export function oDeCasa(termo: string, achados: readonly BotCatalogItem[]): readonly BotCatalogItem[] {
  const [, comum] = DE_CASA.find(([chamado]) => chamado.test(termo)) ?? [];
  return comum
    ? achados.filter(({ nome }) => comum.test(semAcentos(nome)) && !/\b(?:vz|vazi[oa]|casco)\b/i.test(nome))
    : [];
}

/** Whoever is answered by a whole name means that one, and none that is nearly called so. */
function peloNomeInteiro(procurar: Procura<BotCatalogItem>): Procura<BotCatalogItem> {
  const soEsse = (termo: string, achado: Procurado<BotCatalogItem>): Procurado<BotCatalogItem> => {
    const inteiros = achado.achados.filter(({ nome }) => semAcentos(nome) === termo);
    if (inteiros.length > 0) return { ...achado, como: 'certo', achados: inteiros, sobrou: false };
    // "Coxnha" may be a "Coxinha", and hardly one with cheese.
    const simples = achado.achados.find(({ nome }) =>
      achado.achados.every((um) => um.nome === nome || um.nome.startsWith(`${nome} `)),
    );
    const nua = achado.como === 'palpite' ? soIsso(termo, achado.achados) : undefined;
    const soEssa = achado.como === 'palpite' ? (simples ?? nua) : undefined;
    const como = nua && achado.pontos > 0.9 ? 'certo' : achado.como;
    return soEssa ? { ...achado, como, achados: [soEssa] } : achado;
  };
  // "Ovos" are those by the dozen, and no pasta that is made with them.
  const semOsQueLevam = (termo: string, achado: Procurado<BotCatalogItem>): Procurado<BotCatalogItem> => {
    const proprios = achado.achados.filter(({ nome }) => !levaDentro(nome, termo));
    // "Um clássico" is the burger, and not the combo that has it.
    const sozinhos = ehJogo(termo) ? [] : proprios.filter(({ nome }) => !ehJogo(nome));
    const ficam = sozinhos.length > 0 ? sozinhos : proprios;
    return ficam.length > 0 ? { ...achado, achados: ficam } : achado;
  };
  const soODeCasa = (termo: string, achado: Procurado<BotCatalogItem>): Procurado<BotCatalogItem> => {
    const comuns = oDeCasa(termo, achado.achados);
    return comuns.length > 0 ? { ...achado, como: 'certo', achados: comuns } : achado;
  };
  const achar = (termo: string) => soEsse(termo, soODeCasa(termo, semOsQueLevam(termo, procurar(termo))));
  return Object.assign(achar, {
    ...procurar,
    entre: (termo: string, quais: readonly BotCatalogItem[]) => {
      const achado = soEsse(termo, procurar.entre(termo, quais));
      // "1 farofa" is no sausage, whatever was asked about.
      const outra = achado.como === 'certo' ? procurar(termo) : achado;
      const nomes = lerNome(termo).flatMap(({ tipo, palavra }) =>
        tipo === 'nome' ? noSingular(palavra) : [],
      );
      const dizTudo = ({ nome }: BotCatalogItem) => {
        const doNome = new Set(lerNome(nome).map(({ palavra }) => noSingular(palavra)));
        return nomes.every((uma) => doNome.has(uma));
      };
      const ehOutra =
        outra !== achado &&
        nomes.length > 0 &&
        outra.como === 'certo' &&
        outra.pontos > 0.9 &&
        outra.achados.every((um) => !quais.includes(um) && dizTudo(um)) &&
        !achado.achados.some(dizTudo);
      return ehOutra ? { ...achado, como: 'nada' as const, achados: [] } : achado;
    },
  });
}

/** "Laranja" is the dozen of them, and no juice: the only name that tells of nothing else. */
function soIsso(termo: string, achados: readonly BotCatalogItem[]): BotCatalogItem | undefined {
  const ditas = simplificar(termo).split(' ').map(noSingular);
  const nuas = achados.filter(({ nome }) =>
    lerNome(nome).every(({ tipo, palavra }) => tipo !== 'nome' || ditas.includes(noSingular(palavra))),
  );
  return nuas.length === 1 ? nuas[0] : undefined;
}

/** Whether a name tells that the thing is made with that: "Café com Leite". */
export function levaDentro(nome: string, termo: string): boolean {
  const dentro = lerNome(nome).flatMap(({ depoisDe, palavra }) =>
    depoisDe === 'com' ? noSingular(palavra) : [],
  );
  const pecas = lerNome(termo);
  return (
    pecas.length > 0 &&
    pecas.every(({ palavra, depoisDe }) => depoisDe === '' && dentro.includes(noSingular(palavra)))
  );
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

const porId = new WeakMap<readonly BotCatalogItem[], ReadonlyMap<string, BotCatalogItem>>();

/** A cart of hundreds is looked up in a catalogue of thousands. */
function comEsseId(aVenda: readonly BotCatalogItem[], id: string): BotCatalogItem | undefined {
  // Of two with one id the first counts.
  const lidos = porId.get(aVenda) ?? new Map(aVenda.toReversed().map((um) => [um.id, um]));
  porId.set(aVenda, lidos);
  return lidos.get(id);
}

/** Products as the shop has them now; a dish of the cart is known by its name. */
export const deVenda = ({ aVenda }: Pick<Mesa, 'aVenda'>, ofertas: readonly Oferta[]): BotCatalogItem[] =>
  ofertas.flatMap(
    ({ produto, nome }) =>
      (produto ? comEsseId(aVenda, produto) : aVenda.find((um) => um.nome === nome)) ?? [],
  );

const CERTO = { como: 'certo', achados: [], pontos: 1, sobrou: false, parecidos: [] } as const;

export function por(
  { pedidas }: Mesa,
  { dita, termo, quantia, conta, jeitos, atras, mais, so, delas, com, outra, certeza }: Coisa,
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
    com,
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
  const restantes = carrinho.filter((linha) => (ficam.get(linha) ?? 0) > 0);
  // The names of one list are read once.
  const linhas = restantes.length < carrinho.length ? restantes : carrinho;
  const doLugar = linhaDoLugar(linhas, termo);
  if (doLugar || /^\d\d?$/.test(termo)) return doLugar ? [doLugar] : [];
  // Each line that leaves makes another list of the others, and reading that takes long.
  const [exata, gemea] = linhas.filter(({ nome }) => semAcentos(nome) === termo);
  if (exata && !gemea) return [exata];
  const procurar = abrirProcura(linhas);
  const { como, achados } = procurar(termo);
  // "Tira um de 300", of açaí.
  if (como === 'nada') return linhas.length > 0 ? procurar.entre(termo, linhas).achados : [];
  // "Um de pizza", of pasties.
  const palavras = lerNome(termo).map(({ palavra }) => palavra);
  const [inteira, outra] = achados.filter(({ nome }) => {
    const doNome = lerNome(nome).map(({ palavra }) => palavra);
    return palavras.every((uma) => doNome.includes(uma));
  });
  return inteira && !outra ? [inteira] : achados;
}

/** One thing, and the last one. */
const ESSE = conjunto('esse essa isso ele ela desse dessa disso dele dela');
export const soEsse = (termo: string): boolean => ESSE.has(termo);

const REPETE = conjunto(
  'mesma mesmo coisa igual outra outro nova novo novas novos deles quero querer levar aceito',
);
export const soRepete = (termo: string): boolean =>
  termo === '' || termo.split(' ').every((palavra) => ESSE.has(palavra) || REPETE.has(palavra));

/** "Manda 2", "2 caixinhas", "mais uma dessa": of what was named before. */
export const naoNomeia = ({ procurar }: Pick<Mesa, 'procurar'>, termo: string): boolean =>
  soRepete(termo) || !procurar.nomeia(termo);

/**
 * "E 4 long neck", behind a pizza; "2 galões de 20 litros", behind gas: what the shop calls so, or measures so, is no pizza
 * and no gas.
 */
export function ehOutraCoisa(mesa: Mesa, { termo, quantia }: Coisa): boolean {
  if (soRepete(termo) || !quantia || mesa.pedidas.length > 0) return false;
  const { pontos, achados } = mesa.procurar(termo);
  const falando = mesa.vistos[0]?.achados ?? deVenda(mesa, mesa.entraram.slice(-1));
  if (falando.length === 0 || mesa.procurar.entre(termo, falando).como === 'certo') return false;
  const medida =
    mesa.vistos.length === 0 &&
    lerNome(termo).some(({ tipo, numero }) => tipo === 'medida' && numero !== undefined);
  return medida || (pontos > 0.9 && !achados.some((um) => falando.includes(um)));
}

export const contagem = (valor: number): Quantia => ({ ...CONTAGEM, valor });

export const quantasDe = ({ quantia }: Pedida): number => quantia?.valor ?? 1;

export const somaDe = (pedidas: readonly Pedida[]): number =>
  pedidas.reduce((soma, uma) => soma + quantasDe(uma), 0);
