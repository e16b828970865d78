import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { Campo, Estado, Fluxo, Tela } from '../fluxo.ts';

export interface NaTela {
  estado: Estado;
  fluxo: Fluxo;
}

interface PropsDaFolha {
  id: Tela;
  estado: Estado;
  titulo: string;
  children: ComponentChildren;
}

/** One screen. All of them stay in the page, so that what was typed is still there on the way back. */
export function Folha({ id, estado, titulo, children }: PropsDaFolha) {
  return (
    <section id={id} hidden={estado.tela !== id} aria-label={titulo}>
      <h1>{titulo}</h1>
      {children}
    </section>
  );
}

const TIPOS = {
  texto: { type: 'text' },
  email: { type: 'email' },
  senha: { type: 'password' },
  telefone: { type: 'tel' },
  numeros: { type: 'text', inputMode: 'numeric' },
} as const;

type PropsDoCampo = NaTela & {
  id: Campo;
  rotulo: string;
  dica?: string;
  tipo?: keyof typeof TIPOS;
  exemplo?: string;
  /** The browser's word for what belongs here; a field without one is never filled by it. */
  lembrar?: string;
  aoEnter?: () => void;
};

export function Entrada({
  estado,
  fluxo,
  id,
  rotulo,
  dica,
  tipo = 'texto',
  exemplo = '',
  lembrar = 'off',
  aoEnter,
}: PropsDoCampo) {
  return (
    <label class="campo" for={id}>
      <span>
        {rotulo}
        {dica && <small>{dica}</small>}
      </span>
      <input
        id={id}
        {...TIPOS[tipo]}
        placeholder={exemplo}
        autocomplete={lembrar}
        spellcheck={false}
        value={estado.campos[id]}
        onInput={(evento) => fluxo.digitar(id, evento.currentTarget.value)}
        onKeyDown={(evento) => {
          if (evento.key !== 'Enter' || !aoEnter) return;
          evento.preventDefault();
          // A server that answers at once would otherwise be asked again for as long as the key is held.
          if (!evento.repeat) aoEnter();
        }}
      />
    </label>
  );
}

interface PropsDoBotao {
  id?: string;
  tipo?: 'principal' | 'perigo' | undefined;
  ocupado?: boolean | undefined;
  aoTocar: () => void;
  children: ComponentChildren;
}

export function Botao({ id, tipo, ocupado = false, aoTocar, children }: PropsDoBotao) {
  const botao = useRef<HTMLButtonElement>(null);
  const tinhaFoco = useRef(false);
  // A button that is switched off loses the keyboard, and a failed request must leave it where it was.
  useLayoutEffect(() => {
    if (ocupado) tinhaFoco.current = document.activeElement === botao.current;
    else if (tinhaFoco.current && document.activeElement === document.body) botao.current?.focus();
  }, [ocupado]);
  return (
    <button
      ref={botao}
      id={id}
      type="button"
      class={`botao ${tipo ?? ''}`}
      disabled={ocupado}
      aria-busy={ocupado}
      onClick={aoTocar}
    >
      {children}
    </button>
  );
}

export function Erro({ texto = '' }: { texto?: string | undefined }) {
  // In a low window the line appears over the field in which Enter was pressed.
  useLayoutEffect(() => {
    if (texto) document.activeElement?.scrollIntoView({ block: 'nearest' });
  }, [texto]);
  return (
    <p class="erro" role="alert">
      {texto}
    </p>
  );
}

export const OutroCaminho = ({ pergunta, elo, ir }: { pergunta: string; elo: string; ir: () => void }) => (
  <p class="outro">
    {pergunta}{' '}
    <button type="button" class="elo" onClick={ir}>
      {elo}
    </button>
  </p>
);
