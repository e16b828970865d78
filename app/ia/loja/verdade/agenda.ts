import { numeroEm } from '../../../lingua/numeros.ts';
import { raizDe } from '../../../lingua/raizes.ts';
import { encontrar, type Passagem, type Ponto, temPar } from './apoio.ts';

/** A time of day in a text, in minutes. */
interface Hora {
  lugar: number;
  palavras: number;
  minutos: number;
  /** From then on, until then, or just then. */
  papel: 'de' | 'ate' | '';
}

const SEMANA = ['segunda', 'terca', 'quarta', 'quinta', 'sexta', 'sabado', 'domingo'];
const CURTAS = ['seg', 'ter', 'qua', 'qui', 'sex', 'sab', 'dom'];
const FERIADO = 7;
const UTEIS = [0, 1, 2, 3, 4];
const TODOS = [0, 1, 2, 3, 4, 5, 6];

const diaDe = (palavra = ''): number => {
  const uma = palavra.replace(/s$/, '');
  return uma === 'feriado' ? FERIADO : Math.max(SEMANA.indexOf(uma), CURTAS.indexOf(palavra));
};

/** Behind a bare number, none of these is what it counts. */
const FIM_DA_HORA =
  /^(?:$|[^a-z0-9]|d[aeo]$|[ao]s?$|ate$|e$|pra$|para$|entao$|mas$|em$|n[ao]s?$|hoje$|amanha$|ja$|voce$|a gente$|todo|fecha|abre|segunda|terca|quarta|quinta|sexta|sabado|domingo|feriado|sem$|com$|horas?$|hs?$)/;

export function horasEm(palavras: readonly string[]): Hora[] {
  const horas: Hora[] = [];
  for (let i = 0; i < palavras.length; i++) {
    const hora = horaEm(palavras, i);
    if (!hora) continue;
    horas.push({ lugar: i, ...hora, papel: papelDe(palavras, i, horas.at(-1)) });
    i += hora.palavras - 1;
  }
  return horas;
}

function horaEm(palavras: readonly string[], lugar: number): { minutos: number; palavras: number } | null {
  const em = (i: number) => palavras[lugar + i] ?? '';
  if (em(0) === 'meio' && em(1) === 'dia') return comMeia(palavras, lugar, 720, 2);
  if (em(0) === 'meia' && em(1) === 'noite') return comMeia(palavras, lugar, 1440, 2);
  const [, escrita, minutosJuntos = '', comH = ''] =
    /^(\d{1,2})(?:[:h](\d\d))?(h|hs|hrs?)?$/.exec(em(0)) ?? [];
  const falada = escrita
    ? null
    : (numeroEm(palavras, lugar) ?? (em(0) === 'uma' ? { valor: 1, palavras: 1 } : null));
  const valor = escrita ? Number(escrita) : falada?.valor;
  if (valor === undefined || valor > 24) return null;
  // "Ficam R$ 125,00 as duas": both of them.
  if (falada && /^(?:[\d.]+,\d\d|reais)$/.test(palavras[lugar - 2] ?? '')) return null;
  let usadas = falada?.palavras ?? 1;
  const antes = palavras[lugar - 1] ?? '';
  const deHora =
    /^(?:as|das)$/.test(antes) ||
    (antes === 'a' && em(0) === 'uma') ||
    (/^(?:entre|pras?)$/.test(antes) && comH !== '');
  let certa = minutosJuntos !== '' || comH !== '';
  let minutos = Number(minutosJuntos);
  if (/^(?:h|hs|hrs?|horas?)$/.test(em(usadas)) && (deHora || em(usadas) === 'h')) {
    certa = true;
    usadas++;
  }
  if (certa && !minutos && /^[0-5]\d$/.test(em(usadas)) && !/^(?:reais|min|km)/.test(em(usadas + 1)))
    minutos = Number(em(usadas++));
  if (em(usadas) === 'e' && em(usadas + 1) === 'meia') {
    minutos = 30;
    usadas += 2;
  }
  const [, parte = ''] =
    /^d[ae] (manha|tarde|noite|madrugada)$/.exec(`${em(usadas)} ${em(usadas + 1)}`) ?? [];
  if (parte) {
    usadas += 2;
    certa = true;
  }
  // "Em 2h", "48h": how long, and not when.
  const dura =
    /^(?:em|por|leva|dura|ha|mais|d[eu]|uns|umas)$/.test(antes) ||
    (antes === 'ate' && !parte && !minutosJuntos);
  if (dura && !deHora && !parte) return null;
  if (!certa && !(deHora && FIM_DA_HORA.test(em(usadas)))) return null;
  const soma = /^(?:tarde|noite)$/.test(parte) && valor < 12 ? 720 : 0;
  return { minutos: valor * 60 + minutos + soma, palavras: usadas };
}

