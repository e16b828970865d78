import { mesmo, numerosDitos } from '../../../lingua/desfechos/medidas.ts';
import { REAIS } from './doDinheiro.ts';

/** Money that goods are asked for by. */
interface ValorDito {
  valor: number;
  /** Where it begins among the words, */
  lugar: number;
  /** and the place behind its number. */
  ate: number;
  /** "Dez reais de pão", "cinquenta de aditivada": what is bought for it. "A de setenta" costs so much. */
  compra: boolean;
}

const DE = /^d[eoa]s?$/;
const CUSTA = /^(?:d[eao]|a|por|custa|eh|ta)$/;

/** What may be told in reais, in the order in which it is said: also what is called by a number, as nobody says "reais" twice. */
export function valoresDitos(normais: readonly string[]): ValorDito[] {
  const numeros = numerosDitos(normais);
  const ditos: ValorDito[] = [];
  for (const [lugar, { valor, ate }] of numeros) {
    // "Dois e cinquenta de alho".
    const centavos = normais[ate] === 'e' && valor < 100 ? numeros.get(ate + 1) : undefined;
    const comCentavos = centavos !== undefined && centavos.valor >= 10 && centavos.valor < 100;
    const depois = comCentavos ? centavos.ate : ate;
    const emReais = REAIS.test(normais[depois] ?? '');
    const compra = DE.test(normais[depois + Number(emReais)] ?? '');
    if (emReais || (valor > 1 && (compra || CUSTA.test(normais[lugar - 1] ?? ''))))
      ditos.push({ valor: comCentavos ? valor + centavos.valor / 100 : valor, lugar, ate: depois, compra });
  }
  return ditos;
}

/** Whether so much of it comes to that sum, to the cent: a third of a kilo never does. */
export const daOValor = (valor: number, quantidade: number, { preco }: { preco: number }): boolean =>
  preco > 0 && mesmo(Math.round(quantidade * preco * 100) / 100, valor);
