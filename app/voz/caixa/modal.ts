/*
 * Turns estimates and sales figures into the texts of a window, and builds the script that draws
 * this window over the till's page. The first half needs no page and only makes VoiceModalContent;
 * the drawing half takes any such content and knows nothing of reports. The id modalDaIA ties the
 * scripts together: by it the next window, or the script that only clears, finds the one before.
 * The window's cart button works through the page's own functions.
 */
import { paraAPagina } from '../../base/naPagina.ts';
import { emReais } from '../dinheiroFalado.ts';
import { comVirgula, formasUsadas, type SalesFigures } from '../falas.ts';
import type { Orcamento, Periodo, Relatorio } from '../tipos.ts';
import type { EstadoDaPagina, ProdutoNaPagina } from './pagina.ts';

/**
 * direita may be empty, for a line that is only a message.
 */
export type Linha = { esquerda: string; direita: string };

/** What the voice shows over the till's page. */
export type VoiceModalContent = {
  titulo: string;
  linhas: Linha[];
  /**
   * Without it the window has no row for the total.
   */
  total?: { rotulo: string; valor: string };
  /**
   * Without it the window shows its standing footer.
   */
  rodape?: string;
  /** May go into the cart at a press. */
  carrinho?: { id: string; nome: string; quantidade: number }[];
};

/**
 * Rounds to three decimals, so 0.1 + 0.2 reads 0,3 and 2.34567 reads 2,346.
 */
export const quantos = (quantidade: number): string => comVirgula(Math.round(quantidade * 1000) / 1000);

/**
 * Within the lines total is the amount of one item and hides that of the whole estimate. Only the
 * texts are rounded; the cart gets the quantities as they are.
 */
export const conteudoDoOrcamento = ({ itens, naoAchei, total }: Orcamento): VoiceModalContent => ({
  titulo: '🧮 Quanto dá',
  linhas: itens.map(({ nome, quantidade, preco, total }) => ({
    esquerda: `${quantos(quantidade)} × ${nome}`,
    direita: `${emReais(preco)} = ${emReais(total)}`,
  })),
  total: { rotulo: 'Total', valor: emReais(total) },
  rodape:
    naoAchei.length > 0 ? `Não achei no cadastro: ${naoAchei.join(', ')}.` : 'Preços do cadastro do caixa.',
  carrinho: itens.map(({ id, nome, quantidade }) => ({ id, nome, quantidade })),
});

const NOME_DO_PERIODO: Record<Periodo, string> = {
  hoje: 'Hoje',
  ontem: 'Ontem',
  semana: 'Esta semana',
  mes: 'Este mês',
};
const SEM_VENDA: Linha[] = [{ esquerda: 'Nenhuma venda no período.', direita: '' }];
/**
 * The summary shows this many of the best sellers, while the ranking shows all it was given.
 */
const NO_RESUMO = 3;

/**
 * The foco picks the window; whatever is neither the ranking nor the forms of payment gets the
 * summary.
 */
export function conteudoDoRelatorio({ periodo, foco }: Relatorio, dados: SalesFigures): VoiceModalContent {
  const { total, vendas, media, variacao, maisVendidos } = dados;
  const quando = NOME_DO_PERIODO[periodo];
  const formas = formasUsadas(dados.metodos).map(([forma, valor]) => ({
    esquerda: forma,
    direita: emReais(valor),
  }));
  if (foco === 'maisVendidos') {
    // The number is only the position in the list as it came; nothing is sorted here.
    const linhas = maisVendidos.map(({ nome, qtd, total }, i) => ({
      esquerda: `${i + 1}. ${nome}`,
      direita: `${quantos(qtd)} un · ${emReais(total)}`,
    }));
    return {
      titulo: `🏆 Mais vendidos — ${quando}`,
      linhas: linhas.length > 0 ? linhas : SEM_VENDA,
      rodape: 'Pela quantidade vendida.',
    };
  }
  if (foco === 'formas') {
    return {
      titulo: `💳 Formas de pagamento — ${quando}`,
      linhas: formas.length > 0 ? formas : SEM_VENDA,
      total: { rotulo: 'Total', valor: emReais(total) },
    };
  }
  // null leaves the comparison out, while 0 still shows as ▲ 0%. The arrow carries the sign, so −3
  // reads ▼ 3%.
  const comparado =
    variacao === null
      ? []
      : [
          {
            esquerda: 'Comparado ao período anterior',
            direita: `${variacao >= 0 ? '▲' : '▼'} ${comVirgula(Math.abs(variacao))}%`,
          },
        ];
  // The leading spaces indent the forms of payment and the sellers after the first; they show
  // because the window draws that side with pre-wrap.
  return {
    titulo: `📊 Resumo — ${quando}`,
    linhas: [
      { esquerda: 'Vendas', direita: String(vendas) },
      { esquerda: 'Ticket médio', direita: emReais(media) },
      ...comparado,
      ...formas.map(({ esquerda, direita }) => ({ esquerda: `  ${esquerda}`, direita })),
      ...maisVendidos.slice(0, NO_RESUMO).map(({ nome, qtd }, i) => ({
        esquerda: `${i === 0 ? '🏆 ' : '   '}${nome}`,
        direita: `${quantos(qtd)} un`,
      })),
    ],
    total: { rotulo: 'Total vendido', valor: emReais(total) },
  };
}

declare const state: EstadoDaPagina;
declare const comandaAtual: unknown;
declare const trocarTab: (aba: string) => void;
declare const adicionarAoCarrinho: (produto: ProdutoNaPagina, quantidade: number) => void;
declare const showToast: (texto: string, tipo: string) => void;

/**
 * Does nothing when no window is there, so it can run at any time.
 */
