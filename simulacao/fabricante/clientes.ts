/*
 * Lets a store's owner search, add, change and remove customers, and record the store's WhatsApp
 * number. Each request first passes the check of the store, and those on one customer also look
 * that customer up in the same store's list. Phones are reduced to digits before they are stored,
 * which the search and the comparison of numbers build on.
 */
import { randomUUID } from 'node:crypto';
import type { Donos } from './donos.ts';
import type { Cliente, Loja } from './lojas.ts';
import { Recusa } from './recusa.ts';
import { type Chegada, type Rotas, texto, textoSeVier } from './rotas.ts';

/** The store's customer book, with each phone once, and the WhatsApp number at which its customers find it. */
export function rotasDosClientes({ comLoja }: Donos): Rotas {
  // Looks only in the store that was already checked, so the id of another store's customer gives
  // 404.
  const comCliente = (atender: (loja: Loja, cliente: Cliente, chegada: Chegada) => unknown) =>
    comLoja((loja, chegada) => {
      const cliente = loja.clientes.find(({ id }) => id === chegada.partes.cliente);
      if (!cliente) throw new Recusa(404, 'esse cliente não está na agenda da loja');
      return atender(loja, cliente, chegada);
    });

  return {
    'GET /api/stores/:loja/clientes': comLoja(({ clientes }, { url }) => {
      // Without a search the text is empty, which every name contains, so the whole book comes
      // back.
      const busca = url.searchParams.get('busca')?.toLowerCase() ?? '';
      const achados = clientes.filter(
        ({ nome, telefone }) => nome.toLowerCase().includes(busca) || telefone.includes(busca),
      );
      return { clientes: achados };
    }),

    'POST /api/stores/:loja/clientes': comLoja(({ clientes }, { corpo }) => {
      const { nome, telefone } = lerCliente(corpo);
      // Compares the last 11 digits, so 5511900000202 and 11900000202 count as the same phone.
      if (clientes.some((um) => nacional(um.telefone) === nacional(telefone))) {
        throw new Recusa(409, 'esse telefone já está na agenda da loja');
      }
      const cliente = { id: randomUUID(), nome, telefone };
      clientes.push(cliente);
      return Response.json(cliente, { status: 201 });
    }),

    'PUT /api/stores/:loja/clientes/:cliente': comCliente((_, cliente, { corpo }) =>
      Object.assign(cliente, lerCliente(corpo)),
    ),

    'DELETE /api/stores/:loja/clientes/:cliente': comCliente((loja, cliente) => {
      // Puts a new list in place of the old one, so code that keeps a reference to the earlier
      // array would not see the removal.
      loja.clientes = loja.clientes.filter((um) => um !== cliente);
      return { ok: true };
    }),

    'PUT /api/stores/:loja/whatsapp-conectado': comLoja((loja, { corpo }) => {
      // A request without a phone clears the number.
      loja.whatsapp = textoSeVier(corpo, 'telefone') ?? '';
      return { ok: true };
    }),
  };
}

/**
 * Shared by adding and changing, so both keep the same rules: "(11) 90000-0202" becomes
 * 11900000202, and fewer than ten digits are refused.
 */
function lerCliente(corpo: Chegada['corpo']): Omit<Cliente, 'id'> {
  const telefone = texto(corpo, 'telefone', 'falta o telefone').replace(/\D/g, '');
  if (telefone.length < 10) throw new Recusa(422, 'o telefone precisa do DDD');
  return { nome: texto(corpo, 'nome', 'falta o nome').trim(), telefone };
}

/** With the country code or without it. */
export const nacional = (telefone: string): string => telefone.replace(/\D/g, '').slice(-11);
