/** What an AI may do with a customer's message. Of these the robot carries out the first six. */
export type AcaoDaIA =
  'perguntar' | 'adicionar' | 'remover' | 'quantidade' | 'ver_carrinho' | 'fechar' | 'saudacao' | 'outro';

/** A product by a name that the catalogue's search understands. */
export interface AiSuggestion {
  termo: string;
  quantidade: number;
}

/** What the AI believes that the customer wants. It chooses no product and touches no cart. */
export interface AiReading {
  acao: AcaoDaIA;
  itens: readonly AiSuggestion[];
}

/** What "essa" and "mais duas" refer to. */
export interface AiCartContext {
  carrinho: readonly { nome: string; quantidade: number }[];
  mostrados: readonly string[];
}
