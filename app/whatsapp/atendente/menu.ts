import { type Frases, frases, semAcentos, simplificar } from '../../lingua/frases.ts';
import type { Ato } from '../../lingua/leitura.ts';
import type { AttendantOption, TipoDeOpcao } from '../../paginas/whatsapp/contrato/atendimento.ts';
import type { MenuOption } from './tipos.ts';

/** All that an option can do; the shop's settings can name nothing else. */
export const TIPOS_DE_OPCAO: readonly TipoDeOpcao[] = ['texto', 'conta', 'humano', 'pedido'];

export const LINHA_DO_ROBO_PADRAO = 'Sou o atendimento automático — me responda com o *número* da opção:';

export const TEXTO_PADRAO_HUMANO =
  'Certo! Já deixei sua mensagem aqui na tela da loja — alguém te responde em instantes. 🙂';

/** Every option of a type has these, besides the shop's own. */
const PALAVRAS_POR_TIPO: Record<TipoDeOpcao, readonly string[]> = {
  texto: [],
  conta: [
    'conta',
    'minha conta',
    'a conta',
    'quanto deu',
    'quanto ficou',
    'fechar a conta',
    'fechar conta',
    'comanda',
  ],
  humano: ['atendente', 'falar com alguem', 'falar com uma pessoa', 'humano', 'pessoa'],
  pedido: ['pedido', 'pedir', 'cardapio', 'menu', 'fazer um pedido', 'quero pedir', 'delivery', 'entrega'],
};

export const OPCOES_PADRAO: readonly AttendantOption[] = [
  { titulo: 'Fazer um pedido', tipo: 'pedido', palavras: [], texto: '' },
  { titulo: 'Ver a minha conta', tipo: 'conta', palavras: [], texto: '' },
  { titulo: 'Falar com uma pessoa', tipo: 'humano', palavras: [], texto: '' },
];

/** What makes an option lead somewhere today. */
interface OQueHa {
  temPdv: boolean;
  temCardapio: boolean;
}

/** "A pizza grande tem 8 fatias.", all of it written where the title goes. */
const TEM_FRASE = /[^\s.]{3}[.!] |^(?:\S+ ){3,}.*[.!]$/;

/** The numbered menu: the shop's own, or the built-in one when `proprias` is null. */
export function montarMenu(
  proprias: readonly AttendantOption[] | null,
  { temPdv, temCardapio }: OQueHa,
): MenuOption[] {
  return (proprias ?? OPCOES_PADRAO)
    .map((opcao) => ({
      titulo: opcao.titulo.trim(),
      tipo: TIPOS_DE_OPCAO.includes(opcao.tipo) ? opcao.tipo : 'texto',
      texto: (opcao.tipo === 'texto' && TEM_FRASE.test(opcao.titulo)
        ? [opcao.titulo, opcao.texto]
        : [opcao.texto]
      )
        .map((parte) => parte.trim())
        .filter(Boolean)
        .join(': '),
      proprias: opcao.palavras,
    }))
    .filter(({ titulo, tipo, texto }) => {
      if (!titulo) return false;
      if (tipo === 'conta') return temPdv;
      if (tipo === 'pedido') return temCardapio;
      return tipo === 'humano' || texto !== '';
    })
    .map(({ titulo, tipo, texto, proprias: palavras }, lugar) => ({
      id: lugar + 1,
      titulo,
      tipo,
      texto: tipo === 'humano' ? texto || TEXTO_PADRAO_HUMANO : texto,
      palavras: [...PALAVRAS_POR_TIPO[tipo], ...palavras],
    }));
}

/** "R$ 7. Não entregamos em Barra Mansa" does not tell what costs so much: "Entrega em Volta Redonda" does. */
export const comOTitulo = (titulo: string, texto: string): string =>
  SO_O_VALOR.test(texto) && titulo.includes(' ') && !texto.includes(titulo) ? `${titulo}: ${texto}` : texto;
const SO_O_VALOR = /^(?:R\$|\d)/;

interface Cabecalho {
  nomeDaLoja: string;
  boasVindas: string;
  /** Null for the built-in beginning; empty when the shop wants no such line. */
  linhaDoRobo: string | null;
}

