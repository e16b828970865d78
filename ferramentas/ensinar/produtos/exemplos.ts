/*
 * Reads marked examples from a text file, line by line. A line with "#" opens a shop, and the
 * products and sayings that follow go to the last one opened. Sayings point to products by their
 * place in that shop's list, not by their id, so a product has to stand above the sayings that
 * mean it. A line that fits nothing is noted in a list of errors, and reading goes on.
 */
import { readFileSync } from 'node:fs';

/** A shop's register, and what people call the things in it. */
export interface Loja {
  nome: string;
  produtos: readonly { id: string; nome: string; preco: number; categoria: string }[];
  ditos: readonly Dito[];
}

export interface Dito {
  termo: string;
  /** The places of what is meant. */
  quais: ReadonlySet<number>;
  /** Nobody would sell it unasked. */
  palpite: boolean;
  /** Said when asked which of these. */
  entre: readonly number[] | null;
  onde: string;
}

const PRODUTO = /^(\d+) (.+)$/;
/**
 * "=[12 15] arroz: 12?" gives the choices "12 15", the term "arroz", the meant id 12 and the mark
 * of a guess.
 */
const DITO = /^=(?:\[([\d ]+)\])? ?(.+?) ?:([\d ]*)(\??)$/;

export function lerLojas(arquivo: string, erros: string[] = []): Loja[] {
  const lojas: (Loja & { produtos: Loja['produtos'][number][]; ditos: Dito[] })[] = [];
  const nomeDoArquivo = arquivo.replace(/^.*\//, '');
  for (const [i, crua] of readFileSync(arquivo, 'utf8').split('\n').entries()) {
    const linha = crua.trim();
    const onde = `${nomeDoArquivo}:${i + 1}`;
    if (linha === '') continue;
    if (linha.startsWith('#')) {
      lojas.push({ nome: linha.slice(1).trim(), produtos: [], ditos: [] });
      continue;
    }
    const loja = lojas.at(-1);
    const produto = PRODUTO.exec(linha);
    const dito = DITO.exec(linha);
    if (loja && produto) {
      const [nomePreco = '', resto = ''] = (produto[2] ?? '').split(' | ');
      // "Arroz = 5,50" costs 5.5; a price that is left out, zero or unreadable becomes 1.
      const [nome = '', preco = '1'] = nomePreco.split(' = ');
      const categoria = resto.replace(/ = .*/, '').trim();
      loja.produtos.push({
        id: produto[1] ?? '',
        nome: nome.trim(),
        preco: Number(preco.replace(',', '.')) || 1,
        categoria,
      });
    } else if (loja && dito) {
      // An unknown id is noted and dropped, so that no -1 gets among the places.
      const lugares = (escritos: string) =>
        escritos
          .trim()
          .split(/\s+/)
          .filter((um) => um !== '')
          .map((um) => {
            const lugar = loja.produtos.findIndex(({ id }) => id === um);
            if (lugar < 0) erros.push(`${onde}: ${um} não está na lista`);
            return lugar;
          })
          .filter((lugar) => lugar >= 0);
      loja.ditos.push({
        termo: dito[2] ?? '',
        quais: new Set(lugares(dito[3] ?? '')),
        palpite: dito[4] === '?',
        entre: dito[1] === undefined ? null : lugares(dito[1]),
        onde,
      });
    } else erros.push(`${onde}: “${linha}” não é produto nem jeito de chamar`);
  }
  return lojas;
}
