import type { Ato, Coisa } from '../../../lingua/leitura.ts';
import type { AtoDoBalcao } from '../../../lingua/lerBalcao.ts';
import { contagem, type Mesa, naoNomeia, type Pedida, por } from '../../../produtos/lerPedido/mesa.ts';
import { lerNaMesa } from '../../../produtos/lerPedido.ts';
import { MAXIMO_CONFIRMADO, MAXIMO_POR_ITEM } from '../../../produtos/limites.ts';
import { lerNome } from '../../../produtos/procura/nome.ts';
import { ANTES_DA_MARCA } from '../../../produtos/procura/palavras/especies.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem, OrderDoubt } from '../../../produtos/tipos.ts';
import { lidoUmaVez } from '../../cadastro.ts';
import type { Escolha, ItemDito } from '../../tipos.ts';
import { ehPesado, semMigalhas, type Unidade, unidadeDe } from '../../unidades.ts';
import { chamarTodos } from '../coisas/chamadas.ts';
import { pedePacote, soltasOuEmPacote } from '../coisas/emPacote.ts';
import type { Prateleira } from '../coisas/prateleira.ts';
import { quantos } from '../coisas/quantos.ts';
import type { NoBalcao } from '../decidir.ts';
import { esquecidas } from '../juizo/esquecidas.ts';
import { ultimaLinha } from './apontadas.ts';
import { linhasDitas } from './linhasDitas.ts';

/** A line of the sale on the screen. */
export interface LinhaDaVenda extends Escolha {
  quantidade: number;
}

