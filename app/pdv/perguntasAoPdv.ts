import { EventEmitter } from 'node:events';
import type { PanelAccount } from '../conta/conta.ts';
import {
  identificarAComanda,
  mandarOTokenDoMercadoPago,
  pedirACena,
  pedirAConta,
  pedirODiagnostico,
  pedirOsClientes,
  perguntarSeOCaixaTemToken,
} from './atendimento.ts';
import { lerLigacao } from './ligacao.ts';
import { estadoDaNotaNoPdv, pedirNotaAoPdv } from './notaFiscal.ts';
import type { Pdv } from './pdv.electron.ts';
import { criarProdutos } from './produtos/produtos.ts';

/** What the other subjects ask of a till that runs on this computer, whoever started it. */
export function perguntasAoPdv(conta: PanelAccount) {
  const daSessao = () => {
    const { pdv_db_id: dbId = '', access_token: prova = '' } = conta.sessao() ?? {};
    return { dbId, prova };
  };
  return {
    temPdv: () => lerLigacao() !== null,
    estadoDaNota: () => estadoDaNotaNoPdv(daSessao()),

    /** The web panel, in the name of the account that is signed in. */
    doPainel: {
      pedirNotaAoPdv: (pedido: object) => pedirNotaAoPdv(pedido, daSessao()),
      estadoDaNotaNoPdv: () => estadoDaNotaNoPdv(daSessao()),
      mandarOTokenDoMercadoPago: (token: string) => mandarOTokenDoMercadoPago(token, daSessao()),
      perguntarSeOCaixaTemToken: () => perguntarSeOCaixaTemToken(daSessao()),
      pedirODiagnostico: () => pedirODiagnostico(),
    },

    /** Customers and the shop, on WhatsApp. */
    doWhatsapp: { lerLigacao, pedirAConta, identificarAComanda, pedirOsClientes },

    /** The customer's screen. */
    doVisor: {
      temPdv: () => lerLigacao() !== null,
      pedirACena: (desde: unknown) => pedirACena(desde),
    },

    /** The tabs whose pages keep products too. */
    produtos: criarProdutos({ conta, lerLigacao }),
  };
}

const FORA =
  'o NuvraPDV não abriu neste programa: feche o NuvraRazidi pelo ícone ao lado do relógio e abra de novo';

/** The till's keeper and its tab could not be made: nothing is started or shown, and a till that runs still answers. */
export function semPdv(conta: PanelAccount): Pdv {
  const conversas = perguntasAoPdv(conta);
  return {
    ...conversas,
    eventos: new EventEmitter(),
    instalado: conversas.temPdv,
    daConta: {
      garantirOCaixaDePe: async () => conversas.temPdv(),
      criarOCaixa: async () => ({ ok: false, erro: FORA }),
      vincularOCaixa: async () => ({ ok: false, erro: FORA }),
      renovarSessaoDoPdv: async () => {},
    },
    dasConfiguracoes: {
      lerLigacao,
      estadoDaNota: conversas.estadoDaNota,
      reiniciarOCaixa: async () => ({ ok: false, erro: FORA, podeForcar: false }),
    },
    recadoNoPdv: () => {},
    marcarCardapioNoPdv: () => {},
    noCaixa: async () => null,
  };
}
