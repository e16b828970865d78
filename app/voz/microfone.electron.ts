import { type BaseWindow, globalShortcut, type WebContents } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import { type ContratoDaVoz, PONTE_DA_VOZ } from '../paginas/abas/contrato.ts';
import { atenderOMicrofone, type Ouvido, type QuemResponde } from './barra.ts';
import type { IaDaVoz } from './conversa/pensar.ts';
import type { Boca } from './falaDaBarra.ts';
import type { ProgramBridge } from './maos/programa.ts';
import type { CabecaDaVoz } from './reescrita/entender.ts';
import { criarVozNoPrograma } from './voz.ts';

/** The second is the button of a headset. */
const ATALHOS = ['F9', 'MediaPlayPause'];

interface Opcoes {
  janela: BaseWindow;
  /** The page with the microphone. */
  barra(): WebContents;
  programa: ProgramBridge;
  ouvido: Ouvido;
  /** Without it the computer's voice says everything. */
  boca?: Boca;
  ia: IaDaVoz & {
    semOChamado(frase: string): string;
    cabeca: CabecaDaVoz;
    lerNome(): QuemResponde;
  };
}

/** What the shopkeeper says to the tab bar is heard, done and answered. */
export function ligarVoz({ aoSair }: Casa, opcoes: Opcoes): void {
  const { janela, barra, programa, ouvido, boca, ia } = opcoes;
  const voz = criarVozNoPrograma({ programa, semOChamado: ia.semOChamado, cabeca: ia.cabeca, ia });
  const microfone = atenderOMicrofone({
    voz,
    conversa: voz.conversa,
    ouvido,
    boca,
    lerIA: ia.lerNome,
    aoJaVaiFalar: (adiantada) => ponte.emitir('jaVaiFalar', adiantada),
    aoSom: (som) => ponte.emitir('som', som),
  });
  const ponte = atenderPonte<ContratoDaVoz>(
    PONTE_DA_VOZ,
    { pagina: barra },
    { comando: microfone.comando, falar: microfone.falar },
    { cancelar: microfone.cancelar, calar: microfone.calar },
  );

  // Windows gives these keys to one program at a time, whichever window is in front.
  const soltar = () => {
    for (const tecla of ATALHOS) globalShortcut.unregister(tecla);
  };
  janela.on('focus', () => {
    for (const tecla of ATALHOS) {
      if (!globalShortcut.isRegistered(tecla))
        globalShortcut.register(tecla, () => ponte.emitir('atalho', null));
    }
  });
  janela.on('blur', soltar);
  aoSair(soltar);
}
