import { type Frase, parecem, simples } from '../../lingua/desfechos/medidas.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import { ehOutroRemedio } from '../../produtos/procura/remedios.ts';
import type { AddOffer } from '../../produtos/tipos.ts';
import { DESTINOS } from '../destinos.ts';
import { linhaDa } from '../maos/acoes.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import type { TillProduct } from '../tipos.ts';
import { unidadeDe } from '../unidades.ts';
import { daEspecieDela, linhaNoLugar, linhasJuntas, noLugarDela } from './apontadas.ts';
import { contasDasLinhas } from './contaDeCada.ts';
import type { NoBalcao } from './decidir.ts';
import { ditosDeCada } from './indice.ts';
import { TROCA } from './noLugar.ts';
import type { Ordem } from './ordem.ts';
import { trocaContada } from './outrasContas.ts';
import type { Pergunta } from './pergunta.ts';
import { precoEEstoqueDe, quantoTemDe } from './precos.ts';
import { orcamentoDe } from './quantoFica.ts';
import type { Rivais } from './rivais.ts';
import { servicosDitos } from './servicos.ts';
import { tantosDitos } from './tantoDito.ts';
import { umDeCada } from './umDeCada.ts';
import type { Duvida, LinhaDaVenda } from './venda.ts';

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
    ...Array.from(naVenda(frase, balcao, deCada), (acao) => fazer(acao)).flatMap((ordem) => [
      ordem,
      ...trocaContada(ordem, frase, balcao),
    ]),
    ...deVarias(frase, balcao),
    ...nadaFica(frase, balcao),
    ...emParte(frase, balcao, deCada),
    ...servicosDitos(frase, balcao).map((acao) => fazer(acao)),
    ...umDeCada(frase, balcao).map((acoes) => fazer(...acoes)),
    ...deCadaLinha(frase, balcao),
    ...doDinheiro(frase, balcao),
    ...telas(frase),
  ];
}

const fazer = (...acoes: VoiceAction[]): Ordem => ({ acoes, falas: [], pergunta: null });

/** What moves money waits for a yes. */
function perguntado(acao: VoiceAction): Ordem {
  const texto = linhaDa(acao).antes?.(acao, [acao]) ?? '';
  return { acoes: [], falas: [texto], pergunta: { tipo: 'certo', acoes: [acao] } };
}

const LINHAS = 3;
const TELAS = 2;
const NUMEROS = 2;
const OUTROS = 2;

const linhasNomeadas = ({ pesadas, normais }: Frase, linhas: readonly LinhaDaVenda[]): LinhaDaVenda[] =>
  linhas.filter(({ nome }) => {
    const doNome = simples(nome).match(/[a-z]{3,}/g) ?? [];
    // "As meias" are things, and "meia" is a count.
    return (
      doNome.some((uma) => pesadas.some((dita) => parecem(uma, dita))) || normais.includes(`${doNome[0]}s`)
    );
  });

/** Those that the sentence names; where it names none, the one that it points at, or the last. */
function linhasFaladas(frase: Frase, balcao: NoBalcao): LinhaDaVenda[] {
  const { linhas, entraram } = balcao;
  const nomeadas = linhasNomeadas(frase, linhas);
  if (nomeadas.length > 0) return nomeadas.slice(0, LINHAS);
  const ultima = linhas.findLast(({ id }) => entraram.includes(id)) ?? linhas.at(-1);
  return [...new Set([linhaNoLugar(frase, balcao), queCabe(frase, balcao, ultima), ultima])].filter(
    (linha) => linha !== undefined,
  );
}

