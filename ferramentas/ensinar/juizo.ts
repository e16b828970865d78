import type { JuizoEscrito, Sabido } from '../../app/lingua/desfechos/juizo.ts';
import type { Medido } from '../../app/lingua/desfechos/medidas.ts';
import { escreverModelo } from '../../app/lingua/marcador/modelo.ts';
import { type Ajustes, aprenderArvores } from './arvores.ts';
import { aprenderPalavras, somar } from './palavras.ts';

/** `parado`: nothing was done that was not wanted, and not all that was. */
export type Veredito = 'certo' | 'parado' | 'errado';

/** One outcome of what somebody said, and how good it would be. */
export interface Julgado extends Medido {
  loja: string;
  /** What was said: all outcomes of it stand beside each other. */
  falado: number;
  veredito: Veredito;
}

const DOBRAS = 5;
const AJUSTES: Ajustes = { arvores: 150, folhas: 20, passo: 0.08, poucos: 10 };

/** Learns from known outcomes which ones to trust. */
export function aprenderJuizo<Este extends Julgado>(
  julgados: readonly Este[],
  de: string,
  pesoDe: (julgado: Este) => number = () => 1,
  ajustes = AJUSTES,
): JuizoEscrito {
  const medidas = Object.keys(julgados[0]?.medidas ?? {});
  const lojas = [...new Set(julgados.map(({ loja }) => loja))];
  const dobraDe = new Map(lojas.map((loja, i) => [loja, i % DOBRAS]));
  const aprender = (qual: Veredito, julgados: readonly Este[], escolhe: boolean): Sabido => {
    const ditos = julgados.map(({ loja, tracos, veredito }) => ({ loja, tracos, falsa: veredito === qual }));
    // What the words say of an outcome has to come from other shops, or the trees would trust them too much.
    const pesosSem = Array.from({ length: DOBRAS }, (_, dobra) =>
      aprenderPalavras(ditos.filter(({ loja }) => dobraDe.get(loja) !== dobra)),
    );
    const medidos = julgados.map((julgado) => ({
      sim: julgado.veredito === qual,
      peso: pesoDe(julgado),
      ...(escolhe && { entre: julgado.falado }),
      medidas: Float64Array.from([
        ...medidas.map((medida) => julgado.medidas[medida] ?? 0),
        somar(julgado.tracos, pesosSem[dobraDe.get(julgado.loja) ?? 0] ?? new Map()),
      ]),
    }));
    const palavras = [...aprenderPalavras(ditos)].map(
      ([traco, peso]) => [traco, Float32Array.of(peso)] as const,
    );
    return {
      ...aprenderArvores(medidos, ajustes),
      palavras: escreverModelo(de, [qual], [], new Map(palavras)),
    };
  };
  return {
    de,
    medidas,
    certo: aprender('certo', julgados, true),
    errado: aprender(
      'errado',
      julgados.filter(({ veredito }) => veredito !== 'certo'),
      false,
    ),
  };
}
