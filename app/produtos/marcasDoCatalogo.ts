import { conjunto, semAcentos } from '../lingua/frases.ts';

/**
 * The hint that the speech recogniser gets: the shop's brands, which it would otherwise write as common words. Runs
 * in pages too.
 */

/** With a longer hint the recogniser loses the end of what was said. */
export const LETRAS_NA_DICA = 600;

/** Never a brand: shelves, packages, measures, flavours, little words. */
export const PRATELEIRAS = conjunto(`
  cerveja cervejas cigarro cigarros energetico energeticos refrigerante refri bebida bebidas suco sucos agua essencia
  essencias pirulito bala balas chiclete chocolate salgadinho biscoito bolacha vodka whisky uisque gin vinho cachaca
  licor gelo carvao isqueiro seda piteira tabaco narguile doce doces sorvete picole lanche porcao combo kit pack cx
  caixa fardo lata latinha garrafa long neck un und unid unidade de da do das dos com sem e o a sabor tradicional
  original zero diet light mini grande pequeno
`);

interface ProdutoComMarca {
  nome: string;
  esgotado?: boolean;
  em_promocao?: boolean;
}

/** The first word that is a name, in the shop's spelling; a name that is all capitals is written like a name. */
export function marcaDoProduto(nome: string): string {
  for (const escrita of nome.split(/\s+/)) {
    const palavra = escrita.replace(/[^\p{L}\p{N}-]/gu, '').replace(/^-+|-+$/g, '');
    const chave = semAcentos(palavra);
    if (chave.length < 3 || /\d/.test(chave) || PRATELEIRAS.has(chave)) continue;
    return palavra === palavra.toUpperCase() ? palavra.charAt(0) + palavra.slice(1).toLowerCase() : palavra;
  }
  return '';
}

/** What is on offer first, then the brands with more products. */
export function dicaDoCatalogo(catalogo: readonly ProdutoComMarca[], letras = LETRAS_NA_DICA): string {
  const marcas = new Map<string, { marca: string; produtos: number; emPromocao: boolean }>();
  for (const { nome, esgotado, em_promocao } of catalogo) {
    const marca = esgotado ? '' : marcaDoProduto(nome);
    if (!marca) continue;
    const chave = marca.toLowerCase();
    const grupo = marcas.get(chave) ?? { marca, produtos: 0, emPromocao: false };
    grupo.produtos++;
    grupo.emPromocao ||= em_promocao === true;
    marcas.set(chave, grupo);
  }
  const emOrdem = [...marcas.values()].sort(
    (a, b) => Number(b.emPromocao) - Number(a.emPromocao) || b.produtos - a.produtos,
  );

  let dica = '';
  for (const { marca } of emOrdem) {
    if (dica.length + marca.length + 2 > letras) break;
    dica += `${marca}, `;
  }
  return dica.replace(/, $/, '.');
}
