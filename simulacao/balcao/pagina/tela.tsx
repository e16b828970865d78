/*
 * Fits the simulated desktop into the room that the page leaves for it. `Tela` measures that room
 * and `Monitores` scales the desk to it, then places monitors, windows and the hidden keyboard
 * field on it. Children work in the desk's own pixels, and the `Mesa` context converts page events
 * into them. Clicks on the desk send the focus to `Teclado`, and `useCopiado` carries copied text
 * to the browser's clipboard.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import { NOME_DO_PROGRAMA } from '../../../app/base/fabricante.ts';
import { tamanhoDasTelas } from '../../computador/medidas.ts';
import type { AreaDeTrabalho } from '../../computador/tipos.ts';
import { pontoNaTela } from '../pontos.ts';
import { Caixa, Notificacoes } from './avisos.tsx';
import { Barra } from './barra.tsx';
import { Icone } from './icone.tsx';
import { Janela } from './janela.tsx';
import { pedir } from './ligacao.ts';
import { emPixels, Mesa } from './mesa.ts';
import { Teclado } from './teclado.tsx';

type Espaco = Pick<DOMRect, 'width' | 'height'>;

/** The computer's monitors, as large as the page has room for. */
export function Tela({ area }: { area: AreaDeTrabalho | null }) {
  const lugar = useRef<HTMLDivElement>(null);
  // Null until the observer's first report, which comes soon after `observe`; the monitors wait
  // for it because their scale depends on it.
  const [espaco, medir] = useState<Espaco | null>(null);
  useEffect(() => {
    const vigia = new ResizeObserver(([medida]) => medida && medir(medida.contentRect));
    // The outer div is there even while the computer is off, so one observer set up at mount
    // serves for the life of the component.
    if (lugar.current) vigia.observe(lugar.current);
    return () => vigia.disconnect();
  }, []);

  return (
    <div class="tela" ref={lugar}>
      {!area && <Desligado />}
      {area && espaco && <Monitores area={area} espaco={espaco} />}
    </div>
  );
}

const Desligado = () => (
  <div class="desligado">
    <p>O computador está desligado.</p>
    <button type="button" class="botao" onClick={() => pedir({ tipo: 'ligar' })}>
      <Icone nome="energia" /> Ligar
    </button>
  </div>
);

function Monitores({ area, espaco }: { area: AreaDeTrabalho; espaco: Espaco }) {
  const moldura = useRef<HTMLDivElement>(null);
  const teclado = useRef<HTMLTextAreaElement>(null);
  const { largura, altura } = tamanhoDasTelas(area.telas);
  // The tighter side decides, and 1 keeps the desk from growing past its real size: a desk of 1920
  // by 1080 in a room of 960 by 800 gives min(0.5, 0.74, 1) = 0.5, and so a frame of 960 by 540.
  const escala = Math.min(espaco.width / largura, espaco.height / altura, 1);
  // Only the first box is shown; the next one appears when this one has left the list.
  const [caixa] = area.caixas;
  useCopiado(area);

  return (
    <div
      ref={moldura}
      class="moldura"
      style={{ width: `${largura * escala}px`, height: `${altura * escala}px` }}
    >
      <div
        class="mesa"
        role="application"
        style={{ width: `${largura}px`, height: `${altura}px`, zoom: escala }}
        onMouseDown={(evento) => {
          // Without this the browser would move the focus to whatever was clicked, and typing
          // would no longer reach the hidden field.
          evento.preventDefault();
          teclado.current?.focus();
        }}
      >
        <Teclado campo={teclado} />
        <Mesa.Provider
          value={(evento) =>
            moldura.current
              ? pontoNaTela(moldura.current.getBoundingClientRect(), area.telas, evento)
              : evento
          }
        >
          {area.telas.map((tela, numero) => (
            <div key={tela.id} class="monitor" style={emPixels(tela)}>
              {numero === 0 && (
                <>
                  <Atalho />
                  <Notificacoes notificacoes={area.notificacoes} />
                  {caixa && <Caixa key={caixa.id} caixa={caixa} />}
                  <Barra area={area} altura={tela.barraDeTarefas} />
                </>
              )}
            </div>
          ))}
          {area.janelas
            .map((janela, camada) => ({ janela, camada }))
            .filter(({ janela }) => janela.visivel && !janela.minimizada)
            .toSorted((uma, outra) => uma.janela.id - outra.janela.id)
            .map(({ janela, camada }) => (
              // The order on the page never changes: an element that moves in it loses the pointer it holds.
              <Janela key={janela.id} janela={janela} camada={camada} />
            ))}
        </Mesa.Provider>
      </div>
    </div>
  );
}

/** What was copied on the computer can be pasted elsewhere, and what was copied elsewhere before is not pasted here. */
function useCopiado({ copiado }: AreaDeTrabalho) {
  // The copy found at mount counts as seen. If the page opens at number 4, nothing is written
  // until number 5 arrives.
  const visto = useRef(copiado?.numero);
  useEffect(() => {
    if (!copiado || copiado.numero === visto.current) return;
    // Marked before the write, so a refused write is dropped and not tried again. Comparing
    // numbers and not texts lets the same text be copied twice.
    visto.current = copiado.numero;
    navigator.clipboard.writeText(copiado.texto).catch(() => {});
  }, [copiado?.numero]);
}

const abrirPrograma = () => pedir({ tipo: 'abrirPrograma' });

/** The program's icon on the desktop. */
const Atalho = () => (
  <button
    type="button"
    class="atalho"
    onDblClick={abrirPrograma}
    onKeyDown={({ key }) => key === 'Enter' && abrirPrograma()}
  >
    <img src="/icone.png" alt="" />
    {NOME_DO_PROGRAMA}
  </button>
);
