import { valoresNoTexto } from '../../../lingua/dinheiro.ts';
import { nomeiaATecnologia } from '../../../lingua/tecnologia.ts';
import { emReais } from '../../dinheiroFalado.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import type { TillProduct } from '../../tipos.ts';
import type { LinhaDaConta, TillSituation } from '../tipos.ts';

/** Null for what is no amount. */
export function centavos(valor: number): number | null {
  const inteiro = Math.round(valor * 100);
  return Number.isFinite(inteiro) ? inteiro : null;
}

export const emReaisDeCentavos = (centavos: number): string => emReais(centavos / 100);

interface OQueProva {
  /** The whole list of the till. */
  catalogo?: readonly TillProduct[];
  situacao?: TillSituation;
  /** What the till answered, in words. */
  textos?: readonly string[];
  /** Amounts in reais. */
  extras?: readonly number[];
  conta?: readonly LinhaDaConta[];
}

/** Every amount, in cents, that the program can vouch for. Sums come from its own adding up and never from the AI's. */
export function valoresConferidos({
  catalogo = [],
  situacao,
  textos = [],
  extras = [],
  conta = [],
}: OQueProva): Set<number> {
  const { linhas, total } = somaDaConta(conta);
  const valores = new Set([
    ...catalogo.flatMap(precosDe),
    ...linhas,
    ...extras.map(centavos).filter((valor) => valor !== null),
    ...textos.flatMap(valoresNoTexto).filter((valor) => valor !== null),
  ]);
  for (const soma of [total, centavos(noCarrinho(situacao))]) if (soma) valores.add(soma);
  return valores;
}

const GRAMAS = Array.from({ length: 200 }, (_, i) => (i + 1) * 50);

/** One unit; of what is weighed, also every piece up to ten kilos. */
function precosDe({ preco, vendido_por_peso }: TillProduct): number[] {
  const valor = centavos(preco) ?? 0;
  if (valor <= 0) return [];
  return vendido_por_peso ? [valor, ...GRAMAS.map((gramas) => Math.round((valor * gramas) / 1000))] : [valor];
}

/** What the cart comes to, in reais. */
export const noCarrinho = (situacao?: TillSituation): number =>
  situacao && !situacao.semCaixa ? situacao.carrinho.total : 0;

/** What the cart comes to, in reais, once the actions have put something into it. */
export const comOQueEntra = (acoes: readonly VoiceAction[], carrinho: number): number =>
  acoes
    .filter((acao) => acao.tipo === 'colocar')
    .reduce((soma, { produto, quantidade }) => soma + produto.preco * quantidade, carrinho);

/** In cents. */
export function somaDaConta(conta: readonly LinhaDaConta[]): { linhas: number[]; total: number } {
  const linhas = conta.map(({ produto, quantidade }) => Math.round((produto.preco || 0) * 100 * quantidade));
  return { linhas, total: linhas.reduce((soma, linha) => soma + linha, 0) };
}

/** The amounts, in reais, that the actions lead to one after the other. */
export function somasDasAcoes(acoes: readonly VoiceAction[], situacao?: TillSituation): number[] {
  const somas: number[] = [];
  const contas = new Map<string, number>();
  let carrinho = noCarrinho(situacao);
  let novos = 0;
  for (const acao of acoes) {
    switch (acao.tipo) {
      case 'colocar': {
        const valor = acao.produto.preco * acao.quantidade;
        carrinho += valor;
        novos += valor;
        somas.push(carrinho, novos);
        break;
      }
      case 'anotar': {
        const conta = (contas.get(acao.cliente) ?? 0) + acao.produto.preco * acao.quantidade;
        contas.set(acao.cliente, conta);
        somas.push(conta);
        break;
      }
      case 'pagar':
        if (acao.recebido) somas.push(acao.recebido, acao.recebido - carrinho);
        break;
      case 'desconto':
        if (acao.valor && !acao.produto) somas.push(acao.valor, carrinho - acao.valor);
        break;
      case 'acrescimo':
        if (acao.valor) somas.push(acao.valor, carrinho + acao.valor);
        break;
    }
  }
  return somas;
}

/** Whether the AI's sentence may be spoken: each amount in it is one of the allowed, in cents. */
export const falaConfere = (fala: string, permitidos: ReadonlySet<number>): boolean =>
  valoresNoTexto(fala).every((valor) => valor !== null && permitidos.has(valor)) && !nomeiaATecnologia(fala);

const O_TOTAL =
  /\s*[,;]?\s*(?<![\p{L}\d])(?:e\s+)?(?:o\s+total\s+)?(?:total\s+(?:de|é|e|ficou)|total|deu|d[aá]|ficou|fica|ficaram|s[aã]o)\s*(?:em\s+)?R\$\s*\d+(?:\.\d{3})*(?:,\d{2})?/giu;

/** The AI's sentence without the sum that it states. */
export function semOTotal(fala: string): string {
  const resto = fala
    .replace(O_TOTAL, '')
    .replace(/\s+([.,!?])/g, '$1')
    .replace(/[,;]\s*\./g, '.')
    .replace(/\.\s*\./g, '.')
    .trim();
  return resto === '' || /[.!?]$/.test(resto) ? resto : `${resto}.`;
}
