import { medidaQueSepara } from '../../../lingua/medidas.ts';
import type { Procuravel } from '../tipos.ts';
import { abrirIndice, type Indice, type Lido } from './indice.ts';
import { COMUNS, lerMedida, lerNome, type Peca, SEM } from './nome.ts';
import { noSingular } from './plural.ts';
import { CHAMADAS_PELO_TAMANHO, SOZINHAS } from './sinonimos.ts';

/** What a shop has of something that somebody named. */
export interface Procurado<T> {
  /**
   * `certo`: it is one of these, and of several only she can tell which. `palpite`: it may be one of these, and nobody
   * sells it unasked. `nada`: the shop has no such thing.
   */
  como: 'certo' | 'palpite' | 'nada';
  achados: readonly T[];
  /** How well they fit, from 0 to 1. */
  pontos: number;
  /** Her words held more than any name can: "saia 38", "capinha do moto". */
  sobrou: boolean;
  /** What else of its kind there is, where nothing was found: to be told, never to be sold in its place. */
  parecidos: readonly T[];
}

export interface Procura<T> {
  (termo: string): Procurado<T>;
  /** Only among these, where a word that tells them apart is name enough: "a de 2 litros". */
  entre(termo: string, quais: readonly T[]): Procurado<T>;
  /** Whether a term names a thing, and no package or way of wanting it. */
  nomeia(termo: string): boolean;
  /** All that is called by the same word as a term: "coca", of "coca lata". */
  daEspecie(termo: string): readonly T[];
}

/** From here on there is no doubt left but which of several. */
const CERTO = 0.88;
const PALPITE = 0.6;
/** Products so close to each other fit equally well. */
const MARGEM = 0.05;
/** Whoever wants this kind says so: "coca lata" is the plain one. */
const SO_QUANDO_DITO = new Set(
  'zero diet light descafeinado vegano vegetariano sem-lactose sem-alcool sem-acucar'.split(' '),
);
/** A box of cans is another thing than a can; a carton of milk is not. */
const VARIAS = new Set(['caixa', 'fardo']);
const deVarias = ({ palavra }: Peca): boolean => palavra.startsWith('#u') && palavra !== '#u1';
const FALTA_POUCO = 0.06;

const PESO = { nome: 1, medida: 0.7, tamanho: 0.7, embalagem: 0.4, enfeite: 0.2 } as const;
const SEM_PESO = 0.05;

interface Nota {
  lugar: number;
  pontos: number;
  /** By word of the term, how well the product explains it; less than nothing where it says the opposite. */
  deCada: readonly number[];
}

