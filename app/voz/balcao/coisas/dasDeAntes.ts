import { semAcentos } from '../../../lingua/frases.ts';
import type { Coisa } from '../../../lingua/leitura.ts';
import { numeroEm } from '../../../lingua/numeros.ts';
import { parentes } from '../../../produtos/lerPedido/assunto.ts';
import { COR, chamaSeAssim } from '../../../produtos/procura/nome.ts';
import { noSingular } from '../../../produtos/procura/plural.ts';
import { DIZ_O_COMUM, type Procura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { comAlgarismos } from './algarismos.ts';
import { EMBALADO, RECIPIENTES } from './termo.ts';

type Procurar = Procura<BotCatalogItem>;

/** What is called by what was named before it: "água sem gás duas, com gás uma", "hot dog duplo com batata e um simples". */
export function peloQueVeioAntes(
  coisas: readonly Coisa[],
  normal: string,
  procurar: Procurar,
  deAntes: string,
): Coisa[] {
  const trocada = PELO_OUTRO.test(normal);
  /** The last one that was called by its name, or what was spoken of before: "um fusível de dez", "e outro de trinta". */
  let nomeada = trocada || /^(?:e|mais) | tambem$/.test(normal) ? deAntes : '';
  /** "Bolo", where one of them of each kind is wanted: there is no third one. */
  const soDizemDeQue = new Set<Coisa>();
  const chamada = (coisa: Coisa, i: number): Coisa => {
    const antes = coisas.slice(0, i).filter(({ termo }) => termo !== '');
    const ultima = antes.at(-1);
    const contada = coisa.quantia !== null || trocada || /^(?:e |mais )?outr[oa] /.test(normal);
    const jeito = trocada && coisa.partitivo ? { ...coisa, termo: `de ${coisa.termo}` } : coisa;
    const outroDela = contada && coisa.termo !== '' && outroDaMesma(jeito, nomeada, procurar);
    if (outroDela) {
      // "Bolo, um de cenoura e um de fubá".
      const eraSoOTipo = ultima?.termo === nomeada && procurar(nomeada).achados.length > 1;
      if (ultima && !ultima.quantia && eraSoOTipo) soDizemDeQue.add(ultima);
      return { ...coisa, termo: outroDela.nome };
    }
    const noMesmo = coisa.quantia && noMesmoRecipiente(coisa, antes);
    if (noMesmo && procurar(noMesmo).como === 'certo') return { ...coisa, termo: noMesmo };
    return ultima && coisa.quantia ? comoUmaDelas(coisa, antes, normal, procurar) : coisa;
  };
  const chamadas = coisas.map((coisa, i) => {
    const lida = chamada(coisa, i);
    const nome = coisa.termo.replace(EMBALADO, '');
    // "Oito de carne, quatro de queijo" are no kinds of meat.
    const ehNome = nome !== '' && !nome.startsWith('de ') && !SO_DIZ_QUAL.test(comAlgarismos(nome));
    if (ehNome && lida === coisa) nomeada = nome;
    return lida;
  });
  return chamadas.filter((_, i) => !soDizemDeQue.has(coisas[i] as Coisa));
}

/** "Água sem gás duas, com gás uma"; "um temperado", of a kind that was named before. */
function comoUmaDelas(coisa: Coisa, antes: readonly Coisa[], normal: string, procurar: Procurar): Coisa {
  const ultima = antes.at(-1);
  if (ultima && coisa.termo === '') {
    const outra = doOutroJeito(ultima, normal);
    return outra && procurar(outra).como === 'certo' ? { ...coisa, dita: outra, termo: outra } : coisa;
  }
  if (coisa.termo.includes(' ') || procurar(coisa.termo).como !== 'nada') return coisa;
  for (const { termo } of antes.toReversed()) {
    const { como, achados } = procurar.entre(coisa.termo, procurar.daEspecie(termo));
    const [um, outro] = achados;
    const chamaSe = DIZ_O_COMUM.test(coisa.termo) || um?.nome.toLowerCase().includes(coisa.termo.slice(0, 5));
    if (como === 'certo' && um && !outro && chamaSe) return { ...coisa, termo: um.nome };
  }
  return coisa;
}

/** "Troca o zíper de quinze pelo de cinquenta", "por um de cinquenta". */
export const PELO_OUTRO = /^(?:pel[oa]s?|por (?:uma?|outr[oa])|pr[oa]) d[eoa] /;

/** "Uma caixa de skol, uma de brahma e uma de original": no single one of any. */
function noMesmoRecipiente(coisa: Coisa, antes: readonly Coisa[]): string | null {
  // "Um saco de cimento e um metro de areia".
  const nome = coisa.quantia?.medida === 'unidades' ? oQueHaNele(coisa) : null;
  const emQue = nome && antes.findLast((uma) => recipienteDito(uma) || !oQueHaNele(uma));
  const recipiente = emQue && recipienteDito(emQue);
  return recipiente ? `${recipiente} de ${nome}` : null;
}

/** "De brahma". */
const oQueHaNele = ({ termo, partitivo }: Coisa): string | null =>
  termo.startsWith('de ') ? termo.slice(3) : partitivo ? termo : null;

const recipienteDito = ({ conta, termo }: Coisa): string | undefined =>
  semAcentos(`${conta} ${termo}`)
    .split(' ')
    .map(noSingular)
    .find((uma) => RECIPIENTES.has(uma));

const TAMANHO = /^(?:pp|p|m|gg?|xg)$/;
const SO_DIZ_QUAL = new RegExp(`^de \\d|^com |${TAMANHO.source}`);

/**
 * "Três fusíveis de dez e um de trinta", "dois cafés pretos e um com leite": the number or what comes with it is in the name
 * of many things, and only one of them is of that kind.
 */
function outroDaMesma(
  { termo, com }: Coisa,
  nomeada: string,
  procurar: Procurar,
): BotCatalogItem | undefined {
  const dito = comAlgarismos(termo);
  // "Três tapiocas, uma de carne e duas de queijo", where no cheese is sold by itself; "dez espetos de carne e cinco de
  // frango" are skewers, though chicken is.
  const recheio =
    /^de [a-z]/.test(dito) &&
    (/ d[eoa] /.test(nomeada) || !chamaSeAssim(termo.slice(3), procurar(termo.slice(3))));
  // "Duas canetas azuis e uma preta", where there is a black pencil too.
  const cor = !dito.includes(' ') && COR.test(dito);
  if (nomeada === '' || !(com || recheio || cor || SO_DIZ_QUAL.test(dito))) return undefined;
  const dela = procurar(comAlgarismos(nomeada));
  if (dela.como !== 'certo') return undefined;
  // "Duas fraldas M", of two kinds, and a G of nobody knows which.
  if (TAMANHO.test(dito) && dela.achados.length > 1) return undefined;
  const especie = procurar.daEspecie(nomeada);
  const doTamanho = TAMANHO.test(dito)
    ? especie.filter(({ nome }) => nome.toLowerCase().split(' ').includes(dito))
    : [];
  const { como, achados } =
    doTamanho.length > 0 ? { como: 'certo', achados: doTamanho } : procurar.entre(dito, especie);
  // "Duas fraldas geriátricas G e uma M" are of one brand and kind.
  const [um, outro] = semMaisNada(parentes(achados, dela.achados[0]?.nome ?? ''));
  // "Batata pequena, uma com água" is no other kind of chips.
  const dizIsso = !com || SO_DIZ_QUAL.test(dito) || um?.nome.toLowerCase().includes(termo.slice(0, 5));
  return como === 'certo' && um && !outro && dizIsso && (recheio || !dela.achados.includes(um))
    ? um
    : undefined;
}

/** "Um caldo de trezentos e um de quinhentos": neither has lemon in it. */
function semMaisNada(achados: readonly BotCatalogItem[]): readonly BotCatalogItem[] {
  const palavras = achados.map(({ nome }) => nome.split(' ').length);
  return achados.filter((_, i) => palavras[i] === Math.min(...palavras));
}

/** "… com gás uma", of which only the count was read. */
function doOutroJeito({ termo }: Coisa, normal: string): string | null {
  const depois = normal.slice(normal.indexOf(termo) + termo.length);
  const [, jeito = '', conta = ''] = /\b((?:com|sem) \w+) (\w+)/.exec(depois) ?? [];
  const contada = /^uma?$/.test(conta) || numeroEm([conta], 0);
  return contada ? `${termo.replace(/ (?:com|sem) \w+$/, '')} ${jeito}` : null;
}
