/*
 * Starts the page in one of two forms: the shop's screen when the document has a #caixa element,
 * otherwise the entry form. The screen keeps no state of its own; it reads caixa afresh on each
 * drawing, and caixa calls for a new one when something changes.
 */
import '../../pdv/tela/estilo.css';
import './estilo.css';
import { render } from 'preact';
import * as caixa from '../../pdv/tela/caixa.ts';
import { Entrada } from '../../pdv/tela/entrada.tsx';
import { Estoque } from '../../pdv/tela/estoque.tsx';
import { Janelas } from '../../pdv/tela/molduras.tsx';
import { Recados } from '../../pdv/tela/recados.tsx';
import { Ordens } from './ordens.tsx';

const lugar = document.querySelector('#caixa');

function Tela() {
  const { aba } = caixa.tela;
  const botao = (id: string, nome: string) => (
    <button type="button" class={aba === id ? 'active' : ''} onClick={() => caixa.trocarTab(id)}>
      {nome}
    </button>
  );
  // Any aba other than "estoque" falls back to the orders, "vendas" included.
  return (
    <>
      <header class="topo">
        <strong>{caixa.state.nome_loja}</strong>
        <nav>
          {botao('vendas', 'Ordens de serviço')}
          {botao('estoque', 'Estoque')}
        </nav>
      </header>
      {aba === 'estoque' ? <Estoque /> : <Ordens />}
      <Janelas />
      <Recados />
    </>
  );
}

if (lugar) {
  const { showToast, prepararCaixinhaDaVitrine } = caixa;
  Object.assign(window, { showToast, prepararCaixinhaDaVitrine });
  const desenhar = () => render(<Tela />, lugar);
  // Registered before carregar starts, so that changes made during loading are drawn too.
  caixa.aoMudar(desenhar);
  desenhar();
  caixa.carregar().catch(() => showToast('O programa não respondeu. Feche e abra de novo.', 'error'));
} else {
  render(<Entrada nome="Nuvra OS Assistência" />, document.querySelector('#entrada') ?? document.body);
}
