import { numeroEm } from '../../../lingua/numeros.ts';

/** When something is open, as a text tells it. */
export interface Expediente {
  /** Monday is 0; empty where none is named. */
  dias: ReadonlySet<number>;
  /** In minutes of the day. */
  de: number | null;
  ate: number | null;
  fechado: boolean;
  /** Of deliveries, and not of the shop. */
  entregas: boolean;
}

const SEMANA = ['segunda', 'terca', 'quarta', 'quinta', 'sexta', 'sabado', 'domingo', 'feriado'];
const TODOS = [0, 1, 2, 3, 4, 5, 6];
const UTEIS = [0, 1, 2, 3, 4];
const diaDe = (palavra: string): number => SEMANA.indexOf(palavra.replace(/s$/, ''));

type Peca =
  | { tipo: 'dias'; dias: readonly number[] }
  | { tipo: 'hora'; minutos: number; papel: 'de' | 'ate' | '' }
  | { tipo: 'fechado' }
  | { tipo: 'pausa' };

/** What a text says of days and hours, in one form: "2 da tarde" and "14h" are the same. */
export function lerExpedientes(palavras: readonly string[]): Expediente[] {
  const pecas = lerPecas(palavras);
  const entregas = palavras.some((uma) => /^(?:entreg|pedidos|pedir|pedindo)/.test(uma));
  const expedientes: Expediente[] = [];
  let dias: readonly number[] = [];
  /** Read, and no days for it yet. */
  let solto: Expediente | null = null;
  const por = (expediente: Omit<Expediente, 'dias' | 'entregas'>) => {
    const novo = { ...expediente, dias: new Set(dias), entregas };
    expedientes.push(novo);
    solto = dias.length === 0 ? novo : null;
  };
  // "Entregamos às terças e quintas": days without hours.
  const semHoras = palavras.some((uma) => ABRE.test(uma)) && pecas.every(({ tipo }) => tipo === 'dias');
  if (semHoras && pecas.length > 0) {
    const todos = pecas.flatMap((peca) => (peca.tipo === 'dias' ? peca.dias : []));
    return [{ dias: new Set(todos), de: null, ate: null, fechado: false, entregas }];
  }
  for (let i = 0; i < pecas.length; i++) {
    const peca = pecas[i];
    if (peca?.tipo === 'dias') {
      // "Das 6h às 20h, todos os dias."
      if (solto) {
        const antes = expedientes.indexOf(solto);
        expedientes[antes] = { ...(solto as Expediente), dias: new Set(peca.dias) };
        solto = null;
        dias = [];
      } else dias = pecas[i - 1]?.tipo === 'dias' ? [...dias, ...peca.dias] : peca.dias;
    } else if (peca?.tipo === 'fechado') por({ de: null, ate: null, fechado: true });
    else if (peca?.tipo === 'hora') {
      const seguinte = pecas[i + 1];
      const par = peca.papel !== 'ate' && seguinte?.tipo === 'hora' && seguinte.papel === 'ate';
      if (par) i++;
      por({
        de: peca.papel === 'ate' ? null : peca.minutos,
        ate: par ? seguinte.minutos : peca.papel === 'ate' ? peca.minutos : null,
        fechado: false,
      });
    }
  }
  return expedientes;
}

const ABRE = /^(?:abr\w+|abert\w+|entreg\w+|atend\w+|funcion\w+|trabalh\w+|estamos)$/;

/** The days that some words name, and no hours. */
export const diasEm = (palavras: readonly string[]): readonly number[] =>
  lerPecas(palavras).flatMap((peca) => (peca.tipo === 'dias' ? peca.dias : []));

function lerPecas(ditas: readonly string[]): Peca[] {
  const palavras = ditas.filter((uma) => uma !== 'feira' && uma !== 'feiras');
  const pecas: Peca[] = [];
  const em = (i: number) => palavras[i] ?? '';
  for (let i = 0; i < palavras.length; i++) {
    const dia = diaDe(em(i));
    if (
      /^tod[oa]s?$/.test(em(i)) &&
      /^dias?$/.test(em(i + 1) === 'os' || em(i + 1) === 'o' ? em(i + 2) : em(i + 1))
    ) {
      pecas.push({ tipo: 'dias', dias: TODOS });
      i += em(i + 1).startsWith('o') ? 2 : 1;
    } else if (em(i) === 'fim' && em(i + 2) === 'semana') {
      pecas.push({ tipo: 'dias', dias: [5, 6] });
      i += 2;
    } else if (/^(?:outros|demais)$/.test(em(i)) && em(i + 1) === 'dias') {
      const ditos = pecas.flatMap((peca) => (peca.tipo === 'dias' ? peca.dias : []));
      pecas.push({ tipo: 'dias', dias: [...UTEIS, 5].filter((dia) => !ditos.includes(dia)) });
      i++;
    } else if (/^(?:semana|uteis)$/.test(em(i)) && /^(?:d[ae]|dias?|a)$/.test(em(i - 1))) {
      pecas.push({ tipo: 'dias', dias: UTEIS });
    } else if (dia >= 0) {
      const fim = /^(?:a|ate)$/.test(em(i + 1)) ? diaDe(em(i + 2)) : -1;
      if (fim < 0) pecas.push({ tipo: 'dias', dias: [dia] });
      else {
        const quantos = (fim - dia + 7) % 7;
        pecas.push({ tipo: 'dias', dias: Array.from({ length: quantos + 1 }, (_, k) => (dia + k) % 7) });
        i += 2;
      }
    } else if (
      /^(?:fechad[oa]s?|folga)$/.test(em(i)) ||
      (em(i) === 'nao' && /^(?:abr|func|atend|entreg|trabalh|ten?mos? exp)/.test(em(i + 1)))
    ) {
      pecas.push({ tipo: 'fechado' });
    } else {
      const hora = horaEm(palavras, i);
      if (!hora) continue;
      pecas.push({ tipo: 'hora', minutos: hora.minutos, papel: papelDe(palavras.slice(0, i), pecas.at(-1)) });
      i += hora.palavras - 1;
    }
  }
  return pecas;
}

