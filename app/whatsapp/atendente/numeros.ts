import { type Ato, SEM_NOME } from '../../lingua/leitura.ts';
import type { PerguntaNoAr } from '../../lingua/lerConversa.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import type { ProdutoPedido } from '../../produtos/tipos.ts';
import { separarPedido, textoDoQueFaltou } from '../pedido/carrinhoDaConversa.ts';
import { escreveuAntesDeLer, mostradosAgora, perguntaNoAr } from './conversa.ts';
import { ehPrato, idDoPrato } from './pratos.ts';
import type { MensagemRecebida, Vez } from './tipos.ts';

/** A message that is nothing but numbers is no language: what they count stands in the robot's last answer. */

const SO_NUMEROS = /^(?:(?:opcao|numero|n|o|a) )?\d{1,2}(?:(?: ?[,x.+] ?| e (?:o )?| d[oa] | )\d{1,2})*$/;
const UM_DE_OUTRO = /^(\d{1,2}) ?(?:x|d[oa]) ?(\d{1,2})$/;

const UNS_DE_OUTROS = /\d d[oa] \d/;

/** No question has more answers. */
const ESCOLHIDOS = 6;

/** Questions with numbered answers. */
const COM_NUMEROS: readonly PerguntaNoAr[] = ['como', 'pagamento', 'juntar', 'qual', 'palpite'];

export interface SoNumeros {
  atos: readonly Ato[];
  /** Dishes of today's menu, which are ordered by their numbers. */
  pratos: readonly ProdutoPedido[] | null;
  aviso: string;
}

/** Null for a message that says more. Numbers that answer nothing do nothing. */
export function lerNumeros(vez: Vez, mensagem: MensagemRecebida): SoNumeros | null {
  const { texto } = mensagem;
  const dito = texto
    .toLowerCase()
    .normalize('NFD')
    .replace(/[^a-z0-9,.x+ ]/g, '')
    .replace(/[.\s]+$/, '')
    .trim();
  const pergunta = perguntaNoAr(vez);
  if (!SO_NUMEROS.test(dito) || medeUmaDelas(vez, dito)) return null;
  const [, quantos, qual] = UM_DE_OUTRO.exec(dito) ?? [];
  const unico = /^\D*(\d+)$/.exec(dito)?.[1];
  // She has not seen any numbers yet.
  if (pergunta === 'qual' && unico && escreveuAntesDeLer(vez, mensagem))
    return { atos: [escolha(texto, '', Number(unico))], pratos: null, aviso: '' };
  // "1 e 3", of a list that she chooses from.
  const varios = pergunta === 'qual' && !unico && !/[xod.]/.test(dito) ? (dito.match(/\d+/g) ?? []) : [];
  // "2 e 2", of four detergents in two kinds.
  const [duvida] = vez.estado.conversa.pedido?.duvidas ?? [];
  const contam =
    varios.length > 1 &&
    varios.length === duvida?.opcoes.length &&
    new Set(varios).size < varios.length &&
    varios.reduce((soma, numero) => soma + Number(numero), 0) === duvida.quantidade;
  if (contam) {
    const coisas = varios.flatMap((numero, i) => escolha(texto, String(i + 1), Number(numero)).coisas);
    return { atos: [{ ...escolha(texto, dito, 0), coisas }], pratos: null, aviso: '' };
  }
  if (varios.length > 1 && varios.length <= ESCOLHIDOS) {
    const coisas = varios.flatMap((numero) => escolha(texto, numero, 0).coisas);
    return { atos: [{ ...escolha(texto, dito, 0), coisas }], pratos: null, aviso: '' };
  }
  if (COM_NUMEROS.includes(pergunta) && (unico || quantos)) {
    // Of one thing that was offered she says how many.
    const soUma = pergunta === 'palpite';
    const valor = Number(quantos ?? (soUma ? unico : 0));
    return { atos: [escolha(texto, soUma ? '' : (qual ?? unico ?? ''), valor)], pratos: null, aviso: '' };
  }
  // "120" and "casa 2" say where somebody lives.
  if (pergunta === 'endereco' || pergunta === 'pino') return null;
  const vistos = mostradosAgora(vez);
  const pedindo =
    vez.estado.conversa.pedido !== null ||
    vistos.some(({ produto }) => ehPrato(produto)) ||
    // "2 do 1 e 1 do 5", from the menu on the wall.
    UNS_DE_OUTROS.test(dito);
  if (vez.pedidos && vez.cardapio.length > 0 && pedindo) {
    const lido = separarPedido(dito, vez.cardapio);
    const pratos = lido.itens.map(({ numero, codigo, ...item }) => ({
      ...item,
      produto: idDoPrato(numero, codigo),
    }));
    return { atos: [], pratos, aviso: textoDoQueFaltou(lido) };
  }
  // "Manda 2" of the only thing that was shown, also behind another word; "vitamina C", and then "2".
  const { entraram } = vez.estado.conversa.assunto;
  const soUma = vistos.length === 1 || (vistos.length === 0 && entraram.length === 1);
  // "Vela de número", and then "número 5".
  if (soUma && vistos.length === 0 && dito.startsWith('numero')) return null;
  return soUma && unico
    ? { atos: [escolha(texto, '', Number(unico))], pratos: null, aviso: '' }
    : { atos: [], pratos: null, aviso: '' };
}

/** "A 0,60", to "qual linha?", is no zero and no sixty. */
function medeUmaDelas(vez: Vez, dito: string): boolean {
  const [medida = ''] = /\d+[,.]\d+/.exec(dito) ?? [];
  const opcoes = vez.estado.conversa.pedido?.duvidas[0]?.opcoes ?? mostradosAgora(vez);
  return (
    medida !== '' && opcoes.some(({ nome }) => nome.replace('.', ',').includes(medida.replace('.', ',')))
  );
}

const escolha = (dito: string, termo: string, valor: number): Ato => ({
  ato: termo ? 'escolhe' : 'quer',
  dito,
  normal: termo,
  valores: [],
  certeza: 1,
  coisas: [{ ...SEM_NOME, dita: termo, termo, quantia: valor > 0 ? lerQuantia([String(valor)]) : null }],
});
