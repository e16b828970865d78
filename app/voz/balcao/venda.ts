import type { Ato, Coisa } from '../../lingua/leitura.ts';
import type { AtoDoBalcao } from '../../lingua/lerBalcao.ts';
import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { escolher } from '../../produtos/lerPedido/escolher.ts';
import { contagem, naoNomeia, type Pedida } from '../../produtos/lerPedido/mesa.ts';
import { lerNaMesa } from '../../produtos/lerPedido.ts';
import { ANTES_DA_MARCA } from '../../produtos/procura/indice.ts';
import { lerNome } from '../../produtos/procura/nome.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import type { BotCatalogItem, OrderDoubt } from '../../produtos/tipos.ts';
import type { Escolha, ItemDito } from '../tipos.ts';
import { contasNoNome } from './contas.ts';
import type { Prateleira } from './prateleira.ts';
import { quantos } from './quantos.ts';
import { sobrasDe } from './sobras.ts';
import { chamarPeloNome, SO_EMBALAGEM } from './termo.ts';

/** A line of the sale on the screen. */
export interface LinhaDaVenda extends Escolha {
  quantidade: number;
}

/** Which product was meant, or how much of it; with one option alone, whether it was that. */
export interface Duvida extends OrderDoubt {
  /** The quantity is a weight. */
  emQuilos: boolean;
}

type AtoDito = Ato<AtoDoBalcao>;

/** What a sentence does with the goods of the sale. Each thing named stands in one of the lists. */
export interface VendaLida {
  entram: ItemDito[];
  /** Null takes the whole line. */
  saem: (Escolha & { quantidade: number | null })[];
  duvidas: Duvida[];
  /** Of several lines nobody can tell which one; the sentence is read again once that is settled. */
  qualLinha: { coisa: Coisa; linhas: LinhaDaVenda[] } | null;
  /** All other lines leave: said of one alone, that is asked first. */
  soEstas: boolean;
  naoAchei: string[];
  naoEstavam: string[];
  /** Half of what is sold whole. */
  inteiros: string[];
  /** Something was counted or weighed, and nobody knows what. */
  semNome: boolean;
}

interface NaVenda {
  prateleira: Prateleira;
  linhas: readonly LinhaDaVenda[];
  /** What the last order put into it: "mais uma" is of that. */
  entraram: readonly string[];
  duvidas: readonly Duvida[];
}

const DE_COISAS: ReadonlySet<AtoDoBalcao> = new Set([
  'quer',
  'tira',
  'entra',
  'corrige',
  'escolhe',
  'pergunta',
  'sim',
  // "Chegou o coco? põe dois", and a name alone.
  'conversa',
]);

