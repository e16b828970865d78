/*
 * Shows the stock as a list and, in its place, the sheet of one product to change, add or delete.
 * Estoque keeps only the code of the open product and looks the product up in state.produtos at
 * each drawing. Ficha turns the typed fields into a product body for salvarProduto, or deletes
 * through pedir and then has the list loaded again.
 */
import { useState } from 'preact/hooks';
import { emReais } from '../valores.ts';
import {
  carregar,
  corpoDoProduto,
  type Produto,
  pedir,
  salvarProduto,
  state,
  tela,
  tentar,
} from './caixa.ts';
import { aoEnviar, emNumero } from './formulario.ts';
import { perguntar } from './janelas.ts';

/**
 * Its price of 0 is falsy, so Ficha leaves the price field blank and the required field has to be
 * filled in.
 */
const NOVO: Produto = { codigo: '', nome: '', preco: 0, estoque: 0, figura: '📦' };

export function Estoque() {
  // Null means that the list is shown. The code of NOVO opens a blank sheet, and another code
  // opens that product.
  const [aberto, setAberto] = useState<string | null>(null);
  // A code that is no longer among the products finds nothing, which brings the list back.
  const produto = aberto === '' ? NOVO : state.produtos.find(({ codigo }) => codigo === aberto);
  return (
    <main id="panelEstoque" class="panel active folha">
      <h1>Estoque</h1>
      {produto ? (
        <Ficha key={produto.codigo} produto={produto} aoFechar={() => setAberto(null)} />
      ) : (
        <>
          <ul>
            {state.produtos
              .filter(({ tipo }) => tipo !== 'comanda')
              .map(({ codigo, figura, nome, preco, estoque, vendido_por_peso }) => (
                <li key={codigo}>
                  <span class="nome">
                    {figura} {nome}
                    <small>
                      {codigo} · {String(estoque).replace('.', ',')} {vendido_por_peso ? 'kg ' : ''}em estoque
                      · {emReais(preco)}
                    </small>
                  </span>
                  <button type="button" onClick={() => setAberto(codigo)}>
                    Mudar
                  </button>
                </li>
              ))}
          </ul>
          <nav>
            <button type="button" class="principal" onClick={() => setAberto('')}>
              Novo produto
            </button>
          </nav>
        </>
      )}
    </main>
  );
}

/**
 * The fields are uncontrolled and take the product's values only when the sheet is mounted. The
 * key given by Estoque mounts a new sheet for another code, so nothing typed for one product stays
 * for the next.
 */
function Ficha({ produto, aoFechar }: { produto: Produto; aoFechar(): void }) {
  // Starts ticked with each sheet. Its checkbox has no name, so it stays out of campos and is read
  // from here.
  const [naVitrine, setNaVitrine] = useState(true);
  const {
    codigo,
    nome,
    preco,
    custo = 0,
    estoque,
    categoria = 'Geral',
    ncm = '',
    vendido_por_peso,
  } = produto;

  const salvar = aoEnviar('Não deu para salvar', async (campos) => {
    // A ticked checkbox without a value is sent as "on", and an unticked one is left out of the
    // form data.
    const porPeso = campos.vendido_por_peso === 'on';
    // The converted values come after the spread to replace the typed texts: a price of "4.50"
    // goes on as 4.5. The field for the code exists only for a new product, so for the others
    // campos carries none.
    const mudado = corpoDoProduto(produto, {
      ...campos,
      preco: emNumero(campos.preco),
      custo: emNumero(campos.custo),
      estoque: emNumero(campos.estoque),
      vendido_por_peso: porPeso,
      unidade: porPeso ? 'KG' : 'UN',
    });
    await salvarProduto(mudado, tela.levaProduto && naVitrine);
  });
  // Runs only after the question has been answered with yes. The sheet closes once the server has
  // deleted the product, before the reload, so it doesn't wait for the new list.
  const excluir = async () => {
    await pedir('/api/produtos/excluir', { codigo });
    aoFechar();
    await carregar();
  };

  return (
    <form class="ficha" onSubmit={salvar}>
      <label>
        Nome
        <input name="nome" defaultValue={nome} required />
      </label>
      <div class="lado-a-lado">
        {codigo === '' && (
          <label>
            Código
            <input name="codigo" inputMode="numeric" required />
          </label>
        )}
        <label>
          Preço
          <input
            name="preco"
            type="number"
            step="0.01"
            min="0.01"
            defaultValue={String(preco || '')}
            required
          />
        </label>
        <label>
          Custo
          <input name="custo" type="number" step="0.01" min="0" defaultValue={String(custo)} />
        </label>
        <label>
          Estoque
          <input name="estoque" type="number" step="0.001" defaultValue={String(estoque)} />
        </label>
        <label>
          Categoria
          <input name="categoria" defaultValue={categoria} />
        </label>
        <label>
          NCM
          <input name="ncm" inputMode="numeric" defaultValue={ncm} />
        </label>
      </div>
      <label class="marca">
        <input name="vendido_por_peso" type="checkbox" defaultChecked={vendido_por_peso} />
        Vendido por peso
      </label>
      {tela.levaProduto && (
        <label class="marca">
          <input
            type="checkbox"
            checked={naVitrine}
            onChange={(evento) => setNaVitrine(evento.currentTarget.checked)}
          />
          Também na Vitrine
        </label>
      )}
      <nav>
        <button type="submit" class="principal">
          Salvar
        </button>
        <button type="button" onClick={aoFechar}>
          Voltar
        </button>
        {codigo !== '' && (
          <button
            type="button"
            onClick={() =>
              perguntar(`Excluir ${nome} do cadastro?`, 'Sim', () =>
                tentar(excluir(), 'Não deu para excluir'),
              )
            }
          >
            Excluir
          </button>
        )}
      </nav>
    </form>
  );
}
