/*
 * Turns a piece of an answer into distinct text features: its words, neighbouring pairs and word
 * classes, then whether the supporting passage bears out each word that carries content.
 */
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { cheias, encontrar } from './apoio.ts';
import type { Situacao } from './situacao.ts';

/** Enough of a passage to learn which of its words say the same. */
const PARES = 8;

export function tracosDe({ pedaco, pontos, apoio: { passagem } }: Situacao): string[] {
  const ditas = pedaco.filter(({ normal }) => /[a-z0-9]/.test(normal));
  // Whatever starts with a digit becomes “#”, so “50” and “3km” give the same features; before the
  // first word stands “^”.
  const w = (i: number) => {
    const { normal } = ditas[i] ?? {};
    return normal === undefined ? '^' : /^\d/.test(normal) ? '#' : normal;
  };
  const tracos = [`b=${w(ditas.length - 1)} $`];
  const suas = new Set(cheias(pontos).map(({ raiz }) => raiz));
  const livres = cheias(passagem?.pontos ?? [])
    .filter(({ numero, raiz }) => !numero && !suas.has(raiz))
    .slice(0, PARES);
  for (const [i, { normal, ponto }] of ditas.entries()) {
    const classe = classeDe(normal);
    tracos.push(`w=${w(i)}`, `b=${w(i - 1)} ${w(i)}`, `g=${classe}`);
    if (ponto.vazia && !ponto.numero) continue;
    const encontro = passagem ? encontrar(ponto, passagem) : 'nada';
    const tem = encontro === 'nada' || encontro === 'contrario' ? 'sem' : 'com';
    tracos.push(`we=${w(i)} ${tem}`, `ge=${classe} ${tem}`);
    // Only words that the passage does not hold as they are get paired with its unsaid ones;
    // without a passage there are no pairs.
    if (encontro === 'igual' || ponto.numero) continue;
    for (const par of livres)
      tracos.push(`x=${ponto.raiz} ${par.raiz}`, `gx=${classe} ${classeDe(par.normal)}`);
  }
  return [...new Set(tracos)];
}
