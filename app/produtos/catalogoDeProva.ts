/*
 * Builds the products that tests sell: a small shop with awkward names, and a market of a chosen
 * size that is put together from brands, kinds and sizes. Both pass through “produtoDeProva”,
 * which fills in what a test leaves out. Nothing is left to chance, so the same call gives the
 * same names, order and ids.
 */
import type { BotCatalogItem } from './tipos.ts';

/**
 * Test data: the catalogue of a corner shop, with what makes such catalogues hard. Brands in two spellings, sizes of
 * one drink, a name that holds an "e", things sold by the kilo, things to choose in the web store.
 */
type Linha = readonly [nome: string, preco: number, mais?: Partial<BotCatalogItem>];

/**
 * The order counts: ids follow the place across the shelves, so a line put in the middle shifts
 * the ids behind it.
 */
const PRATELEIRAS: Record<string, readonly Linha[]> = {
  Cervejas: [
    ['Cerveja Amstel Lata 269ml', 3.5, { apelidos: 'palitinho, palitin' }],
    ['Cerveja Amstel Lata 350ml', 4],
    ['CERVEJA ANTARCTICA LATA 269ML', 3],
    ['CERVEJA ANTARTICA ORIGINAL 600ML', 9],
    ['Heineken Long Neck', 7.5, { em_promocao: true }],
    ['Heineken 600ml', 12, { apelidos: 'verdinha', esgotado: true }],
    ['Skol Lata 350ml', 3.8],
    ['Skol Lata 350ml Caixa 12un', 42],
  ],
  Refrigerantes: [
    ['Coca-Cola Lata 350ml', 6],
    ['Coca-Cola 2 Litros', 12],
    ['Guaraná Jesus Lata', 5, { esgotado: true }],
  ],
  Energéticos: [
    ['Red Bull 250ml', 11],
    ['Monster 2L', 22, { em_promocao: true }],
  ],
  Lanches: [
    ['Coxinha', 7],
    ['Pão de Queijo', 3],
    ['Romeu e Julieta', 8],
    ['Copão de Gin', 20, { com_escolha: true }],
  ],
  Mercearia: [
    ['Picanha kg', 79.9],
    ['Arroz Tio João 1kg', 8],
    ['Arroz Tio João 5kg', 32],
    ['Ovos Brancos Dúzia', 14],
    ['Gelo 5kg', 12],
    ['Carvão 3kg', 18],
    ['Água de Coco 1L', 13],
    ['Cereja em Calda', 25],
  ],
  'Utilidades e bazar': [
    ['Palito Gina 100 unidades', 4],
    ['Seda Zomo Brown', 5],
    ['Voucher Presente', 0],
  ],
};

export const CATALOGO_DE_PROVA: readonly BotCatalogItem[] = Object.entries(PRATELEIRAS)
  .flatMap(([categoria, linhas]) =>
    linhas.map(([nome, preco, mais]) => ({ nome, preco, categoria, ...mais })),
  )
  .map((produto, lugar) => produtoDeProva({ id: idDeProva(lugar + 1), ...produto }));

/** With an id made of its name, unless told otherwise. */
export function produtoDeProva(campos: Partial<BotCatalogItem> & { nome: string }): BotCatalogItem {
  // “campos” comes last, so it wins over the defaults. A run of characters other than plain
  // letters and digits becomes one hyphen: “Pão Francês” gives “P-o-Franc-s”.
  return {
    id: campos.nome.replace(/[^A-Za-z0-9]+/g, '-'),
    preco: 10,
    em_promocao: false,
    apelidos: '',
    categoria: '',
    esgotado: false,
    com_escolha: false,
    ...campos,
  };
}

/** In the form of the server's ids. */
function idDeProva(numero: number): string {
  // The number is written in hexadecimal with eight digits: 26 gives “0000001a” before the fixed
  // tail.
  return `${numero.toString(16).padStart(8, '0')}-5a1f-4c3e-9b7d-2f6e8a0c4d1b`;
}

/**
 * The first word of a key is the category, and the other words are its sizes.
 */
