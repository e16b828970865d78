/*
 * Turns each outcome that a sentence may come to into named numbers and short text traces, which
 * `julgar` joins with the word meetings by position. `medir` opens one measurer for each distinct
 * reading, so what belongs to the sentence alone is worked out once and shared by the outcomes
 * measured against it. The measurer then sets changes, amounts, names and replies against the
 * words in both directions: what was said and is not done, and what is done and was not said. Only
 * when all outcomes are measured does `comparar` get them, together.
 */
import {
  comparar,
  conta,
  dizendo,
  ehNumero,
  type Frase,
  LIGAM,
  lerFrase,
  type Medidas,
  type Medido,
  maior,
  menor,
  mesmo,
  palavrasDoNome,
  parecem,
  pedacosDe,
  simples,
} from '../../../lingua/desfechos/medidas.ts';
import type { LeituraDoBalcao } from '../../../lingua/lerBalcao.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { numeroEm } from '../../../lingua/numeros.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import { ditosNaFrase } from '../coisas/indice.ts';
import { acharRivais, caladas, doTamanhoDito, entreRivais } from '../coisas/rivais.ts';
import type { NoBalcao } from '../decidir.ts';
import type { Desfecho } from '../desfechos.ts';
import { FORMA } from '../dinheiro/pagando.ts';
import { doQueAponta } from '../naVenda/apontadas.ts';
import { mudancas } from '../naVenda/mudancas.ts';
import type { Ordem } from '../ordem.ts';
import type { Pergunta } from '../pergunta.ts';
import { orcamentoDe, vendaComPrecos } from '../perguntas/orcamento.ts';
import { daUltima } from './daUltima.ts';
import { esquecidas } from './esquecidas.ts';
import { papeisDeMudancas } from './papeis.ts';
import { entramRetomadas, type Retomadas, retomadasEm } from './retomadas.ts';
import { abrirSomas } from './somas.ts';
import { abrirUmaPorUma } from './umaPorUma.ts';

/** All other names and numbers of an action. */
function oQueMaisDiz(acao: VoiceAction, balcao: NoBalcao): { nomes: string[]; numeros: number[] } {
  // Changes to the sale are left to `mudancas`. What is gathered here joins them in `contas`,
  // where a name can explain a word and a number can explain an amount.
  switch (acao.tipo) {
    case 'orcamento':
      return {
        nomes: acao.itens.map(({ nome }) => nome),
        numeros: acao.itens.map(({ quantidade }) => quantidade),
      };
    // Changes lose their sign, because nobody says a minus: two fewer are spoken of as "dois".
    case 'ficaria':
      return {
        nomes: acao.jeitos.flat().map(({ nome }) => nome),
        numeros: acao.jeitos.flat().flatMap(({ quantidade, muda }) => [quantidade, Math.abs(muda)]),
      };
    case 'relatorio':
      return { nomes: [acao.de ?? ''], numeros: [] };
    // The values of all the fields are joined, so the kind of question counts among the words too.
    case 'perguntar':
      return { nomes: [Object.values(acao.pergunta).join(' ')], numeros: [] };
    case 'cobrar':
    case 'troco':
      return { nomes: [], numeros: [acao.recebido ?? 0] };
    case 'total':
      // "Deu noventa e seis, né?"
      return { nomes: [], numeros: [acao.por, orcamentoDe(vendaComPrecos(balcao) ?? []).total] };
    // The count itself comes from `mudancas`; this adds what the line costs. Three at 5 give 15,
    // so a "quinze" in the sentence is accounted for.
    case 'colocar':
      return { nomes: [], numeros: [acao.produto.preco * acao.quantidade] };
    default:
      return { nomes: [], numeros: 'valor' in acao ? [acao.valor ?? 0] : [] };
  }
}

/**
 * "De" is not in the list, so a name that follows it still counts as named.
 */
const DE_OUTRA = /^(?:pra|pro|pras|pros|para|da|do|das|dos|na|no|nas|nos)$/;

/** "Espreguiçadeira pra moça da canga azul": all that names the canga only tells of which one, or where. */
function soDizDeQue(nome: string, normais: readonly string[]): boolean {
  const doNome = palavrasDoNome(nome);
  const lugares = [...normais.keys()].filter((i) => doNome.some((uma) => parecem(uma, normais[i] ?? '')));
  // A single place without such a word before it is enough to say that the thing itself was meant,
  // and the first word of a sentence has none before it. The length is checked because `every` is
  // true of an empty list, and a name that nobody said tells nothing.
  return lugares.length > 0 && lugares.every((i) => DE_OUTRA.test(normais[i - 1] ?? ''));
}

