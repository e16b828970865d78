/*
 * Draws the whole page again for each state that `acompanhar` delivers. `Balcao` spreads that
 * state over the phones, the computer and the printers, and holds only the choice of visible
 * panels itself. A null state means that the connection is gone: the last known state stays on the
 * page, inert, under a notice.
 */
import './estilo.css';
import { render } from 'preact';
import { useState } from 'preact/hooks';
import type { Estado } from '../contrato.ts';
import { Comandos, type Paineis } from './comandos.tsx';
import { Conta, SemOuvinte } from './conta.tsx';
import { Impressoras } from './impressoras.tsx';
import { acompanhar } from './ligacao.ts';
import { Navegador } from './navegador.tsx';
import { Papel } from './papel.tsx';
import { Saida } from './saida.tsx';
import { Tela } from './tela.tsx';
import { Telefones } from './telefones/telefones.tsx';
import { Televisao } from './televisao.tsx';

/** On a narrower page the computer's screen between phones and printers would be too small to read. */
const LARGURA_PARA_TUDO = 1800;

/**
 * Stays null until the first state arrives, and until then only the notice can be shown.
 */
let ultimo: Estado | null = null;

function Balcao({ estado, ligado }: { estado: Estado; ligado: boolean }) {
  // The width counts for the first render only; resizing the page later leaves the panels as they
  // are.
  const [paineis, mostrar] = useState<Paineis>({ telefones: innerWidth >= LARGURA_PARA_TUDO, papel: true });
  return (
    <div class="balcao" inert={!ligado}>
      <Comandos estado={estado} paineis={paineis} mostrar={mostrar} />
      {paineis.telefones && <Telefones telefones={estado.telefones} />}
      <main>
        {estado.pedidoSemOuvinte && <SemOuvinte {...estado} />}
        <Tela area={estado.area} />
        <Saida />
      </main>
      <aside hidden={!paineis.papel}>
        <Conta conta={estado.conta} />
        <Televisao {...estado.televisao} />
        <Impressoras impressoras={estado.impressoras} fila={estado.fila} />
        <Navegador enderecos={estado.area?.navegador ?? []} />
        <Papel folhas={estado.folhas} />
      </aside>
    </div>
  );
}

acompanhar((estado) => {
  // A null state must not replace the last one, or the page would go blank while it waits.
  ultimo = estado ?? ultimo;
  render(
    <>
      {ultimo && <Balcao estado={ultimo} ligado={estado !== null} />}
      {!estado && (
        <p class="semBalcao" role="status">
          O balcão foi fechado. Esta página volta sozinha quando o <code>npm start</code> voltar.
        </p>
      )}
    </>,
    document.body,
  );
});
