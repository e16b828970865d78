import type { Perguntado } from '../../../produtos/pedidoLido.ts';
import type { BotCatalogItem, OffersAnswer, ProductAnswer } from '../../../produtos/tipos.ts';
import { modeloDaResposta, preencher, type RespostasDaLoja } from '../../pedido/respostas.ts';
import type { MenuDish } from '../../pedido/tipos.ts';
import { textoDosParecidos } from '../duvidas.ts';
import { abrirCardapio, type CardapioAberto, esgotadosNoFim } from './cardapio.ts';
import { linhaDoProduto, listar, MAXIMO_NA_RESPOSTA } from './linhas.ts';
import { linkDosProdutos } from './links.ts';
import { respostaDoCardapio } from './respostaDoCardapio.ts';
import { respostaDoCatalogo } from './respostaDoCatalogo.ts';

export interface OpcoesDaResposta {
  /** The public address of the web store; without one no link is written. */
  linkDaVitrine?: string;
  /** Today's dishes. A shop without them is answered from its catalogue alone. */
  cardapio?: readonly MenuDish[];
  /** The customer is putting an order together in this chat. */
  montandoPedido?: boolean;
  /** The menu of options leads to an order, so that "responda *pedido*" works. */
  ofereceOPedido?: boolean;
  /** The menu of options leads to a person. */
  temAtendente?: boolean;
  /** Products can be added to the order by their names. */
  anotaPeloNome?: boolean;
  respostas?: RespostasDaLoja;
  nomeDaLoja?: string;
  /** The customer's own name. */
  cliente?: string;
}

/** All that a reply is built from. */
export interface Pergunta {
  termos: readonly string[];
  /** The terms as the reply names them. */
  alvo: string;
  /** Several things were asked about, and each is one product: so many of each. */
  juntos: ReadonlyMap<string, number> | null;
  catalogo: readonly BotCatalogItem[];
  cardapio: CardapioAberto;
  link: string;
  montandoPedido: boolean;
  ofereceOPedido: boolean;
  temAtendente: boolean;
  anotaPeloNome: boolean;
  respostas: RespostasDaLoja;
  /** For the shop's own words. */
  valores: { loja: string; cliente: string };
}

/** One reply to all that a message asks about, with prices only from the shop's records. */
export function responderPergunta(
  perguntados: readonly Perguntado[],
  catalogo: readonly BotCatalogItem[],
  opcoes: OpcoesDaResposta = {},
): ProductAnswer {
  const cardapio = abrirCardapio(opcoes.cardapio ?? []);
  // A restaurant sells what its kitchen makes today, and the number of a dish is the shortest way to order it.
  const pratos = semRepetir(perguntados.flatMap(cardapio.pratosDe), ({ codigo, nome }) => codigo || nome);
  const produtos = semRepetir(
    perguntados.flatMap(({ achados, palpite }) =>
      esgotadosNoFim(achados)
        .filter(({ nome }) => !cardapio.numeroDe(nome))
        .map((um) => ({ ...um, palpite })),
    ),
    ({ id, nome }) => id || nome,
  );
  const faltam = perguntados.filter((um) => um.achados.length === 0 && cardapio.pratosDe(um).length === 0);
  const achou = pratos.length + produtos.length > 0;
  const ditos = achou ? perguntados.filter((um) => !faltam.includes(um)) : faltam;
  const pergunta = lerPergunta(ditos, catalogo, cardapio, opcoes);
  const parecidos = textoDosParecidos(faltam.flatMap((um) => um.parecidos));
  if (!achou) return { achou, texto: naoAchei(pergunta, parecidos) };

  const doCatalogo = produtos.length > 0 ? respostaDoCatalogo(produtos, pergunta) : null;
  const texto = [
    faltam.length > 0 && `${alvoDe(faltam)} eu não achei na lista 😕`,
    parecidos,
    pratos.length > 0 && respostaDoCardapio(pratos, pergunta),
    doCatalogo?.texto,
  ];
  return { ...doCatalogo, achou, texto: texto.filter(Boolean).join('\n\n') };
}