/**
 * Words need three letters, while a number keeps one letter that touches it: "pneu 26x1.95" is cut
 * into `pneu`, `26` and `x1.95`, and a "kg" is dropped.
 */
const pecasDe = (nome: string): string[] => simples(nome).match(/[a-z]{3,}|[a-z]?\d+(?:[.,]\d+)?/g) ?? [];

/** What may stand between a count and what it counts. */
const LIGA_A_CONTA =
  /^(?:de|do|da|um|uma|quilos?|gramas?|metros?|litros?|pacotes?|caixas?|sacos?|latas?|garrafas?|horas?)$/;

/** Which goods the words name best, and how far from them each count was said. */
function pelosNomes(
  { acoes }: Ordem,
  { normais }: Frase,
  deCada: ReadonlyMap<string, number>,
  retomadas: Retomadas,
  balcao: NoBalcao,
): Medidas {
  const mudam = mudancas(acoes, balcao);
  const daqui = new Set(mudam.map(({ id }) => id));
  const entram = mudam.filter(({ muda }) => muda > 0);
  // The worst named of the goods that enter speaks for them all, and 9 is the ceiling. One that
  // the sentence does not name brings it to 0.
  const ditos = Math.min(9, ...entram.map(({ id }) => deCada.get(id) ?? 0));
  // Goods that the words name and this outcome does not touch: the competitors of those that
  // enter.
  const outros = [...deCada].filter(([id]) => !daqui.has(id)).map(([, quantos]) => quantos);
  // Each word is tried as a start, also those that a longer number has already taken, so one
  // stretch may give more than one number. `ate` is the place after the last word.
  const numeros = normais.flatMap((_, i) => {
    const lido = numeroEm(normais, i);
    return lido ? [{ valor: lido.valor, de: i, ate: i + lido.palavras }] : [];
  });
  // Steps between the name and the nearest number that fits its change or what remains. In "três
  // pacotes de café" the number ends at 1 and the name stands at 3, which makes 3 - 1 + 1 = 3;
  // neighbours are 1 apart. 0 means that the name or a fitting number was not found, not that they
  // touch.
  const longe = ({ nome, muda, fica }: (typeof mudam)[number]) => {
    const doNome = palavrasDoNome(nome);
    const lugares = normais.flatMap((dita, i) => (doNome.some((uma) => parecem(uma, dita)) ? i : []));
    const dele = numeros.filter(({ valor }) => valor === Math.abs(muda) || valor === fica);
    const distancias = dele.flatMap(({ de, ate }) =>
      lugares.map((lugar) => (lugar < de ? de - lugar : lugar - ate + 1)),
    );
    return distancias.length > 0 ? Math.min(...distancias) : 0;
  };
  /** "Três cimento quatro argamassa": whether the number beside its name counts it. */
  const contaAoLado = ({ nome, muda, fica }: (typeof mudam)[number]): 'sua' | 'outra' | 'nenhuma' => {
    const doNome = palavrasDoNome(nome);
    const lugares = normais.flatMap((dita, i) => (doNome.some((uma) => parecem(uma, dita)) ? i : []));
    const [primeiro = 0] = lugares;
    let antes = primeiro;
    // Walks back over units and small words to where a count would end. From "café" in "três
    // pacotes de café" it goes from 3 to 1, just where "três" ends.
    while (LIGA_A_CONTA.test(normais[antes - 1] ?? '')) antes--;
    // A number counts as beside the name when it ends where the walk stopped, or starts right
    // after the last word of the name, as in "café três".
    const ao = numeros.filter(({ de, ate }) => ate === antes || de === (lugares.at(-1) ?? 0) + 1);
    if (lugares.length === 0 || ao.length === 0) return 'nenhuma';
    // One fitting number settles it, even if the number on the other side belongs to something
    // else.
    if (ao.some(({ valor }) => valor === Math.abs(muda) || valor === fica)) return 'sua';
    // Numbers that `retomadas` already accounts for are not held against this product; one that it
    // does not know is enough to make the count another's.
    return ao.every(({ valor }) => retomadas.numeros.includes(valor)) ? 'nenhuma' : 'outra';
  };
  const aoLado = mudam.map(contaAoLado);
  /** "Duas câmaras do mesmo aro", "a capa dele": what its name shares with the sale, and nobody said. */
  const comAVenda = ({ id, nome }: (typeof mudam)[number]) => {
    // Pieces that somebody said are left out, since they need no help from the sale. If a tyre
    // enters and nobody said its 26, an inner tube with a 26 on another line gives 1.
    const suas = pecasDe(nome).filter((uma) => !normais.some((dita) => parecem(uma, dita)));
    const outras = balcao.linhas.filter((linha) => linha.id !== id);
    return maior(outras.map((linha) => conta(suas, (uma) => pecasDe(linha.nome).includes(uma))));
  };
  /** "Um pneu 26 com a câmara": things that were bought together have one size. */
  const medidasDe = (nome: string) => pecasDe(nome).filter((uma) => /\d/.test(uma));
  // Both sides count: a tyre and an inner tube that enter with the same 26 make `combinam` 2. The
  // product itself is skipped, or it would fit its own size.
  const combina = ({ id, nome }: (typeof mudam)[number]) =>
    entram.some((um) => um.id !== id && medidasDe(um.nome).some((uma) => medidasDe(nome).includes(uma)));
  // With nothing entering, `ditos` would still be its ceiling of 9, so the measures built on it
  // are set to 0. `outroMaisDito` may be negative: goods named by 3 words against a best rival of
  // 2 give -1.
  return {
    combinam: conta(entram, combina),
    comAVenda: maior(entram.map(comAVenda)),
    contasSuas: conta(aoLado, (um) => um === 'sua'),
    contasDeOutra: conta(aoLado, (um) => um === 'outra'),
    ditosDoNome: entram.length > 0 ? ditos : 0,
    outroMaisDito: entram.length > 0 ? maior(outros) - ditos : 0,
    tambemDitos: entram.length > 0 ? conta(outros, (um) => um >= ditos) : 0,
    contaLonge: maior(mudam.map(longe)),
  };
}