/** May be empty: a shop that wrote nothing sends no menu. */
export function textoDoMenu(
  opcoes: readonly MenuOption[],
  { nomeDaLoja, boasVindas, linhaDoRobo }: Cabecalho,
): string {
  const linhas = opcoes.map(({ id, titulo }) => `*${id}* — ${titulo}`).join('\n');
  const saudacao = boasVindas.trim();
  const loja = nomeDaLoja.trim();
  const deCasa = `Oi! 👋 Aqui é o atendimento automático${loja && ` do *${loja}*`}.\nMe responda com o *número* da opção:`;
  const robo = linhaDoRobo?.trim() ?? (saudacao ? LINHA_DO_ROBO_PADRAO : deCasa);
  const cabecalho = [saudacao, robo].filter(Boolean).join('\n');
  return [cabecalho, linhas].filter(Boolean).join('\n\n');
}

/** A number is a choice only when the message is nothing else: "são 2" is not. */
export function numeroEscolhido(texto: string): number | null {
  const [, numero] = /^(?:opcao|numero|n)? ?(\d{1,2})$/.exec(semPontuacao(texto)) ?? [];
  return Number(numero) || null;
}

/** The option that the message names by one of its words. The first of the menu wins. */
export function opcaoPelaPalavra(texto: string, opcoes: readonly MenuOption[]): MenuOption | null {
  const simples = semPontuacao(texto);
  return opcoes.find(({ palavras }) => palavrasDe(palavras).estaEm(simples)) ?? null;
}

/** How shops call what people ask about them, by what the message does. */
const PALAVRAS_DO_ASSUNTO: Readonly<Record<string, Frases>> = {
  horario: frases('horário, horários, hora, horas, funcionamento, abre, abrimos, atendimento'),
  onde: frases('endereço, onde, localização, local, como chegar'),
  taxa: frases('taxa, entrega, entregas, frete, delivery, tele'),
  atende: frases('entrega, entregas, delivery, taxa, frete, tele'),
  demora: frases('prazo, tempo, demora, entrega, entregas, delivery'),
  formas: frases('pagamento, pagamentos, formas de pagamento, pix, cartão'),
  cardapio: frases('cardápio, menu, preços, tabela'),
  promocao: frases('promoção, promoções, ofertas'),
};

/** What it costs is no answer to how long it takes. */
const TEMPO = /\d ?(?:h|min)|\b(?:minutos?|horas?|dias?|semanas?|hoje|amanhã)\b/i;

/** The option with which the shop answers a question, by its own words first. */
export function opcaoDoAssunto({ ato, normal }: Ato, opcoes: readonly MenuOption[]): MenuOption | null {
  const textos = opcoes.filter(
    ({ tipo, texto }) => tipo === 'texto' && (ato !== 'demora' || TEMPO.test(texto)),
  );
  const palavras = PALAVRAS_DO_ASSUNTO[ato];
  return (
    opcaoPelaPalavra(normal, textos) ??
    textos.find((opcao) => palavras?.estaEm(simplificar([opcao.titulo, ...opcao.palavras].join(' ')))) ??
    opcaoParecida(normal, textos)
  );
}

/** "Tem que marcar pra encomendar?", of a shop that wrote "encomendas": its words in another form. */
function opcaoParecida(normal: string, opcoes: readonly MenuOption[]): MenuOption | null {
  const ditas = raizesDe(normal);
  return (
    opcoes.find(({ titulo, palavras }) =>
      [...raizesDe([titulo, ...palavras].join(' '))].some((raiz) => ditas.has(raiz)),
    ) ?? null
  );
}

const raizesDe = (texto: string): ReadonlySet<string> =>
  new Set(
    simplificar(texto)
      .split(' ')
      .filter(({ length }) => length >= LETRAS_DA_RAIZ)
      .map((palavra) => palavra.slice(0, LETRAS_DA_RAIZ)),
  );
const LETRAS_DA_RAIZ = 6;

/** Lower case without accents and punctuation. Here "2." is 2 and "1,2" is 12, which is no option. */
const semPontuacao = (texto: string): string =>
  semAcentos(texto)
    .replace(/[^a-z0-9\s]+/g, '')
    .replace(/\s+/g, ' ')
    .trim();

const prontas = new WeakMap<readonly string[], Frases>();

function palavrasDe(palavras: readonly string[]): Frases {
  const ja = prontas.get(palavras);
  if (ja) return ja;
  const novas = frases(...palavras.map(semPontuacao));
  prontas.set(palavras, novas);
  return novas;
}
