/**
 * Holds the table behind the replies that a shop may reword: which placeholders exist, which
 * replies there are, and what each reply allows, demands and gets added. It is plain data;
 * `respostas.ts` indexes it by key and by name, and validation, filling and preview all read their
 * rules from there. A reply refers to placeholders by name, and the placeholder's own entry
 * supplies the wording for a refusal, the example for the preview and the ban on repetition. A
 * change here therefore changes at once what a shop can save and what a stored text may still say.
 */
export type Marcador =
  'produtos' | 'como_pedir' | 'pratos' | 'exemplo' | 'termo' | 'link' | 'loja' | 'cliente';

/**
 * Texts saved by a shop are filed under these keys: rename one, and the texts stored under the old
 * name are skipped without a refusal. The compiler does not ask for an entry in `RESPOSTAS` for a
 * key added here; without one, validation answers that the reply does not exist and its built-in
 * text is empty.
 */
export type ChaveDaResposta =
  | 'produto_tem'
  | 'produto_acabou'
  | 'nao_achei'
  | 'cardapio'
  | 'nao_entendi'
  | 'audio'
  | 'audio_repetir'
  | 'audio_longo'
  | 'conta_indisponivel'
  | 'pedido_feito'
  | 'pedido_falhou';

/** What the robot adds after the shop's text, because only the robot knows it at that moment. */
interface Complemento {
  /**
   * May hold placeholders itself; the preview fills them with the example values. It does not pass
   * through the shop's rules, so an amount of money is allowed here.
   */
  texto: string;
  /**
   * A condition in words for people to read. The preview does not evaluate it and shows the
   * addition anyway, unless `seNaoUsar` leaves it out.
   */
  quando: string;
  /** Left out when the shop's text already uses this placeholder. */
  seNaoUsar?: Marcador;
  /** Follows after a blank instead of after an empty line. */
  mesmaLinha?: true;
}

/**
 * One rewordable reply: its built-in text together with the limits that a shop's own text is
 * checked against.
 */
export interface ReplyDefinition {
  chave: ChaveDaResposta;
  /**
   * Goes along with a refusal, so that the reply can be named to people by more than its key.
   */
  titulo: string;
  /** When the reply goes out, for the shopkeeper. */
  quando: string;
  /**
   * A shop's text equal to this one is stored as empty. The comparison comes after trimming and
   * normalising, so blanks at the ends, `\r\n` or capitals in a placeholder here would keep the
   * two from ever matching.
   */
  padrao: string;
  /**
   * Any other name between braces is refused, and the refusal lists these in this order.
   */
  marcadores: readonly Marcador[];
  /**
   * Must be a subset of `marcadores`. A name missing there would be demanded and refused at the
   * same time, and no text of the shop's own could pass.
   */
  obrigatorios: readonly Marcador[];
  /**
   * The preview appends these in the order given.
   */
  junta: readonly Complemento[];
  /**
   * A note on how the built-in text varies while the shop has none of its own; `nao_achei` is the
   * one reply that has it.
   */
  variaSemMexer?: string;
}

interface DefinicaoDoMarcador {
  /**
   * Placed in the middle of a refusal, "Falta o {pratos} — é … .", so it starts in lower case and
   * has no full stop.
   */
  rotulo: string;
  /**
   * Stands in for the real value in the preview.
   */
  exemplo: string;
  /** A list: written twice, it would go out twice. */
  bloco: boolean;
}

/**
 * Shared by `como_pedir` and `link`, so both show the same address in a preview.
 */
const LINK_DE_EXEMPLO = 'https://loja.vendral.example/loja/vendral';

/**
 * The `Record` type demands an entry for each `Marcador`. Names must keep to lower-case letters
 * and underscores, the pattern that `preencher` looks for: one with a digit or an accent would
 * pass validation and then reach the customer unfilled, braces included.
 */
