import { comLiga, type Dicionario } from './dicionario.ts';
import { lerEscrita, type Palavra } from './escrita.ts';
import { seExcluem } from './palavras/seExcluem.ts';
import { bitsDe, type DoNome, type Mencao, type Registrado, type Registro } from './registro.ts';

/** How some words of a term are found in a product. */
interface Achado {
  de: number;
  ate: number;
  quanto: number;
  como: Como;
  /** The words of the product's name that say it, a bit for each. */
  onde: number;
  /** The other name by which it was found. */
  pelo: string;
}

type Como = 0 | 1 | 2 | 3 | 4 | 5 | 6;
const NA_PRATELEIRA = 2;
const OUTRO_NOME = 3;
const DO_TIPO = 4;
const TALVEZ = 5;
const SO_O_GERAL = 6;
const COMOS = { mesmo: OUTRO_NOME, tipo: DO_TIPO, talvez: TALVEZ, geral: SO_O_GERAL } as const;

/** What there is to say of a product as the thing that a term means. */
export interface Medido {
  lugar: number;
  medidas: Record<string, number>;
  /** The words of the term that it doesn't say. */
  sobram: readonly string[];
  /** What speaks for or against it word by word, to be weighed by what was learnt. */
  tracos: { semExplicar: readonly string[]; semDizer: readonly string[]; pares: readonly string[] };
}

const PORTES: readonly (readonly [RegExp, number])[] = [
  [/^(?:mini|pp|broto|brotinho|individual)$/, 0.5],
  [/^(?:pequen\w*|peq\w*|pq\w?|p|menor\w*)$/, 1],
  [/^(?:medi[oa]s?|med|m)$/, 2],
  [/^(?:grand\w*|gd\w?|gde|gr|g|maior\w*)$/, 3],
  [/^(?:gigante|familia|gg|xg|extra ?grande|big|jumbo|max)$/, 4],
];
const porteDe = (palavra: string): number => PORTES.find(([forma]) => forma.test(palavra))?.[1] ?? 0;
/** "Combinadão", where one is bigger; "limão" is a word of its own. */
const pelaTerminacao = (palavra: string, { conhece }: Dicionario): number =>
  palavra.length < 5 || conhece(palavra)
    ? 0
    : /(?:ona|ao)$/.test(palavra)
      ? 3
      : /inh[ao]$/.test(palavra)
        ? 1
        : 0;

function quantosBits(bits: number): number {
  let quantos = 0;
  for (let restam = bits; restam !== 0; quantos++) restam &= restam - 1;
  return quantos;
}

const perto = (um: number, outro: number): boolean => Math.abs(um - outro) <= Math.max(um, outro) * 0.02;
const quase = (um: number, outro: number): boolean => Math.abs(um - outro) <= Math.max(um, outro) * 0.13;

/** A "cartãozinho" is a card, where nothing is called just so; a "pãozinho" is one kind of bread. */
const PEQUENO = /^(?!pa)([a-z]{2,})(?:ao|oe)zinh[oa]s?$/;