/** The one way from a customer's words to products, best ones first. */
export function abrirProcura<T extends Procuravel>(
  lista: readonly T[],
  serve: (registro: T) => boolean = () => true,
): Procura<T> {
  const indice = abrirIndice(lista);

  const quais = (notas: readonly Nota[]): T[] => notas.flatMap(({ lugar }) => lista[lugar] ?? []);
  const avaliar = (pecas: readonly Peca[], entre?: ReadonlySet<number>): Nota[] =>
    pontuar(pecas, indice, entre).filter(({ lugar }) => {
      const registro = lista[lugar];
      return registro !== undefined && serve(registro);
    });

  function procurar(pecas: readonly Peca[], entre?: ReadonlySet<number>): Procurado<T> {
    const notas = avaliar(pecas, entre);
    const [melhor] = notas;
    if (!melhor || (!entre && semNomeNenhum(pecas) && !ehQuaseTudo(notas))) return NADA;
    // "A normal", of one with and one without sugar.
    if (
      entre &&
      pecas.every(({ palavra }) => COMUNS.has(palavra)) &&
      notas.every(({ deCada }) => !deCada[0])
    ) {
      const comuns = notas.filter(({ pontos }) => pontos === melhor.pontos);
      return { ...NADA, como: 'certo', achados: quais(osMaisCurtos(comuns)), pontos: 1 };
    }
    const iguais = notas.filter(({ pontos }) => pontos > melhor.pontos - MARGEM);
    const tamanho = pecas.findIndex(({ tipo }) => tipo === 'tamanho');
    if (tamanho >= 0 && (entre || pecas.length > 1) && iguais.every(({ deCada }) => !deCada[tamanho])) {
      const resto = pecas.toSpliced(tamanho, 1);
      const todas: Procurado<T> = { ...NADA, como: 'certo', achados: quais(notas), pontos: 1 };
      const sem = resto.length > 0 ? procurar(resto, entre) : todas;
      const achados = doTamanho(sem.achados, pecas[tamanho]?.palavra ?? '');
      const separou = achados.length < sem.achados.length;
      return sem.como === 'certo' && !separou && entre ? NADA : { ...sem, achados };
    }
    // A bottle is no can, and 5 kg are no 1 kg.
    if (melhor.deCada.some((um) => um < 0)) return { ...NADA, parecidos: quais(daCabeca(pecas, notas)) };
    const cabeca = pecas.findIndex(({ tipo }) => tipo === 'nome');
    const faltou = pecas.some(
      ({ tipo, depoisDe }, i) => tipo !== 'enfeite' && depoisDe !== 'para' && (melhor.deCada[i] ?? 0) < 0.5,
    );
    if (faltou && !entre) {
      const parentes = daCabeca(pecas, notas);
      const nomeiam = pecas.filter((uma, i) => (melhor.deCada[i] ?? 0) >= 0.5 || !soDizComo(uma, parentes));
      if (parentes.length > 0 && nomeiam.length < pecas.length) return { ...procurar(nomeiam), sobrou: true };
    }
    // "De carne" is all of "pastel de carne" but what it is of.
    const deQue = entre !== undefined || pecas[0]?.depoisDe === 'de';
    const inteiros = iguais.filter(({ lugar }) =>
      indice.lidos[lugar]?.nomes.some((nome) => cobre(pecas, deQue ? nome.slice(1) : nome, indice)),
    );
    const ditaComum = pecas.some(({ palavra }, i) => COMUNS.has(palavra) && !melhor.deCada[i]);
    const achados = quais(inteiros.length > 0 ? inteiros : ditaComum ? osMaisCurtos(iguais) : iguais);
    const { pontos } = melhor;
    if (!faltou && pontos >= CERTO) return { ...NADA, como: 'certo', achados, pontos };
    if (!faltou && pontos >= PALPITE) return { ...NADA, como: 'palpite', achados, pontos };
    // "Com catupiry", where there is only the plain one.
    const soSemIsso = pecas.every(
      ({ tipo, depoisDe }, i) => tipo === 'enfeite' || depoisDe === 'com' || (melhor.deCada[i] ?? 0) >= CERTO,
    );
    const daEspecie = cabeca < 0 || (melhor.deCada[cabeca] ?? 0) >= 0.5;
    if (((inteiros.length > 0 && !deQue) || (soSemIsso && !entre)) && daEspecie && pontos >= 0.5)
      return { ...NADA, como: 'palpite', achados, pontos };
    return { ...NADA, parecidos: quais(daCabeca(pecas, notas)) };
  }

  /** "Um de 500", where there is little but açaí. */
  function ehQuaseTudo(notas: readonly Nota[]): boolean {
    const primeira = ({ lugar }: Nota) => indice.lidos[lugar]?.nomes[0]?.[0]?.palavra;
    const qual = notas[0] && primeira(notas[0]);
    const dela = indice.lidos.filter(({ nomes }) => nomes[0]?.[0]?.palavra === qual).length;
    return notas.every((nota) => primeira(nota) === qual) && dela * 5 >= lista.length;
  }

  /** "Coxinha simples", of one with and one without cheese. */
  function osMaisCurtos(notas: readonly Nota[]): readonly Nota[] {
    const palavras = ({ lugar }: Nota) =>
      indice.lidos[lugar]?.nomes[0]?.filter(({ tipo }) => tipo === 'nome').length ?? 0;
    const menos = Math.min(...notas.map(palavras));
    return notas.filter((nota) => palavras(nota) === menos);
  }

  /** Colours, sizes and whose it is, where no name of the kind tells any. */
  function soDizComo({ palavra, tipo, depoisDe }: Peca, parentes: readonly Nota[]): boolean {
    if (depoisDe === 'do') return true;
    const classe = [CORES, TAMANHOS, NUMERACAO].find((uma) => uma.test(palavra));
    return (
      classe !== undefined &&
      tipo !== 'medida' &&
      !parentes.some(({ lugar }) =>
        [...(indice.lidos[lugar]?.palavras ?? [])].some((uma) => classe.test(uma)),
      )
    );
  }

  const daCabeca = (pecas: readonly Peca[], notas: readonly Nota[]): Nota[] => {
    const cabeca = pecas.findIndex(({ tipo }) => tipo === 'nome');
    return notas.filter(({ deCada }) => (deCada[cabeca] ?? 0) >= CERTO);
  };
  const ler = (termo: string) => entender(lerNome(termo), indice);
  /** "Lanche smash duplo" is a smash, and "2 lanches" any. */
  function semGenero(pecas: readonly Peca[]): Procurado<T> {
    const [primeira, ...resto] = pecas;
    const achado = procurar(pecas);
    const soGenero = achado.como !== 'nada' || !GENEROS.has(noSingular(primeira?.palavra ?? ''));
    return soGenero || semNomeNenhum(resto) ? achado : procurar(resto);
  }

  return Object.assign((termo: string) => semGenero(ler(termo)), {
    entre: (termo: string, estes: readonly T[]) =>
      procurar(ler(termo), new Set(estes.map((um) => lista.indexOf(um)))),
    nomeia: (termo: string) =>
      ler(termo).some(
        ({ tipo, palavra }) => (tipo !== 'enfeite' || COMUNS.has(palavra)) && palavra !== 'caixa',
      ),
    daEspecie(termo: string) {
      const cabeca = ler(termo).find(({ tipo }) => tipo === 'nome');
      return cabeca ? quais(daCabeca([cabeca], avaliar([cabeca]))) : [];
    },
  });
}