const ENTREGOU = /^(?:deu|pagou|pagando|paga|nota|notas|troco)$/;

/** Whether it is charged as the words tell, and only then. */
function doPagamento(acoes: readonly VoiceAction[], normais: readonly string[]): Medidas {
  // Only the first charge is looked at.
  const cobra = acoes.find((acao) => acao.tipo === 'cobrar');
  const [formas, entregou] = [
    conta(normais, (uma) => FORMA.test(uma)),
    conta(normais, (uma) => ENTREGOU.test(uma)),
  ];
  // A charge with no amount received, or with 0, leaves `entregouSemCobrar` standing: "deu
  // cinquenta" was then heard and not used. The last two measures look the other way, at a charge
  // that no word asks for.
  return {
    formaSemCobrar: cobra ? 0 : formas,
    entregouSemCobrar: cobra?.recebido ? 0 : entregou,
    cobraSemForma: Number(cobra !== undefined && formas === 0),
    recebeSemDizer: Number(Boolean(cobra?.recebido) && entregou + formas === 0),
  };
}

/** How much of what was said the outcome accounts for, and how much of the outcome was said. */
function contas(
  { acoes, falas }: Ordem,
  { normais, numeros, pesadas, daLoja }: Frase,
  retomadas: Retomadas,
  balcao: NoBalcao,
): Medidas {
  const mudam = mudancas(acoes, balcao);
  const outros = acoes.map((acao) => oQueMaisDiz(acao, balcao));
  const nomes = [...mudam.map(({ nome }) => nome), ...outros.flatMap(({ nomes }) => nomes)].map(simples);
  // "Não achei bife fino" explains nothing.
  const ditas = falas.map((fala) => fala.replace(/^Não (?:achei|tem) .*?(?:certinho\.|\.|$)/, ''));
  // Replies are cut into words and numbers together with the names, so something that is only
  // answered counts as explained too.
  const palavras = [...nomes, ...ditas.map(simples)].flatMap(
    (um) => um.match(/[a-z]+|\d+(?:[.,]\d+)?/g) ?? [],
  );
  const entram = mudam.filter(({ muda }) => muda > 0).map(({ muda }) => muda);
  // "Espetinho seis, três de carne, dois de frango e um de queijo".
  const somados = entram.length > 1 ? [entram.reduce((soma, um) => soma + um, 0)] : [];
  // All that a spoken number may refer to. A line that goes from 2 to 5 offers the change 3, the 5
  // that remain and the 2 that were there. A comma becomes a point first, so that "2,5" is read as
  // 2.5.
  const noDesfecho = [
    ...somados,
    ...mudam.flatMap(({ muda, fica, tinha }) => [Math.abs(muda), fica, tinha]),
    ...outros.flatMap(({ numeros }) => numeros),
    ...palavras.map((uma) => Number(uma.replace(',', '.'))),
  ];
  const dito = dizendo(numeros);
  const explicada = (palavra: string) => palavras.some((uma) => parecem(uma, palavra));
  // One word of the name is enough, if it begins with three letters; shorter ones and plain
  // numbers would match too easily.
  const nomeada = (nome: string) =>
    simples(nome)
      .split(' ')
      .some((uma) => /^[a-z]{3}/.test(uma) && pesadas.some((dita) => parecem(uma, dita)));
  const daqui = [...noDesfecho, ...retomadas.numeros].flatMap(pedacosDe);
  const sobra = (palavra: string) => !explicada(palavra) && !retomadas.palavras.includes(palavra);
  // A change of one is not held against the outcome in `naoDitos`, as one thing is often asked for
  // without a number. `somaDita` wants a sum that no single entry has: 3, 2 and 1 with "seis" give
  // 1. `ficamDitos` leaves out a line that loses as many as it keeps, because with 6 going down to
  // 3 the word "três" does not tell which of the two was meant.
  return {
    numerosFora: conta(numeros, (um) => !daqui.some((outro) => mesmo(outro, um))),
    somaDita: conta(somados, (um) => um > 2 && !entram.includes(um) && dito(um)),
    naoDitos: conta(mudam, ({ muda, fica }) => Math.abs(muda) !== 1 && !dito(Math.abs(muda)) && !dito(fica)),
    ficamDitos: conta(mudam, ({ tinha, muda, fica }) => tinha > 0 && muda !== -fica && dito(fica)),
    mudamDitos: conta(mudam, ({ tinha, muda }) => tinha > 0 && dito(Math.abs(muda))),
    ficaUm: conta(mudam, ({ tinha, fica }) => tinha > 1 && fica === 1),
    tinhamDitos: conta(mudam, ({ tinha }) => tinha > 1 && dito(tinha)),
    deTantosPraTantos: conta(mudam, ({ tinha, fica }) => tinha > 0 && dito(tinha) && dito(fica)),
    ...doPagamento(acoes, normais),
    soDeOutra: conta(mudam, ({ nome, muda }) => muda > 0 && soDizDeQue(nome, normais)),
    semExplicacao: conta(pesadas, sobra),
    daLojaSemExplicacao: conta(daLoja, sobra),
    explicadas: conta(pesadas, explicada),
    naoDitasDoNome: conta(
      nomes.flatMap((um) => um.match(/[a-z]{3,}/g) ?? []),
      (uma) => !normais.some((dita) => parecem(uma, dita)),
    ),
    tiraNomeadas: conta(mudam, ({ muda, nome }) => muda < 0 && nomeada(nome)),
    tiraCaladas: conta(mudam, ({ muda, nome }) => muda < 0 && !nomeada(nome)),
  };
}

