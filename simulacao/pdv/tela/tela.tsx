import { useState } from 'preact/hooks';
import { emReais } from '../valores.ts';
import {
  ABAS,
  abrirPagamento,
  adicionarAoCarrinho,
  fecharPagamento,
  mostrarPixAoCliente,
  mudarQuantidade,
  podeAtualizar,
  selecionarMetodo,
  state,
  tela,
  toggleCaixa,
  trocarTab,
} from './caixa.ts';
import { Estoque } from './estoque.tsx';
import { Mesas } from './mesas.tsx';
import { Recados } from './recados.tsx';

const FORMAS = ['Dinheiro', 'PIX', 'Cartão', 'Fiado'];

export function Tela() {
  return (
    <>
      <header class="topo">
        <strong>{state.nome_loja || 'NuvraPDV'}</strong>
        <nav>
          {ABAS.map(({ aba, nome, tecla }) => (
            <button
              key={aba}
              type="button"
              data-tab={aba}
              class={aba === tela.aba ? 'active' : ''}
              onClick={() => trocarTab(aba)}
            >
              {nome} <kbd>{tecla}</kbd>
            </button>
          ))}
        </nav>
        <button type="button" class="sair" onClick={sair}>
          Sair
        </button>
      </header>
      {tela.versaoNova && (
        <p class="faixa">
          Saiu uma versão nova do NuvraPDV.
          {podeAtualizar() ? (
            <a class="botao" href="acao-atualizar-caixa">
              Atualizar agora
            </a>
          ) : (
            ' Ela entra quando o caixa for aberto de novo.'
          )}
        </p>
      )}
      {tela.aba === 'vendas' && <Vendas />}
      {tela.aba === 'caixa' && <Caixa />}
      {tela.aba === 'cardapio' && <Cardapio />}
      {tela.aba === 'mesas' && <Mesas />}
      {tela.aba === 'estoque' && <Estoque />}
      <Recados />
    </>
  );
}

async function sair(): Promise<void> {
  await fetch('/api/auth/sair', { method: 'POST' });
  location.assign('/');
}

function Vendas() {
  const [busca, setBusca] = useState('');
  const procurado = busca.trim().toLowerCase();
  const produtos = state.produtos.filter(
    ({ nome, codigo }) => nome.toLowerCase().includes(procurado) || codigo === procurado,
  );
  return (
    <main class="vendas">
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
              disabled={!state.caixa_aberto}
              onClick={() => adicionarAoCarrinho(produto)}
            >
              <span class="figura">{produto.figura}</span>
              <span class="nome">{produto.nome}</span>
              <strong>{emReais(produto.preco)}</strong>
            </button>
          ))}
        </div>
        {state.produtos.length > 0 && produtos.length === 0 && (
          <p class="vazio">Nenhum produto com “{busca}”.</p>
        )}
      </section>
      <section class="carrinho" aria-label="Venda">
        <h2>Venda</h2>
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
                  <button
                    type="button"
                    aria-label={`Menos ${nome}`}
                    onClick={() => mudarQuantidade(indice, -1)}
                  >
                    −
                  </button>
                  {quantidade}
                  <button
                    type="button"
                    aria-label={`Mais ${nome}`}
                    onClick={() => mudarQuantidade(indice, 1)}
                  >
                    +
                  </button>
                </span>
                <strong>{emReais(total)}</strong>
              </li>
            ))}
          </ul>
        )}
        <footer>
          <p class="total">
            Total <strong id="total">{emReais(state.total)}</strong>
          </p>
          {tela.pagando ? (
            <div class="formas">
              {FORMAS.map((forma) => (
                <button key={forma} type="button" class="principal" onClick={() => selecionarMetodo(forma)}>
                  {forma}
                </button>
              ))}
              <button type="button" onClick={mostrarPixAoCliente}>
                Mostrar o QR ao cliente
              </button>
              <button type="button" onClick={fecharPagamento}>
                Voltar
              </button>
            </div>
          ) : (
            <button
              type="button"
              class="principal"
              disabled={state.itens.length === 0}
              onClick={abrirPagamento}
            >
              Receber
            </button>
          )}
        </footer>
      </section>
    </main>
  );
}

function Caixa() {
  const { aberto, vendas, total } = tela.resumo;
  return (
    <main class="folha">
      <h1>{aberto ? 'O caixa está aberto' : 'O caixa está fechado'}</h1>
      <dl>
        <dt>Vendas de hoje</dt>
        <dd>{vendas}</dd>
        <dt>Recebido hoje</dt>
        <dd>{emReais(total)}</dd>
      </dl>
      <button type="button" class={aberto ? '' : 'principal'} onClick={() => toggleCaixa()}>
        {aberto ? 'Fechar o caixa' : 'Abrir o caixa'}
      </button>
    </main>
  );
}

function Cardapio() {
  return (
    <main class="folha">
      <h1>Cardápio de hoje</h1>
      <ul>
        {tela.pratos.map(({ codigo, nome, descricao, preco, esgotado }) => (
          <li key={codigo} class={esgotado ? 'esgotado' : ''}>
            <span class="nome">
              {nome}
              <small>{esgotado ? 'Esgotado hoje' : descricao}</small>
            </span>
            <strong>{emReais(preco)}</strong>
          </li>
        ))}
      </ul>
      {tela.cardapioNoAr !== null && (
        <p>{tela.cardapioNoAr ? 'Está na Vitrine agora.' : 'Não está na Vitrine.'}</p>
      )}
      <nav>
        <a class="botao principal" href="acao-publicar-cardapio">
          Pôr na Vitrine
        </a>
        <a class="botao" href="acao-esconder-cardapio">
          Tirar da Vitrine
        </a>
        <a class="botao" href="acao-cardapio-whatsapp">
          Mandar no WhatsApp
        </a>
      </nav>
    </main>
  );
}
