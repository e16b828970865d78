import { net } from 'electron';

/**
 * Like `fetch`, but as the shop's browser does it: through the proxy that Windows knows, and trusting whom Windows
 * trusts, such as an antivirus that reads along. Node's own knows neither.
 */
export const pelaRedeDoWindows: typeof fetch = (endereco, opcoes) => net.fetch(String(endereco), opcoes);
