/*
 * Joins the account flow to the document: each change of state draws the whole card again, and the
 * screens receive the flow to call back into. If starting fails, the sign-in screen is shown all
 * the same.
 */
import './estilo.css';
import { render } from 'preact';
import { criarFluxo, type Estado } from './fluxo.ts';
import { TelaContaPdv, TelaLigarPdv, TelaPdvPronto, TelaPdvSemVinculo } from './telas/caixa.tsx';
import { TelaLogada } from './telas/conta.tsx';
import { TelaEntrar, TelaRecuperar, TelaRegistro } from './telas/entrada.tsx';

const fluxo = criarFluxo({
  conta: window.contaDesktop,
  caixa: window.pdvContaDesktop,
  // Preact draws this before returning, so an element that `focar` looks for next is already in
  // the document.
  desenhar: (estado) => render(<Cartao estado={estado} />, document.body),
  focar: (id) => document.getElementById(id)?.focus(),
});

/**
 * Every screen is given the state on each drawing; none is picked here.
 */
function Cartao({ estado }: { estado: Estado }) {
  const tudo = { estado, fluxo };
  return (
    <main>
      <button type="button" class="fechar" title="Fechar" aria-label="Fechar" onClick={fluxo.fechar}>
        ✕
      </button>
      <TelaEntrar {...tudo} />
      <TelaRecuperar {...tudo} />
      <TelaRegistro {...tudo} />
      <TelaLogada {...tudo} />
      <TelaContaPdv {...tudo} />
      <TelaLigarPdv {...tudo} />
      <TelaPdvSemVinculo {...tudo} />
      <TelaPdvPronto {...tudo} />
    </main>
  );
}

document.title = 'Entrar';
// Even a page whose bridge is missing covers the window: it must at least show the way out.
fluxo
  .iniciar(new URLSearchParams(location.search).get('tela') ?? '')
  .catch(() => fluxo.mostrar('telaEntrar'));
