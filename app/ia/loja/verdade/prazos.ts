import { raizDe } from '../../../lingua/raizes.ts';
import { diasEm } from './agenda.ts';
import { type Encontro, encontrar, type Passagem, type Ponto } from './apoio.ts';
import { numerosDe } from './numeros.ts';
import { faixasDaPassagem } from './quantidades.ts';
import type { Sabe } from './saber.ts';
import type { Situacao } from './situacao.ts';

const DIA = 24 * 60;
const SEMANA = 7;
const SABADO = 5;

const raizes = (palavras: string): ReadonlySet<string> => new Set(palavras.split(' ').map(raizDe));
const DE_PRAZO = raizes('pronto prazo demora leva entrega envio chega antecedencia uteis util conserto');
/** How long something holds, and not how long it takes. */
const DE_VALIDADE = raizes(
  'garantia troca trocamos guardamos guarda validade dura vale valem devolucao cancelar cancelamento credito morrer prorroga',
);

const DE_ENTREGA = raizes('entrega envio frete correios');
const CHEGA = /^(?:cheg\w+|receb\w+|entreg\w+)$/;
const PRONTO =
  /^(?:pront\w+|cheg\w+|peg(?:a|ar|ue)|busc\w+|retir\w+|receb\w+|entreg\w+|termin\w+|leva|demora|antecedencia)$/;
const DE_DIAS = /^(?:dias?|util|uteis|horas?)$/;
/** "Deixando hoje", "se aprovar na segunda": from when on it is counted. */
const COMECO = /\b(?:\w{3,}ndo|se|hoje eh|deix(?:ou|ar|e)|pediu|ja passou)\b/;

interface Prazo {
  /** In days. */
  dias: number;
  uteis: boolean;
}

function prazosDa(passagem: Passagem): Prazo[] {
  const ditas = [...passagem.frase.raizes, ...passagem.titulo.raizes];
  if (!ditas.some((uma) => DE_PRAZO.has(uma)) || ditas.some((uma) => DE_VALIDADE.has(uma))) return [];
  return faixasDaPassagem(passagem).flatMap(({ unidade, de, ate }) => {
    const dias = (Number.isFinite(de) ? de : ate) / DIA;
    return unidade === 'tempo' && (dias >= 1 || dias === 0)
      ? { dias, uteis: passagem.pontos.some(({ normal }) => /^(?:uteis|util)$/.test(normal)) }
      : [];
  });
}

/** On how many days from today that is; working days leave the weekend out, where somebody knows which day today is. */
function daquiA({ dias, uteis }: Prazo, hoje: number | null): number {
  if (!uteis || hoje === null) return dias;
  let daqui = 0;
  for (let faltam = dias; faltam > 0; ) {
    daqui++;
    if ((hoje + daqui) % SEMANA < SABADO) faltam--;
  }
  return daqui;
}

/** The day from today on which a part says that something is done. */
function diaDito(palavras: readonly string[], hoje: number | null): Prazo | null {
  for (const [lugar, numero] of numerosDe(palavras)) {
    const [, quantos = '', unidade] = /^(\d+)(dia|h)$/.exec(numero) ?? [];
    // "Até 18h" is a time of day.
    if (quantos && (unidade === 'dia' || Number(quantos) >= 24 || palavras[lugar - 1] === 'em'))
      return { dias: Number(quantos) / (unidade === 'h' ? 24 : 1), uteis: palavras.includes('uteis') };
  }
  // "Deixando hoje, fica pronto na segunda": what it is counted from is no promise.
  const [dia, outro] = diasEm(palavras, null);
  if (dia !== undefined) {
    if (hoje === null || outro !== undefined) return null;
    const dias = (dia - hoje + SEMANA) % SEMANA || SEMANA;
    return { dias: palavras.join(' ').includes('que vem') && dias < 3 ? dias + SEMANA : dias, uteis: false };
  }
  if (palavras.includes('amanha') && !palavras.includes('depois')) return { dias: 1, uteis: false };
  return palavras.includes('hoje') ? { dias: 0, uteis: false } : null;
}

/** "Com vidro antirreflexo, 10 dias úteis": the whole sentence tells what takes so long. */
const PESO: Record<Encontro, number> = {
  igual: 1,
  sinonimo: 0.6,
  frase: 0.8,
  titulo: 0.3,
  contrario: 0,
  nada: 0,
};

const quantoFala = (sobre: readonly Ponto[], passagem: Passagem, { raizesDosNomes }: Sabe): number =>
  sobre.reduce((soma, um) => soma + (raizesDosNomes.has(um.raiz) ? 3 : 1) * PESO[encontrar(um, passagem)], 0);

/**
 * "Quarta já está pronto", said on Monday of what takes five working days, is `cedo`. `certo` is the very day, or a no to
 * one that comes too early.
 */
export function conferirPrazo({
  palavras,
  frase,
  dela,
  nega,
  interroga,
  sabe,
}: Situacao): 'cedo' | 'certo' | null {
  const { hoje } = sabe.agendaDela;
  // "Em 4 dias úteis" by itself says when that is ready which she asks about.
  const soOPrazo = frase.every(({ vazia, numero, normal }) => vazia || numero || DE_DIAS.test(normal));
  const deQue = soOPrazo ? dela : frase;
  if (interroga || COMECO.test(palavras.join(' ')) || !deQue.some(({ normal }) => PRONTO.test(normal)))
    return null;
  const dito = diaDito(palavras, hoje);
  if (!dito) return null;
  // "Pronto" is said of everything.
  const sobre = [...frase, ...dela].filter(
    ({ raiz, numero, vazia }) => !numero && !vazia && !DE_PRAZO.has(raiz),
  );
  const nossos = sabe.passagens.flatMap((passagem) => {
    const prazos = prazosDa(passagem);
    const entrega = [...passagem.frase.raizes, ...passagem.titulo.raizes].some((uma) => DE_ENTREGA.has(uma));
    return prazos.length > 0 ? { prazos, entrega, forca: quantoFala(sobre, passagem, sabe) } : [];
  });
  const maior = Math.max(0, ...nossos.map(({ forca }) => forca));
  // "Chega na sexta" alone speaks of what is brought.
  const daEntrega = maior === 0 && deQue.some(({ normal }) => CHEGA.test(normal));
  if (maior === 0 && !daEntrega) return null;
  const destes = nossos
    .filter(({ forca, entrega }) => (daEntrega ? entrega : forca === maior))
    .flatMap(({ prazos }) => prazos);
  if (destes.length === 0) return null;
  const falta = Math.min(...destes.map((um) => daquiA(um, hoje) - daquiA(dito, hoje)));
  if (falta > 0) return nega ? 'certo' : 'cedo';
  return falta === 0 && !nega ? 'certo' : null;
}
