/** What the level of the microphone tells about one recording. */
interface Escuta {
  comeco: number;
  /** The noise of the shop, behind every voice. */
  piso: number;
  falou: boolean;
  ultimoSom: number;
  /** Since when somebody talks over the program's voice; 0 when nobody does. */
  porCimaDesde: number;
}

const MEDINDO_O_PISO_MS = 300;
const ATE_CALAR_O_PROGRAMA_MS = 250;

export const novaEscuta = (comeco: number): Escuta => ({
  comeco,
  piso: 0,
  falou: false,
  ultimoSom: comeco,
  porCimaDesde: 0,
});

/** Whether the recording is ready to be sent, or nobody spoke and it is given up. Empty while it goes on. */
export function decisaoDoSilencio(
  escuta: Escuta,
  nivel: number,
  agora: number,
  { silencioMs = 900, esperaMs = 7000 } = {},
): 'mandar' | 'desistir' | '' {
  if (agora - escuta.comeco < MEDINDO_O_PISO_MS) {
    escuta.piso = Math.max(escuta.piso, nivel);
    return '';
  }
  // Whoever speaks at once was taken for the noise of the shop, until the first pause.
  if (nivel < escuta.piso) escuta.piso += (nivel - escuta.piso) / 4;
  if (nivel > Math.max(0.015, 2.5 * escuta.piso)) {
    escuta.falou = true;
    escuta.ultimoSom = agora;
    return '';
  }
  if (escuta.falou) return agora - escuta.ultimoSom >= silencioMs ? 'mandar' : '';
  return agora - escuta.comeco >= esperaMs ? 'desistir' : '';
}

/** The loudspeaker stays below this, and a cough does not last so long: somebody wants the program to be quiet. */
export function falouPorCima(escuta: Escuta, nivel: number, agora: number): boolean {
  if (nivel <= Math.max(0.05, 6 * escuta.piso)) {
    escuta.porCimaDesde = 0;
    return false;
  }
  escuta.porCimaDesde ||= agora;
  return agora - escuta.porCimaDesde >= ATE_CALAR_O_PROGRAMA_MS;
}