/** Which product was meant, or how much of it; with one option alone, whether it was that. */
export interface Duvida extends OrderDoubt {
  /** Of what the quantity is told; null where it is counted, or where nobody has said it yet. */
  unidade: Unidade | null;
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

interface NaVenda extends NoBalcao {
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

/** One and the same for all ways in which a sentence may be meant: its names are read once. */
const carrinhoDe = lidoUmaVez((linhas: readonly LinhaDaVenda[]) =>
  linhas.map(({ id, nome, quantidade }) => ({ produto: id, nome, preco: 0, quantidade })),
);

export function lerVenda(atos: readonly AtoDito[], naVenda: NaVenda): VendaLida {
  const { prateleira, linhas, mudaram, perguntados, duvidas } = naVenda;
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

  const carrinho = carrinhoDe(linhas);
  const pesados = pesarDeNovo(apontados, naVenda);
  const mesa = lerNaMesa(pesados.atos, {
    aVenda: prateleira.aVenda,
    carrinho,
    // "Mais uma", of the only thing in the sale.
    entraram: carrinho.filter(
      ({ produto }) => carrinho.length === 1 || mudaram.some(({ id }) => id === produto),
    ),
    faltaram: [],
    mostrados: perguntados,
    antes: [],
    duvidas,
  });
  const saiuDaBalanca = carrinho.filter(
    (linha) => mesa.ficam.get(linha) === 0 && ehPesado(prateleira.porId.get(linha.produto)),
  );
  const quilosDitos = [
    ...duvidas.filter((uma) => uma.unidade?.medida === 'quilos' && mesa.respondidas.has(uma)),
    ...saiuDaBalanca,
  ];
  // "De queijo", of what nobody has named.
  const semNome =
    linhas.length === 0 &&
    pelosNomes.every(({ coisas }) => coisas.every(({ termo }) => termo === '' || /^d[aeo] /.test(termo)));
  const soFala = atos.every(({ ato }) => ato === 'conversa');
  for (const pedida of mesa.pedidas) {
    const incerta = (semNome && !pedida.responde) || soFala || palpites.has(pedida.dita);
    const como = incerta && pedida.como === 'certo' ? 'palpite' : pedida.como;
    guardar(lida, { ...emQuilos(pedida, quilosDitos), como }, prateleira);
  }
  for (const linha of carrinho) {
    const fica = pesados.ficam.get(linha.produto) ?? mesa.ficam.get(linha) ?? linha.quantidade;
    const mudou = semMigalhas(fica - linha.quantidade);
    const { produto: id, nome } = linha;
    if (fica <= 0) lida.saem.push({ id, nome, quantidade: null });
    else if (mudou < 0) lida.saem.push({ id, nome, quantidade: -mudou });
    else if (mudou > 0) lida.entram.push({ id, nome, quantidade: mudou });
  }
  for (const perdida of perdidas(mesa, pesados.atos, lida)) guardar(lida, perdida, prateleira);
  // What was asked before and is still open comes after what this sentence asks.
  if (mesa.respondidas.size > 0) lida.duvidas.push(...duvidas.filter((uma) => !mesa.respondidas.has(uma)));
  lida.naoEstavam.push(...mesa.naoEstavam);
  // "Só o molho" may also say that there is nothing more; "fica só o molho" does not.
  lida.soEstas =
    lida.saem.length > 0 &&
    apontados.some(
      ({ ato, coisas, normal }) =>
        ato === 'corrige' && coisas.some(soEssa) && /^(?:(?:ah|e|eh|entao|nao) )*so\b/.test(normal),
    );
  return lida;
}

/** What was ordered and ended in none of the lists, on a table of its own. */
function perdidas(mesa: Mesa, atos: readonly AtoDito[], lida: VendaLida): readonly Pedida[] {
  // What takes back or changes something names it as well.
  if (!atos.every(({ ato }) => ato === 'quer' || !DE_COISAS.has(ato))) return [];
  const opcoes = lida.duvidas.flatMap(({ opcoes }) => opcoes);
  const lidas = [...lida.entram, ...opcoes.map(({ produto: id, nome }) => ({ id, nome }))];
  const falas = [...lida.naoAchei, ...lida.inteiros];
  const outra = { ...mesa, pedidas: [] };
  for (const coisa of esquecidas(
    atos.flatMap(({ ato, coisas }) => (ato === 'quer' ? coisas : [])),
    lidas,
    falas,
    mesa.procurar,
  ))
    por(outra, coisa, mesa.procurar(coisa.termo));
  return outra.pedidas;
}

/**
 * "Deu quatrocentas", of what lies on the scales and is in the sale already; and "passou pra mil" or "mais quinhentos", of five
 * hundred leaflets, which are no size.
 */
function pesarDeNovo(atos: readonly AtoDito[], naVenda: NaVenda) {
  const { prateleira, linhas } = naVenda;
  const ficam = new Map<string, number>();
  const ultima = ultimaLinha(naVenda);
  const pediu = atos.some(({ ato }) => ato === 'quer' || ato === 'entra');
  const restantes = atos.map((ato) => {
    const corrige = ato.ato === 'corrige' && !pediu;
    if (!corrige && ato.ato !== 'quer') return ato;
    const coisas = ato.coisas.filter(({ termo, quantia, mais }) => {
      const linha = termo === '' ? ultima : linhas.find(({ nome }) => nome === termo);
      const produto = linha && prateleira.porId.get(linha.id);
      if (!linha || !quantia || !produto) return true;
      const contada = quantia.medida === 'unidades';
      const aosMontes = contada && quantia.valor > MAXIMO_CONFIRMADO && linha.quantidade > MAXIMO_POR_ITEM;
      const pesou = !contada && quantia.medida === unidadeDe(produto)?.medida;
      if (corrige ? !(pesou || aosMontes) : !(aosMontes && mais && termo === '')) return true;
      ficam.set(linha.id, mais ? linha.quantidade + quantia.valor : quantia.valor);
      return false;
    });
    return { ...ato, coisas };
  });
  return { atos: restantes, ficam };
}

const soEssa = ({ so, quantia, termo }: Coisa): boolean => so && !quantia && termo !== '';

/** "A de 2 litros", after "2 quilos de banana", and what comes in the place of two kilos: that was said before. */
const emQuilos = (pedida: Pedida, ditos: readonly { quantidade: number }[]): Pedida =>
  pedida.quantia?.medida === 'unidades' &&
  ditos.some(({ quantidade }) => quantidade === pedida.quantia?.valor)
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
  const chamados = soltasOuEmPacote(doJeitoDito(pedida, prateleira), ditos);
  const contados = quantos(quantia, chamados, prateleira, ditos);
  const [produto, outro] = contados?.achados ?? [];
  if (!contados || !produto) {
    lida.inteiros.push(dita);
    return;
  }
  const { quantidade, falta } = contados;
  const noCaixa = prateleira.porId.get(produto.id);
  const unidade = noCaixa ? unidadeDe(noCaixa) : null;
  const item = { id: produto.id, nome: produto.nome, quantidade, unidade };
  const palpite = como === 'palpite' && !pedePacote(ditos, produto);
  if (outro || falta || (palpite && !responde)) {
    lida.duvidas.push({
      termo: dita,
      quantidade,
      unidade,
      palpite,
      ...(falta === 'peso' && { aGranel: true }),
      opcoes: contados.achados.slice(0, OPCOES).map(paraOferta),
    });
  } else juntar(lida.entram, item);
}

/** "Pão de queijo", where there is a "PAO DE QUEIJO MINI" as well: the one whose name says nothing more. */
function oQueSeChamaSoAssim({ achados, termo }: Pedida): readonly BotCatalogItem[] {
  const ditas = lerNome(termo).map(({ palavra }) => palavra);
  const puros = achados.filter(({ nome }) => {
    const doNome = lerNome(nome);
    return (
      // "Um pretinho" may be a coffee, and a "PRETINHO PNEU" too.
      doNome.some(({ palavra }) => ditas.includes(palavra)) &&
      doNome.every(
        ({ tipo, palavra }, i) =>
          (tipo !== 'nome' && tipo !== 'tamanho') ||
          /^\d/.test(palavra) ||
          (i === 0 && ANTES_DA_MARCA.has(palavra)) ||
          ditas.includes(palavra),
      )
    );
  });
  return puros.length === 1 ? puros : achados;
}

/** "Água sem gás": how it is wanted may tell which one. */
function doJeitoDito(dita: Pedida, { aVenda, porId }: Prateleira): readonly BotCatalogItem[] {
  const procurar = abrirProcura(aVenda);
  // "Dez quilos de milho", sold by the kilo and in sacks.
  const { medida = 'unidades' } = dita.quantia ?? {};
  const naMedida = dita.achados.filter(({ id }) => {
    const produto = porId.get(id);
    return medida !== 'unidades' && produto && unidadeDe(produto)?.medida === medida;
  });
  const pedida = naMedida.length > 0 ? { ...dita, achados: naMedida } : dita;
  const ditas = pedida.jeitos.reduce((quais, jeito) => {
    const { como, achados } = procurar.entre(jeito, quais);
    return quais.length > 1 && como === 'certo' ? achados : quais;
  }, pedida.achados);
  return ditas.length < pedida.achados.length ? ditas : oQueSeChamaSoAssim(pedida);
}

const paraOferta = ({ id, nome, preco }: BotCatalogItem) => ({ produto: id, nome, preco });

function juntar(itens: ItemDito[], item: ItemDito): void {
  const ja = itens.find(({ id }) => id === item.id);
  if (ja) ja.quantidade = semMigalhas(ja.quantidade + item.quantidade);
  else itens.push(item);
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
  /** "Ele quer a trena maior", "era a lavagem completa que ele pediu", with another one in the sale. */
  const noLugarDaOutra = (dito: AtoDito): AtoDito[] | null => {
    const [coisa, mais] = dito.coisas;
    if (!coisa?.definida || coisa.quantia || coisa.so || mais) return null;
    const acertou =
      dito.ato === 'corrige' ||
      (dito.ato === 'quer' && (/ (?:maior|menor)$/.test(coisa.termo) || ERA_A_QUE.test(dito.normal)));
    if (!acertou) return null;
    const { como, achados } = procurar(coisa.termo);
    const daEspecie = procurar.daEspecie(achados[0]?.nome ?? '');
    const [linha, outra] = linhas.filter(({ id }) => daEspecie.some((um) => um.id === id));
    if (!linha || outra || como !== 'certo' || achados.some(({ id }) => id === linha.id)) return null;
    const quantia = contagem(linha.quantidade);
    return [
      { ...dito, ato: 'tira', coisas: [{ ...coisa, termo: linha.nome, quantia }] },
      { ...dito, ato: 'entra', coisas: [{ ...coisa, quantia }] },
    ];
  };
  for (const [i, dito] of aTrocaEmOrdem(atos.flatMap(oQueVemDepois)).entries()) {
    const troca = noLugarDaOutra(dito);
    if (troca) {
      apontados.push(...troca);
      continue;
    }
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
      // "Das fotos foram só dez", where the photos were read as no thing.
      const [, deQue = ''] = semNome && ato.ato === 'corrige' ? (DE_QUE_FORAM.exec(ato.normal) ?? []) : [];
      const ditas = semNome && !deQue ? [] : linhasDitas(deQue ? { ...coisa, termo: deQue } : coisa, linhas);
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

/** "Dois de carne, aliás três, e um guaraná": the count is put right, and what follows is ordered. */
function oQueVemDepois(ato: AtoDito): AtoDito[] {
  const [contada, ...outras] = ato.coisas;
  const pede = outras.length > 0 && outras.every(({ outra, quantia, termo }) => outra && quantia && termo);
  return ato.ato === 'corrige' && contada?.termo === '' && contada.quantia && pede
    ? [
        { ...ato, coisas: [contada] },
        { ...ato, ato: 'quer', coisas: outras },
      ]
    : [ato];
}

const DE_QUE_FORAM = /^d[aeo]s? ([a-z ]+?) (?:foi|foram|era|eram|eh|sao|so)\b/;
const ERA_A_QUE = /^(?:era|foi|eh) .+ que (?:el[ea] |eu |a gente )?(?:pedi|quer|fal|peg|escolh)\w*$/;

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
  // "Uma das duas muda pra marguerita".
  if (uma?.termo === '' && uma.quantia && outra?.termo && / d[ao]s d(?:uas|ois) /.test(ato.normal))
    return trocas({ ...ato, coisas: [{ ...outra, quantia: uma.quantia }] }, linhas);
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
