import { conjunto, simplificar } from '../../../lingua/frases.ts';
import { palavrasDe } from '../../cadastro.ts';

/** What sets each name apart from the others, in few words. */
export function rotulosDasOpcoes(nomes: readonly string[]): string[] {
  // Without its comma "1,5x2m" would be read as two numbers.
  const inteiros = nomes.map((nome) =>
    nome
      .split(/(?<=\d),(?=\d)/)
      .map(simplificar)
      .join(','),
  );
  const palavras = inteiros.map(palavrasDe);
  const comuns = new Set(palavras[0]?.filter((palavra) => palavras.every((nome) => nome.includes(palavra))));
  const rotulos = palavras.map((nome, i) => oQueSepara(nome, comuns).join(' ') || (inteiros[i] ?? ''));
  return new Set(rotulos).size === rotulos.length ? rotulos : inteiros;
}

const PEDE_OUTRA = conjunto('de da do com sem para e');

/** "Sem gás", and not "sem", where the others are "com gás". */
function oQueSepara(nome: readonly string[], comuns: ReadonlySet<string>): string[] {
  let ficaAProxima = false;
  return nome.filter((palavra) => {
    const fica = ficaAProxima || !comuns.has(palavra);
    ficaAProxima = fica && PEDE_OUTRA.has(palavra);
    return fica;
  });
}
