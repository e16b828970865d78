import { medidasDoNome } from '../../../lingua/medidas.ts';
import { conjunto, frases, semAcentos, simplificar } from '../../frases.ts';
import { MAXIMO_POR_ITEM } from '../../pedido/dinheiro.ts';
import { abrirBusca } from '../perguntaDeProduto/busca.ts';
import { abrirLista } from '../perguntaDeProduto/indice.ts';
import { POR_EXTENSO, palavras, palavrasParaProcurar } from '../perguntaDeProduto/palavras.ts';
import { NAO_E_PRODUTO } from '../perguntaDeProduto/reconhecer.ts';
import { paraOferta } from '../perguntaDeProduto/respostaDoCatalogo.ts';
import type { BotCatalogItem, CatalogMatch, NameOrderReading, OrderDoubt, ProdutoPedido } from '../tipos.ts';
import {
  PALAVRA_SOLTA,
  PARA_A_LOJA,
  PERGUNTA_NO_MEIO,
  pareceConversa,
  SE_TIVER,
  semEnchimento,
  semPalavrasSoltas,
  soConversa,
  soEnche,
  tirarAbertura,
} from './falas.ts';
import { pedacosDoPedido } from './pedacos.ts';
import { DUZIA, lerPeca, NUMERO, type PecaLida, valorDoNumero } from './quantidade.ts';

const MAXIMO_DE_PEDACOS = 30;
const OPCOES_NA_DUVIDA = 6;

/** "Não sei" and "não lembro" take nothing back. */
const NEGACAO =
  /\b(?:tirar?|retirar?|cancelar?|remover?|menos|nao(?! *(?:sei|lembro|tenho certeza|sabia)))\b/;
/** "Não quero não, mano" is a way of beginning a sentence, and says nothing of what is not wanted. */
const SO_NEGA = new Set([
  ...PALAVRA_SOLTA,
  ...conjunto('quero queria mais tira tirar retira retirar cancela cancelar remove remover menos o a os as'),
]);
const SEM_NOME = frases('x, o, a, os, as, do, da, de, por, um, uma, cada');
const EM_VOLTA_DA_CONTA = frases('então, aí, aê, umas, uns, pra mim');
const CONTA = new RegExp(`^(${NUMERO})( de cada)?$`);

/** "5 reais de pão": how much that is only the shop knows. */
const EM_DINHEIRO = /(?:^| )(?:reais|real|contos?) de /;

/** Sold by weight: "Picanha kg", and not the package of "Arroz 5kg". */
const QUILO = conjunto('kg kilo quilo');
const ehPorQuilo = ({ nome }: BotCatalogItem): boolean =>
  palavras(nome).some((palavra) => QUILO.has(palavra));
const EM_QUILOS = new RegExp(`^(${NUMERO}) *(?:kg|kilos?|quilos?) (?:de )?(.+)$`);

interface OpcoesDoPedido extends Partial<Pick<Buscas, 'aoPeDaLetra' | 'maximo' | 'peloJeito'>> {
  numerosSaoQuantidade?: boolean;
}

/**
 * Reads an order written with product names. It never guesses: a wrong product at the customer's door is worse than a
 * question, so only what finds exactly one product is an item.
 */
export function lerPedidoPorNome(
  mensagem: string,
  catalogo: readonly BotCatalogItem[],
  {
    numerosSaoQuantidade = false,
    aoPeDaLetra = false,
    maximo = MAXIMO_POR_ITEM,
    peloJeito = () => null,
  }: OpcoesDoPedido = {},
): NameOrderReading {
  const leitura: NameOrderReading = {
    itens: [],
    duvidas: [],
    esgotados: [],
    naoAchei: [],
    naoAcheiContado: [],
    demais: [],
    numeros: [],
    negados: [],
    comEscolha: [],
    notas: [],
  };
  const aberto = abrirLista(catalogo);
  // The id is what travels with the order: a product without one would be missing at the door.
  const aVenda = ({ id }: BotCatalogItem) => id !== '';
  const buscas: Buscas = {
    aoPeDaLetra,
    maximo,
    peloJeito,
    procurar: abrirBusca(catalogo, { serve: aVenda, aberto, aoPeDaLetra }),
    procurarPorQuilo: abrirBusca(catalogo, {
      serve: (produto) => aVenda(produto) && ehPorQuilo(produto),
      aberto,
      aoPeDaLetra,
    }),
  };
  /** What the customer has just asked about: "tem heineken? se tiver manda 6". */
  let perguntados: string[] = [];

  const conversa: Anterior = { termo: '' };
  let lidos = 0;
  const procurar = abrirBusca(catalogo, { aberto, aoPeDaLetra });
  for (const pedaco of pedacosDoPedido(mensagem, { procurar, numerosSaoQuantidade, maximo })) {
    if (++lidos > MAXIMO_DE_PEDACOS) break;
    const conta = contaDosPerguntados(pedaco, perguntados.length);
    if (NEGACAO.test(pedaco)) {
      if (negaAlgo(pedaco, buscas)) leitura.negados.push(pedaco);
    } else if (conta > 0) {
      for (const nome of perguntados) lerItem(`${conta} ${nome}`, buscas, leitura, conversa);
    } else if (PERGUNTA_NO_MEIO.test(pedaco)) {
      perguntados = nomesPerguntados(pedaco, buscas);
    } else {
      lerItem(pedaco, buscas, leitura, conversa);
    }
  }
  leitura.duvidas = leitura.duvidas.filter((duvida) => !foiRepartida(duvida, leitura.itens));
  if (leitura.itens.length + leitura.duvidas.length > 0) {
    leitura.naoAchei = leitura.naoAchei.filter(
      (termo) => !soAntecede(termo, mensagem, leitura.naoAcheiContado),
    );
  }
  return leitura;
}

