/** To buy a new certificate and install it without haste. */
export const DIAS_PARA_AVISAR_DO_VENCIMENTO = 30;

const DIA_MS = 86_400_000;
const FORMAS = [/^(?<ano>\d{4})-(?<mes>\d\d)-(?<dia>\d\d)/, /^(?<dia>\d\d)\/(?<mes>\d\d)\/(?<ano>\d{4})/];

/**
 * Whole days until the certificate expires: 0 on the day itself, negative afterwards. Null for a date that cannot be
 * read: a guessed one would let the shop put off a renewal that is due tomorrow.
 */
export function diasAteVencer(validade: string, agora = new Date()): number | null {
  const lida = FORMAS.map((forma) => forma.exec(validade.trim())?.groups).find(Boolean);
  if (!lida) return null;
  const [ano, mes, dia] = [Number(lida.ano), Number(lida.mes) - 1, Number(lida.dia)];
  const vence = new Date(ano, mes, dia);
  // A calendar carries February 31st into March.
  if (vence.getMonth() !== mes || vence.getDate() !== dia) return null;
  const hoje = new Date(agora.getFullYear(), agora.getMonth(), agora.getDate());
  // Where the clocks change, a day has 23 or 25 hours.
  return Math.round((vence.getTime() - hoje.getTime()) / DIA_MS);
}

/** As people read it; any other text as it is. */
export const dataBr = (validade: string): string =>
  validade.replace(/^(\d{4})-(\d\d)-(\d\d).*$/s, '$3/$2/$1');
