import { criarValor, useValor, type Valor } from './valor.ts';

const MS_NA_TELA = 4000;

/** One line at the foot of the page that goes by itself: for light actions that nobody must confirm. */
export interface Aviso {
  readonly texto: Valor<string>;
  mostrar(texto: string): void;
}

export function criarAviso(): Aviso {
  const texto = criarValor('');
  let relogio: ReturnType<typeof setTimeout> | undefined;
  return {
    texto,
    mostrar(novo) {
      clearTimeout(relogio);
      relogio = setTimeout(() => texto.mudar(''), MS_NA_TELA);
      texto.mudar(novo);
    },
  };
}

export function LugarDoAviso({ aviso }: { aviso: Aviso }) {
  const texto = useValor(aviso.texto);
  // The element is always there: a screen reader tells only what changes inside it.
  return (
    <div class="aviso" role="status" data-vazio={texto === ''}>
      {texto}
    </div>
  );
}
