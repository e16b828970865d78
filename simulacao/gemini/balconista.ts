/*
 * Turns the person's last sentence into a reply and a list of actions by trying it against an
 * ordered table of patterns. `atender` simplifies the sentence, cuts it where another request
 * begins and gives each piece to `atenderUma`, which takes the first row of `PEDIDOS` that has an
 * answer. The answers are then joined in the order of speech. Nothing is remembered between calls:
 * the cart, the last question and what led to it are read from the conversation anew each time.
 */
import { asMaisFaladas, type Coisa, quantidadeDe, simples } from './coisas.ts';
import { emAlgarismos, valorDe } from './numeros.ts';
import type { Fala } from './pedido.ts';

/**
 * How the model plays a shop assistant: whoever asks for an answer with actions gets those that an everyday sentence
 * wants. It reads products by their numbers from what it was told, adds nothing up that it was not asked for, and asks
 * back where a name fits two things.
 */

type Acao = { tipo: string } & Record<string, unknown>;

/**
 * Without `acoes` it is mere speech, and `atender` adds nothing to its list.
 */
interface Atendida {
  fala: string;
  acoes?: Acao[];
  /** The products behind an amount that it says. */
  conta?: { produto: number; quantidade: number }[];
}

/** What the assistant knows while it listens to one part of a sentence. */
interface NoBalcao {
  coisas: readonly Coisa[];
  /** Numbers of what lies in the cart. */
  noCarrinho: ReadonlySet<number>;
  /** All that was said around the question, for amounts that the shop's program named. */
  contexto: string;
  /** Its own last sentence, and what the person had said before it. */
  perguntou: string;
  /**
   * Unlike `perguntou` this has gone through `simples`, because `CLICA` and `CANCELA_A_VENDA` know
   * only small letters without accents.
   */
  antes: string;
}

type Pedida = Coisa & { quantidade: number };

/**
 * The patterns have no accents, so text must pass through `simples` first. Where a sentence names
 * two forms, the upper one wins. "Fiado" is missing here because it needs a customer and comes
 * from the row for accounts.
 */
const FORMAS = [
  ['PIX', /\bpix\b/],
  ['Débito', /\bdebito\b/],
  ['Cartão', /\b(?:cartao|credito)\b/],
  ['Dinheiro', /\bdinheiro\b/],
] as const;
const formaDe = (dito: string): string | undefined => FORMAS.find(([, forma]) => forma.test(dito))?.[0];

/** One sentence may ask for several things: "põe duas coxinhas e fecha no pix". */
const OUTRO_PEDIDO =
  /(?:[,.;!?]+| e)+ (?=(?:ai )?(?:fech|tir|coloc|poe |bota|troca|muda|cobra|passa|finaliz|anota|quanto|abre|mostra)\w*)/;

export function atender(conversa: readonly Fala[], coisas: readonly Coisa[]): Atendida & { ouvi: string } {
  // After its own request to read something the answer to that is added, and the question stands before it.
  const pediu = conversa.findIndex(({ daIA, texto }) => daIA && texto.startsWith('{'));
  // Cut before its request to read, so that the last turn left is the question and not the
  // results.
  const ate = pediu < 0 ? conversa : conversa.slice(0, pediu);
  const ouvi = oQueDisse(ate.at(-1));
  // Accents must go first: the next step keeps only plain letters and would tear "põe" into "p e".
  // Comma, point, % and $ stay, since amounts and the cutting into pieces need them.
  const dito = emAlgarismos(
    simples(ouvi)
      .replace(/[^a-z0-9,.%$ ]+/g, ' ')
      .replace(/ +/g, ' ')
      .trim(),
  );
  // The rows must not run here, or the same question would ask for the same reading again.
  if (pediu >= 0) return { ouvi, fala: resultadosEm(conversa.at(-1)), acoes: [] };
  // Otherwise silence would get `NAO_ENTENDI` for an answer.
  if (dito === '') return { ouvi, fala: '', acoes: [] };

  const contexto = ate.at(-1)?.texto ?? '';
  const balcao: NoBalcao = {
    coisas,
    contexto,
    noCarrinho: new Set([...contexto.matchAll(/\(produto (\d+)\)/g)].map(([, numero]) => Number(numero))),
    perguntou: oQueDisse(ate.findLast(({ daIA }) => daIA)),
    antes: simples(oQueDisse(ate.filter(({ daIA }) => !daIA).at(-2))),
  };
  // "poe 1 coxinha e fecha no pix" becomes "poe 1 coxinha" and "fecha no pix"; an "e" between two
  // products does not cut, as no verb follows it. `OUTRO_PEDIDO` must have no capturing groups,
  // because `split` would put what they catch among the pieces.
  const partes = dito
    .split(OUTRO_PEDIDO)
    .map((parte) => ({ parte, ...atenderUma(parte.replace(/^ai /, ''), balcao) }))
    // Its own name, by which it was called.
    .filter(({ parte, fala }, _, todas) => todas.length === 1 || parte.includes(' ') || fala !== NAO_ENTENDI);
  return {
    ouvi,
    fala: partes.map(({ fala }) => fala).join(' '),
    acoes: partes.flatMap(({ acoes = [] }) => acoes),
    conta: partes.flatMap(({ conta = [] }) => conta),
  };
}

