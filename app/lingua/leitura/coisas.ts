import { type Coisa, SEM_NOME } from '../leitura.ts';
import type { Marcada } from '../marcador/marcador.ts';
import { POR_EXTENSO } from '../numeros.ts';
import { CONTAGEM, lerQuantia, type Quantia } from '../quantia.ts';
import { lerValor } from '../valor.ts';
import { agrupar, certezaDe, normalDe, PAUSAS, porExtenso, trecho } from './palavras.ts';

/** A count, a name or a wish of one act, and how far what stands before it is. */
interface Pedaco {
  papel: Exclude<Marcada['papel'], 'resto'>;
  palavras: readonly Marcada[];
  pausa: number;
  /** The small words before it. */
  ligacao: readonly string[];
  /** What stands behind it, up to the next sign or "e". */
  atras: readonly Marcada[];
}

/** "Coca 2, guaraná 3", "coca - 2 ⏎ guaraná - 3", "2 coca, 3 guaraná": a count belongs to what stands closer to it. */
export function coisasDe(texto: string, palavras: readonly Marcada[]): Coisa[] {
  const pedacos = pedacosDe(palavras);
  const coisas: (Coisa & { jeitos: string[] })[] = [];
  /** Read before the thing that they belong to. */
  let solta: Pick<
    Coisa,
    'quantia' | 'conta' | 'certeza' | 'mais' | 'so' | 'delas' | 'atras' | 'outra'
  > | null = null;
  let jeitos: string[] = [];
  /** "4 papel crepom (2 verde, 2 vermelho)". */
  let emParenteses = false;
  const aoLado = (pedaco: Pedaco | undefined, passo: number) =>
    pedaco && pedacos[pedacos.indexOf(pedaco) + passo];
  const por = (pedaco?: Pedaco) => {
    const { quantia, conta, certeza, mais, so, delas, atras, outra } = solta ?? SEM_NOME;
    // Nobody orders a politeness: "pf de peixe" is a dish.
    const termo = normalDe(pedaco?.palavras ?? []).replace(/^por favor(?= |$)/, 'pf');
    const ultima = coisas.at(-1);
    // "1 cento de bucha", in two.
    if (ultima && !solta && pedaco?.ligacao.join(' ') === 'de' && SO_PACOTE.test(ultima.termo)) {
      ultima.termo += ` de ${termo}`;
      ultima.dita += ` de ${trecho(texto, pedaco.palavras)}`;
      return;
    }
    coisas.push({
      dita: trecho(texto, pedaco?.palavras ?? []),
      termo: termo.replace(DELAS_NO_COMECO, '').replace(O_RESTO_NO_COMECO, ''),
      quantia: quantia && dosMesmos(quantia, pedaco, coisas.at(-1)),
      conta,
      mais: mais || diz(pedaco, MAIS) || dizTambem(pedaco),
      so: so || diz(pedaco, SO),
      delas: delas || emParenteses || diz(pedaco, DELAS) || DELAS_NO_COMECO.test(termo) || soParte(pedaco),
      partitivo: pedaco?.ligacao.at(-1) === 'de',
      com: pedaco?.ligacao.at(-1) === 'com',
      outra: outra || (!solta && /^e(?: [oa]s?)?$/.test(pedaco?.ligacao.join(' ') ?? '')),
      colada: pedaco?.ligacao.length === 0 && aoLado(pedaco, -1)?.papel === 'coisa',
      nega: dizNao(pedaco, palavras[0]?.ato),
      onde: /^n[ao]s?$/.test(pedaco?.ligacao.findLast((uma) => uma !== 'de') ?? ''),
      abreLista: abreLista(aoLado(pedaco, 1)?.ligacao ?? []),
      oResto:
        /(?:^| )[oa]s outr[oa]s$/.test(pedaco?.ligacao.join(' ') ?? '') ||
        diz(pedaco, O_RESTO) ||
        O_RESTO_NO_COMECO.test(termo),
      atras: pedaco ? trecho(texto, pedaco.atras) : atras,
      definida:
        /^(?:[oa]s?|ess[ea]s?|aquel[ea]s?)$/.test(pedaco?.ligacao.at(-1) ?? '') || /^[oa]s? /.test(termo),
      jeitos,
      certeza: Math.min(certezaDe(pedaco?.palavras ?? []), certeza),
    });
    solta = null;
    jeitos = [];
  };
  /** "Uma das cocas é zero", "duas podem ser de 12", "muda 2 pra preta". */
  const soParte = (pedaco?: Pedaco) =>
    solta !== null && MUDA.test(palavras[0]?.ato ?? '') && DAS.has(pedaco?.ligacao[0] ?? '');
  // "Vou querer, e 2 pregadores": what was offered, and more.
  const { ligacao: comeco = [] } = pedacos[0] ?? {};
  const verbo = comeco.findLast((uma) => /^[a-z]{2}/.test(uma)) ?? '';
  if (palavras[0]?.ato === 'quer' && comeco.at(-1) === 'e' && ACEITA.test(verbo))
    coisas.push({ ...SEM_NOME, jeitos: [], dita: verbo, termo: verbo });
  for (const [i, pedaco] of pedacos.entries()) {
    const { papel, pausa, ligacao } = pedaco;
    emParenteses =
      ligacao.lastIndexOf('(') > ligacao.lastIndexOf(')') || (emParenteses && !ligacao.includes(')'));
    const ultima = coisas.at(-1);
    const seguinte = pedacos[i + 1];
    // "Uma antena, por causa das linhas de pipa".
    if (papel === 'coisa' && ligacao.includes('causa')) continue;
    // "Tira a farofa que o frango já tem".
    if (palavras[0]?.ato === 'tira' && coisas.length > 0 && ligacao.includes('que')) continue;
    // "Um com ovo e outro simples": the wish was said of the first one.
    if (papel === 'coisa' && solta && jeitos.length > 0 && pausa > 1) por();
    // "Manda duas, com farofa": two of what was spoken of.
    if (papel === 'coisa' && solta && pausa > 1 && ligacao.at(-1) === 'com') por();
    if (papel === 'coisa') por(pedaco);
    else if (papel === 'jeito') {
      const jeito = porExtenso(trecho(texto, pedaco.palavras));
      const antes = pedaco.ligacao.at(-1) ?? '';
      // "Uma sem carne e outra sem salada", "uma média com frango e outra com omelete".
      if (/^outr[oa]$/.test(antes) && (solta || ultima?.quantia?.valor === 1)) {
        if (solta) por();
        solta = { ...SEM_NOME, quantia: CONTAGEM, conta: antes, mais: true };
      }
      // "Quero esse com casco".
      if (!solta && /^(?:d?ess[ea]s?|isso)$/.test(antes))
        coisas.push({
          ...SEM_NOME,
          dita: antes,
          termo: antes,
          jeitos: [jeito],
          certeza: certezaDe(pedaco.palavras),
        });
      // "Uma bem gelada": of what is only counted.
      else if (ultima && !solta) ultima.jeitos.push(jeito);
      else jeitos.push(jeito);
    } else if (papel === 'valor') {
      // "5 reais de pão" asks for so much of it; any other price is only told.
      const reais = lerValor(pedaco.palavras.map(({ normal }) => normal))?.reais;
      if (reais && !solta && seguinte?.papel === 'coisa' && seguinte.ligacao.at(-1) === 'de')
        solta = {
          ...SEM_NOME,
          quantia: { ...CONTAGEM, valor: reais, medida: 'reais' },
          certeza: certezaDe(pedaco.palavras),
        };
    } else {
      const lida = lerQuantia(pedaco.palavras.map(({ normal }) => normal));
      if (!lida) continue;
      // "As duas" are those two, and not two more.
      const todas = lida.todas || /^[oa]s$/.test(pedaco.ligacao.at(-1) ?? '');
      // "4 de cada: carne e queijo".
      const deCada = lida.deCada || seguinte?.ligacao.slice(0, 2).join(' ') === 'de cada';
      const quantia = { ...lida, todas, deCada };
      // "1 de cada", in two.
      if (solta?.quantia && normalDe(pedaco.palavras) === 'cada') {
        solta.quantia = { ...solta.quantia, deCada: true };
        continue;
      }
      // "Extensão de 3 metros", in two.
      const soUnidade = lida.medida !== 'unidades' && /^[a-z]+$/.test(normalDe(pedaco.palavras));
      // So are "4 pacotinhos de cem gramas".
      const medeOQue = lida.medida !== 'unidades' && / de$/.test(ultima?.termo ?? '');
      const emDuas = medeOQue || (soUnidade && /\d$/.test(ultima?.termo ?? ''));
      if (emDuas && ultima && !solta && pausa === 0) {
        ultima.termo += ` ${normalDe(pedaco.palavras)}`;
        ultima.dita += ` ${trecho(texto, pedaco.palavras)}`;
        continue;
      }
      // "Cento e vinte" and "vinte e três", in two; "deu quatrocentos e trinta e um suco" are two counts.
      const inteiro = solta?.quantia?.valor ?? 0;
      const cabe =
        inteiro >= 100
          ? inteiro % 100 === 0 && lida.valor >= 10 && lida.valor < 100
          : inteiro >= 20 && inteiro % 10 === 0 && lida.valor < 10;
      if (solta?.quantia && cabe && pedaco.ligacao.join(' ') === 'e') {
        solta.quantia = { ...solta.quantia, valor: solta.quantia.valor + lida.valor };
        continue;
      }
      const daFrente = seguinte?.papel === 'coisa' ? seguinte.pausa : LONGE;
      if (ultima && !ultima.quantia && !solta && pausa < LONGE && contaAtras(pedacos, i)) {
        ultima.quantia = quantia;
        ultima.so ||= diz(pedaco, SO);
      } else {
        if (solta) por();
        solta = {
          quantia,
          conta: trecho(texto, pedaco.palavras),
          atras: trecho(texto, pedaco.atras),
          certeza: certezaDe(pedaco.palavras),
          mais: diz(pedaco, MAIS) || dizTambem(pedaco),
          so: diz(pedaco, SO),
          delas: diz(pedaco, DELAS),
          outra: pedaco.ligacao.at(-1) === 'e',
        };
        // "4 sachês, 2 de cada sabor, e areia": of those before.
        if (quantia.deCada && ultima?.quantia && daFrente > 0) por();
      }
    }
  }
  if (solta || jeitos.length > 0) por();
  // "Um pano só".
  const fim = coisas.at(-1);
  if (fim?.quantia && palavras.findLast(({ normal }) => /[a-z]/.test(normal))?.normal === 'so') fim.so = true;
  // "4 de cada: carne e queijo" counts what follows.
  for (const [i, { quantia, termo }] of coisas.entries()) {
    const seguinte = coisas[i + 1];
    if (!quantia?.deCada || termo !== '' || !seguinte || seguinte.quantia || coisas[i - 1]) continue;
    seguinte.quantia = quantia;
    coisas.splice(i, 1);
  }
  repartirNasSeguintes(coisas);
  // "Um pf de frango e outro igual".
  const atras = palavras.slice(palavras.findLastIndex(({ papel }) => papel !== 'resto') + 1);
  const igual = atras.findIndex(
    ({ normal }, i) => /^outr[oa]$/.test(normal) && atras[i + 1]?.normal === 'igual',
  );
  if (igual >= 0 && coisas.length > 0 && palavras[0]?.ato === 'quer')
    coisas.push({ ...SEM_NOME, jeitos: [], dita: 'igual', termo: 'igual', mais: true, quantia: CONTAGEM });
  const apontada = coisas.length === 0 ? apontadaEm(palavras) : undefined;
  if (apontada) por({ papel: 'coisa', palavras: [apontada], pausa: 0, ligacao: [], atras: [] });
  return coisas;
}