const CORES =
  /^(?:pret|branc|azul|vermelh|verd|amarel|ros|rox|cinza|marrom|laranj|bege|lilas|dourad|pratead|transparent|nude|vinho)[aeo]?s?$/;
const TAMANHOS = /^(?:pequeno|medio|grande|gigante)$/;
const NUMERACAO = /^\d{1,2}$/;

const GENEROS = new Set(
  'lanche salgado doce bebida prato sanduiche hamburguer remedio produto bife'.split(' '),
);

const NADA = { como: 'nada', achados: [], pontos: 0, sobrou: false, parecidos: [] } as const;

/** "De 2 litros", "a garrafa". Whoever wants "12 long neck" has said what it is. */
const semNomeNenhum = (pecas: readonly Peca[]): boolean =>
  pecas.every(
    ({ tipo, palavra }) =>
      /^\d{3,}$/.test(palavra) ||
      (tipo !== 'nome' && tipo !== 'tamanho' && !['longneck', 'latao', 'galao'].includes(palavra)),
  );

/** Of things that only their measures tell apart, those of a size: the biggest is "grande". */
export function doTamanho<T extends { nome: string }>(quais: readonly T[], tamanho: string): readonly T[] {
  const medidas = medidaQueSepara(quais.map(({ nome }) => nome));
  if (!medidas) return quais;
  const emOrdem = [...new Set(medidas)].sort((a, b) => a - b);
  const meio = emOrdem[Math.floor((emOrdem.length - 1) / 2)];
  const qual = /^(?:grande|gigante)$/.test(tamanho)
    ? emOrdem.at(-1)
    : tamanho === 'medio'
      ? meio
      : emOrdem[0];
  return quais.filter((_, i) => medidas[i] === qual);
}

const LETRAS_DE_DUAS = 24;

