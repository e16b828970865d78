import { registroDe, textoDe } from '../base/valores.ts';

/** What the shopkeeper may keep from the customer's screen, in the order in which it is offered. */
export const OPCOES_DE_EXIBICAO = [
  { id: 'itens', rotulo: 'Os itens da venda', dica: 'A lista do que está sendo bipado.' },
  { id: 'total', rotulo: 'O total da venda', dica: 'O valor grande embaixo do carrinho.' },
  { id: 'qr', rotulo: 'O QR do PIX', dica: 'Quando você gera o PIX. Ele passa na frente do encarte.' },
  { id: 'troco', rotulo: 'O troco', dica: 'O "Troco R$ …" no pagamento em dinheiro.' },
  {
    id: 'pagamento',
    rotulo: '"Pagamento recebido"',
    dica: 'O aviso depois que o PIX ou o cartão confirma.',
  },
  {
    id: 'agradecimento',
    rotulo: '"Obrigado, volte sempre"',
    dica: 'O agradecimento depois de fechar a venda.',
  },
  { id: 'fiado', rotulo: 'A conta do fiado', dica: 'O nome, a dívida e o que ficou na conta.' },
  {
    id: 'boasvindas',
    rotulo: 'O "Seja bem-vindo" e a comanda aberta',
    dica: 'A tela de espera entre uma venda e outra.',
  },
  { id: 'encarte', rotulo: 'O encarte de ofertas', dica: 'O vídeo que passa quando não há venda.' },
  { id: 'capa', rotulo: 'A capa da loja', dica: 'A imagem e o nome da loja quando está parado.' },
] as const;

type IdDaOpcao = (typeof OPCOES_DE_EXIBICAO)[number]['id'];
type Chaves = Record<IdDaOpcao, boolean>;

export interface OpcoesDoVisor extends Chaves {
  /** How long the thanks stay on the screen. */
  segundosDoObrigado: number;
  /** How long a customer sees what has just gone on the tab. */
  segundosDaConta: number;
}

const SEGUNDOS_DO_OBRIGADO = 1;
const SEGUNDOS_DA_CONTA = 10;
const MINIMO_DE_SEGUNDOS = 0.5;
const MAXIMO_DE_SEGUNDOS = 60;

/** These came later than `itens`, and whoever had hidden the items keeps them hidden too. */
const SEGUEM_OS_ITENS: readonly IdDaOpcao[] = ['total', 'fiado'];

/** A number of seconds within the bounds, also from text as people write it, with a comma. */
export function segundosValidos(valor: unknown, padrao = SEGUNDOS_DO_OBRIGADO): number {
  const lido = typeof valor === 'number' ? valor : Number.parseFloat(textoDe(valor).replace(',', '.'));
  if (!Number.isFinite(lido)) return padrao;
  return Math.min(MAXIMO_DE_SEGUNDOS, Math.max(MINIMO_DE_SEGUNDOS, Math.round(lido * 10) / 10));
}

/** The stored choice with its defaults: who never chose anything shows everything. */
export function opcoesDe(escolha: unknown): OpcoesDoVisor {
  const guardada = registroDe(escolha);
  const ligada = (id: IdDaOpcao): boolean =>
    SEGUEM_OS_ITENS.includes(id) && typeof guardada[id] !== 'boolean'
      ? ligada('itens')
      : guardada[id] !== false;
  return {
    ...chaves(ligada),
    segundosDoObrigado: segundosValidos(guardada.segundosDoObrigado, SEGUNDOS_DO_OBRIGADO),
    segundosDaConta: segundosValidos(guardada.segundosDaConta, SEGUNDOS_DA_CONTA),
  };
}

/** The stored choice with what was sent laid over it; what is absent or no answer at all changes nothing. */
export function juntarAsOpcoes(atual: unknown, entrada: unknown): OpcoesDoVisor {
  const antes = opcoesDe(atual);
  const guardada = registroDe(atual);
  const nova = registroDe(entrada);
  const ligada = (id: IdDaOpcao): boolean => {
    const escolhida = nova[id];
    if (typeof escolhida === 'boolean') return escolhida;
    return SEGUEM_OS_ITENS.includes(id) && typeof guardada[id] !== 'boolean' ? ligada('itens') : antes[id];
  };
  return {
    ...chaves(ligada),
    segundosDoObrigado: segundosValidos(nova.segundosDoObrigado, antes.segundosDoObrigado),
    segundosDaConta: segundosValidos(nova.segundosDaConta, antes.segundosDaConta),
  };
}

const chaves = (ligada: (id: IdDaOpcao) => boolean) =>
  Object.fromEntries(OPCOES_DE_EXIBICAO.map(({ id }) => [id, ligada(id)])) as Chaves;
