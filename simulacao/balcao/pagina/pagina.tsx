import './estilo.css';
import { render } from 'preact';
import { useState } from 'preact/hooks';
import type { Estado } from '../contrato.ts';
import { Comandos } from './comandos.tsx';
import { Conta, SemOuvinte } from './conta.tsx';
import { Impressoras } from './impressoras.tsx';
import { acompanhar } from './ligacao.ts';
import { Navegador } from './navegador.tsx';
import { Papel } from './papel.tsx';
import { Saida } from './saida.tsx';
import { Tela } from './tela.tsx';

let ultimo: Estado | null = null;

function Balcao({ estado, ligado }: { estado: Estado; ligado: boolean }) {
  const [lateral, mostrarLateral] = useState(true);
  return (
    <div class="balcao" inert={!ligado}>
      <Comandos estado={estado} lateral={lateral} mostrarLateral={mostrarLateral} />
      <main>
        {estado.pedidoSemOuvinte && <SemOuvinte {...estado} />}
        <Tela area={estado.area} />
        <Saida />
      </main>
      <aside hidden={!lateral}>
        <Conta conta={estado.conta} />
        <Impressoras impressoras={estado.impressoras} fila={estado.fila} />
        <Navegador enderecos={estado.area?.navegador ?? []} />
        <Papel folhas={estado.folhas} />
      </aside>
    </div>
  );
}

acompanhar((estado) => {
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
