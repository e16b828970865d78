/*
 * Serves the list of stores, each store's page with its order form, and the sign-in by WhatsApp. A
 * request passes its checks in a fixed order: the store must exist, the key of a private one must
 * match, and only then is the sign-in code looked up and the page shown or the order taken. What a
 * visitor carries from page to page (key, cart, code) travels in the query string, so redirects
 * and links have to pass it on. Accepted orders go to `pedidos`, and sign-in codes are opened and
 * looked up in `entradas`.
 */
import type { Entradas } from './entradaPeloWhatsapp.ts';
import { type Html, html } from './html.ts';
import { type Loja, type Lojas, produtosAVenda, TAXA_DE_ENTREGA } from './lojas.ts';
import type { Pedido, Pedidos } from './pedidos.ts';
import { naoExiste, paginaPublica } from './publico.ts';
import type { Atendente } from './servidor.ts';
import { dinheiro, total } from './valores.ts';

interface Dados {
  lojas: Lojas;
  pedidos: Pedidos;
  entradas: Entradas;
}

/**
 * Where customers choose a store and order from it. A private store opens only by the link with its key. Links from a
 * chat bring a cart along (`c`), and whoever signed in is known by the code she used (`entrada`).
 */
export function servirLojas({ lojas, pedidos, entradas }: Dados): Atendente {
  return async (chegada) => {
    const url = new URL(chegada.url);
    // Stores with a key are kept off the public list.
    if (url.pathname === '/') return vitrine(lojas.lojas.filter(({ chave }) => !chave));

    const [, id = '', entrar] = /^\/stores\/([^/]+)(\/entrar)?$/.exec(url.pathname) ?? [];
    const loja = lojas.achar(id);
    if (!loja) return naoExiste();
    // Stands before the sign-in and the order, so both need the key as well. An empty `chave`
    // means that the store is open to everybody.
    if (loja.chave && url.searchParams.get('chave') !== loja.chave) return particular();
    const codigo = url.searchParams.get('entrada') ?? '';
    const pessoa = entradas.quemEntrou(id, codigo);
    // A first visit to `/entrar` has no code, so one is opened and put into the address by a
    // redirect. With a code but no person yet, the waiting page is shown; once the person is
    // known, she is sent on to the store.
    if (entrar) {
      if (pessoa) return irPara(url, `/stores/${id}`, codigo);
      return codigo ? esperarAMensagem(loja, codigo) : irPara(url, url.pathname, entradas.abrir(id));
    }
    const visita = { pessoa, carrinho: lerCarrinho(url), busca: url.search };
    if (chegada.method !== 'POST') return paginaDaLoja(loja, visita);

    const dados = lerPedido(loja, await chegada.formData());
    // `lerPedido` returns a string only when the order is refused, and that string is the message
    // to show.
    if (typeof dados === 'string') return paginaDaLoja(loja, visita, dados);
    return recebido(loja, pedidos.novo(loja.id, dados));
  };
}

/**
 * Copies the whole query so that the key and the cart survive, and replaces any earlier code. The
 * 303 makes the browser fetch the new address with GET.
 */
function irPara({ searchParams }: URL, caminho: string, entrada: string): Response {
  const busca = new URLSearchParams(searchParams);
  busca.set('entrada', entrada);
  return new Response(null, { status: 303, headers: { Location: `${caminho}?${busca}` } });
}

/** "3f2a9c01.2,77b0e1d4.1": the beginning of each product's id, and how many. */
function lerCarrinho({ searchParams }: URL): [id: string, quantos: string][] {
  // "3f2a9c01.2" becomes ["3f2a9c01", "2"]. Without `c` the result is a single pair of empty
  // strings, which `paginaDaLoja` has to skip.
  return (searchParams.get('c') ?? '').split(',').map((item) => {
    const [id = '', quantos = ''] = item.split('.');
    return [id, quantos];
  });
}

/**
 * `pessoa` is null for a visitor who has not signed in. `busca` keeps the query as it came, for
 * the link to the sign-in.
 */
