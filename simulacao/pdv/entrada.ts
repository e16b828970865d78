/*
 * Keeps the till's sessions and builds the guard that other routes use to check them. Signing in
 * from another program takes two steps: a POST with the key lets entrar decide which account this
 * computer holds and returns a code, then the browser spends that code on a GET and receives its
 * cookie. Signing in by password gives the cookie at once. Accounts and sessions live in the book;
 * codes live in memory and are lost on restart.
 */
import { Recusa } from '../fabricante/recusa.ts';
import { type Chegada, type Corpo, type Rotas, textoSeVier } from '../fabricante/rotas.ts';
import { confere, guardar, respostaDe } from '../fabricante/segredo.ts';
import { type LivroAberto, novoCodigo } from './livro.ts';
import { type Matriz, RecusaDaMatriz } from './matriz.ts';

const DIAS_DA_SESSAO = 30;

const texto = (corpo: Corpo, campo: string) => textoSeVier(corpo, campo)?.trim() ?? '';

interface Opcoes {
  livro: LivroAberto;
  matriz: Matriz;
  /** Throws unless the body carries the key of the link file. */
  conferirChave(corpo: Corpo): void;
  /**
   * When true, entrar makes a local account from the proven e-mail and skips the questions about
   * tills.
   */
  assistencia: boolean;
}

/** Makes a route for the till's own page: whoever is not signed in there is turned away. */
export type Dentro = (
  atender: (corpo: Corpo, url: URL) => object | Promise<object>,
) => (chegada: Chegada) => Promise<object>;

