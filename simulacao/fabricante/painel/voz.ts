/*
 * Puts on the window a set of orders that change the store, search, open and change products, and
 * switch screens. Those that ask the server go through `chamar` and `ouOMotivo`, so a failure
 * comes back as a sentence and not as a rejection. Prices cross this border in reais and are
 * turned to and from cents here.
 */
import { useEffect } from 'preact/hooks';
import { CATEGORIAS } from '../categorias.ts';
import type { Produto } from '../mercadorias.ts';
import type { Loja } from './lojas.tsx';
import { janela, type OrdensDaVoz } from './programa.ts';
import { chamar, Falha, textoDaFalha } from './sessao.ts';

interface Opcoes {
  loja: Loja;
  aoMudarLoja(loja: Loja): void;
  /** False where the panel has no such screen. */
  aoMostrar(tela: string): boolean;
  aoAbrirProduto(id: string): void;
}

/** The screen with the products reads them again. */
export const PRODUTO_MUDOU = 'nuvrapainel:produto-mudou';

const MOSTRADOS = 8;

/** Lets the desktop program do here what its shopkeeper asked for aloud, by the same calls as the buttons. */
export function useVoz({ loja, aoMudarLoja, aoMostrar, aoAbrirProduto }: Opcoes): void {
  // Without a dependency list this runs after each render, so the orders hold the current `loja`
  // and callbacks. The cleanup takes them off before the next set and at unmount.
  useEffect(() => {
    const endereco = `/api/stores/${loja.id}`;
    janela.__razidiDaVoz = {
      mudarLoja: ({ nome, categoria, aberta }) =>
        ouOMotivo(async () => {
          // Compared with undefined, so that `aberta: false` is still sent while fields not spoken
          // of stay out of the request.
          const corpo = {
            ...(nome !== undefined && { name: nome }),
            ...(categoria !== undefined && { categoria: categoriaDita(categoria) }),
            ...(aberta !== undefined && { aberta }),
          };
          const nova = await chamar<Loja>('PUT', endereco, { corpo });
          aoMudarLoja(nova);
          const { name, categoria: atual, aberta: agora } = nova;
          return { nome: name, categoria: atual, nomeDaCategoria: CATEGORIAS[atual], aberta: agora };
        }),
      procurarProdutos: (termo, limite = MOSTRADOS) =>
        ouOMotivo(async () => {
          const todos = await chamar<Produto[]>('GET', `${endereco}/produtos`);
          // Both sides are simplified, so "acai" finds "Açaí 500 ml". An empty term matches all
          // products, cut to `limite` below.
          const achados = todos.filter(({ nome }) => simples(nome).includes(simples(termo)));
          return {
            produtos: achados
              .slice(0, limite)
              .map(({ id, nome, preco }) => ({ id, nome, preco: preco / 100 })),
          };
        }),
      abrirProduto: async (id) => {
        aoAbrirProduto(id);
        return { ok: true };
      },
      mudarProduto: (id, { preco, estoque, ativo }) =>
        ouOMotivo(async () => {
          // 19.99 reais go out as 1999 cents, and `ativo` is turned round into `escondido`.
          const corpo = {
            ...(preco !== undefined && { preco: Math.round(preco * 100) }),
            ...(estoque !== undefined && { estoque }),
            ...(ativo !== undefined && { escondido: !ativo }),
          };
          await chamar('PUT', `${endereco}/produtos/${id}`, { corpo });
          // Sent only once the server has accepted the change, so that the product screen reads
          // the new values.
          dispatchEvent(new Event(PRODUTO_MUDOU));
          return {};
        }),
      mostrar: async (tela) => ({ ok: aoMostrar(simples(tela)) }),
    } satisfies OrdensDaVoz;
    return () => {
      delete janela.__razidiDaVoz;
    };
  });
}

/**
 * NFD splits a letter from its accent first; without it there would be no separate mark to remove.
 */
const simples = (texto: string): string => texto.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();

/**
 * Takes the category's name as spoken and gives back its key; an unknown one is thrown and reaches
 * the caller as `motivo`.
 */
function categoriaDita(dita: string): string {
  const achada = Object.entries(CATEGORIAS).find(([, nome]) => simples(nome) === simples(dita));
  if (!achada) throw new Falha(422, `não existe a categoria ${dita}`);
  return achada[0];
}

/** What went wrong is answered in a sentence that can be read aloud. */
async function ouOMotivo<T extends object>(trabalho: () => Promise<T>) {
  try {
    return { ok: true as const, ...(await trabalho()) };
  } catch (erro) {
    return { ok: false as const, motivo: `Não deu: ${textoDaFalha(erro)}.` };
  }
}
