import { simplificar } from './frases.ts';

const GENTE =
  '(?:alguem|pessoal|equipe|pessoa|time|atendentes?|responsavel|gerentes?|don[oa]|vendedor\\w*|loja|gente|tecnic[oa]|farmaceutic[oa]|veterinari[oa]|recepcao|colegas?|menin[oa]s?|moc[oa]s?|quem)';
/** These promise more than an answer: "vou pedir pro pessoal caprichar". */
const FAZER =
  '(?:caprich|separ|segur|guard|reserv|prepar|deix|mand|entreg|lev|adiant|encaix|marc|agend|troc|devolv|estorn|cancel|faz|fac|coloc|inclu|dar|tir|liber|apress)';
const CHAMA = new RegExp(
  `\\b(?:vou|posso) (?:ja |so |logo )?(?:${[
    'chamar?(?! (?:\\w+ )?(?:motoboy|entregador|taxi|uber|carro))',
    '(?:passar|encaminhar|transferir) (?:\\w+ ){0,3}?(?:recado|pergunta|duvida|para|pra|pro)',
    `(?:pedir|perguntar|avisar|consultar|confirmar|verificar|conferir|ver) (?:\\w+ ){0,5}?${GENTE}`,
  ].join('|')})\\b(?! (?:\\w+ ){0,3}${FAZER})`,
);
const RESPONDE =
  /\b(?:alguem|a loja|a equipe|o pessoal|um atendente)\b.*\b(?:respond|confirm|fala|retorn|avis|verific)/;

/** "Vou chamar alguém da loja para ver", and no other thing that somebody would do for her. */
export const chamaGente = (texto: string): boolean => CHAMA.test(simplificar(texto));

const PEDE_QUE_FACAM = new RegExp(
  `\\bvou (?:ja |so |logo )?(?:pedir|avisar|falar|mandar|chamar|passar) (?:\\w+ ){1,5}?${FAZER}\\w*r\\b`,
);

/** "Vou pedir pro pessoal adiantar o seu": nobody would know of it. */
export const prometeQueFacam = (texto: string): boolean => PEDE_QUE_FACAM.test(simplificar(texto));

/** "A equipe te confirma": whoever reads that waits for a person. */
export const prometeGente = (texto: string): boolean =>
  chamaGente(texto) || RESPONDE.test(simplificar(texto));