/** How sure the reader was, and what it took for nothing. */
function daLeitura(
  { leitura: { atos, palavras, atras }, releitura, origem, parte }: Desfecho,
  balcao: NoBalcao,
): Medidas {
  // Punctuation goes out here, and the places in `naLoja` and `sobram` are counted in this shorter
  // list, not in `palavras`.
  const ditas = palavras.filter(({ normal }) => /[a-z0-9]/.test(normal));
  const naLoja = balcao.prateleira.palavras.olhar(ditas.map(({ normal }) => normal));
  // The place is kept with each word, since `sobramDaLoja` looks it up in `naLoja` after the
  // filter has removed others.
  const sobram = [...ditas.entries()].filter(
    ([, { papel, normal }]) => papel === 'resto' && !LIGAM.test(classeDe(normal)),
  );
  const coisas = atos.flatMap(({ coisas }) => coisas);
  const procurar = abrirProcura(balcao.prateleira.aVenda);
  // Things without a name are not searched for; they are counted apart as `semNome`.
  const procuradas = coisas.flatMap(({ termo }) => (termo === '' ? [] : procurar(termo)));
  // An outcome has one `origem` and one `releitura`, so at most one flag of each group is 1.
  // `certeza` takes in all words, punctuation too, while `certezaDasMarcadas` takes only those to
  // which the reader gave a part.
  return {
    atras,
    parte,
    aceita: Number(origem === 'aceita'),
    perguntada: Number(origem === 'perguntada' || origem === 'suposta'),
    imaginada: Number(origem === 'imaginada'),
    corrigindo: Number(releitura === 'corrigindo'),
    tamanho: Number(releitura === 'tamanho'),
    par: Number(releitura === 'par'),
    outras: Number(releitura === 'outras'),
    acompanha: Number(releitura === 'acompanha'),
    partes: Number(releitura === 'partes'),
    pagando: Number(releitura === 'pagando'),
    refeita: Number(releitura === 'refeita'),
    certeza: menor(palavras.map(({ certeza }) => certeza)),
    certezaDasMarcadas: menor(ditas.filter(({ papel }) => papel !== 'resto').map(({ certeza }) => certeza)),
    certezaDosAtos: menor(atos.map(({ certeza }) => certeza)),
    atos: atos.length,
    coisas: coisas.length,
    contadas: conta(coisas, ({ quantia }) => quantia !== null),
    semNome: conta(coisas, ({ termo }) => termo === ''),
    sobram: sobram.length,
    sobramDaLoja: conta(sobram, ([i]) => (naLoja[i]?.quantos ?? 0) > 0),
    sobramNumeros: conta(sobram, ([, { normal }]) => ehNumero(normal)),
    sobramPerguntas: conta(sobram, ([, { normal }]) => classeDe(normal) === 'pergunta'),
    sobramPassado: conta(sobram, ([, { normal }]) => classeDe(normal).startsWith('passado')),
    pontos: menor(procuradas.map(({ pontos }) => pontos)),
    certos: conta(procuradas, ({ como }) => como === 'certo'),
    perdidos: conta(procuradas, ({ como }) => como === 'nada'),
    sobrou: conta(procuradas, ({ sobrou }) => sobrou),
  };
}

