import type { Argumentos, Avisos, Contrato, Eventos, Nome, Ouvir, Pedidos, Resultado } from './contrato.ts';
import { canal } from './contrato.ts';

/** The part of the shell's `ipcRenderer` that a bridge needs. */
interface Fio {
  invoke(canal: string, ...args: unknown[]): Promise<unknown>;
  send(canal: string, ...args: unknown[]): void;
  on(canal: string, ouvinte: (evento: unknown, dados: unknown) => void): unknown;
  removeListener(canal: string, ouvinte: (evento: unknown, dados: unknown) => void): unknown;
}

/** The preload's side of a bridge: each call gives the function that the page receives. */
export function ligarPonte<C extends Contrato>(ponte: string, fio: Fio) {
  return {
    pedir<K extends Nome<Pedidos<C>>>(operacao: K) {
      return (...args: Argumentos<Pedidos<C>[K]>) =>
        fio.invoke(canal(ponte, operacao), ...args) as Promise<Resultado<Pedidos<C>[K]>>;
    },
    avisar<K extends Nome<Avisos<C>>>(operacao: K) {
      return (...args: Argumentos<Avisos<C>[K]>) => fio.send(canal(ponte, operacao), ...args);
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
