import { type Frase, lerFrase } from '../../lingua/desfechos/medidas.ts';
import { simplificar } from '../../lingua/frases.ts';
import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { type LeitorDoBalcao, type LeituraDoBalcao, lerBalcao } from '../../lingua/lerBalcao.ts';
import type { PalavrasDaLoja } from '../../lingua/marcador/palavrasDaLoja.ts';
import { semOTotal } from './aoTodo.ts';
import type { AtoDito, NoBalcao } from './decidir.ts';
import { noFiado, porMenos } from './doDinheiro.ts';
import { comEscolhas, comRivais } from './escolhas.ts';
import { imaginar } from './imaginar.ts';
import { mudancas } from './mudancas.ts';
import { noLugarDaLinha } from './noLugar.ts';
import { NAO_ENTENDI, type Ordem, ordenar } from './ordem.ts';
import {
  comONumeroDito,
  contadosDoOutroJeito,
  naMedidaDita,
  soOQueFalta,
  tantasQuantasHa,
  tantosDeCada,
  trocaContada,
} from './outrasContas.ts';
import { pagandoAtras, pagandoNaFrente } from './pagando.ts';
import { peloQueSeDisse } from './peloQueSeDisse.ts';
import { comoSeLe, type Pergunta } from './pergunta.ts';
import { comEstoque, comoPergunta, quantoFica } from './perguntadas.ts';
import { responder } from './responder.ts';
import { acharRivais } from './rivais.ts';
import { semSoletrar } from './soletradas.ts';

/** What a sentence would come to, if it was meant in one of the ways in which it can be read. */
export interface Desfecho {
  ordem: Ordem;
  leitura: LeituraDoBalcao;
  releitura: Releitura;
  origem: Origem;
  /** "Qual pão?", where one of several that fit, or that stand in the sale, is taken for what was meant. */
  qual?: Ordem;
  /** How likely the readings are that come to it, as a part of all. */
  parte: number;
}

/**
 * `aceita`: what the till would ask about is taken for what was meant. `perguntada`: an order, taken for a question.
 * `imaginada`: from the goods and numbers that are named alone.
 */
type Origem = 'lida' | 'aceita' | 'perguntada' | 'imaginada';

/** The reader does not see the sale: "a tinta é gelo e não branca" puts a line right where a white one stands in it. */
const COM_COMECO = { nenhuma: '', corrigindo: 'na verdade' } as const;

/**
 * How the sentence had to be turned for a reading. `tamanho`: "sapatilha trinta e seis" is one of that size. `pagando`: what
 * stands beside the goods is how they are paid for. `partes`: without what they come to.
 * `acompanha`: what goes with a thing is as many.
 */
type Releitura = keyof typeof COM_COMECO | 'tamanho' | 'par' | 'outras' | 'acompanha' | 'pagando' | 'partes';

/** From so many on a number behind a name may be its size. */
const TAMANHO = 13;

function comTamanhos(ato: AtoDito): AtoDito {
  const ehTamanho = ({ quantia, conta, termo }: Coisa) =>
    termo !== '' && conta === '' && quantia?.medida === 'unidades' && quantia.valor >= TAMANHO;
  return ato.coisas.some(ehTamanho)
    ? { ...ato, coisas: ato.coisas.map((uma) => (ehTamanho(uma) ? { ...uma, quantia: null } : uma)) }
    : ato;
}

/** "Um par de palmilha" is one of what is sold in pairs, and registers seldom say so. */
const comPares = (ato: AtoDito): AtoDito =>
  ato.coisas.some(({ quantia }) => quantia?.pares)
    ? {
        ...ato,
        coisas: ato.coisas.map((uma) =>
          uma.quantia?.pares
            ? { ...uma, quantia: { ...uma.quantia, valor: uma.quantia.pares, pares: 0 } }
            : uma,
        ),
      }
    : ato;

/** Readings of a part of the sentence. */
const DE_PARTE = 3;

/** "Seis pães, seis carteiras": both are bread, and none is a kind of the other. */
const comoOutras = (ato: AtoDito): AtoDito =>
  ato.coisas.slice(1).some(({ outra, quantia, termo }) => !outra && quantia && termo !== '')
    ? { ...ato, coisas: ato.coisas.map((uma, i) => (i > 0 && uma.quantia ? { ...uma, outra: true } : uma)) }
    : ato;

