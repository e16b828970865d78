/*
 * Draws the windows for a table's tab: open one, send its bill by WhatsApp, split it or delete it.
 * They take the tab from tela, where tela.mesa serves the sending and tela.comanda the splitting
 * and deleting. Opening and deleting wait for the server, close their window and then reload,
 * while splitting is worked out on the screen alone.
 */
import { useEffect, useState } from 'preact/hooks';
import { emReais, totalDe } from '../valores.ts';
import type { Envio } from '../whatsapp.ts';
import { abrirComanda, carregar, pedir, showToast, tela, tentar } from './caixa.ts';
import { aoEnviar } from './formulario.ts';
import { fecharApagarVendaDeMesa, fecharDividir, fecharEnviarConta, fecharNomeDaComanda } from './janelas.ts';
import { Janela } from './moldura.tsx';

export function NovaComanda() {
  const criar = aoEnviar('Não deu para abrir', async ({ nome }) => {
    await pedir('/api/comandas', { nome });
    fecharNomeDaComanda();
    await carregar();
  });
  return (
    <Janela id="modalNomeComanda" classe="modal-cliente" titulo="Nova comanda" fechar={fecharNomeDaComanda}>
      <form class="ficha" onSubmit={criar}>
        <label>
          Mesa ou nome
          <input name="nome" placeholder="Mesa 9" required />
        </label>
        <button type="submit" class="principal">
          Abrir comanda
        </button>
      </form>
    </Janela>
  );
}

/**
 * The server either sends the bill itself or answers with a link, which is opened in a new window
 * for the person at the till to go on from there.
 */
export async function mandarConta(codigo: string, telefone: string): Promise<void> {
  const envio = await pedir<Envio>('/api/comandas/whatsapp', { codigo, telefone });
  if (envio.enviado) showToast('Conta mandada no WhatsApp.');
  else window.open(envio.link);
}

/** Nobody has said whose table this is: the customers of the web store may know. */
export function EnviarConta() {
  // Null means that the answer has not come yet. This keeps the notice about an empty address book
  // from showing while the list is still loading.
  const [pessoas, setPessoas] = useState<{ nome: string; telefone: string }[] | null>(null);
  useEffect(() => {
    const pedido = pedir<{ clientes: { nome: string; telefone: string }[] }>('/api/clientes/vitrine', {});
    tentar(
      pedido.then(({ clientes }) => setPessoas(clientes)),
      'Não deu para ver os clientes',
    );
  }, []);
  const { nome = '', codigo = '' } = tela.mesa ?? {};
  const mandar = async (telefone: string) => {
    // The window closes only after this succeeds, so after a failure another person can still be
    // picked.
    await mandarConta(codigo, telefone);
    fecharEnviarConta();
  };
  return (
    <Janela
      id="modalEnviarConta"
      classe="modal-cliente"
      titulo={`De quem é a conta da ${nome}?`}
      fechar={fecharEnviarConta}
    >
      {pessoas?.length === 0 && <p class="vazio">Ninguém na agenda da Vitrine ainda.</p>}
      <div class="formas">
        {pessoas?.map((pessoa) => (
          <button
            key={pessoa.telefone}
            type="button"
            onClick={() => tentar(mandar(pessoa.telefone), 'Não foi')}
          >
            {pessoa.nome}
          </button>
        ))}
      </div>
    </Janela>
  );
}

export function Dividir() {
  // What is typed is cut to a whole number of at least 1: 2.7 counts as 2, and 0 or a cleared
  // field as 1. This keeps the division below from dividing by zero.
  const [pessoas, setPessoas] = useState(2);
  // Without an open tab the total is that of an empty list. The share is rounded up to the cent:
  // 100 among 3 is 3333.33 cents, so each pays 33.34 and together they pay 100.02.
  const total = totalDe(tela.comanda?.itens ?? []);
  return (
    <Janela id="modalDividir" classe="modal-cliente" titulo="Dividir a conta" fechar={fecharDividir}>
      <div class="ficha">
        <label>
          Pessoas
          <input
            type="number"
            min="1"
            value={pessoas}
            onInput={(evento) => setPessoas(Math.max(1, Math.floor(Number(evento.currentTarget.value))))}
          />
        </label>
        <p class="total">
          Para cada um <strong>{emReais(Math.ceil((total * 100) / pessoas) / 100)}</strong>
        </p>
      </div>
    </Janela>
  );
}

export function ApagarComanda() {
  const apagar = async () => {
    // The code is read when the button is pressed, while the tab is still the open one.
    await pedir('/api/comandas/apagar', { codigo: tela.comanda?.codigo });
    fecharApagarVendaDeMesa();
    // The deleted tab is let go before the reload, so it is no longer the open one when the new
    // data arrives.
    abrirComanda(null);
    await carregar();
  };
  return (
    <Janela
      id="modalApagarVendaDeMesa"
      classe="modal-cliente"
      titulo="Apagar a comanda"
      fechar={fecharApagarVendaDeMesa}
    >
      <p>O que a {tela.comanda?.nome} consumiu some sem ser cobrado.</p>
      <nav>
        <button type="button" class="principal" onClick={() => tentar(apagar(), 'Não deu para apagar')}>
          Sim, sem cobrar
        </button>
        <button type="button" onClick={fecharApagarVendaDeMesa}>
          Voltar
        </button>
      </nav>
    </Janela>
  );
}
