import { randomInt } from 'node:crypto';

const SIGNOS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** A code for goods that have no barcode: the till sells by nothing else. */
export function codigoNovo(agora: number): string {
  const data = new Date(agora);
  const dois = (numero: number) => String(numero % 100).padStart(2, '0');
  const dia = dois(data.getFullYear()) + dois(data.getMonth() + 1) + dois(data.getDate());
  return `IA${dia}${Array.from({ length: 6 }, () => SIGNOS[randomInt(SIGNOS.length)]).join('')}`;
}
