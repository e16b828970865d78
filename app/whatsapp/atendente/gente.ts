import type { Ato } from '../../lingua/leitura.ts';
import { dizer } from './conversa.ts';
import { opcaoPelaPalavra, TEXTO_PADRAO_HUMANO } from './menu.ts';
import { recente } from './recente.ts';
import type { Decisao, MenuOption, Vez } from './tipos.ts';

/** When a message is for people, whatever else it holds. */

type Porque = 'chamou' | 'reclamou' | 'pedido';

const MINUTOS_DO_PEDIDO = 60;
/** Less than this may be a misreading, and the robot would be silent for hours. */
const CERTEZA = 0.6;

/**
 * Acts in which the shop's own word for its people calls them: "tosa amanhã tem hora?". A street, a customer, a product
 * and "o que tem hoje, Cida?" may hold it too.
 */
const CHAMAM: readonly string[] = ['pessoa', 'duvida', 'conversa', 'nota', 'hora', 'horario'];
/** What she can still say of an order that the kitchen has. */
const MUDA_O_PEDIDO: readonly string[] = [
  'tira',
  'corrige',
  'endereco',
  'paga',
  'troco',
  'hora',
  'nota',
  'entrega',
  'retirada',
];

export function precisaDeGente({ estado, opcoes, agora }: Vez, atos: readonly Ato[]): Porque | null {
  const { pedido, ultimoPedido } = estado.conversa;
  const tem = (...quais: string[]) =>
    atos.some(({ ato, certeza }) => quais.includes(ato) && certeza >= CERTEZA);
  const daLoja = opcoes.filter(({ tipo }) => tipo === 'humano');
  const chama = ({ ato, normal }: Ato) => CHAMAM.includes(ato) && opcaoPelaPalavra(normal, daLoja) !== null;
  if (tem('pessoa') || atos.some(chama)) return 'chamou';
  if (tem('reclama')) return 'reclamou';
  if (pedido && pedido.carrinho.length + pedido.duvidas.length > 0) return null;
  if (tem('status')) return 'pedido';
  const naCozinha = recente(ultimoPedido?.em ?? 0, MINUTOS_DO_PEDIDO, agora);
  if (tem('limpa')) return naCozinha || atos.some(falaDoPedido) ? 'pedido' : null;
  // "Esqueci, sem tomate!" orders nothing.
  const pede = atos.some(
    ({ ato, coisas }) =>
      ato === 'pergunta' || (ato === 'quer' && coisas.some(({ termo, quantia }) => termo || quantia)),
  );
  // An order that is in the shop can only be changed there.
  const muda =
    tem(...MUDA_O_PEDIDO) || atos.some(({ coisas }) => coisas.some(({ jeitos }) => jeitos.length > 0));
  return naCozinha && !pedido && !pede && muda ? 'pedido' : null;
}

const falaDoPedido = ({ ato, normal }: Ato): boolean =>
  ato === 'limpa' && /\b(?:pedidos?|encomenda|compra)\b/.test(normal);

export function chamarGente(vez: Vez, porque: Porque): Decisao {
  const opcao: MenuOption = vez.opcoes.find(({ tipo }) => tipo === 'humano') ?? {
    id: 0,
    titulo: '',
    tipo: 'humano',
    palavras: [],
    texto: TEXTO_PADRAO_HUMANO,
  };
  if (porque !== 'reclamou') return dizer(vez, { acao: 'opcao', opcao });
  const texto =
    'Sinto muito por isso 😕 Já deixei a sua mensagem na tela da loja — alguém te responde em instantes.';
  return dizer(vez, { acao: 'opcao', opcao: { ...opcao, texto } });
}
