/*
 * Plays a written script against a real `Atendente` and fails with an assertion when the answers
 * differ from what the script expects. Each customer line or bracketed event yields a decision,
 * whose plan is turned into plain text, and the lines below it are searched for in that text. The
 * clock, the pending decision, the last message and the last cart are shared by the whole run, so
 * the order of the script's lines matters. A decision takes effect only when the next thing
 * happens, which lets an AI's reading replace it first.
 */
import assert from 'node:assert/strict';
import { CATALOGO_DE_PROVA } from '../../produtos/catalogoDeProva.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import { totalDoCarrinho } from '../pedido/carrinhoDaConversa.ts';
import type { ItemDoPedido, ShopCapabilities } from '../pedido/tipos.ts';
import { Atendente, type OpcoesDoAtendente } from './atendente.ts';
import type { AcaoDaIA } from './ia/tipos.ts';
import type { Decisao, HeardAudio, MensagemRecebida, ReplyPlan } from './tipos.ts';

/**
 * Written conversations as tests. A line with ">" is the customer; below it stands what she reads, all of it or the
 * lines that matter, in their order. In parentheses: what the shop does instead of writing. In brackets: what happens
 * between two messages, also what an AI makes of the last one: "[a IA lê: adicionar 2 coca, 1 gelo]", "[a IA diz: Que
 * tal um lanche? | 2 coxinha]", with what it offers behind the bar.
 */

export const ACEITA_TUDO: ShopCapabilities = {
  entrega: true,
  retirada: true,
  pagamento_online: true,
  maquininha: true,
  cardapio_publicado: true,
  taxa_do_cliente: 0,
  pedido_minimo: 0,
};

/**
 * Shared by `RESTAURANTE`, which has it from the start, and by the event "o cardápio chega", which
 * gives it to a running conversation.
 */
const CARDAPIO = [
  { codigo: 71, nome: 'Prato do dia simples', preco: 18 },
  { codigo: 72, nome: 'Prato do dia completo', preco: 25 },
  { codigo: 73, nome: 'Filé à parmegiana', preco: 32, esgotado: true },
  { codigo: 74, nome: 'Doce de banana', preco: 5 },
];

/** A corner shop that sells by name. */
export const MERCADINHO: OpcoesDoAtendente = {
  ligado: true,
  nomeDaLoja: 'Mercadinho',
  catalogo: CATALOGO_DE_PROVA,
  loja: ACEITA_TUDO,
};

/** A restaurant with a menu for the day, and the same shelves. */
export const RESTAURANTE: OpcoesDoAtendente = {
  ...MERCADINHO,
  nomeDaLoja: 'Cantina',
  cardapio: CARDAPIO,
};

/** Between an answer and what she writes behind it. */
const LENDO_MS = 10_000;

const ANA = '5511988887777';

/** What is no text: "(foto)", "(contato Bia)". */
function lerCliente(texto: string): Partial<MensagemRecebida> {
  // Text without this form does not match, and the empty list leaves `oQue` undefined, so it falls
  // to the default and stays plain text. "(contato Bia)" gives "contato" and "Bia".
  const [, oQue, nome] = /^\((\S+) ?(.*)\)$/.exec(texto) ?? [];
  switch (oQue) {
    case 'áudio':
      return { tipo: 'audio', texto: '🎤 Áudio' };
    case 'foto':
      return { tipo: 'imagem', texto: '📷 Foto' };
    case 'arquivo':
      return { tipo: 'documento', texto: `📎 ${nome}` };
    case 'contato':
      return { tipo: 'contato', texto: `👤 ${nome}` };
    case 'localização':
      return { tipo: 'localizacao', texto: '📍 Localização', latitude: -23.5, longitude: -46.6 };
    default:
      return { texto };
  }
}

/** "2 coca, 1 gelo". */
const lerItens = (escritos: string) =>
  escritos
    .split(', ')
    .filter(Boolean)
    .map((item) => ({ termo: item.replace(/^\d+ /, ''), quantidade: Number.parseInt(item, 10) || 1 }));

/**
 * Runs in one go and returns nothing; a failed expectation throws. Every call builds a new
 * `Atendente`, so no conversation leaks into the next.
 */
