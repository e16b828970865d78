import type { ButtonHTMLAttributes } from 'preact';

interface Props extends ButtonHTMLAttributes<HTMLButtonElement> {
  nome: string;
}

/** A button that is a picture alone: who points at it and who cannot see it learn the same name. */
export const Figura = ({ nome, ...resto }: Props) => (
  <button type="button" class="icone" title={nome} aria-label={nome} {...resto} />
);
