import type { Configuracao, ProgramConfig } from '../../base/configuracao.ts';
import type { AttendantRecord } from '../../paginas/whatsapp/contrato/atendimento.ts';
import type { VoiceNote } from '../conexao.ts';
import type { AjustesDeFora } from './ajustes.ts';
import type { Boca, Ouvido } from './ia/voz.ts';

/** For now who speaks to the robot is heard by the AI, and answered in writing. */
const FALA_COM_CLIENTES = false;

const VOZ_PADRAO = 'rafael';
/** The program's start and the first messages of the day come first. */
const ATE_PREPARAR_MS = 60_000;

/** What this computer hears and says by itself. */
export interface FalaDoPrograma {
  ouvido: Ouvido & { preparar(): Promise<boolean> };
  boca: {
    vozes: NonNullable<AttendantRecord['vozes']>;
    amostras: string;
    memoriaGB: number;
    situacao(): NonNullable<AttendantRecord['vozSituacao']>;
    preparar(voz: string): Promise<boolean>;
    falar(texto: string, voz: string): Promise<VoiceNote | null>;
  };
}

interface Opcoes {
  config: Configuracao;
  programa: FalaDoPrograma;
  comClientes?: boolean;
}

/** The robot's ear and voice on WhatsApp, and the voice that the shop chose for it. */
export function abrirFalaDoRobo({ config, programa, comClientes = FALA_COM_CLIENTES }: Opcoes) {
  const { ouvido, boca } = programa;

  /** Empty when the shop answers only in writing. */
  function escolhida(): string {
    const guardada = config.lerConfig();
    const volta = voltaParaAPadrao(guardada);
    const { atendimentoVoz } = volta ? config.gravarConfig(volta) : guardada;
    return typeof atendimentoVoz === 'string' ? atendimentoVoz : VOZ_PADRAO;
  }

  function preparar(): void {
    if (!comClientes) return;
    void ouvido.preparar();
    void boca.preparar(escolhida());
  }

  return {
    /** For the robot; without them others hear, and it writes. */
    doRobo: comClientes
      ? { ouvido, boca: { falar: (texto) => boca.falar(texto, escolhida()) } satisfies Boca }
      : undefined,

    /** Hundreds of megabytes, ahead of the first customer who speaks. */
    preparar,
    prepararDaquiAPouco: () => void setTimeout(preparar, ATE_PREPARAR_MS).unref(),

    ajustes: {
      mostrar: () => ({
        voz: escolhida(),
        vozes: comClientes ? boca.vozes : [],
        amostras: boca.amostras,
        vozSituacao: boca.situacao(),
        memoriaGB: boca.memoriaGB,
      }),
      mudancas: ({ voz }): ProgramConfig =>
        voz === '' || boca.vozes.some(({ id }) => id === voz) ? { atendimentoVoz: voz } : {},
    } satisfies AjustesDeFora,
  };
}

/** Once for every shop: a voice chosen earlier gives way to the default; a choice made since then stays. */
function voltaParaAPadrao({ atendimentoVoz, atendimentoVozNoRafael }: ProgramConfig): ProgramConfig | null {
  if (atendimentoVozNoRafael === true) return null;
  const escolheu = typeof atendimentoVoz === 'string' && atendimentoVoz !== '';
  return { atendimentoVozNoRafael: true, ...(escolheu && { atendimentoVoz: VOZ_PADRAO }) };
}
