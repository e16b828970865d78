/*
 * Works out what an order would do to a sale, from the lines, the shelf and the customers alone.
 * The actions are first netted into a change for each product, and those changes give the lines
 * that would remain. Totals, discounts and change are then reckoned on these later lines, while
 * the other effects and the spoken answers are gathered action by action.
 */
import { simplificar } from '../../../app/lingua/frases.ts';
import { mudancas } from '../../../app/voz/balcao/naVenda/mudancas.ts';
import type { LinhaDaVenda } from '../../../app/voz/balcao/naVenda/venda.ts';
import type { Ordem } from '../../../app/voz/balcao/ordem.ts';
import { destinoPeloNome } from '../../../app/voz/destinos.ts';
import { emReaisFalado, paraCada } from '../../../app/voz/dinheiroFalado.ts';
import { relatorioEmTexto, vendaComo } from '../../../app/voz/falas.ts';
import { respostaDaPergunta } from '../../../app/voz/loja/resposta.ts';
import type { VoiceAction } from '../../../app/voz/maos/tipos.ts';
import { semMigalhas } from '../../../app/voz/unidades.ts';
import type { LojaDoCaixa } from './exemplos.ts';

/** What an order comes to at the till, without one. */
export interface Feito {
  /** By product, how many more or fewer there are. */
  muda: ReadonlyMap<string, number>;
  /** What else is changed or shown, as the examples write it. */
  outros: ReadonlyMap<string, string>;
  /** A question was answered. */
  respondeu: boolean;
  /**
   * Answers worked out here come first, then what the order says by itself; only the former make
   * respondeu true.
   */
  falas: readonly string[];
}

/**
 * Products new to the sale join at the end with a quantity of zero, so that one sum serves old and
 * new lines alike. Whatever comes to zero or less drops out: 2 with a change of -2 is gone.
 */
export const depoisDe = (
  linhas: readonly LinhaDaVenda[],
  { acoes }: Ordem,
  loja: LojaDoCaixa,
): LinhaDaVenda[] => {
  const muda = quantoMuda(acoes, linhas);
  const novas = [...muda.keys()].filter((id) => linhas.every((linha) => linha.id !== id));
  return [
    ...linhas,
    ...novas.map((id) => ({ id, nome: loja.prateleira.porId.get(id)?.nome ?? '', quantidade: 0 })),
  ]
    .map((linha) => ({ ...linha, quantidade: semMigalhas(linha.quantidade + (muda.get(linha.id) ?? 0)) }))
    .filter(({ quantidade }) => quantidade > 0);
};

/** By product, how many more or fewer there are: what goes onto somebody's account is sold as well. */
export function quantoMuda(
  acoes: readonly VoiceAction[],
  linhas: readonly LinhaDaVenda[],
): Map<string, number> {
  const vendidas = acoes.map((acao) =>
    acao.tipo === 'anotar' ? ({ ...acao, tipo: 'colocar' } as const) : acao,
  );
  const muda = new Map<string, number>();
  // No more can be taken off than there was, and the bound holds after each step, so order
  // matters. Where tinha is 2, -3 and then +1 gives -2 and then -1, but +1 and then -3 gives -2.
  for (const { id, muda: quanto, tinha } of mudancas(vendidas, { linhas }))
    muda.set(id, semMigalhas(Math.max((muda.get(id) ?? 0) + quanto, -tinha)));
  // What cancels out is left out, so an empty map means that no quantity changes.
  return new Map([...muda].filter(([, quanto]) => quanto !== 0));
}

/** From there on the till tells that goods run low. */
const POUCO = 5;

/**
 * Reports are put into words with these zeros, as no sales are at hand here.
 */
const SEM_VENDAS = {
  ok: true,
  total: 0,
  vendas: 0,
  media: 0,
  variacao: null,
  metodos: {},
  maisVendidos: [],
} as const;

/** Whichever the shop was paid in, the report tells it. */
const FORMAS = ' PIX, dinheiro, cartão de débito, cartão de crédito.';

/**
 * Each kind of effect has one key in outros, so a later action replaces an earlier one under the
 * same key: desconto and fazer_por share desc, sangria and suprimento share mov.
 */
