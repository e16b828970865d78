import type {
  Argumentos,
  Contrato,
  Eventos,
  Falha,
  Nome,
  Ordens,
  Ouvir,
  Perguntas,
  Resultado,
} from './contrato.ts';
import { canal } from './contrato.ts';

/** The part of Electron's `ipcRenderer` that a bridge needs. */
interface Fio {
  invoke(canal: string, ...args: unknown[]): Promise<unknown>;
  send(canal: string, ...args: unknown[]): void;
  on(canal: string, ouvinte: (evento: unknown, dados: unknown) => void): unknown;
  removeListener(canal: string, ouvinte: (evento: unknown, dados: unknown) => void): unknown;
}

/** The preload's side of a bridge: each call gives the function that the page receives. */
export function ligarPonte<C extends Contrato>(ponte: string, fio: Fio) {
  return {
    perguntar<K extends Nome<Perguntas<C>>>(operacao: K) {
      return (...args: Argumentos<Perguntas<C>[K]>) =>
        fio.invoke(canal(ponte, operacao), ...args) as Promise<Resultado<Perguntas<C>[K]> | Falha>;
    },
    mandar<K extends Nome<Ordens<C>>>(operacao: K) {
      return (...args: Argumentos<Ordens<C>[K]>) => fio.send(canal(ponte, operacao), ...args);
    },
    ouvir<K extends Nome<Eventos<C>>>(evento: K): Ouvir<Eventos<C>[K]> {
      return (callback) => {
        const ouvinte = (_: unknown, dados: unknown) => callback(dados as Eventos<C>[K]);
        fio.on(canal(ponte, evento), ouvinte);
        return () => {
          fio.removeListener(canal(ponte, evento), ouvinte);
        };
      };
    },
  };
}
