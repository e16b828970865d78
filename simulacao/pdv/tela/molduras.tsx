import type { ComponentChildren } from 'preact';
import { emReais } from '../valores.ts';
import {
  adicionarAoCarrinho,
  pedir,
  state,
  tela,
  tentar,
  trocarTab,
  trocoEmTexto,
  valorDoCampo,
} from './caixa.ts';
import { fecharModalCliente, fecharModalPeso } from './janelas.ts';
import {
  calcularTroco,
  confirmarPagamento,
  fecharPagamento,
  gerarPixDaVenda,
  mudarValorPersonalizado,
  selecionarMetodo,
} from './pagamento.ts';

interface Moldura {
  id: string;
  classe: string;
  titulo: string;
  fechar(): void;
  children: ComponentChildren;
}

const Janela = ({ id, classe, titulo, fechar, children }: Moldura) => (
  <div id={id} class={`${classe} active janela`} role="dialog" aria-label={titulo}>
    <div class="folha">
      <header>
        <h2>{titulo}</h2>
        <button type="button" class="close" aria-label="Fechar" onClick={fechar}>
          ✕
        </button>
      </header>
      {children}
    </div>
  </div>
);

export const Janelas = () => (
  <>
    {tela.janelas.map((id) => {
      if (id === 'paymentModal') return <Pagamento key={id} />;
      return id === 'modalPeso' ? <Peso key={id} /> : <NovoCliente key={id} />;
    })}
  </>
);

const FORMAS = ['Dinheiro', 'PIX', 'Cartão', 'Débito', 'Fiado'];

const Pagamento = () => (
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

function NovoCliente() {
  async function salvar(evento: SubmitEvent): Promise<void> {
    evento.preventDefault();
    if (!(evento.currentTarget instanceof HTMLFormElement)) return;
    await pedir('/api/clientes', Object.fromEntries(new FormData(evento.currentTarget)));
    fecharModalCliente();
    trocarTab('clientes');
  }
  return (
    <Janela id="modalCliente" classe="modal-cliente" titulo="Novo cliente" fechar={fecharModalCliente}>
      <form class="ficha" onSubmit={(evento) => tentar(salvar(evento), 'Não deu para salvar')}>
        <label>
          Nome
          <input name="nome" required />
        </label>
        <label>
          Telefone
          <input name="telefone" type="tel" />
        </label>
        <button type="submit" class="principal">
          Salvar
        </button>
      </form>
    </Janela>
  );
}
