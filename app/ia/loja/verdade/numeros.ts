import { numeroEm } from '../../../lingua/numeros.ts';

/**
 * The numbers among some words, each with what it counts: 30 minutes are no 30 days, of "25 a 40 minutos" both are
 * minutes, and "quinze minutinhos" are 15. What is written in letters counts only where it measures something.
 */
export function numerosDe(palavras: readonly string[]): ReadonlyMap<number, string> {
  const achados = new Map<number, string>();
  const unidadeEm = (lugar: number) => {
    const palavra = palavras[lugar] === 'por' && palavras[lugar + 1] === 'cento' ? '%' : palavras[lugar];
    return UNIDADES.find(([forma]) => forma.test(palavra ?? ''))?.[1] ?? '';
  };
  for (const [i, palavra] of palavras.entries()) {
    const [, escrito = '', junta = ''] = /^(\d[\d.,:]*)([a-z]*)/.exec(palavra) ?? [];
    const falado = escrito ? null : numeroEm(palavras, i);
    const depois = i + (falado?.palavras ?? 1);
    const deDois =
      /^(?:a|e|ou|ate|-)$/.test(palavras[depois] ?? '') && /^\d/.test(palavras[depois + 1] ?? '');
    const unidade =
      UNIDADES.find(([forma]) => forma.test(junta))?.[1] ??
      (unidadeEm(depois) || (deDois ? unidadeEm(depois + 2) : ''));
    const antes = palavras[i - 1] ?? '';
    const dinheiro = antes === 'r$' ? 'reais' : unidade;
    if (escrito) achados.set(i, `${escrito.replace(/,00$/, '').replace(/\.(?=\d{3})/g, '')}${dinheiro}`);
    else if (palavra === 'mesmo' && palavras[i + 1] === 'dia') achados.set(i, '0dia');
    // Whoever takes a thing with him waits for nothing.
    else if (palavra === 'na' && palavras[i + 1] === 'hora' && !/^lev/.test(antes)) achados.set(i, '0h');
    else if (palavra === 'meia' && palavras[i + 1] === 'hora') achados.set(i, '30min');
    else if (unidade && falado && antes !== 'e') achados.set(i, `${falado.valor}${unidade}`);
    else if (
      /^uma?$/.test(palavra) &&
      /^(?:em|de|ate|por|leva|dura|mais)$/.test(antes) &&
      /^(?:min|dia|mes|ano|h|km)$/.test(unidade)
    )
      achados.set(i, `1${unidade}`);
  }
  return achados;
}

/** "Banner em 3 dias úteis, caneca em 4": what the second is counted in was said of the first. */
export function comUnidades(palavras: readonly string[]): string[] {
  let unidade: string[] = [];
  return palavras.flatMap((palavra, i) => {
    if (!/^\d+$/.test(palavra)) return [palavra];
    const depois = palavras[i + 1];
    if (depois !== undefined && /^(?:min\w*|dias?|horas?|mes|meses|semanas?)$/.test(depois))
      unidade = [depois, ...palavras.slice(i + 2, i + 3).filter((uma) => /^(?:util|uteis)$/.test(uma))];
    const termina = depois === undefined || /^[,;.)]$/.test(depois);
    return termina && /^(?:em|leva|levam|demora|com)$/.test(palavras[i - 1] ?? '')
      ? [palavra, ...unidade]
      : [palavra];
  });
}

const UNIDADES: readonly (readonly [RegExp, string])[] = [
  [/^(?:min|mins|minut\w+)$/, 'min'],
  [/^dias?$/, 'dia'],
  [/^(?:mes|meses)$/, 'mes'],
  [/^anos?$/, 'ano'],
  [/^(?:hs?|horas?)$/, 'h'],
  [/^(?:kms?|quilometros?)$/, 'km'],
  [/^(?:%|porcento)$/, '%'],
  [/^(?:vezes|x)$/, 'x'],
  [/^(?:reais|real)$/, 'reais'],
  [/^(?:pessoas?|convidados?|fatias?|pedacos?|porcoes|unidades?|pecas?)$/, 'pessoa'],
];
