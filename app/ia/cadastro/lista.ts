/*
 * Turns a list of unknown shape into products ready to be registered and into refusals with a
 * reason. Each row is first brought into form, then passes the checks in order; the first one that
 * fails decides what the person reads. The sets hold only what was accepted, so a refused row
 * blocks no later one. Anything but an array gives two empty lists.
 */
import { numeroDe, registroDe, textoDe } from '../../base/valores.ts';
import { simplificar } from '../../lingua/frases.ts';
import type { ProdutoParaCadastrar } from '../../paginas/whatsapp/contrato/atendimento.ts';

interface ListaConferida {
  produtos: ProdutoParaCadastrar[];
  recusados: { nome: string; motivo: string }[];
}

const PRODUTOS_NO_MAXIMO = 300;
const LETRAS = { nome: 200, categoria: 100 };
const MAIOR_PRECO = 1_000_000;
const MAIOR_ESTOQUE = 999_999;

export const ehCodigoDeBarras = (codigo: string): boolean => /^\d{8,14}$/.test(codigo);

/** What an AI read, or a page sent, as far as it can be sold. `codigoVale` tells which codes may stay. */
export function conferirLista(crus: unknown, codigoVale: (codigo: string) => boolean): ListaConferida {
  const produtos: ProdutoParaCadastrar[] = [];
  const recusados: ListaConferida['recusados'] = [];
  const nomes = new Set<string>();
  const codigos = new Set<string>();

  for (const cru of (Array.isArray(crus) ? crus : []).map(registroDe)) {
    const nome = textoDe(cru.nome).replace(/\s+/g, ' ').trim().slice(0, LETRAS.nome);
    // Rounded to cents before it is judged: 0.004 becomes 0 and is refused as having no price.
    const preco = Math.round(numeroDe(cru.preco) * 100) / 100;
    const escrito = textoDe(cru.codigo).trim();
    // A code that may not stay is dropped, and the product goes on without it.
    const codigo = codigoVale(escrito) ? escrito : '';
    const simples = simplificar(nome);
    const recusar = (motivo: string) => recusados.push({ nome: nome || codigo || 'sem nome', motivo });

    if (!simples) recusar('sem nome');
    else if (!(preco > 0)) recusar('sem preço — escreva o preço');
    else if (preco > MAIOR_PRECO) recusar('preço grande demais');
    else if (nomes.has(simples) || codigos.has(codigo)) recusar('repetido na lista');
    else if (produtos.length === PRODUTOS_NO_MAXIMO) {
      recusar(`passou dos ${PRODUTOS_NO_MAXIMO} produtos de uma vez — mande em partes`);
    } else {
      nomes.add(simples);
      // An empty code never enters the set, or the second product without one would count as
      // repeated.
      if (codigo) codigos.add(codigo);
      // 3.7 becomes 3; a stock out of range is left out and the product stays.
      const estoque = Math.trunc(numeroDe(cru.estoque));
      produtos.push({
        nome,
        preco,
        codigo,
        categoria: textoDe(cru.categoria).trim().slice(0, LETRAS.categoria),
        ...(estoque >= 0 && estoque <= MAIOR_ESTOQUE && { estoque }),
      });
    }
  }
  return { produtos, recusados };
}
