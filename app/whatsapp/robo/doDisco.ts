import { readFileSync } from 'node:fs';
import { insistirJa } from '../../base/arquivos.ts';
import { ehRegistro, numeroDe, type Registro, textoDe } from '../../base/valores.ts';
import type { CartLine } from '../../produtos/tipos.ts';

/** What the last run of the program, perhaps another version, wrote down of its customers. */

/** Empty when there is no such file, or none that can be read. */
export function lerRegistros(arquivo: string): Registro[] {
  if (!arquivo) return [];
  try {
    return registros(JSON.parse(insistirJa(() => readFileSync(arquivo, 'utf8'))));
  } catch {
    return [];
  }
}

export const registros = (valor: unknown): Registro[] =>
  Array.isArray(valor) ? valor.filter(ehRegistro) : [];

export const lerCarrinho = (valor: unknown): CartLine[] => registros(valor).flatMap(lerLinha);

function lerLinha({ produto, codigo, ...lida }: Registro): CartLine[] {
  const [numero, preco, quantidade] = [lida.numero, lida.preco, lida.quantidade].map(numeroDe);
  const linha = { nome: textoDe(lida.nome), preco: preco || 0, quantidade: quantidade || 0 };
  if (produto) return [{ ...linha, produto: textoDe(produto) }];
  return numero ? [{ ...linha, numero, codigo: textoDe(codigo) }] : [];
}
