/** What rings on this computer for the shop's WhatsApp. The page that plays it and the program read the same table. */
export interface Toque {
  nome: string;
  /** In Hz, one after the other within one repetition. */
  notas: readonly number[];
  vezes: number;
  /** Seconds from the start of one repetition to the start of the next. */
  espaco: number;
  /** Seconds that the notes of one repetition take together. */
  dura: number;
  tipo: 'square' | 'sine' | 'triangle' | 'sawtooth';
}

/** The shopkeeper chooses among these. The names are what the settings keep, so they never change. */
export const TOQUES = {
  whatsapp: {
    nome: 'Campainha (o de sempre)',
    notas: [987.77, 1318.51],
    vezes: 3,
    espaco: 0.55,
    dura: 0.42,
    tipo: 'square',
  },
  sino: { nome: 'Sino, duas vezes', notas: [1568], vezes: 2, espaco: 0.42, dura: 0.34, tipo: 'sine' },
  curto: { nome: 'Bipe discreto', notas: [880, 1174.66], vezes: 1, espaco: 0.3, dura: 0.26, tipo: 'sine' },
  subindo: {
    nome: 'Três notas subindo',
    notas: [659.25, 830.61, 987.77],
    vezes: 1,
    espaco: 0.3,
    dura: 0.6,
    tipo: 'triangle',
  },
  grave: {
    nome: 'Grave e longo (loja barulhenta)',
    notas: [329.63, 415.3],
    vezes: 3,
    espaco: 0.6,
    dura: 0.5,
    tipo: 'sawtooth',
  },
} as const satisfies Record<string, Toque>;

/** Not for choosing: an alert that sounded like any message would go unheard. */
export const TOQUES_FIXOS = {
  chamando_gente: {
    nome: 'Cliente quer falar com alguém',
    notas: [1046.5, 783.99],
    vezes: 4,
    espaco: 0.5,
    dura: 0.38,
    tipo: 'triangle',
  },
  chegou_audio: {
    nome: 'Cliente mandou um áudio',
    notas: [587.33, 880],
    vezes: 2,
    espaco: 0.7,
    dura: 0.5,
    tipo: 'sine',
  },
  robo_caiu: {
    nome: 'O WhatsApp da loja caiu',
    notas: [392, 329.63, 261.63],
    vezes: 1,
    espaco: 1.2,
    dura: 1.2,
    tipo: 'sawtooth',
  },
} as const satisfies Record<string, Toque>;

export const TOQUE_PADRAO = 'whatsapp';

/** A name from another version of the program rings as the usual one: silence would be a missed customer. */
export function escolherToque(qual: string): Toque {
  const todos = new Map<string, Toque>(Object.entries({ ...TOQUES, ...TOQUES_FIXOS }));
  return todos.get(qual) ?? TOQUES[TOQUE_PADRAO];
}
