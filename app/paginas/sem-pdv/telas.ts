/*
 * Turns a query string into the full description of one screen: figure, title, sentences, buttons
 * and, where they apply, a progress bar, a shortcut and a detail line. telaDe uses `estado` to
 * pick a drawing function and hands it a reader for the other parameters, plus whether the device
 * is a phone. The drawing functions keep no state and return plain data. Several constants they
 * need are declared below the table, so telaDe must not be called until this module has finished
 * loading.
 */
import { SITE_DO_SUPORTE } from '../../base/fabricante.ts';
import { type Acao, amarrar, criar, entrarDireto, instalar, ligar, tentar, verAConta } from './acoes.ts';
import { MOTIVOS, RECUSADO } from './motivos.ts';

/** A piece of a sentence: plain, standing out, or one more way to try again. */
export type Trecho = string | { forte: string } | { tentar: string };

export interface Tela {
  figura: string;
  titulo: string;
  /**
   * Each inner array is one passage, its pieces read in order. The pieces bring their own spaces
   * and punctuation, so text around a `forte` piece must keep its outer blanks.
   */
  textos: Trecho[][];
  /** How far something has come: the bar's width in percent, and the words under it. */
  andamento?: { largura: number; texto: string };
  /** The first one is the way on. */
  acoes: Acao[];
  /** A road of its own, with what helps on it. */
  atalho?: { acao: Acao; dica: Trecho[] };
  /** For whoever explains the situation over the phone. */
  detalhe?: string;
}

const CONHECER = `https://${SITE_DO_SUPORTE}/nuvrapdv`;

/**
 * Built once and shared by the `sem-conta` and `sem-vinculo` screens, so a caller that changed
 * this object would change both.
 */
const outroEmail = ligar('Já tenho um caixa (outro e-mail)');
/**
 * Used by `sem-entrada` when the reason brings no buttons of its own.
 */
const comOuSemConta = [tentar('Tentar de novo'), verAConta('Ver a minha conta')];

/** What the query says is shown as text, whoever put it there. */
export function telaDe(consulta: URLSearchParams): Tela {
  // A missing parameter reads as an empty string, never null, which is why the drawings fall back
  // with `||` and plain truth tests.
  const ler = (nome: string) => consulta.get(nome) ?? '';
  const celular = ler('aparelho') === 'celular';
  const estado = ler('estado');
  return (TELAS.get(estado) ?? padrao)(ler, celular);
}

type Desenho = (ler: (nome: string) => string, celular: boolean) => Tela;

/** Percentages come as text and become a width. */
const porcento = (texto: string): number => Math.min(100, Math.max(0, Number(texto) || 0));

/**
 * The key comes from the query, so this is a Map: on a plain object, `estado=toString` would find
 * an inherited function instead of falling through to the default.
 */
