import { emCentavos } from '../../../lingua/dinheiro.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { lerValor } from '../../../lingua/valor.ts';
import { numerosDe } from './numeros.ts';
import type { Trecho } from './trechos.ts';

/** What a delivery costs, and when. */
export interface Tarifa {
  centavos: number;
  /** Districts and towns; empty where none is named. */
  lugares: readonly string[];
  caso: Caso | null;
}

/** "Até 3 km", "a partir de R$ 50,00". */
interface Caso {
  acima: boolean;
  quanto: number;
  /** Of money, and not of distance. */
  reais: boolean;
}

const DE_GRACA = /^(?:gratis|gratuit[oa]|graca|isent[oa]|free|0800|cortesia)$/;
const OUTROS = /\b(?:outr[oa]s|demais|restante)\b/;

type Peca = { preco: number } | { lugar: string } | { caso: Caso };
/** Of a part that stands by itself. */
type Fim = { fim: true };

/** "Só acima de R$ 250,00": the case without its price. */
export const casosDe = (frase: readonly Trecho[]): Caso[] =>
  frase.flatMap((trecho) => lerPecas(trecho, []).flatMap((peca) => ('caso' in peca ? peca.caso : [])));

export const temOCaso = (dito: Caso, daLoja: readonly Tarifa[]): boolean =>
  daLoja.some(({ caso }) => caso !== null && (mesmoCaso(dito, caso) || Number.isNaN(dito.quanto)));

/** Whether what begins at this place of a text is written as a name. */
type EhNome = (lugar: number) => boolean;

/** Prices of deliveries in the order of a sentence, each with the places and cases beside it. */
export function lerTarifas(
  frase: readonly Trecho[],
  daLoja: readonly Tarifa[],
  ehNome: EhNome = () => false,
): Tarifa[] {
  const conhecidos = daLoja.flatMap(({ lugares }) => lugares);
  // "Grátis no Centro; nos outros bairros, R$ 5,00": each part has its own order.
  const partes: Peca[][] = [[]];
  for (const peca of frase.flatMap((trecho) => lerPecas(trecho, conhecidos, ehNome)))
    if ('fim' in peca) partes.push([]);
    else partes.at(-1)?.push(peca);
  const tarifas: Tarifa[] = [];
  for (const parte of partes) tarifas.push(...lerParte(parte, [...daLoja, ...tarifas]));
  return tarifas;
}

function lerParte(pecas: readonly Peca[], antes: readonly Tarifa[]): Tarifa[] {
  let ultimo = antes.findLast(({ caso }) => caso)?.caso ?? null;
  const tarifas: Tarifa[] = [];
  const temPreco = pecas.some((peca) => 'preco' in peca);
  // "R$ 15 em Campinas, R$ 25 em Valinhos", and the other way round.
  const depois =
    temPreco && pecas[0] !== undefined && 'preco' in pecas[0] && !('preco' in (pecas.at(-1) ?? pecas[0]));
  let lugares: string[] = [];
  let caso: Caso | null = null;
  const fechar = (centavos: number) => {
    tarifas.push({ centavos, lugares, caso });
    lugares = [];
    caso = null;
  };
  let preco: number | null = null;
  const ultimoPreco = pecas.findLastIndex((peca) => 'preco' in peca);
  for (const [i, peca] of pecas.entries()) {
    if ('lugar' in peca) lugares.push(peca.lugar);
    else if ('caso' in peca) {
      // "Grátis acima de R$ 80 até 3 km": farther they do not bring it at all.
      if (caso?.reais && !peca.caso.reais) continue;
      // "Acima disso" is said of the last limit.
      caso = Number.isNaN(peca.caso.quanto)
        ? { ...(ultimo ?? peca.caso), acima: peca.caso.acima }
        : peca.caso;
      ultimo = caso;
      const feita = tarifas.at(-1);
      // "No Centro é R$ 5 e sai de graça acima de R$ 80": there as well.
      if (!depois && feita && !feita.caso && i > ultimoPreco) {
        const antes = feita.lugares.length > 0 ? feita : (tarifas.at(-2) ?? feita);
        tarifas.splice(-1, 1, { ...feita, lugares: antes.lugares, caso });
        caso = null;
      }
    } else if (depois) {
      if (preco !== null) fechar(preco);
      preco = peca.preco;
    } else fechar(peca.preco);
  }
  if (preco !== null) fechar(preco);
  return tarifas;
}