export const MARCADORES: Readonly<Record<Marcador, DefinicaoDoMarcador>> = {
  produtos: {
    rotulo: 'a lista do que o cliente perguntou, com o nome e o preço do cadastro',
    exemplo: '• Amstel 269ml (palitinho) — R$ 4,50\n• Amstel Lata 350ml — R$ 5,99',
    bloco: true,
  },
  como_pedir: {
    rotulo: 'como pedir: o link da sua loja, ou o "responda sim" quando dá para anotar ali mesmo',
    exemplo: `Para pedir é só entrar na vitrine: ${LINK_DE_EXEMPLO}`,
    bloco: true,
  },
  pratos: {
    rotulo: 'os pratos de hoje, numerados, com o preço do cadastro',
    exemplo:
      '*1* — Marmita de frango — R$ 22,00\n*2* — Feijoada — R$ 28,00\n*3* — ~Parmegiana~ (acabou hoje)',
    bloco: true,
  },
  exemplo: {
    rotulo: 'números de pratos que ainda tem, para mostrar como se pede',
    exemplo: '1, 2',
    bloco: false,
  },
  termo: { rotulo: 'o que o cliente perguntou', exemplo: '*palitinho*', bloco: false },
  link: { rotulo: 'o link da sua loja', exemplo: LINK_DE_EXEMPLO, bloco: false },
  loja: { rotulo: 'o nome da loja', exemplo: 'Vendral Marvusto', bloco: false },
  cliente: {
    rotulo: 'o nome do cliente no WhatsApp (some quando ele não tem nome)',
    exemplo: 'Maria',
    bloco: false,
  },
};

/**
 * `as const` keeps the literal names; as plain strings they would not fit `readonly Marcador[]`.
 */
const DO_PRODUTO = ['produtos', 'como_pedir', 'loja', 'cliente'] as const;
/**
 * Neither is a list, so a text may use them more than once.
 */
const DE_QUEM_FALA = ['loja', 'cliente'] as const;

/**
 * Keys must be unique, because the lookup map keeps the last entry of a key. Each `padrao` has to
 * obey the rules set for shops: at most 600 characters, no amounts of money, its mandatory
 * placeholders present and no undeclared ones.
 */