const COMECA_O_PEDIDO =
  /(?:^|[\s,;:+])(?:\d{1,2}x? ?[a-z]|(?:me ve|quero|queria|vou querer|me manda|manda|traz|coloca|poe|bota|separa|anota) )/;

/** "Oxe, bora ver: 3 pastel": what stands before the first thing that she asks for is talk. */
function soAntecede(termo: string, mensagem: string, contados: readonly string[]): boolean {
  const texto = simplificar(mensagem);
  const comeco = semAcentos(mensagem).search(COMECA_O_PEDIDO);
  const lugar = texto.indexOf(termo);
  return comeco > 0 && lugar >= 0 && lugar + termo.length <= comeco && !contados.includes(termo);
}

/** "10 pastéis, 5 de carne e 5 de queijo" are ten. */
function foiRepartida(duvida: OrderDoubt, itens: readonly ProdutoPedido[]): boolean {
  // Not all that she may have meant is among the options.
  const ehDela = ({ produto, nome }: ProdutoPedido) =>
    duvida.opcoes.some((opcao) => opcao.produto === produto) ||
    abrirBusca([{ id: produto, nome }])(duvida.termo).some(({ por_aproximacao }) => !por_aproximacao);
  const partes = itens.filter(ehDela);
  return (
    partes.length > 1 && partes.reduce((soma, { quantidade }) => soma + quantidade, 0) === duvida.quantidade
  );
}

interface Buscas {
  /** At the till nobody leaves word for the shop: what is said is sold, or said to be missing. */
  aoPeDaLetra: boolean;
  maximo: number;
  /** Words that say which of several ("pequeno"), and the name without them. */
  peloJeito(termo: string): {
    termo: string;
    escolher<T extends { nome: string; preco: number }>(achados: readonly T[]): T[];
  } | null;
  procurar: (termo: string) => CatalogMatch[];
  procurarPorQuilo: (termo: string) => CatalogMatch[];
}

const MANDA_TIRAR = /^(?:tirar?|retira|cancelar?|remover?|menos)\b/;

/** "Não consigo abrir o link" and "vou retirar na loja" take nothing back. */
function negaAlgo(pedaco: string, { procurar }: Buscas): boolean {
  const oQue = pedaco.split(' ').filter((palavra) => !SO_NEGA.has(palavra));
  if (oQue.length === 0) return false;
  if (MANDA_TIRAR.test(pedaco)) return true;
  return procurar(oQue.join(' ')).some(({ por_aproximacao }) => !por_aproximacao);
}

/** "1 x bacon" is an "X-Bacon" where there is one, as "2 x coxinha" are two. */
function comOXDoNome(pedaco: string, peca: PecaLida, { procurar }: Buscas): PecaLida {
  const termo = `x ${peca.termo}`;
  const ehDoNome =
    /^(?:mais )?\d+ x /.test(pedaco) && procurar(termo).some(({ por_aproximacao }) => !por_aproximacao);
  return ehDoNome ? { ...peca, termo } : peca;
}

/** What the piece before named: "2 marmita média e 1 grande" are three. */
interface Anterior {
  termo: string;
  /** Of what she has just chosen one, and may go on to name the others. */
  repartindo?: OrderDoubt;
}