/** What it leaves undone without a word. */
function caladasPor({ ordem, leitura }: Desfecho, retomadas: Retomadas, balcao: NoBalcao): Medidas {
  const { acoes, falas, pergunta } = ordem;
  // `includes` compares the things themselves and not their words, so `retomadas` has to be made
  // from the reading of this same outcome.
  const pedidas = leitura.atos
    .flatMap(({ ato, coisas }) => (/^(?:quer|entra)$/.test(ato) ? coisas : []))
    .filter((coisa) => !retomadas.coisas.includes(coisa));
  const mudam = mudancas(acoes, balcao);
  const orcadas = acoes.flatMap((acao) => (acao.tipo === 'orcamento' ? acao.itens : []));
  const opcoes = pergunta?.tipo === 'qual' ? pergunta.duvidas.flatMap(({ opcoes }) => opcoes) : [];
  // What is quoted, or offered as a choice in a question, is not forgotten, even though the sale
  // stays as it is.
  const lidas = [...mudam, ...orcadas, ...opcoes.map(({ produto: id, nome }) => ({ id, nome }))];
  const entram = mudam.filter(({ muda }) => muda > 0);
  const nomesQueEntram = entram.map(({ nome }) => pecasDe(nome));
  /** "Carrinho de feira", where a toy car enters: what its name was said to be, and is not. */
  const semDizer = ({ termo }: (typeof pedidas)[number]) => {
    const ditas = palavrasDoNome(termo).filter((uma) => !LIGAM.test(classeDe(uma)));
    // Counts, for each product that enters, the words of the request that its name lacks; the best
    // fitting product decides. "Carrinho de feira" against a toy car leaves "feira" over, which
    // makes 1.
    const sobram = nomesQueEntram.map((nome) =>
      conta(ditas, (uma) => !nome.some((dele) => parecem(dele, uma))),
    );
    // `Math.min` of nothing is Infinity, so an outcome where nothing enters gets 0.
    return sobram.length > 0 ? Math.min(...sobram) : 0;
  };
  return {
    esquecidas: esquecidas(pedidas, lidas, falas, abrirProcura(balcao.prateleira.aVenda)).length,
    // "Um óleo reparador e um de massagem", of which there is one.
    repetidas: entram.length - new Set(entram.map(({ id }) => id)).size,
    doNomeSobram: maior(pedidas.map(semDizer)),
  };
}

const LEEM = /^(?:perguntar|relatorio|orcamento|total|ficaria|troco)$/;

