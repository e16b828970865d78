import { syncBuiltinESMExports } from 'node:module';
import os from 'node:os';
import { enderecoLocal } from './portasFixas.ts';

/**
 * The shop's wi-fi, as this computer sees it: what hangs on it stands on loopback, and nothing that the program calls
 * out on its networks leaves the machine. Somebody's own television would start to play.
 */
export function ligarAdaptadores(pastaDoComputador: string): void {
  const address = enderecoLocal(pastaDoComputador);
  const wifi: os.NetworkInterfaceInfo = {
    address,
    netmask: '255.0.0.0',
    family: 'IPv4',
    mac: '02:00:00:00:00:01',
    internal: false,
    cidr: `${address}/8`,
  };
  os.networkInterfaces = () => ({ 'Wi-Fi': [wifi] });
  syncBuiltinESMExports();
}
