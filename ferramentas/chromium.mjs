import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

const COMANDOS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

/** Windows' installers put nothing on the PATH. */
const NO_WINDOWS = ['Google/Chrome', 'Chromium', 'Microsoft/Edge'].map((pasta) =>
  join(pasta, 'Application', pasta === 'Microsoft/Edge' ? 'msedge.exe' : 'chrome.exe'),
);

/**
 * The browser of this machine, wherever it is installed; undefined when there is none. Plain JavaScript, because it
 * is also asked for before any package is there.
 * @param {{ plataforma?: string, ambiente?: Record<string, string | undefined> }} maquina
 * @returns {string | undefined}
 */
export function procurarChromium({ plataforma = process.platform, ambiente = process.env } = {}) {
  const noPath = (ambiente.PATH ?? '')
    .split(delimiter)
    .filter(Boolean)
    .flatMap((pasta) => COMANDOS.map((comando) => join(pasta, comando)));
  const instalados = [ambiente.ProgramFiles, ambiente['ProgramFiles(x86)'], ambiente.LOCALAPPDATA]
    .filter(Boolean)
    .flatMap((pasta) => NO_WINDOWS.map((programa) => join(pasta ?? '', programa)));
  return [...noPath, ...(plataforma === 'win32' ? instalados : [])].find(podeRodar);
}

/** @param {string} arquivo */
function podeRodar(arquivo) {
  try {
    accessSync(arquivo, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
