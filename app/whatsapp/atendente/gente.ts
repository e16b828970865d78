import type { Ato } from '../../lingua/leitura.ts';
import { conversando, dizer, estaMontando } from './conversa.ts';
import { opcaoPelaPalavra, TEXTO_PADRAO_HUMANO } from './menu.ts';
import { recente } from './recente.ts';
import type { Decisao, FicaComALoja, MenuOption, Vez } from './tipos.ts';

/** When a message is for people, whatever else it holds. */

type Porque = 'chamou' | 'reclamou' | 'pedido';

const MINUTOS_DO_PEDIDO = 60;
/** Less than this may be a misreading, and the robot would be silent for hours. */
const CERTEZA = 0.6;
const CERTEZA_DE_LAMENTAR = 0.7;
const CONTA_CERTO = 0.95;

/**
 * Acts in which the shop's own word for its people calls them: "tosa amanhã tem hora?". A street, a customer, a product
 * and "o que tem hoje, Cida?" may hold it too.
 */
const CHAMAM: readonly string[] = ['pessoa', 'duvida', 'conversa', 'nota', 'hora', 'horario'];
/** What she can still say of an order that the kitchen has. */
const MUDA_O_PEDIDO: readonly string[] = [
  'tira',
  'corrige',
  'endereco',
  'paga',
  'troco',
  'hora',
  'nota',
  'entrega',
  'retirada',
];

/**
 * Why only people can answer something, while the robot goes on with all else; empty where it answers itself. At
 * `confirma` it has told her what the shop has written, and is not sure that she asked for it. At `cuidado` somebody may be
 * harmed, and either the shop has written of it or nobody has said that he would be.
 */
export type ParaGente =
  '' | 'queixa' | 'risco' | 'cuidado' | 'fiado' | 'combina' | 'foto' | 'pergunta' | 'confirma';

/** Who asks with one of these in mind gets no answer from a list, however the rest of it was read. */
export const FAZ_MAL = /\b(?:alergi|anafila|celiac|intoleran)/;

/** Nobody buys on before these are settled. */
const NAO_ESPERAM: readonly ParaGente[] = ['queixa', 'risco', 'fiado'];

/**
 * Whoever cannot go on without the shop has it called at once. Most who ask what a thing is like order in their next
 * words, and a bell for nothing is soon heard by nobody: for them it rings when they fall silent.
 */
export const comoChama = (
  paraGente: Exclude<ParaGente, ''>,
  { temPedido, falaDeProdutos }: { temPedido: boolean; falaDeProdutos: boolean },
): FicaComALoja => {
  if (paraGente === 'confirma') return 'para conferir';
  const segue = temPedido || paraGente === 'cuidado' || (paraGente === 'pergunta' && falaDeProdutos);
  return segue && !NAO_ESPERAM.includes(paraGente) ? 'para ver' : 'chamando';
};

export function precisaDeGente(vez: Vez, atos: readonly Ato[]): Porque | null {
  const { estado, opcoes, agora } = vez;
  const { pedido, ultimoPedido } = estado.conversa;
  const tem = (...quais: string[]) =>
    atos.some(({ ato, certeza }) => quais.includes(ato) && certeza >= CERTEZA);
  const daLoja = opcoes.filter(({ tipo }) => tipo === 'humano');
  const chama = ({ ato, normal }: Ato) => CHAMAM.includes(ato) && opcaoPelaPalavra(normal, daLoja) !== null;
  if (tem('pessoa') || atos.some(chama)) return 'chamou';
  // Over an open cart the order goes on beside it: "achei que era 40" may be no complaint at all.
  if (estaMontando(pedido)) return null;
  // "Chegou o frio e ele tá sem meia, me vê 3 pacotes": whoever counts out what she wants is served.
  const conta = atos.some(
    ({ ato, coisas }) =>
      ato === 'quer' &&
      coisas.some(({ termo, quantia, certeza }) => termo && quantia && certeza >= CONTA_CERTO),
  );
  // "Andei 10 km com o tênis": whoever may be happy is not told how sorry the shop is.
  if (tem('reclama') && !conta) return atos.some(lamentavel) ? 'reclamou' : 'pedido';
  if (tem('status')) return 'pedido';
  const naCozinha = recente(ultimoPedido?.em ?? 0, MINUTOS_DO_PEDIDO, agora);
  // "Esqueci, sem tomate!" orders nothing.
  const pede = atos.some(
    ({ ato, coisas }) =>
      ato === 'pergunta' || (ato === 'quer' && coisas.some(({ termo, quantia }) => termo || quantia)),
  );
  // "Preciso cancelar o bolo de amanhã", out of nowhere: of what nobody has spoken of here the shop has to know.
  const deAntes = !pede && !conversando(vez);
  if (tem('limpa')) return naCozinha || deAntes || atos.some(falaDoPedido) ? 'pedido' : null;
  if (pedido || pede) return null;
  // An order that is in the shop can only be changed there.
  const muda =
    tem(...MUDA_O_PEDIDO) || atos.some(({ coisas }) => coisas.some(({ jeitos }) => jeitos.length > 0));
  // "Moro na rua tal, deixa anotado" begins an order and changes none.
  const mudaODeAntes = deAntes && tem('tira', 'corrige', 'nota') && !tem('endereco', 'entrega', 'retirada');
  return (naCozinha && muda) || mudaODeAntes ? 'pedido' : null;
}

