/*
 * Builds the messages that ask an AI to restate free speech as one short command, and reads the
 * command back out of its answer. The lists of commands and examples are joined once, at load,
 * into a fixed system text, while the spoken phrase travels apart from it as the user message. On
 * the way back, the answer is cut down to its first written line, stripped of decoration and kept
 * only if it begins like a known command. The wording is therefore shared: a command taught to the
 * AI must also match the pattern of beginnings, or its answers come back as null.
 */
import { simplificar } from '../../lingua/frases.ts';

/**
 * Each entry opens with the literal words that the answer has to begin with. "nada" is the
 * exception: the pattern of beginnings lacks it, so that answer ends as null, like any other text
 * that is no command.
 */
const COMANDOS = [
  '"tem" e o produto: ele pergunta se tem, quantos tem, se está acabando, se sobrou, o estoque;',
  '"quanto custa" e o produto: ele pergunta o preço de UM produto;',
  '"quanto da" e as quantidades com os produtos: ele pergunta quanto dá a soma de vários, sem vender;',
  '"coloca", a quantidade em número e o produto: ele quer na venda (o cliente quer, joga, bota, me vê, passa). Quantidade falada vira número: duas = 2, três = 3. O tamanho (de dois litros, lata, 600) faz parte do produto e fica junto dele, nunca é quantidade;',
  '"abre" e o nome da tela: ele quer VER uma tela. As telas são: vendas, comandas, clientes, dashboard, estoque, notas, configurações, vitrine, whatsapp, encarte, minha loja e a tela do caixa;',
  '"abre o caixa" e o valor do troco, se ele disse um: ele quer ABRIR o caixa do dia para começar a vender;',
  '"fecha o caixa": ele quer encerrar o caixa do dia;',
  '"quanto vendi" e o dia (hoje, ontem, semana, mes): o movimento, o faturamento, o resumo ou o relatório;',
  '"mais vendidos" e o dia: o que mais saiu;',
  '"formas de pagamento" e o dia: quanto entrou no pix, no cartão ou no dinheiro;',
  '"fecha a venda": ele quer cobrar, fechar a conta, receber;',
  '"cancela": ele quer cancelar, dar desconto, apagar, estornar;',
  '"nada": nenhum desses.',
];

/** What the owner says and the command it stands for. */
const EXEMPLOS = [
  ['ô, ainda sobrou guaraná aí?', 'tem guaraná'],
  ['a skol tá acabando?', 'tem skol'],
  ['vê pra mim quantas águas tem', 'tem água'],
  ['por quanto eu tô vendendo a coxinha?', 'quanto custa coxinha'],
  ['se ele levar duas skol e um gelo fica quanto?', 'quanto da 2 skol e 1 gelo'],
  ['coloca pra ele uma coca de dois litros', 'coloca 1 coca de 2 litros'],
  ['o rapaz ali vai levar duas brahma', 'coloca 2 brahma'],
  ['joga aí três pão de queijo', 'coloca 3 pão de queijo'],
  ['me vê uma heineken lata', 'coloca 1 heineken lata'],
  ['ô, bota mais uma água com gás', 'coloca 1 água com gás'],
  ['passa duas coxinha e um suco pra moça', 'coloca 2 coxinha e 1 suco'],
  ['deixa eu ver as comandas', 'abre comandas'],
  ['mostra a tela do caixa', 'abre a tela do caixa'],
  ['abre o caixa aí com cem reais', 'abre o caixa com 100'],
  ['bora abrir o caixa', 'abre o caixa'],
  ['pode encerrar o caixa', 'fecha o caixa'],
  ['quanto entrou hoje?', 'quanto vendi hoje'],
  ['como foi o movimento ontem?', 'quanto vendi ontem'],
  ['me dá um resumo da semana', 'quanto vendi semana'],
  ['qual o faturamento do mês?', 'quanto vendi mes'],
  ['o que saiu mais hoje?', 'mais vendidos hoje'],
  ['quanto entrou no pix hoje?', 'formas de pagamento hoje'],
  ['pode cobrar dele', 'fecha a venda'],
  ['tira cinco reais dessa', 'cancela'],
  ['bom dia', 'nada'],
] as const;

/**
 * The examples are laid out as "phrase -> command", and the AI may copy that layout; the arrow is
 * what reescritaDaIA cuts at, so the two have to change together.
 */
const SISTEMA_DA_VOZ = [
  'Você trabalha no caixa de uma loja. O dono fala do jeito dele, com "ô", "oh", "aí", "pra mim". Reescreva o que ele quer em UM comando curto. Só existem estes comandos:',
  ...COMANDOS.map((comando) => `- ${comando}`),
  'Escreva o produto com as palavras que ele usou, sem inventar marca.',
  'Responda SÓ o comando, sem explicar.',
  'Exemplos:',
  ...EXEMPLOS.map(([dito, comando]) => `${dito} -> ${comando}`),
].join('\n');

/**
 * A longer phrase is cut here, not refused: its first 300 characters still go out.
 */
const LETRAS_DA_FRASE = 300;

/** The phrase is somebody's talk: it never stands among the instructions. */
export const mensagensDaVoz = (frase: string) =>
  [
    { role: 'system', content: SISTEMA_DA_VOZ },
    { role: 'user', content: frase.slice(0, LETRAS_DA_FRASE) },
  ] as const;

/** How a command begins. The longest come first, for what follows them to be what was said. */
const INICIO_DO_COMANDO =
  /^(?:tem|quanto custa|quanto da|coloca|abre o caixa com|abre o caixa|abre a tela do|abre|fecha o caixa|quanto vendi|mais vendidos|formas de pagamento|fecha a venda|cancela)(?= |$)/;

/**
 * Measured on the simplified text. "coloca" followed by thirty times "skol" comes to over 150
 * characters and is refused whole, since a shortened command could say something else.
 */
const LETRAS_DO_COMANDO = 120;

/** The command in the AI's answer; null when it holds none. */
export function reescritaDaIA(cru: string | null): string | null {
  // Blank lines in front are skipped and whatever comes after the first written line is dropped,
  // such as a reason given below the command. Null and blank answers both become an empty text,
  // which matches no beginning.
  const linha = (cru ?? '').split('\n').find((uma) => uma.trim() !== '') ?? '';
  // The order matters: the greedy arrow pattern removes everything up to the last "->", and only
  // after trimming do quotes stand at the very ends. Quotes and full stops are stripped as one
  // run, so `"Coloca 2 skol."` loses both at its end. The last trim takes spaces that stood inside
  // the quotes.
  const comando = linha
    // It may repeat the form of the examples.
    .replace(/^.*->/, '')
    .trim()
    .replace(/^["'“”‘’`]+|["'“”‘’`.!?]+$/g, '')
    .trim();
  // Used for the checks alone; what is returned keeps its capitals and accents.
  const simples = simplificar(comando);
  return simples.length <= LETRAS_DO_COMANDO && INICIO_DO_COMANDO.test(simples) ? comando : null;
}