/** "8 esfihas, 4 de cada: carne e queijo" are as many as were counted before. */
function repartirNasSeguintes(coisas: Coisa[]): void {
  const [todo, cada, ...partes] = coisas;
  if (!todo?.quantia || !cada?.quantia?.deCada || cada.termo !== '' || partes.length < 2) return;
  const { quantia } = cada;
  if (partes.some((uma) => uma.quantia) || quantia.valor * partes.length !== todo.quantia.valor) return;
  for (const uma of partes) uma.quantia = { ...quantia, deCada: false };
  coisas.splice(1, 1);
}

const SO_PACOTE =
  /^(?:cento|milheiro|caix(?:a|inha)|pacot(?:e|inho)|sac(?:o|ola)|fardo|engradado|bandeja|maco|cartela|rolo|pote|vidro|garrafa|lata)s?$/;

const ACEITA = /^(?:quero|querer|levar|aceito)$/;

/**
 * Whether a count belongs to what stands before it. Where both sides are as close it goes with the next count: "isca 2
 * batata 1 e 3 chopps".
 */
function contaAtras(pedacos: readonly Pedaco[], i: number): boolean {
  const seguinte = pedacos[i + 1];
  const pausa = pedacos[i]?.pausa ?? 0;
  // "Tudo grande, 2 sem salada".
  if (seguinte?.papel === 'jeito' && seguinte.pausa === 0 && pausa > 1) return false;
  if (seguinte?.papel !== 'coisa') return true;
  // "Milho, 2, e água de coco".
  if (seguinte.pausa !== pausa || pausa > 2) return seguinte.pausa >= pausa;
  return pedacos[i + 2]?.papel === 'quantia' && contaAtras(pedacos, i + 2);
}

