/*
 * Draws the bubble with its count of new orders and turns pointer events on it into moves of the
 * window or a click that opens the panel. The count arrives by aoMudar, and each change renders
 * again.
 */
import './estilo.css';
import { render } from 'preact';
import { criarArrasto } from './arrasto.ts';

const arrasto = criarArrasto({ mover: bolhaDoRazidi.mover, clicar: bolhaDoRazidi.abrir });

function Bolha({ pendentes }: { pendentes: number }) {
  return (
    <button
      type="button"
      class={pendentes > 0 ? 'bolha esperando' : 'bolha'}
      title="NuvraVitrine — clique para abrir o painel"
      aria-label={`Abrir o painel. Pedidos novos: ${pendentes}`}
      onPointerDown={(evento) => {
        // Other buttons never reach apertar, so arrasto ignores their moves and releases.
        if (evento.button !== 0) return;
        // A fast move must not leave the small window behind and the bubble stuck to the cursor.
        evento.currentTarget.setPointerCapture(evento.pointerId);
        arrasto.apertar(evento);
      }}
      onPointerMove={arrasto.arrastar}
      onPointerUp={arrasto.soltar}
      onPointerCancel={arrasto.soltar}
    >
      <span class="moto">🛵</span>
      {pendentes > 0 && <span class="conta">{pendentes > 99 ? '99+' : pendentes}</span>}
    </button>
  );
}

/**
 * Rendering into the same body updates the button in place.
 */
const desenhar = (pendentes: number) => render(<Bolha pendentes={pendentes} />, document.body);

// Shows the bubble before the first event arrives.
desenhar(0);
bolhaDoRazidi.aoMudar(({ pendentes }) => desenhar(pendentes));
