import { randomInt } from 'node:crypto';
import { nacional } from './clientes.ts';
import type { Donos } from './donos.ts';
import { Recusa } from './recusa.ts';
import { type Rotas, texto, textoSeVier } from './rotas.ts';

const VALIDADE_MS = 10 * 60_000;

interface Entrada {
  loja: string;
  criada: number;
  /** Null until the shop's program has seen the code arrive from this person's phone. */
  pessoa: { nome: string; telefone: string } | null;
}

export type Entradas = ReturnType<typeof criarEntradas>;

/** Customers sign in to a store by sending the code on their screen to the shop's WhatsApp. */
export function criarEntradas(agora: () => number) {
  const entradas = new Map<string, Entrada>();
  const viva = (loja: string, codigo: string) => {
    const entrada = entradas.get(codigo);
    return entrada?.loja === loja && agora() - entrada.criada < VALIDADE_MS ? entrada : undefined;
  };

  return {
    /** A new code, for the screen of whoever wants to come in. */
    abrir(loja: string): string {
      const codigo = String(randomInt(100_000, 1_000_000));
      entradas.set(codigo, { loja, criada: agora(), pessoa: null });
      return codigo;
    },
    quemEntrou: (loja: string, codigo: string): Entrada['pessoa'] => viva(loja, codigo)?.pessoa ?? null,

    rotas: ({ comLoja }: Donos): Rotas => ({
      'POST /api/stores/:loja/login-pelo-whatsapp/confirmar': comLoja(({ id, clientes }, { corpo }) => {
        const entrada = viva(id, texto(corpo, 'codigo', 'qual código?'));
        if (!entrada) throw new Recusa(404, 'esse código não existe ou já venceu');
        const telefone = texto(corpo, 'telefone', 'de que telefone?');
        if (entrada.pessoa && entrada.pessoa.telefone !== telefone) {
          throw new Recusa(409, 'esse código já foi usado por outro número');
        }
        const conhecida = clientes.find((um) => nacional(um.telefone) === nacional(telefone));
        const nome = conhecida?.nome || textoSeVier(corpo, 'nome') || '';
        // The shop's other computers see the same message.
        const repetido = entrada.pessoa !== null;
        entrada.pessoa = { nome, telefone };
        return { nome, novo: !conhecida, repetido };
      }),
    }),
  };
}
