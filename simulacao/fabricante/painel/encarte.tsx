/*
 * Builds the poster from the store's products and lets the owner choose its title and what goes on
 * it. The products are fetched for the current store, while the ticks and the title live only in
 * the page. One filtered list feeds both the printed section and the television component, so the
 * two show the same offers and follow each tick.
 */
import { useEffect, useState } from 'preact/hooks';
import type { Produto } from '../mercadorias.ts';
import { dinheiro } from '../valores.ts';
import type { Loja } from './lojas.tsx';
import { NaTv } from './naTv.tsx';
import { chamar, textoDaFalha } from './sessao.ts';

/** A poster of the day's offers, to print or to photograph. */
export function Encarte({ loja }: { loja: Loja }) {
  const [produtos, setProdutos] = useState<Produto[]>([]);
  // Ids that the owner unticked. Keeping the exclusions rather than the choices puts products on
  // the poster as soon as they arrive.
  const [fora, setFora] = useState<string[]>([]);
  const [titulo, setTitulo] = useState('Ofertas de hoje');
  const [falha, setFalha] = useState('');

  useEffect(() => {
    chamar<Produto[]>('GET', `/api/stores/${loja.id}/produtos`).then(setProdutos, (erro) =>
      setFalha(textoDaFalha(erro)),
    );
  }, [loja.id]);

  // A hidden product stays off the poster even while its box is ticked. With a, b and c loaded, b
  // hidden and c in `fora`, only a is left.
  const noCartaz = produtos.filter(({ id, escondido }) => !escondido && !fora.includes(id));
  return (
    <main class="encarte">
      <section class="escolhas">
        <h1>Encarte</h1>
        <label class="campo">
          Título
          <input value={titulo} maxLength={40} onInput={(evento) => setTitulo(evento.currentTarget.value)} />
        </label>
        {/* Above the products: the televisions that are found must not appear below the edge of the window. */}
        <NaTv cartaz={{ loja: loja.name, titulo, produtos: noCartaz }} />
        {falha && <p class="erro">{falha}</p>}
        {produtos.map(({ id, nome }) => (
          <label key={id} class="marca">
            <input
              type="checkbox"
              checked={!fora.includes(id)}
              onChange={(evento) =>
                setFora(evento.currentTarget.checked ? fora.filter((um) => um !== id) : [...fora, id])
              }
            />
            {nome}
          </label>
        ))}
        <button type="button" class="principal" onClick={() => print()}>
          Imprimir o encarte
        </button>
      </section>
      <section class="cartaz">
        <p>{loja.name}</p>
        <h2>{titulo}</h2>
        <ul>
          {noCartaz.map(({ id, figura, nome, preco }) => (
            <li key={id}>
              <span class="figura">{figura}</span>
              {nome}
              <strong>{dinheiro(preco)}</strong>
            </li>
          ))}
        </ul>
      </section>
    </main>
  );
}
