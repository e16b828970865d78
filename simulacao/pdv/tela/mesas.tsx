import type { Comanda } from '../livro.ts';
import { emReais, totalDe } from '../valores.ts';
import { abrirComanda, tela, tentar } from './caixa.ts';
import { abrirJanela } from './janelas.ts';
import { mandarConta } from './janelasDaMesa.tsx';

/** The bills that are open, each one press away from its customer's phone. */
export const Mesas = () => (
  <main id="panelComandas" class="panel active folha">
    <h1>Comandas</h1>
    {tela.comandas.length === 0 && <p class="vazio">Nenhuma comanda aberta.</p>}
    <ul>
      {tela.comandas.map((comanda) => (
        <li key={comanda.codigo}>
          <span class="nome">
            {comanda.nome}
            <small>{emReais(totalDe(comanda.itens))}</small>
          </span>
          <button type="button" onClick={() => abrirComanda(comanda)}>
            Abrir
          </button>
          <button type="button" onClick={() => enviar(comanda)}>
            {comanda.telefone ? 'Mandar no WhatsApp' : 'De quem é a conta?'}
          </button>
        </li>
      ))}
    </ul>
    <nav>
      <button type="button" class="principal" onClick={() => abrirJanela('modalNomeComanda')}>
        Nova comanda
      </button>
    </nav>
  </main>
);

function enviar(comanda: Comanda): void {
  if (comanda.telefone) tentar(mandarConta(comanda.codigo, comanda.telefone), 'Não foi');
  else {
    tela.mesa = comanda;
    abrirJanela('modalEnviarConta');
  }
}
