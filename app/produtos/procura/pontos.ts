import { type Indice, type Lido, PELA_PRATELEIRA } from './indice.ts';
import { lerMedida, type Peca, SEM } from './nome.ts';
import { PARA_QUEM } from './palavras/especies.ts';

/** How well one product fits a term. */
export interface Nota {
  lugar: number;
  pontos: number;
  /** By word of the term, how well the product explains it; less than nothing where it says the opposite. */
  deCada: readonly number[];
}

const PESO = { nome: 1, medida: 0.7, tamanho: 0.7, embalagem: 0.4, enfeite: 0.2 } as const;
const SEM_PESO = 0.05;
/** "Água sem gás" may be one whose name says nothing of gas, and a box one that names none, where no other says so. */
export const PELO_SILENCIO = 0.899;

/** Whoever wants this kind says so: "coca lata" is the plain one. */
const SO_QUANDO_DITO = new Set(
  'zero diet light descafeinado vegano vegetariano sem-lactose sem-alcool sem-acucar'.split(' '),
);
/** How registers write it. */
const DIZEM_QUE_NAO_TEM: ReadonlyMap<string, readonly string[]> = new Map([
  ['sem-acucar', ['zero', 'diet', 'light']],
  ['sem-lactose', ['zero']],
  ['sem-alcool', ['zero']],
]);
/** A box of cans is another thing than a can; a carton of milk is not. */
const VARIAS = new Set(['caixa', 'fardo']);
const FALTA_POUCO = 0.06;
/** Far behind whatever may be meant. */
const DIZ_O_CONTRARIO = 0.2;

/** Behind the first word it matters little where a word stands. */
const PELO_MENOS = 0.97;

/** Every product that explains something of a term, the best one first. With `entre`, all of those, and no others. */
export function pontuar(pecas: readonly Peca[], indice: Indice, entre?: ReadonlySet<number>): Nota[] {
  const { lidos, mencoes, semelhantes } = indice;
  const cabeca = entre || pecas[0]?.depoisDe ? -1 : pecas.findIndex(({ tipo }) => tipo === 'nome');
  const notas = new Map<number, number[]>();
  const anotar = (lugar: number, i: number, quanto: number, entra: boolean) => {
    const ja = notas.get(lugar);
    if (ja) ja[i] = Math.max(ja[i] ?? 0, quanto);
    else if (entra && (!entre || entre.has(lugar)))
      notas.set(
        lugar,
        pecas.map((_, lugarDela) => (lugarDela === i ? quanto : 0)),
      );
  };
  // Half a supermarket comes in cans of 350 ml: only where no name fits does such a word find anything.
  const temNome = pecas.some(({ tipo }) => tipo === 'nome');
  const nomesAntes = [...pecas.entries()].sort(
    ([, a], [, b]) => Number(b.tipo === 'nome') - Number(a.tipo === 'nome'),
  );
  for (const [i, { palavra, tipo }] of nomesAntes) {
    const entra = tipo === 'nome' || !temNome || notas.size === 0;
    for (const [outra, quanto] of palavra.startsWith('#') ? [[palavra, 1] as const] : semelhantes(palavra)) {
      // "Lata" is no short "latão".
      if (tipo !== 'nome' && quanto < 0.93) continue;
      for (const { lugar, nomeia } of mencoes.get(outra) ?? []) {
        const noLugar = i === cabeca || nomeia === PELA_PRATELEIRA ? nomeia : Math.max(nomeia, PELO_MENOS);
        anotar(lugar, i, juntar(quanto, noLugar), entra);
      }
    }
  }
  for (const lugar of entre ?? []) anotar(lugar, 0, 0, true);

  const pesos = pesar(pecas, cabeca, [...notas.values()]);
  const total = pesos.reduce((soma, peso) => soma + peso, 0);
  return [...notas]
    .flatMap(([lugar, daProcura]) => {
      const lido = lidos[lugar];
      if (!lido) return [];
      const deCada = pecas.map((peca, i) => daProcura[i] || semDizer(peca, lido));
      const soma = deCada.reduce((ate, quanto, i) => ate + Math.max(0, quanto) * (pesos[i] ?? 0), 0);
      const contrario = deCada.some((quanto) => quanto < 0) ? DIZ_O_CONTRARIO : 0;
      return { lugar, deCada, pontos: soma / total - FALTA_POUCO * caladas(pecas, lido) - contrario };
    })
    .sort((a, b) => b.pontos - a.pontos || a.lugar - b.lugar);
}

/** A word that is surely meant names as well as it stands; a doubtful one in a doubtful place says little. */
const juntar = (quanto: number, nomeia: number): number =>
  quanto > 0.85 ? Math.min(quanto, nomeia) : quanto * nomeia;

/** "Jogo de pastilha" is a "PASTILHA": what no name of the kind says tells nothing apart. */
const pesar = (pecas: readonly Peca[], cabeca: number, notas: readonly (readonly number[])[]): number[] =>
  pecas.map(({ tipo, depoisDe, palavra }, i) => {
    if (tipo !== 'enfeite' && depoisDe !== 'para') return PESO[tipo];
    const separa = notas.some((deCada) => deCada[i] && (cabeca < 0 || (deCada[cabeca] ?? 0) > 0.5));
    return separa || palavra === 'pacote' ? PESO.enfeite : SEM_PESO;
  });

