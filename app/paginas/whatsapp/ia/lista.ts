import { emReais } from '../../../base/reais.ts';
import type { CadastroLido, ProdutoLido, ProdutoParaCadastrar } from '../contrato.ts';

/** A product on its way into the till, as the shopkeeper corrects it. */
export interface Item extends ProdutoLido {
  marcado: boolean;
  /** As typed. */
  precoEscrito: string;
}

export interface Lista {
  papel: 'lista';
  chave: number;
  estado: 'aberta' | 'gravando' | 'feita';
  naVitrine: boolean;
  itens: readonly Item[];
  recusados: readonly { nome: string; motivo: string }[];
}

export const emItens = (produtos: (CadastroLido & { ok: true })['produtos']): Item[] =>
  produtos.map((produto) => ({
    ...produto,
    // It would enter as another product: that is for the shopkeeper to want.
    marcado: !produto.semCodigo,
    precoEscrito: emReais(produto.preco).replace('R$ ', ''),
  }));

/** Null for what is no price. "1.299" is more than a thousand, "12.90" is not. */
export function lerPreco(escrito: string): number | null {
  const limpo = escrito.replace(/r\$|\s/gi, '');
  const semMilhar =
    limpo.includes(',') || /^\d{1,3}(?:\.\d{3})+$/.test(limpo) ? limpo.replaceAll('.', '') : limpo;
  const valor = limpo === '' ? Number.NaN : Number(semMilhar.replace(',', '.'));
  return Number.isFinite(valor) && valor > 0 ? Math.round(valor * 100) / 100 : null;
}

const temPreco = ({ precoEscrito }: Item): boolean => lerPreco(precoEscrito) !== null;

/** What has no price cannot be registered. */
export const marcar = (item: Item, marcado: boolean): Item => ({
  ...item,
  marcado: marcado && temPreco(item),
});

/** Who puts a price right wants the product in. */
export function comPreco(item: Item, precoEscrito: string): Item {
  const preco = lerPreco(precoEscrito);
  if (preco === null) return { ...item, precoEscrito, marcado: false };
  return { ...item, precoEscrito, preco, marcado: item.marcado || !temPreco(item) };
}

/** What registering it will do. */
export function fatosDo({ codigo, preco, categoria, estoque, existe, semCodigo }: Item): {
  texto: string;
  muda: boolean;
} {
  const muda = existe !== undefined && !semCodigo && Math.abs(existe.preco - preco) > 0.004;
  const oQueHa = () => {
    if (semCodigo) return 'já existe na Vitrine SEM código — este vai entrar como outro produto';
    if (!existe) return 'novo';
    return muda
      ? `já existe: hoje ${emReais(existe.preco)} → passa a ${emReais(preco)}`
      : 'já existe — mesmo preço';
  };
  const fatos = [
    // Codes that the program made up tell the shopkeeper nothing.
    /^\d{8,14}$/.test(codigo) && `código ${codigo}`,
    oQueHa(),
    estoque !== undefined && `estoque ${estoque}`,
    categoria,
  ];
  return { texto: fatos.filter(Boolean).join(' · '), muda };
}

export const paraCadastrar = (itens: readonly Item[]): ProdutoParaCadastrar[] =>
  itens
    .filter(({ marcado }) => marcado)
    .map(({ nome, preco, codigo, categoria, estoque }) => ({
      nome,
      preco,
      codigo,
      categoria,
      ...(estoque !== undefined && { estoque }),
    }));