/** All products that say anything of a term, measured; with `entre` all of those, whatever they say. */
export function medirTermo(
  termo: string,
  registro: Registro,
  dicionario: Dicionario,
  entre?: ReadonlySet<number>,
): { palavras: readonly Palavra[]; medidos: Medido[] } {
  const palavras = lerEscrita(termo).map((uma) => {
    const escrita = registro.escritaEm(uma.palavra).some(({ como }) => como === 0);
    const palavra = escrita ? uma.palavra : uma.palavra.replace(PEQUENO, '$1ao');
    // "Um espetim": so people speak in Minas.
    const mineira = /^[a-z]{3,}im$/.test(palavra) && !dicionario.conhece(palavra);
    return { ...uma, palavra: mineira ? `${palavra.slice(0, -2)}inho` : palavra };
  });
  const nomes = dicionario.nomesEm(palavras.map((uma) => dicionario.corrigir(comLiga(uma))));
  const achados = acharEmTodos(palavras, nomes, registro, dicionario, entre);
  // Of an empty bottle nobody means one who does not say so.
  if (!entre && !palavras.some(dizVazio))
    for (const lugar of achados.keys())
      if (registro.produtos[lugar]?.nome.some(dizVazio)) achados.delete(lugar);
  // "Limão siciliano" is one thing, and no lemon.
  const juntas = nomes.flatMap(({ de, ate }) => (ate - de > 1 ? bitsDe(de, ate) : []));
  const lugares = entre ?? achados.keys();
  const cobertos = [...lugares].map((lugar) => {
    const coberta = cobrir(palavras, achados.get(lugar) ?? []);
    return { lugar, coberta, cobre: coberta.reduce((soma, um) => soma + um.quanto * (um.ate - um.de), 0) };
  });
  cobertos.sort((a, b) => b.cobre - a.cobre || a.lugar - b.lugar);
  const melhor = cobertos[0]?.cobre ?? 0;
  const dizTudo = melhor > palavras.filter(({ medida }) => !medida).length * 0.9;
  const emMuitos = dizTudo && registro.produtos.length > MUITOS;
  const pouco = entre ? 0 : melhor * (emMuitos ? DIZ_MENOS : DIZ_POUCO);
  const inteiras = dicionario
    .porInteiro(palavras)
    .map((uma, i) => uma[0]?.palavras.join(' ') || comLiga(palavras[i] as Palavra));
  return {
    palavras,
    medidos: cobertos.slice(0, MAIS_QUE_ISSO_NINGUEM_QUER).flatMap(({ lugar, coberta, cobre }) => {
      const produto = registro.produtos[lugar];
      return produto && cobre >= pouco
        ? medir(lugar, produto, { palavras, inteiras, juntas }, coberta, dicionario)
        : [];
    }),
  };
}

const dizVazio = ({ palavra }: { palavra: string }): boolean =>
  /^(?:vazi[oa]|casco|vasilhame)$/.test(palavra);

interface Lido {
  palavras: readonly Palavra[];
  inteiras: readonly string[];
  juntas: readonly number[];
}

const MAIS_QUE_ISSO_NINGUEM_QUER = 60;
/** In a supermarket dozens of things share a word with the one that says them all: no time is lost on them. */
const MUITOS = 500;
const DIZ_MENOS = 0.7;
/** Beside another that says twice as much nobody means it. */
const DIZ_POUCO = 0.5;

/** Where products say the words of a term, by product. With `entre`, none of them is left out for saying little. */
function acharEmTodos(
  palavras: readonly Palavra[],
  nomes: ReturnType<Dicionario['nomesEm']>,
  registro: Registro,
  dicionario: Dicionario,
  entre: ReadonlySet<number> | undefined,
): Map<number, Achado[]> {
  const porPalavra = palavras.map((uma) => (uma.medida ? [] : mencoesDe(uma, registro, dicionario)));
  const peloNome = nomes.flatMap(({ de, ate, outros }) =>
    outros.map(({ palavras: nome, como }) => ({ de, ate, como, nome, onde: registro.dizemTudo(nome) })),
  );
  // Half a supermarket has one word of a long name: only what says about as much as the best is looked at closely.
  const dizem = new Float32Array(registro.produtos.length);
  let melhor = 0;
  for (const mencoes of porPalavra)
    for (const [lugar, { quanto }] of mencoes) {
      const soma = (dizem[lugar] ?? 0) + quanto;
      dizem[lugar] = soma;
      if (soma > melhor) melhor = soma;
    }
  for (const { de, ate, onde } of peloNome)
    for (const [lugar, { quanto }] of onde) dizem[lugar] = (dizem[lugar] ?? 0) + quanto * (ate - de);
  const pouco = melhor * DIZ_POUCO;

  const todos = new Map<number, Achado[]>();
  const importa = (lugar: number) => (entre ? entre.has(lugar) : (dizem[lugar] ?? 0) >= pouco);
  const anotar = (lugar: number, achado: Achado) => {
    const ja = todos.get(lugar);
    if (ja) ja.push(achado);
    else todos.set(lugar, [achado]);
  };
  for (const [i, mencoes] of porPalavra.entries()) {
    for (const [lugar, { de, ate, quanto, como }] of mencoes)
      if (importa(lugar)) anotar(lugar, { de: i, ate: i + 1, quanto, como, onde: bitsDe(de, ate), pelo: '' });
    const [uma, seguinte] = [palavras[i], palavras[i + 1]];
    // "Mata bicheira", which the shop writes as one.
    if (uma && seguinte && !uma.medida && !seguinte.medida)
      for (const { lugar, de, ate, quanto, como } of registro.escritaEm(`${uma.palavra}${seguinte.palavra}`))
        if (como === 0) anotar(lugar, { de: i, ate: i + 2, quanto, como, onde: bitsDe(de, ate), pelo: '' });
  }
  for (const { de, ate, como, nome, onde: dizemNome } of peloNome)
    for (const [lugar, { quanto, onde }] of dizemNome)
      if (importa(lugar))
        anotar(lugar, {
          de,
          ate,
          quanto: quanto * PELO_OUTRO[como],
          como: COMOS[como],
          onde,
          pelo: nome.join(' '),
        });
  return todos;
}

