import { janela } from './programa.ts';

interface Cupom {
  pedido: string;
  texto: string;
}

const fila: Cupom[] = [];
let imprimindo = false;
/** What the page shows on paper; on the screen it is never seen. */
const folha = document.createElement('pre');
folha.className = 'folha';

let aoFalhar = (_pedido: string, _motivo: string) => {};
/** `ouvinte` gets the order whose receipt did not come out, and why. */
export function quandoFalhar(ouvinte: typeof aoFalhar): void {
  aoFalhar = ouvinte;
}

/** Receipts are printed one at a time, in the order in which they were asked for. */
export function imprimirCupom(pedido: string, texto: string): void {
  fila.push({ pedido, texto });
  andar();
}

function andar(): void {
  const [cupom] = fila;
  if (imprimindo || !cupom) return;
  imprimindo = true;
  folha.textContent = cupom.texto;
  document.body.append(folha);
  janela.__cupomParaImpressora = cupom.texto;
  print();
}

addEventListener('impressao-falhou', (evento) => {
  const [cupom] = fila;
  if (cupom && evento instanceof CustomEvent) aoFalhar(cupom.pedido, String(evento.detail?.motivo ?? ''));
});

addEventListener('afterprint', () => {
  if (!imprimindo) return;
  imprimindo = false;
  fila.shift();
  folha.remove();
  delete janela.__cupomParaImpressora;
  // A browser ignores a print that is asked for while the last one is still closing.
  setTimeout(andar);
});
