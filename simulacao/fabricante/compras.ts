/*
 * Keeps, for each account, the WhatsApp groups reported to it and the prices read from their
 * messages. Groups arrive as a list from which known ones are skipped, and prices arrive by
 * message, each message being stored once. Both lists live in memory, are shared by all accounts
 * and are also handed out beside the routes, so each route has to filter by account.
 */
import type { Donos } from './donos.ts';
import { Recusa } from './recusa.ts';
import { type Chegada, type Rotas, texto, textoSeVier } from './rotas.ts';

/** A group of a shop's WhatsApp, offered to its owner for marking as a supplier's. */
interface GrupoDeCompras {
  conta: number;
  grupo_id: string;
  nome: string;
  marcado: boolean;
}

/**
 * Account, group and message together tell where a price came from; several products of one
 * message share all three.
 */
interface PrecoDeCompras {
  conta: number;
  grupo_id: string;
  mensagem_id: string;
  produto: string;
  preco: number;
}

/**
 * Limits one request, not the total that an account may gather.
 */
const TETO_DE_GRUPOS = 500;

export type Compras = ReturnType<typeof criarCompras>;

/** Where an owner compares what suppliers charge. Marks are made by the owner alone, in the panel. */
export function criarCompras() {
  const grupos: GrupoDeCompras[] = [];
  const precos: PrecoDeCompras[] = [];

  return {
    grupos,
    precos,
    rotas: ({ comConta }: Donos): Rotas => ({
      'GET /api/compras/grupos': comConta(({ id }) => ({
        grupos: grupos.filter(({ conta }) => conta === id),
      })),

      'PUT /api/compras/grupos': comConta(({ id }, { corpo }) => {
        const lista = listaDe(corpo, 'grupos');
        if (lista.length > TETO_DE_GRUPOS) throw new Recusa(422, 'grupos demais');
        // A known group is left untouched, so sending the list again neither renames it nor resets
        // its mark.
        const novos = lista
          .map((um) => ({
            grupo_id: texto(um, 'grupo_id', 'qual grupo?'),
            nome: textoSeVier(um, 'nome') ?? '',
          }))
          .filter(({ grupo_id }) => !grupos.some((um) => um.conta === id && um.grupo_id === grupo_id));
        grupos.push(...novos.map((um) => ({ ...um, conta: id, marcado: false })));
        return { novos: novos.length };
      }),

      'POST /api/compras/precos': comConta(({ id }, { corpo }) => {
        const grupo_id = texto(corpo, 'grupo_id', 'de qual grupo?');
        const mensagem_id = texto(corpo, 'mensagem_id', 'de qual mensagem?');
        const ja_tinha = precos.some(
          (um) => um.conta === id && um.grupo_id === grupo_id && um.mensagem_id === mensagem_id,
        );
        // Sending a message a second time is no error: it answers with 0 stored, so a client may
        // safely repeat after a lost reply.
        if (ja_tinha) return { ja_tinha, gravadas: 0 };
        // All lines are checked before any is stored. If the third of five has no price, none is
        // kept, and the corrected message is not taken for a known one.
        const linhas = listaDe(corpo, 'linhas').map((linha) => {
          const { preco } = linha;
          if (typeof preco !== 'number' || preco <= 0) throw new Recusa(422, 'linha sem preço');
          return {
            conta: id,
            grupo_id,
            mensagem_id,
            produto: texto(linha, 'produto', 'qual produto?'),
            preco,
          };
        });
        precos.push(...linhas);
        return { ja_tinha, gravadas: linhas.length };
      }),
    }),
  };
}

function listaDe(corpo: Chegada['corpo'], campo: string): Chegada['corpo'][] {
  const lista = corpo[campo];
  if (!Array.isArray(lista)) throw new Recusa(400, `"${campo}" tem de ser uma lista`);
  // Copies each entry into a plain object; null or a number becomes an empty one, so reading a
  // field from it does not crash.
  return lista.map((um) => ({ ...Object(um) }));
}