/** What is on offer today and can be had: sold-out offers are left out. */
export function respostaDasPromocoes(
  catalogo: readonly BotCatalogItem[],
  { linkDaVitrine = '', cardapio = [] }: Pick<OpcoesDaResposta, 'linkDaVitrine' | 'cardapio'> = {},
): OffersAnswer {
  const link = linkDaVitrine.trim();
  const ofertas = catalogo.filter(({ em_promocao, esgotado }) => em_promocao && !esgotado);
  if (ofertas.length === 0) {
    const oQueTem = link && `\n\nMas dá uma olhada no que tem: ${link}`;
    return { texto: `Hoje não tem nenhuma promoção ativa por aqui. 🙂${oQueTem}`, tem: false, quantos: 0 };
  }

  const aberto = abrirCardapio(cardapio);
  const linha = (produto: BotCatalogItem) =>
    linhaDoProduto(produto, { cardapio: aberto, marcarPromocao: false });
  const direto = linkDosProdutos(link, ofertas.slice(0, MAXIMO_NA_RESPOSTA), catalogo);
  const texto = [
    ofertas.length === 1 ? 'Tem sim, uma promoção hoje: 🔥' : 'Tem sim! Hoje está em promoção: 🔥',
    listar(ofertas, linha, ' em oferta.'),
    ...(link ? ['', direto || `Peça por aqui: ${link}`] : []),
  ].join('\n');
  return { texto, tem: true, quantos: ofertas.length };
}

function lerPergunta(
  perguntados: readonly Perguntado[],
  catalogo: readonly BotCatalogItem[],
  cardapio: CardapioAberto,
  {
    linkDaVitrine = '',
    montandoPedido = false,
    ofereceOPedido = true,
    temAtendente = false,
    anotaPeloNome = false,
    respostas = {},
    nomeDaLoja = '',
    cliente = '',
  }: OpcoesDaResposta,
): Pergunta {
  const unicos = perguntados.flatMap(({ achados: [um, outro], quantidade }) =>
    um && !outro ? [[um.id, quantidade] as const] : [],
  );
  return {
    termos: perguntados.map(({ dita }) => dita),
    alvo: alvoDe(perguntados),
    juntos: unicos.length > 1 && unicos.length === perguntados.length ? new Map(unicos) : null,
    catalogo,
    cardapio,
    link: linkDaVitrine.trim(),
    montandoPedido,
    ofereceOPedido,
    temAtendente,
    anotaPeloNome,
    respostas,
    valores: { loja: nomeDaLoja.trim(), cliente: cliente.trim().slice(0, 40) },
  };
}

const alvoDe = (perguntados: readonly Perguntado[]): string =>
  perguntados.map(({ dita }) => `*${dita}*`).join(' e ');

/** Two terms may find one product. */
function semRepetir<T>(achados: readonly T[], chave: (um: T) => string): T[] {
  const porChave = new Map<string, T>();
  for (const achado of achados) if (!porChave.has(chave(achado))) porChave.set(chave(achado), achado);
  return [...porChave.values()];
}

/** Always about the robot's list and never about the shelf: only the shop knows what it has. */
const ABERTURAS = [
  (alvo: string) => `Esse eu não achei aqui na lista 😅 (${alvo})`,
  (alvo: string) => `Procurei ${alvo} e não achei na minha lista 🤔`,
  (alvo: string) => `${alvo} não está na lista que eu tenho aqui 😕`,
  (alvo: string) => `Opa, ${alvo} me pegou — não achei na lista 😅`,
] as const;

function naoAchei({ alvo, link, temAtendente, respostas, valores }: Pergunta, parecidos: string): string {
  const modelo = modeloDaResposta('nao_achei', respostas) ?? '';
  const daLoja = preencher(modelo, { ...valores, termo: alvo, link });
  const texto =
    daLoja ||
    `${aberturaPara(alvo)} Já deixei a sua pergunta na tela da loja — alguém te confirma em instantes. 👍`;
  const jaTemOLink = daLoja !== '' && modelo.includes('{link}');
  return [
    texto,
    parecidos,
    temAtendente && 'Se preferir falar com uma pessoa agora, responda *atendente*. 🙂',
    link && !jaTemOLink && `Enquanto isso, dá uma olhada no que temos: ${link}`,
  ]
    .filter(Boolean)
    .join('\n\n');
}

/** By the question alone: who asks again reads the same answer. */
function aberturaPara(alvo: string): string {
  let soma = 0;
  for (let i = 0; i < alvo.length; i++) soma = (soma * 31 + alvo.charCodeAt(i)) % 100_000;
  const [padrao] = ABERTURAS;
  return (ABERTURAS[soma % ABERTURAS.length] ?? padrao)(alvo);
}