export function lerVenda(atos: readonly AtoDito[], naVenda: NaVenda): VendaLida {
  const { prateleira, linhas, entraram, duvidas } = naVenda;
  const lida: VendaLida = {
    ...{ entram: [], saem: [], duvidas: [], qualLinha: null, soEstas: false },
    ...{ naoAchei: [], naoEstavam: [], inteiros: [], semNome: false },
  };
  const { pelosNomes, palpites } = chamarTodos(
    atos.filter(({ ato }) => DE_COISAS.has(ato)),
    naVenda,
  );
  const apontados = apontar(pelosNomes, palpites, naVenda);
  if ('coisa' in apontados) return { ...lida, qualLinha: apontados };

  const carrinho = linhas.map(({ id, nome, quantidade }) => ({ produto: id, nome, preco: 0, quantidade }));
  const pesados = pesarDeNovo(apontados, naVenda);
  const mesa = lerNaMesa(pesados.atos, {
    aVenda: prateleira.aVenda,
    carrinho,
    // "Mais uma", of the only thing in the sale.
    entraram: carrinho.filter(({ produto }) => entraram.includes(produto) || carrinho.length === 1),
    mostrados: [],
    antes: [],
    duvidas,
  });
  const pesadas = duvidas.filter((uma) => uma.emQuilos && mesa.respondidas.has(uma));
  // "De queijo", of what nobody has named.
  const semNome =
    linhas.length === 0 &&
    pelosNomes.every(({ coisas }) => coisas.every(({ termo }) => termo === '' || /^d[aeo] /.test(termo)));
  const soFala = atos.every(({ ato }) => ato === 'conversa');
  for (const pedida of mesa.pedidas) {
    const incerta = (semNome && !pedida.responde) || soFala || palpites.has(pedida.dita);
    const como = incerta && pedida.como === 'certo' ? 'palpite' : pedida.como;
    guardar(lida, { ...emQuilos(pedida, pesadas), como }, prateleira);
  }
  for (const linha of carrinho) {
    const fica = pesados.quilos.get(linha.produto) ?? mesa.ficam.get(linha) ?? linha.quantidade;
    const mudou = Math.round((fica - linha.quantidade) * 1000) / 1000;
    const { produto: id, nome } = linha;
    if (fica <= 0) lida.saem.push({ id, nome, quantidade: null });
    else if (mudou < 0) lida.saem.push({ id, nome, quantidade: -mudou });
    else if (mudou > 0) lida.entram.push({ id, nome, quantidade: mudou });
  }
  // What was asked before and is still open comes after what this sentence asks.
  if (mesa.respondidas.size > 0) lida.duvidas.push(...duvidas.filter((uma) => !mesa.respondidas.has(uma)));
  lida.naoEstavam.push(...mesa.naoEstavam);
  lida.soEstas =
    lida.saem.length > 0 && apontados.some(({ ato, coisas }) => ato === 'corrige' && coisas.some(soEssa));
  return lida;
}

/** All things as the shop calls them, with those that were perhaps not ordered. */
function chamarTodos(atos: readonly AtoDito[], { prateleira, linhas, entraram }: NaVenda) {
  const palpites = new Set<string>();
  const procurar = abrirProcura(prateleira.aVenda);
  const naBalanca = (termo: string) => {
    const { achados } = procurar(termo);
    return achados.length > 0 && achados.every(({ id }) => prateleira.porId.get(id)?.vendido_por_peso);
  };
  /** "Meio frango", where halves are sold. */
  const emMetades = (termo: string) =>
    [`meia ${termo}`, `meio ${termo}`].find((metade) => {
      const { como, achados } = procurar(metade);
      return como === 'certo' && achados.every(({ nome }) => /\bmei[oa]\b/i.test(nome));
    });
  let falada = (linhas.findLast(({ id }) => entraram.includes(id)) ?? linhas.at(-1))?.nome ?? '';
  /** The last thing was told in kilos. */
  let emQuilos = false;
  /** "Deu quatrocentas e trinta", where nothing else lies on the scales than what people put on their plates. */
  const noPrato = ({ termo, quantia }: Coisa): string | undefined => {
    const pesou =
      quantia && (quantia.medida === 'quilos' || quantia.valor >= GRAMAS || quantia.valor % 1 > 0);
    return pesou && SO_BALANCA.test(termo) && !(falada && naBalanca(falada))
      ? nomeDoPrato(prateleira)
      : undefined;
  };
  const chamar = (escrita: Coisa, { ato, valores, normal }: AtoDito): Coisa => {
    const dita = comPesoNoNome(escrita, naBalanca);
    const prato = noPrato(dita);
    const { coisa, palpite } = chamarPeloNome(
      prato ? { ...dita, dita: prato, termo: prato } : dita,
      prateleira,
    );
    // "Tosa completa, sessenta reais" may only tell the price.
    if (palpite || (valores.length > 0 && !dita.quantia)) palpites.add(coisa.dita);
    falada = coisa.termo || falada;
    const { quantia, partitivo, termo } = coisa;
    const antes = emQuilos;
    // "Meio de fígado e um de moela".
    const pesado = quantia !== null && quantia.valor % 1 > 0 && partitivo && naBalanca(termo);
    emQuilos = quantia?.medida === 'quilos' || pesado;
    if (quantia?.medida !== 'unidades') return coisa;
    // "3 quilos de limão, não, um de limão".
    if (antes && partitivo && termo !== '' && quantia.valor < GRAMAS && naBalanca(termo)) {
      emQuilos = true;
      return { ...coisa, quantia: { ...quantia, medida: 'quilos' } };
    }
    // "100 de presunto", and "deu quatrocentas" of what lies on the scales.
    const pesa = partitivo || termo === '' || prato || ato === 'corrige' || PESOU.test(normal);
    if (pesa && quantia.valor >= GRAMAS && falada && naBalanca(falada))
      return { ...coisa, quantia: { ...quantia, valor: quantia.valor / 1000, medida: 'quilos' } };
    // "Vinte de crédito no celular" are reais.
    const soNumero = quantia.duzias + quantia.pares === 0 && !/\b(?:cento|milheiro)/i.test(coisa.conta);
    if (partitivo && quantia.valor >= SO_DINHEIRO && soNumero) palpites.add(coisa.dita);
    const metade = quantia.valor === 0.5 && termo !== '' ? emMetades(termo) : undefined;
    if (metade) return { ...coisa, termo: metade, quantia: contagem(1) };
    // "As duas médias" are two of that size, and not all that were offered.
    return ato === 'escolhe' && termo !== '' && quantia.todas
      ? { ...coisa, quantia: contagem(quantia.valor) }
      : coisa;
  };
  const pelosNomes = atos.map((ato) => {
    // What was badly read is asked about as a whole.
    const ditas = comORestoDaMedida(ato.coisas.map(comAOutra))
      .flatMap((coisa) => contasNoNome(coisa, procurar))
      .map((coisa) => ({ ...chamar(coisa, ato), certeza: 1 }));
    const sobras = sobrasDe(ato, procurar, prateleira.aVenda);
    for (const { dita } of sobras) palpites.add(dita);
    return { ...ato, coisas: [...ditas, ...sobras] };
  });
  return { pelosNomes, palpites };
}

