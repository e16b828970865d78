import type { Casa } from '../../base/casa.electron.ts';
import { mensagemDe } from '../../base/resposta.ts';
import { criarPonte, type ReverseBridge, type WhatsappParaOPdv } from './ponte.ts';

interface Whatsapp extends WhatsappParaOPdv {
  /** Calls back with every event of the connection, for as long as the program runs. */
  aoMudar(ouvinte: (evento: { tipo: string; estado?: string }) => void): void;
}

/**
 * The bridge lives while the shop uses WhatsApp here. With it open for nothing, every bill would be sent to a
 * connection that refuses it.
 */
export function criarPonteDoPdv(casa: Pick<Casa, 'aoSair'>, whatsapp: Whatsapp): void {
  let ponte: ReverseBridge | undefined;

  function abrirPonteDoPdv(): void {
    if (ponte) return;
    const nova = criarPonte({ whatsapp, log: console.log });
    ponte = nova;
    nova.abrir().catch((erro) => {
      console.error(`a ponte para o NuvraPDV não abriu: ${mensagemDe(erro)}`);
      // The next change of the connection tries again.
      if (ponte === nova) ponte = undefined;
    });
  }

  function fecharPonteDoPdv(): void {
    ponte?.fechar();
    ponte = undefined;
  }

  whatsapp.aoMudar(({ tipo, estado }) => {
    if (tipo !== 'estado') return;
    if (estado === 'desligado') fecharPonteDoPdv();
    // One that has fallen comes back by itself, and until then says so.
    else if (estado === 'esperando-qr' || estado === 'ligado') abrirPonteDoPdv();
  });
  casa.aoSair(fecharPonteDoPdv);
}