/** What is done, asked and said. */
function doQueFaz({ acoes, falas, pergunta }: Ordem, balcao: NoBalcao): Medidas {
  const procurar = abrirProcura(balcao.prateleira.aVenda);
  const entram = acoes.filter((acao) => acao.tipo === 'colocar');
  const daEspecie = new Set(
    entram.flatMap(({ produto }) => procurar.daEspecie(produto.nome)).map(({ id }) => id),
  );
  // Of several doubts only the first is measured.
  const [duvida] = pergunta?.tipo === 'qual' ? pergunta.duvidas : [];
  // Replies are known by their wording alone. Whoever rewords one elsewhere must change its
  // pattern here, or the measure drops to 0 without an error.
  const diz = (comeco: RegExp) => conta(falas, (fala) => comeco.test(fala));
  // `le` takes in all that `LEEM` names, so a `ficaria` is counted there and once more under its
  // own name.
  return {
    acoes: acoes.length,
    colocar: entram.length,
    tirar: conta(acoes, ({ tipo }) => tipo === 'tirar'),
    trocar: conta(acoes, ({ tipo }) => tipo === 'trocar'),
    cobrar: conta(acoes, ({ tipo }) => tipo === 'cobrar'),
    le: conta(acoes, ({ tipo }) => LEEM.test(tipo)),
    falas: falas.length,
    ficaria: conta(acoes, ({ tipo }) => tipo === 'ficaria'),
    custa: diz(/ custa /),
    temNoEstoque: diz(/^Tem [\d.,]+ |está zerado no estoque/),
    orcaEmParte: conta(acoes, (acao) => acao.tipo === 'orcamento' && acao.naoAchei.length > 0),
    naoAchei: diz(/^Não (?:achei|tem)/),
    naoEntendi: diz(/^Não entendi/),
    naoFaco: diz(/^Isso eu não/),
    deQual: diz(/^(?:De qual|Na conta)/),
    pergunta: Number(pergunta !== null),
    opcoes: duvida?.opcoes.length ?? 0,
    palpite: Number(duvida?.palpite === true),
    quantidade: maior(entram.map(({ quantidade }) => quantidade)),
    fracao: conta(entram, ({ quantidade }) => !Number.isInteger(quantidade)),
    valor: entram.reduce((soma, { produto, quantidade }) => soma + produto.preco * quantidade, 0),
    jaTem: conta(entram, ({ produto }) => balcao.linhas.some(({ id }) => id === produto.id)),
    jaTemDaEspecie: conta(balcao.linhas, ({ id }) => daEspecie.has(id)),
  };
}

/**
 * Each name is looked up as it stands in the chances of the words, and its highest chance in the
 * sentence becomes a measure such as `talvez quer`.
 */
const ATOS = [
  ...['quer', 'tira', 'entra', 'corrige', 'preco', 'pergunta', 'escolhe', 'paga', 'espera', 'total'],
  ...['troco', 'cancela', 'outro', 'vendas', 'deve', 'conversa', 'sim', 'nao'],
];

/** An action, so far as the words around it tell. */
function emCurto(acao: VoiceAction): string {
  // Exact counts are left out, so that 2 and 5 of something share one trace. One alone is kept
  // apart.
  switch (acao.tipo) {
    case 'colocar':
      return acao.quantidade === 1 ? 'colocar um' : 'colocar';
    // Null means that all of it goes, which is told by other words than taking away a few.
    case 'tirar':
      return acao.quantidade === null ? 'tirar tudo' : 'tirar';
    case 'cobrar':
      return `cobrar ${acao.forma} ${acao.recebido !== null}`;
    case 'relatorio':
      return `relatorio ${acao.foco} ${acao.de !== undefined}`;
    case 'perguntar':
      return `perguntar ${acao.pergunta.tipo}`;
    default:
      return acao.tipo;
  }
}

/** What kind of answer it is, whatever it names and counts. */
const RESPOSTAS: readonly (readonly [RegExp, string])[] = [
  [/ custa .* Tem | custa .* está zerado/, 'custa e tem'],
  [/ custa /, 'custa'],
  [/^Tem [\d.,]+ |está zerado no estoque/, 'tem'],
  [/^(?:Mais barato|Mais caro)/, 'ponta'],
  [/^(?:Qual|Quant[oa]s|Você quis dizer|Não achei|Não tem|Não entendi|De qual|Na conta|Isso)/, ''],
  [/: [\d.,]+|: zerado/, 'lista'],
];

function respostaEmCurto(fala = ''): string {
  // The first pattern that fits wins, so the row for price with stock must stand before the one
  // for price alone.
  const [, chamada] = RESPOSTAS.find(([forma]) => forma.test(fala)) ?? [];
  // A reply for which the table gives no name is known by its first two words, such as "Não
  // achei", whatever product follows.
  return chamada || fala.split(' ').slice(0, 2).join(' ');
}

