import { frases, simplificar } from '../frases.ts';
import { MAXIMO_POR_ITEM } from '../pedido/dinheiro.ts';
import type { CartLine } from '../pedido/tipos.ts';
import { entendeuAlgo, quantidadeETermo } from '../produtos/pedidoPorNome.ts';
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
  mudanca(vez, pedido, texto)?.() ?? null;

/** Whether a message is such a change, before anything is done about it. */
export const mudaOCarrinho = (vez: Vez, pedido: PedidoAberto, texto: string): boolean =>
  mudanca(vez, pedido, texto) !== null;

type Mudanca = () => ReplyPlan;

const mudanca = (vez: Vez, pedido: PedidoAberto, texto: string): Mudanca | null =>
  trocar(vez, pedido, texto) ?? desistir(vez, pedido, texto);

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
  const [produto, mais] = procurarNoCatalogo(termo, vez.aVenda).filter(
    (um) => um.id && !um.por_aproximacao && !um.esgotado && !um.com_escolha,
  );
  if (!produto || mais || produto.nome === linha.nome) return null;

  const { id, nome, preco } = produto;
  const pedidas = contada ? quantidade : linha.quantidade;
  const quantas = Math.min(MAXIMO_POR_ITEM, pedidas);
  return () => {
    pedido.carrinho = pedido.carrinho.filter((outra) => outra !== linha);
    const novo = { produto: id, nome, preco, quantidade: pedidas };
    porNoCarrinho(pedido, [linhaDoCarrinho(novo)]);
    lembrarDosItens(vez, pedido, [novo]);
    return mostrarOCarrinho(vez, pedido, `Troquei *${linha.nome}* por *${quantas}x ${nome}*.`);
  };
}

function desistir(vez: Vez, pedido: PedidoAberto, texto: string): Mudanca | null {
  const desistencia = lerDesistencia(pedido, texto);
  if (!desistencia) return null;
  const { carrinho, tirado, resto } = desistencia;
  const tirei = `Tirei *${tirado}*.`;
  if (!resto) return () => ficarCom(vez, pedido, carrinho, tirei);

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
  const linha = SO_ALGUMAS.test(objeto) ? null : linhaChamada(objeto, carrinho);
  return linha && { carrinho: carrinho.filter((outra) => outra !== linha), tirado: linha.nome, resto };
}

/** What was in the cart before those came stays in it. */
const semAsUnidades = (carrinho: readonly CartLine[], saem: readonly CartLine[]): CartLine[] =>
  carrinho.flatMap((linha) => {
    const nova = saem.find((outra) => mesmaLinha(outra, linha));
    const quantidade = linha.quantidade - (nova?.quantidade ?? 0);
    return quantidade > 0 ? [{ ...linha, quantidade }] : [];
  });

function linhaQueEntrou({ carrinho, entrou }: PedidoAberto): CartLine | null {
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
