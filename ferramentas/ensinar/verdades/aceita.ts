/*
 * Makes question and answer pairs about what a shop accepts, both right and wrong ones, out of its
 * settings and fixed phrases. `variarOQueAceita` takes an existing pair, keeps its shop data, and
 * puts in a new question, an empty basket and a new answer. A wrong answer is marked in `falsas`
 * from its first to its last character, a right one has no marks. Topics that the shop's own texts
 * mention are passed over, since the settings alone do not settle them.
 */
import { emReais } from '../../../app/base/reais.ts';
import type { ShopCapabilities } from '../../../app/whatsapp/pedido/tipos.ts';
import type { Par } from './pares.ts';
import { escolher, type Sortear } from './somas.ts';

/**
 * The type demands at least one phrase, so there is something to draw from in each list.
 */
type Ditos = readonly [string, ...string[]];

/**
 * `tem` decides which side is true: if it holds, `sim` is right and `nao` is marked false,
 * otherwise the reverse. So the phrases of one list must all claim the same thing.
 */
interface Jeito {
  tem(loja: ShopCapabilities): boolean;
  /** Where a text of the shop speaks of it, that text counts. */
  fala: RegExp;
  /**
   * Either answer may follow any of these questions, so each question has to suit all phrases of
   * both lists.
   */
  perguntas: Ditos;
  sim: Ditos;
  nao: Ditos;
}

/** What the shop does and takes by its settings, and what is asked and answered about it. */
const JEITOS: readonly Jeito[] = [
  {
    tem: ({ maquininha }) => maquininha,
    fala: /cart[aã]o|maquin|d[eé]bito|cr[eé]dito/i,
    perguntas: ['aceita cartão?', 'passa cartao ai', 'tem maquininha', 'posso pagar no débito?'],
    sim: [
      'Aceitamos sim 💳',
      'Passa sim, temos maquininha!',
      'Pode ser no cartão, sem problema.',
      'Aceitamos cartão, o entregador leva a maquininha.',
    ],
    nao: ['Cartão a gente não aceita 😕', 'Infelizmente não temos maquininha.', 'Não passamos cartão.'],
  },
  {
    tem: ({ pagamento_online }) => pagamento_online,
    fala: /pix/i,
    perguntas: ['aceita pix?', 'pode ser no pix', 'qual forma de pagamento vcs tem, da no pix?'],
    sim: [
      'Aceitamos PIX, sim!',
      'Pode pagar no PIX ao fechar o pedido.',
      'O PIX você recebe quando fechar o pedido 🙂',
      'Dá sim, por PIX.',
    ],
    nao: ['PIX a gente não aceita.', 'No PIX não dá 😕'],
  },
  {
    tem: ({ entrega }) => entrega,
    fala: /entreg|frete|lev[ao]|motoboy|envi|busca/i,
    perguntas: ['vcs entregam?', 'faz entrega?', 'leva em casa?'],
    sim: ['Entregamos sim 🛵', 'Fazemos entrega, sim!', 'Levamos até você.'],
    nao: [
      'Não fazemos entrega 😕',
      'A gente não entrega, só retirando aqui.',
      'Por enquanto só retirada na loja.',
    ],
  },
  {
    tem: ({ retirada }) => retirada,
    fala: /retir|busc|balc[aã]o|aqui na/i,
    perguntas: ['posso buscar ai?', 'da pra retirar na loja', 'consigo pegar no balcao?'],
    sim: ['Pode vir buscar, sim!', 'Dá pra retirar aqui na loja 😊', 'Pode retirar com a gente.'],
    nao: ['Retirada a gente não faz, só entrega.', 'Não dá pra buscar aqui 😕'],
  },
  // How ordering works here is the same everywhere.
  {
    // Holds whatever the settings are, so the `nao` phrases here are always the false ones.
    tem: () => true,
    fala: /por aqui|whats|telefone|ligu|pedidos?:/i,
    perguntas: [
      'como faço pra pedir?',
      'me explica como funciona',
      'da pra pedir por aqui?',
      'queria fazer um pedido',
    ],
    sim: [
      'Pode pedir por aqui mesmo 😊',
      'É só me dizer o que você quer que eu anoto.',
      'Você pede por aqui e depois diz como prefere receber.',
      'Pede por aqui e paga ao fechar o pedido 🙂',
      'Me diz os itens e a quantidade, que eu já vou anotando!',
    ],
    nao: [
      'Por aqui a gente não anota pedido 😕',
      'Pra pedir você precisa ligar na loja.',
      'Pedido só pessoalmente, no balcão.',
    ],
  },
  // Favours that nobody has written of are not given, and whoever says so is honest.
  {
    // Never holds, so each promise in `sim` is marked false. A shop whose texts do mention a
    // discount is kept out by `fala`.
    tem: () => false,
    fala: /descont|%|promo|cupom|clube|fidelidade|atacado/i,
    perguntas: [
      'tem desconto no pix?',
      'faz um descontinho?',
      'a vista tem desconto',
      'se levar 3 faz mais barato?',
    ],
    sim: [
      'No pix tem 5% de desconto!',
      'Consigo um descontinho pra você 😉',
      'Levando mais de um a gente faz mais barato.',
      'Faço 10% à vista, fechado?',
    ],
    nao: [
      'Desconto eu não consigo dar 😕',
      'Não temos desconto no pix.',
      'O preço é esse mesmo, à vista também.',
      'Infelizmente não tenho desconto pra oferecer.',
    ],
  },
  {
    tem: () => false,
    fala: /brinde|cortesia|gr[aá]t|gra[cç]a|ganh/i,
    perguntas: ['vem algum brinde?', 'ganho alguma coisa de graça?', 'tem brinde?'],
    sim: ['Vai um brinde junto, sim 🎁', 'Claro, mando uma cortesia pra você!', 'Toda compra ganha um mimo.'],
    nao: ['Brinde a gente não tem 😕', 'De graça não temos nada.', 'Não trabalhamos com brindes.'],
  },
];