/** How much of a name has to be said by whoever wants it, and was not. */
const caladas = (pecas: readonly Peca[], { palavras, medidas }: Lido): number =>
  [...palavras].filter(
    (palavra) =>
      (SO_QUANDO_DITO.has(palavra) || (VARIAS.has(palavra) && medidas.some(deVarias))) &&
      !pecas.some(
        (peca) => peca.palavra === palavra || DIZEM_QUE_NAO_TEM.get(peca.palavra)?.includes(palavra),
      ),
  ).length;

const deVarias = ({ palavra }: { palavra: string }): boolean => palavra.startsWith('#u') && palavra !== '#u1';

const TAMANHOS_DITOS = ['pequeno', 'medio', 'grande', 'gigante', 'broto', 'mini'];
const INTEIRO = /^inteir[oa]$/;

/** A product says the opposite. */
const NAO = -1;

/** What a product shows without writing it: "2 litros" is no can. */
function semDizer({ tipo, palavra }: Peca, { medidas, palavras }: Lido): number {
  const pedida = lerMedida(palavra);
  if (pedida) {
    const delas = medidas.filter(({ grandeza }) => grandeza === pedida.grandeza);
    if (delas.length === 0) return 0.5;
    const cabe = delas.some(
      ({ valor, desde }) => perto(valor, pedida.valor) || (desde < pedida.valor && pedida.valor <= valor),
    );
    return cabe ? 0.9 : NAO;
  }
  if (tipo === 'nome' && /^\d/.test(palavra)) return medidas.some(({ numero }) => numero === palavra) ? 1 : 0;
  if (INTEIRO.test(palavra)) return palavras.has('fatia') || palavras.has('pedaco') ? NAO : 0.9;
  const deOutro = PARA_QUEM.get(palavra);
  if (deOutro) return deOutro.some((uma) => palavras.has(uma)) ? NAO : 0.85;
  if (DIZEM_QUE_NAO_TEM.get(palavra)?.some((uma) => palavras.has(uma))) return 1;
  if (palavra.startsWith(SEM)) return palavras.has(palavra.slice(SEM.length)) ? 0 : PELO_SILENCIO;
  if (palavra === 'pequeno' && (palavras.has('broto') || palavras.has('mini'))) return 0.9;
  // "Fralda G" is no "FRALDA M", and soap in bars no powder.
  if (TAMANHOS_DITOS.includes(palavra)) return TAMANHOS_DITOS.some((um) => palavras.has(um)) ? NAO : 0;
  if (palavra === 'barra' && palavras.has('saboempo')) return NAO;
  const volume = medidas.find(({ grandeza }) => grandeza === 'v')?.valor ?? 0;
  const muitas = medidas.some(({ grandeza, valor }) => grandeza === 'u' && valor > 1);
  return daEmbalagem(palavra, { volume, muitas, tem: (qual) => qual.some((uma) => palavras.has(uma)) });
}

/** "Um litro de óleo" holds 900 ml, and 269 are no 250. */
const perto = (um: number, outro: number): boolean => outro >= 900 && Math.abs(um - outro) <= outro * 0.12;

interface Embalado {
  volume: number;
  muitas: boolean;
  tem(palavras: readonly string[]): boolean;
}

const DE_VIDRO = ['garrafa', 'longneck', 'pet'];
const DE_LATA = ['lata', 'latao'];

function daEmbalagem(palavra: string, { volume, muitas, tem }: Embalado): number {
  const deGarrafa = tem(DE_VIDRO) || (volume >= 550 && volume <= 3300);
  switch (palavra) {
    case 'lata':
      return deGarrafa ? NAO : volume > 400 && volume < 550 ? 0.6 : 0.85;
    case 'latao':
      return deGarrafa || (volume > 0 ? volume < 400 : tem(['lata'])) ? NAO : 0.85;
    case 'longneck':
      return tem(DE_LATA) || volume > 400 ? NAO : 0.85;
    case 'galao':
      // Paint comes in them too.
      return volume >= 3000 && volume <= 20_000 ? 0.85 : 0;
    case 'garrafa':
    case 'pet':
      return tem(DE_LATA) ? NAO : 0.85;
    case 'pacote':
      return tem([...VARIAS]) || !tem([...DE_LATA, ...DE_VIDRO]) ? 1 : 0;
    case 'caixa':
    case 'fardo':
      // A shop without the box must not sell one can in its place; a box of chocolates is one.
      if (muitas) return 0.9;
      if (palavra === 'fardo' && (tem(['galao']) || (volume > 0 && volume <= 3300))) return NAO;
      return tem([...DE_LATA, ...DE_VIDRO, 'cerveja']) || (volume > 0 && volume < 700) ? NAO : PELO_SILENCIO;
    default:
      return 0;
  }
}
