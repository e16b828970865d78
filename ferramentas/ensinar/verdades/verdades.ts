import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { semContatos } from '../../../app/ia/loja/verdade/contatos.ts';
import type { JuizEscrito } from '../../../app/ia/loja/verdade/juiz.ts';
import { medir, type Pedaco } from '../../../app/ia/loja/verdade/medidas.ts';
import { lerResposta, oQueSeSabe } from '../../../app/ia/loja/verdade/saber.ts';
import { escreverModelo } from '../../../app/lingua/marcador/modelo.ts';
import { arquivosDe, EXEMPLOS, origemDo, RAIZ } from '../assunto.ts';
import { aprenderArvores } from './arvores.ts';
import { aprenderPalavras, somar } from './palavras.ts';
import { lerPares, type Par } from './pares.ts';
import { variar } from './variar.ts';

export const VERDADES = 'verdades';
const PASTA = join(EXEMPLOS, VERDADES);
/** What customers get most counts as often. */
const DE_TODO_DIA = 'dia-a-dia.txt';
const PESO_DO_DIA = 3;

/** Changes with the examples, with what is measured, and with the reader of answers. */
export function origemDasVerdades(): string {
  const resumo = createHash('sha256').update(origemDo('respostas'));
  const fontes = [
    ...arquivosDe(PASTA),
    ...arquivosDe(join(RAIZ, 'app', 'ia', 'loja', 'verdade')),
    ...arquivosDe(import.meta.dirname),
  ];
  for (const arquivo of fontes) resumo.update(readFileSync(arquivo, 'utf8').replaceAll('\r\n', '\n'));
  return resumo.digest('hex').slice(0, 16);
}

export function lerExemplosDeVerdade(): { pares: Par[]; erros: string[] } {
  const lidos = readdirSync(PASTA)
    .filter((nome) => nome.endsWith('.txt'))
    .sort()
    .map((nome) => lerPares(readFileSync(join(PASTA, nome), 'utf8'), nome));
  return { pares: lidos.flatMap(({ pares }) => pares), erros: lidos.flatMap(({ erros }) => erros) };
}

interface Julgado extends Pedaco {
  loja: string;
  falsa: boolean;
  peso: number;
}

/** Signs that no text has. They show where the untrue words lie once the contacts are taken out, as the reader does. */
const ABRE = '\u0001';
const FECHA = '\u0002';

function julgar({ loja, dados, pedido, resposta, falsas }: Par): Julgado[] {
  const marcada = falsas.reduceRight(
    (texto, [de, ate]) => `${texto.slice(0, de)}${ABRE}${texto.slice(de, ate)}${FECHA}${texto.slice(ate)}`,
    resposta,
  );
  const nasFalsas: boolean[] = [];
  let dentro = false;
  for (const letra of semContatos(marcada)
    .normalize('NFC')
    .replace(/\bm[²³]/g, 'metro')
    .split('')) {
    if (letra === ABRE || letra === FECHA) dentro = letra === ABRE;
    else nasFalsas.push(dentro);
  }
  const frases = lerResposta(resposta, dados);
  return medir(frases, oQueSeSabe(dados, pedido, frases)).map((pedaco) => ({
    ...pedaco,
    loja,
    peso: loja.startsWith(DE_TODO_DIA) ? PESO_DO_DIA : 1,
    falsa: pedaco.lugares.some((lugar, i) => nasFalsas[lugar] && /[a-z0-9]/.test(pedaco.palavras[i] ?? '')),
  }));
}

const DOBRAS = 5;

/** Learns which pieces of an answer the shop's data bear out. */
export function aprenderVerdades(pares: readonly Par[], de: string): JuizEscrito {
  const pedacos = [...pares, ...variar(pares)].flatMap(julgar);
  const medidas = Object.keys(pedacos[0]?.medidas ?? {});
  // What the words say of a piece has to come from other shops, or the trees would trust them too much.
  const lojas = [...new Set(pedacos.map(({ loja }) => loja))];
  const dobraDe = new Map(lojas.map((loja, i) => [loja, i % DOBRAS]));
  const pesosSem = Array.from({ length: DOBRAS }, (_, dobra) =>
    aprenderPalavras(pedacos.filter(({ loja }) => dobraDe.get(loja) !== dobra)),
  );
  const medidos = pedacos.map(({ loja, tracos, medidas: suas, falsa, peso }) => ({
    falsa,
    peso,
    medidas: Float64Array.from([
      ...medidas.map((qual) => suas[qual] ?? 0),
      somar(tracos, pesosSem[dobraDe.get(loja) ?? 0] ?? new Map()),
    ]),
  }));
  const palavras = [...aprenderPalavras(pedacos)].map(
    ([traco, peso]) => [traco, Float32Array.of(peso)] as const,
  );
  return {
    de,
    medidas,
    ...aprenderArvores(medidos),
    palavras: escreverModelo(de, ['falsa'], [], new Map(palavras)),
  };
}