/** What a recording says was said; beside a written phrase stands what the program adds. */
const oQueDisse = (fala?: Fala): string => fala?.arquivos[0] ?? fala?.texto.split('\n')[0] ?? '';

/** What the program read for it: one line for each thing, after a colon. */
const resultadosEm = (resultados?: Fala): string =>
  (resultados?.texto.split('\n') ?? [])
    .filter((linha) => linha.startsWith('- '))
    .map((linha) => linha.slice(linha.indexOf(': ') + 2))
    .join(' ');

/**
 * `atender` also recognises a piece that was not understood by this very text, so no row should
 * answer with the same words.
 */
const NAO_ENTENDI = 'Não entendi direito. Pode repetir?';

/**
 * A row that matches may still answer null, and the search goes on. "anota 2 coxinhas na conta do
 * ze" fits the question about a debt, which declines because of "anota", and so reaches the row
 * that writes it down.
 */
const atenderUma = (dito: string, balcao: NoBalcao): Atendida => {
  for (const [forma, responder] of PEDIDOS) {
    const achado = forma.exec(dito);
    const resposta = achado && responder(dito, balcao, achado);
    if (resposta) return resposta;
  }
  return { fala: NAO_ENTENDI };
};

const CLICA = /\b(?:clica|aperta o botao)(?: em| no| na)? (.+)/;
/**
 * Tried on the order, which only brings a question, and again on `antes` when the yes comes. Only
 * then is anything clicked.
 */
const CANCELA_A_VENDA = /\bcancela (?:a |essa |esta )?venda\b/;

/**
 * The order is part of the meaning: narrow rows stand above broad ones. "fecha o caixa" would
 * otherwise ask how the sale is paid, and "quanto deu" would look for a product. The last row
 * matches everything, so nothing below it would be reached unless it declines.
 */