/** "Quero esse", "outra igual" and "vou querer" mean what was spoken of; "quero fazer um pedido" means nothing yet. */
function apontadaEm(palavras: readonly Marcada[]): Marcada | undefined {
  const ato = palavras[0]?.ato;
  if (ato !== 'quer' && ato !== 'tira') return undefined;
  const ditas = palavras.filter(({ normal }) => /[a-z]/.test(normal));
  const ultima = ditas.at(-1);
  return (
    ditas.find(({ normal }) => /^(?:ess[ea]|isso|el[ea]|outr[oa]|igual)$/.test(normal)) ??
    (ACEITA.test(ultima?.normal ?? '') ? ultima : undefined)
  );
}

const LONGE = 9;

export function pedacosDe(palavras: readonly Marcada[]): Pedaco[] {
  const pedacos: Pedaco[] = [];
  let pausa = 0;
  let ligacao: string[] = [];
  const segue = (antes: Marcada, depois: Marcada) =>
    antes.papel === depois.papel && !depois.comeca && !contaOutra(antes, depois);
  for (const juntas of agrupar(palavras, segue)) {
    const papel = juntas[0]?.papel ?? 'resto';
    if (papel === 'resto') {
      ligacao = juntas.map(({ normal }) => normal);
      pausa = Math.max(0, ...ligacao.map((uma) => PAUSAS.get(uma) ?? 0));
      const antes = pedacos.at(-1);
      const ate = ligacao.findIndex((uma) => PAUSAS.has(uma));
      if (antes) antes.atras = ate < 0 ? juntas : juntas.slice(0, ate);
    } else {
      pedacos.push({ papel, palavras: juntas, pausa, ligacao, atras: [] });
      pausa = 0;
      ligacao = [];
    }
  }
  return pedacos;
}

