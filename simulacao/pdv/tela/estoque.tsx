import { useState } from 'preact/hooks';
import { emReais } from '../valores.ts';
import { corpoDoProduto, type Produto, salvarProduto, state, tela } from './caixa.ts';

export function Estoque() {
  const [aberto, setAberto] = useState('');
  const produto = state.produtos.find(({ codigo }) => codigo === aberto);
  return (
    <main id="panelEstoque" class="panel active folha">
      <h1>Estoque</h1>
      {produto ? (
        <Ficha produto={produto} aoFechar={() => setAberto('')} />
      ) : (
        <ul>
          {state.produtos
            .filter(({ tipo }) => tipo !== 'comanda')
            .map(({ codigo, figura, nome, preco, estoque }) => (
              <li key={codigo}>
                <span class="nome">
                  {figura} {nome}
                  <small>
                    {codigo} · {estoque} em estoque · {emReais(preco)}
                  </small>
                </span>
                <button type="button" onClick={() => setAberto(codigo)}>
                  Mudar
                </button>
              </li>
            ))}
        </ul>
      )}
    </main>
  );
}

function Ficha({ produto, aoFechar }: { produto: Produto; aoFechar(): void }) {
  const [naVitrine, setNaVitrine] = useState(true);

  async function salvar(evento: SubmitEvent): Promise<void> {
    evento.preventDefault();
    if (!(evento.currentTarget instanceof HTMLFormElement)) return;
    const campos = new FormData(evento.currentTarget);
    const mudado = corpoDoProduto(produto, {
      nome: String(campos.get('nome')),
      preco: Number(campos.get('preco')),
    });
    await salvarProduto(mudado, tela.levaProduto && naVitrine);
  }

  return (
    <form class="ficha" onSubmit={salvar}>
      <label>
        Nome
        <input name="nome" defaultValue={produto.nome} required />
      </label>
      <label>
        Preço
        <input
          name="preco"
          type="number"
          step="0.01"
          min="0.01"
          defaultValue={String(produto.preco)}
          required
        />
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
      </nav>
    </form>
  );
}