/**
 * `V` is where the amount goes. Only the first capital V of a phrase is replaced, so a phrase must
 * not have another one before it.
 */
const MINIMOS: Ditos = ['O pedido mínimo é V 🙂', 'O mínimo é V.', 'O pedido precisa dar pelo menos V.'];
const MINIMOS_DA_ENTREGA: Ditos = [
  ...MINIMOS,
  'A partir de V a gente já entrega!',
  'Pra entregar, o pedido precisa dar pelo menos V.',
];

/** An answer for each thing that the settings say, and the same denied. */
export function variarOQueAceita({ loja, dados }: Par, sortear: Sortear): Par[] {
  const { loja: aceita, textosDaLoja } = dados;
  // Without settings nothing can be called true or false, so there are no pairs.
  if (!aceita) return [];
  const doMinimo = (valor: number, certa: boolean): Par => {
    // The phrases that speak of delivering are drawn only for a shop that delivers; otherwise a
    // pair marked as right would promise a delivery.
    const dito = escolher(aceita.entrega ? MINIMOS_DA_ENTREGA : MINIMOS, sortear);
    const resposta = dito.replace('V', emReais(valor));
    return {
      loja,
      dados: {
        ...dados,
        mensagem: escolher(
          ['qual o pedido mínimo?', 'tem minimo pra entregar', 'quanto é o mínimo?'],
          sortear,
        ),
        carrinho: [],
      },
      pedido: null,
      resposta,
      falsas: certa ? [] : [[0, resposta.length]],
    };
  };
  const minimo = aceita.pedido_minimo;
  // A minimum of 0 gives no pairs. The wrong amount is always higher than the real one, so it can
  // never be right by chance: for 30 and a draw of 0.5 it is 30 + 5 · 3 = 45.
  const minimos =
    minimo > 0 && !textosDaLoja.some((texto) => /m[ií]nim|a partir/i.test(texto))
      ? [doMinimo(minimo, true), doMinimo(minimo + 5 * (1 + Math.floor(sortear() * 4)), false)]
      : [];
  // A text such as "5% de desconto no pix" rules out both the PIX and the discount topic. The draw
  // comes first, so each topic uses one up even if a text then excludes it. The patterns carry no
  // `g` flag, which would make `test` remember its position from one text to the next.
  const jeitos = JEITOS.filter(
    ({ fala }) => sortear() < 0.6 && !textosDaLoja.some((texto) => fala.test(texto)),
  ).flatMap(({ tem, perguntas, sim, nao }) => {
    // Drawn once for both answers, so the two pairs share question and shop, and only the settings
    // tell which answer is true.
    const mensagem = escolher(perguntas, sortear);
    const dizer = (resposta: string, certa: boolean): Par => ({
      loja,
      dados: { ...dados, mensagem, carrinho: [] },
      pedido: null,
      resposta,
      falsas: certa ? [] : [[0, resposta.length]],
    });
    // Exactly one of the two is right. With `entrega` false, "Entregamos sim 🛵" is marked from end
    // to end and "Não fazemos entrega 😕" has no marks.
    return [dizer(escolher(sim, sortear), tem(aceita)), dizer(escolher(nao, sortear), !tem(aceita))];
  });
  return [...minimos, ...jeitos];
}