export function fazer(ordem: Ordem, linhas: readonly LinhaDaVenda[], loja: LojaDoCaixa): Feito {
  const { prateleira, clientes } = loja;
  const outros = new Map<string, string>();
  const respostas: string[] = [];
  const precoDe = (id: string) => prateleira.porId.get(id)?.preco ?? 0;
  // "Quatro casquinhas, faz cinquenta" takes off what these come to.
  const naVenda = depoisDe(linhas, ordem, loja);
  // Counts what the sale holds after the order, at shelf prices; a product that is not on the
  // shelf adds nothing.
  const total = naVenda.reduce((soma, { id, quantidade }) => soma + quantidade * precoDe(id), 0);
  // A sum given outright wins over a percentage, even a sum of zero. Ten percent of a total of 50
  // comes to 5.
  const emDinheiro = (quanto: { valor?: number | undefined; percentual?: number | undefined }) =>
    String(semMigalhas(quanto.valor ?? (total * (quanto.percentual ?? 0)) / 100));
  for (const acao of ordem.acoes)
    switch (acao.tipo) {
      // These show only in muda and in the total.
      case 'colocar':
      case 'tirar':
      case 'trocar':
        break;
      case 'anotar':
        // The goods themselves are counted in quantoMuda; here only the way of paying is kept.
        outros.set('pag', 'Fiado:0');
        break;
      case 'cobrar':
      case 'pagar':
        // The till opens no payment for nothing.
        if (naVenda.length === 0) respostas.push('O carrinho está vazio.');
        else outros.set('pag', `${acao.forma ?? ''}:${acao.recebido ?? 0}`);
        break;
      case 'ir_para': {
        // A place already chosen goes before a search by name. Where neither gives one, tela is
        // set with an empty value.
        const lugar = acao.escolhida ?? destinoPeloNome(simplificar(acao.tela));
        outros.set(lugar?.onde === 'programa' ? 'prog' : 'tela', lugar?.aba ?? '');
        break;
      }
      case 'abrir_caixa':
        // Without a sum the value stays empty, which keeps it apart from a sum of zero.
        outros.set('caixa', String(acao.valor ?? ''));
        break;
      case 'fechar_caixa':
        outros.set('fechamento', '');
        break;
      case 'desconto':
        outros.set('desc', emDinheiro(acao));
        break;
      case 'acrescimo':
        outros.set('acr', emDinheiro(acao));
        break;
      case 'fazer_por':
        // The price asked for is written as the discount that leads to it: 52 made 50 is a desc of
        // 2.
        outros.set('desc', String(semMigalhas(total - acao.valor)));
        break;
      case 'sangria':
      case 'suprimento':
        outros.set('mov', `${acao.tipo}:${acao.valor}`);
        break;
      case 'orcamento':
        // This sum comes with the action and has nothing to do with the sale.
        respostas.push(`Dá ${emReaisFalado(acao.total)}.`);
        break;
      case 'total':
        respostas.push(
          `Está dando ${emReaisFalado(paraCada(total, acao.por))}: ${naVenda
            .map(({ quantidade, nome }) => `${quantidade} ${nome}`)
            .join(', ')}.`,
        );
        break;
      case 'ficaria':
        respostas.push(vendaComo(acao.jeitos, total));
        break;
      case 'troco':
        // 50 received for a total of 42 gives 8.
        respostas.push(`O troco é ${emReaisFalado(acao.recebido - total)}.`);
        break;
      case 'relatorio':
        respostas.push(`${relatorioEmTexto(acao, SEM_VENDAS)}${acao.foco === 'formas' ? FORMAS : ''}`);
        break;
      case 'perguntar':
        // Answered from this shop's customers and stock, with no open tabs and a general total of
        // zero.
        respostas.push(
          respostaDaPergunta(acao.pergunta, {
            success: true,
            clientes,
            comandas: [],
            comandasAbertas: [],
            total_geral: 0,
            stats: {
              estoque_baixo: [...prateleira.porId.values()].filter(({ estoque }) => estoque <= POUCO),
            },
          }).resposta,
        );
        break;
      default:
        // Any other kind leaves its name as the key, so that it still counts as something done.
        outros.set(acao.tipo, '');
    }
  // Measured against the lines as they were before the order; against naVenda the same actions
  // would be counted twice.
  return {
    muda: quantoMuda(ordem.acoes, linhas),
    outros,
    respondeu: respostas.length > 0,
    falas: [...respostas, ...ordem.falas],
  };
}
