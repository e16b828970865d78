import { semAcentos } from '../../lingua/frases.ts';
import { MAXIMO_CONFIRMADO, MAXIMO_POR_ITEM } from '../limites.ts';
import type { Falta, PedidoLido } from '../pedidoLido.ts';
import { lerNome } from '../procura/nome.ts';
import type { AddOffer, BotCatalogItem, OrderDoubt, ProdutoPedido } from '../tipos.ts';
import { CERTEZA, MEIA_CERTEZA, type Mesa, type Pedida } from './mesa.ts';
import { type Contados, contar } from './quantas.ts';

const OPCOES_NA_DUVIDA = 6;

/** On top of what there is, or so many in all; a name alone only says that she wants it. */
export type Entrada = ProdutoPedido & Pick<Pedida, 'mais' | 'outra' | 'jeitos'> & { semConta: boolean };

interface Arrumadas
  extends Omit<
    PedidoLido,
    'entram' | 'mudam' | 'respondidas' | 'naoEstavam' | 'qualSai' | 'perguntados' | 'falados' | 'talvezSaem'
  > {
  entram: readonly Entrada[];
}

export const paraOferta = ({ id, nome, preco }: BotCatalogItem): AddOffer => ({ produto: id, nome, preco });

/** Everything that she asked for ends in exactly one list. */
export function arrumar({ pedidas, ficam }: Pick<Mesa, 'pedidas' | 'ficam'>): Arrumadas {
  const entram: Entrada[] = [];
  const duvidas: OrderDoubt[] = [];
  const esgotados: string[] = [];
  const naoAchei: string[] = [];
  const parecidos: BotCatalogItem[] = [];
  const comEscolha: string[] = [];
  const demais: string[] = [];
  const combinar: string[] = [];
  const notas: string[] = [];
  const faltaram: Falta[] = [];
  const faltou = ({ termo, quantia }: Pedida, produtos: readonly BotCatalogItem[]) =>
    faltaram.push({
      termo,
      quantidade: quantia?.valor ?? 1,
      produtos: produtos.map(paraOferta),
      saiu: false,
    });
  for (const pedida of pedidas) {
    const { dita, como, jeitos, mais, responde, certeza } = pedida;
    const [acabou] = pedida.achados;
    const aVenda = pedida.achados.filter(({ esgotado }) => !esgotado);
    const contados = contarPedida(pedida, aVenda);
    const { achados = [], quantidade = 0, aGranel, pesar } = contados ?? {};
    const certa = certeza >= CERTEZA || (certeza >= MEIA_CERTEZA && dizONome(pedida));
    const palpite = como === 'palpite' || contados?.palpite === true || !certa;
    const [produto, ...outros] = achados.filter(({ com_escolha }) => !com_escolha);
    const aPesar = pesar && podePesar(pedida, achados, quantidade);
    if (aPesar)
      notas.push(`${achados.length > 1 ? dita : achados[0]?.nome}: ${pedida.conta} (acertar o valor)`);
    if (jeitos.length > 0 && como !== 'nada') {
      const qual = outros.length > 0 ? dita : (produto?.nome ?? dita);
      // "1 x-tudo sem ovo e 1 completo": the kitchen has to tell them apart.
      const outra =
        pedidas.some((uma) => uma !== pedida && uma.achados[0] === pedida.achados[0]) ||
        [...ficam].some(
          ([linha, tem]) => linha.produto === produto?.id && (mais ? tem > 0 : tem > quantidade),
        );
      const destas = outra ? `${quantidade} ${jeitos.join(', ')}` : jeitos.join(', ');
      notas.push(jeitos.includes(qual) ? qual : `${qual}: ${destas}`);
    }
    const emPecas = !pedida.quantia || pedida.quantia.medida === 'unidades';
    const dito = [pedida.conta, dita].filter(Boolean).join(emPecas ? ' ' : ' de ');
    // 30 metres are no slip of the finger.
    const muitas = emPecas && quantidade > MAXIMO_POR_ITEM;
    if (pedida.combinar || (pesar && !aPesar)) combinar.push(dito);
    else if (como === 'nada' || !acabou) {
      if (certeza < MEIA_CERTEZA || (pedidas.length > 1 && soEmbalagem(pedida.termo))) continue;
      naoAchei.push(dita);
      parecidos.push(...pedida.parecidos);
      faltou(pedida, pedida.parecidos);
    } else if (!aVenda[0]) {
      esgotados.push(acabou.nome);
      faltou(pedida, pedida.achados);
    } else if (!contados) combinar.push(dito);
    else if (quantidade > MAXIMO_CONFIRMADO) {
      demais.push(dita);
      notas.push(`a combinar: ${dito}`);
    } else if (!produto) comEscolha.push(aVenda[0].nome);
    else if (outros.length > 0 || (!responde && (palpite || aGranel || muitas))) {
      const opcoes = [produto, ...outros].slice(0, OPCOES_NA_DUVIDA).map(paraOferta);
      const ja = duvidas.find((uma) => uma.termo === dita && mesmasOpcoes(uma.opcoes, opcoes));
      if (ja) ja.quantidade += quantidade;
      else
        duvidas.push({
          termo: dita,
          quantidade,
          // One product alone is asked about with a yes.
          palpite: palpite || opcoes.length === 1,
          ...(aGranel && { aGranel }),
          opcoes,
        });
    } else {
      const ja = entram.find((item) => item.produto === produto.id);
      if (ja)
        ja.quantidade = repete(pedida, pedidas)
          ? Math.max(ja.quantidade, quantidade)
          : ja.quantidade + quantidade;
      else {
        const { outra, quantia } = pedida;
        entram.push({ ...paraOferta(produto), quantidade, mais, outra, jeitos, semConta: !quantia });
      }
    }
  }
  return { entram, duvidas, esgotados, naoAchei, parecidos, comEscolha, demais, combinar, notas, faltaram };
}