export function conversar(loja: OpcoesDoAtendente, roteiro: string): void {
  // Months count from zero, so this is 5 September, 11:30 local time. The clock moves only where
  // the script moves it, never with real time.
  let agora = new Date(2026, 8, 5, 11, 30).getTime();
  const atendente = new Atendente({ ...loja, agora: () => agora });
  /** What she is reading. It counts before anything else happens. */
  let decisao: Decisao | null = null;
  let ultima: MensagemRecebida = mensagem({});
  let dito = '';
  // Where in `dito` the search for the next expected line begins.
  let lido = 0;

  function mensagem(campos: Partial<MensagemRecebida>): MensagemRecebida {
    const deSempre = { telefone: ANA, nome: 'Ana', texto: '', tipo: 'texto', minha: false } as const;
    return { ...deSempre, quando: agora, ...campos };
  }
  // Keeps the last cart a plan carried; plans without one leave it alone, so the events that
  // reopen or continue an order can still hand it back.
  let carrinho: readonly CartLine[] = [];
  function pensar(nova: Decisao): void {
    decisao = nova;
    dito = emPalavras(nova.plano);
    if ('carrinho' in nova.plano) carrinho = nova.plano.carrinho;
  }
  function leu(): void {
    // Cleared right after, so no decision is applied twice.
    if (decisao) atendente.valer(ANA, decisao);
    decisao = null;
  }
  function escrever(texto: string): void {
    ultima = mensagem(lerCliente(texto));
    pensar(atendente.pensar(ultima, null));
  }
  const ouvir = (ouvido: HeardAudio) =>
    pensar(atendente.pensar(mensagem({ tipo: 'audio', texto: '🎤 Áudio' }), ouvido));

  function acontecer(oQue: string, quanto: string): void {
    const antes = decisao;
    // An AI's reading comes before she reads the answer: the pending decision must stay open, to
    // be replaced or, if the AI yields nothing, kept.
    if (oQue !== 'a IA lê') leu();
    switch (oQue) {
      case 'passam minutos':
        agora += Number(quanto) * 60_000;
        break;
      // She writes on before she has read the answer.
      case 'logo atrás':
        // The clock stands still here, unlike before a ">" line, which adds ten seconds.
        escrever(quanto);
        break;
      case 'ouvido':
        ouvir({ texto: quanto });
        break;
      case 'não deu para entender o áudio':
        ouvir({ texto: null });
        break;
      case 'o áudio é longo demais':
        ouvir({ texto: null, longo: true });
        break;
      case 'o pedido entrou':
        atendente.anotarPedidoFeito(ANA, { id: quanto, numero: quanto });
        break;
      case 'o pedido entrou, com o código do PIX':
        atendente.anotarPedidoFeito(ANA, {
          id: '0042',
          qr_code: 'pix',
          pix_pela_chave_da_loja: quanto !== '',
        });
        break;
      case 'a loja recusa o pedido':
        atendente.reabrirOPedido(ANA, carrinho);
        break;
      case 'já não dá para juntar':
        // Only the text changes: there is no decision to apply afterwards, and `carrinho` stays as
        // it was.
        dito = emPalavras(atendente.seguirComoPedidoNovo(ANA, carrinho));
        break;
      case 'a IA lê': {
        // Nobody asks it about what the rules have read.
        const naoAchei = antes && 'naoAchei' in antes.plano ? (antes.plano.naoAchei ?? []) : [];
        if (!antes?.plano.naoEntendeu && naoAchei.length === 0) return;
        // "adicionar 2 coca, 1 gelo" gives the action "adicionar" and the items coca with 2 and
        // gelo with 1; an item without a number counts as 1.
        const [acao = 'outro', ...itens] = quanto.split(' ');
        const leitura = { acao: acao as AcaoDaIA, itens: lerItens(itens.join(' ')) };
        const lida = atendente.pensarPelaIA(ultima, leitura, { naoAchei });
        if (lida) pensar(lida);
        return;
      }
      case 'a IA diz': {
        const [texto = '', sugeridos = ''] = quanto.split(' | ');
        pensar(atendente.falar(ANA, texto, lerItens(sugeridos)));
        break;
      }
      case 'a loja escreve':
        atendente.lojaFalou(ANA);
        break;
      case 'o cardápio chega':
        atendente.configurar({ cardapio: CARDAPIO });
        break;
      default:
        // A misspelt event stops the test instead of being skipped unnoticed.
        throw new Error(`nothing like “${oQue}” can happen`);
    }
  }

  for (const linha of roteiro.split('\n').map((uma) => uma.trim())) {
    // "[passam minutos: 20]" gives "passam minutos" and "20"; without a colon `quanto` is empty.
    const [, oQue, quanto = ''] = /^\[([^:]*)(?:: (.*))?\]$/.exec(linha) ?? [];
    if (linha.startsWith('>') || oQue) {
      if (oQue) acontecer(oQue, quanto);
      else {
        leu();
        agora += LENDO_MS;
        escrever(linha.slice(1).trim());
      }
      lido = 0;
    } else if (linha.startsWith('(não diz ')) {
      // Looks through the whole answer, not just from `lido` on, and does not move that position.
      const proibido = linha.slice('(não diz '.length, -1);
      assert.ok(!dito.includes(proibido), `“${proibido}” is in the answer:\n${dito}\n`);
    } else if (linha) {
      // Text between two expected lines may go unmentioned, but their order counts, and a line
      // written twice must occur twice.
      const onde = dito.indexOf(linha, lido);
      assert.ok(onde >= 0, `“${linha}” is not in the answer, or not in this place:\n${dito}\n`);
      lido = onde + linha.length;
    }
  }
}

function emPalavras(plano: ReplyPlan): string {
  switch (plano.acao) {
    case 'nada':
      return `(silêncio: ${plano.motivo})`;
    case 'opcao':
      return plano.opcao.tipo === 'conta' ? '(a conta)' : plano.opcao.texto;
    case 'identificar':
      return `(comanda ${plano.codigo})`;
    case 'pedido-fechado': {
      const { itens, delivery_type, payment_method, delivery_address } = plano.corpo;
      // Parts that are empty or absent, such as an address, are left out rather than written as
      // gaps.
      const onde = [delivery_type, delivery_address, payment_method].filter(Boolean).join(', ');
      const feito = `(pedido: ${itens.map(emItem).join(', ')}; ${onde}; total ${totalDoCarrinho(plano.carrinho)})`;
      return [feito, ...plano.respostas].join('\n');
    }
    case 'somar-ao-pedido':
      return `(junta ao pedido ${plano.pedido.id}: ${plano.corpo.itens.map(emItem).join(', ')})`;
    default:
      return plano.texto;
  }
}

/**
 * Names come from `CATALOGO_DE_PROVA` whatever catalogue the shop was given; a dish is written by
 * its code, as in "2x prato 71".
 */
function emItem(item: ItemDoPedido): string {
  const nome =
    'produto' in item
      ? CATALOGO_DE_PROVA.find(({ id }) => id === item.produto)?.nome
      : `prato ${item.codigo}`;
  return `${item.quantidade}x ${nome}`;
}
