/** How registers shorten what everybody says whole. Only what stands for one thing alone is here. */
const POR_INTEIRO = new Map(
  `abs absorvente, absorv absorvente, achoc achocolatado, acril acrilica, acuc acucar, adic adicional, amac amaciante,
  ban banana, bisc biscoito, cach cachaca, caipi caipirinha, ceb cebola, cerv cerveja, chicl chiclete, choc chocolate, cig cigarro,
  cong congelado, cx caixa, desinf desinfetante, desn desnatado, desod desodorante, det detergente,
  deterg detergente, dz duzia, energ energetico, extr extrato, fd fardo, feij feijao, ft fatia, gde grande, hamb hamburguer,
  hig higienico, integ integral, iog iogurte, isq isqueiro, lamp lampada, ling linguica, liq liquido, ln long neck,
  lte leite, macar macarrao, maion maionese, mant manteiga, marg margarina, med medio, muss mussarela, pap papel,
  pct pacote, peq pequeno, pf prato feito, pz pizza, qjo queijo, qjos queijos, rac racao, refrig refrigerante,
  sabon sabonete, salg salgadinho, sanit sanitaria, shamp shampoo, sold soldavel, temp tempero, tint tintura,
  trad tradicional, tx taxa, vs vaso`
    .split(',')
    .map((linha) => {
      const [curta = '', ...inteira] = linha.trim().split(' ');
      return [curta, inteira.join(' ')] as const;
    }),
);
const BARRAS = new Map([
  ['c', 'com'],
  ['s', 'sem'],
  ['p', 'para'],
]);