function lerPecas(
  { palavras, lugares, marcas }: Trecho,
  conhecidos: readonly string[],
  ehNome: EhNome = () => false,
): (Peca | Fim)[] {
  const pecas: (Peca | Fim)[] = [];
  const marcados = marcas.filter(
    ({ papel, solta, palavras }) =>
      papel === 'coisa' && !solta && !palavras.some((uma) => /^(?:entreg|taxa|frete|valor|partir)/.test(uma)),
  );
  const valores = marcas.filter(({ papel }) => papel === 'valor');
  for (let i = 0; i < palavras.length; i++) {
    const palavra = palavras[i] ?? '';
    const lugar = conhecidos.find((um) => um.split(' ').every((uma, k) => palavras[i + k] === uma));
    const bairro = nomeDeLugar(palavras, i, (qual) => ehNome(lugares[qual] ?? -1));
    const marcado = bairro ?? marcados.find((um) => um.lugar === i) ?? lugarEm(palavras, i);
    // "No bairro Boa Vista."
    if (/^bairros?$/.test(palavra) && ehNome(lugares[i + 1] ?? -1)) continue;
    const caso = casoEm(palavras, i);
    const valor = valores.find((um) => um.lugar <= i && i < um.lugar + um.palavras.length);
    const semCusto = /^(?:custo|taxa|cobrar|pagar)$/.test(palavra) && palavras[i - 1] === 'sem';
    const naoCobra = /^(?:cobramos|cobra|paga|pagam)$/.test(palavra) && palavras[i - 1] === 'nao';
    const nossa = palavra === 'conta' && palavras[i - 1] === 'nossa';
    if (palavra === ';') pecas.push({ fim: true });
    else if (caso) {
      pecas.push({ caso });
      i += caso.palavras - 1;
    } else if (lugar) {
      pecas.push({ lugar });
      i += lugar.split(' ').length - 1;
    } else if (marcado && !EM_GERAL.test(marcado.palavras.join(' '))) {
      pecas.push({ lugar: marcado.palavras.join(' ') });
      i += marcado.palavras.length - 1;
    } else if (valor) {
      const centavos = emCentavos(valor.palavras);
      if (centavos !== undefined) pecas.push({ preco: centavos ?? Number.NaN });
      i = valor.lugar + valor.palavras.length - 1;
    } else if (palavra === 'metade') pecas.push({ preco: Number.NaN });
    else if ((DE_GRACA.test(palavra) && !negado(palavras, i)) || semCusto || naoCobra || nossa)
      pecas.push({ preco: 0 });
  }
  return pecas;
}

/** "R$ 7 no Funcionários e na Boa Vista", as the shop writes its districts. */
function nomeDeLugar(
  palavras: readonly string[],
  lugar: number,
  ehNome: (lugar: number) => boolean,
): { palavras: string[] } | null {
  const nome = (qual: number) => ehNome(qual) && !NAO_EH_LUGAR.test(palavras[qual] ?? '');
  // "Parque 10: R$ 4".
  const numerado = (qual: number) =>
    /^\d\d?$/.test(palavras[qual] ?? '') && /^(?:[:,]|e|r\$)$/.test(palavras[qual + 1] ?? '');
  if (!nome(lugar)) return null;
  let fim = lugar + 1;
  while (nome(fim) || numerado(fim) || (/^d[aeo]s?$/.test(palavras[fim] ?? '') && nome(fim + 1))) fim++;
  const comeca =
    lugar === 0 &&
    (/^(?:[:]|r\$)$/.test(palavras[fim] ?? '') || (/^(?:,|e)$/.test(palavras[fim] ?? '') && nome(fim + 1)));
  if (!comeca && !ANTES_DE_LUGAR.test(palavras[lugar - 1] ?? '')) return null;
  return { palavras: palavras.slice(lugar, fim) };
}

const ANTES_DE_LUGAR = /^(?:n[ao]s?|em|pr[ao]|para|[ao]s?|ate|bairros?|e|,)$/;
const NAO_EH_LUGAR =
  /^(?:r\$|pix|correios|cep|sedex|pac|uber|whatsapp|entregas?|taxas?|frete|delivery|gratis|pedidos?|compras?|valor|retirada|acima|ate|so|.|..)$/;

