import { respostaDe } from '../../pecas/respostas.ts';
import { criarValor, type Valor } from '../../pecas/valor.ts';
import type { ConversationSummary } from '../contrato.ts';
import type { Ponte } from '../mesa/ponte.ts';

/** How many rows without a photo may ask for one in one drawing of the list. */
export const RETRATOS_NA_LISTA = 60;

/** The customers' photos, each asked for at most once while the page lives. */
export interface Retratos {
  /** The photo's address; empty while there is none. */
  readonly de: (telefone: string) => Valor<string>;
  pedir(telefone: string): void;
  /** The address no longer loads: WhatsApp signs it for some hours only. */
  venceu(telefone: string): void;
}

export function criarRetratos(ponte: Pick<Ponte, 'fotoDoContato'>): Retratos {
  const fotos = new Map<string, Valor<string>>();
  const jaPedidas = new Set<string>();

  function de(telefone: string): Valor<string> {
    const foto = fotos.get(telefone) ?? criarValor('');
    fotos.set(telefone, foto);
    return foto;
  }

  return {
    de,
    async pedir(telefone) {
      if (!ponte.fotoDoContato || !telefone || jaPedidas.has(telefone)) return;
      jaPedidas.add(telefone);
      const resposta = await respostaDe(ponte.fotoDoContato(telefone), '');
      if (resposta.ok && resposta.url) de(telefone).mudar(resposta.url);
    },
    venceu: (telefone) => de(telefone).mudar(''),
  };
}

export function iniciaisDe({ nome }: Pick<ConversationSummary, 'nome'>): string {
  const palavras = (nome ?? '').trim().split(/\s+/);
  const letras = [palavras[0], palavras.length > 1 ? palavras.at(-1) : ''];
  // By character and not by unit: a name may begin with an emoji.
  return (
    letras
      .map((palavra) => Array.from(palavra ?? '')[0] ?? '')
      .join('')
      .toUpperCase() || '👤'
  );
}
