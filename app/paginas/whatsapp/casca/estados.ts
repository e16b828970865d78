/*
 * Puts the state of the connection into words: a short badge for the top bar and a larger poster
 * for the place of the conversations. Both are looked up by state, with a fallback where the table
 * has no entry.
 */
import type { Tom } from '../../pecas/selo.tsx';
import type { Situacao } from '../mesa/situacao.ts';

type Estado = Situacao['estado'];

interface Cartaz {
  icone: string;
  titulo: string;
  texto: string;
}

/**
 * As a full record it must name each state: a new one in `Situacao` does not compile until it has
 * a badge here. `CARTAZES` is partial and asks for nothing.
 */
const SELOS: Record<Estado, { texto: string; tom: Tom }> = {
  ligado: { texto: 'Conectado', tom: 'bom' },
  'esperando-qr': { texto: 'Esperando o QR', tom: 'neutro' },
  abrindo: { texto: 'Conectando…', tom: 'neutro' },
  caiu: { texto: 'A conexão caiu', tom: 'ruim' },
  desligado: { texto: 'Desconectado', tom: 'ruim' },
  naoligou: { texto: 'Não ligou', tom: 'ruim' },
  'sem-resposta': { texto: 'conferindo…', tom: 'neutro' },
};

/**
 * The default serves a state not yet known, the `??` one that arrives at run time and is missing
 * from the table.
 */
export const seloDe = (estado: Estado = 'sem-resposta') => SELOS[estado] ?? SELOS['sem-resposta'];

const CONVITE: Cartaz = {
  icone: '💬',
  titulo: 'Atenda pelo WhatsApp sem sair do programa',
  texto: 'Conecte o número da loja e as conversas aparecem aqui.',
};

const CARTAZES: Partial<Record<Estado, Cartaz>> = {
  'esperando-qr': {
    icone: '📷',
    titulo: 'Leia o código com o celular da loja',
    texto: 'No WhatsApp do celular: Aparelhos conectados → Conectar aparelho.',
  },
  abrindo: { icone: '⏳', titulo: 'Conectando…', texto: 'Já já as conversas aparecem aqui.' },
  caiu: {
    icone: '🔌',
    titulo: 'A conexão caiu',
    texto: 'Estamos tentando de novo sozinhos. Não precisa fazer nada — se demorar, confira a internet.',
  },
  naoligou: {
    icone: '⚠️',
    titulo: 'O WhatsApp deste aparelho não ligou',
    texto: 'Feche e abra o aplicativo. Se continuar, tire uma foto desta tela e mande para o suporte:',
  },
};

/** What stands in place of the conversations while they cannot be used. */
export function cartazDe({ estado, diagnostico }: Pick<Situacao, 'estado' | 'diagnostico'>): Cartaz {
  // 'desligado' and 'sem-resposta' have no poster of their own and get the invitation.
  const cartaz = CARTAZES[estado] ?? CONVITE;
  // Copied, not changed, because the poster is shared; the diagnosis goes below the text, which
  // ends in a colon for it.
  return estado === 'naoligou' ? { ...cartaz, texto: `${cartaz.texto}\n\n${diagnostico}` } : cartaz;
}
