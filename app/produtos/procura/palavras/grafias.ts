import { tabela } from '../../../lingua/tabela.ts';

/** How one word is written. Each line: the word that all the others on it stand for, here and in the shop's names. */

/**
 * Several words that name one thing, which none of them names alone: "leite" is no "leite condensado". A "PF" is read
 * as a "por favor", which no thing is called. A digit keeps a word from being taken for another one misspelt.
 */
export const COMPOSTAS = tabela(
  ',',
  `
  vinagre: vin alc
  vitamina vit1c: vitamina c, vit c
  vitamina vit1d: vitamina d, vit d
  vitamina vit1e: vitamina e, vit e
  vitamina vit1b: vitamina b, vit b
  usb usbc: usb c, usb tipo c, tipo c, type c
  usb com: usb c /
  com gas: c / g
  sem gas: s / g
  shampoo cacheado: shampoo cachos, sh cachos
  condicionador cacheado: condicionador cachos, cond cachos
  coca: coca cola, coka cola
  redbull: red bull
  longneck: long neck, ln
  hotdog: hot dog, cachorro quente
  milkshake: milk shake, milk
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
  batata frita: fritas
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
  palhadeaco: palha de aco, la de aco, esponja de aco, palha aco, la aco, esponja aco
  cafe: po de cafe, cafe em po
  antipulga: contra pulga, anti pulga
  cafecomleite: cafe com leite, cafe c / leite, cafe c leite
  rosa: cor de rosa
  romeujulieta: romeu e julieta, romeu julieta
  bandaid: band aid
  peemao: pe e mao, mao e pe, pe mao, maos e pes, pes e maos
`,
);

/** One thing under several names, or one word as people shorten and misspell it. */
export const MESMAS = tabela(
  ',',
  `
  x: xis, chis, cheese
  coca: cocacola, cokacola
  adesivo: durex, adesiva
  papela4: resma
  castanha: cast
  hotdog: dog, dogao
  adicional: ad, adic
  chopp: chope, chopes, chop, chopps, chopinho, chopinhos, choppinho
  pequeno: p, pp, peq, pequen, pequena, pequenino, pequenina, pequenininho, pequenininha
  medio: m, med, media, medi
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
  adulto: adt, adult, adultos
  filhote: filh, filhotes, filhotinho
  fps: fator
  numero: num
  pratofeito: pf
  antipulga: antipulgas
  caju: cajuina
  gas: botijao, bujao, butijao
  croissant: croassan, croasan, croassant, croissan
  champanhe: champagne, espumante, espum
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
  aero: aerosol, aerossol, aer
  duzia: dz, duzias
  plug: plugue, plugues
  rolo: rl, rolos
  maco: mc, macos
  fatia: ft, fatias
  bandeja: bdj, bandejas
  vegetariano: veggie, vegetariana, vegetarianos, vegetarianas
  louro: loiro, loira, loura, louros, loiros
  gotas: gota, gts, gotinha, gotinhas
  pregador: prendedor, prendedores
  espresso: expresso, expressos, espressos
  espaguete: spag, spaghetti, espag, espaguetti
  cartela: cartelinha, cartelas, cartelinhas
`,
);
