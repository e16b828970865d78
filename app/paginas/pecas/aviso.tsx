import type { Tom } from './selo.tsx';
import { criarValor, useValor, type Valor } from './valor.ts';

/** One line at the foot of the page that goes by itself: for light actions that nobody must confirm. */
export interface Aviso {
  readonly agora: Valor<{ texto: string; tom: Tom }>;
  mostrar(texto: string, tom?: Tom): void;
}

const NADA = { texto: '', tom: 'neutro' } as const;

export function criarAviso(msNaTela = 4000): Aviso {
  const agora = criarValor<{ texto: string; tom: Tom }>(NADA);
  let relogio: ReturnType<typeof setTimeout> | undefined;
  return {
    agora,
    mostrar(texto, tom = 'neutro') {
      clearTimeout(relogio);
      relogio = setTimeout(() => agora.mudar(NADA), msNaTela);
      agora.mudar({ texto, tom });
    },
  };
}

export function LugarDoAviso({ aviso }: { aviso: Aviso }) {
  const { texto, tom } = useValor(aviso.agora);
  // The element is always there: a screen reader tells only what changes inside it.
  return (
    <div class={`aviso ${tom}`} role="status" data-vazio={texto === ''}>
      {texto}
    </div>
  );
}
