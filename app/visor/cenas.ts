import { ehRegistro, type Registro, textoDe } from '../base/valores.ts';
import type { DisplayScene } from '../paginas/visor/contrato.ts';
import type { OpcoesDoVisor } from './opcoes.ts';

/** What a scene is to the customer. The till sends several moments of a sale as one kind of message. */
export type TipoDaCena =
  | 'pix'
  | 'carrinho'
  | 'fiado'
  | 'descanso'
  | 'troco'
  | 'pagamento'
  | 'agradecimento'
  | 'boasvindas'
  | 'outro';

/** The till draws some payment codes as if they were the shop's cover, and marks them with this. */
const MARCA_DA_COBRANCA = 'cobranca';

/** By how the till begins its title. A word must end there: "Trocou" is no change. */
const PELO_TITULO: readonly [RegExp, TipoDaCena][] = [
  [/^troco(?!\w)/i, 'troco'],
  [/^pagamento recebido/i, 'pagamento'],
  [/^obrigado(?!\w)/i, 'agradecimento'],
  [/^lançado na/i, 'fiado'],
];

export function tipoDaCena({ acao, pedacos }: DisplayScene): TipoDaCena {
  switch (acao) {
    case 'descanso':
      return pedacos[2] === MARCA_DA_COBRANCA ? 'pix' : 'descanso';
    case 'carrinho':
    case 'pix':
    case 'fiado':
      return acao;
    case 'mensagem': {
      const [titulo = '', subtitulo = ''] = pedacos.map((um) => textoDe(um).trim());
      const achado = PELO_TITULO.find(([inicio]) => inicio.test(titulo));
      if (achado) return achado[1];
      return /^(seja bem-vindo|comanda aberta)/i.test(subtitulo) ? 'boasvindas' : 'outro';
    }
    default:
      return 'outro';
  }
}

/** No sale is going on. Never judged by `acao`, which payment codes use too. */
export const ehCenaParada = (cena: DisplayScene): boolean => tipoDaCena(cena) === 'descanso';

/** The sale has gone on the tab. The tab of a sale that is still open always carries `compra`, even an empty one. */
export function ehContaLancada(cena: DisplayScene): boolean {
  if (tipoDaCena(cena) !== 'fiado') return false;
  if (cena.acao === 'mensagem') return true;
  const conta = primeiroPedaco(cena);
  return conta !== null && !('compra' in conta);
}

/** The cart without what the shopkeeper hides; null when nothing is left, or when it cannot be read to hide it. */
export function carrinhoFiltrado(cena: DisplayScene, { itens, total }: OpcoesDoVisor): DisplayScene | null {
  if (itens && total) return cena;
  const carrinho = itens || total ? primeiroPedaco(cena) : null;
  if (!carrinho) return null;
  const mostrado = {
    ...carrinho,
    ...(!itens && { itens: [], acima: 0, qtd: '' }),
    ...(!total && { total: '' }),
  };
  return { ...cena, pedacos: [JSON.stringify(mostrado), ...cena.pedacos.slice(1)] };
}

function primeiroPedaco({ pedacos }: DisplayScene): Registro | null {
  try {
    const lido: unknown = JSON.parse(textoDe(pedacos[0] ?? '{}'));
    return ehRegistro(lido) ? lido : null;
  } catch {
    return null;
  }
}
