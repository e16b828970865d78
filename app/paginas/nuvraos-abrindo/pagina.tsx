/*
 * Draws one screen from the page's own query, either the wait or the failure, and draws it a
 * single time. Nothing here listens for news, so another step shows when the page is loaded with
 * another query.
 */
import '../estilo/tela.css';
import './estilo.css';
import { render } from 'preact';

const TITULOS = new Map([
  ['baixando', 'Preparando o Nuvra OS Assistência…'],
  ['instalando', 'Quase lá…'],
  ['subindo', 'Abrindo o Nuvra OS Assistência…'],
]);

const consulta = new URLSearchParams(location.search);
const erro = consulta.get('erro');

function Pagina() {
  // Either sign is enough: an `erro` text without the state, or the state with an empty text.
  if (erro || consulta.get('estado') === 'falhou') {
    return (
      <>
        <h1>Não deu para abrir o Nuvra OS Assistência agora</h1>
        <p>{erro || 'Confira a internet e tente de novo.'}</p>
        <a class="botao principal" href="acao-tentar-de-novo">
          Tentar de novo
        </a>
      </>
    );
  }
  return (
    <>
      <h1>{TITULOS.get(consulta.get('passo') ?? '') ?? 'Preparando o Nuvra OS Assistência…'}</h1>
      <p>Na primeira vez leva um minutinho. Depois abre na hora.</p>
      <div class="vaivem" />
    </>
  );
}

document.title = 'Nuvra OS Assistência';
render(
  <main>
    <p class="marca">🛠 NUVRA OS ASSISTÊNCIA</p>
    <Pagina />
  </main>,
  document.body,
);
