/*
 * Judges single words, so that a text can be reduced to those that claim something. A word counts
 * as empty when it does not begin with two plain lower-case letters, is a common filler, denies
 * something or is a number written out. Callers have to simplify words first: "pão" would count as
 * empty because its second character is not in a-z, while "pao" goes on to the lists.
 */
import { conjunto } from '../../../lingua/frases.ts';
import { POR_EXTENSO } from '../../../lingua/numeros.ts';

/** Whether a word claims nothing by itself. */
export const ehVazia = (uma: string): boolean =>
  !/^[a-z]{2,}/.test(uma) || VAZIAS.has(uma) || NEGA.test(uma) || POR_EXTENSO.has(uma);

/**
 * The anchors keep whole words apart from longer ones: "sem" matches and "semente" does not. Only
 * "nenhum" takes endings, as in "nenhuma".
 */
export const NEGA = /^(?:nao|nem|nunca|sem|jamais|nenhum\w*)$/;

/** Words that claim nothing by themselves. */
const VAZIAS = conjunto(`
  a o as os um uma uns umas de do da dos das em no na nos nas num numa por pelo pela pelos pelas para pra pro pras pros com e ou mas que se
  ao aos eh sao foi ser esta estao ta tao estar tem temos ter ha vai vao fica ficam ficar faz fazemos fazer feito feita da dao dar pode podem
  podemos poder precisa precisam eu voce voces ele ela eles elas a gente nos nosso nossa nossos nossas seu sua seus suas meu minha te lhe me
  isso esse essa esses essas este esta aqui ai la ja ainda tambem so apenas bem muito muita mais menos sim viu ta ne hein entao certinho
  tudo todo toda todos todas cada qualquer quando onde como loja link oi ola hoje agora sempre valor cliente pessoal junto mesmo outro outra
  sai saem sairia custa custam
  otimo otima dia noite tarde semana amem deus
  claro opa isso exato perfeito aham positivo fechado ficamos numero horario horarios
  agradece agradeco agradecemos agradecida obrigado obrigada obrigadao valeu parabens saude beijo abraco bem vindo vinda sorte feliz apetite
  volte desculpa desculpe lamento melhoras sinto prazer imagino entendo certeza calma
  chegar chamar venha conhecer conferir confere aproveita aproveite tal quiser quiserem quer preferir
  pena imagina infelizmente felizmente poxa certinha direitinho tranquilamente preciso precisando apenas
  depois antes ate desde entre sobre dentro fora lado tempo coisa coisas tipo caso gente combinado tranquilo tranquila
`);
