import '../estilo/tela.css';
import { render } from 'preact';

render(
  <main>
    <div class="figura">🧾</div>
    <h1>O NuvraPDV não está aberto neste computador</h1>
    <p>
      Esta aba mostra o seu caixa — o mesmo NuvraPDV de sempre, sem mudar nada nele. Abra o programa do
      NuvraPDV e volte aqui.
    </p>
    <button type="button" class="botao principal" onClick={() => location.assign('acao-tentar-de-novo')}>
      Já abri, tentar de novo
    </button>
    <small>{new URLSearchParams(location.search).get('erro')}</small>
  </main>,
  document.body,
);