/** "Deu quatrocentas", of what lies on the scales and is in the sale already. */
function pesarDeNovo(atos: readonly AtoDito[], { prateleira, linhas, entraram }: NaVenda) {
  const quilos = new Map<string, number>();
  const ultima = linhas.findLast(({ id }) => entraram.includes(id)) ?? linhas.at(-1);
  const pediu = atos.some(({ ato }) => ato === 'quer' || ato === 'entra');
  const restantes = atos.map((ato) => {
    if (ato.ato !== 'corrige' || pediu) return ato;
    const coisas = ato.coisas.filter(({ termo, quantia }) => {
      const linha = termo === '' ? ultima : linhas.find(({ nome }) => nome === termo);
      if (quantia?.medida !== 'quilos' || !linha || !prateleira.porId.get(linha.id)?.vendido_por_peso)
        return true;
      quilos.set(linha.id, quantia.valor);
      return false;
    });
    return { ...ato, coisas };
  });
  return { atos: restantes, quilos };
}

/** From so many on a bare number is no count of kilos. */
const GRAMAS = 50;
/** Nobody says "vinte de cerveja" of bottles. */
const SO_DINHEIRO = 10;

const PESOU = /\b(?:deu|deram|pesou|pesaram|balanca)\b/;
const SO_BALANCA = /^(?:quilo|peso|balanca|prato)?$/;
const NO_PRATO = /\b(?:self|buffet|bufe|comida|refeicao|almoco)\b/i;

/** What a restaurant sells by the weight of the plate; undefined where it may be several things. */
function nomeDoPrato({ produtos }: Prateleira): string | undefined {
  const pesados = produtos.filter((um) => um.vendido_por_peso);
  const pratos = pesados.length > 1 ? pesados.filter(({ nome }) => NO_PRATO.test(nome)) : pesados;
  return pratos.length === 1 ? pratos[0]?.nome : undefined;
}

