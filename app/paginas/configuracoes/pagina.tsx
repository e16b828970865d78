/*
 * Starts the settings page and chooses what it shows: a waiting line until the first reading ends,
 * the sign-in section without an account, or the cards. One `leitura` serves the whole page: the
 * start, the return to the page and the cards that change something use the same one, and `Pagina`
 * takes its value through `useValor`.
 */
import './estilo.css';
import { render } from 'preact';
import { CaixaDeRecado, criarRecados } from '../pecas/recado.tsx';
import { useValor } from '../pecas/valor.ts';
import { CartaoDaConexao } from './cartoes/conectar.tsx';
import { CartaoDaInfinitePay } from './cartoes/infinitePay.tsx';
import { CartaoDaNota } from './cartoes/nota.tsx';
import { CartaoDoToken } from './cartoes/token.tsx';
import { CartaoDaVersao } from './cartoes/versao.tsx';
import { CartaoDoVisor } from './cartoes/visor.tsx';
import { criarLeitura, type Lido } from './leitura.ts';

/**
 * Lives outside the components, so that a redraw keeps its counter and its last answer.
 */
const leitura = criarLeitura({ perguntar: () => configDesktop.estado() });
const recados = criarRecados();

function Pagina() {
  const lido = useValor(leitura.lido);
  return (
    <main>
      <h1>⚙{'\uFE0F'} Configurações</h1>
      <p>
        O que vale para <b>todos</b> os programas da NuvraRazidi.
      </p>
      {!lido ? (
        <p class="espera">Abrindo as configurações…</p>
      ) : lido.estado.logado ? (
        <Cartoes lido={lido} estado={lido.estado} />
      ) : (
        <SemConta />
      )}
      <CaixaDeRecado recados={recados} />
    </main>
  );
}

const SemConta = () => (
  <section id="sem-conta" class="cartao">
    <h2>Entre na sua conta</h2>
    <p>As configurações são da sua conta — sem entrar, não há o que mostrar.</p>
    <div class="botoes">
      <button type="button" id="btnEntrar" class="botao principal" onClick={() => configDesktop.abrirLogin()}>
        Entrar
      </button>
    </div>
  </section>
);

/** A card that asks for something itself asks again whenever `vez` grows. */
function Cartoes({ lido, estado }: { lido: Lido; estado: Lido['estado'] & { logado: true } }) {
  const { recebimento, vez } = lido;
  // `reler` is `carregar` itself, so a card can pass what the server answered to its change, and
  // that counts before the new reading ends.
  const comum = { recados, reler: leitura.carregar };
  return (
    <div id="tudo">
      <CartaoDoToken {...comum} estado={estado} recebimento={recebimento} />
      <div class="coluna">
        <CartaoDaConexao {...comum} conectado={recebimento?.conectado === true} />
        <CartaoDaNota vez={vez} />
      </div>
      <div class="coluna">
        <CartaoDaInfinitePay vez={vez} />
        <CartaoDaVersao />
      </div>
      <CartaoDoVisor vez={vez} />
      <p class="nota">
        O que é <b>da loja</b> — frete, horário, capa, tipo de loja — continua na aba <b>Vitrine → Config</b>.
        O que é <b>do caixa</b> — impressora, balança, o cadastro fiscal dos produtos — continua no{' '}
        <b>NuvraPDV → Config</b>. Aqui fica só o que vale para todos.
      </p>
    </div>
  );
}

document.title = 'Configurações';
render(<Pagina />, document.body);
// Tied on before the first reading, with the two-second pause of `voltou`; the direct call to
// `carregar` below has no such pause and does not start one.
configDesktop.aoVoltar(leitura.voltou);
leitura.carregar();