function tracosDe(
  { ordem: { acoes, falas, pergunta }, leitura }: Desfecho,
  { normais, classes }: Frase,
): string[] {
  // Repeats go and the rest is sorted, so that the same set of actions gives the same text in
  // whatever order they came.
  const juntos = (quais: readonly string[]) => [...new Set(quais)].sort().join('+');
  // Two sales, a charge and a question of which one become `?qual+cobrar+colocar`. `diz` stands
  // for an outcome that only speaks.
  const faz = juntos([
    ...acoes.map(({ tipo }) => tipo),
    ...(pergunta ? [`?${pergunta.tipo}`] : []),
    ...(acoes.length === 0 && falas.length > 0 ? ['diz'] : []),
  ]);
  const aoTodo = juntos(acoes.map(emCurto)) || respostaEmCurto(falas[0]);
  // A neighbour with a part in the reading is told by that part and not by its word, so the trace
  // holds for other goods as well. Past the end it is `$`.
  const aoLado = (i: number) => {
    const { papel = 'resto', normal = '$' } = leitura.palavras[i] ?? {};
    return papel === 'resto' ? normal : papel;
  };
  // Every trace ties words to what is done. For "tira dois", where some are taken away, there are
  // `tirar: tira`, `tirar: tira dois` and `tirar: dois $`. `^` marks the start of the sentence. In
  // the traces from the reading, words marked as goods get none of their own.
  return [
    faz,
    aoTodo,
    ...normais.flatMap((uma, i) => [`${aoTodo}: ${uma}`, `${aoTodo}: ${uma} ${normais[i + 1] ?? '$'}`]),
    ...leitura.palavras.flatMap(({ normal, papel }, i) =>
      papel === 'coisa' || !/[a-z0-9]/.test(normal)
        ? []
        : [`${faz}: ${normal}`, `${faz}: ${normal} ${aoLado(i + 1)}`, `${faz}: ${classeDe(normal)}`],
    ),
    `${faz}: ^ ${normais[0]}`,
    `${faz}: ^ ${normais[0]} ${normais[1]}`,
    `${faz}: ^ ${classes[0]} ${classes[1]}`,
    `${faz}: ${normais.at(-1)} $`,
  ];
}

const APONTA = /^(?:d?ess[ea]s?|d?est[ea]s?|mesm[oa]s?|igua(?:l|is)|igualzinh[oa]|outr[oa]s?)$/;
const SO = /^(?:so|basta|apenas|somente)$/;
/**
 * Needs the sentence as it was written, because it is the capital letter that shows the name.
 */
const CHAMA = /([\p{L}\d]+),? (\p{Lu}\p{Ll}+)\W*$/u;
/** "Dois cafés pra Renata" are hers. */
const DE_ALGUEM = /^(?:pr[ao]s?|para|d[aeo]s?|[oa]|n[ao]|com|e|dona|seu|dr|doutor|doutora|tia|tio)$/i;

/** "Leva dois cafés na mesa da janela, Renata": somebody is called by her name. */
function chamaAlguem(dito: string, classes: readonly string[]): boolean {
  // Without a capital, a last word of the class `nome` will do. What is kept is the word before
  // the name: "janela" in "na mesa da janela, Renata", but "pra" in "dois cafés pra Renata".
  const [, antes = ''] =
    CHAMA.exec(dito) ?? (classes.at(-1) === 'nome' ? /(\S+) \S+$/.exec(dito) : null) ?? [];
  // A name that stands alone has no word before it and is not taken as a call.
  return antes !== '' && !DE_ALGUEM.test(antes);
}

/** What was misheard is measured beside the names that were meant. */
export function medir(desfechos: readonly Desfecho[], balcao: NoBalcao, pergunta: Pergunta | null): Medido[] {
  const umaPorUma = abrirUmaPorUma(balcao);
  // Kept by the reading object itself, so outcomes that share one also share its measurer and the
  // work done for the sentence.
  const medidores = new Map<LeituraDoBalcao | undefined, ReturnType<typeof abrirMedidor>>();
  const medidos = desfechos.map((desfecho, lugar) => {
    const { peloSom } = desfecho;
    // An outcome heard by its sound is measured by its own reading. All others share that of the
    // first outcome, even where they were read in another way, so that their numbers rest on the
    // same words.
    const leitura = peloSom ?? desfechos[0]?.leitura;
    const medirUm = medidores.get(leitura) ?? abrirMedidor(leitura, balcao, pergunta);
    medidores.set(leitura, medirUm);
    const { medidas, tracos } = medirUm(desfecho);
    // `lugar` is the rank in which the outcomes came. What `umaPorUma` gives is spread last and
    // wins over a measure of the same name.
    return {
      medidas: {
        ...{ ...medidas, lugar, desfechos: desfechos.length, peloSom: Number(peloSom !== undefined) },
        ...umaPorUma(desfecho),
      },
      tracos,
    };
  });
  // This `comparar` comes from the shared measures, and is not the one that lays word beside word.
  // It takes the whole list, so it can run only after the last outcome is measured.
  return comparar(medidos, COMPARADAS);
}