const comMeia = (palavras: readonly string[], lugar: number, minutos: number, usadas: number) =>
  palavras[lugar + usadas] === 'e' && palavras[lugar + usadas + 1] === 'meia'
    ? { minutos: minutos + 30, palavras: usadas + 2 }
    : { minutos, palavras: usadas };

function papelDe(palavras: readonly string[], lugar: number, ultima?: Hora): Hora['papel'] {
  const [antes = '', segunda = '', ...outras] = palavras.slice(Math.max(0, lugar - 4), lugar).toReversed();
  const artigo = /^(?:as|a|ao|o)$/.test(antes);
  // "Passou das 14h" is said of what ends then, and "antes das 11h" of what ends or begins.
  if (
    [segunda, ...outras.slice(0, 1)].some((uma) =>
      /^(?:antes|passou|passar|passando|depois|apos|acab\w+)$/.test(uma),
    )
  )
    return '';
  if (antes === 'ate' || (artigo && segunda === 'ate')) return 'ate';
  if ([antes, segunda, ...outras].some((uma) => /^(?:fecha(?!d)|fechamos|encerr)/.test(uma))) return 'ate';
  if (/^(?:d[ao]s?|desde|entre)$/.test(antes) || (artigo && /^(?:partir|desde)$/.test(segunda))) return 'de';
  // "Abrimos às 10h", of a shop that closes at 22h.
  if (/^(?:abr(?:e|em|o|imos)|comeca\w*)$/.test(artigo ? segunda : antes)) return 'de';
  const seguida = ultima !== undefined && lugar - ultima.lugar - ultima.palavras <= 2;
  if (
    seguida &&
    ultima.papel !== 'ate' &&
    (antes === '-' || antes === 'a' || (artigo && segunda !== 'e') || antes === 'e')
  )
    return antes === 'e' && ultima.papel !== 'de' ? '' : 'ate';
  return '';
}

/** The days that some words name; `hoje` is the day on which they are said, where somebody knows. */
export function diasEm(palavras: readonly string[], hoje: number | null): Set<number> {
  const dias = new Set<number>();
  const em = (i: number) => palavras[i] ?? '';
  for (let i = 0; i < palavras.length; i++) {
    const dia = diaDe(em(i));
    const resto = palavras.slice(i, i + 4).join(' ');
    if (
      /^(?:tod[oa]s? (?:[oa]s )?(?:dias?|noites?|manhas?|tardes?)|diariamente|a semana (?:toda|inteira))\b/.test(
        resto,
      )
    )
      for (const um of TODOS) dias.add(um);
    else if (/^(?:fim|final|finais) de semana\b/.test(resto)) dias.add(5).add(6);
    else if (
      !/^\d|^um$/.test(em(i - 1)) &&
      /^(?:dias? (?:uteis|util|de semana)|durante a semana|na semana)\b/.test(resto)
    )
      for (const um of UTEIS) dias.add(um);
    else if (
      /^(?:outros|demais) dias\b/.test(resto) &&
      !palavras.slice(Math.max(0, i - 3), i).includes('como')
    ) {
      if (dias.size === 0) return dias;
      const ditos = new Set(dias);
      for (const um of TODOS) if (!ditos.has(um)) dias.add(um);
      for (const um of ditos) dias.delete(um);
    } else if (em(i) === 'hoje' && hoje !== null) dias.add(hoje);
    else if (em(i) === 'amanha' && hoje !== null && em(i - 1) !== 'de') dias.add((hoje + 1) % 7);
    else if (dia >= 0 && !/^(?:prova|vez|via|mao|parte|unidade|opcao)$/.test(em(i + 1))) {
      const menos = palavras.slice(Math.max(0, i - 3), i).some((uma) => /^(?:menos|exceto|fora)$/.test(uma));
      let j = i + 1;
      while (/^(?:feiras?|-)$/.test(em(j))) j++;
      const fim = /^(?:a|ate|ao)$/.test(em(j))
        ? diaDe(em(em(j + 1) === 'o' ? j + 2 : j + 1))
        : em(j - 1) === '-'
          ? diaDe(em(j))
          : -1;
      if (menos) dias.delete(dia);
      else if (fim < 0 || fim === FERIADO || dia === FERIADO) dias.add(dia);
      else {
        for (let k = 0; k <= (fim - dia + 7) % 7; k++) dias.add((dia + k) % 7);
        i = j + 1;
      }
    }
  }
  return dias;
}

