/*
 * Gives each address one of three forms: a button when `oQuePede` finds something to ask for,
 * plain text when the scheme is neither http nor https, and otherwise a link that opens a new tab.
 * The button hands the address to `pedir`.
 */
import { useState } from 'preact/hooks';
import { oQuePede } from '../../fabricante/pagadores.ts';
import { pedir } from './ligacao.ts';

/** The addresses that the program handed to the system's browser, the newest on top. */
export function Navegador({ enderecos }: { enderecos: string[] }) {
  if (enderecos.length === 0) return null;
  return (
    <section class="navegador">
      <h2>Aberto no navegador</h2>
      <ol>
        {enderecos.toReversed().map((endereco, lugar) => (
          <li key={enderecos.length - lugar}>
            <Endereco endereco={endereco} />
          </li>
        ))}
      </ol>
    </section>
  );
}

function Endereco({ endereco }: { endereco: string }) {
  // List keys count from the oldest entry, so a new address on top leaves this mark with its own
  // entry.
  const [feito, marcar] = useState(false);
  const pede = oQuePede(endereco);
  if (pede) {
    return (
      <button
        type="button"
        class="botao"
        disabled={feito}
        onClick={() => {
          pedir({ tipo: 'concluirNoNavegador', endereco });
          marcar(true);
        }}
      >
        {feito ? `${pede}: feito` : pede}
      </button>
    );
  }
  if (!/^https?:/.test(endereco)) return <>{endereco}</>;
  return (
    <a href={endereco} target="_blank" rel="noreferrer">
      {endereco}
    </a>
  );
}