/** The surest mention of a word in each product, by itself or as the whole word that it is short for. */
function mencoesDe(uma: Palavra, registro: Registro, dicionario: Dicionario): ReadonlyMap<number, Mencao> {
  const escrita = comLiga(uma);
  const delas = registro.mencoesDe(escrita);
  const inteira = dicionario.conhece(escrita) ? undefined : dicionario.porInteiro([uma])[0]?.[0];
  if (inteira?.palavras.length !== 1 || inteira.quanto <= 0.8) return delas;
  const todas = new Map(delas);
  for (const [lugar, mencao] of registro.mencoesDe(inteira.palavras[0] ?? '')) {
    const quanto = mencao.quanto * POR_INTEIRO;
    if (quanto > (todas.get(lugar)?.quanto ?? 0)) todas.set(lugar, { ...mencao, quanto });
  }
  return todas;
}

const POR_INTEIRO = 0.93;

const PELO_OUTRO = { mesmo: 0.95, tipo: 0.9, talvez: 0.7, geral: 0.45 } as const;

const DIZ_MAIS = 0.004;

/** The findings that explain most of a term without saying any word of it twice. */
function cobrir(palavras: readonly Palavra[], achados: readonly Achado[]): Achado[] {
  const melhores: { vale: number; achados: Achado[] }[] = [{ vale: 0, achados: [] }];
  for (let ate = 1; ate <= palavras.length; ate++) {
    let melhor = melhores[ate - 1] ?? { vale: 0, achados: [] };
    for (const um of achados) {
      if (um.ate !== ate) continue;
      const antes = melhores[um.de];
      if (!antes) continue;
      const vale =
        antes.vale +
        um.quanto * (um.ate - um.de) +
        // "Cacetinho" is "pão francês" rather than only "pão".
        quantosBits(um.onde) * DIZ_MAIS -
        (um.como > NA_PRATELEIRA ? 0.02 : 0);
      if (vale > melhor.vale) melhor = { vale, achados: [...antes.achados, um] };
    }
    melhores.push(melhor);
  }
  return melhores.at(-1)?.achados ?? [];
}