const ABREVIADA = new RegExp(
  `(?<![\\p{L}\\d])(${[...POR_INTEIRO.keys()].join('|')})(?:\\.|(?![\\p{L}\\d]))`,
  'giu',
);
/** Not the sizes of "CAMISETA P/M". */
const COM_BARRA = /(?<![\p{L}\d])([csp])\/\s*(?=\d|\p{L}{3})/giu;
/** "PRES.COZ KG" and "P.FRANCES" are two words each, and "M.O." is one. */
const COLADO = /(?<=\p{L})\.(?=\p{L}{3})/gu;
/** What stands for several things is told by the words beside it: "SKOL LT 350ML" is a can, "COCA 2 LT" a size. */
const PELO_LUGAR: readonly (readonly [RegExp, string])[] = [
  [/(?<![\p{L}\d]|\d\s+|leite\s+)lt(?=\s*\d{3})/giu, 'lata'],
  // "SKOL LT CX" is beer, and "LT ZERO LACTOSE" milk.
  [
    /(?<=^(?!leite|lte|[oó]leo)\p{L}.*\p{L}\s+)lt(?=\s+(?:cx|caixa|pct|pacote|fd|fardo|zero)(?!\p{L}))/giu,
    'lata',
  ],
  [/(?<=[aá]gua\s+)min(?![\p{L}\d])/giu, 'mineral'],
  [/(?<=caf[eé]\s+)leite(?!\p{L})/giu, 'com leite'],
  [/(?<!\p{L}.*)lt(?=\s+cond(?![\p{L}\d]))/giu, 'leite'],
  [/(?<=leite\s+)cond(?![\p{L}\d])/giu, 'condensado'],
  // Fillings: glasses are for the sun, and bread is made with milk.
  [
    /(?<=^(?:(?:baiao|bolinho|coxinha|crepe|cuscuz|empad|escond|esf|panq|past|piz|pz|tap)\p{L}*\s(?:.*\s)?)?)(?<!carne\s+)c(?=\s+sol(?!\p{L}))/giu,
    'carne de',
  ],
  [
    /(?<=^(?:(?:alfajor|bomba|canudo|churro|crepe|croissant|donut|panq|past|piz|pz|rocambole|sonho|tap|trufa)\p{L}*\s(?:.*\s)?)?)(?<!doce\s+)d(?=\s+leite(?!\p{L}))/giu,
    'doce de',
  ],
  // A hot dog is no rum, and curls are neither.
  [/(?<![\p{L}\d])cach(?=\.?\s+(?:qte|quente)(?!\p{L}))/giu, 'cachorro'],
  [/(?<=^(?:sh|shamp\p{L}*|cr|creme|cond\p{L}*|ativador)\s(?:.*\s)?)cach(?![\p{L}\d])/giu, 'cachos'],
  [/(?<=^(?:pizza|piz|pz)\s(?:.*\s)?)marg(?![\p{L}\d])/giu, 'marguerita'],
  [/(?<=^isq\p{L}*\s+)macar(?![\p{L}\d])/giu, 'macarico'],
  // Glasses for far or near, and no flower pot.
  [/(?<=^lentes?\s+)vs(?=\s+simp)/giu, 'visao'],
  [/(?<=^lentes?\s+)vs(?![\p{L}\d])/giu, 'visao simples'],
  [/(?<=^lentes?\s(?:.*\s)?)ar(?![\p{L}\d])/giu, 'antirreflexo'],
  [/(?<!\p{L}.*)vd(?=\s+(?:verde|inc|fum|temp|comum|lamin|jatead|anti))/giu, 'vidro'],
  [/(?<![\p{L}\d])extr(?=\s+(?:dente|siso|simp))/giu, 'extracao'],
  [/(?<=(?:vaso|assento)\s+)sanit(?![\p{L}\d])/giu, 'sanitario'],
  [/(?<!\p{L}.*)sanit(?=\s+(?:cx|caixa|sof[aá])(?!\p{L}))/giu, 'sanitizacao'],
  [/(?<!\p{L}.*)hig(?=\s+\p{L}{3})/giu, 'higienizacao'],
  [/(?<=(?:tosa|ducha|areia)\s+)hig(?![\p{L}\d])/giu, 'higienica'],
  [/(?<=(?:copo|ta[cç]a|chav\p{L}*|trof\p{L}*|placa|display)\s+)acril(?![\p{L}\d])/giu, 'acrilico'],
  [/(?<=^(?:mini|cento)\s+)salg(?![\p{L}\d])/giu, 'salgadinho'],
  [/(?<=(?:torta|pamonha|pam|pipoca)\s+)salg(?![\p{L}\d])/giu, 'salgada'],
  [/(?<=\p{L}{3}.*\s)salg(?![\p{L}\d])/giu, 'salgado'],
  [/(?<![\p{L}\d])salg(?=\s+(?:assad|coxinha|empad|enrol|esf|pastel|pres))/giu, 'salgado'],
  [/(?<=sob\s+)med(?![\p{L}\d])/giu, 'medida'],
  [/(?<=(?:tela|corrente)\s+)sold(?![\p{L}\d])/giu, 'soldada'],
  [/(?<=prato\s+)fd(?![\p{L}\d])/giu, 'fundo'],
  [/(?<!\p{L}.*)ft(?=\s+(?:turbo|note|\d+\s?[av](?!\p{L})))/giu, 'fonte'],
  [/(?<=(?:bolo|torta)\s.*)int(?![\p{L}\d])/giu, 'inteiro'],
  [
    /(?<![\p{L}\d])ch(?=\s+(?:fenda|philips|phillips|inglesa|allen|combinada|teste|grifo|estrela|boca))/giu,
    'chave',
  ],
  [/(?<=(?:extr|extrato|molho)\s+)tom(?![\p{L}\d])/giu, 'tomate'],
  [/(?<!\p{L}.*)mac(?=\s)/giu, 'macarrao'],
  [/(?<![\p{L}\d])fr(?=\s+(?:cat|pass|grelh|desf))/giu, 'frango'],
  // Chickens come in G as well, and never in XG.
  [/(?<!\p{L}.*)fr(?=\s+(?:\p{L}+\s+)?(?:rn|xx?g)(?![\p{L}\d]))/giu, 'fralda'],
  [/(?<=^(?:cento\s+)?(?:aipim|quibe|kibe)\s(?:.*\s)?)fr(?![\p{L}\d])/giu, 'frito'],
  [/(?<=^(?:polenta|mandioca|macaxeira|batata)\s+)fr(?![\p{L}\d])/giu, 'frita'],
  [/(?<=^(?:vac\p{L}*|[aá]gua benta)\s(?:.*\s)?)fr(?![\p{L}\d])/giu, 'frasco'],
  [/(?<!\p{L}.*)pf(?=\s+(?:sext|phil|fend|auto|franc|chip|telha|m?\d))/giu, 'parafuso'],
  [/(?<=gelo\s+)sab(?![\p{L}\d])/giu, 'sabor'],
  // "SAB PROTEX" is for the hands.
  [/(?<![\p{L}\d])sab(?=\s+(?:em\s+)?(?:p[oó]|barra|br|coco|pedra)(?!\p{L}))/giu, 'sabao'],
  [/(?<!\p{L}.*)ad(?=\s+\p{L}{3})/giu, 'adicional'],
  // Nothing is called by what it lacks.
  [/(?<!\p{L}.*)sem(?=\s)/giu, 'semente'],
  // "BETONEIRA SEM" is let for a week, and "AGUA SEM" has no gas.
  [
    /(?<=^(?:alug|andaim|aula|beton|compact|escad|escora|esmeril|furad|gerad|lavad|lixad|martel|rocad|romped|serra|solda)\p{L}*\s(?:.*\s)?)sem$/giu,
    'semana',
  ],
  [/(?<![\p{L}\d])refrig(?=\s+(?:\d+\s?p(?![\p{L}\d])|duplex|frost|inox))/giu, 'refrigerador'],
  [/(?<=(?:colar|trav|traves|travesseiro)\s+)cerv(?![\p{L}\d])/giu, 'cervical'],
  [/(?<=sab[aã]o\s+)ling(?![\p{L}\d])/giu, 'lingerie'],
  [/(?<!\p{L}.*)trad(?=\s+(?:pag|lauda|juram|doc))/giu, 'traducao'],
  [/(?<=(?:alta?|sensor)\s+)temp(?![\p{L}\d])/giu, 'temperatura'],
  [/(?<=^(?:asinha|maion\p{L}*|carne|coxa\p{L}*|costel\p{L}*)\s+)temp(?![\p{L}\d])/giu, 'temperada'],
  // Seasoning is called so at the beginning: what is glass, or meat, has been seasoned or hardened.
  [/(?<=\p{L}{2}.*\s)(?<!^(?:pct|pacote|kit|sach[eê])\.?\s+)temp(?=\s*(?:$|\d|kg))/giu, 'temperado'],
  [/(?<!\p{L}.*)temp(?=\s+\d+\s?mm)/giu, 'temperado'],
  [/(?<!\p{L}.*)mo(?=\s+\p{L}{3})/giu, 'mao de obra'],
];

function comoEstava(curta: string, inteira: string): string {
  if (curta === curta.toUpperCase()) return inteira.toUpperCase();
  return /^\p{Lu}/u.test(curta) ? inteira.charAt(0).toUpperCase() + inteira.slice(1) : inteira;
}

/** "AGUA C/ GAS" is "AGUA COM GAS": as people ask for it, and as it is read aloud. */
export function nomeInteiro(nome: string): string {
  const semBarras = nome
    .replace(COLADO, '. ')
    .replace(
      COM_BARRA,
      (_, letra: string) => `${comoEstava(letra, BARRAS.get(letra.toLowerCase()) ?? letra)} `,
    )
    .replace(/(?<![\p{L}\d])(n)(?=\d{1,2}(?!\d|\p{L}))/giu, '$1 ');
  return PELO_LUGAR.reduce(
    (escrito, [forma, inteira]) => escrito.replace(forma, (curta) => comoEstava(curta, inteira)),
    semBarras,
  ).replace(ABREVIADA, (_, curta: string) =>
    comoEstava(curta, POR_INTEIRO.get(curta.toLowerCase()) ?? curta),
  );
}
