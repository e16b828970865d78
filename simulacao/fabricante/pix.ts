/** A field of a PIX code: its number, its length and its value. */
const campo = (numero: string, valor: string): string =>
  numero + String(valor.length).padStart(2, '0') + valor;

/** The text that customers copy into their bank, in the form of the Central Bank. `centavos` is what it charges. */
export function codigoDoPix(chave: string, centavos: number, nomeDaLoja: string): string {
  const semSelo = [
    campo('00', '01'),
    campo('26', campo('00', 'br.gov.bcb.pix') + campo('01', chave)),
    campo('52', '0000'),
    campo('53', '986'),
    campo('54', (centavos / 100).toFixed(2)),
    campo('58', 'BR'),
    campo('59', emLetrasSimples(nomeDaLoja).slice(0, 25)),
    campo('60', 'SAO PAULO'),
    campo('62', campo('05', '***')),
    '6304',
  ].join('');
  return semSelo + selo(semSelo);
}

const emLetrasSimples = (texto: string): string =>
  texto
    .normalize('NFD')
    .replace(/[^\w ]/g, '')
    .toUpperCase();

/** CRC-16 with the polynomial 0x1021: one changed letter makes the code void. */
function selo(texto: string): string {
  let resto = 0xffff;
  for (const byte of Buffer.from(texto)) {
    resto ^= byte << 8;
    for (let i = 0; i < 8; i++) resto = resto & 0x8000 ? (resto << 1) ^ 0x1021 : resto << 1;
  }
  return (resto & 0xffff).toString(16).toUpperCase().padStart(4, '0');
}
