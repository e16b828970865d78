import './janelas.css';
import { emReais } from '../valores.ts';
import { Ajustes } from './ajustes.tsx';
import {
  ABAS,
  abrirOuFechar,
  desenhar,
  podeAtualizar,
  state,
  tela,
  tentar,
  toggleCaixa,
  trocarTab,
} from './caixa.ts';
import { Estoque } from './estoque.tsx';
import { Mesas } from './mesas.tsx';
import { Janelas } from './molduras.tsx';
import { Clientes, Dashboard } from './numeros.tsx';
import { Recados } from './recados.tsx';
import { Venda } from './venda.tsx';

export function Tela() {
  return (
    <>
      <header class="topo">
        <strong>{state.nome_loja || 'NuvraPDV'}</strong>
        <nav class="tabs">
          {ABAS.map(({ aba, nome, tecla }) => (
            <button
              key={aba}
              type="button"
              data-tab={aba}
              class={aba === tela.aba ? 'active' : ''}
              onClick={() => trocarTab(aba)}
            >
              {nome} {tecla && <kbd>{tecla}</kbd>}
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
      {tela.aba === 'vendas' && <Venda />}
      {tela.aba === 'caixa' && <Caixa />}
      {tela.aba === 'cardapio' && <Cardapio />}
      {tela.aba === 'comandas' && <Mesas />}
      {tela.aba === 'clientes' && <Clientes />}
      {tela.aba === 'estoque' && <Estoque />}
      {tela.aba === 'dashboard' && <Dashboard />}
      <Ajustes />
      <Janelas />
      <Recados />
    </>
  );
}

async function sair(): Promise<void> {
  await fetch('/api/auth/sair', { method: 'POST' });
  location.assign('/');
}

function Caixa() {
  const { aberto, vendas, total } = tela.resumo;
  return (
    <main id="panelCaixa" class="panel active folha">
      <h1>{aberto ? 'O caixa está aberto' : 'O caixa está fechado'}</h1>
      <dl>
        <dt>Vendas de hoje</dt>
        <dd>{vendas}</dd>
        <dt>Recebido hoje</dt>
        <dd>{emReais(total)}</dd>
      </dl>
      {!aberto && (
        <label>
          Troco na gaveta
          <input id="valorAbertura" inputMode="decimal" placeholder="0,00" />
        </label>
      )}
      {tela.fechandoOCaixa ? (
        <div id="fechamentoDoCaixa">
          <p>Fechar o caixa de hoje?</p>
          <nav>
            <button
              type="button"
              class="principal"
              onClick={() => tentar(abrirOuFechar({ aberto: false }), 'O caixa não fechou')}
            >
              Sim, fechar
            </button>
            <button type="button" onClick={desistirDeFechar}>
              Voltar
            </button>
          </nav>
        </div>
      ) : (
        <button type="button" class={aberto ? '' : 'principal'} onClick={toggleCaixa}>
          {aberto ? 'Fechar Caixa' : 'Abrir Caixa'}
        </button>
      )}
    </main>
  );
}

function desistirDeFechar(): void {
  tela.fechandoOCaixa = false;
  desenhar();
}

function Cardapio() {
  return (
    <main id="panelCardapio" class="panel active folha">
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
