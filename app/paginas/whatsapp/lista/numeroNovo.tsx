/*
 * A small form that turns a typed phone into a conversation key and opens that conversation. The
 * field keeps its own text and is read through a ref on submit; only the error is state.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import { TELEFONE_DE_EXEMPLO } from '../../../base/telefones.ts';
import { useMesa } from '../mesa/mesa.ts';
import { chaveDoDigitado } from '../mesa/regras.ts';

/** The shop writes first, to somebody who is not in the list. */
export function ConversaComNumeroNovo({ aoAbrir }: { aoAbrir: () => void }) {
  const { abrirConversa } = useMesa();
  const [errado, mudar] = useState(false);
  const campo = useRef<HTMLInputElement>(null);
  useEffect(() => campo.current?.focus(), []);
  return (
    <form
      class="numero-novo"
      onSubmit={(evento) => {
        // Otherwise the browser would submit the form itself and load the page anew.
        evento.preventDefault();
        const chave = chaveDoDigitado(campo.current?.value ?? '');
        // Set on each submit, so a corrected number also clears the message. "(11) 98888-7777"
        // becomes "5511988887777"; nine digits without the area give null, and the form stays
        // open.
        mudar(!chave);
        if (!chave) return;
        abrirConversa(chave);
        aoAbrir();
      }}
    >
      <input
        ref={campo}
        class="entrada"
        type="tel"
        placeholder={TELEFONE_DE_EXEMPLO}
        aria-label="Número com DDD"
      />
      <button type="submit" class="botao pequeno principal">
        Abrir
      </button>
      {errado && <p role="alert">Escreva o DDD e o número, ex.: {TELEFONE_DE_EXEMPLO}.</p>}
    </form>
  );
}
