import { simplificar } from '../../../lingua/frases.ts';
import { numeroEm } from '../../../lingua/numeros.ts';

const UM = /^uma?$/;
const FORAM = /^(?:sao|foram|eram|deu|da)$/;

/** "Água são três, duas sem gás e uma com", without the three; null where no number is the sum of all that follow. */
export function semOTotal(dita: string): string | null {
  const palavras = dita.split(/\s+/).filter(Boolean);
  const normais = palavras.map(simplificar);
  const numeros: { valor: number; de: number; ate: number }[] = [];
  for (let i = 0; i < normais.length; ) {
    const lido = numeroEm(normais, i);
    const valor = lido?.valor ?? (UM.test(normais[i] ?? '') ? 1 : 0);
    const ate = i + (lido?.palavras ?? 1);
    if (valor > 0) numeros.push({ valor, de: i, ate });
    i = ate;
  }
  const [total, ...partes] = numeros;
  const soma = partes.reduce((ate, { valor }) => ate + valor, 0);
  // "Três coxinhas, duas cocas e um café" are six things.
  if (!total || partes.length < 2 || soma !== total.valor || partes[0]?.de !== total.ate) return null;
  const de = FORAM.test(normais[total.de - 1] ?? '') ? total.de - 1 : total.de;
  return palavras.toSpliced(de, total.ate - de).join(' ');
}
