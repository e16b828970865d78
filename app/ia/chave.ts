import type { Configuracao } from '../base/configuracao.ts';
import { textoDe } from '../base/valores.ts';

/** The two forms of the keys that Google gives out. */
const FORMAS = [/^AIza[\w-]{35}$/, /^AQ\.[\w.-]{20,200}$/];

/** Asked with every message, and the settings are a file. */
const LEMBRADA_MS = 2000;

interface Opcoes {
  config: Configuracao;
  /** Undoes the protection of the computer's signed-in user; throws for what is not his. */
  decifrar(cifrado: string): string;
  agora?: () => number;
}

export const chaveValida = (chave: string): boolean => FORMAS.some((forma) => forma.test(chave.trim()));

/** The shop's own key for Google's Gemini, as this computer keeps it. */
export function abrirChaveDaGemini({ config, decifrar, agora = () => performance.now() }: Opcoes) {
  let lembrada = { ate: 0, valida: false };

  /** Empty without a key, and for one that another user of this computer stored. */
  function ler(): string {
    const { atendimentoGeminiCifrada, atendimentoGemini } = config.lerConfig();
    const cifrada = textoDe(atendimentoGeminiCifrada);
    if (!cifrada) return textoDe(atendimentoGemini);
    try {
      return decifrar(cifrada);
    } catch {
      return '';
    }
  }

  return {
    ler,
    /** Whether a key that may work is stored. */
    tem(): boolean {
      if (agora() >= lembrada.ate) lembrada = { ate: agora() + LEMBRADA_MS, valida: chaveValida(ler()) };
      return lembrada.valida;
    },
  };
}