interface Visita {
  pessoa: ReturnType<Entradas['quemEntrou']>;
  carrinho: ReturnType<typeof lerCarrinho>;
  busca: string;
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

const esperarAMensagem = ({ nome, whatsapp }: Loja, codigo: string) => {
  const pagina = comCabeca(
    nome,
    html`<h1>Entrar pelo WhatsApp</h1>
<p>Mande esta mensagem do seu celular para a loja, no número ${whatsapp}:</p>
<p><strong id="mensagem">Entrar ${codigo}</strong></p>
<p><a href="https://wa.me/${whatsapp}?text=Entrar%20${codigo}">Abrir o WhatsApp</a></p>
<p>Esta tela entra sozinha.</p>`,
  );
  // Reloads the same address every two seconds. Whether the message has arrived is looked up only
  // on a request, so without this the page would stay as it is.
  pagina.headers.set('Refresh', '2');
  return pagina;
};

function paginaDaLoja(loja: Loja, visita: Visita, erro = ''): Response {
  const { id, nome, whatsapp } = loja;
  const { pessoa, carrinho, busca } = visita;
  // The link holds just the beginning of an id, hence `startsWith`. An empty piece must be
  // excluded, as every id starts with it. For the cart "3f2a9c01.2", a product whose id begins
  // with 3f2a9c01 shows 2, and one that is not in the cart shows 0.
  const quantos = (produto: string) =>
    carrinho.find(([pedaco]) => pedaco !== '' && produto.startsWith(pedaco))?.[1] || '0';
  return comCabeca(
    nome,
    html`${pessoa !== null && html`<p id="cliente">Olá, ${pessoa.nome || pessoa.telefone}! 👋</p>`}
${pessoa === null && whatsapp !== '' && html`<p><a href="/stores/${id}/entrar${busca}">Entrar pelo WhatsApp</a></p>`}
<form method="post">
<ul class="grade">${produtosAVenda(loja).map(
      ({ id, nome, descricao, preco, figura }) =>
        html`<li><span class="figura">${figura}</span><strong>${nome}</strong><small>${descricao}</small>
<label>${dinheiro(preco)} <input name="${id}" type="number" min="0" max="99" value="${quantos(id)}" aria-label="Quantidade de ${nome}"></label></li>`,
    )}</ul>
<div class="dados">
<label>Seu nome <input name="cliente" value="${pessoa?.nome ?? ''}" required></label>
<label>WhatsApp <input name="telefone" inputmode="tel" value="${pessoa?.telefone ?? ''}" required></label>
<label>Endereço (vazio para retirar na loja) <input name="endereco"></label>
<label>Pagamento <select name="pagamento"><option>PIX</option><option>Dinheiro</option><option>Cartão na entrega</option></select></label>
<label>Observação <input name="observacao"></label>
</div>
${erro !== '' && html`<p class="erro" role="alert">${erro}</p>`}
<button type="submit">Fazer o pedido</button>
</form>`,
    erro ? 422 : 200,
  );
}

/**
 * The empty `href` leads back to the current address with its query, so the key and the sign-in
 * still hold for the next order.
 */
const recebido = (loja: Loja, pedido: Pedido) =>
  comCabeca(
    loja.nome,
    html`<h1>Pedido ${pedido.numero} enviado</h1>
<p>Total de ${dinheiro(total(pedido))}. A loja já foi avisada.</p><p><a href="">Pedir de novo</a></p>`,
  );

/** The order as the customer filled it in, or what is missing. */
function lerPedido(loja: Loja, campos: FormData) {
  // A missing field reads as empty, and so does one with nothing but spaces.
  const campo = (nome: string) => String(campos.get(nome) ?? '').trim();
  // Goes through the products on sale, not through the fields sent, so names and prices come from
  // the store and unknown fields have no effect. "2.9" counts as 2; an empty field gives 0 and
  // "abc" gives NaN, and neither passes the filter.
  const itens = produtosAVenda(loja)
    .map(({ id, nome, preco }) => ({ quantidade: Math.trunc(Number(campo(id))), nome, preco }))
    .filter(({ quantidade }) => quantidade > 0 && quantidade < 100);
  if (itens.length === 0) return 'Escolha pelo menos um produto.';
  // Checked here too, because the form's `required` binds only a browser that shows the page.
  if (!campo('cliente') || !campo('telefone')) return 'Escreva o seu nome e o seu WhatsApp.';
  // An address makes it a delivery with the fee; without one the order is to be picked up and
  // `entrega` is null.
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