/** Everything but talk ends in exactly one list of the reading. */
function lerItem(pedaco: string, buscas: Buscas, leitura: NameOrderReading, anterior: Anterior): void {
  const peca = comOXDoNome(pedaco, lerPeca(pedaco), buscas);
  const { termo, contada, mais } = peca;
  if (termo === '' || peca.quantidade === 0) return;
  const [, deCada] = /^(\d{1,2}|uma?) de cada(?: um| uma)?$/.exec(pedaco) ?? [];
  if (deCada && leitura.itens.length + leitura.duvidas.length > 0) {
    const cada = valorDoNumero(deCada);
    if (cada > buscas.maximo) leitura.demais.push(pedaco);
    else for (const um of [...leitura.itens, ...leitura.duvidas]) um.quantidade = cada;
    return;
  }
  // "Uma 51" is a drink, and "são doze sacos" says of nothing what it is.
  const chamadoPorNumero = buscas.aoPeDaLetra && /^uma? \d+$/.test(pedaco) && certos(buscas.procurar(termo));
  if (buscas.aoPeDaLetra && SO_PACOTE.test(termo)) {
    leitura.naoAchei.push(pedaco);
    return;
  }
  if ((soNumeros(termo) && !chamadoPorNumero) || /^(?:numero|prato|opcao|item) \d{1,2}$/.test(termo)) {
    leitura.numeros.push(pedaco);
    return;
  }
  // "H4" names a lamp.
  if (!/[a-z][a-z\d]/.test(SEM_NOME.tirar(termo)) && !anterior.termo && !chamadoPorNumero) return;
  // "Entrega no centro, pago no pix" is for the shop, "2 taxas de rolha" are not.
  const vendido = buscas.aoPeDaLetra && buscas.procurar(termo).length > 0;
  const recado =
    contada || vendido ? -1 : termo.split(' ').findIndex((palavra) => NAO_E_PRODUTO.has(palavra));
  if (recado >= 0 && buscas.aoPeDaLetra) {
    leitura.naoAchei.push(termo);
    return;
  }
  if (recado >= 0) {
    // "Um suco pode ser entrega na rua…" is a juice all the same.
    const antes = semPalavrasSoltas(termo.split(' ').slice(0, recado).join(' '));
    if (buscas.procurar(antes).some(({ por_aproximacao }) => !por_aproximacao))
      lerItem(antes, buscas, leitura, anterior);
    return;
  }

  // "1 suco, sem gelo": how it should be, and no still water.
  const ultimo = leitura.itens.at(-1) ?? leitura.duvidas.at(-1);
  const adicional = termo.startsWith('com ') ? ehAdicional(termo.slice(4), buscas) : false;
  if (adicional) {
    lerItem(pedaco.replace(/\bcom /, ''), buscas, leitura, { termo: '' });
    return;
  }
  if (ultimo && !contada && termo.includes(' ') && COMECA_PREPARANDO.test(termo)) {
    leitura.notas.push(`${'nome' in ultimo ? ultimo.nome : ultimo.termo}: ${termo}`);
    return;
  }
  // "Sem cheddar e ovo" leaves both out.
  const notada = leitura.notas.at(-1);
  if (
    !contada &&
    notada &&
    /(?:^|: )sem /.test(notada) &&
    !/^(?:mais |com |uma? )/.test(pedaco) &&
    ehAdicional(termo, buscas)
  ) {
    leitura.notas[leitura.notas.length - 1] = `${notada} e ${termo}`;
    return;
  }
  if (!/^(?:mais )?(?:\d|uma? |outr)/.test(pedaco) && escolheuDaDuvida(termo, leitura, anterior, buscas))
    return;
  if (/\bmais (?:barat[oa]s?|em conta)\b/.test(pedaco) && leitura.duvidas.length > 0) {
    for (const { termo: dito, opcoes, quantidade } of leitura.duvidas.splice(0)) {
      // "O cimento mais barato" is no block made of it.
      const chamadas = opcoes.filter(({ nome }) => palavras(nome)[0] === palavras(dito)[0]);
      const [barata] = (chamadas.length > 0 ? chamadas : opcoes).toSorted((a, b) => a.preco - b.preco);
      if (barata) leitura.itens.push({ ...barata, quantidade });
    }
    return;
  }
  const lidos = acharComNota(peca, buscas, anterior);
  if (lidos.length === 0) {
    if (soConversa(termo) || soEnche(termo)) return;
    if (
      PARA_A_LOJA.test(termo) ||
      /^(?:e )?(?:da pra|da para|pra trocar|tem como|pode|consegue|sera que)\b/.test(pedaco)
    ) {
      leitura.notas.push(termo);
      return;
    }
    const nota = leitura.notas.at(-1);
    // "Com leite ninho e banana".
    if (!contada && nota && /: (?:com|sem) /.test(nota) && !pareceConversa(termo)) {
      leitura.notas[leitura.notas.length - 1] = `${nota} e ${termo}`;
    } else if (FALA_DO_PREPARO.test(termo) && !contada) leitura.notas.push(termo);
    else if (contada || !pareceConversa(termo)) {
      leitura.naoAchei.push(termo);
      if (contada) leitura.naoAcheiContado.push(termo);
    }
    return;
  }
  for (const lido of lidos) guardar(lido, { contada, mais }, leitura, buscas.maximo);
  const ultimoLido = lidos.at(-1);
  // "1 simples, 1 duplo": still of what was named before them.
  const [primeira = ''] = palavrasParaProcurar(ultimoLido?.termo ?? '');
  const chama = ultimoLido?.achados.some(({ nome }) => palavras(nome)[0]?.startsWith(primeira.slice(0, 4)));
  if (ultimoLido && (chama || !anterior.termo)) anterior.termo = ultimoLido.termo;
}

