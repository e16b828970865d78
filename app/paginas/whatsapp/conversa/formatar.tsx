import { type ComponentChildren, Fragment } from 'preact';

const FORMAS = { '*': 'strong', _: 'em', '~': 's' } as const;
const FORMATADO = /(?<![\p{L}\d])([*_~])(?=\S)((?:(?!\1).)*(?!\1)\S)\1(?![\p{L}\d])/gu;

/** A text as a phone shows it, with WhatsApp's own marks: *bold*, _italics_ and ~crossed out~. */
export function formatar(texto: string): ComponentChildren {
  const pedacos = [];
  let lido = 0;
  for (const { 0: todo, 1: sinal, 2: dentro = '', index } of texto.matchAll(FORMATADO)) {
    const Forma = FORMAS[sinal as keyof typeof FORMAS];
    pedacos.push(
      <Fragment key={index}>
        {texto.slice(lido, index)}
        <Forma>{formatar(dentro)}</Forma>
      </Fragment>,
    );
    lido = index + todo.length;
  }
  return [...pedacos, texto.slice(lido)];
}

/** The same words where there is one line for them. */
export const semMarcas = (texto: string): string =>
  texto.replace(FORMATADO, (_todo, _sinal, dentro: string) => semMarcas(dentro));
