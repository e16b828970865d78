/*
 * Draws one window of the program with the frame around its views, and turns presses on that frame
 * into gestures. Title bar and edges share one way to move: `useArrasto` reports the distance from
 * the press, and `porEm` asks for the resulting rectangle. The window itself moves only when the
 * next state brings its new position.
 */
import { alturaDoTitulo } from '../../computador/medidas.ts';
import type { Gesto, Janela as JanelaDoPrograma } from '../../computador/tipos.ts';
import { LADOS, puxar } from '../pontos.ts';
import { Icone } from './icone.tsx';
import { pedir } from './ligacao.ts';
import { emPixels, useArrasto } from './mesa.ts';
import { Quadro } from './quadro.tsx';

/** The taskbar covers normal windows only. */
const ACIMA_DA_BARRA = 2000;

type AcaoDaJanela = Extract<Gesto, { tipo: 'janela' }>['acao'];

/**
 * Returns a handler instead of sending at once, so it can be given straight to an event, here and
 * in the taskbar.
 */
export const naJanela = (janela: number, acao: AcaoDaJanela) => () =>
  pedir({ tipo: 'gesto', gesto: { tipo: 'janela', janela, acao } });

/** A window of the program where it stands, with the title bar and the edges that Windows gives it. */
export function Janela({ janela, camada }: { janela: JanelaDoPrograma; camada: number }) {
  const arrastar = useArrasto();
  const { id, x, y, largura, altura, maximizada, telaCheia } = janela;
  // A maximized or full-screen window neither follows its title bar nor has edges to pull.
  const solta = !maximizada && !telaCheia;
  // At 0 no title bar is drawn and the views begin at the top of the window.
  const topo = alturaDoTitulo(janela);
  const aumentar = naJanela(id, maximizada ? 'restaurar' : 'maximizar');
  // Takes the whole rectangle, so a mere move has to repeat width and height.
  const porEm = (retangulo: { x: number; y: number; largura: number; altura: number }) =>
    pedir({ tipo: 'gesto', gesto: { tipo: 'retangulo', janela: id, ...retangulo } });

  // A window that stays on top or fills the screen gets 2000 added to its layer: layer 3 becomes
  // 2003, which keeps the order among such windows. The focus is asked for in the capture phase,
  // so that request leaves before whatever a button or the title bar sends for the same press.
  return (
    <section
      class={`janela${janela.focada ? ' focada' : ''}${janela.transparente ? ' transparente' : ''}`}
      style={{
        ...emPixels(janela),
        zIndex: janela.sempreNoTopo || janela.telaCheia ? ACIMA_DA_BARRA + camada : camada,
        background: janela.transparente ? 'none' : janela.fundo,
      }}
      aria-label={janela.titulo}
      onPointerDownCapture={janela.focada ? undefined : naJanela(id, 'focar')}
    >
      {topo > 0 && (
        <header style={{ height: `${topo}px` }}>
          <button
            type="button"
            tabIndex={-1}
            class="titulo"
            onPointerDown={(evento) => {
              // `x` and `y` stay those of the press for the whole drag, as does the point that
              // `dx` is measured from. Pressed at x = 100 and dragged by 30 and then 50, the
              // window is asked to 130 and then 150; adding to the current position would count
              // the first 30 twice.
              if (solta) arrastar(evento, (dx, dy) => porEm({ x: x + dx, y: y + dy, largura, altura }));
            }}
            onDblClick={janela.redimensionavel ? aumentar : undefined}
          >
            {janela.icone && <img src={janela.icone} alt="" />}
            <span>{janela.titulo}</span>
          </button>
          <button type="button" title="Minimizar" onClick={naJanela(id, 'minimizar')}>
            <Icone nome="minimizar" />
          </button>
          {janela.redimensionavel && (
            <button type="button" title={maximizada ? 'Restaurar' : 'Maximizar'} onClick={aumentar}>
              <Icone nome={maximizada ? 'restaurar' : 'maximizar'} />
            </button>
          )}
          <button type="button" class="fechar" title="Fechar" onClick={naJanela(id, 'fechar')}>
            <Icone nome="fechar" />
          </button>
        </header>
      )}
      <div class="conteudo" style={{ top: `${topo}px` }}>
        {janela.vistas
          .filter((vista) => vista.visivel)
          .map((vista) => (
            <Quadro key={vista.id} vista={vista} />
          ))}
      </div>
      {janela.redimensionavel &&
        solta &&
        LADOS.map((lado) => (
          <div
            key={lado}
            class={`lado ${lado}`}
            onPointerDown={(evento) =>
              arrastar(evento, (dx, dy) => porEm(puxar({ x, y, largura, altura }, lado, dx, dy)))
            }
          />
        ))}
    </section>
  );
}
