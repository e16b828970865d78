/*
 * Mounts the whole page and picks what fills it. Without a session that is the sign-in form; with
 * one, the stores are loaded and lead to a waiting screen, the creation of a first store, the
 * poster or the panel. `Recados` stays mounted through all of these.
 */
import './estilo.css';
import { render } from 'preact';
import { useEffect, useState } from 'preact/hooks';
import { Encarte } from './encarte.tsx';
import { Entrada } from './entrada.tsx';
import { NovaLoja, useLojas } from './lojas.tsx';
import { Painel } from './painel.tsx';
import { Recados } from './recados.tsx';
import { estaDentro, quandoSair } from './sessao.ts';

function Pagina() {
  const [dentro, setDentro] = useState(estaDentro);
  useEffect(() => quandoSair(() => setDentro(false)), []);
  return (
    <>
      {dentro ? <DaConta /> : <Entrada aoEntrar={() => setDentro(true)} />}
      <Recados />
    </>
  );
}

function DaConta() {
  const { lojas, loja, falha, escolher, trocar } = useLojas();
  if (lojas === null) {
    return (
      <main class="espera">
        <h1>{falha ? 'Não consegui abrir a sua loja' : 'Abrindo a sua loja…'}</h1>
        {falha && <p>{falha}. Tento de novo sozinho, em instantes.</p>}
      </main>
    );
  }
  if (!loja) {
    return (
      <main class="espera">
        <h1>Falta criar a sua loja</h1>
        <p>É ela que o seu cliente abre para pedir.</p>
        <NovaLoja aoCriar={trocar} />
      </main>
    );
  }
  // The key makes a new panel for each store, so an open order or a failed receipt of one is not
  // carried into another.
  return location.pathname === '/encarte' ? (
    <Encarte loja={loja} />
  ) : (
    <Painel key={loja.id} lojas={lojas} loja={loja} aoEscolher={escolher} aoMudarLoja={trocar} />
  );
}

render(<Pagina />, document.body);
