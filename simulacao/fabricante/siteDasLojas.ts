import { type Html, html } from './html.ts';
import type { Loja, Lojas } from './lojas.ts';
import type { Pedido, Pedidos } from './pedidos.ts';
import { naoExiste, paginaPublica } from './publico.ts';
import type { Atendente } from './servidor.ts';
import { dinheiro, total } from './valores.ts';

/** Where customers choose a store and order from it. A private store opens only by the link with its key. */
export function servirLojas({ lojas, pedidos }: { lojas: Lojas; pedidos: Pedidos }): Atendente {
  return async (chegada) => {
    const { pathname, searchParams } = new URL(chegada.url);
    if (pathname === '/') return vitrine(lojas.lojas.filter(({ chave }) => !chave));

    const loja = lojas.achar(/^\/stores\/([^/]+)$/.exec(pathname)?.[1] ?? '');
    if (!loja) return naoExiste();
    if (loja.chave && searchParams.get('chave') !== loja.chave) return particular();
    if (chegada.method !== 'POST') return paginaDaLoja(loja);

    const dados = lerPedido(loja, await chegada.formData());
    if (typeof dados === 'string') return paginaDaLoja(loja, dados);
    return recebido(loja, pedidos.novo(loja.id, dados));
  };
}

const comCabeca = (titulo: string, corpo: Html, status = 200) =>
  paginaPublica(
    titulo,
    html`<header><strong>${titulo}</strong><a href="/">Todas as lojas</a></header><main>${corpo}</main>`,
    status,
  );

const vitrine = (lojas: Loja[]) =>
  paginaPublica(
    'Lojas',
    html`<main><h1>De qual loja você quer pedir?</h1>
${lojas.length === 0 && html`<p>Nenhuma loja aberta agora.</p>`}
<ul class="grade">${lojas.map(({ id, nome }) => html`<li><span class="figura">🏪</span><strong><a href="/stores/${id}">${nome}</a></strong></li>`)}</ul></main>`,
  );

const particular = () =>
  comCabeca(
    'Loja particular',
    html`<h1>Esta loja é particular</h1><p>Peça à loja o link completo para entrar.</p>`,
    403,
  );

const paginaDaLoja = ({ nome, produtos }: Loja, erro = '') =>
  comCabeca(
    nome,
    html`<form method="post">
<ul class="grade">${produtos.map(
      ({
        id,
        nome,
        descricao,
        preco,
        figura,
      }) => html`<li><span class="figura">${figura}</span><strong>${nome}</strong><small>${descricao}</small>
<label>${dinheiro(preco)} <input name="${id}" type="number" min="0" max="99" value="0" aria-label="Quantidade de ${nome}"></label></li>`,
    )}</ul>
<div class="dados">
<label>Seu nome <input name="cliente" required></label>
<label>WhatsApp <input name="telefone" inputmode="tel" required></label>
<label>Endereço (vazio para retirar na loja) <input name="endereco"></label>
<label>Pagamento <select name="pagamento"><option>PIX</option><option>Dinheiro</option><option>Cartão na entrega</option></select></label>
<label>Observação <input name="observacao"></label>
</div>
${erro !== '' && html`<p class="erro" role="alert">${erro}</p>`}
<button type="submit">Fazer o pedido</button>
</form>`,
    erro ? 422 : 200,
  );

const recebido = (loja: Loja, pedido: Pedido) =>
  comCabeca(
    loja.nome,
    html`<h1>Pedido ${pedido.numero} enviado</h1>
<p>Total de ${dinheiro(total(pedido))}. A loja já foi avisada.</p><p><a href="">Pedir de novo</a></p>`,
  );

const TAXA_DE_ENTREGA = 700;

/** The order as the customer filled it in, or what is missing. */
function lerPedido({ produtos }: Loja, campos: FormData) {
  const campo = (nome: string) => String(campos.get(nome) ?? '').trim();
  const itens = produtos
    .map(({ id, nome, preco }) => ({ quantidade: Math.trunc(Number(campo(id))), nome, preco }))
    .filter(({ quantidade }) => quantidade > 0 && quantidade < 100);
  if (itens.length === 0) return 'Escolha pelo menos um produto.';
  if (!campo('cliente') || !campo('telefone')) return 'Escreva o seu nome e o seu WhatsApp.';
  const endereco = campo('endereco');
  return {
    cliente: campo('cliente'),
    telefone: campo('telefone'),
    entrega: endereco ? { endereco, taxa: TAXA_DE_ENTREGA } : null,
    pagamento: campo('pagamento') || 'PIX',
    itens,
    observacao: campo('observacao'),
  };
}