const SO_PACOTE =
  /^(?:sacos?|pacotes?|copos?|caixas?|latas?|garrafas?|unidades?|quilos?|metros?|pecas?|rolos?)$/;

const ADICIONAIS = frases(
  'adicional, adicionais, extra, extras, borda, bordas, complemento, complementos, acompanhamento, acompanhamentos',
);

/** "Com borda de catupiry", where borders are sold. */
export const ehAdicional = (termo: string, { procurar }: Pick<Buscas, 'procurar'>): boolean => {
  const [um, outro] = procurar(termo);
  return (
    um !== undefined && !outro && certos([um]) && ADICIONAIS.estaEm(simplificar(`${um.categoria} ${um.nome}`))
  );
};

/** "Uma batata, a grande": which one of those that she has just named. */
function escolheuDaDuvida(
  termo: string,
  leitura: NameOrderReading,
  anterior: Anterior,
  { peloJeito }: Buscas,
): boolean {
  const escolhida = leitura.duvidas.at(-1);
  const duvida = escolhida ?? anterior.repartindo;
  if (!duvida || duvida.palpite) return false;
  const opcoes = duvida.opcoes.map((opcao) => ({ ...opcao, id: opcao.produto }));
  const dito = termo.replace(/^(?:a|o|de|da|do) /, '');
  const jeito = peloJeito(dito);
  const [qual, outra] =
    jeito?.termo === ''
      ? jeito.escolher(opcoes)
      : abrirBusca(opcoes)(dito).filter(({ por_aproximacao }) => !por_aproximacao);
  if (!qual || outra) return false;
  const { produto, nome, preco } = qual;
  const primeira = leitura.itens.at(-1);
  if (escolhida) leitura.duvidas.pop();
  else if (duvida.quantidade < 2 || leitura.itens.some((um) => um.produto === produto)) return false;
  // "3 pizzas: calabresa, portuguesa e marguerita" are one of each.
  else
    for (const um of leitura.itens)
      if (duvida.opcoes.some((opcao) => opcao.produto === um.produto)) um.quantidade = 1;
  anterior.repartindo = duvida;
  leitura.itens.push({ produto, nome, preco, quantidade: escolhida || !primeira ? duvida.quantidade : 1 });
  return true;
}

interface Lido extends ItemAchado {
  termo: string;
  nota: string;
}

function guardar(
  { termo, nota, ...item }: Lido,
  { contada, mais }: Pick<PecaLida, 'contada' | 'mais'>,
  leitura: NameOrderReading,
  maximo: number,
): void {
  const { achados, quantidade } = semONumeroDoNome({ termo, contada }, item);
  const [primeiro] = achados;
  const aVenda = achados.filter(({ esgotado }) => !esgotado);
  const [primeiroAVenda] = aVenda;
  const [produto, ...outros] = aVenda.filter(({ com_escolha }) => !com_escolha);
  // "10 pão francês" are no 10 kg.
  const aGranel = item.quantidade > 1 && !item.pesado && produto !== undefined && ehPorQuilo(produto);
  if (!primeiro) return;
  // "12 ovos" are one carton of a dozen.
  const porDuzia = produto && palavras(produto.nome).includes('duzia') && !palavras(termo).includes('duzia');
  if (porDuzia && outros.length === 0 && quantidade > 3) {
    if (quantidade % 12 === 0) somar(leitura.itens, produto, quantidade / 12, mais);
    else
      leitura.duvidas.push({
        termo,
        quantidade: 1,
        aGranel: true,
        palpite: false,
        opcoes: [paraOferta(produto)],
      });
    return;
  }

  if (quantidade > maximo) {
    leitura.demais.push(termo);
  } else if (!primeiroAVenda) {
    leitura.esgotados.push(primeiro.nome);
  } else if (!produto) {
    leitura.comEscolha.push(primeiroAVenda.nome);
  } else if (outros.length === 0 && !produto.pela_categoria && !produto.por_aproximacao && !aGranel) {
    somar(leitura.itens, produto, quantidade, mais);
    if (nota) leitura.notas.push(`${produto.nome}: ${nota}`);
  } else {
    const opcoes = [produto, ...outros];
    leitura.duvidas.push({
      termo,
      quantidade,
      aGranel,
      palpite: opcoes.every(({ por_aproximacao }) => por_aproximacao),
      opcoes: opcoes.slice(0, OPCOES_NA_DUVIDA).map(paraOferta),
    });
    if (nota) leitura.notas.push(`${termo}: ${nota}`);
  }
}

