/*
 * Joins the attendant, its settings, the AI and an optional voice into one robot, and hands out
 * what the connection, the tray and the tab call. Settings can be read and changed from the start,
 * but the robot exists only once `nascer` has run and filled `feito`. Until then calls meant for
 * the robot do nothing or answer with a plain default, and later changes of the settings reach it
 * through `feito`.
 */
import type { Configuracao } from '../../base/configuracao.ts';
import { Atendente } from '../atendente/atendente.ts';
import { avisar } from '../conexao/avisos.ts';
import { abrirAjustes } from './ajustes.ts';
import { abrirFalaDoRobo, type FalaDoPrograma } from './fala.ts';
import type { IaDoWhatsapp } from './ia/tipos.ts';
import { criarRobo, type OpcoesDoRobo } from './robo.ts';

export type { OpcoesDoRobo } from './robo.ts';

interface Opcoes extends Omit<OpcoesDoRobo, 'atendente' | 'ia' | 'vendedor' | 'ouvido' | 'boca'> {
  config: Configuracao;
  /** As the shop calls itself; empty while nobody knows. */
  nomeDaLoja(): string;
  ia: IaDoWhatsapp;
  /** Without it the settings know of no voice. */
  fala?: FalaDoPrograma | undefined;
}

const DESLIGADO = 'o WhatsApp não está conectado';
const SEM_DADOS = {
  linkDaVitrine: '',
  loja: null,
  catalogo: [],
  pedidosPelaConversa: false,
  textosDaLoja: [],
};

/** The robot as the shopkeeper set it up. It is made with the shop's WhatsApp: a shop without one pays nothing. */
export function abrirRobo({ config, nomeDaLoja, ia, fala: programa, ...opcoes }: Opcoes) {
  const { doRobo, vendedor } = ia;
  // Asked anew at each use, so a point of sale that is linked or unlinked while the program runs
  // counts from the next reading on.
  const temPdv = () => opcoes.pdv.lerLigacao() !== null;
  let feito: { atendente: Atendente; robo: ReturnType<typeof criarRobo> } | undefined;
  const fala = programa && abrirFalaDoRobo({ config, programa });
  const ajustes = abrirAjustes({
    config,
    outros: fala ? [ia.ajustes, fala.ajustes] : [ia.ajustes],
    temPdv,
    // The attendant takes the new settings first, then the page is told. Switched off, it ends
    // there: neither the voice is prepared nor the shop's data fetched for a robot that will not
    // answer.
    aoMudar(novos) {
      feito?.atendente.configurar({ ...novos, temPdv: temPdv() });
      if (feito) avisar(opcoes.conexao(), { tipo: 'atendimento', ligado: novos.ligado });
      if (!novos.ligado) return;
      fala?.preparar();
      feito?.robo.buscarOsDados();
    },
  });

  // Without a robot nobody is paused: `pausadoAte` is 0 and the key `robo` is left out rather than
  // set to undefined.
  const naConversa = (telefone: string) =>
    ({
      ok: true,
      telefone,
      pausadoAte: feito?.robo.pausaDe(telefone) ?? 0,
      ...(feito && { robo: feito.robo.presenca(telefone) }),
    }) as const;

  return {
    /** For the connection, at its birth. */
    nascer() {
      // Settings are read at this moment, so what was changed before the birth counts too.
      const atendente = new Atendente({
        ...ajustes.ler(),
        temPdv: temPdv(),
        nomeDaLoja: nomeDaLoja(),
        // A cart that is typed freely takes somebody who reads it freely.
        pedidos: doRobo.tem,
      });
      const ouvido = { pronto: doRobo.tem, ouvir: doRobo.transcrever };
      const robo = criarRobo({ ...opcoes, atendente, ia: doRobo, vendedor, ouvido, ...fala?.doRobo });
      feito = { atendente, robo };
      // A switched off attendant leaves the voice alone; `aoMudar` prepares it when the switch is
      // turned on.
      if (atendente.ligado) fala?.prepararDaquiAPouco();
      return feito.robo.atendimento;
    },
    retomar: (): void => feito?.robo.retomar(),
    conferir: (): void => feito?.robo.conferir(),
    terminar: async (): Promise<void> => feito?.robo.terminar(),
    lojaFalou: (telefone: string): void => feito?.robo.lojaFalou(telefone),
    async avisarStatus(pedido: object, momento: string) {
      return feito ? feito.robo.avisarOStatus({ ...pedido }, momento) : { enviado: false, motivo: DESLIGADO };
    },
    // The attendant holds the name as a plain value from its birth, so it has to be handed the new
    // one.
    mudouAConta(): void {
      feito?.atendente.configurar({ nomeDaLoja: nomeDaLoja() });
      feito?.robo.mudouAConta();
    },
    /** The shopkeeper's switch in the tray. */
    ligar: (ligado: boolean): void => void ajustes.mudar({ ligado }),

    /** What the tab asks. */
    perguntas: {
      pausarORobo(telefone: string, pausar?: boolean) {
        if (!feito) return { ok: false, erro: DESLIGADO } as const;
        // Left out, `pausar` means yes; only an explicit false lifts the pause.
        feito.robo.pausar(telefone, pausar !== false);
        return naConversa(telefone);
      },
      pausaDoRobo: naConversa,
      atendimento: ajustes.mostrar,
      definirAtendimento: ajustes.mudar,
      ...ia.perguntas({
        atendimento: ajustes.mostrar,
        dadosFrescos: async () =>
          feito?.robo.dadosFrescosParaAIA() ?? { ...SEM_DADOS, nomeDaLoja: nomeDaLoja() },
      }),
    },
  };
}
