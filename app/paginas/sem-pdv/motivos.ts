/*
 * Holds what the shopkeeper reads when the sign-on to the till fails, keyed by the reason's code
 * word. It is data alone: a screen looks the word up, and a word that is not in the map gives
 * `undefined`, which the reader has to handle. Two entries must not be mixed up: `retentar` is for
 * a till that still exists and warns against creating another, while `caixa-sumiu` tells the
 * shopkeeper to let the link go and create one anew.
 */
import { type Acao, soltar, tentar, verAConta } from './acoes.ts';

interface Motivo {
  /**
   * Some texts quote a button, such as “Ver a minha conta” or “Tentar de novo”, without bringing
   * it in `acoes`; the quoted words have to match the label on the screen.
   */
  texto: string;
  /** In the maker's phone app, where the till is part of the app. */
  noCelular?: string;
  titulo?: string;
  /**
   * Labels within one list must differ, because the page uses them as keys. Order matters as well:
   * the page draws the first action it gets as the main button.
   */
  acoes?: Acao[];
}

/**
 * Exported besides being in the map, so it can be used without a lookup; both are the same object,
 * and a change to its text shows in both places.
 */
export const RECUSADO: Motivo = {
  texto:
    'O caixa instalado nesta máquina recusou a entrada com esta conta. Quase sempre é o caixa daqui pertencer a OUTRA conta: veja em “Ver a minha conta” com qual e-mail você entrou.',
  noCelular:
    'O caixa deste aparelho recusou a entrada com esta conta. Quase sempre é o caixa daqui pertencer a OUTRA conta: veja em “Ver a minha conta” com qual e-mail você entrou.',
};

/** Why the account did not get into the till, by the word of the sign-on, and what helps. */
export const MOTIVOS: ReadonlyMap<string, Motivo> = new Map<string, Motivo>([
  ['recusado', RECUSADO],
  [
    'sessao-vencida',
    {
      titulo: 'Entre de novo na sua conta',
      texto:
        'A sua sessão do painel venceu enquanto ele estava aberto. Entre de novo na sua conta aqui no painel e o caixa abre sozinho — você não precisa de senha do NuvraPDV.',
      acoes: [verAConta('Entrar na minha conta'), tentar('Já entrei, tentar de novo')],
    },
  ],
  [
    'sem-ligacao',
    {
      texto:
        'O NuvraPDV está no ar, mas o painel não achou o arquivo de ligação que ele deixa nesta máquina. Feche e abra o NuvraPDV uma vez.',
      noCelular:
        'O caixa ainda não terminou de subir neste aparelho. Toque em “Tentar de novo”: ele sobe sozinho e entra com a sua conta — na primeira vez do dia isso leva alguns segundos.',
    },
  ],
  [
    'sem-resposta',
    {
      texto:
        'O caixa parou de responder no meio da entrada. Costuma ser ele fechando ou reiniciando — tente de novo em alguns segundos.',
    },
  ],
  [
    'retentar',
    {
      titulo: 'O seu caixa existe — não consegui trazê-lo agora',
      texto:
        'A sua conta do NuvraPDV existe e está ligada a este painel — o que falhou foi trazer a cópia dela para este aparelho agora, e isso costuma ser a internet. Tente de novo em instantes. NÃO crie outro caixa: o seu continua lá, com as suas vendas.',
      noCelular:
        'A sua conta do NuvraPDV existe e está ligada a este painel — o que falhou foi trazer a cópia dela para este celular agora, e isso costuma ser a internet. Toque em “Tentar de novo”. NÃO crie outro caixa: o seu continua lá, com as suas vendas.',
    },
  ],
  [
    'caixa-sumiu',
    {
      titulo: 'O caixa deste vínculo não está mais lá',
      texto:
        'O vínculo desta conta aponta para um caixa que não está mais lá — por isso tentar de novo não resolve. Não há vendas para perder: o que existe é a ligação apontando para o vazio. Solte a ligação e crie o seu caixa de novo, com o mesmo e-mail.',
      acoes: [
        soltar('Soltar a ligação e criar de novo', 'Tem certeza? Toque de novo para soltar'),
        verAConta('Ver a minha conta'),
      ],
    },
  ],
]);
