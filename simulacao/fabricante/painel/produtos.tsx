/*
 * Draws a store's products as a list or, when `aberto` matches one of them, that product as a
 * form. The products are read when the store is set and again at each `PRODUTO_MUDOU`, so a change
 * made by voice shows here too. Saving sends the change, reads the list again, then shows a notice
 * and, where the program around the page can do it, goes to an address that names the product.
 * Which product is open is kept by the parent and changed through `aoAbrir`.
 */
import { useEffect, useState } from 'preact/hooks';
import type { Produto } from '../mercadorias.ts';
import { dinheiro } from '../valores.ts';
import { Botao } from './botao.tsx';
import { janela } from './programa.ts';
import { recado } from './recados.tsx';
import { chamar } from './sessao.ts';
import { PRODUTO_MUDOU } from './voz.ts';

interface Opcoes {
  loja: string;
  /** The product being edited; empty for none. */
  aberto: string;
  aoAbrir(produto: string): void;
}

/** What the store sells. With a program around the page that can do it, a saved product goes to the till as well. */
export function Produtos({ loja, aberto, aoAbrir }: Opcoes) {
  const [produtos, setProdutos] = useState<Produto[] | null>(null);
  // A failed read is swallowed and leaves the list as it was, so a save whose reload fails still
  // ends in its notice.
  const buscar = () => chamar<Produto[]>('GET', `/api/stores/${loja}/produtos`).then(setProdutos, () => {});
  useEffect(() => {
    buscar();
    addEventListener(PRODUTO_MUDOU, buscar);
    // Cleanup removes the same function that this run added; another `loja` then registers a
    // `buscar` with its own address.
    return () => removeEventListener(PRODUTO_MUDOU, buscar);
  }, [loja]);

  // While the list is loading, or when no id matches, this is undefined and the list is drawn
  // instead of the form.
  const produto = produtos?.find(({ id }) => id === aberto);
  return (
    <main class="cartoes">
      <section>
        <h2>Produtos</h2>
        {produtos === null && <p class="suave">Buscando os produtos…</p>}
        {produto ? (
          <Ficha
            key={produto.id}
            produto={produto}
            aoFechar={() => aoAbrir('')}
            aoSalvar={async (mudanca) => {
              // When the server refuses, the rejection leaves here: nothing is reloaded, and
              // `salvar` stops before its notice.
              await chamar('PUT', `/api/stores/${loja}/produtos/${produto.id}`, { corpo: mudanca });
              await buscar();
            }}
          />
        ) : (
          <ul class="produtos">
            {produtos?.map(({ id, figura, nome, preco, estoque, escondido }) => (
              <li key={id}>
                <span>
                  {figura} {nome}
                </span>
                <small>
                  {escondido && 'Fora da vitrine · '}
                  {estoque !== undefined && `${estoque} no estoque · `}
                  {dinheiro(preco)}
                </small>
                <Botao aoTocar={() => aoAbrir(id)}>Mudar</Botao>
              </li>
            ))}
          </ul>
        )}
      </section>
    </main>
  );
}

interface DaFicha {
  produto: Produto;
  aoSalvar(mudanca: Partial<Produto>): Promise<void>;
  aoFechar(): void;
}

/**
 * The fields copy the product once, at mount. The caller's `key` mounts a new form for another
 * product, while a reload of the same one keeps what was typed.
 */
function Ficha({ produto, aoSalvar, aoFechar }: DaFicha) {
  const [nome, setNome] = useState(produto.nome);
  // Cents become reais for the field, 1999 giving "19.99". On the way back 19.99 * 100 falls just
  // short of 1999 in floating point, hence the rounding in `salvar`.
  const [preco, setPreco] = useState(String(produto.preco / 100));
  // An uncounted stock shows as an empty field, and an empty field is left out of the change
  // instead of being sent as 0.
  const [estoque, setEstoque] = useState(String(produto.estoque ?? ''));
  const [naVitrine, setNaVitrine] = useState(!produto.escondido);
  const [noCaixa, setNoCaixa] = useState(true);
  const leva = useLevaProduto();

  async function salvar(): Promise<void> {
    await aoSalvar({
      nome,
      preco: Math.round(Number(preco) * 100),
      ...(estoque !== '' && { estoque: Number(estoque) }),
      escondido: !naVitrine,
    });
    recado('Salvo.');
    // Comes last because it navigates: the product must be saved before the program is told of it.
    if (leva && noCaixa) location.assign(`acao-produto-no-caixa-${encodeURIComponent(produto.id)}`);
  }

  return (
    <>
      <label class="campo">
        Nome do produto
        <input value={nome} onInput={(evento) => setNome(evento.currentTarget.value)} />
      </label>
      <label class="campo">
        Preço
        <input
          type="number"
          step="0.01"
          value={preco}
          onInput={(evento) => setPreco(evento.currentTarget.value)}
        />
      </label>
      <label class="campo">
        Estoque
        <input
          type="number"
          min="0"
          placeholder="sem contar"
          value={estoque}
          onInput={(evento) => setEstoque(evento.currentTarget.value)}
        />
      </label>
      <label class="marca">
        <input
          type="checkbox"
          checked={naVitrine}
          onChange={(evento) => setNaVitrine(evento.currentTarget.checked)}
        />
        Aparece na vitrine
      </label>
      {leva && (
        <label class="marca">
          <input
            type="checkbox"
            checked={noCaixa}
            onChange={(evento) => setNoCaixa(evento.currentTarget.checked)}
          />
          Também no caixa
        </label>
      )}
      <footer>
        <Botao principal aoTocar={salvar}>
          Salvar
        </Botao>
        <Botao aoTocar={aoFechar}>Voltar</Botao>
      </footer>
    </>
  );
}

/** The program says so after each load, which may be after this screen was drawn. */
function useLevaProduto(): boolean {
  // Covers a flag set before this screen was drawn; the callback below covers one set later.
  const [leva, setLeva] = useState(janela.__cascaLevaProduto === true);
  useEffect(() => {
    janela.prepararCaixinhaDaVitrine = () => setLeva(janela.__cascaLevaProduto === true);
    return () => {
      delete janela.prepararCaixinhaDaVitrine;
    };
  }, []);
  return leva;
}