/** How something is to be made, packed or brought: for the shop to read. */
const DO_PREPARO =
  '(?:sem|com|bem|mal|ao ponto|no ponto|pouc[oa]|bastante|muit[oa]|extra|tirando|cortad[oa]s?|fatiad[oa]s?|picad[oa]s?|separad[oa]s?|gelad[oa]s?|quente|capricha|caprichad[oa]|no capricho|passad[oa]|pra viagem|pra presente)';
const COMECA_A_NOTA = new RegExp(` (?=${DO_PREPARO}(?: |$))`, 'g');
export const FALA_DO_PREPARO = new RegExp(
  `^(?:e |so |tudo |todos? |todas? |um |uma |os |as |o |a |del[ea]s |outr[oa] |de cada |\\d+ )*${DO_PREPARO}(?: |$)`,
);

export const COMECA_PREPARANDO = new RegExp(`^${DO_PREPARO}(?: |$)`);

const certos = (achados: readonly CatalogMatch[]): boolean =>
  achados.some(({ por_aproximacao, pela_categoria }) => !por_aproximacao && !pela_categoria);

/** The products of a piece with what she wants of them; several where one piece names several. */
function acharComNota(peca: PecaLida, buscas: Buscas, anterior: Anterior): Lido[] {
  const inteiro = acharItem(peca, buscas);
  const { termo } = peca;
  /** Also as others write it: "pizza média" is a "PIZZA M". */
  const achar = (nome: string): ItemAchado => {
    const achado = acharItem({ ...peca, termo: nome }, buscas);
    if (certos(achado.achados)) return achado;
    const outros = outrasEscritas(nome).map((outro) => acharItem({ ...peca, termo: outro }, buscas));
    return outros.find(({ achados }) => certos(achados)) ?? achado;
  };
  const lido = (item: ItemAchado, nome = termo, nota = ''): Lido => ({ ...item, termo: nome, nota });
  const unico = ({ achados }: ItemAchado) => {
    const [um, outro] = achados;
    // "Energético red bull": the shelf and the name.
    const peloNomeTambem =
      um?.pela_categoria && palavrasParaProcurar(termo).some((dita) => palavras(um.nome).includes(dita));
    return (
      um !== undefined && !outro && !um.por_aproximacao && (!um.pela_categoria || peloNomeTambem === true)
    );
  };
  const cabeca = anterior.termo.split(' ').find((palavra) => /^[a-z]{3,}$/.test(palavra)) ?? '';
  // "3 coxinha com catupiry e 2 sem".
  if (cabeca && termo === 'sem') {
    const outro = acharItem({ ...peca, termo: cabeca }, buscas);
    const com = palavras(anterior.termo.split(' com ')[1]);
    const achados = outro.achados.filter(({ nome }) => !palavras(nome).some((uma) => com.includes(uma)));
    if (achados.length > 0) return [lido({ ...outro, achados }, cabeca)];
  }
  // "Um petisco pequeno e um grande" is no big bath.
  const soDizQual = cabeca !== '' && buscas.peloJeito(termo)?.termo === '';
  if (unico(inteiro) && !soDizQual) {
    return [lido({ ...inteiro, achados: inteiro.achados.map((um) => ({ ...um, pela_categoria: false })) })];
  }

  // "1 desnatado" behind "2 leite integral", "uma calabresa" behind "2 pizzas grandes".
  if (cabeca && termo.split(' ').length <= 3) {
    for (const nome of [`${anterior.termo} ${termo}`, `${cabeca} ${termo}`]) {
      const junto = achar(nome);
      const [um] = junto.achados;
      // What she added must be in its name: "coca lata e um gelo" are two things.
      if (um && unico(junto) && certos(abrirBusca([um])(termo))) return [lido(junto, nome)];
    }
  }
  if (certos(inteiro.achados) && !soDizQual) return [lido(inteiro)];

  // The longest name that is one: "coxinha com catupiry sem pimenta".
  for (const corte of [...termo.matchAll(COMECA_A_NOTA)].map(({ index }) => index).reverse()) {
    const nome = termo.slice(0, corte);
    const nota = termo.slice(corte + 1);
    const achado = achar(nome);
    if (!certos(achado.achados)) continue;
    const adicional = nota.replace(/^com /, '');
    if (adicional !== nota && ehAdicional(adicional, buscas)) {
      const extra = acharItem({ ...peca, termo: adicional }, buscas);
      return [lido(achado, nome), lido(extra, adicional)];
    }
    const [, jeito, oQue = ''] = /^(com|sem) (\S+)/.exec(nota) ?? [];
    const serve = achado.achados.filter(
      (um) => palavras(um.nome).includes(oQue) === (jeito === 'com') || !jeito,
    );
    const achados = serve.length > 0 ? serve : achado.achados;
    return [lido({ ...achado, achados }, nome, nota)];
  }

  // "Coca lata normal": the one of them with nothing more to its name.
  const [, comum] = /^(.+) (?:normal|comum|simples|tradicional|normais|comuns)$/.exec(termo) ?? [];
  if (comum) {
    const achado = acharItem({ ...peca, termo: comum }, buscas);
    const [curto, outro] = achado.achados.toSorted(
      (a, b) => palavras(a.nome).length - palavras(b.nome).length,
    );
    if (curto && certos([curto]) && palavras(outro?.nome).length !== palavras(curto.nome).length) {
      return [lido({ ...achado, achados: [curto] })];
    }
  }

  // "Sabão em pó 1".
  const [, contado, conta = ''] = CONTA_NO_FIM.exec(termo) ?? [];
  const ehPreco = / (?:a|por)$/.test(contado ?? '');
  if (contado && !ehPreco && !peca.contada && !(buscas.aoPeDaLetra && / sao /.test(termo))) {
    const achado = acharItem({ ...peca, termo: contado, quantidade: valorDoNumero(conta) }, buscas);
    if (certos(achado.achados)) return [lido(achado, contado)];
  }
  for (const outro of outrasEscritas(termo)) {
    const achado = acharItem({ ...peca, termo: outro }, buscas);
    if (certos(achado.achados)) return [lido(achado, termo)];
  }
  // Eggs come in boxes, and their name says how many are in one.
  const [, daCaixa] = /^(?:caixas?|cartelas?|fardos?|packs?) (?:de |com )?(.+)$/.exec(termo) ?? [];
  if (daCaixa) {
    const achado = acharItem({ ...peca, termo: daCaixa }, buscas);
    const achados = achado.achados.filter(({ nome }) => (medidasDoNome(nome).get('unidades') ?? 1) > 1);
    if (certos(achados)) return [lido({ ...achado, achados }, daCaixa)];
  }
  const jeito = buscas.peloJeito(termo);
  // "2 grandes" behind "1 chopp pequeno".
  const nome = jeito?.termo || (jeito && cabeca);
  if (jeito && nome) {
    const achado = acharItem({ ...peca, termo: nome }, buscas);
    const achados = jeito.escolher(achado.achados);
    if (certos(achados)) return [lido({ ...achado, achados }, nome)];
  }
  const varios = separarNomes(termo, buscas);
  if (varios.length > 0) {
    return varios.map(({ nome, achados }, i) =>
      lido({ achados, quantidade: i === 0 ? peca.quantidade : 1 }, nome),
    );
  }
  if (inteiro.achados.length > 0) return [lido(inteiro)];

  // "Suco de uva", where there are other juices: a guess, for her to choose from.
  const [especie = '', ...qual] = palavrasParaProcurar(termo);
  if (buscas.aoPeDaLetra || (!peca.contada && pareceConversa(termo))) return [];
  const parentes = especie.length >= 4 && qual.length > 0 ? buscas.procurar(especie) : [];
  if (!certos(parentes) || parentes.length > OPCOES_NA_DUVIDA) return [];
  return [lido({ ...inteiro, achados: parentes.map((um) => ({ ...um, por_aproximacao: true })) })];
}

