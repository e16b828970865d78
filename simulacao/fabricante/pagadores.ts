/** The payment providers' own pages, which no stand-in draws: somebody only goes through with what they ask. */
export const MERCADO_PAGO = 'https://auth.mercadopago.com.br/authorization';
export const INFINITEPAY = 'https://checkout.infinitepay.io';

/** What one does on that page; empty for any other address. */
export function oQuePede(endereco: string): string {
  if (endereco.startsWith(`${MERCADO_PAGO}?`)) return 'Autorizar o Mercado Pago';
  return endereco.startsWith(`${INFINITEPAY}/`) ? 'Pagar R$ 1,00' : '';
}
