import { conjunto, frases, LETRAS_LIDAS, semAcentos, simplificar } from '../../frases.ts';

/** How people wrap an order in talk. */

/** The units of a size or a weight, in a pattern. */
export const MEDIDA = '(?:l|lts?|litros?|ml|gr?|gramas?|kg|kilos?|quilos?)';
const DECIMAL = new RegExp(`(\\d)[.,/](?=\\d+ ?${MEDIDA}\\b)`, 'gi');

/**
 * Keeps what separates the items of an order: commas, semicolons, "+" and line breaks. A sentence ends like a comma.
 * The comma of "1,5kg" is none: without its dot the customer would get 5 kg.
 */
export const normal = (texto: string): string =>
  semAcentos(
    texto
      .slice(0, LETRAS_LIDAS)
      .replace(DECIMAL, '$1·')
      .replace(/[?!]+|\.(?=\s|$)/g, ','),
  )
    .replace(/[^a-z0-9,;+·\n ]/g, ' ')
    .replace(/ +/g, ' ')
    .trim();

const SAUDACOES = frases(
  'oi, oie, olá, opa, eai, e aí, eae, ei, salve, fala, bom dia, boa tarde, boa noite, boa, tudo bem, td bem',
  'deixa, na verdade, então, ok, blz, beleza, isso, sim, pode ser, mano, cara, irmão, aí, aê, ah, e',
);
const VERBOS_DE_PEDIR = frases(
  'quero, queria, vou querer, vou levar, gostaria de, gostaria, me vê, me dá, me dê, me manda, manda, mande',
  'me traz, traz, traga, pode mandar, pode me mandar, pode trazer, separa, me separa, anota, anote, faz, faça',
  'pedido, pode ser, põe, bota, coloca, coloque, pode pôr, pode botar, pode colocar, pode separar',
  'quero fazer um pedido, queria fazer um pedido, gostaria de fazer um pedido, vou fazer um pedido, fazer um pedido',
  'fazer pedido, quero fazer o pedido, anota aí, anota aí pra mim, vamos querer, a gente quer, estou precisando de',
  'to precisando de, tô querendo, queremos, gostaríamos de, tem como mandar, consegue mandar, vê pra mim, ve, vê',
  'desce, solta, arranja, providencia, poderia mandar, quero reservar, queria reservar, reservar, pode separar, quero encomendar, encomendar, quero levar, vou de, fico com, reserva, me reserva, separar, inclui, inclua, acrescenta, adiciona, me faz, manda ver',
  'me arruma, arruma, me passa, passa, preciso de, vou precisar de, quero pedir, queria pedir, gostaria de pedir',
);

/**
 * What follows an order's opening ("oi, boa noite! me manda"); null for a text without one. Some words greet and
 * order alike ("pode ser"), so greetings are left out only as far as a verb still follows.
 */
export function depoisDaAbertura(texto: string): string | null {
  for (const resto of SAUDACOES.restos(texto)) {
    const pedido = VERBOS_DE_PEDIR.depoisDeUma(resto.replace(/^(?:(?:ai )?(?:voce|vc) )?(?:eu )?/, ''));
    if (pedido !== null) return pedido.replace(/^(?:e )?(?:(?:pra|para) mim\b *)?/, '');
  }
  return null;
}

/** "Eu queria fazer um pedido, vou querer 2 coxinha": what follows the verb is another piece. "Não quero" stays whole. */
export const separarOsVerbos = (parte: string): string[] =>
  /\bnao\b|^(?:e )?se (?:tiver|tem)\b/.test(parte)
    ? [parte]
    : parte
        .split(
          / (?:eu )?(?:vou querer|quero|queria|gostaria de|me ve|me da|me manda|manda|me traz|traz|anota ai|anota) /,
        )
        .map((pedaco) => pedaco.trim());

export const tirarAbertura = (texto: string): string => depoisDaAbertura(texto) ?? texto;

/** The order itself: "1 romeu e julieta e 2 coxinha". */
export function semAbertura(mensagem: string): string {
  const comeco = /^[,;: ]+/;
  return semFecho(tirarAbertura(normal(mensagem).replace(comeco, '')).replace(comeco, ''));
}

/** Looks only at the last letters, however long the message. */
export function semFecho(texto: string): string {
  let resto = texto;
  for (;;) {
    while (resto !== '' && ' ,;'.includes(resto.slice(-1))) resto = resto.slice(0, -1);
    const fecho = /(?:^|[ ,;\n])(?:por favor|por gentileza|pfv|pf|obrigad[oa]|obg|valeu)$/.exec(
      resto.slice(-20),
    );
    if (!fecho) return resto;
    resto = resto.slice(0, -fecho[0].length);
  }
}