const DE_PESO = /^(?:e|mei[ao]|quilos?|kgs?|kilos?|gramas?|\d+(?:,\d+)?)$/;

/** "Peça de picanha de um quilo e duzentos", of what is weighed, read as one name. */
function comPesoNoNome(coisa: Coisa, naBalanca: (termo: string) => boolean): Coisa {
  const palavras = coisa.termo.split(' ');
  const nome = palavras.findLastIndex((uma) => !DE_PESO.test(uma) && !POR_EXTENSO.has(uma)) + 1;
  const peso = lerQuantia(palavras.slice(nome));
  const termo = palavras
    .slice(0, nome)
    .join(' ')
    .replace(/ d[eo]$/, '');
  return peso?.medida === 'quilos' && termo !== '' && naBalanca(termo)
    ? { ...coisa, termo, quantia: peso }
    : coisa;
}

/** "Uma com e uma sem gás". */
function comAOutra(coisa: Coisa, _: number, todas: readonly Coisa[]): Coisa {
  if (!/^(?:com|sem)$/.test(coisa.termo)) return coisa;
  const [gas] = todas.flatMap(({ termo }) => /^(?:com|sem) (.+)$/.exec(termo)?.[1] ?? []);
  return gas ? { ...coisa, termo: `${coisa.termo} ${gas}`, dita: `${coisa.dita} ${gas}` } : coisa;
}

/** "Dois metros de corrente e cinquenta centímetros" are one length; "silicone, dois tubos" and "uma rosa, só uma" say it of one thing. */
function comORestoDaMedida(coisas: readonly Coisa[]): Coisa[] {
  const lidas: Coisa[] = [];
  for (const coisa of coisas) {
    const ultima = lidas.at(-1);
    const antes = ultima?.quantia;
    const { termo, quantia } = coisa;
    const deNovo = coisa.so && termo === '';
    if (ultima && quantia && (deNovo || (!antes && SO_EMBALAGEM.test(termo)))) {
      lidas.splice(-1, 1, { ...ultima, quantia });
      continue;
    }
    const resto = termo === '' && quantia && quantia.medida !== 'unidades' && quantia.valor < 1;
    if (resto && lidas.length > 0 && antes?.medida === quantia.medida) {
      const valor = Math.round((antes.valor + quantia.valor) * 1000) / 1000;
      lidas.push({ ...(lidas.pop() ?? coisa), quantia: { ...antes, valor } });
    } else lidas.push(coisa);
  }
  return lidas;
}

const soEssa = ({ so, quantia, termo }: Coisa): boolean => so && !quantia && termo !== '';

/** "A de 2 litros", after "2 quilos de banana": the kilos were said before. */
const emQuilos = (pedida: Pedida, pesadas: readonly Duvida[]): Pedida =>
  pedida.quantia?.medida === 'unidades' &&
  pesadas.some(({ quantidade }) => quantidade === pedida.quantia?.valor)
    ? { ...pedida, quantia: { ...pedida.quantia, medida: 'quilos' } }
    : pedida;

const OPCOES = 8;

function guardar(lida: VendaLida, pedida: Pedida, prateleira: Prateleira): void {
  const { dita, como, quantia, responde } = pedida;
  if (como === 'nada' || pedida.achados.length === 0) {
    if (dita) lida.naoAchei.push(dita);
    else lida.semNome = true;
    return;
  }
  const ditos = `${pedida.conta} ${dita}`;
  const contados = quantos(quantia, doJeitoDito(pedida, prateleira), prateleira, ditos);
  const [produto, outro] = contados?.achados ?? [];
  if (!contados || !produto) {
    lida.inteiros.push(dita);
    return;
  }
  const { quantidade, falta } = contados;
  const pesado = prateleira.porId.get(produto.id)?.vendido_por_peso === true;
  const item = { id: produto.id, nome: produto.nome, quantidade, ...(pesado && { emQuilos: true }) };
  if (outro || falta || (como === 'palpite' && !responde)) {
    lida.duvidas.push({
      termo: dita,
      quantidade,
      emQuilos: pesado && falta !== 'peso',
      palpite: como === 'palpite',
      ...(falta === 'peso' && { aGranel: true }),
      opcoes: contados.achados.slice(0, OPCOES).map(paraOferta),
    });
  } else juntar(lida.entram, item);
}

