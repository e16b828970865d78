import { isIPv4 } from 'node:net';
import type { NetworkInterfaceInfo } from 'node:os';

/** What an address of one of this computer's network adapters says of itself. */
export type EnderecoDaqui = Pick<NetworkInterfaceInfo, 'address' | 'family' | 'internal'>;

/** This computer's addresses on its networks, in the system's order. */
export const enderecosNasRedes = <T extends EnderecoDaqui>(
  adaptadores: Readonly<Record<string, readonly T[] | undefined>>,
): T[] =>
  Object.values(adaptadores)
    .flatMap((um) => um ?? [])
    .filter(({ family, internal, address }) => family === 'IPv4' && !internal && isIPv4(address));

/** Of a home's or a shop's own network. */
export const ehPrivado = ({ address }: EnderecoDaqui): boolean =>
  /^(10\.|192\.168\.|172\.(1[6-9]|2\d|3[01])\.)/.test(address);
