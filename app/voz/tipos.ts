/** A product as the till's page lists it. */
export interface TillProduct {
  id: string;
  nome: string;
  /** 0 when it has none. */
  preco: number;
  estoque: number;
  vendido_por_peso: boolean;
}

export interface Escolha {
  id: string;
  nome: string;
}

export interface Pesado {
  /** Its weight was said, and is the quantity. */
  pesado?: true;
}

export interface ItemDito extends Escolha, Pesado {
  quantidade: number;
  /** Sold by the kilo. */
  emQuilos?: boolean;
}

export interface LinhaDoOrcamento extends ItemDito {
  preco: number;
  total: number;
}

export type FormaDita = 'PIX' | 'Débito' | 'Cartão' | 'Dinheiro';
export type Periodo = 'hoje' | 'ontem' | 'semana' | 'mes';
export type Foco = 'resumo' | 'maisVendidos' | 'formas';

export interface Carrinho {
  tipo: 'carrinho';
  itens: ItemDito[];
  /** What was said and is no single product. */
  naoAchei: string[];
  /** To be asked once these are in the cart. */
  duvida?: Duvida;
  /** Opened once all of it is in the cart. */
  cobrar?: Pagamento;
}

export interface Orcamento {
  tipo: 'orcamento';
  itens: LinhaDoOrcamento[];
  naoAchei: string[];
  total: number;
}

export interface Relatorio {
  tipo: 'relatorio' | 'vendasDeHoje';
  periodo: Periodo;
  foco: Foco;
}

export interface PerguntaDeProduto {
  tipo: 'estoque' | 'preco';
  termo: string;
  /** Only these words of the phrase found the products. */
  pela?: string;
  qual?: 'Mais barato' | 'Mais caro' | 'Maior' | 'Menor';
  produtos: { nome: string; estoque: number; preco: number; porPeso: boolean }[];
  /** How many were found beyond those listed. */
  mais: number;
}

export interface Duvida extends Pesado {
  tipo: 'duvida';
  termo: string;
  quantidade: number;
  /** All that an answer may pick: first those offered, in the order spoken. */
  escolhas: Escolha[];
  oferecidas: number;
  opcoes: string[];
  rotulos: string[];
  mais: number;
  /** No option holds the word that was heard. */
  quisDizer?: true;
  naoAchei?: string[];
  /** The next of the same order. */
  depois?: Duvida;
}

export interface Aba {
  tipo: 'aba';
  onde: 'programa' | 'caixa';
  aba: string;
  nome: string;
}

export interface AbrirCaixa {
  tipo: 'abrirCaixa';
  /** The change money; null when it has to be asked for. */
  valor: number | null;
  /** An amount was said, and nobody can tell which. */
  naoEntendiOValor?: string;
}

export interface Trocar {
  tipo: 'trocar';
  sai: string;
  entra: string;
  /** Of a line of more; without it all of them. */
  quantidade?: number;
  /** Of the line, once it was picked among several. */
  codigo?: string;
  /** What comes in, once it was picked among several. */
  produto?: string;
}

export interface Tirar {
  tipo: 'tirar';
  termo: string;
  /** Null takes the whole line. */
  quantidade: number | null;
  /** The quantity is what stays: "deixa só duas". */
  ficam?: true;
  /** Done instead where the cart has none. */
  senao?: VoiceCommand;
  codigo?: string;
}

export interface Pagamento {
  tipo: 'pagamento';
  forma?: FormaDita;
  /** The cash handed over. */
  recebido?: number;
}

/** A screen, a section of the settings or a card in it, as the pages list them at that moment. */
export interface ScreenEntry {
  onde: 'caixa' | 'vitrine';
  aba: string;
  /** By their places in the till's page; in the store's panel a card has a name. */
  secao?: number;
  cartao?: number | string;
  nome: string;
  resumo?: string;
}

export interface IrPara {
  tipo: 'irPara';
  nome: string;
  /** Where to go when no screen has that name. */
  alternativa?: Aba;
  /** Picked among several. */
  escolhida?: ScreenEntry;
}

/** "Tira a fanta e fecha no dinheiro": each is done once the one before is. */
export interface EmOrdem {
  tipo: 'emOrdem';
  comandos: VoiceCommand[];
  /** Parts of the sentence that nobody understood, or that no sale needs. */
  faltou?: string[];
}

/** Held until a plain yes. */
export interface Confirmar {
  tipo: 'confirmar';
  corrigiu: string[];
  comando: Carrinho;
}

/** What one heard phrase asks for. */
export type VoiceCommand = (
  | AbrirCaixa
  | { tipo: 'fecharCaixa' | 'totalDoCarrinho' | 'deixaPraLa' }
  | Trocar
  | Tirar
  | Pagamento
  | Orcamento
  | Relatorio
  | PerguntaDeProduto
  | { tipo: 'naoPelaVoz' | 'naoEntendi'; texto: string }
  | Aba
  | IrPara
  | Carrinho
  | Confirmar
  | Duvida
  | EmOrdem
) & {
  /** Words of the catalogue that took the place of heard ones. */
  corrigiu?: string[];
};

/** What the voice asked last, for the next utterance to answer. */
export type PendingQuestion = (
  | (Pick<Duvida, 'termo' | 'quantidade' | 'pesado' | 'escolhas' | 'oferecidas' | 'depois'> & {
      tipo: 'duvida';
    })
  | DuvidaDoCarrinho
  | DuvidaDoQueEntra
  | { tipo: 'duvidaIr'; opcoes: ScreenEntry[] }
  | { tipo: 'confirmar'; comando: Carrinho }
) & { quando: number };

/** Which product takes the place of a line. */
export interface DuvidaDoQueEntra {
  tipo: 'duvidaEntrar';
  termo: string;
  quantidade: number;
  escolhas: Escolha[];
  oferecidas: number;
  sai: Escolha;
  /** Of a line of more. */
  trocados?: number;
}

/** Which line of the cart leaves it. */
export interface DuvidaDoCarrinho {
  tipo: 'duvidaTirar';
  termo: string;
  quantidade: number | null;
  escolhas: Escolha[];
  oferecidas: number;
  /** What comes in its place, if anything does. */
  entra?: string;
  ficam?: true;
}
