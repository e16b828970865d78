import { numeroEm } from '../../../lingua/numeros.ts';

/** Units as registers write them. */
const COMO_SE_ESCREVE: Readonly<Record<string, string>> = {
  ...{ giga: 'gb', gigas: 'gb', gigabytes: 'gb', mega: 'mb', tera: 'tb', watt: 'w', watts: 'w' },
  ...{ ampere: 'a', amperes: 'a', volt: 'v', volts: 'v', milimetro: 'mm', milimetros: 'mm' },
  ...{ miligrama: 'mg', miligramas: 'mg', polegada: 'pol', polegadas: 'pol' },
  ...{ velocidade: 'v', velocidades: 'v' },
};

interface Escrito {
  escrito: string;
  /** How many of the spoken words it stands for. */
  palavras: number;
}

type Ler = (ditas: readonly string[], i: number) => Escrito | null;

/** Said one by one, in which "meia" is a six. */
const UM_A_UM = 'zero um dois tres quatro cinco seis sete oito nove'.split(' ');
const algarismo = (dita = ''): number => (dita === 'meia' ? 6 : UM_A_UM.indexOf(dita));

/** "Um oito cinco meia cinco" is a tyre's width and height, and "seis meia quatro" a cartridge. */
const ditado: Ler = (ditas, i) => {
  const fim = ditas.findIndex((dita, j) => j >= i && algarismo(dita) < 0);
  const lidos = ditas.slice(i, fim < 0 ? ditas.length : fim);
  const escrito = lidos.map(algarismo).join('');
  if (lidos.length === 5) return { escrito: `${escrito.slice(0, 3)} ${escrito.slice(3)}`, palavras: 5 };
  return lidos.length === 3 && lidos.slice(1).includes('meia') ? { escrito, palavras: 3 } : null;
};

const inteiro: Ler = (ditas, i) => {
  const numero = numeroEm(ditas, i);
  if (numero) return { escrito: String(numero.valor), palavras: numero.palavras };
  return ditas[i] === 'mil' && i > 0 ? { escrito: '1000', palavras: 1 } : null;
};

const ateDez: Ler = (ditas, i) =>
  algarismo(ditas[i]) < 0 ? inteiro(ditas, i) : { escrito: String(algarismo(ditas[i])), palavras: 1 };

/** "Sete ponto um", of a hair colour; "zero trinta e cinco", of a fishing line. */
const comVirgula: Ler = (ditas, i) => {
  const antes = ateDez(ditas, i);
  const ponto = i + (antes?.palavras ?? 0);
  if (antes && /^(?:ponto|virgula)$/.test(ditas[ponto] ?? '')) {
    const depois = ateDez(ditas, ponto + 1);
    return (
      depois && {
        escrito: `${antes.escrito},${depois.escrito}`,
        palavras: antes.palavras + 1 + depois.palavras,
      }
    );
  }
  // "Vara de dois e quarenta", "banco de um e vinte".
  const depoisDoE = ditas[ponto] === 'e' ? inteiro(ditas, ponto + 1) : null;
  if (antes && depoisDoE && /^[1-9]$/.test(antes.escrito) && /^\d\d$/.test(depoisDoE.escrito))
    return {
      escrito: `${antes.escrito},${depoisDoE.escrito}`,
      palavras: antes.palavras + 1 + depoisDoE.palavras,
    };
  const centesimos = ditas[i] === 'zero' ? inteiro(ditas, i + 1) : null;
  return centesimos && centesimos.escrito.length === 2
    ? { escrito: `0,${centesimos.escrito}`, palavras: 1 + centesimos.palavras }
    : null;
};

/** "Dois e meio", "um e meio", "litro e meio". */
const eMeio: Ler = (ditas, i) => {
  const dita = ditas[i] ?? '';
  const medida = /^(?:litro|quilo|metro)$/.test(dita);
  const antes = medida || /^uma?$/.test(dita) ? { escrito: '1', palavras: 1 } : inteiro(ditas, i);
  const e = i + (antes?.palavras ?? 0);
  return antes && ditas[e] === 'e' && /^mei[oa]$/.test(ditas[e + 1] ?? '')
    ? { escrito: `${antes.escrito},5${medida ? ` ${dita}` : ''}`, palavras: antes.palavras + 2 }
    : null;
};

/** "Cano de três quartos", "de um quarto". */
const fracao: Ler = (ditas, i) => {
  const antes = ditas[i] === 'um' ? { escrito: '1', palavras: 1 } : inteiro(ditas, i);
  return antes && /^quartos?$/.test(ditas[i + antes.palavras] ?? '')
    ? { escrito: `${antes.escrito}/4`, palavras: antes.palavras + 1 }
    : null;
};

const unidade: Ler = (ditas, i) => {
  const escrito = COMO_SE_ESCREVE[ditas[i] ?? ''];
  if (escrito) return { escrito, palavras: 1 };
  // "Elástico de um", of one centimetre.
  const tamanho = COMO_SE_ESCREVE[ditas[i + 1] ?? ''] || (ditas[i - 1] === 'de' && i === ditas.length - 1);
  return /^uma?$/.test(ditas[i] ?? '') && tamanho ? { escrito: '1', palavras: 1 } : null;
};

const JEITOS: readonly Ler[] = [ditado, comVirgula, eMeio, fracao, inteiro, unidade];

/** A name with its numbers and units as registers write them: "fio de 2,5", "lâmpada de 9 w". */
export function comAlgarismos(termo: string): string {
  const ditas = termo.split(' ');
  const escritas: string[] = [];
  for (let i = 0; i < ditas.length; ) {
    let lido: Escrito | null = null;
    for (const ler of JEITOS) lido ??= ler(ditas, i);
    escritas.push(lido?.escrito ?? ditas[i] ?? '');
    i += lido?.palavras ?? 1;
  }
  return escritas.join(' ');
}
