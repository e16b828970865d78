import { Recusa } from '../fabricante/recusa.ts';
import { type Chegada, type Corpo, type Rotas, textoSeVier } from '../fabricante/rotas.ts';

/** What the customer is to see, as the till writes it: money and counts as finished text. */
export interface CenaDoCliente {
  acao: string;
  pedacos: string[];
}

interface Opcoes {
  nomeDaLoja(): string;
  conferirChave(corpo: Corpo): void;
  estaDentro(cabecalhos: Headers): boolean;
}

/** The till's word to the customer's screen. It lives in the till's memory, and its number begins anew at each start. */
export function criarVisor({ nomeDaLoja, conferirChave, estaDentro }: Opcoes) {
  let numero = 1;
  let cena: CenaDoCliente | null = null;

  function mostrar(nova: CenaDoCliente): void {
    cena = nova;
    numero++;
  }

  const rotas: Rotas = {
    /** Another program shows it; `desde` is the number of the last scene that it was told. */
    'POST /api/atendimento/visor': ({ corpo }) => {
      conferirChave(corpo);
      if (corpo.desde === numero) return { success: true, numero, mudou: false };
      return {
        success: true,
        numero,
        mudou: true,
        ...(cena ?? { acao: 'descanso', pedacos: ['', nomeDaLoja()] }),
      };
    },

    /** The till's own page tells what stands on it. */
    'POST /api/caixa/visor': ({ corpo, cabecalhos }: Chegada) => {
      if (!estaDentro(cabecalhos)) throw new Recusa(401, 'entre no caixa de novo');
      const pedacos = Array.isArray(corpo.pedacos) ? corpo.pedacos.map(String) : [];
      mostrar({ acao: textoSeVier(corpo, 'acao') ?? '', pedacos });
      return { success: true };
    },
  };
  return { rotas, mostrar };
}