/** "Usou só duas horas" and "cinco saíram repetidas", where the last line is no work by the hour, or holds fewer than that. */
function queCabe(
  { normais, numeros: [numero = 0] }: Frase,
  { linhas, prateleira }: NoBalcao,
  ultima: LinhaDaVenda | undefined,
): LinhaDaVenda | undefined {
  const medida = ({ id }: LinhaDaVenda) => {
    const produto = prateleira.porId.get(id);
    return produto !== undefined && unidadeDe(produto) !== null;
  };
  if (tantosDitos(normais).length > 0) return linhas.findLast(medida);
  const cabe = ({ quantidade }: LinhaDaVenda) => quantidade >= numero;
  return ultima && !cabe(ultima) ? linhas.findLast(cabe) : undefined;
}

function* naVenda(
  frase: Frase,
  balcao: NoBalcao,
  deCada: ReadonlyMap<string, number>,
): Generator<VoiceAction> {
  const { normais } = frase;
  const { linhas, prateleira } = balcao;
  const tantos = tantosDitos(normais);
  const metade = normais.includes('metade');
  const outraVez = normais.some((uma) => OUTRA_VEZ.test(uma));
  const procurar = abrirProcura(prateleira.aVenda);
  const nomeadasFora = osMaisDitos(deCada, balcao);
  for (const linha of linhasFaladas(frase, balcao)) {
    const produto = prateleira.porId.get(linha.id);
    if (!produto) continue;
    const numeros = unidadeDe(produto) ? [...tantos, ...frase.numeros] : frase.numeros;
    const por = (quantidade: number): VoiceAction => ({ tipo: 'colocar', produto, quantidade });
    const tirar = (quantidade: number | null): VoiceAction => ({ tipo: 'tirar', produto: linha, quantidade });
    yield tirar(null);
    yield por(1);
    if (linha.quantidade > 1) yield tirar(1);
    if (outraVez && linha.quantidade > 1) yield por(linha.quantidade);
    if (metade && linha.quantidade % 2 === 0) yield tirar(linha.quantidade / 2);
    for (const numero of [1, ...numeros.slice(0, NUMEROS)]) {
      const falta = Math.round((numero - linha.quantidade) * 1000) / 1000;
      if (falta > 0) yield por(falta);
      if (falta < 0) yield tirar(-falta);
      if (numero !== 1) yield por(numero);
      // "Sobraram dois, devolve".
      if (numero !== 1 && falta < 0) yield tirar(numero);
    }
    const daqui = deCada.get(linha.id) ?? 0;
    const especie = daEspecieDela(linha, procurar.daEspecie(linha.nome), prateleira.aVenda);
    const ditas = especie
      .filter(({ id }) => linhas.every((uma) => uma.id !== id) && (deCada.get(id) ?? 0) >= Math.max(1, daqui))
      .sort((a, b) => (deCada.get(b.id) ?? 0) - (deCada.get(a.id) ?? 0));
    const apontadas = noLugarDela(frase, linha, especie);
    // "Baixeiro em vez da manta" are two kinds.
    const deOutra = ditas.length === 0 && normais.some((uma) => TROCA.test(uma)) ? nomeadasFora : [];
    for (const { id, nome } of new Set([
      ...ditas.slice(0, OUTROS),
      ...apontadas.slice(0, OUTROS),
      ...deOutra.slice(0, OUTROS),
    ]))
      yield { tipo: 'trocar', sai: linha, entra: { id, nome } };
  }
}

const OUTRA_VEZ = /^(?:repet|dobr|mesm[oa]|igual|jogos?$|nov[oa]$|rodada|outr[oa]$)/;

/** "Tira os dois", "mais um kit desse rolo e pincel". */
function deVarias(frase: Frase, balcao: NoBalcao): Ordem[] {
  const { normais } = frase;
  const mais = normais.some((uma) => uma === 'mais' || OUTRA_VEZ.test(uma));
  const contadas = contasDasLinhas(frase, balcao).flatMap(({ linha, fica }): VoiceAction[] => {
    const produto = balcao.prateleira.porId.get(linha.id);
    const muda = Math.round((fica - linha.quantidade) * 1000) / 1000;
    if (muda < 0) return [{ tipo: 'tirar', produto: linha, quantidade: -muda }];
    return muda > 0 && produto ? [{ tipo: 'colocar', produto, quantidade: muda }] : [];
  });
  const juntas = linhasJuntas(frase, balcao, linhasNomeadas(frase, balcao.linhas)).flatMap((juntas) => [
    fazer(...juntas.map((produto) => ({ tipo: 'tirar' as const, produto, quantidade: null }))),
    ...(mais && juntas.length > 1 ? [porDeNovo(juntas, balcao.prateleira, () => 1)] : []),
  ]);
  return [...juntas, ...(contadas.length > 1 ? [fazer(...contadas)] : [])];
}

