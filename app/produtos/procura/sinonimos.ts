import { noSingular } from './plural.ts';

/** What customers and registers call things. Each line: the word that all the others on it stand for. */

const tabela = (linhas: string): ReadonlyMap<string, string> =>
  new Map(
    linhas
      .trim()
      .split('\n')
      .flatMap((linha) => {
        const [certa = '', outras = ''] = linha.split(':');
        return outras
          .split(',')
          .map((outra) => outra.trim())
          .filter((outra) => outra !== '')
          .map((outra) => [outra, certa.trim()] as const);
      }),
  );

/**
 * Several words that name one thing, which none of them names alone: "leite" is no "leite condensado". A "PF" is read
 * as a "por favor", which no thing is called.
 */
export const COMPOSTAS = tabela(`
  coca: coca cola, coka cola
  redbull: red bull
  longneck: long neck, ln
  hotdog: hot dog, cachorro quente
  milkshake: milk shake
  leitecondensado: leite condensado, leite cond, lte cond
  leitecondensado moca: leite moca
  leitedecoco: leite de coco, leite coco
  leiteempo: leite em po, leite po
  leiteninho: leite ninho
  cremedeleite: creme de leite, creme leite, cr leite, creme de lte
  docedeleite: doce de leite, doce leite
  aguadecoco: agua de coco, agua coco
  aguasanitaria: agua sanitaria, agua sanit, agua sanitari
  aguatonica: agua tonica
  paodequeijo: pao de queijo, pao queijo
  paodeforma: pao de forma, pao forma
  paodealho: pao de alho, pao alho
  paofrances: paozinho frances, pao frances, pao franc, pao de sal, pao fr
  carnemoida: carne moida
  batatadoce: batata doce
  batatapalha: batata palha
  cheiroverde: cheiro verde, cheirinho verde
  papelhigienico: papel higienico, pap hig, papel hig, papel higienio
  papeltoalha: papel toalha
  cremedental: creme dental, cr dental, pasta de dente, pasta dental
  escovadedente: escova de dente, escova dental, esc dental, escova de dentes
  sucoempo: suco em po, suco po, refresco em po
  saboempo: sabao em po, sab em po, sabao po, sab po
  pratofeito: prato feito, por favor
  feijaotropeiro: feijao tropeiro
  meioameio: meio a meio, meia a meia, meio e meio, dois sabores, 2 sabores
  papela4: papel sulfite a 4, papel a 4, papel sulfite, sulfite a 4, sulfite, sufite
  cabolightning: cabo lightning, cabo de iphone, cabo iphone, cabo do iphone
  adesivopvc: cola pvc, cola de pvc, cola de cano, cola para cano, cola pra cano, adesivo pvc, adesivo de pvc
  prestobarba: presto barba, aparelho de barbear, aparelho barbear, lamina de barbear
  ac1: ac 1, aci
  ac2: ac 2, acii
  ac3: ac 3, aciii
  miojo: macarrao instantaneo, macar inst, mac inst, macarrao inst, lamen
  palhadeaco: palha de aco, la de aco, esponja de aco
  cafe: po de cafe, cafe em po
  antipulga: contra pulga, anti pulga
  cafecomleite: cafe com leite, cafe c / leite
  rosa: cor de rosa
  romeujulieta: romeu e julieta, romeu julieta
  bandaid: band aid
  peemao: pe e mao, mao e pe, pe mao, maos e pes, pes e maos
`);

