import type { ComponentChildren, DialogHTMLAttributes } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';

interface Props extends Omit<DialogHTMLAttributes<HTMLDialogElement>, 'onClose'> {
  aoFechar: () => void;
  children: ComponentChildren;
}

/** Something in front of the whole page. Esc closes the one on top, and the keyboard goes back to where it was. */
export function Camada({ aoFechar, children, ...resto }: Props) {
  const caixa = useRef<HTMLDialogElement>(null);
  useLayoutEffect(() => {
    const { current } = caixa;
    current?.showModal();
    // Taken out of the page while open, it would take the keyboard with it.
    return () => current?.close();
  }, []);
  return (
    <dialog
      {...resto}
      ref={caixa}
      onClose={({ currentTarget }) => {
        if (currentTarget.isConnected) aoFechar();
      }}
    >
      {children}
    </dialog>
  );
}