/** Who is signed in at this till, and how one of the maker's other programs signs its own account in and out. */
export function criarEntrada({ livro, matriz, conferirChave, assistencia }: Opcoes) {
  const { dados } = livro;
  /** Each is good for one visit of the browser that is to be signed in or out. */
  const codigos = new Map<string, 'entrada' | 'saida'>();

  const darCodigo = (tipo: 'entrada' | 'saida') => {
    const codigo = novoCodigo();
    codigos.set(codigo, tipo);
    return { success: true, codigo };
  };
  const gastarCodigo = (url: URL, tipo: 'entrada' | 'saida'): boolean => {
    const codigo = url.searchParams.get('codigo') ?? '';
    const vale = codigos.get(codigo) === tipo;
    // Deleted whether or not it fits, so a code tried on the wrong route is spent too.
    codigos.delete(codigo);
    return vale;
  };

  function comSessao(): Response {
    const sessao = novoCodigo();
    // Stored before the cookie is sent, so the browser gets no session that the book lacks.
    // Earlier sessions remain, so several browsers can be signed in at once.
    livro.mudar({ sessoes: [...dados.sessoes, sessao] });
    return paraOInicio(
      `session=${sessao}; Path=/; HttpOnly; SameSite=Lax; Max-Age=${DIAS_DA_SESSAO * 86_400}`,
    );
  }

  function semSessao(cabecalhos: Headers): Response {
    const sessao = sessaoDe(cabecalhos);
    // Other browsers stay signed in. Without a cookie the session read is empty and nothing is
    // removed.
    livro.mudar({ sessoes: dados.sessoes.filter((uma) => uma !== sessao) });
    return paraOInicio('session=; Path=/; Max-Age=0');
  }

  // Settles the proven account against the one on this computer. If both have tills and they
  // differ, sales here block the change: with one sale it is 409, with none the account's till
  // takes over. An account without a till gets 409 when this computer has one and 404 when it has
  // none.
  async function entrar(prova: string): Promise<object> {
    const { email, db_id, caixa } = await matriz.quemProvou(prova);
    if (assistencia) {
      // The random password is not returned to any caller, so this account is entered by code and
      // not by typing.
      const [senha, chaveMestre] = [guardar(novoCodigo()), null];
      livro.mudar({ conta: { db_id: email, email, senha, chaveMestre, nomeDaLoja: email, cnpj: '' } });
      return darCodigo('entrada');
    }
    const aqui = dados.conta;
    if (db_id && !caixa) throw new Recusa(410, 'o caixa desta conta não existe mais', { caixa_sumiu: true });
    if (caixa && aqui && aqui.db_id !== caixa.db_id && dados.vendas.length > 0) {
      throw new Recusa(409, 'este computador tem vendas de outro caixa', {
        dois_caixas: true,
        db_id_local: aqui.db_id,
        db_id_da_conta: caixa.db_id,
      });
    }
    if (caixa) {
      livro.mudar({ conta: caixa });
      return darCodigo('entrada');
    }
    if (aqui) {
      throw new Recusa(409, 'este caixa ainda não está ligado à sua conta', {
        precisa_vinculo: true,
        pode_retentar_vinculo: aqui.email === email,
      });
    }
    throw new Recusa(404, 'esta conta ainda não tem caixa', { precisa_primeiro_login: true });
  }

  const rotas: Rotas = {
    'POST /api/razidi/entrar': async ({ corpo }) => {
      conferirChave(corpo);
      try {
        // The await keeps a rejection inside this try; a bare return would let it slip past the
        // catch.
        return await entrar(texto(corpo, 'prova'));
      } catch (erro) {
        // Refusals thrown by entrar keep their status and flags. Of the server's own, 401 is told
        // apart as an expired sign-in; the rest become a 503 that may be retried.
        if (erro instanceof Recusa) throw erro;
        if (erro instanceof RecusaDaMatriz && erro.status === 401)
          throw new Recusa(401, erro.message, { sessao_vencida: true });
        throw new Recusa(503, 'não consegui falar com o servidor agora', { precisa_retentar: true });
      }
    },

    'POST /api/razidi/registrar': async ({ corpo }) => {
      conferirChave(corpo);
      const prova = texto(corpo, 'prova');
      const conta = await pelaMatriz(
        matriz.criarCaixa(prova, {
          nome_loja: texto(corpo, 'nome_loja'),
          cnpj: texto(corpo, 'cnpj'),
          // Nobody ever sees it: the shop enters by its account, or makes one of its own with the master key.
          senha: novoCodigo(),
          chave_mestre: texto(corpo, 'chave_mestre'),
        }),
      );
      // Saved before the linking, so a failed link still leaves the till in place: the answer is a
      // success with vinculado false, and the vincular route can finish the job.
      livro.mudar({ conta });
      const vinculado = await matriz.vincular(prova, conta.db_id).then(
        () => true,
        () => false,
      );
      return { success: true, vinculado };
    },

    'POST /api/razidi/vincular': async ({ corpo }) => {
      conferirChave(corpo);
      if (!dados.conta) throw new Recusa(404, 'este computador ainda não tem caixa');
      await pelaMatriz(matriz.vincular(texto(corpo, 'prova'), dados.conta.db_id));
      return { success: true };
    },

    'POST /api/razidi/sair': ({ corpo }) => {
      conferirChave(corpo);
      return darCodigo('saida');
    },

    'GET /api/razidi/sessao': ({ url }) => (gastarCodigo(url, 'entrada') ? comSessao() : paraOInicio()),
    'GET /api/razidi/saida': ({ url, cabecalhos }) =>
      gastarCodigo(url, 'saida') ? semSessao(cabecalhos) : paraOInicio(),

    'GET /api/auth/status': ({ cabecalhos }) => ({
      logged_in: estaDentro(cabecalhos),
      sessao_substituida: dados.substituidas.includes(sessaoDe(cabecalhos)),
    }),

    'POST /api/auth/entrar': ({ corpo }) => {
      const { conta } = dados;
      if (
        !conta ||
        conta.email !== texto(corpo, 'email').toLowerCase() ||
        !confere(texto(corpo, 'senha'), conta.senha)
      )
        throw new Recusa(401, 'e-mail ou senha errados');
      return comSessao();
    },
    'POST /api/auth/nova-senha': ({ corpo }) => {
      const { conta } = dados;
      if (!conta || !confere(respostaDe(texto(corpo, 'chave_mestre')), conta.chaveMestre))
        throw new Recusa(403, 'a chave mestre não confere');
      if (texto(corpo, 'senha').length < 6)
        throw new Recusa(422, 'a senha precisa de pelo menos 6 caracteres');
      livro.mudar({ conta: { ...conta, senha: guardar(texto(corpo, 'senha')) } });
      return comSessao();
    },
    'POST /api/auth/sair': ({ cabecalhos }) => semSessao(cabecalhos),
  };

  // A request without the cookie yields an empty text, which novoCodigo does not produce, so it
  // matches no session.
  const estaDentro = (cabecalhos: Headers): boolean => dados.sessoes.includes(sessaoDe(cabecalhos));
  const dentro: Dentro = (atender) => async (chegada) => {
    if (!estaDentro(chegada.cabecalhos)) throw new Recusa(401, 'entre no caixa de novo');
    return { success: true, ...(await atender(chegada.corpo, chegada.url)) };
  };

  return {
    rotas,
    estaDentro,
    dentro,
    /** The same account signs in at another computer. */
    substituir: () => livro.mudar({ sessoes: [], substituidas: dados.sessoes }),
  };
}

/**
 * The start or semicolon before the name keeps a cookie such as xsession from matching: "a=1;
 * session=abc" gives abc.
 */
const sessaoDe = (cabecalhos: Headers): string =>
  /(?:^|;\s*)session=([^;]+)/.exec(cabecalhos.get('Cookie') ?? '')?.[1] ?? '';

/**
 * Status 303 makes the browser fetch the start page with GET even after a POST. An empty cookie
 * spreads to nothing, so no Set-Cookie header is sent.
 */
const paraOInicio = (cookie = ''): Response =>
  new Response(null, { status: 303, headers: { Location: '/', ...(cookie && { 'Set-Cookie': cookie }) } });

/** The server's own words reach the screens, and its reason word chooses their way out. */
async function pelaMatriz<T>(pedido: Promise<T>): Promise<T> {
  try {
    return await pedido;
  } catch (erro) {
    if (erro instanceof RecusaDaMatriz) throw new Recusa(erro.status, erro.message, { motivo: erro.motivo });
    throw new Recusa(503, 'não consegui falar com o servidor agora');
  }
}
