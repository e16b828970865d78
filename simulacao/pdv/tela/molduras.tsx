import type { FunctionComponent } from 'preact';
import { emReais, linhasDoCupom } from '../valores.ts';
import {
  adicionarAoCarrinho,
  pedir,
  showToast,
  state,
  tela,
  tentar,
  trocoEmTexto,
  valorDoCampo,
} from './caixa.ts';
import { NovoCliente, PagamentoDoCliente } from './clientes.tsx';
import { fecharCupom, fecharModalConfirmacao, fecharModalPeso } from './janelas.ts';
import { ApagarComanda, Dividir, EnviarConta, NovaComanda } from './janelasDaMesa.tsx';
import { Janela } from './moldura.tsx';
import {
  calcularTroco,
  confirmarPagamento,
  fecharPagamento,
  gerarPixDaVenda,
  mudarValorPersonalizado,
  selecionarMetodo,
} from './pagamento.ts';

const JANELAS: Record<string, FunctionComponent> = {
  paymentModal: Pagamento,
  modalPeso: Peso,
  modalConfirmacao: Confirmacao,
  cupomModal: Cupom,
  modalCliente: NovoCliente,
  modalClientePagamento: PagamentoDoCliente,
  modalNomeComanda: NovaComanda,
  modalEnviarConta: EnviarConta,
  modalDividir: Dividir,
  modalApagarVendaDeMesa: ApagarComanda,
};

/** All that are open, the front one last. */
export const Janelas = () => (
  <>
    {tela.janelas.map((id) => {
      const Aberta = JANELAS[id];
      return Aberta && <Aberta key={id} />;
    })}
  </>
);

const FORMAS = ['Dinheiro', 'PIX', 'Cartão', 'Débito', 'Fiado'];

function Pagamento() {
  return (
    <Janela id="paymentModal" classe="payment-modal" titulo="Pagamento" fechar={fecharPagamento}>
      {state.personalizado && (
        <p class="ajustes">
          <label>
            Valor
            <input id="personalizadoValor" inputMode="decimal" onInput={mudarValorPersonalizado} />
          </label>
          <label>
            Do que é
            <input id="personalizadoDescricao" onInput={mudarValorPersonalizado} />
          </label>
        </p>
      )}
      <p class="total">
        Total <strong>{emReais(state.total)}</strong>
      </p>
      <div class="formas">
        {FORMAS.map((forma) => (
          <button
            key={forma}
            type="button"
            class={forma === tela.forma ? 'principal' : ''}
            aria-pressed={forma === tela.forma}
            onClick={() => selecionarMetodo(forma)}
          >
            {forma}
          </button>
        ))}
        <button type="button" onClick={gerarPixDaVenda}>
          Mostrar o QR ao cliente
        </button>
      </div>
      {tela.forma === 'Dinheiro' && (
        <label>
          Recebido
          <input id="valorRecebido" inputMode="decimal" placeholder="0,00" onInput={calcularTroco} />
          <small>{trocoEmTexto()}</small>
        </label>
      )}
      {tela.forma === 'Fiado' && (
        <label>
          Cliente
          <input id="clientePagamento" list="clientesDoCaixa" autocomplete="off" />
          <datalist id="clientesDoCaixa">
            {tela.clientes.map(({ nome }) => (
              <option key={nome} value={nome} />
            ))}
          </datalist>
        </label>
      )}
      {tela.pix.imagem && <img class="qr" src={tela.pix.imagem} alt="QR do PIX" />}
      <p id="pixVendaStatus" role="status">
        {tela.pix.situacao}
      </p>
      <nav>
        <button type="button" class="principal" onClick={confirmarPagamento}>
          Confirmar
        </button>
        <button type="button" onClick={fecharPagamento}>
          Voltar
        </button>
      </nav>
    </Janela>
  );
}

function Peso() {
  function pesar(evento: SubmitEvent): void {
    evento.preventDefault();
    const peso = valorDoCampo('pesoDoProduto');
    if (!tela.pesando || !(peso > 0)) return;
    fecharModalPeso();
    adicionarAoCarrinho(tela.pesando, peso);
  }
  return (
    <Janela id="modalPeso" classe="modal-cliente" titulo={tela.pesando?.nome ?? ''} fechar={fecharModalPeso}>
      <form class="ficha" onSubmit={pesar}>
        <label>
          Peso em quilos
          <input id="pesoDoProduto" inputMode="decimal" placeholder="0,000" required />
        </label>
        <button type="submit" class="principal">
          Pôr na venda
        </button>
      </form>
    </Janela>
  );
}

function Confirmacao() {
  const { texto = '', sim = '', fazer } = tela.pergunta ?? {};
  return (
    <Janela id="modalConfirmacao" classe="modal-cliente" titulo="Confirmação" fechar={fecharModalConfirmacao}>
      <p>{texto}</p>
      <nav>
        <button
          type="button"
          class="principal"
          onClick={() => {
            fecharModalConfirmacao();
            fazer?.();
          }}
        >
          {sim}
        </button>
        <button type="button" onClick={fecharModalConfirmacao}>
          Voltar
        </button>
      </nav>
    </Janela>
  );
}

function Cupom() {
  const venda = tela.cupom;
  const imprimir = async () => {
    await pedir('/api/vendas/cupom', { quando: venda?.quando });
    showToast('Cupom impresso.');
  };
  return (
    <Janela id="cupomModal" classe="cupom-modal" titulo="Cupom" fechar={fecharCupom}>
      <pre class="cupom">{venda && linhasDoCupom(venda, state.nome_loja).join('\n')}</pre>
      <nav>
        <button type="button" class="principal" onClick={() => tentar(imprimir(), 'Não deu para imprimir')}>
          Imprimir
        </button>
        <button type="button" onClick={fecharCupom}>
          Voltar
        </button>
      </nav>
    </Janela>
  );
}
