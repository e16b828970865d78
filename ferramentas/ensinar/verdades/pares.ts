/*
 * Reads a plain text of shops, questions and marked answers into pairs of an answer and the ranges
 * in it that are untrue. Lines are taken from top to bottom, and what was said last stays in
 * force: a shop for its questions, a question for all answers beneath it. The data of a shop are
 * put together at its vende: line, so aceita: has to come before that, and questions after it.
 */
import type { BotCatalogItem } from '../../../app/produtos/tipos.ts';
import type { AiReading } from '../../../app/whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../../app/whatsapp/robo/ia/tipos.ts';

/** An answer whose untrue words somebody has marked. */
export interface Par {
  loja: string;
  dados: AiConversationInput;
  pedido: AiReading | null;
  resposta: string;
  /** From where to where in the answer. */
  falsas: readonly (readonly [number, number])[];
}

interface Loja {
  nome: string;
  aceita: string;
  textos: string[];
  catalogo: BotCatalogItem[];
}

/**
 * A dot goes only where three digits follow: "R$ 1.299,90" becomes 1299.9, while "12.50" stays
 * 12.5.
 */
const valorDe = (escrito: string): number =>
  Number(
    escrito
      .replace(/^R\$ ?/, '')
      .replace(/\.(?=\d{3})/g, '')
      .replace(',', '.'),
  );

/** `Armação Metal = 159 promoção; Armação Titânio = 420 acabou`. */
const lerCatalogo = (vende: string): BotCatalogItem[] =>
  vende
    .split(/ *; */)
    .filter(Boolean)
    .map((escrito, i) => {
      // Without an equals sign and a digit after it nothing matches, the name stays empty and the
      // line is reported. What follows the price is searched for offer and sold-out marks.
      const [, nome = '', preco = '', mais = ''] = /^(.+?) *= *([R$\d., ]*\d) *(.*)$/.exec(escrito) ?? [];
      if (!nome) throw new Error(`no price: ${escrito}`);
      return {
        id: `p${i}`,
        nome,
        preco: valorDe(preco),
        apelidos: '',
        categoria: '',
        em_promocao: /promo/.test(mais),
        esgotado: /acab|esgot/.test(mais),
        com_escolha: false,
      };
    });

/** `2 Coxinha, 1 Coca Lata`. */
const lerLinhas = (escritas: string, catalogo: readonly BotCatalogItem[]) =>
  escritas
    .split(/ *, (?=\d)/)
    .filter(Boolean)
    .map((escrita) => {
      // Found whatever the case, but given back as the catalogue spells it. An item the shop
      // doesn't sell is an error, so a misspelt example can't slip in.
      const [, quantas = '', nome = ''] = /^(\d+)x? +(.+?) *$/.exec(escrita) ?? [];
      const produto = catalogo.find((um) => um.nome.toLowerCase() === nome.toLowerCase());
      if (!produto) throw new Error(`not sold: ${escrita}`);
      return { nome: produto.nome, quantidade: Number(quantas) };
    });

/**
 * Whatever the accepted line doesn't mention is off, and without "mínimo" the least order is 0.
 */
const dadosDe = ({ nome, aceita, textos, catalogo }: Loja): AiConversationInput => ({
  nomeDaLoja: nome,
  linkDaVitrine: 'https://loja.example/stores/x',
  loja: {
    entrega: /entrega/.test(aceita),
    retirada: /retirada/.test(aceita),
    pagamento_online: /online|pix/i.test(aceita),
    maquininha: /cart[aã]o/.test(aceita),
    cardapio_publicado: true,
    taxa_do_cliente: 0,
    pedido_minimo: valorDe(/m[ií]nimo ([\d.,]+)/.exec(aceita)?.[1] ?? '0'),
  },
  catalogo,
  pedidosPelaConversa: true,
  textosDaLoja: textos,
  mensagem: '',
  anteriores: [],
  respostaDoRobo: '',
  midia: null,
  carrinho: [],
});

/** `«Em 7 dias úteis» está na sua mão`. */
function lerMarcada(marcada: string): Pick<Par, 'resposta' | 'falsas'> {
  // Cutting at the marks puts marked parts at odd places. The example gives "", "Em 7 dias úteis"
  // and the rest, hence the range 0 to 15, counted in the answer without marks. Closed marks leave
  // an odd number of parts, so an even one means that one is missing.
  const falsas: (readonly [number, number])[] = [];
  let resposta = '';
  for (const [i, pedaco] of marcada.split(/[«»]/).entries()) {
    if (i % 2 === 1) falsas.push([resposta.length, resposta.length + pedaco.length]);
    resposta += pedaco;
  }
  if (marcada.split(/[«»]/).length % 2 === 0) throw new Error('not closed');
  return { resposta, falsas };
}

/** Reads marked answers as `exemplos/verdades/LEIA.md` tells. */
export function lerPares(conteudo: string, arquivo: string): { pares: Par[]; erros: string[] } {
  const pares: Par[] = [];
  const erros: string[] = [];
  let loja: Loja = { nome: '', aceita: '', textos: [], catalogo: [] };
  let dados = dadosDe(loja);
  for (const [i, linha] of conteudo.split('\n').entries()) {
    // A faulty line is noted with its number, counted from 1, and the others are still read.
    try {
      const [, chave = '', resto = ''] = /^(# loja|aceita:|texto|vende:|\?) ?(.*)$/.exec(linha) ?? [];
      if (chave === '# loja') loja = { nome: resto, aceita: '', textos: [], catalogo: [] };
      else if (chave === 'aceita:') loja.aceita = resto;
      else if (chave === 'texto') loja.textos.push(resto.replace(/: */, '\n'));
      else if (chave === 'vende:') {
        loja.catalogo = lerCatalogo(resto);
        dados = dadosDe(loja);
      } else if (chave === '?') {
        // A cart may stand in braces before the message: "{2 Coxinha} quanto deu?". The new object
        // leaves the answers of earlier questions with their own message.
        const [, carrinho = '', mensagem = ''] = /^(?:\{([^}]*)\} *)?(.*)$/.exec(resto) ?? [];
        dados = { ...dados, mensagem, carrinho: lerLinhas(carrinho, loja.catalogo) };
      } else if (linha.trim() !== '') {
        // What the model is taken to have put into the order may stand in brackets before the
        // answer; without it pedido is null.
        const [, pedida = '', marcada = ''] = /^(?:\[([^\]]*)\] *)?(.*)$/.exec(linha) ?? [];
        const itens = lerLinhas(pedida, loja.catalogo).map(({ nome, quantidade }) => ({
          termo: nome,
          quantidade,
        }));
        const pedido = itens.length > 0 ? { acao: 'adicionar' as const, itens } : null;
        pares.push({ loja: `${arquivo} ${loja.nome}`, dados, pedido, ...lerMarcada(marcada) });
      }
    } catch (erro) {
      erros.push(`${arquivo}:${i + 1}: ${(erro as Error).message}`);
    }
  }
  return { pares, erros };
}