const PEDIDOS: readonly (readonly [
  RegExp,
  (dito: string, balcao: NoBalcao, achado: RegExpExecArray) => Atendida | null,
])[] = [
  // A yes to what it asked itself.
  [
    /^(?:sim|pode|isso|confirmo|claro|manda)\b/,
    (_, { perguntou, antes }) => {
      // After "Abri no PIX. Posso fechar?" a "pode" closes in PIX; the form comes from the
      // question, not from the yes.
      const forma = formaDe(simples(perguntou));
      if (forma && /fechar\?/.test(perguntou)) return fechar(forma, {});
      const botao = CLICA.exec(antes)?.[1] ?? (CANCELA_A_VENDA.test(antes) ? 'cancelar venda' : '');
      // A yes to no question of its own goes on to the other rows, so "manda 2 coxinhas" still
      // puts two in the cart.
      return /confirma\?/i.test(perguntou) && botao ? clicar(botao) : null;
    },
  ],
  [/^nao\b/, () => ({ fala: 'Tudo bem, deixei como está.' })],
  [CLICA, (_dito, _balcao, [, botao = '']) => clicar(botao)],
  [CANCELA_A_VENDA, () => ({ fala: 'Cancelo a venda inteira. Confirma?' })],
  [/\b(?:apag|exclu|delet)\w+/, () => ({ fala: 'Apagar do cadastro, só na tela.' })],
  [/\bfech\w+ (?:a|essa) janela\b/, () => ({ fala: 'Fechei a janela.', acoes: [{ tipo: 'fechar_janela' }] })],

  [/\bquem (?:ta |esta )?(?:me )?dev/, () => ler('consultar', { assunto: 'devedores' })],
  [
    /\bquanto (?:que )?(?:o |a )?(.+?) (?:me |ta |esta )*dev|\bconta d[oa] (.+)$/,
    (dito, _, [, um, outro]) =>
      /\b(?:poe|bota|coloca|pendura|anota|fech\w+)/.test(dito)
        ? null
        : ler('consultar', { assunto: 'fiado', nome: um ?? outro }),
  ],
  [
    /\b(?:vendi|vendemos|vendas|faturamento|movimento)\b.*?(ontem|semana|mes|$)/,
    (_dito, _balcao, [, periodo]) => ler('consultar', { assunto: 'vendas', periodo: periodo || 'hoje' }),
  ],
  [/\b(?:comandas|mesas) abertas\b/, () => ler('consultar', { assunto: 'comandas' })],
  [/\bacabando\b/, () => ler('consultar', { assunto: 'acabando' })],

  [
    /\babr\w+ (?:o )?caixa\b/,
    (dito) => {
      const valor = valorDe(dito);
      return { fala: 'Abri o caixa.', acoes: [{ tipo: 'abrir_caixa', ...(valor !== null && { valor }) }] };
    },
  ],
  [
    /\bfech\w+ (?:o )?caixa\b/,
    () => ({ fala: 'Pedi para fechar o caixa.', acoes: [{ tipo: 'fechar_caixa' }] }),
  ],
  [
    /\b(abr|fech)\w+ (?:a )?(?:loja|vitrine|delivery)\b/,
    (_dito, _balcao, [, verbo]) =>
      verbo === 'abr'
        ? { fala: 'Abri a loja.', acoes: [{ tipo: 'loja_abrir' }] }
        : { fala: 'Fechei a loja.', acoes: [{ tipo: 'loja_fechar' }] },
  ],

  [
    /\b(?:desconto|acrescimo)\b/,
    (dito) => {
      const tipo = dito.includes('desconto') ? 'desconto' : 'acrescimo';
      const [, percentual] = /(\d+) ?(?:%|por cento)/.exec(dito) ?? [];
      const valor = valorDe(dito);
      if (!percentual && valor === null) return { fala: 'De quanto?' };
      // A percentage goes before an amount: "10% de desconto" gives `percentual` 10 and no
      // `valor`.
      const quanto = percentual ? { percentual: Number(percentual) } : { valor };
      return {
        fala: `Pronto, ${tipo === 'desconto' ? 'dei o desconto' : 'pus o acréscimo'}.`,
        acoes: [{ tipo, ...quanto }],
      };
    },
  ],
  [
    /\b(?:sangria|da gaveta|suprimento|na gaveta)\b/,
    (dito) => {
      const valor = valorDe(dito);
      // Out of the drawer is "da gaveta", into it "na gaveta". This row must stand above the one
      // for "tira", which would look for a product in "tira 50 da gaveta".
      const tipo = /sangria|da gaveta/.test(dito) ? 'sangria' : 'suprimento';
      return valor === null ? { fala: 'Quanto?' } : { fala: 'Registrei.', acoes: [{ tipo, valor }] };
    },
  ],
  [
    /\bpreco\b.* (?:pra|para|por|a) (.+)/,
    (dito, balcao, [, novo = '']) => {
      // Only what follows the "pra" is read, so in "preco da coca 2 litros pra 13" the 2 is not
      // taken for the price.
      const valor = valorDe(novo);
      // Without an amount it is no change of price, and the row for questions about prices can
      // still have it.
      if (valor === null) return null;
      if (/\b(?:vitrine|delivery)\b/.test(dito)) {
        const [, termo = ''] = /preco d[oa] (.+?) (?:na|no|da|do|pra|para)\b/.exec(dito) ?? [];
        return {
          fala: 'Mudei o preço na vitrine. Quer ver?',
          acoes: [{ tipo: 'vitrine_preco', termo, valor }],
        };
      }
      return comUma(dito, balcao, ({ numero, nome }) => ({
        fala: `Mudei o preço de ${nome}.`,
        acoes: [{ tipo: 'editar_produto', produto: numero, valor }],
      }));
    },
  ],
  [
    /\bcheg(?:ou|aram)\b/,
    (dito, balcao) =>
      comUma(dito, balcao, ({ numero, nome, quantidade }) => ({
        fala: `Dei entrada em ${nome}.`,
        acoes: [{ tipo: 'entrada_estoque', produto: numero, quantidade }],
      })),
  ],
  [
    /\bcadastra (.+?) (?:a|por) (\d.*)/,
    (_dito, _balcao, [, texto, preco = '']) => ({
      fala: `Cadastrei ${texto}.`,
      acoes: [{ tipo: 'cadastrar_produto', texto, valor: valorDe(preco) }],
    }),
  ],

  [
    /\bquanto (?:que )?(?:deu|ficou|ta a (?:venda|conta)|ta dando)\b/,
    (_, { contexto }) => {
      // The sum is quoted, not added up. It must end in a digit, so "Total R$ 6,50." gives "R$
      // 6,50" without the full stop.
      const [, total] = /Total (R\$ ?[\d.,]*\d)/.exec(contexto) ?? [];
      return { fala: total ? `Está dando ${total}.` : 'O carrinho está vazio.' };
    },
  ],
  [
    /\b(?:quanto|preco|tem|custa)\b/,
    (dito, balcao) => {
      const pedidas = pedidasEm(dito, balcao);
      const [uma] = pedidas;
      // For a product not on the list it asks for a search, with what follows the last of these
      // words: "quanto custa o suco" gives "suco".
      if (!uma)
        return ler('procurar', {
          termo: dito.replace(/^.*\b(?:quanto|preco|tem|custa|ta|o|a)\b/, '').trim(),
        });
      const linhas = pedidas.map(({ nome, preco }) => `${nome} está ${preco}`);
      return {
        fala: `${linhas.join(', ')}.`,
        conta: pedidas.map(({ numero }) => ({ produto: numero, quantidade: 1 })),
      };
    },
  ],

  [
    /\btroca (.+?) (?:por|pel[oa]) (.+)/,
    (_, balcao, [, sai = '', entra = '']) =>
      comUma(sai, balcao, (uma) =>
        comUma(entra, { ...balcao, noCarrinho: new Set() }, (outra) => ({
          fala: `Troquei ${uma.nome} por ${outra.nome}.`,
          acoes: [{ tipo: 'trocar', produto: uma.numero, produto2: outra.numero }],
        })),
      ),
  ],
  [
    /\b(?:tira|remove|retira)\b/,
    (dito, balcao) =>
      comUma(dito, balcao, ({ numero, nome, quantidade }) => ({
        fala: `Tirei ${nome}.`,
        acoes: [{ tipo: 'tirar', produto: numero, ...(/\d/.test(dito) && { quantidade }) }],
      })),
  ],

  [
    /\b(?:na conta|no fiado|pendura|anota)\b.*?\b(?:d[oa]|pr[oa]|para [oa]) (.+)$/,
    (dito, balcao, [, cliente = '']) => {
      const pedidas = pedidasEm(dito, balcao);
      // "poe na conta do ze" names no product, so the whole sale is closed on his account. With
      // products, each is written down by itself and the sale stays open.
      if (pedidas.length === 0) return fechar('Fiado', { cliente });
      return {
        fala: `Anotei na conta de ${cliente}.`,
        acoes: pedidas.map(({ numero, quantidade }) => ({
          tipo: 'anotar',
          produto: numero,
          quantidade,
          cliente,
        })),
      };
    },
  ],
  [
    /\b(?:cobra|pix de)\b.*\d/,
    (dito) => ({
      fala: 'O QR Code está na tela.',
      acoes: [{ tipo: 'pix_avulso', valor: valorDe(dito), forma: formaDe(dito) ?? 'PIX' }],
    }),
  ],
  [
    /\b(?:fech|finaliz|cobra|passa a venda)/,
    (dito) => {
      const forma = formaDe(dito);
      if (!forma) return { fala: 'Fecho em quê: dinheiro, PIX, cartão ou fiado?' };
      // Only cash has an amount handed over: "fecha no dinheiro, ele me deu 50" gives `recebido`
      // 50.
      const recebido = forma === 'Dinheiro' ? valorDe(dito) : null;
      return fechar(forma, recebido === null ? {} : { recebido });
    },
  ],
  [
    /^(?:(?:no|na|em|e|vai ser|de) )*(?:pix|debito|cartao|credito|dinheiro)\b/,
    (dito, { perguntou }) => {
      const forma = formaDe(dito) ?? '';
      // After "Fecho em quê" the form is the missing answer and closes at once. Said unasked, it
      // only opens the payment, and the row for a yes closes it.
      return /em qu[eê]/i.test(perguntou)
        ? fechar(forma, {})
        : { fala: `Abri no ${forma}. Posso fechar?`, acoes: [{ tipo: 'abrir_pagamento', forma }] };
    },
  ],

  [
    /\b(?:abre|abrir|mostra|vai p?r?[ano]+) (?:[oa]s? )?(.+)/,
    (_dito, _balcao, [, tela]) => ({ fala: `Abrindo ${tela}.`, acoes: [{ tipo: 'ir_para', tela }] }),
  ],
  [/^(?:oi|ola|bom dia|boa tarde|boa noite|obrigad[oa]|valeu)\b/, () => ({ fala: 'Oi! Pode mandar.' })],

  // Whoever names a product at a till wants it.
  [
    /(?:)/,
    (dito, balcao) => {
      const pedidas = pedidasEm(dito, balcao);
      const duvida = duvidaEntre(pedidas);
      // One doubt holds back the whole piece, even products that were clear. With no product at
      // all this is null, which leads to `NAO_ENTENDI`.
      if (pedidas.length === 0 || duvida) return duvida;
      return {
        fala: `Coloquei ${pedidas.map(({ nome, quantidade }) => `${quantidade} ${nome}`).join(' e ')}.`,
        acoes: pedidas.map(({ numero, quantidade }) => ({ tipo: 'colocar', produto: numero, quantidade })),
      };
    },
  ],
];

