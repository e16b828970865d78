import { useState } from 'preact/hooks';
import { emReais } from '../valores.ts';
import {
  abrirComanda,
  adicionarAoCarrinho,
  calcularTotal,
  cancelarVenda,
  guardarComanda,
  mudarQuantidade,
  quantoEm,
  state,
  tela,
  tentar,
} from './caixa.ts';
import { abrirJanela, perguntar } from './janelas.ts';
import { abrirPagamento } from './pagamento.ts';

export function Venda() {
  const [busca, setBusca] = useState('');
  const procurado = busca.trim().toLowerCase();
  const aVenda = state.produtos.filter(({ tipo }) => tipo !== 'comanda');
  const produtos = aVenda.filter(
    ({ nome, codigo }) => nome.toLowerCase().includes(procurado) || codigo === procurado,
  );
  return (
    <main id="panelVendas" class="panel active vendas">
      <section class="produtos" aria-label="Produtos">
        <input
          type="search"
          placeholder="Nome ou código do produto"
          aria-label="Procurar produto"
          value={busca}
          onInput={(evento) => setBusca(evento.currentTarget.value)}
        />
        <div class="grade">
          {produtos.map((produto) => (
            <button
              key={produto.codigo}
              type="button"
              disabled={!state.caixa_aberto && !tela.comanda}
              onClick={() => adicionarAoCarrinho(produto)}
            >
              <span class="figura">{produto.figura}</span>
              <span class="nome">{produto.nome}</span>
              <strong>{emReais(produto.preco)}</strong>
            </button>
          ))}
        </div>
        {aVenda.length > 0 && produtos.length === 0 && <p class="vazio">Nenhum produto com “{busca}”.</p>}
      </section>
      <Carrinho />
    </main>
  );
}

const Carrinho = () => (
  <section class="carrinho" aria-label="Venda">
    <header>
      <h2>{tela.comanda?.nome ?? 'Venda'}</h2>
      {state.itens.length > 0 && !tela.comanda && (
        <button
          type="button"
          class="elo"
          onClick={() => perguntar('Cancelar esta venda?', 'Sim', cancelarVenda)}
        >
          Cancelar venda
        </button>
      )}
    </header>
    {state.itens.length === 0 ? (
      <p class="vazio">
        {state.caixa_aberto
          ? 'Toque num produto para começar.'
          : 'O caixa está fechado. Abra em “Caixa” para vender.'}
      </p>
    ) : (
      <ul>
        {state.itens.map(({ codigo, nome, quantidade, total }, indice) => (
          <li key={codigo}>
            <span class="nome">{nome}</span>
            <span class="quantidade">
              <button type="button" aria-label={`Menos ${nome}`} onClick={() => mudarQuantidade(indice, -1)}>
                −
              </button>
              {quantoEm(quantidade)}
              <button type="button" aria-label={`Mais ${nome}`} onClick={() => mudarQuantidade(indice, 1)}>
                +
              </button>
            </span>
            <strong>{emReais(total)}</strong>
          </li>
        ))}
      </ul>
    )}
    <footer>
      <p class="ajustes">
        <label>
          Desconto
          <input id="descontoInput" inputMode="decimal" placeholder="0,00" onInput={calcularTotal} />
        </label>
        <label>
          Acréscimo
          <input id="acrescimoInput" inputMode="decimal" placeholder="0,00" onInput={calcularTotal} />
        </label>
      </p>
      <p class="total">
        Total <strong id="total">{emReais(state.total)}</strong>
      </p>
      {tela.comanda && (
        <p class="ajustes">
          <button type="button" onClick={() => tentar(guardarComanda(), 'Não deu para guardar')}>
            Guardar
          </button>
          <button type="button" onClick={() => abrirComanda(null)}>
            Sair sem guardar
          </button>
          <button type="button" onClick={() => abrirJanela('modalDividir')}>
            Dividir a conta
          </button>
          <button type="button" onClick={() => abrirJanela('modalApagarVendaDeMesa')}>
            Apagar comanda
          </button>
        </p>
      )}
      <button type="button" class="principal" disabled={!state.caixa_aberto} onClick={abrirPagamento}>
        {state.itens.length > 0 ? 'Receber' : 'Receber outro valor'}
      </button>
    </footer>
  </section>
);
