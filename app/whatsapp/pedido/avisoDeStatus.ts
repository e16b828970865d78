import { emReais, valorDe } from '../../base/reais.ts';
import { type Registro, textoDe } from '../../base/valores.ts';
import { simplificar } from '../../lingua/frases.ts';
import type { Ato } from '../../lingua/leitura.ts';
import { numeroDoPedido } from './pedidoFeito.ts';

/** An order as the panel or the maker's server hands it over. Any field may be missing. */
export type OrderForNotice = Registro;

type NoticeMoment =
  | 'recebido'
  | 'accepted'
  | 'pronto'
  | 'in_transit'
  | 'chegou'
  | 'delivered'
  | 'ausente'
  | 'cancelado'
  | 'entrega_desfeita';

interface NoticeVerdict {
  pode: boolean;
  /** Empty when it may go. */
  motivo: string;
}

type Jeito = 'retirada' | 'envio' | 'entrega';

/** What the customer learns from each kind of order; null where that kind has nothing to say. */
type TextoDoMomento = (pedido: OrderForNotice, numero: string, jeito: Jeito) => string | null;

interface Momento {
  /** 3: the customer waits at the door or must act. 2: progress. 1: courtesy. */
  peso: 1 | 2 | 3;
  /** The shop's name for a step that it may hide from its customers. */
  etapa?: string;
  texto: TextoDoMomento;
}

/** For the whole shop: ten orders an hour, each with its six notices. */
const AVISOS_POR_HORA = 60;
const UMA_HORA = 60 * 60 * 1000;

const MOMENTOS: Record<NoticeMoment, Momento> = {
  recebido: {
    peso: 1,
    texto: ({ total_price }, n) =>
      `Recebi seu pedido *${n}* 🧾${valorDe(total_price) > 0 ? ` Total: ${emReais(total_price)}.` : ''}\nAssim que a loja confirmar, eu te aviso por aqui.`,
  },
  accepted: {
    peso: 2,
    etapa: 'preparando',
    texto: ({ previsao }, n) =>
      `Seu pedido *${n}* foi *aceito* pela loja ✅${comTexto(previsao, (quando) => `\nDeve ficar pronto em ${quando}.`)}`,
  },
  pronto: {
    peso: 2,
    etapa: 'pronto_para_retirada',
    texto: (_, n, jeito) =>
      ({
        retirada: `Seu pedido *${n}* está *pronto* e esperando por você no balcão 🏪`,
        envio: `Seu pedido *${n}* está *pronto* 📦 Assim que a loja postar, eu te mando o código de rastreio.`,
        entrega: `Seu pedido *${n}* ficou *pronto* 👩‍🍳 Já já sai para entrega.`,
      })[jeito],
  },
  in_transit: {
    peso: 3,
    etapa: 'a_caminho_do_cliente',
    texto(pedido, n, jeito) {
      if (jeito === 'retirada') return null;
      if (jeito === 'envio') {
        const codigo = comTexto(pedido.codigo_de_rastreio, (c) => `\nCódigo de rastreio: *${c}*`);
        const link = comTexto(pedido.link_de_rastreio, (l) => `\nAcompanhe em ${l}`);
        return `Seu pedido *${n}* foi *postado* 📦${codigo || '\nA loja te passa o código de rastreio em seguida.'}${link}`;
      }
      const minutos = valorDe(pedido.minutos_para_chegar);
      return `Seu pedido *${n}* *saiu para entrega* 🛵 ${minutos > 0 ? `Chega em ${minutos} minuto(s).` : 'Chega já!'}`;
    },
  },
  chegou: {
    peso: 3,
    etapa: 'motorista_chegou',
    texto: (_, n, jeito) =>
      jeito === 'entrega' ? `*Chegou!* 🛵 Quem trouxe seu pedido *${n}* já está no seu endereço.` : null,
  },
  delivered: {
    peso: 1,
    texto: (_, n, jeito) =>
      ({
        retirada: `Pedido *${n}* retirado. Obrigado pela preferência! 🧡`,
        envio: `Pedido *${n}* *entregue* 🧡 Obrigado por comprar com a gente!`,
        entrega: `Pedido *${n}* *entregue* 🧡 Bom apetite, e obrigado!`,
      })[jeito],
  },
  ausente: {
    peso: 3,
    texto: (_, n) =>
      `Não conseguimos entregar seu pedido *${n}* 😕\nNinguém atendeu no endereço, e ele está voltando para a loja. Fale com a loja para resolver.`,
  },
  cancelado: {
    peso: 3,
    texto(pedido, n) {
      const motivo = comTexto(pedido.cancellation_reason, (m) => `\nMotivo: ${m}`);
      const volta = valorDe(pedido.refunded_amount);
      return `Seu pedido *${n}* foi *cancelado*.${motivo}${volta > 0 ? `\nA loja vai devolver ${emReais(volta)}.` : ''}`;
    },
  },
  entrega_desfeita: {
    peso: 3,
    texto: (_, n, jeito) =>
      jeito === 'retirada'
        ? `Pedido *${n}*: marcamos como retirado por engano. Ele continua aqui na loja esperando você.`
        : `Pedido *${n}*: marcamos como entregue por engano, desculpe! Ele ainda está a caminho.`,
  },
};