const TELAS: ReadonlyMap<string, Desenho> = new Map(
  Object.entries<Desenho>({
    // No button here tries again; the `tentar` piece in the second passage is the only retry. The
    // phone's first sentence points to it, so that passage must stay on both devices. The phone
    // only loses the install button.
    ausente: (_, celular) => ({
      figura: '🧾',
      titulo: celular ? 'O seu caixa já está aqui dentro' : 'O seu caixa, aqui dentro',
      textos: [
        celular
          ? [
              'O NuvraPDV vem dentro deste aplicativo — não há nada para instalar. Toque em “tente de novo” e ele sobe.',
            ]
          : [
              'O ',
              { forte: 'NuvraPDV' },
              ' é o ponto de venda da mesma casa: vendas, estoque, comanda e nota fiscal. Instale uma vez e ele passa a abrir ',
              { forte: 'nesta aba' },
              ', junto com a Vitrine — uma janela só.',
            ],
        ['Já usa o NuvraPDV neste computador? Abra o programa dele e ', { tentar: 'tente de novo' }, '.'],
      ],
      acoes: [
        ...(celular ? [] : [instalar('Instalar o NuvraPDV agora')]),
        { texto: 'Conhecer antes', vai: CONHECER },
      ],
    }),

    // The name is optional: with it the sentence has three pieces, without it two, and the blanks
    // at the joins are set for both.
    ocupado: (ler) => ({
      figura: '🚧',
      titulo: 'Outro programa está no lugar do caixa',
      textos: [
        [
          ler('programa') ? 'O programa ' : 'Um programa deste computador',
          ...(ler('programa') ? [{ forte: ler('programa') }] : []),
          ' está usando a porta 5000, que é a do NuvraPDV. Feche esse programa e toque em “Tentar de novo”.',
        ],
        ['Se ele abrir de novo sozinho, mostre esta tela a quem cuida dos seus programas.'],
      ],
      acoes: [tentar('Tentar de novo')],
    }),

    // Bar and caption pass through the same limit, so they agree: `pct=40` gives 40 and `40%`,
    // `pct=900` gives 100 and `100%`.
    baixando: (ler) => ({
      figura: '⬇️',
      titulo: 'Baixando o NuvraPDV…',
      textos: [['Uma vez só. Na próxima, o caixa abre direto.']],
      andamento: { largura: porcento(ler('pct')), texto: `${porcento(ler('pct'))}%` },
      acoes: [],
    }),

    // `pct=2` draws a width of 4 and `pct=62` draws 62. The caption stays empty, so the raised
    // minimum is not stated as a figure.
    subindo: (ler) => ({
      figura: '🧾',
      titulo: 'Abrindo o seu caixa…',
      textos: [[PASSOS.get(ler('passo')) ?? SUBINDO]],
      // A bar that shows nothing looks broken.
      andamento: { largura: Math.max(4, porcento(ler('pct'))), texto: '' },
      acoes: [],
    }),

    // Here `erro` is the body of the screen, not a small detail. `||` matters: with `??` an empty
    // `erro` would leave a blank passage.
    falhou: (ler) => ({
      figura: '😕',
      titulo: 'O NuvraPDV não abriu',
      textos: [[ler('erro') || 'Não deu para saber o motivo. Tente de novo.']],
      acoes: [tentar('Tentar de novo')],
    }),

    'sem-conta': (ler) =>
      ler('motivo') === 'vinculo'
        ? {
            figura: '🗝️',
            titulo: 'Ligue o seu caixa a esta conta',
            textos: [
              [
                'Você já tem um NuvraPDV, mas ele ainda não está ligado a esta conta. Entre uma vez com a senha dele e as duas passam a ser a mesma conta — a sua senha do painel não muda.',
              ],
            ],
            acoes: [ligar('Ligar o meu NuvraPDV'), tentar('Já liguei, tentar de novo')],
          }
        : {
            figura: '🗝️',
            titulo: 'Falta criar o seu caixa',
            textos: [
              [
                'A sua conta do NuvraRazidi ainda não tem um NuvraPDV. Criar leva alguns segundos e você não precisa de outro e-mail nem de outra senha — é esta mesma conta.',
              ],
            ],
            acoes: [criar('Criar o meu caixa'), outroEmail, tentar('Já criei, tentar de novo')],
          },

    'sem-vinculo': (ler, celular) => {
      // Any reason other than `solto`, a missing one included, gets the wording for a till that
      // was never tied.
      const solto = ler('motivo') === 'solto';
      // On a phone this button is a plain retry with one fixed label; `amarrar` is offered on
      // computers only, and there the label follows `solto`.
      const ligarDeNovo = celular
        ? tentar('Amarrar o caixa agora')
        : amarrar(solto ? 'Ligar este caixa de novo' : 'Amarrar o caixa agora');
      // The first button is the way on, so the order turns with the case: after a deliberate
      // unlinking a new till comes first, otherwise tying this one does. A failed attempt returns
      // here with `erro`, which adds a second passage in strong type.
      return {
        figura: '🔗',
        titulo: solto
          ? 'Você desligou este caixa da sua conta'
          : 'O seu caixa está aqui — falta amarrá-lo à sua conta',
        textos: [
          [
            solto
              ? 'Ele continua guardado, com as vendas, e só volta a abrir com a sua conta se você mandar.'
              : 'O caixa deste computador é seu, mas não está amarrado à sua conta do NuvraRazidi. Nada se perdeu: toque abaixo e ele volta a abrir sozinho.',
          ],
          ...(ler('erro') ? [[{ forte: `Não deu agora: ${ler('erro')}.` }]] : []),
        ],
        acoes: solto ? [criar('Criar um caixa novo'), ligarDeNovo] : [ligarDeNovo, outroEmail],
      };
    },

    'de-outra-loja': (ler) => ({
      figura: '🔑',
      titulo: ler('loja')
        ? `O caixa deste computador é da loja “${ler('loja')}”`
        : 'O caixa deste computador é de outra conta',
      textos: [
        [
          'Você entrou com outra conta, então não mudei nada: as vendas e os clientes dele continuam guardados.',
        ],
        [
          { forte: 'Para vender nele,' },
          ' entre com a conta dessa loja. ',
          { forte: 'Para ter o seu próprio caixa,' },
          ' instale o NuvraRazidi em outro computador.',
        ],
      ],
      acoes: [verAConta('Trocar de conta'), ligar('Ele também é meu')],
      detalhe: ler('erro'),
    }),

    'dois-caixas': (ler) => ({
      figura: '🗂️',
      titulo: 'Este computador tem um caixa diferente do da sua conta',
      textos: [
        [
          'A sua conta já está ligada a um NuvraPDV — o do celular, por exemplo. Este computador tem ',
          { forte: 'outro' },
          ler('loja') ? ` caixa, o da loja “${ler('loja')}”, e ele ` : ' caixa, e ele ',
          { forte: 'tem vendas dentro' },
          ', então não troquei nada por conta própria.',
        ],
        [
          'Se o caixa com as vendas é o desta loja, ele é que deve valer: toque em ',
          { forte: 'Ver a minha conta' },
          ', depois em ',
          { forte: 'Desvincular o meu caixa' },
          ', e volte aqui para ligar este. Se ele é de outra loja, saia e entre com a conta dela.',
        ],
      ],
      acoes: [verAConta('Ver a minha conta'), tentar('Tentar de novo')],
      ...((ler('aqui') || ler('conta')) && {
        detalhe: `ID da loja neste computador: ${ler('aqui') || '?'} · ID da loja na sua conta: ${ler('conta') || '?'}`,
      }),
    }),

    'sem-entrada': (ler, celular) => {
      // An unknown or missing reason is treated as `RECUSADO`. An entry may leave out `titulo`,
      // `noCelular` or `acoes`; the defaults below then fill in.
      const { titulo, texto, noCelular, acoes } = MOTIVOS.get(ler('motivo')) ?? RECUSADO;
      // On a phone `atalho` is absent rather than undefined, because spreading `false` adds no
      // key. Without `erro`, `detalhe` is an empty string.
      return {
        figura: '🔌',
        titulo: titulo ?? 'Não consegui abrir o seu caixa com esta conta',
        textos: [[(celular && noCelular) || texto]],
        acoes: acoes ?? comOuSemConta,
        // The phone app does not know that order.
        ...(!celular && { atalho: DIRETO }),
        detalhe: ler('erro'),
      };
    },
  }),
);