/** Measures what a sentence may come to by its words. */
function abrirMedidor(
  leitura: LeituraDoBalcao | undefined,
  balcao: NoBalcao,
  pergunta: Pergunta | null,
): (desfecho: Desfecho) => Medido {
  const { palavras = [], atos = [] } = leitura ?? {};
  const frase = lerFrase(palavras, balcao.prateleira.palavras);
  const { normais, classes, numeros, daLoja } = frase;
  const dito = atos.map((ato) => ato.dito).join(' ');
  // Taken from the reading that is measured, which may differ from the outcome's own; the returned
  // function makes another for that one.
  const retomadasNela = retomadasEm({ atos });
  const deCada = ditosNaFrase(frase, balcao.prateleira.aVenda);
  const rivais = acharRivais(frase, balcao);
  const somar = abrirSomas(frase);
  // Equal for all outcomes of this reading, so it cannot tell one from another by itself; it gives
  // the other measures their setting.
  const daFrase = {
    palavras: normais.length,
    numeros: numeros.length,
    daLoja: daLoja.length,
    respondendo: Number(pergunta !== null),
    respondendoSim: Number(pergunta?.tipo === 'certo'),
    linhas: balcao.linhas.length,
    naVendaDitos: conta(balcao.linhas, ({ quantidade }) => quantidade !== 1 && dizendo(numeros)(quantidade)),
    perguntando: conta(classes, (classe) => classe === 'pergunta'),
    passado: conta(classes, (classe) => classe.startsWith('passado')),
    negando: conta(classes, (classe) => classe === 'nao'),
    chama: Number(chamaAlguem(dito, classes)),
    comecaPorNome: Number(classes[0] === 'nome' && /^v/.test(classes[1] ?? '')),
    aponta: conta(normais, (uma) => APONTA.test(uma)),
    soUm: Number(normais.some((uma) => SO.test(uma)) && normais.some((uma) => /^uma?$/.test(uma))),
    ...Object.fromEntries(
      ATOS.map((ato) => [`talvez ${ato}`, maior(palavras.map(({ chances }) => chances.get(ato) ?? 0))]),
    ),
  };
  return (desfecho) => {
    const mudam = mudancas(desfecho.ordem.acoes, balcao);
    const papeis = papeisDeMudancas(mudam, frase, balcao);
    // From the outcome's own reading, since `caladasPor` looks for the very same things in it.
    const retomadas = retomadasEm(desfecho.leitura);
    const ultima = daUltima(desfecho.ordem, pergunta, frase, balcao);
    // The groups are spread into one object, and where two use the same name the later one wins
    // silently. A new measure therefore needs a name that no other group has.
    return {
      medidas: {
        ...papeis.medidas,
        entramRetomadas: entramRetomadas(mudam, retomadasNela),
        ...ultima.medidas,
        ...daFrase,
        ...daLeitura(desfecho, balcao),
        ...doQueFaz(desfecho.ordem, balcao),
        ...contas(desfecho.ordem, frase, retomadas, balcao),
        ...caladasPor(desfecho, retomadas, balcao),
        ...pelosNomes(desfecho.ordem, frase, deCada, retomadas, balcao),
        ...doQueAponta(desfecho.ordem, frase, balcao),
        ...entreRivais(desfecho.ordem, rivais),
        ...somar(desfecho.ordem.acoes),
        ...doTamanhoDito(desfecho.ordem, desfecho.qual, frase, rivais, balcao),
      },
      tracos: [
        ...tracosDe(desfecho, frase),
        ...caladas(desfecho.ordem, frase, rivais),
        ...papeis.tracos,
        ...ultima.tracos,
      ],
    };
  };
}

/**
 * Names of measures, some of them set by other modules. They are plain strings, so renaming a
 * measure without changing it here brings no type error.
 */
const COMPARADAS = [
  ...['numerosFora', 'naoDitos', 'semExplicacao', 'daLojaSemExplicacao', 'naoDitasDoNome', 'sobram'],
  ...['acoes', 'colocar', 'pergunta', 'naoAchei', 'parte', 'ditosDoNome', 'explicadas', 'contaLonge'],
  ...['comAVenda', 'contasSuas', 'contasDeOutra', 'somaDita'],
  ...[
    'semCabeca',
    'parteDoEstoque',
    'linhasIntactas',
    'tiraCaladas',
    'tiraNomeadas',
    'grandeDito',
    'diminutivoDito',
  ],
  ...['chamadaPior', 'folgaPior', 'semDono', 'faltamPecas', 'valemODito', 'custamODito'],
];
