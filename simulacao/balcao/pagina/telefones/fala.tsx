import { useState } from 'preact/hooks';
import { pedir } from '../ligacao.ts';

const ENDERECO = /(https?:\/\/\S+)/;
const PIX = /^000201\S/;

/** What somebody wrote, with what a phone lets a thumb do with it. */
export function Fala({ texto }: { texto: string }) {
  if (PIX.test(texto)) return <CodigoDoPix codigo={texto} />;
  return (
    <>
      {texto.split(ENDERECO).map((pedaco, i) =>
        i % 2 ? (
          <a key={pedaco} href={pedaco} target="_blank" rel="noreferrer">
            {pedaco}
          </a>
        ) : (
          pedaco
        ),
      )}
    </>
  );
}

/** Her bank is a button: copying the code into one would leave the counter. */
function CodigoDoPix({ codigo }: { codigo: string }) {
  const [pago, pagar] = useState(false);
  return (
    <>
      {codigo}
      <button
        type="button"
        class="botao"
        disabled={pago}
        onClick={() => {
          pedir({ tipo: 'pagarPix', codigo });
          pagar(true);
        }}
      >
        {pago ? 'Pago' : 'Pagar no banco dela'}
      </button>
    </>
  );
}
