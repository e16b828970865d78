import { emReais } from '../valores.ts';
import { Ajustes } from './ajustes.tsx';
import { ABAS, podeAtualizar, state, tela, trocarTab } from './caixa.ts';
import { Clientes } from './clientes.tsx';
import { Estoque } from './estoque.tsx';
import { Caixa, Fechamento } from './gaveta.tsx';
import { Mesas } from './mesas.tsx';
import { Janelas } from './molduras.tsx';
import { Dashboard } from './numeros.tsx';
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
      {tela.aba === 'notas' && <Notas />}
      <Ajustes />
      <Fechamento />
      <Janelas />
      <Recados />
    </>
  );
}

async function sair(): Promise<void> {
  await fetch('/api/auth/sair', { method: 'POST' });
  location.assign('/');
}

/** Only a shop with a certificate issues them. */
const Notas = () => (
  <main id="panelNotas" class="panel active folha">
    <h1>Notas fiscais</h1>
    <p class="vazio">Nenhuma nota emitida. O certificado entra em Configurações.</p>
  </main>
);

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
