/*
 * Turns a sales question into a period and a focus, or into "naoEntendi" when it asks for a period
 * or product the figures do not cover. relatorioDaFrase does not check that the phrase is about
 * sales: any other text would come out as today's summary, so falaDeRelatorio has to be asked
 * separately.
 */
import { palavrasDe, produtosDitos } from '../cadastro.ts';
import type { Foco, Periodo, Relatorio, VoiceCommand } from '../tipos.ts';

/**
 * Lets filler words pile up: "quanto que eu já vendi" still matches.
 */
const ANTES = '(?:(?:eu|a gente|nos|que|ja) )*';
const VENDAS_DE_HOJE = new RegExp(
  [
    `\\bquanto ${ANTES}(?:vendi|vendeu|vendemos|vende|vim|faturei|faturou|fiz|fez|deu|entrou|ganhei)\\b`,
    '\\b(?:vendas|faturamento|movimento)(?: de)? hoje\\b',
    '\\bcomo (?:ta|tao|esta|estao)(?: as)? vendas\\b',
  ].join('|'),
);
const FALA_DE_RELATORIO = new RegExp(
  [
    '\\b(?:relatorio|resumo|vendas|vendi|vendeu|vendemos|faturamento|faturei|faturou|movimento|ticket)\\b',
    '\\b(?:mais vendid[oa]s?|mais saiu|mais sai|saiu mais|sai mais|que mais vende|formas? de pagamento)\\b',
    `\\bquanto ${ANTES}(?:fiz|fez|deu|entrou|ganhei)\\b`,
    '\\bquanto foi\\b.* (?:hoje|ontem|semana|mes)\\b',
  ].join('|'),
);

export const ehVendasDeHoje = (t: string): boolean => VENDAS_DE_HOJE.test(t);
export const falaDeRelatorio = (t: string): boolean => FALA_DE_RELATORIO.test(t);

const PERIODOS: readonly (readonly [Periodo, RegExp])[] = [
  ['ontem', /\bontem\b/],
  ['semana', /\bsemana\b/],
  ['mes', /\b(?:mes|mensal)\b/],
];
/**
 * The first match wins, so "ontem" beats "semana"; no period named means today.
 */
export const periodoDaFrase = (t: string): Periodo =>
  PERIODOS.find(([, dito]) => dito.test(t))?.[0] ?? 'hoje';

const MAIS_VENDIDOS =
  /\bmais (?:vendid|saiu|vende|sai\b)|\b(?:saiu|sai|vendeu|vende) mais\b|\b(?:campeao|campeoes|top)\b/;
const FORMAS = /\b(?:pix|cartao|credito|debito|dinheiro|formas? de pagamento|como (?:me )?pagaram)\b/;
/**
 * Best sellers go before payment forms: "mais vendidos no pix" gives "maisVendidos".
 */
export const focoDaFrase = (t: string): Foco =>
  MAIS_VENDIDOS.test(t) ? 'maisVendidos' : FORMAS.test(t) ? 'formas' : 'resumo';

/** The till has no figures of these. */
const OUTRO_PERIODO =
  /\b(?:anteontem|ano|trimestre|semestre|dia \d+|(?:mes|semana|sexta|sabado|domingo|segunda|terca|quarta|quinta)(?: feira)? (?:passad[oa]|retrasad[oa]|anterior)|ultim[oa]s? \d+)\b/;
const DE_QUE =
  /\b(?:vendi|vendeu|vendemos|saiu|sairam)\b(?: (?:de|d[ao]s?|[oa]s?))? (.+?)(?: (?:hoje|ontem|ess[ea]|nest[ea]|n[oa]|mes|semana)\b.*)?$|^quant[oa]s? (.+?) (?:(?:eu|a gente|nos|ja|que) )*(?:vendi|vendeu|vendemos|saiu|sairam)\b/;

/** What the till cannot tell is not answered with other figures. */
export function relatorioDaFrase(
  t: string,
  catalogo: readonly { id: string; nome: string }[] = [],
): Relatorio | Extract<VoiceCommand, { texto: string }> {
  // "Quanto vendi de cerveja hoje" fills the first group, "quantas cervejas vendi" the second.
  const [, um, outro] = MAIS_VENDIDOS.test(t) ? [] : (DE_QUE.exec(t) ?? []);
  const deUm = (um ?? outro ?? '').replace(
    /^(?:quilos?|latas?|garrafas?|unidades?|pacotes?|caixas?|sacos?) de /,
    '',
  );
  // "Quanto vendi hoje" captures "hoje" as if it were goods, so the catalogue must recognise a
  // product before the question is turned down.
  if (OUTRO_PERIODO.test(t) || (palavrasDe(deUm).length > 0 && produtosDitos(deUm, catalogo).length > 0))
    return { tipo: 'naoEntendi', texto: t };
  const [periodo, foco] = [periodoDaFrase(t), focoDaFrase(t)];
  // "Quanto vendi hoje" takes the short form; "relatorio de hoje" has the same period and focus
  // but stays a full report.
  const curto = periodo === 'hoje' && foco === 'resumo' && ehVendasDeHoje(t);
  return { tipo: curto ? 'vendasDeHoje' : 'relatorio', periodo, foco };
}
