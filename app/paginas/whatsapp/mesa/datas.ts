/**
 * Turns moments into local "HH:MM" and "DD/MM HH:MM" texts, each part padded to two digits, so 7
 * gives "07".
 */
const doisDigitos = (numero: number) => String(numero).padStart(2, '0');

/** Empty for a moment that is none. */
export function horaDe(quando: number): string {
  const data = new Date(quando);
  return Number.isNaN(data.getTime())
    ? ''
    : `${doisDigitos(data.getHours())}:${doisDigitos(data.getMinutes())}`;
}

export function diaEHoraDe(quando: string | null | undefined): string {
  // Given null itself, Date would answer with the start of 1970, a valid moment.
  const data = new Date(quando ?? '');
  if (Number.isNaN(data.getTime())) return '';
  return `${doisDigitos(data.getDate())}/${doisDigitos(data.getMonth() + 1)} ${horaDe(data.getTime())}`;
}
