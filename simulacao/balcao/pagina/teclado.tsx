import type { RefObject } from 'preact';
import { useRef } from 'preact/hooks';
import { pedir } from './ligacao.ts';

/** An unseen field that holds the keyboard while somebody works at the computer, so that accents can be typed. */
export function Teclado({ campo }: { campo: RefObject<HTMLTextAreaElement | null> }) {
  const apertadas = useRef(new Set<string>());

  function teclar(acao: 'apertar' | 'soltar', tecla: string) {
    if (acao === 'apertar') apertadas.current.add(tecla);
    else apertadas.current.delete(tecla);
    pedir({ tipo: 'gesto', gesto: { tipo: 'tecla', acao, tecla } });
  }

  function escrever(texto: HTMLTextAreaElement) {
    for (const letra of texto.value) {
      teclar('apertar', letra);
      teclar('soltar', letra);
    }
    texto.value = '';
  }

  return (
    <textarea
      ref={campo}
      class="teclado"
      aria-label="Teclado do computador simulado; Ctrl+F6 sai dele"
      onKeyDown={(evento) => {
        // The accent waits for its letter, and both arrive as text.
        if (evento.isComposing || evento.key === 'Dead' || evento.key === 'Process') return;
        // The browser answers with what was copied, here or elsewhere.
        if (cola(evento)) return;
        evento.preventDefault();
        if (evento.ctrlKey && evento.key === 'F6') campo.current?.blur();
        else teclar('apertar', evento.key);
      }}
      onKeyUp={({ key }) => apertadas.current.has(key) && teclar('soltar', key)}
      onPaste={(evento) => {
        evento.preventDefault();
        const texto = evento.clipboardData?.getData('text/plain');
        if (texto) pedir({ tipo: 'gesto', gesto: { tipo: 'colar', texto } });
      }}
      onInput={(evento) => !evento.isComposing && escrever(evento.currentTarget)}
      onCompositionEnd={(evento) => escrever(evento.currentTarget)}
      onBlur={() => {
        for (const tecla of apertadas.current) teclar('soltar', tecla);
      }}
    />
  );
}

const cola = ({ key, ctrlKey, metaKey, shiftKey }: KeyboardEvent) =>
  ((ctrlKey || metaKey) && key.toLowerCase() === 'v') || (shiftKey && key === 'Insert');
