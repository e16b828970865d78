/*
 * Builds a table of POST handlers over the open book, each wrapped by comChave, which checks the
 * key, runs the handler and adds success to its result. Handlers read the live dados object and
 * write through livro.mudar, so a change is on the disk before the answer goes out. A tab that is
 * not found comes back as an ordinary answer with a text to show, while an unusable request or an
 * unknown product throws Recusa. Fiscal notes are the one case that goes out to matriz.
 */
import { Recusa } from '../fabricante/recusa.ts';
import { type Chegada, type Corpo, type Rotas, textoSeVier } from '../fabricante/rotas.ts';
import { imprimir } from './impressora.ts';
import type { Comanda, LivroAberto } from './livro.ts';
import type { Matriz } from './matriz.ts';
import { lerProduto } from './produtos.ts';
import { emReais, totalDe } from './valores.ts';

interface Opcoes {
  livro: LivroAberto;
  matriz: Matriz;
  /** Throws unless the body carries the key of the link file. */
  conferirChave(corpo: Corpo): void;
}

/** What the maker's other programs on this computer may ask the point of sale, with the key of its link file. */
export function rotasDoAtendimento({ livro, matriz, conferirChave }: Opcoes): Rotas {
  // mudar assigns into this same object, so dados.comandas and the like are current on every read.
  // A list taken out of it before a mudar call is the old list.
  const { dados } = livro;
  const texto = (corpo: Corpo, campo: string) => textoSeVier(corpo, campo)?.trim() ?? '';
  const comChave =
    (atender: (corpo: Corpo) => object | Promise<object>) =>
    async ({ corpo }: Chegada) => {
      conferirChave(corpo);
      return { success: true, ...(await atender(corpo)) };
    };
  /** Without the field the one account of this computer is meant; an empty one names no account of it. */
  const donoDe = (corpo: Corpo): string => textoSeVier(corpo, 'db_id') ?? dados.conta?.db_id ?? '';

  return {
    'POST /api/atendimento/conta': comChave((corpo) => {
      // A tab that nobody has claimed has an empty telefone, and mesmoTelefone refuses empty
      // numbers, so a request without a number finds no tab.
      const comanda = dados.comandas.find(({ telefone }) =>
        mesmoTelefone(telefone, texto(corpo, 'telefone')),
      );
      return comanda
        ? { tem_conta: true, texto: textoDaConta(comanda) }
        : {
            tem_conta: false,
            texto: 'Não achei uma conta aberta neste número. Me mande o código que está no papel da comanda.',
          };
    }),

    'POST /api/atendimento/identificar': comChave((corpo) => {
      const telefone = texto(corpo, 'telefone');
      const comanda = dados.comandas.find(({ codigo }) => mesmoCodigo(codigo, texto(corpo, 'codigo')));
      if (!comanda) {
        return {
          achou: false,
          motivo: 'nao_achei',
          texto: 'Não achei essa comanda. Confira o código no papel.',
        };
      }
      if (comanda.telefone && !mesmoTelefone(comanda.telefone, telefone)) {
        return { achou: false, motivo: 'de_outra_pessoa', texto: 'Essa comanda já está com outro número.' };
      }
      // The tab is replaced by a copy that has the phone. The bill below can still use the old
      // object, since its name and items did not change.
      livro.mudar({ comandas: dados.comandas.map((uma) => (uma === comanda ? { ...uma, telefone } : uma)) });
      return { achou: true, texto: textoDaConta(comanda) };
    }),

    'POST /api/atendimento/clientes': comChave((corpo) => {
      const busca = texto(corpo, 'busca').toLowerCase();
      const achados = dados.clientes.filter(
        ({ nome, telefone }) => nome.toLowerCase().includes(busca) || telefone.includes(busca),
      );
      // Customers without a phone are counted, not listed. In a new book an empty search finds
      // four, so three are returned and sem_telefone is 1.
      const clientes = achados.filter(({ telefone }) => telefone);
      return { tem_conta: dados.conta !== null, clientes, sem_telefone: achados.length - clientes.length };
    }),

    'POST /api/atendimento/diagnostico': comChave(() => {
      const vezes = new Map<string, number>();
      for (const { quando } of dados.vendas) vezes.set(`${quando}`, (vezes.get(`${quando}`) ?? 0) + 1);
      const colisoes = [...vezes].filter(([, quantas]) => quantas > 1).map(([quando]) => quando);
      const tudo_bem = colisoes.length === 0;
      return {
        tudo_bem,
        achado: { colisoes },
        recado: tudo_bem
          ? 'Não achei nada de errado com as suas vendas.'
          : `Achei ${colisoes.length} venda(s) gravada(s) duas vezes.`,
      };
    }),

    'POST /api/atendimento/mercadopago': comChave((corpo) => {
      const dono = donoDe(corpo);
      // Takes this owner's credential out and leaves the rest in outras, so removing means saving
      // outras, and writing means adding the key back. Other accounts' entries pass through
      // unchanged.
      const { [dono]: guardada, ...outras } = dados.credenciais;
      if (corpo.remover === true) {
        livro.mudar({ credenciais: outras });
        return { removido: true };
      }
      const token = texto(corpo, 'token');
      if (!token) return { consulta: true, sabe: true, configurado: guardada !== undefined, motivo: '' };
      const taxa = corpo.taxa_cartao;
      // The token is replaced, while public_key and taxa_cartao keep their stored values when not
      // sent. A numeric fee of 0 is taken as given.
      livro.mudar({
        credenciais: {
          ...outras,
          [dono]: {
            token,
            public_key: textoSeVier(corpo, 'public_key') ?? guardada?.public_key ?? '',
            taxa_cartao: typeof taxa === 'number' ? taxa : (guardada?.taxa_cartao ?? 0),
          },
        },
      });
      return {};
    }),

    'POST /api/atendimento/nfce': comChave(async ({ pedido }) => {
      if (typeof pedido !== 'object' || pedido === null) throw new Recusa(422, 'faltou o pedido');
      if (!dados.nota || !dados.conta) {
        throw new Recusa(409, 'a nota fiscal ainda não foi configurada neste caixa', { configurado: false });
      }
      // The law lets a shop sell without internet and hand the note in later.
      const emitida = await matriz.emitirNota(dados.conta.db_id).catch(() => null);
      // Any rejection by matriz, a refusal as much as a lost connection, has become null by now
      // and leads to the contingency note.
      const chave = emitida?.chave ?? '9'.repeat(44);
      // A key of 44 characters prints as eleven groups of four; the lookahead keeps a space off
      // the end. A printer failure does not throw here but travels back in impressao.
      const impressao = imprimir('NFC-e', [
        dados.conta.nomeDaLoja,
        'Documento Auxiliar da Nota Fiscal de Consumidor',
        ...(emitida ? [] : ['EMITIDA EM CONTINGÊNCIA']),
        chave.replace(/(.{4})(?=.)/g, '$1 '),
      ]);
      return { configurado: true, chave, contingencia: emitida === null, impressao };
    }),

    'POST /api/atendimento/nfce/estado': comChave(() =>
      dados.nota
        ? { configurado: true, motivo: '', ...dados.nota }
        : { configurado: false, motivo: 'Falta o certificado digital da loja.' },
    ),

    'POST /api/atendimento/cardapio': comChave(() => {
      const loja = dados.conta?.nomeDaLoja ?? '';
      const linhas = dados.pratos
        .filter(({ esgotado }) => !esgotado)
        .map(({ nome, preco, descricao }) => `*${nome}* — ${emReais(preco)}\n${descricao}`);
      return { loja, pratos: dados.pratos, texto: ['*Cardápio de hoje*', ...linhas].join('\n\n') };
    }),

    'POST /api/atendimento/produto': comChave((corpo) => {
      const produto = dados.produtos.find(({ codigo }) => codigo === texto(corpo, 'codigo'));
      if (!produto) throw new Recusa(404, 'não achei esse produto no caixa');
      return { produto };
    }),

    'POST /api/atendimento/produto/gravar': comChave((corpo) => {
      const escrito = lerProduto(Object(corpo.produto));
      // The first reading serves to find the code. When the product exists, the sent fields are
      // laid over the stored ones and read again: sending 101 with a new price carries its stock
      // of 40 along.
      const antigo = dados.produtos.find(({ codigo }) => codigo === escrito.codigo);
      // What was not sent stays as it was, the stock above all.
      const novo = antigo ? lerProduto({ ...antigo, ...Object(corpo.produto) }) : escrito;
      // Objects are compared, not codes, so a new product removes nothing. An edited one moves to
      // the end of the list.
      const outros = dados.produtos.filter((produto) => produto !== antigo);
      livro.mudar({ produtos: [...outros, novo] });
      return { criado: !antigo };
    }),
  };
}

export function textoDaConta({ nome, itens }: Comanda): string {
  const linhas = itens.map(
    (item) => `${item.quantidade}x ${item.nome} — ${emReais(item.quantidade * item.preco_unitario)}`,
  );
  return [`A sua conta (${nome}):`, ...linhas, `*Total: ${emReais(totalDe(itens))}*`].join('\n');
}

/** With the country code or without it. */
const mesmoTelefone = (um: string, outro: string): boolean => {
  // Keeps the last eleven digits, so +55 11 90000-0101 and 11900000101 both become 11900000101.
  const nacional = (telefone: string) => telefone.replace(/\D/g, '').slice(-11);
  // Without the first test, two numbers that have no digits would count as equal.
  return nacional(um) !== '' && nacional(um) === nacional(outro);
};

/** People leave out the letters, the zeros in front and the hyphens of what the paper says. */
const mesmoCodigo = (um: string, outro: string): boolean => {
  // TMP-004-7312 becomes 0047312 and then 47312, which is also what "4 7312" gives.
  const digitos = (codigo: string) => codigo.replace(/\D/g, '').replace(/^0+/, '');
  return digitos(um) !== '' && digitos(um) === digitos(outro);
};
