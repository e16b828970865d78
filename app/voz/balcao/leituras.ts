import { simplificar } from '../../lingua/frases.ts';
import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import type { LeitorDoBalcao, LeituraDoBalcao } from '../../lingua/lerBalcao.ts';
import type { PalavrasDaLoja } from '../../lingua/marcador/palavrasDaLoja.ts';
import { semOTotal } from './coisas/aoTodo.ts';
import { comAsContasFeitas, comOsDeCada } from './coisas/contasDitas.ts';
import { semContarDeNovo, semRepetir } from './coisas/repetidas.ts';
import { semSoletrar } from './coisas/soletradas.ts';
import type { AtoDito, NoBalcao } from './decidir.ts';
import { pagandoAtras, pagandoNaFrente } from './dinheiro/pagando.ts';
import { comoSeLe, type Pergunta } from './pergunta.ts';

/** The reader does not see the sale: "a tinta é gelo e não branca" puts a line right where a white one stands in it. */
const COM_COMECO = { nenhuma: '', corrigindo: 'na verdade' } as const;

/**
 * How the sentence had to be turned for a reading. `tamanho`: "sapatilha trinta e seis" is one of that size. `pagando`: what
 * stands beside the goods is how they are paid for. `partes`: without what they come to.
 * `acompanha`: what goes with a thing is as many. `refeita`: without what was said twice, or as many as are for each.
 */
export type Releitura =
  keyof typeof COM_COMECO | 'tamanho' | 'par' | 'outras' | 'acompanha' | 'pagando' | 'partes' | 'refeita';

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

/** One of the ways in which a sentence may be meant. */
export interface Entendida extends LeituraDoBalcao {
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

/** A sentence with every count said once, and as a number. */
export const emContas = (falada: string, balcao: NoBalcao): string =>
  comAsContasFeitas(semContarDeNovo(falada), balcao);

/** All ways in which a sentence may be meant, the likeliest first. */
export function leiturasDe(
  falada: string,
  balcao: NoBalcao,
  pergunta: Pergunta | null,
  ler: LeitorDoBalcao,
): Entendida[] {
  const { prateleira, linhas } = balcao;
  const dita = emContas(porExtenso(semSoletrar(falada)), balcao);
  const lidas = new Map<string, Entendida>();
  const por = (leitura: Entendida) => {
    const chave = emCurto(leitura);
    const ja = lidas.get(chave);
    if (ja) ja.peso += leitura.peso;
    else lidas.set(chave, leitura);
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
  for (const [releitura, outra] of [
    ['partes', semOTotal(dita)],
    ['refeita', semRepetir(dita)],
    ['refeita', comOsDeCada(dita)],
  ] as const)
    for (const lida of outra ? ler(outra, comoSeLe(pergunta), prateleira.palavras).slice(0, DE_PARTE) : [])
      por({ ...lida, releitura, peso: 0 });
  if (!pergunta) {
    for (const { resto, paga } of pagandoAtras(dita)) pagando(resto, paga, true);
    for (const { resto, paga } of pagandoNaFrente(dita)) pagando(resto, paga, false);
  }
  return [...lidas.values()];
}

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