const lamentavel = ({ ato, certeza }: Ato): boolean => ato === 'reclama' && certeza >= CERTEZA_DE_LAMENTAR;

const DE_GENTE = ['reclama', 'pessoa', 'risco', 'fiado', 'status', 'limpa'];

/** Less than sure that she complains is still more than knowing nothing else of a message. */
export function talvezDeGente(vez: Vez, atos: readonly Ato[]): Porque | null {
  const bastante = conversando(vez) ? 0.4 : 0.2;
  // "Menino", "mano": of a word or two that are in no example nobody can say what they may be.
  const diz = atos.reduce((soma, { normal }) => soma + normal.split(' ').length, 0) > 2;
  const talvez = (qual: string) =>
    atos.some(({ ato, talvez }) => ato === qual || (diz && (talvez?.(qual) ?? 0) >= bastante));
  const [porque] = DE_GENTE.filter(talvez);
  if (!porque || (porque === 'limpa' && conversando(vez))) return null;
  return porque === 'reclama' ? 'reclamou' : 'chamou';
}

const falaDoPedido = ({ ato, normal }: Ato): boolean =>
  ato === 'limpa' && /\b(?:pedidos?|encomenda|compra)\b/.test(normal);

/** "Oi", "tem alguém aí?", at the very beginning: whoever writes on in the same breath wanted no more than to be heard. */
export const soQuerSerOuvida = (vez: Vez, atos: readonly Ato[]): boolean =>
  !conversando(vez) && atos.every(({ ato, normal }) => ato === 'cumprimenta' || TEM_ALGUEM.test(normal));
const TEM_ALGUEM = /^(?:tem )?(?:alguem|gente)(?: (?:ai|on|online|atendendo|pra atender|para atender))?$/;

/** `escrito`: what the shop has written of what she asks besides. */
export function chamarGente(vez: Vez, porque: Porque, escrito = ''): Decisao {
  const opcao: MenuOption = vez.opcoes.find(({ tipo }) => tipo === 'humano') ?? {
    id: 0,
    titulo: '',
    tipo: 'humano',
    palavras: [],
    texto: TEXTO_PADRAO_HUMANO,
  };
  const texto = porque === 'reclamou' && !escrito ? SINTO_MUITO : opcao.texto;
  return dizer(vez, {
    acao: 'opcao',
    opcao: { ...opcao, texto: [escrito, texto].filter(Boolean).join('\n\n') },
  });
}

/** The shop is called for what may be its people's business. Nobody has asked the robot to be silent for them. */
export function chamarPorViaDasDuvidas(vez: Vez, porque: Porque): Decisao {
  const daLoja = vez.opcoes.find(({ tipo }) => tipo === 'humano')?.texto ?? TEXTO_PADRAO_HUMANO;
  const texto = porque === 'reclamou' ? SINTO_MUITO : daLoja;
  const plano = { acao: 'produto', texto, achou: true, ficaComALoja: 'chamando' } as const;
  return dizer(vez, plano, { deixouComALojaEm: vez.agora });
}

/** Whoever is not understood twice is not helped by a third try. */
export const JA_CHAMEI = 'Já deixei a nossa conversa na tela da loja — alguém te responde em instantes. 🙂';

export const SINTO_MUITO =
  'Sinto muito por isso 😕 Já deixei a sua mensagem na tela da loja — alguém te responde em instantes.';