/** The words of a term in the shop's own: "xbacon" is "x bacon" where there is one. */
function entender(cruas: readonly Peca[], { semelhantes, mencoes, nomeadas }: Indice): Peca[] {
  const semNome = cruas.every(({ tipo }) => tipo !== 'nome');
  const pecas = cruas.map((uma) =>
    semNome && nomeadas.has(uma.palavra) ? { ...uma, tipo: 'nome' as const } : uma,
  );
  const nomes = pecas.filter(({ tipo }) => tipo === 'nome');
  const sozinha = nomes.length === 1 ? SOZINHAS.get(noSingular(nomes[0]?.palavra ?? '')) : undefined;
  if (sozinha && mencoes.has(sozinha))
    return pecas.map((uma) => (uma.tipo === 'nome' ? { ...uma, palavra: sozinha } : uma));
  return pecas.flatMap((uma) => {
    const outroNome = nomes.length > 1 || (uma.palavra === 'litrao' && !mencoes.has(uma.palavra));
    const tamanho = outroNome ? CHAMADAS_PELO_TAMANHO.get(uma.palavra) : undefined;
    if (tamanho) return { ...uma, palavra: tamanho, tipo: 'medida' as const };
    if (
      uma.tipo !== 'nome' ||
      uma.palavra.length < 4 ||
      uma.palavra.length > LETRAS_DE_DUAS ||
      [...semelhantes(uma.palavra).values()].some((um) => um >= 0.89)
    )
      return uma;
    for (let i = 1; i < uma.palavra.length - 2; i++) {
      const [a, b] = [uma.palavra.slice(0, i), uma.palavra.slice(i)];
      if ((i >= 3 || a === 'x') && mencoes.has(a) && (mencoes.has(b) || mencoes.has(noSingular(b))))
        return [
          { ...uma, palavra: a },
          { ...uma, palavra: b },
        ];
    }
    return uma;
  });
}

function pontuar(pecas: readonly Peca[], indice: Indice, entre?: ReadonlySet<number>): Nota[] {
  const { lidos, mencoes, semelhantes } = indice;
  const cabeca = entre || pecas[0]?.depoisDe ? -1 : pecas.findIndex(({ tipo }) => tipo === 'nome');
  const notas = new Map<number, number[]>();
  const anotar = (lugar: number, i: number, quanto: number) => {
    if (entre && !entre.has(lugar)) return;
    const deCada = notas.get(lugar) ?? new Array<number>(pecas.length).fill(0);
    notas.set(lugar, deCada);
    if ((deCada[i] ?? 0) < quanto) deCada[i] = quanto;
  };
  for (const [i, { palavra, tipo }] of pecas.entries()) {
    for (const [outra, quanto] of palavra.startsWith('#') ? [[palavra, 1] as const] : semelhantes(palavra)) {
      // "Lata" is no short "latão".
      if (tipo !== 'nome' && quanto < 0.93) continue;
      for (const { lugar, nomeia } of mencoes.get(outra) ?? [])
        anotar(lugar, i, juntar(quanto, i === cabeca ? nomeia : Math.max(nomeia, PELO_MENOS)));
    }
  }
  if (entre) for (const lugar of entre) anotar(lugar, 0, 0);
  // "Jogo de pastilha" is a "PASTILHA": what no name of the kind says tells nothing apart.
  const pesos = pecas.map(({ tipo, depoisDe, palavra }, i) => {
    if (tipo !== 'enfeite' && depoisDe !== 'para') return PESO[tipo];
    const separa = [...notas.values()].some(
      (deCada) => deCada[i] && (cabeca < 0 || (deCada[cabeca] ?? 0) > 0.5),
    );
    return separa || palavra === 'pacote' ? PESO.enfeite : SEM_PESO;
  });
  const total = pesos.reduce((soma, peso) => soma + peso, 0);
  const lista: Nota[] = [];
  for (const [lugar, deCada] of notas) {
    const lido = lidos[lugar];
    if (!lido) continue;
    let soma = 0;
    for (const [i, peca] of pecas.entries()) {
      const quanto = deCada[i] || semDizer(peca, lido);
      deCada[i] = quanto;
      soma += Math.max(0, quanto) * (pesos[i] ?? 0);
    }
    let pontos = soma / total;
    for (const palavra of lido.palavras) {
      const calada = SO_QUANDO_DITO.has(palavra) || (VARIAS.has(palavra) && lido.medidas.some(deVarias));
      if (calada && !pecas.some((peca) => peca.palavra === palavra)) pontos -= FALTA_POUCO;
    }
    lista.push({ lugar, pontos, deCada });
  }
  return lista.sort((a, b) => b.pontos - a.pontos || a.lugar - b.lugar);
}

