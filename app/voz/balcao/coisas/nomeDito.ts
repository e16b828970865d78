import { semAcentos } from '../../../lingua/frases.ts';
import type { Coisa } from '../../../lingua/leitura.ts';
import { numeroEm } from '../../../lingua/numeros.ts';
import { lerQuantia } from '../../../lingua/quantia.ts';
import { contagem } from '../../../produtos/lerPedido/mesa.ts';
import type { Procura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { comAlgarismos } from './algarismos.ts';
import { dizONumero } from './contas.ts';

type Procurar = Procura<BotCatalogItem>;

/** A thing by all that names it, and counted by what counts it, in the words of its act. */
export function comONomeDito(
  escrita: Coisa,
  tudo: string,
  procurar: Procurar,
  coisas: readonly Coisa[],
): Coisa {
  if (escrita.termo === '') return escrita;
  const normal = semAsDeAntes(escrita, tudo, coisas);
  const chamada = comOQueSeFaz(comAVizinha(escrita, normal, procurar), normal, procurar, coisas);
  const coisa = pesadaComoAntes(escrita, normal, coisas) ? { ...chamada, partitivo: true } : chamada;
  const { termo, quantia } = coisa;
  // "Moletom tamanho quatro" is no four of them.
  if (
    quantia &&
    (/ (?:tamanho|numero|aro|modelo)$/.test(termo) || chamaSePeloNumero(coisa, normal, procurar))
  )
    return { ...coisa, termo: `${termo} ${quantia.valor}`, quantia: null, conta: '' };
  // "Lâmpada H4, par".
  if (!quantia && / par$/.test(termo))
    return { ...coisa, termo: termo.slice(0, -4), quantia: lerQuantia(['um', 'par']) };
  const contados = quantia ? null : contadosDeles(termo, normal);
  if (contados) return { ...coisa, quantia: contagem(contados) };
  // "Xerox preto e branco" is of one kind.
  if (/ pret[oa]s?$/.test(termo) && normal.includes(`${termo} e branc`))
    return { ...coisa, termo: `${termo} e branco` };
  return semAlgo(comOQueLeva(coisa, procurar), procurar);
}

/** "Três quilos da pera e um da bahia" are a kilo as well. */
function pesadaComoAntes({ termo, conta }: Coisa, normal: string, coisas: readonly Coisa[]): boolean {
  const [dito, nome] = [semAcentos(conta), termo.replace(/^d[ao] /, '')];
  return (
    coisas.some(({ quantia }) => quantia?.medida === 'quilos') &&
    ['da', 'do'].some((liga) => normal.includes(`${dito} ${liga} ${nome}`))
  );
}

/** "Um corte infantil e um corte": what stands beside the first tells nothing of the second. */
function semAsDeAntes(coisa: Coisa, normal: string, coisas: readonly Coisa[]): string {
  const antes = coisas.slice(0, Math.max(0, coisas.indexOf(coisa)));
  return antes.reduce((resto, { termo }) => {
    const lugar = resto.indexOf(termo);
    const depois = lugar < 0 ? resto : resto.slice(lugar + termo.length);
    return depois.includes(coisa.termo) ? depois : resto;
  }, normal);
}

/**
 * "Tapioca de coco com leite condensado", "desratização do condomínio": what was read as a way of having it, or as nothing,
 * is part of its name, where one is called so and the plain one is not.
 */
function comOQueLeva(coisa: Coisa, procurar: Procurar): Coisa {
  const { termo, jeitos, atras } = coisa;
  for (const jeito of [...jeitos, atras].filter((um) => um !== '')) {
    const inteiro = `${termo} ${semAcentos(jeito)}`;
    const { como, achados, sobrou } = procurar(inteiro);
    const simples = como === 'certo' && !sobrou ? procurar(termo).achados : achados;
    if (achados.length > 0 && achados.every((um) => !simples.includes(um)))
      return {
        ...{ ...coisa, termo: inteiro, jeitos: jeitos.filter((um) => um !== jeito) },
        atras: jeito === atras ? '' : atras,
      };
  }
  return coisa;
}

const CALAM =
  /^(?:uns|umas|[oa]s?|d[aeo]s?|mais|e|par|pares|so|mei[ao]|duzias?|centos?|d?ess[ea]s?|d?est[ea]s?|n[oa]s?|pr[ao]|para)$/;

/** "Passar duas camisas", "aluga uma cadeira de rodas", "duas horas de jogo", where the shop sells that too, and not the shirt alone. */
function comOQueSeFaz(coisa: Coisa, normal: string, procurar: Procurar, coisas: readonly Coisa[]): Coisa {
  const { termo } = coisa;
  const [feito = ''] = normal
    .slice(0, Math.max(0, normal.indexOf(termo)))
    .split(' ')
    .filter((uma) => uma !== '' && !CALAM.test(uma) && !numeroEm([uma], 0))
    .slice(-1);
  // "Tinta Suvinil, dois rolos".
  const deOutra = coisas.some((uma) => semAcentos(`${uma.termo} ${uma.dita}`).includes(feito));
  if (feito.length < RAIZ || deOutra) return coisa;
  const { como, achados, sobrou } = procurar(`${feito} ${termo}`);
  const dizem = achados.every(({ nome }) =>
    semAcentos(nome)
      .split(/[^a-z]+/)
      .some((uma) => uma.startsWith(feito.slice(0, RAIZ))),
  );
  if (como !== 'certo' || sobrou || !dizem) return coisa;
  const dizQual = procurar(termo).achados.some((um) => !achados.includes(um));
  return dizQual ? { ...coisa, termo: `${feito} ${termo}` } : coisa;
}

/** So many letters tell "alugar" in "ALUG CADEIRA". */
const RAIZ = 4;

/** "Duas camisas, uma três e uma quatro", where a number was read as nothing: one of them is a 3. */
export function osDeCadaNumero(coisa: Coisa, normal: string, coisas: readonly Coisa[]): Coisa[] {
  const { termo, quantia } = coisa;
  const [, ...numeros] = /^ uma? (\w+) e uma? (\w+)/.exec(depoisDe(termo, normal)) ?? [];
  const [perdido, outro] = numeros.filter(
    (numero) => numeroEm([numero], 0) && coisas.every((uma) => uma.termo !== numero),
  );
  if (!termo || !perdido || perdido !== numeros[0] || !quantia?.contada || quantia.valor !== 2)
    return [coisa];
  return [perdido, outro]
    .filter((numero) => numero !== undefined)
    .map((numero) => ({ ...coisa, termo: `${termo} ${numero}`, quantia: contagem(1) }));
}

/** "Contra filé" and "patinho moído", of which one word was read as nothing: where the shop has one called just so. */
function comAVizinha(coisa: Coisa, normal: string, procurar: Procurar): Coisa {
  const { termo } = coisa;
  const [, antes] =
    / ([a-z]{4,})$/.exec(` ${normal.slice(0, Math.max(0, normal.indexOf(termo))).trim()}`) ?? [];
  const [, depois] = /^ ([a-z]{4,})\b/.exec(depoisDe(termo, normal)) ?? [];
  const conta = /^mei[ao]$/.test(antes ?? '') || numeroEm([antes ?? ''], 0);
  const inteiro = [antes && !conta && `${antes} ${termo}`, depois && `${termo} ${depois}`].find((nome) => {
    const { como, achados, sobrou } = nome ? procurar(nome) : { como: 'nada', achados: [], sobrou: false };
    return como === 'certo' && !sobrou && achados.every((um) => semAcentos(um.nome).includes(nome || '?'));
  });
  return inteiro ? { ...coisa, termo: inteiro } : coisa;
}

/** "Paracetamol setecentos e cinquenta" and "ômega três", where they are called so; "coca duas" counts. */
function chamaSePeloNumero({ termo, quantia, conta }: Coisa, normal: string, procurar: Procurar): boolean {
  const atras = quantia?.medida === 'unidades' && conta === '';
  if (!atras || / (?:uma|duas)\b/.test(depoisDe(termo, normal).slice(0, 5))) return false;
  if (comAlgarismos(termo).split(' ').includes(String(quantia.valor))) return false;
  const { como, achados } = procurar(termo);
  // "OMEGA 3 60CP" is called by its number, "COCA 2L" is not.
  const soNumero = new RegExp(`\\p{L} ${quantia.valor}(?= \\d| \\p{L}{3}|$)`, 'u');
  return (
    como === 'certo' &&
    achados.some((um) => (quantia.valor >= 100 ? dizONumero(um, quantia.valor) : soNumero.test(um.nome)))
  );
}

const depoisDe = (termo: string, normal: string): string =>
  normal.slice(normal.indexOf(termo) + termo.length);

/** "Cobra os dez vasilhames". */
function contadosDeles(termo: string, normal: string): number | undefined {
  const antes = normal.slice(0, Math.max(0, normal.indexOf(termo))).trim();
  const [, quantos = ''] = /\b[ao]s (\w+)$/.exec(antes) ?? [];
  return numeroEm([quantos], 0)?.valor;
}

/** "Granola sem açúcar", where one is called so. */
function semAlgo(coisa: Coisa, procurar: Procurar): Coisa {
  const jeito = coisa.jeitos.find((um) => /^sem /i.test(um));
  if (!jeito) return coisa;
  const termo = `${coisa.termo} ${jeito}`;
  const { como, achados, sobrou } = procurar(termo);
  return como === 'certo' && !sobrou && achados.every(({ nome }) => /\bsem\b/i.test(nome))
    ? { ...coisa, termo, jeitos: coisa.jeitos.filter((um) => um !== jeito) }
    : coisa;
}
