import type { ComponentChildren } from 'preact';
import { useState } from 'preact/hooks';

interface Props {
  id?: string;
  titulo: string;
  children: ComponentChildren;
}

export const Cartao = ({ id, titulo, children }: Props) => (
  <section id={id} class="cartao" aria-label={titulo}>
    <h2>{titulo}</h2>
    {children}
  </section>
);

/** What there is to say of the last press of a button. */
export interface Dito {
  texto: string;
  bom: boolean;
}

export const certo = (texto: string): Dito => ({ texto, bom: true });
export const errado = (texto: string): Dito => ({ texto, bom: false });

/** The card's own line for it. */
export const LinhaDoDito = ({ dito }: { dito: Dito | null }) => (
  <p class={dito?.bom ? 'dito bom' : 'dito ruim'} role="status">
    {dito?.texto}
  </p>
);

/** The buttons of a card: one of them works at a time, and then tells how it went. */
export function useAcao() {
  const [ocupada, ocupar] = useState(false);
  const [dito, dizer] = useState<Dito | null>(null);
  return {
    ocupada,
    dito,
    dizer,
    async fazer(trabalho: () => Promise<Dito | null>): Promise<void> {
      ocupar(true);
      try {
        dizer(await trabalho());
      } finally {
        ocupar(false);
      }
    },
  };
}
