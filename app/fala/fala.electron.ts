import type { Casa } from '../base/casa.electron.ts';
import { abrirBoca } from './boca.electron.ts';
import { paraOAtendente } from './boca.ts';
import { abrirOuvido } from './ouvido.electron.ts';
import { paraQuemAtende, paraQuemObedece } from './ouvido.ts';

/** What this computer hears and says by itself: at the till, and to the shop's customers on WhatsApp. */
export function criarFala(casa: Casa) {
  const ouvido = abrirOuvido(casa);
  const boca = abrirBoca(casa);
  return {
    daVoz: { ouvido: paraQuemObedece(ouvido), boca },
    doWhatsapp: {
      ouvido: paraQuemAtende(ouvido),
      boca: paraOAtendente(boca, casa.registro.enderecos.armazem),
    },
  };
}
