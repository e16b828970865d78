import type { ComponentChildren } from 'preact';
import { useState } from 'preact/hooks';
import { recado } from './recados.tsx';
import { textoDaFalha } from './sessao.ts';

interface Opcoes {
  children: ComponentChildren;
  principal?: boolean;
  /** What the button says after a first touch; only the second one acts. */
  confirmar?: string;
  aoTocar(): unknown;
}

/** A button that stays off while its work runs, and says what went wrong. */
export function Botao({ children, principal, confirmar, aoTocar }: Opcoes) {
  const [ocupado, setOcupado] = useState(false);
  const [armado, setArmado] = useState(false);

  async function tocar(evento: MouseEvent): Promise<void> {
    evento.stopPropagation();
    if (confirmar && !armado) return setArmado(true);
    setOcupado(true);
    try {
      await aoTocar();
    } catch (erro) {
      recado(textoDaFalha(erro), 'error');
    } finally {
      setOcupado(false);
      setArmado(false);
    }
  }

  return (
    <button
      type="button"
      class={principal ? 'principal' : armado ? 'armado' : ''}
      disabled={ocupado}
      onClick={tocar}
      onBlur={() => setArmado(false)}
    >
      {armado ? confirmar : children}
    </button>
  );
}