/** "Dez parafusos com porca e arruela", "um pneu com a câmara": as many of each, where the shop sells them by themselves. */
function comCompanhia(ato: AtoDito, loja: PalavrasDaLoja): AtoDito {
  const coisas: Coisa[] = [];
  let dono: Coisa | null = null;
  let acompanha = false;
  const vendeAssim = (dita: string) => dita !== '' && loja.olhar(dita.split(' '))[0]?.comeca === true;
  for (const uma of ato.coisas) {
    acompanha = dono !== null && !uma.quantia && uma.termo !== '' && (uma.com || acompanha);
    if (acompanha && dono) coisas.push({ ...uma, quantia: dono.quantia, com: false, outra: true });
    else {
      dono = uma;
      const juntas = uma.jeitos.flatMap((jeito) => {
        const [, dita = ''] = /^com (?:[ao]s? )?(\S.*)$/.exec(simplificar(jeito)) ?? [];
        return vendeAssim(dita) ? { jeito, dita } : [];
      });
      // "Vaso com os parafusos", read as one name.
      const [, so = '', junta = ''] = /^(.+?) com (?:[ao]s? )?(\S.*)$/.exec(uma.termo) ?? [];
      const ehOutra = vendeAssim(junta);
      const jeitos = uma.jeitos.filter((jeito) => juntas.every((um) => um.jeito !== jeito));
      coisas.push(
        { ...uma, jeitos, ...(ehOutra && { dita: so, termo: so }) },
        ...[...(ehOutra ? [junta] : []), ...juntas.map(({ dita }) => dita)].map((dita) => ({
          ...{ ...SEM_NOME, dita, termo: dita, quantia: uma.quantia, outra: true },
        })),
      );
      acompanha = ehOutra || juntas.length > 0;
    }
  }
  const mudou = coisas.length > ato.coisas.length || coisas.some(({ com }, i) => com !== ato.coisas[i]?.com);
  return mudou ? { ...ato, coisas } : ato;
}

interface Entendida extends LeituraDoBalcao {
  releitura: Releitura;
  /** How likely it is, and all that differ from it in nothing that matters. */
  peso: number;
}

/** What the acts come to depends on nothing else. */
const emCurto = ({ atos }: LeituraDoBalcao): string =>
  JSON.stringify(
    atos.map(({ ato, coisas, valores }) => [
      ato,
      valores,
      coisas.map(({ dita, conta, quantia, mais, so, delas, outra, jeitos }) => [
        ...[dita, conta, quantia?.valor, mais, so, delas, outra, jeitos],
      ]),
    ]),
  );

function leiturasDe(
  dita: string,
  { prateleira, linhas }: NoBalcao,
  pergunta: Pergunta | null,
  ler: LeitorDoBalcao,
): Entendida[] {
  const lidas = new Map<string, Entendida>();
  const por = (leitura: Entendida) => {
    const ja = lidas.get(emCurto(leitura));
    if (ja) ja.peso += leitura.peso;
    else lidas.set(emCurto(leitura), leitura);
  };
  for (const [releitura, antes] of Object.entries(COM_COMECO) as [keyof typeof COM_COMECO, string][]) {
    // Where nothing stands in the sale, nothing is put right.
    if (releitura === 'corrigindo' && linhas.length === 0) continue;
    const aMais = antes.split(' ').filter(Boolean).length;
    for (const lida of ler(`${antes} ${dita}`.trim(), comoSeLe(pergunta), prateleira.palavras)) {
      // "Na verdade" is to be no name.
      if (lida.palavras.slice(0, aMais).some(({ papel }) => papel !== 'resto')) continue;
      const peso = releitura === 'nenhuma' ? Math.exp(-lida.atras) : 0;
      const leitura = { ...lida, palavras: lida.palavras.slice(aMais), releitura, peso };
      por(leitura);
      for (const [releitura, comoOutra] of [
        ['tamanho', comTamanhos],
        ['par', comPares],
        ['outras', comoOutras],
        ['acompanha', (ato: AtoDito) => comCompanhia(ato, prateleira.palavras)],
      ] as const) {
        const atos = lida.atos.map(comoOutra);
        if (atos.some((ato, i) => ato !== lida.atos[i])) por({ ...leitura, atos, releitura, peso: 0 });
      }
    }
  }
  const todas = [...lidas.values()][0]?.palavras ?? [];
  const pagando = (resto: string, paga: AtoDito, atras: boolean) => {
    for (const lida of ler(resto, '', prateleira.palavras).slice(0, DE_PARTE)) {
      if (lida.atos.some(({ ato }) => ato === 'paga')) continue;
      const { length } = lida.palavras;
      const palavras = atras
        ? [...lida.palavras, ...todas.slice(length)]
        : [...todas.slice(0, Math.max(0, todas.length - length)), ...lida.palavras];
      por({ ...lida, palavras, atos: [...lida.atos, paga], releitura: 'pagando', peso: 0 });
    }
  };
  const partes = semOTotal(dita);
  for (const lida of partes ? ler(partes, comoSeLe(pergunta), prateleira.palavras).slice(0, DE_PARTE) : [])
    por({ ...lida, releitura: 'partes', peso: 0 });
  if (!pergunta) {
    for (const { resto, paga } of pagandoAtras(dita)) pagando(resto, paga, true);
    for (const { resto, paga } of pagandoNaFrente(dita)) pagando(resto, paga, false);
  }
  return [...lidas.values()];
}

