import { frases, simplificar } from '../frases.ts';
import { MAXIMO_POR_ITEM } from '../pedido/dinheiro.ts';
import type { CartLine } from '../pedido/tipos.ts';
import {
  entendeuAlgo,
  pareceUmPedido,
  quantidadeETermo,
  semAbertura,
  semEnchimento,
} from '../produtos/pedidoPorNome.ts';
import { procurarNoCatalogo } from '../produtos/perguntaDeProduto.ts';
import { comoPedir, mesmaLinha, mostrarOCarrinho, porNoCarrinho, respostaDoPedido } from './carrinho.ts';
import { lembrarDosItens, lerPeloNome, somarPeloNome } from './porNome.ts';
import { linhaDoCarrinho } from './pratos.ts';
import type { PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

/**
 * Somebody changes her mind about the cart: "troca a coca por amstel", "tira a coca", "esquece, quero 2 skol". It is
 * her money, so a change is made only when exactly one line, and one product, fit what she wrote.
 */
export const mudarOCarrinho = (vez: Vez, pedido: PedidoAberto, texto: string): ReplyPlan | null =>
  mudanca(vez, pedido, texto.length > LETRAS_DE_UMA_MUDANCA ? texto : comoOrdem(texto))?.() ?? null;

/** Whether a message is such a change, before anything is done about it. */
export const mudaOCarrinho = (vez: Vez, pedido: PedidoAberto, texto: string): boolean =>
  mudanca(vez, pedido, texto.length > LETRAS_DE_UMA_MUDANCA ? texto : comoOrdem(texto)) !== null;

type Mudanca = () => ReplyPlan;

const ANTES_DA_ORDEM = frases(
  'por favor, moça, moço, amigo, amiga, desculpa, ops, opa, ah, ai, errei, pera, espera, então, ok, olha, melhor, na verdade, mudei de ideia, pensando bem, e, também, agora, eita, nossa',
);
const PEDE_A_MUDANCA =
  /^(?:(?:voce |eu )?(?:pode|quero|queria|da pra|tem como|consegue|vou|preciso|posso|gostaria de|poderia|vou querer) )?(tira|tirar|tire|retira|retirar|remove|remover|exclui|excluir|cancela|cancelar|troca|trocar|troque|muda|mudar|substitui|substituir)\b/;
const NO_LUGAR = /(?:em vez|ao inves|no lugar|invez) d[aeo]s? (?:[oa]s? )?/;

/** "Dá pra tirar a coca por favor?" is "tira a coca". */
function comoOrdem(texto: string): string {
  const simples = texto
    .replace(/[!?.]+ ?/g, ', ')
    .replace(/ ,/g, ',')
    .replace(/[, ]+$/, '');
  const comeco = ANTES_DA_ORDEM.restos(simples)[0] || simples;
  // "A coca pode tirar".
  const [, oQue] =
    /^(?:[oa]s? )([a-z0-9 ]+?) (?:voce )?(?:pode|podem|quero|queria|da pra) (?:tirar|cancelar|retirar)(?: por favor)?$/.exec(
      comeco,
    ) ?? [];
  if (oQue) return `tira ${oQue}`;
  const [, verbo = ''] = PEDE_A_MUDANCA.exec(comeco) ?? [];
  if (verbo) return comeco.replace(PEDE_A_MUDANCA, /^(?:troc|mud|subst)/.test(verbo) ? 'troca' : 'tira');
  const [antes = '', depois] = comeco.split(NO_LUGAR);
  if (depois === undefined) return simples;
  const novo = semAbertura(antes);
  if (novo) return `troca ${depois} por ${novo}`;
  const [velho = '', outro = ''] = depois.split(
    /,? (?=quero|queria|manda|me ve|me manda|coloca|poe|bota|vou querer)|, /,
  );
  return outro ? `troca ${velho} por ${semAbertura(outro)}` : simples;
}

/** Nobody changes her mind at greater length. */
const LETRAS_DE_UMA_MUDANCA = 400;

const mudanca = (vez: Vez, pedido: PedidoAberto, texto: string): Mudanca | null =>
  texto.length > LETRAS_DE_UMA_MUDANCA ? null : mudancaCurta(vez, pedido, texto);

const mudancaCurta = (vez: Vez, pedido: PedidoAberto, texto: string): Mudanca | null =>
  trocar(vez, pedido, texto) ??
  corrigir(vez, pedido, texto) ??
  ficarSoCom(vez, pedido, texto) ??
  desistir(vez, pedido, texto) ??
  naoEsta(vez, pedido, texto);

/** She wants something out that is not in the cart; "tira a cebola" is how she wants it. */
function naoEsta(vez: Vez, pedido: PedidoAberto, texto: string): Mudanca | null {
  const [, nome = ''] = /^tira (?:(?:\d{1,2}|uma?|[oa]s?) )?([^,]+)$/.exec(texto) ?? [];
  const [achado, outro] = nome
    ? procurarNoCatalogo(nome, vez.aVenda).filter((um) => !um.por_aproximacao)
    : [];
  if (!achado || (outro && linhasChamadas(nome, pedido.carrinho).length > 0)) return null;
  return () => mostrarOCarrinho(vez, pedido, `Não achei *${nome}* no seu carrinho.`);
}

const TROCA =
  /^(?:(?:ah|opa|nao|na verdade|entao|pode|melhor) )*(?:troca|troque|trocar|muda|mude|substitui|substitua) (.+)$/;
/** "A coca por amstel". */
const UM_POR_OUTRO = /^(?:[oa]s? )?(.+?) (?:por|pela|pelo|pra|para) (?:[oa]s? )?(.+)$/;
/** "Por coca": what has just entered goes. */
const SO_O_NOVO = /^(?:por|pela|pelo) (?:[oa]s? )?(.+)$/;

function trocar(vez: Vez, pedido: PedidoAberto, texto: string): Mudanca | null {
  const [, oQue = ''] = TROCA.exec(simplificar(texto)) ?? [];
  const [, soNovo] = SO_O_NOVO.exec(oQue) ?? [];
  const [, velho = '', outro = ''] = UM_POR_OUTRO.exec(oQue) ?? [];
  const linha = soNovo ? linhaQueEntrou(pedido) : linhaChamada(velho, pedido.carrinho);
  if (!linha) return null;

  const { quantidade, termo, contada } = quantidadeETermo(soNovo ?? outro);
  const serve = (escrito: string) =>
    procurarNoCatalogo(escrito, vez.aVenda).filter(
      (um) => um.id && !um.por_aproximacao && !um.esgotado && !um.com_escolha && um.nome !== linha.nome,
    );
  const pedidas = contada ? quantidade : linha.quantidade;
  // "A pequena por uma média": another of the same kind.
  const [especie = ''] = simplificar(linha.nome).split(' ');
  const achados =
    [serve(termo), serve(`${especie} ${termo}`)].find(({ length }) => length === 1) ?? serve(termo);
  const [produto, mais] = achados;
  if (!produto) return null;
  if (mais) {
    const lido = lerPeloNome(vez, `${pedidas} ${termo}`);
    if (lido.duvidas.length === 0) return null;
    return () => {
      pedido.carrinho = pedido.carrinho.filter((outra) => outra !== linha);
      const plano = somarPeloNome(vez, pedido, lido);
      return { ...plano, texto: `Tirei *${linha.nome}*.\n\n${plano.texto}` };
    };
  }

  const { id, nome, preco } = produto;
  const quantas = Math.min(MAXIMO_POR_ITEM, pedidas);
  return () => {
    pedido.carrinho = pedido.carrinho.filter((outra) => outra !== linha);
    const novo = { produto: id, nome, preco, quantidade: pedidas };
    porNoCarrinho(pedido, [linhaDoCarrinho(novo)]);
    lembrarDosItens(vez, pedido, [novo]);
    return mostrarOCarrinho(vez, pedido, `Troquei *${linha.nome}* por *${quantas}x ${nome}*.`);
  };
}

const CORRIGE =
  /^(?:(?:na verdade|melhor|ops|errei|desculpa|corrigindo|digo|nao|pera|alias|sao|eram|e) )*(?:(?:quero|queria|vou querer|coloca|poe|bota|deixa|faz|manda|sao|eram|muda pra) )?(so |somente |apenas )?(\d{1,2}|uma?) (?!mais)([a-z].*)$/;
const DIZ_QUE_CORRIGE =
  /^(?:na verdade|melhor|ops|errei|desculpa|corrigindo|digo|nao|pera|alias)\b|\b(?:so|somente|apenas|deixa) (?:\d|uma? )/;

/** "Na verdade 2 sucos": so many of what is there already. */
function corrigir(vez: Vez, pedido: PedidoAberto, texto: string): Mudanca | null {
  const [, , conta = '', nome = ''] = DIZ_QUE_CORRIGE.test(texto) ? (CORRIGE.exec(texto) ?? []) : [];
  const linha = nome ? linhaChamada(semEnchimento(nome), pedido.carrinho) : null;
  const quantidade = Number(conta) || 1;
  if (!linha || quantidade > MAXIMO_POR_ITEM) return null;
  return () => {
    const nova = { ...linha, quantidade };
    pedido.carrinho = pedido.carrinho.map((uma) => (uma === linha ? nova : uma));
    pedido.entrou = [nova];
    pedido.perguntando = null;
    return mostrarOCarrinho(vez, pedido, `Agora são *${quantidade}x ${linha.nome}*.`);
  };
}

/** "Só o suco, na verdade": the rest goes. */
function ficarSoCom(vez: Vez, pedido: PedidoAberto, texto: string): Mudanca | null {
  const [, nome = ''] =
    /^(?:na verdade )?(?:quero |vou querer |deixa |manda )?(?:so|somente|apenas) (?:[oa]s? )([a-z][a-z0-9 ]*)$/.exec(
      texto,
    ) ?? [];
  const linha = nome
    ? linhaChamada(nome.replace(/(?: (?:na verdade|mesmo|entao|por favor))+$/, ''), pedido.carrinho)
    : null;
  const saem = pedido.carrinho.filter((uma) => uma !== linha);
  if (!linha || saem.length === 0) return null;
  return () => ficarCom(vez, pedido, [linha], `Tirei *${saem.map((uma) => uma.nome).join('*, *')}*.`);
}

const TIRA_ISSO = /^tira (?:isso|ess[ea]|este|esta|ele|ela|o ultimo|a ultima)(?: (?:ai|entao|por favor))*$/;

/** What the last message put in, or the only thing that there is. */
const linhaApontada = (pedido: PedidoAberto): CartLine | null =>
  linhaQueEntrou(pedido) ?? (pedido.carrinho.length === 1 ? (pedido.carrinho[0] ?? null) : null);

const TIRA_ALGUMAS =
  /^tira (?:so )?(\d{1,2}|uma?) ?(?:d[aeo]s? )?(.*?)(?: (?:do carrinho|do pedido|por favor|ai|so|pra mim))*$/;

/** "Tira uma" leaves the others. */
function tirarAlgumas(vez: Vez, pedido: PedidoAberto, texto: string): Mudanca | null {
  if (TIRA_ISSO.test(texto)) {
    const linha = linhaApontada(pedido);
    if (!linha) return null;
    const ficam = pedido.carrinho.filter((uma) => uma !== linha);
    return () => ficarCom(vez, pedido, ficam, `Tirei *${linha.nome}*.`);
  }
  const [, conta = '', nome = ''] = TIRA_ALGUMAS.exec(texto) ?? [];
  if (!conta) return null;
  const linha = nome ? linhaChamada(nome, pedido.carrinho) : linhaApontada(pedido);
  const quantas = Number(conta) || 1;
  if (!linha || linha.quantidade < quantas) return null;
  const ficam = linha.quantidade - quantas;
  const carrinho = pedido.carrinho.flatMap((uma) =>
    uma !== linha ? uma : ficam > 0 ? { ...uma, quantidade: ficam } : [],
  );
  const mudou =
    ficam > 0 ? `Tirei ${quantas}. Agora são *${ficam}x ${linha.nome}*.` : `Tirei *${linha.nome}*.`;
  return () => ficarCom(vez, pedido, carrinho, mudou);
}

function desistir(vez: Vez, pedido: PedidoAberto, texto: string): Mudanca | null {
  const algumas = tirarAlgumas(vez, pedido, texto);
  if (algumas) return algumas;
  const desistencia = lerDesistencia(pedido, texto);
  if (!desistencia) return null;
  const { carrinho, tirado, resto } = desistencia;
  const tirei = `Tirei *${tirado}*.`;
  // "Tira as skol, meu cunhado vai trazer": why is nobody's order.
  if (!resto || !(pareceUmPedido(resto) || /\d/.test(resto)))
    return () => ficarCom(vez, pedido, carrinho, tirei);

  // Nothing goes when what should come in its place is not understood.
  const lido = lerPeloNome(vez, resto);
  if (!entendeuAlgo(lido)) return null;
  return () => {
    pedido.carrinho = carrinho;
    const plano = somarPeloNome(vez, pedido, lido);
    return { ...plano, texto: `${tirei}\n\n${plano.texto}` };
  };
}

/** What is left of the cart after a change, behind the words that tell of it. */
export function ficarCom(
  vez: Vez,
  pedido: PedidoAberto,
  carrinho: readonly CartLine[],
  mudou: string,
): ReplyPlan & { acao: 'pedido' } {
  pedido.carrinho = carrinho;
  pedido.entrou = [];
  pedido.perguntando = null;
  return carrinho.length > 0
    ? mostrarOCarrinho(vez, pedido, mudou)
    : respostaDoPedido(mudou, `Seu carrinho ficou vazio. ${comoPedir(vez)}`);
}

interface Desistencia {
  carrinho: CartLine[];
  /** Fits between two asterisks, also when it names several. */
  tirado: string;
  /** What she wants instead. */
  resto: string;
}

const SO_DESISTE =
  /^(?:(?:nao|ah|pera|opa|ops) )?(?:esquece|esqueca|deixa|deixa pra la|deixa quieto|esquece (?:isso|essa|esse)|cancela isso)$/;
const DESISTE_DE =
  /^(?:(?:nao|ah|pera|opa|ops|epa|eita) )?(?:esquece|esqueca|tira|tire|retira|cancela|remove|remova) (?:[oa]s? )?(.+)$/;
/** "Tira uma skol" leaves the others. */
const SO_ALGUMAS = /^(?:\d+|uma?|dois|duas|tres) /;
/** "Esquece, quero mais 2 amstel" gives up nothing. */
const QUER_MAIS =
  /^(?:e )?(?:eu )?(?:(?:quero|queria|vou querer|manda|me ve|poe|bota|coloca) )?(?:mais|tambem)\b/;

/** "Não, tira a coca." */
const SO_COMECA = frases('não, ah, pera, peraí, opa, ops, epa, eita, melhor, na verdade, então, ok');

function lerDesistencia({ carrinho, entrou }: PedidoAberto, texto: string): Desistencia | null {
  const partes = texto
    .split(/[,;.!]|\se\s(?=\s*(?:quero|me|manda|bota|coloca|traz|p[oõ]e|\d))/i)
    .map((parte) => parte.trim())
    .filter((parte) => parte !== '');
  const [primeira = '', ...outras] = partes.slice(SO_COMECA.formam(simplificar(partes[0])) ? 1 : 0);
  const resto = outras.join(', ');
  const desiste = simplificar(primeira);

  if (SO_DESISTE.test(desiste)) {
    const saem = entrou.filter((linha) => carrinho.some((outra) => mesmaLinha(outra, linha)));
    if (!resto || QUER_MAIS.test(simplificar(resto)) || saem.length === 0) return null;
    return {
      carrinho: semAsUnidades(carrinho, saem),
      tirado: saem.map(({ nome }) => nome).join('*, *'),
      resto,
    };
  }
  const [, objeto = ''] = DESISTE_DE.exec(desiste) ?? [];
  if (!objeto || SO_ALGUMAS.test(objeto)) return null;
  const dita = objeto.replace(
    /(?: (?:do carrinho|do pedido|da lista|por favor|ai|pra mim|entao|tambem|mesmo|so))+$/,
    '',
  );
  const inteira = linhaChamada(dita, carrinho);
  const linhas = inteira
    ? [inteira]
    : dita.split(/ e (?:[oa]s? )?/).map((nome) => linhaChamada(nome, carrinho));
  const saem = new Set(linhas);
  if (saem.has(null)) return null;
  return {
    carrinho: carrinho.filter((outra) => !saem.has(outra)),
    tirado: [...saem].map((linha) => linha?.nome).join('*, *'),
    resto,
  };
}

/** What was in the cart before those came stays in it. */
const semAsUnidades = (carrinho: readonly CartLine[], saem: readonly CartLine[]): CartLine[] =>
  carrinho.flatMap((linha) => {
    const nova = saem.find((outra) => mesmaLinha(outra, linha));
    const quantidade = linha.quantidade - (nova?.quantidade ?? 0);
    return quantidade > 0 ? [{ ...linha, quantidade }] : [];
  });

/** The one line that the last message put in. */
export function linhaQueEntrou({ carrinho, entrou }: PedidoAberto): CartLine | null {
  const [unica, outra] = carrinho.filter((linha) => entrou.some((nova) => mesmaLinha(nova, linha)));
  return unica && !outra ? unica : null;
}

/** The one line that a name fits; null when several do. */
function linhaChamada(nome: string, carrinho: readonly CartLine[]): CartLine | null {
  const [unica, outra] = linhasChamadas(nome, carrinho);
  return unica && !outra ? unica : null;
}

export function linhasChamadas(nome: string, carrinho: readonly CartLine[]): CartLine[] {
  // "Tira o 2" is the second dish of the menu, and no bottle of 2 litres.
  if (/^\d\d?$/.test(nome)) return carrinho.filter(({ numero }) => numero === Number(nome));
  const linhas = carrinho.map((linha, lugar) => ({ id: String(lugar), nome: linha.nome }));
  return procurarNoCatalogo(nome, linhas)
    .filter(({ por_aproximacao }) => !por_aproximacao)
    .flatMap(({ id }) => carrinho[Number(id)] ?? []);
}