function medir(
  lugar: number,
  { nome, juntas: doProduto, prateleira }: Registrado,
  { palavras, inteiras, juntas }: Lido,
  coberta: readonly Achado[],
  dicionario: Dicionario,
): Medido {
  const explicado = new Float64Array(palavras.length);
  const comos = new Int8Array(palavras.length).fill(-1);
  let onde = 0;
  const pares: string[] = [];
  for (const um of coberta) {
    for (let i = um.de; i < um.ate; i++) {
      explicado[i] = um.quanto;
      comos[i] = um.como;
    }
    onde |= um.onde;
    const dito = inteiras.slice(um.de, um.ate).join(' ');
    if (um.pelo) pares.push(`d:${dito}>${um.pelo}`);
    else if (um.quanto < 0.93 && um.como < NA_PRATELEIRA)
      pares.push(
        `s:${dito}>${nome
          .filter((_, i) => um.onde & (1 << i))
          .map((uma) => uma.palavra)
          .join(' ')}`,
      );
  }

  // Measures and numbers.
  let iguais = 0;
  let contrarias = 0;
  let caladas = 0;
  const pelaPalavra = Math.max(0, ...palavras.map(({ palavra }) => porteDe(palavra)));
  const porteDito =
    pelaPalavra || Math.max(0, ...palavras.map(({ palavra }) => pelaTerminacao(palavra, dicionario)));
  for (const [i, { medida, numero }] of palavras.entries()) {
    if (medida) {
      const delas = nome.filter((uma) => uma.medida?.grandeza === medida.grandeza);
      // "Meio litro", of a "SUCO 500": what has no unit is in grams or millilitres.
      const semUnidade = /^(?:volume|peso)$/.test(medida.grandeza) ? medida.valor : numero;
      const ehONumero = (uma: DoNome) => uma.numero === numero || (!uma.medida && uma.numero === semUnidade);
      const mesmoNumero = nome.some((uma) => ehONumero(uma) && uma.medida?.grandeza !== medida.grandeza);
      const serve = delas.some((uma) => perto(uma.medida?.valor ?? 0, medida.valor))
        ? 1
        : delas.some((uma) => quase(uma.medida?.valor ?? 0, medida.valor))
          ? 0.8
          : mesmoNumero && delas.length === 0
            ? 0.75
            : 0;
      explicado[i] = serve;
      if (serve) {
        iguais += serve;
        for (const [j, uma] of nome.entries())
          if (uma.medida?.grandeza === medida.grandeza || ehONumero(uma)) onde |= 1 << j;
      } else if (delas.length > 0) contrarias++;
      else caladas++;
    } else if (numero !== undefined) {
      const j = nome.findIndex((uma) => uma.numero === numero);
      if (j >= 0) {
        explicado[i] = 1;
        onde |= 1 << j;
        iguais++;
      } else if (!explicado[i]) {
        if (nome.some((uma) => uma.numero !== undefined)) contrarias++;
        else caladas++;
      }
    }
  }
  const porteDela = Math.max(0, ...nome.map(({ palavra, inteira }) => porteDe(palavra) || porteDe(inteira)));
  if (porteDito && porteDela && Math.abs(porteDito - porteDela) <= 0.5)
    for (const [i, { palavra }] of palavras.entries())
      if (porteDe(palavra)) explicado[i] = Math.max(0.9, explicado[i] ?? 0);

  const cabeca = nome.find((_, i) => onde & (1 << i))?.inteira ?? '';
  const primeira = nome.findIndex((_, i) => onde & (1 << i));
  const semExplicar: string[] = [];
  const falta = palavras.flatMap((uma, i) =>
    (explicado[i] ?? 0) < 0.35 ? { uma, inteira: inteiras[i] ?? '' } : [],
  );
  for (const { uma, inteira } of falta) {
    const dita = uma.medida ? uma.medida.grandeza : inteira;
    semExplicar.push(
      `n:${dita}`,
      `n:${dita}|${cabeca}`,
      `n:(${uma.liga})${dicionario.conhece(comLiga(uma)) ? 'c' : ''}`,
    );
  }
  const calada: DoNome[] = nome.filter((_, i) => !(onde & (1 << i)));
  const semDizer: string[] = [];
  for (const uma of calada) {
    const dela = uma.medida
      ? uma.medida.grandeza
      : uma.numero
        ? '9'
        : uma.numero === 0
          ? 'zero'
          : uma.inteira;
    semDizer.push(`c:${dela}`, `c:${dela}|${cabeca}`, `c:(${uma.liga})`);
    for (const { uma: dita, inteira } of falta)
      if (!dita.medida) pares.push(`u:${inteira}>${uma.medida ? uma.palavra : uma.inteira}`);
  }

  const gerais = coberta.filter(({ como }) => como === SO_O_GERAL);
  /** How many words are missing of names that are begun. */
  const partidas = (todas: readonly number[], ditas: number) =>
    Math.max(0, ...todas.map((uma) => ((uma & ditas) === 0 ? 0 : quantosBits(uma & ~ditas))));
  const explicadasEmBits = explicado.reduce(
    (bits, quanto, i) => (quanto >= 0.35 ? bits | (1 << i) : bits),
    0,
  );
  const nomeadas = [...palavras.keys()].filter(
    (i) => !palavras[i]?.medida && !porteDe(palavras[i]?.palavra ?? ''),
  );
  const ditas = nomeadas.map((i) => explicado[i] ?? 0);
  const explicadas = ditas.filter((quanto) => quanto > 0);
  const primeiraDita = nomeadas[0] ?? 0;
  // "Cabo de enxada" is no hoe with its handle.
  const dizAPrimeira = coberta.find(({ de, ate }) => de <= primeiraDita && primeiraDita < ate)?.onde ?? 0;
  const lugarDaPrimeira = nome.findIndex((_, i) => dizAPrimeira & (1 << i));
  const soma = (todos: readonly number[]) => todos.reduce((ate, um) => ate + um, 0);
  const doNome = nome.filter((uma) => !uma.medida && uma.numero === undefined);
  const doTipo = (grandeza: string) =>
    nome.find((uma) => uma.medida?.grandeza === grandeza)?.medida?.valor ?? 0;
  const numero = nome.find((uma) => uma.numero !== undefined && !uma.medida)?.numero ?? 0;
  return {
    lugar,
    sobram: falta.map(({ uma }) => uma.palavra),
    tracos: { semExplicar, semDizer, pares },
    medidas: {
      ditas: nomeadas.length,
      cobre: nomeadas.length > 0 ? soma(ditas) / nomeadas.length : 0,
      faltam: ditas.length - explicadas.length,
      pior: explicadas.length > 0 ? Math.min(...explicadas) : 0,
      primeira: explicado[primeiraDita] ?? 0,
      comoPrimeira: comos[primeiraDita] ?? -1,
      lugarDaPrimeira,
      primeiraVemJunto: Number(/^(?:com|para)$/.test(nome[lugarDaPrimeira]?.liga ?? '')),
      ultima: explicado[nomeadas.at(-1) ?? 0] ?? 0,
      pelaPrateleira: coberta.filter(({ como }) => como === NA_PRATELEIRA).length,
      peloOutroNome: coberta.filter(({ como }) => como === OUTRO_NOME).length,
      peloTipo: coberta.filter(({ como }) => como === DO_TIPO).length,
      talvez: coberta.filter(({ como }) => como === TALVEZ).length,
      peloGeral: gerais.length,
      // "TIXAN" is washing powder, and no Omo.
      irmas: calada.filter(({ inteira }) => gerais.some(({ pelo }) => dicionario.ehDoTipo(inteira, pelo)))
        .length,
      faltaSem: falta.filter(({ uma }) => uma.liga === 'sem').length,
      faltaCom: falta.filter(({ uma }) => uma.liga === 'com').length,
      faltaPara: falta.filter(({ uma }) => uma.liga === 'para').length,
      faltaConhecida: falta.filter(({ uma }) => dicionario.conhece(comLiga(uma))).length,
      // "Prato raso", of a deep one.
      excluem: falta.filter(({ inteira }) => calada.some((uma) => seExcluem(inteira, uma.inteira))).length,
      termoPartido: partidas(juntas, explicadasEmBits),
      nomePartido: partidas(doProduto, onde),
      medidasIguais: iguais,
      medidasContrarias: contrarias,
      medidasCaladas: caladas,
      porteDito,
      pelaTerminacao: Number(porteDito !== pelaPalavra),
      porte: porteDito && porteDela ? Math.abs(porteDito - porteDela) : -1,
      porteCalado: porteDito ? 0 : porteDela,
      lugarNoNome: primeira,
      caladas: calada.filter((uma) => !uma.medida && uma.numero === undefined).length,
      caladasComLiga: calada.filter((uma) => uma.liga !== '').length,
      caladasSem: calada.filter((uma) => uma.liga === 'sem').length,
      caladasDeMedida: calada.filter((uma) => uma.medida !== undefined).length,
      noNome: doNome.length,
      parteDoNome:
        doNome.length > 0
          ? 1 - calada.filter((uma) => !uma.medida && uma.numero === undefined).length / doNome.length
          : 0,
      // A tank of 1000 litres is not a thousand times as likely, or unlikely, as a bottle.
      volume: Math.log1p(doTipo('volume')),
      peso: Math.log1p(doTipo('peso')),
      conta: Math.log1p(doTipo('conta')),
      comprimento: Math.log1p(doTipo('comprimento')),
      numero: Math.log1p(numero),
      // "SUCO LARANJA 300" needs no unit.
      tamanho: Math.log1p(doTipo('volume') || doTipo('peso') || (numero >= 100 ? numero : 0)),
      temPrateleira: prateleira.length > 0 ? 1 : 0,
    },
  };
}