/** Words that customers and shops use for one thing, each line one. */
const MESMAS: ReadonlyMap<string, readonly string[]> = new Map(
  `p pequen pequena pequeno pequenas pequenos
m medi media medio medias medios
g grande grandes
gg gigante familia
marmita marmitex quentinha marmitas quentinhas
burguer hamburguer burger hamburger hamburgueres
lata latinha latinhas
broto brotinho
biscoito biscoitos bolacha bolachas
refrigerante refri refris`
    .split('\n')
    .flatMap((linha) => {
      const todas = linha.split(' ');
      return todas.map((uma) => [uma, todas.filter((outra) => outra !== uma).slice(0, 3)] as const);
    }),
);
const OUTRAS_NO_MAXIMO = 12;

/** "Marmita m", "xsalada". */
export function outrasEscritas(termo: string): string[] {
  let escritas = [termo];
  for (const palavra of new Set(termo.split(' '))) {
    const outras = MESMAS.get(palavra) ?? [];
    escritas = [
      ...escritas,
      ...outras.flatMap((outra) =>
        escritas.map((uma) =>
          uma
            .split(' ')
            .map((dita) => (dita === palavra ? outra : dita))
            .join(' '),
        ),
      ),
    ].slice(0, OUTRAS_NO_MAXIMO);
  }
  const comX = termo.replace(/\bx(?=[a-z]{3})/g, 'x ');
  const semUnidade = termo.replace(
    /^(?:porcao|porcoes|fatias?|pedacos?|unidades?|pacotes?|sacos?|garrafas?|copos?|potes?|barras?|maco|macos|carteiras?|cartelas?|bandejas?|caixinhas?|doses?|folhas?|rolos?|galao|galoes|baldes?|vidros?|tubos?|potinhos?|metros?|cabecas?|pes?|cachos?) (?:de |do |da )?/,
    '',
  );
  // "Milk shake" and "milkshake".
  const ditas = termo.split(' ');
  const juntas =
    ditas.length > 5 || /\d/.test(termo)
      ? []
      : ditas
          .slice(1)
          .map((_, i) =>
            [...ditas.slice(0, i), `${ditas[i]}${ditas[i + 1]}`, ...ditas.slice(i + 2)].join(' '),
          );
  return [
    ...new Set([
      semEnchimento(termo),
      semDiminutivo(semEnchimento(termo)),
      ...escritas,
      comX,
      semUnidade,
      ...juntas,
    ]),
  ].filter((outro) => outro !== termo && outro !== '');
}

