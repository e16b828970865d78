/*
 * Draws the bottom strip of the simulated screen from the state of the desktop: window buttons,
 * microphone field, sound indicator, tray icons and clock. Clicks travel as gestures through
 * `pedir`, and the strip changes when a new state arrives. Only the typed phrase, the open tray
 * menu and the time are kept here.
 */
import { useEffect, useState } from 'preact/hooks';
import type { AreaDeTrabalho, Bandeja, Gesto, Janela } from '../../computador/tipos.ts';
import { Icone } from './icone.tsx';
import { naJanela } from './janela.tsx';
import { pedir } from './ligacao.ts';
import { Menu } from './menu.tsx';

/** The taskbar: open windows, tray and clock. */
export function Barra({ area, altura }: { area: AreaDeTrabalho; altura: number }) {
  // Sorting by id gives each window button a fixed place, whatever the order of `area.janelas`.
  // The speaker counts as playing as soon as one view of one window plays.
  return (
    <footer class="barra" style={{ height: `${altura}px` }}>
      <div class="abertas">
        {area.janelas
          .filter((janela) => janela.naBarraDeTarefas && janela.visivel)
          .toSorted((uma, outra) => uma.id - outra.id)
          .map((janela) => (
            <BotaoDaJanela key={janela.id} janela={janela} />
          ))}
      </div>
      <Microfone />
      <AltoFalante toca={area.janelas.some(({ vistas }) => vistas.some(({ toca }) => toca))} />
      {area.bandejas.map((bandeja) => (
        <IconeDaBandeja key={bandeja.id} bandeja={bandeja} />
      ))}
      <Relogio />
    </footer>
  );
}

/** For whoever cannot speak the microphone's language: the next page that listens hears what is written here. */
function Microfone() {
  // `frase` is the draft in the field; `dita` is the last phrase sent, which the placeholder
  // repeats.
  const [frase, escrever] = useState('');
  const [dita, dizer] = useState('');
  return (
    <form
      class="fala"
      onSubmit={(evento) => {
        // Without this the browser would submit the form and reload the page.
        evento.preventDefault();
        pedir({ tipo: 'dizer', frase });
        dizer(frase);
        // The placeholder shows only in an empty field, so clearing the draft is what brings up
        // the hint to click the microphone.
        escrever('');
      }}
    >
      <input
        value={frase}
        onInput={({ currentTarget }) => escrever(currentTarget.value)}
        placeholder={dita ? `“${dita}”: agora clique no 🎤` : 'Falar ao microfone: escreva e Enter'}
        aria-label="O que o microfone vai ouvir"
      />
    </form>
  );
}

/** The computer's sound, for whoever cannot hear it. */
const AltoFalante = ({ toca }: { toca: boolean }) => (
  <span class={toca ? 'som tocando' : 'som'} role="img" aria-label={toca ? 'Tocando' : 'Em silêncio'}>
    {toca && 'tocando'}
    <Icone nome={toca ? 'som' : 'silencio'} />
  </span>
);

function BotaoDaJanela({ janela }: { janela: Janela }) {
  // Minimized is asked first, then focused. A click on an open window behind others focuses it,
  // the next click minimizes it, and a third restores it.
  const acao = janela.minimizada ? 'restaurar' : janela.focada ? 'minimizar' : 'focar';
  return (
    <button
      type="button"
      class={janela.focada ? 'focada' : ''}
      title={janela.titulo}
      onClick={naJanela(janela.id, acao)}
    >
      {janela.icone && <img src={janela.icone} alt="" />}
      <span>{janela.titulo}</span>
    </button>
  );
}

function IconeDaBandeja({ bandeja }: { bandeja: Bandeja }) {
  const [aberto, abrir] = useState(false);
  const clicar = (acao: Extract<Gesto, { tipo: 'bandeja' }>['acao']) => () =>
    pedir({ tipo: 'gesto', gesto: { tipo: 'bandeja', bandeja: bandeja.id, acao } });
  // A double click sends three gestures, since the browser fires two clicks before `dblclick`:
  // `clique`, `clique`, `cliqueDuplo`.
  return (
    <div class="bandeja">
      <button
        type="button"
        title={bandeja.dica}
        aria-label={bandeja.dica || 'Ícone da bandeja'}
        onPointerEnter={clicar('apontar')}
        onClick={clicar('clique')}
        onDblClick={clicar('cliqueDuplo')}
        onContextMenu={(evento) => {
          // Keeps the browser's own context menu away.
          evento.preventDefault();
          // An icon with an empty menu opens nothing.
          abrir(bandeja.menu.length > 0);
        }}
      >
        {bandeja.icone && <img src={bandeja.icone} alt="" />}
      </button>
      {aberto && (
        <Menu
          itens={bandeja.menu}
          aoFechar={() => abrir(false)}
          aoEscolher={(item) => {
            // The menu closes here at once, without waiting for the program to act on the choice.
            abrir(false);
            pedir({ tipo: 'gesto', gesto: { tipo: 'menu', bandeja: bandeja.id, item } });
          }}
        />
      )}
    </div>
  );
}

function Relogio() {
  const [agora, definir] = useState(() => new Date());
  // The clock shows minutes but ticks each second, so a new minute appears about a second late at
  // most. The cleanup stops the timer when the bar is taken down, as when the computer goes off.
  useEffect(() => {
    const batida = setInterval(() => definir(new Date()), 1000);
    return () => clearInterval(batida);
  }, []);
  return (
    <time class="relogio">
      {agora.toLocaleTimeString('pt-BR', { timeStyle: 'short' })}
      <br />
      {agora.toLocaleDateString('pt-BR')}
    </time>
  );
}
