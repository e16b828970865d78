import '../estilo/tela.css';
import { render } from 'preact';
import { origemDe } from '../../base/enderecos.ts';

const ENTRE_TENTATIVAS_MS = 15_000;
/** A try that fails brings this page anew; this is for one that ends without a word. */
const LIMITE_DA_TENTATIVA_MS = 60_000;

const consulta = new URLSearchParams(location.search);
const servidor = origemDe(consulta.get('url') ?? '');

let tentando = false;

function tentarDeNovo(): void {
  // Each try cancels the one before: a slow server would never get to answer.
  if (tentando) return;
  desenhar(true);
  setTimeout(desenhar, LIMITE_DA_TENTATIVA_MS, false);
  // The program cancels this navigation and loads the tab's own address again.
  location.assign('acao-tentar-de-novo');
}

async function tentarSozinha(): Promise<void> {
  try {
    if (servidor) {
      // Any answer will do, and nothing of it is read.
      const signal = AbortSignal.timeout(ENTRE_TENTATIVAS_MS);
      await fetch(`${servidor}/`, { mode: 'no-cors', cache: 'no-store', signal });
    }
    tentarDeNovo();
  } catch {
    // Still without an answer: the next turn asks again.
  }
}

function desenhar(emCurso: boolean): void {
  tentando = emCurso;
  render(
    <main>
      <div class="figura">📡</div>
      <h1>Não consegui abrir o painel</h1>
      <p>
        O computador parece estar sem internet, ou o servidor está fora do ar. Os pedidos continuam sendo
        recebidos — eles aparecem aqui assim que a conexão voltar.
      </p>
      <button type="button" class="botao principal" disabled={tentando} onClick={tentarDeNovo}>
        {tentando ? 'Tentando…' : 'Tentar de novo'}
      </button>
      <small>{consulta.get('erro')}</small>
    </main>,
    document.body,
  );
}

desenhar(false);
setInterval(tentarSozinha, ENTRE_TENTATIVAS_MS);
