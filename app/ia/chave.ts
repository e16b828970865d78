import type { Configuracao } from '../base/configuracao.ts';
import { mensagemDe, type Resposta } from '../base/resposta.ts';
import { textoDe } from '../base/valores.ts';

/** The two forms of the keys that Google gives out. */
const FORMAS = [/^AIza[\w-]{35}$/, /^AQ\.[\w.-]{20,200}$/];
const EM_QUALQUER_LUGAR = /\b(?:AIza[\w-]{10,}|AQ\.[\w.-]{10,})/g;

/** Asked with every message, and the settings are a file. */
const LEMBRADA_MS = 2000;

export const CHAVE_ESTRANHA =
  'Isso não parece uma chave da Gemini: ela começa com "AIza" ou com "AQ.". Copie inteira, sem espaços.';

/** The protection of the computer's signed-in user. Throws for what is not his, and where there is none. */
export interface CofreDaChave {
  cifrar(texto: string): string;
  decifrar(cifrado: string): string;
}

interface Opcoes {
  config: Configuracao;
  cofre: CofreDaChave;
  agora?: () => number;
}

export const chaveValida = (chave: string): boolean => FORMAS.some((forma) => forma.test(chave.trim()));

/** As much of a key as a screen may show: enough to tell one from another. */
export const chaveMascarada = (chave: string): string =>
  chave.trim() ? `${chave.trim().slice(0, 4)}…${chave.trim().slice(-4)}` : '';

/** For the words of others, which may quote a key. */
export const semChaves = (texto: string): string => texto.replace(EM_QUALQUER_LUGAR, '…');

/** The shop's own key for Google's Gemini, as this computer keeps it. */
export function abrirChaveDaGemini({ config, cofre, agora = () => performance.now() }: Opcoes) {
  let lembrada = { ate: 0, valida: false };

  /** Empty without a key, and for one that another user of this computer stored. */
  function ler(): string {
    const { atendimentoGeminiCifrada, atendimentoGemini } = config.lerConfig();
    const cifrada = textoDe(atendimentoGeminiCifrada);
    const aberta = textoDe(atendimentoGemini);
    if (!cifrada) return aberta && proteger(aberta);
    try {
      return cofre.decifrar(cifrada);
    } catch {
      return '';
    }
  }

  /** Earlier versions stored it open on some computers. */
  function proteger(aberta: string): string {
    try {
      config.gravarConfig({ atendimentoGeminiCifrada: cofre.cifrar(aberta), atendimentoGemini: '' });
    } catch {
      // It still answers customers, and there is a next time.
    }
    return aberta;
  }

  return {
    ler,
    /** Whether a key that may work is stored. */
    tem(): boolean {
      if (agora() >= lembrada.ate) lembrada = { ate: agora() + LEMBRADA_MS, valida: chaveValida(ler()) };
      return lembrada.valida;
    },
    /** An empty one takes the stored key away. Where nothing protects a key, none is stored. */
    guardar(escrita: string): Resposta {
      const chave = escrita.trim();
      if (chave && !chaveValida(chave)) return { ok: false, erro: CHAVE_ESTRANHA };
      let cifrada: string;
      try {
        cifrada = chave && cofre.cifrar(chave);
      } catch (erro) {
        console.error('a chave da IA não foi protegida:', semChaves(mensagemDe(erro)));
        return {
          ok: false,
          erro: 'O Windows não conseguiu proteger a chave, e aberta eu não guardo. Reinicie o computador e tente de novo.',
        };
      }
      config.gravarConfig({ atendimentoGeminiCifrada: cifrada, atendimentoGemini: '' });
      lembrada = { ate: 0, valida: false };
      const guardada = textoDe(config.lerConfig().atendimentoGeminiCifrada) === cifrada;
      return guardada
        ? { ok: true }
        : { ok: false, erro: 'Não consegui gravar neste computador. Tente de novo.' };
    },
  };
}
