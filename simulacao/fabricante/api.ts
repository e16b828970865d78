/*
 * Builds the table that maps each method and path of the API to its handler, joining the route
 * groups of other modules with those for sign-in, stores, orders and help. Handlers check the
 * fields of the body, pass them to the stores of accounts, shops and orders, and return plain
 * data, or a Response where the status matters. What is refused leaves as a thrown Recusa with its
 * status. Routes behind comConta or comLoja receive the account or store already found, so they
 * don't look at tokens themselves.
 */
import { responderAjuda } from './ajuda.ts';
import { rotasDosCaixas } from './caixas.ts';
import { rotasDoCardapio } from './cardapio.ts';
import { ehCategoria } from './categorias.ts';
import { rotasDosClientes } from './clientes.ts';
import type { Compras } from './compras.ts';
import type { Contas } from './contas.ts';
import { rotasDaConversa } from './conversa.ts';
import { criarDonos } from './donos.ts';
import type { Entradas } from './entradaPeloWhatsapp.ts';
import { conferirCnpj, type Loja, type Lojas, tornarPrivada } from './lojas.ts';
import { type Pedidos, SITUACOES } from './pedidos.ts';
import { rotasDosPedidosDoNumero } from './pedidosDoNumero.ts';
import { rotasDosProdutos } from './produtos.ts';
import type { Recebimentos } from './recebimentos.ts';
import { Recusa } from './recusa.ts';
import { type Corpo, type Rotas, simOuNaoSeVier, texto, textoSeVier } from './rotas.ts';

/** How long a request for orders is held open while there is nothing new. */
const ESPERA_DOS_PEDIDOS_MS = 25_000;

/**
 * The state behind the routes. It is created outside and passed in, so whoever holds the same
 * objects sees what a request changed.
 */
interface Dados {
  contas: Contas;
  lojas: Lojas;
  pedidos: Pedidos;
  entradas: Entradas;
  recebimentos: Recebimentos;
  compras: Compras;
  /** Origin of the site on which the stores are. */
  siteDasLojas: string;
}

