/*
 * Draws the row of buttons above the simulated computer. Most of them send a request through
 * `pedir`; the two for side panels change only the page's own layout through `mostrar`. A switch
 * shows what the state or the layout says and asks for the opposite, so it turns only once the new
 * value comes back down as a prop.
 */
import type { Estado } from '../contrato.ts';
import { Icone, type NomeDoIcone } from './icone.tsx';
import { pedir } from './ligacao.ts';

/** What stands beside the computer's screen. */
export interface Paineis {
  telefones: boolean;
  /**
   * Whether the printers' panel is shown.
   */
  papel: boolean;
}

interface Props {
  estado: Estado;
  paineis: Paineis;
  /**
   * Takes both panels at once, so a caller that changes one has to pass the other along, as the
   * spreads below do.
   */
  mostrar(paineis: Paineis): void;
}

/** What happens to a shop's computer that nobody does on its screen. */
export function Comandos({ estado: { area, internet }, paineis, mostrar }: Props) {
  const { telefones, papel } = paineis;
  // With the computer off `area` is null, the count falls to 0 and this is false; two screens make
  // it true.
  const doisMonitores = (area?.telas.length ?? 0) > 1;
  return (
    <header class="comandos">
      <h1>Balcão simulado</h1>
      <Comando icone="pedido" aoClicar={() => pedir({ tipo: 'pedidoNovo' })}>
        Chega um pedido
      </Comando>
      <Comando
        icone="internet"
        aoClicar={() => pedir({ tipo: 'internet', ligada: !internet })}
        ligado={internet}
      >
        Internet
      </Comando>
      <Comando
        icone="monitor"
        aoClicar={() => pedir({ tipo: 'segundoMonitor', ligado: !doisMonitores })}
        ligado={doisMonitores}
        desabilitado={!area}
      >
        Segundo monitor
      </Comando>
      <Comando
        icone="energia"
        aoClicar={() => pedir({ tipo: 'gesto', gesto: { tipo: 'desligar' } })}
        desabilitado={!area}
      >
        Desligar o Windows
      </Comando>
      <Comando icone="tomada" aoClicar={() => pedir({ tipo: 'puxarDaTomada' })} desabilitado={!area}>
        Puxar da tomada
      </Comando>
      <Comando
        icone="telefone"
        aoClicar={() => mostrar({ ...paineis, telefones: !telefones })}
        ligado={telefones}
      >
        Telefones
      </Comando>
      <Comando icone="lateral" aoClicar={() => mostrar({ ...paineis, papel: !papel })} ligado={papel}>
        Impressoras
      </Comando>
    </header>
  );
}

interface PropsDoComando {
  icone: NomeDoIcone;
  aoClicar(): void;
  /** For what is switched on and off. */
  ligado?: boolean;
  /**
   * Used for what needs a running computer. An order and the internet switch work without one.
   */
  desabilitado?: boolean;
  children: string;
}

/**
 * `ligado` left out makes a plain button. `false` is not the same: it still draws the switch and
 * sets `aria-pressed`, in the off position.
 */
const Comando = ({ icone, aoClicar, ligado, desabilitado = false, children }: PropsDoComando) => (
  <button type="button" class="botao" aria-pressed={ligado} disabled={desabilitado} onClick={aoClicar}>
    <Icone nome={icone} />
    {children}
    {ligado !== undefined && <span class="chave" />}
  </button>
);