const MARCAS: Record<string, string> = {
  'Cerveja 350ml 473ml 600ml':
    'Amstel,Heineken,Skol,Brahma,Antarctica,Budweiser,Stella Artois,Spaten,Itaipava,Corona,Eisenbahn,Bohemia',
  'Refrigerante 350ml 600ml 2L': 'Coca-Cola,Guaraná Antarctica,Fanta,Sprite,Schweppes,Pepsi,Kuat,Dolly',
  'Whisky 750ml 1L': 'Johnnie Walker,Ballantines,Jack Daniels,Chivas,Passport,White Horse,Old Parr',
  'Vodka 750ml 1L': 'Smirnoff,Absolut,Orloff,Ciroc,Grey Goose,Skyy',
  'Energético 250ml 473ml 2L': 'Red Bull,Monster,Fusion,TNT,Baly',
  'Biscoito 90g 140g': 'Passatempo,Trakinas,Negresco,Bauducco,Piraquê,Oreo,Marilan',
  'Chocolate 90g 150g': 'Lacta,Garoto,Nestlé,Hersheys,Talento,Toblerone,Baton',
  'Molho 200g 340g': 'Heinz,Hellmanns,Quero,Pomarola,Fugini,Hemmer,Tarantella',
  'Café 250g 500g': 'Pilão,Melitta,Três Corações,Caboclo,Pelé',
  'Limpeza 500ml 1L': 'Veja,Ypê,Pinho Sol,Omo,Brilhante,Comfort,Downy,Candida,Qboa',
  'Higiene 90g 180ml': 'Colgate,Sorriso,Protex,Rexona,Dove,Palmolive,Nivea,Seda,Pantene',
  'Mercearia 500g 1kg 5kg':
    'Arroz Camil,Feijão Kicaldo,Açúcar União,Farinha Dona Benta,Macarrão Renata,Maionese,Ketchup,Mussarela,Linguiça,Presunto,Requeijão,Margarina Qualy,Iogurte Danone,Achocolatado Toddy,Salsicha Perdigão,Calabresa Sadia',
};
const TIPOS =
  'Tradicional,Zero,Light,Original,Premium,Gold,Limão,Laranja,Uva,Morango,Maçã Verde,Melancia,Pimenta,Ervas,Coco,Baunilha,Integral,Suave,Extra Forte,Família';
const SILABAS = 'ba,ce,di,fo,gu,la,me,ni,po,ru,sa,te,vi,xo,zu,bra,cre,tri,flo,nha'.split(',');

/** A supermarket: known brands in every kind and size, the rest of the shelves in brands of the region. */
export function mercadoDeProva(quantos: number): BotCatalogItem[] {
  const conhecidos = Object.entries(MARCAS).flatMap(([prateleira, marcas]) => {
    const [categoria = '', ...tamanhos] = prateleira.split(' ');
    // The sizes go round with the place of the kind: Amstel Tradicional has 350ml, Zero 473ml,
    // Light 600ml, and Original 350ml again.
    return marcas
      .split(',')
      .flatMap((marca) =>
        TIPOS.split(',').flatMap((tipo, i) => `${marca} ${tipo} ${tamanhos[i % tamanhos.length]}`),
      )
      .map((nome) => ({ nome, categoria }));
  });
  const regionais = Array.from({ length: Math.max(0, quantos - conhecidos.length) }, (_, i) => {
    // The syllables move on at different speeds: for i = 25 the places 5, 1 and 3 give “lacefo”,
    // and the whole name is “lacefo Gold 800g”.
    const silaba = (passo: number) => SILABAS[Math.floor(i / passo) % SILABAS.length] ?? '';
    // The 20 is the number of kinds in TIPOS, so the two have to change together.
    return {
      nome: `${silaba(1)}${silaba(20)}${silaba(7)} ${TIPOS.split(',')[i % 20]} ${(i % 9) + 1}00g`,
      categoria: 'Mercearia',
    };
  });
  // The cut also shortens the known brands where fewer are wanted. Ids count from 0 here and from
  // 1 in CATALOGO_DE_PROVA, so the two lists share ids.
  return [...conhecidos, ...regionais]
    .slice(0, quantos)
    .map((produto, lugar) => produtoDeProva({ id: idDeProva(lugar), ...produto }));
}