/** "Das 8h às 18h", "até as 22h", "a partir das 14h", "fecha às 20h". */
function papelDe(ditas: readonly string[], ultima?: Peca): 'de' | 'ate' | '' {
  const [antes = '', antesDela = '', ...outras] = ditas.slice(-4).toReversed();
  const artigo = /^(?:as|a|ao|o)$/.test(antes);
  if (antes === 'ate' || (artigo && antesDela === 'ate')) return 'ate';
  if ([antes, antesDela, ...outras].some((uma) => /^(?:fecha(?!d)|fechamos|encerr)/.test(uma))) return 'ate';
  if (/^d[ao]s?$/.test(antes)) return 'de';
  // "7h às 18h", and not "às 7h e às 16h".
  return artigo && antesDela !== 'e' && ultima?.tipo === 'hora' && ultima.papel !== 'ate' ? 'ate' : '';
}

/** A time of day that begins at a place; a bare number is one only behind "às", "das" or "até". */
function horaEm(palavras: readonly string[], lugar: number): { minutos: number; palavras: number } | null {
  const em = (i: number) => palavras[lugar + i] ?? '';
  if (em(0) === 'meio' && em(1) === 'dia') return { minutos: 720, palavras: 2 };
  if (em(0) === 'meia' && em(1) === 'noite') return { minutos: 1440, palavras: 2 };
  const [, escrita, minutosJuntos = '', comH = ''] =
    /^(\d{1,2})(?:[:h](\d\d))?(h?|hs|hrs?)$/.exec(em(0)) ?? [];
  const falada = escrita ? null : numeroEm(palavras, lugar);
  const hora = escrita ? Number(escrita) : falada?.valor;
  if (hora === undefined || hora > 24) return null;
  let usadas = falada?.palavras ?? 1;
  let certa = comH !== '' || minutosJuntos !== '';
  if (/^(?:h|hs|hrs?|horas?)$/.test(em(usadas))) {
    certa = true;
    usadas++;
  }
  let minutos = Number(minutosJuntos);
  if (certa && !minutos && /^[0-5]\d$/.test(em(usadas))) minutos = Number(em(usadas++));
  if (em(usadas) === 'e' && em(usadas + 1) === 'meia') {
    minutos = 30;
    usadas += 2;
  }
  let soma = 0;
  const [, parte = ''] =
    /^d[ae] (manha|tarde|noite|madrugada)$/.exec(`${em(usadas)} ${em(usadas + 1)}`) ?? [];
  if (parte) {
    certa = true;
    usadas += 2;
    if (/^(?:tarde|noite)$/.test(parte) && hora < 12) soma = 12;
  }
  const antes = palavras[lugar - 1] ?? '';
  if (!certa && !/^(?:as|das|ate|ao)$/.test(antes)) return null;
  // "Das duas às quatro pessoas".
  if (!certa && /^(?:min|reais|pessoas|dias|unidades)/.test(em(usadas))) return null;
  return { minutos: (hora + soma) * 60 + minutos, palavras: usadas };
}

const mesma = (uma: number | null, outra: number | null): boolean =>
  uma !== null && outra !== null && uma % 720 === outra % 720;

/** Whether the shop's own texts say of these days what was claimed of them. */
export function expedienteConfere(
  dito: Expediente,
  daLoja: readonly Expediente[],
  diasPerguntados: readonly number[],
): boolean {
  const delas = daLoja.filter(({ entregas }) => entregas === dito.entregas);
  const valem = delas.some(({ fechado }) => !fechado) ? delas : daLoja;
  const dias = dito.dias.size > 0 ? [...dito.dias] : diasPerguntados;
  // "Das 9h às 18h, e sábado até as 13h": from nine on that day too.
  const abrem = valem.filter(({ fechado }) => !fechado);
  const dizem = (um: Expediente) =>
    dito.fechado
      ? um.fechado
      : !um.fechado &&
        (dito.de === null ||
          mesma(dito.de, um.de) ||
          (um.de === null && abrem.some((outro) => mesma(dito.de, outro.de)))) &&
        (dito.ate === null || mesma(dito.ate, um.ate));
  // Who lists days opens on no others.
  const semDias = valem.every((um) => um.dias.size === 0);
  const doDia = (dia: number) => valem.filter((um) => (semDias ? !um.fechado : um.dias.has(dia)));
  if (dias.length === 0) return valem.some(dizem);
  return dias.every((dia) => {
    const destes = doDia(dia);
    // Who lists the days it opens is closed on the others.
    if (dito.fechado && destes.length === 0) return valem.some((um) => um.dias.size > 0);
    return destes.some(dizem);
  });
}
