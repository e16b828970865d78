import { mesmaOrigem, origemDe } from '../base/enderecos.ts';
import type { Enderecos } from '../base/fabricante.ts';

/** The web panel's built-in address, whatever address this computer is configured to show. */
export const enderecoDoPainel = ({ painel }: Enderecos): string => `${painel}/dashboard`;

/** The flyer page stands beside the panel, on whichever host that is. */
export const enderecoDoEncarte = (daVitrine: string): string =>
  URL.parse('/encarte', daVitrine)?.href ?? daVitrine;

/** Where the panel may receive the shop's session and hold the bridge. `configurado` is a local test run's. */
export function origensDaVitrine({
  enderecos,
  configurado = '',
}: {
  enderecos: Enderecos;
  configurado?: string | undefined;
}): string[] {
  const origens = [enderecos.painel, enderecos.painelReserva, configurado].map(origemDe);
  return [...new Set(origens.filter((origem) => origem !== ''))];
}

/** The maker's own pages record clips with the sound of the program; nobody else sees this computer's screen. */
export function podeCapturarATela(origem: string, { painel, site }: Enderecos): boolean {
  return [painel, site].some((nossa) => mesmaOrigem(nossa, origem));
}