/** Those that are a kind of what their first word names: "um pão" may be a cheese bread. */
export const DA_MESMA_ESPECIE: ReadonlyMap<string, string> = new Map([
  ...['paodequeijo', 'paodealho', 'paodeforma'].map((uma) => [uma, 'pao'] as const),
  ['cafecomleite', 'cafe'],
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

/** One thing under several names, or one word as people shorten and misspell it. */
export const MESMAS = tabela(`
  x: xis, chis, cheese
  coca: cocacola, cokacola
  adesivo: durex, adesiva
  papela4: resma
  hotdog: dog, dogao
  pequeno: p, pp, pequen, pequena, pequenino, pequenina, pequenininho, pequenininha
  medio: m, media, medi
  grande: g, gde, grandona, grandao
  gigante: gg, familia, xg
  broto: brotinho
  lata: latinha, lt, latas, latinhas
  latao: latoes
  garrafa: garrafinha, garrafas, gf, gfa
  unidade: un, und, unid, unidades
  pacote: pct, pcte, pacotes, pacotinho
  caixa: cx, caixas, engradado
  fardo: fardos, fardinho, pack, packs
  saco: sc, sacos, saquinho
  marmita: marmitex, quentinha, marmitinha
  hamburguer: burguer, burger, hamburger, burguers, hamburgueres, hamburgers, amburguer
  refrigerante: refri, refris, refrig, refr, refrigerantes
  cerveja: cerva, breja, cerv, cervas, brejas
  guarana: guara
  mussarela: muzzarela, mozarela, mozzarella, mucarela, muss, musarela, mussa
  esfiha: esfirra, sfiha, esfira, esfihas, esfirras
  mandioca: macaxeira, aipim
  tangerina: mexerica, bergamota, ponkan
  biscoito: bolacha, bolachas
  paofrances: cacetinho, paozinho, paezinhos, paozinhos, cacetinhos
  marguerita: margherita, marguerite, margarita, margueritta, marguerida
  yakisoba: yakissoba, iakisoba, yaksoba
  whisky: uisque, wisky, wiski
  batata: fritas
  feijoada: feijuada
  cappuccino: capuccino, capucino, capuchino, cappucino
  aguatonica: tonica
  milkshake: shake
  combo: combinado
  budweiser: bud
  suino: porco, suina
  cao: caes, cachorro, cachorros, cachorrinho, cachorrinhos, cadela
  gato: gatos, gatinho, gatinhos, gata, gatas
  bebe: bebes, nenem
  crianca: criancas
  infantil: inf, infantis
  fps: fator
  numero: num
  pratofeito: pf
  antipulga: antipulgas
  caju: cajuina
  gas: botijao, bujao, butijao
  croissant: croassan, croasan, croassant, croissan
  champanhe: champagne, espumante
  aguasanitaria: qboa, candida
  gelatina: gelatinas
  shampoo: xampu, shampo, sh
  condicionador: cond
  agua: ag, dagua
  iogurte: danone, iog, yogurte
  vermelho: red, verm, vermelha, vermelhas, vermelhos
  branco: bco, bca, branca, brancas, brancos
  preto: pto, pta, preta, pretas, pretos
  ketchup: catchup, ketch
  strogonoff: estrogonofe, strogonofe, estrogonoff
  catupiry: catupiri, catupury, requeijao cremoso
  chocolate: choco, choc
  salmao: salmon
  acai: assai, assai
  racao: racoes
  tubo: cano, canos
  vasilhame: casco, cascos, vasilhames
  metro: mt, mts, metros
  bovino: boi, bov, bovina, gado
  prestobarba: barbeador, gilete, gillette
  aero: aerosol, aerossol
  oxig: oxigenada, ox
  gotas: gota, gts, gotinha, gotinhas
  pregador: prendedor, prendedores
  espresso: expresso, expressos, espressos
  espaguete: spag, spaghetti, espag, espaguetti
  cartela: cartelinha, cartelas, cartelinhas
`);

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
  gato: 'whiskas friskies pipicat sheba',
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
  ['adulto', ['bebe', 'crianca']],
]);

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
]);

/** What one word means when nothing stands beside it. */
export const SOZINHAS: ReadonlyMap<string, string> = new Map([
  ['pao', 'paofrances'],
  ['frances', 'paofrances'],
  ['mao', 'manicure'],
  ['pe', 'pedicure'],
]);