/** "Cheddar extra" is the "Cheddar Extra", and nobody need be asked. */
const dizONome = ({ termo, achados: [unico, outro] }: Pedida): boolean =>
  unico !== undefined && !outro && semAcentos(unico.nome) === termo;

/** "Combina com um caldo. Manda dois caldos": named once with an article and once with a count, it is one wish. */
function repete({ achados, mais, outra, jeitos, quantia }: Pedida, pedidas: readonly Pedida[]): boolean {
  const [qual] = achados;
  const contadas = pedidas.filter((uma) => uma.achados.length === 1 && uma.achados[0] === qual);
  const semArtigo = contadas.filter((uma) => uma.quantia?.contada);
  return !mais && !outra && jeitos.length === 0 && quantia?.contada === true && semArtigo.length === 1;
}

/** In reais: more than this nobody pays for what she did not order, until the shop has weighed it. */
const A_MAIS_ATE_PESAR = 35;

/** "Meio quilo de cebola" goes into the cart as one, for the shop to weigh; half a kilo of fillet is settled with a person. */
const podePesar = ({ quantia }: Pedida, quais: readonly BotCatalogItem[], quantidade: number): boolean =>
  quais.length > 0 &&
  quais.every(({ preco }) => (quantidade - (quantia?.valor ?? 0)) * preco <= A_MAIS_ATE_PESAR);

/** "Um fardo… na real 12 skol", "remédio: 1 dorflex". */
const soEmbalagem = (termo: string): boolean =>
  lerNome(termo).every(({ tipo, palavra }) => tipo === 'embalagem' || palavra === 'remedio');

/** What she has been asked about is counted in packages already. */
function contarPedida(
  { quantia, achados, responde, termo }: Pedida,
  aVenda: readonly BotCatalogItem[],
): Contados | null {
  const quais = aVenda.length > 0 ? aVenda : achados;
  // "4 pacotes de sulfite", of 500 sheets each.
  const emPacotes = /^(?:pacot|caix|fard|cartel|bandej|sac)[aeo]\w* d[eoa] /.test(termo) && quantia?.contada;
  const contada =
    (responde || emPacotes) && quantia?.medida === 'unidades' && Number.isInteger(quantia.valor);
  return contada ? { achados: quais, quantidade: quantia.valor } : contar(quantia, quais);
}

const mesmasOpcoes = (umas: readonly AddOffer[], outras: readonly AddOffer[]): boolean =>
  umas.length === outras.length && umas.every(({ produto }, i) => produto === outras[i]?.produto);