/** The text of a notice; null when this moment says nothing for this order, or the shop hides it. */
export function textoDoAviso(pedido: OrderForNotice, momento: string): string | null {
  if (!ehMomento(momento) || aLojaEscondeu(pedido, momento)) return null;
  return MOMENTOS[momento].texto(pedido, numeroDoPedido(pedido) || '—', jeitoDe(pedido));
}

interface Pergunta {
  pedidoId: string;
  momento: string;
  /** Keys of the notices that went out, made by `chaveDoAviso`. */
  jaAvisados: ReadonlySet<string>;
  /** When notices went out. */
  envios: readonly number[];
  agora: number;
  teto?: number;
}

/**
 * Whether a notice may go now. Notices have an hourly budget of their own, and its last places belong to those that
 * people wait for.
 */
export function podeAvisar({
  pedidoId,
  momento,
  jaAvisados,
  envios,
  agora,
  teto = AVISOS_POR_HORA,
}: Pergunta): NoticeVerdict {
  if (!pedidoId || !momento) return recusa('sem pedido ou sem momento');
  if (jaAvisados.has(chaveDoAviso(pedidoId, momento))) return recusa('este aviso já saiu');
  const recentes = envios.filter((quando) => quando > agora - UMA_HORA).length;
  const peso = ehMomento(momento) ? MOMENTOS[momento].peso : 2;
  if (peso < 3 && recentes >= teto - reservaDe(teto)) {
    return recusa('vaga reservada para os avisos que a pessoa espera');
  }
  return recentes >= teto ? recusa('teto de avisos por hora') : { pode: true, motivo: '' };
}

export const chaveDoAviso = (pedidoId: string, momento: string): string => `${pedidoId}:${momento}`;

/**
 * "Seu pedido 9 está pronto": other shops' robots write to this number too, and an answer would begin a conversation that
 * neither ends.
 */
const FALA_DE_LOJA = /\b(?:seus?|suas?) (?:compra|encomenda|entrega|pacote|pedido|produto)/;

/** Whoever also complains, cancels or orders does not only want to know how it stands. */
const PERGUNTA_SO = new Set(['status', 'demora', 'cumprimenta', 'agradece', 'nome', 'conversa']);

export function perguntouDoPedido(texto: string, atos: readonly Ato[]): boolean {
  return (
    !FALA_DE_LOJA.test(simplificar(texto)) &&
    atos.some(({ ato }) => ato === 'status' || ato === 'demora') &&
    atos.every(({ ato }) => PERGUNTA_SO.has(ato))
  );
}

const ESTADOS = new Map<string, string | Record<Jeito, string>>([
  ['pending', 'esperando a loja confirmar'],
  ['accepted', 'aceito, e a cozinha já está com ele'],
  ['preparing', 'sendo preparado agora'],
  [
    'ready',
    {
      retirada: 'pronto, esperando você no balcão 🏪',
      envio: 'pronto, esperando a postagem 📦',
      entrega: 'pronto, saindo para entrega',
    },
  ],
  [
    'in_transit',
    { retirada: 'pronto para retirada 🏪', envio: 'postado 📦 e a caminho', entrega: 'a caminho 🛵' },
  ],
  ['delivered', { retirada: 'retirado ✅', envio: 'entregue ✅', entrega: 'entregue ✅' }],
  ['cancelled', 'cancelado'],
]);

/** Answers "cadê meu pedido?" with how the order stands now. */
export function textoDoAcompanhamento(pedido: OrderForNotice | null | undefined): string {
  if (!pedido) {
    return 'Não achei nenhum pedido aberto no seu número 🤔 Se você acabou de pedir, me avisa que eu confiro.';
  }
  const jeito = jeitoDe(pedido);
  const estado = ESTADOS.get(textoDe(pedido.status)) ?? 'em andamento';
  const frase = typeof estado === 'string' ? estado : estado[jeito];
  const rastreio = jeito === 'envio' ? comTexto(pedido.codigo_de_rastreio, (c) => `\nRastreio: *${c}*`) : '';
  const total = valorDe(pedido.total_price) > 0 ? `\nTotal: ${emReais(pedido.total_price)}` : '';
  return `Seu pedido *${numeroDoPedido(pedido) || '—'}* está *${frase}*.${rastreio}${total}`;
}

function aLojaEscondeu(pedido: OrderForNotice, momento: NoticeMoment): boolean {
  const escondidas = pedido.etapas_ocultas_do_cliente;
  // Hiding the courier's way says nothing about a parcel at the post.
  const postado = momento === 'in_transit' && jeitoDe(pedido) === 'envio';
  const etapa = postado ? 'postado' : MOMENTOS[momento].etapa;
  return Array.isArray(escondidas) && escondidas.includes(etapa);
}

function jeitoDe({ delivery_type }: OrderForNotice): Jeito {
  if (delivery_type === 'pickup') return 'retirada';
  return delivery_type === 'envio' ? 'envio' : 'entrega';
}

/** A fifth of the hour, so that a small ceiling still lets a courtesy through. */
const reservaDe = (teto: number): number => Math.floor(teto / 5);

const recusa = (motivo: string): NoticeVerdict => ({ pode: false, motivo });

const ehMomento = (momento: string): momento is NoticeMoment => Object.hasOwn(MOMENTOS, momento);

/** Nothing for an empty value. */
function comTexto(valor: unknown, frase: (texto: string) => string): string {
  const texto = textoDe(valor).trim();
  return texto && frase(texto);
}
