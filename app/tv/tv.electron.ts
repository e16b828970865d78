import type { WebContents } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import { type ContratoDaTv, PONTE } from '../paginas/encarte/contrato.ts';
import { criarPedidosDaTv, type VisorDoCliente } from './pedidosDaTv.ts';
import { criarTransmissao } from './transmissao.ts';

interface Opcoes {
  /** The flyer's page, and where it is at home. */
  encarte: { pagina(): WebContents | null; origens(): readonly string[] };
  visor: VisorDoCliente | null;
}

/** Today's offers on the shop's screens, at the wish of the flyer's page. */
export function criarTv({ aoSair }: Casa, { encarte, visor }: Opcoes): void {
  const { eventos, ...transmissao } = criarTransmissao();
  const ponte = atenderPonte<ContratoDaTv>(PONTE, encarte, criarPedidosDaTv({ transmissao, visor }), {});
  eventos.on('mudou', (situacao) => ponte.emitir('mudou', situacao));
  aoSair(transmissao.parar);
}
