/*
 * Lists the customers with what they owe, and draws the windows that register a customer or take a
 * payment towards a debt. The list and the payment window share tela.devedor: the button in a
 * debtor's row sets it, and PagamentoDoCliente reads it. Both forms go through aoEnviar and pedir,
 * and close their window only after the request has succeeded.
 */
import type { Cliente } from '../livro.ts';
import { emReais } from '../valores.ts';
import { carregar, carregarClientes, pedir, showToast, tela, trocarTab } from './caixa.ts';
import { aoEnviar, emNumero } from './formulario.ts';
import { abrirJanela, fecharModalCliente, fecharModalPagamentoCliente } from './janelas.ts';
import { Janela } from './moldura.tsx';

/**
 * The amount and the button need a debt above zero, so a customer who owes nothing gets just the
 * name and the telephone.
 */
export const Clientes = () => (
  <main id="panelClientes" class="panel active folha">
    <h1>Clientes</h1>
    <ul>
      {tela.clientes.map((cliente) => (
        <li key={cliente.nome}>
          <span class="nome">
            {cliente.nome}
            <small>{cliente.telefone || 'Sem telefone'}</small>
          </span>
          {cliente.divida > 0 && (
            <>
              <strong>Deve {emReais(cliente.divida)}</strong>
              <button type="button" onClick={() => receberDe(cliente)}>
                Receber
              </button>
            </>
          )}
        </li>
      ))}
    </ul>
    <nav>
      <button type="button" class="principal" onClick={() => abrirJanela('modalCliente')}>
        Novo cliente
      </button>
    </nav>
  </main>
);

/**
 * The debtor is set before the window opens, because abrirJanela redraws and that drawing takes
 * the name and the debt from tela.devedor.
 */
function receberDe(cliente: Cliente): void {
  tela.devedor = cliente;
  abrirJanela('modalClientePagamento');
}

export function NovoCliente() {
  const salvar = aoEnviar('Não deu para salvar', async (campos) => {
    // If this request rejects, the lines below are skipped and the window stays open.
    await pedir('/api/clientes', campos);
    fecharModalCliente();
    trocarTab('clientes');
  });
  return (
    <Janela id="modalCliente" classe="modal-cliente" titulo="Novo cliente" fechar={fecharModalCliente}>
      <form class="ficha" onSubmit={salvar}>
        <label>
          Nome
          <input name="nome" required />
        </label>
        <label>
          Telefone
          <input name="telefone" type="tel" />
        </label>
        <label>
          E-mail
          <input name="email" type="email" />
        </label>
        <button type="submit" class="principal">
          Salvar
        </button>
      </form>
    </Janela>
  );
}

export function PagamentoDoCliente() {
  // The defaults let the window be drawn while there is no debtor. A debt of 12.5 fills the field
  // as 12,50, and emNumero turns that back into 12.5 on sending.
  const { nome = '', divida = 0 } = tela.devedor ?? {};
  const receber = aoEnviar('Não deu para receber', async ({ valor, forma }) => {
    // The name comes from tela.devedor, as the form has no field for it.
    await pedir('/api/clientes/pagamento', { nome, forma, valor: emNumero(valor) });
    fecharModalPagamentoCliente();
    showToast(`Recebido de ${nome}.`);
    await Promise.all([carregarClientes(), carregar()]);
  });
  return (
    <Janela
      id="modalClientePagamento"
      classe="modal-cliente-pagamento"
      titulo={`Receber de ${nome}`}
      fechar={fecharModalPagamentoCliente}
    >
      <form class="ficha" onSubmit={receber}>
        <p class="total">
          Deve <strong>{emReais(divida)}</strong>
        </p>
        <label>
          Valor
          <input
            name="valor"
            inputMode="decimal"
            defaultValue={divida.toFixed(2).replace('.', ',')}
            required
          />
        </label>
        <label>
          Forma
          <select name="forma">
            <option>Dinheiro</option>
            <option>PIX</option>
            <option>Cartão</option>
          </select>
        </label>
        <button type="submit" class="principal">
          Receber
        </button>
      </form>
    </Janela>
  );
}
