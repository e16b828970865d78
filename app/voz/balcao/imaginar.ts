import { type Frase, simples } from '../../lingua/desfechos/medidas.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { ehOutroRemedio } from '../../produtos/procura/remedios.ts';
import type { AddOffer } from '../../produtos/tipos.ts';
import { DESTINOS } from '../destinos.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import type { TillProduct } from '../tipos.ts';
import type { NoBalcao } from './decidir.ts';
import { doDinheiro } from './doDinheiro.ts';
import { ditosDeCada } from './indice.ts';
import { nasLinhas } from './nasLinhas.ts';
import { fazer, type Ordem } from './ordem.ts';
import type { Pergunta } from './pergunta.ts';
import { precoEEstoqueDe, quantoTemDe } from './precos.ts';
import { orcamentoDe } from './quantoFica.ts';
import type { Rivais } from './rivais.ts';
import { servicosDitos } from './servicos.ts';
import { tantosDitos } from './tantoDito.ts';
import { umDeCada } from './umDeCada.ts';
import type { Duvida } from './venda.ts';

/**
 * What a sentence may want, whatever it was read as: what can be done to the lines of the sale that it names, with the
 * numbers that it says. "O filtro de ar ainda tá bom" takes it out, and no word of it says so. The judgement tells which
 * one is meant, if any.
 */
export function imaginar(frase: Frase, balcao: NoBalcao, pergunta: Pergunta | null): Ordem[] {
  const ditas = [...frase.pesadas, ...frase.numeros.map(String)];
  const deCada = ditosDeCada(ditas, balcao.prateleira.aVenda);
  return [
    ...(pergunta?.tipo === 'qual' ? respostas(pergunta, frase, balcao) : []),
    ...nasLinhas(frase, balcao, deCada),
    ...servicosDitos(frase, balcao).map((acao) => fazer(acao)),
    ...umDeCada(frase, balcao).map((acoes) => fazer(...acoes)),
    ...doDinheiro(frase, balcao),
    ...telas(frase),
  ];
}

const TELAS = 2;
const MOSTRA = /^(?:olh|list|onde$|mostr|abr|ver$|vai$|volt|exib)/;

/** "Mostra as mesas que estão abertas" wants to see them, whatever could be told of them. */
const telas = ({ normais }: Frase): Ordem[] =>
  normais.some((uma) => MOSTRA.test(uma))
    ? DESTINOS.filter(({ chama }) => chama.some((nome) => ` ${normais.join(' ')} `.includes(` ${nome} `)))
        .slice(0, TELAS)
        .map(({ chama: [tela = ''] }) => fazer({ tipo: 'ir_para', tela }))
    : [];

/** Each of the goods that were asked about may be the answer, and so may one of each. */
function respostas(
  { duvidas: [duvida, ...outras], depois }: Extract<Pergunta, { tipo: 'qual' }>,
  { normais, numeros }: Frase,
  { prateleira }: NoBalcao,
): Ordem[] {
  if (!duvida || outras.length > 0) return [];
  const { opcoes, quantidade, aGranel } = duvida;
  const produtos = opcoes.flatMap(({ produto }) => prateleira.porId.get(produto) ?? []);
  const dita = lerQuantia(normais);
  const quantidades = new Set([
    ...(aGranel ? [] : [quantidade]),
    ...(dita && dita.valor > 0 ? [dita.valor] : []),
    ...numeros.slice(0, 1),
  ]);
  const deCada = quantidade >= produtos.length ? Math.floor(quantidade / produtos.length) : 1;
  return [
    ...produtos.flatMap((produto) =>
      [...quantidades].map((quantas) => fazer({ tipo: 'colocar', produto, quantidade: quantas }, ...depois)),
    ),
    ...(produtos.length > 1 && normais.includes('cada')
      ? [
          fazer(
            ...produtos.map((produto) => ({ tipo: 'colocar' as const, produto, quantidade: deCada })),
            ...depois,
          ),
        ]
      : []),
  ];
}

const ESCOLHAS = 4;
const REAIS = /^(?:reais|real|conto|contos|pila)$/;

/**
 * "Você quis dizer 4 balanceamentos?", taken for a yes; and where several goods fit, each of those that the sentence says
 * most of. Nothing where more has to be asked.
 */