/** The routes of the API server. They judge what was sent by the server's own records, whoever the client is. */
export function rotasDaApi({
  contas,
  lojas,
  pedidos,
  entradas,
  recebimentos,
  compras,
  siteDasLojas,
}: Dados): Rotas {
  // One set of ownership checks for every group of routes below, so that they all judge an account
  // and its stores alike.
  const donos = criarDonos(contas, lojas);
  const { comConta, comLoja } = donos;

  // Without a key the last part is empty and the address ends at the id. With the key "a b" store
  // 7 gets /stores/7?chave=a%20b; unencoded, a key with & or # would be cut short.
  const enderecoDaLoja = ({ id, chave }: Loja) =>
    `${siteDasLojas}/stores/${id}${chave && `?chave=${encodeURIComponent(chave)}`}`;

  // The only form in which these routes send a store out. The payment token stays behind: for
  // "token-1234" the client learns that one is configured and that it ends in 1234. A new secret
  // field on Loja stays private as long as it is not listed here.
  const lojaEmJson = (loja: Loja) => {
    const { id, nome, cnpj, categoria, chave, mercadopago, atende } = loja;
    return {
      id,
      name: nome,
      cnpj,
      categoria,
      aberta: atende.aberta,
      link_privado: chave ? enderecoDaLoja(loja) : null,
      mercadopago_configurado: mercadopago.token !== '',
      mercadopago_final: mercadopago.token.slice(-4),
      mercadopago_token_separado: mercadopago.separado,
      mercadopago_conectado: mercadopago.conectado,
    };
  };

  // In an object the later of two equal keys wins, so a route written here would silently replace
  // one of the same method and path from a group spread above it.
  return {
    ...rotasDosCaixas(contas),
    ...rotasDosClientes(donos),
    ...rotasDaConversa({ donos, pedidos, enderecoDaLoja }),
    ...rotasDosPedidosDoNumero(donos, pedidos),
    ...rotasDosProdutos({ donos, lojas }),
    ...rotasDoCardapio(donos),
    ...entradas.rotas(donos),
    ...recebimentos.rotas(donos),
    ...compras.rotas(donos),

    'POST /api/auth/login': ({ corpo }) =>
      contas.entrar(texto(corpo, 'email', 'informe o e-mail'), texto(corpo, 'password', 'informe a senha')),

    'POST /api/auth/sincronizar-pdv': ({ corpo }) =>
      contas.entrarPeloCaixa(
        texto(corpo, 'email', 'informe o e-mail'),
        texto(corpo, 'senha', 'informe a senha'),
      ),

    'POST /api/auth/register': ({ corpo }) => {
      // Stops a client from choosing its own kind of account, such as admin.
      if (corpo.user_type !== 'store_owner') throw new Recusa(422, 'tipo de usuário inválido');
      // The store's name and CNPJ are read before the account is registered. If either were
      // refused afterwards, the account would already exist and a corrected second try would end
      // in 409.
      const nomeDaLoja = textoSeVier(corpo, 'nome_loja');
      const cnpj = conferirCnpj(textoSeVier(corpo, 'cnpj'));
      const conta = contas.registrar({
        nome: texto(corpo, 'name', 'informe o seu nome'),
        email: texto(corpo, 'email', 'informe o e-mail'),
        senha: texto(corpo, 'password', 'escolha uma senha'),
        whatsapp: texto(corpo, 'phone', 'informe o seu WhatsApp com DDD'),
        pergunta: texto(corpo, 'chave_mestre_pergunta', 'escolha a pergunta da sua chave mestre'),
        chaveMestre: texto(corpo, 'chave_mestre', 'responda à pergunta da sua chave mestre'),
      });
      // The store is optional: a missing or blank name gives an account without one, which can
      // open it later through POST /api/stores.
      if (nomeDaLoja?.trim()) lojas.abrir(conta.id, nomeDaLoja, cnpj);
      // The answer already carries both tokens, so no separate sign-in follows a sign-up.
      return Response.json(contas.abrirSessao(conta), { status: 201 });
    },

    'POST /api/auth/refresh': ({ token }) => ({ access_token: contas.renovar(token) }),

    'POST /api/auth/pergunta-da-chave': ({ corpo }) => ({
      pergunta: contas.perguntaDaChave(texto(corpo, 'email', 'informe o e-mail')),
    }),

    'POST /api/auth/recuperar-senha': ({ corpo }) => {
      // The account is found first, then the answer is checked, and only then the length of the
      // new password, so a wrong answer gives 403 even when the new password is too short.
      contas.recuperarSenha(
        texto(corpo, 'email', 'informe o e-mail'),
        texto(corpo, 'chave_mestre', 'escreva a resposta da sua pergunta'),
        texto(corpo, 'nova_senha', 'escolha a senha nova'),
      );
      return { ok: true };
    },

    'GET /api/auth/eu': comConta(({ id, email, nome, caixa, tipo }) => ({
      user_id: id,
      user_type: tipo,
      email,
      name: nome,
      pdv_db_id: caixa || null,
    })),

    'POST /api/auth/vincular-pdv': comConta((conta, { corpo }) => {
      contas.ligarCaixa(
        conta,
        texto(corpo, 'email', 'informe o e-mail do caixa'),
        texto(corpo, 'senha', 'informe a senha do caixa'),
      );
      // Read after the link was made, so it is the id of the till just linked.
      return { ok: true, pdv_db_id: conta.caixa };
    }),

    'POST /api/auth/desvincular-pdv': comConta((conta) => {
      // Also empties the till's e-mail, after which that till can no longer be found by it for a
      // new link.
      contas.soltarCaixa(conta);
      return { ok: true };
    }),

    'GET /api/stores/mine': comConta((conta) => lojas.de(conta.id).map(lojaEmJson)),

    'POST /api/stores': comConta((conta, { corpo }) => {
      // Checked before the store is opened, so a refused CNPJ leaves no store behind.
      const cnpj = conferirCnpj(textoSeVier(corpo, 'cnpj'));
      const loja = lojas.abrir(conta.id, texto(corpo, 'name', 'dê um nome à loja'), cnpj);
      return Response.json(lojaEmJson(loja), { status: 201 });
    }),

    'GET /api/stores/:loja': comLoja(lojaEmJson),

    'PUT /api/stores/:loja': comLoja((loja, { corpo }) => {
      mudarLoja(loja, corpo);
      // The same object that was just changed, so the panel gets the state as stored and needs no
      // second request.
      return lojaEmJson(loja);
    }),

    'GET /api/stores/:loja/pedidos': comLoja((loja, { url, fim }) =>
      pedidos.esperar(
        loja.id,
        Number(url.searchParams.get('depois')),
        AbortSignal.any([fim, AbortSignal.timeout(ESPERA_DOS_PEDIDOS_MS)]),
      ),
    ),

    'POST /api/stores/:loja/pedidos/teste': comLoja((loja) =>
      Response.json(pedidos.novo(loja.id), { status: 201 }),
    ),

    'PUT /api/stores/:loja/pedidos/:pedido': comLoja((loja, { corpo, partes }) => {
      // Searching the list, rather than trusting the text, narrows the value to a known situation;
      // anything else becomes undefined.
      const situacao = SITUACOES.find((uma) => uma === corpo.situacao);
      // An order may be marked as seen without moving on, so visto: true is enough by itself; the
      // situation is then passed on as undefined.
      if (!situacao && corpo.visto !== true) throw new Recusa(422, 'nada para mudar neste pedido');
      return pedidos.mudar(loja.id, partes.pedido ?? '', situacao);
    }),

    'POST /api/ajuda/perguntar': comConta((_, { corpo }) => ({
      resposta: responderAjuda(texto(corpo, 'pergunta', 'escreva a sua pergunta')),
    })),
  };
}