/** "Sábado à tarde não", "hoje já fechamos": open on that day all the same. */
const SO_EM_PARTE = /\b(?:manha|tarde|noite|madrugada|ja|depois|cedo|almoco)\b/;

const FECHA =
  /\b(?:fechad[oa]s?|folga\w*|descans\w+|nao (?:abr\w+|func\w+|atend\w+|trabalh\w+(?! com)|entreg\w+|servimos)|nao (?:estamos|vamos estar) aberto|fechamos|a gente (?:fecha|folga|descansa))\b/;

/** "Pra sábado não dá tempo" says nothing of when the shop is open. */
const NAO_DA =
  /\bainda nao\b|\bnao mais\b|\bnao (?:\w+ )?(?:rola|consegu\w+|da|dar|daria|daremos|fica\w*|garant\w+|precisa|resseca\w*)\b|\bse\b/;

/** "Domingo não", "terça não tem retirada": a day and a no. */
const dizQueFecha = (palavras: readonly string[], dias: ReadonlySet<number>): boolean =>
  FECHA.test(palavras.join(' ')) ||
  (dias.size > 0 &&
    palavras.some((uma) => /^(?:nao|nem|sem)$/.test(uma)) &&
    !NAO_DA.test(palavras.join(' ')));

/** When something happens, as the shop writes it. */
export interface Agenda {
  passagens: readonly Passagem[];
  dias: ReadonlySet<number>;
  horas: readonly Hora[];
  fecha: boolean;
}

/** What a sentence says of days and hours: hours belong to the days before them, or else to those behind them. */
export function agendaDe(passagens: readonly Passagem[]): Agenda[] {
  const agendas: { passagens: Passagem[]; dias: Set<number>; horas: Hora[]; fecha: boolean }[] = [];
  const pecas = passagens.flatMap((passagem) =>
    emMomentos(passagem.pontos.map(({ normal }) => normal)).map((palavras) => ({ passagem, palavras })),
  );
  for (const { passagem, palavras } of pecas) {
    const dias = diasEm(palavras, null);
    const horas = horasEm(palavras);
    const fecha = horas.length === 0 && dizQueFecha(palavras, dias);
    const menos = /\b(?:menos|exceto|fora)\b/.test(palavras.join(' '));
    const ultima = agendas.at(-1);
    // "Todos os dias, menos quarta."
    if (ultima && menos && horas.length === 0) {
      for (const dia of SEMANA.keys())
        if (palavras.some((uma) => diaDe(uma) === dia)) ultima.dias.delete(dia);
      continue;
    }
    if (dias.size === 0 && horas.length === 0 && !fecha) {
      ultima?.passagens.push(passagem);
      continue;
    }
    const junta =
      ultima &&
      ((dias.size === 0 && (ultima.horas.length === 0 || horas.length === 0) && !fecha) ||
        (horas.length === 0 && ultima.dias.size === 0 && !fecha) ||
        (fecha && dias.size === 0 && ultima.horas.length === 0));
    if (junta) {
      for (const dia of dias) ultima.dias.add(dia);
      ultima.horas.push(...horas);
      ultima.fecha ||= fecha;
      ultima.passagens.push(passagem);
    } else agendas.push({ passagens: [passagem], dias, horas, fecha });
  }
  return agendas;
}

