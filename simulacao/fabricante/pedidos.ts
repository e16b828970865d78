import { EventEmitter, once } from 'node:events';
import { TAXA_DE_ENTREGA } from './lojas.ts';
import { Recusa } from './recusa.ts';

export const SITUACOES = ['novo', 'aceito', 'concluido', 'recusado'] as const;
export type Situacao = (typeof SITUACOES)[number];

export interface Item {
  quantidade: number;
  nome: string;
  /** Of one unit, in cents. */
  preco: number;
  observacao?: string;
}

export interface DadosDoPedido {
  cliente: string;
  telefone: string;
  /** Null when the customer picks the order up. */
  entrega: { endereco: string; taxa: number } | null;
  pagamento: string;
  itens: Item[];
  observacao: string;
  /** Taken by the shop's robot in a chat, not in the store. */
  pelaConversa?: boolean;
  /** To be copied into the customer's bank. `daLoja` pays into the shop's own key: only the shop sees it arrive. */
  pix?: { codigo: string; daLoja: boolean };
}

export interface Pedido extends DadosDoPedido {
  id: string;
  /** What people call the order by: counts from 1 in each store. */
  numero: number;
  /** Milliseconds since the epoch. */
  quando: number;
  situacao: Situacao;
  /** Somebody of the shop has looked at it. */
  visto: boolean;
}

/** The orders of one store that the shop knows of, newest first; `versao` changes with every change of them. */
export interface Lista {
  versao: number;
  pedidos: Pedido[];
}

interface Gaveta extends Lista {
  /** Until they are paid, the shop hears nothing of them. */
  retidos: Pedido[];
}

export type Pedidos = ReturnType<typeof criarPedidos>;

export function criarPedidos(agora: () => number) {
  const listas = new Map<string, Gaveta>();
  const mudancas = new EventEmitter().setMaxListeners(0);

  function listaDa(loja: string): Gaveta {
    const lista = listas.get(loja) ?? { versao: 1, pedidos: [], retidos: [] };
    listas.set(loja, lista);
    return lista;
  }

  function mudou(loja: string): void {
    listaDa(loja).versao++;
    mudancas.emit(loja);
  }

  function achar(loja: string, id: string): Pedido {
    const { pedidos, retidos } = listaDa(loja);
    const pedido = [...pedidos, ...retidos].find((um) => um.id === id);
    if (!pedido) throw new Recusa(404, 'este pedido não existe nesta loja');
    return pedido;
  }

  function acharRetido(codigo: string): { loja: string; pedido: Pedido } | null {
    for (const [loja, { retidos }] of listas) {
      const pedido = retidos.find(({ pix }) => pix?.codigo === codigo);
      if (pedido) return { loja, pedido };
    }
    return null;
  }

  return {
    ler: (loja: string): readonly Pedido[] => listaDa(loja).pedidos,

    /** The list as soon as it is another than `conhecida`, or as it stands when `fim` comes first. */
    async esperar(loja: string, conhecida: number, fim: AbortSignal): Promise<Lista> {
      if (listaDa(loja).versao === conhecida) {
        await once(mudancas, loja, { signal: fim }).catch(() => {});
      }
      const { versao, pedidos } = listaDa(loja);
      return { versao, pedidos };
    },

    /** Whether somebody waits for the next change right now. */
    temOuvinte: (loja: string): boolean => mudancas.listenerCount(loja) > 0,

    novo(loja: string, dados: Partial<DadosDoPedido> = {}): Pedido {
      const { pedidos, retidos } = listaDa(loja);
      const numero = pedidos.length + retidos.length + 1;
      const pedido: Pedido = {
        ...PEDIDO_COMUM,
        ...VARIACOES[(numero - 1) % VARIACOES.length],
        ...dados,
        id: `${loja}-${numero}`,
        numero,
        quando: agora(),
        situacao: 'novo',
        visto: false,
      };
      if (pedido.pix && !pedido.pix.daLoja) {
        retidos.push(pedido);
        return pedido;
      }
      pedidos.unshift(pedido);
      mudou(loja);
      return pedido;
    },

    achar,

    /** More of the same customer, in the same delivery. A changed total makes the old PIX code worthless. */
    somar(loja: string, id: string, itens: readonly Item[], pix?: Pedido['pix']): Pedido {
      const pedido = achar(loja, id);
      pedido.itens.push(...itens);
      if (pix) pedido.pix = pix;
      // Whoever has read it already must read it again.
      pedido.visto = false;
      mudou(loja);
      return pedido;
    },

    /** Where the customer is, beside the address that she wrote. */
    porNoMapa(loja: string, id: string, lugar: string): void {
      const pedido = achar(loja, id);
      if (!pedido.entrega) return;
      const escrito = pedido.entrega.endereco.replace(/ \(no mapa: .*\)$/, '');
      pedido.entrega = { ...pedido.entrega, endereco: `${escrito} (no mapa: ${lugar})` };
      mudou(loja);
    },

    /** The customer's bank has sent the money: the shop hears of the order. False for a code that nobody waits for. */
    pagarPix(codigo: string): boolean {
      const achado = acharRetido(codigo);
      if (!achado) return false;
      const { loja, pedido } = achado;
      const lista = listaDa(loja);
      lista.retidos.splice(lista.retidos.indexOf(pedido), 1);
      pedido.pagamento = 'PIX (já pago)';
      lista.pedidos.unshift(pedido);
      mudou(loja);
      return true;
    },

    /** Whoever changes an order has seen it; without a new state it is only seen. */
    mudar(loja: string, id: string, situacao?: Situacao): Pedido {
      const pedido = achar(loja, id);
      pedido.visto = true;
      if (situacao) pedido.situacao = situacao;
      mudou(loja);
      return pedido;
    },
  };
}

const PEDIDO_COMUM: DadosDoPedido = {
  cliente: 'Marina Souza',
  telefone: '(11) 90000-0101',
  entrega: { endereco: 'Rua das Acácias, 128, Centro', taxa: TAXA_DE_ENTREGA },
  pagamento: 'PIX (já pago)',
  itens: [
    { quantidade: 1, nome: 'Pizza de calabresa', preco: 5490, observacao: 'sem cebola' },
    { quantidade: 2, nome: 'Guaraná lata', preco: 650 },
  ],
  observacao: '',
};

/** What sets each order apart from the common one, so that a counter full of them looks like a real day. */
const VARIACOES: Partial<DadosDoPedido>[] = [
  {},
  {
    cliente: 'José Antônio da Conceição',
    telefone: '(11) 90000-0102',
    entrega: null,
    pagamento: 'Dinheiro na retirada',
    itens: [{ quantidade: 3, nome: 'Marmita da casa', preco: 2290 }],
  },
  {
    cliente: 'Patrícia Gonçalves',
    telefone: '(11) 90000-0103',
    entrega: { endereco: 'Av. São João, 1450, bloco B, ap. 32, Jardim América', taxa: 900 },
    pagamento: 'Cartão na entrega',
    itens: [
      { quantidade: 2, nome: 'X-salada', preco: 2190, observacao: 'um sem maionese' },
      { quantidade: 1, nome: 'Porção de fritas', preco: 2650 },
      { quantidade: 2, nome: 'Açaí 500 ml', preco: 1990 },
    ],
    observacao: 'Interfone quebrado, favor ligar ao chegar.',
  },
];
