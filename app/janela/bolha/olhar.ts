interface Olhar {
  visivel: boolean;
  minimizada: boolean;
  focada: boolean;
  aba: string | null;
}

export const ABA_DO_RAZIDI = 'vitrine';

/** Whether the shopkeeper has the orders before the eyes now: nothing less counts as having seen them. */
export function razidiSendoOlhado({ visivel, minimizada, focada, aba }: Olhar): boolean {
  return visivel && !minimizada && focada && aba === ABA_DO_RAZIDI;
}
