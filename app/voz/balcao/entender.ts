import type { Medidas } from '../../lingua/desfechos/medidas.ts';
import { simplificar } from '../../lingua/frases.ts';
import { numeroEm } from '../../lingua/numeros.ts';
import type { ShopQuestion } from '../loja/perguntas.ts';
import { perguntarPorTudo } from '../maos/confirmar.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import { ehSoPergunta, type NoBalcao } from './decidir.ts';
import { perguntarDeNovo } from './deNovo.ts';
import { type Desfecho, desfechosDe } from './desfechos.ts';
import { type Julgado, julgar } from './juizo.ts';
import { NAO_ENTENDI, type Ordem } from './ordem.ts';
import type { Pergunta } from './pergunta.ts';

/** What was only told or shown needs no taking back. */
const PESO_DO_QUE_SO_MOSTRA = 1;
/** Whoever has just told which one is not asked once more. */
const PESO_DA_RESPOSTA = 1;
/** What a yes brings about is worth less than what is done at once. */
const VALE_A_PERGUNTA = 0.25;

const NAO_ENTENDIDA: Ordem = { acoes: [], falas: [NAO_ENTENDI], pergunta: null };

const soMostra = (ordem: Ordem): boolean =>
  ehSoPergunta(ordem) || (!ordem.pergunta && ordem.acoes.every(({ tipo }) => tipo === 'ir_para'));

const MAIS = /^(?:mais|outr[oa]s?|tambem|repete|nov[oa]|dobra|completa)$/;
/** "Não cobra ainda", "passou o cartão?" */
const AINDA_NAO = /\bn(?:ão|em)\b|\b(?:ainda|depois)\b|\?/i;
/** Of all readings of a sentence. */
const POUCAS = 0.2;
const MUITAS = 0.6;

const faz =
  (...quais: VoiceAction['tipo'][]) =>
  ({ ordem: { acoes } }: Desfecho): boolean =>
    acoes.some(({ tipo }) => quais.includes(tipo));

/**
 * How much more it costs to take back what nobody said than to say it again: the first that holds.
 * Found with thousands of sentences that nothing had been learnt from.
 */
const PESOS: readonly (readonly [
  peso: number,
  vale: (desfecho: Desfecho, balcao: NoBalcao, dita: string) => boolean,
])[] = [
  // The payment is opened on the screen, and taken there.
  [
    0.6,
    ({ ordem: { acoes } }, _, dita) =>
      acoes.length > 0 && acoes.every(({ tipo }) => tipo === 'cobrar') && !AINDA_NAO.test(dita),
  ],
  // "Três leggings", with two in the sale: three more, or one?
  [
    3,
    ({ ordem: { acoes }, leitura }, { linhas }) =>
      !leitura.palavras.some(({ normal }, i) => MAIS.test(normal) || (i === 0 && normal === 'e')) &&
      acoes.some((acao) => acao.tipo === 'colocar' && linhas.some(({ id }) => id === acao.produto.id)),
  ],
  // "A coleira já tá no pescoço dele", "dois espetinhos pra mesa 2": the reader itself hears something else.
  [40, ({ parte }) => parte < POUCAS],
  // "Essa madrugada entrou um cara e levou quatro cervejas".
  [80, ({ leitura }) => leitura.palavras.some(({ chances }) => (chances.get('conversa') ?? 0) > 0.5)],
  // "Você quis dizer mandioca frita?": what only may be it has to be surer.
  [5, ({ origem, qual }) => origem === 'aceita' && !qual],
  [7, ({ parte }) => parte < MUITAS],
  // "Uma capa": of one thing alone nothing else in the sentence tells what it is.
  [5, ({ ordem: { acoes } }) => acoes.filter(({ tipo }) => tipo === 'colocar').length === 1],
  [15, faz('tirar')],
  [5, faz('trocar')],
  [0.6, () => true],
];

/** And what makes that more likely, each by itself: how many times more it costs. */
const SUSPEITAS: readonly (readonly [vezes: number, tem: (medidas: Medidas) => boolean])[] = [
  // "Três açaís de quinhentos", for which water of 500 ml would enter: what a thing is called first was not said.
  [3, ({ semCabeca = 0 }) => semCabeca > 0],
  // And it is that of something else.
  [4, ({ semCabeca = 0, cabecaDeOutro = 0 }) => semCabeca > 1 || cabecaDeOutro > 0],
  // "Duas velas de número", of which one would enter.
  [12, ({ contasDeOutra = 0 }) => contasDeOutra > 0],
  // A word that stands in the shop's goods, and in nothing that would be done.
  [12, ({ daLojaSemExplicacao = 0 }) => daLojaSemExplicacao > 0],
  // Of several things any may be another one.
  [3, ({ colocar = 0 }) => colocar > 1],
];

function pesoDoErrado(
  desfecho: Desfecho,
  medidas: Medidas,
  { balcao, pergunta, dita }: { balcao: NoBalcao; pergunta: Pergunta | null; dita: string },
): number {
  if (soMostra(desfecho.ordem)) return PESO_DO_QUE_SO_MOSTRA;
  if (pergunta && desfecho.leitura.atos.some(({ ato }) => ato === 'escolhe')) return PESO_DA_RESPOSTA;
  const peso = PESOS.find(([, vale]) => vale(desfecho, balcao, dita))?.[0] ?? 0;
  return SUSPEITAS.reduce((ate, [vezes, tem]) => (tem(medidas) ? ate * vezes : ate), peso);
}