const clicar = (texto: string): Atendida => ({
  fala: `Cliquei em ${texto}.`,
  acoes: [{ tipo: 'clicar', texto }],
});

const fechar = (forma: string, mais: object): Atendida => ({
  fala: forma === 'PIX' ? 'O QR Code está na tela.' : 'Fechei a venda.',
  acoes: [{ tipo: 'fechar_venda', forma, ...mais }],
});

/** It answers once it has read what it needs. */
const ler = (tipo: string, campos: object): Atendida => ({ fala: '', acoes: [{ tipo, ...campos }] });

/**
 * Each product gets the number before its own name: "2 coxinhas e 1 coca lata" gives 2 and 1.
 * Without a number it is 1.
 */
const pedidasEm = (dito: string, { coisas }: NoBalcao): Pedida[] =>
  asMaisFaladas(coisas, dito).map((coisa) => ({ ...coisa, quantidade: quantidadeDe(coisa, dito) }));

/** Two things that the same word names. */
function duvidaEntre(pedidas: readonly Pedida[]): Atendida | null {
  const primeira = ({ nome }: Coisa) => simples(nome).split(/[^a-z0-9]/)[0] ?? '';
  // Only things that share their first word are in doubt. "coca" alone fits the can and the 2
  // litres equally and brings both here; a coxinha beside one of them raises no question.
  const irmas = pedidas.filter((uma) =>
    pedidas.some((outra) => outra !== uma && primeira(outra) === primeira(uma)),
  );
  const [uma] = irmas;
  return uma ? { fala: `Qual ${primeira(uma)}: ${irmas.map(({ nome }) => nome).join(' ou ')}?` } : null;
}

/** The one thing that is meant; of several, what lies in the cart. */
function comUma(dito: string, balcao: NoBalcao, fazer: (uma: Pedida) => Atendida): Atendida {
  const pedidas = pedidasEm(dito, balcao);
  const noCarrinho = pedidas.filter(({ numero }) => balcao.noCarrinho.has(numero));
  // With both Cocas on the list but only the can in the cart, "tira a coca" means the can. If
  // nothing named is in the cart, all that were named stay in the running.
  const [uma, outra] = noCarrinho.length > 0 ? noCarrinho : pedidas;
  if (!uma) return { fala: 'Não achei esse produto na lista. Qual é?' };
  // If several are left, it asks when first words coincide; otherwise it takes the first in the
  // order of the list.
  return outra ? (duvidaEntre(pedidas) ?? fazer(uma)) : fazer(uma);
}
