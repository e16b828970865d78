/** How a sale is paid, as the AI and the till's page spell it. */
export const FORMAS = ['PIX', 'Cartão', 'Débito', 'Dinheiro', 'Fiado'] as const;

/** What the AI may read of the shop. */
export const ASSUNTOS = ['fiado', 'devedores', 'comanda', 'comandas', 'acabando', 'caixa', 'vendas'] as const;

export const PERIODOS = ['hoje', 'ontem', 'semana', 'mes'] as const;

/** What changes of the store on the web. */
export const CAMPOS_DA_LOJA = ['nome', 'categoria', 'abrir', 'fechar'] as const;

/** What changes of a product on the web store. */
export const CAMPOS_DO_PRODUTO = ['preco', 'estoque', 'tirar', 'voltar', 'editar'] as const;

/** Done in the store's panel, and not at the till. */
export const TIPOS_DO_RAZIDI = [
  ...CAMPOS_DA_LOJA.map((campo) => `loja_${campo}` as const),
  ...CAMPOS_DO_PRODUTO.map((campo) => `vitrine_${campo}` as const),
  'mostrar_razidi',
] as const;

/** Everything that the AI may ask for. Nothing here cancels a sale, refunds, or deletes. */
export const TIPOS = [
  'colocar',
  'tirar',
  'trocar',
  'abrir_pagamento',
  'fechar_venda',
  'anotar',
  'consultar',
  'procurar',
  'abrir_caixa',
  'fechar_caixa',
  'ir_para',
  ...TIPOS_DO_RAZIDI,
  'pix_avulso',
  'desconto',
  'acrescimo',
  'cadastrar_produto',
  'editar_produto',
  'entrada_estoque',
  'fechar_janela',
  'clicar',
  'preencher',
  'apertar',
  'sangria',
  'suprimento',
  'abrir_gaveta',
  'cadastrar_cliente',
] as const;

/** These only read: their results go back to the AI, which then answers. */
export const LEITURAS = ['consultar', 'procurar'] as const;