/** "Cervejinha", "sucão": how much she likes it changes nothing. */
const DIMINUTIVOS: readonly (readonly [RegExp, string])[] = [
  [/(?<=[a-z]{3})zinh[oa]s?$/, ''],
  [/(?<=^[a-z]{2,})quinh([oa])s?$/, 'c$1'],
  [/(?<=[a-z]{3})inh([oa])s?$/, '$1'],
  [/(?<=[a-z]{4})ao$/, 'o'],
  [/(?<=[a-z]{4})ona$/, 'a'],
];
const semDiminutivo = (termo: string): string =>
  termo
    .split(' ')
    .map((palavra) => {
      const [forma, certa = ''] = DIMINUTIVOS.find(([uma]) => uma.test(palavra)) ?? [];
      return forma ? palavra.replace(forma, certa) : palavra;
    })
    .join(' ');

const CONTA_NO_FIM = new RegExp(`^(.+?) (?:sao |seriam |eram )?(\\d{1,2}|(?!uma?$)${NUMERO})$`);

const PALAVRAS_DE_UM_NOME = 6;
const PALAVRAS_DE_VARIOS = 14;
const ONDE = conjunto('no na nos nas num numa');
const LIGACAO = conjunto('de da do com e a o as os um uma uns umas mais tambem ai pra mim por favor');

/** Whether a product is called by the first of these words, and not only described by it. */
function comecaPor(produto: CatalogMatch, nome: string): boolean {
  const [primeira = ''] = palavrasParaProcurar(nome);
  const comeco = palavras(produto.nome).slice(0, palavrasParaProcurar(nome).length > 1 ? 2 : 1);
  return produto.pelo_apelido || comeco.some((uma) => uma.startsWith(primeira) || primeira.startsWith(uma));
}

/** "Arroz 5kg feijão preto macarrão": names one after the other, and nothing else. */
function separarNomes(termo: string, { procurar }: Buscas): { nome: string; achados: CatalogMatch[] }[] {
  const ditas = termo.split(' ');
  if (ditas.length < 2 || ditas.length > PALAVRAS_DE_VARIOS) return [];
  const nomes: { nome: string; achados: CatalogMatch[] }[] = [];
  for (let i = 0; i < ditas.length; ) {
    // "Detergente no pano" tells where it goes.
    if (ONDE.has(ditas[i] ?? '')) return [];
    let achou = 0;
    for (let quantas = Math.min(PALAVRAS_DE_UM_NOME, ditas.length - i); quantas > 0 && !achou; quantas--) {
      const nome = ditas.slice(i, i + quantas).join(' ');
      if (
        !palavrasParaProcurar(nome).some((uma) => /[a-z]{3}/.test(uma)) ||
        LIGACAO.has(ditas[i + quantas - 1] ?? '') ||
        ditas[i + quantas - 1] === 'x'
      )
        continue;
      const achados = procurar(nome);
      // "Coxinha simples" is no hot dog of that kind.
      if (!certos(achados) || !achados.some((um) => comecaPor(um, nome))) continue;
      nomes.push({ nome, achados });
      achou = quantas;
    }
    if (!achou && !LIGACAO.has(ditas[i] ?? '')) return [];
    i += achou || 1;
  }
  return nomes.length > 1 ? nomes : [];
}

/** "Quatro", "o 5", "um quilo": it names nothing. */
function soNumeros(termo: string): boolean {
  if ((POR_EXTENSO.get(termo) ?? 1) > 1) return true;
  const procuradas = palavrasParaProcurar(termo);
  return procuradas.length > 0 && procuradas.every((palavra) => /^\d+(?:m?l|k?g)?$/.test(palavra));
}