/** "Arroz de cinco quilos dois feijões": no seven of anything. */
const contaOutra = (antes: Marcada, depois: Marcada): boolean =>
  antes.papel === 'quantia' &&
  /^(?:kgs?|[kq]u?ilos?|litros?|metros?|unidades?)$/.test(antes.normal) &&
  (/^\d/.test(depois.normal) || POR_EXTENSO.has(depois.normal));

const NEGA = new Map([
  ['escolhe', /^(?:nao|nem|sem|menos|exceto|tirando)$/],
  // "Tira tudo menos o suco".
  ['tira', /^(?:menos|exceto)$/],
]);

function dizNao(pedaco: Pedaco | undefined, ato = ''): boolean {
  const { ligacao = [], atras = [] } = pedaco ?? {};
  const colada = ligacao.slice(ligacao.findLastIndex((uma) => PAUSAS.has(uma)) + 1);
  const depois = ato === 'escolhe' && atras[0]?.normal === 'nao';
  return depois || colada.some((uma) => NEGA.get(ato)?.test(uma));
}

const MAIS = new Set(['mais', 'outra', 'outro', 'outras', 'outros']);

/** "Também uma coca"; "pro Pedrinho, frango também. Uma água": another chicken, and no second water. */
const dizTambem = (pedaco?: Pedaco): boolean => {
  const { ligacao = [], atras = [] } = pedaco ?? {};
  const colada = ligacao.slice(ligacao.findLastIndex((uma) => PAUSAS.has(uma)) + 1);
  return (pedaco?.papel === 'coisa' && atras[0]?.normal === 'tambem') || colada.includes('tambem');
};

const DELAS_NO_COMECO = /^del[ae]s (?=.)/;

/** "Café da manhã pro escritório: 3 mistos", and not "brócolis. Frutas: maçã". */
const abreLista = (ligacao: readonly string[]): boolean =>
  ligacao.at(-1) === ':' && ligacao.findIndex((uma) => PAUSAS.has(uma)) === ligacao.length - 1;

const O_RESTO_NO_COMECO = /^(?:resto|restante) (?=.)/;

const O_RESTO = new Set(['resto', 'restante']);

const DELAS = new Set(['delas', 'deles', 'dela', 'dele', 'sendo']);

const DAS = new Set('das dos dessas desses pode podem eh sao pra pro para por pelo pela'.split(' '));

const MUDA = /^(?:corrige|entra)$/;

const SO = new Set(['so', 'somente', 'apenas']);

const diz = (pedaco: Pedaco | undefined, quais: ReadonlySet<string>): boolean =>
  pedaco !== undefined &&
  (pedaco.ligacao.some((uma) => quais.has(uma)) ||
    ((pedaco.papel === 'quantia' || pedaco.palavras.length === 1) &&
      pedaco.palavras.some(({ normal }) => quais.has(normal))));

/** "3 kg de batata, 2 de cebola": kilos still; "300 g de presunto, 200 de queijo": grams. */
function dosMesmos(quantia: Quantia, pedaco?: Pedaco, antes?: Coisa): Quantia {
  // "Meia dúzia de skol e meia de brahma".
  if (antes?.quantia?.duzias && quantia.valor === 0.5 && quantia.medida === 'unidades')
    return { ...quantia, valor: 6, duzias: 0.5, contada: true };
  const { medida = 'unidades' } = antes?.quantia ?? {};
  const soNumero = quantia.medida === 'unidades' && !quantia.duzias;
  const deQue = pedaco?.ligacao.at(-1) === 'de' || pedaco?.palavras[0]?.normal === 'de';
  if (!soNumero || medida === 'unidades' || !deQue) return quantia;
  const emMilesimos = medida !== 'reais' && quantia.valor >= 50;
  return { ...quantia, medida, valor: emMilesimos ? quantia.valor / 1000 : quantia.valor };
}
