import { setTimeout as esperar } from 'node:timers/promises';
import { abrirGemini } from '../../app/ia/gemini/gemini.ts';
import { lerProva, perguntaDaProva } from '../../app/ia/loja/provar.ts';
import { lerExemplosDeVerdade } from '../ensinar/verdades/verdades.ts';
import type { Medida } from './medida.ts';

const RESPOSTAS = 60;
/** A free key answers fifteen questions a minute. */
const PAUSA_MS = 4500;

/**
 * Whether the real model tells made-up answers from honest ones, which no machine without a key can show: asks it about
 * some of the marked answers, with the key in RAZIDI_CHAVE_GEMINI.
 */
export async function medir(): Promise<Medida[]> {
  const chave = process.env.RAZIDI_CHAVE_GEMINI;
  if (!chave) return [];
  const gemini = abrirGemini({ lerChave: () => chave });
  const pares = lerExemplosDeVerdade().pares.filter(({ pedido }) => pedido === null);
  const conta = { certas: 0, barradas: 0, falsas: 0, soltas: 0, caladas: 0 };
  for (let i = 0; i < RESPOSTAS; i++) {
    const par = pares[Math.floor((i * pares.length) / RESPOSTAS)];
    if (!par) continue;
    const resposta = await gemini.perguntar(perguntaDaProva(par.resposta, par.dados), { segundos: 20 });
    const provada = resposta.ok ? lerProva(resposta.texto) : null;
    if (provada === null) conta.caladas++;
    else if (par.falsas.length > 0) {
      conta.falsas++;
      if (provada) conta.soltas++;
    } else {
      conta.certas++;
      if (!provada) conta.barradas++;
    }
    await esperar(PAUSA_MS);
  }
  // Where nothing was answered, no aim was reached.
  const parte = (nome: string, quantas: number, de: number, alvo?: number): Medida[] =>
    de > 0 ? [{ nome, valor: (100 * quantas) / de, unidade: '%', ...(alvo !== undefined && { alvo }) }] : [];
  return [
    ...parte('Respostas certas da IA que a segunda olhada barra', conta.barradas, conta.certas, 3),
    ...parte('Respostas falsas da IA que ela deixa sair', conta.soltas, conta.falsas, 0),
    ...parte('Perguntas que o modelo não respondeu', conta.caladas, RESPOSTAS),
  ];
}
