import { noSingular } from '../plural.ts';

/** Those that are a kind of what their first word names: "um pão" may be a cheese bread. */
export const DA_MESMA_ESPECIE: ReadonlyMap<string, string> = new Map([
  ...['paodequeijo', 'paodealho', 'paodeforma'].map((uma) => [uma, 'pao'] as const),
  ['cafecomleite', 'cafe'],
  ...'mussarela parmesao provolone gorgonzola ricota'.split(' ').map((uma) => [uma, 'queijo'] as const),
  ...'tilapia salmao sardinha merluza pescada corvina tainha anchova tambaqui'
    .split(' ')
    .map((uma) => [uma, 'peixe'] as const),
]);

/** Those that their first word names as well, where nothing else is called so: "o sabão" is the powder. */
export const CHAMADAS_POR: ReadonlyMap<string, readonly string[]> = new Map([
  ['saboempo', ['sabao']],
  ['papelhigienico', ['papel']],
  ['papeltoalha', ['papel']],
  ['papela4', ['papel']],
  ['escovadedente', ['escova']],
  ['carnemoida', ['carne', 'moida']],
  ['cabolightning', ['cabo']],
  ['leiteempo', ['leite']],
  ['leiteninho', ['leite', 'ninho']],
  ['sucoempo', ['suco']],
  ['cremedental', ['pasta']],
  ['tintura', ['tinta']],
  ['cremedeleite', ['creme']],
  ['docedeleite', ['doce']],
  ['feijaotropeiro', ['feijao', 'tropeiro']],
  ['palhadeaco', ['palha']],
  ['miojo', ['macarrao']],
  ['adesivo', ['cola']],
  ['adesivopvc', ['cola', 'adesivo']],
  ['pratofeito', ['prato']],
  ['cafecomleite', ['pingado']],
  ['pingado', ['cafecomleite']],
]);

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

/** How a thing is cut, before what it is: "filé de salmão" is salmon. */
export const CORTES = new Set('file posta lombo espeto espetinho'.split(' '));

/** What the kitchen fills with whatever she likes, for one price. */
const RECHEADAS = new Set(
  'marmita prato pratofeito jantinha refeicao almoco copo pote casquinha cestinha cascao sundae taca'.split(
    ' ',
  ),
);

export const ehRecheada = (palavra = ''): boolean => RECHEADAS.has(noSingular(palavra));

/** Containers that only some shops sell by that name. */
export const RECIPIENTES = new Set(
  'copao copinho potinho tigela tigelinha cumbuca travessa pratinho baldinho sacolinha'.split(' '),
);

/** Sizes with a name of their own, behind the name of the drink. */
export const CHAMADAS_PELO_TAMANHO: ReadonlyMap<string, string> = new Map([
  ['palito', '#v269'],
  ['palitinho', '#v269'],
  ['palitin', '#v269'],
  ['litrao', '#v1000'],
]);

/** What a word means where no name has it. */
export const SENAO: ReadonlyMap<string, string> = new Map([
  ['crianca', 'infantil'],
  ['infantil', 'crianca'],
  ['carnemoida', 'moida'],
  ['grande', 'gigante'],
  ['gigante', 'grande'],
]);

/** What one word means when nothing stands beside it. */
export const SOZINHAS: ReadonlyMap<string, string> = new Map([
  ['pao', 'paofrances'],
  ['frances', 'paofrances'],
  ['mao', 'manicure'],
  ['pe', 'pedicure'],
]);

/** Kinds that stand before a brand, which is as good a name: "cerveja skol", "arroz camil". */
export const ANTES_DA_MARCA = new Set(
  `cerveja refrigerante energetico cigarro whisky vodka cachaca gin vinho arroz feijao acucar cafe biscoito detergente
  desinfetante sabonete shampoo condicionador amaciante desodorante racao fralda absorvente macarrao margarina maionese
  leite farinha oleo saboempo sucoempo cremedental papelhigienico agua sache`.split(/\s+/),
);
