/*
 * Serves the maker's site from a table that maps each path to a function building the page's main
 * part. A request goes first to the card chooser, then to the table, and ends in the not-found
 * page when neither knows the path. Pages from the table share one header and one title. The
 * addresses of the panel and of the stores come from the caller, so the links follow wherever
 * those servers run.
 */
import {
  type Enderecos,
  NOME_DO_FABRICANTE,
  NOME_DO_PROGRAMA,
  WHATSAPP_DO_SUPORTE,
} from '../../app/base/fabricante.ts';
import { escolherCartoes } from './cartoes.ts';
import { type Html, html } from './html.ts';
import { naoExiste, paginaPublica } from './publico.ts';
import type { Atendente } from './servidor.ts';
import { paginasDoManual } from './vendas.ts';

/** The maker's site. */
export function servirSite({ painel, loja }: Pick<Enderecos, 'painel' | 'loja'>): Atendente {
  // Built once for each server, as it depends only on the two addresses; the home page and
  // `/telainicio` both show it.
  const programas = html`<ul class="grade">
<li><span class="figura">🛵</span><strong><a href="${painel}/dashboard">NuvraVitrine</a></strong><small>Os pedidos da sua loja, na hora em que chegam.</small></li>
<li><span class="figura">🧾</span><strong>NuvraPDV</strong><small>O caixa do balcão, com cupom e nota fiscal.</small></li>
<li><span class="figura">🏪</span><strong><a href="${loja}/">Lojas</a></strong><small>A página que o seu cliente abre para pedir.</small></li>
</ul>`;

  // Entries are functions of the URL because a page may vary with its query: `/telainicio` leaves
  // out its closing sentence when `dentro` is "razidi". An entry written after the spread manual
  // pages wins over one of theirs with the same path.
  const paginas: Record<string, (url: URL) => Html> = {
    '/': () => html`<h1>Programas para a loja do bairro</h1>
<p>Pedidos, caixa e WhatsApp no mesmo computador do balcão.</p>${programas}
<p>Precisa de ajuda? Fale com a gente no WhatsApp ${WHATSAPP_DO_SUPORTE}.</p>`,

    '/telainicio': ({ searchParams }) => html`<h1>Meus programas</h1>${programas}
${searchParams.get('dentro') !== 'razidi' && html`<p>Com o ${NOME_DO_PROGRAMA}, tudo isto abre numa janela só, e o cupom sai direto na impressora.</p>`}`,

    '/nuvrapdv': () => html`<h1>NuvraPDV</h1>
<p>O caixa do balcão: vendas, estoque, comanda e nota fiscal, no computador da loja e também sem internet.</p>`,

    ...paginasDoManual,

    '/termos': () => html`<h1>Termos de uso</h1>
<h2>Para que serve</h2><p>A conta é da loja e serve para receber e atender os pedidos dela. Quem cria a conta responde pelos produtos, pelos preços e pelo atendimento.</p>
<h2>A sua senha</h2><p>Guarde a senha e a resposta da chave mestre: é com elas que se entra na conta.</p>
<h2>Fim do uso</h2><p>Você pode deixar de usar quando quiser.</p>`,

    '/privacidade': () => html`<h1>Política de privacidade</h1>
<h2>O que guardamos</h2><p>O nome, o e-mail e o WhatsApp do lojista, os dados da loja e os pedidos. A senha fica guardada de um jeito que nem nós conseguimos ler.</p>
<h2>Com quem dividimos</h2><p>Com ninguém. O endereço e o telefone do cliente vão só para a loja em que ele pediu.</p>`,
  };

  return (pedido) => {
    const url = new URL(pedido.url);
    // Comes before the table because it answers with a response of its own, without the shared
    // header.
    if (url.pathname === '/telainicio/cartoes') return escolherCartoes(url);
    // The match is exact, so "/termos/" with a final slash is not found.
    const corpo = paginas[url.pathname]?.(url);
    if (!corpo) return naoExiste();
    return paginaPublica(
      NOME_DO_FABRICANTE,
      html`<header><strong>${NOME_DO_FABRICANTE}</strong><a href="/">Início</a><a href="/termos">Termos</a><a href="/privacidade">Privacidade</a></header>
<main>${corpo}</main>`,
    );
  };
}