export const RESPOSTAS: readonly ReplyDefinition[] = [
  {
    chave: 'produto_tem',
    titulo: 'Tem o produto (o preço)',
    quando: 'Quando o cliente pergunta por um produto que está no cadastro.',
    padrao: 'Tem sim! 🙂\n{produtos}\n\n{como_pedir}',
    marcadores: DO_PRODUTO,
    obrigatorios: ['produtos', 'como_pedir'],
    junta: [],
  },
  {
    chave: 'produto_acabou',
    titulo: 'Tem, mas acabou',
    quando: 'Quando tudo o que o cliente perguntou está no cadastro, mas acabou.',
    padrao: 'Temos, mas acabou por enquanto 😕\n{produtos}\n\n{como_pedir}',
    marcadores: DO_PRODUTO,
    obrigatorios: ['produtos', 'como_pedir'],
    junta: [],
  },
  {
    chave: 'nao_achei',
    titulo: 'Não achou o produto',
    quando: 'Quando o cliente pergunta por um produto que não está no cadastro.',
    padrao:
      'Esse eu não achei aqui na lista 😅 ({termo}) Já deixei a sua pergunta na tela da loja — alguém te confirma em instantes. 👍',
    marcadores: ['termo', 'link', 'loja', 'cliente'],
    obrigatorios: [],
    junta: [
      {
        texto: 'Se preferir falar com uma pessoa agora, responda *atendente*. 🙂',
        quando: 'Quando o menu tem a opção de falar com uma pessoa.',
      },
      {
        texto: 'Enquanto isso, dá uma olhada no que temos: {link}',
        quando: 'Quando a loja tem link e o seu texto não usa {link}.',
        seNaoUsar: 'link',
      },
    ],
    variaSemMexer:
      'Sem um texto seu, o robô varia o começo desta resposta entre quatro jeitos, sempre o mesmo para a mesma pergunta.',
  },
  {
    chave: 'cardapio',
    titulo: 'O cardápio de hoje',
    quando: 'Quando o cliente pede o cardápio, nos dias em que há cardápio.',
    padrao:
      '*Cardápio de hoje — {loja}*\n\n{pratos}\n\nMe manda os *números* do que você quer — pode ser tudo junto,\nassim: *{exemplo}*. Para dois iguais, escreva *2x* antes do número.',
    marcadores: ['pratos', 'exemplo', 'loja'],
    obrigatorios: ['pratos'],
    junta: [],
  },
  {
    chave: 'nao_entendi',
    titulo: 'Não entendeu o que a pessoa quer',
    quando: 'Quando o robô ouviu o áudio, mas não achou nele um produto nem uma opção.',
    padrao: 'Não consegui achar o que você quer 🤔 Pode me dizer o *nome do produto*?',
    marcadores: DE_QUEM_FALA,
    obrigatorios: [],
    junta: [
      {
        texto: 'Se preferir, responda *atendente* que uma pessoa te atende.',
        quando: 'Quando o menu tem a opção de falar com uma pessoa.',
        mesmaLinha: true,
      },
    ],
  },
  {
    chave: 'audio',
    titulo: 'Recebeu um áudio (sem ouvir)',
    quando: 'Quando chega um áudio e o robô não está ouvindo áudios.',
    padrao:
      'Recebi o seu áudio 🎤 — mas eu sou o atendimento automático e respondo só por escrito, não consigo ouvir.\n\nEle ficou aqui para a loja escutar. Se quiser resposta agora, me escreve que eu respondo na hora. 🙂',
    marcadores: DE_QUEM_FALA,
    obrigatorios: [],
    junta: [
      {
        texto: 'Para montar o seu pedido comigo, responda *pedido*.',
        quando: 'Quando o menu tem a opção de fazer um pedido.',
      },
    ],
  },
  {
    chave: 'audio_repetir',
    titulo: 'Não entendeu o áudio',
    quando: 'Quando o robô tentou ouvir o áudio e não entendeu nada.',
    padrao: 'Olha, não entendi o seu áudio, pode falar de novo, mais devagar? 🙏',
    marcadores: DE_QUEM_FALA,
    obrigatorios: [],
    junta: [],
  },
  {
    chave: 'audio_longo',
    titulo: 'Áudio comprido demais',
    quando: 'Quando o áudio é mais comprido do que o robô consegue ouvir.',
    padrao: 'Seu áudio ficou comprido demais para eu ouvir 😅 Pode mandar em partes menores, ou escrever?',
    marcadores: DE_QUEM_FALA,
    obrigatorios: [],
    junta: [],
  },
  {
    chave: 'conta_indisponivel',
    titulo: 'Não conseguiu ver a conta',
    quando: 'Quando o cliente pede a conta e o caixa não responde.',
    padrao: 'Não consegui ver a sua conta agora. Chame o garçom, por favor — ele resolve na hora. 🙏',
    marcadores: DE_QUEM_FALA,
    obrigatorios: [],
    junta: [],
  },
  {
    chave: 'pedido_feito',
    titulo: 'Pedido recebido',
    quando: 'Quando o pedido feito na conversa entra na loja.',
    padrao: 'Pronto! ✅ Seu pedido entrou.',
    marcadores: DE_QUEM_FALA,
    obrigatorios: [],
    junta: [
      {
        texto:
          'Pedido *0023*\nTotal: *R$ 41,50* (já com entrega R$ 5,00)\nEntrega em: Rua das Flores, 10\nPagamento: dinheiro\n\nA loja já foi avisada. Te aviso aqui quando ela aceitar 🙂',
        quando: 'Sempre, com os dados do pedido.',
      },
    ],
  },
  {
    chave: 'pedido_falhou',
    titulo: 'O pedido não fechou',
    quando: 'Quando o pedido da conversa não entra por um problema do sistema.',
    padrao:
      'Deu um problema para fechar o seu pedido agora 😕 Já já alguém da loja fala com você — não precisa mandar de novo.',
    marcadores: DE_QUEM_FALA,
    obrigatorios: [],
    junta: [],
  },
];
