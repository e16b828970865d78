import { simplificar } from './frases.ts';

const GENTE =
  '(?:alguem|pessoal|equipe|pessoa|time|atendentes?|responsavel|gerentes?|don[oa]|vendedor\\w*|loja|gente|tecnic[oa]|farmaceutic[oa]|veterinari[oa]|recepcao|colegas?|menin[oa]s?|moc[oa]s?|quem)';
/** These promise more than an answer: "vou pedir pro pessoal caprichar". */
const FAZER =
  '(?:caprich|separ|segur|guard|reserv|prepar|deix|mand|entreg|lev|adiant|encaix|marc|agend|troc|devolv|estorn|cancel|faz|fac|coloc|inclu|dar|tir|liber|apress)';
const CHAMA = new RegExp(
  `\\b(?:vou|posso) (?:ja |so |logo )?(?:${[
    'chamar?(?! (?:\\w+ )?(?:motoboy|entregador|taxi|uber|carro))',
    'passar(?=$| (?:\\w+ ){0,3}?(?:recado|pergunta|duvida|pedido|caso|para|pra|pro)\\b)',
    '(?:encaminhar|transferir|deixar (?:\\w+ )?recado|avisar que)',
    '(?:confirmar|checar|verificar|conferir|ver|falar) (?:\\w+ ){0,2}?com',
    `(?:pedir|perguntar|avisar|consultar|confirmar|verificar|conferir|ver) (?:\\w+ ){0,5}?${GENTE}`,
  ].join('|')})\\b(?! (?:\\w+ ){0,3}${FAZER})`,
);
const RESPONDE =
  /\b(?:alguem|a loja|a equipe|o pessoal|um atendente)\b.*\b(?:respond|confirm|fala|retorn|avis|verific)/;

/** Each sentence by itself: "vou passar. O ônibus sai às 5h". */
const dizem = (texto: string, forma: RegExp): boolean =>
  texto.split(/[.!?\n]/).some((frase) => forma.test(simplificar(frase)));

/** "Vou chamar alguém da loja para ver", and no other thing that somebody would do for her. */
export const chamaGente = (texto: string): boolean => dizem(texto, CHAMA);

const PEDE_QUE_FACAM = new RegExp(
  `\\bvou (?:ja |so |logo )?(?:pedir|avisar|falar|mandar|chamar|passar) (?:\\w+ ){1,5}?${FAZER}\\w*r\\b`,
);

/** "Vou pedir pro pessoal adiantar o seu": nobody would know of it. */
export const prometeQueFacam = (texto: string): boolean => dizem(texto, PEDE_QUE_FACAM);

/** "A equipe te confirma": whoever reads that waits for a person. */
export const prometeGente = (texto: string): boolean => dizem(texto, CHAMA) || dizem(texto, RESPONDE);