/** "Pão de queijo", where there is a "PAO DE QUEIJO MINI" as well: the one whose name says nothing more. */
function oQueSeChamaSoAssim({ achados, termo }: Pedida): readonly BotCatalogItem[] {
  const ditas = lerNome(termo).map(({ palavra }) => palavra);
  const puros = achados.filter(({ nome }) =>
    lerNome(nome).every(
      ({ tipo, palavra }, i) =>
        (tipo !== 'nome' && tipo !== 'tamanho') ||
        /^\d/.test(palavra) ||
        (i === 0 && ANTES_DA_MARCA.has(palavra)) ||
        ditas.includes(palavra),
    ),
  );
  return puros.length === 1 ? puros : achados;
}

/** "Água sem gás": how it is wanted may tell which one. */
function doJeitoDito(pedida: Pedida, { aVenda }: Prateleira): readonly BotCatalogItem[] {
  const procurar = abrirProcura(aVenda);
  return pedida.jeitos.reduce((quais, jeito) => {
    const { como, achados } = procurar.entre(jeito, quais);
    return quais.length > 1 && como === 'certo' ? achados : quais;
  }, oQueSeChamaSoAssim(pedida));
}

const paraOferta = ({ id, nome, preco }: BotCatalogItem) => ({ produto: id, nome, preco });

function juntar(itens: ItemDito[], item: ItemDito): void {
  const ja = itens.find(({ id }) => id === item.id);
  if (ja) ja.quantidade = Math.round((ja.quantidade + item.quantidade) * 1000) / 1000;
  else itens.push(item);
}

/** The lines that are called so, or stand at a place: "a última". */
export function linhasDitas(coisa: Coisa, linhas: readonly LinhaDaVenda[]): LinhaDaVenda[] {
  const exata = linhas.filter(({ nome }) => nome === coisa.termo);
  if (exata.length > 0) return exata;
  const { como, achados } = abrirProcura(linhas)(coisa.termo);
  if (como !== 'nada') return [...achados];
  const ofertas = linhas.map(({ id, nome }) => ({ produto: id, nome, preco: 0 }));
  const [escolhida] = /^(?:ultim|primeir|segund|terceir)/.test(coisa.termo)
    ? (escolher(coisa, ofertas) ?? [])
    : [];
  return linhas.filter(({ id }) => id === escolhida?.produto);
}

/**
 * The sentence with the lines of the sale that it speaks of by their full names, so that nothing is taken for another
 * line; or the first one that may be several.
 */
