/** Hours, waits and days, in one form each: "2 da tarde" and "14h" are the same. */
const HORA =
  /\b(\d{1,2})(?:h(\d\d)?|(?: (?:horas?|hs?))?(?= d[ae] (?:manha|tarde|noite|madrugada)\b)| horas?)(?![a-z\d])|\b(?:as|ate as|das|a partir das|as) (\d{1,2})(?= (?:as|e|ate|,)|$| da )/g;
const ESPERA = /\b(\d+)(?: (?:a|e|ou) (\d+))? ?(?:mins?|minutos|minutinhos|dias(?! da semana)|horas?)\b/g;

export function horasDe(texto: string): Set<string> {
  const escrito = texto
    .replace(/\bmeio dia\b/g, '12h')
    .replace(/\bmeia noite\b/g, '24h')
    .replace(/\bmeia hora\b/g, '30 min');
  const esperas = [...escrito.matchAll(ESPERA)].flatMap(([, de = '', ate]) => [
    `${de} min`,
    ...(ate ? [`${ate} min`] : []),
  ]);
  const horas = [...escrito.replace(ESPERA, ' ').matchAll(HORA)].map(
    ([, hora, minutos = '00', outra]) => `${Number(hora ?? outra) % 12}h${minutos}`,
  );
  return new Set([...esperas, ...horas]);
}

const SEMANA = ['segunda', 'terca', 'quarta', 'quinta', 'sexta', 'sabado', 'domingo'];
const ABRE = /\b(?:abr(?:e|imos|ir)|abert[oa]s?|funcionamos|atendemos)\b/;
const SEMPRE = /\b(?:toda hora|24h|24 horas|qualquer hora)\b/;
const FECHADO = /\bfechad[oa]\b|\bnao\b.*\b(?:abr\w+|funcion\w+|atend\w+)\b/;
const VEM =
  /\b(?:hoje|amanha|segunda|terca|quarta|quinta|sexta|sabado|domingo)\b.*\b(?:tem mais|chega(?:m|ndo)?|vem mais)\b|\b(?:chega(?:m|ndo)?|fica pront[oa]|tem mais|entrego|entregamos|ate) (?:\w+ ){0,3}(?:hoje|amanha|segunda|terca|quarta|quinta|sexta|sabado|domingo)\b/;

interface Expediente {
  dias: readonly string[];
  horas: ReadonlySet<string>;
  fechado: boolean;
}

/** The days that a piece names, "de segunda a sábado" with those between. */
function diasDe(parte: string): string[] {
  if (/\btod(?:os os|o) dias?\b/.test(parte)) return SEMANA;
  const ditos = SEMANA.filter((dia) => parte.includes(dia));
  const [, de = '', ate = ''] =
    /\b([a-z]+) (?:feira )?a(?:te)? ([a-z]+)\b/.exec(parte.replace(/\bfeira\b/g, '').replace(/ +/g, ' ')) ??
    [];
  return SEMANA.includes(de) && SEMANA.includes(ate)
    ? SEMANA.slice(SEMANA.indexOf(de), SEMANA.indexOf(ate) + 1)
    : ditos;
}

/** Which hours go with which days. What names no day goes on with the last ones. */
export function expedientes(frases: readonly string[]): Expediente[] {
  return frases.flatMap((frase) => {
    let dias: readonly string[] = [];
    return frase
      .split(/ , | e (?=(?:n[ao] |aos? )?(?:segunda|terca|quarta|quinta|sexta|sabado|domingo))/)
      .map((parte) => {
        const daqui = diasDe(parte);
        if (daqui.length > 0) dias = daqui;
        const horas = new Set([...horasDe(parte)].filter((hora) => !hora.endsWith(' min')));
        return { dias, horas, fechado: FECHADO.test(parte) };
      });
  });
}

/** Days and openings as the shop itself writes them. */
export function diasConferem(frase: string, daLoja: readonly Expediente[]): boolean {
  if (SEMPRE.test(frase) || (VEM.test(frase) && !/\balguem\b/.test(frase))) return false;
  return expedientes([frase]).every(({ dias, horas, fechado }) =>
    fechado
      ? dias.every((dia) => daLoja.some((um) => um.fechado && um.dias.includes(dia)))
      : (horas.size === 0 && !ABRE.test(frase)) ||
        (dias.length > 0 ? dias : ['']).every((dia) =>
          daLoja.some(
            (um) =>
              !um.fechado &&
              um.horas.size > 0 &&
              (dia === '' || um.dias.length === 0 || um.dias.includes(dia)) &&
              [...horas].every((hora) => um.horas.has(hora)),
          ),
        ),
  );
}
