import { noSingular } from '../plural.ts';

/** What is called by its maker: "cerveja" is a Skol, wherever the register says only that. */
const DE_MARCA: Record<string, string> = {
  cerveja:
    'skol brahma antarctica antartica heineken amstel budweiser bud itaipava original corona stella spaten eisenbahn bohemia devassa petra imperio becks polar sapporo',
  refrigerante: 'coca guarana fanta sprite pepsi sukita kuat dolly schweppes soda tubaina h2o',
  energetico: 'redbull monster baly tnt fusion',
  cigarro: 'marlboro malboro dunhill derby hollywood camel lucky',
  whisky: 'passport ballantines chivas parr horse daniels walker',
  vodka: 'smirnoff absolut orloff skyy ciroc',
  cachaca: '51 seleta pitu velho',
  palhadeaco: 'assolan bombril',
  gato: 'whiskas friskies pipicat sheba cat',
  bombom: 'ferrero',
  bala: 'halls',
  sucoempo: 'tang',
  cao: 'pedigree',
  salgadinho: 'doritos ruffles fandangos cheetos torcida',
};

export const ESPECIES_DA_MARCA: ReadonlyMap<string, string> = new Map(
  Object.entries(DE_MARCA).flatMap(([especie, marcas]) =>
    marcas.split(' ').map((marca) => [marca, especie] as const),
  ),
);

/** Who a thing is for, and who else it may be for instead. */
export const PARA_QUEM: ReadonlyMap<string, readonly string[]> = new Map([
  ['gato', ['cao']],
  ['cao', ['gato']],
  ['bebe', ['adulto']],
  ['crianca', ['adulto']],
  ['adulto', ['bebe', 'crianca', 'filhote']],
]);

/** What the kitchen fills with whatever she likes, for one price. */
const RECHEADAS = new Set(
  'marmita prato pratofeito jantinha refeicao almoco copo pote casquinha cestinha cascao sundae taca'.split(
    ' ',
  ),
);

export const ehRecheada = (palavra = ''): boolean => RECHEADAS.has(noSingular(palavra));

/** Kinds that stand before a brand, which is as good a name: "cerveja skol", "arroz camil". */
export const ANTES_DA_MARCA = new Set(
  `cerveja refrigerante energetico cigarro whisky vodka cachaca gin vinho arroz feijao acucar cafe biscoito detergente
  desinfetante sabonete shampoo condicionador amaciante desodorante racao fralda absorvente macarrao margarina maionese
  leite farinha oleo saboempo sucoempo cremedental papelhigienico agua sache`.split(/\s+/),
);