export function comEscolhas(
  { acoes, falas, pergunta }: Ordem,
  frase: Frase,
  { prateleira }: NoBalcao,
): Ordem[] {
  if (pergunta?.tipo !== 'qual') return [];
  const deCada = ditosDeCada([...frase.pesadas, ...frase.numeros.map(String)], prateleira.aVenda);
  // "Meio quilo da fina e três da grossa": without a measure nobody says whether three are kilos.
  const [tanto] = tantosDitos(frase.normais);
  const tantos = new Set(tanto ? [tanto, ...frase.numeros.slice(-1)] : []);
  const [reais] = frase.normais.some((uma) => REAIS.test(uma)) ? frase.numeros : [];
  const escolhas = pergunta.duvidas.map(({ termo, opcoes, aGranel, ...duvida }: Duvida) => {
    // "Ravióli de carne, vinte e cinco reais".
    const quantosDe = ({ preco }: TillProduct) =>
      reais && preco > 0 ? [Math.round((reais / preco) * 1000) / 1000] : [...tantos];
    // "Pomada" is all that its name begins with, whatever it is good for.
    const outroRemedio = ({ nome }: AddOffer) =>
      ehOutroRemedio(termo, nome) && !simples(nome).startsWith(`${simples(termo)} `);
    return opcoes.some(outroRemedio)
      ? []
      : opcoes
          .toSorted((a, b) => (deCada.get(b.produto) ?? 0) - (deCada.get(a.produto) ?? 0))
          .flatMap(({ produto }): VoiceAction[] => {
            const escolhido = prateleira.porId.get(produto);
            if (!escolhido) return [];
            const quantas = aGranel ? quantosDe(escolhido) : [duvida.quantidade];
            return quantas.map((quantidade) => ({ tipo: 'colocar', produto: escolhido, quantidade }));
          })
          .slice(0, ESCOLHAS);
  });
  if (escolhas.some((umas) => umas.length === 0)) return [];
  const melhores = escolhas.flatMap(([primeira]) => primeira ?? []);
  return escolhas.flatMap((umas, i) =>
    umas.slice(i === 0 ? 0 : 1).map((escolhida) => ({
      acoes: [...acoes, ...melhores.with(i, escolhida), ...pergunta.depois],
      falas: falas.slice(0, -1),
      pergunta: null,
    })),
  );
}

const NO_LUGAR = 2;
/** Of a long list each thing would be another sentence. */
const COISAS = 4;

/** "Uma dúzia de ovos", where the search found noodles made of them: others that are called so, and rather. */
export function comRivais({ acoes, falas, pergunta }: Ordem, { deCabeca, de }: Rivais): Ordem[] {
  const entram = acoes.filter((acao) => acao.tipo === 'colocar');
  if (pergunta || entram.length > COISAS) return [];
  const jaEntram = new Set(entram.map(({ produto }) => produto.id));
  const pesa = ({ id, nome, estoque }: TillProduct) =>
    Number(deCabeca.has(id)) * 1000 - nome.split(' ').length * 10 + Math.min(9, estoque / 10);
  return entram.flatMap((acao) =>
    de(acao.produto.id)
      .filter((um) => !jaEntram.has(um.id) && deCabeca.has(um.id))
      .sort((a, b) => pesa(b) - pesa(a))
      .slice(0, NO_LUGAR)
      .map((produto) => ({
        ...{ falas, pergunta },
        acoes: acoes.with(acoes.indexOf(acao), { ...acao, produto }),
      })),
  );
}

const QUANTOS_TEM = /^(?:quant[oa]s|estoque|quantidade)$/;

/** What one thing costs and how much of it there is, where both were asked. */
export function comEstoque({ perguntados }: Ordem, { normais }: Frase, { prateleira }: NoBalcao): Ordem[] {
  const [unico, outro] = perguntados ?? [];
  const produto = unico && !outro ? prateleira.porId.get(unico.produto) : undefined;
  const perguntou = normais.some((uma) => QUANTOS_TEM.test(uma)) && normais.some((uma) => CUSTA.test(uma));
  return produto && perguntou ? [{ acoes: [], falas: [precoEEstoqueDe(produto)], pergunta: null }] : [];
}

const CUSTA = /^(?:quanto|custa|preco|valor)$/;

/** An order may have been a question about what it names, badly read: what it costs together, how much there is. */
export function comoPergunta({ acoes, pergunta }: Ordem): Ordem[] {
  const entram = acoes.flatMap((acao) => (acao.tipo === 'colocar' ? [acao] : []));
  const [primeira, outra] = entram;
  if (!primeira || pergunta || entram.length < acoes.length) return [];
  return [
    fazer(orcamentoDe(entram.map(({ produto, quantidade }) => ({ ...produto, quantidade })))),
    ...(outra ? [] : [{ acoes: [], falas: [quantoTemDe(primeira.produto)], pergunta: null }]),
  ];
}
