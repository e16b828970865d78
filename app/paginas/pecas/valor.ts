import { useEffect, useReducer, useRef } from 'preact/hooks';

/** One thing that several parts of a page draw from, and that tells them when it changes. */
export interface Valor<T> {
  ler(): T;
  mudar(novo: T): void;
  /** Gives the function that stops the listening. */
  ouvir(aoMudar: () => void): () => void;
}

export function criarValor<T>(inicial: T): Valor<T> {
  let atual = inicial;
  const ouvintes = new Set<() => void>();
  return {
    ler: () => atual,
    mudar(novo) {
      if (novo === atual) return;
      atual = novo;
      for (const ouvinte of [...ouvintes]) ouvinte();
    },
    ouvir(aoMudar) {
      ouvintes.add(aoMudar);
      return () => {
        ouvintes.delete(aoMudar);
      };
    },
  };
}

/** Draws the component again when what it reads changed; `escolher` narrows that to a part of the value. */
export function useValor<T>(valor: Valor<T>): T;
export function useValor<T, P>(valor: Valor<T>, escolher: (tudo: T) => P): P;
export function useValor<T>(valor: Valor<T>, escolher: (tudo: T) => unknown = (tudo) => tudo): unknown {
  const escolhido = escolher(valor.ler());
  const desenhado = useRef({ escolher, escolhido });
  desenhado.current = { escolher, escolhido };
  const [, desenhar] = useReducer((vez: number) => vez + 1, 0);
  useEffect(() => {
    const conferir = () => {
      const { escolher, escolhido } = desenhado.current;
      if (escolher(valor.ler()) !== escolhido) desenhar(undefined);
    };
    // It may have changed between the drawing and this moment.
    conferir();
    return valor.ouvir(conferir);
  }, [valor]);
  return escolhido;
}
