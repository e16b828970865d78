import type { Genero } from '../contrato.ts';

/** Of every answer: a shopkeeper is in a hurry. */
export const VELOCIDADE = 1.5;

const NOMES: Record<Genero, RegExp> = {
  masculina: /daniel|ant[oô]nio|donato|f[aá]bio|j[uú]lio|nicolau|val[eé]rio|humberto|male\b|masculin/i,
  feminina:
    /maria|francisca|thalita|brenda|elza|giovanna|leila|let[ií]cia|manuela|yara|female|feminin|google portugu/i,
};

/** The computer's voice that fits best, and the pitch that makes up for a wrong one. */
export function vozDoSistema<V extends { name: string; lang: string }>(
  vozes: readonly V[],
  genero: Genero,
): { voz: V | undefined; tom: number } {
  const brasileiras = vozes.filter(({ lang }) => /^pt[-_]br/i.test(lang));
  // "Female" ends like "male".
  const certa = brasileiras.find(
    ({ name }) => NOMES[genero].test(name) && (genero === 'feminina' || !NOMES.feminina.test(name)),
  );
  if (certa) return { voz: certa, tom: 1 };
  return { voz: brasileiras[0], tom: genero === 'masculina' ? 0.8 : 1.15 };
}

/** The first who asks which voices there are is told of none: they are looked up only then. */
export const conhecerVozes = (): void => void speechSynthesis.getVoices();

/** Ends with the speech, or with its failure: the answer also stands written. */
export function falar(texto: string, genero: Genero): Promise<void> {
  return new Promise((terminar) => {
    if (!texto) return terminar();
    const { voz, tom } = vozDoSistema(speechSynthesis.getVoices(), genero);
    const fala = new SpeechSynthesisUtterance(texto);
    fala.lang = 'pt-BR';
    fala.voice = voz ?? null;
    fala.pitch = tom;
    fala.rate = VELOCIDADE;
    fala.onend = fala.onerror = () => terminar();
    speechSynthesis.cancel();
    speechSynthesis.speak(fala);
  });
}

export const calar = (): void => speechSynthesis.cancel();
