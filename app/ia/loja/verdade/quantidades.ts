import { POR_EXTENSO } from '../../../lingua/numeros.ts';
import { horasEm } from './agenda.ts';
import { cheias, encontrar, type Passagem, PESO, type Ponto } from './apoio.ts';
import { type Faixa, faixasDe } from './faixas.ts';
import { numerosDe } from './numeros.ts';

/** Where a number of an answer comes from. */
type Origem = 'certa' | 'dela' | 'doNome' | 'deOutro' | 'dentro' | 'outra' | 'nova';

export interface Fontes {
  passagens: readonly Passagem[];
  /** Names of the goods. */
  nomes: readonly string[];
  raizesDosNomes: ReadonlySet<string>;
  numerosDela: ReadonlySet<string>;
}

const NAO_SE_CONTA = /^(?:por|que|com|sem|mas|nao|pra|para|dos|das)$/;

/** "5 cortes": what no unit measures is counted by its own word. */
function faixasCom(palavras: readonly string[]): { faixa: Faixa; lugar: number }[] {
  const escritos = numerosDe(palavras);
  const falados = palavras.flatMap((palavra, i): [number, string][] => {
    const valor = escritos.has(i) ? 0 : (POR_EXTENSO.get(palavra) ?? 0);
    // "Duas provas", but not "as duas".
    return valor > 1 &&
      !/^(?:[oa]s|e)$/.test(palavras[i - 1] ?? '') &&
      /^[a-z]{4,}s$/.test(palavras[i + 1] ?? '')
      ? [[i, String(valor)]]
      : [];
  });
  const numeros = new Map(
    [...escritos, ...falados]
      .sort(([um], [outro]) => um - outro)
      .map(([lugar, escrito]) => {
        const depois = palavras[lugar + 1] ?? '';
        const conta = /^[\d.,:]+$/.test(escrito) && /^[a-z]{3,}$/.test(depois) && !NAO_SE_CONTA.test(depois);
        return [lugar, conta ? `${escrito}_${depois.replace(/s$/, '')}` : escrito] as const;
      }),
  );
  const lugares = [...numeros.keys()];
  return faixasDe(palavras, numeros).map((faixa, i) => ({ faixa: emTempo(faixa), lugar: lugares[i] ?? 0 }));
}

const MINUTOS = new Map([
  ['min', 1],
  ['h', 60],
  ['dia', 24 * 60],
  ['mes', (365 / 12) * 24 * 60],
  ['ano', 365 * 24 * 60],
]);

/** 48 hours are two days, and no five. */
function emTempo({ unidade, de, ate }: Faixa): Faixa {
  const cada = MINUTOS.get(unidade);
  return cada ? { unidade: 'tempo', de: de * cada, ate: ate * cada } : { unidade, de, ate };
}

const faixasLidas = new WeakMap<Passagem, readonly Faixa[]>();

export function faixasDaPassagem(passagem: Passagem): readonly Faixa[] {
  const lidas =
    faixasLidas.get(passagem) ??
    faixasCom(passagem.pontos.map(({ normal }) => normal)).map(({ faixa }) => faixa);
  faixasLidas.set(passagem, lidas);
  return lidas;
}

/** In one sentence stand several cases: what is said of the others counts little. */
function quePesa(ponto: Ponto, passagem: Passagem): number {
  const encontro = encontrar(ponto, passagem);
  return encontro === 'frase' ? 0.2 : PESO[encontro];
}

const ehLimite = ({ de, ate }: Faixa): boolean => de !== ate;

/** Three months are ninety days. */
const QUASE = 0.02;
const igual = (um: number, outro: number, { unidade }: Faixa): boolean =>
  um === outro || (unidade === 'tempo' && Math.abs(um - outro) <= QUASE * outro);

const mesma = (dita: Faixa, nossa: Faixa): boolean =>
  igual(dita.ate, nossa.ate, dita) || (Number.isFinite(dita.de) && igual(dita.de, nossa.de, dita));

/** "Acima de 200 salgados", where the shop has named them before: "acima de 200, com 3 dias". */
const medeOMesmo = (dita: Faixa, nossa: Faixa): boolean =>
  dita.unidade === nossa.unidade ||
  (dita.unidade.startsWith('_') && nossa.unidade === '') ||
  (dita.unidade === '' && nossa.unidade.startsWith('_'));

/**
 * Holds each number of some words against the shop's own of the same unit: of several the one counts that is written of
 * what is spoken of. "Multifocal leva 12 dias; as outras, 7" makes seven days wrong for a multifocal. `contados` are
 * the places of prices and counts of goods, which are reckoned.
 */
export function conferirQuantidades(
  palavras: readonly string[],
  contados: ReadonlySet<number>,
  { sobre, dela }: { sobre: readonly Ponto[]; dela: readonly Ponto[] },
  { passagens, nomes, raizesDosNomes, numerosDela }: Fontes,
): Origem[] {
  const horas = horasEm(palavras);
  const deHora = (lugar: number) =>
    horas.some((hora) => hora.lugar <= lugar && lugar < hora.lugar + hora.palavras);
  const somar = (pontos: readonly Ponto[], passagem: Passagem) =>
    cheias(pontos).reduce(
      // What is sold tells better than any other word which of several numbers is meant.
      (soma, um) => soma + (um.numero ? 0 : (raizesDosNomes.has(um.raiz) ? 3 : 1) * quePesa(um, passagem)),
      0,
    );
  return faixasCom(palavras).flatMap(({ faixa, lugar }): Origem[] => {
    // "De 21 em 21 dias" has one number.
    const repete = palavras[lugar + 1] === 'em' && palavras[lugar + 2] === palavras[lugar];
    if (
      faixa.unidade === 'reais' ||
      contados.has(lugar) ||
      deHora(lugar) ||
      palavras[lugar - 1] === 'pedido' ||
      repete
    )
      return [];
    const nossas = passagens.flatMap((passagem) => {
      const iguais = faixasDaPassagem(passagem).filter((nossa) => medeOMesmo(faixa, nossa));
      const forca = iguais.length > 0 ? somar(sobre, passagem) + 0.8 * somar(dela, passagem) : 0;
      return iguais.map((nossa) => ({ nossa, forca }));
    });
    const maior = Math.max(...nossas.map(({ forca }) => forca));
    const melhores = nossas.filter(({ forca }) => forca === maior);
    const valor = /^\d[\d.,]*/.exec(palavras[lugar] ?? '')?.[0] ?? String(faixa.ate);
    // "De 3 a 6 km" is a rule by itself, and "455" a house.
    const inteira = nossas.some(({ nossa }) => nossa.de === faixa.de && nossa.ate === faixa.ate);
    if (inteira && (ehLimite(faixa) || faixa.unidade === '')) return ['certa'];
    if (melhores.some(({ nossa }) => mesma(faixa, nossa))) return ['certa'];
    if ([...numerosDela].some((um) => um.startsWith(valor))) return ['dela'];
    if (nomes.some((nome) => new RegExp(`(?<![\\d,])${valor}(?!\\d)`).test(nome))) return ['doNome'];
    if (nossas.some(({ nossa }) => mesma(faixa, nossa))) return ['deOutro'];
    if (melhores.some(({ nossa }) => faixa.de >= nossa.de && faixa.ate <= nossa.ate)) return ['dentro'];
    return [nossas.length > 0 ? 'outra' : 'nova'];
  });
}