/** A word that is surely meant names as well as it stands; a doubtful one in a doubtful place says little. */
const juntar = (quanto: number, nomeia: number): number =>
  quanto > 0.85 ? Math.min(quanto, nomeia) : quanto * nomeia;

/** Behind the first word it matters little where a word stands. */
const PELO_MENOS = 0.97;

/** What a product shows without writing it: "2 litros" is no can. */
function semDizer({ tipo, palavra }: Peca, { medidas, palavras }: Lido): number {
  const lidas = medidas.flatMap(({ palavra: uma }) => lerMedida(uma) ?? []);
  const volume = lidas.find(({ grandeza }) => grandeza === 'v')?.valor ?? 0;
  const tem = (...quais: readonly string[]) => quais.some((qual) => palavras.has(qual));
  const deGarrafa = volume >= 550 && volume <= 3300;
  const pedida = lerMedida(palavra);
  if (pedida) {
    const delas = lidas.filter(({ grandeza }) => grandeza === pedida.grandeza);
    if (delas.length === 0) return 0.5;
    return delas.some(({ valor }) => perto(valor, pedida.valor)) ? 0.9 : NAO;
  }
  if (tipo === 'nome' && /^\d/.test(palavra)) return medidas.some(({ numero }) => numero === palavra) ? 1 : 0;
  if (palavra.startsWith(SEM)) return tem(palavra.slice(SEM.length)) ? 0 : 0.9;
  switch (palavra) {
    case 'pequeno':
      return tem('broto', 'mini') ? 0.9 : 0;
    case 'lata':
      return tem('garrafa', 'longneck', 'pet') || deGarrafa ? NAO : volume > 400 && volume < 550 ? 0.6 : 0.85;
    case 'latao':
      return tem('garrafa', 'longneck', 'pet') || deGarrafa || (volume > 0 && volume < 400) ? NAO : 0.85;
    case 'garrafa':
    case 'pet':
      return tem('lata', 'latao') ? NAO : 0.85;
    case 'longneck':
      return tem('lata', 'latao') || volume > 400 ? NAO : 0.85;
    case 'pacote':
      return tem('caixa', 'fardo') || !tem('lata', 'latao', 'longneck', 'garrafa') ? 1 : 0;
    case 'caixa':
    case 'fardo':
      // A shop without the box must not sell one can in its place; a box of chocolates is one.
      if (lidas.some(({ grandeza, valor }) => grandeza === 'u' && valor > 1)) return 0.9;
      return tem('lata', 'latao', 'longneck', 'garrafa', 'cerveja') || (volume > 0 && volume < 700)
        ? NAO
        : 0.85;
    default:
      return 0;
  }
}

const NAO = -1;

/** "Um litro de óleo" holds 900 ml, and 269 are no 250. */
const perto = (um: number, outro: number): boolean => outro >= 900 && Math.abs(um - outro) <= outro * 0.12;

/** Whether a term says all of a name but its size and its package. */
function cobre(pecas: readonly Peca[], nome: readonly Peca[], { semelhantes }: Indice): boolean {
  return nome.every(
    ({ tipo, palavra }) =>
      (tipo !== 'nome' && !COMUNS.has(palavra)) ||
      pecas.some((dita) => (semelhantes(dita.palavra).get(palavra) ?? 0) > 0.6),
  );
}
