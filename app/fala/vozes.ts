/** A voice is a starting state of the one model that speaks. */
export interface VoiceEntry {
  id: string;
  nome: string;
  genero: 'feminina' | 'masculina';
  /** How much of the model's memory it fills. */
  posicoes: number;
  /** Its file's name in the list of what is fetched. */
  arquivo: string;
}

const masculina = (id: string, nome: string, posicoes: number, arquivo = `vozes/${id}.f16`): VoiceEntry => ({
  id,
  nome,
  genero: 'masculina',
  posicoes,
  arquivo,
});
const feminina = (id: string, nome: string, posicoes: number): VoiceEntry => ({
  ...masculina(id, nome, posicoes),
  genero: 'feminina',
});

const RAFAEL = masculina('rafael', 'Rafael', 126, 'voz_rafael.f16');

/** As the maker's panel has them for its clips, too. */
export const VOZES_DO_ROBO: readonly VoiceEntry[] = [
  RAFAEL,
  masculina('rafael_animado', 'Rafael animado', 126, 'voz_rafael.f16'),
  masculina('giovanni', 'Gabriel', 94),
  masculina('jean', 'João', 126),
  masculina('michael', 'Miguel', 148),
  masculina('marius', 'Marcos', 126),
  masculina('paul', 'Paulo', 142),
  masculina('charles', 'Carlos', 126),
  masculina('george', 'Jorge', 127),
  masculina('javert', 'Júlio', 126),
  masculina('juergen', 'Jair', 127),
  masculina('tovan_krelis', 'Bruno', 137),
  masculina('gorel_mundask', 'Pedro', 76),
  masculina('wimbe_rolap', 'Sérgio', 107),
  feminina('anna', 'Ana', 159),
  feminina('vera', 'Vera', 137),
  feminina('eve', 'Eva', 133),
  feminina('estelle', 'Estela', 168),
  feminina('lola', 'Luana', 121),
  feminina('alba', 'Alice', 126),
  feminina('fantine', 'Fernanda', 133),
  feminina('cosette', 'Camila', 126),
  feminina('eponine', 'Elisa', 141),
  feminina('azelma', 'Amanda', 162),
  feminina('mary', 'Maria', 126),
  feminina('jane', 'Joana', 150),
  feminina('mixo_fenvi', 'Carolina', 107),
];

/** The voice that a stored choice means; null for a shop that answers only in writing. */
export function vozDoRobo(escolha?: string): VoiceEntry | null {
  if (escolha === '') return null;
  return VOZES_DO_ROBO.find(({ id }) => id === escolha) ?? RAFAEL;
}