/** "Santa Luzia", "no Centro": how places are called, for those that nobody marked. */
function lugarEm(palavras: readonly string[], lugar: number): { palavras: string[] } | null {
  const nome =
    /^(?:centro|(?:jardim|vila|santa|santo|parque|praia)(?: d[aeo]s?)? (?!d[aeo]s?\b|r\$|e\b)[a-z]{3,})(?= |$)/.exec(
      palavras.slice(lugar, lugar + 3).join(' '),
    );
  return nome && { palavras: nome[0].split(' ') };
}

/** "Grátis não é": that there is a price, whichever. */
export const negaQueEhDeGraca = (palavras: readonly string[]): boolean =>
  palavras.some((uma, i) => DE_GRACA.test(uma) && negado(palavras, i));

const negado = (palavras: readonly string[], lugar: number): boolean =>
  palavras.slice(Math.max(0, lugar - 3), lugar + 3).includes('nao');

/** No place in particular. */
const EM_GERAL =
  /^(?:(?:[ao]|n[ao]|sua|seu) )?(?:la|ai|aqui|cidade|bairro|regiao|casa|voce|motoboy|entregador|entrega)$/;

const LIMITE =
  /^(?:(acima|partir|passando|passar|passou|mais|superior|superiores)|abaixo|menos|ate|inferior|inferiores)$/;

/** "Acima de R$ 250,00", "até 3 km", "abaixo disso". */
function casoEm(palavras: readonly string[], lugar: number): (Caso & { palavras: number }) | null {
  // "De 3 a 6 km" is up to six, for whoever lives farther than the case before it.
  const [entre, ate = ''] =
    /^de \d+ ?(?:km )?(?:a|ate) (\d+) ?km\b/.exec(palavras.slice(lugar, lugar + 6).join(' ')) ?? [];
  if (entre) return { acima: false, quanto: Number(ate), reais: false, palavras: entre.split(' ').length };
  const limite = LIMITE.exec(palavras[lugar] ?? '');
  if (!limite) return null;
  const acima = limite[1] !== undefined;
  let i = lugar + 1;
  while (/^(?:d[aeo]s?|os|as?|que)$/.test(palavras[i] ?? '')) i++;
  if (/^(?:disso|desse|desses|dai|isso|esse)$/.test(palavras[i] ?? '')) {
    return {
      acima,
      quanto: Number.NaN,
      reais: true,
      palavras: i + (palavras[i + 1] === 'valor' ? 2 : 1) - lugar,
    };
  }
  const emReais = palavras[i] === 'r$';
  if (emReais) i++;
  const [, numero = '', km] = /^([\d.,]+)(km)?$/.exec(palavras[i] ?? '') ?? [];
  if (!numero) return null;
  const seguinte = palavras[i + 1] ?? '';
  const deKm = km !== undefined || /^(?:km|kms|quilometros?)$/.test(seguinte);
  const quanto = lerValor([numero])?.reais;
  if (quanto === undefined || !(deKm || emReais || seguinte === 'reais')) return null;
  return { acima, quanto, reais: !deKm, palavras: i + (km || emReais ? 1 : 2) - lugar };
}

const mesmoCaso = (um: Caso, outro: Caso): boolean => um.acima === outro.acima && um.quanto === outro.quanto;

/** "R$ 10,00. Acima de R$ 250,00 é grátis": below that it is ten. */
const ehOResto = ({ acima, quanto }: Caso, daLoja: readonly Tarifa[]): boolean =>
  daLoja.some(({ caso }) => caso !== null && caso.quanto === quanto && caso.acima !== acima);

interface Situacao {
  daLoja: readonly Tarifa[];
  /** The places that she asks about. */
  perguntados: readonly string[];
  /** What she is about to order, in cents; 0 where nobody knows. */
  soma: number;
}

/** Whether a price of a delivery is the shop's own, for that place and in that case. */
export function tarifaConfere(dita: Tarifa, { daLoja, perguntados, soma }: Situacao): boolean {
  const lugares = dita.lugares.length > 0 ? dita.lugares : perguntados;
  return daLoja.some((nossa) => {
    if (nossa.centavos !== dita.centavos) return false;
    if (nossa.lugares.length > 0 && !lugaresConferem(lugares, nossa, daLoja)) return false;
    if (nossa.lugares.length === 0 && dita.lugares.length > 0) return false;
    if (dita.caso) return nossa.caso ? mesmoCaso(dita.caso, nossa.caso) : ehOResto(dita.caso, daLoja);
    if (!nossa.caso) return true;
    return (
      nossa.caso.reais &&
      soma > 0 &&
      (nossa.caso.acima ? soma >= nossa.caso.quanto * 100 : soma < nossa.caso.quanto * 100)
    );
  });
}

