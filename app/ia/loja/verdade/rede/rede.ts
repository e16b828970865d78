import type { Contas, Matriz, Olhar, Par, Parte, Tracos } from './contas.ts';

/** How many numbers stand for what a word means. */
const LARGURA = 64;
const ANDARES = [0, 1];

export type Rede = Readonly<Record<string, Matriz>>;

/** Rows and columns of all that is learnt. */
export function formasDaRede({ tracos, tipos, medidas }: { tracos: number; tipos: number; medidas: number }) {
  const D = LARGURA;
  const formas = new Map<string, readonly [number, number]>([['significados', [tracos, D]]]);
  const linear = (nome: string, entram: number, saem: number) =>
    formas.set(nome, [entram, saem]).set(`${nome}.base`, [1, saem]);
  for (const nome of ['textos.0', 'textos.1', 'resposta']) {
    formas.set(`${nome}.igual`, [1, D]);
    linear(nome, 3 * D, D);
  }
  for (const andar of ANDARES) {
    for (const nome of ['si', 'loja', 'pensa']) formas.set(`${andar}.${nome}.igual`, [1, D]);
    for (const nome of ['si.quem', 'si.para', 'si.diz', 'si', 'loja.quem', 'loja.para', 'loja.diz'])
      linear(`${andar}.${nome}`, D, D);
    formas.set(`${andar}.atraem`, [1, tipos]);
    linear(`${andar}.loja`, 3 * D + tipos, D);
    linear(`${andar}.loja.fim`, D, D);
    linear(`${andar}.pensa`, D, 2 * D);
    linear(`${andar}.pensa.fim`, 2 * D, D);
  }
  formas.set('textos.igual', [1, D]).set('fim.igual', [1, D]);
  linear('juiz', 2 * D + medidas, D);
  linear('juiz.fim', D, 1);
  return formas;
}

/** Some answers, with the texts of the shops in whose name they are. */
export interface Lote {
  textos: { tracos: readonly Tracos[]; lojas: readonly Parte[] };
  /** Her message and the answer to it, one behind the other. */
  respostas: { tracos: readonly Tracos[]; cada: readonly Parte[] };
  /** Which answers look at which texts. */
  olhares: readonly Olhar[];
  /** Words of an answer and of a text that have something in common. */
  pares: readonly Par[];
  pedacos: readonly Parte[];
  medidas: Matriz;
}

/** How much speaks against each piece, as it goes into a chance. */
export function pesar(contas: Contas, rede: Rede, lote: Lote): Matriz {
  const pesos = (nome: string) => {
    const uns = rede[nome];
    if (!uns) throw new Error(`no weights: ${nome}`);
    return uns;
  };
  const linear = (x: Matriz, nome: string) => contas.linear(x, pesos(nome), pesos(`${nome}.base`));
  const igualar = (x: Matriz, nome: string) => contas.igualar(x, pesos(`${nome}.igual`));
  const comAsDoLado = (x: Matriz, nome: string, partes: readonly Parte[]) =>
    contas.somar(x, contas.positivo(linear(contas.comVizinhas(igualar(x, nome), partes), nome)));

  const { textos, respostas, olhares, pares, pedacos, medidas } = lote;
  let dosTextos = contas.significar(textos.tracos, pesos('significados'));
  for (const nome of ['textos.0', 'textos.1']) dosTextos = comAsDoLado(dosTextos, nome, textos.lojas);
  dosTextos = igualar(dosTextos, 'textos');

  const aSi = respostas.cada.map((uma): Olhar => ({ quem: uma, para: uma }));
  let x = comAsDoLado(contas.significar(respostas.tracos, pesos('significados')), 'resposta', respostas.cada);
  for (const andar of ANDARES) {
    const de = (nome: string) => `${andar}.${nome}`;
    const h = igualar(x, de('si'));
    const emSi = contas.olhar(
      [linear(h, de('si.quem')), linear(h, de('si.para')), linear(h, de('si.diz'))],
      aSi,
    );
    x = contas.somar(x, linear(emSi.achado, de('si')));

    const g = igualar(x, de('loja'));
    const naLoja = contas.olhar(
      [linear(g, de('loja.quem')), linear(dosTextos, de('loja.para')), linear(dosTextos, de('loja.diz'))],
      olhares,
      pares,
      pesos(de('atraem')),
    );
    const comparado = contas.aoLado(g, naLoja.achado, contas.vezes(g, naLoja.achado), naLoja.comum);
    x = contas.somar(x, linear(contas.positivo(linear(comparado, de('loja'))), de('loja.fim')));

    const pensado = contas.positivo(linear(igualar(x, de('pensa')), de('pensa')));
    x = contas.somar(x, linear(pensado, de('pensa.fim')));
  }
  const resumo = contas.aoLado(contas.resumir(igualar(x, 'fim'), pedacos), medidas);
  return linear(contas.positivo(linear(resumo, 'juiz')), 'juiz.fim');
}
