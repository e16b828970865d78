import { emReais } from '../../../../base/reais.ts';
import type { AiConversationInput } from '../../../../whatsapp/robo/ia/tipos.ts';
import { pontosDe } from '../apoio.ts';
import { palavrasDe } from '../oracoes.ts';
import { lerPalavras, type Palavra } from './palavras.ts';

/** Where a word stands. */
export const LUGARES = [
  'pergunta',
  'resposta',
  'carrinho',
  'titulo',
  'texto',
  'aceita',
  'recusa',
  'produto',
] as const;
type Onde = (typeof LUGARES)[number];

export interface Dita {
  palavra: Palavra;
  onde: Onde;
  /** Words of one sentence have the same. */
  frase: number;
}

/** What stands together and is understood by itself: a text of the shop, or one of its goods. */
export type Passagem = readonly Dita[];

/** A longer text is several, each below the title. */
const MAIOR = 60;

export const dizer = (texto: string, onde: Onde, frase: number): Dita[] =>
  lerPalavras(pontosDe(palavrasDe(texto))).map((palavra) => ({ palavra, onde, frase }));

function passagensDoTexto(texto: string): Passagem[] {
  const [primeira = '', ...outras] = texto.split('\n');
  const titulo = outras.length > 0 ? dizer(primeira, 'titulo', 0) : [];
  const passagens: Dita[][] = [];
  for (const [i, frase] of (outras.length > 0 ? outras : [primeira])
    .flatMap((linha) => linha.split(/(?<=[.!?;])\s+/))
    .entries()) {
    const palavras = dizer(frase, 'texto', i + 1);
    const ultima = passagens.at(-1);
    if (ultima && ultima.length + palavras.length <= MAIOR) ultima.push(...palavras);
    else if (palavras.length > 0) passagens.push([...titulo, ...palavras]);
  }
  return passagens;
}

const doProduto = ({
  nome,
  preco,
  em_promocao,
  esgotado,
}: AiConversationInput['catalogo'][number]): Passagem =>
  dizer(
    `${nome} ${emReais(preco)}${em_promocao ? ' promoção' : ''}${esgotado ? ' acabou' : ''}`,
    'produto',
    1,
  );

function doQueAceita(loja: AiConversationInput['loja']): Passagem {
  if (!loja) return [];
  const faz = [
    ['entrega', loja.entrega],
    ['retirada', loja.retirada],
    ['pix online', loja.pagamento_online],
    ['cartao maquininha', loja.maquininha],
  ] as const;
  return [
    ...faz.flatMap(([nome, tem], i) => dizer(nome, tem ? 'aceita' : 'recusa', i + 1)),
    ...(loja.pedido_minimo > 0 ? dizer(`minimo ${emReais(loja.pedido_minimo)}`, 'aceita', 9) : []),
  ];
}

/** Of a shop with a thousand goods the words are read once, with the texts and talks of the last few answers. */
const lidas = new WeakMap<AiConversationInput['catalogo'], Map<string, readonly Passagem[]>>();
const GUARDADAS = 8;

/** All that the shop has written: its texts, what it said in this chat, and what it sells. */
export function passagensDaLoja({
  catalogo,
  textosDaLoja,
  anteriores,
  loja,
}: AiConversationInput): readonly Passagem[] {
  const ditos = anteriores.flatMap(({ minha, texto }) => (minha ? texto : []));
  const textos = [...textosDaLoja, ...ditos].filter((um) => um.trim() !== '');
  const chave = JSON.stringify([textos, loja]);
  const doCatalogo = lidas.get(catalogo) ?? new Map<string, readonly Passagem[]>();
  lidas.set(catalogo, doCatalogo);
  const jaLidas = doCatalogo.get(chave);
  if (jaLidas) return jaLidas;
  const passagens = [doQueAceita(loja), ...textos.flatMap(passagensDoTexto), ...catalogo.map(doProduto)];
  if (doCatalogo.size >= GUARDADAS) doCatalogo.clear();
  doCatalogo.set(chave, passagens);
  return passagens;
}
