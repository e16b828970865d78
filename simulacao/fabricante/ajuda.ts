/** What the help knows, found by the words of the question. */
const ARTIGOS: [palavras: RegExp, resposta: string][] = [
  [
    /impress|cupom|papel/i,
    'O cupom sai sozinho quando você aceita o pedido. Se não saiu, confira se a impressora está ligada e com papel, abra o pedido e toque em “Imprimir de novo”.',
  ],
  [
    /toca|som|barulho|aviso|campainha/i,
    'Em Configurações, no cartão “Avisos neste computador”, você escolhe se este computador toca quando chega pedido.',
  ],
  [
    /privad|particular|link|endereço da loja/i,
    'Em Configurações, no cartão “Minha loja”, você deixa a loja particular: só entra quem tem o link com a chave.',
  ],
  [
    /senha|entrar|conta/i,
    'Esqueceu a senha? Na tela de entrada, toque em “Esqueci minha senha” e responda à pergunta que você escolheu no cadastro.',
  ],
  [
    /pedido/i,
    'Pedido novo aparece no alto da lista e toca até alguém olhar. Toque em “Aceitar” para confirmar e imprimir o cupom.',
  ],
];

/**
 * Articles are tried from the top and the first match answers, so their order matters: "o pedido
 * não toca" gets the article on sound, because the one for any "pedido" comes last and takes what
 * the others left.
 */
export function responderAjuda(pergunta: string): string {
  const artigo = ARTIGOS.find(([palavras]) => palavras.test(pergunta));
  // The optional step covers a question that matches no article, where find gives undefined; the
  // visitor is then sent to support rather than left without an answer.
  return artigo?.[1] ?? 'Ainda não sei responder a isso. Chame a gente no WhatsApp do suporte.';
}