const NADA: Ordem = { acoes: [], falas: [NAO_ENTENDI], pergunta: null };

/** In writing "pf" asks a favour; nobody says that aloud. Notes have names of their own. */
const COMO_SE_DIZ: readonly (readonly [RegExp, string])[] = [
  [/\bpfs?\b/gi, 'prato feito'],
  [/\bvint(?:inho|ão)(?!\p{L})/giu, 'vinte'],
  [/\b(trint|quarent|cinquent|sessent|setent|oitent|novent)(?:inha|ão)(?!\p{L})/giu, '$1a'],
  [/\bce(?:m|n)(?:zinho|zão)(?!\p{L})/giu, 'cem'],
  [/\bduzentão(?!\p{L})/giu, 'duzentos'],
];
const porExtenso = (dita: string): string =>
  COMO_SE_DIZ.reduce((escrita, [forma, inteira]) => escrita.replace(forma, inteira), dita);

/** Every outcome once, that of the likeliest reading first; and that nothing was meant for the till. */
export function desfechosDe(
  dita: string,
  balcao: NoBalcao,
  pergunta: Pergunta | null,
  ler = lerBalcao,
): Desfecho[] {
  const leituras = leiturasDe(porExtenso(semSoletrar(dita)), balcao, pergunta, ler);
  const tudo = leituras.reduce((soma, { peso }) => soma + peso, 0);
  const desfechos = new Map<string, Desfecho>();
  const por = (
    ordem: Ordem,
    { releitura, peso, ...leitura }: Entendida,
    origem: Origem,
    qual: Ordem | null = null,
  ) => {
    const oQueDa = aoTodo(ordem, balcao);
    const ja = desfechos.get(oQueDa);
    if (ja) ja.parte += peso / tudo;
    else
      desfechos.set(oQueDa, {
        ...{ ordem, leitura, releitura, origem, parte: peso / tudo },
        ...(qual && { qual }),
      });
  };
  const [primeira] = leituras;
  const frase = lerFrase(primeira?.palavras ?? [], balcao.prateleira.palavras);
  /** The same goods in other numbers, or in the place of others. */
  const deOutroJeito = (ordem: Ordem): Ordem[] => [
    ...tantasQuantasHa(ordem, frase, balcao),
    ...contadosDoOutroJeito(ordem, frase),
    ...naMedidaDita(ordem, frase),
    ...comONumeroDito(ordem, frase),
    ...tantosDeCada(ordem, frase),
    ...noLugarDaLinha(ordem, frase, balcao),
    ...noFiado(ordem, frase),
    ...porMenos(ordem, frase, balcao),
    ...soOQueFalta(ordem, balcao),
  ];
  for (const leitura of leituras) {
    const { atos } = leitura;
    const ordem = (pergunta && responder(atos, pergunta, balcao)) ?? ordenar(atos, balcao, pergunta);
    por(ordem, leitura, 'lida');
    const varias = ordem.pergunta?.tipo === 'qual' && ordem.pergunta.duvidas.some(({ opcoes }) => opcoes[1]);
    const aoLado = { ...leitura, peso: 0 };
    for (const aceita of comEscolhas(ordem, frase, balcao)) {
      por(aceita, leitura, 'aceita', varias ? ordem : null);
      if (leitura === primeira) for (const outra of deOutroJeito(aceita)) por(outra, aoLado, 'imaginada');
    }
    for (const perguntada of [
      ...comoPergunta(ordem),
      ...comEstoque(ordem, frase, balcao),
      ...quantoFica(ordem, frase, balcao),
    ])
      por(perguntada, aoLado, 'perguntada');
    if (leitura === primeira)
      for (const outra of [
        ...comRivais(ordem, acharRivais(frase, balcao)),
        ...deOutroJeito(ordem),
        ...trocaContada(ordem, frase, balcao),
      ])
        por(outra, aoLado, 'imaginada');
    else
      for (const outra of [
        ...tantasQuantasHa(ordem, frase, balcao),
        ...naMedidaDita(ordem, frase),
        ...porMenos(ordem, frase, balcao),
      ])
        por(outra, aoLado, 'imaginada');
  }
  if (primeira) {
    const aoLado = { ...primeira, peso: 0 };
    for (const ordem of orcadas(primeira, frase, balcao)) por(ordem, aoLado, 'perguntada');
    const lidos = [...desfechos.values()];
    const respondeu = lidos[0] && (lidos[0].ordem.acoes.length > 0 || lidos[0].ordem.perguntados?.length);
    const nadaLido = !respondeu && !lidos.some(({ ordem }) => falaDeCoisas(ordem));
    const qualDelas = nadaLido && !pergunta ? peloQueSeDisse(frase, balcao) : null;
    for (const ordem of qualDelas ? [qualDelas, ...comEscolhas(qualDelas, frase, balcao)] : [])
      por(ordem, aoLado, 'imaginada');
    for (const ordem of imaginar(frase, balcao, pergunta)) por(ordem, aoLado, 'imaginada');
    por(NADA, aoLado, 'lida');
  }
  const todos = [...desfechos.values()];
  const qualLinha = todos.find(({ ordem }) => ordem.pergunta?.tipo === 'linha')?.ordem;
  return todos.map((um) => (qualLinha && tira(um.ordem) ? { qual: qualLinha, ...um } : um));
}