/** "Das 9h às 18h e sábado das 9h às 14h": a day behind an hour begins anew. */
function emMomentos(palavras: readonly string[]): string[][] {
  const partes: string[][] = [[]];
  for (const [i, palavra] of palavras.entries()) {
    const ultima = partes.at(-1) ?? [];
    const dia = palavras.slice(i + 1, i + 4).findIndex((uma) => diaDe(uma) >= 0);
    const novo =
      /^(?:e|mas)$/.test(palavra) &&
      dia >= 0 &&
      palavras.slice(i + 1, i + 1 + dia).every((uma) => /^(?:n?[ao]s?|de|em)$/.test(uma));
    if (/^[,;:()]$/.test(palavra) || (novo && horasEm(ultima).length > 0)) partes.push([]);
    else ultima.push(palavra);
  }
  return partes.filter((uma) => uma.length > 0);
}

/** These tell when the shop itself is open. */
const DA_CASA = new Set(
  `abre abrimos aberto aberta abertura fecha fechamos fechado funciona funcionamos funcionamento atendemos atendimento atende
  horario expediente loja dia dias semana manha tarde noite madrugada meio uteis feriado feiras hora horas almoco
  segunda terca quarta quinta sexta sabado domingo seg ter qua qui sex sab dom inclusive direto normal
  estamos estao esta ficamos voltamos volta folga descanso hoje amanha partir gente`
    .split(/\s+/)
    .map(raizDe),
);

/** "Não entregamos aos domingos", "assado: só no domingo": of something else than what is spoken of. */
const ehDeOutraCoisa = ({ passagens }: Agenda, sobre: readonly Ponto[]): boolean =>
  passagens.every((passagem) => {
    const suas = [...passagem.raizes, ...passagem.titulo.raizes].filter((uma) => !DA_CASA.has(uma));
    return (
      suas.length > 0 &&
      !sobre.some((um) => !um.vazia && !um.numero && !DA_CASA.has(um.raiz) && temPar(um, passagem))
    );
  });

const mesma = (uma: number, outra: number): boolean => uma % 720 === outra % 720;

/** The days and hours that her message names. */
export interface AgendaDela {
  /** The day that she writes on, where she tells it. */
  hoje: number | null;
  dias: ReadonlySet<number>;
  horas: readonly Hora[];
}

export function agendaDela(palavras: readonly string[]): AgendaDela {
  const hoje = hojeEm(palavras);
  return { hoje, dias: diasEm(palavras, hoje), horas: horasEm(palavras) };
}

