import { useLayoutEffect, useRef } from 'preact/hooks';
import { Camada } from './camada.tsx';
import { criarValor, useValor, type Valor } from './valor.ts';

interface Recado {
  vez: number;
  texto: string;
  /** Without it there is nothing to decide, only to read. */
  sim?: string;
  /** What stands in the answer field at first; without it there is no field. */
  inicial?: string;
  responder(resposta: string | null): void;
}

/**
 * The page's one message box. Windows' own would take the keyboard away from the text fields. Several messages
 * come one after the other.
 */
export interface Recados {
  readonly fila: Valor<readonly Recado[]>;
  dizer(texto: string): Promise<void>;
  perguntar(texto: string, sim?: string): Promise<boolean>;
  /** Null when the shopkeeper gives up. */
  pedirTexto(texto: string, inicial: string): Promise<string | null>;
}

export function criarRecados(): Recados {
  const fila = criarValor<readonly Recado[]>([]);
  let vez = 0;

  function mostrar(recado: Omit<Recado, 'vez' | 'responder'>): Promise<string | null> {
    return new Promise((resolve) => {
      const novo: Recado = {
        ...recado,
        vez: vez++,
        responder(resposta) {
          fila.mudar(fila.ler().filter((outro) => outro !== novo));
          resolve(resposta);
        },
      };
      fila.mudar([...fila.ler(), novo]);
    });
  }

  return {
    fila,
    dizer: async (texto) => void (await mostrar({ texto })),
    perguntar: async (texto, sim = 'Sim') => (await mostrar({ texto, sim })) !== null,
    pedirTexto: (texto, inicial) => mostrar({ texto, sim: 'Salvar', inicial }),
  };
}

/** Where the message box of the page appears; once in a page, after everything else. */
export function CaixaDeRecado({ recados }: { recados: Recados }) {
  const [recado] = useValor(recados.fila);
  return recado ? <Caixa key={recado.vez} recado={recado} /> : null;
}

function Caixa({ recado: { texto, sim, inicial, responder } }: { recado: Recado }) {
  const campo = useRef<HTMLInputElement>(null);
  useLayoutEffect(() => campo.current?.select(), []);
  return (
    <Camada class="recado" aoFechar={() => responder(null)}>
      <form
        onSubmit={(evento) => {
          evento.preventDefault();
          responder(campo.current?.value ?? '');
        }}
      >
        <p>{texto}</p>
        {inicial !== undefined && (
          <input ref={campo} class="entrada" value={inicial} aria-label={texto} spellcheck={false} />
        )}
        <div class="escolhas">
          {sim && (
            <button type="button" class="botao" onClick={() => responder(null)}>
              {inicial === undefined ? 'Não' : 'Cancelar'}
            </button>
          )}
          <button type="submit" class="botao principal">
            {sim ?? 'Entendi'}
          </button>
        </div>
      </form>
    </Camada>
  );
}