/** Goods that the sale does not hold, those first whose names say most of the sentence. */
const osMaisDitos = (deCada: ReadonlyMap<string, number>, { linhas, prateleira }: NoBalcao): TillProduct[] =>
  [...deCada]
    .filter(([id]) => linhas.every((uma) => uma.id !== id))
    .sort(([, a], [, b]) => b - a)
    .flatMap(([id]) => prateleira.porId.get(id) ?? []);

/** "Metade é preta", "só seis são dessa, o resto é coca": a part of the line makes room for what else is named. */
function emParte(
  { normais, numeros: [ficam = 0] }: Frase,
  balcao: NoBalcao,
  deCada: ReadonlyMap<string, number>,
): Ordem[] {
  const { linhas } = balcao;
  const [linha] = linhas.toSorted((a, b) => b.quantidade - a.quantidade);
  const resto = normais.includes('resto') && ficam > 0 ? (linha?.quantidade ?? 0) - ficam : 0;
  const quantidade = normais.includes('metade') ? (linha?.quantidade ?? 0) / 2 : resto;
  if (!linha || quantidade <= 0 || !Number.isInteger(quantidade)) return [];
  return osMaisDitos(deCada, balcao)
    .slice(0, OUTROS)
    .map((produto) =>
      fazer({ tipo: 'tirar', produto: linha, quantidade }, { tipo: 'colocar', produto, quantidade }),
    );
}

const DESISTE = /^(?:cancel|zer[aeo]|limp[ae]|apag|desist|esquec|anul|desfa)/;

/** "Zera que o ônibus dele chegou". */
const nadaFica = ({ normais }: Frase, { linhas }: NoBalcao): Ordem[] =>
  linhas.length > 1 && normais.some((uma) => DESISTE.test(uma))
    ? [fazer(...linhas.map((produto) => ({ tipo: 'tirar' as const, produto, quantidade: null })))]
    : [];

const porDeNovo = (
  linhas: readonly LinhaDaVenda[],
  { porId }: NoBalcao['prateleira'],
  quantas: (linha: LinhaDaVenda) => number,
): Ordem =>
  fazer(
    ...linhas.flatMap((linha): VoiceAction[] => {
      const produto = porId.get(linha.id);
      return produto ? [{ tipo: 'colocar', produto, quantidade: quantas(linha) }] : [];
    }),
  );

/** "Mais um de cada", "tira um de cada", "repete o pedido": all that stands in the sale. */
function deCadaLinha(
  { normais, numeros: [quantidade = 1] }: Frase,
  { linhas, prateleira }: NoBalcao,
): Ordem[] {
  const por = (quantas: (linha: LinhaDaVenda) => number) => porDeNovo(linhas, prateleira, quantas);
  return [
    ...(normais.includes('cada') && linhas.length > 1
      ? [
          por(() => quantidade),
          // "Três de cada no total".
          ...(linhas.every((linha) => linha.quantidade < quantidade)
            ? [por((linha) => quantidade - linha.quantidade)]
            : []),
          fazer(...linhas.map((produto) => ({ tipo: 'tirar' as const, produto, quantidade }))),
        ]
      : []),
    ...(normais.some((uma) => OUTRA_VEZ.test(uma)) ? [por((linha) => linha.quantidade)] : []),
    ...(normais.includes('metade') &&
    linhas.length > 1 &&
    linhas.every(({ quantidade }) => quantidade % 2 === 0)
      ? [
          fazer(
            ...linhas.map((produto) => ({
              tipo: 'tirar' as const,
              produto,
              quantidade: produto.quantidade / 2,
            })),
          ),
        ]
      : []),
  ];
}