/** "Quanto fica três polos?", of two sizes: what as many come to as were counted, of those that fit best. */
function orcadas({ atos }: LeituraDoBalcao, frase: Frase, balcao: NoBalcao): Ordem[] {
  const contadas = ({ ato, coisas }: AtoDito) => ato === 'preco' && coisas.some(({ quantia }) => quantia);
  if (!atos.some(contadas)) return [];
  const pedida = ordenar(
    atos.map((ato) => (ato.ato === 'preco' ? { ...ato, ato: 'quer' } : ato)),
    balcao,
  );
  return [pedida, ...comEscolhas(pedida, frase, balcao)].flatMap((uma) => comoPergunta(uma).slice(0, 1));
}

const falaDeCoisas = ({ acoes, pergunta }: Ordem): boolean =>
  pergunta?.tipo === 'qual' || acoes.some(({ tipo }) => /^(?:colocar|tirar|trocar)$/.test(tipo));

const tira = ({ acoes }: Ordem): boolean =>
  acoes.length > 0 && acoes.every(({ tipo }) => tipo === 'tirar' || tipo === 'trocar');

/** What it comes to at the till: one thing for another is the same as one taken out and the other put in. */
function aoTodo({ acoes, falas, pergunta }: Ordem, balcao: NoBalcao): string {
  const muda = new Map<string, number>();
  for (const { id, muda: quanto } of mudancas(acoes, balcao)) muda.set(id, (muda.get(id) ?? 0) + quanto);
  return JSON.stringify([
    [...muda].map(([id, quanto]) => [id, Math.round(quanto * 1000)]).sort(),
    acoes.filter(({ tipo }) => !/^(?:colocar|tirar|trocar)$/.test(tipo)),
    falas,
    // "Deixo a venda por R$ 20,00?", and whether it is paid then.
    pergunta?.tipo === 'certo' && pergunta.acoes.map(({ tipo }) => tipo),
  ]);
}
