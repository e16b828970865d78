import { comLimite } from '../../base/prazo.ts';
import { simplificar } from '../../lingua/frases.ts';
import type { AtoDito } from '../balcao/decidir.ts';
import { numerosDitos } from '../conversa/conferir/numeros.ts';
import { foiDito } from '../conversa/conferir/outroProduto.ts';
import { mensagensDaVoz, reescritaDaIA } from './instrucao.ts';

/** What rewrites a phrase into one of the short commands of `instrucao.ts`. */
export interface CabecaDaVoz {
  estado(): 'pronto' | 'sem-chave';
  comandar(mensagens: ReturnType<typeof mensagensDaVoz>): Promise<string | null>;
}

/** Somebody stands at the counter. */
const ESPERA_PELA_IA_MS = 6000;

/**
 * A phrase that nobody understood, in the AI's words; null when it gives none, or something that was not said. It
 * chooses no product and does nothing: its words are read like anything said.
 */
export async function reescrever(frase: string, cabeca: CabecaDaVoz | undefined): Promise<string | null> {
  if (cabeca?.estado() !== 'pronto') return null;
  const resposta = await comLimite(cabeca.comandar(mensagensDaVoz(frase)), ESPERA_PELA_IA_MS).catch(
    () => null,
  );
  const reescrita = reescritaDaIA(typeof resposta === 'string' ? resposta : null);
  return reescrita && simplificar(reescrita) !== simplificar(frase) ? reescrita : null;
}

/** Whether every name and every number of the AI's words was heard. One of a thing goes without saying. */
export function foiOuvido(atos: readonly AtoDito[], frase: string): boolean {
  const numeros = numerosDitos([frase]);
  const ouvido = (valor = 1) => valor === 1 || numeros.has(valor);
  return atos.every(
    ({ coisas, valores }) =>
      coisas.every(({ termo, quantia }) => foiDito(termo, frase) && ouvido(quantia?.valor)) &&
      valores.every((valor) => valor !== null && numeros.has(valor.reais ?? valor.porCento)),
  );
}
