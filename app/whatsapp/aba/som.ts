import type { Configuracao, ProgramConfig } from '../../base/configuracao.ts';
import { textoDe } from '../../base/valores.ts';
import type { SomDoWhatsapp } from '../../paginas/whatsapp/contrato.ts';
import type { Campainha } from './campainha.ts';
import { TOQUE_PADRAO, TOQUES } from './toques.ts';

/** On for whoever never touched it. It silences the alerts too. */
export const oSomEstaLigado = ({ somDoWhatsapp }: ProgramConfig): boolean => somDoWhatsapp !== false;

export const toqueDoWhatsapp = (config: ProgramConfig): string =>
  textoDe(config.toqueDoWhatsapp) || TOQUE_PADRAO;

/** How this computer rings for the shop's WhatsApp, as the tab and the panel show and change it. */
export function criarSom(config: Configuracao, campainha: Campainha) {
  const som = (): SomDoWhatsapp => {
    const agora = config.lerConfig();
    return {
      ligado: oSomEstaLigado(agora),
      toque: toqueDoWhatsapp(agora),
      toques: Object.entries(TOQUES).map(([id, { nome }]) => ({ id, nome })),
    };
  };
  return {
    som,
    /** What is missing stays, and so does the ringtone when a menu that is not filled yet sends none. */
    definirSom({ ligado, toque }: { ligado?: boolean; toque?: string }): SomDoWhatsapp {
      const novos: ProgramConfig = {};
      if (ligado !== undefined) novos.somDoWhatsapp = ligado;
      if (toque) novos.toqueDoWhatsapp = toque;
      config.gravarConfig(novos);
      return som();
    },
    /** Also while the sound is off: the shopkeeper is choosing it. */
    ouvirSom: () => ({ tocou: campainha.tocar(toqueDoWhatsapp(config.lerConfig()), { urgente: true }) }),
  };
}