function lugaresConferem(ditos: readonly string[], nossa: Tarifa, daLoja: readonly Tarifa[]): boolean {
  if (ditos.length === 0) return false;
  const tem = (tarifa: Tarifa, lugar: string) =>
    tarifa.lugares.some((um) => um === lugar || um.includes(lugar) || lugar.includes(um));
  return ditos.every(
    (lugar) =>
      tem(nossa, lugar) ||
      (nossa.lugares.some((um) => OUTROS.test(um)) && !daLoja.some((uma) => tem(uma, lugar))),
  );
}

/** "No Tiradentes", "pro Setor Bueno": the name of some place, known or not. */
function lugarDito(palavras: readonly string[]): string | undefined {
  for (const [i, uma] of palavras.entries()) {
    if (!/^(?:n[ao]|em|pr[ao]|para|ate|bairro)$/.test(palavras[i - 1] ?? '')) continue;
    if (/^(?:setor|jardim|vila|bairro|parque|conjunto|residencial)$/.test(uma)) return palavras[i + 1];
    if (/^(?:nome|nova)$/.test(classeDe(uma)) && !NAO_EH_LUGAR.test(uma)) return uma;
  }
  return undefined;
}

/** The prices that hold where some words say that she is, by name or by distance; null where they do not say it. */
export function tarifasDali(palavras: readonly string[], tarifas: readonly Tarifa[]): Tarifa[] | null {
  const dita = ` ${palavras.join(' ')} `;
  const doLugar = tarifas.filter(({ lugares }) => lugares.some((um) => dita.includes(` ${um} `)));
  // "Só no Boa Vista, R$ 3. Grátis a partir de R$ 60", for her as well.
  if (doLugar.length > 0)
    return [...doLugar, ...tarifas.filter(({ lugares, caso }) => lugares.length === 0 && caso?.reais)];
  // In which state her town lies is written nowhere.
  const dosOutros = tarifas.filter(({ lugares }) =>
    lugares.some((um) => OUTROS.test(um) && !/\bestados?\b/.test(um)),
  );
  const dito = dosOutros.length > 0 ? lugarDito(palavras) : undefined;
  if (dito) {
    // "No Bueno", of the "Setor Bueno".
    const seus = tarifas.filter(({ lugares }) => lugares.some((um) => um.split(' ').includes(dito)));
    return [
      ...(seus.length > 0 ? seus : dosOutros),
      ...tarifas.filter(({ lugares }) => lugares.length === 0),
    ];
  }
  const longe = [...numerosDe(palavras).values()].flatMap((um) =>
    um.endsWith('km') ? parseFloat(um) : /^\d{3}metro/.test(um) ? parseFloat(um) / 1000 : [],
  );
  const [km] = longe;
  const porKm = tarifas.flatMap(({ caso, ...tarifa }) => (caso && !caso.reais ? [{ ...tarifa, caso }] : []));
  if (km === undefined || longe.length > 1 || porKm.length === 0) return null;
  const ate = porKm.filter(({ caso }) => !caso.acima && km <= caso.quanto).map(({ caso }) => caso.quanto);
  const alem = porKm.filter(({ caso }) => caso.acima && km > caso.quanto).map(({ caso }) => caso.quanto);
  const limite = ate.length > 0 ? Math.min(...ate) : Math.max(...alem);
  return porKm.filter(({ caso }) => caso.quanto === limite && caso.acima === (ate.length === 0));
}

/** What the delivery of an order that comes to so much may cost, in cents. */
export function taxasPara(soma: number, tarifas: readonly Tarifa[]): number[] {
  const vale = ({ acima, quanto }: Caso) => (acima ? soma >= quanto * 100 : soma < quanto * 100);
  const noCaso = tarifas.filter(({ caso }) => caso?.reais && vale(caso));
  const comuns = tarifas.filter(({ caso }) => !caso?.reais).map(({ centavos }) => centavos);
  if (noCaso.length === 0) return comuns;
  const doCaso = noCaso.map(({ centavos }) => centavos);
  // "A partir de R$ 60 a taxa cai pela metade."
  return doCaso.some(Number.isNaN) ? comuns.flatMap((um) => [um, um / 2]) : doCaso;
}