/** A part of a message that only asks: "tem doritos", "a coca quanto custa". */
export const PERGUNTA_NO_MEIO =
  /^(?:(?:e|mano|cara|ai|opa|oi|eai|eae|ei|moc[oa]|amigo|parceiro|irmao|chefe|patrao|salve|fala|vcs?|voces?|ces?) +)*(?:tem|teria|tiver|se tiver|se tem|quanto que|quanto|quais|qual|sera|cade)\b|\bquanto +(?:que +)?(?:e|custa|ta|fica|sai)\b/;

/** "Se tiver, manda 6" orders, on a condition. */
export const SE_TIVER = /^(?:e +)?se (?:tiver|tem) +/;

/** Talk around a name that names nothing. Packages and sizes are not here: without them the can replaces the pack. */
export const PALAVRA_SOLTA = conjunto(`
  solto solta soltos soltas tambem pra para mim ai ae ne aqui ja uns umas deve ser reais real sei nao bem mano cara
  por favor ate acho que pode voce vc ta gelado gelada gelados geladas trincando trincada trincado mesmo mesma
  um uma dois duas tres quatro cinco seis sete oito nove dez
`);

/** Names nothing at all: "mano", "boa noite". */
export const soConversa = (termo: string): boolean =>
  semPalavrasSoltas(termo) === '' || SAUDACOES.formam(semPalavrasSoltas(termo));

export const semSaudacao = (texto: string): string => SAUDACOES.restos(texto)[0] ?? '';

/** What follows "pra" or "que" tells for whom it is, or passes a remark. */
export function semPalavrasSoltas(termo: string): string {
  const [nome = ''] = termo.split(/ (?:pra|para|pro|pros|pras|que) /, 1);
  return nome
    .split(' ')
    .filter((palavra) => !PALAVRA_SOLTA.has(palavra))
    .join(' ');
}

/** What people say around an order that asks for nothing: "é aniversário do meu filho". */
const ENCHIMENTO =
  'aquele, aquela, aqueles, aquelas, esse, essa, esses, essas, então, também, mesmo, aí, urgente, rápido, rapidinho, hoje, agora, por favor, pra mim, viu, tá, né, logo, já, mas, só, por enquanto, antes, moça, moço, igual, ok, please, ainda, pra gente, pra nós, pra hoje, pra agora, no caso';
const ENCHE = frases(ENCHIMENTO);
const ENCHE_NO_FIM = new RegExp(`(?: (?:${ENCHIMENTO.split(', ').map(simplificar).join('|')}))+$`);

export const soEnche = (termo: string): boolean => ENCHE.formam(termo);

/** The name without the little words around it: "sabão então", "botijão urgente". */
export const semEnchimento = (termo: string): string => {
  const [semAntes] = ENCHE.restos(termo);
  return (semAntes || termo).replace(ENCHE_NO_FIM, '');
};

/** What comes along with an order and is no product: for the shop to read. */
export const PARA_A_LOJA =
  /\b(?:capricha\w*|talher\w*|guardanapo\w*|ketchup|catchup|maionese|mostarda|sache\w*|canudo\w*|embrulh\w*|embal\w*|presente|interfone|campainha|buzina\w*|portao|cachorro bravo|liga quando|chama (?:no|na|quando)|avisa quando|deixa(?:r)? (?:na|no|com)|alergi\w*|intolerante|separad[oa]s?|picante|pimenta|quentinh[oa]s?|geladinh[oa]s?|nao (?:coloca|poe|bota|esquece|precisa mandar|manda))\b/;

const CONVERSA = conjunto(`
  meu minha meus minhas nosso nossa seu sua estou estamos to vou vai vamos ja foi era tava estava ontem amanha semana
  filho filha filhos mae pai marido esposa mulher namorado namorada familia aniversario festa churrasco trabalho escola
  casa galera pessoal criancas gente nos ele ela eles elas isso aquilo coisa coisas favor ajuda duvida informacao
  saber falar ligar avisar esperar esperando espero aguardo chegar chegou comecou acabou terminar fome sede pressa
  urgente rapido rapidinho delicia amo adoro gosto gostei melhor otimo sempre nunca hora horas hoje cedo tarde noite
  sou somos moro fica ficou faz tempo deus beijo abraco querida querido amor vizinha vizinho obrigado obrigada entendi
  tudo nada alguem ninguem porque quando como onde depois antes ainda agora entao acho consegue consigo pode podia
  mas porem tipo assim
  deixei trouxe levei comprei paguei mandei pedi pediram falaram disse falou veio vieram esqueceram faltou falta errado
  pedido pedidos
`);

/** Whether a piece that found nothing reads like talk and not like the name of something. */
export const pareceConversa = (termo: string): boolean => {
  const palavras = termo.split(' ');
  if (/^[a-z]+(?:ar|er|ir)$/.test(termo)) return true;
  return palavras.length > 6 || palavras.some((palavra) => CONVERSA.has(palavra));
};