/**
 * Serves a missing state, `padrao` and every name the table lacks. `erro` becomes the detail only
 * for the first two; for an unknown name the key is left out.
 */
const padrao: Desenho = (ler, celular) => ({
  figura: '🧾',
  titulo: celular ? 'O caixa não abriu neste aparelho' : 'O NuvraPDV não está aberto neste computador',
  textos: [
    [
      celular
        ? 'O NuvraPDV roda dentro deste próprio aplicativo. Ele pode ainda estar subindo — toque em “Já abri, tentar de novo”.'
        : 'Esta aba mostra o seu caixa — o mesmo NuvraPDV de sempre, sem mudar nada nele. Abra o programa do NuvraPDV e volte aqui, ou instale-o nesta janela de uma vez.',
    ],
  ],
  acoes: [...(celular ? [] : [instalar('Instalar nesta janela')]), tentar('Já abri, tentar de novo')],
  ...(['', 'padrao'].includes(ler('estado')) && { detalhe: ler('erro') }),
});

const DIRETO = {
  acao: entrarDireto('Entrar direto no caixa (e-mail e senha)'),
  dica: [
    'Não sabe a senha do caixa? Na tela seguinte toque em ',
    { forte: '“Esqueci minha senha”' },
    ' e use a sua ',
    { forte: 'chave mestre' },
    ' para criar uma.',
  ],
};

const SUBINDO = 'O NuvraPDV está subindo neste computador — pode levar um minutinho.';
/**
 * The keys are the values of `passo`; a missing or unlisted one shows `SUBINDO`.
 */
const PASSOS: ReadonlyMap<string, string> = new Map([
  ['conferindo', 'Conferindo se há versão nova do caixa…'],
  ['baixando', 'Baixando a versão nova do caixa. Uma vez só — na próxima ele abre direto.'],
  ['arrancando', 'Abrindo o NuvraPDV neste computador…'],
  ['esperando', 'O caixa está iniciando. Ele se prepara a cada abertura, e isso leva alguns segundos.'],
]);