function apontar(
  atos: readonly AtoDito[],
  palpites: Set<string>,
  { linhas, prateleira }: NaVenda,
): AtoDito[] | { coisa: Coisa; linhas: LinhaDaVenda[] } {
  const procurar = abrirProcura(prateleira.aVenda);
  const apontados: AtoDito[] = [];
  const daUltima = procurar.daEspecie(linhas.at(-1)?.nome ?? '');
  /** "Gelo são três", after a beer. */
  const eOutraCoisa = ({ termo }: Coisa) =>
    termo !== '' &&
    linhas.every(({ nome }) => nome !== termo) &&
    !procurar(termo).achados.some((um) => daUltima.includes(um));
  /** "Eram dois chopes", "e dois cafés"; "só um detergente", of two. */
  const acerta = ({ ato, coisas }: AtoDito, antes?: AtoDito) =>
    ato === 'quer' &&
    coisas.length > 0 &&
    coisas.every((coisa) => {
      const [linha, outra] = coisa.quantia && !coisa.mais ? linhasDitas(coisa, linhas) : [];
      const menos = coisa.so && (coisa.quantia?.valor ?? 0) < (linha?.quantidade ?? 0);
      return linha && !outra && (antes?.ato === 'corrige' || menos);
    });
  for (const [i, dito] of aTrocaEmOrdem(atos).entries()) {
    const ato = acerta(dito, atos[i - 1]) ? { ...dito, ato: 'corrige' as const } : dito;
    const pediu = apontados.some(({ ato }) => ato === 'quer' || ato === 'entra');
    if (pediu || (ato.ato !== 'tira' && ato.ato !== 'corrige')) {
      apontados.push(ato);
      continue;
    }
    const coisas: Coisa[] = [];
    for (const coisa of ato.coisas) {
      // "São doze sacos" names nothing.
      const semNome = coisa.termo === '' || naoNomeia({ procurar }, coisa.termo);
      const ditas = semNome ? [] : linhasDitas(coisa, linhas);
      const todas =
        coisa.quantia?.todas === true && (!coisa.quantia.contada || coisa.quantia.valor === ditas.length);
      if (ditas.length > 1 && !todas) return { coisa, linhas: ditas };
      const quantia = todas && ditas.length > 0 ? null : coisa.quantia;
      if (ditas.length === 0) coisas.push(semNome ? { ...coisa, termo: '' } : coisa);
      else for (const { nome } of ditas) coisas.push({ ...coisa, termo: nome, quantia });
    }
    const eNovo = ato.ato === 'corrige' && coisas.every((coisa) => coisa.quantia && eOutraCoisa(coisa));
    // "O reboco é treze" may tell a price.
    if (eNovo) for (const { dita } of coisas) palpites.add(dita);
    apontados.push(
      ...(eNovo ? [{ ...ato, ato: 'quer' as const, coisas }] : trocas({ ...ato, coisas }, linhas)),
    );
  }
  return apontados;
}

/** "Era Brahma, não Skol" tells first what comes in. */
function aTrocaEmOrdem(atos: readonly AtoDito[]): AtoDito[] {
  const entra = atos.findIndex(({ ato }, i) => ato === 'entra' && atos[i + 1]?.ato === 'tira');
  const saiu = atos.slice(0, entra).some(({ ato }) => ato === 'tira');
  if (entra < 0 || saiu) return [...atos];
  return atos.toSpliced(entra, 2, ...atos.slice(entra, entra + 2).reverse());
}

/** "Uma é brasileira" and "uma coca era zero" put one thing in the place of another. */
function trocas(ato: AtoDito, linhas: readonly LinhaDaVenda[]): AtoDito[] {
  const [uma, outra, mais] = ato.coisas;
  if (ato.ato !== 'corrige' || !uma?.termo || mais) return [ato];
  const naVenda = ({ termo }: Coisa) => linhas.find(({ nome }) => nome === termo);
  const ultima = linhas.at(-1);
  // "Era Brahma, não Skol".
  const sai = [uma, outra].find((coisa) => coisa && naVenda(coisa)) ?? null;
  const [fica, entra] = sai
    ? [sai, sai === uma ? outra : uma]
    : outra || !ultima
      ? [null, null]
      : [{ ...uma, termo: ultima.nome }, uma];
  if (!fica || !entra?.termo || naVenda(entra) || (sai && entra.quantia)) return [ato];
  const tinha = naVenda(fica)?.quantidade ?? 0;
  const quantas = fica.quantia ? Math.min(fica.quantia.valor, tinha) : tinha;
  if (!sai && !fica.quantia) return [ato];
  return [
    { ...ato, ato: 'tira', coisas: [{ ...fica, quantia: contagem(quantas) }] },
    { ...ato, ato: 'entra', coisas: [{ ...entra, quantia: contagem(quantas) }] },
  ];
}