/** Changes only what was sent, and nothing at all when one of the fields is refused. */
function mudarLoja(loja: Loja, corpo: Corpo): void {
  // Everything is read into variables before the store is touched, since reading a field may
  // itself refuse it.
  const nome = textoSeVier(corpo, 'name');
  const categoria = textoSeVier(corpo, 'categoria');
  const aberta = simOuNaoSeVier(corpo, 'aberta');
  const privada = simOuNaoSeVier(corpo, 'privada');
  const token = textoSeVier(corpo, 'mercadopago_token');
  const separado = simOuNaoSeVier(corpo, 'mercadopago_token_separado');
  const chavePublica = textoSeVier(corpo, 'mercadopago_public_key');
  const mudancas = [nome, categoria, aberta, privada, token, separado, chavePublica];
  // Compares with undefined and not for falsiness, because false closes a store and an empty text
  // removes a token: both are real changes.
  if (mudancas.every((valor) => valor === undefined)) {
    throw new Recusa(400, 'nada para mudar nesta loja');
  }
  // Stands before the first assignment, so that a blank name sent along with a valid category
  // changes neither.
  if (nome !== undefined && !nome.trim()) throw new Recusa(422, 'a loja precisa de um nome');

  if (categoria !== undefined) {
    if (!ehCategoria(categoria)) throw new Recusa(422, 'essa categoria não existe');
    // The first write. The checks of name and category are behind it; a new check belongs above
    // this line, or a refusal could leave the store half changed.
    loja.categoria = categoria;
  }
  if (nome !== undefined) loja.nome = nome.trim();
  if (aberta !== undefined) loja.atende.aberta = aberta;
  if (privada !== undefined) tornarPrivada(loja, privada);
  // An empty text is stored as it is, and that is how a token is removed: mercadopago_configurado
  // then turns false.
  if (token !== undefined) loja.mercadopago.token = token.trim();
  if (separado !== undefined) loja.mercadopago.separado = separado;
  if (chavePublica !== undefined) loja.mercadopago.chavePublica = chavePublica.trim();
}
