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
  const parte = (quantas: number, de: number) => (100 * quantas) / Math.max(1, de);
  return [
    {
      nome: 'Respostas certas da IA que a segunda olhada barra',
      valor: parte(conta.barradas, conta.certas),
      unidade: '%',
      alvo: 3,
    },
    {
      nome: 'Respostas falsas da IA que ela deixa sair',
      valor: parte(conta.soltas, conta.falsas),
      unidade: '%',
      alvo: 0,
    },
    {
      nome: 'Perguntas que o modelo não respondeu',
      valor: parte(conta.caladas, RESPOSTAS),
      unidade: '%',
    },
  ];
}