export const JS_SEM_MODAL = paraAPagina(() => document.getElementById('modalDaIA')?.remove());

/** Draws the voice's window over the till's page in place of the one before; null only takes that away. */
export const jsDoModal = (conteudo: VoiceModalContent | null): string =>
  paraAPagina((conteudo) => {
    // Goes first, so that the id is never in the page twice.
    document.getElementById('modalDaIA')?.remove();
    if (!conteudo) return { ok: true };
    const { titulo, linhas, total, rodape = '🎤 Assistente de voz', carrinho = [] } = conteudo;

    // Names come from the shop's register: they are text, whatever they hold.
    const criar = (marca: string, estilo: string, texto = '', filhos: Node[] = []) => {
      const elemento = document.createElement(marca);
      elemento.style.cssText = estilo;
      // As textContent, markup in a name shows as plain letters. It has to be set before the
      // children are appended, because setting it afterwards would remove them.
      elemento.textContent = texto;
      elemento.append(...filhos);
      return elemento;
    };
    // The colours are the page's own variables; the value after the comma serves where the page
    // does not define one.
    const borda = '1px solid var(--linha, #dcdfe4)';
    const botao = `min-height:40px;padding:0 14px;border:${borda};border-radius:8px;background:none;color:inherit;font:inherit;cursor:pointer`;
    const linha = `display:flex;gap:16px;justify-content:space-between;align-items:baseline;padding:10px 20px`;

    const fechar = criar('button', botao, '✕');
    fechar.title = 'Fechar';
    // Kept at hand because the cart button may be added to it further down.
    const rodapeDoModal = criar(
      'div',
      `${linha};align-items:center;color:var(--suave, #626a73);font-size:13px`,
      '',
      [criar('span', '', rodape)],
    );
    const cartao = criar(
      'div',
      'display:flex;flex-direction:column;width:min(440px, calc(100vw - 32px));max-height:80vh;border-radius:12px;background:var(--papel, #fff);color:var(--texto, #1c2024);font:15px/1.4 "Segoe UI",system-ui,sans-serif;box-shadow:0 12px 40px rgb(0 0 0 / 30%)',
      '',
      [
        criar('div', `${linha};align-items:center;border-bottom:${borda}`, '', [
          criar('h2', 'margin:0;font-size:18px', titulo || 'Assistente'),
          fechar,
        ]),
        criar(
          'div',
          'overflow-y:auto',
          '',
          linhas.map(({ esquerda, direita }) =>
            criar('div', linha, '', [
              // An amount keeps its line, whatever stands beside it; an address takes several.
              criar('span', 'flex:1 1 0;min-width:35%;white-space:pre-wrap;overflow-wrap:anywhere', esquerda),
              criar('b', 'text-align:right;overflow-wrap:anywhere', direita),
            ]),
          ),
        ),
        ...(total
          ? [
              criar(
                'div',
                `${linha};border-top:${borda};color:var(--bom, #1c7a3f);font-size:20px;font-weight:700`,
                '',
                [criar('span', '', total.rotulo), criar('span', '', total.valor)],
              ),
            ]
          : []),
        rodapeDoModal,
      ],
    );
    // Covers the whole screen, so that a press beside the card lands here and not on the till.
    const fundo = criar(
      'div',
      'position:fixed;inset:0;z-index:2147483647;display:grid;place-items:center;background:rgb(0 0 0 / 45%)',
      '',
      [cartao],
    );
    fundo.id = 'modalDaIA';

    const aoTeclar = (evento: KeyboardEvent) => {
      // However the window went, the page's own windows have the key again.
      if (!fundo.isConnected) removeEventListener('keydown', aoTeclar, true);
      else if (evento.key === 'Escape') {
        // The key stops here, or the same Escape could also close a window of the till underneath.
        evento.stopImmediatePropagation();
        evento.preventDefault();
        sair();
      }
    };
    // Takes the listener away with the window; one left behind would stay until the next key
    // press.
    const sair = () => {
      fundo.remove();
      removeEventListener('keydown', aoTeclar, true);
    };
    // true asks for the capture phase, ahead of listeners on the page's elements. Removing it
    // needs the same true, or the listener would stay.
    addEventListener('keydown', aoTeclar, true);
    fechar.addEventListener('click', sair);
    fundo.addEventListener('click', ({ target }) => {
      // Presses inside the card bubble up to here too, but with another target, and must not close
      // the window.
      if (target === fundo) sair();
    });

    // The button appears only for content with items, and only where the page can add them.
    if (carrinho.length > 0 && typeof adicionarAoCarrinho === 'function') {
      const por = criar('button', `${botao};flex:none;color:var(--texto, #1c2024)`, '🛒 Pôr no carrinho');
      por.addEventListener('click', () => {
        // An open comanda takes items even with the till closed. On a refusal the window stays,
        // with its items.
        const naComanda = typeof comandaAtual !== 'undefined' && Boolean(comandaAtual);
        if (!state.caixa_aberto && !naComanda) {
          if (typeof showToast === 'function') showToast('🔒 Abra o caixa para vender.', 'warning');
          return;
        }
        trocarTab('vendas');
        for (const { id, quantidade } of carrinho) {
          // Looked up at the press and not when the window was drawn: a product no longer in the
          // page's list is passed over, and the others are added as the page now has them.
          const produto = state.produtos?.find(({ codigo }) => String(codigo) === id);
          if (produto) adicionarAoCarrinho(produto, quantidade);
        }
        sair();
      });
      rodapeDoModal.append(por);
    }
    // The script reaches this without a pause, so no key can come before the window is in the
    // page; aoTeclar would otherwise take itself off.
    document.body.append(fundo);
    return { ok: true };
  }, conteudo);