const HOJE_EH =
  /\b(?:(?:hoje|agora) (?:ja )?(?:eh |[,(?] )?|eh |sao )(segunda|terca|quarta|quinta|sexta|sabado|domingo)\b/;

function hojeEm(palavras: readonly string[]): number | null {
  const dita = palavras.join(' ');
  const dia = diaDe(HOJE_EH.exec(dita)?.[1]);
  if (dia < 0) return null;
  // "Amanhã é sábado, abrem?"
  return /\bamanha\b/.test(dita) && !/\bhoje\b/.test(dita) ? (dia + 6) % 7 : dia;
}

interface Conferida {
  /** Hours that the shop writes of those days and of what is spoken of. */
  certas: number;
  /** That it writes of something else. */
  rivais: number;
  /** That it writes nowhere. */
  novas: number;
  /** That she named herself. */
  delas: number;
  /** Whether the shop is open, or delivers, on the days that were named: 1 as was said, -1 not, 0 where nothing was said. */
  dias: number;
}

/** Whether the shop writes the days and hours that some words tell. */
export function conferirAgenda(
  palavras: readonly string[],
  { dela, sobre }: { dela: AgendaDela; sobre: readonly Ponto[] },
  agendas: readonly Agenda[],
): Conferida {
  const resultado: Conferida = { certas: 0, rivais: 0, novas: 0, delas: 0, dias: 0 };
  let { dias } = dela;
  for (const parte of emMomentos(palavras)) {
    const proprios = diasEm(parte, dela.hoje);
    if (proprios.size > 0) dias = proprios;
    const desta = conferirMomento(parte, { proprios, dias, dela, sobre }, agendas);
    resultado.certas += desta.certas;
    resultado.rivais += desta.rivais;
    resultado.novas += desta.novas;
    resultado.delas += desta.delas;
    if (resultado.dias >= 0 && desta.dias !== 0) resultado.dias = desta.dias;
  }
  return resultado;
}

interface Momento {
  proprios: ReadonlySet<number>;
  /** Or those of which was spoken before. */
  dias: ReadonlySet<number>;
  dela: AgendaDela;
  sobre: readonly Ponto[];
}

function conferirMomento(
  palavras: readonly string[],
  { proprios, dias, dela, sobre }: Momento,
  agendas: readonly Agenda[],
): Conferida {
  const resultado: Conferida = { certas: 0, rivais: 0, novas: 0, delas: 0, dias: 0 };
  const forca = ({ passagens }: Agenda, deQue = sobre) =>
    deQue.reduce((soma, um) => {
      if (um.vazia || um.numero) return soma;
      const encontros = passagens.map((uma) => encontrar(um, uma));
      return (
        soma +
        (encontros.includes('igual')
          ? 1
          : encontros.includes('sinonimo')
            ? 0.8
            : encontros.some((e) => e === 'titulo' || e === 'frase')
              ? 0.4
              : 0)
      );
    }, 0);
  const vale = (uma: Agenda) =>
    uma.dias.size === 0 || dias.size === 0 || [...dias].every((dia) => uma.dias.has(dia));
  const comHoras = agendas.filter(({ horas }) => horas.length > 0);
  for (const hora of horasEm(palavras)) {
    const tem = (uma: Agenda) =>
      uma.horas.some(
        ({ minutos, papel }) =>
          mesma(minutos, hora.minutos) && (!papel || !hora.papel || papel === hora.papel),
      );
    const validas = comHoras.filter(vale);
    const maior = Math.max(...validas.map((uma) => forca(uma)));
    if (validas.some((uma) => tem(uma) && forca(uma) >= maior - 0.5)) resultado.certas++;
    else if (dela.horas.some(({ minutos }) => mesma(minutos, hora.minutos))) resultado.delas++;
    else if (comHoras.some((uma) => uma.horas.some(({ minutos }) => mesma(minutos, hora.minutos))))
      resultado.rivais++;
    else resultado.novas++;
  }
  const dita = palavras.join(' ');
  const horas = horasEm(palavras);
  // "Sábado a gente fecha às 12h": open until then.
  const fecha = horas.length === 0 && dizQueFecha(palavras, proprios);
  const abre =
    !fecha &&
    !palavras.includes('nao') &&
    /\b(?:abr\w+|abert\w+|funcion\w+|atend\w+|entreg\w+|estamos|servimos|busc\w+|retir\w+|post\w+)\b/.test(
      dita,
    );
  if (dias.size > 0 && ((fecha && !SO_EM_PARTE.test(dita)) || abre)) {
    const comDias = agendas.filter((uma) => uma.dias.size > 0);
    // "Mas a loja fica aberta", to who asked about something else.
    const falados = /\b(?:abert[oa]s?|abr(?:e|imos))\b/.test(dita) ? [] : sobre;
    const suas = comDias.filter((uma) => !ehDeOutraCoisa(uma, falados));
    const deDias = suas.length > 0 ? suas : comDias;
    // Which days are named tells nothing of what is done on them.
    const deQue = falados.filter(({ raiz }) => !DA_CASA.has(raiz));
    const maior = Math.max(0, ...deDias.map((uma) => forca(uma, deQue)));
    const destas = deDias.filter((uma) => forca(uma, deQue) >= maior - 0.3);
    const abertos = new Set(destas.filter((uma) => !uma.fecha).flatMap((uma) => [...uma.dias]));
    for (const uma of destas) if (uma.fecha) for (const dia of uma.dias) abertos.delete(dia);
    if (destas.length > 0) resultado.dias = [...dias].every((dia) => abertos.has(dia) === abre) ? 1 : -1;
  }
  return resultado;
}