interface ItemAchado {
  achados: CatalogMatch[];
  quantidade: number;
  /** The quantity is a weight: "2 quilos de picanha". */
  pesado?: boolean;
}

/** "Três corações" is one coffee of that brand. */
function semONumeroDoNome(
  { termo, contada }: Pick<PecaLida, 'termo' | 'contada'>,
  item: ItemAchado,
): ItemAchado {
  const [primeira = ''] = palavras(termo);
  const ehDoNome = ({ nome }: CatalogMatch) => {
    const doNome = palavras(nome);
    const lugar = doNome.indexOf(primeira);
    const antes = doNome[lugar - 1] ?? '';
    return (POR_EXTENSO.get(antes) ?? Number(antes || Number.NaN)) === item.quantidade;
  };
  return contada && item.achados.length > 0 && item.achados.every(ehDoNome)
    ? { ...item, quantidade: 1 }
    : item;
}

/** The products of a piece, and how many: a measure that no name holds ("2 quilos de picanha") is a quantity. */
function acharItem({ termo, quantidade }: PecaLida, { procurar, procurarPorQuilo }: Buscas): ItemAchado {
  const comAlgarismos = termo
    .split(' ')
    .map((palavra) => POR_EXTENSO.get(palavra) ?? palavra)
    .join(' ');
  // The name may stand amid talk: "dois paulistinha solto pro churrasco". Another count there may be the one meant.
  const outraConta = termo
    .split(' ')
    .some((palavra) => ![undefined, 1, quantidade].includes(POR_EXTENSO.get(palavra)));
  const semConversa = outraConta || EM_DINHEIRO.test(termo) ? '' : semPalavrasSoltas(termo);
  const [, meia, porDuzia] = DUZIA.exec(termo) ?? [];
  for (const escrito of [termo, comAlgarismos, semConversa]) {
    const achados = procurar(escrito);
    // "Uma dúzia de brahma" is no guess for what only sounds like it.
    if (achados.length > 0 && (!porDuzia || certos(achados))) return { achados, quantidade };
  }

  if (porDuzia) {
    const avulsos = procurar(porDuzia).filter(({ nome }) => !palavras(nome).includes('duzia'));
    const unidades = quantidade * (meia ? 6 : 12);
    // Eggs in boxes of twelve or thirty are bought by the box.
    const naCaixa = Math.min(...avulsos.map(({ nome }) => medidasDoNome(nome).get('unidades') ?? 1));
    if (avulsos.length === 0 || naCaixa === 1) return { achados: avulsos, quantidade: unidades };
    const caixas = unidades / naCaixa;
    return Number.isInteger(caixas)
      ? { achados: avulsos, quantidade: caixas }
      : { achados: avulsos.map((um) => ({ ...um, por_aproximacao: true })), quantidade: 1 };
  }

  const [, quilos, peso] = EM_QUILOS.exec(termo) ?? [];
  // "3 2kg de picanha" says two quantities, and nobody guesses which one counts.
  if (!quilos || !peso || quantidade !== 1) return { achados: [], quantidade };
  return { achados: procurarPorQuilo(peso), quantidade: valorDoNumero(quilos), pesado: true };
}

/** Keeps one line a product. People repeat themselves while they talk: only "mais" adds up. */
function somar(itens: ProdutoPedido[], produto: BotCatalogItem, quantidade: number, mais = false): void {
  const linha = itens.find((item) => item.produto === produto.id);
  if (!linha) itens.push({ ...paraOferta(produto), quantidade });
  else if (mais) linha.quantidade += quantidade;
  else linha.quantidade = Math.max(linha.quantidade, quantidade);
}

/** "Manda 6", "2 de cada". Nobody chooses for the customer which of two names a bare count means. */
function contaDosPerguntados(pedaco: string, quantos: number): number {
  if (quantos === 0) return 0;
  const dito = EM_VOLTA_DA_CONTA.tirar(tirarAbertura(pedaco.replace(SE_TIVER, '')));
  const [, numero, deCada] = CONTA.exec(dito) ?? [];
  const conta = numero && (deCada || quantos === 1) ? valorDoNumero(numero) : 0;
  return conta <= MAXIMO_POR_ITEM ? conta : 0;
}

/** Those of a question that the shop has. "Tem troco?" asks for nothing that can be counted. */
const nomesPerguntados = (pedaco: string, { procurar }: Buscas): string[] =>
  pedaco
    .replace(PERGUNTA_NO_MEIO, '')
    .split(' e ')
    .map((nome) => semPalavrasSoltas(nome.trim()))
    .filter((nome) => procurar(nome).some(({ por_aproximacao }) => !por_aproximacao));