const MOSTRA = /^(?:mostr|abr|ver$|vai$|volt|exib)/;

/** "Mostra as mesas que estão abertas" wants to see them, whatever could be told of them. */
const telas = ({ normais }: Frase): Ordem[] =>
  normais.some((uma) => MOSTRA.test(uma))
    ? DESTINOS.filter(({ chama }) => chama.some((nome) => ` ${normais.join(' ')} `.includes(` ${nome} `)))
        .slice(0, TELAS)
        .map(({ chama: [tela = ''] }) => fazer({ tipo: 'ir_para', tela }))
    : [];

const NOTAS = new Set([2, 5, 10, 20, 50, 100, 200]);

/** "Duas de cinquenta e uma de dez" are 110 reais; 0 where no notes are counted. */
function notasDitas(normais: readonly string[]): number {
  const texto = normais.join(' ');
  let soma = 0;
  for (const [, quantas = '', valor = ''] of texto.matchAll(/\b(\w+) (?:notas? )?de (?=(\w+))/g)) {
    const nota = lerQuantia([valor])?.valor ?? 0;
    const vezes = lerQuantia([quantas]);
    if (NOTAS.has(nota) && vezes?.medida === 'unidades') soma += nota * vezes.valor;
  }
  return soma;
}

function doDinheiro({ normais, numeros }: Frase, { linhas }: NoBalcao): Ordem[] {
  if (linhas.length === 0) return [];
  const notas = notasDitas(normais);
  const recebidos = [...new Set([...(notas ? [notas] : []), ...numeros.slice(0, NUMEROS)])].filter(
    (um) => um >= 2 && Number.isInteger(um),
  );
  return [
    fazer({ tipo: 'total', por: 1 }),
    ...recebidos.flatMap((valor) => [
      fazer({ tipo: 'cobrar', forma: 'Dinheiro', recebido: valor }),
      perguntado({ tipo: 'desconto', valor }),
      perguntado({ tipo: 'acrescimo', valor }),
    ]),
  ];
}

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
  const [tanto] = tantosDitos(frase.normais);
  const escolhas = pergunta.duvidas.map(({ termo, opcoes, aGranel, ...duvida }: Duvida) => {
    const quantidade = aGranel ? tanto : duvida.quantidade;
    // "Pomada" is all that its name begins with, whatever it is good for.
    const outroRemedio = ({ nome }: AddOffer) =>
      ehOutroRemedio(termo, nome) && !simples(nome).startsWith(`${simples(termo)} `);
    return quantidade === undefined || opcoes.some(outroRemedio)
      ? []
      : opcoes
          .toSorted((a, b) => (deCada.get(b.produto) ?? 0) - (deCada.get(a.produto) ?? 0))
          .flatMap(({ produto }): VoiceAction[] => {
            const escolhido = prateleira.porId.get(produto);
            return escolhido ? [{ tipo: 'colocar', produto: escolhido, quantidade }] : [];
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

const NO_FIADO = /^(?:fiado|pendur\w+|cadern\w+|conta|prazo)$/;

/** "Uma lavanda, anota", of nobody whom the reader knows: the name is asked for on the screen. */
export const noFiado = ({ acoes, falas, pergunta }: Ordem, { normais }: Frase): Ordem[] =>
  acoes.length > 0 &&
  acoes.every(({ tipo }) => tipo === 'colocar') &&
  !pergunta &&
  falas.length === 0 &&
  (normais.some((uma) => NO_FIADO.test(uma)) || /^(?:anot|marc)a$/.test(normais.at(-1) ?? ''))
    ? [fazer(...acoes, { tipo: 'cobrar', forma: 'Fiado', recebido: null })]
    : [];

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