/** "Mais três", with one in the sale, are three more, and never three in all. */
function contaAoTodo({ ordem: { acoes }, leitura }: Desfecho, { linhas }: NoBalcao): boolean {
  const normais = leitura.palavras.map(({ normal }) => normal);
  const aMais = normais.flatMap((uma, i) => (uma === 'mais' ? (numeroEm(normais, i + 1)?.valor ?? []) : []));
  return acoes.some((acao) => {
    if (acao.tipo !== 'colocar' || aMais.includes(acao.quantidade)) return false;
    const tinha = linhas.find(({ id }) => id === acao.produto.id)?.quantidade ?? 0;
    return tinha > 0 && aMais.includes(tinha + acao.quantidade);
  });
}

const PRA_CADA = /\b(?:pra|para) cada(?: uma?)?$/;

/** "Uma coca pra cada", with two dishes in the sale, is no single one. */
const contaSoUm = ({ ordem: { acoes } }: Desfecho, { linhas }: NoBalcao, simples: string): boolean =>
  PRA_CADA.test(simples) &&
  linhas.reduce((soma, { quantidade }) => soma + quantidade, 0) > 1 &&
  acoes.some((acao) => acao.tipo === 'colocar' && acao.quantidade === 1);

const MEDIDA = /\b(?:quilos?|kilos?|kg|gramas?|metros?|litros?|horas?|mei[ao])\b/;

/**
 * "Cinquenta reais de picanha", "um e cinquenta o limão": what money comes to on the scales nobody has said, and it may have
 * been a price that was told.
 */
const pesaDinheiro = ({ ordem: { acoes } }: Desfecho, simples: string): boolean =>
  acoes.some(
    (acao) =>
      acao.tipo === 'colocar' &&
      !Number.isInteger(acao.quantidade) &&
      (/\breais\b/.test(simples) || (acao.quantidade > 1 && !MEDIDA.test(simples))),
  );

const perguntaPor = ({ ordem: { acoes } }: Desfecho, qual: ShopQuestion['tipo']): boolean =>
  acoes.some((acao) => acao.tipo === 'perguntar' && acao.pergunta.tipo === qual);

/** "Quanto o José deve?": who asks about one customer does not want to hear of them all. */
const semOsOutros = (desfechos: readonly Desfecho[]): readonly Desfecho[] =>
  desfechos.some((um) => um.parte > MUITAS && perguntaPor(um, 'fiado'))
    ? desfechos.filter((um) => !perguntaPor(um, 'devedores'))
    : desfechos;

/** No shop of the examples has an open table: whether somebody asks about one only the reader can tell. */
const certezaDe = (desfecho: Desfecho, { certo }: Julgado): number =>
  perguntaPor(desfecho, 'comanda') ? desfecho.parte : certo;

/** What becomes of a sentence: of all that it may mean, what is worth doing, or asking about. */
export function entender(dita: string, balcao: NoBalcao, pergunta: Pergunta | null): Ordem {
  // The ear writes down a noise as ".": what stands in the sale does not tell what was meant.
  const simples = simplificar(dita);
  if (simples === '') return NAO_ENTENDIDA;
  const desfechos = semOsOutros(desfechosDe(dita, balcao, pergunta));
  // "Qual pão?", "o primeiro"; "qual tela?", "a da Vitrine": what was asked for was plain before.
  const resposta =
    (pergunta?.tipo === 'linha' || pergunta?.tipo === 'tela') &&
    desfechos.find(
      ({ ordem, leitura, parte }) =>
        parte > MUITAS && ordem.acoes.length > 0 && leitura.atos.every(({ ato }) => ato === 'escolhe'),
    );
  if (resposta) return resposta.ordem;
  const [melhor] = julgar(dita, desfechos, balcao, pergunta)
    .flatMap((juizo, i) => {
      const desfecho = desfechos[i];
      if (!desfecho || contaAoTodo(desfecho, balcao) || contaSoUm(desfecho, balcao, simples)) return [];
      const { ordem, qual } = desfecho;
      const certo = certezaDe(desfecho, juizo);
      const perguntada = qual ?? perguntando(ordem);
      const peso = pesoDoErrado(desfecho, juizo.medidas, { balcao, pergunta, dita });
      return [
        ...(pesaDinheiro(desfecho, simples) ? [] : [{ ordem, valor: certo - peso * juizo.errado }]),
        ...(perguntada ? [{ ordem: perguntada, valor: VALE_A_PERGUNTA * certo }] : []),
      ];
    })
    .sort((a, b) => b.valor - a.valor);
  return perguntarDeNovo(melhor?.ordem ?? NAO_ENTENDIDA, pergunta, dita);
}

/** The same, done only after a yes; null for what nobody asks about. */
function perguntando({ acoes, pergunta }: Ordem): Ordem | null {
  const fala = pergunta ? null : perguntarPorTudo(acoes);
  return fala ? { acoes: [], falas: [fala], pergunta: { tipo: 'certo', acoes } } : null;
}
