import { type BaseWindow, globalShortcut, type WebContents } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import { type ContratoDaVoz, PONTE_DA_VOZ } from '../paginas/abas/contrato.ts';
import { atenderOMicrofone, type Ouvido } from './barra.ts';
import type { ProgramBridge } from './fazer/programa.ts';
import { criarVozNoPrograma } from './voz.ts';

/** The second is the button of a headset. */
const ATALHOS = ['F9', 'MediaPlayPause'];

interface Opcoes {
  janela: BaseWindow;
  /** The page with the microphone. */
  barra(): WebContents;
  programa: ProgramBridge;
  ouvido: Ouvido;
  ia: {
    semOChamado(frase: string): string;
    lerNome(): { nomeDaIA: string; generoDaIA: 'masculina' | 'feminina' };
  };
}

/** What the shopkeeper says to the tab bar is heard, done and answered. */
export function ligarVoz({ aoSair }: Casa, { janela, barra, programa, ouvido, ia }: Opcoes): void {
  const microfone = atenderOMicrofone({
    voz: criarVozNoPrograma({ programa, semOChamado: ia.semOChamado }),
    ouvido,
    lerIA: ia.lerNome,
  });
  const ponte = atenderPonte<ContratoDaVoz>(
    PONTE_DA_VOZ,
    { pagina: barra },
    { comando: (som, exigeChamado) => microfone.comando(som, { exigeChamado }) },
    { cancelar: microfone.cancelar },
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
