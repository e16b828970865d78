import type { Passagem } from './apoio.ts';
import { numerosDe } from './numeros.ts';

/** In how many parts the shop lets something be paid. */
interface Parcelamento {
  vezes: number;
  /** The smallest part, in cents. */
  minima: number;
  /** From which sum on, in cents. */
  desde: number;
}

const VEZES = /^(\d{1,2})x$/;
const REAIS = /^([\d.,]+)reais$/;
const PARCELAS = /^(?:parcel\w+|prestac\w+)$/;

/** "10x", "em três vezes", "6 parcelas": into how many parts some words divide. */
export function vezesEm(palavras: readonly string[]): number | null {
  const escritas = palavras.map((uma, i) => (PARCELAS.test(uma) && i > 0 ? 'vezes' : uma));
  for (const [lugar, numero] of numerosDe(escritas)) {
    const [, vezes] = VEZES.exec(numero) ?? [];
    const depois = palavras[lugar + 1] ?? '';
    const ditas = palavras.slice(lugar, lugar + 3);
    // A photo of 10x15 is paid at once, and a dress is tried on "duas vezes".
    const mede = /^\d/.test(depois);
    const paga =
      /x$/.test(palavras[lugar] ?? '') ||
      ditas.some((uma) => PARCELAS.test(uma)) ||
      /^(?:em|de|ate)$/.test(palavras[lugar - 1] ?? '');
    if (vezes && paga && !mede && !/^(?:por|ao|na|no)$/.test(ditas[2] ?? '')) return Number(vezes);
  }
  return null;
}

const centavosEm = ({ pontos }: Passagem): number | null => {
  const [, valor] = pontos.map(({ numero }) => REAIS.exec(numero)).find((um) => um !== null) ?? [];
  return valor ? Math.round(Number(valor.replace(/\.(?=\d{3})/g, '').replace(',', '.')) * 100) : null;
};

const diz = ({ pontos }: Passagem, forma: RegExp): boolean =>
  forma.test(pontos.map(({ normal }) => normal).join(' '));

/** "Em até 10x sem juros no cartão, parcela mínima de R$ 50,00; acima de R$ 500,00, em 12x." */
export function parcelamentosDe(passagens: readonly Passagem[]): Parcelamento[] {
  return passagens.flatMap((passagem): Parcelamento[] => {
    const vezes = vezesEm(passagem.pontos.map(({ normal }) => normal));
    if (vezes === null) return [];
    const doTexto = passagens.filter(({ texto }) => texto === passagem.texto);
    const minima = doTexto.find(
      (um) => diz(um, /\bminim\w+/) && (diz(um, /\bparcel/) || um === passagem) && centavosEm(um),
    );
    const desde = doTexto.find(
      (um) => um.frase === passagem.frase && diz(um, /\b(?:acima|partir|passando)\b/) && centavosEm(um),
    );
    return [
      {
        vezes,
        minima: minima ? (centavosEm(minima) ?? 0) : 0,
        desde: desde && desde !== minima ? (centavosEm(desde) ?? 0) : 0,
      },
    ];
  });
}

/** How many parts a sum may at most be paid in; null where the shop writes nothing of it. */
export function maisVezes(soma: number, parcelamentos: readonly Parcelamento[]): number | null {
  if (parcelamentos.length === 0) return null;
  return Math.max(
    1,
    ...parcelamentos.map(({ vezes, minima, desde }) => {
      if (soma > 0 && soma < desde) return 1;
      return soma > 0 && minima > 0 ? Math.min(vezes, Math.floor(soma / minima)) : vezes;
    }),
  );
}
