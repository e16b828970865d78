import type { Donos } from './donos.ts';
import type { Prato } from './mercadorias.ts';
import { Recusa } from './recusa.ts';
import type { Rotas } from './rotas.ts';

/** Today's menu as the shop's till has it. The list is all of it: a dish that is not in it leaves the store. */
export const rotasDoCardapio = ({ comLoja }: Donos): Rotas => ({
  'PUT /api/stores/:loja/cardapio': comLoja((loja, { corpo }) => {
    if (!Array.isArray(corpo.pratos)) throw new Recusa(400, 'faltou a lista de pratos');
    const pratos: Prato[] = [];
    const recusados: { indice: number; motivo: string }[] = [];
    for (const [indice, cru] of corpo.pratos.entries()) {
      const { codigo, nome, preco, esgotado }: Record<string, unknown> = Object(cru);
      const centavos = Math.round(Number(preco) * 100);
      if (!codigo || !nome) recusados.push({ indice, motivo: 'prato sem nome' });
      else if (!(centavos > 0)) recusados.push({ indice, motivo: `${nome} está sem preço` });
      else
        pratos.push({ codigo: `${codigo}`, nome: `${nome}`, preco: centavos, esgotado: Boolean(esgotado) });
    }
    const escondidos = loja.pratos.filter(({ codigo }) => !pratos.some((um) => um.codigo === codigo)).length;
    loja.pratos = pratos;
    return { publicados: pratos.length, escondidos, recusados };
  }),
});
