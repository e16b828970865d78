import { Fragment } from 'preact';

/** A message as the customer's phone shows it. */
export function Previa({ texto }: { texto: string }) {
  return (
    <div class="recebida">
      {texto ? (
        <p class="balao dela texto">{formatar(texto)}</p>
      ) : (
        <p class="nota">Sem nada escrito, o cliente não recebe o menu.</p>
      )}
    </div>
  );
}

const FORMAS = { '*': 'strong', _: 'em', '~': 's' } as const;
const FORMATADO = /(?<![\p{L}\d])([*_~])(?=\S)([^*_~\n]*[^*_~\s])\1(?![\p{L}\d])/gu;

/** WhatsApp's own marks: *bold*, _italics_ and ~crossed out~. */
function formatar(texto: string) {
  const pedacos = [];
  let lido = 0;
  for (const { 0: todo, 1: sinal, 2: dentro, index } of texto.matchAll(FORMATADO)) {
    const Forma = FORMAS[sinal as keyof typeof FORMAS];
    pedacos.push(
      <Fragment key={index}>
        {texto.slice(lido, index)}
        <Forma>{dentro}</Forma>
      </Fragment>,
    );
    lido = index + todo.length;
  }
  return [...pedacos, texto.slice(lido)];
}
