/*
 * Lists, edits and imports the products of a store, and hands single ones over in the till's form.
 * Handlers first narrow down to what the store or account owns, then change those product objects
 * in place, so later requests see the result without a separate save. Prices are whole cents
 * inside the store, while the import and the till's form carry them in reais. Unusable input ends
 * in a thrown `Recusa`, except for incomplete import rows, which are tallied and passed over.
 */
import { randomInt, randomUUID } from 'node:crypto';
import type { Donos } from './donos.ts';
import type { Loja, Lojas } from './lojas.ts';
import type { Produto } from './mercadorias.ts';
import { Recusa } from './recusa.ts';
import { type Corpo, type Rotas, simOuNaoSeVier, texto, textoSeVier } from './rotas.ts';

interface Dados {
  donos: Donos;
  lojas: Lojas;
}

/** What the stores sell, as the panel changes it and as it travels from and to the shops' own programs. */
export function rotasDosProdutos({ donos: { comConta, comLoja }, lojas }: Dados): Rotas {
  return {
    'GET /api/stores/:loja/produtos': comLoja((loja) => loja.produtos),

    'PUT /api/stores/:loja/produtos/:produto': comLoja(({ produtos }, { corpo, partes }) => {
      const produto = produtos.find(({ id }) => id === partes.produto);
      if (!produto) throw new Recusa(404, 'este produto não é desta loja');
      return Object.assign(produto, mudancasDe(corpo));
    }),

    /** A file of the point of sale, or the one product that its shopkeeper has just saved. */
    'POST /api/importar-do-pdv': comConta((conta, { corpo }) => {
      // Searched only among the account's own stores, so somebody else's id gets the same 404 as
      // an unknown one.
      const loja = lojas.de(conta.id).find(({ id }) => id === corpo.store_id);
      if (!loja) throw new Recusa(404, 'esta loja não é desta conta');
      // `Object` turns a missing or null file into an empty object, so the request ends in the 422
      // below instead of a TypeError.
      const { produtos }: { produtos?: unknown } = Object(corpo.arquivo);
      if (!Array.isArray(produtos)) throw new Recusa(422, 'o arquivo não tem produtos');
      const contagem = { criados: 0, atualizados: 0, sem_foto: 0, ignorados: [] as object[] };
      for (const linha of produtos) importar(loja, Object(linha), contagem);
      return contagem;
    }),

    /** In the till's own form. One that never had a code gets one, for the till sells by nothing else. */
    'POST /api/products/:produto/para-o-caixa': comConta((conta, { partes }) => {
      const produto = lojas
        .de(conta.id)
        .flatMap((loja) => loja.produtos)
        .find(({ id }) => id === partes.produto);
      if (!produto) throw new Recusa(404, 'este produto não é da sua loja');
      // Has to be noted before the next line fills the code in. The code stays on the product, so
      // a second call returns the same one with `codigo_gerado` false.
      const codigo_gerado = !produto.codigo;
      produto.codigo ||= `V${randomInt(10_000, 100_000)}`;
      const { codigo, nome, preco, figura } = produto;
      return { codigo, nome, preco: preco / 100, estoque: 0, figura, codigo_gerado };
    }),
  };
}

/** Only what was sent, and nothing at all when one of the fields is refused. */
function mudancasDe(corpo: Corpo): Partial<Produto> {
  // Only undefined means "not sent": a null goes on to the field's check and is refused. An
  // `estoque` of 0 also sets `esgotado`, and 3 clears it.
  const { nome, preco, estoque } = corpo;
  const escondido = simOuNaoSeVier(corpo, 'escondido');
  return {
    ...(nome !== undefined && { nome: texto(corpo, 'nome', 'o produto precisa de um nome').trim() }),
    ...(preco !== undefined && { preco: precoDe(preco) }),
    ...(estoque !== undefined && { estoque: estoqueDe(estoque), esgotado: estoque === 0 }),
    ...(escondido !== undefined && { escondido }),
  };
}

interface Contagem {
  criados: number;
  atualizados: number;
  sem_foto: number;
  ignorados: object[];
}

function importar(loja: Loja, linha: Corpo, contagem: Contagem): void {
  const [codigo, nome] = [textoSeVier(linha, 'codigo'), textoSeVier(linha, 'nome')?.trim()];
  // Rounding removes the floating-point error: 19.99 * 100 is 1998.9999999999998 and becomes 1999.
  // A missing price becomes NaN.
  const preco = Math.round(Number(linha.preco) * 100);
  // Written as `!(preco > 0)` because NaN would slip through `preco <= 0`.
  if (!codigo || !nome || !(preco > 0)) {
    contagem.ignorados.push({
      codigo,
      motivo: nome ? 'o produto está sem preço' : 'o produto está sem nome',
    });
    return;
  }
  // The code is what identifies a product, so a code repeated within one file updates the product
  // that its first row created.
  const antigo = loja.produtos.find((um) => um.codigo === codigo);
  if (antigo) {
    Object.assign(antigo, { nome, preco });
    contagem.atualizados++;
  } else {
    const novo: Produto = {
      id: randomUUID(),
      codigo,
      nome,
      preco,
      descricao: '',
      figura: textoSeVier(linha, 'figura') ?? '📦',
      categoria: 'Do caixa',
    };
    loja.produtos.push(novo);
    contagem.criados++;
  }
  // Ignored rows have returned by now, so this counts accepted ones only.
  if (!linha.foto) contagem.sem_foto++;
}

/**
 * Takes cents and converts nothing: 1250 passes, while "1250" and 12.5 are refused.
 */
function precoDe(preco: unknown): number {
  if (!Number.isSafeInteger(preco) || Number(preco) <= 0)
    throw new Recusa(422, 'o produto precisa de um preço');
  return Number(preco);
}

function estoqueDe(estoque: unknown): number {
  if (typeof estoque !== 'number' || !(estoque >= 0)) throw new Recusa(422, 'quantos tem no estoque?');
  return estoque;
}
